/*
 * Runs the album's main screen: it takes an album, rebuilds the row of collections from it and
 * opens pages, genies and the store. An answer passes through OnAlbumDataResponse to
 * ProcessAlbumResponse, which keeps it in data and redraws. The refresh event, a return from
 * pause, an end date and a closed page all lead back to RefreshData. On the way out _isClosing is
 * set first, and presses and answers that come later check it. _page keeps the last requested
 * page, and IsPageOpen prevents a second one from opening over it.
 */
#include "features/albums/screens/StampAlbumMainScreen.h"

#include "core/ConstPlayerPrefs.h"
#include "core/NumberText.h"
#include "core/RunState.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "engine/platform/Preferences.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/OpenAlbumCommand.h"
#include "features/albums/StampCollectionService.h"
#include "features/albums/genie/WildGenieButton.h"
#include "features/albums/redeem/AlbumRedeemEnterButton.h"
#include "features/albums/screens/AlbumController.h"
#include "features/albums/screens/StampsCollectionButton.h"
#include "features/store/CoinStoreService.h"
#include "kit/Collect.h"
#include "kit/UserClubsInfoController.h"
#include "network/ConnectionState.h"
#include "records/AssetBundleControllerType.h"
#include "records/ShownScene.h"
#include "records/analytics/GameEvent.h"
#include "records/design/FeatureDesigns.h"
#include "records/design/ManagerDesignUnity.h"
#include "screens/ConnectionPopups.h"
#include "screens/TimeIsUp.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/scenes/UntilDrawn.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"
#include "ui/Utils.h"

using objectLogic::ManagerDesignUnity;

REGISTER_COMPONENT(StampAlbumMainScreen);

using objectLogic::StampsCollectionBase;
using objectLogic::StampsCollections;
using Bundle = AssetBundleControllerType;

namespace {

// Below this the end is shown as a running countdown, from here on as a date.
constexpr std::chrono::milliseconds LastTwoDays = std::chrono::hours(48);
constexpr float RowMargin = 24;
constexpr int MostLostAnswers = 3;  // while there is a connection: without one nothing closes

std::string getMonth(unsigned monthIndex) {
  // Months count from 1: 1 gives JAN and 12 gives DEC, while 0 or 13 gives an empty text.
  constexpr std::array Months{"JAN", "FEB", "MAR", "APR", "MAY", "JUN", "JUL", "AUG", "SEP", "OCT", "NOV", "DEC"};
  return monthIndex >= 1 && monthIndex <= Months.size() ? Months[monthIndex - 1] : "";
}

void ShowLobbyAgain() {
  // In a slot the lobby isn't brought back. This is called both when closing starts and on
  // removal, so a screen that goes without its outro restores the lobby too.
  if (MainCanvas::instance && !ShownScene::IsSlot()) MainCanvas::instance->ShowHideLobby(true);
}

// The earliest of the album's and the glossy collections' times, so one timer is enough: with an
// album that ends in five days and a glossy collection that ends in two hours, the latter decides.
// The answer then sets the next time.
UtcTime TimeToRefresh(const objectLogic::StampsAlbumResponse& album) {
  UtcTime next = TimeToAsk(album.endData);
  for (auto& each : album.stickyCollections) next = std::min(next, TimeToAsk(each->sticky.endDate));
  return next;
}

bool IsPageOpen() {
  // One popup of this name isn't yet an open page; it takes two.
  return PopupManager::CheckForPopupCountByName(StampsAlbumController::ALBUM_POPUP) > 1;
}

}  // namespace

// ---- Opening and closing

void StampAlbumMainScreen::initPopup(const AnyData& given) {
  if (UIlogic::LacksMemoryFor(*this)) return;
  BindButtons();
  CheckForVideo();
  NewRedeemerMachineButton->GetObject().SetActive(AlbumHelp::IsClawSwitchedOn());
  VoraEventSystem::Instance().AlbumRefresh.AddListener({this, &StampAlbumMainScreen::RefreshData});
  RunState::OnPauseOrFocusWithoutRelogin.Add(this, &StampAlbumMainScreen::RefreshData);

  if (auto wish = given.As<WildGenieDataForAlbum>()) {
    // Must be set before the album is processed, because ProcessAlbumResponse reads and clears it.
    _wildGenieType = wish->WildGenieType;
    // The way here has fetched it. The page of the wish can't come up before this screen has.
    auto album = StampsAlbumController::instance->GetAlbum();
    // This goes through OnAlbumDataResponse, which also deals with an empty album: with no earlier
    // data the screen gives up.
    return void(After(0.01, this, [=, this] { OnAlbumDataResponse(album); }));
  }
  auto album = given.As<objectLogic::StampsAlbumResponse>();
  // A given album is shown at once, without asking the server and without the refreshed event.
  album ? ProcessAlbumResponse(album) : RefreshData();
}

void StampAlbumMainScreen::BindButtons() {
  CloseButton->OnPress.Add(this, [this] {
    CloseAlbum(false);
    AlbumHelp::Report("lounge", "exit", EventNameTypes::click);
  });
  StoreEnvelopeButton->OnPress.Add(this, [this] {
    if (_isClosing) return;
    // Closing is marked before the press animation, so a second press or an answer during it does
    // nothing.
    FireCloseAlbumEvent();
    After(Utils::DoPressAnimation(StoreEnvelopeButton), this, [this] { CloseAlbumFinal(true); });
    AlbumHelp::Report("lounge", "store", EventNameTypes::click);
  });
  InfoButton->OnPress.Add(this, &StampAlbumMainScreen::OnInfoClicked);
  albumCollectionButton->OnPress.Add(this, [this] {
    if (!_tour) HandlePageChange(CollectionType::Regular, true);  // it has begun under the finger
  });
  glossyCollectionButton->OnPress.Add(this, [this] { HandlePageChange(CollectionType::Glossy, true); });
  collectionScrollView->OnMoved.Add(this, [this](Vec2) { OnScrolled(); });
}

void StampAlbumMainScreen::CheckForVideo() {
  // Hidden until there is something to play. A URL shows the button at once and takes precedence
  // over a clip from a bundle, for which the button waits on FindClip.
  _videoButton->GetObject().SetActive(false);
  auto video = ManagerDesignUnity::Current(&ManagerDesignUnity::stampsAlbum).stampAlbumDynamicVideoConfig;
  if (!video) return;
  _videoButton->OnPress.Add(this,
                            [video] { New<OpenAlbumVideoCommand>()->WithVideoURL(video->videoClipURL).Execute(); });
  Action<> show(this, [this] { _videoButton->GetObject().SetActive(true); });
  if (!video->videoClipURL.empty()) return show();
  if (video->useVideoFromAssetBundle) OpenAlbumVideoCommand::FindClip(show);
}

void StampAlbumMainScreen::OnInfoClicked() {
  if (_isClosing) return;
  // Touches are blocked from the press until the information popup is destroyed, which calls the
  // same lambda with false.
  auto block = [this](bool isBlocked) {
    BlockerImage->takesTouches = isBlocked;
    InfoButton->SetInteractable(!isBlocked);
  };
  block(true);
  AlbumHelp::Report("lounge", "info", EventNameTypes::click);
  After(Utils::DoPressAnimation(InfoButton), this, [=, this] { OpenInformationPopup({this, [=] { block(false); }}); });
}

void StampAlbumMainScreen::OpenInformationPopup(Action<> onPopupCloseCallback, const std::string& sortingLayerName) {
  // Only one information popup exists at a time; an earlier one is replaced.
  if (informationPopup) informationPopup->Destroy();
  informationPopup = Object::Copy(StampInformationPopup_PREFAB, GetObject().Parent());
  auto pages = informationPopup->Get<UserClubsInfoController>();
  pages->OnPopupDestroyed.Add(std::move(onPopupCloseCallback));
  if (!sortingLayerName.empty()) pages->OverrideCanvasLayer(sortingLayerName);
}

void StampAlbumMainScreen::onChildPopupEnd() {
  // While the screen closes the buttons stay disabled, as CloseAlbumFinal left them.
  if (!_isClosing) SetButtonsInteractable({CloseButton, StoreEnvelopeButton}, true);
}

void StampAlbumMainScreen::CloseAlbum(bool openStore) {
  FireCloseAlbumEvent();
  CloseAlbumFinal(openStore);
}

void StampAlbumMainScreen::FireCloseAlbumEvent() {
  // Set before the event, so a listener that asks for a refresh finds the screen closing and
  // starts no request.
  _isClosing = true;
  PopupManager::RemoveFromQueues(_page);  // it may still wait behind a prize
  OnCloseAlbumEvent();
}

void StampAlbumMainScreen::CloseAlbumFinal(bool openStore) {
  SetButtonsInteractable({CloseButton, StoreEnvelopeButton}, false);
  ShowLobbyAgain();
  Start(this, UntilDrawn()).OnDone({this, [=, this] { PlayOutro(openStore); }});  // else one would look into the dark
}

void StampAlbumMainScreen::PlayOutro(bool openStore) {
  Action<> leave(this, [this, openStore] {
    // This runs after the outro, and the store is opened before this popup is destroyed.
    if (openStore) CoinStoreService::Instance().OpenStore(CoinStoreService::OfferType::NoneCoinOffer);
    DestroyPopup();
  });
  DestroyAfterOutro(parentObject->Get<Animator>(), "StampAlbumMainScreen_Intro", leave);
}

void StampAlbumMainScreen::OnRemoved() {
  // The information popup was copied beside this screen, under the same parent, so it wouldn't go
  // along with it.
  if (informationPopup) informationPopup->Destroy();
  ShowLobbyAgain();
  AlbumHelp::UnloadUnlessWanted(
      {Bundle::STAMPS, Bundle::STAMPS_GLOSSY, Bundle::STAMP_ALBUM_BASE, Bundle::STAMP_ALBUM_GLOSSY});
}

// The length of the intro; the hiding of the lobby and the first uncollected page both wait for
// it.
float StampAlbumMainScreen::IntroSeconds() const {
  return Utils::GetAnimationDuration(parentObject->Get<Animator>(), "StampAlbumMainScreen_Intro");
}

// ---- The server's answer

void StampAlbumMainScreen::RefreshData() {
  if (!_isClosing)
    StampsAlbumController::instance->GetAlbumDataResponse({this, &StampAlbumMainScreen::OnAlbumDataResponse});
}

// What is open over the album closes first.
void StampAlbumMainScreen::WishWith(WildGenieType genie) {
  for (auto& popup : World::FindAll<PopupBase>())
    if (popup->popupName == "STAMPS_MASTER" || popup->popupName == "STAMP_REDEEM_POPUP") popup->DestroyPopup();
  // The genie is only noted here. The answer to RefreshData opens the page for it, if a genie of
  // that type is still active.
  auto wish = [this, genie] {
    _wildGenieType = genie;
    RefreshData();
  };
  // _page is kept after its popup has closed, so the request alone doesn't prove that a page is
  // open.
  auto page = _page && IsPageOpen() ? _page->script : nullptr;
  if (!page) return wish();
  // The wish waits for the end of the page, because openCollectionsWithWildGenie does nothing
  // while one is open.
  page->OnPopupEnd.Add(this, [wish](auto&, auto&) { wish(); });
  page->ClosePopup();
}

void StampAlbumMainScreen::OnAlbumDataResponse(AlbumPtr album) {
  if (_isClosing) return;
  // Only a screen that already shows an album tries again. With a connection the retries come
  // after 2, 3 and 4 seconds, and the fourth lost answer in a row gives up. Without one the count
  // stands still and so does the delay: from 0 it asks again after 1 second each time.
  if (!album && data && _lostAnswers < MostLostAnswers) {
    if (!ConnectionState::LostConnection) ++_lostAnswers;
    return void(After(1 + _lostAnswers, this, {this, &StampAlbumMainScreen::RefreshData}));
  }
  if (!album) {
    log::Error("StampAlbumMainScreen: Error getting StampsAlbumResponse!");
    return GiveUp();
  }
  _lostAnswers = 0;
  // Errors from drawing and from the listeners of the refreshed event both end here and close the
  // screen.
  try {
    ProcessAlbumResponse(album);
    OnAlbumDataRefreshedEvent();
  } catch (const std::exception& error) {
    log::Error("{0}: Error opening StampAlbum main screen popup! -> {1}", _className, ExceptionText(error));
    GiveUp();
  }
}

// An open page hears of it: without this screen it has no album.
void StampAlbumMainScreen::GiveUp() {
  FireCloseAlbumEvent();
  DestroyPopup();
}

void StampAlbumMainScreen::ProcessAlbumResponse(const AlbumPtr& album) {
  if (data && data->albumId != album->albumId) UIlogic::TellThatTimeIsUp();  // the next one has no stamps yet
  // Stored before anything is drawn, since the methods below read data and not the parameter.
  data = album;
  StampsAlbumController::instance->HandleAlbumDataResponse(album);
  parentObject->SetActive(true);
  InitUI();
  ShowTotals();
  SetEndDateText();
  // An answer can come before the old date, so its timer is stopped before the new one is set.
  _nextAlbum.Kill();
  _nextAlbum = OnDate(TimeToRefresh(*data), this, {this, &StampAlbumMainScreen::RefreshData});
  // The flag is cleared here, after InitUI has read it, so the intro plays once and later answers
  // only redraw.
  if (std::exchange(showIntroAnimation, false)) PlayIntro();
  CheckForUncollected();
  ShowGenies();
  // The wish is cleared as it is read, or each later refresh would open its page again. None finds
  // no genie.
  if (auto genie = GetMostRecentActiveGenie(std::exchange(_wildGenieType, WildGenieType::None)))
    openCollectionsWithWildGenie(genie);
  ShowClawEntry();
  OnToggleAlbumRankingEvent(data->isAlbumRankingAvailable);
}

void StampAlbumMainScreen::InitUI() {
  // The glossy package is asked for only if the album has such collections.
  bool hasGlossy = !data->stickyCollections.empty() && LoadGlossyTemplates();
  SetCollections();
  sideButtonsParent->SetActive(hasGlossy);
  // The tour is planned only with the first drawing, when no genie is wished for and the tutorial
  // was never completed. The row moves to the glossy cards before the tutorial is laid over it.
  if (hasGlossy && showIntroAnimation && _wildGenieType == WildGenieType::None &&
      !Preferences::Has(ConstPlayerPrefs::COMPLETED_GLOSSY_ALBUM_TUTORIAL))
    After(1, this, [this] {
      if (_isClosing) return;  // then it comes the next time
      HandlePageChange(CollectionType::Glossy, true);
      _tour = Object::Copy(glossyCollectionTutorialObject, GetObject());
    });
}

// A package that comes late adds its collections then.
bool StampAlbumMainScreen::LoadGlossyTemplates() {
  // Both prefabs are needed; once they are there the package isn't asked for again.
  if (StampCollectionGlossyButton_PREFAB && NewGlossyAlbum_PREFAB) return true;
  // Tells whether the callback runs during the request or after it. In the first case the return
  // value already reports the prefabs; in the second the row has been drawn without them, so
  // InitUI runs again once the glossy stamps are loaded. It is shared because the callback may
  // outlive this call.
  auto isLate = std::make_shared<bool>(false);
  auto take = [this, isLate](AssetPackagePtr package) {
    auto load = [&](const char* name) {
      auto found = package->LoadAssetFromPackage<Object>(name);
      if (!found) log::Error("{0} - Could not find '{1}' in bundle {2}", _className, name, "STAMP_ALBUM_GLOSSY");
      return found;
    };
    NewGlossyAlbum_PREFAB = load("StampAlbumPopup_Glossy");
    StampCollectionGlossyButton_PREFAB = load("StampsCollectionButton_Glossy_PREFAB");
    if (*isLate && NewGlossyAlbum_PREFAB && StampCollectionGlossyButton_PREFAB)
      StampCollectionService::Instance()
          .LoadStamps(Bundle::STAMPS_GLOSSY)
          .OnComplete({this, &StampAlbumMainScreen::InitUI});
  };
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(Bundle::STAMP_ALBUM_GLOSSY, {this, take});
  *isLate = true;
  return StampCollectionGlossyButton_PREFAB && NewGlossyAlbum_PREFAB;
}

void StampAlbumMainScreen::SetCollections() {
  // The row is rebuilt with each answer, so no reference to a card may be kept across a refresh.
  CollectionsContainer->DestroyChildren();
  auto add = [this](const StampsCollections& collections, const Ref<Object>& prefab) {
    for (int index = 0; auto& collection : collections) {
      auto button = Object::Copy(prefab, CollectionsContainer)->Get<StampsCollectionButton>();
      button->SetButton(index, collection,
                        {this, [this, collection] { stampCollectionButtonHandler(*collection, {}); }},
                        CollectionCompletedSprite);
      // The button gets an index from 0 and the object a name from 1: index 0 is
      // StampCollection_1. Counting starts anew for the regular list, so names can repeat between
      // the two.
      button->GetObject().name = Format("StampCollection_{0}", ++index);
    }
  };
  // Glossy cards must come first, because XPosOf takes their width as the start of the regular
  // ones.
  if (StampCollectionGlossyButton_PREFAB) add(data->Glossy(), StampCollectionGlossyButton_PREFAB);
  add(data->Regular(), StampCollectionButton_PREFAB->GetObject());
}

// On a wide screen the whole row may fit: its window is then no wider than it.
void StampAlbumMainScreen::CenterShortRow() {
  // The window takes the width of the cards and both margins, but not more than the screen. Five
  // cards of 200 at scale 1 give 1000 + 48 = 1048, which fits into 1920; ten give 2048 and are cut
  // to 1920.
  if (!data) return;
  size_t count = data->collections.size() + (StampCollectionGlossyButton_PREFAB ? data->stickyCollections.size() : 0);
  float cards = WidthOf(StampCollectionButton_PREFAB->GetPlace(), count);
  Place& window = collectionScrollView->GetPlace();
  float width = std::min(cards + 2 * RowMargin, parentObject->place.Width());
  // The size is set only when it changes.
  if (width != window.Width()) window.SetSize({width, window.Height()});
}

void StampAlbumMainScreen::ShowTotals() {
  size_t owned = 0, all = 0;
  // Both kinds count toward the total, so 5 of 10 glossy and 20 of 90 regular stamps read 25 /
  // 100.
  for (auto& list : {data->Glossy(), data->Regular()})
    for (auto& collection : list) {
      owned += collection->CountOwned();
      all += collection->stamps.size();
    }
  TotalStampsProgressionText->Set(Format("{0} / {1}", owned, all));
  TotalTicketsText->Set(ToText(data->tickets, "N0"));
  TotalWinAmountText->Set(AlbumHelp::PrizeText(data->totalWin, data->totalWinStr));
  InProgressContainer->SetActive(!data->completed);
  CompletedContainer->SetActive(data->completed);
  GoldenRoundIndicatorAnimator->GetObject().SetActive(StampsAlbumController::instance->IsGoldenRoundActive());
}

void StampAlbumMainScreen::SetEndDateText() {
  // The old countdown is removed first, or it would go on writing over a date or an ended text.
  TimerUtils::RemoveTimer(std::exchange(_endTimer, {}));
  auto showEnded = [this] { EndDateText->Set("TIME ENDED"); };
  auto left = MillisecondsUntil(data->endData);
  // An album without an end shows nothing, not an ended text.
  if (!data->endData) return EndDateText->Set("");
  if (left <= 0) return showEnded();
  // With 47 hours left a countdown runs and ends by itself in the ended text; with 49 hours the
  // date is written once.
  if (left < LastTwoDays.count()) {
    _endTimer = TimerUtils::SetTimer({.timerName = "StampsAlbum Main timer",
                                      .timerType = TimerUtils::EVENT,
                                      .timeLeftInterval = left,
                                      .text = EndDateText,
                                      .onTimerEnded = {this, showEnded},
                                      .textBeforeTimer = "Ends:",
                                      .pauseOnDisable = true});
    return;
  }
  std::chrono::year_month_day end{std::chrono::floor<std::chrono::days>(data->endData.AsWritten())};
  EndDateText->Set("Ends: " + getMonth(unsigned(end.month())) + ". " +
                   Utils::GetRankText(int(unsigned(end.day())), true, 60));
}

// The lobby rests once the album covers it.
void StampAlbumMainScreen::PlayIntro() {
  parentObject->Get<Animator>()->SetTrigger(START);
  _topUiAnimator->SetTrigger(TOP_UI_ALBUM);
  // The row already stands at the glossy cards, so only the tabs and the top change.
  if (sideButtonsParent->IsActive()) HandlePageChange(CollectionType::Glossy, false);  // the row begins with them
  if (AlbumThemeMusic) VoraSoundManager::Instance->PlayMusicClip(AlbumThemeMusic, GetObject());
  PlayEffect(AlbumOpenMusic);
  AlbumHelp::Report("lounge", {}, EventNameTypes::impression);
  After(IntroSeconds(), this, [this] {
    // If the screen is closing by now, the lobby has been shown again and must stay.
    if (!_isClosing) MainCanvas::instance->ShowHideLobby(false);
  });
}

void StampAlbumMainScreen::CheckForUncollected() {
  // A completed album that isn't collected comes before single collections.
  if (data->completed && !data->collected) return StampsAlbumController::instance->ShowCompletedAlbumPopup();
  auto waiting = data->Regular();
  // Single ones are opened by themselves only when all the regular collections are complete. An
  // empty list passes this test too and is stopped by the check for empty below.
  if (!std::ranges::all_of(waiting, [](auto& each) { return each->completed; })) return;
  std::erase_if(waiting, [](auto& each) { return each->collected; });
  // The flag is tested last, so it is used up only when a page will really be opened; an open page
  // leaves the chance for a later refresh.
  if (waiting.empty() || IsPageOpen() || std::exchange(_hasOpenedUncollected, true)) return;
  // The first one is opened, and the page gets the whole list so that it knows the others.
  After(IntroSeconds(), this, [this, waiting] { stampCollectionButtonHandler(*waiting.front(), waiting); });
}

void StampAlbumMainScreen::UpdateCollectionDataAsCompleted(int collectionID, CollectionType type) {
  // The lists hold pointers, so the mark is set on the collection itself and not on a copy.
  for (auto& collection : type == CollectionType::Glossy ? data->Glossy() : data->Regular())
    if (collection->collectionId == collectionID) collection->collected = true;
}

void StampAlbumMainScreen::ShowClawEntry() {
  if (!AlbumHelp::IsClawSwitchedOn()) return;
  // Asked by the button itself, so it won't open anything while the screen closes.
  NewRedeemerMachineButton->ShouldOpen = [this] { return !_isClosing; };
  NewRedeemerMachineButton->Populate(data);
}

// ---- Genies

std::vector<StampAlbumMainScreen::Genie> StampAlbumMainScreen::GetActiveGenieStampsDataByType(
    WildGenieType type) const {
  // This works on a copy of the list, so data keeps the genies that are filtered out: those of
  // another type and those whose time has passed.
  auto genies = data->allActiveNewGenieStamps;
  std::erase_if(genies, [type](auto& genie) {
    return genie->genieType != type || type == WildGenieType::None || MillisecondsUntil(genie->endDateToUse) <= 0;
  });
  return genies;
}

StampAlbumMainScreen::Genie StampAlbumMainScreen::GetMostRecentActiveGenie(WildGenieType type) const {
  auto genies = GetActiveGenieStampsDataByType(type);
  // Of several genies the one that ends soonest is taken: of one with an hour left and one with
  // three, the first. Without any the result is null.
  auto first = std::ranges::min_element(genies, {}, [](auto& genie) { return genie->endDateToUse.Utc(); });
  return first == genies.end() ? nullptr : *first;
}

void StampAlbumMainScreen::ShowGenies() {
  CheckForGenie(_regularWildGenieButton, WildGenieType::RegularWildGenie);
  CheckForGenie(_diamondWildGenieButton, WildGenieType::DiamondWildGenie);
}

// Before the server's next answer tells so.
void StampAlbumMainScreen::SendGenieAway(const std::string& genieId) {
  // With this genie gone, ShowGenies puts the next one of its type on the button or hides the
  // button.
  std::erase_if(data->allActiveNewGenieStamps, [&](auto& genie) { return genie->genieId == genieId; });
  ShowGenies();
}

void StampAlbumMainScreen::CheckForGenie(const Ref<WildGenieButton>& button, WildGenieType type) {
  auto genie = GetMostRecentActiveGenie(type);
  bool isThere = genie && MillisecondsUntil(genie->endDateToUse) > 0;
  button->GetObject().SetActive(isThere);
  if (!isThere) return;
  // The button shows one genie but is told how many of its type are active.
  button->SetWildGenieButton(*genie, static_cast<int>(GetActiveGenieStampsDataByType(type).size()));
  // The callbacks are assigned and not added, so repeated answers don't pile them up.
  button->OnGenieButtonTimerEndedEvent = {this, &StampAlbumMainScreen::RefreshData};
  button->OnWildGenieButtonClicked = {this, [this, genie] { openCollectionsWithWildGenie(genie); }};
}

// The genie stays on its button while a page is open.
void StampAlbumMainScreen::openCollectionsWithWildGenie(const Genie& genie) {
  if (IsPageOpen()) return;
  // A stamp can be wished for only if it is still missing and its type belongs to this genie.
  auto canBeWished = [&](auto& stamp) {
    return !stamp->IsOwned() && AlbumController::GetGenieTypeForStampType(stamp->stampType) == genie->genieType;
  };
  auto target = std::ranges::find_if(data->collections, [&](auto& each) {
    return !each->completed && std::ranges::any_of(each->stamps, canBeWished);
  });
  // If no collection has such a stamp, the page opens at index 0.
  openStampCollection({.collectionIndex = target == data->collections.end() ? 0 : (*target)->collectionIndex,
                       .isWildGenieMode = true,
                       .WildGenieType = genie->genieType,
                       .genieId = genie->genieId,
                       .genieEnd = genie->endDateToUse},
                      false);
}

// ---- The tabs

float StampAlbumMainScreen::XPosOf(CollectionType type) const {
  // The regular cards begin where the glossy ones end, but the row moves no further than the
  // scroll view has room. Three glossy cards of 300 at scale 1 give -900; with room for only 700
  // it is -700. An empty row stays at 0.
  auto first = CollectionsContainer->Child(0);
  if (type == CollectionType::Glossy || !first) return 0;
  return -std::min(WidthOf(first->place, data->stickyCollections.size()), collectionScrollView->Room().x);
}

// On a tablet the row is drawn larger.
float StampAlbumMainScreen::WidthOf(const Place& card, size_t count) const {
  // The card's width is unscaled, so the scale of the row is applied here: 4 cards of 300 at 1.2
  // take 1440.
  return card.Width() * static_cast<float>(count) * CollectionsContainer->place.LocalScale().x;
}

void StampAlbumMainScreen::OnScrolled() {
  // While a tab moves the row itself, the positions it passes would switch the tabs back.
  if (_tabMove.IsActive() || !data || !sideButtonsParent->IsActive()) return;
  // One unit of tolerance: with the regular cards at -900, a row at -899.5 counts as regular and
  // one at -898 as glossy.
  bool isGlossyInFront = CollectionsContainer->place.AnchoredPosition().x > XPosOf(CollectionType::Regular) + 1;
  HandlePageChange(isGlossyInFront ? CollectionType::Glossy : CollectionType::Regular, false);
}

void StampAlbumMainScreen::HandlePageChange(CollectionType type, bool moveRow) {
  // The tab that is already chosen does nothing, which also keeps scrolling from setting the
  // triggers over and over.
  if (std::exchange(_currentCollection, type) == type) return;
  bool isGlossy = type == CollectionType::Glossy;
  auto trigger = [](const Ref<Animator>& animator, const char* name) {
    // A trigger left from a quick change of tabs could otherwise still fire after the new one.
    Utils::ResetAllAnimatorTriggers(animator);
    animator->SetTrigger(name);
  };
  trigger(glossyCollectionButton->Get<Animator>(), isGlossy ? SELECT_TAB : UNSELECT_TAB);
  trigger(albumCollectionButton->Get<Animator>(), isGlossy ? UNSELECT_TAB : SELECT_TAB);
  trigger(_topUiAnimator, isGlossy ? TOP_UI_GLOSSY : TOP_UI_ALBUM);
  if (!moveRow) return;
  // An earlier move and the scroll's own motion are stopped first, as they would pull the row
  // against the new tween.
  _tabMove.Kill();
  collectionScrollView->Stop();
  _tabMove =
      Tween::MoveAnchored(CollectionsContainer, {XPosOf(type), CollectionsContainer->place.AnchoredPosition().y}, 0.5);
}

// ---- The pages

void StampAlbumMainScreen::stampCollectionButtonHandler(const StampsCollectionBase& collection,
                                                        StampsCollections unCollectedCollections) {
  // Checked again here because the call may come late, after the intro's delay.
  if (_isClosing || IsPageOpen()) return;
  openStampCollection(
      {.collectionIndex = collection.collectionIndex, .unCollectedCollections = std::move(unCollectedCollections)},
      collection.isSticky);
  AlbumHelp::Report("lounge", ToText(collection.collectionId), EventNameTypes::click);
}

void StampAlbumMainScreen::openStampCollection(AlbumControllerData page, bool isSticky) {
  if (_isClosing) return;
  // Set here for the regular, glossy and genie pages alike, so callers needn't fill it in.
  page.stampAlbumMainScreen = this;
  PlayEffect(CollectionButtonClickedSound);
  // The request is kept so that FireCloseAlbumEvent can take it out of the queues and WishWith can
  // close its page. A page that answers true closes the album and goes to the store; false fetches
  // the album anew.
  _page = Passing(AlbumHelp::Request(StampsAlbumController::ALBUM_POPUP, std::move(page)))
              ->WithPrefab(isSticky ? NewGlossyAlbum_PREFAB : NewAlbum_PREFAB)
              ->WithDialogResponse({this, [this](bool openStore) { openStore ? CloseAlbum(true) : RefreshData(); }});
  PopupManager::OpenPopup(_page);
}
