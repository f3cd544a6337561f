// The quest, from its map into a machine and back, to the market, and on to the next round.
#include <filesystem>

#include "core/ConstPlayerPrefs.h"
#include "desk/game/Gifts.h"
#include "desk/game/Prizes.h"
#include "desk/game/Store.h"
#include "engine/basics/Format.h"
#include "engine/platform/Preferences.h"
#include "features/quests/QuestChallengesService.h"
#include "features/quests/QuestPoints.h"
#include "features/quests/QuestPopupCommands.h"
#include "journeys/machines/MachineJourney.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "records/ShownScene.h"
#include "records/slots/SpinRecords.h"
#include "services/GameUtils.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

namespace {

using Vora::Features::QuestChallenges::Quest;
using PointsFlight = Vora::Features::QuestChallenges::QuestChallengesIncomingCurrencyExperience;
// The name under which PopupManager knows the map. The game object itself is called
// QuestChallengesMainScreen(Clone), which is what taps and lookups in the world need.
constexpr const char* MainScreen = "QUEST_CHALLENGES_MAIN_SCREEN";

// Fixture for the journeys through the quest. Its helpers work on two sides: taps and waits drive
// the game, while Stage, FinishStages, Refused and Points reach straight into the server's record
// under Player()["quest"]. Tests that need a certain state mostly edit that record first and open
// the map afterwards, so that the game fetches it as it would any other.
class QuestJourney : public MachineJourney {
 protected:
  // Both tutorials are marked as seen before the start, since otherwise the map would open with
  // its welcome and the market with its own lesson, and these would be in the way of the taps that
  // follow.
  void StartAsRegular() {
    Preferences::SetInt(ConstPlayerPrefs::QUEST_CHALLENGES_TUTORIAL, 1);
    Preferences::SetInt(ConstPlayerPrefs::QUEST_CHALLENGES_MARKET_TUTORIAL, 1);
    Start(Veteran({"quests"}));
  }
  // The condition is looked at before each tap, so nothing is tapped if it already holds, and no
  // further tap lands on what the last one has opened. After four taps it gives up without
  // failing, so callers follow it with a wait or a check of their own.
  void TapUntil(const std::string& name, const std::function<bool()>& hasWorked) {  // the first tap may only download
    for (int taps = 0; taps < 4 && !hasWorked(); ++taps) {
      Tap(name);
      game.RunUntil(hasWorked, 3);
    }
  }
  // The wait at the end is what fails the test if the map has not come, as TapUntil gives up
  // silently.
  void OpenMap() {
    TapUntil("QuestChallengesLobbySideButton/Button", [] { return PopupManager::IsPopupDisplaying(MainScreen); });
    WaitForPopup(MainScreen);
  }
  // Enters the machine through the map, which is what sets isInQuestSlot. The member machine is
  // set by hand because the map, not EnterMachine, has opened it; tests that tap the island
  // themselves do the same before they spin.
  void EnterFirstStage() {
    OpenMap();
    TapUntil("SlotMilestone_stageIndex=0/SlotButton", [] { return PlayState::isInQuestSlot; });
    machine = 1128;
    WaitFor("missions/_missionIcon");
  }
  // This also checks that nothing follows the map, as it waits until no popup is left at all.
  // Where another one is due after the map, a test has to tap the button itself.
  void CloseMap() {
    Tap("QuestChallengesMainScreen(Clone)/_closeButton");
    WaitForNoPopup();
  }
  // Gives a reference into the server's record, so that assigning to it changes what the server
  // will answer. Stages count from 0: even ones are machines, odd ones are chests.
  engine::Json& Stage(int index) { return desk::At(Player()["quest"], "stages").MakeList()[index]; }
  // Finishes the first count stages and unlocks the one after them. With 3, stages 0 to 3 are
  // unlocked, machines 0 and 2 are completed, chest 1 is collected, and chest 3 stands ready to be
  // claimed. With 8 the bound keeps the first loop from reaching past the last stage, 7. Flags are
  // set here and not cleared, so a chest that is to be claimed again needs its isCollected reset.
  void FinishStages(int count) {
    for (int i = 0; i <= count && i < 8; ++i) desk::At(Stage(i), "isLocked") = false;
    for (int i = 0; i < count; ++i) desk::At(Stage(i), i % 2 ? "isCollected" : "completedAll") = true;
  }
  void Refused(const std::string& button) {  // for a moment the server takes the quest for over
    // The exchange puts 0 in place of the end and hands back the old value, which is restored
    // below.
    std::int64_t ends = std::exchange(desk::At(Player()["quest"], "ends"), 0).Int();
    desk::At(Player()["quest"], "isSettled") = true;
    Tap(button);
    // The request has to reach the server while the quest still counts as over; restoring the
    // record right after the tap could let it through. Whatever popup the refusal brings is left
    // to the caller.
    Run(2);
    desk::At(Player()["quest"], "isSettled") = false;
    desk::At(Player()["quest"], "ends") = ends;
  }
  // The server's count. The one the game holds is read through
  // Quest().GetQuestChallengesCurrentPoints() and may lag behind it.
  std::int64_t Points() { return Player()["quest"]["points"].Int(); }
};

TEST_F(QuestJourney, AMachineOfItThatNeverComesLeavesNoTrace) {
  Provoke("slotGame_none");
  StartAsRegular();
  OpenMap();
  CloseMap();
  PlayState::isInQuestSlot = true;  // as a tap on the map leaves it
  // With the button taken away by hand, finding it again at the end shows that the way back to the
  // lobby has put it there anew.
  SideButtonsManager::Instance->RemoveButton(SideButtonType::QuestChallengesLobby);
  VoraSceneManager::SwitchScene("slotGame_none");
  WaitForPopup("REFUSAL_POPUP");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  EXPECT_FALSE(PlayState::isInQuestSlot);
  EXPECT_TRUE(game.Shows("QuestChallengesLobbySideButton"));
}

TEST_F(QuestJourney, AMachineThatTheDiskHasCutOffOpensOnceItHasComeAgain) {
  StartAsRegular();
  EnterMachine(1128);
  LeaveMachine();
  // Takes the first entry that the folder yields, so it counts on that being the machine's
  // package. It is looked up before the map is opened, which may bring a package of its own.
  std::string file = std::filesystem::directory_iterator(Files::DataFolder() + "PackageCache")->path();
  std::string package = Files::Read(file);
  Files::WriteSafely(file, package.substr(0, package.size() / 2));
  OpenMap();
  // The delay keeps the second download going long enough for the check below to find the map
  // still standing.
  server.Misbehave("packages/machines/1128", desk::Fault::Delay(3).Times(1));
  Tap("SlotMilestone_stageIndex=0/SlotButton");
  EXPECT_TRUE(PopupManager::IsPopupDisplaying(MainScreen)) << "the machine is still being fetched";
  WaitFor("missions/_missionIcon");
  // Comparing the whole content shows that the half file was replaced, and not merely passed over.
  EXPECT_EQ(Files::Read(file), package);
  LeaveMachine();
  // A machine that was entered from the map leads back to the map, not to the bare lobby.
  WaitForPopup(MainScreen);
  CloseMap();
}

TEST_F(QuestJourney, ANewcomerToItIsShownTheMapAndTheMarket) {
  // Started without StartAsRegular, so neither tutorial is marked as seen and the map comes up by
  // itself.
  Start(Veteran({"quests"}));
  WaitForPopup(MainScreen);
  WaitFor("welcome");
  Run(1);
  Look("tutorial");
  Tap("welcome/note/next");
  Run(1);
  Look("tutorial_market");
  Tap("_marketButton");
  WaitForPopup("QUEST_CHALLENGES_MARKET");
  Tap("_tutorialButton");
  // Closing the market leads to the last step of the tutorial, which points at the first machine.
  Tap("stall/_closeButton");
  Run(1);
  Look("tutorial_machine");
  Tap("sail/note/next");
  Run(1);
  Look("map");
  EXPECT_EQ(game.Read("_currentRoundText"), "ROUND 1 / 3");
  EXPECT_TRUE(Preferences::Has(ConstPlayerPrefs::QUEST_CHALLENGES_TUTORIAL));
  Tap("_informationButton");
  Run(1);
  Look("information");
  EXPECT_THAT(game.Read("earn"), testing::HasSubstr("Compasses"));
  Tap("_closeBtn");
  CloseMap();
}

TEST_F(QuestJourney, AnIslandIsPlayedItsChestClaimedAndTheNextUnlocked) {
  StartAsRegular();
  for (const char* lost : {"get_challenges_by_game", "unlock_stage"}) {  // both are asked again
    // Each request fails a single time, and the test goes on without tapping anything again, so it
    // passes only if the game repeats them itself.
    server.Misbehave(std::string("quest_challenges/") + lost, desk::Fault::Refusal(500).Times(1));
    Provoke(lost);
  }
  Provoke("Error getting QuestChallenges missions data!");
  // One step short of completion, so that a single winning spin finishes all three missions.
  for (auto& mission : desk::At(Stage(0), "tasksList").MakeList()) desk::At(mission, "numLeft") = 1;
  OpenMap();
  Tap("SlotMilestone_stageIndex=0/SlotButton");
  // A second tap during the download must not enter the machine early either.
  game.Tap("SlotMilestone_stageIndex=0/SlotButton");
  EXPECT_FALSE(PlayState::isInQuestSlot) << "the machine is still being fetched";
  TapUntil("SlotMilestone_stageIndex=0/SlotButton", [] { return PlayState::isInQuestSlot; });
  machine = 1128;
  WaitFor("missions/_missionIcon");
  Run(1);
  Look("panel");
  Spin("win");
  WaitUntil("the win's jingle", [] { return IsHeard("win_4"); });
  WaitUntil("the mission's", [] { return IsHeard("challengeComplete"); });
  Run(1.1);
  // The mission's sound takes over from the win's: soon after it has begun, the win's must be
  // silent.
  EXPECT_FALSE(IsHeard("win_4"));
  WaitForPopup("QUEST_CHALLENGES_MILESTONE_MISSION_COMPLETED");
  // By the time the popup is up, the counter must already show the full win, so it has not been
  // cut short by the popup.
  EXPECT_EQ(game.Read("WinAmountText"), ToText(Slot::instance->SpinResponse->totalWin, "N0")) << "the win goes first";
  // Each of the three missions has a popup of its own, and the next one comes once the last is
  // closed.
  for (int i = 0; i < 3; ++i) {
    WaitForPopup("QUEST_CHALLENGES_MILESTONE_MISSION_COMPLETED");
    Tap("board/_closeButton");
    Run(1);
  }
  Tap("_openQuestButton");
  WaitForPopup(MainScreen);
  EXPECT_FALSE(PlayState::isInQuestSlot);

  Provoke("collect_stage_reward");
  WaitFor("PickupMilestone_stageIndex=1/_claimButton");
  Tap("PickupMilestone_stageIndex=1/_mainButton");
  Run(1);
  // The tap unfolds the chest's rewards, and a scale of 1 means they have grown to full size.
  EXPECT_EQ(World::Find("PickupMilestone_stageIndex=1")->Find("_multiRewardsWidget")->place.LocalScale().x, 1);
  Look("chest");
  // The first claim is refused, and the same button must still work once the error has been
  // answered.
  Refused("PickupMilestone_stageIndex=1/state/ready/_claimButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("PickupMilestone_stageIndex=1/state/ready/_claimButton");
  WaitFor("SlotMilestone_stageIndex=2/state/open");
  Run(3);
  Look("next_island");
  // The three missions together give six times QuestPoints and the chest adds 20. The sum is
  // checked on the server and on the map, so a refused claim that was paid after all would show in
  // either.
  constexpr int Missions = 6 * desk::gifts::QuestPoints, Chest = 20;
  EXPECT_EQ(Points(), Missions + Chest);
  EXPECT_EQ(game.Read("_currentPointsText"), fmt::format("x{}", Missions + Chest));
  CloseMap();
}

TEST_F(QuestJourney, ACompletedMissionHoldsUpNoAutoSpin) {
  StartAsRegular();
  for (auto& mission : desk::At(Stage(0), "tasksList").MakeList())
    desk::At(mission, "numLeft") = desk::At(mission, "num") = 1'000'000'000'000;
  desk::At(desk::At(Stage(0), "tasksList").MakeList()[0], "numLeft") = 1;
  int spins = 0;
  // Counts the spins as they reach the server, which tells real spins from reels that merely turn
  // on the screen.
  casino->OnSpin([&](auto&, auto&) { ++spins; });
  EnterFirstStage();
  Run(1);
  desk::AskFor(Player(), "win");
  HoldSpinButton();
  WaitForPopup("QUEST_CHALLENGES_MILESTONE_MISSION_COMPLETED");
  // Nobody closes the popup here, so more than three spins can only come about if the auto spin
  // goes on in spite of it.
  WaitUntil(
      "it spins on", [&] { return spins > 3; }, 120);
  // The auto spin has to be stopped first, or there would be no end to play to.
  Slot::instance->SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
  LeaveMachine();
  WaitForPopup(MainScreen);
  CloseMap();
}

TEST_F(QuestJourney, WhatASpinCompletesBeforeTheMissionsHaveComeIsToldAllTheSame) {
  StartAsRegular();
  for (auto& mission : desk::At(Stage(0), "tasksList").MakeList()) desk::At(mission, "numLeft") = 1;
  OpenMap();
  // The missions are held back for 6, so that the spin below is over before the game knows what
  // there is to complete.
  server.Misbehave("quest_challenges/get_challenges_by_game", desk::Fault::Delay(6).Times(1));
  TapUntil("SlotMilestone_stageIndex=0/SlotButton", [] { return PlayState::isInQuestSlot; });
  machine = 1128;
  Spin("nothing");
  // Makes sure the spin really came first; with the missions already there the test would prove
  // nothing.
  EXPECT_FALSE(game.Shows("missions/_missionIcon"));
  // Two, not three: a spin that wins nothing leaves the third mission open.
  for (int i = 0; i < 2; ++i) {
    WaitForPopup("QUEST_CHALLENGES_MILESTONE_MISSION_COMPLETED");
    Tap("board/_closeButton");
    Run(1);
  }
  // The mission has 15 steps with one left, so it stood at 14 before the spin, and the late answer
  // must not leave it there.
  EXPECT_EQ(game.Read("missions/_progressionText"), "15 / 15");
  LeaveMachine();
  WaitForPopup(MainScreen);
  CloseMap();
}

TEST_F(QuestJourney, WhatIsToldOnlyAfterTheReelsHaveStoppedDoesNotWaitForTheNextSpin) {
  StartAsRegular();
  for (auto& mission : desk::At(Stage(0), "tasksList").MakeList())
    desk::At(mission, "numLeft") = desk::At(mission, "num") = 1'000'000'000'000;
  EnterFirstStage();
  Spin("big win");
  WaitForReels();
  auto mission = Stage(0)["tasksList"][0];
  for (const char* flag : {"isComplete", "completedNow"}) desk::At(mission, flag) = true;
  // Sent once the reels stand still, when the end of this spin has passed and can no longer bring
  // it up.
  casino->Push("update_quest_task_progress", mission);
  PlayUntil("word of it",
            [] { return PopupManager::IsPopupDisplaying("QUEST_CHALLENGES_MILESTONE_MISSION_COMPLETED"); });
  Tap("board/_closeButton");
  WaitForNoPopup();
}

TEST_F(QuestJourney, WhatWaitsForTheEndOfASpinIsToldThoughTheMapWasClosedMeanwhile) {
  StartAsRegular();
  EnterMachine(1101);
  // The delayed answer keeps the spin unfinished while the popup is asked for and the map is
  // opened and closed.
  server.Misbehave("slot/spin", desk::Fault::Delay(4).Times(1));
  Tap("SpinBtn");
  // The command is run directly, so the quest itself need not end.
  New<Vora::Features::QuestChallenges::OpenQuestChallengesEventEndedPopupCommand>()->Execute();
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_QUESTS);
  WaitForPopup(MainScreen);
  // CloseMap would not do here, as it waits for no popup to be left, and the one held back is due
  // next.
  Tap("QuestChallengesMainScreen(Clone)/_closeButton");
  WaitForPopup("QUEST_CHALLENGES_EVENT_ENDED");
  Tap("board/_closeButton");
  WaitForNoPopup();
}

TEST_F(QuestJourney, TheWayBackToTheMapComesAfterTheFreeSpinsThatTheLastSpinHasWon) {
  constexpr const char* AllCompleted = "QUEST_CHALLENGES_MILESTONE_ALL_MISSIONS_COMPLETED";
  StartAsRegular();
  // All three missions finish with the one spin that also wins the free spins, so both are pending
  // at once.
  for (auto& mission : desk::At(Stage(0), "tasksList").MakeList()) desk::At(mission, "numLeft") = 1;
  EnterFirstStage();
  Spin("free spins");
  PlayUntil("the end", [] { return PopupManager::IsPopupDisplaying(AllCompleted); });
  // The server has no free spins left and the game has left their mode, so the popup has waited
  // for both.
  EXPECT_EQ(Seat()["left"].Int(), 0);
  EXPECT_EQ(Slot::instance->mode, SlotMode::none);
  WaitForText("_winAmountText", fmt::format("x{}", 6 * desk::gifts::QuestPoints));  // of all three
  Tap("_openQuestButton");
  WaitForPopup(MainScreen);
  CloseMap();
}

TEST_F(QuestJourney, WhoLeavesAtOnceReadsWhatWasCompletedBeforeTheMap) {
  StartAsRegular();
  for (auto& mission : desk::At(Stage(0), "tasksList").MakeList()) desk::At(mission, "numLeft") = 1;
  EnterFirstStage();
  server.line = desk::PhoneLine(1);  // on a slow one the words would come up before the tap
  Spin("win");
  // The completions must have arrived before the machine is left, otherwise there would be nothing
  // to read on the way out.
  WaitForPushes();
  LeaveMachine();
  // Three messages come first, and the map opens after the last of them is closed.
  for (int i = 0; i < 3; ++i) {
    Tap("board/_closeButton");
    Run(1);
  }
  WaitForPopup(MainScreen);
  CloseMap();
}

TEST_F(QuestJourney, WhatTheLastSpinBeforeALongBreakHasCompletedIsReadAfterIt) {
  StartAsRegular();
  for (auto& mission : desk::At(Stage(0), "tasksList").MakeList()) desk::At(mission, "numLeft") = 1;
  EnterFirstStage();
  // The break may cut the connection while the server is still sending, so pushes that get lost
  // are no failure in this test.
  mayLosePushes = true;
  Spin("win");
  TakeBreak(601);
  WaitForLobby();
  // The machine is gone by now, yet all three messages must still come up in the lobby.
  for (int i = 0; i < 3; ++i) {
    WaitForPopup("QUEST_CHALLENGES_MILESTONE_MISSION_COMPLETED");
    Tap("board/_closeButton");
    Run(1);
  }
  OpenMap();
  CloseMap();
}

TEST_F(QuestJourney, CompletedMissionsComeAfterWhatThePlayerTapsForMeanwhile) {
  constexpr const char* Completed = "QUEST_CHALLENGES_MILESTONE_MISSION_COMPLETED";
  StartAsRegular();
  // Two missions are completed, yet a single close after the piggy bank leaves the screen empty.
  for (int i : {0, 1}) desk::At(desk::At(Stage(0), "tasksList").MakeList()[i], "numLeft") = 1;
  EnterFirstStage();
  Spin("win");
  WaitForPopup(Completed);
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_PIGGY);
  WaitForPopup("PIGGY_BANK");
  // Closed through its script, as the piggy bank is merely the interruption here; the mission's
  // message must then come up again.
  PopupManager::currentShownPopup->script->ClosePopup();
  WaitForPopup(Completed);
  Tap("board/_closeButton");
  WaitForNoPopup();
  LeaveMachine();
  WaitForPopup(MainScreen);
  CloseMap();
}

TEST_F(QuestJourney, AChestWhosePrizeTheServerLeavesNullKeepsNoMapShut) {
  StartAsRegular();
  // The first prize is null and the second is a real one, so the map has to get past the gap to
  // build the chest.
  desk::At(Stage(1), "availablePrizesData") = engine::Json::List{engine::Json(), desk::CoinsPrize(500)};
  OpenMap();
  CloseMap();
}

TEST_F(QuestJourney, AChestWhoseAnswersGetLostLeadsOnAllTheSame) {
  StartAsRegular();
  FinishStages(1);
  OpenMap();
  // The faults are set after the map has had time to load. Each of them works once, and the map's
  // own get_lobby would otherwise use one up.
  Run(4);
  for (const char* lost : {"collect_stage_reward", "get_lobby"}) {
    server.Misbehave(std::string("quest_challenges/") + lost, desk::Fault::Broken().Times(1));
    Provoke(lost);
  }
  Provoke("Error parsing JSON");
  Provoke("Error initialising QuestChallenges!");
  // A single tap: neither the answer to the claim nor the first fetch of the map after it can be
  // read, and the next island must open all the same.
  Tap("PickupMilestone_stageIndex=1/state/ready/_claimButton");
  WaitFor("SlotMilestone_stageIndex=2/state/open");
  EXPECT_FALSE(game.Shows("PickupMilestone_stageIndex=1/state/ready"));
  CloseMap();
}

TEST_F(QuestJourney, AChestThatIsClaimedAtTheSecondTryLeadsOnToo) {
  StartAsRegular();
  FinishStages(1);
  OpenMap();
  Run(5);
  // Refused takes 2 and the delay is 4, so the map asked for after the first try is still on its
  // way when the second claim goes out. Its late answer must not undo what that claim has brought.
  server.Misbehave("quest_challenges/get_lobby", desk::Fault::Delay(4).Times(1));  // asked for after the first try
  Provoke("collect_stage_reward");
  Refused("PickupMilestone_stageIndex=1/state/ready/_claimButton");
  Tap("PickupMilestone_stageIndex=1/state/ready/_claimButton");
  WaitFor("SlotMilestone_stageIndex=2/state/open");
  CloseMap();
}

TEST_F(QuestJourney, EachQuestIsCompletedWithAWord) {
  StartAsRegular();
  for (int quest = 0; quest < 2; ++quest) {
    // Makes each pass a new quest, so that the completion is told again and not taken for one
    // already read.
    desk::Add(Player()["questsBegun"], 1);
    // Rounds count from 0, so 2 is the last of the three, after which there is nothing to advance
    // to.
    desk::At(Player()["quest"], "round") = 2;
    FinishStages(8);
    OpenMap();
    WaitForPopup("QUEST_CHALLENGES_EVENT_COMPLETED");
    // Clears the map as well as the message, so the next pass starts from the bare lobby.
    PopupManager::removeAllPopupAndCloseCurrent();
    WaitForNoPopup();
  }
}

TEST_F(QuestJourney, AChestThatIsPaidOnceTheMapWasOpenedAnewIsNotOfferedAgain) {
  StartAsRegular();
  FinishStages(1);
  OpenMap();
  Run(4);
  // The claim gets no answer at first, so the map is closed and opened again while it is still
  // pending.
  server.Misbehave("quest_challenges/collect_stage_reward", desk::Fault::Silence().Times(1));  // it is sent again
  Tap("PickupMilestone_stageIndex=1/state/ready/_claimButton");
  CloseMap();
  OpenMap();
  WaitFor("SlotMilestone_stageIndex=2/state/open");
  EXPECT_FALSE(game.Shows("PickupMilestone_stageIndex=1/state/ready"));
  CloseMap();
}

TEST_F(QuestJourney, ItsCoinsDoNotFlyOnOverTheCurtainAfterABreak) {
  StartAsRegular();
  FinishStages(1);
  OpenMap();
  Tap("PickupMilestone_stageIndex=1/state/ready/_claimButton");
  WaitFor("CoinAnim(Clone)");
  TakeBreak(601);
  // Looks shortly after the return and before the lobby is waited for, as coins left over from the
  // map would still be in flight then.
  Run(0.5);
  EXPECT_FALSE(World::Find("CoinAnim(Clone)"));
  WaitForLobby();
}

TEST_F(QuestJourney, TooSmallABetIsToldAndCountsNothing) {
  StartAsRegular();
  EnterFirstStage();
  Run(1);
  EXPECT_FALSE(game.Shows("_widgetLockedImage"));
  // Three steps down are too low for the quest, while one step back up is enough, so the limit
  // lies between the second and the third.
  for (int i = 0; i < 3; ++i) Tap("BetDecrease");
  WaitFor("_widgetLockedImage");
  Run(1);
  Look("raise_your_bet");
  // All stages are kept for comparison, so that progress in any mission would be noticed, not just
  // in the first.
  auto before = Player()["quest"]["stages"];
  Play("win");
  EXPECT_EQ(Player()["quest"]["stages"], before);
  Run(5);
  // The notice may sit in a group that fades together with the mission's words. If there is such a
  // group it must still be fully visible; if there is none, nothing can fade it.
  auto fading = World::Find("_widgetLockedImage")->GetInParents<FadeGroup>();
  EXPECT_TRUE(!fading || fading->Alpha() == 1) << "the mission's words go, and this stays";
  Look("still_too_small");
  Tap("BetIncrease");
  Run(1);
  EXPECT_FALSE(game.Shows("_widgetLockedImage"));
  Play("nothing");
  // With the bet high enough even a spin without a win changes the stages, which shows that the
  // comparison above was able to fail.
  EXPECT_NE(Player()["quest"]["stages"], before);
  Tap("closeButton");
  WaitUntilGone("_raiseYourBetLockLabel");
  Tap("BetDecrease");
  WaitFor("_raiseYourBetLockLabel");  // on the closed panel's button
  Run(1);
  Look("panel_closed");
}

TEST_F(QuestJourney, TheMachineThatIsOpenIsEnteredAnewForItsMissions) {
  // StartAsRegular is not used because the player starts inside the machine, and the market, whose
  // tutorial is left unmarked, is not opened.
  Preferences::SetInt(ConstPlayerPrefs::QUEST_CHALLENGES_TUTORIAL, 1);
  StartAt(1128, Veteran({"quests"}));
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_QUESTS);
  WaitForPopup(MainScreen);
  // The island leads to the machine that is already open. It has to be entered again, as it was
  // opened without the quest and shows no missions.
  TapUntil("SlotMilestone_stageIndex=0/SlotButton", [] { return PlayState::isInQuestSlot; });
  WaitFor("missions/_missionIcon");
  Run(2);
  EXPECT_TRUE(PlayState::isInQuestSlot);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(MainScreen));
}

TEST_F(QuestJourney, TheMapDoesNotFollowIntoAnotherMachine) {
  StartAsRegular();
  OpenMap();
  TapUntil("SlotMilestone_stageIndex=0/SlotButton", [] { return PlayState::isInQuestSlot; });
  WaitFor("missions/_missionIcon");
  VoraSceneManager::MoveToSlot("1101");
  // There may be no slot while the scenes change, so that is asked before its gameId is read.
  WaitUntil("the other machine", [] { return Slot::instance && Slot::instance->gameId == 1101; });
  // Gives the map time to come up, in case leaving the quest's machine still called for it.
  Run(5);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(MainScreen));
  EXPECT_FALSE(PlayState::isInQuestSlot);
}

TEST_F(QuestJourney, ItsMachineIsNoPlaceForAPetsMissions) {
  constexpr int LevelUp = 58;  // comes with a lesson
  // Prepared first, so that the pet's mission can be put into the record before the game starts.
  Prepare(Veteran({"quests", "pets"}));
  engine::Json mission =
      engine::Json::Object{{"id", LevelUp}, {"uniqueId", 2}, {"num", 1}, {"numLeft", 1}, {"enable", true}};
  Player()["petMissions"] =
      engine::Json::Object{{"ends", desk::Now() + desk::Hour}, {"tasks", engine::Json::List{mission}}};
  StartAsRegular();
  WaitFor("PetsFTUeMissionsSideButton");
  OpenMap();
  TapUntil("SlotMilestone_stageIndex=0/SlotButton", [] { return PlayState::isInQuestSlot; });
  WaitFor("missions/_missionIcon");
  Run(5);
  EXPECT_FALSE(game.Shows("PetsRoom_GameplayTutorial(Clone)"));
  // Once the quest's panel is closed, the pet's own button must still open its missions.
  Tap("QuestChallengesPanel(Clone)/closeButton");
  Tap("PetsFTUeMissionsSideButton/Button");
  Tap("_minimizeButton");
}

TEST_F(QuestJourney, PointsAreBoughtAndTraded) {
  StartAsRegular();
  OpenMap();
  Tap("_marketButton");
  // With no points yet, the offer leads to a notice of what is lacking instead of to a
  // confirmation.
  Tap("TradeOffer_1/_tradeButton");
  WaitFor("_currencyWidgetText");
  Run(1);
  Look("too_few_points");
  auto before = desk::Coins(Player());
  Tap("buy0/MarketBuyOffer(Clone)/_purchaseButton");
  Tap("collect", 30);
  // Buying points also brings coins: one and a half times what CoinsFor gives for 199.
  EXPECT_EQ(desk::Coins(Player()) - before, desk::CoinsFor(Player(), 199) / 100 * 150) << "as the store gives";
  WaitUntil("the points have come", [] { return Quest().GetQuestChallengesCurrentPoints() == 150; });
  ExpectServersBalance("with the coins that came, too");
  Run(1);
  // The points fly in the market, and the map beneath it must not keep a flight of its own.
  EXPECT_FALSE(World::Find("QuestChallengesMainScreen(Clone)")->GetInChildren<PointsFlight>(true));
  Tap("_tabButton");
  Tap("TradeOffer_2/_tradeButton");
  WaitForPopup("QUEST_CHALLENGES_MARKET_EXCHANGE_CONFIRMATION");
  Run(1);
  // The answer to the first trade cannot be read, though the server may have carried it out, so
  // the same trade is confirmed twice.
  server.Misbehave("quest_challenges/purchase", desk::Fault::Broken().Times(1));
  Provoke("Error parsing JSON");
  Provoke("TradeStoreItemCommand");
  Tap("_confirmButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("_confirmButton");
  WaitForText("TradeOffer_2/_limitationText", "1/3");
  // The offer costs 100: 150 less 100 leaves 50, and the limit stands at 1 of 3. A trade counted
  // twice would show up in both.
  WaitForText("stall/counter/_currentPointsText", "x50");
  EXPECT_FALSE(game.Shows("TradeOffer_6/_tradeButton")) << "from the second round on";
  Look("traded");
  Tap("stall/_closeButton");
  CloseMap();
}

TEST_F(QuestJourney, ALaterLoginsEventHasItsOwnCurrency) {
  std::string currency = "Shells";
  // The handler holds the string by reference, so changing it below changes the design that the
  // next login receives.
  Prepare(Veteran({"quests"})).OnDesign([&](engine::Json& design) {
    desk::At(design, "managerDesignUnity/QuestChallengesDesign/currencyName") = currency;
  });
  StartAsRegular();
  currency = "Pearls";
  TakeBreak(601);
  WaitForLobby();
  OpenMap();
  Tap("_marketButton");
  Tap("TradeOffer_1/_tradeButton");
  // The new name must reach the text, so nothing may keep the one from the first login.
  WaitForText("_currencyWidgetText", "You need more Pearls for that!");
  Tap("stall/_closeButton");
  CloseMap();
}

TEST_F(QuestJourney, AFailedAdvanceKeepsTheRoundAndCanBeTriedAgain) {
  StartAsRegular();
  // With six of the eight stages finished the next round is offered but not forced, hence a
  // confirmation that can be declined and a button on the map to come back to it.
  FinishStages(6);
  Provoke("advance_round");
  OpenMap();
  WaitForPopup("QUEST_CHALLENGES_NEXT_ROUND_CONFIRMATION");
  Run(1);
  Refused("_advanceRoundButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("_nextRoundButton");
  // The refused attempt must not have counted the round up on the map.
  EXPECT_EQ(game.Read("_currentRoundText"), "ROUND 1 / 3");
  Look("late_in_the_round");
  Tap("_advanceRoundButton");
  Run(1.2);
  Look("loader");
  EXPECT_EQ(game.Read("NextRoundLoader(Clone)/number"), "2");
  Run(5);
  EXPECT_EQ(game.Read("_currentRoundText"), "ROUND 2 / 3");
  CloseMap();

  // The new round has brought stages of its own, so they have to be finished again. With all eight
  // done, the message is that of a completed round.
  FinishStages(8);
  OpenMap();
  WaitForPopup("QUEST_CHALLENGES_ROUND_COMPLETED");
  Run(1);
  Tap("_advanceRoundButton");
  Run(6);
  CloseMap();
  FinishStages(8);
  OpenMap();
  // This was the third round, so the same state now leads to the end of the event instead of to
  // another round.
  WaitForPopup("QUEST_CHALLENGES_EVENT_COMPLETED");
  Run(1);
  Tap("_openMarketButton");
  Tap("stall/_closeButton");
  CloseMap();
}

TEST_F(QuestJourney, TheEndOfARoundIsToldOnceThePointsOfItsChestHaveArrived) {
  StartAsRegular();
  // Three ways a chest can end something: chest 5 opens the choice to advance, chest 7 completes
  // the round, and chest 7 in the last round completes the quest.
  for (auto [round, chest, popup] : {std::tuple{0, 5, "QUEST_CHALLENGES_NEXT_ROUND_CONFIRMATION"},
                                     {0, 7, "QUEST_CHALLENGES_ROUND_COMPLETED"},
                                     {2, 7, "QUEST_CHALLENGES_EVENT_COMPLETED"}}) {
    desk::At(Player()["quest"], "round") = round;
    // FinishStages does not clear flags, and the third pass uses chest 7 again, which the second
    // has already claimed.
    desk::At(Stage(chest), "isCollected") = false;
    FinishStages(chest);
    OpenMap();
    Tap(Format("PickupMilestone_stageIndex={0}/state/ready/_claimButton", chest));
    // One is left out of account, both here and in the loop below, so more than one means that
    // points are on their way.
    WaitUntil("its points", [] { return World::FindAll<PointsFlight>().size() > 1; });
    // Looks every 0.1 while the points fly; the map must be the single popup at each of these
    // moments, and the message may come only after that.
    for (; World::FindAll<PointsFlight>().size() > 1; Run(0.1))
      EXPECT_THAT(NamesOfPopups(), testing::ElementsAre(MainScreen));
    WaitForPopup(popup);
    PopupManager::removeAllPopupAndCloseCurrent();
    WaitForNoPopup();
  }
}

TEST_F(QuestJourney, ARoundThatBeginsWithALostAnswerIsShown) {
  StartAsRegular();
  FinishStages(8);
  OpenMap();
  // The server can begin the round although its answer is unreadable, so the map has to learn of
  // it in another way.
  server.Misbehave("quest_challenges/advance_round", desk::Fault::Broken().Times(1));
  Provoke("Error parsing JSON");
  Provoke("advance_round");
  Tap("_advanceRoundButton");
  WaitForText("_currentRoundText", "ROUND 2 / 3");
  Run(6);
  // The message belongs to the round before and must not come back over the new one.
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("QUEST_CHALLENGES_ROUND_COMPLETED"));
  CloseMap();
}

TEST_F(QuestJourney, ARoundThatBeginsOnceTheMapWasOpenedAnewIsShownThere) {
  StartAsRegular();
  FinishStages(8);
  OpenMap();
  // The map is closed and opened again before the answer comes, so the new map has to show a round
  // that the old one asked for.
  server.Misbehave("quest_challenges/advance_round", desk::Fault::Silence().Times(1));  // it is sent again
  Tap("_advanceRoundButton");
  CloseMap();
  OpenMap();
  WaitForText("_currentRoundText", "ROUND 2 / 3");
  Run(6);
  // Stage 0 was machine 1128 in the first round, so finding 1127 shows that the islands were
  // rebuilt and not just the text changed.
  EXPECT_TRUE(World::Find("SlotMilestone_stageIndex=0")->FindDeep("1127")) << "its first machine";
  if (PopupManager::IsPopupDisplaying("QUEST_CHALLENGES_ROUND_COMPLETED")) Tap("_advanceRoundButton");
  CloseMap();
}

TEST_F(QuestJourney, AChangeShowsThoughTheRoundWasAskedForWhileItWasOnItsWay) {
  StartAsRegular();
  FinishStages(6);
  desk::At(Player()["quest"], "points") = 900;
  // Lets a change and a fetch of the map cross: the first sending stays unanswered, and after 2.5
  // the map is requested while the change is still pending. Neither answer may hide the outcome of
  // the other.
  auto askMeanwhile = [this](const std::string& change, const std::string& button) {
    server.Misbehave("quest_challenges/" + change, desk::Fault::Silence().Times(1));  // it is sent again
    Tap(button);
    Run(2.5);
    Quest().RequestQuestChallengesLobbyData();
  };
  OpenMap();
  WaitForPopup("QUEST_CHALLENGES_NEXT_ROUND_CONFIRMATION");
  askMeanwhile("advance_round", "_advanceRoundButton");
  WaitForText("_currentRoundText", "ROUND 2 / 3");
  Tap("_marketButton");
  Tap("TradeOffer_2/_tradeButton");
  askMeanwhile("purchase", "_confirmButton");
  WaitForText("TradeOffer_2/_limitationText", "1/3");
  // 900 points less the 100 of this offer. It also shows that advancing the round has cost none.
  WaitForText("stall/counter/_currentPointsText", "x800");
  Tap("stall/_closeButton");
  CloseMap();
}

TEST_F(QuestJourney, AMarketThatSellsNoPointsStillTrades) {
  Provoke("Error setting Buy offers!");
  Provoke("Create milestone objects");
  StartAsRegular();
  desk::At(Player()["quest"], "points") = 70;
  // Replaces the server's answer by one with a single trade offer: no points for sale, no stages,
  // and a null among the prizes. The 70 points cover the 60 of the offer, so the trade can go
  // ahead.
  casino->On("quest_challenges/get_lobby", [](const desk::Request&, desk::Player&) {
    engine::Json offer =
        engine::Json::Object{{"id", 1},
                             {"pointsReward", 60},
                             {"availablePrizes", engine::Json::List{engine::Json(), desk::CoinsPrize(500)}}};
    return engine::Json::Object{{"pointsReward", 70}, {"store", engine::Json::List{offer}}};
  });
  OpenMap();
  Tap("_marketButton");
  Tap("TradeOffer_1/_tradeButton");
  WaitForPopup("QUEST_CHALLENGES_MARKET_EXCHANGE_CONFIRMATION");
  Tap("_confirmButton");
  // The replaced answer keeps saying 70, so the server's own record is watched instead of the
  // text.
  WaitUntil("the points have gone", [this] { return Points() < 70; });
  Tap("stall/_closeButton");
  CloseMap();
}

TEST_F(QuestJourney, ItsEndInOneOfItsMachinesLeadsHomeAfterTheFreeSpinsAndTheMarket) {
  StartAsRegular();
  // The break takes 601 of these 660 seconds, which leaves about 59 to enter the machine and win
  // the free spins.
  desk::At(Player()["quest"], "ends") = desk::Now() + 660 * desk::Second;
  TakeBreak(601);  // the next login tells of it
  WaitForLobby();
  OpenMap();
  TapUntil("SlotMilestone_stageIndex=0/SlotButton", [] { return PlayState::isInQuestSlot; });
  WaitFor("missions/_missionIcon");
  machine = 1128;
  Spin("free spins");
  WaitForPopup("FREE_SPINS");
  // Waits with the free spins still unplayed, so that the quest ends in the middle of them. The
  // limit of 70 covers what is left of the 59 seconds.
  WaitForText("_timerText", "TIMER ENDED", 70);
  PlayUntil("word of it", [] { return PopupManager::IsPopupDisplaying("QUEST_CHALLENGES_EVENT_ENDED"); });
  Tap("_openMarketButton");
  Tap("stall/_closeButton");
  PlayUntil("the lobby", &ShownScene::IsLobby);
  // The lobby must not come before the last free spin is played.
  EXPECT_EQ(Seat()["left"].Int(), 0);
  WaitForNoPopup();
  EXPECT_FALSE(PlayState::isInQuestSlot);
  // The button stays after the end, since the market is still open.
  WaitFor("QuestChallengesLobbySideButton");
}

TEST_F(QuestJourney, ItsEndClosesTheMapAndIsTold) {
  StartAsRegular();
  // After the break about 39 seconds are left, enough to open the map and within the 60 waited for
  // the message.
  desk::At(Player()["quest"], "ends") = desk::Now() + 640 * desk::Second;
  TakeBreak(601);
  WaitForLobby();
  OpenMap();
  WaitForPopup("QUEST_CHALLENGES_EVENT_ENDED", 60);
  Run(1);
  Tap("board/_closeButton");
  WaitForNoPopup();
}

TEST_F(QuestJourney, AtItsEndNothingAsksForTheNextRoundAnyMore) {
  StartAsRegular();
  FinishStages(6);
  // About 29 seconds remain after the break, so the offer of the next round is already up when the
  // quest ends.
  desk::At(Player()["quest"], "ends") = desk::Now() + 630 * desk::Second;
  TakeBreak(601);
  WaitForLobby();
  OpenMap();
  WaitForPopup("QUEST_CHALLENGES_NEXT_ROUND_CONFIRMATION");
  WaitForPopup("QUEST_CHALLENGES_EVENT_ENDED", 60);
  Run(1);
  Tap("QuestChallenges_EventEndedPopup(Clone)/board/_closeButton");
  // One tap closes the message, so the offer of the next round must have gone by itself, and it
  // must not return.
  WaitForNoPopup();
}

TEST_F(QuestJourney, AtItsEndOnlyTheMarketIsLeft) {
  Prepare(Veteran({"quests"}));
  // The whole quest is replaced by one without stages. Nothing but its end, the points and the
  // round remain to work with.
  Player()["quest"] = engine::Json::Object{{"ends", desk::Now() + 40 * desk::Second}, {"points", 70}, {"round", 0}};
  StartAsRegular();
  WaitForPopup("QUEST_CHALLENGES_EVENT_ENDED", 60);
  Run(1);
  Tap("_openMarketButton");
  Tap("stall/_closeButton");
  WaitForNoPopup();
  EXPECT_EQ(game.Read("QuestChallengesLobbySideButton/SideButtonTimer(Clone)/TimerTextTMP"), "ENDED");
  TakeBreak(601);
  WaitForLobby();
  Run(3);
  WaitForNoPopup();  // it is told once
}

TEST_F(QuestJourney, PointsThatArePaidForAsTheMarketClosesAreThereInTheNext) {
  StartAsRegular();
  OpenMap();
  Tap("_marketButton");
  Tap("_tabButton");
  Tap("buy0/MarketBuyOffer(Clone)/_purchaseButton");
  WaitFor("DeskStore(Clone)");
  // The market outlives the quest by a day, so two days back closes both while the payment is
  // still open.
  desk::At(Player()["quest"], "ends") = desk::Now() - 2 * desk::Day;
  Tap("collect", 30);
  Run(3);
  TakeBreak(601);
  WaitForLobby();
  OpenMap();
  // The login has begun a new quest, and the points paid for in the old one must be found there.
  EXPECT_EQ(Quest().GetQuestChallengesCurrentPoints(), 150);
  CloseMap();
}

TEST_F(QuestJourney, AChestThatWasReachedInTimeComesByLetterAfterItsEnd) {
  StartAsRegular();
  // Chest 3 is unlocked but not collected: earned in time, though not yet claimed when the quest
  // ends.
  FinishStages(3);
  OpenMap();  // so its package is there, and the news of its end are faster than the letter
  CloseMap();
  desk::At(Player()["quest"], "ends") = desk::Now();
  auto before = desk::Coins(Player());
  TakeBreak(601);
  WaitForPopup("QUEST_CHALLENGES_EVENT_ENDED");
  Run(1);
  Tap("board/_closeButton");
  WaitForPopup("NEW_INBOX", 60);
  WaitForPushes();  // each prize has a letter of its own, which opens the inbox
  WaitForText("_titleText", "The quest is over");
  Tap("_readButton");
  WaitUntil("the chest", [&] { return desk::Coins(Player()) > before; });
  // The letter pays the chest itself, so it must also be marked as collected.
  EXPECT_TRUE(Stage(3)["isCollected"].Bool());
  Tap("panel/close");
  WaitForNoPopup();
}

TEST_F(QuestJourney, WhatIsBeingExchangedClosesWithTheMarket) {
  StartAsRegular();
  desk::At(Player()["quest"], "points") = 900;
  // The market closes a day after the quest ends, here 630 seconds from now, so about 29 are left
  // after the break.
  desk::At(Player()["quest"], "ends") = desk::Now() - desk::Day + 630 * desk::Second;
  TakeBreak(601);
  WaitForPopup("QUEST_CHALLENGES_EVENT_ENDED");  // told to who was away, too
  Run(1);
  Tap("_openMarketButton");
  WaitForPopup("QUEST_CHALLENGES_MARKET");
  Tap("TradeOffer_2/_tradeButton");
  WaitForPopup("QUEST_CHALLENGES_MARKET_EXCHANGE_CONFIRMATION");
  EXPECT_TRUE(World::Find("QuestChallengesLobbySideButton"));
  // A single answer has to clear both the confirmation and the market beneath it, as no popup may
  // be left afterwards.
  Tap("TimeIsUpPopup(Clone)/panel/answer", 60);
  WaitForNoPopup();
  // While the market was open the button had to stay; with the market closed it has to disappear.
  WaitUntil("its button, which leads nowhere any more, to go",
            [] { return !World::Find("QuestChallengesLobbySideButton"); });
}

}  // namespace
