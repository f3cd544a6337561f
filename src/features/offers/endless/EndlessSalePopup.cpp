/*
 * Shows the stages of a sale as a row of cards and moves the row on as the front card is collected
 * or bought. StartPopup plays the intro and asks the service for the sale; the cards are built
 * once both are done. A collected stage moves on with the server's answer, a bought one after the
 * purchase event and a fresh look at the server. The cards are drawn from the service's shared
 * latest answer, while _stage records how far this popup has come.
 */
#include "features/offers/endless/EndlessSalePopup.h"

#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/widgets/StayPressed.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/DynamicPopupManager.h"
#include "shell/startup/GameManager.h"
#include "ui/Utils.h"

namespace Features::EndlessSale {

REGISTER_COMPONENT(EndlessSalePopup);

namespace {

EndlessSaleService& Service() {
  return EndlessSaleService::Instance();
}

void Log(LogLevel level, std::string_view pattern) {
  log::logMsg(level, Format(pattern, "EndlessSalePopup"));
}

// No list, page or button offers it any longer.
void Withdraw(const EndlessSalePopupObject& summary) {
  DynamicPopupManager::ClearPopupFromListsByID(summary.popupKey);
  if (summary.monitor) DynamicPopupManager::InvokeOnNewsFeedPopupPurposeEnded(summary.monitor->id);
  if (auto& bar = SideButtonsManager::Instance) bar->RemoveButton(SideButtonType::EndlessSale);
}

}  // namespace

// ---- Opening and ending

void EndlessSalePopup::StartPopup(const Shared<EndlessSalePopupObject>& summary, CloseButton closeButton) {
  if (!summary) {
    Log(LogLevel::Error, "{0}: Error Received, Problem With Data Or Animator Is Null, Destroying Popup");
    return DestroyPopup();
  }
  _endlessSalePopupObjectData = summary;
  GetObject().name = "(ENDLESS SALE) - " + summary->popupKey;
  _closeButton->GetObject().SetActive(closeButton == CloseButton::Kept);
  _popupAnimator->SetTrigger(START);
  // The job has no action of its own; OnData hangs BuildScreen on it, so an early answer waits for
  // the intro.
  _intro = After(Utils::GetAnimationDuration(_popupAnimator, "Popup_ScaleUpWithRotation_Intro"), this, {});
  Service().SendGetRequest({this, &EndlessSalePopup::OnData}, {this, [this] { UIlogic::CloseRefused(*this); }});
  ShowWaitOn(_saleOfferItemsContainer->Parent(), [this] { return bool(_endlessSaleData); });
}

void EndlessSalePopup::OnData(EndlessSaleService::Answer data) {
  _endlessSaleData = data;
  _stage = data->userEndlessSale->stageIndex;
  GameManager::iAPManager->OnBuyEndlessStageComplete.Add(this, &EndlessSalePopup::OnDelivered);
  PrizeMessageService::Instance().SubscribeForMessages(this);
  _intro.OnComplete({this, &EndlessSalePopup::BuildScreen});
}

void EndlessSalePopup::BuildScreen() {
  ShowStages();
  if (_itemsList.empty()) {
    log::logMsg(LogLevel::Log, "Endless Sale has no stages");
    return EndPopup();
  }
  Tween::MoveAnchored(_saleOfferItemsContainer, {0, 0}, introDuration);
  SetCountdown();
}

// With a purchase a new VIP rank may have come, which raises what the next stages bring.
void EndlessSalePopup::ShowStages() {
  // Card i shows stage i, so the list must begin with the open stage. With cards for stages 5 and
  // 6 left and an answer of 5, 6 and 7, two are refreshed and a third is added.
  auto& stages = EndlessSaleService::CurrentUserEndlessSaleData->stages;
  for (size_t i = 0; i < stages.size(); ++i) {
    bool isNew = i == _itemsList.size();
    if (isNew) _itemsList.push_back(Object::Copy(_saleOfferItemPrefab, _saleOfferItemsContainer));
    _itemsList[i]->SetSaleOfferItemData(stages[i], {this, &EndlessSalePopup::OnCollectItem},
                                        {this, &EndlessSalePopup::OnPurchaseItem});
    // The lock state reads the stage's type, so the data has to be set first. Cards that already
    // exist keep their state, as RemoveOpenItem does the unlocking.
    if (isNew) _itemsList[i]->SetItemLockState(i > 0);
  }
}

// Does not withdraw the sale itself, unlike EndPurpose; OnRemoved does so if the sale is over.
void EndlessSalePopup::EndPopup() {
  _closeButton->SetInteractable(false);
  DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro");
}

void EndlessSalePopup::EndPurpose() {
  // Clearing the field keeps OnRemoved from withdrawing a second time, and the exchanged pointer
  // holds the summary until Withdraw returns.
  Withdraw(*std::exchange(_endlessSalePopupObjectData, nullptr));
  DestroyPopup();
}

// The player may close it before the last card has gone.
void EndlessSalePopup::OnRemoved() {
  bool isOver = _endlessSaleData && EndlessSaleService::CurrentUserEndlessSaleData->type == FINISH;
  if (isOver && _endlessSalePopupObjectData) Withdraw(*_endlessSalePopupObjectData);
}

// ---- The open stage

bool EndlessSalePopup::HasPopupKey() {
  // A failed check already ends the popup, so callers only have to return.
  if (auto& monitor = _endlessSalePopupObjectData->monitor; monitor && !monitor->popupKey.empty()) return true;
  Log(LogLevel::Error, "{0}: PopupKey Is Null Or Empty, Ending Popup");
  EndPopup();
  return false;
}

void EndlessSalePopup::OnCollectItem() {
  if (!HasPopupKey()) return;
  // Read before the request, because a good answer replaces the shared data and the failure path
  // must compare with the stage being collected.
  int stage = EndlessSaleService::CurrentUserEndlessSaleData->stageIndex;
  // The answer may outlive this popup. If another has been opened at stage 2 and the answer says
  // 3, that one moves on; if it already shows 3, it is left alone. With no popup open, a finished
  // sale is withdrawn here.
  auto moveOn = [own = Ref(this), summary = _endlessSalePopupObjectData](EndlessSaleService::Answer now) {
    if (own) return own->MoveToNextItem(now);
    auto reopened = World::FindFirst<EndlessSalePopup>();
    if (reopened && reopened->ShowsStageBefore(*now)) return reopened->MoveToNextItem(now);
    if (!reopened && now->userEndlessSale->type == FINISH) Withdraw(*summary);
  };
  Service().SendCollectRequest(moveOn, {this, [this, stage] { OnCollectFailed(stage); }});
}

bool EndlessSalePopup::ShowsStageBefore(const EndlessSaleBaseDataObject& now) const {
  // An empty list has no front card to move. At _stage 2 an answer with 3 is ahead, one with 2 is
  // not.
  return !_itemsList.empty() && _stage < now.userEndlessSale->stageIndex;
}

// The stage may have been collected all the same, and only the answer was lost.
void EndlessSalePopup::OnCollectFailed(int stage) {
  Log(LogLevel::Error, "{0}: Received Collect Response Error, Could Not Collect Item");
  // Serves both an unchanged stage and a failed look. The card switched its button off when
  // pressed, so it has to be switched on again.
  Action<> free(this, [this] {
    _itemsList.front()->SetButtonInteractableState(true);
    UIlogic::TellOfRefusal();
  });
  auto look = [this, stage, free](EndlessSaleService::Answer now) {
    // After a failed request for stage 2, a server index of 3 shows that it was collected, while 2
    // lets the player try again.
    now->userEndlessSale->stageIndex > stage ? MoveToNextItem(now) : free();
  };
  Service().SendGetRequest({this, look}, free);
}

void EndlessSalePopup::OnPurchaseItem() {
  if (!_itemsList.front()->GetItemData()->storeItem) {
    Log(LogLevel::Error, "{0}: StoreItem Is Null, Ending Popup");
    return EndPopup();
  }
  // Keeps OnApplicationFocus from resetting the countdown while the purchase runs.
  _hasPurchaseProcessStarted = true;
  Service().VerifyEndlessSaleItem({this, &EndlessSalePopup::OnPaymentCompleted});
}

// Success only logs: moving on is left to OnDelivered, and the button stays off. A failure
// switches it on again.
void EndlessSalePopup::OnPaymentCompleted(PaymentStatus status) {
  _hasPurchaseProcessStarted = false;
  if (status == PaymentStatus::failed) {
    Log(LogLevel::Log, "Endless Sale Purchase: Payment FAILED!");
    _itemsList.front()->SetButtonInteractableState(true);
    return Log(LogLevel::Log, "{0} Purchase canceled");
  }
  Log(LogLevel::Log, "Endless Sale Purchase: Payment SUCCEEDED!");
}

// The stage may have been paid before this screen was opened.
void EndlessSalePopup::OnDelivered() {
  if (!HasPopupKey()) return;
  auto look = [this](EndlessSaleService::Answer now) {
    if (ShowsStageBefore(*now)) MoveToNextItem(now);
  };
  Service().SendGetRequest({this, look}, {this, &EndlessSalePopup::EndPopup});
}

void EndlessSalePopup::MoveToNextItem(EndlessSaleService::Answer now) {
  // Stored even while a move is running, so a repeated answer for the same stage no longer counts
  // as ahead. The flag stays set until the next card is unlocked, which lets one card go at a
  // time.
  _stage = now->userEndlessSale->stageIndex;
  if (!std::exchange(_hasMoveToNextItemProcessStarted, true))
    _itemsList.front()->CollectItem({this, &EndlessSalePopup::RemoveOpenItem});
}

// The row closes up at once, so it is set back by one place and glides.
void EndlessSalePopup::RemoveOpenItem() {
  // The width has to be read before the card is destroyed.
  float step = _itemsList.front()->GetPlace().Width();
  _itemsList.front()->GetObject().Destroy();
  _itemsList.erase(_itemsList.begin());
  if (_itemsList.empty()) return EndPurpose();
  // With a card 300 wide the row starts at 300, where the remaining cards stood before, and slides
  // to 0.
  _saleOfferItemsContainer->place.SetAnchoredPosition({step, 0});
  Tween::MoveAnchored(_saleOfferItemsContainer, {0, 0}, 0.3);
  ShowStages();
  auto next = _itemsList.front();
  next->UnlockItem({this, [this, next] {
                      _hasMoveToNextItemProcessStarted = false;
                      // A finish card has nothing to press, so reaching it ends the offer.
                      next->GetItemData()->type == FINISH ? EndPurpose() : next->SetItemLockState(false);
                    }});
}

// ---- The countdown

void EndlessSalePopup::SetCountdown() {
  auto left = MillisecondsUntil(_endlessSaleData->endDate);
  if (left < 1) return OnCountdownEnded();
  // A timer that exists is set to the newly measured time; if that does not succeed, a new one is
  // made.
  if (_timerGuid && TimerUtils::UpdateTimer(_timerGuid, left)) return;
  _timerGuid = TimerUtils::SetTimer(
      {.timerName = "Endless Sale Timer",
       .timerType = TimerUtils::EVENT,
       .timeLeftInterval = left,
       .text = _timerText,
       .onTimerEnded = {this, &EndlessSalePopup::OnCountdownEnded},
       .includeDays = true,
       .onTimerTick = {this, [this](TimeSpan span) { _timerText->Set(TimeUtils::ToDaysLeftString(span)); }},
       .pauseOnDisable = true,
       .amountOfTimeParams = 3});
}

void EndlessSalePopup::OnApplicationFocus(bool focused) {
  // Coming back accounts for the time spent away. Before the cards are built, BuildScreen has yet
  // to start the countdown.
  if (focused && !_hasPurchaseProcessStarted && !_itemsList.empty()) SetCountdown();
}

void EndlessSalePopup::OnCountdownEnded() {
  constexpr double SecondsToRead = 2;
  _timerText->Set("ENDED");
  _saleOfferItemsContainer->GetOrAdd<FadeGroup>()->interactable = false;  // also what is unlocked from now on
  After(SecondsToRead, this, {this, &EndlessSalePopup::EndPurpose});
}

// ---- Its prizes fly from the open stage

bool EndlessSalePopup::CanHandle(const PrizeMessage& message) {
  return message->couponSource == "endlessSale" || message->couponSource == "endlessSaleFree";
}

void EndlessSalePopup::Handle(const PrizeMessage& message) {
  log::logMsg(LogLevel::Log, Format("ENDLESS SALE: Received PrizeService Message From Coupon - {0} With GiftType - {1}",
                                    message->couponSource, NameOf(message->giftType)));
  // The source then reads "endlessSale_handled", which CanHandle does not match, so the message is
  // not taken twice.
  message->couponSource += "_handled";
  PrizeMessageService::ShowEnvelopeBy(message, SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
  // Without a card, before building or after the last has gone, the popup itself is the starting
  // point.
  PrizeMessageService::Instance().Invoke(message, _itemsList.empty() ? GetObject() : _itemsList.front()->GetObject());
}

}  // namespace Features::EndlessSale
