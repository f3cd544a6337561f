/*
 * Plays the bonus of machine 1101 and looks at what lies over it: first the lamps that stand in
 * for the winning reels until the bonus pop-up comes, then the pages that the top bar opens while
 * the bonus is running.
 */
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

TEST_F(MachineJourney, WhatIsTappedInTheTopBarDuringTheBonusOf1101OpensAtOnce) {
  StartAt(1101, Veteran({"no album"}));
  Spin("bonus");
  Tap("startButton", 30);
  for (auto [button, popup] : {std::pair("SettingsButton", "SETTINGS"),
                               {"CoinStoreButton", "OPEN_STORE"},
                               {"PiggyButton", "PIGGY_BANK"},
                               {"HotSaleButton", "OPEN_STORE"}}) {
    Tap(button);
    WaitForPopup(popup);
    Run(2);
    // Closes by name, since the bonus is a pop-up too and has to stay open beneath.
    for (auto& shown : World::FindAll<PopupBase>())
      if (shown->popupName == popup) shown->ClosePopup();
    WaitUntil("the bonus alone", [] { return NamesOfPopups() == std::vector<std::string>{"BONUS_GAME"}; });
  }
  PlayToTheEnd();
}
