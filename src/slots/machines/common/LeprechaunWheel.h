// What a full progress bar earns: some turns of a wheel, whose multipliers add up and multiply the bar's prize.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct LeprechaunWheelResponse;
struct ProgressBar;
}  // namespace objectLogic

namespace UIlogic {

// Keeps the bar for the whole bonus and replaces the answer with each turn. The three handlers and
// the widget fields are also named in the class description below, so a renamed member has to be
// changed there too.
class LeprechaunWheel : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void SpinTheWheel();
  void SpinAgain();
  void OnClose();

 private:
  void WheelResponse(const std::shared_ptr<objectLogic::LeprechaunWheelResponse>& answer);
  Routine OnWheelStopped();
  Routine onCompleteWheel();
  void showHideArrowAndSpinsRemaining(bool show);

  Ref<FadeGroup> WelcomeSprite, SummarySprite;
  Ref<Object> Wheel, CircleRemainingSprite, PrizeHolderSprite, MultiplierHolderSprite, ArrowSpinSprite;
  Ref<Button> SpinBtn, SpinAgainBtn, CollectBtn;
  Ref<Text> PrizeAmountText, MultiplierAmountText, TotalWinAmountText, RemainingSpinsText, MultiplierAnimAmountText;
  Ref<engine::Particles> Particles;
  // Where the badge rests while another turn is on offer; otherwise it waits far off at (-1000,
  // -1000).
  Vec2 spinsRemainingPosition{218, -422};

  // Null when initPopup was given something else, in which case the popup closes itself.
  std::shared_ptr<objectLogic::ProgressBar> ProgressBarData;
  // The latest good answer, null until the first one arrives. OnClose can run in either state.
  std::shared_ptr<objectLogic::LeprechaunWheelResponse> leprechaunWheelResponse;
  // The sum over the turns so far, never reset, so it relies on a fresh popup for each bonus.
  int winTotalMultiplier = 0;
  Tween _badgeMove;

  BOOST_DESCRIBE_CLASS(LeprechaunWheel, (PopupBase), (SpinTheWheel, SpinAgain, OnClose), (),
                       (WelcomeSprite, SummarySprite, Wheel, CircleRemainingSprite, PrizeHolderSprite,
                        MultiplierHolderSprite, ArrowSpinSprite, SpinBtn, SpinAgainBtn, CollectBtn, PrizeAmountText,
                        MultiplierAmountText, TotalWinAmountText, RemainingSpinsText, MultiplierAnimAmountText,
                        Particles, spinsRemainingPosition))
};

}  // namespace UIlogic
