/*
 * Keeps the list of news entries that may be shown now, and the keys of those the player has seen.
 * A login starts a pass: the feed's contents are fetched, checked one by one, and put in the list,
 * after which the lobby's button is told to redraw. Sales that are bought, replaced or ended
 * change the list between passes, and a job set for the earliest end starts the next pass. The
 * entry's key, taken from its monitor, ties all this together.
 */
#include "features/offers/news_feed/NewsFeedListener.h"

#include "core/LocalStorage.h"
#include "core/TimeLeft.h"
#include "features/offers/news_feed/NewsFeedPopupController.h"
#include "kit/AskUntilAnswered.h"
#include "kit/PlayerWaits.h"
#include "records/offers/EndlessSaleRecords.h"
#include "records/offers/OfferRecords.h"
#include "records/sales/DynamicPopup.h"
#include "screens/TimeIsUp.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/SaleService.h"
#include "selling/sales/validation/SalePopupDataValidatorManager.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace Features::NewsFeed {

REGISTER_COMPONENT(NewsFeedListener);
REGISTER_COMPONENT(NewsFeedEventsSalesBtn);

namespace {

constexpr const char* PopupName = "NEWS_FEED_POPUP";

// Only a sale with a timer in its design has an end. Anything else gives an empty date, which
// HasEnded reads as still running.
DateTime EndOf(const NewsFeedPopupWrapper& entry) {
  auto sale = std::dynamic_pointer_cast<objectLogic::SalePopup>(entry.PopupObject);
  auto timer = sale && sale->popupDesign ? sale->popupDesign->onTimeSale : nullptr;
  return timer ? timer->endDate : DateTime();
}

bool HasEnded(const NewsFeedPopupWrapper& entry) {
  auto end = EndOf(entry);
  return end && MillisecondsUntil(end) <= 0;
}

// Fills the entry if its content is of this record type, and otherwise leaves it alone, so the
// types can be tried one after another. The title falls back to the usual one when the record has
// none.
template <class Record>
void Describe(NewsFeedPopupWrapper& entry, const char* usualTitle) {
  auto record = std::dynamic_pointer_cast<Record>(entry.PopupObject);
  if (!record) return;
  if (record->monitor) entry.PopupKey = record->monitor->id;
  entry.title = record->popupClientTitle.empty() ? usualTitle : record->popupClientTitle;
  // Not each record type has a storage key; for those without one this part is not compiled.
  if constexpr (requires { record->localStorageKey; }) {
    entry.localStorageKey = record->localStorageKey;
    entry.localStorageKeyTTL = record->localStorageKeyTTL;
  }
}

// Goes through a wrapper for the key, so that envelopes and entries are compared by the same rule.
std::int64_t GetKeyOutOfPopupObject(std::shared_ptr<convertableObjects> content) {
  return NewsFeedPopupWrapper(std::move(content)).PopupKey;
}

}  // namespace

NewsFeedPopupWrapper::NewsFeedPopupWrapper(std::shared_ptr<convertableObjects> content)
    : PopupObject(std::move(content)) {
  Describe<objectLogic::SalePopup>(*this, "Hot Sale!");
  Describe<objectLogic::GeneralPopupObject>(*this, "Special Event!");
  Describe<EndlessSale::EndlessSalePopupObject>(*this, "Endless Sale!");
  Describe<RewardPopup::RewardPopupObject>(*this, "Reward!");
}

// ---- Which entries there are

void NewsFeedListener::OnStart() {
  DynamicPopupManager::OnProgressiveSaleChanged.Add(this, &NewsFeedListener::UpdateOldSaleToNewProgressiveSale);
  DynamicPopupManager::OnPurchaseOneTimeSale.Add(this, &NewsFeedListener::RemoveSale);
  DynamicPopupManager::OnNewsFeedPopupPurposeEnded.Add(this, &NewsFeedListener::RemoveValidatedPopupAndCloseNewsFeed);
}

void NewsFeedListener::OnInitDataIsReady() {
  _validatedNewsFeedPopups.clear();
  _popupsToRevalidate.clear();
  auto data = GameManager::DynamicPopup;
  // Stands before the early return, so that a date from the last login does not start a pass over
  // an empty feed.
  _nextEnd.Kill();
  if (!data || data->salesFeed.empty()) return OnNewsFeedIsEmptyOrNull();
  // The seen keys are needed before the entries arrive, or the button would count old news as new.
  LoadViewedKeys(data->salesFeed);
  FetchNews();
}

void NewsFeedListener::FetchNews() {
  AskUntilAnswered({this, [this](Action<> onFailed) { ValidatePopupsDatas({}, onFailed); }});
}

void NewsFeedListener::RefreshPopupData(Action<> onFinished) {
  // A pass finishes after a failed fetch too, so the caller hears of it either way, unless the
  // player's wait is over by then. Nothing then opens unasked.
  ValidatePopupsDatas([onFinished, wait = PlayerWaits()] {
    if (!wait.IsOver()) onFinished();
  });
}

void NewsFeedListener::ValidatePopupsDatas(Action<> onFinished, Action<> onFailed) {
  // Shared by success and failure: the swaps are made and the button is told in both cases.
  Action<> finish(this, [this, onFinished] { FinishPass(onFinished); });
  auto take = [this, finish](const SaleService::Popups& fetched) {
    Validate(fetched);
    finish();
  };
  auto fail = [=, this] {
    // Without a fresh answer the old list stays in use, less the sales whose time has run out.
    std::erase_if(_validatedNewsFeedPopups, HasEnded);
    finish();
    onFailed();
  };
  SaleService::Instance().GetPopupObjectList(GameManager::DynamicPopup->salesFeed, {this, take}, {this, fail});
}

void NewsFeedListener::Validate(const SaleService::Popups& fetched) {
  // The list is built anew, so an entry that is no longer in the answer is gone without further
  // work.
  _validatedNewsFeedPopups.clear();
  for (auto& envelope : fetched) {
    NewsFeedPopupWrapper entry(envelope->typed);
    // An entry with a storage key that is still stored has been seen and stays away until that
    // record is gone.
    if (!entry.PopupObject || (!entry.localStorageKey.empty() && LocalStorage::GetStorageBykey(entry.localStorageKey)))
      continue;
    auto sale = envelope->As<objectLogic::SalePopup>();
    if (sale && !sale->popupDesign) continue;  // that one is no page: it closes with whatever comes over it
    // The callback clears the entry on this stack frame, and the next line reads the result, so
    // ValidatePopup has to call back before it returns.
    if (sale)
      DynamicPopupManager::ValidatePopup(sale, [&](SaleValidatorFinishedTypes, SalePtr valid) {
        if (!valid) entry.PopupObject = nullptr;
      });
    if (entry.PopupObject) _validatedNewsFeedPopups.push_back(entry);
  }
  AwaitNextEnd();
}

void NewsFeedListener::FinishPass(const Action<>& onFinished) {
  // Carries out replacements that came while the list was empty. They are not cleared here,
  // because each later pass builds the list from the feed and may bring the old sale back. A sale
  // without a validator or an entry is passed over.
  for (auto [oldKey, newKey] : _popupsToRevalidate) {
    auto validator = DynamicPopupManager::GetPopupValidator(static_cast<int>(newKey));
    if (auto entry = Find(oldKey); validator && entry != _validatedNewsFeedPopups.end())
      *entry = NewsFeedPopupWrapper(validator->PopupData.Pointer());
  }
  // The caller goes first, then the listeners of the event.
  onFinished();
  OnValidatedAllPopups();
}

void NewsFeedListener::OpenNewsFeedPopup(SHOW_POPUP_STATE state) {
  // One feed at a time: a second request while it is open or queued does nothing.
  if (PopupManager::CheckForPopupCountByName(PopupName) > 0) return;
  PopupManager::ShowPopupByState(Passing(Popup::New()
                                             ->WithName(PopupName)
                                             ->WithPrefabResourcePath("prefab/popups/NewsFeed_Popup")
                                             ->WithNotification(PopupShowNotification::All)),
                                 state);
}

// ---- What becomes of its sales

NewsFeedListener::Entries::iterator NewsFeedListener::Find(std::int64_t key) {
  return std::ranges::find(_validatedNewsFeedPopups, key, &NewsFeedPopupWrapper::PopupKey);
}

// Each pass fetches what the login's feed names, so it is named there, too.
void NewsFeedListener::AddSaleToNewsFeed(const SalePtr& sale) {
  // Taking out an entry with the same key first keeps the sale from being listed twice, and moves
  // it to the front when it was there already.
  RemoveSale(sale);
  _validatedNewsFeedPopups.emplace(_validatedNewsFeedPopups.begin(), sale.Pointer());
  auto& feed = GameManager::DynamicPopup->salesFeed;
  auto isThisOne = [key = GetKeyOutOfPopupObject(sale.Pointer())](const Shared<objectLogic::PopupObject>& envelope) {
    return envelope && GetKeyOutOfPopupObject(envelope->typed) == key;
  };
  // The envelope is added once per key, so offering the same sale again does not lengthen the
  // feed.
  if (std::ranges::none_of(feed, isThisOne)) {
    auto envelope =
        *feed.emplace(feed.begin(), Shared<objectLogic::PopupObject>::New(objectLogic::PopupType::coinsMultiple));
    envelope->typed = sale.Pointer();
  }
  AwaitNextEnd();
  OnViewedPopupsChanged();
}

// Also when no page is open that counts down. The server may offer the next one from then on.
void NewsFeedListener::AwaitNextEnd() {
  // One job serves all entries. With sales that end at 12:00 and 15:00 it is set by the first;
  // that pass then sets it by the second. If no entry has an end, no job is left.
  _nextEnd.Kill();
  UtcTime next = UtcTime::max();
  for (auto& entry : _validatedNewsFeedPopups) next = std::min(next, TimeToAsk(EndOf(entry)));
  if (next < UtcTime::max()) _nextEnd = OnDate(next, this, {this, &NewsFeedListener::FetchNews});
}

void NewsFeedListener::RemoveSale(const SalePtr& sale) {
  Remove(GetKeyOutOfPopupObject(sale.Pointer()));
}

void NewsFeedListener::Remove(std::int64_t key) {
  auto entry = Find(key);
  // An unknown key changes nothing, so the listeners are not called.
  if (entry == _validatedNewsFeedPopups.end()) return;
  _validatedNewsFeedPopups.erase(entry);
  OnViewedPopupsChanged();
}

void NewsFeedListener::UpdateOldSaleToNewProgressiveSale(const SalePtr& oldSale, const SalePtr& newSale) {
  NewsFeedPopupWrapper next(newSale.Pointer());
  auto oldKey = GetKeyOutOfPopupObject(oldSale.Pointer());
  // With an empty list the pass may still be under way, so the pair is kept for FinishPass.
  // Otherwise the new sale takes the old one's place in the order.
  if (_validatedNewsFeedPopups.empty()) _popupsToRevalidate.emplace(oldKey, next.PopupKey);
  if (auto entry = Find(oldKey); entry != _validatedNewsFeedPopups.end()) *entry = next;
  OnViewedPopupsChanged();
}

void NewsFeedListener::RemoveValidatedPopupAndCloseNewsFeed(int monitorId) {
  // The entry goes first, so that an open feed which closes the page already finds the list
  // without it.
  Remove(monitorId);
  if (auto feed = World::FindFirst<NewsFeedPopupController>()) feed->EndPage(monitorId);
}

// ---- What the player has seen

// Keys of entries that are no more are forgotten.
void NewsFeedListener::LoadViewedKeys(const SaleService::Popups& feed) {
  // Text that cannot be read counts as an empty list, and the news is then unseen again.
  Json stored = Json::Parse(Preferences::GetText(NEWS_FEED_LOCAL_STORAGE_KEY)).value_or(Json());
  _viewedPopupKeys.clear();
  for (const Json& key : stored.Elements())
    if (std::ranges::any_of(
            feed, [&](auto& envelope) { return envelope && GetKeyOutOfPopupObject(envelope->typed) == key.Int(); }))
      _viewedPopupKeys.insert(key.Int());
  // Writes only when something was dropped: stored keys 3 and 7 with just 7 in the feed leave one
  // of two, and the shorter list is saved.
  if (_viewedPopupKeys.size() != stored.Size()) SaveViewedKeys();
}

void NewsFeedListener::SaveViewedKeys() const {
  Preferences::SetText(NEWS_FEED_LOCAL_STORAGE_KEY,
                       Json(Json::List(_viewedPopupKeys.begin(), _viewedPopupKeys.end())).Write());
  Preferences::Flush();
}

void NewsFeedListener::MarkAsViewed(const NewsFeedPopupWrapper& entry) {
  // This is the record that Validate looks for, so the entry is left out of later passes while it
  // lasts.
  if (!entry.localStorageKey.empty()) LocalStorage::SetStorageByKey(entry.localStorageKey, entry.localStorageKeyTTL);
  // Saves on the first view only; the event below is raised on each.
  if (_viewedPopupKeys.insert(entry.PopupKey).second) SaveViewedKeys();
  OnViewedPopupsChanged();
}

int NewsFeedListener::GetPopupsToViewAmount() const {
  // Counts the entries that passed the checks, not the feed, so the number fits what the player
  // can open.
  return static_cast<int>(std::ranges::count_if(
      _validatedNewsFeedPopups, [this](auto& entry) { return !IsPopupBeenViewedAlready(entry.PopupKey); }));
}

// ---- The lobby's button

void NewsFeedEventsSalesBtn::OnCreated() {
  // The three events lead to the same redraw, which reads the state afresh and needs nothing from
  // them.
  for (auto* event : {&NewsFeedListener::OnValidatedAllPopups, &NewsFeedListener::OnViewedPopupsChanged,
                      &NewsFeedListener::OnNewsFeedIsEmptyOrNull})
    event->Add(this, &NewsFeedEventsSalesBtn::Show);
}

void NewsFeedEventsSalesBtn::Show() {
  int unseen = NewsFeedListener::Instance->GetPopupsToViewAmount();
  // The button depends on there being entries at all, the badge on there being unseen ones, so a
  // feed read to the end can still be opened.
  btn->GetObject().SetActive(!NewsFeedListener::Instance->GetEntries().empty());
  notifcationObj->SetActive(unseen > 0);
  notifcationText->Set(std::to_string(unseen));
}

void NewsFeedEventsSalesBtn::OnClick() {
  // Sales may have run out while the lobby stood open, so a pass comes before the feed. If it
  // leaves nothing, the player is told so instead of getting an empty window.
  NewsFeedListener::Instance->RefreshPopupData([] {
    if (NewsFeedListener::Instance->GetEntries().empty()) return UIlogic::TellThatTimeIsUp();
    NewsFeedListener::Instance->OpenNewsFeedPopup(SHOW_POPUP_STATE::ADD_AND_SHOW);
  });
}

}  // namespace Features::NewsFeed
