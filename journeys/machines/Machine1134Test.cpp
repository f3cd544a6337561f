/*
 * Watches the last reel of machine 1134: it makes the player wait for a win at normal speed alone,
 * and its multiplier lies above the win lines while there is a win and below them afterwards.
 */
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SlotWinLines.h"

TEST_F(MachineJourney, TheLastReelOf1134KeepsOnlyAWinnerInNoHurryWaiting) {
  StartAt(1134);
  auto anticipates = [&](const std::string& outcome) {
    Spin(outcome);
    // Yields false if five seconds pass without it, so a spin that never anticipates is a result
    // and not a failure.
    bool hasAnticipated = game.RunUntil([] { return Slot::instance->ReelAt(3)->anticipation; }, 5);
    PlayToTheEnd();
    return hasAnticipated;
  };
  EXPECT_TRUE(anticipates("win"));
  EXPECT_FALSE(anticipates("nothing"));
  Tap("FastButton");
  EXPECT_FALSE(anticipates("win"));
}

TEST_F(MachineJourney, TheMultiplierOf1134LiesOverTheLinesOfItsWin) {
  StartAt(1134);
  Spin("win");
  WaitForReels();
  Run(1);
  auto slot = Slot::instance;
  auto multiplier = slot->SymbolAt(3, 2)->GetSpriteRenderer();
  int line = slot->refs.winLines->GetWinLineLayer();
  EXPECT_GT(multiplier->layer.order, line);
  PlayToTheEnd();
  Spin("nothing");
  EXPECT_LT(multiplier->layer.order, line);
  PlayToTheEnd();
}
