/*
 * Shows the group as rows under one parent, with the fire divider among them, so that a row's
 * index against the divider's tells who is in danger. While the game is pending, a routine adds
 * blank rows each second; the start replaces them with real ones and subscribes to the events.
 * From then on player events reorder and refresh the rows, and circle events move the divider and
 * run the fire. Rows have to be made before UpdatePlayers, which only looks them up.
 */
#include "features/survivor/TournamentRoyalPanel.h"

#include "core/Counted.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "network/Neighbours.h"
#include "network/SocketAnswers.h"

namespace Vora::TournamentRoyal {
namespace {

using Self = TournamentRoyalPanel;
using enum TournamentRoyalActiveState;

constexpr float Leeway = 1;  // a row that lies just where its copy does is in the list

bool IsPending() {
  return Model().Status && Model().Status->IsPending();
}

float HeightOf(const Ref<TournamentRoyalPlayerView>& row) {
  return row->GetPlace().WorldBox().Center().y;
}

}  // namespace

REGISTER_COMPONENT(TournamentRoyalPanel);

void TournamentRoyalPanel::OnStart() {
  if (!Model().Status) return;
  _myPlayerStickyTop->IsPlayer = _myPlayerStickyBottom->IsPlayer = true;
  if (!IsPending()) return StartTournament();
  Events().TournamentStarted.AddListener({this, &Self::OnTournamentStarted});
  Start(this, CapacityLabelUpdateRoutine());
  _tv->SetCountdown();
}

void TournamentRoyalPanel::OnFrame() {
  _myPlayerStickyTop->SetVisibility(IsAboveList());
  _myPlayerStickyBottom->SetVisibility(IsBelowList());
}

// Heights grow upwards: with the top copy's centre at 500, the own row counts as above once its
// centre passes 501. Without an own row both tests are false.
bool TournamentRoyalPanel::IsAboveList() const {
  return _myPlayerView && HeightOf(_myPlayerView) > HeightOf(_myPlayerStickyTop) + Leeway;
}

bool TournamentRoyalPanel::IsBelowList() const {
  return _myPlayerView && HeightOf(_myPlayerView) < HeightOf(_myPlayerStickyBottom) - Leeway;
}

// ---- Making the rows

Routine TournamentRoyalPanel::CapacityLabelUpdateRoutine() {
  // Ends by itself once the status is gone or no longer pending; the blank rows stay until
  // CreateRealPlayers replaces them.
  for (; IsPending(); co_await Seconds(1)) {
    SetPlayerLeftLabel();
    SetPlayersStart();
  }
}

// After a long break it may be the next tournament that starts, and without the player.
void TournamentRoyalPanel::OnTournamentStarted() {
  if (!Model().Status->HasJoined()) return;
  // Removed only for a start the player takes part in. Were it left, the next start would
  // subscribe the panel's listeners a second time.
  Events().TournamentStarted.RemoveListener({this, &Self::OnTournamentStarted});
  StartTournament();
}

void TournamentRoyalPanel::StartTournament() {
  // The rows come first, then the divider by SetFireZone, since UpdatePlayers at the end needs
  // both.
  SetPlayersStart();
  SetPlayerLeftLabel();
  SetFireZone();
  for (auto* event : {&Events().StatusUpdated, &Events().PlayersUpdated})
    event->AddListener({this, &Self::UpdatePlayers});
  for (auto* event : {&Events().CircleStateChanged, &Events().TournamentEnded})
    event->AddListener({this, &Self::SetFireZone});
  UpdatePlayers();
}

void TournamentRoyalPanel::SetPlayersStart() {
  if (Model().Status->IsRunning()) CreateRealPlayers();
  if (IsPending()) CreateFakePlayers(Model().Status->PlayersAmount());
  LayOut(true);
}

void TournamentRoyalPanel::CreateRealPlayers() {
  auto players = Model().PlayersByRank();
  if (players.empty()) return log::Error("No Players in an active tournament");
  for (auto& row : std::exchange(_userViews, {})) row->GetObject().Destroy();
  // The players are sorted by rank, so those beyond the capacity who get no row are the last ones.
  for (const auto& player : players)
    if (std::ssize(_userViews) < Model().Status->MaxPlayers()) AddRow(player);
}

void TournamentRoyalPanel::CreateFakePlayers(int count) {
  // Only ever adds: with 3 rows, a count of 5 makes two more and a count of 2 changes nothing. The
  // first blank row is the player's own.
  while (std::ssize(_userViews) < count)
    AddRow({.guid = _userViews.empty() ? Model().OwnGuid() : "not_resolved", .image = "guest_pic"});
}

void TournamentRoyalPanel::AddRow(const TournamentRoyalPlayer& player) {
  bool isOwn = player.guid == Model().OwnGuid();
  auto row = Object::Copy(isOwn ? _myPlayerPrefab : _userPrefab, _scrollParent);
  row->IsPlayer = isOwn;
  row->Guid = player.guid;
  row->SetSiblingIndex(static_cast<int>(_userViews.size()));
  _userViews.push_back(row);
  if (isOwn) _myPlayerView = row;
  for (auto& each : WithCopies(row)) each->SetPlayer(player);
}

// What scrolls holds the rows and the fire over them.
void TournamentRoyalPanel::LayOut(bool atOnce) {
  atOnce ? _layoutGroup->LayoutImmediate() : _layoutGroup->LayoutAnimate();
  _scrollParent->Parent()->place.SetHeight(_scrollParent->place.Height());
}

// ---- Following the players

TournamentRoyalPanel::Row TournamentRoyalPanel::FindRow(const std::string& guid) const {
  auto found = std::ranges::find_if(_userViews, [&](const Row& row) { return row->Guid == guid; });
  return found == _userViews.end() ? nullptr : *found;
}

std::vector<TournamentRoyalPanel::Row> TournamentRoyalPanel::WithCopies(const Row& row) const {
  // Only the player's own row has copies, at the top and bottom edge. Changing rows through this
  // list keeps all three alike.
  if (!row->IsPlayer) return {row};
  return {row, _myPlayerStickyTop, _myPlayerStickyBottom};
}

bool TournamentRoyalPanel::TellOfTurningReels() const {
  auto me = Model().Me();
  // The model may hold a win whose reels still turn: with 1000 shown and 1500 in the model, an
  // update now would give the result away.
  return neighbours::areReelsTurning() && me && _myPlayerView && me->score > _myPlayerView->ShownScore();
}

void TournamentRoyalPanel::UpdatePlayers() {
  auto players = Model().PlayersByRank();
  if (players.empty() || !Model().Status->HasJoined()) return;
  // The whole update waits, not just the own row. It then reads the model anew, so whatever came
  // in meanwhile is included.
  if (TellOfTurningReels()) return socketAPI::TellOnceReelsStand(Action<>(this, &Self::UpdatePlayers));
  auto leader = FindRow(players.front().guid);
  // Asked before the loop refreshes the leader's row. The first real order is laid out at once,
  // later ones slide.
  bool isFirstOrder = leader && leader->IsZero();
  int line = _fireZoneDivider->GetObject().Index();
  for (const auto& player : players) {
    auto row = FindRow(player.guid);
    if (!row) {
      log::Error("Big Problems, no player found for guid " + player.guid);
      continue;
    }
    // Moving each row last in rank order sorts them, but leaves the divider in front, so its old
    // index is restored afterwards. From A B | C D with the line at 2, the order C A B D gives | C
    // A B D, then C A | B D: the line stays and the players cross it.
    row->GetObject().MoveLast();
    for (auto& each : WithCopies(row)) each->UpdatePlayer(player);
  }
  _fireZoneDivider->SetSiblingIndex(line);
  UpdatePlayerState();
  LayOut(isFirstOrder);
  SetPlayerLeftLabel();
}

void TournamentRoyalPanel::UpdatePlayerState() {
  bool burns = Model().ActiveState() == FireZone;
  int line = _fireZoneDivider->GetObject().Index();
  for (const auto& player : Model().PlayersByRank()) {
    auto row = FindRow(player.guid);
    if (!row) continue;
    // Behind the line means a higher index: in C A | B D the line is at 2, so B at 3 and D at 4
    // are in danger, but only while the fire zone burns.
    for (auto& each : WithCopies(row)) each->SetPlayerState(player.isBurn, burns && row->GetObject().Index() > line);
  }
}

void TournamentRoyalPanel::SetPlayerLeftLabel() {
  _playersLabel->Set(Utils::Counted(Model().Status->PlayersAmount(), "Player") + (IsPending() ? " Joined" : " Left"));
}

// ---- Following the fire

void TournamentRoyalPanel::SetFireZone() {
  auto circle = Model().CurrentCircle();
  auto phase = Model().CurrentPhase();
  auto state = phase.first;
  // The circle's index is part of the phase, so Regular of circle 0 and Regular of circle 1 count
  // as a change, while a repeated event does nothing.
  if (std::exchange(_shownPhase, phase) == phase) return;
  _fireZoneDivider->SetSiblingIndex();  // the players see all through the circle whom they have to beat
  LayOut(false);

  if (state == Regular) _tv->SetIdleState();
  if (state == FireWarning) {
    _fireZoneDivider->ShowFireZone();
    // The circle is set here and in the fire zone, since those states exist only while a circle
    // runs.
    _tv->SetFireZoneDelay(circle->CircleStartFireZoneDate - Clock::Utc());
  } else if (state == FireZone) {
    _fireZoneDivider->SetFireZoneAsActive();
    _tv->SetFireZoneCountdown(circle->CircleEndDate - Clock::Utc());
    // Two routines at once would both set the fire's height. The circle is passed by value, as a
    // new status may replace the circles while the fire climbs.
    _topFireRoutine.Stop();
    _topFireRoutine = Start(this, TopFireIncreaseRoutine(*circle));
  } else {
    // Reached by Regular as well as None.
    _fireZoneDivider->EndFireZone();
  }
  _bottomFirezoneFire->SetActive(state == FireZone);
  _topFirezoneFire->SetActive(state == FireZone);
  // Comes after the divider has moved, because the danger is read from its index.
  UpdatePlayerState();
}

// From those who are burnt already up to the line.
Routine TournamentRoyalPanel::TopFireIncreaseRoutine(TournamentRoyalCircle circle) {
  // Without a row there is no height to measure by, and a burning_time of 0 would divide by zero
  // below.
  if (_userViews.empty() || circle.burning_time <= 0) co_return;
  float row = _userViews.front()->GetPlace().Height();
  Place& fire = _topFireRect->place;
  // With rows 80 high, 10 burnt after this circle and burn_ranks 5, the fire starts at 80 * (10 -
  // 5) = 400, above those burnt earlier.
  fire.SetAnchoredPosition(
      {fire.AnchoredPosition().x, row * static_cast<float>(circle.PlayersBurntAfterThisCircle - circle.burn_ranks)});
  for (; Clock::Utc() < circle.CircleEndDate; co_await NextFrame()) {
    std::chrono::duration<float> left = circle.CircleEndDate - Clock::Utc();
    // Taken from the clock, not added up by frame, so a panel opened late shows the right height.
    // With 15 of 30 seconds left, rows of 80 and burn_ranks 5, that is 0.5 * 80 * 5 = 200.
    fire.SetHeight((1 - left.count() / circle.burning_time) * row * static_cast<float>(circle.burn_ranks));
  }
}

}  // namespace Vora::TournamentRoyal
