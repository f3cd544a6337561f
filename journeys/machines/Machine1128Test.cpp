/*
 * Reads the lights and meters of machine 1128 at set moments of a round. What the player sees must
 * keep pace with the show and not with the server, which knows the result as soon as the spin is
 * asked for.
 */
#include "engine/drawing/Graphic.h"
#include "journeys/machines/MachineJourney.h"
#include "records/slots/JackpotRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"

TEST_F(MachineJourney, TheBulbsOf1128LightInTurnAndItsJackpotStaysLitUntilTheNextSpin) {
  StartAt(1128);
  auto isLit = [](const char* bulb) {
    return Slot::instance->GetObject().Find("left")->Find(bulb)->Get<Graphic>()->color.r == 1;
  };
  Spin("win");
  WaitForReels();
  Run(1);
  EXPECT_TRUE(isLit("b4"));
  EXPECT_FALSE(isLit("b9"));
  // That makes 6.5 seconds since the reels stood: the later bulb has had its turn.
  Run(5.5);
  EXPECT_TRUE(isLit("b9"));

  Play("jackpot");
  Look("highlight");
  // The answer tells which jackpot was won, and its number completes the name of the light.
  auto light = "light" + std::to_string(Slot::instance->SpinResponse->personalJackpotClassicWin->jackpotNumWin->occur);
  EXPECT_TRUE(Shows(light));
  Play("nothing");
  EXPECT_FALSE(Shows(light));
}

TEST_F(MachineJourney, AMeterOf1128FallsOnlyOnceItsJackpotShows) {
  StartAt(1128);
  for (Json& pot : desk::At(Player()["seats"], "1128/pots").MakeList()) pot = 5'000'000;
  Play("nothing");
  Run(12);  // they creep
  auto sum = [&] {
    std::int64_t coins = 0;
    for (const char* meter : {"amount5", "amount6", "amount7", "amount8", "amount9"}) {
      std::string text = game.Read(meter);
      // std::stoll stops at the first comma: "5,000,000" would count as 5.
      std::erase(text, ',');
      coins += std::stoll(text);
    }
    return coins;
  };
  const auto before = sum();
  Spin("jackpot");
  WaitForReels();
  // The jackpot is won on the server by now, but a fall of the meters would give it away before
  // its pop-up.
  EXPECT_GE(sum(), before);
  WaitForPopup("CLASSIC_JACKPOT_WIN");
  Run(0.5);
  EXPECT_LT(sum(), before);
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheHighestJackpotOf1128IsExactAtTheHighestBet) {
  StartAt(1128);
  Tap("MaxBet");
  Run(0.5);
  // Beyond 32-bit integers, and a float would make it 15,539,999,744.
  EXPECT_EQ(game.Read("amount9"), "15,540,000,000");
}

TEST_F(MachineJourney, ADoubledWinOf1128ThrowsCoins) {
  StartAt(1128);
  Spin("free spins");
  desk::AskFor(Player(), "win");
  PlayUntil("the multiplier", [&] { return Shows("WinMultiplierText"); });
  Run(0.5);
  Look("coins");
  EXPECT_EQ(game.Read("WinMultiplierText"), "X2");
  EXPECT_TRUE(Shows("Coin(Clone)"));
  PlayToTheEnd();
}
