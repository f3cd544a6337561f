// Keys are won, doors are opened, and the maze is walked to its end.
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Wallet.h"
#include "engine/drawing/DrawList.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/Aim.h"
#include "features/key_games/maze/MazeService.h"
#include "journeys/machines/MachineJourney.h"
#include "kit/DownloadSign.h"
#include "kit/OpenPopupCommand.h"
#include "player/balance/CoinLedger.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "ui/PopupManager.h"

namespace {

using engine::Json;

constexpr const char* Screen = "MAZE_MAIN_SCREEN_POPUP";
constexpr const char* Rounds = "Maze_Rounds_Popup";
constexpr const char* Sale = "COINS_MULTIPLE_POPUP";
constexpr const char* Unlock = "lounge/mini_game_unlock_item";
constexpr const char* Advance = "lounge/mini_game_advance_next_stage";
// Both count from zero, as the server does, while the screen counts from one. Stage 3 reads "Stage
// 4/5", and passing it brings index 4, "Stage 5/5". That is the last stage with doors. Index 5
// lies beyond what the counter shows, and there the tries are offered for sale.
constexpr int LastDoors = 4, SaleStage = 5;

// Sets a player down in the maze and works its screen. Place comes first, then Start or StartAt,
// then Enter; the helpers for doors and stages need the screen that Enter leaves open. What
// Player() holds is the server's record, so a test that writes to it changes what the next answer
// says, not what the screen already shows.
class MazeJourney : public MachineJourney {
 protected:
  // A player who knows the maze, and stands somewhere in it.
  void Place(int round, int stage, int keys, std::set<std::string> switches = {"maze"}) {
    // With both marked as seen, neither the tutorial nor the rounds popup covers the doors. The
    // test of the first visit calls Prepare by itself, leaves these two out and meets both.
    Preferences::SetInt(ConstPlayerPrefs::MAZE_STAGE_TUTORIAL, 1);
    Preferences::SetInt("MAZE_ROUNDS_POPUP_FIRST_TIME_1", 1);
    Prepare(Veteran(std::move(switches)));
    // Rounds count from zero as well: finishing round 0 makes the screen read "2/3", so round 2 is
    // the last one.
    Player()["keyGame"] = Json::Object{{"round", round}, {"stage", stage}, {"keys", keys}};
  }

  void Enter() {
    // The tap is repeated because the first one may do no more than fetch the package. A test that
    // needs exactly one opening tap has to see the package stored first and then use Tap.
    TapUntil("MazeSideButton/Button", [] { return PopupManager::IsPopupDisplaying(Screen); });
    WaitForPopup(Screen);
  }

  // Waits until no popup at all is left, so whatever was opened over the maze has to be closed
  // before this is called.
  void Leave() {
    Tap("_buttonPanelCanvasGroup/_closeButton");
    WaitForNoPopup();
  }

  void Open(const std::string& door, const char* behind) {
    // Written before the tap, since the tap sends the question that uses it up. It holds for one
    // find: the server sets it back to null, which other tests wait for. The wait below ends when
    // the door's button has gone, so a door whose answer is delayed for long is tapped directly
    // instead.
    Player()["itemNext"] = behind;
    Tap(door + "/_doorButtonObject");
    WaitUntil("the door is open", [&] { return !Aim::Find(door + "/_doorButtonObject").IsActiveInScene(); });
  }

  // Costs one key and ends the stage by claiming the map part. It returns right after the claim,
  // without waiting for the advance, so the caller waits for whatever it expects next: a new
  // stage, a sale or the end of the event.
  void PassStage() {
    Open("_leftMidDoor", "part");
    Tap("_leftMidDoor/_progressClaimButton");
  }

  void DeclineSale() {
    WaitForPopup(Sale);
    Tap("closePopupBtn");
  }

  // Enters in the last round with its doors already done, so the button that ends the event is
  // there at once and no sale has to be declined. It returns when the event is over and its popups
  // are closed, which is where both of its callers begin to look.
  void FinishFromTheLastSale() {
    Place(2, SaleStage, 0);
    Start();
    Enter();
    Tap("_endEventCollectButton");
    WaitForPopup("MAZE_EVENT_END_POPUP");
    Run(1);
    Tap("MazeEventEnd(Clone)/_closeButton");
    WaitForNoPopup();
  }
};

TEST_F(MazeJourney, WhoBecomesPoorCanStillFindKeysAndHuntedThings) {
  std::set<std::string> switches{"maze", "slot hunt"};
  Place(0, 1, 0, switches);
  StartAt(1101, Veteran(switches));
  WaitFor("SlotHuntSideButton");
  auto& bet = *Slot::instance->refs.credits;
  // The second of running lets both side buttons settle after the latest change of bet or balance
  // before they are read.
  auto asksForMore = [this] {
    Run(1);
    return std::pair(game.Shows("MazeSideButton/raiseYourBet"), game.Shows("SlotHuntSideButton/raiseYourBet"));
  };
  // The balance is one bet plus a thirtieth of it, so a single losing spin leaves exactly that
  // thirtieth. With a bet of 3000, left is 100, the balance is 3100, and after the spin 100 coins
  // remain.
  std::int64_t left = bet.totalBet() / 30;
  desk::SetBalance(Player(), bet.totalBet() + left);
  // The client's ledger gets the same sum that was just written for the server, so that the two
  // agree before the spin is paid.
  CoinLedger::Correct({bet.totalBet() + left});
  Player()["keysNext"] = 0;
  Play("nothing");
  // Lowers the bet until what is left can pay for it. The limit of nine taps ends the loop even if
  // the bet never falls that far. At this highest affordable bet neither button may ask for a
  // raise; one step lower, both must.
  for (int step = 0; step < 9 && bet.totalBet() > left; ++step) Tap("BetDecrease");
  EXPECT_EQ(asksForMore(), std::pair(false, false));
  Look("poor");
  Tap("BetDecrease");
  EXPECT_EQ(asksForMore(), std::pair(true, true)) << "the next lower one finds nothing";
}

TEST_F(MazeJourney, TheFirstVisitTeachesAndEveryKindOfDoorOpens) {
  Prepare(Veteran({"maze"}));
  server.Misbehave("lounge/mini_game_get_state", desk::Fault::Delay(4).Times(1));  // the lobby is there before
  Start();
  WaitForPopup(Rounds);
  Tap("Maze_Rounds_Popup(Clone)/_closeButton");
  Run(1);
  Look("maze_tutorial");
  EXPECT_EQ(server.Asked("lounge/mini_game_get_not_finished_rounds").size(), 1u);
  Player()["itemNext"] = "part";
  // The answer takes three seconds and the look is taken after two and a half, so the tutorial
  // door is still waiting and has to show its sign.
  server.Misbehave(Unlock, desk::Fault::Delay(3).Times(1));
  Tap("tutorialDoor");
  Run(2.5);
  Look("maze_tutorial_waits");
  EXPECT_TRUE(game.Shows("WaitingSign(Clone)"));
  Tap("_leftMidDoor/_progressClaimButton");
  WaitForText("_currentStageProgressText", "Stage 2/5");
  EXPECT_EQ(game.Read("_availableKeysText"), "x2");

  // The figures follow on from the "x2" just read: 2 keys and 98 won make 100.
  casino->Push("mini_game_win_keys", Json::Object{{"currentAmountOfKeys", 100}, {"amountOfKeysWon", 98}});
  // The push was sent by hand and leaves the server's record as it was. Without this line the next
  // answer would tell of the old number of keys.
  desk::At(Player()["keyGame"], "keys") = 100;
  WaitForText("_availableKeysText", "x100");
  // A hundred keys are shown as a mark; smaller numbers, such as the 1 and 3 of the spin test
  // below, appear as figures.
  EXPECT_EQ(game.Read("_indicatorBalanceText"), "!");
  Run(3);
  Look("maze_doors");
  Open("_leftSideDoor", "none");
  Open("_rightSideDoor", "coins");
  // The part is found here but not claimed, so the stage stays open. The second visit must then
  // still show the prize of the right door and let the part be claimed, which leads to stage 3.
  Open("_leftMidDoor", "part");
  Run(1.5);
  Look("maze_open_doors");
  EXPECT_FALSE(game.Shows("WaitingSign(Clone)")) << "it would cover what was found";
  Tap("_infoButton");
  Tap("MazeInfo(Clone)/_nextButton");
  Run(1);
  Look("maze_info");
  EXPECT_TRUE(game.Shows("_pages/doors"));
  Tap("MazeInfo(Clone)/_closeButton");
  Leave();

  Run(1);
  Look("maze_lobby");
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_MINIGAME);
  WaitFor("_rightSideDoor/_prizeText");
  Run(0.5);
  Look("maze_again");
  Tap("_leftMidDoor/_progressClaimButton");
  WaitForText("_currentStageProgressText", "Stage 3/5");
  Leave();
}

TEST_F(MazeJourney, RoundsAreAskedForOnceAndTheirButtonShowsIt) {
  Place(0, 0, 3);
  Start();
  Enter();
  // The answer takes a second. At 0.2 seconds the button has to be locked, and after the answer
  // exactly one rounds popup may be there.
  server.Misbehave("lounge/mini_game_get_not_finished_rounds", desk::Fault::Delay(1).Times(1));
  Tap("_roundsButton");
  Run(0.2);
  EXPECT_FALSE(World::Find("_roundsButton")->Get<Button>()->IsInteractable());
  Run(3);
  EXPECT_EQ(std::ranges::count(NamesOfPopups(), Rounds), 1);
  Tap("Maze_Rounds_Popup(Clone)/_closeButton");
  Run(1);
  Leave();
}

TEST_F(MazeJourney, WhatComesLateStaysAwayFromTheReels) {
  Place(0, 0, 0);
  Start();
  Enter();
  for (const char* button : {"_roundsButton", "_leftMidDoor/_doorButtonObject"}) {  // rounds, and a sale of keys
    // The star delays whichever question the tap asks first. The maze is left at once, and four
    // seconds outlast the delay of two, so the answer has come when the popups are counted.
    server.Misbehave("*", desk::Fault::Delay(2).Times(1));
    Tap(button);
    Leave();
    Run(4);
    EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
    // Going back in puts each pass, and the last Leave, on an open maze. One tap is enough, as
    // Enter has already brought the package.
    Tap("MazeSideButton/Button");
    WaitForPopup(Screen);
  }
  Leave();
}

TEST_F(MazeJourney, DoorsOpenedInAHurryAllPayOnce) {
  // Nine keys cover the six doors of this test: four in this stage and two in the next. No sale of
  // keys can come between them.
  Place(0, 3, 9);
  Start();
  Enter();
  Open("_leftSideDoor", "coins");
  Open("_rightSideDoor", "coins");
  Run(5);
  ExpectServersBalance();
  Look("maze_four_doors");
  Open("_rightMidDoor", "coins");  // the advance tells the balance before these coins fly
  PassStage();
  WaitForText("_currentStageProgressText", "Stage 5/5");

  server.Misbehave(Unlock, desk::Fault::Delay(2).Times(1));  // and these come when the screen has gone
  Player()["itemNext"] = "coins";
  // Tapped directly, because Open would wait for the answer, and the maze is to be left before it
  // comes.
  Tap("_leftSideDoor/_doorButtonObject");
  Leave();
  Run(6);
  ExpectServersBalance();

  Tap("MazeSideButton/Button");
  // Five seconds leave time to close the maze and open it again, so the answer finds a new screen
  // in place of the one that asked. The coins still have to be counted once.
  server.Misbehave(Unlock, desk::Fault::Delay(5).Times(1));  // and these when the next one is open
  Player()["itemNext"] = "coins";
  Tap("_rightSideDoor/_doorButtonObject");
  Leave();
  Tap("MazeSideButton/Button");
  WaitForPopup(Screen);
  Run(8);
  ExpectServersBalance();
  Leave();
}

TEST_F(MazeJourney, ARoundEndsBehindItsSaleAndTheNextBegins) {
  Place(0, LastDoors, 1);
  Start();
  Enter();
  std::string grandPrize = game.Read("_grandPrizeText");
  PassStage();
  WaitForPopup(Sale);
  // Set only now because the stage advances twice: once when the part is claimed, which brought
  // the sale, and again when the sale closes. Set any earlier, the delay would be spent on the
  // first advance and the waiting sign would not be seen here.
  server.Misbehave(Advance, desk::Fault::Delay(3).Times(1));
  DeclineSale();
  WaitFor("WaitingSign(Clone)");
  Look("maze_waits_behind_the_thicket");
  WaitForText("_roundCompleteGrandPrizeText", grandPrize);
  Look("maze_round_complete");
  Tap("_endEventCollectButton");
  Run(1.5);
  Look("maze_round_cleared");
  Tap("nextRound");
  WaitForText("_currentRoundProgressText", "2/3");
  EXPECT_NE(game.Read("_grandPrizeText"), grandPrize);

  Tap("_leftMidDoor/_doorButtonObject");  // without a key
  DeclineSale();
  // The one question is from PassStage. The door tapped without a key led to the sale without
  // asking the server to open it.
  EXPECT_EQ(server.Asked(Unlock).size(), 1u);
  Tap("_roundsButton");
  Tap("Maze_Rounds_Popup(Clone)/_closeButton");
  Leave();
}

TEST_F(MazeJourney, BehindItsVeryLastDoorNoTriesAreSold) {
  Place(2, LastDoors, 1);
  Start();
  Enter();
  PassStage();
  WaitUntil("the event's end", [this] { return game.Shows("_endEventCollectButton"); });
  // In round 2, the last, the maze stands alone at its end; in the rounds before it, the sale
  // comes at this point.
  EXPECT_THAT(NamesOfPopups(), testing::ElementsAre(Screen));
  Tap("_endEventCollectButton");
  WaitForPopup("MAZE_EVENT_END_POPUP");
  Run(1);
  Tap("MazeEventEnd(Clone)/_closeButton");
  WaitForNoPopup();
}

TEST_F(MazeJourney, ASaleWhosePictureIsLateIsLeftOutWithoutAWord) {
  Place(0, LastDoors, 1);
  Start();
  Enter();
  server.Misbehave("pictures/Desk/sale_green_keys.svg", desk::Fault::Delay(8));
  PassStage();
  WaitForPopup(Sale);
  // The sale is announced as a popup first and withdrawn when its picture does not come. Both
  // conditions are needed: the round's end can be collected, and the maze is the only popup left.
  WaitUntil("the round's end", [this] { return game.Shows("_endEventCollectButton") && NamesOfPopups().size() == 1; });
  Tap("_endEventCollectButton");
  Tap("nextRound");
  Leave();
}

TEST_F(MazeJourney, WhoLeavesBeforeItsSaleIsOfferedNone) {
  Place(0, LastDoors, 1);
  StartAt(1101);
  Enter();
  Open("_leftMidDoor", "part");
  WaitFor("_leftMidDoor/_progressClaimButton");
  Run(2);
  // The claim is answered three seconds later, when the player is back at the reels. The six
  // seconds after the spin outlast that, so a sale that still wanted to open would be counted.
  server.Misbehave(Advance, desk::Fault::Delay(3).Times(1));
  Tap("_leftMidDoor/_progressClaimButton");
  Leave();
  Spin("nothing");
  Run(6);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
  PlayToTheEnd();
}

TEST_F(MazeJourney, WhoAsksForKeysInVainIsToldSo) {
  Place(0, 1, 0);
  Start();
  Enter();
  Provoke("multi popup");
  Provoke("Code-500");
  server.Misbehave("popup/get_multi_popup", desk::Fault::Refusal(500));
  // The two words match two faults in this order. The first pass meets the refusal set above; then
  // Behave lifts it and the server answers with an empty list of popups, which the second pass is
  // told of as a refusal.
  for (const char* word : {"network_error_popup", "REFUSAL_POPUP"}) {
    Tap("_leftMidDoor/_doorButtonObject");
    WaitForPopup(word);
    Tap("NetworkErrorPopup(Clone)/panel/answer");
    Run(1);
    server.Behave();
    server.On("popup/get_multi_popup", [](auto&, auto&) { return Json::Object{{"popups", Json::List{}}}; });
  }
  Leave();
}

TEST_F(MazeJourney, WhomTheServerRefusesAVisitIsToldSo) {
  Place(0, 0, 1);
  Provoke("mini_game_get_state");
  Start();
  // Enter would not do here: it taps until the maze is displayed, and this visit is refused. The
  // fault is set only after the package is stored, so that it strikes the question of the second
  // tap.
  Tap("MazeSideButton/Button");  // fetches the package
  WaitUntil("it", [] { return World::Find("MazeSideButton")->GetInChildren<DownloadSign>()->IsStored(); });
  server.Misbehave("lounge/mini_game_get_state", desk::Fault::Refusal(500).Times(1));
  Tap("MazeSideButton/Button");
  WaitForPopup("REFUSAL_POPUP");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
}

TEST_F(MazeJourney, NoKeysAreSoldOnceItHasEnded) {
  Place(0, 3, 0);
  desk::At(Player()["keyGame"], "ends") = desk::Now() + 30 * desk::Second;
  Start();
  Enter();
  Tap("_leftMidDoor/_doorButtonObject");
  WaitForPopup(Sale);
  // The event ends after 30 seconds, so the tap is allowed 60 to find its popup. One answer then
  // has to clear the sale and the maze as well.
  Tap("TimeIsUpPopup(Clone)/panel/answer", 60);
  WaitForNoPopup();
}

TEST_F(MazeJourney, ItsRoundsCloseWithIt) {
  Place(0, 0, 5);
  desk::At(Player()["keyGame"], "ends") = desk::Now() + 30 * desk::Second;
  Start();
  Enter();
  Tap("_roundsButton");
  WaitForPopup(Rounds);
  Tap("TimeIsUpPopup(Clone)/panel/answer", 60);
  WaitForNoPopup();
}

TEST_F(MazeJourney, WhoLeftAtTheLastSaleStillFinishes) {
  FinishFromTheLastSale();
  EXPECT_FALSE(game.Shows("MazeSideButton"));
}

TEST_F(MazeJourney, KeysThatComeAfterItsEndAreTheMaps) {
  FinishFromTheLastSale();
  casino->Push("mini_game_win_keys", Json::Object{{"currentAmountOfKeys", 4}, {"amountOfKeysWon", 1}});
  WaitForPushes();
  Run(1);
}

TEST_F(MazeJourney, RefusalsLeaveAWayOn) {
  Place(0, 0, 5);
  Start();
  Provoke("mini_game_");
  Provoke("Error parsing JSON");
  Provoke("Response Error Received From Server In MazeService");
  Enter();
  Provoke("error with the rounds popup");
  auto readWhy = [this] { Tap("NetworkErrorPopup(Clone)/panel/answer"); };
  server.Misbehave("lounge/mini_game_get_not_finished_rounds", desk::Fault::Refusal(500).Times(1));
  Tap("_roundsButton");
  readWhy();
  server.Misbehave(Unlock, desk::Fault::Refusal(500).Times(1));
  Tap("_rightMidDoor/_doorButtonObject");
  readWhy();
  Run(5);
  server.Misbehave(Unlock, desk::Fault::Broken().Times(1));
  Player()["itemNext"] = "none";
  Tap("_rightMidDoor/_doorButtonObject");
  Run(1);
  Tap("_leftMidDoor/_doorButtonObject");
  Run(4.5);
  // The two are the refused question and the broken one. The left door, tapped while the broken
  // answer was still being settled, asked nothing; after the wait it opens as usual.
  EXPECT_EQ(server.Asked(Unlock).size(), 2u);
  Open("_leftMidDoor", "part");

  // The server's record now says that the part was not found, so the claim is refused. Once it is
  // set back, the same button has to work again without a new visit.
  desk::At(Player()["keyGame"], "isWon") = false;
  Tap("_leftMidDoor/_progressClaimButton");
  readWhy();
  desk::At(Player()["keyGame"], "isWon") = true;
  Tap("_leftMidDoor/_progressClaimButton");
  WaitForText("_currentStageProgressText", "Stage 2/5");

  Open("_leftMidDoor", "part");
  // Answers each advance with a single map part and nothing else, so that no advance leads to a
  // stage with doors. The maze has to give up and close by itself, which is why no Leave follows.
  casino->On(Advance, [](const desk::Request&, desk::Player&) {
    return Json::Object{{"usersStageData", Json::Object{{"amountOfMapPartsAvailable", 1}}}};
  });
  Provoke("The Stages Never End");
  Tap("_leftMidDoor/_progressClaimButton");
  WaitForNoPopup();
}

TEST_F(MazeJourney, ADoorWhoseAnswerIsLostStandsOpenAndPays) {
  Place(0, 3, 5);
  Start();
  Provoke("mini_game_");
  Provoke("Error parsing JSON");
  Provoke("Response Error Received From Server In MazeService");
  Enter();
  // The coins come first because the part ends the stage once it is claimed below. Each answer is
  // broken on its way, but the server has booked the door, so it must open and the balance must
  // agree.
  for (auto* behind : {"coins", "part"}) {
    server.Misbehave(Unlock, desk::Fault::Broken().Times(1));
    // Compared with a std::string because two plain pointers would be compared by address instead
    // of by their letters.
    Open(behind == std::string("part") ? "_leftMidDoor" : "_leftSideDoor", behind);
    Run(5);
    ExpectServersBalance(behind);
  }
  Tap("_leftMidDoor/_progressClaimButton");
  WaitForText("_currentStageProgressText", "Stage 5/5");
  Leave();
}

TEST_F(MazeJourney, WhatWasDoneWhileTheConnectionWasLostShowsToTheNextVisit) {
  Place(0, 1, 5);
  Start();
  Provoke("Lost Connection");
  Enter();
  // Taps while offline, closes the maze, returns, and only then restores the connection. The new
  // visit therefore has to show the outcome of a tap that was made on the old one.
  auto tapAndComeBack = [this](const std::string& button) {
    server.SetOnline(false);
    Tap(button);
    Tap("_buttonPanelCanvasGroup/_closeButton");
    Run(3);
    Tap("MazeSideButton/Button");
    Run(2.5);
    server.SetOnline(true);  // the visit waits for it
  };
  Player()["itemNext"] = "coins";
  tapAndComeBack("_leftMidDoor/_doorButtonObject");
  // One key of five is spent, though the tap was made offline and the maze was left before it
  // could be answered.
  WaitForText("_availableKeysText", "x4");
  WaitFor("_leftMidDoor/_prizeText");
  ExpectServersBalance();

  Open("_leftSideDoor", "part");
  Run(3);
  tapAndComeBack("_leftSideDoor/_progressClaimButton");
  WaitForText("_currentStageProgressText", "Stage 3/5");
  Run(2);
  Leave();
}

TEST_F(MazeJourney, ADoorThatIsAnsweredLateShowsThatItWaits) {
  Place(0, 3, 5);
  Start();
  Enter();
  server.Misbehave(Unlock, desk::Fault::Delay(3).Times(1));
  Tap("_leftSideDoor/_doorButtonObject");
  Run(1.2);
  Look("waits");
  EXPECT_TRUE(game.Shows("_leftSideDoor/_doorItemAnimator/_doorButtonObject/WaitingSign(Clone)"));
  Run(5);
  EXPECT_FALSE(game.Shows("WaitingSign(Clone)"));
  Leave();
}

TEST_F(MazeJourney, ADoorStillShowsThatItWaitsWhenAnotherHasOpenedTheWay) {
  Place(0, 3, 5);
  Provoke("MazeService");
  Provoke("The stage is over");
  Start();
  Enter();
  // Seven seconds for each answer. The second door is tapped 5.8 seconds after the first, so the
  // part appears at about 7 and the other door is answered at about 12.8. In between, the tapped
  // door must keep its sign, and an untouched one must be locked.
  server.Misbehave(Unlock, desk::Fault::Delay(7).Times(4));
  Player()["itemNext"] = "part";
  Tap("_leftMidDoor/_doorButtonObject");
  Run(5.8);
  Tap("_rightSideDoor/_doorButtonObject");
  WaitFor("_leftMidDoor/_progressClaimButton");
  EXPECT_TRUE(game.Shows("_rightSideDoor/_doorItemAnimator/_doorButtonObject/WaitingSign(Clone)"));
  EXPECT_FALSE(Aim::Find("_leftSideDoor/_doorButtonObject").Get<Button>()->IsInteractable());
  WaitUntilGone("WaitingSign(Clone)");
  Leave();
}

TEST_F(MazeJourney, ADoorWhoseAnswerWasLostPaysOnceThoughItIsTappedAgain) {
  Place(0, 3, 5);
  Provoke("MazeService");
  Provoke("mini_game");
  Provoke("Error parsing JSON");
  Start();
  Enter();
  Player()["itemNext"] = "coins";
  server.Misbehave(Unlock, desk::Fault::Broken().Times(1));
  server.Misbehave("lounge/mini_game_get_state", desk::Fault::Delay(7).Times(2));
  Tap("_rightSideDoor/_doorButtonObject");
  Run(5.8);
  Tap("_rightSideDoor/_doorButtonObject");
  WaitFor("_rightSideDoor/_prizeText");
  Run(8);
  // Two taps, one question. Its answer was broken, so what the door shows was learned from the
  // delayed state and not from opening it again.
  EXPECT_EQ(server.Asked(Unlock).size(), 1u);
  ExpectServersBalance();
  Leave();
}

TEST_F(MazeJourney, AKeyThatIsCountedTooLateIsCorrectedByTheNextDoor) {
  Place(0, 3, 1);
  Provoke("MazeService");
  Provoke("mini_game");
  Start();
  Enter();
  Open("_leftSideDoor", "none");
  // The only key was spent on the door before, so the server holds none. This push makes the
  // screen count one all the same, and the next tap finds out: the door waits for the delayed
  // state, which sets the count back to 0.
  casino->Push("mini_game_win_keys", Json::Object{{"currentAmountOfKeys", 1}, {"amountOfKeysWon", 1}});
  WaitForText("_availableKeysText", "x1");
  server.Misbehave("lounge/mini_game_get_state", desk::Fault::Delay(3).Times(1));
  Tap("_rightSideDoor/_doorButtonObject");
  Run(2.5);
  EXPECT_TRUE(game.Shows("_rightSideDoor/_doorItemAnimator/_doorButtonObject/WaitingSign(Clone)"));
  WaitForText("_availableKeysText", "x0");
  Leave();
}

TEST_F(MazeJourney, AKeyFromASpinFliesToTheButtonAndOpensTheMazeOnce) {
  Place(0, 0, 0);
  StartAt(1101);
  Slot::OnChangedBet();
  WaitFor("MazeSideButton/_widgetViewController");
  Run(0.5);
  Look("maze_widget");
  EXPECT_FALSE(game.Shows("_indicatorBalanceText"));
  Player()["keysNext"] = 1;
  Spin("nothing");
  WaitFor("MazeKey_IncomingExperience(Clone)");
  Run(0.5);
  DrawList drawn;
  drawn.Gather();
  Graphic* key = World::Find("MazeKey_IncomingExperience(Clone)")->FindDeep("key")->Get<Image>().Get();
  // Looks for the key among all that is drawn and asks for a window as large as the screen. Inside
  // the side bar's smaller window it would be cut off as soon as it flew beyond the bar.
  EXPECT_TRUE(std::ranges::any_of(drawn.Items(), [key](auto& each) {
    return each.graphic == key && each.window.Size() == Screen::Size();
  })) << "the side bar's window cuts it off on its way";
  WaitForText("_indicatorBalanceText", "1");
  WaitForPopup(Screen);
  Leave();

  Player()["keysNext"] = 2;
  // The bar is hidden before the spin, so the key sets out while its target is away. After the bar
  // returns the button has to count 1 + 2 = 3, and the maze, which opened for the first key, must
  // stay closed.
  SideButtonsManager::Instance->ToggleSideButtonPanel(false);
  Run(1);
  Spin("nothing");
  WaitFor("MazeKey_IncomingExperience(Clone)");
  Run(0.7);
  EXPECT_TRUE(game.Shows("itemTransform/key")) << "it sets out though the bar has made way for a panel";
  SideButtonsManager::Instance->ToggleSideButtonPanel(true);
  WaitForText("_indicatorBalanceText", "3");
  Run(4);
  EXPECT_EQ(PopupManager::CheckForPopupCountByName(Screen), 0);
}

TEST_F(MazeJourney, ATapBringsAtOnceWhatAKeyOpensAfterTheFreeSpins) {
  Place(0, 0, 0);
  StartAt(1101);
  Tap("MazeSideButton/Button");  // fetches the package
  WaitUntil("it", [] { return World::Find("MazeSideButton")->GetInChildren<DownloadSign>()->IsStored(); });
  Spin("free spins");
  // The key is granted during a free spin with nothing displayed, so the maze it opens has to
  // queue. The tap then brings it within five seconds instead of after the last free spin, and
  // must use up the queued one too.
  PlayUntil("a free spin", [] { return Slot::instance->IsInFreeSpinsMode() && !PopupManager::currentShownPopup; });
  Player()["keysNext"] = 1;
  WaitUntil("it waits", [] { return PopupManager::CheckForPopupInQueueCountByName(Screen) == 1; });
  Tap("MazeSideButton/Button");
  WaitForPopup(Screen, 5);
  Leave();
  PlayToTheEnd();
  EXPECT_EQ(PopupManager::CheckForPopupCountByName(Screen), 0) << "it comes once";
}

TEST_F(MazeJourney, WhatAKeyOpensHoldsNobodyUpWhoHasNotTappedForIt) {
  Place(0, 0, 0);
  StartAt(1101);
  // Holds the opening back for eight seconds. During them the game must still take touches,
  // because the key began it and not the player. After the tap somebody does wait, and the button
  // shows it.
  server.Misbehave("lounge/mini_game_get_state", desk::Fault::Delay(8).Times(1));
  casino->Push("mini_game_win_keys", Json::Object{{"currentAmountOfKeys", 1}, {"amountOfKeysWon", 1}});
  WaitUntil("the opening", [] { return PopupOpener::IsOpening(Screen); });
  Run(1);
  EXPECT_TRUE(TakesTouches());
  Tap("MazeSideButton/Button");
  WaitFor("MazeSideButton/WaitingSign(Clone)", 2);
  WaitForPopup(Screen);
  Leave();
}

TEST_F(MazeJourney, AChallengeCountsSpinsAndPaysKeys) {
  Place(0, 0, 0, {"maze", "key challenges"});
  Provoke("Error parsing JSON");
  Provoke("The challenges object data is not as expected");
  server.Misbehave("challenges/get_minigame_challenges_data", desk::Fault::Broken().Times(1));
  StartAt(1101);
  Player()["keysNext"] = 0;
  Play("nothing");
  Slot::OnChangedBet();
  WaitForText("_progressFill/label", "1 / 10");
  Run(0.5);
  Look("maze_challenge");
  while (!game.Shows("MazeSideButton/raiseYourBet")) Tap("BetDecrease");
  // The bet is now so low that the button asks for more, and a spin at such a bet must not count:
  // it stays at 1 of 10.
  Play("nothing");
  EXPECT_EQ(game.Read("_progressFill/label"), "1 / 10");
  while (game.Shows("MazeSideButton/raiseYourBet")) Tap("BetIncrease");
  // One spin is left in place of nine, so the next one that counts completes the task. It pays two
  // keys, and the following task takes its place.
  desk::At(desk::At(Player()["keyGame"], "challenges/tasksList").MakeList()[0], "numLeft") = 1;
  Player()["keysNext"] = 0;
  Play("nothing");
  WaitForText("_indicatorBalanceText", "2");
  EXPECT_THAT(Features::Maze::Service().GetCurrentTask()->text, testing::StartsWith("Win "));
}

TEST_F(MazeJourney, ASpinUnlocksTheFirstTimeMaze) {
  Prepare(Veteran({"maze ftue"}));
  Player()["level"] = 17;
  StartAt(1101);
  EXPECT_FALSE(Features::Maze::Service().IsActive());
  // Enough for the next spin to lift the player above level 17, at which the maze was still
  // inactive. It then opens by itself, beginning with its rounds.
  Player()["experience"] = 1'000'000'000;
  Spin("nothing");
  Tap("Maze_Rounds_Popup(Clone)/_closeButton");
  Tap("skip");
  Leave();
}

TEST_F(MazeJourney, TheFirstTimeMazeThatWasBegunOnAnotherPhoneOpensByItselfOnce) {
  Prepare(Veteran({"maze ftue"}));
  // The first-time maze has its own record beside keyGame. It has been begun already, so it opens
  // at the first start; after the break and the new login it must not do so again.
  Player()["firstMaze"] = Json::Object{{"stage", 1}, {"keys", 1}, {"ends", desk::Now() + desk::Day}};
  Start();
  Tap("Maze_Rounds_Popup(Clone)/_closeButton");
  Leave();
  TakeBreak(601);
  WaitForLobby();
  Run(10);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(Screen));
}

TEST_F(MazeJourney, TheFirstTimeMazeOpensByItselfAndEndsWithItsTime) {
  Prepare(Veteran({"maze ftue"}));
  Player()["firstMaze"] = Json::Object{{"keys", 2}, {"ends", desk::Now() + desk::Minute}};
  Provoke("error with the rounds popup");
  server.Misbehave("lounge/mini_game_get_not_finished_rounds", desk::Fault::CutOff().Times(1));
  Start();
  Tap("Maze_Rounds_Popup(Clone)/_closeButton");  // asked for again
  Tap("skip");
  PassStage();
  WaitForText("_currentStageProgressText", "Stage 2/3");
  // The stage was passed without one question to open a door, unlike in the ordinary maze. It also
  // has three stages in place of five.
  EXPECT_TRUE(server.Asked(Unlock).empty());
  Tap("_roundsButton");
  WaitForPopup(Rounds);
  // Nothing is tapped: when the minute given to the maze is over, the rounds and the maze have to
  // close by themselves, and after them the button goes.
  WaitForNoPopup(60);
  WaitUntil("the button has gone", [this] { return !game.Shows("MazeSideButton"); });
}

}  // namespace
