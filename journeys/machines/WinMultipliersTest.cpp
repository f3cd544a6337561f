/*
 * Listens to the slot's own events while arranged free spins run, and counts what happens at each.
 * One test counts how often the win multiplier is shown, the other how often a win was not yet
 * fully counted when the next spin came. The handlers share their counters with the test by shared
 * pointers, so the numbers stay valid for as long as a handler is held.
 */
#include "engine/basics/Format.h"
#include "journeys/machines/MachineJourney.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"

namespace {

class MultipliedSeries : public MachineJourney, public testing::WithParamInterface<int> {
 protected:
  void WinSeries() {
    const std::map<int, int> multiplyingPrize{{1129, 6}, {1133, 3}};
    Spin(machine == 1138 ? "free spins" : "bonus");
    // Spin has returned, so the bonus is dealt and its prize can be replaced before it is played.
    // The other two machines keep what they were dealt.
    if (multiplyingPrize.contains(machine))
      desk::At(Player()["seats"], std::to_string(machine) + "/bonus/prize") = multiplyingPrize.at(machine);
    // These wait in the queue for the first three free spins.
    for (const char* outcome : {"win", "nothing", "win"}) desk::AskFor(Player(), outcome);
  }
};
INSTANTIATE_TEST_SUITE_P(Slots, MultipliedSeries, testing::Values(1129, 1133, 1135, 1138),
                         testing::PrintToStringParamName());

TEST_P(MultipliedSeries, ShowsItsMultiplierAtEveryWinAndNoLonger) {
  StartAt(GetParam());
  auto shown = std::make_shared<int>();
  Slot::OnShowWinMultiplier.Add([shown] { ++*shown; });
  WinSeries();
  // Once the fourth is counted at the server, the three arranged ones are over: win, nothing, win
  // make 2.
  PlayUntil("the fourth free spin", [&] { return Seat()["played"].Int() == 4; });
  EXPECT_EQ(*shown, 2);
  PlayToTheEnd();
  *shown = 0;
  // A win outside the series must not show the multiplier.
  Play("win");
  EXPECT_EQ(*shown, 0);
}

TEST_F(MachineJourney, AWinIsCountedToItsEndBeforeTheNextSpinComesByItself) {
  StartAt(1138);
  auto won = std::make_shared<std::int64_t>();
  auto unfinished = std::make_shared<int>();
  Slot::OnSuppliedResults.Add([won] { *won = Slot::instance->SpinResponse->totalWin; });
  Slot::OnStopSymbolsAnim.Add([this, won, unfinished] {
    // A spin without a win has nothing to count and is passed over.
    bool isNextSpin = Slot::instance->GetSlotState() == SlotState::ready && *won > 0;
    if (isNextSpin) *unfinished += game.Read("WinAmountText") != ToText(*won, "N0");
  });
  // Both speeds, as each has to leave the count its time.
  for (bool isFast : {false, true}) {
    Slot::instance->isFastMode = isFast;
    Spin("free spins");
    for (const char* outcome : {"win", "win", "win"}) desk::AskFor(Player(), outcome);
    PlayToTheEnd();
  }
  EXPECT_EQ(*unfinished, 0);
}

}  // namespace
