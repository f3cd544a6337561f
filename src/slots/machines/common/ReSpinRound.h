// A bonus round on the machine's own reels: the bonus starts them, asks the server and hands them the grid.
//
//   _round.Begin();
//   _round.Spin({this, &BonusGame::SetResult});
//   void BonusGame::SetResult(ReSpinRound::Answer answer) {
//     if (!answer) return DestroyPopup();   // the round is given up, and the machine is on its way back to rest
//     _round.Supply(ReSpinRound::ResultOf(answer));
//   }                                       // Slot::OnSpinDone tells when the reels stand
//   _round.End();
#pragma once

#include <optional>

#include "core/Names.h"
#include "engine/records/Shared.h"
#include "slots/engine/SlotKitData.h"

namespace objectLogic {
struct SlotsBonusGameSelectionResponse;
struct SpinResponse;
}  // namespace objectLogic

// What is logged when the server draws nothing.
struct SelectorComplaints {
  std::string error = "{0}";  // the error's own words
  std::string wrongType = "SPIN BONUS SELECTOR REEL response not of type SlotsBonusGameSelectionResponse";
};

class ReSpinRound {
 public:
  using Answer = std::shared_ptr<objectLogic::SlotsBonusGameSelectionResponse>;

  // Only the request, also for wheels and single cells. The action is told none, however it fails.
  static void Ask(Action<Answer> onAnswer, SelectorComplaints complaints = {}, bool namesStory = true,
                  Action<> beforeFailure = {});

  // The answer's grid and coins, as a spin that leaves the balance alone.
  static Shared<objectLogic::SpinResponse> ResultOf(const Answer& answer);

  void Begin();                        // the bonus mode
  void Spin(Action<Answer> onAnswer);  // the action's owner has to own the round, too
  void Supply(const Shared<objectLogic::SpinResponse>& result);
  void End();  // back to the plain game, or on with the free spins

  // The reels stop where they last stood. The server keeps the bonus for the next visit.
  void GiveUp();

  SelectorComplaints complaints;
  bool namesStory = true;  // in its requests

 private:
  Shared<objectLogic::SpinResponse> _shown;
  std::optional<FreeSpinsSummary> _freeSpins;  // so far; the results of a bonus don't tell
};
