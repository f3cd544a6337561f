/*
 * Plays the bets and pick bonuses of machines 1131 and 1143 against a server whose answers the
 * tests can steer. A test spins for the bonus, may fix the order of its outcomes or spoil the
 * requests, then picks and compares the screen with the seat the server keeps. Leaving halfway,
 * losing a pick and leaving after the last one are covered too.
 */
#include "desk/game/Prizes.h"
#include "desk/game/slots/Machine.h"
#include "engine/basics/Format.h"
#include "engine/motion/Animator.h"
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"

GUIDE_TO_MACHINE(1131, .taps = {"coin0", "coin1", "coin2", "coin3", "coin4", "coin5", "coin6", "coin7", "coin8"},
                 .complaints = {"Failed to get bonus result"}, .firstTap = "option1");

TEST_F(MachineJourney, TheBetOf1131IsChosenInItsPopupAndOpensTheTopJackpots) {
  StartAt(1131);
  auto changes = [&] { return server.Asked("slot/slots_bet_option_change").size(); };
  // Kept as the yardstick: option3 must bring five times this bet, both on screen and, after a
  // spin, in the seat.
  const std::int64_t usual = Slot::instance->refs.credits->totalBet();
  EXPECT_EQ(changes(), 0u);
  EXPECT_TRUE(Shows("DisabledJackpotMega"));
  EXPECT_EQ(game.Read("NoticeWindowMega/words"), "BET 10M");

  Tap("BetIncrease");
  WaitForPopup("CHOOSE_BET_POPUP");
  Run(1);
  Look("bets");
  // Set before the tap, so that the first three requests for the change go unanswered; the long
  // wait below leaves time for asking again.
  server.Misbehave("slot/slots_bet_option_change", desk::Fault::Silence().Times(3));
  Tap("option3");
  WaitUntil(
      "the server to hear of it", [&] { return Seat()["own"]["option"].Int() == 3; }, 60);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
  EXPECT_EQ(Slot::instance->refs.credits->totalBet(), 5 * usual);
  EXPECT_FALSE(Shows("DisabledJackpotMega"));
  EXPECT_TRUE(Shows("DisabledJackpotUltimate"));
  Play("nothing");
  EXPECT_EQ(Seat()["totalBet"].Int(), 5 * usual);

  Tap("BetIncrease");
  Tap("option4");
  WaitUntil("the sign of the highest bet",
            [] { return World::Find("MaxBetSagaAnimator")->Get<Animator>()->Playing() == "Win"; });
}

// Its bets are few: the place of another machine's in their table would be the highest.
TEST_F(MachineJourney, TheBetOf1131ComesBackAfterFreeSpinsThoughNoneIsRemembered) {
  // Has to come before StartAt, since it alters the login answer itself.
  Prepare().OnLogin([](Json& login) { desk::At(login, "user/enableBySwitch/EnableBetMemory") = false; });
  StartAt(1101);
  PlayToTheEnd();
  Tap("BetDecrease");
  LeaveMachine();
  machine = 1131;
  desk::SendPrizes(*casino, {desk::FreeSpinsPrize(machine, 1)}, "test");
  // Slot::instance is null between machines, so it is tested before the seat is looked at.
  PlayUntil("the free spin", [&] { return Slot::instance && Seat()["played"].Int() == 1; });
  PlayToTheEnd();
  EXPECT_EQ(Slot::instance->refs.credits->totalBet(), Seat()["totalBet"].Int()) << "the usual one";
}

TEST_F(MachineJourney, TheTurnedCoinsOf1131AreTurnedAgainForWhoComesBack) {
  StartAt(1131);
  Spin("bonus");
  WaitForReels();
  Run(1);
  EXPECT_FALSE(Shows("BONUS_GAME")) << "the coins fly into the pot first";
  WaitFor("JackpotsWrapper");
  Run(1.3);
  Look("pot");
  PlayUntil("five picks", [&] { return Seat()["bonus"]["revealed"].Size() == 5; });
  // Taken before leaving, so that the coins are compared with what was picked in the first visit.
  const Json revealed = Seat()["bonus"]["revealed"];
  LeaveMachine();
  EnterMachine(machine);
  WaitFor("coin0");
  Run(2);
  Look("resumed");
  // flip_coin carries both facts about a pick: an entry of value 2 is expected as 2 if qualified
  // and as 20 if not.
  for (const Json& entry : revealed.Elements())
    EXPECT_EQ(World::Find(fmt::format("coin{}", entry["index"].Int()))->Get<Animator>()->GetInt("flip_coin"),
              entry["value"].Int() * (entry["qualified"].Bool() ? 1 : 10));
  PlayToTheEnd();
}

class LostPickOf1131 : public MachineJourney {
 protected:
  void OpenPotOnABadLine() {
    StartAt(1131);
    Spin("bonus");
    WaitFor("coin0");
    Run(3);
    Provoke("slots_bonus_game");
    Provoke("Failed to get bonus result");
  }
};

TEST_F(LostPickOf1131, TurnsWithTheNext) {
  OpenPotOnABadLine();
  // The five cut-offs begin only once the pot is open, so they hit the picks and not the way into
  // the bonus.
  server.Misbehave("slot/slots_bonus_game", desk::Fault::CutOff().Times(5));
  Pick("coin0");
  Run(40);
  Pick("coin1");
  WaitUntil("both to turn", [] {
    auto isTurned = [](const char* coin) { return World::Find(coin)->Get<Animator>()->GetInt("flip_coin") > 0; };
    return isTurned("coin0") && isTurned("coin1");
  });
  PlayUntil("the jackpot", [&] { return Shows("BONUS_JACKPOT"); });
  PlayUntil("its end", [&] { return !Shows("BONUS_JACKPOT"); });
  Run(0.2);
  EXPECT_TRUE(OffersSpin()) << "no coins fly after the bonus";
  PlayToTheEnd();
}

TEST_F(LostPickOf1131, TurnsOnceTheLineIsBackIfItWasTheLast) {
  OpenPotOnABadLine();
  // With a single entry in the order the first pick is also the last, so no later pick can bring
  // the lost one along.
  desk::At(Player()["seats"], "1131/bonus/order") = Json::List{0};
  server.Misbehave("slot/slots_bonus_game", desk::Fault::CutOff().Times(5));
  Pick("coin0");
  // More than six means at least seven requests, two beyond the five that are cut off.
  WaitUntil(
      "the line", [&] { return server.Asked("slot/slots_bonus_game").size() > 6; }, 60);
  WaitForPopup("BONUS_JACKPOT");
  PlayToTheEnd();
}

class JackpotOf1143 : public MachineJourney, public testing::WithParamInterface<int> {};
// Range leaves out its end, so the parameter runs from 0 to 3, matching the four names in the
// array below.
INSTANTIATE_TEST_SUITE_P(Slots, JackpotOf1143, testing::Range(0, 4));

TEST_P(JackpotOf1143, IsCollectedAfterItsThirdFlower) {
  StartAt(1143);
  Spin("bonus");
  // Three equal entries let one jackpot fill without others between. Parameter 2 gives 2, 2, 2 and
  // the name "major"; dots count from 0, so majorDot2 is the third.
  desk::At(Player()["seats"], "1143/bonus/order") = Json::List{GetParam(), GetParam(), GetParam()};
  Tap("startButton", 30);
  const std::string meter = std::array{"mini", "minor", "major", "grand"}[GetParam()];
  PlayUntil("its third star", [&] { return Shows(meter + "Dot2"); });
  EXPECT_FALSE(Shows("BONUS_JACKPOT"));
  PlayToTheEnd();
  ExpectServersBalance();

  Spin("bonus");
  WaitFor("startButton");
  // The expected amount is worked out from the server's seat in the second bonus, so a meter still
  // showing the collected jackpot would differ.
  desk::slots::Seat seat;
  seat.Read(Seat());
  WaitUntil("its meter", [&] { return !game.Read(meter + "Amount").empty(); });
  EXPECT_EQ(game.Read(meter + "Amount"),
            ToText(desk::slots::Machine::Find(1143)->JackpotAmount(seat, GetParam()), "N0"))
      << "its meter has begun anew";
  PlayToTheEnd();
}

TEST_F(MachineJourney, ASmallBetAt1143LocksTheGrandAndWhoLeavesAfterTheLastFlowerIsPaid) {
  StartAt(1143);
  Tap("BetDecrease");
  Spin("bonus");
  // By the array above, 0 is mini. The first four entries hold two of them, so miniDot1 shows and
  // miniDot2 does not; the fifth is the third mini and ends the bonus.
  desk::At(Player()["seats"], "1143/bonus/order") = Json::List{3, 0, 1, 0, 0};
  Tap("startButton", 30);
  for (int flower = 0; flower < 4; ++flower) {
    Pick("bud" + std::to_string(flower));
    Run(1.4);
  }
  WaitFor("miniDot1");
  Look("pond");
  EXPECT_TRUE(Shows("grandLocked"));
  EXPECT_FALSE(Shows("bloom0"));
  EXPECT_FALSE(Shows("miniDot2"));
  Pick("bud4");
  // The seat's bonus turns null once the server has settled it; leaving right after that checks
  // that the balance still agrees when the celebration is not watched.
  WaitUntil("the last answer", [&] { return Seat()["bonus"].IsNull(); });
  Run(0.3);
  LeaveMachine();
  Run(5);
  ExpectServersBalance();
}
