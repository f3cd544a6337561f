// What can come between the server's balance and the top bar.
#include "desk/game/PrizeMessages.h"
#include "desk/game/Prizes.h"
#include "journeys/machines/MachineJourney.h"

using desk::Fault;

namespace {

constexpr const char* Card = "get_user_profile_by_id";

class Balance : public MachineJourney {
 protected:
  bool IsRight() { return ShownBalance() == desk::Balance(Player()).ToText(); }
  void WaitUntilRight(double seconds) {
    WaitUntil(
        "the server's balance", [&] { return IsRight(); }, seconds);
  }
};

TEST_F(Balance, CoinsWhoseAnswerWasBrokenComeAllTheSame) {
  Start();
  Provoke("");
  server.Misbehave("vorastore/collect_user_bonus", Fault::Broken().Times(1));
  server.Misbehave(Card, Fault::Silence().Times(1));
  Tap("LobbyHourlyBonus/_collectButton");
  Run(3);
  EXPECT_FALSE(IsRight());
  WaitUntilRight(30);
  EXPECT_EQ(Player()["logins"].Int(), 1);

  server.ForgetAsked();
  Run(20);
  EXPECT_TRUE(server.Asked(Card).empty()) << "nothing has happened since";
}

TEST_F(Balance, APrizeThatWasPushedIntoALostSocketComesAllTheSame) {
  Start();
  Run(7);
  server.DropSockets();
  desk::SendPrizes(*casino, {desk::CoinsPrize(5000)}, "test");
  mayLosePushes = true;
  WaitUntilRight(30);
}

TEST_F(Balance, ALateCardTakesNoNewerCoinsAway) {
  Start();
  server.Misbehave(Card, Fault::Delay(4).Times(1));
  WaitUntil("the card is asked for", [&] { return !server.Asked(Card).empty(); });
  Tap("LobbyHourlyBonus/_collectButton");
  Run(5);
  EXPECT_TRUE(IsRight());
}

TEST_F(Balance, AJackpotThatAnotherPrizeHasBroughtIsNotAddedAgain) {
  StartAt(1119);
  PlayToTheEnd();
  Spin("jackpot");
  desk::SendPrizes(*casino, {desk::CoinsPrize(5000)}, "test");
  PlayToTheEnd();
  Run(3);
  EXPECT_TRUE(IsRight());
}

}  // namespace
