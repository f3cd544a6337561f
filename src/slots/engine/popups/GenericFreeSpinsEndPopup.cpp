/*
 * Shows the total of finished free spins as a rising count, with higher titles on the way, and
 * then hands control back to the machine. initPopup turns away a missing or empty summary,
 * ShowPopup starts the count, and its steps pass through RaiseTitle or, for a total given as text,
 * ShowEpic. Once EndRunningProcess has run, a press closes. Leaving takes two steps: SetEndProcess
 * tells the slot, and the event OnFreeSpinsSpecialEndTransitionEnd later brings OnExit.
 */
#include "slots/engine/popups/GenericFreeSpinsEndPopup.h"

#include "core/Counted.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/popups/Fanfares.h"
#include "sound/VoraSoundManager.h"
#include "ui/AutoSpin.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(GenericFreeSpinsEndPopup);

namespace {

constexpr const char* AMAZING_TRANSITION_TRIGGER = "AwesomeToAmazing";
constexpr const char* EPIC_TRANSITION_TRIGGER = "AmazingToEpic";
constexpr const char* SKIP_TRIGGER = "Skip";
constexpr const char* LogName = "GenericFreeSpinsEndPopup";
constexpr const char* SPINS_TEXT_TEMPLATE = "IN <size=150%><voffset=-.1em>{0} <size=100%><voffset=0em>FREE {1}!";

// The total may come as a number or as text: 0 with "12K" is a win, 0 with "0" or with no text is
// not.
bool HasWon(const FreeSpinsSummary& summary) {
  return summary.totalWinAmount >= 1 || (!summary.totalWinAmountStr.empty() && summary.totalWinAmountStr != "0");
}

}  // namespace

void GenericFreeSpinsEndPopup::initPopup(const AnyData& data) {
  auto summary = data.As<FreeSpinsSummary>();
  if (!summary) return ExitPopup();
  if (!HasWon(*summary)) {
    // A win of nothing closes the pop-up in either case; this test decides just whether it is
    // logged as an error.
    if (!Slot::instance || !Slot::instance->FreeSpinsMayWinNothing)
      log::Error("{0} - slotId: {1} > Shutting down popup due to zero amount win", LogName, summary->slotId);
    return ExitPopup();
  }
  _summaryData = *summary;
  // A throw while showing must still end the free spins, so it goes to ExitPopup, which tells the
  // slot and leaves without an outro.
  try {
    ShowPopup();
  } catch (const std::exception& error) {
    log::Error("{0} - Error initializing Generic End Free Spins Popup, error: {1}", LogName, error.what());
    ExitPopup();
  }
}

void GenericFreeSpinsEndPopup::ShowPopup() {
  fanfares::MakeRoom();
  Slot::OnFreeSpinsSpecialEndTransitionEnd.AddOnly(this, &GenericFreeSpinsEndPopup::OnFreeSpinsSpecialEndTransitionEnd);
  SetSpinsNumber(_summaryData.totalSpins);
  CalculateRunningNumbersData();
  if (_popupAnimator) _popupAnimator->SetTrigger(START);
  _totalWinAmountTMP->Set("");
  ActivateRunningNumbers();
  _mainButton->OnPress.RemoveAll();
  _mainButton->OnPress.Add(this, &GenericFreeSpinsEndPopup::OnMainButtonClicked);
  SlotSounds::Stop(SOUNDS_NAMES::freeSpinsBg);  // after the summary the machine's own comes back
  TogglePopupSound(_backGroundMusic, true);
  for (auto& shower : {_leftCoinsParticleSystem, _rightCoinsParticleSystem}) shower->GetObject().SetActive(true);
  Announce(_awesome, _awesomeDelayTime);
}

void GenericFreeSpinsEndPopup::SetSpinsNumber(int spins) {
  if (_totalSpinsNumberTMP)
    _totalSpinsNumberTMP->Set(Format(SPINS_TEXT_TEMPLATE, spins, Utils::NameFor(spins, "SPIN")));
}

// ---- The count

void GenericFreeSpinsEndPopup::CalculateRunningNumbersData() {
  // With a bet of 100, a win of 1000 passes both tests (1000 / 5 = 200, 1000 / 8 = 125) and gives
  // 333 and 500. A win of 499 passes neither, since 499 / 5 is cut to 99, and both marks stay 0.
  // Dividing the win instead of multiplying the bet also keeps the tests from overflowing.
  std::int64_t win = _summaryData.totalWinAmount, bet = Slot::instance->refs.credits->totalBet();
  if (win / 5 >= bet) _amountForAmazingWin = win / 3;
  if (win / 8 >= bet) _amountForEpicWin = win / 2;
}

void GenericFreeSpinsEndPopup::ActivateRunningNumbers() {
  auto show = [this](std::int64_t coins) {
    if (_summaryData.totalWinAmountStr.empty()) {
      _totalWinAmountTMP->Set(ToText(coins, "N0"));
      return RaiseTitle(coins);
    }
    // A total that came as text cannot be counted through, so the first step writes it whole,
    // shows the epic title and finishes the tween.
    _totalWinAmountTMP->Set(_summaryData.totalWinAmountStr);
    ShowEpic();
    _amountTweener.Complete();
  };
  float seconds = GoesByItself(PopupData) ? _timeDuration / 3 : _timeDuration;  // the next spin waits for it
  _amountTweener = Tween::Number(this, 0, _summaryData.totalWinAmount, seconds, show)
                       .OnDone({this, &GenericFreeSpinsEndPopup::EndRunningProcess});
}

void GenericFreeSpinsEndPopup::RaiseTitle(std::int64_t currentAmount) {
  // The epic title comes above twice the amazing mark: for a win of 1000 at a bet of 100 that is
  // from 667 on, and the amazing one from 333. It is tested first, so a count that jumps past both
  // goes straight to epic.
  if (_amountForEpicWin > 0 && currentAmount > 2 * _amountForAmazingWin) return ShowEpic();
  if (_amountForAmazingWin <= 0 || currentAmount < _amountForAmazingWin) return;
  // The count comes by here on many steps, so the flag keeps the trigger and the sound to one
  // time.
  if (std::exchange(_isAmazingWinShowing, true)) return;
  if (_popupAnimator) _popupAnimator->SetTrigger(AMAZING_TRANSITION_TRIGGER);
  Announce(_amazing, _amazingDelayTime);
}

void GenericFreeSpinsEndPopup::ShowEpic() {
  if (std::exchange(_isEpicWinShowing, true)) return;
  if (_popupAnimator) _popupAnimator->SetTrigger(EPIC_TRANSITION_TRIGGER);
  Announce(_epic, _epicDelayTime);
}

void GenericFreeSpinsEndPopup::EndRunningProcess() {
  TogglePopupSound(_backGroundMusic, false);
  TogglePopupSound(_endBoop, true);
  _hasProcessEnded = true;
  CheckForAutoClose();
}

// The sounds are one tune, ever brighter: two at once would be out of step.
void GenericFreeSpinsEndPopup::Announce(const SoundControlPtr& sound, float delay) {
  TogglePopupSound(std::exchange(_fanfare, sound), false);
  // By the time the delay is over a higher title may have taken over, or ClosePopup may have
  // emptied _fanfare; in both cases this sound stays silent.
  After(delay, this, [this, sound] {
    if (_fanfare == sound) TogglePopupSound(sound, true);
  });
}

void GenericFreeSpinsEndPopup::TogglePopupSound(const SoundControlPtr& sound, bool play) {
  if (!VoraSoundManager::Instance || !sound || !sound->audioclip) return;
  play ? VoraSoundManager::Instance->PlayClip(sound) : VoraSoundManager::Instance->StopClip(sound);
}

// ---- The end

void GenericFreeSpinsEndPopup::OnMainButtonClicked() {
  Utils::DoPressAnimation(_mainButton);
  if (_hasProcessEnded) return ClosePopup();
  _amountTweener.Complete();
  if (_popupAnimator) _popupAnimator->SetTrigger(SKIP_TRIGGER);
}

void GenericFreeSpinsEndPopup::ClosePopup() {
  // A second call would fade the sound and start the outro again.
  if (std::exchange(_isClosing, true)) return;
  _mainButton->SetInteractable(false);
  if (auto fanfare = std::exchange(_fanfare, nullptr); fanfare && VoraSoundManager::Instance)
    VoraSoundManager::Instance->FadeEffect(fanfare->audioclip);
  for (auto& shower : {_leftCoinsParticleSystem, _rightCoinsParticleSystem}) shower->Stop();
  DestroyAfterOutro(_popupAnimator, "FreeSpins_03_Out_Epic", {this, &GenericFreeSpinsEndPopup::SetEndProcess});
}

// The machine tells when its own way out of the free spins has ended.
void GenericFreeSpinsEndPopup::SetEndProcess() {
  // Hidden before the slot goes on, so that the summary does not cover the machine's own
  // transition while OnExit is still to come.
  if (_popupCanvasGroup) _popupCanvasGroup->SetAlpha(0);
  if (Slot::instance) Slot::instance->EndFreeSpins();
}

void GenericFreeSpinsEndPopup::OnFreeSpinsSpecialEndTransitionEnd() {
  After(_popupEndDestroyDelayTime, this, {this, &PopupBase::OnExit});
}

void GenericFreeSpinsEndPopup::ExitPopup() {
  SetEndProcess();
  OnExit();
}
