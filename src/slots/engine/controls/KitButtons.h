// Small buttons that a machine's screen may carry beside the bar. Each follows the machine's state by itself.
#pragma once

#include "core/Names.h"
#include "engine/widgets/Widgets.h"

enum class SlotState;

// On a button that rests while the reels turn.
class SlotStateButton : public Component {
 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  virtual void Follow(SlotState state);

 private:
  SpritePtr enabledSprite, disabledSprite;  // none: it keeps its picture
  BOOST_DESCRIBE_CLASS(SlotStateButton, (Component), (), (), (enabledSprite, disabledSprite))
};

// Opens the pay table.
class InfoButton : public SlotStateButton {
  void OnStart() override;
  BOOST_DESCRIBE_CLASS(InfoButton, (SlotStateButton), (), (), ())
};

// Switches between slow and fast reels.
class FastButton : public SlotStateButton {
  void OnCreated() override;
  void Follow(SlotState state) override;
  void Initialize();
  void OnClick();
  void SetFastMode(bool isFast);
  BOOST_DESCRIBE_CLASS(FastButton, (SlotStateButton), (), (), ())
};
