/*
 * Plays the classic card from purchase to prize, and shows the sum in the end popup. Whether it is
 * handed in on opening or fetched from the server, a card goes through TakeCard, which resets the
 * count of winners and lays out the pay table and pictures. What follows hangs on the card's
 * symbols: with none the buy offer shows, otherwise the cells are bound and may be scratched. The
 * third winning cell completes the card, and its data then moves on to the end popup.
 */
#include "features/scratch/ScratchCardManager.h"

#include "core/NumberText.h"
#include "core/Replaced.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "features/scratch/ScratchCardCommands.h"
#include "features/scratch/ScratchCardPictures.h"
#include "kit/AskUntilAnswered.h"
#include "kit/PlayerWaits.h"
#include "kit/ShowUntilSeen.h"
#include "player/balance/header.h"
#include "records/User.h"
#include "records/design/FeatureDesigns.h"
#include "selling/purchase/Buy.h"
#include "shell/startup/GameManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(ScratchCard);
REGISTER_COMPONENT(ScratchCardManager);
REGISTER_COMPONENT(ScratchCardEndPopup);

// ---- A cell

void ScratchCard::BindData(const objectLogic::ScratchCardSymbol& cell, const std::vector<SpritePtr>& symbols) {
  // Symbols count from 1, so symbol 1 takes the first sprite of the list. For a number outside the
  // list, at() throws instead of reading past its end.
  Symbol->SetSprite(symbols.at(cell.symbol - 1));
  Prize->Set(Utils::ToNumberFormatted(cell.amount, 2));
  IsWinner = cell.isWinner;
}

void ScratchCard::ResetCard() {
  ScratchEffect::ResetCard();
  WinFrame->SetActive(false);
}

// ---- Laying out

void ScratchCardManager::initPopup(const AnyData& data) {
  auto card = data.As<objectLogic::ScratchCardData>();
  if (!card) return Abandon(": Error Initializing Data, Popup Destroyed");
  // Both patterns are read before the first Set writes over their placeholders. Every later price
  // or multiplier is filled into these copies.
  _pricePattern = ButtonPriceText->Value();
  _multiplierPattern = MultiplierText->Value();
  // Covers() is built from this list, so it has to be filled before the covers are used.
  Cards = GetObject().GetAllInChildren<ScratchCard>(true);
  for (auto& cell : Cards) {
    cell->OnTouched.Add(this, [this] { StopAutoScratchTimer(); });
    // IsWinner is read when the cell has been scratched, not when the handler is added, because
    // BindData changes it with each card.
    cell->OnScratched.Add(this, [this, cell] { IsScratched(cell->IsWinner); });
  }
  SetCovers(card->coverOneSpriteRequestResponse);
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, &ScratchCardManager::ComeAfterLogin});
  auto& store = *GameManager::iAPManager;
  // The store reports the purchase whether or not this offer is showing, so the handler acts only
  // while it is. The upgrade below is treated alike.
  store.onBuyScratchCardComplete.Add(this, [this](int) {
    if (BuyWrapper->IsActive()) OnBuyCompleted();
  });
  store.onBuyScratchCardCrossSaleComplete.Add(this, [this](auto&) {
    if (UpgradeWrapper->IsActive()) OnCloseUpgrade();
  });
  TakeCard(card);
}

// The server has dealt it, and deals no card twice.
void ScratchCardManager::ComeAfterLogin() {
  if (!_card || _card->symbols.empty()) return;
  // The lambda holds its own share of the card, which keeps the data alive after this popup is
  // gone.
  ShowAfterLogin(PopupData->PopupName, [card = _card] { New<OpenScratchCardPopupCommand>()->With(card).Execute(); });
}

// A failed try tells the player of the delay and then calls onFailed, which leaves the next step
// to AskUntilAnswered. The callback owns the PlayerWaits object, so that lasts as long as the
// callback does.
void ScratchCardManager::GetScratchCardData() {
  auto ask = [this](Action<> onFailed) {
    New<GetClassicScratchCardCommand>(Action<Data>(this, [=, this, wait = PlayerWaits()](Data card) {
      if (card) return TakeCard(card);
      TellOfDelay();
      onFailed();
    }))->Execute();
  };
  AskUntilAnswered({this, ask});
}

// The server has dealt and paid a card that is shown, so that one is played to its end.
void ScratchCardManager::TakeCard(Data card) {
  CloseButton->GetObject().SetActive(card->symbols.empty());
  _card = card;
  // The count belongs to one card. Left at 3 by the last one, it would go on to 4 and never again
  // equal WinningCells.
  winnerRevealedCounter = 0;
  TryTo("initializing", [this] { SetScratchCardGameSettings(); });
}

void ScratchCardManager::SetScratchCardGameSettings() {
  MultiplierText->GetObject().SetActive(false);
  auto design = ScratchCardPictures::Design();
  TablePrizesRectTransform->place.SetAnchoredPosition(
      {static_cast<float>(design->prizesTableLeft), static_cast<float>(design->prizesTableTop)});
  auto& payTable = _card->scratchCardPriceAndPrizesData->payTable;
  auto texts = TablePrizesRectTransform->GetAllInChildren<Text>();
  // The shorter of the two lists sets the limit, so spare labels keep their text and spare prizes
  // are not shown.
  for (size_t i = 0; i < std::min(payTable.size(), texts.size()); ++i) texts[i]->Set(ShortAmount(payTable[i]->prize));

  BgImage->SetSprite(_card->backgroundSpriteRequestResponse);
  SymbolSprites.clear();
  // The sheet is read from right to left: picture 5 becomes sprite 0 and picture 0 becomes sprite
  // 5. Symbol 1 is therefore the rightmost picture and symbol 6 the leftmost. This has to be done
  // before the status check, which may bind the cells.
  for (int picture = ScratchCardPictures::SymbolsOnSheet - 1; picture >= 0; --picture)
    SymbolSprites.push_back(ScratchCardPictures::CutSymbol(_card->symbolSpriteRequestResponse, picture));
  checkScratchCardStatus();
}

void ScratchCardManager::checkScratchCardStatus() {
  bool holdsCard = !_card->symbols.empty();
  UpgradeWrapper->SetActive(false);
  BuyWrapper->SetActive(!holdsCard);
  if (holdsCard) return (void)TryTo("binding", [this] { SetResults(); });
  auto& store = *GameManager::iAPManager;
  // The price is read only once the product is known to be available; without it there is nothing
  // to sell and the popup is given up.
  if (!store.isProductAvailable(PRODUCTS_TYPE::ScratchCard))
    return Abandon(": Player can't buy scratch card - no price data ");
  ButtonPriceText->Set(Replaced(_pricePattern, "{price}", store.iAPstore->scratchCardPrice->localizedPriceString));
}

void ScratchCardManager::SetResults() {
  MultiplierText->Set(Replaced(_multiplierPattern, "#", std::to_string(_card->multiple)));
  MultiplierText->GetObject().SetActive(_card->multiple > 1);
  // The rows are laid end to end over the cells. With rows of three, the first symbol of the
  // second row lands in the fourth cell. Symbols beyond the last cell are dropped.
  auto cell = Cards.begin();
  for (auto& row : _card->symbols)
    for (auto& symbol : row)
      if (cell != Cards.end()) (*cell++)->BindData(*symbol, SymbolSprites);
  AllowScratching();
}

// ---- Scratching

void ScratchCardManager::IsScratched(bool isWinner) {
  // Losing cells are not counted. The test is for equality, so the third winner completes the card
  // once and a fourth, making 4, does not do so again.
  if (isWinner && ++winnerRevealedCounter == WinningCells) CompleteFullScratch();
}

void ScratchCardManager::OnAutoScratch() {
  for (auto& cell : Cards) cell->ResetCard();
}

void ScratchCardManager::ShowWinResults() {
  for (auto& cell : Cards)
    if (cell->IsWinner) cell->ShowWinning();
}

void ScratchCardManager::OnEndScratch() {
  // The exchange empties _card before the end popup opens, so a login after this point finds no
  // card to bring back.
  ShowEndPopup(std::exchange(_card, nullptr));
}

// ---- The offers

void ScratchCardManager::OnBuyScratchCard() {
  BuyCard({.start = &IAPManager::buyScrathCard, .buttons = {BuyButton}, .isSoldOnce = true});
}

void ScratchCardManager::OnBuyCompleted() {
  BuyWrapper->SetActive(false);
  CloseButton->GetObject().SetActive(false);
  // The card is not fetched while an upgrade can still be bought. Buying it and declining it both
  // lead to OnCloseUpgrade, which does the fetching.
  if (!GameManager::iAPManager->isProductAvailable(PRODUCTS_TYPE::ScratchCardCrossSale)) return GetScratchCardData();
  UpgradeWrapper->SetActive(true);
  SetButtonsInteractable(UpgradeWrapper->GetAllInChildren<Button>(), true);
  for (auto& label : UpgradeWrapper->GetAllInChildren<Text>())
    label->Set(Replaced(label->Value(), "{price}",
                        GameManager::iAPManager->iAPstore->scratchCardCrossSalePrice->localizedPriceString));
}

void ScratchCardManager::OnBuyUpgrade() {
  Buy({.start = &IAPManager::buyScrathCardCrossSale,
       .buttons = UpgradeWrapper->GetAllInChildren<Button>(),
       .isSoldOnce = true});
}

void ScratchCardManager::OnCloseUpgrade() {
  UpgradeWrapper->SetActive(false);
  GetScratchCardData();
}

// ---- The end of a card

void ScratchCardEndPopup::initPopup(const AnyData& data) {
  auto card = data.As<objectLogic::ScratchCardData>();
  if (!card) {
    log::Error("ScratchCardEndPopup: Error parsing popupData in ScratchCard end popup");
    return DestroyPopup();
  }
  header::UpdateVoraCoins(card->newAmount);
  MultipliedAmountWrapper->SetActive(card->multiple > 1);
  MultipliedAmount->Set(Format("{0} x{1}", ToText(card->winAmount, "N0"), card->multiple));
  // The multiplier counts as at least 1. A win of 5000 with multiple 3 runs up to 15000; with
  // multiple 0 it stays 5000 and the line with the factor is hidden.
  Utils::TweenTextEffect(WinAmountText, card->winAmount * std::max(card->multiple, 1), 1);
  int left = GameState::user->scratchCard;
  LeftArrow->SetActive(left >= 1);
  LeftText->Set(Format("{0} LEFT", left));
}

void ScratchCardEndPopup::OnClose(bool scratchAgain) {
  DialogResponse(scratchAgain);
  DestroyPopup();
}
