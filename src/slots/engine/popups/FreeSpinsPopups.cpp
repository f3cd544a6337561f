/*
 * Carries a machine into its free spins and out of them again. FreeSpins reads how many were won
 * and starts them after its outro; MultiFreeSpins first sends the player's choice through SendStep
 * and starts the number that the answer gives. FreeSpinsEndPopup shows the summary and ends the
 * spins after its own outro. The machine is reached through Slot::instance, which the delayed
 * callbacks check again because it may have gone in the meantime.
 */
#include "slots/engine/popups/FreeSpinsPopups.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "network/httpAPICommand.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/SpinRecords.h"
#include "shell/scenes/MainCanvas.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/popups/Fanfares.h"
#include "slots/engine/popups/FeatureStep.h"

namespace UIlogic {

REGISTER_COMPONENT(FreeSpins);
REGISTER_COMPONENT(MultiFreeSpins);
REGISTER_COMPONENT(FreeSpinsEndPopup);

namespace {

constexpr const char* Outro = "Popup_Outro";

// Returns the cheer, which is still to come.
Job PlayOpeningSounds(Owner popup, bool withMusic, bool withEncouragement) {
  fanfares::MakeRoom();
  if (withMusic) {
    SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
    SlotSounds::Play(SOUNDS_NAMES::freeSpinsStartPopup);
  }
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsIntro);
  return withEncouragement ? fanfares::CheerAfterFanfare(std::move(popup)) : Job();
}

// The particles own the delayed job themselves, and a popup without any is left alone.
void PlayLater(const Ref<Particles>& particles) {
  if (particles) After(1, particles, [particles] { particles->Play(); });
}

}  // namespace

// ---- The start

void FreeSpins::initPopup(const AnyData& data) {
  Ref<Slot> slot = Slot::instance;
  try {
    // The machine must exist here. An exception in this block is logged and the popup stays up,
    // with its particles and sounds still to come, but steps after the throw are skipped, the
    // automatic close among them.
    slot->setState(SlotState::showingPopup);
    if (auto animator = Get<Animator>()) animator->SetTrigger(START);
    Read(data);
    if (MainCanvas::instance) MainCanvas::instance->ShowHideLoadingScreen(false);
    // Handlers that were already on the button are dropped, so one press leads to OnStartPressed
    // alone.
    Button->OnPress.RemoveAll();
    Button->OnPress.Add(this, &FreeSpins::OnStartPressed);
    CheckForAutoClose();
  } catch (const std::exception& error) {
    log::Error("{0}: Error defining popupData on free spins popup on game: {1}, ex: {2}", "FreeSpins", slot->gameId,
               ExceptionText(error));
  }
  if (Particles) Particles->Play();
  _cheer = PlayOpeningSounds(this, PlayBgFreeSpinsMusic, PlayEncourageSound);
}

// Where the data has no number, the spin that won them knows it.
void FreeSpins::Read(const AnyData& data) {
  Ref<Slot> slot = Slot::instance;
  // The types are tried in turn, and the first that fits decides. A FreeSpinsDataImg is used only
  // if the popup has an icon to show it in; otherwise its amount is passed over too.
  if (auto number = data.As<int>()) {
    _freeSpinsNumber = *number;
  } else if (auto won = data.As<FreeSpinsData>()) {
    _freeSpinsNumber = won->Number;
    if (Description && !won->Description.empty()) Description->Set(won->Description);
    if (won->Multiplier > 0) slot->SetWinMultiplier(won->Multiplier);
  } else if (auto chosen = data.As<FreeSpinsDataImg>(); chosen && iconOfSymbol) {
    _freeSpinsNumber = chosen->Amount;
    iconOfSymbol->GetObject().SetActive(true);
    // The chosen symbol is also stored on Slot, where it outlasts this popup.
    iconOfSymbol->SetSprite(Slot::FreeSpinsCurrentSymbol = chosen->Icon);
  }
  // A FreeSpinsData with Number 0 after a spin that won 10 gives 10. Without a spin response the
  // number stays below 1, and StartFreeSpins then starts nothing.
  if (_freeSpinsNumber < 1 && slot->SpinResponse) _freeSpinsNumber = slot->SpinResponse->freeSpinsNumber;
  setFreeSpinsNumber(_freeSpinsNumber);
}

void FreeSpins::setFreeSpinsNumber(int count) {
  if (FreeSpinsNumberTMPro) FreeSpinsNumberTMPro->Set(std::to_string(count));
}

// It has a cheer of its own, and one is heard at a time.
void FreeSpins::playFreeSpinSound() {
  // The opening cheer waits for the fanfare to end, so a quick press would let it sound over the
  // speech.
  _cheer.KillSilently();
  fanfares::MakeRoom();
  SlotSounds::Play(Format("free_spins_speech_{0}", 1));
}

void FreeSpins::OnStartPressed() {
  if (std::exchange(_isStarting, true)) return;
  playFreeSpinSound();
  // The spins start when the outro is over, not at the press.
  DestroyAfterOutro(Get<Animator>(), Outro, {this, &FreeSpins::StartFreeSpins});
}

void FreeSpins::StartFreeSpins() {
  // OnRetrigger also leads here, so the popup may already be destroyed when the outro ends; going
  // on would start the spins twice.
  if (IsDestroyed()) return;
  // With no spins to start, the popup still answers and closes, so that whoever waits for it can
  // go on.
  if (Slot::instance && _freeSpinsNumber > 0) Slot::instance->StartFreeSpins(_freeSpinsNumber, false);
  DialogResponse(true);
  DestroyPopup();
}

// ---- The choice

void MultiFreeSpins::OnStart() {
  PlayLater(Particles);
}

void MultiFreeSpins::initPopup(const AnyData&) {
  if (Particles) Particles->Play();
  PlayOpeningSounds(this, true, PlayEncourageSound);
}

void MultiFreeSpins::SelectIndex(int index) {
  // One choice at a time: further taps are ignored until SetResult opens the lock again.
  if (std::exchange(_isWaitingForHttpResult, true)) return;
  log::DebugLog(LogLevel::Log, "emitting - " + std::to_string(index));
  auto choice = std::make_shared<objectLogic::freeSpinsSelectRequest>(Slot::instance->gameId, index);
  // SendStep repeats a question that the server failed to answer once by itself, so SetResult
  // hears the outcome after that.
  SendStep<objectLogic::freeSpinsSelectResponse>(httpAPICommand::START_FREE_SPINS_SELECTION, choice,
                                                 {this, &MultiFreeSpins::SetResult});
}

// After a failure the player chooses again: the spins are still owed.
void MultiFreeSpins::SetResult(const std::shared_ptr<objectLogic::freeSpinsSelectResponse>& answer,
                               const std::shared_ptr<objectLogic::HttpAPIError>& error) {
  bool hasFailed = !answer || answer->freeSpinsNumber < 1;
  // An answer with 8 spins and no error keeps the lock; an error, a missing answer or one with 0
  // spins opens it.
  _isWaitingForHttpResult = !hasFailed && !error;  // it takes no tap as it leaves
  if (Slot::instance) Slot::instance->NoteFeatureStep(hasFailed);
  if (error) return log::Error(error->msg);
  if (hasFailed) return log::Error("Free spins multi selection response not of type freeSpinsSelectResponse");
  // The number is copied out of the answer, since the callback runs after the outro.
  DestroyAfterOutro(Get<Animator>(), Outro, [this, spins = answer->freeSpinsNumber] {
    if (Slot::instance) Slot::instance->StartFreeSpins(spins, false);
    DestroyPopup();
  });
}

// ---- The end

void FreeSpinsEndPopup::InitStartingProcess() {
  PlayLater(Particles);
  if (auto animator = Get<Animator>()) animator->SetTrigger(START);
  if (!CloseButton) return;
  CloseButton->OnPress.RemoveAll();
  CloseButton->OnPress.Add(this, &FreeSpinsEndPopup::OnClose);
}

void FreeSpinsEndPopup::initPopup(const AnyData& data) {
  // The close button is wired before the data is checked, so a popup without a summary can still
  // be closed.
  InitStartingProcess();
  auto summary = data.As<FreeSpinsSummary>();
  Ref<Slot> slot = Slot::instance;
  if (!summary || !slot) return;
  slot->setState(SlotState::showingPopup);
  std::int64_t win = summary->totalWinAmount, bet = slot->refs.credits->totalBet();
  if (TotalSpinsNumber) TotalSpinsNumber->Set(std::to_string(summary->totalSpins));
  if (TotalWinAmount)
    TotalWinAmount->Set(summary->totalWinAmountStr.empty() ? ToText(win, "N0") : summary->totalWinAmountStr);
  // The total has to be above the bet: at a bet of 100, a win of 100 stays in this popup and 101
  // brings up the big win as well.
  if (win > bet) slot->ShowBigWinPopup(BigWinData{.winAmount = win, .isFromFreeSpins = true, .totalBet = bet});
  CheckForAutoClose();
}

void FreeSpinsEndPopup::OnClose() {
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsEndPopup);
  if (!SoundName.empty()) SlotSounds::Play(SoundName);
  DestroyAfterOutro(Get<Animator>(), Outro, [this] {
    // The machine leaves its free spins when the outro has finished, and the popup exits after
    // that.
    if (Slot::instance) Slot::instance->EndFreeSpins();
    OnExit();
  });
}

}  // namespace UIlogic
