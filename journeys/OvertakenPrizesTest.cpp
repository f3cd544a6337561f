// What the server has paid, and told in an answer that a new login overtook, is told after that login.
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Gifts.h"
#include "desk/game/Prizes.h"
#include "desk/game/Vip.h"
#include "engine/platform/Preferences.h"
#include "features/infinite/InfiniteChallengesListener.h"
#include "journeys/Journey.h"
#include "journeys/KeptWords.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/inbox/Message.h"
#include "ui/PopupManager.h"

namespace {

// The tests let the game ask for something that pays, cut the session short, log in again and read
// what the new login shows. Player() is the server's record, so comparing a screen with it tells
// whether a prize was both paid and told. AskAndLeave is for a question that arrives, LoseSpin for
// one that does not.
class OvertakenPrizes : public Journey {
 protected:
  OvertakenPrizes() { mayLosePushes = true; }
  // All that the server says takes a second or more, and the break begins before it is there.
  void AskAndLeave(const std::string& question, const std::function<void()>& ask) {
    // The line is slowed before the question goes out, so its answer is slow for certain. The wait
    // ends as soon as the server has the question, and the break then begins while the answer is
    // still on its way.
    server.line = desk::PhoneLine(1, {.slowOneIn = 1, .bytesPerSecond = 500'000});
    ask();
    WaitUntil("it is asked", [&] { return !server.Asked(question).empty(); });
    LogInAgain();
  }
  // The question never arrives, so that the login offers the same again.
  void LoseSpin(const std::string& question) {
    // The fault is used up by this one spin, so the same spin made after the login is answered as
    // usual.
    server.Misbehave(question, desk::Fault::Silence().Times(1));
    Tap("SpinButtonAnimator/SpinButton");
    WaitUntil("it is asked", [&] { return !server.Asked(question).empty(); });
    LogInAgain();
  }
  // The usual break of 601 seconds is long enough for a new login. The line is made quick again
  // only after the break has begun: done earlier, it could let the answer in that is to be
  // overtaken.
  void LogInAgain(double after = 601) {
    TakeBreak(after);
    server.line = {};
    Run(3);  // until the new login has begun
    WaitForLobby();
  }
  engine::Json& OfferPresents(int count) {
    Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
    Start(Veteran({"infinite challenges"}));
    Run(1);
    // The count is written after the start, so the login did not bring it, and the page has to be
    // opened with updated data. The reference returned points into the server's record and shows
    // later how many presents are left.
    engine::Json& presents = desk::At(Player()["infinite"], "secondaryBarRewardsToCollect") = count;
    InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
    WaitFor("card/_collectButton");
    return presents;
  }
  // Takes the present through its whole course, from the cell with its amount to the closed page.
  // It ends only when no popup is left, so a present that is told again at once would hold it up.
  void ReadOfPresent() {
    WaitFor("_rewardsContainer/PrizeCell(Clone)");
    Run(1.5);
    WaitForText("_rewardsContainer/PrizeCell(Clone)/_amount", fmt::format("{}M", 2 * desk::gifts::InfinitePresent));
    Look("told");
    Tap("_claimPrizesButton");
    Run(2);
    Tap("CloseButton");
    WaitForNoPopup();
  }
  void CollectSummary() {
    WaitFor("TotalAmount");
    Run(2.2);
    Tap("board/CollectButton");
  }
  // Writes yesterday's wheel as collected, so that the login moves on to the wanted day. The
  // stored day counts from zero and is yesterday's: for DAY 7 it is 5, which is DAY 6, and for DAY
  // 1 it is -1.
  void OpenDailyWheel(int day = 1) {
    Prepare(Veteran({"daily wheel"}));
    Player()["dailyWheel"] =
        engine::Json::Object{{"date", desk::Now() / desk::Day - 1}, {"day", day - 2}, {"isDailyWheelCollected", true}};
    Start();
    WaitFor("SkipButton");
    Run(1.5);
  }
  // The clock stands at 23:55, so the break of 601 seconds ends just after 00:05 of the next day.
  // It is set before OpenDailyWheel, which reckons yesterday's date from the current time.
  void OpenDailyWheelBeforeMidnight(int day) {
    game.Time().SetUtc(
        UtcTime(std::chrono::floor<std::chrono::days>(Clock::Utc()) + std::chrono::minutes(23 * 60 + 55)));
    OpenDailyWheel(day);
  }
  void SpinDailyWheel() {
    AskAndLeave("vorastore/collect_daily_wheel", [this] { Tap("SpinButtonAnimator/SpinButton"); });
    CollectSummary();
  }
  // The label shows which day the new login offers, and the record shows that its spin is still to
  // be had. That wheel is cleared away unspun, as it isn't what the test is about.
  void ReadOfNextDay(const std::string& day) {
    WaitForText("currentDayText", day);  // on the next wheel
    EXPECT_FALSE(desk::At(Player()["dailyWheel"], "isDailyWheelCollected").Bool());
    PopupManager::removeAllPopupAndCloseCurrent();
  }
};

TEST_F(OvertakenPrizes, ThePresentOfTheInfiniteChallengesIsToldOnceThoughALetterComesBefore) {
  engine::Json& presents = OfferPresents(2);
  Preferences::Delete(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL);  // the guide would cover it
  AskAndLeave("infi_challenges/collect_secondary_bar_reward", [this] {
    // The letter is pushed half a second before the tap, so on the slow line it arrives ahead of
    // the answer. Waiting for it makes sure that the game has the letter, but not yet the present,
    // when the break begins.
    casino->Push("send_multi_messages",
                 engine::Json::Parse(R"({"messageArray": [{"id": "news", "couponSource": "letter"}]})").value());
    Run(0.5);
    Tap("card/_collectButton");
    WaitUntil("the letter", [] { return !GameState::user->messages.empty(); });
  });
  ReadOfPresent();
  EXPECT_EQ(presents.Int(), 1) << "the other one still waits";
}

// Whoever waits for its prizes may go before they come, and the next page may be overtaken, too.
TEST_F(OvertakenPrizes, ThePresentOfTheInfiniteChallengesIsToldThoughItsPageHasGoneTwice) {
  OfferPresents(1);
  AskAndLeave("infi_challenges/collect_secondary_bar_reward", [this] {
    Tap("card/_collectButton");
    PopupManager::removeAllPopupAndCloseCurrent();
    // The delay of 30 seconds outlasts the 3 seconds that the first new login gets, so the second
    // login overtakes the page as well. Behave then lifts the delay, and the page can open at
    // last.
    server.Misbehave("infi_challenges/get_challenges", desk::Fault::Delay(30).Times(9));  // so that no page opens
  });
  Run(3);
  server.Behave();
  LogInAgain();
  ReadOfPresent();
}

// The next answer is lost, too, and the one after it comes late.
TEST_F(OvertakenPrizes, ThePresentOfTheInfiniteChallengesIsToldOnThePageThatIsOpenByThen) {
  Provoke("collect_secondary_bar_reward");
  Provoke("Error parsing JSON");
  constexpr const char* Question = "infi_challenges/collect_secondary_bar_reward";
  OfferPresents(1);
  // Faults are used up in the order in which they are set. The tap's own question is answered, but
  // the login overtakes that answer; the second question gets a broken one, and those after it
  // wait 20 seconds.
  server.Misbehave(Question, desk::Fault::None().Times(1));
  server.Misbehave(Question, desk::Fault::Broken().Times(1));
  server.Misbehave(Question, desk::Fault::Delay(20).Times(9));
  AskAndLeave(Question, [this] { Tap("card/_collectButton"); });
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  WaitForPopup(InfiniteChallengesListener::PopupName);
  // The page is open while the late answer is still under way, so the cell must be missing now and
  // has to appear on this same page afterwards.
  EXPECT_FALSE(game.Shows("_rewardsContainer/PrizeCell(Clone)"));
  ReadOfPresent();
}

// Opening the popup is enough to make the game ask, without a tap. Both boxes must then offer
// their prize, one after the other, and nothing may remain after the second.
TEST_F(OvertakenPrizes, EachMysteryBoxTellsWhatItHeld) {
  Prepare(Veteran({"mystery box"}));
  Player()["mysteryBoxes"] = 2;
  Player()["nextBoxPrize"] = 1;
  Start();
  AskAndLeave("vorastore/open_mysterious_box", [this] { WaitForPopup("MYST_BOX"); });
  for (int box = 0; box < 2; ++box) Tap("collectPrize", 20);
  WaitForNoPopup();
}

// The first one's sum comes while the second one opens: both pages have the same name.
TEST_F(OvertakenPrizes, TheSecondMysteryBoxCanBeLeftThoughTheFirstOnesSumIsLate) {
  Prepare(Veteran({"mystery box"}));
  Player()["mysteryBoxes"] = 2;
  Player()["nextBoxPrize"] = 1;
  Start();
  // The delay holds for two questions, so it isn't used up by the one that the login overtakes.
  server.Misbehave("vorastore/open_mysterious_box", desk::Fault::Delay(3).Times(2));
  AskAndLeave("vorastore/open_mysterious_box", [this] { WaitForPopup("MYST_BOX"); });
  for (int box = 0; box < 2; ++box) Tap("collectPrize", 20);
  WaitForNoPopup();
}

TEST_F(OvertakenPrizes, EachOfTwoWonWheelsTellsItsSum) {
  server.line = {};  // the second wheel comes before the first one's sum
  Start();
  desk::SendPrizes(*casino, {desk::WheelPrize(1, 3)}, "gift");
  for (int wheel = 0; wheel < 2; ++wheel) {
    Tap("SpinButtonAnimator/SpinButton");
    Run(1.5);
    TakeBreak(601);
    Run(3);
    WaitForLobby();
    Run(4);
  }
  std::vector<std::string> sums;
  // Sums and wheels that wait to be spun may come in either order, so each round takes whatever is
  // there: a sum is noted and collected, a wheel is closed unspun. A sum told twice would make
  // three entries instead of two.
  for (int i = 0; i < 12; ++i) {
    Run(3);
    if (game.Shows("TotalAmount")) {
      sums.push_back(game.Read("TotalAmount"));
      Tap("board/CollectButton");
    } else if (game.Shows("parentObj/CloseButton")) {
      Tap("parentObj/CloseButton");
    }
  }
  EXPECT_EQ(sums.size(), 2u);
}

TEST_F(OvertakenPrizes, TheDailyWheelTellsItsSum) {
  OpenDailyWheel();
  SpinDailyWheel();
  WaitForNoPopup();
}

// The login falls on the next day, so the sum of DAY 1 has to come although the game already has
// the wheel of DAY 2 to offer.
TEST_F(OvertakenPrizes, TheDailyWheelTellsItsSumAlsoAfterMidnight) {
  OpenDailyWheelBeforeMidnight(1);
  SpinDailyWheel();
  ReadOfNextDay("DAY 2");
}

// After the seventh day the count begins again, so the next wheel is DAY 1 and not DAY 8.
TEST_F(OvertakenPrizes, TheDailyWheelTellsItsSumAlsoAfterItsLastDay) {
  OpenDailyWheelBeforeMidnight(7);
  SpinDailyWheel();
  ReadOfNextDay("DAY 1");
}

// The server never had this spin, so the day doesn't move on: the wheel after midnight is DAY 7
// again, where a spin that counted would have led to DAY 1.
TEST_F(OvertakenPrizes, ASpinOfTheLastDayThatWasLostUsesUpNoLaterOne) {
  OpenDailyWheelBeforeMidnight(7);
  LoseSpin("vorastore/collect_daily_wheel");
  ReadOfNextDay("DAY 7");
}

TEST_F(OvertakenPrizes, ADailySpinThatWasLostAndMadeAgainUsesUpNoLaterOne) {
  Start(Veteran({"daily wheel"}));
  LoseSpin("vorastore/collect_daily_wheel");
  Tap("SkipButton");
  CollectSummary();
  Run(1);
  // A whole day later the wheel has to be DAY 2 and must still pay when it is spun. Were the lost
  // spin kept as an open one, it could be set against this new spin.
  LogInAgain(24 * 3600);
  WaitForText("currentDayText", "DAY 2");
  Tap("SkipButton");
  CollectSummary();
  Run(1);
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(OvertakenPrizes, NorDoesOneOfAWonWheel) {
  Start();
  desk::SendPrizes(*casino, {desk::WheelPrize(1, 3)}, "gift");
  Run(4);
  LoseSpin("vorastore/collect_wheel_of_fortune");
  Tap("SpinButtonAnimator/SpinButton");
  Run(14);
  LogInAgain();
  WaitForPopup("SPIN_OF_FORTUNE_WHEEL_POPUP");
  Run(3);
  // Three spins were sent. The lost one costs nothing and the one made after the login takes one,
  // so two are left.
  EXPECT_EQ(desk::At(Player()["fortuneSpins"], "regular").Int(), 2);
  Tap("parentObj/CloseButton");
  WaitForNoPopup();
}

TEST_F(OvertakenPrizes, ASpinThatWasLostBeforeDoesNotLetTheNextTellItsSumTwice) {
  Start();
  desk::SendPrizes(*casino, {desk::WheelPrize(1)}, "gift");
  Run(4);
  LoseSpin("vorastore/collect_wheel_of_fortune");
  server.line = desk::PhoneLine(1, {.slowOneIn = 1, .bytesPerSecond = 500'000});
  Tap("SpinButtonAnimator/SpinButton");
  // The lost spin is already among the questions asked, so AskAndLeave would find its list filled
  // and leave too early. Here the wait is for a second entry.
  WaitUntil("it is asked again", [&] { return server.Asked("vorastore/collect_wheel_of_fortune").size() > 1; });
  LogInAgain();
  CollectSummary();
  WaitForNoPopup();
  // One more login shows that the sum, once collected, doesn't come back.
  LogInAgain();
  Run(3);
  WaitForNoPopup();
}

TEST_F(OvertakenPrizes, AWonWheelTellsItsSum) {
  Start();
  desk::SendPrizes(*casino, {desk::WheelPrize(2)}, "gift");
  Run(4);
  AskAndLeave("vorastore/collect_wheel_of_fortune", [this] { Tap("SpinButtonAnimator/SpinButton"); });
  CollectSummary();
  WaitForNoPopup();
}

TEST_F(OvertakenPrizes, AFullPunchCardTellsItsSum) {
  Prepare();
  // Five punches make the card full, and their end lies a day ahead so that it is still valid at
  // the login after the break. The game asks for the amount by itself when the card shows.
  Player()["punches"] = 5;
  Player()["punchedCents"] = 5 * 499;
  Player()["punchesEnd"] = desk::Now() + desk::Day;
  Start();
  AskAndLeave("vorastore/collect_loyalty_card_amount", [this] { WaitFor("TotalPrizeText"); });
  WaitFor("ClaimButton");
  Run(5);
  Look("full");
  Tap("ClaimButton");
  WaitForNoPopup();
}

// No page of theirs comes again.
TEST_F(OvertakenPrizes, LettersAndFriendsGiftsAreNamed) {
  Start(Veteran({"inbox"}));
  for (auto [tab, button, question] : {std::tuple{"updatesTab", "_readButton", "social/read_message"},
                                       {"giftsTab", "_collectAllButton", "coupon/collect_gift"}}) {
    // The coins are read anew for each question, so the difference is what this one paid. The line
    // break in front of the number makes it match whole: without it, 5 coins would also be found
    // in 15 coins.
    const std::int64_t before = desk::Coins(Player());
    TapUntil("InboxButton/btn", [] { return PopupManager::IsPopupDisplaying("NEW_INBOX"); });
    Tap(tab);
    Run(0.6);
    AskAndLeave(question, [this, button = button] { Tap(button); });
    WaitForPopup("UNTOLD_PRIZES");
    EXPECT_THAT(game.Read("message"),
                testing::HasSubstr("\n" + ToText(desk::Coins(Player()) - before, "N0") + " coins"));
    Tap("panel/answer");
    WaitForNoPopup();
  }
}

// Nobody has asked for what is pushed: the server tells it again.
TEST_F(OvertakenPrizes, AGiftAndARankWhoseNewsGotLostAreNamed) {
  Prepare(Veteran({"vip"}));
  server.Misbehave("get_lobby_announcement", desk::Fault::Silence().Times(1));  // a question that pays nothing
  Start();
  // The moment is taken before the prizes are sent, so that only screens shown from then on count
  // as naming the gift. The line is slowed after the start, and the break follows the pushes at
  // once, since there is no question to wait for.
  const double since = Clock::Steady();
  server.line = desk::PhoneLine(1, {.slowOneIn = 1, .bytesPerSecond = 500'000});
  desk::SendPrizes(*casino, {desk::CoinsPrize(5'555'000)}, "gift");
  desk::AddVipPoints(*casino, 10'000);
  LogInAgain();
  WaitForPopup("VIP_TIER_UP_POPUP");
  WaitForText("_mainText", "$25 WORTH OF COINS");
  Tap("_claimButton");
  WaitForPopup("VIP_CHARTS_POPUP");
  Tap("VipChartsPopup(Clone)/panel/close");
  WaitForPopup("PREMIUM SUPPORT");
  PopupManager::CloseCurrentlyOpenedPopup();
  WaitForNoPopup();
  EXPECT_TRUE(HaveScreensNamed(5'555'000, since));
  EXPECT_EQ(Player()["news"].Size(), 0u) << "it is told once";
}

TEST_F(OvertakenPrizes, ABoxWhoseAnswerWasGivenUpIsNamed) {
  for (auto* line : {"open_mysterious_box", "cant reach"}) Provoke(line);
  Prepare(Veteran({"mystery box"}));
  Player()["mysteryBoxes"] = 1;
  Player()["nextBoxPrize"] = 1;
  const std::int64_t before = desk::Coins(Player());
  // The fault has no count, so each answer is cut off until Behave is called. The player has
  // answered the error popup by then, and it is left to the new login to name what the box paid.
  server.Misbehave("vorastore/open_mysterious_box", desk::Fault::CutOff());
  Start();
  WaitForPopup("MYST_BOX");
  Tap("NetworkErrorPopup(Clone)/panel/answer", 40);
  server.Behave();
  LogInAgain();
  WaitForPopup("UNTOLD_PRIZES");
  EXPECT_THAT(game.Read("message"), testing::HasSubstr("\n" + ToText(desk::Coins(Player()) - before, "N0") + " coins"));
  Tap("panel/answer");
  WaitForNoPopup();
}

TEST_F(OvertakenPrizes, TheClawShowsItsGrab) {
  Start(Veteran({"no glossy"}));
  for (auto [button, popup] :
       {std::pair{"AlbumButton/btn", "OPEN_STAMPS_ALBUM"}, {"NewRedeemerMachineButton/_button", "STAMP_REDEEM_POPUP"}})
    TapUntil(button, [popup = popup] { return PopupManager::IsPopupDisplaying(popup); });
  Tap("_firstClaw/claw");
  Tap("_convertButton");
  Run(0.5);
  // Only the tap that sends the question belongs in here. The grab is then shown in the new
  // session, and its claim button is given up to 60 seconds to appear.
  AskAndLeave("album/convert_stamps_to_random_prize", [this] { Tap("_convertButton"); });
  Tap("claim", 60);
  WaitForNoPopup();
}

}  // namespace
