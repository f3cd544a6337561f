/*
 * Plays the coin clubs, the platinum membership and the seats of the slot room through the game's
 * own buttons, against a server whose state the test can change. Player() is the record on the
 * server's side, while GameState and PlayState hold what the game has learned of it, and many
 * checks compare the two. What a login is to report has to be in that record before Start, StartAt
 * or TakeBreak, for a later change reaches the game by a spin, a push or the next login. Faults
 * are likewise set up ahead of the request they are to hit.
 */
#include "desk/game/Gifts.h"
#include "desk/game/Prizes.h"
#include "desk/game/Vip.h"
#include "desk/game/Wallet.h"
#include "desk/game/slots/Levels.h"
#include "engine/content/Resources.h"
#include "engine/platform/Preferences.h"
#include "features/clubs/ClubsNotificationController.h"
#include "features/clubs/PlatinumClubService.h"
#include "journeys/machines/MachineJourney.h"
#include "network/Neighbours.h"
#include "player/balance/header.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "records/design/PopupDesign.h"
#include "selling/sales/DynamicPopupManager.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

namespace {

using testing::HasSubstr;
using Vora::Clubs::PlatinumClubService;

class Clubs : public MachineJourney {
 protected:
  // Sets the end of the membership relative to desk::Now(), before the login that reads it. Tests
  // that set gifts or points first have called Prepare already; they count on this second Prepare
  // leaving those values alone.
  void StartAsMember(std::int64_t timeLeft) {
    Prepare(Veteran({"clubs", "platinum"}));
    Player()["platinumEnds"] = desk::Now() + timeLeft;
    Start();
  }
  // Returns right after the coins are collected, without waiting for what the purchase brings
  // about, so the caller has to wait for the popup it expects.
  void BuyCoins() {
    Tap("CoinStoreButton");
    Tap("buyCoins 0/buyButton");
    Tap("collect");
  }
};

TEST_F(Clubs, TheBonusOfTheLobbyIsThatOfTheClub) {
  Start(Veteran({"clubs"}));
  // Both are taken before the tap: the balance would have changed after it, and the bonus is 15
  // usual bets of the player's level, raised by their rank. The same figure must be what the game
  // shows and what the server pays.
  auto before = desk::Coins(Player()), bonus = desk::WithRank(Player(), 15 * desk::UsualBet(desk::LevelOf(Player())));
  EXPECT_EQ(GameState::user->levelInfo->HourlyBonus, bonus);
  Tap("LobbyHourlyBonus/_collectButton");
  WaitUntil("it is paid", [&] { return desk::Coins(Player()) > before; });
  EXPECT_EQ(desk::Coins(Player()) - before, bonus);
}

TEST_F(Clubs, WithoutABannerTheBalanceLeadsToTheStoreUpToItsEnd) {
  Start();
  Box balance = World::Find("CoinsBalanceClickableArea")->place.WorldBox();
  // Aims 20 inside the right edge at half height, to show that the clickable area reaches that far
  // when no banner takes part of it.
  game.TapAt(WorldToScreen({balance.max.x - 20, balance.Center().y}));
  WaitForPopup("OPEN_STORE");
  Tap("closeButton");
  WaitForNoPopup();
}

TEST_F(Clubs, TheBannerLeadsThroughTheTutorialAndThePagesToPlatinum) {
  Start(Veteran({"clubs"}));
  Tap("clubBanner");
  Run(0.5);
  Look("widget");
  EnterMachine(1101);
  Run(0.5);
  EXPECT_FALSE(game.Shows("clubBenefits")) << "it doesn't follow the player";
  Tap("clubBanner");
  Tap("clubBenefits");
  WaitForPopup("WELCOME_CLUB");
  // Three steps forward and one back end on the last page but one of those visited, which also
  // tries the way back. The pause after it lets the page settle before its picture is taken.
  for (auto* button : {"next1", "next2", "next3"}) Tap(button);
  Tap("_prevButton");
  Run(1.1);
  Look("billionaires");
  EXPECT_EQ(game.Read("benefit3/valueText"), "150%");
  EXPECT_TRUE(Preferences::Has("CLUBS_TUTORIAL"));
  Tap("info");
  Run(0.5);
  Look("info");
  Tap("Clubs.Info(Clone)/_closeButton");
  Run(1.2);
  Tap("_whatIfButton");
  Run(0.6);
  Tap("_whatIfButton");
  WaitForPopup("PLATINUM_BENEFITS");
  // Who is no member needs 5,000 points to join; a member's bar counts to 3,000 instead, as the
  // test of the next week shows.
  EXPECT_EQ(game.Read("panel/bar"), "0 / 5,000");
  Tap("accept");
}

TEST_F(Clubs, TheWayToTheNextClubShowsOnceTheBigWinHasBeenSeen) {
  Prepare(Veteran({"clubs"}));
  // Pay adds to the balance, so paying the difference sets it to exactly 251,900,000 whatever the
  // veteran had before. The same trick is used below, where the difference may also be negative.
  desk::Pay(Player(), 251'900'000 - desk::Coins(Player()));
  Player()["club"] = 1;
  StartAt(1101);
  Spin("big win");
  WaitForPopup("BIG_WIN");
  Run(1);
  // The hint must keep back as long as the popup of the win is up. It is looked for again after
  // PlayToTheEnd, and its 27% then has the win in it.
  EXPECT_FALSE(game.Shows("clubBenefits"));
  PlayToTheEnd();
  WaitFor("clubBenefits");
  EXPECT_EQ(game.Read("_progressLabel"), "27%");
}

TEST_F(Clubs, ALinkToPlatinumTellsOthersHowToJoin) {
  Start(Veteran({"clubs"}));
  // The link is the same for members and others; who hasn't joined gets the page of benefits.
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_PLATINUM_CLUB);
  WaitForPopup("PLATINUM_BENEFITS");
  Tap("accept");
}

TEST_F(Clubs, ASpinLiftsThePlayerIntoTheClubOfTheirBalance) {
  Prepare(Veteran({"clubs"}));
  Player()["club"] = 1;
  // Marks the tutorial as seen, the same key that the walk through the pages leaves behind, so
  // that it doesn't come between the spin and the welcome.
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  Start();
  EnterMachine(1101);
  Tap("SpinBtn");
  WaitUntil("the answer", [] { return bool(Slot::instance->SpinResponse); });
  EXPECT_EQ(GameState::user->club->id, 1) << "the new banner would tell of the win";
  // The key ends in the player's guid, so a note belongs to one account: guid 12 would give
  // UntoldPrizes_12. It has to be there while the welcome is still to come and be gone once that
  // has been closed.
  const std::string note = fmt::format("UntoldPrizes_{}", Player()["guid"].Int());
  Run(0.6);
  EXPECT_TRUE(Preferences::Has(note)) << "the phone may end the program before the welcome";
  WaitForPopup("WELCOME_CLUB_BONUS");
  WaitForPopup("WELCOME_CLUB");
  EXPECT_EQ(GameState::user->club->id, 2);
  Tap("_main/close");
  WaitForNoPopup();
  Run(0.6);
  EXPECT_FALSE(Preferences::Has(note));
}

TEST_F(Clubs, TheHighestHasNoWelcomeButItsRewardAndABannerThatLeadsToTheLevels) {
  Provoke("Could not resolve club popup from club id 4");
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  StartAt(1101, Veteran({"clubs"}));
  // Added after the login, so it is the spin that brings the club. It pays 1000 on the server's
  // side and puts the result into the same answer, which keeps the balance told with the club in
  // step with the record.
  casino->OnSpin([](desk::Spin& spin, desk::Player& player) {
    desk::At(spin.answer, "scoreResult/club") =
        Json::Object{{"id", 4}, {"voraCoinsAfterUpgradeClub", desk::Pay(player, 1000)}};
  });
  Spin("nothing");
  // The first round waits for the page that comes by itself after the spin, the second for the one
  // that the banner opens. Both must be the levels, without the bonus popup before them.
  for (bool isTapped : {false, true}) {
    if (isTapped) Tap("clubBanner");
    WaitForPopup("WELCOME_CLUB");
    Tap("_main/close");
    WaitForNoPopup();
  }
}

TEST_F(Clubs, ALateWelcomeKeepsTheBalanceOfTheSpinsSince) {
  Prepare(Veteran({"clubs"}));
  // The welcome's package takes 9 to load and the second spin follows after 6, so the welcome of
  // the first spin appears when a newer balance is known already. If it set the balance it was
  // told with, the second spin would be undone on the screen and ExpectServersBalance would fail.
  server.Misbehave("packages/CLUBS_WELCOME", desk::Fault::Delay(9));
  Player()["club"] = 1;
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  Start();
  EnterMachine(1101);
  Tap("SpinBtn");
  Run(6);
  Tap("SpinBtn");
  WaitForPopup("WELCOME_CLUB_BONUS");
  EXPECT_EQ(Slot::instance->GlobalSpinCount, 1);
  Tap("_main/close", 40);
  Run(3);
  ExpectServersBalance();
}

TEST_F(Clubs, AWelcomeThatANewLoginOvertakesComesAfterIt) {
  Prepare(Veteran({"clubs"}));
  server.Misbehave("packages/CLUBS_WELCOME", desk::Fault::Delay(12));
  Player()["club"] = 1;
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  Start();
  EnterMachine(1101);
  // Two spins with 5 after each make 10, less than the 12 the package is delayed. The break
  // therefore begins with the welcome still loading, and it has to come after the new login
  // instead of being lost.
  for (int spin = 0; spin < 2; ++spin) {
    Tap("SpinBtn");
    Run(5);
  }
  // Breaks are in seconds. These 601, ten minutes and one second, are used throughout as an
  // absence that ends in a new login.
  TakeBreak(601);
  WaitForLobby();
  WaitForPopup("WELCOME_CLUB_BONUS");
  Tap("_main/close", 40);
  ExpectServersBalance();
}

TEST_F(Clubs, APurchaseLiftsThePlayerAlsoInTheSlotRoom) {
  Prepare(Veteran({"clubs", "slot room"}));
  Player()["club"] = 1;
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  StartAt(1101);
  // The frame must be there before the purchase, so that the check at the end sees it exchanged on
  // a seat already drawn. The first seat is the player's own.
  WaitFor("seat1/_clubFrame");
  BuyCoins();
  Tap("_main/close", 40);
  Run(3);
  EXPECT_EQ(GameState::user->club->id, 2);
  EXPECT_EQ(World::Find("seat1")->FindDeep("_clubFrame")->Get<Image>()->sprite->name, "frame_billionaire");
}

// The purchase is told once more by the next login, with the notice of then.
TEST_F(Clubs, AWelcomeThatIsToldAgainTakesNothingFromWhatCameSince) {
  for (auto* error : {"Purchase Failed", "excute_recipt"}) Provoke(error);
  Prepare(Veteran({"clubs"}));
  Player()["club"] = 1;
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  desk::SetBalance(Player(), 999'000'000);
  Start();
  // Cuts the connection during the receipt request, so the game is left with a trouble sign and
  // the purchase is still to be told by the next login.
  server.Misbehave("payment/excute_recipt", desk::Fault::CutOff());
  Tap("CoinStoreButton");
  Tap("buyCoins 0/buyButton");
  WaitFor("_troubleSign", 100);
  Tap("PurchasePopupObject/Button");
  // This gift comes after the purchase but before it is told again. A welcome that put back the
  // balance of the purchase would leave the game 500,000,000 short of the server.
  desk::SendPrizes(*casino, {desk::CoinsPrize(500'000'000)}, "gift");
  Run(6);
  // Has to come before the break, or the receipt request would be cut off again after the login.
  server.Behave();
  TakeBreak(3600);
  WaitForLobby();
  Tap("collect", 40);
  WaitForPopup("WELCOME_CLUB");
  ExpectServersBalance();
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Clubs, APurchaseExtendsTheMembership) {
  Prepare(Veteran({"clubs", "platinum"}));
  // Seven gifts are a full week, so nothing is left to collect and the popup of the daily gift
  // stays out of the way. Other tests set 7 for the same reason.
  Player()["platinumGifts"] = 7;
  // Ten points short of the 3,000 that a member needs for another week; the purchase brings the
  // rest. The question about the club is refused once, and the extension must be told all the
  // same.
  Player()["platinumPoints"] = 2990;
  StartAsMember(5 * desk::Day);
  Provoke("player/get_user_club");
  server.Misbehave("player/get_user_club", desk::Fault::Refusal(500).Times(1));
  BuyCoins();
  WaitForPopup("PLATINUM_EXTENDED");
  Tap("accept");
  Run(3);
}

TEST_F(Clubs, APurchaseMakesATrillionaireAMember) {
  Prepare(Veteran({"clubs"}));
  desk::Pay(Player(), 2'000'000'000'000);
  // Ten short of the 5,000 for joining, so the purchase goes beyond it, and the surplus must stay
  // in the record as a start into the first week.
  Player()["platinumPoints"] = 4990;
  Start();
  BuyCoins();
  WaitForPopup("WELCOME_PLATINUM");
  Tap("accept");
  Run(3);
  EXPECT_TRUE(PlayState::isInPlatinumClub);
  EXPECT_GT(Player()["platinumPoints"].Int(), 0) << "what was paid beyond the door counts, too";
}

TEST_F(Clubs, ABalanceBelowTheClubBringsItsOfferOnce) {
  Start(Veteran({"clubs", "club offers"}));
  EnterMachine(1101);
  desk::Pay(Player(), 500'000'000 - desk::Coins(Player()));
  Tap("SpinBtn");
  WaitForPopup(DynamicPopupManager::PopupName);
  Tap("closePopupBtn");
  WaitForNoPopup();

  LeaveMachine();
  desk::SendPrizes(*casino, {desk::CoinsPrize(70'000)}, "teamsPass");
  // Waiting for a second question proves that the game has asked again. Without it the empty
  // screen would also pass if the prize had led to no question at all.
  WaitUntil("the next question", [&] { return server.Asked("get_popup").size() == 2; });
  Run(3);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
}

// One case: the balance before the spin, the outcome of that spin and the key with which the game
// must ask for its offer. GoogleTest finds the friend PrintTo by the argument's type and names a
// case by its key instead of printing its bytes.
struct Band {
  std::int64_t balance;
  const char *outcome, *popupKey;
  friend void PrintTo(const Band& band, std::ostream* out) { *out << band.popupKey; }
};
class ClubEdge : public MachineJourney, public testing::WithParamInterface<Band> {};

TEST_P(ClubEdge, BringsItsOffer) {
  Prepare(Veteran({"clubs", "club offers"}));
  // Before StartAt, so that the login already knows the balance and the one spin decides which
  // offer is asked for.
  desk::Pay(Player(), GetParam().balance - desk::Coins(Player()));
  StartAt(1101);
  Spin(GetParam().outcome);
  WaitUntil("the question", [&] { return !server.Asked("get_popup").empty(); });
  EXPECT_EQ(server.Asked("get_popup").at(0).Record()["popupKey"].Text(), GetParam().popupKey);
  WaitForPopup(DynamicPopupManager::PopupName);
  Tap("closePopupBtn");
  WaitForNoPopup();
}
// One case for each direction: a win from 920,000,000 asks for club_rise, a spin without a win
// from 1,050,000,000 for club_drop.
INSTANTIATE_TEST_SUITE_P(Clubs, ClubEdge,
                         testing::Values(Band{920'000'000, "win", "club_rise"},
                                         Band{1'050'000'000, "nothing", "club_drop"}));

TEST_F(Clubs, TheRichestAreNotSoldTheWayBackIntoTheirClub) {
  Prepare(Veteran({"clubs"}));
  desk::Pay(Player(), 2'000'000'000'000'000);
  StartAt(1101);
  Spin("nothing");
  PlayToTheEnd();
  // It isn't enough that no popup shows: the question itself must not be asked, even after the
  // spin has been played to its end.
  EXPECT_THAT(server.Asked("get_popup"), testing::IsEmpty());
}

TEST_F(Clubs, WhoHasBoughtAWeekInTheClubIsNotToldToBuyItBack) {
  StartAt(1101, Veteran({"clubs", "club offers"}));
  Player()["clubPass"] = Json::Object{{"ends", desk::Now() + desk::Day}};
  // The login is over, so the game's copy is set together with the record; otherwise the game
  // would go on with the club it was told at the start.
  Player()["club"] = GameState::user->club->id = 3;
  Spin("nothing");
  WaitUntil("the question", [&] { return !server.Asked("get_popup").empty(); });
  Run(6);
  // The question is asked nevertheless. What must not follow is the offer, so the test gives it
  // time to appear before it looks.
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
  TakeBreak(601);
  WaitForLobby();
  EXPECT_TRUE(GameState::user->club->currentClubSubscription);
}

TEST_F(Clubs, ABoughtWeekShowsItsTimeAndSaysWhenItIsOver) {
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  Prepare(Veteran({"clubs"}));
  // Puts the player into club 3 for the given seconds, on the server's side only, so a login has
  // to follow before the game knows. When the time is over the club is 2 again, which readOfEnd
  // checks.
  auto buy = [this](int seconds) {
    Player()["clubPass"] = Json::Object{{"ends", desk::Now() + seconds * desk::Second}};
    Player()["club"] = 3;
  };
  auto readOfEnd = [this] {
    WaitForPopup("BOUGHT_CLUB_END", 60);
    Run(1);
    Look("end");
    EXPECT_EQ(GameState::user->club->id, 2);
    Tap("answer");
    WaitForNoPopup();
  };
  buy(45);
  Start();
  Tap("clubBanner");
  Run(0.5);
  Look("card");
  Tap("clubBenefits");
  WaitForPopup("WELCOME_CLUB");
  Run(1);
  Look("page");
  // The 45 seconds have been running since before the login, so less than a minute is left and the
  // text has seconds alone.
  EXPECT_THAT(game.Read("_main/_timeLeft"), testing::MatchesRegex("Trillionaire for another [0-9]+s "));
  Tap("_main/close");
  readOfEnd();

  buy(900);
  // The week has 900 seconds left and each break takes 601: the first login still finds it
  // running, the second, after 1,202, finds it over. So the end is told by a login here, and not
  // by the clock on the screen as above.
  for (int login = 0; login < 2; ++login) {
    TakeBreak(601);
    WaitForLobby();
  }
  readOfEnd();
}

TEST_F(Clubs, TheWayBackIntoTheClubIsSoldOnlyWhereItLeadsThere) {
  Prepare(Veteran({"clubs", "club offers"}));
  // Club 3 with the veteran's usual balance: the question is asked, but no offer may come, as the
  // way back would not lead into that club.
  Player()["club"] = 3;
  StartAt(1101);
  Spin("nothing");
  WaitUntil("the question", [&] { return !server.Asked("get_popup").empty(); });
  Run(6);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
}

TEST_F(Clubs, WhoStaysBelowTheirClubIsDropped) {
  Prepare(Veteran({"clubs", "slot room"}));
  desk::Pay(Player(), 500'000'000 - desk::Coins(Player()));
  Player()["club"] = 2;
  // The 25th spin below the club still keeps it and the next one drops the player: Play makes 24
  // into 25 with club 2 unchanged, then Spin brings club 1. The next test begins at 25 and needs a
  // single spin.
  Player()["spinsBelowClub"] = 24;
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  Provoke("Could not resolve club popup from club id 1");
  StartAt(1101);
  Play("nothing");
  EXPECT_EQ(GameState::user->club->id, 2);
  Spin("nothing");
  WaitForPopup("WELCOME_CLUB");
  EXPECT_EQ(GameState::user->club->id, 1);
  Tap("_main/close");
  Play("nothing");
}

TEST_F(Clubs, WhoIsDroppedFromTheHighestSeesTheirClubWithoutAWelcome) {
  Prepare(Veteran({"clubs", "slot room"}));
  desk::Pay(Player(), 500'000'000'000 - desk::Coins(Player()));
  Player()["club"] = 3;
  Player()["spinsBelowClub"] = 25;
  StartAt(1101);
  int welcomes = 0;
  // Counts at creation, so a welcome that is queued and cleared before it is seen would be noticed
  // too. Added after the login, it counts from the spin on.
  PopupManager::OnPopupDataCreated.Add([&](PopupBase& popup) { welcomes += popup.popupName == "WELCOME_CLUB_BONUS"; });
  Spin("nothing");
  WaitForPopup("WELCOME_CLUB");
  EXPECT_EQ(GameState::user->club->id, 2);
  EXPECT_EQ(welcomes, 0);
  // The title belongs to the page of the player's own club; one page further it is the general one
  // again.
  EXPECT_EQ(game.Read("_main/title"), "Back in this club");
  Look("back");
  Tap("_nextButton");
  Run(1);
  EXPECT_EQ(game.Read("_main/title"), "Coin Clubs");
  Tap("_main/close");
  Play("nothing");
}

TEST_F(Clubs, TheSaleBannerTakesTurnsWithTheSaleButton) {
  Start(Veteran({"clubs"}));
  auto sale = World::Find("HotSaleButton");
  // Placed beside the sale button under the same parent, as the two share one place and take turns
  // in it.
  auto banner = Object::Copy(Resources::LoadTemplate("Clubs/SaleHeader"), sale->Parent())->Get<ClubSaleHeader>();
  banner->BindData(World::FindFirst<ClubsNotificationController>(), 2 * desk::Hour, 2, true);
  // Three looks show a full round: banner, button, banner. Exactly one of the two may be active at
  // each look; with 2 before it and 34 after it, the looks lie 36 apart.
  for (bool isBannersTurn : {true, false, true}) {
    Run(2);
    Look("banner");
    EXPECT_EQ(banner->GetObject().IsActive(), isBannersTurn);
    EXPECT_EQ(sale->IsActive(), !isBannersTurn);
    game.Run(34, 0.25);
  }
}

TEST_F(Clubs, AFailedClaimCanBeRepeatedAndANewLoginClearsTheScreen) {
  Provoke("player/collect_platinum_club_daily_reward");
  // With 5 days and an hour left two gifts are open, and both are claimed here. It is also too
  // early for the warning about the end, so the gifts come first.
  StartAsMember(5 * desk::Day + desk::Hour);
  WaitForPopup("PLATINUM_DAILYGIFT");
  server.Misbehave("player/collect_platinum_club_daily_reward", desk::Fault::Refusal(500).Times(1));
  Tap("gift1/_collectButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  EXPECT_FALSE(game.Shows("gift1/_tick"));
  Tap("gift1/_collectButton");
  WaitFor("gift1/_tick");
  server.Misbehave("player/collect_platinum_club_daily_reward", desk::Fault::Delay(1).Times(1));
  Tap("gift2/_collectButton");
  // The break begins while the second claim is under way, so what the server pushes for it may not
  // arrive. The gift must count nevertheless, which the record shows at the end.
  mayLosePushes = true;
  TakeBreak(601);
  Tap("UntoldPrizesPopup(Clone)/panel/answer");
  WaitForLobby();
  Run(5);
  EXPECT_EQ(Player()["platinumGifts"].Int(), 2);
  EXPECT_TRUE(PlayState::isInPlatinumClub);
}

TEST_F(Clubs, TheDaysGiftComesAlsoToWhoHasTappedForAMachineMeanwhile) {
  StartAsMember(2 * desk::Day);
  WaitForPopup("PLATINUM_ABOUT_TO_DROP");
  GeneralActionClickData link{.gameId = 1101};
  // Tapped while the warning is up: going to the machine must not drop the gift that waits behind
  // it.
  GameUtils::OpenGameActionByType(BtnActionType::GO_TO_GAME, &link);
  WaitForPopup("PLATINUM_DAILYGIFT");
  Tap("panel/close");
  WaitForNoPopup();
}

TEST_F(Clubs, AGiftThatIsStillUnderWayIsTickedAtTheNextVisit) {
  Provoke("player/collect_platinum_club_daily_reward");
  StartAsMember(2 * desk::Day + desk::Hour);
  Tap("accept");
  WaitForPopup("PLATINUM_DAILYGIFT");
  // The claim's answer is lost and the panel is closed without a tick. The next visit must show
  // the first gift as taken and offer the second, not claim the first again.
  server.Misbehave("player/collect_platinum_club_daily_reward", desk::Fault::CutOff().Times(1));
  Tap("gift1/_collectButton");
  Tap("panel/close");
  Tap("PlatinumClubSideButton/Button");
  WaitForPopup("PLATINUM_MAIN");
  Tap("accept");
  WaitForPopup("PLATINUM_DAILYGIFT");
  WaitFor("gift1/_tick");
  Tap("gift2/_collectButton");
  WaitFor("gift2/_tick");
  Tap("panel/close");
  WaitForNoPopup();
}

TEST_F(Clubs, AMemberIsWarnedAndCollectsEachGiftOnce) {
  StartAsMember(2 * desk::Day + desk::Hour);
  WaitForPopup("PLATINUM_ABOUT_TO_DROP");
  Tap("accept");
  WaitForPopup("PLATINUM_DAILYGIFT");
  server.Misbehave("player/collect_platinum_club_daily_reward", desk::Fault::Delay(1).Times(1));
  EXPECT_FALSE(game.Shows("gift2/_collectButton")) << "a claim pays the first that waits, whichever was tapped";
  auto before = desk::Coins(Player());
  // The level rises after the panel has shown its amounts. The claim must still pay the 40,000,000
  // it has promised, not what the new level would give.
  desk::Add(Player()["level"], 60);
  Tap("gift1/_collectButton");
  WaitUntil("what it has promised", [&] { return desk::Coins(Player()) == before + 40'000'000; });
  Tap("gift2/_collectButton");
  WaitFor("gift2/_tick");
  EXPECT_EQ(Player()["platinumGifts"].Int(), 2);
  Tap("panel/close");
  WaitForNoPopup();
  Look("side_button");
  Tap("PlatinumClubSideButton/Button");
  WaitForPopup("PLATINUM_MAIN");
  // With 2 days and an hour left five gifts are open and two are taken, so the main page still has
  // something to collect.
  EXPECT_EQ(game.Read("accept"), "COLLECT");
  Tap("panel/close");
  WaitForNoPopup();
}

TEST_F(Clubs, GiftsThatAreLeftOpenBeginAgainWithTheNextWeek) {
  Prepare(Veteran({"clubs", "platinum"}));
  // The member's full 3,000 points carry the membership into another week when the 25 seconds are
  // over, and six gifts leave the seventh open until then.
  Player()["platinumPoints"] = 3000;
  Player()["platinumGifts"] = 6;
  StartAsMember(25 * desk::Second);
  WaitFor("gift7/_collectButton");
  WaitFor("gift1/_collectButton", 120);
  Run(1);
  Look("next_week");
  EXPECT_FALSE(game.Shows("gift7/_collectButton")) << "it has come by letter";
  EXPECT_EQ(game.Read("Club_Platinum_DailyGift(Clone)/panel/bar/label"), "0 / 3,000");
  EXPECT_TRUE(game.Shows("_extendText")) << "it isn't extended yet";
  Tap("gift1/_collectButton");
  WaitFor("gift1/_tick");
  Tap("panel/close");
  WaitForPopup("NEW_INBOX");  // with the letter
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Clubs, WhoHasJoinedPlatinumByANewLevelIsWelcomedByTheNextLogin) {
  Start(Veteran({"clubs"}));
  // Five points short of joining. The level brings the rest, and the game learns of the membership
  // by the login after the break.
  Player()["platinumPoints"] = 4995;
  casino->TellNews("level up", Json::Object{{"level", 121}});
  Run(2);
  TakeBreak(601);
  WaitForPopup("WELCOME_PLATINUM");
  Tap("panel/close");
  WaitForPopup("PLATINUM_DAILYGIFT");
  Tap("panel/close");
  WaitForNoPopup();
}

TEST_F(Clubs, PointsCountForAWeekAndJoinNobodyAfterIt) {
  Start(Veteran({"clubs"}));
  // Each pair is the days of absence and the points expected after it. 4,900 and, five days later,
  // 10 make 4,910; three more days pass the week since the first points, so the last 10 stand
  // alone. Without that new beginning, points from different weeks would add up to a membership.
  for (auto [days, points] : {std::pair(0, 4900), {5, 4910}, {3, 10}}) {
    Run(6);  // the lobby has asked for its news
    TakeBreak(days * 86'400 + 601);
    WaitForLobby();
    desk::AddVipPoints(*casino, days == 0 ? 4900 : 10);
    EXPECT_EQ(Player()["platinumPoints"].Int(), points) << days;
  }
}

TEST_F(Clubs, ThePlatinumPageOffersAGiftThatComesFreeMeanwhile) {
  Prepare(Veteran({"clubs", "platinum"}));
  Player()["platinumGifts"] = 5;
  // A gift opens with each day of the week. At 2 days and 25 seconds five are open and all five
  // are taken, so the button says CLOSE; once less than 2 days are left the sixth opens and it
  // changes to COLLECT.
  StartAsMember(2 * desk::Day + 25 * desk::Second);
  Tap("accept");
  Tap("PlatinumClubSideButton/Button");
  WaitForText("accept", "CLOSE");
  WaitForText("accept", "COLLECT", 120);
  Tap("accept");
  Tap("gift6/_collectButton");
  WaitFor("gift6/_tick");
  Tap("panel/close");
  WaitForNoPopup();
}

TEST_F(Clubs, APlatinumMembersDailyBonusHasAllThatOthersWatchAdvertsFor) {
  Prepare(Veteran({"clubs", "platinum", "daily bonus", "adverts"}));
  desk::SetBalance(Player(), 2'000'000'000);
  Player()["platinumGifts"] = 7;
  auto before = desk::Coins(Player()), bet = desk::UsualBet(desk::LevelOf(Player()));
  Start();
  WaitForPopup("BILLIONAIRES_DAILY_BONUS");
  Tap("collectBtn");
  // The rank raises the daily bonus, which is doubled, but not the part for the adverts: that is 5
  // + 10 + 15 + 20 = 50 plain bets, paid here without watching any.
  EXPECT_EQ(desk::Coins(Player()) - before,
            desk::WithRank(Player(), 2 * desk::gifts::DailyBonus[0] * bet) + (5 + 10 + 15 + 20) * bet);
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Clubs, TheMembershipEndsWhileThePlayerPlays) {
  Prepare(Veteran({"clubs", "platinum"}));
  Player()["platinumGifts"] = 7;
  Provoke("player/get_user_club");
  // The first four questions about the club fail, and the notice of the end must come in spite of
  // that.
  server.Misbehave("player/get_user_club", desk::Fault::Refusal(500).Times(4));
  StartAsMember(20 * desk::Second);
  WaitForPopup("PLATINUM_ABOUT_TO_DROP");
  WaitUntil("the question", [this] { return !server.Asked("player/get_user_club").empty(); });
  Run(3);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << "nobody waits for its answer";
  WaitForPopup("PLATINUM_TIMEUP", 70);
  EXPECT_THAT(game.Read("_extendText"), HasSubstr("reach 5,000 VIP pts in 7 days"));
  EXPECT_FALSE(PlayState::isInPlatinumClub || game.Shows("PlatinumClubSideButton"));
  Tap("accept");
  WaitForNoPopup();
}

TEST_F(Clubs, AnEndThatWasNotToldBeforeTheNextLoginIsToldAfterIt) {
  Prepare(Veteran({"clubs", "platinum"}));
  Player()["platinumGifts"] = 7;
  StartAsMember(desk::Minute);
  Tap("accept");
  EnterMachine(machine = 1101);
  Spin("free spins");
  // The membership runs out during the free spins, where its notice isn't shown; the login after
  // the break has to tell it.
  PlayUntil("free spins", [] { return Slot::instance->mode == SlotMode::freeSpins; });
  WaitUntil(
      "the end", [] { return !PlayState::isInPlatinumClub; }, 80);
  for (int login = 0; login < 2; ++login) {
    TakeBreak(601);
    WaitForLobby();
    Run(8);
    // Gives 1 for the first login and 0 for the second: the end is told once and not again.
    EXPECT_EQ(NamesOfPopups().size(), 1u - login);
    if (login == 0) Tap("accept");
  }
}

TEST_F(Clubs, ALaterLoginTellsOfAMembershipThatHasEnded) {
  Prepare(Veteran({"clubs", "platinum"}));
  Player()["platinumGifts"] = 7;
  StartAsMember(2 * desk::Day);
  Tap("accept");
  TakeBreak(601);
  WaitForPopup("PLATINUM_ABOUT_TO_DROP");
  Tap("accept");
  WaitFor("PlatinumClubSideButton");
  // Changed between two logins, so the game never sees the time run out and learns of the end from
  // the login alone.
  Player()["platinumEnds"] = desk::Now() - 1;
  TakeBreak(601);
  WaitForPopup("PLATINUM_TIMEUP");
  Tap("accept");
  WaitForNoPopup();
  EXPECT_FALSE(PlayState::isInPlatinumClub || game.Shows("PlatinumClubSideButton"));
}

TEST_F(Clubs, AnEndThatTheProgramsOwnHasKeptUntoldIsToldAtTheNextStart) {
  Prepare(Veteran({"clubs"}));
  // Stands for a game that remembers this player as a member while the server's record no longer
  // has a membership. Telling the end must also remove the key, or it would be told at each start.
  Preferences::SetInt(PlatinumClubService::KnownMember, static_cast<int>(Player()["guid"].Int()));
  Start();
  WaitForPopup("PLATINUM_TIMEUP");
  Tap("accept");
  WaitForNoPopup();
  EXPECT_FALSE(Preferences::Has(PlatinumClubService::KnownMember));
}

class SlotRoom : public MachineJourney {};

TEST_F(SlotRoom, PlayersAreSeatedAndAPokeIsAnswered) {
  Start(Veteran({"slot room", "clubs"}));
  EnterMachine(1101);
  WaitFor("seat4/_nameLabel");
  EXPECT_EQ(game.Read("seat1/_nameLabel"), "You");
  EXPECT_EQ(game.Read("seat4/_nameLabel"), "- Invite -");
  Tap("seat1/_button");
  WaitForPopup("PROFILE_POPUP");
  Tap("UserProfile(Clone)/parent/close");
  WaitForNoPopup();
  Tap("seat4/_button");
  WaitFor("DeskShare(Clone)/words");
  EXPECT_THAT(game.Read("DeskShare(Clone)/words"), HasSubstr("Let's spin together."));
  Run(0.6);
  Look("invitation");
  WaitUntilGone("DeskShare(Clone)");
  Tap("seat2/_button");
  Run(0.6);
  Look("panel");
  Tap("_poke");
  Tap("seat3/_button");
  Run(3);
  EXPECT_FALSE(game.Shows("seat2/_speech")) << "under the open panel";
  // The second tap on the same seat closes the panel, and the answer to the poke, held back until
  // then, may appear.
  Tap("seat3/_button");
  WaitFor("seat2/_speech");
  Run(0.6);
  Look("balloon");
  EXPECT_THAT(game.Read("seat2/answer"), HasSubstr("Poke back!"));

  server.Push("show_announcement",
              desk::Json::Object{{"userId", 3102}, {"actions", desk::Json::Object{{"BigWin", true}}}});
  WaitForText("seat3/AnnouncementFront", "BIG\nWIN");
  Look("announcement");

  // Pushes a list of three players under the given room key. The names begin with a tag, so the
  // labels also show that it is printed as text and not taken as formatting.
  auto list = [&](const char* key, int third = 8) {
    desk::Json::List players;
    for (int id : {3102, 7, third})
      players.push_back(desk::Json::Object{{"id", id}, {"name", "<b>" + std::to_string(id)}});
    server.Push("update_social_bubbles", desk::Json::Object{{"roomKey", key}, {"players", players}});
    Run(1.2);
  };
  // A list for another room must change nothing. The one for "desk" then puts 7 in Marco's seat
  // and 8 in the empty fourth, which leaves the third to 3102.
  list("another");
  EXPECT_EQ(game.Read("seat2/_nameLabel"), "Marco");
  list("desk");
  WaitForText("seat2/_nameLabel", "<b>7");
  EXPECT_EQ(game.Read("seat4/_nameLabel"), "<b>8") << "in the invitation's place";
  // From here on joining is answered without a room key, so after the next connection the list of
  // "another" is accepted, which was ignored before.
  casino->On("join_social_bubbles", [](auto&, auto&) { return desk::Json::Object{}; });
  // Forgets the join made on entering; otherwise the wait below would be over before the new
  // connection has asked.
  server.ForgetAsked();
  server.DropSockets();
  WaitUntil("the next connection", [&] { return !server.Asked("join_social_bubbles").empty(); });
  list("another", 9);
  WaitForText("seat4/_nameLabel", "<b>9");
  LeaveMachine();
}

TEST_F(SlotRoom, TheOwnWinIsToldWhenTheReelsStandAndTheRoomIsThereAfterANewLogin) {
  StartAt(1128, Veteran({"slot room"}));
  WaitFor("seat4/_nameLabel");
  Spin("nothing");
  Tap("SpinBtn");  // which stops them early
  server.Push("show_announcement", desk::Json::Object{{"userId", Player()["guid"]},
                                                      {"actions", desk::Json::Object{{"FreeSpinsWin", true}}}});
  Run(0.2);
  // The news of the win is there already, but showing it while the reels turn would give the
  // result away.
  EXPECT_EQ(game.Read("seat1/AnnouncementFront"), "");
  WaitUntil("the announcement", [&] { return game.Read("seat1/AnnouncementFront") == "FREE\nSPINS"; });
  EXPECT_FALSE(neighbours::areReelsTurning());
  Run(0.6);
  Look("own_win");

  TakeBreak(601);
  WaitForLobby();
  Provoke("Request Time Out");
  // The first attempt to join gets no answer, which leads to the time-out announced above. The
  // game has to ask again for the seats to fill.
  server.Misbehave("join_social_bubbles", desk::Fault::Silence().Times(1));
  EnterMachine(1128);
  WaitFor("seat4/_nameLabel");
}

}  // namespace
