// What all the pop-ups of the daily bonus ask for. It is paid also when the one that would celebrate it has gone.
#pragma once

#include "network/httpAPICommand.h"
#include "player/balance/CollectCoins.h"
#include "ui/PopupBase.h"

inline CollectRequest<objectLogic::VoraCoinsWin> DailyBonusToCollect(const Ref<PopupBase>& popup) {
  auto payUnseen = [popup](auto win) {
    if (!popup) PayWin(*win, {});
  };
  return {.endpoint = httpAPICommand::COLLECT_RETENTIONDAILY_BONUS,
          .showsNetworkPopups = false,
          .untilPaid = true,
          .pay = payUnseen};
}
