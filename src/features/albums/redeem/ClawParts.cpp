/*
 * Runs the visible parts of the claw machine: the claw's steps from side to side, the ball's look
 * and the text of the prize. The claw reads two animator flags and tells its listener when a step
 * begins and ends, while the ball and the summary only display the game they are given.
 */
#include "features/albums/redeem/ClawParts.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/albums/AlbumHelp.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/prizes/PrizeRecords.h"

namespace Vora::Albums {

REGISTER_COMPONENT(ClawMoveMachineStateBehaviour);
REGISTER_COMPONENT(ClawLever);
REGISTER_COMPONENT(ClawDashboard);
REGISTER_COMPONENT(ClawMachineBall);
REGISTER_COMPONENT(ClawSummaryUI);

void ClawMoveMachineStateBehaviour::OnFrame() {
  if (!_clawListener || _step.IsActive()) return;
  auto steering = Get<Animator>();
  // Both flags together cancel out, and the clamp holds the claw at the edge: at 3 with "Right"
  // set, next stays 3 and no step begins.
  int next = std::clamp(_clawPosition + steering->GetBool("Right") - steering->GetBool("Left"), -Farthest, Farthest);
  if (next == _clawPosition) return;
  // ClawMoved gets the place that is left, ClawLanded the one that is reached: a step from 0 to 1
  // reports 0, then 1.
  _clawListener->ClawMoved(std::exchange(_clawPosition, next));
  _step = Tween::MoveLocalX(GetObject(), static_cast<float>(next) * _stepWidth, _stepSeconds)
              .Ease(Ease::Linear)
              .OnDone({this, [this] { _clawListener->ClawLanded(_clawPosition); }});
}

// A ball without a look of its own still shows its prize.
void ClawMachineBall::Dress(const ClawPredefinedData& game) {
  _prizeImage->SetSprite(game.PrizeIcon);
  _prizeLabel->Set(game.PrizeText);
  int id = static_cast<int>(game.ClawBall);
  auto look = std::ranges::find(_ballGraphics, id, &BallGraphics::BallId);
  if (look == _ballGraphics.end()) return log::Error("Can't find graphics for ball {0}", id);
  _ballTop->SetSprite(look->BallTop);
  _ballBottom->SetSprite(look->BallBottom);
}

void ClawSummaryUI::Show(const ClawPredefinedData& game) {
  auto& prize = game.RewardPrize;
  bool isCoins = prize->voraCoins >= 1 || prize->voraCoinsMulti.value_or(0) > 0;
  _coins->SetActive(isCoins);
  _others->SetActive(!isCoins);
  _coinsText->Set(game.PrizeText + "!");
  // Only a fallback, for a prize without a title.
  std::string name = prize->genieType == objectLogic::WildGenieType::DiamondWildGenie
                         ? "Diamond Genie"
                         : AvailablePrizesUtils::GetPrizeName(prize->giftType);
  _otherText->Set("You won a " + (prize->title.empty() ? name : prize->title) + "!");
}

}  // namespace Vora::Albums
