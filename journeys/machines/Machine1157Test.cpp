/*
 * Plays machine 1157, whose dives add a row to the reels, multiply wins and limit the bet, and
 * follows them through bonuses, free spins, breaks and new visits. What must outlast a visit lies
 * in the seat under "own", such as the spins left in a dive and the fill of the beaker. Tests
 * write to that record or to the player's balance and then check that the machine takes it up.
 * Others watch the bet, which may come from another machine and decides which jackpots are locked
 * and how full the beaker looks.
 */
#include "desk/game/Wallet.h"
#include "desk/game/slots/Levels.h"
#include "journeys/machines/MachineJourney.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "ui/PopupManager.h"

GUIDE_TO_MACHINE(1157, .shows = {{"bonus", "JackpotFeatureSign"}, {"dive", "GENERAL_POPUP"}});

TEST_F(MachineJourney, ADiveOf1157MultipliesOutlastsABonusAndEndsAtSeaLevel) {
  StartAt(1157);
  EXPECT_EQ(Slot::GetParticipatingRows(), 2);
  Spin("dive");
  WaitUntil("the dive", [] { return Slot::instance->CheckIfUnderWaterSpin(); });
  Run(2.5);
  Look("diving");
  PlayToTheEnd();
  EXPECT_EQ(Slot::GetParticipatingRows(), 3);
  // In a dive the bet it began with is the highest allowed, so it can be lowered but not raised.
  EXPECT_EQ(Slot::instance->GetMaxBetBySlot(), Slot::instance->refs.credits->getCurrentBet());

  Play("deeper");
  Spin("win");
  // A plain dive multiplies by 2, and going deeper raises that to 4.
  EXPECT_EQ(Slot::instance->WinMultiplier, 4);
  WaitForReels();
  Run(1);
  Look("multiplied");
  PlayToTheEnd();
  Spin("bonus");
  WaitFor("JackpotFeatureSign");
  EXPECT_FALSE(OffersSpin());
  Run(5.5);
  Look("bonus");
  PlayToTheEnd();
  Play("free spins");
  Spin("win");
  // The free spins and the bonus before them must leave the multiplier of the dive as it was.
  EXPECT_EQ(Slot::instance->WinMultiplier, 4);
  PlayToTheEnd();
  // The request itself has to say that the spin is under water, not just the picture.
  EXPECT_TRUE(server.Asked("slot/spin").back().Record()["isUnderwaterSpin"].Bool());
  Play("big win");  // its pop-up waits for the surface
  // Two rows again show that the dive is over, as it has three.
  EXPECT_EQ(Slot::GetParticipatingRows(), 2);
  Play("nothing");
}

TEST_F(MachineJourney, DeepDiveLabOpensWithTheBetThatThePlayerHasChosen) {
  StartAt(1160);
  std::string bet;
  // The first round lowers the bet in 1160, plays with it and moves on to 1157. The second starts
  // in 1157 and lowers the bet without a spin, so a bet that was merely chosen must be kept as
  // well.
  for (bool isPlayed : {true, false}) {
    for (int steps = 0; steps < 3; ++steps) Tap("BetDecrease");
    if (isPlayed) Play("nothing");
    bet = game.Read("TotalBetAmountText");
    LeaveMachine();
    // The assignment also moves the test to the new machine, so that later calls with this number
    // mean 1157.
    EnterMachine(machine = 1157);
    EXPECT_EQ(game.Read("TotalBetAmountText"), bet);
    PlayToTheEnd();
  }
  Play("nothing");
  LeaveMachine();
  EnterMachine(machine);
  EXPECT_EQ(game.Read("TotalBetAmountText"), bet);
}

TEST_F(MachineJourney, ABetThatCountsForTasksElsewhereDoesSoIn1157) {
  StartAt(1101);
  // The record holds a bet for one line, and machines may differ in their number of lines, so
  // totals are compared: 50 on 20 lines equals 100 on 10.
  const std::int64_t least = Player()["leastLineBet"].Int() * Slot::instance->Settings->linesNum;
  for (int steps = 0; steps < 3; ++steps) Tap("BetIncrease");
  Play("nothing");
  LeaveMachine();
  EnterMachine(machine = 1157);
  EXPECT_EQ(Player()["leastLineBet"].Int() * Slot::instance->Settings->linesNum, least);
  PlayToTheEnd();
}

TEST_F(MachineJourney, ALowerBetInADiveOf1157ComesBackAndItsLimitStays) {
  StartAt(1157);
  PlayToTheEnd();
  const std::string limit = game.Read("TotalBetAmountText");
  Spin("dive");
  // Six spins left and a machine at rest mean that the dive has begun and none of its spins is
  // used.
  PlayUntil("the water", [&] { return Seat()["own"]["spinsLeft"].Int() == 6 && IsAtRest(); });
  Tap("BetDecrease");
  Play("nothing");
  const std::string bet = game.Read("TotalBetAmountText");
  // Without this check the test could pass with a bet that had never changed.
  EXPECT_NE(bet, limit);
  LeaveMachine();
  EnterMachine(machine);
  PlayToTheEnd();
  EXPECT_EQ(game.Read("TotalBetAmountText"), bet);
  // One step up leads back to the bet the dive began with, and there the button must go dark.
  Tap("BetIncrease");
  EXPECT_EQ(game.Read("TotalBetAmountText"), limit);
  EXPECT_FALSE(World::Find("BetIncrease")->Get<Button>()->IsInteractable());
}

TEST_F(MachineJourney, FreeSpinsThatAreOverChangeNoBetAndAreNotOfferedBy1157) {
  Prepare().OnDocument("game data", [](desk::Json& data, auto&) {
    // Free spins whose number is 0 are used up. Their bet and lines are still in the data, and the
    // machine must neither take them over nor offer the spins.
    desk::At(data, "isFreeSpins") = desk::Json::Object{{"bet", 50}, {"lines", 20}, {"number", 0}};
  });
  StartAt(1101);
  EXPECT_EQ(Slot::instance->refs.credits->totalBet(), desk::UsualBet(desk::LevelOf(Player())));
  LeaveMachine();
  EnterMachine(1157);
  Run(2);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
}

TEST_F(MachineJourney, ADiveOf1157GoesOnWithItsBetAtTheNextVisit) {
  StartAt(1157);
  PlayToTheEnd();
  // A raised bet differs from the one on arrival, so a visit that merely fell back to that would
  // be noticed.
  Tap("BetIncrease");
  std::int64_t bet = Slot::instance->refs.credits->totalBet();
  Play("dive");
  LeaveMachine();
  EnterMachine(machine);
  PlayToTheEnd();
  EXPECT_EQ(Slot::instance->refs.credits->totalBet(), bet);
  EXPECT_EQ(Slot::instance->GetMaxBetBySlot(), Slot::instance->refs.credits->getCurrentBet());
}

TEST_F(MachineJourney, WhoComesBackPoorerToADiveOf1157CanPayForItsBet) {
  StartAt(1157);
  PlayToTheEnd();
  Play("dive");
  const std::int64_t bet = Slot::instance->refs.credits->totalBet();
  LeaveMachine();
  // Half the bet is all the player has left, so the machine must lower the dive's bet to exactly
  // that amount.
  desk::SetBalance(Player(), bet / 2);
  TakeBreak(700);
  WaitForLobby();
  EnterMachine(machine);
  PlayToTheEnd();
  EXPECT_EQ(Slot::instance->refs.credits->totalBet(), bet / 2);
  Play("nothing");
  // The spin at the lower bet still counts as one of the dive's six, which leaves five.
  EXPECT_EQ(Seat()["own"]["spinsLeft"].Int(), 5);
}

TEST_F(MachineJourney, TheBeakerOf1157IsAsFullAtTheNextVisit) {
  StartAt(1157);
  PlayToTheEnd();
  Tap("BetDecrease");
  Play("nothing");
  desk::At(Player()["seats"], "1157/own/fill") = 60;
  LeaveMachine();
  EnterMachine(machine);
  PlayToTheEnd();
  Play("nothing");
  // The spin may have added to the beaker, so 60 is the least it can hold.
  EXPECT_GE(Seat()["own"]["fill"].Int(), 60);
}

TEST_F(MachineJourney, ALowerBetElsewhereLeavesTheBeakerOf1157AsFull) {
  // Reads the level that the bar is drawn with: a fill of 60 in the seat shows as 0.6.
  auto gauge = [] { return World::Find("ProgressBarRenderer")->Get<Graphic>()->material->Number("_GaugeLevel"); };
  StartAt(1157);
  PlayToTheEnd();
  Play("nothing");
  const std::string bet = game.Read("TotalBetAmountText");
  desk::At(Player()["seats"], "1157/own/fill") = 60;
  LeaveMachine();
  EnterMachine(1160);
  Tap("BetDecrease");
  Play("nothing");
  LeaveMachine();
  ForgetBets();
  EnterMachine(machine);
  PlayToTheEnd();
  // The lower bet from 1160 has come along. One step up is the bet the beaker was filled with, and
  // there it must look full again.
  EXPECT_NE(game.Read("TotalBetAmountText"), bet);
  Tap("BetIncrease");
  EXPECT_EQ(game.Read("TotalBetAmountText"), bet);
  // The level moves gradually, so it gets time to settle before it is read.
  Run(3.2);
  EXPECT_GE(gauge(), 0.6f);
  Tap("BetIncrease");
  Run(3.2);
  // One step above the bet of the beaker there is nothing in it.
  EXPECT_EQ(gauge(), 0);
}

TEST_F(MachineJourney, ABonusOnTheLastFreeSpinOf1157EndsThem) {
  StartAt(1157);
  Spin("free spins");
  // Set once the free spins are won, so that the next one, which gets the bonus, is the last.
  Player()["seats"].MakeObject()["1157"].MakeObject()["left"] = 1;
  desk::AskFor(Player(), "bonus+win");
  PlayUntil("their summary", [&] { return Shows("FREE_SPINS_END"); });
  PlayToTheEnd();
  // Free spins take the machine under water, so their end must bring it up again.
  EXPECT_FALSE(Slot::instance->CheckIfUnderWaterSpin());
  ExpectServersBalance();
}

TEST_F(MachineJourney, WhoCollectsTheBonusOf1157AtOnceSeesAllOfIt) {
  StartAt(1157);
  Spin("bonus");
  WaitForPopup("BONUS_GAME_END", 60);
  Tap("CloseButton");
  // The pop-up is closed as soon as it shows, so both texts must jump to the full amount instead
  // of stopping somewhere in their count.
  EXPECT_EQ(game.Read("TotalWinAmount"), game.Read("WinAmountText"));
  PlayToTheEnd();
}

TEST_F(MachineJourney, ALockedJackpotOf1157RaisesTheBet) {
  StartAt(1157);
  PlayToTheEnd();
  // Below this bet the jackpots are locked, and a tap on one is meant to raise the bet to at least
  // that amount.
  auto isTooLow = [] { return Slot::instance->refs.credits->totalBet() < Slot::instance->Settings->jackpotMinBet; };
  while (!isTooLow()) Tap("BetDecrease");
  Run(0.5);
  Look("locked");
  Tap("JACKPOT_15");
  EXPECT_TRUE(isTooLow());
  WaitFor("JACKPOT_9");  // they take turns
  Tap("JACKPOT_9");
  EXPECT_FALSE(isTooLow());

  while (!isTooLow()) Tap("BetDecrease");
  WaitFor("JACKPOT_11");
  Spin("nothing");
  Tap("JACKPOT_11");
  // The tap during the spin is remembered: the bet stays until the reels stand and rises
  // afterwards.
  EXPECT_TRUE(isTooLow()) << "the reels still turn";
  WaitUntil("a higher bet", [&] { return !isTooLow(); });
}

TEST_F(MachineJourney, AHigherBetOf1157ShowsAnEmptyBeakerAndOutlastsNewBetOptions) {
  StartAt(1157);
  Play("nothing");
  Player()["seats"].MakeObject()["1157"].MakeObject()["own"].MakeObject()["fill"] = 60;
  // The machine learns of the new fill with the answer to a spin.
  Play("nothing");
  Look("beaker");
  auto gauge = [] { return World::Find("ProgressBarRenderer")->Get<Graphic>()->material->Number("_GaugeLevel"); };
  EXPECT_GE(gauge(), 0.6f);

  auto credits = Slot::instance->refs.credits;
  Tap("BetIncrease");
  Run(3.2);
  EXPECT_EQ(gauge(), 0);
  // Going back down must restore the level, as the fill belongs to the lower bet and was merely
  // out of sight.
  Tap("BetDecrease");
  Run(1.2);
  EXPECT_GE(gauge(), 0.6f);

  double bet = credits->getCurrentBetOption();
  // The new options leave out the bet in use. It has to be put in at its place: with a bet of 100,
  // {50, 200} becomes {50, 100, 200}.
  Slot::instance->SpinResponse->betOptions = {bet / 2, bet * 2};
  Slot::instance->BetChanged();
  EXPECT_EQ(Slot::instance->Settings->betOptions, (std::vector{bet / 2, bet, bet * 2}));
  EXPECT_EQ(credits->getCurrentBetOption(), bet);
}

TEST_F(MachineJourney, AutoSpinOf1157GoesOnThroughADiveAndABonus) {
  StartAt(1157);
  PlayToTheEnd();
  Slot::instance->SpinMode = SlotSpinMode::autoSpin;
  for (const char* outcome : {"dive", "bonus"}) desk::AskFor(Player(), outcome);
  Slot::instance->FireSpin();
  // One spin starts the dive and six are played under water, the first of them with the bonus.
  // That makes seven, so the ninth is past the surfacing.
  PlayUntil("a spin after surfacing", [&] { return server.Asked("slot/spin").size() == 9; });
  EXPECT_FALSE(Slot::instance->CheckIfUnderWaterSpin());
  // Auto spin would keep asking for spins, and the game would not come to rest.
  Slot::instance->SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
  ExpectServersBalance();
}

TEST_F(MachineJourney, ABonusInsideFreeSpinsOf1157GoesOnAtTheNextVisit) {
  StartAt(1157);
  Spin("free spins");
  desk::AskFor(Player(), "bonus");
  PlayUntil("the bonus", [&] { return Shows("JackpotFeatureSign"); });
  TakeBreak(700);
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  WaitForLobby();
  EnterMachine(machine);
  PlayUntil("the bonus again", [&] { return Shows("JackpotFeatureSign"); });
  PlayToTheEnd();
  // The free spin with the bonus must count once, though its bonus was begun in one visit and
  // finished in another.
  EXPECT_EQ(Seat()["played"].Int(), 6);
  ExpectServersBalance();
}

TEST_F(MachineJourney, FreeSpinsInADiveOf1157GoOnMultiplied) {
  StartAt(1157);
  Play("dive");
  Spin("free spins");
  PlayUntil("free spins", [&] { return Shows("FREE_SPINS"); });
  TakeBreak(700);
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  WaitForLobby();
  EnterMachine(machine);
  // Asked for after the return, so that the first free spin gets it.
  desk::AskFor(Player(), "win");
  PlayUntil("the first of them", [&] { return Seat()["played"].Int() == 1; });
  EXPECT_EQ(Slot::instance->WinMultiplier, 2);
  PlayToTheEnd();
}

TEST_F(MachineJourney, WhoLeaves1157AsItDivesForFreeSpinsLeavesNothingBehind) {
  StartAt(1157);
  Spin("free spins");
  PlayUntil("free spins", [&] { return Shows("FREE_SPINS"); });
  Run(2);
  Tap("FreeSpins(Clone)/stage/Button", 2);
  Tap("_backButton");
  WaitForLobby();
  WaitForNoPopup();
  // A pop-up that was still waiting its turn would turn up in the lobby.
  EXPECT_EQ(PopupManager::CheckForExitingPopupsCount(), 0);
}

TEST_F(MachineJourney, TheHumOf1157EndsWithASpinThatFails) {
  StartAt(1157);
  // The refusal holds for one request, so what follows is not disturbed.
  server.Misbehave("slot/spin", desk::Fault::Refusal(500).Times(1));
  Tap("SpinBtn");
  EXPECT_TRUE(IsHeard("hum"));
  WaitForPopup("slots_error_popup");
  // The hum may fade out, so it is given time before silence is expected.
  Run(4);
  EXPECT_FALSE(IsHeard("hum"));
  Tap("answer");
  WaitForLobby();
}
