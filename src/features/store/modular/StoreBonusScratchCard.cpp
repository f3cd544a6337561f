/*
 * Lets the player choose one covered tile of a bonus card, scratch it and get the prize the server
 * has named beforehand. Init spreads a fetched card over the widgets and forgets the last choice;
 * OnScratchStarted records a new one, the tile reports its rubbing, and ScratchCompletedCallback
 * sends it to the server, whose answer leads back to Init. _selectedPrizeTile and _isReported
 * together tell whether nothing is chosen, a tile is being scratched, or its answer is awaited.
 * The buttons and tiles read _data, so Init must have had a card before they are used.
 */
#include "features/store/modular/StoreBonusScratchCard.h"

#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/text/Text.h"
#include "engine/widgets/StayPressed.h"
#include "features/store/modular/ScratchTiles.h"
#include "player/prizes/PrizeCell.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/Buy.h"
#include "shell/startup/GameManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(StoreBonusScratchCard);

void StoreBonusScratchCard::OnCreated() {
  buyButton->OnPress.Add(this, &StoreBonusScratchCard::HandleBuyButton);
  autoScratchButton->OnPress.Add(this, &StoreBonusScratchCard::HandleAutoScratchButton);
  IAPManager::OnDelivered.Add(this, [this](PURCHASE_STATE kind, auto&) {
    if (kind == PURCHASE_STATE::STORE_SCRATCH_BONUS) OnDelivered();
  });
  // The place in this list is the tile's index everywhere: in the card's entries, in
  // _selectedPrizeTile and in the report to the server.
  _scratchTiles = GetObject().GetAllInChildren<SpriteScratchEffect>(true);
  for (int i = 0; i < std::ssize(_scratchTiles); ++i) {
    _scratchTiles[i]->selected = {this, [this, i] { OnScratchStarted(i); }};
    _scratchTiles[i]->inProgress = {this, &StoreBonusScratchCard::ScratchStartedCallback};
    _scratchTiles[i]->completed = {this, &StoreBonusScratchCard::ScratchCompletedCallback};
  }
}

// A tile that was chosen counts, though the store closes over it. Whom a new login takes away chooses again.
void StoreBonusScratchCard::OnDestroyed() {
  if (_selectedPrizeTile && !_isReported && World::IsRunning() && !GameManager::Instance->IsAboutToReset())
    CoinStoreService::Instance().GetStoreScratchCardBonus({}, *_selectedPrizeTile);
}

void StoreBonusScratchCard::Fetch() {
  CoinStoreService::Instance().FetchBonusCard({this, &StoreBonusScratchCard::TakeNews});
}

// While a tile is being rubbed they are old already: its own answer tells more.
void StoreBonusScratchCard::TakeNews(CoinStoreService::BonusCard card) {
  // A card that the timer fetches while a chosen tile is unreported is dropped, since Init would
  // forget the choice and put the cover back.
  if (!_selectedPrizeTile || _isReported) Init(card);
}

// ---- What it shows

void StoreBonusScratchCard::Init(CoinStoreService::BonusCard card) {
  if (!card) return;
  _data = card;
  _selectedPrizeTile.reset();
  // This also ends the wait that ScratchCompletedCallback shows, as its condition reads the flag.
  _isReported = false;
  if (!card->jackpotPrize.empty()) bestRewardText->Set(PrizeCell::AmountOf(card->jackpotPrize.front()));
  SetTimer();
  SetButtons();
  SetPrizeContainers();
  ScratchInProgress(false);
}

void StoreBonusScratchCard::SetTimer() {
  _nextCard.Kill();
  _nextCard = OnDate(TimeToAsk(_data->restartDate), this, {this, &StoreBonusScratchCard::Fetch});
  // The old countdown goes even when no new one follows, and the emptied guid keeps it from being
  // removed twice.
  TimerUtils::RemoveTimer(std::exchange(_timerGuid, {}));
  auto left = MillisecondsUntil(_data->restartDate);
  timerDynamicParent->SetActive(left > 0);
  if (left <= 0) return;
  _timerGuid = TimerUtils::SetTimer({.timerName = "Store Scratch Card Timer",
                                     .timerType = TimerUtils::EVENT,
                                     .timeLeftInterval = left,
                                     .text = timerDynamicText,
                                     .includeDays = true,
                                     .pauseOnDisable = true,
                                     .amountOfTimeParams = 3});
}

void StoreBonusScratchCard::SetButtons() {
  // A card without entries counts as all collected too, so both buttons are hidden and the hint
  // promises a new card.
  bool isAllCollected =
      std::ranges::all_of(_data->availablePrizesDataForUi, &objectLogic::AvailablePrizesDataForUi::isCollected);
  ShowPriceOf(_data->nextPrice, buyButton_priceText);
  // HandleBuyButton reads nextPrice without a test and relies on the button being hidden when
  // there is none.
  buyButton->GetObject().SetActive(!isAllCollected && !IsScratchable() && _data->nextPrice);
  autoScratchButton->GetObject().SetActive(!isAllCollected && IsScratchable());
  // ScratchStartedCallback has switched it off, and this is where a new card gives it back.
  autoScratchButton->SetInteractable(true);
  _hintText->Set(isAllCollected    ? "A new card is on its way"
                 : IsScratchable() ? "Pick a tile!"
                                   : "Scratch one more for");
}

void StoreBonusScratchCard::SetPrizeContainers() {
  auto& entries = _data->availablePrizesDataForUi;
  // Tiles beyond the entries are hidden but locked all the same: with 9 tiles and 6 entries, the
  // last three go.
  for (size_t i = 0; i < _scratchTiles.size(); ++i) {
    _scratchTiles[i]->GetObject().SetActive(i < entries.size());
    _scratchTiles[i]->ResetLock();
    if (i < entries.size())
      _scratchTiles[i]->Get<PrizeTileContainer>()->SetPrize(entries[i].prizesData, IsScratchable());
  }
}

// An entry without prizes is a tile not yet opened. An index beyond the entries is not covered, so
// it can't be chosen.
bool StoreBonusScratchCard::IsCovered(int index) const {
  return index < std::ssize(_data->availablePrizesDataForUi) &&
         _data->availablePrizesDataForUi[index].prizesData.empty();
}

void StoreBonusScratchCard::ToggleBuyButton(bool isActive) {
  buyButton->SetInteractable(isActive);
  autoScratchButton->SetInteractable(isActive);
}

// ---- Scratching

void StoreBonusScratchCard::OnScratchStarted(int index) {
  if (!IsScratchable() && IsCovered(index)) Utils::DoPressAnimation(buyButton);  // it has to be paid first
  auto next = _data->nextAvailablePrizeToCollect;
  // A card takes one choice: further taps are ignored until Init clears it.
  if (_selectedPrizeTile || !IsScratchable() || !IsCovered(index) || !next || next->prizesData.empty()) return;
  _selectedPrizeTile = index;
  // The chosen tile gets the prize under its cover before it is unlocked, so that rubbing uncovers
  // the right one. The others go to their locked look.
  for (int i = 0; i < std::ssize(_scratchTiles); ++i)
    _scratchTiles[i]->Get<PrizeTileContainer>()->SetSelected(i == index, next->prizesData);
  _scratchTiles[index]->SetSelectedTile();
  _hintText->Set("Now scratch it!");
}

void StoreBonusScratchCard::HandleAutoScratchButton() {
  std::vector<int> covered;
  for (int i = 0; i < std::ssize(_scratchTiles); ++i)
    if (IsCovered(i)) covered.push_back(i);
  // If a tile is chosen already, the random pick is ignored and AutoScratch finishes the chosen
  // one. Otherwise the pick must come first, because AutoScratch does nothing on a locked tile.
  if (!covered.empty()) OnScratchStarted(Random::Pick(covered));
  if (_selectedPrizeTile) _scratchTiles[*_selectedPrizeTile]->AutoScratch();
}

// Comes with true as rubbing begins and with false as the finger lifts. The button goes off in
// both cases, since the tile will then finish by itself.
void StoreBonusScratchCard::ScratchStartedCallback(bool isActive) {
  ScratchInProgress(isActive);
  autoScratchButton->SetInteractable(false);
}

void StoreBonusScratchCard::ScratchCompletedCallback() {
  // Set before the request, so that closing the store from here on doesn't report the tile a
  // second time.
  _isReported = true;
  _hintText->Set("Your prize is on its way");
  // The wait ends when the flag is cleared or the card itself is gone.
  ShowWaitOn(autoScratchButton->GetObject(), [card = Ref(this)] { return !card || !card->_isReported; });
  CoinStoreService::Instance().GetStoreScratchCardBonus({this, &StoreBonusScratchCard::NotifyScratchEndAndInit},
                                                        *_selectedPrizeTile,
                                                        _scratchTiles[*_selectedPrizeTile]->GetObject());
}

// Without an answer the cover is back, and the server is asked what has become of the tile.
void StoreBonusScratchCard::NotifyScratchEndAndInit(CoinStoreService::BonusCard card) {
  // Kept aside because Init resets it, while the later question still needs the index.
  auto tile = _selectedPrizeTile;
  ScratchCompleted();
  Init(card ? card : _data);
  if (card) return;
  auto take = [this, tile](CoinStoreService::BonusCard now) {
    TakeNews(now);
    // A refusal is told only if the fresh card was taken and still has the tile covered. If the
    // tile is open there, the prize was given and only the answer was lost.
    if (_data == now && tile && IsCovered(*tile)) UIlogic::TellOfRefusal();
  };
  CoinStoreService::Instance().FetchBonusCard({this, take});
}

// ---- Buying

void StoreBonusScratchCard::HandleBuyButton() {
  auto offer = Shared<objectLogic::ScratchCardSaleObject>::New();
  offer->id = _data->nextPrice->id;
  offer->price = _data->nextPrice->price;
  offer->IAPProductID = _data->nextPrice->IAPProductID;
  auto start = [offer](IAPManager& store) {
    store.SetProductId(-1, offer->IAPProductID);
    return store.verifyPurchase(offer);
  };
  auto fail = [this] {
    log::logMsg(LogLevel::Log, GameState::user->blockPayment ? "StoreBonusScratchCard - Purchase was blocked"
                                                             : "StoreBonusScratchCard - Purchase was canceled");
    BuyScratchProcess(true);
  };
  // Goes out before Buy, so that the true of a failure can't come ahead of it.
  BuyScratchProcess(false);
  Buy({.start = start, .isSoldOnce = true, .onFailed = {this, fail}});
}

// The card doesn't know yet what was paid.
void StoreBonusScratchCard::OnDelivered() {
  // Hidden until the fetched card reaches SetButtons, so that no second scratch is bought in
  // between.
  buyButton->GetObject().SetActive(false);
  _hintText->Set("Your scratch is on its way");
  BuyScratchProcess(true);
  Fetch();
}
