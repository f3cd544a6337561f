/*
 * Runs the redesigned card and its end popup. OnScratchCardDataReady takes in each card, be it the
 * first, a bought or an upgraded one, and lays out the pay table before the board, since the cells
 * borrow their pictures from the table's rows. The first rub, by hand or automatic, has the
 * service collect the card. Prize messages that come in meanwhile are queued, and handed on once
 * the end popup has been answered or this popup is removed. An upgrade offer may come before the
 * first rub, and scratching is forbidden while it is up.
 */
#include "features/scratch/ScratchCardPopup.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "features/scratch/ScratchCardPictures.h"
#include "kit/AskUntilAnswered.h"
#include "kit/Collect.h"
#include "kit/PlayerWaits.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/albums/StampsEnvelope.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "selling/purchase/Buy.h"
#include "shell/startup/GameManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(ScratchRewardRow);
REGISTER_COMPONENT(ScratchCardPopup);
REGISTER_COMPONENT(NewScratchCardEndPopup);

namespace {

using Prize = ScratchRewardRow::Prize;

ScratchCardService& Service() {
  return ScratchCardService::Instance();
}

// A prize of a coin type with an amount below 1 does not pass. It is then shown with picture and
// label like other prizes.
bool IsCoins(const Prize& prize) {
  return (prize->giftType == AvailablePrizes::COINS || prize->giftType == AvailablePrizes::COINSMULTI) &&
         prize->voraCoins >= 1;
}

void ShowOtherPrize(const Prize& prize, Image& picture, Text& label) {
  auto [text, icon] = AvailablePrizesUtils::ConvertAvailablePrizeData(prize);
  // Every x is taken out, so "x5" is shown as "5". If nothing is left, the label gets a question
  // mark.
  std::erase(text, 'x');
  picture.SetSprite(icon);
  label.Set(text.empty() ? "?" : text);
}

void ShowPrice(const Shared<objectLogic::ScratchCardSaleData>& offer, const Ref<Text>& label) {
  // The offer is matched to the store's items by id. With no offer or no match, the label keeps
  // the text it has.
  for (auto& item : GameManager::iAPManager->iAPstore->scratchCardRedesign)
    if (offer && item && item->id == offer->id && item->IAP) ShowPriceOf(item->IAP, label);
}

}  // namespace

// ---- A row of the pay table

void ScratchRewardRow::Show(const SpritePtr& symbol, const Prize& prize) {
  GetObject().SetActive(true);
  Get<Animator>()->Reset();
  _symbol->SetSprite(symbol);
  _coins = IsCoins(prize) ? prize->voraCoins : 0;
  // This has to be read before the new text is set below. After an upgrade it holds the sum of the
  // card before, which CountUp puts back.
  _earlierCoins = _coinsText->Value();
  _coinsText->GetObject().SetActive(_coins > 0);
  _prizeText->GetObject().SetActive(_coins == 0);
  _prizeImage->GetObject().SetActive(_coins == 0);
  if (_coins == 0) return ShowOtherPrize(prize, *_prizeImage, *_prizeText);
  auto text = AvailablePrizesUtils::GetAvailablePrizeText(prize);
  _coinsText->Set(text.empty() ? "?" : text);
}

void ScratchRewardRow::CountUp(float delay, float seconds) {
  // The old sum stays in view during the delay; then the number runs from 0 to the new one.
  _coinsText->Set(_earlierCoins);
  Tween::Number(this, 0, _coins, seconds, [this](std::int64_t coins) {
    _coinsText->Set(Utils::ToNumberFormatted(coins, 2));
  }).Delay(delay);
}

// ---- Laying out

void ScratchCardPopup::initPopup(const AnyData& data) {
  auto card = data.As<objectLogic::NewScratchCardData>();
  if (!card) return Abandon(": Error Initializing Data, Popup Destroyed");
  ScratchEffect->ScratchStarted.Add(this, &ScratchCardPopup::ScratchEffect_HandleFirstScratchEvent);
  ScratchEffect->OnScratched.Add(this, [this] { CompleteFullScratch(); });
  PrizeMessageService::Instance().SubscribeForMessages(this);
  _popupAnimator->SetTrigger(START);
  auto& store = *GameManager::iAPManager;
  store.onBuyNewScratchCardComplete.Add(this, [this] {
    // The buy offer is up only while no card is held, so a purchase that completes at another time
    // does not fetch one here.
    if (BuyWrapper->IsActive()) GetScratchCardData();
  });
  store.onBuyNewScratchCardUpgradeComplete.Add(this, &ScratchCardPopup::OnBuyUpgradeCompleted);
  OnScratchCardDataReady(card);
}

void ScratchCardPopup::OnScratchCardDataReady(ScratchCardService::Data data) {
  CloseButton->GetObject().SetActive(!data->activeScratchCard);
  // Prize messages for the new card have to wait again, even if the card before it was over.
  _isCardOver = false;
  _scratchCardResultsData = data;
  SetCovers(data->coverOneSpriteRequestResponse);
  if (!TryTo("initializing", [this] { SetScratchCardGameSettings(); })) return;
  SetLocalizedPrices();
  // Laying out a held card has just allowed scratching, so the offer has to come after it to
  // forbid it again.
  if (data->activeScratchCard && Service().CanUpgradeScratchCard()) ShowUpgradeOffer();
}

void ScratchCardPopup::SetScratchCardGameSettings() {
  auto& data = *_scratchCardResultsData;
  if (data.rewardsTable.empty()) return Abandon(" - Error getting scratch card rewards! Check config!");
  SetupRewardList();
  BgImage->SetSprite(data.backgroundSpriteRequestResponse);
  auto& offer = data.upgradeOfferPopupSpriteRequestResponse;
  _upgradeOfferPopupImage->SetSprite(offer ? offer : _defaultUpgradeOfferPopupSprite);
  checkScratchCardStatus();
}

void ScratchCardPopup::SetupRewardList() {
  auto rows = _rewardsTable->GetAllInChildren<ScratchRewardRow>(true);
  for (auto& row : rows) row->GetObject().SetActive(false);
  SymbolSprites.clear();
  for (auto& reward : _scratchCardResultsData->rewardsTable) {
    // A sprite's place in the list is its row in the table, not its place on the sheet. If the
    // third reward has symbolIndex 5, the sixth picture becomes SymbolSprites[2], and a cell of
    // value 2 shows it.
    size_t row = SymbolSprites.size();
    SymbolSprites.push_back(
        ScratchCardPictures::CutSymbol(_scratchCardResultsData->symbolSpriteRequestResponse, reward->symbolIndex));
    // Rewards beyond the last row still get their sprite, because cells may refer to them. A
    // reward without prizes makes at(0) throw, which ends up in the TryTo around the layout.
    if (row < rows.size()) rows[row]->Show(SymbolSprites.back(), reward->availablePrize.at(0));
  }
}

void ScratchCardPopup::checkScratchCardStatus() {
  auto& data = *_scratchCardResultsData;
  UpgradeWrapper->SetActive(false);
  BuyWrapper->SetActive(!data.activeScratchCard);
  if (data.activeScratchCard) return SetResults();
  StopAutoScratchTimer();
  if (!data.scratchCardPrice ||
      !GameManager::iAPManager->isProductAvailable(PRODUCTS_TYPE::ScratchCardRedesign, data.scratchCardPrice->id))
    Abandon(": Player can't buy scratch card - no price data ");
}

void ScratchCardPopup::SetResults() {
  auto values = _scratchCardResultsData->activeScratchCard->Cells();
  auto cells = _board->Children();
  for (size_t i = 0; i < std::min(values.size(), cells.size()); ++i) {
    cells[i]->Get<Animator>()->Reset();
    // A value that names no row of the table leaves the cell with the picture it had.
    if (values[i] >= 0 && values[i] < std::ssize(SymbolSprites))
      cells[i]->Get<Image>()->SetSprite(SymbolSprites[values[i]]);
  }
  AllowScratching();
}

void ScratchCardPopup::SetLocalizedPrices() {
  ShowPrice(_scratchCardResultsData->scratchCardUpgradePrice, _localizedPriceUpgradeOfferText);
  ShowPrice(_scratchCardResultsData->scratchCardPrice, _localizedPriceText);
}

// ---- Scratching

void ScratchCardPopup::ScratchEffect_HandleFirstScratchEvent() {
  // The way out closes before the card is collected, so the player sees it through to its prize.
  CloseButton->GetObject().SetActive(false);
  StopAutoScratchTimer();
  Service().CollectScratchCard();
}

void ScratchCardPopup::ShowWinResults() {
  auto& card = *_scratchCardResultsData->activeScratchCard;
  // The index names the winning row, and the cells of that value win with it. With oddIndex 2, the
  // third row and each cell of value 2 get "Win" and the other cells "Lose". An index outside the
  // table lights up no row.
  if (card.oddIndex >= 0 && card.oddIndex < _rewardsTable->ChildCount())
    _rewardsTable->Child(card.oddIndex)->Get<Animator>()->SetTrigger("Win");
  auto values = card.Cells();
  auto cells = _board->Children();
  for (size_t i = 0; i < std::min(values.size(), cells.size()); ++i)
    cells[i]->Get<Animator>()->SetTrigger(values[i] == card.oddIndex ? "Win" : "Lose");
}

void ScratchCardPopup::OnEndScratch() {
  After(_endPopupDelayDuration, this, [this] { ShowEndPopup(_scratchCardResultsData); });
}

void ScratchCardPopup::OnEndPopupAnswered(const Ref<Object>& endPopup) {
  // The flag is set before the queue is emptied, so a message that comes in later is passed on at
  // once by Handle instead of waiting for a second answer.
  _isCardOver = true;
  ClaimAnyRemainingRewards(endPopup->Get<NewScratchCardEndPopup>()->GetMainButtonTransform());
}

void ScratchCardPopup::GetScratchCardData() {
  FetchCard({this, &ScratchCardPopup::OnScratchCardDataReady});
}

// The player has left a card that was paid with its first rub. Whom a new login takes away finds it again.
void ScratchCardPopup::ReportUnshownCard() {
  if (!World::IsRunning() || GameManager::Instance->IsAboutToReset()) return;
  // Only a card that is collected but not yet displayed is reported. One that has not been rubbed
  // stays as it is.
  if (Service().GetActiveScratchCardState() == ScratchCardService::State::collected) Service().DisplayScratchCard();
}

// ---- The prizes

bool ScratchCardPopup::CanHandle(const PrizeMessage& message) {
  return message->couponSource == SCRATCH_CARD_COLLECT_COUPON_SOURCE;
}

void ScratchCardPopup::Handle(const PrizeMessage& message) {
  log::logMsg(LogLevel::Log, Format("{0}: Received PrizeService Message From Coupon - {1} With GiftType - {2}",
                                    "ScratchCardPopup", message->couponSource, NameOf(message->giftType)));
  _rewardedMessages.push_back(message);
  if (_isCardOver) ClaimAnyRemainingRewards({});
}

void ScratchCardPopup::ClaimAnyRemainingRewards(const Ref<Object>& from) {
  if (!World::IsRunning()) return;
  // The queue is emptied before the loop starts. A message that arrives during the loop goes into
  // the new list, and none is handed on twice.
  for (auto& message : std::exchange(_rewardedMessages, {})) {
    // With the suffix the source no longer equals the one CanHandle looks for, so this popup does
    // not take the message in again.
    message->couponSource += "_handled";
    // An envelope without its data is dropped, as there is nothing to show.
    if (message->giftType == AvailablePrizes::ENVELOPE && !message->EnvelopeData) continue;
    PrizeMessageService::ShowEnvelopeBy(message, SHOW_POPUP_STATE::ADD_AND_SHOW);
    PrizeMessageService::Instance().HandleExternalMessage(message, from);
  }
}

// ---- The offers

void ScratchCardPopup::OnBuyButtonClicked() {
  // The id is copied into the lambda, so the purchase does not depend on card data that may be
  // replaced meanwhile.
  BuyCard({.start = [id = _scratchCardResultsData->scratchCardPrice->id](
                        IAPManager& store) { return store.BuyNewScratchCard(id); },
           .buttons = {BuyButton}});
}

void ScratchCardPopup::FetchCard(Action<ScratchCardService::Data> show) {
  auto ask = [this, show](Action<> onFailed) {
    Service().GetScratchCardData({this, [=, this, wait = PlayerWaits()](ScratchCardService::Data data) {
                                    // The receiver is called only with data, so it need not check
                                    // for none. Failures stay in here and lead to the next try.
                                    if (data) return show(data);
                                    TellOfDelay();
                                    onFailed();
                                  }});
  };
  AskUntilAnswered({this, ask});
}

void ScratchCardPopup::ShowUpgradeOffer() {
  // Two locks are set: scratching is forbidden and the cover is disabled. LeaveUpgradeOffer lifts
  // the second; the first is lifted by closing the offer or by laying out the upgraded card.
  ForbidScratching();
  SetButtonsInteractable({BuyUpgradeButton, CloseUpgradeButton}, true);
  ScratchEffect->SetEnabled(false);
  UpgradeWrapper->SetActive(true);
  UpgradeWrapper->Get<Animator>()->SetTrigger(START);
}

// Who thinks better of it still has the card.
void ScratchCardPopup::OnBuyUpgradeButtonClicked() {
  Buy({.start = [id = _scratchCardResultsData->scratchCardUpgradePrice->id](
                    IAPManager& store) { return store.BuyNewScratchCard(id); },
       .buttons = {BuyUpgradeButton, CloseUpgradeButton},
       .isSoldOnce = true});
}

// It may be paid late, when the offer has been left. Once the card is rubbed, the upgrade pays apart from it.
void ScratchCardPopup::OnBuyUpgradeCompleted() {
  if (UpgradeWrapper->IsActive()) return LeaveUpgradeOffer({this, &ScratchCardPopup::FetchUpgradedCard});
  // The comparison relies on the order of the states: collected and whatever follows it count as
  // rubbed.
  bool isRubbed =
      IsCurrentlyAutoScratching() || Service().GetActiveScratchCardState() >= ScratchCardService::State::collected;
  if (!CanScratch || isRubbed) return;
  ForbidScratching();
  FetchUpgradedCard();
}

void ScratchCardPopup::FetchUpgradedCard() {
  FetchCard({this, [this](ScratchCardService::Data data) {
               // The rows have to take in the new card first. That is when they store both the
               // earlier text and the new sum for the count.
               OnScratchCardDataReady(data);
               ShowUpgradedRewards();
             }});
}

void ScratchCardPopup::OnCloseUpgradeButtonClicked() {
  // The buttons go dead at once, so the offer cannot be answered a second time while it is
  // leaving.
  SetButtonsInteractable({BuyUpgradeButton, CloseUpgradeButton}, false);
  LeaveUpgradeOffer({this, [this] { AllowScratching(); }});
}

void ScratchCardPopup::LeaveUpgradeOffer(Action<> onGone) {
  auto animator = UpgradeWrapper->Get<Animator>();
  animator->SetTrigger(END);
  // The wait is reckoned from the intro clip: if that lasts 1 second, onGone runs after 1.4. By
  // then the offer is hidden and the cover works again.
  After(Utils::GetAnimationDuration(animator, "UpgradeScratchCardOffer_Intro") * 1.4, this, [this, onGone] {
    UpgradeWrapper->SetActive(false);
    ScratchEffect->SetEnabled(true);
    onGone();
  });
}

void ScratchCardPopup::ShowUpgradedRewards() {
  // Laying out the new card may have given up the popup, for instance when its reward table was
  // empty.
  if (IsDestroyed()) return;
  // The first reward speaks for the whole table: if it is coins, the rows count up, otherwise only
  // the animation plays.
  bool areCoins = IsCoins(_scratchCardResultsData->rewardsTable.front()->availablePrize.front());
  _popupAnimator->SetTrigger(areCoins ? "Multiply" : "UpgradeRewards");
  if (!areCoins) return;
  for (auto& row : _rewardsTable->GetAllInChildren<ScratchRewardRow>())
    row->CountUp(_multiplyTextsDelayDuration, _runningNumbersDuration);
}

void ScratchCardPopup::OnCloseButtonClicked() {
  // No button may start anything more while the outro plays.
  SetButtonsInteractable({CloseButton, AutoScratchBtn, BuyButton, BuyUpgradeButton}, false);
  DestroyAfterOutro(_popupAnimator, "ScratchCardPopup_Intro");
}

// ---- The end of a card

void NewScratchCardEndPopup::initPopup(const AnyData& data) {
  auto giveUp = [this](const std::string& why) {
    log::Error("NewScratchCardEndPopup: " + why);
    DestroyPopup();
  };
  auto results = data.As<objectLogic::NewScratchCardData>();
  if (!results) return giveUp("Error parsing popupData in ScratchCard end popup");
  auto& card = results->activeScratchCard;
  if (!card || card->availablePrizes.empty() || !card->availablePrizes.front())
    return giveUp("Error - Prize Data Is Null");
  // A prize that cannot be shown closes the popup with an error instead of leaving it half filled.
  try {
    ShowPrize(card->availablePrizes.front());
  } catch (const std::exception& error) {
    return giveUp("Error showing ScratchCard end popup, ex: " + ExceptionText(error));
  }
  // The amount still includes the card just played: 3 gives "2 LEFT", and 1 gives "0 LEFT" with
  // the arrow hidden.
  int left = results->activeScratchCardAmount - 1;
  LeftArrowObject->SetActive(left >= 1);
  LeftArrowText->Set(Format("{0} LEFT", left));
  _popupAnimator->SetTrigger(START);
}

void NewScratchCardEndPopup::ShowPrize(const Prize& prize) {
  _coinsPrizeObject->SetActive(IsCoins(prize));
  _nonCoinsPrizeObject->SetActive(!IsCoins(prize));
  if (!IsCoins(prize)) return ShowOtherPrize(prize, *_nonCoinsPrizeImage, *_nonCoinsAmountText);
  Utils::TweenTextEffect(_coinsAmountText, prize->voraCoins, 1);
}

void NewScratchCardEndPopup::OnClose(bool scratchAgain) {
  // The answer is given while the popup still exists, since the one who asked may look up its
  // button.
  DialogResponse(scratchAgain);
  DestroyPopup();
}
