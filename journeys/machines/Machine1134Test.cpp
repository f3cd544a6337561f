#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"

TEST_F(MachineJourney, TheLastReelOf1134KeepsOnlyAWinnerInNoHurryWaiting) {
  StartAt(1134);
  auto anticipates = [&](const std::string& outcome) {
    Spin(outcome);
    bool hasAnticipated = game.RunUntil([] { return Slot::instance->ReelAt(3)->anticipation; }, 5);
    PlayToTheEnd();
    return hasAnticipated;
  };
  EXPECT_TRUE(anticipates("win"));
  EXPECT_FALSE(anticipates("nothing"));
  Tap("FastButton");
  EXPECT_FALSE(anticipates("win"));
}
