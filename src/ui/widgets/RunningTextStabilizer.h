// Keeps a number that counts from trembling: its digits grow to the right from a fixed place at a fixed size, and only
// another length centres it anew.
#pragma once

#include "core/Names.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"

class RunningTextStabilizer : public Component {
 public:
  void StabilizeText();
  void SetInitialTextSettings();
  void SetTextPosition();
  Routine ForceUpdateForDuration(float seconds);

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;

 private:
  static constexpr float WIDTH_DELTA = 30;
  Ref<Text> _targetText;
  std::string _stabilizedText;
  Align _initialAlignment{};
  float _initialWidthTextBox = 0;
  float _laidOutWidth = 0;  // when it was as large as fits
  float _minimizeTextBy = 0.95f;
  float _marginOffsetX = 0;
  bool _isForceUpdate = false;
  float _forceUpdateDurationOnEnabled = 0.1f;
  BOOST_DESCRIBE_CLASS(RunningTextStabilizer, (Component), (), (),
                       (_minimizeTextBy, _marginOffsetX, _forceUpdateDurationOnEnabled))
};
