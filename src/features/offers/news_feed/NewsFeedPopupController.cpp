/*
 * Builds a tab and a page for each feed entry, and fills a page when it first comes to the front.
 * Tapped tabs and turned pages both lead to SetViewByIndex, which marks the entry as viewed, asks
 * about the bonus and loads the content. Content is an endless sale, a reward or a generated
 * pop-up, and its end or failure leads back to RemovePage. The pages in _pages stand in the order
 * of their objects on the screen, so one index serves both. When the last page goes, the feed
 * closes unless a bonus may still be collected.
 */
#include "features/offers/news_feed/NewsFeedPopupController.h"

#include "core/log.h"
#include "engine/widgets/StayPressed.h"
#include "features/offers/RewardPopup.h"
#include "features/offers/endless/EndlessSaleService.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/SaleService.h"
#include "selling/sales/generator/PopupGuiGenerator.h"
#include "selling/sales/views/GeneralPopupViews.h"
#include "selling/sales/views/SalePopupStructure.h"
#include "shell/startup/GameManager.h"

namespace Features::NewsFeed {

REGISTER_COMPONENT(NewsFeedTab);
REGISTER_COMPONENT(NewsFeedPopupController);

namespace General = DynamicPopups::GeneralPopup::General;

namespace {

// Alone: the pages that are open already go on selling at the prices that they show.
void FetchAnew(const SalePtr& known, Action<const SalePtr&> show) {
  // Marks the sale's monitor with its location before the sale is shown. A null sale goes through
  // as it is, so the receiver has to expect one.
  auto take = [show](SalePtr sale) {
    if (sale && sale->monitor) sale->monitor->location = "news_feed";
    show(sale);
  };
  auto takeFirst = [take](const SaleService::Popups& fetched) {
    take(fetched.empty() ? nullptr : fetched.front()->As<objectLogic::SalePopup>());
  };
  // If the fetch fails, the sale known so far is shown. An empty answer is no failure and gives
  // null instead.
  SaleService::Instance().GetPopupObjectList(known, takeFirst, [take, known] { take(known); });
}

}  // namespace

// ---- A tab

void NewsFeedTab::Init(const std::string& title, bool isViewed, Action<> onSelected) {
  GetObject().name = title;
  titleText->Set(title);
  InicatorAnim->SetActive(!isViewed);
  Get<Button>()->OnPress.Add(onSelected);
}

void NewsFeedTab::Toggle(bool isSelected) {
  // SetViewByIndex calls this for all tabs at every turn, so a tab whose state stays the same must
  // not be triggered again. Going from tab 0 to tab 2 of four plays "Out" on 0 and "In" on 2,
  // while 1 and 3 return here.
  if (std::exchange(_isExpanded, isSelected) == isSelected) return;
  // Goes off at the first selection and isn't put back when the tab is left.
  if (isSelected) InicatorAnim->SetActive(false);
  notificationAnim->SetTrigger(isSelected ? "In" : "Out");
}

// ---- The pages

void NewsFeedPopupController::initPopup(const AnyData&) {
  auto& entries = NewsFeedListener::Instance->GetEntries();
  if (entries.empty()) {
    log::Warning("{0} - NewsFeed popups is null or empty", ClassName(*this));
    return DestroyPopup();
  }
  // An exception halfway through the building closes the pop-up, so that no half-built feed stays
  // on the screen.
  try {
    GameManager::iAPManager->onPurchaseCallback.Add(this, &NewsFeedPopupController::OnPurchase);
    for (auto& entry : entries) AddPage(entry);
    // The last page may have gone while the bonus was still unknown. The feed was kept open then,
    // and this answer decides whether it closes. It is added before Init, so that an early answer
    // is heard too.
    newsFeedBonus->OnKnown.Add(this, [this] {
      if (_pages.empty()) CloseUnlessBonusWaits();
    });
    newsFeedBonus->Init();
    scrollSnapRect->OnPage.Add(this, &NewsFeedPopupController::SetViewByIndex);
    mainAnimator->SetTrigger("Intro");
    SetViewByIndex(0);
  } catch (const std::exception& error) {
    log::Error("{0} - NewsFeed error {1}", ClassName(*this), ExceptionText(error));
    DestroyPopup();
  }
}

void NewsFeedPopupController::AddPage(const NewsFeedPopupWrapper& entry) {
  auto tab = Object::Copy(newsFeedTabPrefab, contentToSpawnTabs);
  auto page = Object::Copy(seperatorPrefab, contentToSpawnPopups);
  // The index is asked for at the tap and not stored, because removing a page moves the later ones
  // forward.
  tab->Init(entry.title, NewsFeedListener::Instance->IsPopupBeenViewedAlready(entry.PopupKey),
            {this, [this, page] { SetViewByIndex(page->Index()); }});
  _pages.push_back({entry, tab, page});
}

void NewsFeedPopupController::SetViewByIndex(int index) {
  // Also covers an empty feed, where index 0 is already out of range.
  if (index < 0 || index >= std::ssize(_pages)) return;
  for (int i = 0; i < std::ssize(_pages); ++i) _pages[i].tab->Toggle(i == index);
  BringTabInSight(index);
  // Turning a page calls this method as well, and then the view is already there and needs no
  // further scrolling.
  if (scrollSnapRect->Page() != index) scrollSnapRect->GoTo(index);
  Page& page = _pages[index];
  // Marked before the bonus is asked, so that the page just opened can count as watched.
  NewsFeedListener::Instance->MarkAsViewed(page.entry);
  newsFeedBonus->SetBonusIfAvailableAndWatchedAllPopups();
  // The flag is set before loading, so coming back during a load doesn't start a second one. The
  // object is passed as a copy, since a load that fails at once erases this entry from _pages.
  if (!std::exchange(page.isLoaded, true)) LoadPage(page.entry.PopupObject, Ref<Object>(page.object));
}

// Whoever turns the pages may come to one whose tab is scrolled away.
void NewsFeedPopupController::BringTabInSight(int index) {
  auto list = contentToSpawnTabs->GetInParents<ScrollView>();
  float room = list->Room().y, window = list->GetPlace().Height();
  if (room <= 0) return;
  // Room is what can be scrolled and window what is visible, so together they are the height of
  // the list, shared evenly by the tabs. With 10 tabs, a window of 400 and a room of 600, a step
  // is 100 and tab 6 begins at 600.
  float step = (room + window) / static_cast<float>(_pages.size()), top = step * static_cast<float>(index);
  float scrolled = (1 - list->Position().y) * room;
  // Moves the list no further than the tab needs. Tab 6 is in sight when scrolled by 300 to 600,
  // so a list at 0 goes to 300, which is position 0.5, as positions run from 1 at the top to 0 at
  // the bottom.
  list->SetVertical(1 - std::clamp(scrolled, top + step - window, top) / room);
}

void NewsFeedPopupController::LoadPage(const AnyData& content, const Ref<Object>& page) {
  ShowWaitOn(page, [page] { return bool(page->GetInChildren<Button>()); });  // each page has something to tap
  Action<> remove(this, [this, page] { RemovePage(page); });
  if (auto endless = content.As<EndlessSale::EndlessSalePopupObject>())
    return EndlessSale::EndlessSaleService::Instance().ShowPopupInside(page, endless, remove);
  if (auto reward = content.As<RewardPopup::RewardPopupObject>())
    return New<RewardPopup::OpenRewardPopupCommand>(reward)->WithParentObject(page).WithOnError(remove).Execute();
  LoadGeneratedPopup(content, page);
}

void NewsFeedPopupController::LoadGeneratedPopup(const AnyData& content, const Ref<Object>& page) {
  auto path = DynamicPopupManager::GetDynamicPopupPrefabPath(content);
  auto original = path.empty() ? nullptr : Resources::LoadTemplate(path);
  // An entry without a path or a template can't be shown, so its page goes at once.
  if (!original) return RemovePage(page);
  auto popup = Object::Copy(original, page)->Get<PopupBase>();
  popup->OnPopupEnd.Add(this, [this, page](const std::string&, PopupBase&) { RemovePage(page); });
  if (auto generator = popup->Get<DynamicPopups::DynamicPopupGuiGenerator>()) {
    // Hidden now and once more after the structure is built, in case the building shows the button
    // again.
    generator->SetActiveStateForCloseBtn(false);
    generator->OnFinishedGeneratingStructureUI.Add(this, [generator] { generator->SetActiveStateForCloseBtn(false); });
  }
  if (auto general = popup->Get<General::GeneralPopupController>()) {
    general->SetCloseState(General::AfterClickActionTypes::NONE);
    // This is the feed and not the inner pop-up: the action button closes everything.
    general->OnClickedActionBtn = {this, &PopupBase::DestroyPopup};
  }
  auto view = popup->Get<DynamicPopups::SalePopupStructure>();
  if (!view) return popup->initPopup(content);
  view->CloseChildPopupsOnEnd(false);
  // Bound to the view and not to the feed, because the page may be removed before the answer
  // comes.
  FetchAnew(content.As<objectLogic::SalePopup>(), {view.Get(), [view](const SalePtr& sale) { view->initPopup(sale); }});
}

// What is sold once has left the feed by then. The others are built anew: they may have named a voucher that is used
// up.
void NewsFeedPopupController::OnPurchase() {
  if (!newsFeedBonus->MayWaitForCollect()) return DestroyPopup();
  for (auto& page : _pages) {
    auto sale = page.object->GetInChildren<DynamicPopups::SalePopupStructure>(true);
    if (!sale) continue;
    // Must come before the destruction, or the end of the old pop-up would remove the page that is
    // to be filled again.
    sale->OnPopupEnd.RemoveAllOf(this);
    sale->GetObject().SetActive(false);
    sale->GetObject().Destroy();
    page.isLoaded = false;
  }
  auto& left = NewsFeedListener::Instance->GetEntries();
  // Goes through a copy, because RemovePage erases from _pages.
  for (auto& page : std::vector(_pages))
    if (std::ranges::find(left, page.entry.PopupKey, &NewsFeedPopupWrapper::PopupKey) == left.end())
      RemovePage(page.object);
  // Fills the front page again, since its flag was cleared above. The others follow when they are
  // opened.
  SetViewByIndex(scrollSnapRect->Page());
}

// Nothing closes over a bonus that the player is about to collect.
void NewsFeedPopupController::EndPage(int monitorId) {
  auto ended = std::ranges::find(_pages, monitorId, [](auto& page) { return page.entry.PopupKey; });
  // An id without a page closes the whole feed.
  if (ended == _pages.end()) return DestroyPopup();
  bool isInFront = ended->object->Index() == scrollSnapRect->Page();
  isInFront && !newsFeedBonus->MayWaitForCollect() ? DestroyPopup() : RemovePage(Ref<Object>(ended->object));
}

void NewsFeedPopupController::RemovePage(const Ref<Object>& page) {
  auto found = std::ranges::find(_pages, page, &Page::object);
  // Several endings may report the same page, and the second finds nothing. While the feed closes,
  // pop-ups that end with it must not turn its pages.
  if (_isClosing || !page || found == _pages.end()) return;
  // Both are read before the page is destroyed and erased, which would shift them.
  int front = scrollSnapRect->Page(), gone = static_cast<int>(found - _pages.begin());
  found->tab->GetObject().Destroy();
  found->object->Destroy();
  _pages.erase(found);
  if (_pages.empty()) return CloseUnlessBonusWaits();
  // If the front page went, the first one is shown. Otherwise the same page stays in front: with
  // front 3, losing page 1 gives 2, and losing page 4 leaves 3.
  SetViewByIndex(gone == front ? 0 : front - (gone < front));
}

// Its answer may be late, and without another page the feed wouldn't open again.
void NewsFeedPopupController::CloseUnlessBonusWaits() {
  if (!newsFeedBonus->MayWaitForCollect()) return ClosePopup();
  ShowWaitOn(newsFeedBonus->GetObject(), [this] { return newsFeedBonus->IsKnown(); });
}

// ---- Size and end

void NewsFeedPopupController::ToggleExpand() {
  if (SpamFlag) return;
  // An empty job serves as a lock: while it runs, for 0.4 seconds, further calls are ignored.
  SpamFlag = After(0.4, this, [] {});
  // Everything down to the last line reads the state that is being left, so the flip has to come
  // last. From the small size, the close button goes off and the trigger is "ZoomIn".
  ExpandedObj->SetActive(IsExpanded);
  UnExpandedObj->SetActive(!IsExpanded);
  closeBtn->GetObject().SetActive(IsExpanded);
  std::string zoom = IsExpanded ? "ZoomOut" : "ZoomIn";
  // A screen of 2340 by 1080 has an aspect of about 2.17 and takes "ZoomInWideDevice"; 1920 by
  // 1080 has 1.78 and takes "ZoomIn".
  mainAnimator->SetTrigger(Screen::Aspect() >= 1.9f ? zoom + "WideDevice" : zoom);
  IsExpanded = !IsExpanded;
}

void NewsFeedPopupController::ClosePopup() {
  _isClosing = true;
  raycastBlocker->SetActive(true);
  if (IsExpanded) {
    ToggleExpand();
    // Comes back to this method, which then finds the small size and plays "Outro". The wait
    // outlasts the 0.4 seconds of the lock, so if the lock held the shrinking back, the second
    // call can do it.
    After(0.5, this, {this, &PopupBase::ClosePopup});
  } else {
    mainAnimator->SetTrigger("Outro");
    After(1, this, {this, &PopupBase::DestroyPopup});
  }
}

}  // namespace Features::NewsFeed
