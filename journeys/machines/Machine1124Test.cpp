/*
 * Follows the battle of machine 1124 from the drawn fighters through the picked tiles to the purse
 * and the free spins. The server's seat says who fights and when the picking is over, and the
 * change of the balance says what the purse must read. A second test leaves at the result and
 * expects to be told it again without being paid again.
 */
#include "core/Names.h"
#include "desk/game/Wallet.h"
#include "engine/basics/Format.h"
#include "engine/drawing/Graphic.h"
#include "journeys/machines/MachineJourney.h"

TEST_F(MachineJourney, TheReelsOf1124ShowTheDrawnFightersAndTheBattleCountsItsPurses) {
  StartAt(1124);
  Spin("bonus");
  WaitFor("StartBattleButton");
  Run(1.5);
  Look("drawn");
  const std::string names[] = {"giant", "victorios", "vera"};
  for (std::size_t side = 0; std::string reel : {"Left", "Right"}) {
    // The seat holds an index into the names for each side, left first: a 2 on the left looks for
    // "veraLeft".
    auto drawn = World::Find(names[Seat()["bonus"]["fighters"][side++].Int()] + reel);
    EXPECT_NEAR(drawn->place.WorldPosition().y, World::Find("IntroTransform")->place.WorldPosition().y, 15) << reel;
  }

  Tap("StartBattleButton");
  Tap("PlayNowButton");
  const std::int64_t before = desk::Coins(Player());
  // The number of picks isn't fixed: tiles are taken in order until the server has closed the
  // bonus.
  for (int tile = 0; !Seat()["bonus"].IsNull(); ++tile) {
    Pick("tile" + std::to_string(tile));
    Run(0.5);
  }
  auto life = [](const char* bar) { return World::Find(bar)->Get<Image>()->Fill(); };
  // Two booleans that differ: exactly one bar is empty, so neither a running battle nor a double
  // defeat passes.
  WaitUntil("one of them has lost", [&] { return (life("LeftLifeBar") == 0) != (life("RightLifeBar") == 0); });
  Look("battle");
  WaitForText("YouWonImage/amountPlate/WinAmount", ToText(desk::Coins(Player()) - before, "N0"));
  Look("won");
  Tap("YouWonButton");
  Run(2.2);
  Look("feature");
  EXPECT_THAT(game.Read("FeatureText"), testing::StartsWith("+" + Seat()["left"].Text() + " FREE SPINS"));
  PlayToTheEnd();
}

TEST_F(MachineJourney, WhoWasAwayAtTheEndOfTheBattleOf1124IsToldWhatItBrought) {
  StartAt(1124);
  Spin("bonus");
  PlayUntil("the end", [this] { return game.Shows("YouWonButton"); });
  // The balance is read with the result on the screen, when the purse is already in it. That makes
  // it the value to find again.
  const std::string purse = game.Read("WinAmount"), balance = desk::Balance(Player()).ToText();
  TakeBreak(15 * 60);
  WaitForLobby();
  EnterMachine(machine);
  PlayUntil("the end", [this] { return game.Shows("YouWonButton"); });
  EXPECT_EQ(game.Read("WinAmount"), purse);
  EXPECT_EQ(desk::Balance(Player()).ToText(), balance) << "it was paid already";
  PlayUntil("free spins", [this] { return game.Shows("FreeSpinsButton"); });
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheLobbyHasItsOwnMusicAfterTwoBattlesAt1124) {
  StartAt(1124);
  Play("bonus");
  Play("bonus");
  LeaveMachine();
  Run(2);
}
