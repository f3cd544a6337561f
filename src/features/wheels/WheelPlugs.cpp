#include "features/wheels/WheelPlugs.h"

#include "features/wheels/DailyFortuneWheel.h"
#include "features/wheels/SpinOfFortuneService.h"
#include "selling/sales/ServerPopups.h"

void PlugWheels() {
  ServerPopups::SetLobbyStep(LobbyStep::DailyFortuneWheel, DailyFortuneWheel::CheckForDailyFortuneWheel);
  PrizeMessageService::SetPrize(AvailablePrizes::WHEEL, [](auto& message, auto&) {
    SpinOfFortuneService::Instance().HandleReceivedWheel(message);
  });
}
