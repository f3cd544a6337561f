/*
 * Hooks the wheels into the shop, the lobby steps and the prize messages, which from then on call
 * back into this code. A delivered purchase changes the user's records directly, and for the daily
 * wheel it may also fetch a new record from the server.
 */
#include "features/wheels/DailyFortuneWheel.h"
#include "features/wheels/SpinOfFortuneService.h"
#include "kit/AskUntilAnswered.h"
#include "network/HttpCommand.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/wheels/WheelRecords.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/ServerPopups.h"
#include "shell/startup/GameManager.h"

namespace {

// One that was bought before this login may have turned already.
void AskForDailyWheel() {
  auto take = [](std::shared_ptr<objectLogic::DailyWheelOfFortuneResponse> answer) {
    // An answer without a wheel leaves the present record in place and is not asked for again,
    // since only the error handler leads to another try.
    if (answer->dailyWheelOfFortune) GameState::user->dailyWheel = answer->dailyWheelOfFortune;
  };
  AskUntilAnswered([take](Action<> onFailed) {
    NobodyWaits unseen;
    New<HttpCommand<objectLogic::DailyWheelOfFortuneResponse>>()
        ->WithEndpoint(httpAPICommand::GET_PREMIUM_DAILY_WHEEL)
        .WithResponseHandler(take)
        .WithErrorHandler(onFailed)
        .Execute();
  });
}

void TakeBoughtWheel(PURCHASE_STATE kind, const IAPManager::Answer& bought) {
  using enum PURCHASE_STATE;
  auto& user = *GameState::user;
  if (kind == DAILY_FORTUNE_WHEEL && user.dailyWheel) {
    user.dailyWheel->isPremiumWheelPurchased = true;
    // For a purchase begun in this login the flag is enough. For an older one the record may be
    // out of date, so the server's replaces it.
    if (!GameManager::iAPManager->WasBegunInThisLogin(*bought)) AskForDailyWheel();
  }
  // Unlike the daily wheel, these bring a new wheel within the purchase answer itself.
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
