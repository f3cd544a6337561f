#include "core/ConstPlayerPrefs.h"
#include "desk/game/Prizes.h"
#include "desk/game/Promises.h"
#include "engine/platform/Preferences.h"
#include "journeys/machines/MachineJourney.h"
#include "kit/TourOfTheDay.h"
#include "player/buttons/SideButtonTimer.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/design/PopupDesign.h"
#include "services/GameUtils.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/PopupManager.h"

namespace {

using engine::Json;
using testing::HasSubstr;
using testing::Not;

constexpr const char *Main = "SHOW_LEAGUE_MAIN_POPUP", *Invitation = "SHOW_LEAGUE_TUTORIAL_POPUP",
                     *Results = "LEAGUE_SCORE";
constexpr const char *Button = "LeagueOfStarsSideButton", *Pinned = "_localPlayerStickyContainer";

// Looks its widgets up by name at each call, so no reference to them is kept while popups and
// scenes come and go.
class League : public MachineJourney {
 protected:
  // A league in which one more spin earns 30 points.
  void PrepareLeague(const char* protocol, std::int64_t endsIn, int points) {
    Prepare(Veteran({protocol, "lobby column"}));
    Json task = Json::Object{{"id", 1}, {"text", "Spin once"}, {"num", 1}, {"numLeft", 1}, {"pointsReward", 30}};
    // The end is counted from the moment of this call, so a negative endsIn makes a league that is
    // over before the login. The counter, 4, is the text that tests store under LEAGUE_OF_STARS to
    // pass for a player who has been invited already.
    Player()["league"] = Json::Object{{"counter", 4},
                                      {"ends", desk::Now() + endsIn},
                                      {"bet", 10'000},
                                      {"points", points},
                                      {"tasks", Json::List{task}}};
  }
  void TapSideButton() { Tap(std::string(Button) + "/Button"); }
  // Needs the side button in the scene: the result of Find is used at once, and it is empty before
  // the button comes and after it goes.
  std::string ButtonTime() {
    auto timer = World::Find(Button)->GetInChildren<SideButtonTimer>();
    return timer->GetTimerTextComp()->Value();
  }
  // Searches below the pinned container alone, since a row of the scrolling list may have texts of
  // the same name.
  std::string PinnedText(const std::string& name) { return World::Find(Pinned)->FindDeep(name)->Get<Text>()->Value(); }
  // Needs a row in the container, which is empty when the player ranks among the first.
  static bool ShowsPinnedRow() { return World::Find(Pinned)->Children().at(0)->IsActive(); }
  static bool IsPackageLoaded() {
    return ReferencerProvider::ManagerAssetsBundle()->IsAssetBundleLoaded("LEAGUE_OF_STARS");
  }
  void Close() {
    Tap("stage/CloseButton");
    WaitForNoPopup();
  }
};

TEST_F(League, ANewOneInvitesAndSpinsEarnARank) {
  Start(Veteran({"league"}));
  WaitForPopup(Invitation);
  Tap("_confirmButton");
  WaitForPopup(Main);
  Run(1);
  // A league of 68 hours that has just begun. The seconds are left open, as they depend on how
  // long the popups took.
  EXPECT_THAT(game.Read("stage/time/TimerText"), testing::StartsWith("67:59:"));
  EXPECT_TRUE(ShowsPinnedRow());
  EXPECT_THAT(PinnedText("PlayerRankText"), testing::EndsWith(">20"));
  // Four pulls from the middle of the list up to the height of the info button bring the player's
  // own row into view, which hides its pinned copy.
  for (int pull = 0; pull < 4; ++pull) {
    Vec2 middle = game.ScreenPlaceOf(*World::Find("_scrollRectView")), up = game.ScreenPlaceOf(*World::Find("info"));
    game.Drag(middle, {middle.x, up.y});
  }
  Run(1);
  EXPECT_FALSE(ShowsPinnedRow()) << "the row itself is in sight";
  Tap("PointChartButton");
  Run(0.3);
  Look("chart");
  EXPECT_EQ(game.Read("_descriptionText"), "Spin 25 times");
  Tap("stage/info");
  Run(1);
  Look("info");
  Tap("_closeBtn");

  // Changes the server's record and not the game's: with one step left, the single spin below
  // finishes the task and earns its 10 points.
  desk::At(desk::At(Player()["league"], "tasks").MakeList()[0], "numLeft") = 1;
  Tap("MainButton");
  WaitUntil("the machine", [] { return ShownScene::IsSlot() && IsAtRest(); });
  machine = 1128;
  Run(3);
  EXPECT_FALSE(IsPackageLoaded());
  Spin("nothing");
  Run(0.5);
  EXPECT_FALSE(game.Shows("_missionText")) << "while the reels turn";
  WaitFor("_missionText");
  Run(0.6);
  Look("points");
  EXPECT_EQ(game.Read("_leagueOfStarsSideWidget/_pointsAmountText"), "+10");
  PlayToTheEnd();

  GameUtils::OpenGameActionByType(BtnActionType::OPEN_LEAGUE_OF_STARS);
  WaitForPopup(Main);
  EXPECT_FALSE(game.Shows("MainButton")) << "the player is at a machine already";
  EXPECT_EQ(PinnedText("PointsText"), "10");
  Close();
}

TEST_F(League, WhoHasFoundItAloneIsNotInvitedOnTheNextDay) {
  // Lets another tour have this day, so that the invitation stays away and the player finds the
  // side button alone.
  Preferences::SetText("TOUR_OF_THE_DAY", Today() + " another");
  Start(Veteran({"league", "lobby column"}));
  TapUntil(std::string(Button) + "/Button", [] { return PopupManager::IsPopupDisplaying(Main); });
  Run(1);
  Close();
  // 26 hours lead into the next day, whatever the hour at which the test began.
  TakeBreak(26 * 3600);
  WaitForLobby();
  Run(20);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
}

TEST_F(League, ItsInvitationComesAlsoToWhoHasTappedForAMachineMeanwhile) {
  // The package comes three seconds late, which leaves time to ask for a machine before the
  // invitation can be shown.
  server.Misbehave("packages/LEAGUE_OF_STARS", desk::Fault::Delay(3));
  Start(Veteran({"league"}));
  GeneralActionClickData link{.gameId = 1101};
  GameUtils::OpenGameActionByType(BtnActionType::GO_TO_GAME, &link);
  WaitForPopup(Invitation);
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(League, ItsInvitationComesAlsoToWhoConnectsAnAccountBeforeIt) {
  Start(Veteran({"league", "social benefits"}));
  WaitForPopup("FB_INCENTIVE_POPUP");
  // The invitation has to be waiting in the queue before the account is connected, or the test
  // would not show that it outlasts the connecting.
  WaitUntil("the invitation behind it", [] { return PopupManager::CheckForPopupsCount() > 0; });
  Tap("_facebookConnectButton");
  WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
  WaitForPopup(Invitation);
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(League, ItEndsBeforeThePlayersEyesAndItsButtonGoesLater) {
  PrepareLeague("league", 25 * desk::Second, 5000);
  Preferences::SetText(ConstPlayerPrefs::LEAGUE_OF_STARS, "4");
  // The league ends 25 seconds after its preparation and its display 35 seconds after the login.
  // In between, the button is still there and says ENDED.
  casino->OnLogin([](Json& answer, desk::Player&) {
    desk::At(answer, "user/leagueChallengesData/endDisplayDurationHours") =
        desk::DateText(desk::Now() + 35 * desk::Second);
  });
  Start();
  Tap("LeagueButton/btn");
  WaitForPopup(Main);
  EXPECT_TRUE(World::Find(Pinned)->Children().empty()) << "the own row is among the first";
  WaitFor("stage/ended");
  Run(1.5);
  Look("ended");
  EXPECT_FALSE(game.Shows("MainButton"));
  EXPECT_TRUE(game.Shows("prizesLater"));
  EXPECT_EQ(game.Read("stage/time/TimerText"), "00:00:00");
  Close();
  EXPECT_EQ(ButtonTime(), "ENDED");
  WaitUntil("the button is gone", [] { return !World::Find(Button); });
}

TEST_F(League, ResultsArePaidOnceAndARefusedOneCloses) {
  PrepareLeague("league", -desk::Minute, 5000);
  // Owes a result with an empty list of prizes, so collecting it is refused. The league's own
  // result, rank 1 with 6,000,000 coins, comes after it.
  desk::Owe(Player(), "league", Json::Object{{"rank", 9}, {"uniqID", 3}}, {});
  Start();
  std::int64_t before = desk::Coins(Player());
  WaitForPopup(Results);
  EXPECT_EQ(game.Read("_playerRankText"), "YOU RANKED #9");
  Provoke("Error -> there is no such prize");
  Tap("_confirmButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitUntil("the next result",
            [&] { return game.Shows("_playerRankText") && game.Read("_playerRankText") == "YOU RANKED #1"; });
  EXPECT_TRUE(IsPackageLoaded());
  Run(2);
  Look("results");
  EXPECT_EQ(game.Read("_coinsAmountText"), "6,000,000");
  // Two refusals let the third question through. The exact difference in coins below shows that
  // the repeated asking has not added a second prize.
  server.Misbehave("lounge/collect_league_challenges_score", desk::Fault::Refusal(500).Times(2));  // it is asked again
  Provoke("Code-500");
  Tap("_confirmButton");
  PlayUntil("all is collected", [] { return !PopupManager::AnyPopupsLeft(); });
  WaitUntil("the prize", [&] { return desk::Coins(Player()) - before == 6'000'000; });
  // An empty push of results, after all is paid, must not bring the popup up again.
  casino->Push("send_league_challenges_score", Json::Object{});
  WaitForPushes();
  Run(2);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(Results));
  TapSideButton();
  WaitFor("stage/ended");
  EXPECT_FALSE(game.Shows("prizesLater")) << "it has paid";
  Close();
}

TEST_F(League, ARefusedQuestionIsToldAndALostBackgroundIsDoneWithout) {
  PrepareLeague("league", desk::Day, 0);
  casino->OnDesign([this](Json& design) {
    desk::At(design, "managerDesignUnity/LeagueOfStarsDesign/mainPopupBackgroundURL") = server.Address() + "lost.png";
  });
  // Answers with an empty object where a picture is expected, so the popup has to open without its
  // background.
  server.On("lost.png", [](auto&, auto&) { return Json::Object{}; });
  Start();
  WaitForPopup(Invitation);
  Tap("_closeButton");
  WaitForNoPopup();
  Run(1);
  Look("lobby");
  EXPECT_THAT(ButtonTime(), HasSubstr("23"));

  // Keeps a copy, takes the league from the record so that the tap's question is refused, and puts
  // it back for the second tap.
  Json league = Player()["league"];
  Player().Forget("league");
  TapSideButton();
  WaitForPopup("REFUSAL_POPUP");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  Player()["league"] = league;
  TapSideButton();
  WaitForPopup(Main);
  WaitFor("stage/podium");
  Close();

  // The button still counts towards the old end. It learns of the new one through the question
  // that the tap asks.
  desk::At(Player()["league"], "ends") = desk::Now();
  TapSideButton();
  WaitForPopup(Main);
  Close();
  EXPECT_EQ(ButtonTime(), "ENDED") << "earlier than it was said to";
}

TEST_F(League, TheFirstTapOpensItThoughTheLoginsQuestionGetsLost) {
  PrepareLeague("league", desk::Day, 0);
  Preferences::SetText(ConstPlayerPrefs::LEAGUE_OF_STARS, "4");
  server.Misbehave("lounge/get_league_challenges_data", desk::Fault::Silence().Times(1));
  // Without its first letter, the fragment matches the word in either case.
  Provoke("eague");
  Start();
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_LEAGUE_OF_STARS);
  WaitForPopup(Main);
  Close();
}

TEST_F(League, TheOldProtocolPaysInvitesAndShowsItsBoard) {
  PrepareLeague("old league", desk::Day, 0);
  desk::Owe(Player(), "old league", Json::Object{{"rank", 2}, {"totalWin", 7000}}, {desk::CoinsPrize(7000)});
  server.Misbehave("send_league_state", desk::Fault::Refusal(500).Times(1));  // it is asked again
  Provoke("Error sending league score!");
  Provoke("socket out send_league_state");
  Start();
  std::int64_t before = desk::Coins(Player());
  WaitForPopup(Results);
  EXPECT_TRUE(IsHeard("fanfare"));
  Tap("_confirmButton");
  WaitForNoPopup();
  EXPECT_EQ(desk::Coins(Player()) - before, 7000);
  WaitFor(Button);
  EXPECT_THAT(ButtonTime(), HasSubstr("23"));

  // Sets the fixture's machine and enters it in one step. Under the old protocol the invitation
  // follows the spin there.
  EnterMachine(machine = 1101);
  EXPECT_THAT(ButtonTime(), Not("ENDED"));
  Spin("nothing");
  WaitForPopup(Invitation);
  Tap("_confirmButton");
  WaitForPopup(Main);
  Run(1);
  // The league began with 0 points, and the spin has finished the task worth 30.
  EXPECT_EQ(PinnedText("PointsText"), "30");
  EXPECT_EQ(PinnedText("CoinsAmounttsText"), "631,000");
  Tap("info");
  Run(1);
  Look("guide");
  Tap("_closeBtn");
  Close();
}

}  // namespace
