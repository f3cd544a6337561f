// The slot tournaments beside the spins, their two lists, and the champion of the day.
#include "desk/game/Gifts.h"
#include "desk/game/Rewards.h"
#include "desk/game/slots/Levels.h"
#include "desk/game/slots/Machine.h"
#include "engine/content/Resources.h"
#include "features/tournaments/HallRows.h"
#include "features/tournaments/PrizesAndLeaders.h"
#include "features/tournaments/TournamentController.h"
#include "features/tournaments/TournamentRow.h"
#include "journeys/PromisedPrize.h"
#include "journeys/RandomHand.h"
#include "journeys/machines/MachineJourney.h"
#include "lobby/LobbyController.h"
#include "network/HttpProvider.h"
#include "player/balance/header.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "records/design/MachineCatalogue.h"
#include "records/sales/PrizePopups.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"
#include "ui/AutoSpin.h"
#include "ui/PopupManager.h"
#include "ui/widgets/pages/ModifyedSlider.h"

namespace {

using testing::HasSubstr;

// The first is the name of a pop-up. The other two are endpoints, and the same text serves to
// disturb a request and to look it up among those asked.
constexpr const char *Hall = "TOURNAMENTS_AND_CHAMPIONSHALL", *Join = "tournaments/join_slots_tournament",
                     *CollectScore = "tournaments/collect_tournament_score";

// The tests write the state of a tournament into the casino's player with Seed, and the client
// learns of it through its own questions and pushed messages. That is why most checks wait for a
// rank, a button or a pop-up instead of looking at once. Payments are measured in the casino's
// balance, so a prize that is merely shown does not count.
class Tournaments : public MachineJourney {
 protected:
  // The argument is a place in the list of machines and is not checked. The tests rely on the
  // order of that list: Golden Cup runs in the machine at 0 and Wild Rush in the one at 1.
  static int MachineOf(int tournament) { return desk::slots::Machine::All()[tournament]->about.id; }
  // The rank is -1 as long as there is none to show, so a real one is recognised by being above 0.
  static int Rank() { return TournamentController::Instance->GetLocalPlayerRank(); }

  // This replaces the whole entry, the score included. A negative number of seconds gives a
  // tournament that is already over, which is how the tests bring about a result without waiting
  // for it.
  void Seed(const char* tournament, int secondsLeft, int score) {
    desk::At(Player()["tournaments"], tournament) =
        Json::Object{{"ends", desk::Now() + secondsLeft * desk::Second}, {"score", score}};
  }

  void OpenPanel(const std::string& sideButton) {
    Tap(sideButton + "/Button");
    Run(1);
  }

  static bool IsStripShown() { return SideButtonsManager::Instance->IsStripShown(); }

  void PlayUntilItShowsItself() {
    Prepare(Veteran({"tournaments"}));
    // The 500 seconds keep the end of the tournament away from the spins, so the panel that opens
    // is not there because of a result.
    Seed("Wild Rush", 500, 90'000);
    StartAt(MachineOf(1));
    WaitFor("WildTournamentSideButton");
    Tap("FastButton");
    // The strip is checked before each of the ten spins. A panel that opened after the ninth would
    // fail the tenth check, and one that came later than the tenth spin would miss the short wait
    // below.
    for (int spin = 0; spin < 10; ++spin) {
      EXPECT_TRUE(IsStripShown());
      Play("nothing");
    }
    WaitFor("PrizesButton", 3);
  }

  void OpenHallWith(const std::string& button) {
    TapUntil(button, [] { return PopupManager::IsPopupDisplaying(Hall); });  // the first tap may only fetch its package
    WaitForPopup(Hall);
    WaitUntil("its list", [] { return !HttpProvider::IsAwaitingAnswers(); });
    Run(1);
  }

  // The strip is turned until the button stands more than 50 above the arrow. Its place is read
  // anew in each round, and 24 turns are the limit, so a button that never gets there fails at the
  // caller's tap instead of looping forever. If the arrow is not shown, nothing is turned.
  void TurnStripTo(SideButtonType type) {
    for (int turn = 0; turn < 24 && game.Shows("ArrowButton"); ++turn) {  // a new button turns it back
      auto button = SideButtonsManager::Instance->CheckForButton(type);
      if (button->GetPlace().WorldPosition().y > World::Find("ArrowButton")->place.WorldPosition().y + 50) break;
      Tap("ArrowButton");
      Run(0.6);
    }
  }

  void OpenChampionsHall() {
    TurnStripTo(SideButtonType::ChampionOfTheDay);
    OpenHallWith("ChampionOfTheDaySideButton/Button");
  }

  // The result is what the casino has paid between the tap and six seconds after the pop-up has
  // gone. The late second reading lets a repeated request still succeed, and it would also show a
  // prize that was paid twice.
  std::int64_t Collect(const std::string& popup, const std::string& button) {
    WaitForPopup(popup);
    Run(3.5);
    Look("prize");
    auto before = desk::Coins(Player());
    Tap(button);
    WaitForNoPopup();
    Run(6);  // it may be asked again
    return desk::Coins(Player()) - before;
  }
  // Wild Rush ended 100 seconds before the start, so its result comes up in the lobby. The refusal
  // has no limit in number, so it stays in force after this returns, and the caller has to end it
  // with server.Behave().
  void CollectInVain() {
    Prepare(Veteran({"tournaments"}));
    Seed("Wild Rush", -100, 90'000);
    Start();
    Provoke(CollectScore);
    server.Misbehave(CollectScore, desk::Fault::Refusal(400));
    EXPECT_EQ(Collect("WILD_TOURNAMENT_SCORE", "_amazingButton"), 0);
  }

  template <class Result>
  void Show(const std::string& path, auto amount) {
    auto result = std::make_shared<Result>();
    // The assignment sets the member that was passed in and hands its value on, so the 7000 in the
    // pop-up and the 7000 that the casino owes cannot differ. The id ties the two together.
    result->uniqID = desk::PromisePrize(Player(), (*result).*amount = 7000);
    // The path also serves as the name, and Collect has to wait for the pop-up under that same
    // text.
    PopupManager::AddAndShowPopup(Popup::New()->WithName(path)->WithPrefabResourcePath(path)->WithData(result));
  }
};

TEST_F(Tournaments, ItRunsBesideTheSpinsEndsPaysAndBeginsAgain) {
  StartAt(MachineOf(0), Veteran({"tournaments", "slot room"}));
  Run(1);
  Look("button");
  OpenPanel("TournamentSideButton");
  EXPECT_EQ(Rank(), -1);
  EXPECT_EQ(game.Read("TotalPlayersText"), "47 Players");
  Look("unranked");

  Seed("Golden Cup", 50, 9000);
  Run(5);
  Spin("win");
  Run(0.5);
  // The score grows as soon as the casino has played the spin, but the reels are still turning.
  // The rank has to stay hidden until they stop.
  EXPECT_EQ(Rank(), -1) << "it would tell of the win";
  PlayToTheEnd();
  WaitUntil("a rank", [] { return Rank() > 0; });
  int rank = Rank();
  Run(3);
  Look("ranked");
  Tap("PrizesButton");
  Run(0.5);
  Look("prizes");
  EXPECT_EQ(game.Read("PrizesButton/label"), "RANKING");
  Tap("PrizesButton");
  // The score is raised in the casino behind the client's back, so no spin tells of it. A better
  // place is a smaller number.
  desk::At(Player()["tournaments"], "Golden Cup/score") = 90'000;
  WaitUntil("the next poll", [&] { return Rank() < rank; });
  WaitFor("TvObject/first");

  WaitUntil(
      "its end", [&] { return game.Read("clock/TimerText") == "Ended"; }, 60);
  WaitFor("EndMessageObject");
  Look("ended");
  // The first prize is a number of bets, multiplied by the usual bet at the player's level, so the
  // expected sum follows the player and is no fixed figure.
  EXPECT_EQ(Collect("TOURNAMENT_SCORE", "_amazingButton"),
            desk::gifts::Tournament[0].bets * desk::UsualBet(desk::LevelOf(Player())));
  WaitFor("TvObject/pool", 60);
  // The next tournament has begun, and the rank from the last one must not be carried over.
  EXPECT_EQ(Rank(), -1);
  Seed("Golden Cup", 55, 0);
  WaitFor("TvObject/one");

  LeaveMachine();
  // Forgetting the earlier requests leaves those sent from the lobby. During the 16 seconds that
  // follow, the machine's tournament must not be asked for any more.
  server.ForgetAsked();
  Run(16);
  EXPECT_TRUE(server.Asked(Join).empty());
}

TEST_F(Tournaments, TheLastRankThatItShowsIsTheOneThatIsPaid) {
  Prepare(Veteran({"tournaments"}));
  // The player ends 51 points behind the best rival, so the rank is 2. The panel and the pop-up
  // have to agree on it, even if the score was enough for more on the way.
  Seed("Golden Cup", 45, 19'950);  // the best rival ends with 20,001
  StartAt(MachineOf(0));
  WaitFor("TournamentSideButton");
  WaitUntil(
      "its end", [&] { return game.Read("clock/TimerText") == "Ended"; }, 60);
  EXPECT_EQ(Rank(), 2);
  WaitForPopup("TOURNAMENT_SCORE");
  EXPECT_THAT(game.Read("_rankText"), HasSubstr("#2"));
  Collect("TOURNAMENT_SCORE", "_amazingButton");
}

TEST_F(Tournaments, ALostQuestionDoesNotKeepItOutOfTheWholeVisit) {
  Prepare(Veteran({"tournaments"}));
  // One question is refused, so the button can appear only if the client asks again during the
  // same visit.
  server.Misbehave(Join, desk::Fault::Refusal(500).Times(1));
  Provoke("Code-500");
  StartAt(MachineOf(0));
  WaitFor("TournamentSideButton", 60);
}

TEST_F(Tournaments, WhoComesBetweenTwoOfThemGetsThePanelOfTheNext) {
  Prepare(Veteran({"tournaments"}));
  // The last one ended a second ago and the next has not been joined yet. The button has to be the
  // wild one, not the ordinary one in the meantime.
  Seed("Wild Rush", -1, 0);
  StartAt(MachineOf(1));
  WaitFor("WildTournamentSideButton", 60);
  EXPECT_FALSE(game.Shows("TournamentSideButton"));
}

TEST_F(Tournaments, TheWildOneShowsItselfAtTheTenthSpin) {
  PlayUntilItShowsItself();
  Run(1);
  Look("wild");
  EXPECT_EQ(game.Read("standings/PointsText").find("pts"), std::string::npos);
  // A panel that opened by itself also has to close by itself, which the strip's return shows.
  WaitUntil("the buttons again", &IsStripShown, 8);
  Run(1);
  Look("button");
}

TEST_F(Tournaments, ThePanelThatThePlayerOpensAgainStays) {
  PlayUntilItShowsItself();
  Tap("closeButton");
  WaitUntil("the buttons again", &IsStripShown);
  OpenPanel("WildTournamentSideButton");
  // Seven seconds is about the time after which a panel that opened by itself may go. One that the
  // player opened has to outlast it.
  Run(7);
  EXPECT_FALSE(IsStripShown());
}

TEST_F(Tournaments, ItsPanelOpensAndClosesBesideAllOtherFeatures) {
  Start({.player = desk::PlayerKind::Veteran});
  auto clearScreen = [&] {
    // One pop-up may bring the next, so closing goes on until three seconds pass without any.
    while (game.RunUntil([] { return PopupManager::CheckForExitingPopupsCount() > 0; }, 3)) {
      Run(1);
      PopupManager::removeAllPopupAndCloseCurrent();
    }
  };
  clearScreen();
  Look("lobby");
  OpenChampionsHall();
  clearScreen();
  WaitFor("SquadsSideButton");  // the last: with each that comes, the strip turns back to its first
  TurnStripTo(SideButtonType::LeagueOfStars);
  Look("strip");
  TapUntil("LeagueOfStarsSideButton/Button", [] { return PopupManager::IsPopupDisplaying("SHOW_LEAGUE_MAIN_POPUP"); });
  clearScreen();
  // The machine is entered from the lobby and not through StartAt, so the fixture's field is set
  // by hand here, for the helpers that play in it.
  EnterMachine(machine = MachineOf(0));
  WaitForPopup("MISSIONS_ROYALE_POPUP");  // which greets in the day's first machine
  clearScreen();
  // The panel may have opened by itself and hidden the strip. Then it is closed first, as the side
  // button could not be tapped.
  if (!SideButtonsManager::Instance->IsStripShown()) Tap("closeButton");
  Look("buttons");
  OpenPanel("TournamentSideButton");
  Play("win");
  Run(1);
  Look("panel");
  Tap("TournamentPanel(Clone)/closeButton");
  WaitFor("TournamentSideButton");
}

TEST_F(Tournaments, APrizeIsAskedForUntilItComes) {
  CollectInVain();
  // From here on requests are answered. Nothing is tapped, so the coins can come only from a
  // request that the client repeats by itself.
  server.Behave();
  auto before = desk::Coins(Player());
  WaitUntil("it is paid", [&] { return desk::Coins(Player()) > before; });
}

TEST_F(Tournaments, APrizeThatWasNotCollectedIsOfferedAtTheNextLogin) {
  CollectInVain();
  TakeBreak(700);
  WaitForPopup("WILD_TOURNAMENT_SCORE");
  // The refusal lasts until the pop-up has come back after the break, so the prize cannot have
  // been paid during the login. It ends just before the tap that collects it.
  server.Behave();
  EXPECT_GT(Collect("WILD_TOURNAMENT_SCORE", "_amazingButton"), 0);
}

TEST_F(Tournaments, AResultWaitsForTheEndOfFreeSpins) {
  StartAt(MachineOf(0), Veteran({"tournaments"}));
  Spin("free spins");
  PlayUntil("free spins", [] { return Slot::instance->mode == SlotMode::freeSpins; });
  // The tournament is ended only once the free spins are running, so its result arrives in the
  // middle of them. When it appears, the mode has to be none again.
  Seed("Golden Cup", -1, 90'000);
  PlayUntil("the result", [] { return PopupManager::IsPopupDisplaying("TOURNAMENT_SCORE"); });
  EXPECT_EQ(Slot::instance->mode, SlotMode::none);
  Collect("TOURNAMENT_SCORE", "_amazingButton");
}

TEST_F(Tournaments, AResultWithoutAnIdOnlyCloses) {
  Start();
  Provoke(CollectScore);
  // The result names a prize of 500 but carries no id by which it could be collected. The button
  // therefore has to close the pop-up, and the balance must not change.
  casino->Push("send_tournament_score", Json::Object{{"rank", 3}, {"prize", 500}});
  EXPECT_EQ(Collect("TOURNAMENT_SCORE", "_amazingButton"), 0);
}

TEST_F(Tournaments, TheFootersListLeadsToAMachine) {
  Prepare(Veteran({"tournaments"}));
  Player()["level"] = 12;
  Start();
  // This is 26 hours and 30 seconds. The hours in the row must not start again after 24, and the
  // extra seconds keep the text at "26:00:" while the list opens.
  Seed("Golden Cup", 26 * 3600 + 30, 0);
  Seed("Star Derby", 600, 0);
  OpenHallWith("TournamentsButton/btn");
  EXPECT_EQ(World::FindAll<TournamentRow>().size(), 6u);
  EXPECT_EQ(World::Find("layoutObj")->Find("PaginationGrid")->ChildCount(), 2);
  EXPECT_THAT(game.Read("TournamentsListRow(Clone)/timerText"), HasSubstr("26:00:"));
  Tap("parent/info");
  Run(0.5);
  Look("info");
  Tap("closeInfo");
  Tap("TournamentsListRow(Clone)/more");
  Run(0.5);
  Look("machines");
  Tap("closeMoreSlotsBtn");
  Tap("TournamentsListRow(Clone)/more");
  Tap("MoreSlotsSingle(Clone)");
  WaitFor("TournamentSideButton");
}

TEST_F(Tournaments, TheOpenListShowsWhatBeginsAfterIt) {
  Start(Veteran({"tournaments"}));
  OpenHallWith("TournamentsButton/btn");
  std::string first = game.Read("TournamentsListRow(Clone)/titleText");
  // Tournaments end while the list stays open, so their rows have to be replaced by those that
  // follow. After twelve minutes the title from the beginning is at the top again.
  for (int minute = 0; minute < 12; ++minute) {
    Run(60);
    EXPECT_GE(World::FindAll<TournamentRow>().size(), 5u) << "after minute " << minute;
  }
  EXPECT_EQ(game.Read("TournamentsListRow(Clone)/titleText"), first);
  Look("next");
  Tap("parent/close");
  WaitForNoPopup();
}

TEST_F(Tournaments, TheListLeadsFromOneMachineToAnother) {
  StartAt(MachineOf(2), Veteran({"tournaments"}));
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_TOURNAMENTS);
  Tap("TournamentsListRow(Clone)/playBtn");
  WaitUntil("the other machine", [] { return Slot::instance && Slot::instance->gameId == MachineOf(0); });
  WaitFor("TournamentSideButton");
}

TEST_F(Tournaments, PlayLeadsToAMachineThatTheLobbyHas) {
  // The first machine is switched off in the catalogue, yet the tournament below still names it
  // before the other one. Play has to pass over it and lead to the machine at 2.
  Prepare(Veteran({"tournaments"})).OnDocument("machines", [](Json& catalogue, desk::Player&) {
    for (Json& entry : desk::At(catalogue, "slots").MakeList())
      if (entry["id"].Text() == std::to_string(MachineOf(0))) desk::At(entry, "enable") = false;
  });
  casino->On("tournaments/get_active_tournaments", [](auto&, auto&) {
    Json::List machines{Json::Object{{"gameID", MachineOf(0)}}, Json::Object{{"gameID", MachineOf(2)}}};
    return Json::Object{{"TournamentsHallList", Json::List{Json::Object{{"gameIDs", machines}, {"duration", 400000}}}}};
  });
  Start();
  OpenHallWith("TournamentsButton/btn");
  Tap("TournamentsListRow(Clone)/playBtn");
  WaitUntil("the other machine", [] { return Slot::instance && Slot::instance->gameId == MachineOf(2); });
}

TEST_F(Tournaments, TheListShowsThatItsMachineIsStillFetched) {
  Prepare(Veteran({"tournaments"}));
  // The package takes 5 seconds, so two seconds after the tap the fetching is still going on. The
  // list must show it and take no further touches.
  server.Misbehave("packages/machines/" + std::to_string(MachineOf(0)), desk::Fault::Delay(5));
  Start();
  OpenHallWith("TournamentsButton/btn");
  Tap("TournamentsListRow(Clone)/playBtn");
  Run(2);
  Look("fetching");
  EXPECT_FALSE(TakesTouches());
  WaitFor("TournamentSideButton");
}

TEST_F(Tournaments, TheListIsEmptyOrGoesWhenTheServerHasNothingToSay) {
  Start();
  OpenHallWith("TournamentsButton/btn");
  WaitFor("noCurrTournaments");
  Tap("parent/close");
  WaitForNoPopup();

  Provoke("icon_9999");
  casino->On("tournaments/get_active_tournaments", [](auto&, auto&) {
    // Of the three machines one is locked, one is not in the catalogue and one can be played. The
    // row has to show the picture of the last, although it stands behind the other two.
    Json locked = Json::Object{{"gameID", 1164}, {"unlock", 999}}, unknown = Json::Object{{"gameID", 9999}},
         open = Json::Object{{"gameID", 1101}};
    Json last = Json::Object{{"gameIDs", Json::List{locked, unknown, open}}, {"duration", 4000}};
    return Json::Object{{"TournamentsHallList", Json::List{last}}};
  });
  OpenHallWith("TournamentsButton/btn");
  WaitFor("TournamentsListRow(Clone)");
  EXPECT_FALSE(game.Shows("noCurrTournaments"));
  EXPECT_EQ(World::Find("TournamentsListRow(Clone)")->FindDeep("slotImg")->Get<Image>()->sprite->name, "icon_1101");
  Tap("TournamentsListRow(Clone)/more");  // its machines go with it
  WaitFor("noCurrTournaments");
  Tap("parent/close");
  WaitForNoPopup();

  casino->On("tournaments/get_active_tournaments", [](auto&, auto&) { return desk::Refusal("closed today"); });
  Provoke("closed today");
  Tap("TournamentsButton/btn");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();

  // The answer takes longer than the game waits before it shows its network message. The message
  // has to replace the list and go by itself when the answer is there.
  server.Misbehave("tournaments/get_active_tournaments", desk::Fault::Delay(6.5));
  OpenHallWith("TournamentsButton/btn");
  EXPECT_THAT(RandomHand(game, 1).DeadButtons(), testing::IsEmpty()) << "the lobby looks as if it could be tapped";
  WaitForPopup("network_error_popup", 6);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(Hall));
  WaitForNoPopup();  // the answer has come
}

TEST_F(Tournaments, WithTeamsInTheFooterTheChampionsHallLeadsToThem) {
  Prepare(Veteran({"tournaments", "teams"}));
  // Whole division by the length of a day gives the number of today, so the win counts for the day
  // that is running.
  Player()["championsDay"] = Json::Object{{"day", desk::Now() / desk::Day}, {"win", 5000}};
  Start();
  EXPECT_FALSE(game.Shows("TournamentsButton"));
  OpenChampionsHall();
  WaitForText("ChampionsContainer/label", "Emerald");  // the player's own group comes first
  EXPECT_EQ(game.Read("LeadersContainer/label"), "#25");
  // The test's clock stands just after noon, so a little less than 12 hours of the day are left.
  EXPECT_THAT(game.Read("LeaderTimeLeft"), HasSubstr("11:59:"));
  for (auto [button, page, rows] :
       {std::tuple{"ChampionsSeeAll", "allChampions", 8u}, {"LeadersSeeAll", "allLeaders", 25u}}) {
    Tap(button);
    Run(1);
    EXPECT_EQ(World::Find(page)->GetAllInChildren<UIlogic::LeaderBox>().size(), rows);
    Look(page);
    Tap(std::string(page) + "/back");
  }
  Tap("leaderboardInfo");
  WaitForPopup("LEADERBOARD_INFO");
  Run(1);
  Tap("closeRules");

  Tap("TournamentsTab");
  Tap("MoreGamesBtn");
  Run(1.2);
  Look("tournaments");
  Tap("hideGames");
  Tap("tournamentsInfo");
  Run(0.5);
  Look("info");
  Tap("closeInfo");
  Tap("PlayBtn");
  WaitFor("TournamentSideButton");

  Run(2);
  OpenChampionsHall();
  Tap("TournamentsTab");
  WaitFor("PlayBtn");
  // Both rows have a button of the same name, and a tap by name would not tell which one it meets.
  // The second row's button gets a name of its own, and that row is the wild one.
  World::FindAll<UIlogic::TournamentHallRow>()[1]->GetObject().Find("PlayBtn")->name = "playWild";
  Tap("playWild");
  WaitFor("WildTournamentSideButton");
}

TEST_F(Tournaments, TheHallAsksUntilItKnowsTheChampionsAndWhichAreRunning) {
  Provoke("Error parsing JSON");
  Provoke("get_champions");
  Start(Veteran({"tournaments", "teams"}));
  // Six refusals are enough for the hall to give up for a while and say so. It still has to ask
  // again without a tap, as the champions must appear afterwards.
  server.Misbehave("get_champions", desk::Fault::Refusal(500).Times(6));
  OpenChampionsHall();
  WaitForText("LoaderChampions", "Please try again later");
  WaitFor("ChampionsContainer/label");
  server.Misbehave("tournaments/get_active_tournaments", desk::Fault::Broken().Times(1));
  Tap("TournamentsTab");
  WaitUntil("an answer", [&] {
    // This check runs at each look while waiting. As long as no readable answer has come, the hall
    // must not claim that there are no tournaments.
    EXPECT_FALSE(game.Shows("NoTournamentsSprite"));
    return game.Shows("PlayBtn");
  });
  Tap("_board/close");
  WaitForNoPopup();
}

TEST_F(Tournaments, OneThatEndsLeavesTheHall) {
  Start(Veteran({"tournaments", "teams"}));
  OpenChampionsHall();
  Tap("TournamentsTab");
  WaitFor("PlayBtn");
  auto shown = [] { return World::FindAll<UIlogic::TournamentHallRow>().size(); };
  auto before = shown();
  // The number of rows has to fall when one ends and come back when its successor begins, all with
  // the hall open and untouched.
  WaitUntil(
      "an end", [&] { return shown() < before; }, 360);
  Run(1);
  Look("ended");
  WaitUntil(
      "the next", [&] { return shown() == before; }, 60);
  Tap("_board/close");
  WaitForNoPopup();
}

TEST_F(Tournaments, AtMidnightTheHallShowsTheNewDay) {
  // The clock is moved to one minute before midnight, and before the start, so the login already
  // happens at that hour. From noon, for example, 43,200 - 60 = 43,140 seconds pass. The cast
  // keeps the fraction of a second in the division.
  game.Time().Pass(static_cast<double>(desk::Day - desk::Now() % desk::Day) / desk::Second - 60);
  Prepare(Veteran({"tournaments", "teams"}));
  Player()["championsDay"] = Json::Object{{"day", desk::Now() / desk::Day}, {"win", 5000}};
  Start();
  OpenChampionsHall();
  WaitFor("LeadersContainer/label");
  std::string champion = game.Read("ChampionsContainer/PlayerNameTxt"),
              leader = game.Read("LeadersContainer/PlayerNameTxt");
  Provoke("get_champions");
  // The first question after midnight is refused, so the hall has to keep yesterday's names for a
  // while and then ask again.
  server.Misbehave("get_champions", desk::Fault::Refusal(500).Times(1));
  auto asked = server.Asked("get_champions").size();
  WaitUntil(
      "midnight", [&] { return server.Asked("get_champions").size() > asked; }, 70);
  Run(0.5);
  Tap("ChampionsSeeAll");  // it still knows those of yesterday
  Tap("allChampions/back");
  // Both names have to change, since the groups and the leaders are two lists and one of them
  // could stay behind.
  WaitUntil(
      "the new day",
      [&] {
        return game.Read("ChampionsContainer/PlayerNameTxt") != champion &&
               game.Read("LeadersContainer/PlayerNameTxt") != leader;
      },
      70);
  EXPECT_THAT(game.Read("LeaderTimeLeft"), HasSubstr("23:59:"));
  Tap("ChampionsSeeAll");
  Run(1);
  // The new champions have to replace the old ones. Rows added below them would make 16.
  EXPECT_EQ(World::Find("allChampions")->GetAllInChildren<UIlogic::LeaderBox>().size(), 8u);
  Tap("_board/close");
  WaitForNoPopup();
}

TEST_F(Tournaments, TheCarouselLeadsToTheListAndItsAdvertToTheHallWithLockedMachines) {
  Prepare(Veteran({"tournaments", "teams", "carousel"}));
  Player()["level"] = 16;
  auto picture = desk::ServePicture(*casino, "Desk/special_sale");
  casino->OnDesign([picture](Json& design) {
    desk::At(design, "managerDesignUnity/inboxAndGifts/advertising") =
        Json::Object{{"image", picture()}, {"action", 20}};
  });
  Start();
  WaitFor("trToSpawnLotAt");
  auto pages = World::Find("trToSpawnLotAt");
  WaitUntil("its page", [&] { return pages->GetInParents<ModifyedSlider>()->GetCurrentPage() == 3; });
  Run(1);
  Look("carousel");
  // The last page gets a name of its own, so the tap meets this page and not another copy in the
  // carousel.
  pages->Children().back()->name = "tournamentsPage";
  Tap("tournamentsPage");
  WaitFor("sideBarImage");
  Run(1);
  Look("advert");
  Tap("sideBarImage");

  Tap("TournamentsTab");
  Tap("MoreGamesBtn");
  Run(1.2);
  Look("locked");
  int locked = 0;
  for (auto& row : World::FindAll<UIlogic::TournamentHallRow>())
    for (auto& icon : row->GetObject().GetAllInChildren<Button>())
      if (auto lock = icon->GetObject().Find("lock"); lock && lock->IsActive()) locked += !icon->IsEnabled();
  EXPECT_GT(locked, 0);
  Tap("hideGames");
  Tap("PlayBtn");
  WaitFor("TournamentSideButton");
}

TEST_F(Tournaments, InAutoSpinAResultClosesAndPaysByItself) {
  Prepare(Veteran({"tournaments"}));
  Seed("Golden Cup", 100, 90'000);
  StartAt(MachineOf(0));
  Spin("nothing");
  Slot::instance->SpinMode = SlotSpinMode::autoSpin;
  // The tournament had 100 seconds left when the machine was entered. It is ended only now, so
  // that the result meets auto spin.
  Seed("Golden Cup", -1, 90'000);
  WaitForPopup("TOURNAMENT_SCORE");
  // The wish is made while the pop-up is open, so no earlier spin can use it up. When the list of
  // wishes is empty again, a new spin has been played.
  desk::AskFor(Player(), "nothing");
  WaitUntil("it has closed", [] { return !PopupManager::IsPopupDisplaying("TOURNAMENT_SCORE"); });
  EXPECT_EQ(server.Asked(CollectScore).size(), 1u);
  WaitUntil(
      "the next spin", [&] { return Player()["wishes"].Size() == 0; }, 5);
  // Auto spin has to be switched off first, as PlayToTheEnd would otherwise wait for an end that
  // the next spin keeps putting off.
  Slot::instance->SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
}

TEST_F(Tournaments, AResultThatAutoSpinHoldsBackComesAfterALongBreak) {
  Prepare(Veteran({"tournaments"}));
  Seed("Golden Cup", 100, 90'000);
  StartAt(MachineOf(0));
  Spin("nothing");
  Slot::instance->SpinMode = SlotSpinMode::autoSpin;
  // The wishes keep the auto spins free of wins, whose pop-ups would mix with the two results
  // under test.
  for (int spin = 0; spin < 30; ++spin) desk::AskFor(Player(), "nothing");
  // The prize is entered as owed and then pushed, so the client can really collect it. This first
  // result uses up the turn, and the tournament's result after it has to wait.
  casino->Push("send_cotd_score", desk::Owe(Player(), "champion", Json::Object{{"rank", 3}}, {desk::CoinsPrize(7000)}));
  WaitForPopup("CHAMPION_OF_THE_DAY_SCORE");
  WaitForNoPopup();
  Seed("Golden Cup", -1, 90'000);
  WaitUntil("it waits", [] { return PopupManager::CheckForPopupInQueueCountByName("TOURNAMENT_SCORE") > 0; });
  Run(8);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("TOURNAMENT_SCORE"));
  // The break ends the hold, so the waiting result has to appear and still be payable.
  TakeBreak(601);
  EXPECT_GT(Collect("TOURNAMENT_SCORE", "_amazingButton"), 0);
}

TEST_F(Tournaments, NoOtherResultHoldsUpAutoSpinEitherAndNewsComeAfterThem) {
  constexpr const char* News = "UNLOCKED_SLOTS";
  StartAt(1101);
  Spin("nothing");
  Slot::instance->SpinMode = SlotSpinMode::autoSpin;
  // The wishes are enough for all five results, so no spin in between brings a win.
  for (int spin = 0; spin < 60; ++spin) desk::AskFor(Player(), "nothing");
  for (auto [event, popup] : {std::pair{"send_tournament_score", "TOURNAMENT_SCORE"},
                              {"send_cotd_score", "CHAMPION_OF_THE_DAY_SCORE"},
                              {"send_celeb_league_score", "CELEB_LEAGUE_WINNER"},
                              {"send_league_score", "LEAGUE_SCORE"},
                              {"send_sales_promo_collect_to_client", "SCORE"}}) {
    constexpr int Raffle = 2;
    // One record carries the fields that the different kinds of result read, so the same loop
    // serves them all.
    Json result = Json::Object{{"rank", 3}, {"totalWin", 7000}, {"promoyType", Raffle}};
    casino->Push(event, desk::Owe(Player(), event, result, {desk::CoinsPrize(7000)}));
    WaitUntil("the result", [&] { return PopupManager::CheckForPopupCountByName(popup) > 0; });
    // In auto spin a number of spins has to lie between two such pop-ups. Counting them by hand
    // lets the next result through without playing them all.
    for (int spin = 0; spin < SpinsBetweenPages; ++spin) CountSpinSincePage();
    WaitForPopup(popup);
    // The news is queued once, during the first round, and has to wait behind the results of all
    // the others.
    if (PopupManager::CheckForPopupCountByName(News) == 0)
      PopupManager::addPopup(Popup::New()
                                 ->WithName(News)
                                 ->WithPrefabResourcePath("Slots/Prefabs/Unlocked_Slot_Popup")
                                 ->WithData(Shared<objectLogic::UnlocksInformation>::New(
                                     objectLogic::UnlocksInformation{12, "Polar Crown", "1119"}))
                                 ->WithPriority(SlotsPopupPriority::NewGameUnlocked));
    auto spins = server.Asked("slot/spin").size();
    WaitUntil(
        "the next spin", [&] { return server.Asked("slot/spin").size() > spins; }, 15);
    // An empty list shows that the result was paid when it closed by itself, not just taken away.
    EXPECT_TRUE(desk::Owed(Player(), event).empty()) << popup;
  }
  // The news may come once auto spin is over and the reels stand still. Until then it has to stay
  // in the queue.
  Slot::instance->SpinMode = SlotSpinMode::none;
  WaitForReels();
  WaitForPopup(News);
  Tap("_playNowButton");
}

TEST_F(Tournaments, TheChampionOfTheDayHearsOfEachRankAndIsPaidTheNextDay) {
  StartAt(1101, Veteran({"champion"}));
  // The box is looked up once and kept in the lambda. Its visibility is read from the fading, as
  // the object may be there while it is fully transparent.
  auto isSeen = [box = World::Find("ChampionOfTheDaySideButton")->FindDeep("box")] {
    return box->Get<FadeGroup>()->Alpha() > 0;
  };
  Spin("win");
  Run(0.5);
  EXPECT_FALSE(isSeen()) << "while the reels turn";
  PlayToTheEnd();
  WaitUntil("the rank", [&] { return game.Read("ChampionOfTheDaySideButton/rank") == "Today's rank #25"; });
  casino->Push("send_rank_to_client", Json::Object{{"groupRank", Json::Object{{"rank", 2}, {"totalWin", 12'500'000}}}});
  WaitForText("ChampionOfTheDaySideButton/points", "12.5M Pts.");
  Run(0.5);
  Look("rank");
  EXPECT_TRUE(isSeen());
  // The strip is switched off while the box is showing. After nine seconds it has to come back
  // without the box, so the time to hide it must not depend on the strip being active.
  SideButtonsManager::Instance->GetObject().SetActive(false);  // as in a lounge
  Run(9);
  SideButtonsManager::Instance->GetObject().SetActive(true);
  Run(0.5);
  EXPECT_FALSE(isSeen());

  // The entry belongs to yesterday and its end is now, so the next spin brings the result. The
  // enormous win makes the player first, and the expected prize rests on that.
  Player()["championsDay"] =
      Json::Object{{"day", desk::Now() / desk::Day - 1}, {"ends", desk::Now()}, {"win", 1'000'000'000'000}};
  Spin("nothing");
  EXPECT_EQ(Collect("CHAMPION_OF_THE_DAY_SCORE", "GetButton"),
            desk::gifts::ChampionOfTheDay * desk::UsualBet(desk::LevelOf(Player())));

  UIlogic::LobbyController::SetupLeaderBoard();
  WaitUntil("the day's end", [] { return header::instance->LeaderBoardTimeExpiration > Clock::Utc(); });
  // The day's end has to be about twelve hours ahead, since the clock started at noon. The three
  // minutes of tolerance cover what the test has played so far.
  EXPECT_NEAR((header::instance->LeaderBoardTimeExpiration - Clock::Utc()) / std::chrono::minutes(1), 12 * 60, 3);
}

TEST_F(Tournaments, TheRankThatABigWinHasBroughtIsSeenAfterIt) {
  StartAt(1101, Veteran({"champion"}));
  auto box = World::Find("ChampionOfTheDaySideButton")->FindDeep("box")->Get<FadeGroup>();
  Spin("big win");
  WaitForPopup("BIG_WIN");
  // Nine seconds are longer than the box stays visible, as the end of this test shows. If it had
  // come up beneath the big win, it would be gone by the time that closes.
  Run(9);
  PlayUntil("its end", [] { return NamesOfPopups().empty(); });
  EXPECT_GT(box->Alpha(), 0);
  Run(9);
  EXPECT_EQ(box->Alpha(), 0);
}

TEST_F(Tournaments, ThePlainPopupsAndTheLeadersPanel) {
  Start();
  Provoke("Error");
  // Each of the three requests is refused once, so every prize below arrives through a second
  // attempt. The wait in Collect leaves time for it.
  for (auto* endpoint : {CollectScore, "lounge/collect_league_score", "lounge/collect_cotd_score"})
    server.Misbehave(endpoint, desk::Fault::Refusal(500).Times(1));
  Show<objectLogic::TournamentPrizePopup>("prefab/popups/TournamentScore", &objectLogic::TournamentPrizePopup::prize);
  EXPECT_EQ(Collect("prefab/popups/TournamentScore", "GetButton"), 7000);
  Show<objectLogic::leagueScorePopup>("prefab/popups/LeagueScore", &objectLogic::leagueScorePopup::totalWin);
  EXPECT_EQ(Collect("prefab/popups/LeagueScore", "GetButton"), 7000);
  Show<objectLogic::CotdPrizePopup>("prefab/popups/CofdScore", &objectLogic::CotdPrizePopup::totalWin);
  EXPECT_EQ(Collect("prefab/popups/CofdScore", "GetButton"), 7000);

  objectLogic::TournamentResponse tournament;
  // The prize covers the ranks from 4 to 10, which the panel has to write as one range, "#4 - 10".
  tournament.prizes = {{4, 10, 25'000}};
  tournament.topPlayers = {{.name = "Ada", .rank = 1, .score = 12'345, .bets = 50'000}, {.name = "Gus", .rank = 9}};
  auto panel =
      Object::Copy(Resources::LoadTemplate("Prefab/PrizesAndLeaders"), Object::Make("left", World::Find("PopupCanvas")))
          ->Get<PrizesAndLeaders>();
  // The panel hangs under an object made for this test, so it can be moved aside without touching
  // the place that the panel sets for itself.
  panel->GetObject().Parent()->place.SetLocalX(-700);
  panel->initData(tournament);
  panel->Show();
  Run(1.1);
  EXPECT_EQ(game.Read("PrizesPanelWrapper/RankText"), "#4 - 10");
  Tap("leadersTab");
  Run(0.1);
  // The score of 12,345 is shortened to thousands with one decimal, which gives 12.3K.
  EXPECT_EQ(game.Read("LeadersPanel/score"), "Score: 12.3K");
  Look("leaders");
  panel->GetObject().Destroy();
}

}  // namespace
