// A hint that comes and goes by itself, with a button to its page of the pay table.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/platform/Sound.h"
#include "ui/widgets/ButtonCustom.h"

class Tooltip1157 : public Designed {
 public:
  void ToggleTooltip(bool state);

 private:
  void OnStart() override;
  void OnDisabled() override;
  void toggleOff();
  void Play(const char* trigger);

  Ref<ButtonCustom> InfoButton;
  SoundClipPtr TooltipSound;
  int pageIndexToOpen = -1;
  bool _isOpen = false;
  Job _closing;

  BOOST_DESCRIBE_CLASS(Tooltip1157, (Designed), (), (), (InfoButton, TooltipSound, pageIndexToOpen))
};
