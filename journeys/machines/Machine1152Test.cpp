/*
 * Compares the belt of prizes over the reels of machine 1152 with the one that the server keeps
 * for each bet. The belt must stay in step when the bet is raised, when the player leaves and
 * returns, and when free spins go on at another bet. The remaining tests listen: roar, reels and
 * jingles must stop or stay away at the right time.
 */
#include "journeys/machines/MachineJourney.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "services/playerSettings.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/machines/1152/SlotGame_1152.h"

GUIDE_TO_MACHINE(1152, .shows = {{"gorilla", "Symbol_13(Clone)"}});

namespace {

// From the leftmost reel to the place where prizes enter.
std::vector<int> ShownBelt() {
  // The order in which the places are found says nothing about where they stand, so they are
  // sorted by their position from left to right.
  auto places = World::FindAll<BeltItem>();
  std::ranges::sort(places, {}, [](const auto& place) { return place->GetPlace().LocalPosition().x; });
  std::vector<int> prizes;
  for (const auto& place : places) prizes.push_back(place->prizeId);
  return prizes;
}

}  // namespace

TEST_F(MachineJourney, TheBeltOf1152KeepsStepWithTheServersThroughARaisedBet) {
  StartAt(1152);
  PlayToTheEnd();
  EXPECT_THAT(ShownBelt(), testing::ElementsAre(4, 2, 1000, 1, 1001, 3));
  Spin("gorilla");
  Run(1.2);
  Look("roar");
  PlayToTheEnd();

  Tap("grandJpLock");
  // The tap raises the bet to the least that qualifies for the grand jackpot, which opens the lock
  // of the major one as well.
  EXPECT_EQ(Slot::instance->refs.credits->totalBet(), Slot::instance->Settings->minBetQualifiedArray[2]);
  EXPECT_FALSE(Shows("majorJpLock"));
  Play("nothing");
  auto shown = ShownBelt();
  EXPECT_EQ(shown[0], 4) << "the free spins of a lower bet are gone";
  // The belt has one place more than the server's list: the leftmost prize has already come over
  // the reels. The comparison therefore starts at the second place.
  EXPECT_EQ(std::vector(shown.begin() + 1, shown.end()), Slot::instance->SpinResponse->beltData->symbolArray);
}

TEST_F(MachineJourney, TheBeltOf1152KeepsStepWhenTheBetIsRaisedBeforeTheFirstSpin) {
  Start();
  EnterMachine(machine = 1152);
  Tap("grandJpLock");
  Play("nothing");
  auto shown = ShownBelt();
  EXPECT_EQ(std::vector(shown.begin() + 1, shown.end()), Slot::instance->SpinResponse->beltData->symbolArray);
}

// At the bet that brought them; a higher one shows from the start that it can't win them.
TEST_F(MachineJourney, TheBeltOf1152WaitsWithItsPrizesForWhoLeaves) {
  StartAt(1152);
  Play("nothing");
  const auto left = ShownBelt();
  ASSERT_THAT(left, testing::Contains(1000));
  // The first round returns at the same bet, the second at a raised one; both must find the prizes
  // where they were.
  for (bool isRaised : {false, true}) {
    LeaveMachine();
    if (isRaised) playerSettings::BetIndex = 1000;
    EnterMachine(machine);
    const auto found = ShownBelt();
    // The first place is left out, since its prize was used up by the last spin.
    EXPECT_TRUE(std::equal(found.begin() + 1, found.end(), left.begin() + 1)) << testing::PrintToString(found);
  }
  Look("raised");
  Play("nothing");
  // The spin at the raised bet brings that bet's own belt, without the prize of the lower one.
  EXPECT_THAT(ShownBelt(), testing::Not(testing::Contains(1000)));
}

TEST_F(MachineJourney, FreeSpinsOf1152ThatGoOnAtAHigherBetKeepTheJackpotsOfTheirBelt) {
  // Changes the data of a visit that finds free spins going on, so the first visit keeps its
  // ordinary belt. The 1001 is the prize to look for afterwards.
  Prepare(Veteran()).OnDocument("game data", [](desk::Json& data, desk::Player&) {
    if (!data["isFreeSpins"].IsNull()) desk::At(data, "beltSymbols") = desk::Json::List{2, 2, 2, 2, 1001};
  });
  StartAt(1152);
  Spin("free spins");
  PlayUntil("a free spin", [&] { return Seat()["played"].Int() == 1; });
  LeaveMachine();
  ForgetBets();
  // With the bets forgotten and the lowest one chosen, the belt has to follow the bet of the free
  // spins.
  playerSettings::BetIndex = 0;
  EnterMachine(machine);
  PlayUntil("the next one", [&] { return Seat()["played"].Int() == 2; });
  WaitForReels();
  EXPECT_THAT(ShownBelt(), testing::Contains(1001));
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheGorillaOf1152HasRoaredEnoughOnceItsJackpotIsCollected) {
  StartAt(1152);
  Spin("jackpot");
  PlayUntil("the jackpot", [&] { return Shows("CLASSIC_JACKPOT_WIN"); });
  PlayUntil("its end", [&] { return !Shows("CLASSIC_JACKPOT_WIN"); });
  EXPECT_TRUE(OffersSpin());
  Run(1);
  EXPECT_FALSE(IsHeard("roar"));
}

// The gorilla's machine rests half a second later than its reels.
TEST_F(MachineJourney, TheReelsOf1152FallSilentWhenAPressEndsAutoSpinAfterALoss) {
  StartAt(1152);
  Play("nothing");
  desk::AskFor(Player(), "nothing");
  HoldSpinButton();
  // Auto-spin is between two spins here, so the press ends it just as the next one is due.
  WaitUntil("a pause", [] { return Slot::instance->GetSlotState() == SlotState::ready; });
  Tap("SpinBtn");
  EXPECT_TRUE(IsHeard("press"));
  PlayToTheEnd();
  EXPECT_FALSE(IsHeard("reel_spin"));
}

TEST_F(MachineJourney, ABigWinOf1152HasItsFanfareAlone) {
  StartAt(1152);
  Spin("big win");
  WaitUntil("the fanfare", [] { return IsHeard("big_win_1"); });
  // The jingles of smaller wins must not sound along with the fanfare.
  for (int jingle = 1; jingle <= 4; ++jingle) EXPECT_FALSE(IsHeard(fmt::format("win_{}", jingle))) << jingle;
  PlayToTheEnd();
}
