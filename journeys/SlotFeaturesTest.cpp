// What a machine shows beside its reels: the controls, big wins, free spins, jackpots, pick games and the pay table.
#include <regex>

#include "desk/game/Prizes.h"
#include "desk/game/Store.h"
#include "desk/game/Wallet.h"
#include "desk/game/slots/Levels.h"
#include "desk/game/slots/Machine.h"
#include "engine/basics/Format.h"
#include "engine/content/Resources.h"
#include "engine/widgets/Input.h"
#include "features/survivor/TournamentRoyalService.h"
#include "journeys/machines/MachineJourney.h"
#include "network/HttpProvider.h"
#include "player/balance/header.h"
#include "records/BtnActionType.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/controls/MissionsIndicator.h"
#include "slots/engine/controls/Neighbours.h"
#include "slots/engine/controls/slotController.h"
#include "slots/engine/jackpots/JackpotMeters.h"
#include "ui/PopupManager.h"

using testing::HasSubstr, testing::IsEmpty;

namespace {

// The first and the last id are also written out in the paths "1101/bonus/order" and
// "1127/bonus/order" further down, which must be changed along with them.
constexpr int PickMachine = 1101, ChoiceMachine = 1119, ProgressiveMachine = 1121, BoxMachine = 1127;

class SlotFeatures : public MachineJourney {
 protected:
  void WaitForRest() { WaitUntil("the machine rests", IsAtRest); }

  static bool IsJingleHeard() {  // of a small win
    return IsHeard("win_1") || IsHeard("win_2") || IsHeard("win_3") || IsHeard("win_4");
  }

  // The next spin shows that nothing was left behind.
  void PlayOn() {
    // The machine must rest before the count is taken, or a spin still under way could be mixed up
    // with this one. What counts is what the server was asked, so a spin sent twice fails here
    // just as one that wasn't sent.
    WaitForRest();
    size_t spins = Spins();
    Spin("nothing");
    WaitForRest();
    EXPECT_EQ(Spins(), spins + 1);
  }

  // Two taps on the same button: the first ends the counting and leaves the full amount standing,
  // the second closes the pop-up. The seconds are how long the pop-up may take to come.
  void SkipAndCollect(const std::string& popup, double seconds = 30) {
    WaitForPopup(popup, seconds);
    Run(1);
    Tap("collect");
    Run(1);
    Look("counted");
    Tap("collect");
  }

  // Both answers are broken; then the server refuses the box, which it has opened already.
  void FailTwice(const std::string& box) {
    Provoke("Error parsing JSON");
    server.Misbehave("slot/slots_bonus_game", desk::Fault::Broken().Times(2));
    for (int times = 0; times < 2; ++times) {
      Pick(box);
      Run(1);
    }
  }

  // Until the server ends the game.
  void PickBoxes(int first, const std::string& lid) {
    // Asks the player's seat at the server, not the screen, whether the game goes on: its bonus is
    // null once the game has ended. The lid is what follows the box in the path, so a first of 2
    // with "/Button" starts at "box2/Button". The wait after the loop lets the last boxes be seen.
    for (int box = first; !Seat()["bonus"].IsNull(); ++box) {
      Pick("box" + std::to_string(box) + lid);
      Run(1.6);
    }
    Run(1.6);
    Look("all_open");
  }

  void CollectBonus() {
    WaitForPopup("BONUS_GAME_END");
    Run(1);
    Tap("CloseButton");
    PlayOn();
  }

  void Show(const std::string& name, AnyData data) {
    PopupManager::AddAndShowPopup(Popup::New()->WithName(name)->WithPrefabResourcePath(name)->WithData(data));
    WaitForPopup(name);
  }

  static std::int64_t TotalBet() { return Slot::instance->refs.credits->totalBet(); }
  static std::string Coins(std::int64_t coins) { return ToText(coins, "N0"); }
  size_t Spins() const { return server.Asked("slot/spin").size(); }
};

// ---- The controls

TEST_F(SlotFeatures, TheBarShowsBetAndWin) {
  StartAt(PickMachine);
  std::int64_t bet = TotalBet();
  Tap("BetDecrease");
  EXPECT_LT(TotalBet(), bet);
  EXPECT_EQ(game.Read("TotalBetAmountText"), Coins(TotalBet()));
  Tap("MaxBet");
  Run(0.6);
  EXPECT_THAT(game.Read("MaxBetPopupText"), HasSubstr(Coins(TotalBet())));
  Look("max_bet");

  Spin("win");
  EXPECT_EQ(game.Read("RemarksText"), "Good Luck!");
  EXPECT_THROW(game.Tap("BetDecrease"), std::exception);
  Look("spinning");
  WaitForRest();
  Run(1.2);
  EXPECT_EQ(game.Read("WinAmountText"), Coins(Slot::instance->SpinResponse->totalWin));
}

TEST_F(SlotFeatures, TheBarShowsWhichEnvelopeTheBetCanWin) {
  Prepare().OnDocument("game data", [](Json& data, desk::Player&) {
    // The three bets lie around the usual one. With the usual bet at index 5 they are those at 4,
    // 6 and 7, so one step up from 5 lands on the second of them: star2 is shown, star3 isn't yet,
    // and EnvelopeBet is the current bet. The usual index therefore needs one bet below it and two
    // above.
    Json bets = data["betOptions"];
    auto usual = static_cast<size_t>(data["defualtBetIndex"].Int());
    desk::At(data, "albumsQulifiedBets") = Json::List{bets[usual - 1], bets[usual + 1], bets[usual + 2]};
    desk::At(data, "albumsQualifiedEnvelopes") = Json::List{10, 12};
    // An end in the past, so the booster's sign is hidden at first; the prize sent later brings it
    // up during play.
    desk::At(data, "albumBoosterData") = Json::Object{{"albumBoosterEndDate", desk::DateText(desk::Now() - 1000)}};
  });
  Start();
  EnterMachine(PickMachine);
  Tap("BetIncrease");
  Run(0.6);
  Look("envelope");
  EXPECT_TRUE(game.Shows("StarObjects/star2"));
  EXPECT_FALSE(game.Shows("StarObjects/star3"));
  EXPECT_EQ(Slot::instance->refs.credits->EnvelopeBet, Slot::instance->refs.credits->getCurrentBet());
  EXPECT_FALSE(game.Shows("albumBooster")) << "it has ended";
  desk::SendPrizes(*casino, {Json::Object{{"giftType", 34}}}, "test");
  WaitFor("albumBooster");
  Look("booster");
  PlayOn();
  EXPECT_FALSE(game.Shows("NewStampsBetIndicator"));
}

TEST_F(SlotFeatures, TheBarShowsAMissionsProgress) {
  StartAt(PickMachine);
  neighbours::areMissionsEnabled.Plug([] { return true; });
  neighbours::countUncollectedMissions.Plug([] { return 2; });
  neighbours::onMissionsActive();
  slotController::instance->ShowMissionsRoyaleTooltip({.title = "Spin ", .text = "10 times", .num = 10, .numLeft = 3});
  Run(2);
  EXPECT_EQ(game.Read("MissionsRoyaleMissionProgressText"), "7 / 10");
  EXPECT_EQ(game.Read("MissionsRoyaleNotificationText"), "2");
  Look("mission");
  PlayOn();
  EXPECT_FALSE(game.Shows("MissionsRoyaleTooltipTransform"));
}

TEST_F(SlotFeatures, ThePayTableShowsWhatTheServerPays) {
  StartAt(PickMachine);
  Tap("infoButton");
  WaitForPopup("PAY_TABLE");
  Run(1);
  auto& pays = Slot::instance->Settings->payTableList;
  // Rows without pays count as 0, so they lose to a row that pays. The last entry of the best row
  // is the one that the page lists as x5.
  auto best = std::ranges::max(pays, {}, [](auto& row) { return row.payList.empty() ? 0 : row.num; });
  EXPECT_THAT(game.Read("pays"), HasSubstr(Format("x5 - {0}", best.payList.back().pay)));
  for (const char* page : {"specials", "lines"}) {
    Tap("nextBtn");
    Run(1.5);
    Look(page);
  }
  Tap("backToGameBtn");
  PlayOn();
}

TEST_F(SlotFeatures, ThePayTableShowsTheJackpotsAsTheyStandAndThePaysOfFreeSpins) {
  StartAt(1161);
  PlayToTheEnd();
  Tap("infoButton");
  WaitForPopup("PAY_TABLE");
  Run(1);
  auto& settings = *Slot::instance->Settings;
  EXPECT_EQ(settings.payTableListFS.at(0).payList.at(0).pay, 2 * settings.payTableList.at(0).payList.at(0).pay);
  std::vector<std::string> amounts;
  // Gathered while the first page is open, although the jackpots come on a later one: their texts
  // exist from the start. The pattern lets through digits and commas and wants at least one, so a
  // label that was left empty fails.
  for (auto& text : World::FindAll<Text>())
    if (text->GetObject().name == "amount" && text->GetObject().GetInParents<PopupBase>())
      amounts.push_back(text->Value());
  EXPECT_EQ(amounts.size(), 5u);
  EXPECT_THAT(amounts, testing::Each(testing::MatchesRegex("[0-9,]+")));
  for (const char* page : {"free_spins", "specials", "jackpots"}) {
    Tap("nextBtn");
    Run(1.5);
    Look(page);
  }
  Tap("backToGameBtn");
  PlayOn();
}

// ---- Big wins

TEST_F(SlotFeatures, ABigWinCountsUpThroughItsTitles) {
  StartAt(PickMachine);
  Spin("big win");
  WaitForPopup("BIG_WIN");
  WaitFor("title/second");
  Run(1);
  Look("mega");
  WaitFor("title/third");
  // Nothing is tapped until the count has reached the whole win, so a single tap on collect closes
  // the pop-up, unlike in SkipAndCollect.
  WaitUntil("all is counted", [&] { return game.Read("amount") == Coins(Slot::instance->SpinResponse->totalWin); });
  Run(1);
  Look("top");
  Tap("collect");
  PlayOn();
}

TEST_F(SlotFeatures, AWinsJingleMakesRoomForTheSymbolsOfFreeSpins) {
  StartAt(1148);
  Spin("free spins");
  WaitUntil("the win", &IsJingleHeard);
  WaitUntil("the dance of its symbols", [] { return IsHeard("challengeComplete"); });
  Run(1.1);
  EXPECT_TRUE(IsHeard("challengeComplete"));
  EXPECT_FALSE(IsJingleHeard());
  PlayToTheEnd();
}

TEST_F(SlotFeatures, FreeSpinsThatWaitAreAnnouncedInPlaceOfAGreeting) {
  StartAt(PickMachine);
  Spin("free spins");
  WaitForPopup("FREE_SPINS");
  Run(1);
  header::instance->ReturnToLobby(true);
  WaitForLobby();
  EnterMachine(PickMachine);
  WaitUntil("the announcement", [] { return IsHeard("announce"); });
  Run(0.2);
  EXPECT_FALSE(IsHeard("greeting"));
  PlayToTheEnd();
}

// Their pop-up cheers after its fanfare, and so does START.
TEST_F(SlotFeatures, FreeSpinsBeginWithOneCheerHoweverSoonTheyAreStarted) {
  auto isCheered = [] {
    auto cheers = {"amazing", "wonderful", "marvellous", "brilliant", "superb", "this_is_your_lucky_day"};
    return std::ranges::any_of(cheers, &IsHeard) || IsHeard("we_have_a_winner");
  };
  StartAt(1157);  // whose pop-up outlives START, unseen
  Spin("free spins");
  WaitForPopup("FREE_SPINS");
  // Tapped before the pop-up's own cheer has come. That cheer must then be dropped, although this
  // machine keeps the pop-up alive behind the free spins.
  Tap("stage/Button");
  Run(1.5);
  EXPECT_TRUE(IsHeard("free_spins_1"));
  EXPECT_FALSE(isCheered()) << "over START's";
  PlayToTheEnd();

  Spin("free spins");
  WaitForPopup("FREE_SPINS");
  WaitUntil("the cheer", isCheered);
  Tap("stage/Button");
  Run(1.05);
  EXPECT_TRUE(IsHeard("free_spins_1"));
  EXPECT_FALSE(isCheered()) << "under START's";
  PlayToTheEnd();
}

// They are the same tune, each brighter than the one before.
TEST_F(SlotFeatures, WhoSkipsTheCountHearsOneFanfare) {
  StartAt(PickMachine);
  auto skip = [this] {
    Tap("collect");
    Run(0.3);
  };
  Spin("big win");
  WaitUntil("the first title", [] { return IsHeard("big_win_1"); });
  EXPECT_FALSE(IsJingleHeard());
  WaitForPopup("BIG_WIN");
  WaitUntil("the second title", [] { return IsHeard("big_win_2"); });
  // The tap jumps to the last fanfare, and the one that is running has to stop, or both would
  // sound together.
  skip();
  EXPECT_TRUE(IsHeard("legendary"));
  EXPECT_FALSE(IsHeard("big_win_2"));
  Tap("collect");
  WaitForRest();

  Spin("free spins");
  // Raises what the free spins have won at the server to ten bets, so that their summary is big
  // enough to be counted with fanfares of its own.
  desk::At(Player()["seats"], std::to_string(PickMachine) + "/won") = 10 * TotalBet();
  PlayUntil("the summary", [] { return PopupManager::IsPopupDisplaying("FREE_SPINS_END"); });
  WaitUntil("the first title", [] { return IsHeard("win_big"); });
  skip();
  EXPECT_TRUE(IsHeard("win_top"));
  EXPECT_FALSE(IsHeard("win_big"));
  PlayToTheEnd();
}

TEST_F(SlotFeatures, TheTuneGoesOnWhereABigWinHasCoveredIt) {
  StartAt(PickMachine);
  // Lets the tune get beyond 20 s. A position above 20 at the end then shows that it was resumed;
  // a tune begun anew would start from 0.
  Run(20);
  Spin("big win");
  WaitForPopup("BIG_WIN");
  WaitUntil("the tune to rest", [] { return !IsHeard("tune"); });
  PlayToTheEnd();
  EXPECT_TRUE(IsHeard("tune"));
  for (auto& source : World::FindAll<SoundSource>())
    if (source->clip && source->clip->name == "tune") EXPECT_GT(source->Position(), 20);
}

TEST_F(SlotFeatures, AutoSpinGoesOnAfterABigWinUntilTheBetChanges) {
  StartAt(PickMachine);
  desk::AskFor(Player(), "big win");
  Run(2);
  HoldSpinButton();
  WaitForPopup("BIG_WIN");
  WaitUntil("the next spin", [&] { return Spins() == 2; });
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("BIG_WIN"));
  EXPECT_TRUE(game.Shows("AutoImage"));
  Tap("BetDecrease");
  // Counted after the tap, so that a spin already sent isn't held against the change of the bet.
  size_t spins = Spins();
  Run(4);
  EXPECT_EQ(Spins(), spins);
  EXPECT_FALSE(game.Shows("AutoImage"));
  EXPECT_TRUE(game.Shows("SpinImage"));
}

TEST_F(SlotFeatures, AMachinesOwnBigWinGoesByTheSizeOfTheWin) {
  StartAt(PickMachine);
  // The limits are multiples of the bet of 1,000: 4,999 is just short of five bets and keeps the
  // first title, 5,000 reaches the second, and 8,000 has the third.
  for (auto [win, title] : {std::pair{4'999, "first"}, {5'000, "second"}, {5'001, "second"}, {8'000, "third"}}) {
    Show("Slots/BigWin", BigWinData{.winAmount = win, .totalBet = 1'000});
    Tap("collect");
    Run(1.1);
    EXPECT_EQ(game.Read("amount"), Coins(win));
    for (std::string each : {"first", "second", "third"})
      EXPECT_EQ(game.Shows("title/" + each) && World::Find(each)->Get<Image>()->Alpha() > 0, each == title) << win;
    Tap("collect");
    WaitForNoPopup();
  }
}

// ---- What greets the player in the lobby, and comes so late that he has begun to play

struct Greeting {
  // The server holds back the package, and the pop-up is what is awaited from it. The switches
  // make the player one who gets the greeting; where they don't suffice, give adds what is needed
  // to the casino before the game starts.
  const char *package, *popup;
  std::set<std::string> switches;
  std::function<void(desk::Casino&)> give = [](auto&) {};
};

constexpr double LateBy = 14;  // also the question about its size, for which the game waits for 5 s

class LateGreeting : public SlotFeatures, public testing::WithParamInterface<Greeting> {
 protected:
  void StartLate() {
    // The delay has to be in place before the game starts and asks for its packages. That no
    // pop-up is there at the end of this method proves that the greeting is late, and so that the
    // test meets a machine in play.
    server.Misbehave(std::string("packages/") + GetParam().package, desk::Fault::Delay(LateBy));
    GetParam().give(Prepare(Veteran(GetParam().switches)));
    StartAt(PickMachine);
    Run(1);
    EXPECT_THAT(NamesOfPopups(), IsEmpty());
  }
  void ExpectItAtRest() {
    WaitForPopup(GetParam().popup, 200);
    // Neither spinning nor in free spins: the greeting has found a gap. Auto-spin is then switched
    // off, as it could otherwise go on once the pop-ups are closed.
    EXPECT_NE(Slot::instance->GetSlotState(), SlotState::spinning);
    EXPECT_EQ(Slot::instance->mode, SlotMode::none);
    Slot::instance->SpinMode = SlotSpinMode::none;
    PopupManager::removeAllPopupAndCloseCurrent();
    Run(3);
  }
};

INSTANTIATE_TEST_SUITE_P(
    Of, LateGreeting,
    testing::Values(Greeting{"DAILY_FORTUNE_WHEEL", "DAILY_FORTUNE_WHEEL", {"daily wheel"}},
                    Greeting{"DAILY_BONUS", "DAILY_BONUS", {"daily bonus"}},
                    Greeting{"LEAGUE_OF_STARS", "SHOW_LEAGUE_TUTORIAL_POPUP", {"league"}},
                    Greeting{"PLATINUM_CLUB", "WELCOME_PLATINUM", {"clubs", "platinum", "platinum welcome"}},
                    Greeting{"SPIN_OF_FORTUNE",
                             "SPIN_OF_FORTUNE_WHEEL_POPUP",
                             {},
                             [](auto& casino) {
                               // Captures the casino by reference, so the casino must live until
                               // the prize is sent, LateBy seconds later.
                               casino.server.Later(LateBy,
                                                   [&] { desk::SendPrizes(casino, {desk::WheelPrize(1)}, "gift"); });
                             }},
                    Greeting{"TOURNAMENT_ROYAL",
                             "TOURNAMENT_ROYAL_REMINDER",
                             {},
                             [](auto& casino) {
                               casino.server.Later(
                                   LateBy, [] { Vora::TournamentRoyal::TournamentRoyalService::Instance().Remind(); });
                             }},
                    Greeting{"WHEEL_OF_PAYMENTS",
                             "WHEEL_OF_PAYMENTS",
                             {},
                             [](auto& casino) { casino.GetPlayer()["wheelOfPayments"] = 5'000'000; }}),
    [](auto& each) { return std::string(each.param.package); });

TEST_P(LateGreeting, WaitsForTheEndOfTheSpin) {
  StartLate();
  // Spins without a win, so that nothing but the reels keeps the greeting waiting while auto-spin
  // goes from one to the next.
  for (int spin = 0; spin < 14; ++spin) desk::AskFor(Player(), "nothing");
  HoldSpinButton();
  ExpectItAtRest();
}

TEST_P(LateGreeting, WaitsForTheEndOfFreeSpins) {
  StartLate();
  Spin("free spins");
  WaitForPopup("FREE_SPINS");
  Run(1);
  Tap("stage/Button");
  WaitForPopup("FREE_SPINS_END", 150);
  SkipAndCollect("FREE_SPINS_END");
  ExpectItAtRest();
}

// ---- Free spins

TEST_F(SlotFeatures, FreeSpinsAreWonAgainAndSummedUp) {
  StartAt(PickMachine);
  Spin("free spins");
  // The outcomes are used up in order: the paid spin wins 8 free spins, the first of these brings
  // a win and the second 8 more. So 16 are played, and with the paid one the server is asked for
  // 17.
  desk::AskFor(Player(), "win");
  desk::AskFor(Player(), "free spins");
  WaitForPopup("FREE_SPINS");
  EXPECT_EQ(game.Read("FreeSpinsNumberTMPro"), "8");
  Run(1);
  Tap("stage/Button");
  WaitForNoPopup();
  Slot::instance->SetWinMultiplier(2);  // the first win is counted in two goes
  WaitForText("FreeSpinsTooltipText", "FREE SPINS: 7");
  WaitUntil("its result", [] { return bool(Slot::instance->SpinResponse); });
  Look("free_spins");
  std::string total = "Total Win " + Coins(Slot::instance->SpinResponse->freeSpinsTotalWins);
  WaitUntil(
      total, [&] { return game.Read("RemarksText") == total; }, 8);
  WaitForPopup("FREE_SPINS");
  Run(1);
  Tap("stage/Button");

  WaitForPopup("FREE_SPINS_END", 150);
  EXPECT_EQ(game.Read("_totalSpinsNumberTMP"), "IN 16 FREE SPINS!");
  SkipAndCollect("FREE_SPINS_END");
  EXPECT_EQ(game.Read("amount"), Coins(Slot::instance->SpinResponse->freeSpinsTotalWins));
  EXPECT_EQ(Spins(), 17u);
  PlayOn();
}

TEST_F(SlotFeatures, WhatTheLastFreeSpinHasWonIsSeenBeforeTheirSummary) {
  Provoke("Generic FreeSpins Summary");  // its package may be late: then there is a simpler one
  StartAt(PickMachine);
  Spin("free spins");
  PlayUntil("free spins", [] { return Slot::instance->mode == SlotMode::freeSpins; });
  // Shortens the round at the server: with one spin left, the next is the last, and it is asked to
  // bring a win.
  desk::At(Player()["seats"], std::to_string(machine) + "/left") = 1;
  desk::AskFor(Player(), "win");
  WaitUntil("the last one", [] { return Slot::instance->IsLastFreeSpins; });
  // The reels have stopped and another second has passed, yet the summary must not be there, since
  // the win is still being shown.
  WaitForReels();
  Run(1);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
  PlayToTheEnd();
}

TEST_F(SlotFeatures, AVoucherWaitsForTheLastFreeSpin) {
  StartAt(PickMachine);
  Spin("free spins");
  WaitForPopup("FREE_SPINS");
  desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 25)}, "test");
  WaitForPushes();
  Run(2);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("VOUCHER"));
  Tap("stage/Button");
  WaitForPopup("FREE_SPINS_END", 150);
  PlayUntil("the voucher", [] { return PopupManager::IsPopupDisplaying("VOUCHER"); });
  PlayToTheEnd();
}

TEST_F(SlotFeatures, NewsAndPrizesWaitForTheLastFreeSpin) {
  bool unlocks = false;
  Prepare(Veteran({"inbox"})).OnSpin([&](desk::Spin& spin, desk::Player&) {
    // Adds the news to one answer and no more: exchange reads the flag and clears it. The test
    // sets the flag later, when the free spins are running.
    if (std::exchange(unlocks, false))
      desk::At(spin.answer, "scoreResult/unlockedRestrictions") = Json::List{"SCRATCHCARDS"};
  });
  StartAt(PickMachine);
  Spin("free spins");
  desk::AskFor(Player(), "win");
  PlayUntil("the free spins", [] {
    return Slot::instance->mode == SlotMode::freeSpins && PopupManager::CheckForExitingPopupsCount() == 0;
  });
  unlocks = true;
  std::vector<std::string> met;
  // Recorded from here on, so the pop-up that opened the free spins isn't in the list. The summary
  // must come first; the order of the others is left open, but a further pop-up would fail the
  // test.
  PopupManager::OnPopupDataCreated.Add([&](PopupBase& popup) { met.push_back(popup.popupName); });
  desk::SendPrizes(*casino, {desk::FreeSpinsPrize(BoxMachine, 3), desk::GeniePrize(1)}, "test");
  casino->Push("send_multi_messages", Json::Object{{"messageArray", Json::List{Json::Object{{"id", "news"}}}}});
  PlayUntil("the genie", [this] { return Shows("WILD_GENIE_POPUP"); });
  Tap("WildGeniePopup(Clone)/CloseButton");  // the other button leads into the album
  PlayUntil("the other machine", [] { return Slot::instance && Slot::instance->gameId == BoxMachine; });
  EXPECT_EQ(met.front(), "FREE_SPINS_END");
  EXPECT_THAT(
      met, testing::UnorderedElementsAre("FREE_SPINS_END", "WILD_GENIE_POPUP", "NEW_INBOX", "UNLOCKED_UI_RESTRICTION"));
  WaitForPopup("FREE_SPINS");
  PlayToTheEnd();
}

TEST_F(SlotFeatures, FreeSpinsThatWereWonOnAPageBeginWithoutIt) {
  Start(Veteran({"pets"}));
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_PETS_LOUNGE);
  WaitForPopup("PETS_MAIN_SCREEN");
  Run(2);
  desk::SendPrizes(*casino, {desk::FreeSpinsPrize(BoxMachine, 3)}, "test");
  WaitForPopup("FREE_SPINS");
  // The game has changed the machine by itself, so the fixture has to be told which one is now
  // being played.
  machine = BoxMachine;
  PlayToTheEnd();
}

TEST_F(SlotFeatures, FreeSpinsThatComeOverAPageLetTheMachineShowItsWinFirst) {
  StartAt(PickMachine);
  Spin("big win");
  Tap("CoinStoreButton");
  WaitForPopup("OPEN_STORE");
  // The store covers the machine, so the big win queues up. The free spins belong to another
  // machine, and going there at once would leave the win untold; hence it must be shown first,
  // with PickMachine still open.
  WaitUntil("the win waits behind it", [] { return PopupManager::CheckForPopupInQueueCountByName("BIG_WIN") > 0; });
  desk::SendPrizes(*casino, {desk::FreeSpinsPrize(BoxMachine, 3)}, "test");
  WaitForPopup("BIG_WIN");
  EXPECT_EQ(Slot::instance->gameId, PickMachine);
  PlayUntil("the other machine", [] { return Slot::instance && Slot::instance->gameId == BoxMachine; });
  WaitForPopup("FREE_SPINS");
  machine = BoxMachine;
  PlayToTheEnd();
}

TEST_F(SlotFeatures, FreeSpinsInTwoMachinesArePlayedOneAfterTheOther) {
  Start();
  desk::SendPrizes(*casino, {desk::FreeSpinsPrize(BoxMachine, 2), desk::FreeSpinsPrize(PickMachine, 2)}, "test");
  for (int id : {BoxMachine, PickMachine})
    PlayUntil("those of " + std::to_string(id), [id] {
      return Slot::instance && Slot::instance->gameId == id && Slot::instance->mode == SlotMode::freeSpins;
    });
  machine = PickMachine;
  PlayToTheEnd();
}

// One lets the player pick a bottle first, one erupts, and one turns a wheel.
TEST_F(SlotFeatures, NewsWaitForWhatTheMachineHasStillToBegin) {
  Start(Veteran({"chests"}));
  for (auto [id, outcome] : {std::pair{1135, "bonus"}, {1159, "free spins"}, {1158, "bonus"}}) {
    if (Slot::instance) LeaveMachine();
    // Makes a chest due: none is held, and a thousand spins have gone by without one. Whether it
    // shows too early is told by the seat, which must hold neither a bonus nor free spins when the
    // chest opens.
    Player().Forget("chest");
    Player()["spinsWithoutChest"] = 1000;
    Player()["chestsFound"] = 1;  // who has the first is asked to rate the game
    EnterMachine(machine = id);
    Spin(outcome);
    PlayUntil("the chest", [] { return PopupManager::IsPopupDisplaying("RETENTION_BOX_REVEAL"); });
    EXPECT_TRUE(Seat()["bonus"].IsNull() && Seat()["left"].Int() == 0) << id;
    PlayToTheEnd();
  }
}

TEST_F(SlotFeatures, CoinsAreCalledFewOnlyOnceFreeSpinsHaveBroughtTheirs) {
  auto leaveFewBets = [this](int bets) { desk::SetBalance(Player(), bets * desk::UsualBet(desk::LevelOf(Player()))); };
  Prepare(Veteran({"top_up"}));
  leaveFewBets(6);
  StartAt(PickMachine);
  Spin("free spins");
  for (const char* outcome : {"nothing", "win", "win", "win", "win", "win"}) desk::AskFor(Player(), outcome);
  PlayToTheEnd();
  // As the pop-up comes once in a login, its coming now also shows that it wasn't spent during the
  // free spins, which began with a balance of six bets or less.
  leaveFewBets(3);
  Spin("nothing");
  WaitForPopup("COINS_MULTIPLE_POPUP");  // it comes once in a login
  Tap("closePopupBtn");
  WaitForNoPopup();
}

TEST_F(SlotFeatures, AChoiceThatFailsStaysOpen) {
  StartAt(ChoiceMachine);
  // Chooses the summary that has TotalSpinsNumber and CloseButton, which are used below; the other
  // one has _totalSpinsNumberTMP and collect.
  Slot::instance->shouldUseNewGenericEndPopup = false;
  Spin("free spins");
  for (int spin = 0; spin < 5; ++spin) desk::AskFor(Player(), "win");
  WaitForPopup("FREE_SPINS");
  Run(1);
  Provoke("Error parsing JSON");
  Provoke("Free spins multi selection");
  // The first tap on the offer uses up both broken answers, as the game tries again by itself. The
  // choice must stay open with no round begun, so that a second tap on the same offer gives its 5
  // free spins.
  server.Misbehave("slot/start_free_spins_selection", desk::Fault::Broken().Times(2));
  Tap("offer2");
  WaitUntil("the broken answers", [&] { return errors.size() > 2; });
  Run(1);
  EXPECT_EQ(Slot::instance->mode, SlotMode::none);
  Tap("offer2");
  WaitForNoPopup();
  EXPECT_EQ(Slot::instance->freeSpinsTotalNumber, 5);

  WaitForPopup("FREE_SPINS_END", 60);
  EXPECT_EQ(game.Read("TotalSpinsNumber"), "5");
  Run(1);
  Tap("CloseButton");
  SkipAndCollect("BIG_WIN");
  PlayOn();
}

// ---- Jackpots

TEST_F(SlotFeatures, AJackpotIsPaidOnceHoweverOftenItIsCollected) {
  StartAt(ChoiceMachine);
  Run(0.5);
  std::string atThisBet = game.Read("grandAmount");
  Tap("BetDecrease");
  Run(0.5);
  EXPECT_NE(game.Read("grandAmount"), atThisBet);
  Look("meters");
  Spin("jackpot");
  SkipAndCollect("CLASSIC_JACKPOT_WIN");
  // A third tap on a button that has done its work: if it were paid for again, the balance shown
  // would part from the server's.
  Tap("collect");
  WaitForRest();
  Run(3);
  ExpectServersBalance();
  PlayOn();
}

class LockedJackpots : public SlotFeatures, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slots, LockedJackpots, testing::Values(1119, 1121, 1136, 1143, 1163),
                         testing::PrintToStringParamName());

TEST_P(LockedJackpots, AskForAHigherBet) {
  StartAt(GetParam());
  PlayToTheEnd();
  while (!Shows("Notice")) Tap("BetDecrease");
  EXPECT_TRUE(Shows("DisabledJackpot"));
  // These two machines lock the minor jackpot as well; the others of the list leave it open at a
  // low bet.
  const bool keepsAllBack = GetParam() == 1119 || GetParam() == 1136;
  EXPECT_EQ(Shows("minor/lock"), keepsAllBack);
  Run(0.3);
  Look("locked");
  // The loop has stopped at the first bet below the limit, so one step up must open what was
  // locked.
  EXPECT_LT(TotalBet(), Slot::instance->Settings->jackpotMinBet);
  Tap("BetIncrease");
  EXPECT_FALSE(Shows("Notice") || Shows("DisabledJackpot") || Shows("minor/lock"));
}

class TappedLocks : public SlotFeatures, public testing::WithParamInterface<std::pair<int, const char*>> {};
INSTANTIATE_TEST_SUITE_P(Slots, TappedLocks,
                         testing::Values(std::pair{1132, "tapToPlayObj"}, std::pair{1152, "grandJpLock"},
                                         std::pair{1157, "JACKPOT_9"}),
                         [](const auto& test) { return std::to_string(test.param.first); });

TEST_P(TappedLocks, SayWhatTheyTakeToWhoCannotPayIt) {
  auto [id, lock] = GetParam();
  StartAt(id);
  PlayToTheEnd();
  Play("nothing");
  while (!Slot::instance->refs.credits->IsMinBetReached()) Tap("BetDecrease");
  const std::int64_t bet = TotalBet();
  // Three of the smallest bets: enough for the spins that follow, too little for the bet that
  // opens the jackpot. The spin right after it lets the game learn of the new balance before the
  // lock is tapped.
  desk::SetBalance(Player(), 3 * bet);
  Play("nothing");
  WaitFor(lock);
  Tap(lock);
  EXPECT_EQ(TotalBet(), bet);
  EXPECT_THAT(game.Read("RemarksText"), testing::StartsWith("This jackpot takes a bet of "));
  Run(0.5);
  Look("told");
  Play("nothing");
}

// Its meter comes apart from the others, and counts double on some evenings.
TEST_F(SlotFeatures, ALinkedJackpotPaysWhatItsMeterShows) {
  StartAt(1132, Veteran({"double grand"}));
  PlayToTheEnd();
  Run(0.5);
  // Works out the amount as the server does, from the player's seat, to compare it with the text
  // on the screen. Meter 2 is the grand, 0 the minor.
  auto atTheServer = [&](int meter) {
    desk::slots::Seat seat{.isGrandDoubled = true};
    seat.Read(Seat());
    return Coins(desk::slots::Machine::Find(1132)->JackpotAmount(seat, meter));
  };
  EXPECT_EQ(game.Read("grandAmount"), atTheServer(2));
  Play("jackpot");
  EXPECT_EQ(game.Read("minorAmount"), atTheServer(0)) << "it begins anew";
}

class PaidJackpots : public SlotFeatures, public testing::WithParamInterface<int> {
 protected:
  // Reads the labels as numbers, hidden ones too: "1,100" becomes 1100, and a label that doesn't
  // begin with a digit is passed over. Two readings are compared pair by pair, so the same labels
  // must be found both times.
  static std::vector<double> Meters() {
    std::vector<double> amounts;
    for (auto& meters : World::FindAll<JackpotMeter>())
      for (auto& label : meters->GetObject().GetAllInChildren<Text>(true))  // some take turns
        if (std::string amount = label->Value(); std::isdigit(static_cast<unsigned char>(amount[0])))
          amounts.push_back(std::stod(std::regex_replace(amount, std::regex(","), "")));
    return amounts;
  }
};
INSTANTIATE_TEST_SUITE_P(Slots, PaidJackpots, testing::Values(1121, 1155, 1157, 1163, 1165, 1167),
                         testing::PrintToStringParamName());

TEST_P(PaidJackpots, BeginAnewAndNotWhileTheNextReelsTurn) {
  StartAt(GetParam());
  PlayToTheEnd();
  // In 1157 the jackpots are won in the bonus, so that is what is asked for there.
  Play(GetParam() == 1157 ? "bonus" : "jackpot");
  auto before = Meters();
  // Without meters the comparison at the end would compare two empty lists and hold.
  ASSERT_THAT(before, Not(IsEmpty()));
  // The paid meter must have gone back to its start before this spin; if it went back during it,
  // it would now stand below the amount noted.
  Play("nothing");
  EXPECT_THAT(Meters(), testing::Pointwise(testing::Ge(), before));
}

class KeptJackpots : public PaidJackpots {};
INSTANTIATE_TEST_SUITE_P(Slots, KeptJackpots, testing::Values(1121, 1128, 1136, 1157),
                         testing::PrintToStringParamName());

TEST_P(KeptJackpots, AreNoLowerForWhoComesBack) {
  StartAt(GetParam());
  Play("nothing");
  // During this minute the meters creep on without a spin. What they show at its end is the floor
  // for what they show after the player has left and come back.
  Run(60);
  const auto before = Meters();
  ASSERT_THAT(before, Not(IsEmpty()));
  LeaveMachine();
  EnterMachine(machine);
  PlayToTheEnd();
  Run(0.5);
  EXPECT_THAT(Meters(), testing::Pointwise(testing::Ge(), before));
}

TEST_F(SlotFeatures, TheProgressiveJackpotCreepsAndIsWon) {
  StartAt(ProgressiveMachine);
  Run(0.5);
  std::string before = game.Read("JackpotAmountText");
  Run(0.5);
  EXPECT_NE(game.Read("JackpotAmountText"), before);
  while (!Slot::instance->refs.credits->IsMinBetReached()) Tap("BetDecrease");
  Run(60);
  before = game.Read("JackpotAmountText");
  Play("nothing");
  EXPECT_GE(game.Read("JackpotAmountText"), before) << "the next spin takes nothing back";
  Spin("free spins");  // which feed it no more
  // The amount is compared whenever the condition is asked and then becomes the new floor, so a
  // fall between two looks is caught, even if the amount has risen above its first value again.
  PlayUntil("the summary", [&] {
    EXPECT_GE(game.Read("JackpotAmountText"), before);
    before = game.Read("JackpotAmountText");
    return PopupManager::IsPopupDisplaying("FREE_SPINS_END");
  });
  PlayToTheEnd();
  while (Shows("DisabledJackpot")) Tap("BetIncrease");
  Spin("jackpot");
  WaitForPopup("PROGRESSIVE_JACKPOT_WIN");
  EXPECT_GE(game.Read("JackpotAmountText"), before) << "who wins it still sees it";
  SkipAndCollect("PROGRESSIVE_JACKPOT_WIN");
  WaitForRest();
}

TEST_F(SlotFeatures, TheProgressiveJackpotShowsNoMoreThanItPaysAfterALongRest) {
  StartAt(ProgressiveMachine);
  // Half an hour in steps of 0.2 s. If the meter crept faster than the jackpot grows at the
  // server, the amount after coming back would be lower than the one noted here.
  game.Run(1800, 0.2);
  Play("nothing");
  const std::string shown = game.Read("JackpotAmountText");
  LeaveMachine();
  EnterMachine(ProgressiveMachine);
  Run(0.5);
  EXPECT_GE(game.Read("JackpotAmountText"), shown);
}

TEST_F(SlotFeatures, PersonalJackpotsNeverFallWhileNobodyWinsThem) {
  StartAt(1136);
  PlayToTheEnd();
  while (!Slot::instance->refs.credits->IsMinBetReached()) Tap("BetDecrease");  // which feeds them least
  Run(30);
  for (int spins = 0; spins < 3; ++spins) {
    const std::string before = game.Read("MiniTexts");
    Play("nothing");
    EXPECT_GT(game.Read("MiniTexts"), before);
  }
}

TEST_F(SlotFeatures, PersonalJackpotsDropAtOnceAndClimbSlowly) {
  StartAt(PickMachine);
  auto jackpots = Shared<objectLogic::personalJackpot>::New();
  ReadRecord(R"({"type": "MINORMAJORGRAND", "mini": 100, "minor": 500, "major": 1000, "grand": 5000,
                 "grandJackpotEvent": true})",
             *jackpots);
  Slot::instance->Settings->personalJackpot = jackpots;
  // One coin above the current bet: the notice is up from the start, and a single step up takes it
  // away.
  Slot::instance->Settings->jackpotMinBet = TotalBet() + 1;
  Object::Copy(Resources::LoadTemplate("Slots/JackpotMetersPersonal"), World::Find("Meters"));
  Slot::OnSlotObjectsReady();
  jackpots->minor = 200;
  jackpots->major = 2'000;
  Slot::instance->UpdateJackpots(jackpots);
  // One frame, and no more. The mini creeps from 100 to 101. The minor drops at once from 500 to
  // 200 and creeps to 201. The major, due to rise from 1,000 to 2,000, has come to 1,100. The
  // grand creeps from 5,000 to 5,001, which its event doubles to 10,002.
  game.Frame();
  for (auto [meter, amount] : {std::pair{"Mini", "101"}, {"Minor", "201"}, {"Major", "1,100"}, {"Grand", "10,002"}})
    EXPECT_EQ(game.Read(std::string(meter) + "Texts"), amount);
  // Twice the greatest 64-bit number doesn't fit into 64 bits. The pattern below has no minus
  // sign, so a sum that had turned negative would be seen.
  jackpots->grand = std::numeric_limits<std::int64_t>::max();  // and it counts double
  Slot::instance->UpdateJackpots(jackpots);
  Run(40);
  EXPECT_THAT(game.Read("GrandTexts"), testing::MatchesRegex("[0-9,]+"));
  EXPECT_THAT(game.Read("NoticeText"), HasSubstr(Coins(TotalBet() + 1)));
  Run(3);
  Look("bet_too_low");
  Tap("BetIncrease");
  EXPECT_FALSE(game.Shows("NoticeText"));
}

// ---- Bonus games

TEST_F(SlotFeatures, BoxesArePickedAlsoAfterAPickHasFailed) {
  StartAt(PickMachine);
  Spin("bonus");
  WaitForPopup("BONUS_GAME");
  Run(1);
  Tap("startButton");
  Run(1);
  FailTwice("box0/Button");
  Pick("box1/Button");
  // The server had opened box0 although its answers were broken, so the sum on the screen is
  // compared with the server's, not with the prize of box1 alone.
  WaitForText("winAmountText", Coins(Seat()["bonus"]["won"].Int()));
  Look("picked");
  PickBoxes(2, "/Button");
  CollectBonus();
}

TEST_F(SlotFeatures, TheTotalOnlyGrowsHoweverFastBoxesArePicked) {
  StartAt(PickMachine);
  Spin("bonus");
  Tap("startButton");
  Run(1);
  // The prizes in bets, in the order of the picks: 2, 3 and 4 make the 9 bets expected below. The
  // 0 that comes next ends the game.
  desk::At(Player()["seats"], "1101/bonus/order") = Json::List{2, 3, 4, 0, 1, 1, 1, 1, 1, 1, 1, 1};
  auto total = [this] { return std::stoll(std::regex_replace(game.Read("winAmountText"), std::regex(","), "")); };
  std::int64_t shown = 0;
  auto watch = [&](double seconds) {
    // Looks after each frame. The loop's step stores the total, so that the next one must be at
    // least as great.
    for (double end = Clock::Time() + seconds; Clock::Time() < end; shown = total()) {
      game.Frame();
      EXPECT_GE(total(), shown);
    }
  };
  for (const char* box : {"box0/Button", "box1/Button", "box2/Button"}) {
    Pick(box);
    watch(0.1);
  }
  while (HttpProvider::IsAwaitingAnswers()) watch(0.1);
  watch(2);
  EXPECT_EQ(shown, 9 * TotalBet());
  PickBoxes(3, "/Button");
  CollectBonus();
}

TEST_F(SlotFeatures, PicksThatKeepFailingOfferTheWayOut) {
  StartAt(PickMachine);
  Spin("bonus");
  Tap("startButton");
  Run(1);
  // These answers can be read but refuse the pick, however often it is sent. After three requests
  // the game must stop trying and offer the way to the lobby.
  server.On("slot/slots_bonus_game", [](const desk::Request&, desk::Player&) { return Json::Object{{"error", "no"}}; });
  PlayUntil("a way out", [] { return PopupManager::IsPopupDisplaying("slots_error_popup"); });
  EXPECT_EQ(server.Asked("slot/slots_bonus_game").size(), 3u);
  EXPECT_THAT(game.Read("NetworkErrorPopup(Clone)/panel/message"), testing::HasSubstr("Your bonus win"))
      << "or it was paid";
  Look("way out");
  PlayUntil("the lobby", [] { return !Slot::instance; });
}

TEST_F(SlotFeatures, ABonusIsLeftInItsMiddleAndPlayedToItsEndLater) {
  StartAt(PickMachine);
  Spin("bonus");
  Tap("startButton");
  Run(1);
  Tap("box0/Button");
  Run(0.5);
  // Left with one box open. On coming back the sum must already show its prize, and the picking
  // goes on with box1.
  LeaveMachine();
  EnterMachine(PickMachine);
  EXPECT_FALSE(World::Find("MaxBet")->Get<Button>()->IsInteractable()) << "while the curtain opens";
  Tap("startButton");
  WaitForText("winAmountText", Coins(Seat()["bonus"]["won"].Int()));
  Run(1);
  PickBoxes(1, "/Button");
  CollectBonus();
}

TEST_F(SlotFeatures, APickWaitsForNoAnswerAboutTheSum) {
  StartAt(PickMachine);
  Spin("bonus");
  WaitForPopup("BONUS_GAME");
  LeaveMachine();
  // Set after leaving, so it meets the first request of the new visit, which asks for the sum so
  // far. That one stays unanswered, and the pick must reach the server all the same.
  server.Misbehave("slot/slots_bonus_game", desk::Fault::Silence().Times(1));
  EnterMachine(PickMachine);
  Tap("startButton");
  Run(1);
  Tap("box0/Button");
  WaitUntil(
      "its prize", [this] { return Seat()["bonus"]["won"].Int() > 0; }, 5);
  PickBoxes(1, "/Button");
  CollectBonus();
}

TEST_F(SlotFeatures, ABigWinThatNobodyHasSeenIsToldAfterTheBonusThatGoesOn) {
  StartAt(PickMachine);
  std::int64_t won = 0;
  casino->OnWin([&](const desk::Spin& spin, desk::Player&) { won = spin.win; });
  Spin("big win+bonus");
  // The break comes when the reels have barely begun to turn, so the win is booked at the server
  // but the player hasn't seen it.
  Run(0.3);
  TakeBreak(601);
  WaitForLobby();
  EnterMachine(PickMachine);
  Tap("startButton");
  Run(1);
  const std::int64_t ofSpin = won;
  PickBoxes(0, "/Button");
  WaitForPopup("BONUS_GAME_END");
  Run(1);
  Tap("CloseButton");
  WaitForRest();
  // On the first return the bonus was still open and went on at once, so the win of the spin is
  // told on this second one.
  LeaveMachine();
  EnterMachine(PickMachine);
  WaitForText("TotalWinAmount", Coins(ofSpin));
  Tap("CloseButton");
  WaitForNoPopup();
}

TEST_F(SlotFeatures, TheOlderPickGameIsPlayedToItsEnd) {
  StartAt(BoxMachine);
  Spin("bonus");
  WaitForPopup("BONUS_GAME");
  // The picks bring 2, 3 and then 0, which ends the game, so the 5 isn't reached: 2 and 3 make the
  // five bets expected below. The first prize falls to box0, whose answers are broken, and still
  // counts.
  desk::At(Player()["seats"], "1127/bonus/order") = Json::List{2, 3, 0, 5};
  Tap("startButton");
  Run(1.1);
  FailTwice("box0");
  PickBoxes(1, "");
  EXPECT_EQ(game.Read("TotalWinText"), Coins(5 * TotalBet()));
  CollectBonus();
}

TEST_F(SlotFeatures, ALinkedBonusIsAnnouncedAndPaidOnce) {
  StartAt(PickMachine);
  int answers = 0;
  // Sets the response on the pop-up that is being shown, so it must be called after Show. Both
  // pop-ups count into one number: it must end at 2, although CloseButton is tapped twice.
  auto countAnswers = [&] { PopupManager::currentShownPopup->script->DialogResponse = [&](bool) { ++answers; }; };
  Show("Slots/LinkStart", false);
  countAnswers();
  Run(2.2);
  Look("start");
  Tap("start");
  WaitForNoPopup();

  auto won = std::make_shared<objectLogic::SlotsBonusGameSelectionResponse>();
  won->deltaVoraCoins = 250'000;
  desk::Pay(Player(), won->deltaVoraCoins);
  won->totalVoraCoins = std::stoll(desk::Balance(Player()).ToText());
  Show("Slots/LinkEnd", won);
  countAnswers();
  Run(1);
  EXPECT_EQ(game.Read("TotalWinAmount"), "250,000");
  Tap("CloseButton");
  Tap("CloseButton");
  WaitForNoPopup();
  EXPECT_EQ(answers, 2);
}

}  // namespace
