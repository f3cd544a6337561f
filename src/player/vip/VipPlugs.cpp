#include "player/vip/VipCommands.h"
#include "services/GameUtils.h"

void PlugVip() {
  GameUtils::SetAction(BtnActionType::OPEN_VIP_CHARTS, [](auto*) { New<OpenVipChartsPopupCommand>()->Execute(); });
}
