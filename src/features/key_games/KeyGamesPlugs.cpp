#include "features/key_games/KeyGamesPlugs.h"

#include "core/log.h"
#include "features/key_games/maze/MazePlugs.h"
#include "features/key_games/maze/MazeService.h"
#include "player/balance/PrizeMessageService.h"
#include "player/buttons/BoosterVisualController.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/GameState.h"
#include "records/Message.h"
#include "records/User.h"
#include "services/GameUtils.h"

namespace {

using Game = Features::MiniGame::Data::MgClientData::Type;

std::optional<Game> GameOfTheEvent() {
  auto event = GameState::user ? GameState::user->miniGamesData : nullptr;
  return event && event->clientData ? std::optional(event->clientData->GameType) : std::nullopt;
}

void OpenGame(GameUtils::Data) {
  if (GameOfTheEvent() == Game::Maze) Features::Maze::Service().OpenFromButton();
}

GameUtils::Packages PackagesOfGame() {
  if (GameOfTheEvent() == Game::Maze) return {AssetBundleControllerType::MAZE};
  if (GameOfTheEvent() == Game::MiniGame) return {AssetBundleControllerType::MINI_GAMES};
  return {};
}

void GiveKeys(const PrizeMessage& message, const Ref<Object>&) {
  auto& keys = message->addKeysResponse;
  if (auto& maze = Features::Maze::Service(); keys && maze.IsActive())
    return maze.UpdateKeys(keys->currentAmountOfKeys);
  log::logMsg(LogLevel::Warning, "Got AP for mini game, but can't add it");
}

void ShowBooster(const PrizeMessage& message, const Ref<Object>&) {
  auto& bar = SideButtonsManager::Instance;
  if (!message->miniGameBoosterData || !bar) return;
  auto button = bar->CheckForButton(SideButtonType::Maze);
  if (!button) button = bar->CheckForButton(SideButtonType::MiniGame);
  if (auto badge = button ? button->GetInChildren<SideButtonBoosterController>() : nullptr)
    badge->UpdateWidget(message->miniGameBoosterData);
}

}  // namespace

void PlugKeyGames() {
  PrizeMessageService::SetPrize(AvailablePrizes::MINI_GAME_BOOSTER, ShowBooster);
  PrizeMessageService::SetPrize(AvailablePrizes::CANNON_BALLS, GiveKeys);
  GameUtils::SetAction(BtnActionType::OPEN_MINIGAME, OpenGame);
  GameUtils::SetPackages(BtnActionType::OPEN_MINIGAME, PackagesOfGame);
  PlugMaze();
}
