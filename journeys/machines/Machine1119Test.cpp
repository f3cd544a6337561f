/*
 * Breaks into the rounds of machine 1119 at awkward moments: a break between free spins, a return
 * to the lobby before a jackpot is told, and a scene that stands before its data. After each
 * return the screen is held against the server's seat or balance, which carry on across visits.
 */
#include "desk/game/Wallet.h"
#include "engine/basics/Format.h"
#include "journeys/machines/MachineJourney.h"
#include "player/balance/header.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"

GUIDE_TO_MACHINE(1119, .shows = {{"multiplied line", "Multiplier(Clone)"}});

TEST_F(MachineJourney, TheChosenFreeSpinsOf1119AreWonAgainAndGoOnAtTheNextVisit) {
  StartAt(1119);
  Spin("free spins");
  // Both outcomes are queued for the free spins to come: the first wins more of them, the second
  // pays.
  desk::AskFor(Player(), "free spins");
  desk::AskFor(Player(), "win");
  Tap("offer2", 30);
  PlayUntil("the third free spin", [&] { return Seat()["played"].Int() == 3; });
  TakeBreak(700);
  Run(1);
  WaitForLobby();
  EnterMachine(machine);
  EXPECT_FALSE(Shows("offer0"));
  desk::AskFor(Player(), "win");
  PlayUntil("the total of both visits",
            [&] { return game.Read("RemarksText") == "Total Win " + engine::ToText(Seat()["won"].Int(), "N0"); });
  PlayToTheEnd();
  EXPECT_EQ(Seat()["played"].Int(), 10);
  EXPECT_EQ(Seat()["multiplier"].Int(), 3);
}

TEST_F(MachineJourney, AJackpotOf1119IsKeptByWhoLeavesBeforeItsPopupAndToldAtTheNextVisit) {
  StartAt(1119);
  auto before = desk::Coins(Player());
  Spin("jackpot");
  // The spin took the bet as well, so it is added back: with a bet of 100 and a win of 500 the
  // balance rises by 400, and 400 + 100 gives 500.
  auto won = desk::Coins(Player()) - before + Slot::instance->refs.credits->totalBet();
  WaitForReels();
  header::instance->ReturnToLobby(true);  // as a link does
  WaitForLobby();
  Run(2.5);  // the top bar counts up
  ExpectServersBalance();
  EnterMachine(machine);
  WaitForPopup("BONUS_GAME_END");
  Run(2);
  Look("told");
  EXPECT_EQ(game.Read("TotalWinAmount"), engine::ToText(won, "N0"));
  PlayToTheEnd();
  Play("nothing");
}

TEST_F(MachineJourney, The1119OpensThoughASaleHasTakenThePlaceOfItsTitle) {
  Start();
  // The delay leaves two seconds in which the scene exists without its data, time enough to hide
  // the title.
  server.Misbehave("slot/get_slots_game_data", desk::Fault::Delay(2).Times(1));
  VoraSceneManager::MoveToSlot(std::to_string(machine = 1119));
  WaitUntil("its scene", [] { return Slot::instance != nullptr; });
  World::Find("Title")->SetActive(false);
  PlayToTheEnd();
  Play("nothing");
}
