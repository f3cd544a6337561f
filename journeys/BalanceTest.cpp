// What can come between the server's balance and the top bar.
#include "desk/game/Prizes.h"
#include "desk/game/slots/Levels.h"
#include "journeys/machines/MachineJourney.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/header.h"
#include "records/PlayState.h"

using desk::Fault;

namespace {

// Several tests silence, delay or replace the answer to this request, since it is one of the ways
// in which a balance reaches the game.
constexpr const char* Card = "get_user_profile_by_id";

class Balance : public MachineJourney {
 protected:
  // Both sides are compared as text, so a balance too long for a 64-bit integer, as in RichPlayer,
  // is still compared digit by digit.
  bool IsRight() { return ShownBalance() == desk::Balance(Player()).ToText(); }
  // For changes that may take their time: it passes as soon as the two balances agree, whereas
  // IsRight judges the present moment.
  void WaitUntilRight(double seconds) {
    WaitUntil(
        "the server's balance", [&] { return IsRight(); }, seconds);
  }
};

// The coins are lost twice over: the collection's answer is broken and the first card gets none.
// So the balance is still wrong after 3 seconds and must come right within 30.
TEST_F(Balance, CoinsWhoseAnswerWasBrokenComeAllTheSame) {
  Start();
  Provoke("");
  server.Misbehave("vorastore/collect_user_bonus", Fault::Broken().Times(1));
  server.Misbehave(Card, Fault::Silence().Times(1));
  Tap("LobbyHourlyBonus/_collectButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Run(3);
  EXPECT_FALSE(IsRight());
  WaitUntilRight(30);
  // Still a single login, so the balance was put right within the session and not by logging in
  // anew.
  EXPECT_EQ(Player()["logins"].Int(), 1);

  // From here on requests are counted afresh. Twenty quiet seconds without a card show that the
  // game does not go on asking once the balance is right.
  server.ForgetAsked();
  Run(20);
  EXPECT_TRUE(server.Asked(Card).empty()) << "nothing has happened since";
}

TEST_F(Balance, APrizeThatWasPushedIntoALostSocketComesAllTheSame) {
  Start();
  Run(7);
  // The sockets must go before the prize is sent, or the push would simply arrive and nothing
  // would be tested.
  server.DropSockets();
  desk::SendPrizes(*casino, {desk::CoinsPrize(5000)}, "test");
  mayLosePushes = true;
  WaitUntilRight(30);
}

TEST_F(Balance, ALateCardTakesNoNewerCoinsAway) {
  Start();
  server.Misbehave(Card, Fault::Delay(4).Times(1));
  // The tap has to wait for this. Were the coins collected before the card is asked for, the card
  // would not be older than they are.
  WaitUntil("the card is asked for", [&] { return !server.Asked(Card).empty(); });
  Tap("LobbyHourlyBonus/_collectButton");
  // Nine seconds outlast the card's delay of four, so the comparison is made after the late answer
  // has come.
  Run(9);
  EXPECT_TRUE(IsRight());
}

TEST_F(Balance, ACardThatNamesNoCoinsTakesNoneAway) {
  Start();
  // The answer has no field for coins at all. That must be taken as no news, not as a balance of
  // zero.
  casino->On(Card, [](auto&, auto&) { return engine::Json::Object{{"isCurrentUser", true}}; });
  WaitUntil("the card is asked for", [&] { return !server.Asked(Card).empty(); });
  Run(1);
  EXPECT_TRUE(IsRight());
}

TEST_F(Balance, AJackpotThatAnotherPrizeHasBroughtIsNotAddedAgain) {
  StartAt(1119);
  PlayToTheEnd();
  Spin("jackpot");
  // Sent while the jackpot is still being shown. If the game added the jackpot once more at the
  // end of its show, the balance would be too high.
  desk::SendPrizes(*casino, {desk::CoinsPrize(5000)}, "test");
  PlayToTheEnd();
  Run(3);
  EXPECT_TRUE(IsRight());
}

TEST_F(Balance, AWinThatIsShownLateKeepsWhatWasCollectedMeanwhile) {
  StartAt(1101);
  Spin("win");
  // Long enough for the spin to be under way, short enough that its win has not been shown to the
  // end.
  Run(0.3);
  // The server and the game each get the same 5000, one by Pay and the other by the command below.
  // Change one amount and the other must follow, or the last comparison fails.
  desk::Pay(Player(), 5000);
  New<SetVoraCoinsCommand>()->WithDeltaVoraCoins(5000).Execute();  // as a mission does
  PlayToTheEnd();
  Run(3);
  EXPECT_TRUE(IsRight());
}

TEST_F(Balance, APrizeBelowTheBetThatIsPushedBeforeALostSpinsAnswerComesAllTheSame) {
  StartAt(1101);
  // The order in this hook matters: the prize goes out first, and the balance is written into the
  // spin's answer after it.
  casino->OnSpin([this](desk::Spin& spin, desk::Player& player) {
    desk::SendPrizes(*casino, {desk::CoinsPrize(5000)}, "test");
    desk::NameBalance(spin.answer, player);
  });
  // Half a second of delay lets the pushed prize overtake the answer. The spin wins nothing and
  // costs more than 5000, so the balance falls although a prize has come.
  server.Misbehave("slot/spin", Fault::Delay(0.5).Times(1));
  Play("nothing");
  Run(3);
  EXPECT_TRUE(IsRight());
}

TEST_F(Balance, WhatIsBoughtBeforeAnOldSpinIsAnsweredStays) {
  Prepare();
  // Set between Prepare and StartAt, so that the player already logs in with this balance.
  desk::SetBalance(Player(), 2'500'000);
  StartAt(1101);
  // Two cut-offs keep the spin unanswered while the player goes to the store, so its answer is
  // older than the purchase.
  server.Misbehave("slot/spin", Fault::CutOff().Times(2));
  Spin("nothing");
  Tap("CoinStoreButton");
  Tap("buyCoins 0/buyButton");
  WaitFor("collect");
  Run(12);
  Tap("collect");
  Run(4);
  EXPECT_TRUE(IsRight());
  // The label shows the points in groups of digits, so the server's number goes through the same
  // "N0" format before the two are compared.
  EXPECT_EQ(game.Read("_vipPointsAmountLabel"), engine::ToText(Player()["vipPoints"].Int(), "N0"));
  Play("nothing");
}

TEST_F(Balance, ASpinThatWasLeftIsAnsweredAfterThoseOfTheNextMachine) {
  StartAt(1101);
  PlayToTheEnd();
  server.Misbehave("slot/spin", Fault::Delay(60).Times(1));
  server.Misbehave("slot/spin", Fault::Delay(4.4).Times(1));
  Spin("nothing");
  // The machine is left while its spin is unanswered. The big win at the next machine then raises
  // the balance, and the old answer must not set it back.
  header::instance->ReturnToLobby(true);
  WaitForLobby();
  EnterMachine(1117);
  Play("big win");
  Run(3);
  EXPECT_TRUE(IsRight());
}

TEST_F(Balance, ABonusThatIsCollectedLateTakesNoNewerCoinsAway) {
  StartAt(1167);
  Spin("bonus");
  // The seat's bonus turns null on the server before the game has shown the payment to the end.
  // The prize is sent in that gap.
  PlayUntil("the bonus is paid", [&] { return Seat()["bonus"].IsNull(); });
  Run(0.5);
  desk::SendPrizes(*casino, {desk::CoinsPrize(5000)}, "test");
  PlayToTheEnd();
  Run(3);
  EXPECT_TRUE(IsRight());
}

TEST_F(Balance, ABattlesPurseStaysWithWhoLeavesBeforeItsFreeSpins) {
  StartAt(1124);
  Spin("bonus");
  PlayUntil("the battle is won", [&] { return Seat()["bonus"].IsNull(); });
  PlayUntil("the battle has closed", [&] { return !Shows("BONUS_GAME"); });
  // Leaves just after the bonus game has closed, before its free spins could bring the purse into
  // the balance.
  Run(0.2);
  header::instance->ReturnToLobby(true);
  Run(4);
  EXPECT_TRUE(IsRight());
}

// The next spin reaches a level. One that raises the bets has a pop-up, whose bonus the spin's balance lacks.
class LevelsBonus : public Balance {
 protected:
  // The level is set one below the wanted one, with more than enough experience for the next spin
  // to lift it: StartBelow(150) gives a player of level 149. Both are written before StartAt, so
  // the login already tells them.
  void StartBelow(int level) {
    Prepare(Veteran({"level-up pop-up"}));
    Player()["level"] = level - 1;
    Player()["experience"] = 1'000'000'000'000'000;
    StartAt(1101);
  }
  // The comparison stands here so that it ends each test of this fixture. It has to run before the
  // base's TearDown, while the game is still up.
  void TearDown() override {
    Run(4);
    ExpectServersBalance();
    Balance::TearDown();
  }
};

TEST_F(LevelsBonus, IsNotAddedAgainAfterABonusGame) {
  StartBelow(150);
  Play("bonus");
}

TEST_F(LevelsBonus, ComesWhereNoPopupMayOpen) {
  StartBelow(150);
  // This flag is global, so it is set back below; otherwise it would stay set for whatever runs
  // next. It is true just for the spin and the half second in which the pop-up would come.
  PlayState::isInSurvivorSlot = true;
  Spin("win");
  Run(0.5);
  PlayState::isInSurvivorSlot = false;
  PlayToTheEnd();
}

// A balance that no number can hold comes as a text. Where an answer names only what it adds, the text grows by that.
struct Deed {
  int machine;
  const char* outcome;
  // The printed machine number becomes the test's name through PrintToStringParamName. Two deeds
  // at the same machine would get the same name, which GoogleTest refuses.
  friend void PrintTo(const Deed& deed, std::ostream* out) { *out << deed.machine; }
};
class RichPlayer : public Balance, public testing::WithParamInterface<Deed> {};
INSTANTIATE_TEST_SUITE_P(Balance, RichPlayer,
                         testing::Values(Deed{1101, "bonus"}, Deed{1121, "jackpot"}, Deed{1131, "bonus"},
                                         Deed{1157, "bonus"}, Deed{1163, "jackpot"}),
                         testing::PrintToStringParamName());

TEST_P(RichPlayer, SeesEveryCoin) {
  Prepare();
  // 10^10 times 10^10 is 10^20, while a 64-bit integer ends near 9.2 times 10^18. The first factor
  // is a Decimal so that the product is not computed in integers.
  desk::SetBalance(Player(), Decimal(10'000'000'000) * 10'000'000'000);
  StartAt(GetParam().machine);
  Play(GetParam().outcome);
  // Play has finished one round; this second one is left open, so that the prize arrives in the
  // middle of it.
  Spin(GetParam().outcome);
  desk::SendPrizes(*casino, {desk::CoinsPrize(5000)}, "test");
  PlayToTheEnd();
  EXPECT_TRUE(IsRight());
  Spin("win");
  // Leaves during the win, so the lobby must come to the right balance without the show having
  // ended.
  header::instance->ReturnToLobby(true);
  WaitForLobby();
  WaitUntilRight(8);
  Tap("LobbyHourlyBonus/_collectButton");
  WaitUntilRight(8);
  Tap("CoinStoreButton");
  Tap("buyCoins 0/buyButton");
  Tap("collect");
  WaitUntilRight(8);
}

TEST_F(Balance, BackInReachOfTheNumberIsShownAsOne) {
  // Start lies 1,000,000 below 10^18, so a big win carries the balance above that mark. Later it
  // is set to Start + Bet, which is 1,000,000 above, and a lost spin at this bet brings it back to
  // Start.
  constexpr std::int64_t Start = 999'999'999'999'000'000, Bet = 2'000'000;
  // The comma makes Prepare run before Player is asked for.
  desk::SetBalance((Prepare(), Player()), Start);
  StartAt(1101);
  Play("big win");
  desk::SetBalance(Player(), Start + Bet);
  Play("nothing");
}

}  // namespace
