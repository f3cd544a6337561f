// How the map mini-game and the maze join the game.
#include "core/BasicCommand.h"
#include "core/log.h"
#include "features/key_games/maze/MazeService.h"
#include "features/key_games/mini_game/general/MiniGameCoreManager.h"
#include "kit/ActionWhile.h"
#include "kit/AfterGifts.h"
#include "kit/TourOfTheDay.h"
#include "player/balance/PrizeMessageService.h"
#include "player/buttons/BoosterVisualController.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/slots/GameDataRecords.h"
#include "selling/sales/ServerPopups.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"

void PlugMaze();

namespace {

using Features::MiniGame::MiniGameCoreManager;
using Game = Features::MiniGame::Data::MgClientData::Type;

// None without client data. An empty optional equals neither game, so the comparisons below all
// fail.
std::optional<Game> GameOfTheEvent() {
  auto client = MiniGameCoreManager::ClientData();
  return client ? std::optional(client->GameType) : std::nullopt;
}

// The maze judges for itself whether it can be played. The map needs time left in the event and a
// manager that can be found.
bool IsGameOpen() {
  if (GameOfTheEvent() == Game::Maze) return Features::Maze::Service().IsPlayable();
  return GameOfTheEvent() == Game::MiniGame && Features::MiniGame::MillisecondsLeftOfEvent() > 0 &&
         MiniGameCoreManager::Find();
}

void OpenGame() {
  if (GameOfTheEvent() == Game::Maze) return Features::Maze::Service().OpenFromButton();
  // Find() is used unchecked, so this relies on IsGameOpen having held just before. PlugKeyGames
  // registers the two together.
  MiniGameCoreManager::Find()->GetMiniGameStateAndOpenProgressScreen(SHOW_POPUP_STATE::OPEN);
}

// An empty list when no event is known, so no package is named for the button.
GameUtils::Packages PackagesOfGame() {
  if (GameOfTheEvent() == Game::Maze) return {AssetBundleControllerType::MAZE};
  if (GameOfTheEvent() == Game::MiniGame) return {AssetBundleControllerType::MINI_GAMES};
  return {};
}

// The maze is asked first and takes the keys whenever it is playable, else they go to the map. A
// message without a key response, or one that finds neither game, ends in the warning.
void GiveKeys(const PrizeMessage& message, const Ref<Object>&) {
  auto& keys = message->addKeysResponse;
  if (auto& maze = Features::Maze::Service(); keys && maze.IsPlayable())
    return maze.UpdateKeys(keys->currentAmountOfKeys, *keys);
  if (auto map = MiniGameCoreManager::Find(); keys && map) return map->AddMiniGameKeys(*keys);
  log::Warning("Got AP for mini game, but can't add it");
}

// The button has a face for the lobby and one for machines: each looks for the booster when its turn comes.
void ShowBooster(const PrizeMessage& message, const Ref<Object>&) {
  auto& booster = message->miniGameBoosterData;
  auto& bar = SideButtonsManager::Instance;
  if (!booster || !bar) return;
  // The user's record and, if a machine is loaded, its settings both get the booster, because the
  // badge updated below belongs just to the button that is now in the bar.
  GameState::user->miniGameBoosterData = booster;
  if (Slot::instance && Slot::instance->Settings) Slot::instance->Settings->miniGameBoosterData = booster;
  // The maze's button wins over the map's. With neither there, the booster stays stored and no
  // badge changes.
  auto button = bar->CheckForButton(SideButtonType::Maze);
  if (!button) button = bar->CheckForButton(SideButtonType::MiniGame);
  if (auto badge = button ? button->GetInChildren<SideButtonBoosterController>() : nullptr)
    badge->UpdateWidget(booster);
}

bool OpenMapForTour() {
  auto map = MiniGameCoreManager::Find();
  // IsTourOfTheDay comes last, so it is not asked unless there is a map whose tutorial is still to
  // be shown.
  bool isDue = map && map->ShouldShowMapTutorial() && IsTourOfTheDay(MiniGameCoreManager::MAP_SCREEN);
  if (isDue) map->OpenProgressScreen(SHOW_POPUP_STATE::ADD_POPUP);
  return isDue;
}

// Opens the map for those who have not seen its tutorial.
class ShowMiniGameFirstLobbyEncounterCommand : public BasicCommand<> {
  void InternalExecute() override {
    auto map = MiniGameCoreManager::Find();
    if (!map || !map->IsMiniGameAvailable()) return;
    // Two waits in a row: first for the player's stage on the map, then for the gifts.
    // OpenMapForTour therefore finds the map anew and checks everything again instead of trusting
    // what held at the start.
    Features::MiniGame::OpenOnceKnown([map] { return bool(map->UserStage()); }, [] { AfterGifts(&OpenMapForTour); });
  }
};

}  // namespace

void PlugKeyGames() {
  PrizeMessageService::SetPrize(AvailablePrizes::MINI_GAME_BOOSTER, ShowBooster);
  // This prize carries the keys of both games, and GiveKeys decides which one gets them.
  PrizeMessageService::SetPrize(AvailablePrizes::CANNON_BALLS, GiveKeys);
  // The game type is read when these functions are called, not when they are registered, so one
  // action serves whichever game the event has.
  SetActionWhile(&IsGameOpen, BtnActionType::OPEN_MINIGAME, &OpenGame);
  GameUtils::SetPackages(BtnActionType::OPEN_MINIGAME, PackagesOfGame);
  SideButtonsManager::SetButton(SideButtonType::MiniGame, {.prefabPath = "MiniGame/SideButton"});
  // Each run of the lobby step makes a new command.
  ServerPopups::SetLobbyStep(LobbyStep::MiniGame, [] { New<ShowMiniGameFirstLobbyEncounterCommand>()->Execute(); });
  PlugMaze();
}
