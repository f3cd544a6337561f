/*
 * Runs the squads event from login to reward. CheckForSquadEvent reads the login data and, once
 * the asset package is stored, asks for the event's state and any reward owed. HTTP answers and
 * socket pushes meet in OnSquadsGameStateDataResponse, which tells them apart by type, stores the
 * state, raises the events that screens listen to and opens popups. Requests go through Ask, which
 * uses _asking to keep one per endpoint under way. Collecting a reward is a routine that waits
 * until the results page could be seen, and _hasCollected keeps a late state from starting it
 * again.
 */
#include "features/squads/SquadsCoreManager.h"

#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "features/squads/SquadsSideButton.h"
#include "kit/AfterGifts.h"
#include "kit/AskUntilAnswered.h"
#include "kit/ShowUntilSeen.h"
#include "network/SocketEvents.h"
#include "network/socketProvidor.h"
#include "player/buttons/SideButtonsManager.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "services/GameUtils.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/startup/GameManager.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

REGISTER_COMPONENT(SquadPrize);

// Either field may be unset. An empty text hides the amount, while "5" is shown as an X followed
// by a larger 5.
void SquadPrize::Init(const SpritePtr& sprite, const std::string& prizeText) {
  if (PrizeImage) PrizeImage->SetSprite(sprite);
  if (!PrizeText) return;
  PrizeText->GetObject().SetActive(!prizeText.empty());
  PrizeText->Set("X <size=125%>" + prizeText);
}

namespace Features::Squads::General {
namespace {

constexpr auto SquadsPackage = AssetBundleControllerType::SQUADS;
constexpr const char* SQUADS_THEME_CLIP = "SquadsTheme";

Shared<SquadsData> LoginData() {
  // Null before a user is loaded as well as when the login brought no squads data, so callers test
  // one pointer for both.
  return GameState::user ? GameState::user->squadsData : nullptr;
}

bool CheckStorage() {
  if (SquadsCoreManager::IsFeatureInStorage()) return true;
  log::logMsg(LogLevel::Log, "Squads Is Not In Storage");
  return false;
}

// A page of the game's would come up now, or after the spin that goes on. One that is on its way comes first, or else
// between the question and its answer. Nobody is paid unseen: a new login would bring the coins before their page.
bool MayBringPage() {
  if (!GameManager::Instance->IsInSight()) return false;
  Moment now = Moment::Now();
  // Asks as if no spin were on, so a running spin alone does not hold the page back.
  now.isSpinOn = false;
  return !PopupManager::AnyPopupsLeft() && !PopupOpener::IsAnyOpening() && TurnOf(Asker::Game, now) == Turn::Now;
}

}  // namespace

REGISTER_COMPONENT(SquadsCoreManager);

std::string Capitals(std::string text) {
  // The cast matters: toupper is undefined for negative values, which a plain char can hold for
  // letters outside ASCII.
  for (char& letter : text) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
  return text;
}

Ref<SquadsCoreManager> SquadsCoreManager::Find() {
  return ReferencerProvider::GetMonoRefByType<SquadsCoreManager>(Mono_References::SquadsManager);
}

bool SquadsCoreManager::IsFeatureInStorage() {
  return ReferencerProvider::ManagerAssetsBundle()->IsFeatureInStorage(
      GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_SQUADS));
}

// ---- Finding the event

void SquadsCoreManager::CheckForSquadEvent() {
  // Runs for each login, so what the last one left behind is undone first: the wait for the
  // package, the collected mark, the collecting routine and the job for the ranks' end.
  RegisterToSquadsSocket();
  StopWaitingForPackage();
  _hasCollected = false;
  _collecting.Stop();
  _endTimeViewRanksJob.Kill();
  auto login = LoginData();
  // An event counts while it runs, before it starts and as long as its ranks can still be viewed.
  bool hasEvent = login && (login->isSquadChallengesActive || login->timeToStart > 0 || login->endTimeViewRanks > 0);
  if (!hasEvent) ForgetEvent();
  if (!login) return;
  // The login gives spans of time, which are turned into end times at once so that they keep
  // running down while the package loads.
  _startsAt = TimerUtils::EndAfter(login->timeToStart);
  _ranksGoAt = TimerUtils::EndAfter(login->endTimeViewRanks);

  // The two requests are independent: a reward can still be owed when there is no event left to
  // ask about.
  auto ask = [=, this] {
    if (hasEvent) RequestSquadsChallengesData();
    if (login->isUserEligibleForRewards) SendHttpGetSquadsRewards();
  };
  if (IsFeatureInStorage()) return ask();
  ReferencerProvider::ManagerAssetsBundle()->OnDownloadBundleCompleted.Add(this, [this, ask](auto package) {
    // Other packages report here too, so the wait goes on until the squads one arrives, however
    // its name is capitalised.
    if (Capitals(package->Name) != "SQUADS") return;
    StopWaitingForPackage();
    ask();
  });
  _waitsForPackage = true;
}

// The event has ended since the last login, or was another account's.
void SquadsCoreManager::ForgetEvent() {
  _squadChallengesData = nullptr;
  auto& bar = SideButtonsManager::Instance;
  if (bar && bar->CheckForButton(SideButtonType::Squads)) bar->RemoveButton(SideButtonType::Squads);
}

void SquadsCoreManager::StopWaitingForPackage() {
  // The flag is cleared by the first call, so further calls do nothing. OnDisabled comes here too,
  // hence the test that the provider still exists.
  if (std::exchange(_waitsForPackage, false) && ReferencerProvider::Instance)
    ReferencerProvider::ManagerAssetsBundle()->OnDownloadBundleCompleted.RemoveAllOf(this);
}

void SquadsCoreManager::RegisterToSquadsSocket() {
  using enum socketAPI::SQUAD_SOCKET_DELEGATES;
  // Assigning replaces the listener, so registering again at the next login does not handle a push
  // twice. All three pushes share one handler, which goes by the record's type.
  for (auto push : {GET_SQUAD_CHALLENGES_DATA, SEND_SQUAD_POINTS, UPDATE_SQUAD_TASK_PROGRESS})
    socketProvidor::socketDelegate(static_cast<socketDelegateEnum>(push)) = socketAPI::SocketDelegate::Listener(
        this, [this](Record record, auto) { OnSquadsGameStateDataResponse(record); });
}

// ---- Asking

// Who asks again while the first answer is on its way shares it, but it is acted on once.
template <class Answer>
void SquadsCoreManager::Ask(const char* endpoint, bool isCollect, Action<std::shared_ptr<Answer>> then,
                            Action<> onFailed) {
  if (!_asking.insert(endpoint).second) {
    // A caller with something to do afterwards tries again each second until the endpoint is free.
    // One without is dropped, since the request under way will update the state anyway.
    if (then) After(1, this, [=, this] { Ask<Answer>(endpoint, isCollect, then, onFailed); });
    return;
  }
  auto take = [=, this](std::shared_ptr<Answer> answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
    // Freed before anything else, because a retry from onFailed or a new request from the handlers
    // would otherwise find the endpoint taken.
    _asking.erase(endpoint);
    FailureTexts texts;
    if (std::string_view(endpoint) == SquadsServerApiCommand::GET_SQUAD_CHALLENGES_DATA)
      texts.transport = texts.refused = "SquadsCoreManager: Error requesting squads challenges data!, ex -> ";
    bool isGood = IsGoodAnswer(endpoint, answer.get(), error.get(), texts);
    // A refused collection is not tried again. Only when no answer came at all does onFailed run
    // for it.
    if (!isGood && isCollect && answer) return;  // somebody else who asked was paid
    if (!isGood) return onFailed();
    // The state is stored before the caller is told, so then can already read the new data from
    // this manager.
    OnSquadsGameStateDataResponse(answer);
    then(answer);
  };
  auto type = isCollect ? http::requestType::Cached : http::requestType::Regular;
  HttpProvider::PostData<Answer>(endpoint, nullptr, type)->onResult({this, take})->Send();
}

void SquadsCoreManager::RequestSquadsChallengesData(Action<const Challenges&> onAnswer) {
  Action<std::shared_ptr<SquadChallengesData>> tell;
  // Without a listener tell stays empty, and Ask then drops the request if the same one is under
  // way.
  if (onAnswer) tell = [onAnswer](Challenges answer) { onAnswer(answer); };
  AskUntilAnswered({this, [=, this](Action<> onFailed) {
                      Ask(SquadsServerApiCommand::GET_SQUAD_CHALLENGES_DATA, false, tell, onFailed);
                    }});
}

// The server pays with its answer. Until then it owes the reward, and each login says so.
void SquadsCoreManager::SendHttpGetSquadsRewards() {
  // Both tests are needed: the routine runs before the request is sent, and the request may
  // outlast the routine.
  if (!_collecting.IsRunning() && !_asking.contains(SquadsServerApiCommand::COLLECT_SQUAD_REWARDS))
    _collecting = Start(this, CollectOnceSeen());
}

Routine SquadsCoreManager::CollectOnceSeen() {
  // Held as a local, so it lasts until the routine ends or is stopped.
  auto prize = GiftOnItsWay();
  co_await Seconds(2);  // what greets the player is on its way by then
  co_await Until(&MayBringPage);
  AskUntilAnswered({this, [this](Action<> onFailed) {
                      Ask<CollectSquadPointsData>(SquadsServerApiCommand::COLLECT_SQUAD_REWARDS, true, {}, onFailed);
                    }});
  // Keeps the routine, and with it the prize, alive while the answer is awaited. The answer stops
  // it early; otherwise it ends by itself, and a later state may start it anew.
  co_await Seconds(PlayerWaits::TimeLimit);  // unless the answer comes
}

void SquadsCoreManager::SendHttpGetSquadsRanking() {
  // A second tap while the ranking is on its way is ignored, so the page is not opened twice.
  if (_asking.contains(SquadsServerApiCommand::SQUADS_GET_SQUAD_RANKINGS)) return;
  PlayerWaits wait;
  auto open = [=, this](std::shared_ptr<SquadsCompleteRankingData> ranking) {
    // The same wait is shared by both outcomes: once it is over, neither the page nor the refusal
    // appears.
    if (wait.IsOver() || !IsFeatureInStorage()) return;
    LoadObjFromBundleAndOpenAsPopup("Squads_ScorePage_Popup", "SQUADS_SCORE_PAGE_POPUP", ranking,
                                    PopupOpener::Wait::AfterTap);
  };
  auto tell = [wait] {
    if (!wait.IsOver()) UIlogic::TellOfRefusal();
  };
  Ask<SquadsCompleteRankingData>(SquadsServerApiCommand::SQUADS_GET_SQUAD_RANKINGS, false, open, tell);
}

// ---- Answers and pushes

void SquadsCoreManager::OnSquadsGameStateDataResponse(const Record& record) {
  if (!record) return;
  if (record->error && !record->error->empty()) return log::Error(*record->error);
  // Without the package there are no icons or popups to show, so the record is dropped whole and
  // the state stays as it was.
  if (!CheckStorage()) return;

  auto state = std::dynamic_pointer_cast<SquadChallengesData>(record);
  // Comes before the dispatch, so the names and any sprites already loaded are in place when
  // listeners redraw. Records other than a state fall back on the login's client data.
  LoadIcons(state ? state->clientData : LoginData() ? LoginData()->clientData : nullptr);
  if (state) {
    Store(state);
    // New users are not greeted, though their state is stored like any other.
    if (state->isCreatedSquadsChallenges && !GameState::user->isNewUser) GreetOnce(state);
  } else if (auto ranking = std::dynamic_pointer_cast<SquadsCompleteRankingData>(record)) {
    Store(ranking->squadChallenges);
  } else if (std::dynamic_pointer_cast<CollectSquadPointsData>(record)) {
    // Set at once, so that a state written before the payment, which still calls the player
    // eligible, does not start a second collection.
    _hasCollected = true;
    Action<> tell(this, [=, this] {
      auto request = Won(Popup::New())->WithPopupDestroyed([prize = GiftOnItsWay()] {});
      LoadObjFromBundleAndOpenAsPopup("Squads_Results_Popup", "SQUADS_RESULTS_POPUP", record, PopupOpener::Wait::Shown,
                                      request);
    });
    ShowUntilClosed("SQUADS_RESULTS_POPUP", tell);
    // The answer is here, so the routine need not wait out its time limit.
    _collecting.Stop();
  } else if (auto points = std::dynamic_pointer_cast<SquadPointsData>(record)) {
    OnPoints(*points);
  } else if (auto mission = std::dynamic_pointer_cast<objectLogic::ChallengeData>(record)) {
    OnSquadsTaskProgression(*mission);
  }
  RegisterOnceToTickOfEndTimeViewRanks();
}

void SquadsCoreManager::Store(const Challenges& state) {
  // A ranking may come without challenges; the last state is then kept.
  if (!state) return;
  _squadChallengesData = state;
  _endsAt = TimerUtils::EndAfter(state->endTime);
  // The ranks' end is moved only when the event itself is over, which is when endTime has dropped
  // below 1.
  if (state->endTimeViewRanks > 0 && state->endTime < 1) _ranksGoAt = TimerUtils::EndAfter(state->endTimeViewRanks);
  // What was written before the reward was collected may come after it.
  if (!state->isUserEligibleForRewards)
    _hasCollected = false;
  else if (!_hasCollected)
    SendHttpGetSquadsRewards();
  // Listeners run after the new state and end times are stored, so they can query the manager.
  OnSquadsChallengesUpdate(state);
  CreateSideButton();
}

// The server says it for a while, since its first word may get lost.
void SquadsCoreManager::GreetOnce(const Challenges& state) {
  std::pair event(GameState::user->guid, state->endDate.Utc(DateTime::Unmarked::IsUtc));
  // The pair is stored and compared in one step. A repeated push for the same player and end date
  // stops here; another account or a new end date is greeted again.
  if (std::exchange(_greeted, event) == event) return;
  constexpr const char* Name = "SQUADS_EVENT_START_POPUP";
  Action<> greet(this, [=, this] {
    // Checked when the popup is about to open, since the gifts before it may have outlasted the
    // event.
    if (TimeToEnd() > 0) LoadObjFromBundleAndOpenAsPopup("Squads_StartEvent_Popup", Name, state.Pointer());
  });
  ShowUntilClosed(Name, [greet] { OnceGiftsAreOver(greet); });
}

void SquadsCoreManager::OnPoints(const SquadPointsData& points) {
  // Points change a state that is already there; if they come before the first one, they are
  // dropped.
  if (!_squadChallengesData) return;
  // The stored object is changed in place, so whoever shares it sees the new ranks. Listeners get
  // the lighter points event instead of the full update.
  _squadChallengesData->playerRank = points.playerRank;
  _squadChallengesData->squadRank = points.squadRank;
  _squadChallengesData->squadId = points.squadId;
  _squadChallengesData->pointsToNextRank = points.pointsToNextRank;
  OnUpdateSquadPointsData(_squadChallengesData);
}

void SquadsCoreManager::LoadIcons(const Shared<ClientData>& given) {
  // Client data is replaced only by other client data, so a record without it keeps the known
  // squads.
  if (given) squadClientData = given;
  if (!squadClientData) return;
  auto shown = std::exchange(_squadIconsData, {});
  for (auto& name : squadClientData->squadsNames) {
    size_t id = _squadIconsData.size();
    // Sprites are carried over by position, so refreshed names do not make the icons vanish.
    _squadIconsData.push_back({name, id < shown.size() ? shown[id].Sprite : nullptr});
  }
  // Loading is needed only when the list has grown. With four squads before and four now it stops
  // here; the first list finds none shown and goes on.
  if (shown.size() >= _squadIconsData.size()) return;

  auto load = [this](AssetPackagePtr package) {
    // Goes through the list as it is when the package arrives, not as it was when asked for. A
    // missing package ends the loop at once.
    for (int id = 0; package && id < std::ssize(_squadIconsData); ++id) {
      std::string name = id < 4 ? Format("Squad{0}_Dynamic_Icon", id + 1) : Format("{0}_Dynamic_Icon", id);
      _squadIconsData[id].Sprite = package->LoadAssetFromPackage<Sprite>(name);
      if (!_squadIconsData[id].Sprite)
        log::Error("SquadsCoreManager: Couldn't find sprite named " + name + " in AssetBundle!");
    }
  };
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(SquadsPackage, {this, load});
}

void SquadsCoreManager::LoadObjFromBundleAndOpenAsPopup(const char* templateName, const char* popupName,
                                                        const Record& data, PopupOpener::Wait wait,
                                                        const PopupPtr& request) {
  OpenPopupFromPackage(
      {.package = SquadsPackage,
       .templateName = templateName,
       .request = request->WithName(popupName)
                      ->WithNotification(PopupShowNotification::All)
                      ->WithData(data)
                      ->WithBundleType(SquadsPackage),
       .wait = wait,
       .ifOpen = PopupOpener::IfOpen::Again,
       .failureTexts = {Format("SquadsCoreManager: Couldn't load prefab named {0} from AssetBundle!", templateName)}});
}

void SquadsCoreManager::CreateSideButton() {
  auto& bar = SideButtonsManager::Instance;
  // Runs for each stored state, so an existing button is left as it is. Without a button bar, a
  // later state tries again.
  if (!bar || bar->CheckForButton(SideButtonType::Squads)) return;
  if (auto button = bar->CreateSquadsButton()) button->Get<SquadsSideButton>()->SetButton(this);
}

void SquadsCoreManager::RegisterOnceToTickOfEndTimeViewRanks() {
  // A date already past gets no job, so OnEndTimeViewRanks is not raised again by later records.
  if (Clock::Utc() >= _ranksGoAt) return;
  _endTimeViewRanksJob.Kill();  // the date may have moved
  _endTimeViewRanksJob = OnDate(_ranksGoAt, this, [this] { OnEndTimeViewRanks(); });
}

// ---- The event

bool SquadsCoreManager::IsActive() const {
  // Compares the event's end date with the clock, unlike TimeToEnd, which runs from the span the
  // last state gave.
  return _squadChallengesData && _squadChallengesData->endDate.Utc(DateTime::Unmarked::IsUtc) > Clock::Utc();
}

std::int64_t SquadsCoreManager::TimeToStart() const {
  return MillisecondsUntil(_startsAt);
}

std::int64_t SquadsCoreManager::TimeToEnd() const {
  return MillisecondsUntil(_endsAt);
}

SpritePtr SquadsCoreManager::GetSquadSpriteById(int id) const {
  // Null for an unknown id and also while the sprite has not been loaded, so callers must expect
  // it.
  return id >= 0 && id < std::ssize(_squadIconsData) ? _squadIconsData[id].Sprite : nullptr;
}

std::string SquadsCoreManager::GetSquadNameById(int id) const {
  return id >= 0 && id < std::ssize(_squadIconsData) ? Capitals(_squadIconsData[id].SquadName) : "";
}

bool SquadsCoreManager::IsSquadIsLocalUserSquad(const SquadsRankingData& squad) const {
  // An own squad without a ranking does not count, so a match has at least one player in it.
  return _squadChallengesData && squad.squadId == _squadChallengesData->squadId && !squad.ranking.empty();
}

const SquadsRankingData* SquadsCoreManager::GetLocalUserSquad(const std::vector<SquadsRankingData>& squads) const {
  auto own = std::ranges::find_if(squads, [this](auto& squad) { return IsSquadIsLocalUserSquad(squad); });
  // Points into the caller's vector, so it holds only as long as that vector lives unchanged. The
  // same goes for GetLocalUserData.
  return own == squads.end() ? nullptr : &*own;
}

const SquadsPlayerRankingData* SquadsCoreManager::GetLocalUserData(const SquadsCompleteRankingData& ranking) const {
  if (auto* squad = GetLocalUserSquad(ranking.squadRanking))
    for (auto& player : squad->ranking)
      if (player.isCurrentPlayer == true) return &player;
  return nullptr;
}

// ---- For its screens

void SquadsCoreManager::SetPrizesActiveUiByData(const Prizes& prizes, const Ref<Object>& plus,
                                                const Ref<Object>& container) const {
  for (auto& prize : prizes) {
    if (!prize) {
      log::Error("SquadsCoreManager: Prize is NULL !!!");
      continue;
    }
    // The empty text makes SquadPrize::Init hide the amount, leaving the picture alone. The copies
    // are added to whatever the container already holds.
    Object::Copy(_prizeTemplate, container)->Init(AvailablePrizesUtils::GetAvailablePrizeSprite(prize), "");
    // Shown only once a real prize has been added; with an empty list or only nulls it keeps its
    // state.
    if (plus) plus->SetActive(true);
  }
}

void SquadsCoreManager::SetThemeSound(Component& screen) {
  auto play = [&screen](AssetPackagePtr package) {
    // A missing package and a missing clip end the same way: an error with the screen's class name
    // and no change of music.
    if (auto theme = package ? package->LoadAssetFromPackage<SoundClip>(SQUADS_THEME_CLIP) : nullptr)
      return VoraSoundManager::Instance->PlayMusicClip(theme, screen.GetObject());
    log::Error(ClassNameOf(screen) + ": Couldn't load squads theme audio clip named 'SquadsTheme' from AssetBundle!");
  };
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(SquadsPackage, {&screen, play});
}

}  // namespace Features::Squads::General
