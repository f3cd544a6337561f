/*
 * Keeps the latest album answer and what the lobby shows of it while the album is closed. Requests
 * go through GetAlbumDataResponse, one at a time; OnAlbumAnswer refreshes the buttons, and
 * TellWaiting then hands the album, or null, to those who asked. UpdateNotificationOnLobbyButton
 * is the hub: it stores the answer and works out the round, the badge, the side button and the
 * time of the next request. Envelopes, whether pushed by the socket or pending with the user, pass
 * through ShowMultipleEnvelope into the prize messages.
 */
#include "features/albums/StampsAlbumController.h"

#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/platform/Sound.h"
#include "features/albums/AlbumButtons.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/OpenAlbumCommand.h"
#include "features/albums/envelopes/ShowEnvelopeCommand.h"
#include "features/albums/envelopes/ShownEnvelopes.h"
#include "features/albums/screens/CompletedAlbumPopup.h"
#include "features/albums/screens/StampAlbumMainScreen.h"
#include "kit/AskUntilAnswered.h"
#include "kit/OpenPopupCommand.h"
#include "kit/PlayerWaits.h"
#include "network/FetchFile.h"
#include "network/HttpProvider.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/balance/PrizeMessageService.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/SideButtonBase.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/albums/StampsEnvelope.h"
#include "records/design/FeatureDesigns.h"
#include "records/design/ManagerDesignUnity.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "screens/UIRestrictionsController.h"
#include "services/Pictures.h"
#include "sound/GameSounds.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

using objectLogic::ManagerDesignUnity;

namespace UIlogic {

REGISTER_COMPONENT(StampsAlbumController);

using enum AssetBundleControllerType;
using objectLogic::StampsAlbumResponse;

namespace {

constexpr const char* Speaker = "StampsAlbumController";
// The side button shows a countdown only below this, which is 604,800,000 milliseconds.
constexpr std::chrono::milliseconds LastWeek = std::chrono::days(7);

Shared<objectLogic::StampsAlbum> Design() {
  return ManagerDesignUnity::Current().stampsAlbum;
}

// Callers run this before they loop, because the loops use each envelope without a null check.
void DropAbsent(std::vector<Shared<objectLogic::StampsEnvelope>>& envelopes) {
  std::erase_if(envelopes, [](auto& each) { return !each; });
}

PrizeMessage MessageFor(const Shared<objectLogic::StampsEnvelope>& envelope, const std::string& sourceOfAll) {
  auto message = PrizeMessage::New();
  message->EnvelopeData = envelope;
  message->giftType = AvailablePrizes::ENVELOPE;
  message->couponSource = envelope->couponSource;
  message->envelopeId = envelope->envelopeId;
  message->envelopeTypeId = envelope->typeId;
  // A source given for the whole push wins; when it is empty, the envelope keeps the one it came
  // with.
  message->albumEnvelopeEmitType = sourceOfAll.empty() ? envelope->albumEnvelopeEmitType : sourceOfAll;
  return message;
}

// Shared by the popups that skip the queue: the state at the end has them opened immediately.
void OpenFromBasePackage(const char* templateName, const PopupPtr& request) {
  OpenPopupFromPackage({.package = STAMP_ALBUM_BASE,
                        .templateName = templateName,
                        .request = request->WithBundleType(STAMP_ALBUM_BASE),
                        .failureTexts = {Format("{0}: Error couldn't find object named '{1}' in AssetBundle {2}!",
                                                "StampsAlbumController", templateName, NameOf(STAMP_ALBUM_BASE))}},
                       SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
}

}  // namespace

// ---- Its life

void StampsAlbumController::OnStart() {
  socketProvidor::socketDelegate(socketDelegateEnum::OPEN_MULTIPLE_STAMPS_ENVELOPE) = {
      this, &StampsAlbumController::ShowMultipleEnvelope};
  OpenAlbumCommand::OnReceivedStampsAlbumResponseEvent.Add(this,
                                                           &StampsAlbumController::UpdateNotificationOnLobbyButton);
  GameState::OnLoaderEndedEvent.Add(this, &StampsAlbumController::setAlbumIconAndSounds);
  neighbours::onPopupsCleared.Add(this, &StampsAlbumController::ClearPopups);
  // While envelopes are locked, UpdateSideButtons turns back early and the lobby timer stays off.
  // The unlocking itself brings no new answer, so the stored one is run through again.
  uiRestrectionController->OnUnlockedUI.Add(this, [this](UIRestrictionsType type) {
    if (type == UIRestrictionsType::ENVELOPES && _stampsAlbumResponseData)
      UpdateNotificationOnLobbyButton(_stampsAlbumResponseData);
  });
}

void StampsAlbumController::setAlbumIconAndSounds() {
  // Design() is null-checked here because the two downloads below read their addresses from it.
  if (!GameState::user || !GameState::user->isAlbumExist || !Design()) return;
  DownloadMusic(Design()->bg_sound, "album_bg", 0.3f);
  DownloadMusic(Design()->envelope_sound, "env_bg", 0.1f);
  FetchAlbum();
}

void StampsAlbumController::FetchAlbum() {
  AskUntilAnswered({this, [this](Action<> onFailed) {
                      // By the time this runs, OnAlbumAnswer has already updated the buttons; what
                      // is added here is the envelope packages and the sale. A null album is
                      // reported as a failure, so that the question is put again.
                      auto take = [=, this](AlbumPtr album) { album ? HandleAlbumDataResponse(album) : onFailed(); };
                      GetAlbumDataResponse({this, take});
                    }});
}

void StampsAlbumController::DownloadMusic(const std::string& address, const char* name, float volume) {
  // A sound that is already there under this name isn't fetched again, for example after a second
  // login.
  if (address.empty() || GameSounds::GeneralSoundsInstance->HasSound(name)) return;
  FetchFile(address, {this, [name, volume](const HttpAnswer& answer) {
                        // Any status but 200, or bytes that give no clip, adds nothing; the name
                        // stays free and a later call can try again.
                        if (auto clip = answer.status == 200 ? SoundClip::FromBytes(answer.body, name) : nullptr)
                          GameSounds::GeneralSoundsInstance->AddSound(SOUNDS_NAMES::other, name, clip, true, volume);
                      }});
}

// The next login may be another player's.
void StampsAlbumController::ResetAppLogic() {
  IsBlockCollectionEnvelopeOfferInCurrentSession = false;
  _finalNotificationAmount = _currentAlbumRound = 0;
  _stampsAlbumResponseData = nullptr;
  _guaranteedCollectionSaleData = nullptr;
  // Both timers would act on the former player's album: one redraws the side button, the other
  // asks the server.
  _glossyEnd.Kill();
  _nextAlbum.Kill();
  // Comes last, since it draws from the fields just cleared: no badge, no golden ribbon and no
  // timer.
  UpdateLobbyButton();
}

bool StampsAlbumController::IsUnlocked() const {
  return uiRestrectionController->IsTypeUnlocked(UIRestrictionsType::ENVELOPES);
}

bool StampsAlbumController::IsMoreEnvelopePopupsInQueue() {
  return PopupManager::CheckForPopupInQueueCountByName(ENVELOPE_POPUP) > 0;
}

std::vector<PopupPtr> StampsAlbumController::GetEnvelopePopupsInQueue() {
  return PopupManager::GetAllPopupsByName(ENVELOPE_POPUP);
}

bool StampsAlbumController::StampInScene() {
  return PopupManager::IsPopupDisplaying(ALBUM_POPUP);
}

std::string StampsAlbumController::GetAlbumClientEventData() {
  // Static, so it has to work before there is a controller; without one, or without an answer yet,
  // the AlbumId is written with an empty Json.
  auto album = instance ? instance->_stampsAlbumResponseData : nullptr;
  return Json(Json::Object{{"AlbumId", album ? Json(album->albumId) : Json()}}).Write();
}

// ---- What the server says

void StampsAlbumController::GetAlbumDataResponse(Action<AlbumPtr> callback) {
  // A request is on its way exactly while _waitingForAlbum has entries. Say A asks and the request
  // goes out, then B and C ask before the answer: A is told the first answer, and one further
  // request serves both B and C.
  if (!_waitingForAlbum.empty()) return _waitingForNext.push_back(std::move(callback));
  _waitingForAlbum.push_back(std::move(callback));
  AskForAlbum();
}

// Who has tapped for the album is told when the connection is lost; mostly the game asks by itself.
void StampsAlbumController::AskForAlbum() {
  auto request = HttpProvider::PostData<StampsAlbumResponse>(httpAPICommand::GET_ACTIVE_ALBUM);
  if (!PlayerWaits::DoesAny()) request->disableNetworkPopup();
  request->onResult({this, &StampsAlbumController::OnAlbumAnswer})->Send();
}

void StampsAlbumController::OnAlbumAnswer(AlbumPtr album, std::shared_ptr<objectLogic::HttpAPIError> error) {
  std::string refusal = album ? album->error.value_or("") : "";
  if (error) {
    log::Error("{0} - Error getting stamp album response. {1}", Speaker, error->ToString());
  } else if (!album || !refusal.empty()) {
    log::Error("{0} - Error getting response object. {1}", Speaker, refusal);
  } else {
    // Has to come before the buttons and the askers, because the loops over collections and genies
    // use each entry unchecked.
    album->DropNullEntries();
    // Goes before TellWaiting, so that a callback which reads GetAlbum finds the new album there.
    Guard("showing the album's buttons", [&] { UpdateNotificationOnLobbyButton(album); });
    return TellWaiting(album);
  }
  TellWaiting(nullptr);
}

void StampsAlbumController::TellWaiting(const AlbumPtr& album) {
  // Those in line for the next answer move up, and those due now move into a local list. A
  // callback that asks again therefore changes the members and not the list being walked.
  auto askers = std::exchange(_waitingForAlbum, std::exchange(_waitingForNext, {}));
  // Sent before the callbacks run: one that asks again then joins the line behind this request
  // instead of starting a second beside it.
  if (!_waitingForAlbum.empty()) AskForAlbum();
  for (auto& callback : askers) Guard("handing out the album", [&] { callback(album); });
}

void StampsAlbumController::HandleAlbumDataResponse(AlbumPtr album) {
  // After a failure the last known album, packages and sale stay as they are.
  if (!album) return;
  _stampsAlbumResponseData = album;
  envelopePackages = album->envelopePackage;
  _guaranteedCollectionSaleData = album->guaranteedCollectionSaleData;
}

bool StampsAlbumController::IsGuaranteedCollectionSaleExist(int collectionId) const {
  return _guaranteedCollectionSaleData && _guaranteedCollectionSaleData->collectionId == collectionId;
}

// ---- The buttons

Ref<Lobby::Footer::LobbyAlbumBtn> StampsAlbumController::albumDynamicBtn() const {
  // The result is null without a footer, without the button, or when the button is of another
  // type, so callers check it.
  auto& footer = DynamicButtonManager::Instance;
  auto button = footer ? footer->GetBtnByType(LobbyButtonTypes::ENVELOPES, true) : nullptr;
  return dynamic_cast<Lobby::Footer::LobbyAlbumBtn*>(button.Get());
}

void StampsAlbumController::UpdateNotificationOnLobbyButton(AlbumPtr album) {
  // Must be compared before the new album is stored. UpdateAlbumRound only ever raises the round:
  // from round 2 of an old album to round 0 of a new one, max(2, 0) would stay at 2 and keep the
  // golden look, hence the reset to 0.
  bool isAnother = _stampsAlbumResponseData && _stampsAlbumResponseData->albumId != album->albumId;
  if (isAnother) _currentAlbumRound = 0;  // it begins at a round of its own
  _stampsAlbumResponseData = album;
  UpdateSideButtons(*album);
  UpdateAlbumRound(album->albumRoundCounter);
  // The badge adds collections that wait for their score to the genies: 2 collections and 1 genie
  // give 3.
  auto unscored = std::ranges::count_if(album->collections, [](auto& each) { return each->WaitsForScore(); });
  _finalNotificationAmount = static_cast<int>(unscored + std::ssize(album->allActiveNewGenieStamps));
  UpdateLobbyButton();
  AwaitNextAlbum(*album);
}

// Without a genie whose time is over the badge counts one less.
void StampsAlbumController::AwaitNextAlbum(const StampsAlbumResponse& album) {
  // The earliest end decides. With the album ending in 5 days and a genie in 2, the server is
  // asked again in 2; that answer comes back through UpdateNotificationOnLobbyButton and sets the
  // next date.
  UtcTime first = TimeToAsk(album.endData);
  for (auto& genie : album.allActiveNewGenieStamps) first = std::min(first, TimeToAsk(genie->endDateToUse));
  // One timer at a time: without this, each answer would leave another request behind it.
  _nextAlbum.Kill();
  _nextAlbum = OnDate(first, this, {this, &StampsAlbumController::FetchAlbum});
}

void StampsAlbumController::UpdateLobbyButton() {
  auto button = albumDynamicBtn();
  if (!button) return;
  ShowBadge();
  button->ToggleGoldenRoundRibbon(IsGoldenRoundActive());
  // Without an album the date is empty, which also switches the timer off below.
  DateTime end = _stampsAlbumResponseData ? _stampsAlbumResponseData->endData : DateTime();
  button->SetTimer(MillisecondsUntil(end), end && IsUnlocked());
}

void StampsAlbumController::IncrementNotificationValueOnLobbyButton() {
  // Raises the number in memory only; the next album that comes in counts it afresh.
  ++_finalNotificationAmount;
  ShowBadge();
}

// Nobody asks for the album anew when its page is left for the store.
void StampsAlbumController::NoteScored(objectLogic::StampsCollectionBase& collection) {
  // Marks the caller's own record and then counts anew, so the badge follows only if that record
  // belongs to the stored album.
  collection.collected = true;
  if (_stampsAlbumResponseData) UpdateNotificationOnLobbyButton(_stampsAlbumResponseData);
}

void StampsAlbumController::ShowBadge() {
  bool hasAny = _finalNotificationAmount > 0;
  if (auto button = albumDynamicBtn()) button->SetNotification(hasAny ? ToText(_finalNotificationAmount) : "", hasAny);
}

void StampsAlbumController::UpdateSideButtons(const StampsAlbumResponse& album) {
  if (!SideButtonsManager::Instance || !IsUnlocked()) return;
  auto* button = dynamic_cast<StampAlbumSideButton*>(MakeSideButton(album).Get());
  if (!button) return;

  int unseen = 0;
  // Counts what the button leads to: regular collections when there are no sticky ones, otherwise
  // the glossy ones.
  for (auto& each : album.stickyCollections.empty() ? album.Regular() : album.Glossy()) unseen += each->CountUnseen();
  button->ToggleNotification(unseen > 0, ToText(unseen));

  auto left = MillisecondsUntil(album.endData);
  // With 3 days left, 259,200,000 milliseconds, the timer is set; with 10 days left, or once the
  // time is over, it isn't.
  if (button->CanSetTimer() && left > 0 && left < LastWeek.count()) button->SetTimer(left, {.amountOfTimeParams = 2});
}

// The glossy button gives way to the regular one when the last glossy collection ends.
Ref<SideButtonBase> StampsAlbumController::MakeSideButton(const StampsAlbumResponse& album) {
  auto& bar = SideButtonsManager::Instance;
  // The answer at hand decides anew, so a switch planned for an earlier one must not fire.
  _glossyEnd.Kill();
  if (album.stickyCollections.empty()) return bar->CreateStampAlbumButton();
  UtcTime end;
  // The latest end counts: with glossy collections ending on days 3 and 5, the button changes on
  // day 5.
  for (auto& each : album.stickyCollections) end = std::max(end, each->sticky.endDate.Utc(DateTime::Unmarked::IsUtc));
  // A copy without sticky collections. When the timer hands it to UpdateSideButtons, it takes the
  // regular path here and counts regular collections, while the stored album keeps its own list.
  auto regular = album;
  regular.stickyCollections.clear();
  if (end > Clock::Utc()) _glossyEnd = OnDate(end, this, [=, this] { UpdateSideButtons(regular); });
  return bar->CreateStampAlbumGlossyButton();
}

// When the golden picture can't be had, the built-in one stays.
void StampsAlbumController::DownloadStampAlbumIcon(bool downloadGoldenAlbumIcon) {
  if (!Design() || !uiRestrectionController->CheckIfBreaked("ENVELOPES")) return;
  auto button = albumDynamicBtn();
  // Nothing is fetched unless the golden picture is wanted, has an address and has a button to go
  // on.
  if (!downloadGoldenAlbumIcon || Design()->goldenAlbumFooter.empty() || !button) return;
  try {
    Utils::DownloadImageFromUrl(Design()->goldenAlbumFooter, button->Icon(), {}, false);
  } catch (const std::exception& error) {
    log::Error("{0}: Failed to download stamps album image: {1}", Speaker, ExceptionText(error));
  }
}

// ---- The screens

void StampsAlbumController::OpenAlbum(const AnyData& data, bool addNext, Action<> onOpenAlbumFromWildGenieCallback) {
  // Empty data means the album opens with the server's answer. ADD_AND_SHOW_NEXT is also the state
  // for which OpenAlbumCommand::HandOver looks again after a second.
  New<OpenAlbumCommand>()
      ->WithAlbumData(data)
      .WithPopupOpenState(addNext ? SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT : SHOW_POPUP_STATE::ADD_AND_SHOW)
      .WithWildGenieCallback(std::move(onOpenAlbumFromWildGenieCallback))
      .Execute();
}

// An album that is open already takes the wish itself, and one that waits behind a second genie takes that one's.
void StampsAlbumController::OpenAlbumWithWildGenie(WildGenieType genie, Action<> onOpenAlbumFromWildGenieCallback) {
  if (auto open = World::FindFirst<StampAlbumMainScreen>()) return open->WishWith(genie);
  for (auto& waiting : PopupManager::GetAllPopupsByName(ALBUM_POPUP)) waiting->WithData(WildGenieDataForAlbum{genie});
  OpenAlbum(WildGenieDataForAlbum{genie}, true, std::move(onOpenAlbumFromWildGenieCallback));
}

void StampsAlbumController::ShowCompletedAlbumPopup() {
  NobodyWaits unseen;  // the player looks at what he has tapped for
  GetAlbumDataResponse({this, &StampsAlbumController::getAlbumCompletedDataResponse});
}

void StampsAlbumController::getAlbumCompletedDataResponse(AlbumPtr album) {
  if (!album)
    return log::WriteToConsole(LogLevel::Error,
                               Format("{0}: Failed getAlbumCompletedDataResponse - {1}", Speaker, "no answer"));
  // The sale is taken over even when no popup follows.
  _guaranteedCollectionSaleData = album->guaranteedCollectionSaleData;
  constexpr const char* Name = "STAMP_ALBUM_COMPLETED_POPUP";
  // Checked when the answer arrives and not when it is asked for, so the second of two askers can
  // find the popup of the first.
  if (!album->completed || album->collected || IsUpOrComing(Name, false)) return;  // both album and page ask for it
  OpenFromBasePackage("CompletedAlbumPopup", AlbumHelp::Request(Name, album)->WithPopupType(PopupType::Prizes));
}

void StampsAlbumController::ShowGoldenRoundPopup() {
  OpenFromBasePackage("GoldenRoundPopup", AlbumHelp::Request(GoldenRoundPopup::NAME));
}

void StampsAlbumController::ShowMultipleEnvelope(std::shared_ptr<convertableObjects> response,
                                                 std::shared_ptr<objectLogic::SocketAPIerror> error) {
  if (error) return log::Error(error->ToString());
  auto push = std::dynamic_pointer_cast<objectLogic::MultipleStampsEnvelope>(response);
  if (!push) return log::Error("MultipleStampsEnvelope: Failed to convert response to MultipleStampsEnvelope");
  try {
    // MessageFor reads from each envelope, so the null ones have to go first.
    DropAbsent(push->envelops);
    // Walks a copy of the list, so that the list itself may change while a message is handled.
    for (auto& envelope : std::vector(push->envelops))
      PrizeMessageService::Instance().HandleExternalMessage(MessageFor(envelope, push->albumEnvelopeEmitType));
  } catch (const std::exception& failure) {
    log::Error("{0}- There is an error while handling envelope external message exp: {1}", Speaker,
               ExceptionText(failure));
  }
}

void StampsAlbumController::CheckForPendingEnvelope() {
  // Needs a logged-in user; GameState::user isn't checked here.
  DropAbsent(GameState::user->pedingEnvelope);
  ShownEnvelopes::TakeOut(GameState::user->pedingEnvelope);
  // Takes the form of a server push, so both kinds of envelope go the same way. The source for the
  // whole push isn't set, which leaves MessageFor with each envelope's own.
  auto pending = std::make_shared<objectLogic::MultipleStampsEnvelope>();
  pending->envelops = GameState::user->pedingEnvelope;
  for (auto& envelope : pending->envelops) {  // each still says where it comes from
    std::string& source = envelope->albumEnvelopeEmitType;
    // The list was copied but its envelopes are shared with the user's record, so an ending added
    // on an earlier call may still be there and is cut off first. Without the special character,
    // find gives npos and min gives the full size: "level" keeps its 5 letters and becomes
    // "level@ADD_AND_SHOW".
    source.resize(std::min(source.find(ShowEnvelopeCommand::SHOW_POPUP_STATE_SPECIAL_CHAR), source.size()));
    source += envelope->couponSource == ShowEnvelopeCommand::PETS_PERK ? "@ADD_GLOBAL_POPUP" : "@ADD_AND_SHOW";
  }
  ShowMultipleEnvelope(pending, nullptr);
}

void StampsAlbumController::ClearPopups() {
  // Hooked to onPopupsCleared in OnStart; it names the base and glossy packages and leaves out the
  // stamp pictures.
  AlbumHelp::UnloadUnlessWanted({STAMP_ALBUM_BASE, STAMP_ALBUM_GLOSSY});
}

}  // namespace UIlogic
