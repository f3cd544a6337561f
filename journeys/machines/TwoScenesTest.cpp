/*
 * Plays machines that change their scenery for free spins and have to change it back afterwards.
 * One suite lets the free spins win nothing, the other lets auto-spin run through a summary of the
 * machine's own. Both end by waiting until the machine is at rest.
 */
#include "engine/motion/Animator.h"
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"

namespace {

class TwoScenes : public MachineJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slots, TwoScenes, testing::Values(1161, 1163, 1164, 1165), testing::PrintToStringParamName());

// There is no summary then, whose end would send the machine on.
TEST_P(TwoScenes, ComesBackFromFreeSpinsThatWinNothing) {
  StartAt(GetParam());
  Spin("free spins");
  PlayUntil("the last free spin", [&] {
    // The condition also feeds the server: a new wish only when the last one was dealt and free
    // spins are left, so that none remains for the paid spin at the end.
    if (Seat()["left"].Int() > 0 && Player()["wishes"].Size() == 0) desk::AskFor(Player(), "nothing");
    return IsAtRest() && Seat()["left"].Int() == 0;
  });
  PlayToTheEnd();
  Play("nothing");
}

struct OwnSummary {
  int machine;
  const char *scenery, *wayBack;
};
class TwoScenesWithTheirOwnSummary : public MachineJourney, public testing::WithParamInterface<OwnSummary> {};
INSTANTIATE_TEST_SUITE_P(Slots, TwoScenesWithTheirOwnSummary,
                         testing::Values(OwnSummary{1161, "_waterTransitionAnimator", "Neptune_TransUp"},
                                         OwnSummary{1163, "_dayNightTransitionAnimator", "Medusa_FreespinsMode_Out"}),
                         [](auto& each) { return std::to_string(each.param.machine); });

TEST_P(TwoScenesWithTheirOwnSummary, ComeBackWhenAutoSpinClosesIt) {
  StartAt(GetParam().machine);
  PlayToTheEnd();
  // Set before the spin, so that the machine's own summary is the one that comes.
  Slot::instance->shouldUseNewGenericEndPopup = false;
  // The first wish is for the paid spin, the second for the first free spin, so that there is
  // something to sum up.
  for (const char* outcome : {"free spins", "win"}) desk::AskFor(Player(), outcome);
  HoldSpinButton();
  auto scenery = World::Find(GetParam().scenery)->Get<Animator>();
  // Waits without tapping, unlike PlayUntil, since the summary has to close by itself.
  WaitUntil(
      "the way back", [&] { return scenery->Playing() == GetParam().wayBack; }, 200);
  // Otherwise auto-spin would go on and the machine might not come to rest.
  Slot::instance->SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
}

}  // namespace
