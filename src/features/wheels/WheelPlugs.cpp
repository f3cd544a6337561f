#include "features/wheels/DailyFortuneWheel.h"
#include "features/wheels/SpinOfFortuneService.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/slots/FortuneWheelRecords.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/ServerPopups.h"

namespace {

void TakeBoughtWheel(PURCHASE_STATE kind, const IAPManager::Answer& bought) {
  using enum PURCHASE_STATE;
  auto& user = *GameState::user;
  if (kind == DAILY_FORTUNE_WHEEL && user.dailyWheel) user.dailyWheel->isPremiumWheelPurchased = true;
  if ((kind == STARS_WHEEL || kind == RICHES_WHEEL) && bought->wheelOfFortune) user.AddWOF(bought->wheelOfFortune);
}

}  // namespace

void PlugWheels() {
  IAPManager::OnDelivered.Add(&TakeBoughtWheel);
  ServerPopups::SetLobbyStep(LobbyStep::DailyFortuneWheel, &DailyFortuneWheel::CheckForDailyFortuneWheel);
  PrizeMessageService::SetPrize(AvailablePrizes::WHEEL, [](auto& message, auto&) {
    SpinOfFortuneService::Instance().HandleReceivedWheel(message);
  });
}
