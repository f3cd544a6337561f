/*
 * Checks TurnOf, which answers when a pop-up may come up, given who asks for it and what goes on
 * at that moment. A row holds one Moment and the turn expected for the player, the machine and the
 * game, and the loop asks for all three.
 */
#include "ui/PopupTurns.h"

#include <gtest/gtest.h>

namespace {

// The table of "The road of a pop-up" in docs/roads.md.
TEST(PopupTurnsTest, EachComesInItsTurn) {
  using enum Turn;
  struct Case {
    const char* goesOn;
    Moment moment;
    Turn player, machine, game;
  };
  // A row with several flags pins which one wins: with all five set, the page holds the player
  // back, the spin the machine and the tournament the game, though a page alone would hold back
  // all of them.
  const Case Cases[] = {
      {"nothing", {}, Now, Now, Now},
      {"a page is up", {.isPageUp = true}, AfterPage, AfterPage, AfterPage},
      {"a tapped one is on its way", {.doesPlayerWait = true}, Now, AfterWait, AfterWait},
      {"a spin", {.isSpinOn = true}, Now, AfterSpin, AfterSpin},
      {"auto-spin that had a page lately", {.hadPageLately = true}, Now, Now, AfterMoreSpins},
      {"between free spins", {.isFeatureOn = true}, Now, Now, AfterFeature},
      {"a free spin", {.isSpinOn = true, .isFeatureOn = true}, Now, AfterSpin, AfterFeature},
      {"between a survivor's spins", {.isTournamentOn = true}, Now, Now, AfterTournament},
      {"a tap in a survivor's free spin, and a page is up",
       {.isPageUp = true, .doesPlayerWait = true, .isSpinOn = true, .isFeatureOn = true, .isTournamentOn = true},
       AfterPage,
       AfterSpin,
       AfterTournament},
      {"the way into another scene", {.isOnTheWay = true}, AfterSpin, AfterSpin, AfterSpin},
  };
  for (auto& each : Cases) {
    EXPECT_EQ(TurnOf(Asker::Player, each.moment), each.player) << each.goesOn;
    EXPECT_EQ(TurnOf(Asker::Machine, each.moment), each.machine) << each.goesOn;
    EXPECT_EQ(TurnOf(Asker::Game, each.moment), each.game) << each.goesOn;
  }
}

}  // namespace
