/*
 * Keeps the player's VIP state up to date from two sides. After login it writes the points into
 * the header, and on each VIP push it stores the new status, has the celebration shown and tells
 * the listeners. Initialize must run first, as it hooks up both.
 */
#include "player/vip/VipPointsService.h"

#include "core/StartState.h"
#include "core/log.h"
#include "kit/ShowUntilSeen.h"
#include "network/SocketAnswers.h"
#include "player/balance/HeaderVipPointsBalance.h"
#include "player/balance/header.h"
#include "player/prizes/IconsManager.h"
#include "player/vip/VipCommands.h"
#include "records/GameState.h"
#include "records/User.h"

void VipPointsService::Initialize() {
  socketProvidor::socketDelegate(socketDelegateEnum::UPDATE_VIP_INFO)
      .AddOnly(this, &VipPointsService::UpdateVipInfoResponse);
  StartState::OnUserLoginComplete.AddSingle({this, &VipPointsService::ShowVipPoints});
}

void VipPointsService::ShowVipPoints() {
  // The header may not exist yet, or may have no VIP label; then nothing is written.
  auto label = header::instance ? header::instance->VipPointsBalanceUI() : nullptr;
  if (label && GameState::user->level) label->SetVipPointsTotalAmount(GameState::user->level->vipPoints);
}

SpritePtr VipPointsService::GetCurrentVipRankSprite() {
  const auto& user = GameState::user;
  return user && user->vipStatus ? IconsManager::Instance->GetVipBadgeIconByIndex(user->vipStatus->id) : nullptr;
}

void VipPointsService::UpdateVipInfoResponse(const std::shared_ptr<convertableObjects>& push,
                                             const std::shared_ptr<objectLogic::SocketAPIerror>& error) {
  if (error) return log::Error("VipPointsService: Error in 'UpdateVipInfoResponse', ex -> " + error->msg);
  auto status = std::dynamic_pointer_cast<objectLogic::VipStatus>(push);
  // The cast gives null for a push of another type, which is ignored, as is one that comes without
  // a user.
  if (!status || !GameState::user) return;
  // Stored first, so that listeners to the event already find the new rank in GameState.
  GameState::user->setVipStatus(status);
  ShowUntilSeen(
      "VIP_TIER_UP_POPUP", [=] { New<OpenVipTierUpPopupCommand>()->WithData(status).Execute(); },
      socketAPI::ReceiptOfPresentPush());
  OnVipRankUpEvent(*status);
}
