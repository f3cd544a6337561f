#include "features/scratch/ScratchPlugs.h"

#include "features/scratch/LobbyScratchCardBtn.h"
#include "features/scratch/ScratchCardService.h"
#include "player/balance/PrizeMessageService.h"
#include "player/buttons/DynamicButtonManager.h"
#include "records/GameState.h"
#include "records/Message.h"
#include "records/User.h"
#include "selling/purchase/Neighbours.h"
#include "services/GameUtils.h"
#include "shell/startup/Neighbours.h"

void PlugScratch() {
  ScratchCardService::Instance().ScratchCardAmountUpdated.Add([](int held) { neighbours::onScratchCardAmount(held); });
  DynamicButtonManager::SetButton<Lobby::Footer::LobbyScratchCardBtn>(LobbyButtonTypes::SCRATCHCARDS);
  GameUtils::SetAction(BtnActionType::SHOW_SCRATCH_CARD, [](auto*) { ScratchCardService::ShowScratchCard(true); });
  neighbours::showBoughtScratchCard.Plug([] { ScratchCardService::ShowScratchCard(false); });

  PrizeMessageService::SetPrize(AvailablePrizes::SCRATCHCARD, [](auto& message, auto&) {
    if (auto held = message->totalScratchCardsWithMsgGift) GameState::user->SetScratchCard(*held);
    ScratchCardService::Instance().RefreshData();
  });
  PrizeMessageService::SetPrize(AvailablePrizes::NEW_SCRATCH_CARD, [](auto& message, auto&) {
    if (message->amount > 0) GameState::user->UpdateScratchCard(message->amount);
    ScratchCardService::Instance().RefreshData();
  });
}
