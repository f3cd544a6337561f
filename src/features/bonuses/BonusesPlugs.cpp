#include "features/bonuses/DailyBonusPopup.h"
#include "features/bonuses/LobbyHourlyBonus.h"
#include "features/bonuses/OpenDailyBonusPopupCommand.h"
#include "features/bonuses/RetentionChestsService.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/ShownScene.h"
#include "selling/purchase/Neighbours.h"
#include "shell/startup/Neighbours.h"
#include "slots/engine/Neighbours.h"

void PlugBonuses() {
  neighbours::openDailyBonus.Plug([] { New<OpenDailyBonusPopupCommand>()->Execute(); });
  ShownScene::MovedScene.Add([](auto&) {
    if (ShownScene::IsLobby() && std::exchange(*DailyBonusPopup::isDayLeft, false))
      New<OpenDailyBonusPopupCommand>()->Execute();
  });
  neighbours::checkForRetentionChest.Plug([] { RetentionChestsService::Instance().CheckForRetentionChest(); });
  SideButtonsManager::SetButton(SideButtonType::RetentionBox, {.prefabPath = "RetentionChests/SideButton"});
  auto hourlyBonus = [] { return World::FindFirst<Lobby::Footer::LobbyHourlyBonus>(true); };
  neighbours::checkForVoraPower.Plug([=] {
    if (auto bonus = hourlyBonus()) bonus->checkForVoraPower();
  });
  neighbours::doFreeCoinsWait.Plug([=] {
    auto bonus = hourlyBonus();
    return bonus && bonus->IsReady();
  });
}
