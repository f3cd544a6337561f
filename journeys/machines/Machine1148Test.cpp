/*
 * Follows the featured symbol of machine 1148 from the ball that draws it to the reels that it
 * fills. The symbol is kept in the seat, in the preferences and in the user's record, so several
 * tests check that none of these frames a symbol once the free spins are over. Others lose the
 * ball's answer or have it asked for in another way.
 */
#include "engine/platform/Preferences.h"
#include "journeys/machines/MachineJourney.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/slots/SlotResumeRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSymbol.h"
#include "ui/PopupManager.h"

GUIDE_TO_MACHINE(1148, .bonusGames = {"free spins"});

TEST_F(MachineJourney, TheFeaturedSymbolOf1148FillsItsReelsAndLeavesNothingBehind) {
  StartAt(1148);
  Spin("free spins");
  // Fixes the featured symbol before the ball has shown it; the preference and the pictures below
  // must agree with this 2.
  desk::At(Player()["seats"], "1148/own") = 2;
  for (int spin = 0; spin < 8; ++spin) desk::AskFor(Player(), "win");
  auto& slot = *Slot::instance;
  PlayUntil("an expansion", [&] { return slot.SpinResponse && !slot.SpinResponse->aWinningLineFS.empty(); });
  EXPECT_EQ(Preferences::GetInt("Crystal1148Symbol"), 2);

  // Kept to tell this spin from the next: as long as the machine holds the same answer, no new
  // spin has come in.
  const auto answer = slot.SpinResponse;
  // A reel with a negative entry doesn't expand and is passed over. Any other reel must show the
  // featured symbol in all three rows.
  auto isFilled = [&] {
    for (int reel = 0; reel < 5; ++reel)
      for (int row = 0; row < 3 && answer->aFinalSymbolCombo_fs[0][reel] >= 0; ++row)
        if (slot.SymbolAt(reel, row)->GetSpriteRenderer()->sprite->name != "symbol_2") return false;
    return true;
  };
  WaitForReels();
  Run(0.2);
  // Another look at the queue must not start the next free spin while the reels are still to fill.
  PopupManager::CheckForPopups();  // as when any pop-up has closed
  WaitUntil("the reels to fill", isFilled, 8);
  Run(0.6);
  Look("expanded");
  EXPECT_TRUE(slot.SpinResponse == answer) << "the next spin has cut in";
  PlayUntil("the next spin", [&] {
    if (slot.SpinResponse == answer) EXPECT_THAT(game.Read("RemarksText"), testing::StartsWith("Total Win"));
    return slot.SpinResponse != answer;
  });

  PlayToTheEnd();
  EXPECT_FALSE(Preferences::Has("Crystal1148Symbol"));
  for (const auto& symbol : slot.GetObject().GetAllInChildren<SlotSymbol>(true)) {
    // The symbols are used again for later spins, so a frame or a block left on one would turn up
    // there.
    EXPECT_FALSE(symbol->IsWildConverted || symbol->blockAnimationController);
    if (symbol->GetSprite()) EXPECT_EQ(symbol->GetSpriteRenderer()->sprite, symbol->GetSprite());
  }
}

TEST_F(MachineJourney, AJackpotOf1148ShowsItsSymbolsFirst) {
  StartAt(1148);
  Spin("jackpot");
  WaitForReels();
  Run(1);
  EXPECT_FALSE(PopupManager::currentShownPopup);
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheBallOf1148AsksOverHttpWhenTheServerSaysSo) {
  StartAt(1148);
  GameState::user->enableBySwitch->cache = true;
  Play("free spins");
  EXPECT_EQ(server.Asked("slot/spin_bonus_selector_reel").size(), 1u);
  EXPECT_GT(Seat()["played"].Int(), 0);
}

TEST_F(MachineJourney, TheBallOf1148IsAskedAgainWhenItsAnswerWentWithTheConnection) {
  StartAt(1148);
  Spin("free spins");
  PlayUntil("the question", [&] { return !server.Asked("spin_bonus_selector_reel").empty(); });
  // The server has the question but the answer is lost with the sockets, so the free spins can
  // come only from asking again.
  server.DropSockets();
  PlayToTheEnd();
  EXPECT_GT(Seat()["played"].Int(), 0);
}

TEST_F(MachineJourney, WhoLeavesDuringTheLastFreeSpinOf1148FindsNoSymbolFramedLater) {
  Provoke("Generic FreeSpins Summary");  // its package may be late: then there is a simpler one
  StartAt(1148);
  Spin("free spins");
  // Shortens the free spins to one, so that leaving falls into the last of them.
  desk::At(Player()["seats"], "1148/left") = 1;
  PlayUntil("the last free spin", [&] { return Seat()["played"].Int() == 1; });
  LeaveMachine();
  EnterMachine(machine);
  PlayToTheEnd();
  for (const auto& symbol : Slot::instance->GetObject().GetAllInChildren<SlotSymbol>(true))
    EXPECT_FALSE(symbol->IsWildConverted);
}

TEST_F(MachineJourney, FreeSpinsThatTheLoginFoundAndThatAreOverFrameNothingAt1148) {
  Start();
  // The login's record is made by hand and names a symbol, while the server's seat has no free
  // spins. The machine must go by the seat.
  GameState::user->IsFreeSpins = std::make_shared<objectLogic::IsFreeSpins>();
  GameState::user->IsFreeSpins->special = std::make_shared<objectLogic::SpecialFreeSpins>();
  GameState::user->IsFreeSpins->special->bookSymbol = 2;
  EnterMachine(1148);
  Run(1);
  EXPECT_FALSE(IsHeard("tune_free"));
  for (const auto& symbol : Slot::instance->GetObject().GetAllInChildren<SlotSymbol>(true))
    EXPECT_FALSE(symbol->IsWildConverted);
}
