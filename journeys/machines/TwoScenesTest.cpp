#include "journeys/machines/MachineJourney.h"

namespace {

class TwoScenes : public MachineJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slots, TwoScenes, testing::Values(1161, 1163, 1164, 1165), testing::PrintToStringParamName());

// There is no summary then, whose end would send the machine on.
TEST_P(TwoScenes, ComesBackFromFreeSpinsThatWinNothing) {
  StartAt(GetParam());
  Spin("free spins");
  PlayUntil("the last free spin", [&] {
    if (Seat()["left"].Int() > 0 && Player()["wishes"].Size() == 0) desk::AskFor(Player(), "nothing");
    return IsAtRest() && Seat()["left"].Int() == 0;
  });
  PlayToTheEnd();
  Play("nothing");
}

}  // namespace
