#include "journeys/machines/MachineJourney.h"
#include "ui/PopupManager.h"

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

TEST_F(MachineJourney, SettingsThatAreAskedForTwiceDuringTheBonusOf1101OpenOnceAfterIt) {
  StartAt(1101);
  Spin("bonus");
  Tap("startButton", 30);
  for (int tap = 0; tap < 2; ++tap, Run(1)) Tap("SettingsButton");
  PlayUntil("the settings", [] { return PopupManager::IsPopupDisplaying("SETTINGS"); });
  EXPECT_EQ(PopupManager::CheckForPopupsCount(), 0);
  PopupManager::removeAllPopupAndCloseCurrent();
}
