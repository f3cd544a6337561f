/*
 * Makes the OPEN_VIP_CHARTS button action open the charts, with a new command each time.
 */
#include "player/vip/VipCommands.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"

void PlugVip() {
  GameUtils::SetAction(BtnActionType::OPEN_VIP_CHARTS, [](auto*) { New<OpenVipChartsPopupCommand>()->Execute(); });
}
