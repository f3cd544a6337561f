/*
 * Decides what a pop-up must wait for, from who asked for it and what goes on at that moment.
 * Notes on requests sit in one map: setters write through Change, questions read through ClaimOf.
 * Moment::Now takes a snapshot, and TurnOf weighs it against the asker. A tap counts only while
 * its Visit lasts, so the same request may get another answer later.
 */
#include "ui/PopupTurns.h"

#include "core/ComesByItself.h"
#include "engine/motion/Job.h"
#include "engine/widgets/StayPressed.h"
#include "records/PlayState.h"
#include "records/ShownScene.h"
#include "ui/AutoSpin.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

// What is known of a request.
struct Claim {
  Asker asker = Asker::Game;
  Visit askedHere;
  bool isPassing = false, staysInTheWay = false, isUrgent = false, isWon = false;
  std::weak_ptr<Popup> after;  // a page to which the player has gone meanwhile
};
// Weak keys keep no pop-up alive. They are ordered by owner, so an entry keeps its place in the
// map even after its pop-up has gone.
std::map<std::weak_ptr<Popup>, Claim, std::owner_less<>> claims;

std::vector<std::weak_ptr<Popup>> awaited;
bool isMakingWay = false;
Job tappedOneComes;  // it may have to be asked for first

// A pop-up without a claim reads as a plain Game request, and asking adds nothing to the map.
const Claim& ClaimOf(const PopupPtr& popup) {
  static const Claim none;
  auto found = claims.find(popup);
  return found == claims.end() ? none : found->second;
}

Claim& Change(const PopupPtr& popup) {
  std::erase_if(claims, [](auto& each) { return each.first.expired(); });
  return claims[popup];
}

// Sets itself again for as long as the player waits. While it is pending, Moment::Now reports
// doesPlayerWait, which bridges the gap before the waiting itself begins.
void LetTappedOneCome() {
  tappedOneComes = After(1, nullptr, [] {
    if (neighbours::doesPlayerWait()) LetTappedOneCome();
  });
}

}  // namespace

// ---- The table

Moment Moment::Now() {
  return {.isPageUp = bool(PopupManager::currentShownPopup),
          .doesPlayerWait = neighbours::doesPlayerWait() || tappedOneComes.IsPending(),
          .isSpinOn = neighbours::isSpinOn() && !SpinMakesRoom::Holds(),
          .hadPageLately = HadPageLately(),
          .isFeatureOn = neighbours::isBonusOn(),
          .isTournamentOn = PlayState::isInSurvivorSlot,
          .isOnTheWay = neighbours::isOnTheWay()};
}

// The longest wait is tested first, so the first match wins: a Game request during both a
// tournament and a spin gets AfterTournament, not AfterSpin. A Player request passes over the spin
// and gets AfterPage if a page is up, else Now.
Turn TurnOf(Asker asker, const Moment& moment) {
  if (asker == Asker::Game && moment.isTournamentOn) return Turn::AfterTournament;
  if (asker == Asker::Game && moment.isFeatureOn) return Turn::AfterFeature;
  if (asker == Asker::Game && moment.hadPageLately) return Turn::AfterMoreSpins;
  if (moment.isOnTheWay || (asker != Asker::Player && moment.isSpinOn)) return Turn::AfterSpin;
  if (asker != Asker::Player && moment.doesPlayerWait) return Turn::AfterWait;
  return moment.isPageUp ? Turn::AfterPage : Turn::Now;
}

Turn TurnOf(const PopupPtr& popup, const Moment& moment) {
  Moment itsMoment = moment;
  // Only the pause after a recent page is waived: in free spins an urgent Game request still gets
  // AfterFeature.
  if (ClaimOf(popup).isUrgent) itsMoment.hadPageLately = false;
  return TurnOf(AskerOf(popup), itsMoment);
}

bool MayComeOverPage(const PopupPtr& popup) {
  Moment now = Moment::Now();
  return !now.isOnTheWay && (!now.doesPlayerWait || IsTappedFor(popup)) && !IsUp(ClaimOf(popup).after);
}

bool IsMachineShowing() {
  auto& shown = PopupManager::currentShownPopup;
  return neighbours::isSpinOn() || neighbours::isBonusOn() ||
         (shown && shown->PopupManagerType == PopupManagerType::Slots);
}

// ---- Who has asked

void SetAsker(const PopupPtr& popup, Asker asker) {
  auto& claim = Change(popup);
  claim.asker = asker;
  // A new Visit starts with each call, so a repeated tap counts from where the player is now.
  claim.askedHere = {};
}

Asker AskerOf(const PopupPtr& popup) {
  auto asker = ClaimOf(popup).asker;
  // A lapsed tap falls back to Game, and so waits for features and tournaments again.
  return asker == Asker::Player && !IsTappedFor(popup) ? Asker::Game : asker;
}

bool IsTappedFor(const PopupPtr& popup) {
  auto& claim = ClaimOf(popup);
  return claim.asker == Asker::Player && !claim.askedHere.IsOver();
}

// While nobody knows yet what the player waits for, it may be this one.
bool IsAskedFor(const PopupPtr& popup) {
  if (IsCalledByPress()) return true;
  // Gone entries must be dropped first: one left behind would keep the list from being empty, and
  // no pop-up would then pass as possibly awaited.
  std::erase_if(awaited, [](auto& each) { return each.expired(); });
  bool isAwaited = awaited.empty() || std::ranges::any_of(awaited, [&](auto& each) { return each.lock() == popup; });
  return isAwaited && neighbours::doesPlayerWait() && !ComesByItself::Holds();
}

PopupPtr Won(PopupPtr popup) {
  Change(popup).isWon = true;
  return popup;
}

bool IsWon(const PopupPtr& popup) {
  return ClaimOf(popup).isWon;
}

PopupPtr Urgent(PopupPtr popup) {
  Change(popup).isUrgent = true;
  return popup;
}

void Await(const PopupPtr& popup) {
  awaited.push_back(popup);
}

void StopAwaiting(const PopupPtr& popup) {
  std::erase_if(awaited, [&](auto& each) { return each.lock() == popup; });
}

void ComeBefore(const std::vector<PopupPtr>& waiting, const PopupPtr& page) {
  if (!IsTappedFor(page)) return;
  for (auto& popup : waiting)
    if (auto& after = Change(popup).after; !IsUp(after)) after = page;
}

bool IsUp(const std::weak_ptr<Popup>& request) {
  auto popup = request.lock();
  return popup && popup->script && !popup->script->IsDestroyed();
}

bool IsUpOrComing(const std::string& name, bool isTappedFor) {
  if (PopupManager::CheckForPopupCountByName(name) == 0) return false;
  auto& queue = PopupManager::PopupQueue();
  auto waiting = std::ranges::find_if(queue, [&](auto& each) { return each->PopupName == name; });
  if (!isTappedFor || waiting == queue.end() || PopupManager::IsPopupDisplaying(name)) return true;
  // Holds its own pointer, since the iterator points into the queue from which the pop-up is now
  // removed.
  PopupPtr popup = *waiting;
  PopupManager::RemoveFromQueues(popup);
  PopupManager::AddAndShowNextPopup(popup);
  return true;
}

// ---- What closes

PopupPtr Passing(PopupPtr popup) {
  Change(popup).isPassing = true;
  return popup;
}

void KeepFromPassing(const PopupPtr& popup) {
  Change(popup).isPassing = false;
}

bool IsPassing(const PopupPtr& popup) {
  return ClaimOf(popup).isPassing;
}

void KeepInTheWay(const PopupPtr& popup) {
  Change(popup).staysInTheWay = true;
}

bool StaysInTheWay(const PopupPtr& popup) {
  return ClaimOf(popup).staysInTheWay;
}

void MakeWayForTapped() {
  // Comes before the clearing, so that whoever asks for a turn meanwhile already finds the player
  // waiting.
  LetTappedOneCome();
  isMakingWay = true;
  PopupManager::removeAllPopupAndCloseCurrent();
  isMakingWay = false;
}

bool IsMakingWay() {
  return isMakingWay;
}
