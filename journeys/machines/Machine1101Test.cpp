#include "journeys/machines/MachineJourney.h"

TEST_F(MachineJourney, LampsTakeTheReelsThatWinTheBonusOf1101AndGiveThemBack) {
  StartAt(1101);
  Spin("bonus");
  WaitFor("Lamps/reel5");
  EXPECT_FALSE(Shows("Lamps/reel2"));
  Run(4);
  Look("lamps");
  EXPECT_FALSE(Shows("BONUS_GAME"));
  WaitForPopup("BONUS_GAME", 1);
  EXPECT_FALSE(Shows("Lamps/reel5"));
  PlayToTheEnd();
}
