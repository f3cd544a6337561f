/*
 * Runs the squads event through a simulated client and server, from announcement to paid reward. A
 * test seeds the player's event record through StartWith, then drives the lobby, machines and
 * popups by taps while time runs or is moved forward, and checks shown texts and the requests the
 * server was asked. Timing carries most of the meaning: "ends" decides whether an event is
 * announced, running or over, and delayed or broken answers hold the game in the state under test.
 * Such a fault has to be set before the step that sends the request.
 */
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Documents.h"
#include "desk/game/Prizes.h"
#include "desk/game/Wallet.h"
#include "engine/platform/Preferences.h"
#include "journeys/machines/MachineJourney.h"
#include "records/BtnActionType.h"
#include "records/ShownScene.h"
#include "services/GameUtils.h"
#include "shell/scenes/MainCanvas.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

constexpr const char *ScorePage = "SQUADS_SCORE_PAGE_POPUP", *Results = "SQUADS_RESULTS_POPUP";

class SquadsJourney : public MachineJourney {
 protected:
  // The record must be in place before Start, so Prepare creates the player first and the event is
  // written in between. "counter" is set to 1 here whatever the caller passes. Extra switches
  // replace the default set, so "squads" must be named again with them.
  void StartWith(engine::Json::Object event, std::set<std::string> switches = {"squads"}) {
    Prepare(Veteran(switches));
    event["counter"] = 1;
    Player()["squads"] = event;
    Start();
  }
  // Moves the game's clock without running any frames, so the effects show only once a later Run,
  // wait or spin lets the game notice.
  void Pass(std::chrono::minutes time) { game.Time().SetUtc(Clock::Utc() + time); }
};

TEST_F(SquadsJourney, AnAnnouncedEventBeginsAndSpinsEarnARank) {
  // The 15 seconds beyond two days leave time to see the button in its announced state before the
  // start popup arrives. With 59 spins already counted, the one round played later is enough for
  // "Mission done!".
  StartWith({{"ends", desk::Now() + 2 * desk::Day + 15 * desk::Second}, {"spins", 59}});
  WaitFor("RankAnimator/ready");
  Tap("SquadsSideButton/Button");
  Run(0.5);
  Look("announced");
  EXPECT_FALSE(game.Shows("SquadsSideButton/progress")) << "no spin counts yet";
  EXPECT_TRUE(server.Asked("squads/get_squad_rankings").empty());

  WaitForPopup("SQUADS_EVENT_START_POPUP", 60);
  Run(1);
  EXPECT_THAT(game.Read("_description"), testing::HasSubstr("BLUE GEMS"));
  Tap("go");
  WaitForPopup(ScorePage);
  for (int page = 0; page < 3; ++page) {
    Run(1.3);
    Tap("_tutorial/nextBtn");
  }
  Run(1);
  Look("page");
  EXPECT_EQ(game.Read("localPlayerCell/prizes/_reward"), "Unqualified");
  Tap("stage/info");
  Run(0.6);
  Look("info");
  Tap("SquadsInfo(Clone)/panel/nextBtn");
  EXPECT_EQ(World::Find("dot2")->Get<Image>()->sprite->name, "dot_on");
  Tap("closeBtn");
  Tap("stage/close");
  WaitForNoPopup();

  EnterMachine(machine = 1101);
  Play("nothing");
  WaitForText("taskDescText", "Mission done!");
  Look("machine");
  EXPECT_EQ(game.Read("TaskRewardPointsText"), "+600 SP");
  EXPECT_EQ(game.Read("userPlacementInRankText"), "#2");
  server.Misbehave("squads/get_squad_challenges_data", desk::Fault::Delay(5));
  // Both texts must be gone first. Otherwise the next wait would be met by the old message still
  // on screen, and the check for a stale one would prove nothing.
  WaitUntil(
      "it is away", [this] { return !game.Shows("taskDescText") && !game.Shows("howMuchForNextRankText"); }, 60);
  WaitFor("taskDescText", 300);
  EXPECT_NE(game.Read("taskDescText"), "Mission done!") << "that was told minutes ago";

  // The spin's answer is held back for six seconds so that the reels are still turning when the
  // score page opens. The page is closed again before the round is played to its end.
  server.Misbehave("slot/spin", desk::Fault::Delay(6));
  Tap("SpinBtn");
  Tap("SquadsSideButton/Button");
  WaitForPopup(ScorePage);
  EXPECT_TRUE(neighbours::isSpinOn()) << "nobody waits for the reels";
  PopupManager::CloseCurrentlyOpenedPopup();
  PlayToTheEnd();
}

TEST_F(SquadsJourney, TheWidgetIsAwayMostOfTheTimeWhileThePlayerSpinsOn) {
  StartWith({{"ends", desk::Now() + desk::Day}, {"isPlaced", true}});
  EnterMachine(machine = 1101);
  Play("nothing");
  HoldSpinButton();
  int seconds = 0;
  for (int second = 0; second < 200; ++second) {
    Run(1);
    // Each one-second step adds 1 if either text is in sight, else 0. Of 200 steps, 21 to 99 must
    // show the widget.
    seconds += game.Shows("taskDescText") || game.Shows("howMuchForNextRankText");
  }
  EXPECT_GT(seconds, 20);
  EXPECT_LT(seconds, 100);
  Tap("SpinBtn");
  PlayToTheEnd();
}

TEST_F(SquadsJourney, ItsEndPaysAndTheRanksStayAWhile) {
  StartWith({{"ends", desk::Now() + 15 * desk::Second}, {"points", 2500}, {"isPlaced", true}});
  WaitFor("HurryUpNotification");
  std::int64_t before = desk::Coins(Player());
  // Each of the two requests fails once and then works, so the game has to ask again. That is why
  // two collect requests are expected at the end of the test.
  for (auto* question : {"squads/get_squad_challenges_data", "squads/collect_squad_rewards"})
    server.Misbehave(question, desk::Fault::Broken().Times(1));
  Provoke("Error parsing JSON");
  Provoke("squads/get_squad_challenges_data");
  Provoke("squads/collect_squad_rewards");
  // Brings the widget up shortly before the event ends, so that its disappearance at the end can
  // be seen.
  casino->Push("update_squad_task_progress",
               engine::Json::Object{{"num", 60}, {"numLeft", 30}, {"useShowProgressLogic", true}});
  WaitFor("taskDescText");
  WaitFor("endedTimerStaticObj");
  Run(0.5);
  EXPECT_FALSE(game.Shows("taskDescText") || game.Shows("howMuchForNextRankText")) << "no rank can be won any more";
  WaitForPopup(Results);
  Run(2);
  Look("results");
  Tap("_closeButton");
  WaitForNoPopup();
  EXPECT_GT(desk::Coins(Player()), before);

  // Closed before it has hidden the lobby, the page leaves that visible.
  Tap("SquadsSideButton/Button");
  WaitForPopup(ScorePage);
  EXPECT_EQ(game.Read("_eventTimer"), "ENDED");
  EXPECT_FALSE(game.Shows("_mission"));
  EXPECT_FALSE(game.Shows("localPlayerCell")) << "the own row itself is in sight";
  PopupManager::removeAllPopupAndCloseCurrent();
  // Gives a fade begun by the page time to finish, so a lobby left hidden would show as an alpha
  // other than 1.
  Run(2.5);
  EXPECT_EQ(MainCanvas::instance->Get<FadeGroup>()->Alpha(), 1);

  Pass(std::chrono::hours(6));
  WaitUntil("the button has gone", [&] { return !game.Shows("SquadsSideButton"); });
  EXPECT_EQ(server.Asked("squads/collect_squad_rewards").size(), 2u) << "the first answer was lost";
}

TEST_F(SquadsJourney, WhoHasNoRankReadsThatItsTimeIsUp) {
  StartWith({{"ends", desk::Now() + 30 * desk::Second}, {"isPlaced", true}});
  Preferences::SetInt(ConstPlayerPrefs::SQUADS_TUTORIAL, 1);
  WaitFor("SquadsSideButton");
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_SQUADS);
  WaitForPopup(ScorePage);
  // The event still has up to 30 seconds to run when the page opens, hence the longer wait for
  // this popup.
  Tap("TimeIsUpPopup(Clone)/panel/answer", 60);
  WaitForNoPopup();
}

TEST_F(SquadsJourney, TheOwnArrowPointsDownOnceOthersHavePassed) {
  Preferences::SetInt(ConstPlayerPrefs::SQUADS_TUTORIAL, 1);
  StartWith({{"ends", desk::Now() + desk::Day}, {"points", 900}, {"isPlaced", true}});
  // The second round is played 20 hours after the first, with about four of the event's 24 hours
  // left. The points stay at 900, so the fall from #9 to #11 comes from the others. The explicit
  // std::pair gives the list its element type; the second entry cannot provide it.
  for (auto [rank, arrow] : {std::pair("#9", "squads_up"), {"#11", "squads_down"}}) {
    Tap("SquadsSideButton/Button");
    WaitForPopup(ScorePage);
    EXPECT_EQ(game.Read("localPlayerCell/_rank"), rank);
    EXPECT_EQ(World::Find("localPlayerCell")->FindDeep("_arrow")->Get<Image>()->sprite->name, arrow);
    Tap("stage/close");
    WaitForNoPopup();
    Pass(std::chrono::hours(20));
  }
}

TEST_F(SquadsJourney, PlayLeadsIntoTheMachineAndTheNextEventComesWithoutALogin) {
  StartWith({{"ends", desk::Now() + desk::Day}, {"isPlaced", true}});
  Preferences::SetInt(ConstPlayerPrefs::SQUADS_TUTORIAL, 1);
  WaitFor("SquadsSideButton");
  auto lobby = LobbyStage::Instance->GetSlotsScrollRect();
  // Scrolls to the far end, so that a position below 0.5 later proves that Play moved the lobby
  // towards the machine's tile.
  lobby->SetHorizontal(1);
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_SQUADS);
  WaitForPopup(ScorePage);
  Run(1.5);
  // A four-second download keeps the lobby on screen long enough to look at its scroll position
  // two seconds after the popup has gone.
  server.Misbehave("packages/1128", desk::Fault::Delay(4));
  Tap("play");
  WaitForNoPopup();
  Run(2);
  EXPECT_LT(lobby->Position().x, 0.5f) << "its tile shows how far it is";
  machine = 1128;
  PlayUntil(
      "the machine", [] { return ShownScene::IsSlot() && IsAtRest(); }, 40);
  EXPECT_EQ(MainCanvas::instance->Get<FadeGroup>()->Alpha(), 1);

  desk::At(Player()["squads"], "ends") = desk::Now() - 6 * desk::Hour - desk::Minute;  // its ranks have been shown
  Play("nothing");
  // Together with the end set above, the old event is now 7 hours and 2 minutes past. The spin
  // that follows gives the game its occasion to find the next one.
  Pass(std::chrono::minutes(61));
  Spin("nothing");
  WaitForPopup("SQUADS_EVENT_START_POPUP");
  Tap("go");
  WaitForPopup(ScorePage);
  Tap("play");
  WaitForNoPopup();
}

TEST_F(SquadsJourney, ALoginKeepsTheButtonOnlyWithAnEvent) {
  StartWith({{"ends", desk::Now() + desk::Day}, {"isPlaced", true}});
  WaitFor("SquadsSideButton");
  TakeBreak(601);
  WaitForLobby();
  WaitFor("SquadsSideButton");
  // From here on a login answer carries an empty event. The break after it leads to such a login,
  // while the earlier one kept the event and the button.
  casino->OnLogin([](engine::Json& answer, desk::Player&) { desk::At(answer, "user/squadsData") = engine::Json(); });
  TakeBreak(601);
  WaitForLobby();
  Run(1);
  EXPECT_FALSE(game.Shows("SquadsSideButton"));
}

TEST_F(SquadsJourney, ARewardDoesNotUndoCoinsThatCameAfterIt) {
  StartWith({{"ends", desk::Now() - desk::Day}, {"points", 300}});
  WaitForPopup(Results);
  // The coins arrive while the results are still open, so the reward's balance and the newer one
  // overlap when the popup is closed.
  desk::SendPrizes(*casino, {desk::CoinsPrize(70'000)}, "teamsPass");
  Run(4);
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(SquadsJourney, WhatALongBreakHasClosedIsToldAfterIt) {
  // The break of 601 seconds fits into these 660 with 59 to spare, so the event can still be
  // running after the first one. The second break starts only when the results are up.
  StartWith({{"ends", desk::Now() + 660 * desk::Second}, {"points", 300}});
  auto comesAgain = [this](const char* popup) {
    WaitForPopup(popup, 90);
    TakeBreak(601);
    WaitForLobby();
    WaitForPopup(popup);
  };
  comesAgain("SQUADS_EVENT_START_POPUP");
  Tap("go");
  WaitForPopup(ScorePage);
  if (game.Read("_eventTimer") == "ENDED") Tap("stage/close");  // it came late. Else it closes by itself at the end
  comesAgain(Results);
  desk::SendPrizes(*casino, {desk::CoinsPrize(70'000)}, "teamsPass");
  Run(4);
  Tap("_closeButton");
  WaitForNoPopup();
}

// In a pocket the game stands still, behind another window it goes on. Either way a new login begins once it is back.
class SquadsEndUnseen : public SquadsJourney, public testing::WithParamInterface<const char*> {};
TEST_P(SquadsEndUnseen, AndTheBalanceCountsUpAsTheirPrizeIsCollected) {
  const std::int64_t end = desk::Now() + 12 * desk::Minute;
  // Worked out anew at each call, because the time spent entering a machine or waiting has already
  // used up part of the twelve minutes.
  auto secondsLeft = [=] { return static_cast<double>(end - desk::Now()) / desk::Second; };
  const std::string where = GetParam();
  StartWith({{"ends", end}, {"points", 300}, {"isPlaced", true}});
  WaitFor("SquadsSideButton");
  if (where == "BehindTheCurtain") {
    EnterMachine(1101);
    server.Misbehave("login/finish_login", desk::Fault::Delay(3));  // nobody is logged in for so long
  }
  const std::string before = ShownBalance();
  if (where == "BehindAnotherWindow") {
    World::TellFocus(false);
    Run(secondsLeft() + 60);
    World::TellFocus(true);
  } else {
    // In a pocket the game returns a minute after the end. Behind the curtain it returns two
    // seconds before it, and the login delayed by three seconds lets the event end meanwhile.
    TakeBreak(secondsLeft() + (where == "InAPocket" ? 60 : -2));
  }
  WaitForPopup(Results);
  Run(2);
  // The balance must stand still while the results are open and change only after they are closed,
  // which makes the counting up visible.
  EXPECT_EQ(ShownBalance(), before);
  Tap("_closeButton");
  WaitForNoPopup();
  ExpectServersBalance();
  EXPECT_NE(ShownBalance(), before);
  Run(1);
  EXPECT_EQ(server.Asked("squads/collect_squad_rewards").size(), 1u);
}
// The strings choose the branches in the test and also serve as test names, so they may hold only
// letters and digits. An unknown value would take the break that ends two seconds early.
INSTANTIATE_TEST_SUITE_P(Where, SquadsEndUnseen,
                         testing::Values("InAPocket", "BehindTheCurtain", "BehindAnotherWindow"),
                         [](auto& where) { return std::string(where.param); });

TEST_F(SquadsJourney, WhoLeavesBeforeTheResultsCanBeSeenIsStillOwedThem) {
  server.Misbehave("packages/DAILY_BONUS", desk::Fault::Delay(5));
  StartWith({{"ends", desk::Now() - desk::Day}, {"points", 300}}, {"squads", "daily bonus"});
  auto isAsked = [this] { return !server.Asked("squads/collect_squad_rewards").empty(); };
  WaitForPopup("DAILY_BONUS");
  // Long enough for the results to push in if they were going to. The reward must not be requested
  // while the daily bonus is covering them.
  Run(10);
  EXPECT_FALSE(isAsked());
  Tap("board/_collectButton");
  WaitForPopup(Results);
  EXPECT_TRUE(isAsked());
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(SquadsJourney, ResultsComeInAutoSpinToo) {
  StartWith({{"ends", desk::Now() + 30 * desk::Second}, {"points", 300}, {"isPlaced", true}});
  EnterMachine(machine = 1101);
  Play("nothing");
  HoldSpinButton();
  WaitForPopup(Results, 120);
  EXPECT_TRUE(neighbours::isAutoSpinning());
  // Nothing is tapped here: during auto spin the results have to close by themselves.
  WaitForNoPopup();
  Tap("SpinBtn");
  PlayToTheEnd();
}

TEST_F(SquadsJourney, TheGreetingComesOnceThoughItsFirstAnswerIsLost) {
  constexpr const char *State = "squads/get_squad_challenges_data", *Greeting = "SQUADS_EVENT_START_POPUP";
  server.Misbehave(State, desk::Fault::Broken().Times(1));
  Provoke("Error parsing JSON");
  Provoke(State);
  Preferences::SetInt(ConstPlayerPrefs::SQUADS_TUTORIAL, 1);
  StartWith({{"ends", desk::Now() + desk::Day}});
  WaitForPopup(Greeting, 60);
  Tap("go");
  WaitForPopup(ScorePage);
  Tap("stage/close");
  WaitForNoPopup();
  // Counted before entering, so that the wait below ends on a new request from the machine and not
  // on one made in the lobby. The three seconds after it give a repeated greeting the chance to
  // appear.
  auto asked = server.Asked(State).size();
  EnterMachine(machine = 1101);
  WaitUntil("the machine's button has asked", [&] { return server.Asked(State).size() > asked; });
  Run(3);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(Greeting));
}

TEST_F(SquadsJourney, ARewardThatWaitsIsPaidAtTheLogin) {
  StartWith({{"ends", desk::Now() - desk::Day}, {"points", 300}});
  WaitForPopup(Results);
  Tap("_closeButton");
  WaitForNoPopup();
  // The login data alone must lead to the results; no separate question about the event's state is
  // needed.
  EXPECT_TRUE(server.Asked("squads/get_squad_challenges_data").empty());
}

}  // namespace
