/*
 * Plays bonus spins on the machine's own reels. Begin notes the last result and the free spins'
 * winnings, then switches the mode; Spin starts the reels and asks the server; Supply hands over
 * the grid; End or GiveUp leads back. _shown is the last result the reels were given, and
 * _freeSpins feeds the summary if free spins were interrupted.
 */
#include "slots/machines/common/ReSpinRound.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "network/httpAPICommand.h"
#include "records/PlayState.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/popups/FeatureStep.h"

using objectLogic::SlotsBonusGameSelectionResponse;
using objectLogic::SpinResponse;

namespace {

Shared<SpinResponse> EmptyResult() {
  auto result = std::make_shared<SpinResponse>();
  result->randomWildsReels = -1;
  result->iMoneyBeforeWin = result->iMoneyCurrent = -1;
  return result;
}

// True when free spins go on.
bool LeaveBonusMode(Slot& slot) {
  // Read before setMode overwrites it.
  bool isInFreeSpins = slot.IsInFreeSpinsMode();
  slot.TintAllSymbols(true);
  slot.setMode(isInFreeSpins ? SlotMode::freeSpins : SlotMode::none);
  // The music plays on if free spins follow.
  if (!isInFreeSpins) SlotSounds::Stop(SOUNDS_NAMES::freeSpinsBg);
  return isInFreeSpins;
}

}  // namespace

void ReSpinRound::Ask(Action<Answer> onAnswer, SelectorComplaints complaints, bool namesStory, Action<> beforeFailure) {
  auto request = std::make_shared<objectLogic::SlotsBonusGameRequest>(namesStory ? PlayState::storyId : "",
                                                                      Slot::instance->gameId);
  SendStep<SlotsBonusGameSelectionResponse>(
      httpAPICommand::SPIN_BONUS_SELECTOR_REEL, request, [=](const Answer& answer, const auto& error) {
        // The asker or the machine may be gone by now, and then nobody is told.
        if (!onAnswer || !Slot::instance) return;
        std::string words = error ? error->msg : answer ? answer->error.value_or("") : "";
        // A transport error, a missing answer and an answer with error text all count as failure;
        // only without any words is the wrong-type complaint logged.
        bool hasFailed = error || !answer || !words.empty();
        if (hasFailed) log::Error(words.empty() ? complaints.wrongType : Format(complaints.error, words));
        // Runs before the action, which may destroy the bonus and the round with it.
        if (hasFailed) beforeFailure();
        onAnswer(hasFailed ? nullptr : answer);
        NoteStep(hasFailed, !onAnswer);
      });
}

// Only the end of the bonus pays: a line that was shown would reach no balance.
Shared<SpinResponse> ReSpinRound::ResultOf(const Answer& answer) {
  auto result = SpinResponse::OfReSpin(answer);
  result->winningLine.clear();
  return result;
}

void ReSpinRound::Begin() {
  Slot& slot = *Slot::instance;
  _shown = slot.SpinResponse;
  // Noted now, while the last spin's result is still at hand. If its counter is 0 and the machine
  // counts 10 free spins, the summary says 10.
  if (_shown && (_shown->freeSpinsTotalWins > 0 || !_shown->freeSpinsTotalWinsStr.empty()))
    _freeSpins = {_shown->freeSpinsTotalWinsCounter > 0 ? _shown->freeSpinsTotalWinsCounter : slot.freeSpinsTotalNumber,
                  _shown->freeSpinsTotalWins, _shown->freeSpinsTotalWinsStr, slot.gameId};
  // Keeps the free spins in the mode, as LeaveBonusMode looks there to tell whether they go on.
  slot.setMode(slot.IsInFreeSpinsMode() ? SlotMode::bonusAndFreeSpins : SlotMode::bonusFeature);
}

void ReSpinRound::Spin(Action<Answer> onAnswer) {
  Slot& slot = *Slot::instance;
  // Reels that already wait for a result are not started a second time; only the request goes out.
  if (!slot.waitingForResult) {
    slot.setState(SlotState::ready);
    slot.FireSpin();
  }
  Ask(onAnswer, complaints, namesStory, [this] { GiveUp(); });
}

void ReSpinRound::Supply(const Shared<SpinResponse>& result) {
  // Kept so that GiveUp can pass on its bonus record if the next request fails.
  _shown = result;
  Slot::instance->supplyResultToSpin(result);
}

void ReSpinRound::End() {
  Ref<Slot> slot = Slot::instance;
  if (!slot) return;
  slot->setState(SlotState::ready);
  if (LeaveBonusMode(*slot)) slot->ShowEndFreeSpinsPopup(true, _freeSpins);
}

void ReSpinRound::GiveUp() {
  Ref<Slot> slot = Slot::instance;
  if (!slot) return;
  // Turning reels stop only when they get a result, so they are given one without a win.
  if (slot->waitingForResult) {
    auto same = EmptyResult();  // without a grid, the reels take the last one
    if (_shown) same->reSpinBonusGame = _shown->reSpinBonusGame;
    slot->supplyResultToSpin(same);
  }
  for (auto& [key, reel] : slot->reels) reel->RemoveStickySymbols();
  slot->SpinMode = SlotSpinMode::none;
  // Unlike End, this brings up the summary only after the last free spin; otherwise the series
  // simply goes on.
  if (LeaveBonusMode(*slot) && slot->IsLastFreeSpins) slot->ShowEndFreeSpinsPopup(false, _freeSpins);
}
