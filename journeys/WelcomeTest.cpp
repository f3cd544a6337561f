// A new player's first minutes.
#include "engine/basics/Format.h"
#include "engine/platform/Preferences.h"
#include "features/welcome/WelcomeMissionsManager.h"
#include "journeys/machines/MachineJourney.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/slots/SpinRecords.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

namespace {

constexpr const char* Completed = "WELCOME_MISSIONS_COMPLETED_MISSION_POPUP";
constexpr const char* Completion = "ftue_challenges/complete_ftue_task";

// Tests of the welcome missions, mostly in a machine. The field machine is set by hand where the
// game itself leads the player there, since no EnterMachine call does so.
class Welcome : public MachineJourney {
 protected:
  // Of the chain, so many are collected, and the next one lacks a single spin.
  void StartWithCollected(size_t count, std::set<std::string> switches = {"welcome"}) {
    Prepare(Newcomer(std::move(switches)));
    // Takes the greeting, the tutorial and the wishes for spins from the newcomer, so that the
    // test begins in the machine with nothing but the chain.
    for (const char* key : {"awaitsGreeting", "awaitsTutorial", "wishes"}) Player().Forget(key);
    auto& tasks = Player()["welcomeMissions"].MakeList();
    // With count = 2, tasks 0 and 1 are both complete and collected, and task 2 needs one more
    // spin. There must be a task at index count, as it is the one made ready.
    for (size_t i = 0; i < count; ++i) {
      desk::At(tasks[i], "isComplete") = true;
      desk::At(tasks[i], "isCollectedReward") = true;
    }
    desk::At(tasks[count], "numLeft") = 1;
    StartAt(1101);
  }
};

TEST_F(Welcome, ANewPlayerIsGreetedAndLedThroughTheFirstSpins) {
  Prepare(Newcomer({"welcome"}));
  Start();
  WaitForPopup("WELCOME_POPUP");
  Run(2);
  Look("greeting");
  machine = 1128;
  WaitUntil("the tutorial", [] { return PlayState::isTutorialRunning; });
  WaitFor("_dynamicTextBubbleText");
  Run(4);
  Look("first_machine");
  EXPECT_EQ(game.Read("_missionProgressionText"), "0 / 3");

  // The tutorial must last through all five spins and end with the fifth. In that time one mission
  // is completed on the server, and the current one afterwards has the id 3.
  for (int spin = 0; spin < 5; ++spin) {
    EXPECT_TRUE(PlayState::isTutorialRunning);
    Tap("SpinBtn");
    Run(1);
    PlayToTheEnd();
  }
  EXPECT_FALSE(PlayState::isTutorialRunning);
  EXPECT_EQ(Preferences::GetInt("FinishedTutorialFirstTime"), 1);
  EXPECT_FALSE(Player().Has("awaitsTutorial"));
  EXPECT_EQ(server.Asked(Completion).size(), 1u);
  EXPECT_EQ(WelcomeMissionsManager::GetCurrentMissionData()->uniqueId, 3);

  Tap("closeButton");
  Run(1);
  Look("side_button");
  Tap("WelcomeMissionsSideButton/Button");
  WaitFor("_avatarImage");
  Run(1);
}

TEST_F(Welcome, ThePanelTurnsToTheRewardThoughItsMissionCameLate) {
  // Only the first question is slow, so the panel is built before it knows its mission and has to
  // catch up.
  server.Misbehave("ftue_challenges/get_ftue_challenges", desk::Fault::Delay(3).Times(1));
  StartWithCollected(0);
  WaitFor("_missionAnimatorUI/reward");
}

TEST_F(Welcome, WhoIsAwayDuringTheGreetingIsStillLedToTheMachine) {
  Prepare(Newcomer({"welcome"}));
  Start();
  WaitForPopup("WELCOME_POPUP");
  // Long enough for a new login. The greeting was cut short, but the tutorial must still begin in
  // the first machine.
  TakeBreak(601);
  machine = 1128;
  WaitUntil(
      "the tutorial", [] { return PlayState::isTutorialRunning; }, 60);
}

TEST_F(Welcome, WhoIsAwayForAMomentWhileTheFirstMachineIsFetchedIsStillLedThere) {
  Prepare(Newcomer({"welcome"}));
  server.Misbehave("packages/machines/1128", desk::Fault::Delay(12).Times(1));
  Start();
  WaitForPopup("WELCOME_POPUP");
  WaitForNoPopup();
  TakeBreak(5);
  machine = 1128;
  WaitUntil("the tutorial", [] { return PlayState::isTutorialRunning; });
}

TEST_F(Welcome, TheFirstMachineWaitsForWhatIsOpenedWhileItIsFetched) {
  Prepare(Newcomer({"welcome"}));
  // Keeps the machine on its way while the settings are opened. As long as that page is up no slot
  // may be created; closing it lets the game go on.
  server.Misbehave("packages/machines/1128", desk::Fault::Delay(12));
  Start();
  WaitForPopup("WELCOME_POPUP");
  WaitForNoPopup();
  Tap("SettingsButton");
  Run(10);
  EXPECT_FALSE(Slot::instance);
  Tap("SettingsPopup(Clone)/panel/close");
  machine = 1128;
  WaitUntil("the tutorial", [] { return PlayState::isTutorialRunning; });
}

TEST_F(Welcome, AWinIsSeenBeforeTheMissionThatItCompletes) {
  StartWithCollected(0);
  Spin("win");
  WaitForPopup(Completed);
  // Read while the mission's pop-up is already up: the win's counter must have reached the full
  // amount by then.
  EXPECT_EQ(game.Read("WinAmountText"), ToText(Slot::instance->SpinResponse->totalWin, "N0"));
  PlayToTheEnd();
}

TEST_F(Welcome, AMissionThatWaitsForItsTurnComesAfterWhatIsOpenedInstead) {
  StartWithCollected(0);
  Tap("SettingsButton");
  auto& task = Player()["welcomeMissions"].MakeList().front();
  // The mission is completed on the server and pushed while the settings are still open, so its
  // pop-up has to queue. The store, opened in the meantime, goes first.
  desk::At(task, "isComplete") = true;
  casino->Push("update_ftue_challenges_data",
               engine::Json::Object{{"tasksList", Player()["welcomeMissions"].Elements()},
                                    {"completedTaskActivityLogID", task["activityLogID"]}});
  WaitForPushes();
  Run(1);
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_STORE);
  Tap("CoinStore_Modular(Clone)/closeButton");
  WaitForPopup(Completed);
  Tap("_collectButton");
  WaitForNoPopup();
}

TEST_F(Welcome, AmongAllThatGreetsANewPlayerTheChainIsPlayedToItsEnd) {
  Start({.player = desk::PlayerKind::New});
  machine = 1128;
  PlayUntil(
      "the tutorial", [] { return PlayState::isTutorialRunning; }, 90);
  Run(3);
  Look("arrived");
  EXPECT_FALSE(PopupManager::AnyPopupsLeft());

  // Ends with the chain, and after 40 spins at the latest, so a chain that doesn't move fails
  // below instead of running on.
  for (int spin = 0; spin < 40 && WelcomeMissionsManager::IsWelcomeMissionsActive(); ++spin) {
    // One win is wished for at a time, and only when no other wish is left, so those that the
    // newcomer brings along are played first.
    if (Player()["wishes"].Size() == 0) desk::AskFor(Player(), "win");
    Tap("SpinBtn");
    Run(1);
    WaitForPushes();
    PlayUntil("the spin is over", [] { return IsAtRest() || !WelcomeMissionsManager::IsWelcomeMissionsActive(); });
  }
  WaitForPopup("MISSIONS_ROYALE_POPUP");
  Tap("skipButton");
  Tap("CloseButton");
  PlayToTheEnd();
  Run(1);
  EXPECT_FALSE(Player().Has("welcomeMissions"));
  EXPECT_EQ(server.Asked(Completion).size(), 3u);
}

TEST_F(Welcome, InTheLobbyItsButtonLeadsBackToTheMachineAndALoginWithoutItHasNone) {
  StartWithCollected(1);
  LeaveMachine();
  Run(1);
  Look("lobby");
  Tap("WelcomeMissionsSideButton/Button");
  WaitFor("_avatarImage");
  EXPECT_EQ(GameState::RecentSlotSceneID, "1101");
  TakeBreak(601);
  WaitForLobby();
  WaitFor("WelcomeMissionsSideButton/Button");

  // Taken away on the server only. The game learns of it at the next login, which the long break
  // brings about.
  Player().Forget("welcomeMissions");
  TakeBreak(601);
  WaitForLobby();
  WaitFor("ChampionOfTheDaySideButton");  // the missions have made room
  EXPECT_FALSE(World::Find("WelcomeMissionsSideButton"));
  EXPECT_FALSE(WelcomeMissionsManager::GetCurrentMissionData());
}

TEST_F(Welcome, TheLastMissionLeadsToTheSeason) {
  for (const char* lost : {"season/is_season_challenges_active", "season/get_season_challenges_data"})
    server.Misbehave(lost, desk::Fault::Refusal(500).Times(1));  // both are asked again
  Provoke("is_season_challenges_active");
  Provoke("MissionsRoyaleListener: Fetch");
  // Starts at the third and last mission, with the season switched on. Its button may not show
  // before the chain has ended.
  StartWithCollected(2, {"welcome", "season"});
  EXPECT_FALSE(game.Shows("MissionsRoyaleButton"));
  Spin("win");
  WaitForPopup(Completed);
  Tap("_collectButton");
  WaitForPopup("MISSIONS_ROYALE_POPUP");
  EXPECT_FALSE(WelcomeMissionsManager::IsWelcomeMissionsActive());
  Tap("skipButton");
  Tap("CloseButton");
  WaitFor("MissionsRoyaleButton");
  LeaveMachine();
  WaitFor("SeasonButton");
}

TEST_F(Welcome, TheChainEndsThoughAllAnswersToItsLastCollectAreLost) {
  StartWithCollected(2);
  Spin("win");
  WaitForPopup(Completed);
  // No Times, so each try to collect loses its answer. The chain must still end, by what the game
  // learns in other ways.
  server.Misbehave(Completion, desk::Fault::CutOff());
  Provoke("complete_ftue_task");
  // Collect, close the error, collect again. Each tap may take up to 120 seconds to find its
  // button, as the game first has to give up on the answer.
  for (auto* button : {"_collectButton", "NetworkErrorPopup(Clone)/panel/answer", "_collectButton"}) Tap(button, 120);
  WaitForNoPopup(120);
  WaitUntil("its end", [] { return !WelcomeMissionsManager::IsWelcomeMissionsActive(); });
  Play("nothing");
}

TEST_F(Welcome, AFailedCollectIsTriedAgainAndPaidOnce) {
  StartWithCollected(0);
  Spin("nothing");
  WaitForPopup(Completed);
  // Asks for the missions again while the finished one is on show. The same answer must not open
  // the pop-up a second time.
  WelcomeMissionsManager::Instance->RequestWelcomeMissionsData();
  Run(1);
  EXPECT_EQ(PopupManager::CheckForPopupCountByName(Completed), 1);

  // A copy, kept before the server's record is altered. With isComplete false the server has
  // nothing to pay and refuses; putting the copy back makes the second try succeed.
  auto mission = Player()["welcomeMissions"][0];
  desk::At(Player()["welcomeMissions"].MakeList()[0], "isComplete") = false;
  Provoke("nothing to collect");
  Tap("_collectButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Player()["welcomeMissions"].MakeList()[0] = mission;
  // Taken after the refused try, so the difference is exactly what the second one pays.
  auto before = desk::Coins(Player());
  Tap("_collectButton");
  WaitForNoPopup();
  EXPECT_EQ(desk::Coins(Player()), before + mission["reward"].Int());

  using Lines = WelcomeMissionsManager::Lines;
  // The number stands in rich text: its size goes up to the given percentage and back to 100 for
  // the words around it.
  EXPECT_EQ(WelcomeMissionsManager::GetMissionDescriptionByID(1, 1, 140, Lines::One),
            "Spin <size=140%>1<size=100%> time");
  EXPECT_EQ(WelcomeMissionsManager::GetMissionDescriptionByID(2, 9, 240, Lines::Three),
            "Win\n<size=240%>9<size=100%>\ncoins");
}

}  // namespace
