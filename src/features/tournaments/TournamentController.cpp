/*
 * Runs the tournament panel beside the reels. Standings come from the first answer and then from
 * socket pushes; each is stored, restarts the wait before the next request and is applied unless
 * it follows the last one too closely. Applying sets the countdown and starts a routine that
 * redraws the lists once the reels stand still. Changes in the local player's place, the last two
 * minutes and the end are shown on the TV. Spins also drive it: they apply an answer that was held
 * back and may open the panel for a while.
 */
#include "features/tournaments/TournamentController.h"

#include "core/Counted.h"
#include "core/NumberText.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"
#include "features/tournaments/RequestTournamentUpdateCommand.h"
#include "features/tournaments/TournamentLooks.h"
#include "network/Neighbours.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/analytics/ClientEventsHandler.h"
#include "player/analytics/GameEvents.h"
#include "player/buttons/SideButtonsManager.h"
#include "player/prizes/TournamentPrizeRow.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotEvents.h"
#include "ui/AfterSeen.h"
#include "ui/Utils.h"

namespace UIlogic {

REGISTER_COMPONENT(TournamentController);

namespace {

using enum TournamentTvStates;
using objectLogic::TournamentResponse;

// In seconds.
constexpr double CHECK_FOR_TOURNAMENT_INTERVAL = 15, CHECK_FOR_ACTIVE_TOURNAMENT_INTERVAL = 40;
// The first holds back answers that come too fast; the second is how long the player's final
// result stays before the end message.
constexpr double MIN_TIME_BETWEEN_REFRESHES = 5, FinalRankDisplayTime = 6.5;
constexpr int PANEL_DISPLAY_TIME = 7;

constexpr int INITIAL_NUMBER_OF_SPINS_FOR_TOURNAMENT_POP = 10;

// An animator trigger and a sound; an empty sound means silence.
struct TvShow {
  std::string trigger, sound;
};

TvShow ShowOf(TournamentTvStates state) {
  static const std::map<TournamentTvStates, TvShow> shows{
      {TWO_MINS_LEFT, {"2Minutes", "countdown_sound_1"}},
      {ONE_MINS_LEFT, {"1Minute", "countdown_end_sound"}},
      {PLAYER_INCREASED_RANK, {"GoingUp"}},
      {PLAYER_DECREASED_RANK, {"RankDown"}},
      {PLAYER_GOT_IN_THE_MONEY_ZONE, {"MoneyZone", "gift_store_sound"}},
      {PLAYER_IS_GETTING_CLOSE_TO_MONEY_ZONE, {"AlmostThere", "magic_click"}},
      {PLAYER_IN_FIRST_PLACE, {"YouAre1", "like"}},
      {PLAYER_IS_IN_PLACES_TWO_TO_FIVE, {"Almost1", "magic_click"}},
      {PRIZE_POOL, {"PrizePool"}},
      {USER_DATA, {"UserData"}}};
  // at() throws for a state that has no entry, so a new state needs one in the map.
  auto show = shows.at(state);
  // This state has several animations: a draw of 2 gives "GoingUp2". The change is made on a copy,
  // not in the shared map.
  if (state == PLAYER_INCREASED_RANK) show.trigger += ToText(Random::Int(1, 3));
  return show;
}

}  // namespace

void TournamentController::OnCreated() {
  Instance = this;
  _animator = Get<Animator>();
  tvAnimator = TvObject->Get<Animator>();
  // Spins are listened to from creation on, but they do nothing until a local player is known.
  SlotEvents::OnSpinDone.Add(this, &TournamentController::CheckAndShowTournamentPanelOnProgress);
}

void TournamentController::InitializeTournament(const std::shared_ptr<convertableObjects>& answer) {
  // Subscribed before the wait in Begin, so a push that arrives meanwhile is not lost.
  socketProvidor::socketDelegate(socketDelegateEnum::GET_SLOTS_TOURNAMENT_DATA)
      .Add(this, &TournamentController::IO_getTournamentData);
  PrizesButton->OnPress.AddOnly(this, &TournamentController::TogglePrizesPanel);
  _isTournamentPanelOpen = !SideButtonsManager::Instance->IsStripShown();  // another panel may have the place
  Start(this, Begin(std::dynamic_pointer_cast<TournamentResponse>(answer)));
}

// ---- Answers

// By then the side button listens.
Routine TournamentController::Begin(Answer first) {
  co_await Until([] { return bool(Slot::instance); });
  // A push that came during the wait is newer than the first answer, which is then dropped.
  if (!_lastTournamentResponse) HandleTournamentData(first);
}

void TournamentController::IO_getTournamentData(std::shared_ptr<convertableObjects> answer,
                                                std::shared_ptr<objectLogic::SocketAPIerror> error) {
  // An error leaves the last standings and the running wait as they are.
  if (error) return log::logSocketAPIerror(httpAPICommand::JOIN_SLOTS_TOURNAMENT, error->ToString(), {}, {});
  if (auto tournament = std::dynamic_pointer_cast<TournamentResponse>(answer)) HandleTournamentData(tournament);
}

void TournamentController::HandleTournamentData(const Answer& answer) try {
  _lastTournamentResponse = answer;
  // After the answer is stored, since the wait depends on whether its tournament is active, and
  // before it is applied, so that a failure while drawing doesn't stop the asking.
  AskAgainLater();
  ApplyTournamentData();
} catch (const std::exception& failure) {
  log::Error("Failed to handle tournament data onto UI {0}", ExceptionText(failure));
}

// While the server keeps pushing, it is never asked.
void TournamentController::AskAgainLater() {
  // Each answer starts the wait anew.
  _tournamentUpdateRoutine.Kill();
  // 15 seconds while a tournament is active, 40 while none is.
  double wait = IsTournamentActive() ? CHECK_FOR_TOURNAMENT_INTERVAL : CHECK_FOR_ACTIVE_TOURNAMENT_INTERVAL;
  _tournamentUpdateRoutine =
      Every({.every = wait, .first = wait}, this, &RequestTournamentUpdateCommand::ForOpenMachine);
}

void TournamentController::ApplyTournamentData() {
  double now = Clock::Steady();
  // A skipped answer stays stored. With answers at 0 and 3 seconds the second is held back, and a
  // spin at 6 seconds applies it if the panel is closed.
  if (_lastRefreshDate && now - *_lastRefreshDate < MIN_TIME_BETWEEN_REFRESHES) return;
  // Compares pointers: the same answer is not drawn twice, which matters because spins call this
  // too.
  if (_lastTournamentResponse == _lastUpdatedTournamentResponse) return;
  _lastUpdatedTournamentResponse = _lastTournamentResponse;
  _lastRefreshDate = now;
  if (!IsTournamentActive()) return endTheTournament();

  auto& answer = *_lastTournamentResponse;
  _localPlayer = TournamentRules::FindLocalPlayer(answer, TournamentLooks::OwnId());
  // The answer may have waited, so its age is taken off: 600000 - 150000 - 3000 leaves 447000
  // milliseconds. The clock counts seconds, hence the 1000.
  setTimer(answer.duration - answer.elapsedTime - std::llround((now - answer.arrivedAt) * 1000));
  // An earlier refresh may still be waiting for the reels and would write older standings over
  // these.
  _refresh.Stop();
  _refresh = Start(this, Refresh());
}

// ---- The lists

Routine TournamentController::Refresh() {
  // A copy of the pointer, so the routine keeps one answer alive and unchanged across its waits.
  auto answer = _lastUpdatedTournamentResponse;
  if (neighbours::areReelsTurning()) co_await Until([] { return !neighbours::areReelsTurning(); });
  float turnOfRows = 0;
  // The rows start turning together and the last one's time is used for the wait; without rows it
  // is 0.
  for (auto& row : _tournamentPlayers) turnOfRows = row->ActivateRefreshAnimation();
  co_await Seconds(turnOfRows);

  TotalPrizePool->Set(Utils::ToNumberFormatted(answer->prize, 2));
  TotalPlayersText->Set(Utils::Counted(answer->activePlayerLength, "Player"));
  setPrizes(*answer);
  setPlayers(*answer);
  // Comes last because it looks for the local player's row, which setPlayers has just filled.
  SnapScrollToPlayer();
}

void TournamentController::setPrizes(const TournamentResponse& answer) {
  // Rows are added when short and never removed: with five rows and three prizes the last two are
  // reset and kept for later.
  while (prizeRowList.size() < answer.prizes.size())
    prizeRowList.push_back(Object::Copy(TournamentPrizeRowTemplate, PrizesRowsContainer)->Get<TournamentPrizeRow>());
  for (size_t i = 0; i < prizeRowList.size(); ++i)
    i < answer.prizes.size() ? prizeRowList[i]->Init(answer.prizes[i]) : prizeRowList[i]->Reset();
  checkPrizeCategoryForPlayer();
}

void TournamentController::checkPrizeCategoryForPlayer() {
  int rank = GetLocalPlayerRank();
  Ref<TournamentPrizeRow> own;
  for (auto& row : prizeRowList) {
    row->TogglePanelSprite(false);
    // Picks the narrowest range that still holds the rank. With ranges ending at 1, 3 and 10, rank
    // 2 lights the row ending at 3; a rank of 0 or below lights none.
    if (rank > 0 && row->GetRankEnd() >= rank && (!own || row->GetRankEnd() < own->GetRankEnd())) own = row;
  }
  if (own) own->TogglePanelSprite(true);
}

void TournamentController::setPlayers(const TournamentResponse& answer) try {
  auto entries = TournamentRules::GetPlayerList(answer, TournamentLooks::OwnId());
  while (_tournamentPlayers.size() < entries.size())
    _tournamentPlayers.push_back(
        Object::Copy(_tournamentPlayerTemplate, _scrollRect->content)->Get<::TournamentPlayer>());
  for (size_t i = 0; i < _tournamentPlayers.size(); ++i)
    i < entries.size() ? _tournamentPlayers[i]->SetPlayer(entries[i], answer.isWildTournament)
                       : _tournamentPlayers[i]->resetPlayer();

  // Swapped before the early return, so the next comparison always starts from the standings shown
  // last.
  auto before = std::exchange(_shownLocalPlayer, _localPlayer);
  // The flag is set whatever the other tests say. The first list has nothing to be compared with,
  // so the TV stays quiet.
  if (!std::exchange(_alreadySetPlayersOnce, true) || !_localPlayer || _isEnded) return;
  // Relies on the prizes being in rank order; -1 stands for no paid rank.
  int lastPaidRank = answer.prizes.empty() ? -1 : answer.prizes.back().rankEnd;
  for (auto state : _commentator.checkForTvAnimationLogic(before, *_localPlayer, lastPaidRank))
    updateTvAnimationsState(state);
} catch (const std::exception& failure) {
  log::Error("Error on TournamentController > setPlayers(), ex: {0}", failure.what());
}

void TournamentController::SnapScrollToPlayer() {
  auto row = std::ranges::find_if(_tournamentPlayers, [](auto& each) { return each->IsLocalUser(); });
  if (row == _tournamentPlayers.end()) return;
  // Rows may have just been added or filled; their positions are read below and have to be up to
  // date.
  Layout::ArrangeAll();
  float room = _scrollRect->Room().y;
  // The list fits its window, and the division below would have no meaning.
  if (room <= 0) return;
  float rowFromTop = _scrollRect->content->place.LocalBox().max.y - (*row)->GetPlace().LocalPosition().y;
  // Puts the row in the middle of the window as far as the ends allow. A row 900 down, a window
  // 400 high and a room of 1000 give 700, so the position is 0.3, where 1 is the top. A row 100
  // down gives -100, clamped to 0.
  float scrolled = std::clamp(rowFromTop - _scrollRect->GetPlace().Height() / 2, 0.f, room);
  _scrollRect->SetVertical(1 - scrolled / room);
  // Ends leftover scrolling, which would carry the list away from the row.
  _scrollRect->Stop();
}

void TournamentController::TogglePrizesPanel() {
  _isPrizesOpen = !_isPrizesOpen;
  PrizesContainer->SetActive(_isPrizesOpen);
  RankContainer->SetActive(!_isPrizesOpen);
  _animator->SetTrigger("Switch");
  NamePrizesButton(*PrizesButton, _isPrizesOpen);
  if (!_isPrizesOpen) return SnapScrollToPlayer();
  if (_localPlayer) ClientEventsHandler::SendEvent(TournamentEvents::PrizesClickEvent);
  checkPrizeCategoryForPlayer();
}

// ---- The countdown and the TV

void TournamentController::setTimer(std::int64_t remaining) {
  OnTournamentStarted(remaining);
  if (remaining < 1) return endTheTournament();
  // A running timer is corrected; a new one is made only when there is none to update.
  if (!TimerUtils::UpdateTimer(_timerGuid, remaining))
    _timerGuid = TimerUtils::SetTimer({.timerName = "Tournament timer",
                                       .timerType = TimerUtils::SHORT,
                                       .timeLeftInterval = remaining,
                                       .text = TimerText,
                                       .onTimerEnded = {this, &TournamentController::endTheTournament},
                                       .onTimerTick = {this, &TournamentController::checkTimer}});
  // The trigger is sent only when an end was shown before.
  if (std::exchange(_isEnded, false)) _animator->SetTrigger("Reset");
  // An end message still waiting from the last tournament would otherwise cover this one.
  _endMessage.Kill();
  toggleEndMessage(false);
  updateTvAnimationsState(PRIZE_POOL);
}

void TournamentController::checkTimer(TimeSpan left) {
  if (left >= std::chrono::minutes(2)) _twoMinsLeft = _oneMinsLeft = false;  // the next tournament is warned of anew
  // No warning before the first list of players has been shown.
  if (!_alreadySetPlayersOnce || left >= std::chrono::minutes(2)) return;
  bool wasWarned = std::exchange(_twoMinsLeft, true);
  // With 90 seconds left at the first tick the two-minute warning comes, then later the one-minute
  // one. With 50 seconds left only the latter comes, because the two-minute flag is already set
  // above.
  if (left < std::chrono::minutes(1)) {
    if (!std::exchange(_oneMinsLeft, true)) updateTvAnimationsState(ONE_MINS_LEFT);
  } else if (!wasWarned) {
    updateTvAnimationsState(TWO_MINS_LEFT);
  }
}

void TournamentController::endTheTournament() {
  // Clearing the id as well lets the next tournament make a timer of its own.
  if (_timerGuid) TimerUtils::RemoveTimer(std::exchange(_timerGuid, {}));
  TimerText->Set("Ended");
  // Reached from the timer, from an answer with no time left and from an inactive one; the flag
  // lets the farewell play once.
  if (!std::exchange(_isEnded, true)) {
    // The last standings may have come too soon after those before to be shown yet.
    if (IsTournamentActive())
      _localPlayer = TournamentRules::FindLocalPlayer(*_lastTournamentResponse, TournamentLooks::OwnId());
    _animator->SetTrigger("Ended");
    bool hasPoints = TournamentRules::HasPoints(_localPlayer);
    if (hasPoints) updateTvAnimationsState(USER_DATA);
    // A player with points sees the result for 6.5 seconds first; for others the delay is 0.
    _endMessage = After(hasPoints ? FinalRankDisplayTime : 0, this, [this] { toggleEndMessage(true); });
  }
  OnTournamentEnded();
}

void TournamentController::toggleEndMessage(bool isShown) {
  TvObject->SetActive(!isShown);
  EndMessageObject->SetActive(isShown);
}

void TournamentController::updateTvAnimationsState(TournamentTvStates state) {
  if (state == USER_DATA && _localPlayer) {
    // Without a rank and without points there is no result to show, so the prize pool takes its
    // place.
    if (_localPlayer->rank <= 0 && _localPlayer->score <= 0) state = PRIZE_POOL;
    UserPointsText->Set(ToText(_localPlayer->score, "N0"));
    UserRankText->Set("# <size=125%>" + ToText(_localPlayer->rank));
  }
  auto show = ShowOf(state);
  if (!show.sound.empty()) Utils::PlaySound("Sounds/" + show.sound, "Sounds/" + show.sound);
  // The sound above plays on each call, but the animation is triggered only when the state differs
  // from the last one.
  if (std::exchange(_lastTvState, state) != state) tvAnimator->SetTrigger(show.trigger);
}

// ---- Opening

void TournamentController::SetTournamentOpenFlag(bool isOpen) {
  if (!isOpen) _autoClose.Kill();  // the next time it is the player who opens it
  // Goes on only when a closed panel opens; a repeated call changes nothing.
  if (std::exchange(_isTournamentPanelOpen, isOpen) || !isOpen) return;
  checkPrizeCategoryForPlayer();
  SnapScrollToPlayer();
}

void TournamentController::CheckAndShowTournamentPanelOnProgress(std::int64_t, std::int64_t) try {
  // Spins made while the panel is open or no local player is known are not counted.
  if (_isTournamentPanelOpen || !_localPlayer) return;
  int rank = _localPlayer->rank;
  // The counter equals 10 just once, so this reason opens the panel a single time. On that spin
  // the right side isn't evaluated and the previous rank stays, so the move is judged on the next
  // counted spin.
  if (++_spinCounter == INITIAL_NUMBER_OF_SPINS_FOR_TOURNAMENT_POP ||
      TournamentRules::IsLargeMove(std::exchange(_prevLocalPlayerRank, rank), rank))
    AutoShowTournamentPanel();
  // Gives an answer held back by the minimum interval its chance.
  ApplyTournamentData();
} catch (const std::exception& failure) {
  log::Error("Error on TournamentController > CheckAndShowTournamentPanelOnProgress(), ex: {0}", failure.what());
}

void TournamentController::AutoShowTournamentPanel() {
  auto bar = SideButtonsManager::Instance;
  if (!bar || !IsTournamentActive()) return;
  // The panel should open on the ranks, not on the prizes left open last time.
  if (_isPrizesOpen) TogglePrizesPanel();
  bar->OpenTournamentPanel();
  // SetTournamentOpenFlag(false) kills this wait, so it can't close a panel the player opened
  // later.
  AfterSeen(PANEL_DISPLAY_TIME, _autoClose, this, [this, bar] {
    bool isStillShown = Get<FadeGroup>()->takesTouches;  // else the place may be another panel's by now
    if (isStillShown) bar->OnClosePanelClicked(GetObject());
  });
}

}  // namespace UIlogic
