#include "player/balance/CoinLedger.h"

#include <gtest/gtest.h>

#include "engine/scene/Game.h"

using objectLogic::Money;
using objectLogic::Road;

namespace {

struct CoinLedgerTest : testing::Test {
  CoinLedgerTest() {
    CoinLedger::Listen();
    Tell({.total = Total(1000), .isOfLogin = true}, Next(), Next());
  }
  static std::optional<CoinLedger::Balance> Total(int coins) { return CoinLedger::Balance{coins}; }
  static std::int64_t Next() { return CoinLedger::Order::Next(); }
  static void Tell(const Money& money, std::int64_t asked, std::int64_t arrived) {
    objectLogic::OnMoney(money, {.asked = asked, .arrived = arrived}, Road::Http);
  }
  static Decimal Shown() { return CoinLedger::Shown().coins; }

  TestGame game;
};

// The purchase below is answered before the spin that the server played first.
TEST_F(CoinLedgerTest, ABalanceThatOvertakesASpinLeavesItsWinToTheMachine) {
  CoinLedger::BeginMachine();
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

}  // namespace
