/*
 * Lets the text lay itself out with its first alignment and automatic size, measures it, then
 * freezes it: fixed size, no wrapping, left aligned behind a margin that centres the measured
 * width. Each frame decides whether the value calls for a new measurement; for a short time after
 * enabling every frame makes one.
 */
#include "ui/widgets/RunningTextStabilizer.h"

#include "core/log.h"
#include "engine/content/Describe.h"

REGISTER_COMPONENT(RunningTextStabilizer);

void RunningTextStabilizer::OnCreated() {
  _targetText = Get<Text>();
  if (!_targetText) {
    Destroy();
    return log::Error("RunningTextStabilizer: there must be a text component on " + Name());
  }
  _initialAlignment = _targetText->align;
  _initialWidthTextBox = GetPlace().Width();
}

void RunningTextStabilizer::OnEnabled() {
  if (!_targetText) return;
  // An older countdown still running would end the new forced period too soon.
  Routines::StopAll(this);
  Start(this, ForceUpdateForDuration(_forceUpdateDurationOnEnabled));
  StabilizeText();
}

Routine RunningTextStabilizer::ForceUpdateForDuration(float seconds) {
  _isForceUpdate = true;
  co_await Seconds(seconds);
  _isForceUpdate = false;
}

void RunningTextStabilizer::OnFrame() {
  if (!_targetText || (!_isForceUpdate && _targetText->Value() == _stabilizedText)) return;
  bool hasNewLength = _targetText->Value().size() != _stabilizedText.size();
  // In a box 200 wide a text narrower than 170 is centred anew at each change of value, even at
  // the same length.
  bool isNarrow = _targetText->LaidOutSize().x + WIDTH_DELTA < _initialWidthTextBox;
  if (hasNewLength || _isForceUpdate || isNarrow) StabilizeText();
}

void RunningTextStabilizer::StabilizeText() {
  // Automatic size must be back before measuring, or the last frozen size would be measured.
  SetInitialTextSettings();
  _laidOutWidth = _targetText->LaidOutSize().x;
  _stabilizedText = _targetText->Value();
  _targetText->size = _targetText->LaidOutFontSize() * _minimizeTextBy;
  _targetText->autoSize = false;
  _targetText->align = Align::MiddleLeft;
  _targetText->wraps = false;
  SetTextPosition();
}

void RunningTextStabilizer::SetInitialTextSettings() {
  _targetText->align = _initialAlignment;
  _targetText->autoSize = true;
  _targetText->margins = {};
}

void RunningTextStabilizer::SetTextPosition() {
  // Box 200 and text 120 give a margin of (200 - 120) / 2 = 40.
  _targetText->margins = {.left = (_initialWidthTextBox - _laidOutWidth) / 2 + _marginOffsetX};
}
