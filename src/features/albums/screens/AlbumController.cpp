/*
 * Runs the album pop-up: a page for each regular collection, turned by arrows, swipes or a queue
 * of collections still to be shown. Every turn goes through movePage, which switches the buttons
 * off and animates the page; onPageAnimationEnd then takes the next waiting collection or switches
 * them on again. When a page's whole sequence is over, the genie or a sale offer may load on top.
 * Buttons that are off also mean that something is playing, so fresh album data is put off until
 * they return. _isClosing overrides all this, and late callbacks check it before they act.
 */
#include "features/albums/screens/AlbumController.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "engine/widgets/StayPressed.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/CollectedStamp.h"
#include "features/albums/StampsAlbumController.h"
#include "features/albums/genie/WildGenieController.h"
#include "features/albums/redeem/RedeemCommands.h"
#include "features/albums/screens/AlbumStamp.h"
#include "features/albums/screens/AlbumStampCollection.h"
#include "features/albums/screens/CollectionEnvelopeOffer.h"
#include "features/albums/screens/StampAlbumMainScreen.h"
#include "kit/Collect.h"
#include "kit/OpenPopupCommand.h"
#include "player/prizes/StampRules.h"
#include "records/AssetBundleControllerType.h"
#include "records/analytics/GameEvent.h"
#include "selling/purchase/PurchasePopup.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(AlbumController);

using Bundle = AssetBundleControllerType;
using PageState = AlbumStampCollection::PageState;

WildGenieType AlbumController::GetGenieTypeForStampType(int stampType) {
  // Types from 10 to 19 have a genie, both ends included; 9 and 20 give None.
  if (stampType < 10 || stampType > 19) return WildGenieType::None;
  return StampRules::GetStampRarityType(stampType) == StampType::Diamond ? WildGenieType::DiamondWildGenie
                                                                         : WildGenieType::RegularWildGenie;
}

// ---- Opening and closing

void AlbumController::initPopup(const AnyData& data) {
  swipeDetector = Get<SwipeDetector>();
  auto given = data.As<AlbumControllerData>();
  if (!given || !given->stampAlbumMainScreen) {
    log::Error("AlbumController: Error getting data needed for popup to open!");
    return DestroyPopup();
  }
  // Has to be stored before the next line, as the main screen is reached through it.
  _albumControllerData = *given;
  // Remembered so that a refresh can tell when another album has taken this one's place.
  _albumId = GetMainScreenController()->GetData()->albumId;
  BindButtons();
  SetCollections();
  if (albumStampCollectionsList.empty()) {
    log::Error("AlbumController: albumStampCollectionsList is not initialized!");
    return DestroyPopup();
  }
  // Equal indexes are how movePage recognises a first show.
  currentPageIndex = previousPageIndex = given->collectionIndex;
  // Collections waiting to be shown go before the genie: if there is one, it replaces the page
  // index just set and the given genie mode is not taken over.
  if (!TakeNextUncollected()) isWildGenieMode = given->isWildGenieMode;

  GetMainScreenController()->OnAlbumDataRefreshedEvent.Add(this, &AlbumController::OnAlbumDataRefreshed);
  AlbumStampCollection::OnFinishedPageAnimationSequence.Add(this, &AlbumController::OnFinishedPageAnimationSequence);
  StampAlbumMainScreen::OnCloseAlbumEvent.Add(this, [this] { ClosePopup(false); });
  ToggleButtonsInteractionEvent.Add(this, &AlbumController::ToggleButtonsInteraction);
  popupAnimator->SetTrigger(START);
  movePage();
}

void AlbumController::BindButtons() {
  CloseButton->OnPress.Add(this, [this] { ClosePopup(false); });
  ArrowRightButton->OnPress.Add(this, &AlbumController::movePageUp);
  ArrowLeftButton->OnPress.Add(this, &AlbumController::movePageDown);
  StoreEnvelopeButton->OnPress.Add(this, [this] {
    // Closing leaves the front page set, so the report after it still finds the collection's id.
    ClosePopup(true);
    AlbumHelp::Report("collection", "store", EventNameTypes::click, FrontCollectionId());
  });
  swipeDetector->OnFinishedSwipe.Add(this, [this](SwipeDetector::SWIPE_TYPES swipe) {
    if (swipe == SwipeDetector::LEFT) movePageUp();
    if (swipe == SwipeDetector::RIGHT) movePageDown();
  });
}

void AlbumController::ToggleButtonsInteraction(bool areOn) {
  // Once closing has begun, a late request to switch on counts as off. The animations' callbacks
  // can therefore call this without asking.
  _areButtonsOn = areOn && !_isClosing;
  swipeDetector->SetEnabled(_areButtonsOn);
  SetButtonsInteractable({StoreEnvelopeButton, ArrowLeftButton, ArrowRightButton, CloseButton}, _areButtonsOn);
  if (frontStampCollection) frontStampCollection->ToggleButtonsInteraction(_areButtonsOn);
  // A refresh that came while the buttons were off is fetched now. The flag is cleared first, so
  // it is done once.
  if (_areButtonsOn && std::exchange(_hasMissedNews, false)) AlbumHelp::Refresh();
}

void AlbumController::onChildPopupEnd() {
  // Gives back the button that OpenConversion switched off, if there was one.
  if (auto button = std::exchange(invokedButton, {})) button->SetInteractable(true);
  swipeDetector->SetEnabled(_areButtonsOn);
}

void AlbumController::ClosePopup(bool openStore) {
  // The first call decides whether the store opens; later ones do nothing.
  if (std::exchange(_isClosing, true)) return;
  if (_collectionEnvelopeOfferPrefab) _collectionEnvelopeOfferPrefab->ToggleOffer(false);
  ToggleButtonsInteraction(false);
  PlayEffect(CollectionCloseSound);
  After(CLOSE_PAGE_ANIMATION_DELAY, this, [this] { frontStampCollection->ClosePage(false); });
  // The response is given before the pop-up is destroyed, when the outro is over.
  DestroyAfterOutro(popupAnimator, "StampAlbum_Open_Intro", {this, [this, openStore] {
                                                               DialogResponse(openStore);
                                                               DestroyPopup();
                                                             }});
  OnAlbumCloseEvent();
}

// ---- The pages

objectLogic::StampsCollections AlbumController::GetCollections() const {
  return GetMainScreenController()->GetData()->Regular();
}

// Pages are made in the order of the collections, so a page index is also a position in that list.
// Names count from 1, as the size is read after the push.
void AlbumController::SetCollections() {
  for (auto& collection : GetCollections()) {
    auto page = Object::Copy(AlbumStampCollection_PREFAB, PagesContainer);
    albumStampCollectionsList.push_back(page);
    page->GetObject().name = Format("Collection_{0}", albumStampCollectionsList.size());
    page->SetCollection(*this, collection, stampLayout);
  }
}

void AlbumController::OnAlbumDataRefreshed() {
  auto isInFront = [this](auto& collection) { return collection->collectionId == FrontCollectionId(); };
  // If the front collection is gone or the album's id has changed, there is nothing left here to
  // update and the pop-up closes.
  bool isThere = std::ranges::any_of(GetCollections(), isInFront);
  if (!isThere || GetMainScreenController()->GetData()->albumId != _albumId) return ClosePopup(false);  // it has ended
  if (isWildGenieMode) return;  // the genie holds on to these stamps
  // Switched-off buttons mean an animation or a pop-up is under way. The news is noted, and
  // ToggleButtonsInteraction asks for it again afterwards.
  _hasMissedNews = !_areButtonsOn;
  if (_hasMissedNews) return;  // what is being shown is as new
  // The news is not shown beneath a purchase pop-up; a new refresh is asked for when that has
  // gone.
  if (PurchasePopup::OnScreen()) return PurchasePopup::WhenGone({this, [] { AlbumHelp::Refresh(); }});
  // All pages take the new data, but the front one alone plays it. Collections without a page are
  // skipped.
  for (auto& collection : GetCollections())
    if (auto page = FindPage(collection->collectionId)) page->SetCollection(*this, collection, stampLayout);
  ToggleButtonsInteraction(false);
  frontStampCollection->ShowNews({this, [this] { ToggleButtonsInteraction(true); }});
}

Ref<AlbumStampCollection> AlbumController::FindPage(int collectionId) const {
  for (auto& page : albumStampCollectionsList)
    if (page->GetCollectionID() == collectionId) return page;
  return {};
}

int AlbumController::FrontCollectionId() const {
  return frontStampCollection ? frontStampCollection->GetCollectionID() : -1;
}

void AlbumController::MoveTo(int index) {
  // An arrow or swipe past either end is ignored.
  if (index < 0 || index >= std::ssize(albumStampCollectionsList)) return;
  // The old index is kept so that movePage can tell the direction: from 2 to 1 is a step back.
  previousPageIndex = std::exchange(currentPageIndex, index);
  movePage();
}

bool AlbumController::TakeNextUncollected() {
  // A reference, so the erase below shortens the stored queue and each collection is taken once.
  auto& waiting = _albumControllerData.unCollectedCollections;
  if (waiting.empty()) return false;
  currentPageIndex = previousPageIndex = waiting.front()->collectionIndex;
  waiting.erase(waiting.begin());
  // Set when the last one is taken. With two waiting it is false after the first and true after
  // the second, so the album's completion comes after both.
  showAlbumCompletedPopup = waiting.empty();
  return true;
}

void AlbumController::movePage() {
  int last = static_cast<int>(albumStampCollectionsList.size()) - 1;
  // Worked out before the clamp. With both indexes at 9 and five pages it is still a first show,
  // though page 4 is opened.
  bool isFirstShow = currentPageIndex == previousPageIndex, isBack = currentPageIndex < previousPageIndex;
  currentPageIndex = std::clamp(currentPageIndex, 0, last);
  if (_collectionEnvelopeOfferPrefab) _collectionEnvelopeOfferPrefab->ToggleOffer(false);

  auto previous = std::exchange(frontStampCollection, albumStampCollectionsList[currentPageIndex]);
  ToggleButtonsInteraction(false);
  // Handed to the new page, which gets to decide when the old one turns. The check keeps a page
  // that is shown again from closing itself.
  Action<> turnPrevious(this, [this, previous, isBack] {
    if (previous && previous != frontStampCollection) previous->ClosePage(!isBack);
  });
  // The delay is for the first show; later turns ask for none.
  After(isFirstShow ? OPEN_PAGE_ANIMATION_DELAY : 0, this, [=, this] {
    Action<> onEnd(this, &AlbumController::onPageAnimationEnd);
    isBack ? frontStampCollection->ReOpenPage(turnPrevious, onEnd)
           : frontStampCollection->OpenPage(turnPrevious, onEnd);
  });

  ArrowLeftButton->GetObject().SetActive(currentPageIndex > 0);
  ArrowRightButton->GetObject().SetActive(currentPageIndex < last);
  if (!FlippingPageSounds.empty()) Utils::PlayRandomSound(FlippingPageSounds);
  OnPageMovedEvent();
  // Applied again after each turn while the genie is about.
  if (isWildGenieMode) ShowGenieState();
}

void AlbumController::onPageAnimationEnd() {
  if (_isClosing) return;
  AlbumHelp::Report("collection", ToText(FrontCollectionId()), EventNameTypes::impression);
  // This makes the chain: each finished page starts the next until the queue is empty, and only
  // then do the lines below run.
  if (TakeNextUncollected()) {
    movePage();
    return CloseButton->SetInteractable(true);  // nobody has to watch all of them: the others wait for the next time
  }
  ToggleButtonsInteraction(true);
  CheckForCompletedAlbum();
}

void AlbumController::CheckForCompletedAlbum() {
  // Cleared as it is read, so the completion is announced once however many callers come by.
  if (!std::exchange(showAlbumCompletedPopup, false)) return;
  StampsAlbumController::instance->ShowCompletedAlbumPopup();
  if (auto& main = GetMainScreenController()) main->UpdateAlbumAsCompleted();
}

void AlbumController::OnFinishedPageAnimationSequence() {
  if (_isClosing) return;
  // A wish that completed the album is announced 1.5 after the page has finished, not over its
  // animation.
  if (std::exchange(_checksAlbumAfterWish, false)) After(1.5, this, {this, &AlbumController::CheckForCompletedAlbum});
  // With the genie about, no sale offer is loaded; a completed collection gets none either.
  if (isWildGenieMode) return LoadAndInitGenieControllerObject();
  if (!frontStampCollection->IsCompleted()) GetCollectionEnvelopeOfferObject(FrontCollectionId());
}

void AlbumController::GetCollectionEnvelopeOfferObject(int collectionId) {
  // Asked now and again when the prefab has loaded, since by then the page may have been turned,
  // the pop-up may be closing or offers may have been blocked.
  auto isWanted = [this, collectionId] {
    return !StampsAlbumController::IsBlockCollectionEnvelopeOfferInCurrentSession && !_isClosing &&
           FrontCollectionId() == collectionId &&
           StampsAlbumController::instance->IsGuaranteedCollectionSaleExist(collectionId);
  };
  if (!isWanted()) return;
  if (_collectionEnvelopeOfferPrefab) return _collectionEnvelopeOfferPrefab->UpdateOfferData();
  auto show = [this, isWanted](Ref<Object> prefab) {
    // Two loads can overlap when pages are turned quickly. The first to arrive makes the offer and
    // the second is dropped.
    if (_collectionEnvelopeOfferPrefab || !isWanted()) return;
    _collectionEnvelopeOfferPrefab = Object::Copy(prefab, GetObject())->Get<CollectionEnvelopeOffer>();
    _collectionEnvelopeOfferPrefab->InitOffer(GetMainScreenController());
    // The flag is static, so closing one offer blocks it in albums opened later as well.
    _collectionEnvelopeOfferPrefab->OnCloseCollectionEnvelopeOfferEvent = [] {
      StampsAlbumController::IsBlockCollectionEnvelopeOfferInCurrentSession = true;
    };
  };
  LoadTemplateFromPackage(Bundle::ALBUM_COLLECTION_SALE, "CollectionEnvelopeOffer", {this, show});
}

// ---- Duplicates

void AlbumController::onStampClickHandler(AlbumStamp& stamp) {
  auto main = GetMainScreenController();
  const StampPtr& record = stamp.GetStampData();
  // Conversion of a single stamp is left for when there are duplicates and the claw is off.
  // Otherwise a click opens the information pop-up, with the buttons off until it ends.
  if (record->Duplicates() == 0 || AlbumHelp::IsClawSwitchedOn()) {
    ToggleButtonsInteraction(false);
    return main->OpenInformationPopup({this, [this] { ToggleButtonsInteraction(true); }}, "PopupsCanvas");
  }
  auto request = AlbumHelp::Request("CONVERT_STAMP", ::ConvertStampPopup::Data{record, main->GetData()});
  OpenConversion(stamp.GetButton(), request->WithPrefab(ConvertStampPopup));
}

void AlbumController::onConvertAllClickHandler(const Ref<Button>& button, int collectionId) {
  if (AlbumHelp::IsClawSwitchedOn()) {
    // With the claw on, duplicates are traded in its own pop-up, and the album closes behind the
    // command.
    New<Vora::Albums::OpenStampRedeemPopupCommand>()->Execute();
    return ClosePopup(false);
  }
  ConvertAllDuplicateStampsPopup::Data shown{.album = GetMainScreenController()->GetData()};
  for (auto& collection : GetCollections())
    if (collection->collectionId == collectionId) shown.collection = collection;
  OpenConversion(button, AlbumHelp::Request("CONVERT_ALL_STAMPS", shown)->WithPrefab(ConvertAllStampsPopup));
}

// Should one of them say that it has converted, the server's new counts are fetched.
void AlbumController::OpenConversion(const Ref<Button>& button, const PopupPtr& request) {
  // Remembered for onChildPopupEnd, which switches the button on again.
  invokedButton = button;
  button->SetInteractable(false);
  PopupManager::showChildPopup(request->WithDialogResponse([](bool hasConverted) {
    if (hasConverted) AlbumHelp::Refresh();
  }));
}

// ---- The genie

void AlbumController::LoadAndInitGenieControllerObject() {
  // Page sequences end many times in genie mode, but the load is started once.
  if (std::exchange(_isWildGenieLoaded, true)) return;
  bool isRegular = _albumControllerData.WildGenieType == WildGenieType::RegularWildGenie;
  auto start = [this](Ref<Object> prefab) {
    // The prefab may arrive after closing has begun, and then no genie is made.
    if (_isClosing) return;
    WildGenieController = Object::Copy(prefab, popupAnimator->GetObject())->Get<::WildGenieController>();
    InitGenieController();
  };
  // The wait ends when the genie is there or its mode is over. A failed load calls OnWildGenieEnd,
  // which ends the mode, so the wait does not hang.
  ShowWaitOn(popupAnimator->GetObject(), [this] { return !isWildGenieMode || WildGenieController; });
  LoadTemplateFromPackage(Bundle::WILD_GENIE, isRegular ? "WildGenieController" : "DiamondGenieController",
                          {this, start}, {this, [this] { OnWildGenieEnd(nullptr); }});
}

void AlbumController::InitGenieController() {
  if (!WildGenieController) {
    log::Error("AlbumController: 'WildGenieController' object is NULL!");
    return OnWildGenieEnd(nullptr);
  }
  WildGenieController->Init(GetMainScreenController()->IsAlbumCompleted(), {this, &AlbumController::OnWildGenieEnd},
                            _albumControllerData.genieId, _albumControllerData.genieEnd);
  ShowGenieState();
}

// Covers all pages and not just the front one, so those turned to later are already in the right
// state.
void AlbumController::ShowGenieState() {
  bool isAlbumCompleted = GetMainScreenController()->IsAlbumCompleted();
  for (auto& page : albumStampCollectionsList)
    page->SetStampsLogicForWildGenie(isAlbumCompleted, _albumControllerData.WildGenieType);
}

// A null wish means that the genie ended without one or could not be made. The mode still ends and
// the pages are restored, but nothing is marked as used.
void AlbumController::OnWildGenieEnd(const std::shared_ptr<objectLogic::GenieStampUsedResponse>& wish) {
  isWildGenieMode = false;
  for (auto& page : albumStampCollectionsList) page->EndGenieState();
  if (!wish) return;
  GetMainScreenController()->SendGenieAway(_albumControllerData.genieId);
  // The first flag says that there is something to announce; the second makes the next finished
  // page sequence look for it.
  showAlbumCompletedPopup = _checksAlbumAfterWish = wish->albumCompletedNow;
  if (wish->newCompletedCollectionsIds.empty()) return;
  // If a wish completes several collections, the first is the one played. If it has no page,
  // nothing is.
  auto page = FindPage(wish->newCompletedCollectionsIds.front());
  if (!page) return;
  // Off until the page has played its completion, so it cannot be turned away in the middle.
  ToggleButtonsInteraction(false);
  page->CompleteByWish({this, [this] { ToggleButtonsInteraction(true); }});
}
