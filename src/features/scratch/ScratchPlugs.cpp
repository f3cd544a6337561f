/*
 * Connects scratch cards to purchases, buttons and prize messages by registering handlers with
 * their services. PlugScratch installs them all; later a delivered purchase or a won card updates
 * the user's counts or makes ScratchCardService fetch again, whose answer passes the number held
 * on to its listener.
 */
#include "features/scratch/LobbyScratchCardBtn.h"
#include "features/scratch/ScratchCardScreen.h"
#include "features/scratch/ScratchCardService.h"
#include "player/balance/PrizeMessageService.h"
#include "player/buttons/DynamicButtonManager.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "selling/purchase/IAPManager.h"
#include "selling/purchase/Neighbours.h"
#include "services/GameUtils.h"
#include "shell/startup/Neighbours.h"

namespace {

// The answer names all that the player holds now. What it doesn't name is asked.
void TakeBoughtCards(PURCHASE_STATE kind, const IAPManager::Answer& bought) {
  using enum PURCHASE_STATE;
  auto& user = *GameState::user;
  if (kind == SCRATCH_CARD) user.SetScratchCard(bought->scratchCard);
  if (kind == SCRATCH_CARD_CROSS_SALE) user.UpdateScratchCrossSaleCard(bought->scratchCardCrossSale);
  // An upgrade that is paid once its card has gone brings another.
  if (kind == NEW_SCRATCH_CARD || kind == NEW_SCRATCH_CARD_UPGRADE) ScratchCardService::Instance().RefreshData();
}

void FetchWonCards() {
  ScratchCardService::Instance().RefreshData();
  // Screens not showing an offer to buy ignore this, so it can be called on all that are found.
  for (auto& screen : World::FindAll<ScratchCardScreen>()) screen->TakeWonCard();
}

}  // namespace

void PlugScratch() {
  IAPManager::OnDelivered.Add(&TakeBoughtCards);
  ScratchCardService::Instance().ScratchCardAmountUpdated.Add([](int held) { neighbours::onScratchCardAmount(held); });
  DynamicButtonManager::SetButton<Lobby::Footer::LobbyScratchCardBtn>(LobbyButtonTypes::SCRATCHCARDS);
  GameUtils::SetAction(BtnActionType::SHOW_SCRATCH_CARD, [](auto*) { ScratchCardService::ShowScratchCard(true); });
  neighbours::showBoughtScratchCard.Plug([] { ScratchCardService::ShowScratchCard(false); });

  PrizeMessageService::SetPrize(AvailablePrizes::SCRATCHCARD, [](auto& message, auto&) {
    // Tests whether a total was sent, not its size, so a total of 0 is set as well.
    if (auto held = message->totalScratchCardsWithMsgGift) GameState::user->SetScratchCard(*held);
    FetchWonCards();
  });
  PrizeMessageService::SetPrize(AvailablePrizes::NEW_SCRATCH_CARD, [](auto& message, auto&) {
    // The amount counts just when no total came, and at 0 or less the held number stays as it is.
    if (auto held = message->totalScratchCardsWithMsgGift)
      GameState::user->SetScratchCard(*held);  // a login may have told of the card already
    else if (message->amount > 0)
      GameState::user->UpdateScratchCard(message->amount);
    FetchWonCards();
  });
}
