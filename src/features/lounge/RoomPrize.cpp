/*
 * Keeps a room's coins until a pop-up pays them or nothing is left to show, and avoids adding them
 * to a balance that has them already. Expect notes the coins, the player and the count of answers,
 * then starts a routine; Pay empties the amount, so whoever comes second finds nothing to pay.
 */
#include "features/lounge/RoomPrize.h"

#include "engine/content/Describe.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/LoungeListener.h"
#include "player/balance/PlayCoinFlyEffectCommand.h"
#include "player/balance/SpinBalance.h"
#include "records/GameState.h"
#include "records/User.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(RoomPrize);

namespace {

// The push may be faster than the answer to its spin.
bool IsAnswerOnItsWay() {
  return Slot::instance && !Slot::instance->SpinResponse && Slot::instance->GetSlotState() != SlotState::ready;
}

bool IsAllShown() {
  if (LoungeListener::Instance->IsChildPopupsToShow() || PopupManager::CheckForPopupCountByName("LOUNGE") > 0)
    return false;
  return !Slot::instance || Slot::instance->TakesPlayersSpin();
}

}  // namespace

void RoomPrize::Expect(std::int64_t coins) {
  // Unpaid coins add up: 500 waiting and 200 new make 700, or 200 if the balance has the first.
  // This must precede the new marks below, which IsInBalance reads.
  _coins = (IsInBalance() ? 0 : _coins) + coins;
  // With 7 answers counted and one on its way the mark is 8, so only the ninth proves the coins
  // are in.
  _ownAnswer = SpinBalance::CountAnswers() + IsAnswerOnItsWay();
  _wasOvertaken = SpinBalance::isOvertaken && !IsAnswerOnItsWay();
  _player = std::weak_ptr(GameState::user);
  Start(this, PayIfNobodyDoes());
}

void RoomPrize::Pay(const Ref<Object>& from) {
  std::int64_t coins = std::exchange(_coins, 0);
  if (coins > 0 && !IsInBalance()) return LoungeHelp::PayCoins(coins, from);
  if (from) New<PlayCoinFlyEffectCommand>()->WithFrom(from).Execute();
}

Routine RoomPrize::PayIfNobodyDoes() {
  co_await Until([this] { return _coins == 0 || IsInBalance() || IsAllShown(); });
  Pay(nullptr);
}

bool RoomPrize::IsInBalance() const {
  // After a change of player the coins count as settled, so they never reach someone else.
  return _player.lock() != GameState::user || SpinBalance::CountAnswers() > _ownAnswer ||
         (SpinBalance::isOvertaken && !_wasOvertaken);
}
