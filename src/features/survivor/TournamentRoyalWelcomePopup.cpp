/*
 * Runs the tournament's welcome pop-up and the shorter reminder. initPopup connects buttons and
 * events, writes rules and prizes from the model's status, and then lets ShowFirstView choose a
 * view through an animator trigger or close at once. One repeating job keeps the seat count fresh,
 * and a second one serves whichever countdown the current view needs. Presses and tournament
 * events later switch the view, sign the player up or close the pop-up. Handlers read the status
 * anew each time, since it may change or vanish while the pop-up is open.
 */
#include "features/survivor/TournamentRoyalWelcomePopup.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/survivor/SurvivorDesign.h"
#include "features/survivor/TournamentRoyalService.h"
#include "slots/engine/SlotEvents.h"
#include "sound/VoraSoundManager.h"

namespace Vora::TournamentRoyal {
namespace {

using Self = TournamentRoyalWelcomePopup;

// The model forgets its status when the machine is left, which may be while the pop-up is still there.
const TournamentRoyalStatus& Status() {
  // Static, so the returned reference outlives the call. Callers read default values from it and
  // need no null check.
  static const TournamentRoyalStatus none;
  return Model().Status ? *Model().Status : none;
}

}  // namespace

// ---- One rank's prizes

REGISTER_COMPONENT(TournamentRoyalPrizeItem);

// The index counts from zero, so who holds a rank passes rank - 1: index 2 is titled as rank 3.
void TournamentRoyalPrizeItem::SetTitle(int index) {
  _title->Set(Format("{0}{1}", index + 1, Utils::GetOnlyRankText(index + 1, 100)));
}

void TournamentRoyalPrizeItem::SetupPrize(AvailablePrizesUtils::Prizes gifts) {
  GetObject().SetActive(!gifts.empty());
  // The order counts. The check before this still sees the coins, so an item with coins alone
  // stays visible; the check after it looks at what is left for the other cells.
  SetMainCoinPrize(TakeBiggestCoinGift(gifts));
  if (!_ap.empty()) _ap.front()->GetObject().Parent()->SetActive(!gifts.empty());  // lone coins stand in the middle
  // Brings the list to the number of cells, so the loop can index both. With three cells and one
  // gift, two empty prizes overwrite the other cells; with five gifts the last two are not shown.
  gifts.resize(APCount());
  for (size_t i = 0; i < APCount(); ++i) SetAP(i, gifts[i]);
}

// ---- The welcome and its views

REGISTER_COMPONENT(TournamentRoyalWelcomePopup);

void TournamentRoyalWelcomePopup::initPopup(const AnyData&) {
  SlotEvents::OnSlotReady.Add(this, &Self::PlayMusicOnSlotReady);
  Events().ExitTournamentSlot.AddListener({this, &Self::ClosePopup});
  Events().TournamentEnded.AddListener({this, &Self::OnTournamentEnded});
  _closeButton->OnPress.Add(this, &Self::OnCloseClicked);
  _signUpButton->OnPress.Add(this, &Self::OnSignUpClicked);
  _remindToggle->OnPress.Add(this, &Self::OnRemindToggle);
  _joinButton->OnPress.Add(this, &Self::OnJoinClicked);
  _startButton->OnPress.Add(this, &Self::OnStartClicked);
  EverySecond(_capacity, &Self::UpdateCapacityLabel);
  SetupInfo();
  SetupPrizeInfo();
  // Comes last because it may close the pop-up at once, and because the views it starts rely on
  // the texts above.
  ShowFirstView();
}

// Waiting players get the start view, those who are left out or already paid get the time of the
// next tournament, and joined players get the rules. The paid case stands before the joined one,
// as a paid player may still count as joined.
void TournamentRoyalWelcomePopup::ShowFirstView() {
  const auto& status = Status();
  if (status.IsPending() && status.HasJoined()) {
    // Only this view needs to hear of the start. The listener goes again in
    // SetTournamentStartedNoJoin.
    Events().TournamentStarted.AddListener({this, &Self::OnTournamentStarted});
    PlayBackgroundThemeMusic();
    _animator->SetTrigger(START);
  } else if (status.IsRunning() && (status.IsLeftOut() || Service().IsPaid())) {
    PlayBackgroundThemeMusic();
    _animator->SetTrigger(StartStartedTrigger);
    NextTournamentRoutine();
  } else if (status.IsRunning() && status.HasJoined()) {
    PlayerJoinedTournament();
  } else {
    ClosePopup();
    if (Service().IsInTournamentRoyalSlot()) ReturnToLobby();  // else the player is on the way to another place
  }
}

// Reached from the first view or from the join button. Its start countdown takes the place of a
// header countdown that may be running.
void TournamentRoyalWelcomePopup::PlayerJoinedTournament() {
  PlayInfoMusic();
  _animator->SetTrigger(StartInfoTrigger);
  TournamentStartsRoutine();
}

void TournamentRoyalWelcomePopup::SetTournamentStartedNoJoin() {
  // Removed first, so a later start event cannot set the trigger a second time.
  Events().TournamentStarted.RemoveListener({this, &Self::OnTournamentStarted});
  _animator->SetTrigger(TournamentStartedNoJoinTrigger);
  NextTournamentRoutine();
}

// A joined player stays in the present view and goes on with the join button.
void TournamentRoyalWelcomePopup::OnTournamentStarted() {
  if (!Status().HasJoined()) SetTournamentStartedNoJoin();
}

// Who still reads the rules makes way for the result.
void TournamentRoyalWelcomePopup::OnTournamentEnded() {
  if (Status().HasJoined() && !Service().IsPaid()) ClosePopup();
}

// The machine has begun its own music meanwhile.
void TournamentRoyalWelcomePopup::PlayMusicOnSlotReady() {
  if (_isClosing) return;
  PlayTheme(nullptr);
  // Goes by the status, not by the view on screen: the info theme needs both a running tournament
  // and a joined player.
  Status().IsRunning() && Status().HasJoined() ? PlayInfoMusic() : PlayBackgroundThemeMusic();
}

// ---- Its texts

void TournamentRoyalWelcomePopup::EverySecond(Job& job, void (Self::*write)()) {
  // The start label and the header label share one job variable, so starting one countdown must
  // end the other.
  job.Kill();
  (this->*write)();
  // The text was written just now, so the first tick waits a second. That first write may already
  // have closed the pop-up; the ticks that follow meet the _isClosing check in SetHeaderLabel.
  job = Every({.every = 1, .first = 1}, this, {this, write});
}

void TournamentRoyalWelcomePopup::UpdateCapacityLabel() {
  // Without a count the label keeps its text.
  if (!Status().playersCount) return;
  _capacityLabel->Set(
      Format("<color=#FFE400>{0} <color=#331B0E>/ {1}  Players", Status().PlayersAmount(), Status().MaxPlayers()));
}

void TournamentRoyalWelcomePopup::SetStartLabel() {
  // A missing start date counts as zero. With 12 seconds left the label reads "START (12)", from
  // zero on plain "START".
  int seconds = Status().gameStartDate ? SecondsUntil(Status().gameStartDate->Utc()) : 0;
  _startLabel->Set(seconds > 0 ? Format("START ({0})", seconds) : "START");
}

void TournamentRoyalWelcomePopup::SetHeaderLabel() {
  // The _isClosing check keeps ticks during the closing from reminding again; they only write the
  // label.
  if (Status().IsPending() && !Status().HasJoined() && !_isClosing) {  // what it counts down to is open now
    OnCloseClicked();
    return Service().Remind();
  }
  auto next = Status().nextActiveDate;
  _timerLabel->Set(next && !HasPassed(next) ? TextOfTimeUntil(*next) : "Soon");
}

void TournamentRoyalWelcomePopup::SetupInfo() {
  const auto& status = Status();
  if (!status.circles.empty()) _firezoneAmountInfoLabel->Set(Format(FIREZONE_AMOUNT_FORMAT, status.circles.size()));
  // The end falls back to the opening of the next tournament. The span is rounded to the nearest
  // minute, so 9 minutes 40 seconds reads as 10. If a date is missing the label stays as it is.
  auto end = status.endDate ? status.endDate : status.nextActiveDate;
  if (!end || !status.gameStartDate) return;
  auto minutes = std::chrono::round<std::chrono::minutes>(end->Utc() - status.gameStartDate->Utc());
  _durationInfoLabel->Set(Format(DURATION_FORMAT, minutes.count()));
}

void TournamentRoyalWelcomePopup::SetupPrizeInfo() {
  const auto& ranges = Status().prizes;
  // The second range is read below, so fewer than two leave the prize texts and items untouched.
  // Ranges 1-1, 2-5 and 6-10 give "Ranks #2-#10".
  if (ranges.size() < 2) return;
  _rankRewardInfoLabel->Set(Format(RANK_FORMAT, ranges[1].from, ranges.back().to));
  _1stPrizeItem->SetupPrize(ranges.front().availablePrizes);
  _1stPrizeItem->SetTitle(0);

  // Counts the copies still to be made. It starts at the number of ranges, and the design can
  // lower it but not raise it; a design value below 1 sets no limit.
  int left = static_cast<int>(ranges.size());
  if (int most = Design().maxPrizesToShowInWelcomePopup; most >= 1) left = std::min(left, most);
  for (const auto& range : ranges) {
    // The comparison adds 1 for the first range alone, because its first rank already has its own
    // item: a first range of 1-3 starts here at 2.
    for (int rank = range.from + (&range == &ranges.front()); rank <= range.to && left > 0; ++rank, --left) {
      // _otherPrizeItem is only the pattern; the gifts and title go to the copy.
      auto item = Object::Copy(_otherPrizeItem, _otherPrizeItem->GetObject().Parent());
      item->GetObject().MoveFirst();
      item->SetupPrize(range.availablePrizes);
      item->SetTitle(rank - 1);
    }
  }
}

// ---- Its buttons

void TournamentRoyalWelcomePopup::OnJoinClicked() {
  if (_isClosing) return;
  // Also the way on for a player who was not given a place: they see when the next tournament
  // opens.
  Status().HasJoined() ? PlayerJoinedTournament() : SetTournamentStartedNoJoin();
  PlayEffect(_joinButtonClickSound);
}

void TournamentRoyalWelcomePopup::OnStartClicked() {
  PlayEffect(_startButtonClickSound);
  ClosePopup();
}

void TournamentRoyalWelcomePopup::OnRemindToggle() {
  // A trigger that is still set has not been taken up by the animator. Presses until then are
  // ignored, so that the flag and the switch shown stay in step.
  if (_animatorReminderToggle->IsTriggerSet("Yes") || _animatorReminderToggle->IsTriggerSet("No")) return;
  _isSetToRemind = !_isSetToRemind;
  _animatorReminderToggle->SetTrigger(_isSetToRemind ? "Yes" : "No");
}

void TournamentRoyalWelcomePopup::OnSignUpClicked() {
  if (_isClosing) return;
  Service().SignUp(_isSetToRemind);
  ReturnToLobby();
  ClosePopup();
}

void TournamentRoyalWelcomePopup::OnCloseClicked() {
  if (_isClosing) return;
  // Who has joined stays in the machine; the others go back to the lobby.
  if (!Status().HasJoined()) ReturnToLobby();
  ClosePopup();
}

// ---- The reminder

REGISTER_COMPONENT(TournamentRoyalReminderPopup);

void TournamentRoyalReminderPopup::initPopup(const AnyData&) {
  PlayTheme(_welcomeRoyalSurvivorTheme);
  _animator->SetTrigger(START);
  _joinButton->OnPress.Add(this, &TournamentRoyalReminderPopup::OnJoinClicked);
  _closePopup->OnPress.Add(this, &TournamentRoyalReminderPopup::ClosePopup);
  Events().TournamentStarted.AddListener({this, &TournamentRoyalReminderPopup::OnTournamentStarted});
}

// No seat is left: the player is reminded of the next one.
void TournamentRoyalReminderPopup::OnTournamentStarted() {
  // After a press on join or close the pop-up is on its way out, and the start must not sign the
  // player up as well.
  if (_isClosing) return;
  Service().SignUp(true);
  ClosePopup();
}

void TournamentRoyalReminderPopup::OnJoinClicked() {
  if (_isClosing) return;
  PlayEffect(_joinButtonClickSound);
  ClosePopup();
  // Asked at the moment of the press, since the tournament may have ended while the reminder was
  // open.
  if (Service().IsActive()) Service().TransferToRoyalTournamentSlot();
}

}  // namespace Vora::TournamentRoyal
