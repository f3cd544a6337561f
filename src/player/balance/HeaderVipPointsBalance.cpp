/*
 * Shows the VIP points and counts the label to a new total. An added amount goes through the
 * StockLedger, and a second later the ledger is compared with the player's record; a difference
 * starts the count.
 */
#include "player/balance/HeaderVipPointsBalance.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "player/balance/StockLedger.h"
#include "records/GameState.h"
#include "records/User.h"

namespace UIlogic {

REGISTER_COMPONENT(HeaderVipPointsBalance);

namespace {

constexpr auto VipPoints = StockLedger::Stock::VipPoints;

std::int64_t PointsOfPlayer() {
  auto& user = GameState::user;
  return user && user->level ? user->level->vipPoints : 0;
}

}  // namespace

void HeaderVipPointsBalance::SetVipPointsTotalAmount(std::int64_t total) {
  _vipPointsAmountLabel->Set(ToText(total, "N0"));
}

void HeaderVipPointsBalance::ShowNewest() {
  if (auto total = StockLedger::Now(VipPoints); total != PointsOfPlayer()) CountTo(total);
}

void HeaderVipPointsBalance::PlayVipPointsAddedAnim(std::int64_t added, std::int64_t total) {
  // A total of 0 stands for none given, so the amount is booked here; otherwise the ledger is left
  // as it is.
  if (total == 0) StockLedger::Add(VipPoints, added);
  After(1, this, {this, &HeaderVipPointsBalance::ShowNewest});
  _animator->SetTrigger(StartTrigger);
  _vipPointsAddedLabel->Set(Utils::ToNumberFormatted(added, 2));
}

void HeaderVipPointsBalance::CountTo(std::int64_t total) {
  if (!GameState::user || !GameState::user->level) return;
  // The record takes the new total at once, while the label needs two seconds. ShowNewest
  // therefore finds no difference during the count and doesn't start it again.
  auto before = std::exchange(GameState::user->level->vipPoints, total);
  _countUp.Kill();
  _countUp = Tween::Number(this, before, total, 2, [this](std::int64_t shown) { SetVipPointsTotalAmount(shown); });
}

}  // namespace UIlogic
