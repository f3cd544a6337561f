/*
 * Connects the bonuses to callers that go through the neighbours hooks. PlugBonuses mostly
 * registers: its lambdas run later, when a hook is called or the scene changes, and look up the
 * objects they need at that moment.
 */
#include "features/bonuses/DailyBonusPopup.h"
#include "features/bonuses/LobbyHourlyBonus.h"
#include "features/bonuses/OpenDailyBonusPopupCommand.h"
#include "features/bonuses/RetentionChestsService.h"
#include "features/season/MissionsRoyaleListener.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "screens/UIRestrictionsController.h"
#include "selling/purchase/Neighbours.h"
#include "shell/startup/Neighbours.h"
#include "slots/engine/Neighbours.h"

// Old and new cards are added up, so one new card is enough, but the type must be unlocked;
// without a restrictions controller the answer is no.
static bool DoesScratchCardWait() {
  auto locks = World::FindFirst<UIRestrictionsController>();
  return GameState::user->scratchCard + GameState::user->newScratchCardAmount > 0 && locks &&
         locks->IsTypeUnlocked(UIRestrictionsType::SCRATCHCARDS);
}

void PlugBonuses() {
  neighbours::openDailyBonus.Plug([] { New<OpenDailyBonusPopupCommand>()->Execute(); });
  ShownScene::MovedScene.Add([](auto&) {
    // The lobby test comes first, so a move to another scene leaves the flag set. The exchange
    // clears it before the command runs, so one set flag opens the popup once.
    if (ShownScene::IsLobby() && std::exchange(*DailyBonusPopup::isDayLeft, false))
      New<OpenDailyBonusPopupCommand>()->Execute();
  });
  neighbours::checkForRetentionChest.Plug([] { RetentionChestsService::Instance().CheckForRetentionChest(); });
  SideButtonsManager::SetButton(SideButtonType::RetentionBox, {.prefabPath = "RetentionChests/SideButton"});
  // Looked up on each call, since the bonus may not exist yet; the plugs hold copies of this
  // lambda, which outlive the function.
  auto hourlyBonus = [] { return World::FindFirst<Lobby::Footer::LobbyHourlyBonus>(true); };
  neighbours::checkForVoraPower.Plug([=] {
    if (auto bonus = hourlyBonus()) bonus->checkForVoraPower();
  });
  neighbours::doFreeCoinsWait.Plug([=] {
    auto bonus = hourlyBonus();
    auto season = MissionsRoyaleListener::Instance;
    bool isMissionDone = season && season->GetUncollectedMissionsCount() > 0;
    return (bonus && bonus->IsReady()) || isMissionDone || DoesScratchCardWait();
  });
}
