/*
 * Holds the screen of machine 1127 against the server's seat: the wild that moves through the free
 * spins, the sign that shows while a pick has no answer, and the sum that stays back while the
 * store is open.
 */
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"

GUIDE_TO_MACHINE(1127, .taps = {"box0", "box1", "box2", "box3"});

TEST_F(MachineJourney, OneWildOf1127WalksOntoTheWildReelsAlsoWhenSpinsAreWonAgain) {
  StartAt(1127);
  Spin("free spins");
  desk::AskFor(Player(), "free spins");
  // A reference, so that each round of the loop sees the list as it is after that spin.
  auto& wilds = Slot::instance->instatiedRandomBigSymbols;
  for (int played = 1; played <= 4; ++played) {
    PlayUntil("a free spin", [&] { return Seat()["played"].Int() == played; });
    WaitForReels();
    // An assertion that stops the test, as the next lines read the first element.
    ASSERT_EQ(wilds.size(), 1u);
    int left = wilds[0].position(0, 1);
    EXPECT_NEAR(wilds[0].randObject->place.LocalPosition().x, Slot::instance->ReelAt(left)->GetIndexPosition(0).x,
                0.01);
    // The wild is two reels wide: with its left edge on reel 1, all rows of reels 1 and 2 must be
    // wild in the result too.
    for (int row = 0; row < 3; ++row)
      for (int reel : {left, left + 1}) EXPECT_EQ(Slot::instance->suppliedResult(row, reel), 10);
  }
  Look("wild");
  PlayToTheEnd();
  Play("nothing");
  EXPECT_FALSE(Shows("BigWild(Clone)"));
}

TEST_F(MachineJourney, ALatePickOf1127ShowsThatItWaits) {
  StartAt(1127);
  Spin("bonus");
  Tap("startButton", 30);
  Run(1);
  server.Misbehave("slot/slots_bonus_game", desk::Fault::Delay(3).Times(1));
  Pick("box0");
  // Well within the three seconds of the delay, so the pick is still without an answer.
  Run(1.2);
  Look("waits");
  EXPECT_TRUE(Shows("System/WaitingSign(Clone)"));
  PlayToTheEnd();
  EXPECT_FALSE(Shows("WaitingSign(Clone)"));
}

TEST_F(MachineJourney, TheSumOf1127ComesOnceTheStoreIsClosed) {
  StartAt(1127);
  Spin("bonus");
  PlayUntil("the last box", [&] { return Seat()["bonus"].IsNull(); });
  Tap("CoinStoreButton");
  WaitForPopup("OPEN_STORE");
  Run(5);
  EXPECT_FALSE(Shows("BONUS_GAME_END"));
  Tap("closeButton");
  WaitForPopup("BONUS_GAME_END");
  PlayToTheEnd();
}
