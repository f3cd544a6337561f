/*
 * Drives the league from login to pop-up over one of two protocols, chosen by
 * LeagueOfStarsModel::UsesNewAPI. The new one fetches over HTTP into the model; the old one asks
 * over the socket and keeps the answer in data. Both then refresh the side button and may invite
 * the player to a new league, and results that came with the login are opened from lists in
 * GameState::user. Each pop-up goes through OpenLeaguePopupCommand, which counts it, and
 * CheckForUnloadingAssetBundle counts it down again, so that the package is unloaded after the
 * last. Initialize must run while a user exists, as it registers the socket handlers.
 */
#include "features/league/LeagueOfStarsService.h"

#include "core/ConstPlayerPrefs.h"
#include "core/Extensions.h"
#include "core/OfLogin.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "features/league/LeagueButtons.h"
#include "features/league/LeagueOfStarsModel.h"
#include "kit/AfterGifts.h"
#include "kit/AskUntilAnswered.h"
#include "kit/OpenPopupCommand.h"
#include "kit/ShowUntilSeen.h"
#include "kit/ToldOnce.h"
#include "kit/TourOfTheDay.h"
#include "network/ConnectionWarnings.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/sales/PrizePopups.h"
#include "screens/ConnectionPopups.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/PopupTurns.h"

namespace UIlogic {
namespace {

constexpr auto Package = AssetBundleControllerType::LEAGUE_OF_STARS;
constexpr const char *MAIN_POPUP = "LeagueOfStars_MainPopup", *RESULTS_POPUP = "LeagueOfStars_ResultsPopup",
                     *QUALIFICATION_POPUP = "LeagueOfStars_QualificationPopup";
// Serves as the pop-up's name and also as the key for IsTourOfTheDay and ForgetUnlessSeen, so the
// three must stay the same.
constexpr const char* QualificationName = "SHOW_LEAGUE_TUTORIAL_POPUP";
// Equals both the initial leagueId and the text of GetLeagueCounter without data, so one
// comparison covers both protocols.
constexpr const char* NoLeague = "-1";
constexpr int QualifiesFromLevel = 2;
constexpr double SecondsToAskAgain = 10;

LeagueOfStarsModel& Model() {
  return LeagueOfStarsModel::Instance();
}

// Logs either way in which an answer or a push fails.
bool HasFailed(const char* what, const objectLogic::NetworkError* error, const std::string& errorText) {
  if (!error && errorText.empty()) return false;
  // The network error takes precedence; the text is logged only without one.
  log::Error("{0}: {1}, ex -> {2}", "LeagueOfStarsService", what, error ? error->ToString() : errorText);
  return true;
}

// Unlike LeagueOfStarsModel::ErrorOf, this makes no exception for the text that no league is
// active.
std::string AnyErrorOf(const std::shared_ptr<convertableObjects>& record) {
  return record ? record->error.value_or("") : "";
}

// Counts the pop-up from the moment at which the queue has it.
class OpenLeaguePopupCommand : public OpenPopupCommand<OpenLeaguePopupCommand> {
 public:
  // countedName has to be the class name of the pop-up, because LeaguePopup reports that name when
  // it is disabled and the count is looked up by it.
  OpenLeaguePopupCommand(const char* templateName, const char* countedName, PopupPtr request)
      : _templateName(templateName), _countedName(countedName), _request(std::move(request)) {}

 private:
  void InternalExecute() override {
    _request->WithNotification(PopupShowNotification::All)
        ->WithDialogResponseObject(
            {&LeagueOfStarsService::Instance(), &LeagueOfStarsService::CheckForUnloadingAssetBundle});
    // Only the main pop-up follows a tap; results and invitations come by themselves, and so are
    // owed and wait differently.
    bool isTappedFor = _templateName == MAIN_POPUP;
    Open({.package = Package,
          .templateName = _templateName,
          .request = _request,
          .wait = isTappedFor ? Wait::AfterTap : Wait::Unseen,
          .ifOpen = _templateName == RESULTS_POPUP ? IfOpen::Again : IfOpen::Refuse,
          .isOwed = !isTappedFor});
  }
  void HandOver(const PopupPtr& request) override {
    // Counted before the base class hands the request on, so that the entry exists by the time the
    // pop-up can report its end.
    LeagueOfStarsService::Instance().AddOpenedPopupToList(_countedName);
    OpenPopupCommand::HandOver(request);
  }

  std::string _templateName, _countedName;
  PopupPtr _request;
};

}  // namespace

void LeagueOfStarsService::Initialize() {
  if (!GameState::user) return;
  LeagueOfStarsModel::UsesNewAPI() ? StartNewAPI() : StartOldAPI();
}

void LeagueOfStarsService::ShowLeagueOfStars() {
  if (LeagueOfStarsModel::UsesNewAPI()) return OpenLeagueOfStarsPopup();
  // The old protocol opens nothing here: the pop-up follows in OnSendLeagueScore when the answer
  // arrives, and _wait tells that answer that a player asked for it.
  _wait.emplace();
  GetLeagueInfoFromServer(false);
}

bool LeagueOfStarsService::IsLeagueActive() const {
  if (LeagueOfStarsModel::UsesNewAPI()) return Model().IsLeagueActive();
  return data && data->info && data->info->duration > 0;
}

// ---- The new protocol

bool LeagueOfStarsService::PaysWithNextLogin() const {
  auto& league = Model().LeagueChallengesData();
  // True as well while the league still runs, since its end then also lies after _begun; false for
  // a league that was over before this login began.
  return LeagueOfStarsModel::UsesNewAPI() && league && league->endDate.Utc(DateTime::Unmarked::IsUtc) > _begun;
}

void LeagueOfStarsService::StartNewAPI() {
  _begun = Clock::Utc();
  if (auto login = GameState::user->leagueChallengesData) {
    // Only a lost answer calls onFailed. One that arrives with an error goes to the empty
    // onRefused, and so reports no failure.
    AskUntilAnswered([this](Action<> onFailed) { RequestUpdatedLeagueData({}, onFailed); });
    auto shownUntil = login->endDisplayDurationHours.Utc(DateTime::Unmarked::IsUtc);
    // Whole seconds, so a display time that is past or less than a second away starts no period.
    // With 90 seconds left, the button goes after 92, the grace included.
    if (auto seconds = (shownUntil - Clock::Utc()) / std::chrono::seconds(1); seconds >= 1)
      CheckSideButtonDisplayDuration(seconds);
  }
  socketProvidor::socketDelegate(socketDelegateEnum::GET_LEAGUE_OF_STARS_SCORE_DATA) = {
      this, &LeagueOfStarsService::OnGetLeagueOfStarsScoreData};
  CheckForLeagueOfStarsScoreData();
}

void LeagueOfStarsService::RequestUpdatedLeagueData(Action<> onUpdated, Action<> onLost, Action<> onRefused) {
  auto request = HttpProvider::PostData<objectLogic::LeagueOfStarsData>(httpAPICommand::GET_LEAGUE_OF_STARS_DATA,
                                                                        convertableObjects::EmptyRequest());
  request->sharesAnswer = false;  // a tap opens the league, though the login's question gets lost
  request
      ->onResult({this,
                  [=, this](auto answer, auto error) {
                    if (GetLeagueOfStarsData(answer, error)) return onUpdated();
                    // An answer that is present but unusable was refused, including one that says
                    // no league is active; a null one was lost.
                    answer ? onRefused() : onLost();
                  }})
      ->Send();
}

bool LeagueOfStarsService::GetLeagueOfStarsData(std::shared_ptr<objectLogic::LeagueOfStarsData> answer,
                                                std::shared_ptr<objectLogic::HttpAPIError> error) {
  if (HasFailed("Error getting LeagueOfStar's Data!", error.get(), LeagueOfStarsModel::ErrorOf(answer.get())))
    return false;
  // Needed besides the check above: "no active league challenges" isn't logged as a failure, yet
  // such an answer must not overwrite the model.
  if (!answer || StringExtensions::HasContent(answer->error)) return false;
  // Goes first, because the qualification check below reads the league's counter and remaining
  // time from the model.
  Model().UpdateLeagueOfStarsData(*answer);
  if (auto button = CheckForSideButton()) button->CheckLeagueDurationTime();  // it may be the next league by now
  CheckForQualificationPopup(std::to_string(Model().GetLeagueCounter()));
  return true;
}

// An earlier period ends here, and takes its button along; the next answer brings a new one.
void LeagueOfStarsService::CheckSideButtonDisplayDuration(std::int64_t seconds) {
  constexpr int Grace = 2;
  // Only a period set earlier removes the button; the first call leaves it alone.
  if (_displayPeriod) RemoveSideButton();
  _displayPeriod.Kill();
  _displayPeriod = OnDate(Clock::Utc() + std::chrono::seconds(seconds + Grace), nullptr,
                          {this, &LeagueOfStarsService::RemoveSideButton});
}

void LeagueOfStarsService::OnGetLeagueOfStarsScoreData(Record record, SocketError error) {
  // Only the record's error is looked at; the results themselves are taken from GameState::user.
  if (!HasFailed("Error getting LeagueOfStar's score data!", error.get(), LeagueOfStarsModel::ErrorOf(record.get())))
    CheckForLeagueOfStarsScoreData();
}

void LeagueOfStarsService::CheckForLeagueOfStarsScoreData() {
  if (!GameState::user) return;
  // Takes the whole list away before opening, so no result is opened twice when the next push
  // leads here again.
  for (auto& result : std::exchange(GameState::user->leagueChallenges, {}))
    if (result) OpenResultsPopup(result);
}

// ---- The old protocol

void LeagueOfStarsService::StartOldAPI() {
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_LEAGUE_POINTS)
      .AddOnly(this, &LeagueOfStarsService::OnShowLeagueScorePoints);
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_LEAGUE_STATE) = {this,
                                                                           &LeagueOfStarsService::OnSendLeagueScore};
  LookForLeague();
  for (auto& result : std::exchange(GameState::user->leagueScore, {}))
    if (result) OpenResultsPopup(result);
}

void LeagueOfStarsService::LookForLeague() {
  // Has to be a named local: it lives until the request below has been emitted, while a temporary
  // would end before it.
  NobodyWaits unseen;
  GetLeagueInfoFromServer(true);
}

void LeagueOfStarsService::GetLeagueInfoFromServer(bool checkIfLeagueExist) {
  socketProvidor::emitSocket(socketAPI::socketAPIcommand::SEND_LEAGUE_STATE,
                             std::make_shared<objectLogic::LegueOfStarRequest>(checkIfLeagueExist),
                             socketDelegateEnum::SEND_LEAGUE_STATE);
}

void LeagueOfStarsService::OnSendLeagueScore(Record record, SocketError error) {
  // Taken out at once, so that every way out of this method ends the wait and a later answer can't
  // be mistaken for the one the player asked for.
  auto wait = std::exchange(_wait, {});
  if (HasFailed("Error sending league score!", error.get(), AnyErrorOf(record))) {
    Action<> askAgain(PresentLogin::Get(), [this] { LookForLeague(); });
    // Asks again only while there is no side button; with one in place, the failure is just
    // logged.
    if (!_leagueOfStarsButton) After(SecondsToAskAgain, nullptr, askAgain);
    // The player hears of a lost connection only after asking for the league and while still
    // waiting, and not for an error that the record itself carries.
    if (error && wait && !wait->IsOver()) http::TellOfLostConnection();
    return;
  }
  auto state = std::dynamic_pointer_cast<objectLogic::LeagueOfStarResponse>(record);
  if (!state || !GameState::user) return;
  data = state;
  // The answer to the existence question: it updates design, id and button, and opens nothing.
  if (data->isExist && data->unityDesign) {
    SetLeagueDesign(data->unityDesign);
    SetLeagueId(data->id);
    return UpdateSideButton();
  }
  // From here on it is the answer to a tap. If the player's wait is over, the data is kept but no
  // pop-up appears.
  if (!data->info || (wait && wait->IsOver())) return;
  auto& timing = GameState::user->leagueOfStars;
  if (!timing) timing = Shared<objectLogic::LeagueOfStars>::New();
  timing->duration = data->info->duration;
  OpenLeagueOfStarsPopup();
}

void LeagueOfStarsService::OnShowLeagueScorePoints(Record record, SocketError error) {
  if (HasFailed("Error showing league score points!", error.get(), AnyErrorOf(record))) return;
  // The record's type alone matters: points scored are the occasion to invite, with the id from
  // the last state answer.
  if (std::dynamic_pointer_cast<objectLogic::LeaguePointResponse>(record)) CheckForQualificationPopup(leagueId);
}

void LeagueOfStarsService::SetLeagueDesign(const Shared<objectLogic::LeagueDesign>& design) {
  // A null design leaves the last one in place, as an empty id does below.
  if (design) unityDesign = design;
}

void LeagueOfStarsService::SetLeagueId(const std::string& id) {
  if (!id.empty()) leagueId = id;
}

// Needs unityDesign to be set, which its caller ensures by storing the design first.
void LeagueOfStarsService::UpdateSideButton() {
  auto button = CheckForSideButton();
  if (!button) return;
  auto& timing = GameState::user->leagueOfStars;
  // Three cases: no time left ends the league on the button, a running timer is given the new
  // duration, and a missing or unknown timer is started afresh.
  if (!timing || timing->duration <= 0)
    OnLeagueNotActive();
  else if (!_timerGuid || !TimerUtils::UpdateTimer(_timerGuid, timing->duration))
    UpdateSideButtonTimer(timing->duration);
  if (!unityDesign->sideButtonURL.empty()) button->SetButtonImage(unityDesign->sideButtonURL);
}

void LeagueOfStarsService::UpdateSideButtonTimer(std::int64_t duration) {
  _timerGuid = _leagueOfStarsButton->SetTimer(
      duration, {.onTimerEnd = {this, &LeagueOfStarsService::OnLeagueNotActive}, .amountOfTimeParams = 2});
  _leagueOfStarsButton->ToggleAutoDestroyTimer(false);
}

void LeagueOfStarsService::OnLeagueNotActive() {
  // The id is cleared before the timer is removed, so a repeated call finds nothing left to
  // remove.
  if (_timerGuid) TimerUtils::RemoveTimer(std::exchange(_timerGuid, {}));
  if (_leagueOfStarsButton) _leagueOfStarsButton->OnLeagueNotActive();
}

// ---- The side button

Ref<LeagueOfStarsSideButton> LeagueOfStarsService::CheckForSideButton() {
  auto& bar = SideButtonsManager::Instance;
  auto button = bar ? bar->CreateLeagueOfStarsButton() : nullptr;
  // The field is overwritten even with null, so callers must test the result before using the
  // button.
  return _leagueOfStarsButton = button ? button->Get<LeagueOfStarsSideButton>() : nullptr;
}

void LeagueOfStarsService::RemoveSideButton() {
  if (auto& bar = SideButtonsManager::Instance) bar->RemoveButton(SideButtonType::LeagueOfStars);
}

// ---- Pop-ups

void LeagueOfStarsService::OpenLeagueOfStarsPopup() {
  if (LeagueOfStarsModel::UsesNewAPI()) {
    // Starts with the tap and is copied into both callbacks. An answer after the wait is over
    // still updates the model, but neither opens the pop-up nor shows a message.
    PlayerWaits wait;
    auto open = [=, this] {
      if (!wait.IsOver()) LoadLeagueOfStarsPopup();
    };
    auto tell = [wait] {
      if (!wait.IsOver()) UIlogic::TellOfRefusal();
    };
    return RequestUpdatedLeagueData(open, tell, tell);
  }
  if (data && data->info) return LoadLeagueOfStarsPopup();
  log::Error("LeagueOfStarsService: Error trying to open LeagueOfStars main popup without league Info object!");
}

void LeagueOfStarsService::LoadLeagueOfStarsPopup() {
  auto request = Popup::New()->WithName("SHOW_LEAGUE_MAIN_POPUP");
  if (!LeagueOfStarsModel::UsesNewAPI() && data) {
    // An answer without a design borrows the last one known.
    if (!data->unityDesign) data->unityDesign = unityDesign;
    request->WithData(data);
  }
  New<OpenLeaguePopupCommand>(MAIN_POPUP, "LeagueOfStarsMainPopup", request)->Execute();
  // Opening the league counts as knowing it. If league "7" has an invitation pending, "7" is
  // stored here, and the deferred check in CheckForQualificationPopup then finds it known and
  // stays silent.
  if (!_newLeague->empty()) Preferences::SetText(ConstPlayerPrefs::LEAGUE_OF_STARS, *_newLeague);
}

// Once for each league on this device, unless the player has found the way alone.
void LeagueOfStarsService::CheckForQualificationPopup(const std::string& leagueCounter) {
  auto& user = GameState::user;
  if (leagueCounter == NoLeague || !IsLeagueActive()) return;
  // Returns before anything is stored, so a player at level 1 can still be invited to the same
  // league by a later check at level 2.
  if (!user || !user->level || user->level->levelNumber < QualifiesFromLevel) return;
  if (Preferences::GetText(ConstPlayerPrefs::LEAGUE_OF_STARS) == leagueCounter) return;
  *_newLeague = leagueCounter;
  AfterGifts([this, leagueCounter] {
    // Read again because the player may have opened the league between the check above and this
    // moment.
    bool isKnown = Preferences::GetText(ConstPlayerPrefs::LEAGUE_OF_STARS) == leagueCounter;
    if (isKnown || !IsTourOfTheDay(QualificationName)) return false;
    // Stored before the pop-up opens, so another check in the meantime stops at the comparison
    // with this value.
    Preferences::SetText(ConstPlayerPrefs::LEAGUE_OF_STARS, leagueCounter);
    ForgetUnlessSeen(QualificationName, ConstPlayerPrefs::LEAGUE_OF_STARS);
    OpenQualificationPopup();
    return true;
  });
}

void LeagueOfStarsService::OpenQualificationPopup() {
  auto request = Popup::New()
                     ->WithName(QualificationName)
                     ->WithData(unityDesign)
                     ->WithDialogResponse({this, &LeagueOfStarsService::OnPopupAnswered});
  if (MainCanvas::instance) request->WithParent(MainCanvas::instance->GetObject());
  New<OpenLeaguePopupCommand>(QUALIFICATION_POPUP, "LeagueOfStarsQualificationPopup", request)->Execute();
}

void LeagueOfStarsService::OpenResultsPopup(const AnyData& popupData) {
  // Only old-protocol results are checked by id; for a LeagueOfStarsRanking the cast gives null
  // and the check is skipped.
  if (auto result = popupData.As<objectLogic::leagueScoreData>();
      result && IsToldBefore("LEAGUE_SCORE", result->uniqID))
    return;
  auto request = Won(Popup::New()
                         ->WithName("LEAGUE_SCORE")
                         ->WithData(popupData)
                         ->WithDialogResponse({this, &LeagueOfStarsService::OnPopupAnswered}));
  New<OpenLeaguePopupCommand>(RESULTS_POPUP, "LeagueOfStarsResultsPopup", request)->Execute();
}

void LeagueOfStarsService::OnPopupAnswered(bool yes) {
  if (yes) ShowLeagueOfStars();
}

void LeagueOfStarsService::CheckForUnloadingAssetBundle(const AnyData& nameOfPopup) {
  auto name = nameOfPopup.As<std::string>();
  if (!name) return;
  // Counts rather than flags, as one pop-up may be queued twice: from 2 the first end leaves 1,
  // and the second erases the entry. Unloading waits until no name is left.
  if (auto open = openedPopupsList.find(*name); open != openedPopupsList.end() && --open->second == 0)
    openedPopupsList.erase(open);
  if (!openedPopupsList.empty()) return;
  if (auto packages = ReferencerProvider::ManagerAssetsBundle()) packages->UnloadBundle(NameOf(Package));
}

}  // namespace UIlogic
