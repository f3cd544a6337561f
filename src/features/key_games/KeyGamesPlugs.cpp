#include "features/key_games/KeyGamesPlugs.h"

#include "player/balance/PrizeMessageService.h"
#include "player/buttons/BoosterVisualController.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/Message.h"

namespace {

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
}
