/*
 * Shows the room bonus, either as a countdown or as a button that collects it. SetRoomBonus starts
 * a timer if the time has not come yet; its end or a time already past makes the button appear.
 * Collecting pays the coins and feeds the next bonus from the answer back into SetRoomBonus, which
 * begins the next round.
 */
#include "features/lounge/scene/RoomBonusCoinCollector.h"

#include "core/NumberText.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/lounge/LoungeHelp.h"
#include "kit/Collect.h"
#include "network/httpAPICommand.h"
#include "records/GameState.h"
#include "records/User.h"

REGISTER_COMPONENT(RoomBonusCoinCollector);

void RoomBonusCoinCollector::OnStart() {
  CollectButton->OnPress.Add(this, &RoomBonusCoinCollector::CollectBonus);
}

void RoomBonusCoinCollector::SetRoomBonus(const objectLogic::RoomBonus& bonus) {
  // Only the first call of a round reads the time and may start a timer. Repeated calls refresh
  // just the button and the amount, as a second timer would write into the same text.
  if (!std::exchange(isTimerRunning, true)) {
    std::int64_t left = MillisecondsUntil(DateOf(bonus.CollectAfterUnixTs));
    isReadyToCollect = left <= 0;
    if (!isReadyToCollect)
      TimerUtils::SetTimer({.timerName = "Room bonus",
                            .timerType = TimerUtils::EVENT,
                            .timeLeftInterval = left,
                            .text = RoomBonusTimerText,
                            .onTimerEnded = {this, &RoomBonusCoinCollector::OnReadyToCollect},
                            .pauseOnDisable = true});
  }
  CollectButton->GetObject().SetActive(isReadyToCollect);
  RoomBonusPrizeText->Set(Utils::BigNumbersFormatter(static_cast<float>(bonus.TotalWin)));
}

void RoomBonusCoinCollector::OnReadyToCollect() {
  isReadyToCollect = true;
  CollectButton->GetObject().SetActive(true);
}

void RoomBonusCoinCollector::CollectBonus() {
  using Answer = std::shared_ptr<objectLogic::RoomBonusData>;
  // Holds the starting object and not this collector, so the payment does not need the collector's
  // own fields.
  auto pay = [from = CoinsStartPosition ? CoinsStartPosition : Ref<Object>(GetObject())](Answer answer) {
    GameState::user->UpdateRoomBonusLoungeData(answer->RoomBonus);
    LoungeHelp::PayCoins(answer->TotalWin, from);
  };
  auto waitForNext = [this](Answer answer) {
    // Must be cleared before SetRoomBonus below, which would otherwise skip the new countdown and
    // leave the button showing from the last round.
    isTimerRunning = false;
    CollectButton->SetInteractable(true);
    if (answer->RoomBonus) return SetRoomBonus(*answer->RoomBonus);
    log::Error("{0}: Error Converting RoomBonusData. ex: {1}", "RoomBonusCoinCollector", "it names no next bonus");
    // Without a next bonus there is nothing to count down to, so the whole object is hidden.
    ToggleRoomBonus(false);
  };
  Collect<objectLogic::RoomBonusData>({.endpoint = httpAPICommand::COLLECT_EXTRA_CHALLENGES_ROOM_BONUS,
                                       .buttons = {CollectButton},
                                       .pay = pay,
                                       .onCollected = {this, waitForNext}});
}
