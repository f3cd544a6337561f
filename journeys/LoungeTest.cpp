// The lounge: items and rooms, the scene with its challenges and bonus, and the prizes of the infinite challenges.
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Gifts.h"
#include "desk/game/Prizes.h"
#include "desk/game/slots/Levels.h"
#include "engine/content/Template.h"
#include "engine/platform/Preferences.h"
#include "features/infinite/InfiniteChallengesListener.h"
#include "features/lounge/LoungeDataManager.h"
#include "features/lounge/LoungeListener.h"
#include "features/lounge/popups/CollectItemPopup.h"
#include "features/lounge/rooms/LoungeCollectionRoomPopup.h"
#include "features/lounge/scene/LoungeExtraChallenges.h"
#include "features/lounge/scene/LoungeProgressBar.h"
#include "journeys/KeptWords.h"
#include "journeys/PromisedPrize.h"
#include "journeys/machines/MachineJourney.h"
#include "network/HttpProvider.h"
#include "network/Neighbours.h"
#include "player/balance/header.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "records/lounge/LoungeRecords.h"
#include "records/slots/GameDataRecords.h"
#include "services/GameUtils.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace {

// Plays through a themed event on a running game and a test server: collecting items that fill
// rooms, a scene with challenges and a timed bonus, and the prizes of a second challenge bar. A
// test sets the stage by writing to the server's record through State, lets one spin or tap bring
// the change about, then reads the screen and often compares the shown balance with the server's.
// Items are kept as one running count, six to a room and five rooms, so 5, 11 and 29 are each one
// short of a finished room. Explanations for newcomers appear unless KnowsItAll has run, which the
// tests call before the start.
class LoungeJourney : public MachineJourney {
 protected:
  // Returns a reference into the player's record, so the same call serves for assigning before a
  // spin and for checking afterwards. The client does not learn of a write by itself; it sees it
  // with the next answer that carries it.
  engine::Json& State(const char* member) { return desk::At(Player()["lounge"], member); }

  // Marks the three introductions as seen. Without it the rooms open under an explanation that
  // takes a tap on BackButton first, as in SeeRooms, and the scene begins with its three steps.
  static void KnowsItAll() {
    for (auto* key : {ConstPlayerPrefs::LOUNGE_TUTORIAL, ConstPlayerPrefs::PUZZLES_INFO_FIRST_TIME,
                      ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL})
      Preferences::SetInt(key, 1);
  }

  // Uses game.Tap because its exception is the sign that the button is out of reach; each miss
  // moves the strip on by one arrow. The first hit returns at once. After twelve misses it ends
  // quietly, so the wait that follows in the caller is what reports the failure.
  void TapSideButton() {
    for (int step = 0; step < 12; ++step) {
      try {
        return game.Tap("LoungeSideButton/Button");
      } catch (const std::runtime_error&) {  // it is further down the strip
        Tap("ArrowButton");
        Run(0.6);
      }
    }
  }

  // The first tap fetches the packages.
  void OpenBySideButton() {
    WaitFor("LoungeSideButton");
    Run(2);
    TapSideButton();
    // The second tap must not come before the packages are there, since it is the one that opens
    // something. What opens is left to the caller: usually the rooms, but the infinite challenges
    // when those are running.
    WaitUntil("the lounge's packages", &LoungeListener::CheckIfDownloadedLoungeBundles);
    Run(2);
    TapSideButton();
  }

  // Besides dismissing the first explanation, this leaves the packages loaded, which the item
  // pop-ups depend on. Tests that want an item to be announced call it before they enter a
  // machine. It doesn't suit a player for whom KnowsItAll has run, as it expects the explanation's
  // BackButton.
  void SeeRooms() {
    OpenBySideButton();
    WaitForPopup("LOUNGE");
    Run(1.5);
    Tap("BackButton");
    Tap("CloseButton");
    WaitForNoPopup();
  }

  // The huge stake makes the next spin yield an item even though it wins nothing. Set "items"
  // before calling: the count decides which item comes, so 8 leads to the ninth, the third of room
  // 2. The packages must be loaded, or the button that is awaited never appears.
  void FindItem() {
    State("staked") = 1'000'000'000'000'000;
    Spin("nothing");
    WaitFor("GoToCollectionButton");
    Run(1.2);
  }

  void WaitForScene() {
    WaitFor("loungeLogoButton");
    Run(1.5);
  }

  // Gives one letter per item, the first of its state, in the order the children are found. A room
  // of six with two items placed and one just added reads "CCULLL". The room must exist and no
  // state may be empty, as neither is checked.
  static std::string LooksOf(const std::string& room) {
    std::string looks;
    for (auto& item : World::Find(room)->GetAllInChildren<CollectableItem>()) looks += item->State().front();
    return looks;
  }
};

// The first 1,000 points cover about 6,250 units, over 6 for each point, while the last 24,249
// cover about 12,500, roughly half a unit each. The neighbours 1000 and 1001, and 25750 and 25751,
// catch a slip where the pace changes. Values below zero and above 50,000 are held at the ends of
// the bar.
TEST(LoungeProgressBarTest, TheFirstPointsGoFurthest) {
  for (auto [points, position] : {std::pair{-5, 0.0},
                                  {1000, 6249.75},
                                  {1001, 6251.245},
                                  {3500, 9362.6875},
                                  {25750, 37496.094},
                                  {25751, 37500.734},
                                  {50000, 49999.916},
                                  {60000, 50000}})
    EXPECT_NEAR(LoungeProgressBar::GetProgressPositionByPoints(points), position, 0.01) << points;
}

TEST_F(LoungeJourney, AnItemIsFoundAndPutInItsRoomAndTheLastRoomPaysAndBeginsRoundTwo) {
  Start(Veteran({"lounge"}));
  SeeRooms();

  EnterMachine(machine = 1101);
  // Eight items are a full first room and two of the second, hence "CCCCCC CCLLLL" below until the
  // ninth is put in place.
  State("items") = 8;
  FindItem();
  EXPECT_EQ(game.Read("FromDescriptionText"), "- From Spins -");
  Tap("GoToCollectionButton");
  WaitFor("room2");
  // Read as soon as the room appears, before the new item has changed its look. Two seconds later
  // the third letter has turned from L to U, so the wait between the two checks matters.
  EXPECT_EQ(LooksOf("room1") + " " + LooksOf("room2"), "CCCCCC CCLLLL");
  Run(2);
  Look("room");
  EXPECT_EQ(LooksOf("room2"), "CCULLL");
  Tap("room2/3");
  EXPECT_EQ(game.Read("LevelText") + " " + game.Read("ItemsText"), "2/5 3/6");
  Tap("slider/nextBtn");
  Run(1);
  EXPECT_EQ(game.Read("CompletionPrize"), "Unlock to reveal");
  // The button has just led on to room 3. Dragging to the right, over two thirds of the screen's
  // height in one second, has to lead back to room 2, so the text returns to "2/5".
  Vec2 room = game.ScreenPlaceOf(*World::Find("room3"));
  Vec2 half{Screen::Size().y / 3, 0};
  game.Drag(room - half, room + half, 1);
  EXPECT_EQ(game.Read("LevelText"), "2/5") << "a slow drag leads to the room, too";
  Tap("CloseButton");
  WaitForNoPopup();

  // The thirtieth item completes the fifth room. Closing its pop-up instead of going to the
  // collection must still bring the room's prize, the look at all rooms and the promise of round
  // two, in this order.
  State("items") = 29;
  FindItem();
  Tap("CloseButton");
  WaitFor("Description");
  EXPECT_EQ(game.Read("Description"), "PARIS looks wonderful");
  Run(1.5);
  Tap("CloseButton");
  WaitFor("again");
  Run(1.5);
  Look("all_rooms");
  Tap("CloseButton");
  WaitFor("promise");
  Run(1.5);
  EXPECT_TRUE(IsHeard("royal_trumpet")) << "the pop-up before it has its own";
  Look("round_two");
  Tap("CloseButton");
  WaitForNoPopup();
  EXPECT_TRUE(LoungeListener::Instance->IsRoundTwoActiveForItemsCollections());
  EXPECT_TRUE(LoungeListener::IsRoundTwoActiveForInfiniteChallenges());
}

TEST_F(LoungeJourney, TheSceneIsExplainedItsMachineCompletesAChallengeAndTheWayLeadsBack) {
  StartAt(1101, Veteran({"lounge"}));
  Run(2);
  Look("machine");
  Tap("LoungeButton/btn");
  WaitForScene();
  // The steps come one after another, and each waits for its own "next" before the following one
  // appears. KnowsItAll is left out here so that they are shown at all.
  for (std::string step : {"roomsStep", "machinesStep", "challengesStep"}) {
    WaitFor(step);
    Run(1);
    Look(step);
    Tap(step + "/note/next");
  }
  Run(1);
  Look("lounge");
  EXPECT_EQ(header::instance->GetCurrentLayerName(), "Lounge");
  Tap("informationButton");
  Run(1.5);
  Tap("animator/CloseButton");
  Tap("door1/button");
  game.Tap("door1/button");  // opens no second one
  WaitForPopup("LOUNGE_EXTRACHALLENGES");
  Tap("BackButton");
  Tap("CloseButton");
  WaitForNoPopup();

  // With one move left in both challenges, a single win completes the two together, which gives
  // the "2/12" further down.
  for (int task : {0, 1}) desk::At(State("tasks").MakeList()[task], "numLeft") = 1;
  TapUntil("window/SlotsContainer/1121/SlotButton",
           [] { return Slot::instance && Slot::instance->Settings && IsAtRest(); });
  Run(2);
  // The machine was entered from the scene and not through EnterMachine, so the journey has to be
  // told which one it is playing before Play.
  machine = 1121;
  Play("win");
  Tap("_backButton");
  WaitFor("extraChallenges");
  Run(3.5);
  Look("completed");
  EXPECT_EQ(game.Read("TasksText"), "2/12");
  EXPECT_EQ(game.Read("ProgressText"), "1,500 / 50,000 pts.");
  Run(3);
  // The finished challenges have made way by now, and a new one stands in the first place.
  EXPECT_EQ(game.Read("ChallengeText"), "Hit 1 big win");
  Tap("extraChallenges/CloseButton");
  Tap("BigPrizeButton");
  Run(1.5);
  Look("big_prize");
  Tap("door1/button");
  game.Tap("_backButton");  // before the room has opened
  WaitUntil("the lobby", &ShownScene::IsLobby);
  Run(2);
  // The room that was asked for just before leaving must not turn up in the lobby, and the header
  // must be back on its usual layer.
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
  EXPECT_EQ(header::instance->GetCurrentLayerName(), "UI");
  EnterMachine(1101);
  LeaveMachine();
}

TEST_F(LoungeJourney, TheFirstChallengesOfTheSecondRoundTakeThePlaceOfTheLast) {
  KnowsItAll();
  StartAt(1101, Veteran({"lounge"}));
  // Sets up the very end of a round: all twelve challenges given, eleven paid, and only the
  // twelfth left in the list, complete but not yet shown.
  State("tasks").MakeList().resize(1);
  desk::At(State("tasks").MakeList().front(), "isComplete") = true;
  for (auto [count, value] : {std::pair{"tasksGiven", 12}, {"tasksDone", 11}, {"points", 49'400}}) State(count) = value;
  Tap("LoungeButton/btn");
  WaitFor("extraChallenges");
  Run(3.5);
  Look("last");
  // The two texts are joined without a space: "12/12" followed by "50,000 / 50,000 pts." The full
  // bar has to be seen before the new round sets it back to nothing.
  EXPECT_EQ(game.Read("TasksText") + game.Read("ProgressText"), "12/1250,000 / 50,000 pts.");
  Run(4);
  Look("second_round");
  EXPECT_FALSE(game.Shows("CompletionHeadlineImage"));
  EXPECT_EQ(game.Read("ChallengeText"), "Spin 15 times");
  EXPECT_EQ(State("tasks").Size(), 3u) << "they count from now on";
  EXPECT_EQ(World::Find("extraChallenges")->GetAllInChildren<ChallengeTask>().size(), 3u);
  WaitForText("TasksText", "0/12");
  WaitForText("ProgressText", "0 / 50,000 pts.");
}

TEST_F(LoungeJourney, ChallengesThatWereDoneWithoutALookArePaidTogether) {
  KnowsItAll();
  StartAt(1121, Veteran({"lounge"}));
  machine = 1121;
  // Two rounds of finished challenges pile up while the scene stays closed. Only open ones are
  // given a last move, because the list also keeps those already done. It grows past six, yet the
  // pop-up has to show just three.
  for (int round = 0; round < 2; ++round) {
    for (desk::Json& task : State("tasks").MakeList())
      if (!task["isComplete"].Bool()) desk::At(task, "numLeft") = 1;
    Play("win");
  }
  EXPECT_GT(State("tasks").Size(), 6u);
  Tap("LoungeButton/btn");
  WaitFor("extraChallenges");
  Run(3.5);
  Look("done");
  EXPECT_EQ(World::Find("extraChallenges")->GetAllInChildren<ChallengeTask>().size(), 3u);
  Run(5);
  Look("next");
  ExpectServersBalance();
}

TEST_F(LoungeJourney, ItsMachinesCountForWhoComesFromTheLobbyToo) {
  StartAt(1121, Veteran({"lounge"}));
  // Looks the list up anew on each call, so the second reading gives the count after the spin and
  // not an old copy.
  auto spinsLeft = [this] { return State("tasks").MakeList().front()["numLeft"].Int(); };
  auto before = spinsLeft();
  Spin("nothing");
  EXPECT_EQ(spinsLeft(), before - 1);
}

TEST_F(LoungeJourney, TheSceneIsExplainedAfterAPrizeThatHasComeBefore) {
  StartAt(1101, Veteran({"lounge"}));
  Run(2);
  Tap("LoungeButton/btn");
  // The prize has to arrive while the loading screen is up, so that it is waiting when the scene
  // opens. Its pop-up then goes first, and the explanation starts after it is closed.
  WaitUntil("the way there", [] { return VoraSceneManager::Instance->IsLoadingScreenActive(); });
  std::string prize = desk::PromisePrize(Player(), 500);
  // The id returned by PromisePrize goes along as "uniqID", which ties the message to the prize
  // promised on the server.
  casino->Push("send_tournament_score", engine::Json::Object{{"rank", 3}, {"prize", 500}, {"uniqID", prize}});
  WaitForScene();
  Tap("_amazingButton");
  WaitFor("roomsStep");
  Tap("skipButton");
}

// A challenge finished elsewhere opens its pop-up on arrival, though this phone has never shown
// the explanation. The explanation must hold back for as long as that pop-up is open, even for
// nine seconds.
TEST_F(LoungeJourney, OnANewPhoneTheSceneIsExplainedAfterTheChallengesOfTheOldOne) {
  StartAt(1101, Veteran({"lounge"}));
  desk::At(State("tasks").MakeList().front(), "isComplete") = true;
  Tap("LoungeButton/btn");
  WaitFor("extraChallenges");
  Run(9);
  EXPECT_FALSE(game.Shows("roomsStep"));
  Tap("extraChallenges/CloseButton");
  Tap("roomsStep/note/next");
  game.Tap("skipButton");
  Run(0.6);
  EXPECT_FALSE(game.Shows("machinesStep")) << "who skips has seen enough";
}

TEST_F(LoungeJourney, TheRoomBonusSurvivesARefusalAndAnUnseenRewardIsPaidOnLeaving) {
  KnowsItAll();
  StartAt(1101, Veteran({"lounge"}));
  desk::At(State("tasks").MakeList().front(), "isComplete") = true;
  Tap("LoungeButton/btn");
  WaitFor("extraChallenges");
  // Leaves as soon as the pop-up appears, before the reward has been played out. The balance in
  // the lobby must contain it all the same.
  Tap("_backButton");
  WaitUntil("the lobby", &ShownScene::IsLobby);
  Run(4);
  ExpectServersBalance();

  EnterMachine(1101);
  Tap("LoungeButton/btn");
  WaitForScene();
  Provoke("collect_extra_challenges_room_bonus");
  // Moves the bonus an hour ahead on the server only. The client still offers the button, so the
  // tap is refused and the network pop-up comes; setting the time to 0 below makes the bonus due
  // again.
  Player()["loungeBonusAt"] = desk::Now() + desk::Hour;
  Tap("CollectButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Player()["loungeBonusAt"] = 0;
  Player()["level"] = 200;  // with higher bets
  // The sum is taken from what the client was told, before the second tap. The level was raised
  // just above, so a bonus worked out anew from the higher bets would differ from the promised
  // one.
  auto before = desk::Coins(Player()), promised = GameState::user->roomLoungeData->roomBonus->TotalWin;
  Tap("CollectButton");
  WaitUntil("the bonus is collected", [this] { return !game.Shows("CollectButton"); });
  EXPECT_EQ(desk::Coins(Player()), before + promised);
}

TEST_F(LoungeJourney, NearTheEndAnOpenChallengeStaysBesideTwoThatAreDone) {
  KnowsItAll();
  StartAt(1101, Veteran({"lounge"}));
  // The counters fit together: eight done and the three in the list make eleven given. Two of
  // those three are complete, but only the twelfth remains to be handed out, so one place gets no
  // successor.
  State("tasksGiven") = 11;  // one is left for their places
  State("tasksDone") = 8;
  for (int task : {0, 1}) desk::At(State("tasks").MakeList()[task], "isComplete") = true;
  Tap("LoungeButton/btn");
  WaitFor("extraChallenges");
  Run(9);
  Look("one is open");
  EXPECT_EQ(World::Find("extraChallenges")->GetAllInChildren<ChallengeTask>().size(), 3u);
}

TEST_F(LoungeJourney, ARoomsPrizeIsShownOnceThoughNoPopupTellsOfIt) {
  StartAt(1101, Veteran({"lounge"}));
  ASSERT_FALSE(LoungeListener::CheckIfDownloadedLoungeBundles());
  // Each count is one short of a full room, the first and the second. As the packages are not
  // loaded, no pop-up can announce the prize, and the balance alone has to show it.
  for (int items : {5, 11}) {
    State("items") = items;
    State("staked") = 1'000'000'000'000'000;
    Spin("win");
    // The second time, another spin comes before the check. It must neither lose the prize nor
    // count it twice, and it brings no further item: the count stays at 12.
    if (items == 11) {
      WaitUntil("the next spin", &IsAtRest);
      Spin("nothing");
    }
    PlayToTheEnd();
    Run(4);
    EXPECT_EQ(State("items").Int(), items + 1);
    ExpectServersBalance();
  }
}

TEST_F(LoungeJourney, ARoomsPrizeIsShownThoughAnotherScreenClearsItsPopupAway) {
  Start(Veteran({"lounge"}));
  SeeRooms();
  EnterMachine(machine = 1101);
  State("items") = 5;
  FindItem();
  // Throws the item's pop-up away before anyone has answered it, so the prize of the completed
  // room has to reach the shown balance without it.
  PopupManager::removeAllPopupAndCloseCurrent();
  Run(1);
  ExpectServersBalance();
}

TEST_F(LoungeJourney, ARoomsPrizeThatWaitsWithItsPopupIsNotTakenForLostCoins) {
  Start(Veteran({"lounge"}));
  SeeRooms();
  EnterMachine(machine = 1101);
  State("items") = 5;
  State("staked") = 1'000'000'000'000'000;
  // While this flag is set, the item's pop-up is held back. It is shared by the whole game, so it
  // is cleared below to let the pop-up come.
  PlayState::isInSurvivorSlot = true;
  Spin("nothing");
  Run(10);
  // For as long as the news waits, the screen must stay behind the server. Evening out the
  // difference early would give the prize away before its pop-up.
  EXPECT_NE(ShownBalance(), desk::Balance(Player()).ToText());
  PlayState::isInSurvivorSlot = false;
  WaitFor("GoToCollectionButton");
  Run(1.2);
  Tap("CloseButton");
  WaitFor("Description");
  Run(1.5);
  Tap("CloseButton");
  WaitForNoPopup();
  ExpectServersBalance();
}

TEST_F(LoungeJourney, TheLastRoomsPrizeAndTheNextRoundAreToldAfterALongBreak) {
  Start(Veteran({"lounge"}));
  SeeRooms();
  EnterMachine(machine = 1101);
  State("items") = 29;
  State("staked") = 1'000'000'000'000'000;
  // Holds the news back until the break, so the last room's prize and the promise of the next
  // round are both still untold when the player returns. Only these two are awaited afterwards,
  // not the look at all rooms from the first test.
  PlayState::isInSurvivorSlot = true;
  Spin("nothing");
  Run(5);
  TakeBreak(601);
  for (std::string words : {"Description", "promise"}) {
    WaitFor(words);
    Run(1.5);
    Tap("CloseButton");
  }
  WaitForNoPopup();
  ExpectServersBalance();
}

TEST_F(LoungeJourney, ARoomsPrizeIsNamedThoughALongBreakHasOvertakenItsNews) {
  mayLosePushes = true;
  Start(Veteran({"lounge"}));
  SeeRooms();
  EnterMachine(machine = 1101);
  State("items") = 11;
  State("staked") = 1'000'000'000'000'000;
  // Taken before the spin, so that the amount counts whenever it is shown from here on, whether
  // before or after the break.
  const double since = Clock::Steady();
  Spin("nothing");
  EXPECT_EQ(State("items").Int(), 12);
  TakeBreak(601);
  WaitForLobby();
  // Twelve items complete the second room, whose prize is twice the gift for a room at the
  // player's usual bet. The message may be lost, so it is the amount on a screen that proves the
  // prize was told.
  WaitUntil("its prize", [&] {
    return HaveScreensNamed(2. * desk::gifts::LoungeRoom * desk::UsualBet(desk::LevelOf(Player())), since);
  });
}

TEST_F(LoungeJourney, WhatWasFoundInOneRoomMeanwhileIsPutThereTogether) {
  Start(Veteran({"lounge"}));
  SeeRooms();
  EnterMachine(machine = 1101);
  // Holds back the pop-ups so that two finds gather. Once the flag is cleared they are shown as
  // one series: "Next" on the first, "Let's decorate!" on the last, and both appear in room 1
  // together as "UULLLL".
  PlayState::isInSurvivorSlot = true;
  for (int items : {1, 2}) {
    State("staked") = 1'000'000'000'000'000;
    Spin("nothing");
    WaitUntil("the next spin", &IsAtRest);
    Run(2);
    EXPECT_EQ(State("items").Int(), items);
  }
  PlayState::isInSurvivorSlot = false;
  WaitFor("GoToCollectionButton");
  Run(1.2);
  EXPECT_EQ(game.Read("GoToCollectionButton/label"), "Next");
  Tap("GoToCollectionButton");
  EXPECT_EQ(game.Read("GoToCollectionButton/label"), "Let's decorate!");
  Tap("GoToCollectionButton");
  WaitFor("room1");
  Run(3);
  EXPECT_EQ(LooksOf("room1"), "UULLLL");
  Tap("CloseButton");
  WaitForNoPopup();
}

TEST_F(LoungeJourney, ARewardComesOnTopOfABonusButNotOfABalanceThatHasItAlready) {
  KnowsItAll();
  StartAt(1101, Veteran({"lounge"}));
  // The same reward meets two changes of the balance. In the first pass the bonus is collected
  // while the reward is being shown, so both must add up. In the second the server sends a prize
  // along with a balance that already holds the reward, which must not be added again.
  for (bool isBalanceTold : {false, true}) {
    desk::At(State("tasks").MakeList().front(), "isComplete") = true;
    Tap("LoungeButton/btn");
    WaitFor("extraChallenges");
    if (isBalanceTold)
      desk::SendPrizes(*casino, {desk::CoinsPrize(5000)}, "test");
    else
      World::Find("CollectButton")->Get<Button>()->OnPress();
    Run(6);
    ExpectServersBalance(isBalanceTold ? "told" : "not told");
    Tap("_backButton");
    WaitUntil("the lobby", &ShownScene::IsLobby);
    EnterMachine(1101);
  }
}

TEST_F(LoungeJourney, ARewardThatIsAnsweredLateIsShownOnceWhereverThePlayerIs) {
  KnowsItAll();
  StartAt(1101, Veteran({"lounge"}));
  // Four seconds are enough for the player to be elsewhere when the answer comes. In the first
  // pass the player waits for it in the scene; in the second the scene is left at once and the
  // answer arrives on the way to the lobby or in it.
  server.Misbehave("challenges/get_extra_challenges_data", desk::Fault::Delay(4));
  for (bool stays : {true, false}) {
    desk::At(State("tasks").MakeList().front(), "isComplete") = true;
    Tap("LoungeButton/btn");
    WaitFor("CollectButton");
    if (stays) {
      Run(11);
      Tap("extraChallenges/CloseButton");
    }
    Tap("_backButton");
    WaitUntil("the lobby", &ShownScene::IsLobby);
    Run(6);
    ExpectServersBalance();
    EnterMachine(1101);
  }
  // One reward for each pass, so the late answer has not been counted a second time.
  EXPECT_EQ(State("tasksDone").Int(), 2);
}

TEST_F(LoungeJourney, AnEventsRoomsMayKeepTheirRulesApart) {
  Start(Veteran({"lounge"}));
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_LOUNGE);
  Tap("BackButton");
  // Takes over the ordinary rooms and changes one attribute, which moves the rules into a pop-up
  // of their own. It is opened as a child, so below there are three to close: the rules, the
  // event's rooms and the ordinary ones underneath.
  auto rooms = Template::FromText(
      R"(<popup name="EventRooms" extends="LoungeCollectionsRoomsPopup" withInformationPopup="true"/>)", "event.xml");
  PopupManager::showChildPopup(Popup::New()
                                   ->WithName("EVENT_ROOMS")
                                   ->WithParent(neighbours::mainCanvas())
                                   ->WithPrefab(rooms)
                                   ->WithData(RoomPagesPopup::LoungeCollectionRoomData{}));
  Tap("EventRooms(Clone)/InformationButton");
  Run(1.5);
  Look("rules");
  Tap("LoungeRoomRulesPopup(Clone)/CloseButton");
  Tap("EventRooms(Clone)/CloseButton");
  Run(1);
  Tap("CloseButton");
  WaitForNoPopup();
}

TEST_F(LoungeJourney, InTheBusyCasinoAMachineLeadsToIt) {
  KnowsItAll();
  Start({.player = desk::PlayerKind::Veteran});
  // Clears pop-ups until three seconds go by with none open and no answer awaited. Outstanding
  // answers count as well, since they may bring another pop-up; clearing once would not do with
  // everything switched on.
  auto clearScreen = [this] {
    auto mayMoreCome = [] {
      return PopupManager::CheckForExitingPopupsCount() > 0 || HttpProvider::IsAwaitingAnswers();
    };
    while (game.RunUntil(mayMoreCome, 3)) {
      Run(1);
      PopupManager::removeAllPopupAndCloseCurrent();
      Run(1);
    }
  };
  clearScreen();
  Look("busy_lobby");
  EnterMachine(1101);
  clearScreen();
  Look("busy_machine");
  Tap("LoungeButton/btn");
  WaitForScene();
  Run(2);
  Look("busy_lounge");
  Tap("_backButton");
  WaitUntil("the lobby", &ShownScene::IsLobby);
  clearScreen();
}

TEST_F(LoungeJourney, ItemsThatMakeWayForATapAreShownAfterIt) {
  Start(Veteran({"lounge"}));
  SeeRooms();
  EnterMachine(machine = 1101);
  State("staked") = 1'000'000'000'000'000;
  Spin("big win");
  auto doWait = [](int items) { return PopupManager::CheckForPopupCountByName("LOUNGE") == items; };
  WaitUntil("the item to wait", [=] { return doWait(1); });
  // Goes into the queue between the two items, with a pop-up of another kind. After the tap the
  // item has to be shown first, and closing it has to lead to this one.
  PopupManager::AddAndShowPopup(
      Popup::New()->WithName("FEEDBACK")->WithPrefabResourcePath("Prefab/popups/Feedback")->WithData(2));
  LoungeListener::Instance->loadLoungePopups(
      CollectItemPopup::CollectItemPopupData{.fromText = "spin", .unlockedItemsIDs = {2}});
  WaitUntil("another one to wait", [=] { return doWait(2); });
  MakeWayForTapped();
  PlayUntil("the item", [this] { return game.Shows("FromDescriptionText"); });
  Run(1);
  Tap("CloseButton");
  WaitForPopup("FEEDBACK");
  Run(1);
  PopupManager::currentShownPopup->script->ClosePopup();  // the other one still has its template
  WaitForNoPopup();
}

TEST_F(LoungeJourney, ALostAnswerKeepsNeitherThePlayerOutNorTheChallengesAway) {
  KnowsItAll();
  Provoke("get_extra_challenges_data");
  StartAt(1101, Veteran({"lounge"}));
  // Both faults run out: the first request for the lobby's data gets no answer, the first two for
  // the challenges are refused. Later requests succeed, so the scene must open and "0/12" must
  // still appear.
  server.Misbehave("get_lounge_lobby_data", desk::Fault::Silence().Times(1));
  server.Misbehave("challenges/get_extra_challenges_data", desk::Fault::Refusal(500).Times(2));
  Tap("LoungeButton/btn");
  WaitForScene();
  Tap("ExtraChallengesButton");
  WaitForText("TasksText", "0/12");
  Run(1);
  Tap("extraChallenges/CloseButton");
}

TEST_F(LoungeJourney, ItsMachineLeadsToTheLobbyOnceTheEventIsOver) {
  KnowsItAll();
  // Prepare comes before the start so that the event's end can already be set in the player's
  // record when the client first asks for it.
  Prepare(Veteran({"lounge"}));
  State("ends") = desk::Now() + 60 * desk::Second;
  StartAt(1101);
  Tap("LoungeButton/btn");
  WaitForScene();
  TapUntil("window/SlotsContainer/1121/SlotButton", [] { return ShownScene::IsSlot(); });
  WaitUntil("the machine", [] { return Slot::instance && Slot::instance->Settings && IsAtRest(); });
  // Lets the event run out while the player is in the machine. The way back would normally lead to
  // the scene, but now it has to end in the lobby.
  Run(60);
  Tap("_backButton");
  WaitUntil("the lobby", &ShownScene::IsLobby);
  Tap("TimeIsUpPopup(Clone)/panel/answer", 60);
}

TEST_F(LoungeJourney, WhoseWayToItCannotBeFetchedIsToldOfTheConnection) {
  Start(Veteran({"lounge"}));
  for (auto* loss : {"Downloading", "Lost Connection"}) Provoke(loss);
  WaitUntil("an answer of before can't take the word away", [] { return !http::HttpProvider::IsAwaitingAnswers(); });
  server.SetOnline(false);
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_LOUNGE);
  WaitForPopup("network_error_popup");
  // Back online before the pop-up is answered, because the way to the lobby after it needs the
  // server.
  server.SetOnline(true);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForLobby();
}

TEST_F(LoungeJourney, ALoungeWithoutMachinesSendsThePlayerToTheLobby) {
  StartAt(1101, Veteran({"lounge"}));
  // Ends the event on the server only. The button in the machine is still there, so the tap sets
  // out for a scene that has no machines to offer.
  State("ends") = 0;
  Provoke("Couldn't get slots data for lounge");
  Tap("LoungeButton/btn");
  WaitUntil("the lobby", &ShownScene::IsLobby);
  Run(2);
  EnterMachine(1101);
  LeaveMachine();
}

TEST_F(LoungeJourney, TheBetIsWeighedAndPuzzlesExplainThemselvesOnce) {
  StartAt(1101, Veteran({"lounge", "lounge puzzles"}));
  // Nine pieces are one full puzzle of six and three of the next, so the index counted from zero
  // is 1. The client has to ask for the new data, as the record was changed without a spin.
  State("items") = 9;
  LoungeListener::Instance->RequestUpdatedCollectionModelsDataFromServer();
  WaitUntil("the second puzzle", [] { return LoungeDataManager::Instance->GetCurrentCollectionIndex() == 1; });
  // The widget stays hidden until the bet is changed, and raising it once is enough to bring it
  // up.
  EXPECT_FALSE(game.Shows("loungeWidget"));
  Slot::OnIncrementBetPerLine();
  Run(1);
  EXPECT_TRUE(game.Shows("loungeWidget"));
  Look("widget");
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_LOUNGE);
  WaitFor("PuzzleInformationPopup");
  Run(1.5);
  Tap("PuzzleInformationPopup/panel/close");
  Run(1);
  Look("puzzle");
  EXPECT_EQ(game.Read("LevelText"), "2/5");
  // Compares the places on the screen to make sure the current puzzle is in the middle, within two
  // units, and not merely the one named in the text.
  EXPECT_LT(std::abs(game.ScreenPlaceOf(*World::Find("room2")).x - game.ScreenPlaceOf(*World::Find("puzzles")).x), 2);
  Tap("nextPuzzle");
  Run(1.5);
  Look("next_puzzle");
  EXPECT_EQ(game.Read("LevelText") + " " + game.Read("CompletionPrize"), "3/5 Unlock to reveal");
  EXPECT_TRUE(IsHeard("tune_of_hawaii"));
  Tap("CloseButton");
  WaitForNoPopup();
  // The second opening has to go without the explanation, which was closed above and may come only
  // once.
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_LOUNGE);
  WaitForPopup("LOUNGE");
  EXPECT_FALSE(game.Shows("PuzzleInformationPopup"));
  Tap("CloseButton");
}

TEST_F(LoungeJourney, ARoomWhosePictureDoesNotComeShowsThatOfThePackage) {
  KnowsItAll();
  Provoke("StatusCode - 404");
  Prepare(Veteran({"lounge"})).OnDesign([this](engine::Json& design) {
    std::string pictures = server.Address() + "pictures/";
    // Gives the first two rooms pictures of their own. The second address is refused with a 404
    // further down, so room 2 has to fall back on the picture in the package: there must be one,
    // and it must differ from that of room 1.
    desk::At(design, "managerDesignUnity/puzzleCompletionCollections") =
        engine::Json::List{pictures + "Lounge/icon.svg", pictures + "Desk/story_tile.svg"};
  });
  server.Misbehave("pictures/Desk/story_tile.svg", desk::Fault::Refusal(404));
  Start(Veteran({"lounge"}));
  Run(2);
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_LOUNGE);
  WaitForPopup("LOUNGE");
  auto shown = [] { return World::Find("CollectionImage")->Get<Image>()->sprite; };
  auto first = shown();
  Tap("LoungeCollectionsRoomsPopup(Clone)/slider/nextBtn");
  Run(1);
  EXPECT_TRUE(first && shown() && first != shown());
  Tap("CloseButton");
}

TEST_F(LoungeJourney, TheNewsOfPuzzlesTellOfPieces) {
  KnowsItAll();
  Start(Veteran({"lounge", "lounge puzzles"}));
  OpenBySideButton();
  Tap("CloseButton");
  EnterMachine(machine = 1101);
  // The twelfth piece solves the second puzzle. Here the news of the solved puzzle comes between
  // the piece and the room, so the room is awaited only after that pop-up is closed.
  State("items") = 11;
  FindItem();
  EXPECT_EQ(game.Read("title"), "YOU FOUND A PIECE!");
  Look("piece");
  Tap("GoToCollectionButton");
  WaitFor("Description");
  EXPECT_EQ(game.Read("Description"), "You have solved the 2nd Puzzle");
  Run(1.5);
  Look("solved");
  Tap("CloseButton");
  WaitFor("room2");
  Run(3);
  Tap("CloseButton");
  WaitForNoPopup();
}

TEST_F(LoungeJourney, ItsButtonsGoWithTheEvent) {
  KnowsItAll();
  Prepare(Veteran({"lounge", "lobby column"}));
  State("ends") = desk::Now() + 40 * desk::Second;
  StartAt(1101, Veteran({"lounge", "lobby column"}));
  EXPECT_TRUE(game.Shows("LoungeButton"));
  // Two seconds past the end, so the buttons have had time to go. The check is repeated in the
  // lobby after leaving the machine.
  Run(42);
  EXPECT_FALSE(game.Shows("LoungeButton"));
  EXPECT_FALSE(World::Find("LoungeSideButton"));
  LeaveMachine();
  EXPECT_FALSE(game.Shows("LoungeButton"));
}

TEST_F(LoungeJourney, ItsSideButtonStillLeadsToTheChallengesThatGoOn) {
  KnowsItAll();
  Prepare(Veteran({"lounge", "infinite challenges"}));
  State("ends") = desk::Now() + 40 * desk::Second;
  StartAt(1101, Veteran({"lounge", "infinite challenges"}));
  Run(42);
  Look("after the end");
  // The lounge is over, but the side button stays for the infinite challenges. It still fetches
  // the packages with its first tap, and the second now opens the challenges in place of the
  // rooms.
  OpenBySideButton();
  WaitForPopup(InfiniteChallengesListener::PopupName);
  Run(1);
  Look("challenges");
  Tap("CloseButton");
  WaitForNoPopup();
}

TEST_F(LoungeJourney, BetweenTwoEventsTheColumnDoesNotOfferIt) {
  Prepare(Veteran({"lounge", "lobby column"})).OnLogin([](engine::Json& answer, desk::Player&) {
    // Only the login answer is changed: the end lies an hour back, turned from the desk's time
    // units into seconds. The client thus starts with an event that is already over.
    desk::At(answer, "user/roomLoungeData/duration") = (desk::Now() - desk::Hour) / desk::Second;
  });
  Start();
  // Waits for a neighbour in the same column first. Without it, the missing button could simply
  // mean that the column had not been built yet.
  WaitFor("leftSideGrid/LeagueButton");
  EXPECT_FALSE(game.Shows("LoungeButton"));
}

TEST_F(LoungeJourney, ItsRoomsCloseWithTheEvent) {
  KnowsItAll();
  Start(Veteran({"lounge"}));
  // The break takes 601 of the 620 seconds, so the rooms open with less than twenty left and the
  // end comes while they are on the screen.
  State("ends") = desk::Now() + 620 * desk::Second;
  TakeBreak(601);
  WaitForLobby();
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_LOUNGE);
  WaitForPopup("LOUNGE");
  Tap("TimeIsUpPopup(Clone)/panel/answer", 60);
  WaitForNoPopup();
}

TEST_F(LoungeJourney, ARoomThatWasCompletedInTimeIsToldAfterTheEndButNoLongerDecorated) {
  Start(Veteran({"lounge"}));
  SeeRooms();
  // Leaves somewhat under forty seconds after the break, enough to complete room 1 while the event
  // runs. The forty seconds spent on the item's pop-up then carry it past the end, so the prize is
  // still told but the tap leads to no decorating.
  State("ends") = desk::Now() + 640 * desk::Second;
  TakeBreak(601);
  WaitForLobby();
  EnterMachine(machine = 1101);
  State("items") = 5;
  FindItem();
  Run(40);
  Tap("GoToCollectionButton");
  WaitFor("Description");
  Run(1);
  EXPECT_TRUE(LoungeListener::Instance->GetCollectionRoomSprite(0)) << "its picture";
  Tap("CloseButton");
  Tap("TimeIsUpPopup(Clone)/panel/answer");
  WaitForNoPopup();
}

TEST_F(LoungeJourney, RoomsThatWaitForTheirTurnLeaveNoLoaderOverWhatIsOpen) {
  KnowsItAll();
  Start(Veteran({"lounge"}));
  WaitFor("LoungeSideButton");
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_LOUNGE);
  WaitFor("room1");
  // The second request comes while the rooms are already open and has to wait its turn. The loop
  // then closes both, one after the other; a loader left on top would be in the way of the first
  // tap.
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_LOUNGE);
  for (int rooms = 0; rooms < 2; ++rooms) {
    Tap("LoungeCollectionsRoomsPopup(Clone)/CloseButton", 5);
    Run(2);
  }
}

TEST_F(LoungeJourney, ThePrizesOfTheInfiniteChallengesAreShownAndThenPaid) {
  KnowsItAll();
  Start(Veteran({"lounge", "infinite challenges"}));
  WaitFor("LoungeSideButton");
  Run(1);
  // The return type is spelled out because plain deduction would drop the reference, and the
  // assignments below would then change a copy instead of the player's record.
  auto today = [this](const char* member) -> engine::Json& { return desk::At(Player()["infinite"], member); };
  auto prizesOf = [&](int milestone) { return today("mainBar").MakeList()[milestone]["availablePrizes"].Elements(); };
  engine::Json::List two{prizesOf(0).front(), prizesOf(1).front()};
  today("mainBarRewards") = two;
  OpenBySideButton();
  for (int gift = 0; gift < 2; ++gift) {
    WaitFor("popupAnimator/MainImage");
    Run(2.5);
    if (gift == 0)
      EXPECT_EQ(game.Read("CoinsAmountText"),
                ToText(desk::gifts::InfiniteBar[0] * desk::UsualBet(desk::LevelOf(Player())), "N0"));
    // Still owed while its pop-up is open: the server's list may be emptied only after the prizes
    // have been shown.
    EXPECT_FALSE(today("mainBarRewards").Elements().empty());
    Tap("popupAnimator/CloseButton");
    Run(1.5);
  }
  WaitUntil("the prizes are paid", [&] { return today("mainBarRewards").Elements().empty(); });
  Tap("TopLeftButton");
  WaitFor("room1");
  Tap("LoungeCollectionsRoomsPopup(Clone)/CloseButton");
  Run(1);
  Tap("CloseButton");
  WaitForNoPopup();

  auto ultimate = prizesOf(3);
  today("mainBarRewards") = ultimate;
  today("isCompletedNowMainBar") = true;
  // One tap is enough this time, as the packages were fetched above. The fourth milestone
  // completes the bar, and its reward takes two pop-ups before it is paid.
  TapSideButton();
  for (int popup = 0; popup < 2; ++popup) {
    WaitFor("popupAnimator/CloseButton");
    Run(1.5);
    Tap("popupAnimator/CloseButton");
    Run(1.5);
  }
  WaitUntil("the chest is paid", [&] { return today("mainBarRewards").Elements().empty(); });
  Tap("CloseButton");
}

}  // namespace
