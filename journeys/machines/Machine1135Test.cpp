/*
 * Picks a bottle in the bonus of machine 1135 while the reels wait, then compares the signs that
 * appear with the multiplier in the server's seat.
 */
#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "journeys/machines/MachineJourney.h"

GUIDE_TO_MACHINE(1135, .taps = {"bottle1"});

TEST_F(MachineJourney, ThePickedBottleOf1135ShowsTheMultiplierAndTheReelsWaitForIt) {
  StartAt(1135);
  Spin("bonus");
  Tap("startButton", 30);
  WaitFor("bottle2");
  Run(0.5);
  Look("bottles");
  EXPECT_FALSE(IsAtRest());
  Tap("bottle2");
  Run(3.6);
  WaitUntil("the multipliers", [] {
    return std::ranges::all_of(std::array{"times0", "times1", "times2"}, [](const char* sign) {
      return World::Find(sign)->Get<SpriteRenderer>()->sprite != nullptr;
    });
  });
  Look("drunk");
  std::set<std::string> shown;
  for (const char* sign : {"times0", "times1", "times2"})
    shown.insert(World::Find(sign)->Get<SpriteRenderer>()->sprite->name);
  // A set drops duplicates, so three names mean three different multipliers.
  EXPECT_EQ(shown.size(), 3u);
  // The picked bottle shows what was won; the other two show what might have been.
  EXPECT_EQ(World::Find("times2")->Get<SpriteRenderer>()->sprite->name, "times_" + Seat()["multiplier"].Text());
  PlayToTheEnd();
  EXPECT_EQ(Seat()["played"].Int(), 8);
}
