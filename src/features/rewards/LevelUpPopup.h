// Celebrates a new level, and pays its bonus whether the player collects or skips.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct LevelInfo;
}

class LevelUpPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override { OnCollectButtonClicked(); }
  void OnCollectButtonClicked();  // the only way that answers
  void OnSkipButtonClicked();

 private:
  static constexpr const char* SKIP = "Skip";

  void Show(const objectLogic::LevelInfo& level);
  void AllowSkip();
  bool DisableButtons();  // false: one of them was pressed before
  void UpdateVoraCoins();
  void Leave(const char* trigger);

  Ref<Animator> _popupAnimator;
  Ref<Object> _collectPosition;
  Ref<Button> _collectButton, _skipButton, _skipBGButton;
  Ref<Text> _levelUpText, _levelUpFrameText, _levelUpShadowText;
  Ref<Text> _iconLeftText, _iconRightText;
  bool _isPaying = false;

  BOOST_DESCRIBE_CLASS(LevelUpPopup, (PopupBase), (OnCollectButtonClicked, OnSkipButtonClicked), (),
                       (_popupAnimator, _collectPosition, _collectButton, _skipButton, _skipBGButton, _levelUpText,
                        _levelUpFrameText, _levelUpShadowText, _iconLeftText, _iconRightText))
};
