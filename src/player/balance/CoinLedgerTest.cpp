#include "player/balance/CoinLedger.h"

#include <gtest/gtest.h>

#include "engine/scene/Game.h"

using objectLogic::Money;
using objectLogic::Road;

namespace {

struct CoinLedgerTest : testing::Test {
  static void SetUpTestSuite() { CoinLedger::Listen(); }
  CoinLedgerTest() { Tell({.total = Total(1000), .isOfLogin = true}, Next(), Next()); }
  static std::optional<CoinLedger::Balance> Total(int coins) { return CoinLedger::Balance{coins}; }
  static std::int64_t Next() { return CoinLedger::Order::Next(); }
  static void Tell(const Money& money, std::int64_t asked, std::int64_t arrived) {
    objectLogic::OnMoney(money, {.asked = asked, .arrived = arrived}, asked ? Road::Http : Road::Socket);
  }
  static Decimal Shown() { return CoinLedger::Shown().coins; }

  TestGame game;
};

// The purchase below is answered before the spin that the server played first.
TEST_F(CoinLedgerTest, ABalanceThatOvertakesASpinLeavesItsWinToTheMachine) {
  CoinLedger::BeginMachine(1101);
  auto spin = Next(), purchase = Next();
  Tell({.total = Total(1600)}, purchase, Next());
  EXPECT_EQ(Shown(), Decimal(1000));
  Tell({.total = Total(1400), .won = {500}, .paid = 100, .isOfMachine = true}, spin, Next());
  EXPECT_EQ(Shown(), Decimal(900));
  CoinLedger::ShowTotal(*Total(1600));
  EXPECT_EQ(Shown(), Decimal(1100));
  CoinLedger::ShowWins();
  EXPECT_EQ(Shown(), Decimal(1600));
}

// A spin pays a prize, too: its answer counts those coins already when the prize itself is told, and meanwhile other
// coins may have come that no balance names.
TEST_F(CoinLedgerTest, APrizeThatASpinHasCountedTakesNothingFromWhatCameBetween) {
  CoinLedger::BeginMachine(1101);
  Tell({.total = Total(1056), .won = {76}, .paid = 20, .isOfMachine = true}, Next(), Next());
  Tell({.won = {18}}, Next(), Next());
  CoinLedger::ShowChange(18, {});
  EXPECT_EQ(Shown(), Decimal(998));
  Tell({.total = Total(1056), .won = {6}}, 0, Next());
  EXPECT_EQ(Shown(), Decimal(998));
  CoinLedger::ShowTotal(*Total(1056), true);
  EXPECT_EQ(Shown(), Decimal(1004));
  CoinLedger::ShowWins();
  EXPECT_EQ(Shown(), Decimal(1074));
}

// The prize of a spin is pushed before that spin is answered, and the bet is just as much as the purchase before it.
TEST_F(CoinLedgerTest, APrizeComesAfterItsSpinThoughABalanceBeforeWouldFitIt) {
  CoinLedger::BeginMachine(1101);
  Tell({.total = Total(1004)}, Next(), Next());
  auto spin = Next();
  Tell({.total = Total(1040), .won = {40}}, 0, Next());
  Tell({.total = Total(1000), .won = {0}, .paid = 4, .isOfMachine = true}, spin, Next());
  CoinLedger::ShowTotal(*Total(1040), true);
  EXPECT_EQ(Shown(), Decimal(1040));
}

TEST_F(CoinLedgerTest, APrizeThatOvertakesItsSpinDoesNotGiveTheWinAway) {
  CoinLedger::BeginMachine(1101);
  auto spin = Next();
  Tell({.total = Total(1450), .won = {50}}, 0, Next());
  CoinLedger::ShowTotal(*Total(1450), true);
  EXPECT_EQ(Shown(), Decimal(1050));
  Tell({.total = Total(1400), .won = {500}, .paid = 100, .isOfMachine = true}, spin, Next());
  EXPECT_EQ(Shown(), Decimal(950));
  CoinLedger::ShowWins();
  EXPECT_EQ(Shown(), Decimal(1450));
}

// A room's prize, which only its pop-up tells, is as large as the piggy bank that was bought just before.
TEST_F(CoinLedgerTest, APrizeThatIsAsLargeAsAPurchaseCountsAllTheSame) {
  Tell({.total = Total(1040)}, Next(), Next());
  CoinLedger::ShowTotal(*Total(1040));
  CoinLedger::ShowChange(40, {});
  EXPECT_EQ(Shown(), Decimal(1080));
}

// One spin completes a room and finds a prize; their pop-ups come later, the room's after the way home.
TEST_F(CoinLedgerTest, TwoPrizesOfASpinCountOnceEach) {
  CoinLedger::BeginMachine(1121);
  auto spin = Next();
  Tell({.total = Total(1000), .won = {10}}, 0, Next());
  Tell({.total = Total(990), .won = {0}, .paid = 10, .isOfMachine = true}, spin, Next());
  Tell({.total = Total(990), .won = {0}, .paid = 10, .isOfMachine = true}, Next(), Next());
  CoinLedger::ShowTotal(*Total(1000), true);
  EXPECT_EQ(Shown(), Decimal(990));

  spin = Next();
  CoinLedger::Order room{.arrived = Next()};
  Tell({.won = {40}}, 0, room.arrived);
  Tell({.total = Total(1030), .won = {10}}, 0, Next());
  Tell({.total = Total(980), .won = {0}, .paid = 10, .isOfMachine = true}, spin, Next());
  EXPECT_EQ(Shown(), Decimal(980));
  CoinLedger::ShowTotal(*Total(1030), true);
  EXPECT_EQ(Shown(), Decimal(990));
  CoinLedger::EndMachine();
  EXPECT_EQ(Shown(), Decimal(990));
  CoinLedger::ShowChange(40, room);
  EXPECT_EQ(Shown(), Decimal(1030));
}

// The player has come back to the machine, and its reels turn to the next one.
TEST_F(CoinLedgerTest, ALateBigWinIsToldWithoutThePresentOne) {
  CoinLedger::BeginMachine(1101);
  const auto late = Next();
  CoinLedger::EndMachine();
  CoinLedger::BeginMachine(1101);
  Tell({.total = Total(1700), .won = {300}, .paid = 100, .isOfMachine = true, .isOfBonus = true}, Next(), Next());
  CoinLedger::NoteUntoldWin();
  Tell({.total = Total(1500), .won = {600}, .paid = 100, .isOfMachine = true, .isOfBonus = true}, late, Next());
  EXPECT_EQ(CoinLedger::TakeUntoldWin(), Decimal(600));
  CoinLedger::EndMachine();
  EXPECT_EQ(CoinLedger::TakeUntoldWin(), Decimal(300)) << "nobody has seen it";
}

TEST_F(CoinLedgerTest, APrizeFromBeforeTheLoginIsInItsBalance) {
  CoinLedger::Order push{.arrived = Next()};
  Tell({.total = Total(2000), .isOfLogin = true}, Next(), Next());
  CoinLedger::ShowChange(40, push);
  EXPECT_EQ(Shown(), Decimal(2000));
}

}  // namespace
