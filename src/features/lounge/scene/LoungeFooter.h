// The bar at the foot of the lounge: the points of the extra challenges, the button of their panel, and the big prize.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/Widgets.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"

class LoungeExtraChallenges;
class LoungeProgressBar;
namespace objectLogic {
struct ExtraChallengesData;
}

class LoungeFooter : public PopupBase {
 public:
  using Challenges = std::shared_ptr<objectLogic::ExtraChallengesData>;

  void initPopup(const AnyData& data) override;  // without data it asks for them
  void UpdateData(const objectLogic::ExtraChallengesData& data);
  void RequestExtraChallengesData();
  void ShowPanel(bool state);
  bool IsAtRest() const;  // the challenges are there, and nobody looks at them
  void ToggleBlackBG(bool state, float duration);
  void AnimateBigPrizeTooltip();
  void CloseAndUnload() { DestroyAfterOutro(footerAnimator, "Footer_Outro"); }
  Ref<Object> GetExtraChallengesButton() const { return ExtraChallengesButton->GetObject(); }

 private:
  void OnEnabled() override;
  void OnRemoved() override { DialogResponse(true); }
  void OnGetExtraChallengesData(Challenges data);
  void OnPanelButton();

  Ref<Image> blackBG;  // behind the panel; it keeps touches away
  Ref<::LoungeProgressBar> LoungeProgressBar;
  Ref<LoungeExtraChallenges> extraChallenges;
  Ref<Button> ExtraChallengesButton, BigPrizeButton;
  Ref<Object> BigPrizeTooltip;
  float topPos = 0, bottomPos = 0;  // of the tooltip
  Ref<Animator> footerAnimator;
  std::vector<Ref<Object>> RoundTwoObjects;
  SoundClipPtr ExtraChallengesSound, BigPrizeToolTipSound;
  bool openExtraChallengesPanel = false;  // as soon as the data are there
  bool _hasData = false;
  Tween bigPrizeTooltipSequence, BlackBGTween;
  BOOST_DESCRIBE_CLASS(LoungeFooter, (PopupBase), (), (),
                       (blackBG, LoungeProgressBar, extraChallenges, ExtraChallengesButton, BigPrizeButton,
                        BigPrizeTooltip, topPos, bottomPos, footerAnimator, RoundTwoObjects, ExtraChallengesSound,
                        BigPrizeToolTipSound, openExtraChallengesPanel))
};
