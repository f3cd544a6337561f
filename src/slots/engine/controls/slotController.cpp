/*
 * Runs the bar of a machine: its texts for bet and win, its buttons, their hints and their locks.
 * BindController sets _slot, and until then the machine's states are ignored. After that
 * OnStateChanged and OnLateFrame decide whether the bar is open, and Open passes this on to the
 * rule of each button. Wins enter through UpdateWinAmount and are counted up by tweens, which in
 * free spins also feed _freeSpinsTotalAmount. Presses are handed to the machine, and its
 * OnChangedBet ends auto-spin and sets the limits anew.
 */
#include "slots/engine/controls/slotController.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/basics/Color.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "kit/PlayerWaits.h"
#include "player/adverts/AdsManager.h"
#include "player/balance/header.h"
#include "records/slots/GameDataRecords.h"
#include "shell/startup/SessionParams.h"
#include "slots/engine/Neighbours.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SpinHold.h"
#include "slots/engine/controls/EnvelopeIndicator.h"
#include "slots/engine/controls/MissionsIndicator.h"
#include "slots/engine/controls/SlotModes.h"
#include "slots/engine/controls/Tooltips.h"
#include "slots/engine/popups/Paytable.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(slotController);

namespace {

constexpr float FreeSpinsTooltipHeight = 190, MaxBetTooltipHeight = 260;

void Write(const Ref<Text>& label, const std::string& text) {
  if (label) label->Set(text);
}

// A missing button or picture is skipped. The picture is dimmed to half, apart from the button.
void Allow(const Ref<Button>& button, bool allow, const Ref<Image>& picture = {}) {
  if (button) button->SetInteractable(allow);
  if (picture) picture->SetAlpha(allow ? 1 : 0.5f);
}

// Such a machine keeps its bet, and goes on once the curtain has opened.
bool HasUnfinishedFeature(const Slot& slot) {
  return slot.Settings->isBonusGame || slot.Settings->isFreeSpins;
}

void Bind(const Ref<Button>& button, Action<> press) {
  if (!button) return;
  // Clears earlier handlers, so that one press does one thing.
  button->OnPress.RemoveAll();
  button->OnPress.Add(std::move(press));
}

}  // namespace

void slotController::OnCreated() {
  if (!instance) instance = this;
  Slot::OnSlotObjectsReady.Add(this, [this] {
    // Asks Slot::instance, since _slot is set only in BindController.
    if (!HasUnfinishedFeature(*Slot::instance)) return;
    Allow(MaxBet, false);
    Allow(BetDecrease, false, BetDecreaseImage);
    Allow(BetIncrease, false, BetIncreaseImage);
  });
  Slot::OnInitializing.Add(this, &slotController::BindController);
  Slot::OnSpinBegin.Add(this, [this](const auto&) { OnSpinBegin(); });
  Slot::OnSlotStateChangeTo.Add(this, &slotController::OnStateChanged);
  Slot::OnChangedBet.Add(this, [this] {
    if (!IsFollowing()) return;
    EndAutoSpin();
    SetMaxBetSaga(_slot->refs.credits->IsHighestOnOffer());
    if (!_slot->refs.credits->IsMaxBetReached()) HideMaxBetTooltip();  // it lies over the bet
    // The new bet may have reached or left an end of the range, so both steps are judged again.
    if (_slot->TakesPlayersSpin()) AllowBetSteps(true);
  });
  Slot::OnSpinInsufficentCredits.Add(this, [this] { _refusal = Refusal::Told; });
  Slot::OnSlotModeChanged.Add(this, &slotController::OnModeChanged);
  Slot::OnFreeSpinsEnd.Add(this, [this] { _freeSpinsTotalAmount = 0; });
  Bind(MaxBet, {this, &slotController::MaxBetClick});
  Bind(BetDecrease, {this, &slotController::DecBetClick});
  Bind(BetIncrease, {this, &slotController::IncBetClick});
  Bind(infoButton, {this, &slotController::InfoClick});
  UpdateWinAmountText({});
  ToggleFreeSpinsTooltip(true, true);
}

void slotController::BindController() {
  _slot = Slot::instance;
  if (_envelopes) _envelopes->Prepare();
  ShowTotalBet();
  if (!_slot) return;
  SetMaxBetSaga(_slot->refs.credits->IsHighestOnOffer());
  // For all its name isFreeSpins is no flag: it carries the win so far of the unfinished free
  // spins, and the total goes on from there.
  if (auto left = _slot->Settings->isFreeSpins) _freeSpinsTotalAmount = left->totalWin;
  // Sets the buttons for the state the machine is already in, without waiting for its next change.
  OnStateChanged(_slot->GetSlotState());
}

// ---- Texts

// Where the line below repeats the win, it follows a count that goes on.
void slotController::UpdateWinAmountText(const std::string& text) {
  // Compared before the win is written, or the two would no longer match. If both lines read
  // "1,200" and the count moves to "1,300", both follow.
  bool isRepeated =
      WinAmountText && RemarksText && !RemarksText->Value().empty() && RemarksText->Value() == WinAmountText->Value();
  Write(WinAmountText, text);
  if (isRepeated) UpdateRemarksText(text);
  // A win takes away the line that names the playing lines.
  if (!text.empty() && RemarksText && RemarksText->Value() == PlayingLines()) UpdateRemarksText("");
}

void slotController::ClearWin() {
  if (instance) instance->UpdateWinAmountText("");
}

void slotController::UpdateRemarksText(const std::string& text) {
  Write(RemarksText, text);
}

void slotController::UpdateTotalBetText(const std::string& text) {
  Write(TotalBetAmountText, text);
}

void slotController::UpdateTotalBetText(const std::string& text, const std::string& colorHex) {
  if (!TotalBetText) return;
  TotalBetText->Set(text.empty() ? "Total Bet" : text);
  // A colour that can't be parsed falls back to the usual one, just as an empty text falls back to
  // "Total Bet".
  TotalBetText->color = ParseColor(colorHex).value_or(*ParseColor("#ED56FF"));
}

void slotController::ShowTotalBet() {
  if (_slot && _slot->refs.credits) UpdateTotalBetText(ToText(_slot->refs.credits->totalBet(), "N0"));
}

std::string slotController::PlayingLines() const {
  bool isNamed = _slot && _slot->Settings && _slot->ShowPlayingLinesInController;
  return isNamed ? Format("Playing {0} Lines", _slot->Settings->linesNum) : "";
}

// In free spins that line keeps their total. Luck is wished only until the reels stand; what has taken its place by
// then tells of a win, and stays.
void slotController::EndWishes(bool isAtRest) {
  // Adding nothing writes the total again as it stands.
  if (IsInFreeSpins(_slot->mode) && _freeSpinsTotalAmount > 0) return AddToFreeSpinsTotal(0);
  if (!RemarksText || (!RemarksText->Value().empty() && RemarksText->Value() != Utils::GOOD_LUCK)) return;
  if (!isAtRest || _winAmountTween.IsActive()) return UpdateRemarksText("");  // the end of the count names the sum
  std::string won = WinAmountText ? WinAmountText->Value() : "";
  // After a win of 500 the line repeats "500"; after none it names the lines, if the machine wants
  // that.
  UpdateRemarksText(won.empty() ? PlayingLines() : won);
}

void slotController::UpdateRemainingFreeSpins(int number) {
  freeSpinsNumber = number;
  Write(FreeSpinsTooltipText, "FREE SPINS: <color=#ffea89>" + std::to_string(number));
}

void slotController::ToggleFreeSpinsTooltip(bool hide, bool doImmediate) {
  if (hide) return Tooltips::SlideBack(_freeSpinsTween, FreeSpinsTooltip, 0, doImmediate);
  Tooltips::SlideOut(_freeSpinsTween, FreeSpinsTooltip, FreeSpinsTooltipHeight);
}

// ---- The win meter

// A count that still runs goes on: in free spins it has yet to add its rest to the total.
void slotController::UpdateWinAmount(std::int64_t totalWin, const std::string& totalWinStr,
                                     std::int64_t currentAmount) {
  if (WinNumberBoom) WinNumberBoom->Play();
  // Only the handle is let go. Kill would cut the old count short, and its remaining coins would
  // be missing from the free spins' total.
  _winAmountTween = {};
  // Zero means that there is no multiplier, which is how SpendMultiplier leaves it.
  if (_slot && _slot->WinMultiplier >= 1) return CountMultipliedWin(totalWin, totalWinStr, currentAmount);
  CountWin(totalWin, totalWinStr, currentAmount);
}

void slotController::CountWin(std::int64_t totalWin, const std::string& totalWinStr, std::int64_t from) {
  UpdateWinAmountText(from > 0 ? ToText(from, "N0") : "");
  // A ready text is shown as it is: no count runs, and nothing is added to the free spins' total.
  if (!totalWinStr.empty()) {
    UpdateWinAmountText(totalWinStr);
    return UpdateRemarksText("Total Win " + totalWinStr);
  }
  _winAmountTween = CountUp(from, totalWin, 1).OnDone([this, totalWin] { ShowFinalWin(totalWin); });
}

Tween slotController::CountUp(std::int64_t from, std::int64_t to, float seconds) {
  if (_slot) seconds = _slot->Hurried(seconds);
  // The lambda keeps the last number shown and adds only the difference. A count from 0 over 40 to
  // 100 adds 40 and then 60, so the sum is right however many steps there are.
  return Tween::Number(this, from, to, seconds, [this, counted = from](std::int64_t coins) mutable {
    if (!_slot) return;
    UpdateWinAmountText(ToText(coins, "N0"));
    if (IsInFreeSpins(_slot->mode)) AddToFreeSpinsTotal(coins - std::exchange(counted, coins));
  });
}

void slotController::ShowFreeSpinsTotal(std::int64_t coins) {
  // Turns a total into the difference that is missing: with 500 on the line and 800 given, 300 are
  // added. Zero or less changes nothing.
  if (coins > 0) AddToFreeSpinsTotal(coins - _freeSpinsTotalAmount);
}

void slotController::AddToFreeSpinsTotal(std::int64_t coins) {
  _freeSpinsTotalAmount += coins;
  // A negative total is logged and never written, so the line keeps its last text.
  if (_freeSpinsTotalAmount >= 0) return UpdateRemarksText(Format("Total Win {0:n0}", _freeSpinsTotalAmount));
  log::Error("{0} - RemarksText: no valid number to show: {1}", "slotController", _freeSpinsTotalAmount);
}

void slotController::ShowFinalWin(std::int64_t totalWin) {
  // In free spins the line belongs to their total, which the count has already fed.
  if (!_slot || IsInFreeSpins(_slot->mode)) return;
  if (totalWin <= 0) return log::Error("{0} - WinAmountText: no valid number to show: {1}", "slotController", totalWin);
  UpdateWinAmountText(ToText(totalWin, "N0"));
  // A count that is completed as the next spin starts can end here, and must not write over the
  // wish for luck.
  if (_slot->GetSlotState() != SlotState::spinning) UpdateRemarksText(ToText(totalWin, "N0"));
}

// First the plain win, then the multiplier, then the rest. All of it is there before the next spin comes by itself.
void slotController::CountMultipliedWin(std::int64_t totalWin, const std::string& totalWinStr, std::int64_t from) {
  // Without a count there is no moment to wait for, so the multiplier is shown and spent at once.
  if (!totalWinStr.empty()) {
    UpdateWinAmountText(totalWinStr);
    return SpendMultiplier();
  }
  // Whole numbers only: a win of 1,000 with a multiplier of 3 counts to 333 first, and the second
  // count brings the rest up to exactly 1,000.
  std::int64_t plain = totalWin / _slot->WinMultiplier;
  bool spinsOn = _slot->SpinMode == SlotSpinMode::autoSpin || SpinsByItself(_slot->mode);
  // Before hurrying this takes 1.5 seconds if the next spin comes by itself, otherwise 2. CountUp
  // hurries its own time, so only the wait has to be hurried here.
  _winAmountTween = Sequence(this)
                        .Append(CountUp(from, plain, 0.5))
                        .Call({this, &slotController::SpendMultiplier})
                        .Wait(_slot->Hurried(0.5f))
                        .Append(CountUp(plain, totalWin, spinsOn ? 0.5f : 1))
                        .Call([this, totalWin] { ShowFinalWin(totalWin); });
}

void slotController::SpendMultiplier() {
  if (!_slot) return;
  _slot->ShowWinMultiplier();
  // Cleared last, so that the machine still has the multiplier while it shows it. The next win is
  // then counted plainly.
  _slot->WinMultiplier = 0;
}

// ---- Following the machine

bool slotController::IsFollowing() const {
  // The gate for the machine's events: they change nothing while ToggleButtonsInteraction has the
  // bar locked.
  return _slot && _slot->refs.credits && _slot->Settings && !_isDisabled;
}

void slotController::OnSpinBegin() {
  ToggleStampsBetIndicatorObj(false);
  if (_missions) _missions->CloseTooltip();
}

// Free spins and bonuses keep the bet that has won them, from the moment in which they are won.
void slotController::OnStateChanged(SlotState state) {
  if (!IsFollowing()) return;
  ShowTotalBet();
  bool isAtRest = state == SlotState::ready || state == SlotState::playingwins || state == SlotState::playingAllwins;
  bool isOpen = isAtRest && _slot->TakesPlayersSpin();
  if (state != SlotState::spinning && state != SlotState::snapping) EndWishes(isAtRest);
  switch (state) {
    case SlotState::ready:
    case SlotState::playingwins:
    case SlotState::playingAllwins:
    case SlotState::showingPopup:
    case SlotState::playingwinsWithDisable:
      break;
    case SlotState::spinning:
      // Written before the count is completed: the line then no longer repeats the win, so outside
      // free spins the last step of the count leaves the wish alone.
      UpdateRemarksText(Utils::GOOD_LUCK);
      _winAmountTween.Complete();  // it would go on after the next landing
      HideMaxBetTooltip();
      break;
    default:
      // Any other state leaves the buttons as they are, unless disableSpin is set; then they are
      // shut, as isOpen is false outside the states at rest.
      if (!_slot->disableSpin) return;
  }
  Open(isOpen);
}

void slotController::Open(bool isOpen) {
  // Kept for OnLateFrame, which compares it with what the machine takes now.
  _isOpen = isOpen;
  AllowMaxBet(isOpen);
  // The paytable can be read in free spins, where the bet buttons stay shut by their own rules.
  AllowPaytable(isOpen && _slot->mode != SlotMode::bonusFeature);
  AllowBetSteps(isOpen);
}

// Between two states pop-ups come and go. From the landing of what has won something until that shows, nobody bets and
// nobody leaves.
void slotController::OnLateFrame() {
  // Stands before the check, so that the home button is kept up to date even while the bar is
  // locked.
  KeepHomeButton(_slot && IsAboutToTell());
  if (!IsFollowing()) return;
  if (_slot->TakesPlayersBet() && _slot->refs.credits->ReturnBet()) LowerBetToCoins();
  if (_slot->TakesPlayersSpin() != _isOpen) Open(!_isOpen);
  if (_refusal != Refusal::None) FollowRefusal();
}

// Whoever was offered coins and has closed the offers can play on with what is left.
void slotController::FollowRefusal() {
  // Told becomes Answered only once a pop-up has been seen. A refusal that brings none stays Told
  // and lowers no bet.
  if (PopupManager::CheckForExitingPopupsCount() > 0) _refusal = Refusal::Answered;
  bool isComing = AdsManager::Instance().IsShowing() || PlayerWaits::DoesAny();  // an advert's coins, or bought ones
  if (_refusal != Refusal::Answered || isComing || !_slot->TakesPlayersBet()) return;
  _refusal = Refusal::None;
  // Asked before the bet is lowered, since afterwards it may fit the coins again.
  bool isShortOfCoins = !_slot->refs.credits->canPlaceBet();  // else the offers have helped
  LowerBetToCoins();
  if (isShortOfCoins && neighbours::doFreeCoinsWait()) UpdateRemarksText("Free coins wait in the lobby!");
}

// As presses on the button would, which some machines answer with a choice of their own.
void slotController::LowerBetToCoins() {
  const SlotCredits& credits = *_slot->refs.credits;
  // Nothing is lowered if the bet can be paid, nor if even the lowest one can't.
  if (credits.canPlaceBet() || credits.minBet() > credits.totalCredits()) return;
  // Ends when the bet fits or when a step has changed nothing, which keeps it from running
  // forever. With bets of 100, 50 and 20 and 30 coins left, two steps lead from 100 to 20.
  for (std::int64_t last = 0; !credits.canPlaceBet() && credits.totalBet() != last;) {
    last = credits.totalBet();
    _slot->DecrementBet();
  }
  AdaptToNewBet(true);
  FinishPress(BetDecrease);
  AllowBetSteps(_slot->TakesPlayersSpin());
}

void slotController::OnDisabled() {
  KeepHomeButton(false);
}

// What never comes keeps nobody.
void slotController::KeepHomeButton(bool isClosed) {
  constexpr double LongestWait = 8;
  // The time is taken in the first closed frame and not renewed by later ones. Closed at 10, the
  // button is free again at 18, and stays so until isClosed has been false once.
  if (!isClosed)
    _homeClosedSince = -1;
  else if (_homeClosedSince < 0)
    _homeClosedSince = Clock::Time();
  bool isKept = isClosed && Clock::Time() < _homeClosedSince + LongestWait;
  if (header::instance) header::instance->KeepHomeButton(isKept);
}

// Their summary covers the machine for a while after free spins, though nobody sees it any more.
void slotController::OnModeChanged(SlotMode mode) {
  if (!IsFollowing()) return;
  // If a feature ends before the machine takes a spin, nothing opens here; OnLateFrame does it as
  // soon as one is taken.
  if (SpinsByItself(mode) || _slot->TakesPlayersSpin()) Open(_slot->TakesPlayersSpin());
}

// Whatever spins by itself makes the machine ready again and again, and keeps its bet all the same.
void slotController::AllowBetSteps(bool allow) {
  allow = allow && !SpinsByItself(_slot->mode);
  // Each end of the range shuts only its own button: at the lowest bet one can still go up.
  Allow(BetDecrease, allow && !_slot->refs.credits->IsMinBetReached(), BetDecreaseImage);
  Allow(BetIncrease, allow && !_slot->refs.credits->IsMaxBetReached(), BetIncreaseImage);
}

void slotController::AllowMaxBet(bool allow) {
  // While the override is on, opening and closing the bar leaves this button alone.
  if (!overrideMaxBetButtonInteraction) Allow(MaxBet, allow && !SpinsByItself(_slot->mode));
}

void slotController::AllowPaytable(bool allow) {
  Allow(infoButton, allow);
}

// ---- Locks

void slotController::ToggleSpinButton(bool state, SpinButton::SpinButtonStates buttonState) {
  SpinBtn->SetSpinButton(buttonState);
  SpinBtn->ToggleSpinButton(state);
}

void slotController::ToggleButtonsInteraction(bool state) {
  // The flag is cleared before the state changes and set only after it, so that OnStateChanged
  // gets past IsFollowing both when the bar is locked and when it is unlocked.
  if (state) _isDisabled = false;
  if (_slot) _slot->setState(state ? SlotState::ready : SlotState::disabled);
  _isDisabled = !state;
}

void slotController::OverrideMaxBetButtonInteraction(bool state, std::optional<bool> maxBetButtonState) {
  overrideMaxBetButtonInteraction = state;
  // Without a value the button stays as it is. Ending the override does not judge it anew; the
  // next Open does.
  if (maxBetButtonState) Allow(MaxBet, *maxBetButtonState);
}

// ---- Presses

void slotController::MaxBetClick() {
  if (!_slot) return;
  SlotSounds::Play("press");
  // In a bonus the press counts only if the bet can still rise, in plain play always, and in free
  // spins not at all.
  bool isOpen = _slot->mode == SlotMode::none || !_slot->refs.credits->IsMaxBetReached();
  if (isOpen && !IsInFreeSpins(_slot->mode)) _slot->MaxBet();
  FinishPress(MaxBet);
}

void slotController::DecBetClick() {
  if (!_slot) return;
  SlotSounds::Play("press");
  // In free spins the press is heard and seen, but the bet stays.
  if (!IsInFreeSpins(_slot->mode)) {
    _slot->DecrementBet();
    AdaptToNewBet(true);
  }
  FinishPress(BetDecrease);
  AllowBetSteps(_slot->TakesPlayersSpin());
}

void slotController::IncBetClick() {
  if (!_slot) return;
  SlotSounds::Play("press");
  if (!IsInFreeSpins(_slot->mode)) {
    _slot->IncrementBet();
    AdaptToNewBet(true);
  }
  FinishPress(BetIncrease);
  AllowBetSteps(_slot->TakesPlayersSpin());
}

void slotController::InfoClick() {
  OnClick_OpenInfoTable(-1);
  FinishPress(infoButton);
}

void slotController::FinishPress(const Ref<Button>& button) {
  Utils::DoPressAnimation(button);
  if (_missions) _missions->CloseTooltip();
}

void slotController::AdaptToNewBet(bool showStampsIndicator) {
  ShowTotalBet();
  checkStampsBetIndicator(showStampsIndicator);
}

// Whoever has changed the bet: a tap on a locked jackpot raises it, too, and a new level may take the lowest away.
void slotController::EndAutoSpin() {
  // Must come before CheckIfInAutoSpin, which keeps the auto face for as long as the mode says
  // auto-spin.
  _slot->SpinMode = SlotSpinMode::none;
  _slot->StopAnyOtherFireSpin();
  SpinBtn->CheckIfInAutoSpin();
}

void slotController::OnMaxBetClicked() {
  if (!_slot) return;
  // The flag belongs to the session and not to this bar, so another machine does not show the hint
  // again.
  if (!std::exchange(SessionParams::IsMaxBetPopupShown, true)) ShowMaxBetTooltip();
  AdaptToNewBet(false);
}

void slotController::OnSpinByMaxBetClicked() {
  if (!_slot || !_slot->TakesPlayersSpin()) return;
  // The button may have been switched off; it is switched on again before the spin starts.
  SpinBtn->ToggleSpinButton(true);
  _slot->FireSpin();
}

void slotController::OnClick_OpenInfoTable(int pageIndex) {
  if (_slot) SlotPendingPopups::Instance().AddAndShowPopup(UIlogic::Paytable::RequestFor(*_slot)->WithData(pageIndex));
}

void slotController::SetMaxBetSaga(bool isActivated) {
  if (header::instance) header::instance->SetMaxBetSaga(isActivated);
}

void slotController::ShowMaxBetTooltip() {
  if (!MaxBetPopupText) return;
  std::string text = MaxBetPopupText->Value();
  // The three characters of the mark give way to the bet. A text without the mark is shown as it
  // is.
  if (size_t at = text.find("{X}"); at != std::string::npos)
    MaxBetPopupText->Set(text.replace(at, 3, ToText(_slot->refs.credits->totalBet(), "N0")));
  _isMaxBetTooltipOut = true;
  Tooltips::SlideOut(_maxBetTween, MaxBetTooltip, MaxBetTooltipHeight);
}

void slotController::HideMaxBetTooltip() {
  // Called at every spin, so the flag keeps a hint that is already in from sliding back again.
  if (std::exchange(_isMaxBetTooltipOut, false)) Tooltips::SlideBack(_maxBetTween, MaxBetTooltip, 0);
}

// ---- Other features

void slotController::checkStampsBetIndicator(bool showStampsIndicator) {
  if (_envelopes && _slot) _envelopes->Check(showStampsIndicator);
}

void slotController::ToggleStampsBetIndicatorObj(bool state, bool doImmediate) {
  if (_envelopes) _envelopes->Toggle(state, doImmediate);
}

void slotController::DisableEnvelopeTooltips() {
  if (_envelopes) _envelopes->Disable();
}

void slotController::ShowMissionsRoyaleTooltip(const MissionProgress& task) {
  if (_missions) _missions->ShowTooltip(task);
}

void slotController::SetTutorialSpinHandPointer(bool active) {
  if (!_spinHandPointer) return;
  // Switched on even when it is to go, so that the animator can play its end. Without an animator
  // it is simply shown or hidden.
  _spinHandPointer->SetActive(true);
  auto animator = _spinHandPointer->Get<Animator>();
  if (!animator) return _spinHandPointer->SetActive(active);
  animator->SetTrigger(active ? "Start" : "End");
}
