/*
 * Plays the daily and the hourly bonus from the lobby, with late, failing and refusing answers,
 * and also the gifts, the advert and the purchased booster that show beside them. A test sets up
 * the player on the simulated server, starts the game, taps, and then compares what is shown with
 * what the server holds. The daily tests begin with StartOnDay, which remembers the coins in a
 * shared field; ExpectGain later adds the expected sum to it. That field must therefore be filled
 * before the bonus is paid.
 */
#include "desk/game/Prizes.h"
#include "engine/widgets/Aim.h"
#include "journeys/Journey.h"
#include "player/adverts/WatchAdPopup.h"
#include "records/GameState.h"
#include "records/User.h"

namespace {

class Bonuses : public Journey {
 protected:
  static constexpr const char* Hourly = "LobbyHourlyBonus/_collectButton";

  // Makes yesterday the last day that was collected, with a streak one shorter than the wanted
  // day. StartOnDay(3) writes a streak of 2, and the login then offers day 3. The coins are noted
  // before Start, so nothing that the game does is missed.
  void StartOnDay(int day) {
    Prepare(Veteran({"daily bonus"}));
    Player()["dailyBonusTaken"] = desk::Now() / desk::Day - 1;
    Player()["dailyBonusStreak"] = day - 1;
    before = desk::Coins(Player());
    Start();
    WaitForPopup("DAILY_BONUS");
    Run(3.5);
    Look("offered");
  }

  // Waits for the exact sum, so a bonus that is paid twice fails as well as one that does not
  // come. The shown balance is plain digits, as std::to_string writes them.
  void ExpectGain(std::int64_t gain) {
    WaitUntil("the coins have arrived", [&] { return ShownBalance() == std::to_string(before + gain); });
  }

  // The server's coins before the bonus. Tests that do not use StartOnDay, or that play in
  // between, have to set it themselves.
  std::int64_t before = 0;
};

TEST_F(Bonuses, ADayThatWasClosedIsCollectedOnTheWayHome) {
  StartOnDay(3);
  Tap("board/_closeButton");
  WaitForNoPopup();
  EnterMachine(1101);
  // Coming back to the lobby is what brings the closed calendar up again; the test does not open
  // it.
  LeaveMachine();
  Tap("board/_collectButton");
  WaitForNoPopup();
  // The list of days starts at zero, so day 3 is found at index 2.
  ExpectGain(GameState::user->levelInfo->dailyBonus.at(2));
}

TEST_F(Bonuses, ADayThatWasClosedIsStillOfferedAfterANewLevel) {
  StartOnDay(3);
  Tap("board/_closeButton");
  WaitForNoPopup();
  EnterMachine(1101);
  // Enough experience for the very next spin to raise the level while the day is still
  // uncollected.
  Player()["experience"] = 1'000'000'000'000'000;
  Tap("SpinBtn");
  WaitUntil("the new level",
            [level = GameState::user->levelInfo->levelNum] { return GameState::user->levelInfo->levelNum > level; });
  LeaveMachine();
  WaitForPopup("DAILY_BONUS");
  auto offered = game.Read("day3/amount");
  // Noted anew, because the spin has changed the coins since StartOnDay. The gain is then compared
  // with the sum read from the calendar, as a new level may have changed what the day is worth.
  before = desk::Coins(Player());
  Tap("board/_collectButton");
  WaitForNoPopup();
  EXPECT_EQ(ToText(desk::Coins(Player()) - before, "N0"), offered);
}

TEST_F(Bonuses, TheFirstDayIsThereTheNextEvening) {
  Prepare(Newcomer({"daily bonus"})).GetPlayer();
  // The clock moves on between making the player and the first login, so 23 hours lie between the
  // two and the first day must still be offered.
  game.Time().Pass(23 * 3600);
  Start();
  Tap("board/_collectButton");
  WaitForNoPopup();
}

TEST_F(Bonuses, TheVaultPaysThoughItIsClosedWhileItOpens) {
  StartOnDay(7);
  Tap("board/_collectButton");
  // The seventh day opens a vault. Closing the calendar at this moment falls into the opening,
  // after the collection was asked for.
  Run(2.4);
  Look("open");
  Tap("board/_closeButton");
  WaitForNoPopup();
  ExpectGain(GameState::user->vaultAmount);
}

TEST_F(Bonuses, TheDayThatIsShownCountsAlsoAfterMidnight) {
  // Moves the clock to 15 seconds before midnight: with two hours left it passes 7200 - 15 = 7185
  // seconds. StartOnDay uses up some of the rest, and the 15 seconds after it lead into the next
  // day.
  game.Time().Pass(static_cast<double>(desk::Day - desk::Now() % desk::Day) / desk::Second - 15);
  StartOnDay(4);
  Run(15);
  Tap("board/_collectButton");
  WaitForNoPopup();
  ExpectGain(GameState::user->levelInfo->dailyBonus.at(3));
}

TEST_F(Bonuses, ADayIsPaidThoughItsFirstAnswerFails) {
  StartOnDay(2);
  Provoke("player/collect_daily_retention");
  // Fails a single time. The test taps just once and closes no error pop-up, so the game itself
  // has to ask again.
  server.Misbehave("player/collect_daily_retention", desk::Fault::Refusal(500).Times(1));
  Tap("board/_collectButton");
  WaitForNoPopup();
  ExpectGain(GameState::user->levelInfo->dailyBonus.at(1));
}

TEST_F(Bonuses, ARefusedDayClosesWithoutCoins) {
  StartOnDay(1);
  Provoke("today's bonus was collected");
  // Changed after the calendar has come up: the game still offers the day, while the server takes
  // it for collected and refuses.
  Player()["dailyBonusTaken"] = desk::Now() / desk::Day;
  Tap("board/_collectButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup(1);
  ExpectGain(0);
}

TEST_F(Bonuses, TheHourlyBonusCountsDownPaysAndCountsAgain) {
  Prepare();
  // Twenty seconds ahead, so the lobby first shows the countdown and then, while the test watches,
  // the ready state.
  Player()["hourlyBonusDue"] = desk::Now() + 20 * desk::Second;
  before = desk::Coins(Player());
  Start();
  WaitFor("collectHourlyTimerText");
  EXPECT_FALSE(game.Shows("readyState"));
  WaitFor("readyState");
  Look("ready");

  Provoke("LobbyHourlyBonus: NetworkError");
  Provoke("collect_user_bonus");
  // Without Times the refusal lasts until Behave, so asking again does not help and the player
  // gets to see the error.
  server.Misbehave("vorastore/collect_user_bonus", desk::Fault::Refusal(500));
  Tap(Hourly);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  server.Behave();
  Tap(Hourly);
  ExpectGain(GameState::user->levelInfo->HourlyBonus);
  WaitUntil("it counts down", [&] { return !game.Shows("readyState"); });
  // At the very start the text may still show the full hour. A little more than a second later it
  // has dropped to 59 minutes and some seconds.
  Run(1.1);
  EXPECT_THAT(game.Read("collectHourlyTimerText"), testing::HasSubstr("59"));
}

TEST_F(Bonuses, AnHourlyBonusIsNotOfferedAgainByWhatWasAskedBeforeItWasCollected) {
  Prepare();
  server.Misbehave("vorastore/check_user_bonus", desk::Fault::Delay(5).Times(1));
  Start();
  // The collection is asked for while the earlier check is still held back for 5 seconds. The 8
  // seconds after it let that old answer arrive, and it must not make the bonus look ready.
  TapUntil(Hourly, [&] { return !server.Asked("vorastore/collect_user_bonus").empty(); });
  Run(8);
  EXPECT_FALSE(game.Shows("readyState"));
}

TEST_F(Bonuses, AnOfferThatComesWhileTheHourlyBonusIsCollectedOffersItNoSecondTime) {
  Prepare();
  server.Misbehave("vorastore/check_user_bonus", desk::Fault::Delay(7).Times(1));
  server.Misbehave("vorastore/collect_user_bonus", desk::Fault::Delay(3.5).Times(1));
  Start();
  Tap(Hourly);
  // Forty looks, 0.1 seconds apart, cover 4 seconds and so the whole 3.5 of the collection. The
  // button must stay dead throughout, or a second tap would collect again.
  for (int look = 0; look < 40; ++look, Run(0.1))
    EXPECT_FALSE(Aim::Find(Hourly).Get<Button>()->IsInteractable()) << look;
  // Together with the 4 seconds above this outlasts the check's delay of 7, so the late offer has
  // arrived too.
  Run(9);
  EXPECT_FALSE(game.Shows("readyState"));
}

TEST_F(Bonuses, TheBoosterOfAPurchaseInAMachineShowsInTheLobby) {
  Start();
  EXPECT_FALSE(game.Shows("powerIcon"));
  EnterMachine(1101);
  Tap("CoinStoreButton");
  Tap("buyCoins 0/buyButton");
  Tap("collect");
  WaitForNoPopup();
  LeaveMachine();
  EXPECT_TRUE(game.Shows("powerIcon"));
}

TEST_F(Bonuses, EveryThirdHourlyBonusBringsAGift) {
  Prepare(Veteran({"hourly extra"}));
  // Two have been taken, so the next one is the third and brings the gift.
  Player()["hourlyBonusesTaken"] = 2;
  Start();
  WaitFor("_availablePrizeContainer");
  Run(1);
  Look("gift");
  Tap(Hourly);
  WaitUntil("the boost", [&] { return Player()["multiXP"]["ends"].Int() > desk::Now(); });
  ExpectServersBalance();
  WaitUntil("it shows", [&] { return game.Shows("_doubleXPIndicator"); });
  EXPECT_FALSE(game.Shows("_availablePrizeContainer"));
}

TEST_F(Bonuses, WhoStaysForHoursSeesEachGift) {
  Prepare(Veteran({"hourly extra"}));
  Player()["hourlyBonusesTaken"] = 2;
  Start();
  WaitFor("_availablePrizeContainer");
  Tap(Hourly);
  WaitUntil("it is paid", [&] { return Player()["hourlyBonusesTaken"].Int() == 3; });
  // Skips two bonuses on the server, so that the next is the sixth and has a gift again. It must
  // wait for the 3 above: written before the collection, the 5 would be counted up to 6.
  Player()["hourlyBonusesTaken"] = 5;
  WaitUntilGone("_availablePrizeContainer");
  WaitFor("_availablePrizeContainer");
  // An hour passes at once, so the next bonus is due and can be tapped.
  game.Time().Pass(3600);
  Tap(Hourly);
  WaitUntil("it is paid", [&] { return Player()["hourlyBonusesTaken"].Int() == 6; });
}

TEST_F(Bonuses, AnAdvertIsOfferedAfterTheHourlyBonus) {
  Start(Veteran({"adverts"}));
  WaitFor("WatchAdSideButton");
  Tap(Hourly);
  WaitForPopup("WATCH_AD_POPUP");
  World::FindFirst<WatchAdPopup>()->OnExit();
  WaitForNoPopup();
}

TEST_F(Bonuses, AnHourlyBonusThatAnotherPhoneHasCollectedCountsDown) {
  Start();
  WaitFor("readyState");
  // Moved after the button is ready, as if the bonus had been taken elsewhere. The refusal should
  // lead to the countdown and not to an error.
  Player()["hourlyBonusDue"] = desk::Now() + 50 * desk::Minute;
  Tap(Hourly);
  WaitUntil("it counts down", [&] { return !game.Shows("readyState"); });
  EXPECT_FALSE(game.Shows("NetworkErrorPopup(Clone)"));
}

TEST_F(Bonuses, AnHourlyBonusRefusedWithoutATimeCanBeTriedAgain) {
  Prepare();
  server.On("vorastore/check_user_bonus", [](auto&, auto&) {
    return Json::Object{{"availablePrizes", Json::List{desk::EnvelopePrize(12)}}};
  });
  // The refusal names no time for the next bonus, so there is nothing to count down to. Each of
  // the two taps must lead to a request of its own, which shows that the button works again after
  // the first.
  server.On("vorastore/collect_user_bonus", [](auto&, auto&) { return Json::Object{{"isSucceeded", false}}; });
  Start();
  WaitFor("_availablePrizeContainer");
  Run(2.5);
  Look("prize");
  Tap(Hourly);
  Tap(Hourly);
  WaitUntil("it has asked twice", [&] { return server.Asked("vorastore/collect_user_bonus").size() == 2; });
}

}  // namespace
