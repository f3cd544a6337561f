/*
 * Shows the player's VIP rank while the lobby is on screen, and opens the charts on a tap. Login
 * and each rise in rank refresh the sprite, and each change of scene switches the whole object on
 * or off.
 */
#include "lobby/top_bar/VipBadge.h"

#include "core/StartState.h"
#include "engine/content/Describe.h"
#include "kit/DownloadSign.h"
#include "lobby/top_bar/OpenAfterPress.h"
#include "player/vip/VipPointsService.h"
#include "records/BtnActionType.h"
#include "records/ShownScene.h"
#include "screens/UIRestrictionsController.h"
#include "services/GameUtils.h"

REGISTER_COMPONENT(VipBadge);

void VipBadge::OnStart() {
  ShownScene::MovedScene.Add(this, [this](auto&) { GetObject().SetActive(ShownScene::IsLobby()); });
  StartState::OnUserLoginComplete.AddListener({this, &VipBadge::UpdateVipRankSprite});
  VipPointsService::OnVipRankUpEvent.Add(this, [this](auto&) { UpdateVipRankSprite(); });
}

void VipBadge::UpdateVipRankSprite() {
  // Without a sprite for the rank the present picture stays.
  if (auto badge = VipPointsService::GetCurrentVipRankSprite()) _vipImage->SetSprite(badge);
}

void VipBadge::OnClick() {
  auto locks = World::FindFirst<UIRestrictionsController>();
  // Only a controller that is found and holds VIP locked stops the tap.
  if (locks && !locks->IsTypeUnlocked(UIRestrictionsType::VIP)) return;
  constexpr auto Charts = BtnActionType::OPEN_VIP_CHARTS;
  if (!_downloadObject)
    _downloadObject = DownloadSign::On(GetObject(), GameUtils::GetAssetBundlesByActionType(Charts), 0.45f);
  // The tap that starts the fetch opens nothing.
  if (!_downloadObject->IsStoredElseFetch()) return;
  OpenAfterPress(GetObject(), this, [] { GameUtils::OpenGameActionByType(Charts); });
}
