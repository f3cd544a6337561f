/*
 * Checks that machine 1121 recovers: a symbol that was turned wild must be plain at the next spin,
 * and a spin whose answer is cut off must still be played to its end.
 */
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/SlotSymbol.h"

GUIDE_TO_MACHINE(1121, .shows = {{"wild pole", "Symbol_09(Clone)/wild"}});

TEST_F(MachineJourney, AWildPoleOf1121ComesBackFromThePoolAsAPlainOne) {
  StartAt(1121);
  Play("wild pole");
  EXPECT_TRUE(Shows("Symbol_09(Clone)/wild"));
  Play("nothing");
  for (const auto& symbol : engine::World::Find("SlotMachine")->GetAllInChildren<SlotSymbol>(true))
    EXPECT_FALSE(symbol->IsWildConverted);
}

TEST_F(MachineJourney, ASpinOf1121WhoseAnswerIsLostIsAskedForAgain) {
  StartAt(1121);
  // The fault strikes once, so the second request gets through.
  server.Misbehave("slot/spin", desk::Fault::CutOff().Times(1));
  Play("jackpot");
}
