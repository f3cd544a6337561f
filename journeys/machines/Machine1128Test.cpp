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
  Run(5.5);
  EXPECT_TRUE(isLit("b9"));

  Play("jackpot");
  Look("highlight");
  auto light = "light" + std::to_string(Slot::instance->SpinResponse->personalJackpotClassicWin->jackpotNumWin->occur);
  EXPECT_TRUE(Shows(light));
  Play("nothing");
  EXPECT_FALSE(Shows(light));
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
