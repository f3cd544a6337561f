// The map mini-game: keys from spins, the map, the encounter and what its stages, rounds and event pay.
#include <sys/mman.h>

#include "core/ConstPlayerPrefs.h"
#include "desk/game/Gifts.h"
#include "desk/game/Prizes.h"
#include "desk/game/Rewards.h"
#include "desk/game/slots/Levels.h"
#include "engine/drawing/Graphic.h"
#include "engine/platform/Preferences.h"
#include "features/key_games/mini_game/general/MiniGameCoreManager.h"
#include "journeys/machines/MachineJourney.h"
#include "kit/DownloadSign.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "ui/PopupManager.h"

namespace {

using engine::Json;
using Features::MiniGame::MiniGameCoreManager;

constexpr const char *Map = "MG_PROGRESSION_SCREEN", *Sale = "COINS_MULTIPLE_POPUP";
constexpr const char *Advance = "lounge/mini_game_advance_next_stage", *Unlock = "lounge/mini_game_unlock_item",
                     *State = "lounge/mini_game_get_state";

// Leads a player from the lobby or a machine to the map and its encounters. PrepareAt or Prepare
// sets the server's record before the start, Explore goes from the lobby through the map to the
// encounter, and Shoot and CollectStage play it. Each helper waits for as little as its next step
// needs, so tests can put delays and lost answers in between.
class MiniGameJourney : public MachineJourney {
 protected:
  // Somebody who has seen all that is shown once.
  void PrepareAt(int round, int stage, int keys, bool isWon = false, std::set<std::string> switches = {"mini game"}) {
    Prepare(Veteran(switches));
    // Rounds and stages count from zero and the screen from one: stage 4, once collected, leads to
    // "Stage 6/15". Stage 7 is a sale and has no targets, so collecting stage 6 and closing the
    // sale leads to stage 8, "Stage 9/15". With a captain named, no choice comes up; isWon makes
    // the next encounter begin with its prize.
    Player()["keyGame"] =
        Json::Object{{"round", round}, {"stage", stage}, {"keys", keys}, {"captain", "anna"}, {"isWon", isWon}};
    Preferences::SetInt(ConstPlayerPrefs::MINI_GAME_PROGRESSION_MAP_TUTORIAL, 1);
    Preferences::SetInt("MINI_GAME_ROUNDS_POPUP_FIRST_TIME_1", 1);
  }
  // The first tap only fetches the package.
  void Fetch(const std::string& face, const std::string& button) {
    WaitFor(face);
    auto sign = World::Find(face)->Get<DownloadSign>();
    // A stored package needs no tap, and a tap would open the screen instead. So Fetch can be
    // called any number of times and opens nothing.
    if (sign->IsStored()) return;
    Tap(face + "/" + button);
    WaitUntil("the package is there", [sign] { return sign->IsStored(); });
  }
  // After Fetch, exactly one more tap opens the screen, whether the package was already there or
  // not.
  void TapWidget(const std::string& face, const std::string& button) {
    Fetch(face, button);
    Tap(face + "/" + button);
  }
  void OpenMap() {
    TapWidget("miniGameWidgetLobby", "Button");
    WaitForPopup(Map);
  }
  // Starts in the lobby and returns when the encounter's title is there. If the stage is already
  // won, its prize comes up over the encounter next.
  void Explore() {
    OpenMap();
    Tap("exploreBtn");
    WaitFor("titleNameText");
  }
  void OpenOverBonusGame(double answersAfter = 0) {
    PrepareAt(0, 6, 1, true);
    StartAt(1136, Veteran({"mini game"}));
    Fetch("miniGameWidgetSlotWithoutChallenges", "Button");
    Spin("bonus");
    PlayUntil("the bonus", [this] { return Shows("BONUS_GAME"); });
    // Set after Fetch and shortly before the tap, so that the delay strikes the question asked for
    // this opening. Zero leaves the answer as quick as usual.
    if (answersAfter > 0) server.Misbehave(State, desk::Fault::Delay(answersAfter).Times(1));
    TapWidget("miniGameWidgetSlotWithoutChallenges", "Button");
  }
  // Takes the name of each popup that will be open and the button that closes it. The map is
  // passed by value because its entries are taken out as they are used. The stage placed is 6, so
  // collecting it brings the sale of stage 7, and closing that shows stage 9 of 15.
  void WinStageAndClose(std::map<std::string, const char*> pages) {
    const char* end = "MG_COMPLETED_SCREEN";
    // Counts the popup rather than asking for the one on top, since the store may cover it.
    WaitUntil("the stage's end", [end] { return PopupManager::CheckForPopupCountByName(end) > 0; });
    // If something covers the prize, pages must have an entry for the store: taking out a missing
    // key gives an empty node, which has nothing mapped. Once taken, the store is not looked for
    // again by the loop below.
    if (!PopupManager::IsPopupDisplaying(end)) Tap(pages.extract("OPEN_STORE").mapped());  // behind which it waits
    CollectStage();
    Tap("closePopupBtn");
    WaitForText("titleNameText", "Stage 9/15");
    while (!pages.empty()) {  // in whichever order the two fingers have opened them
      WaitUntil("one of them", [&] { return pages.contains(NamesOfPopups().back()); });
      Tap(pages.extract(NamesOfPopups().back()).mapped());
    }
    PlayToTheEnd();
  }
  void Shoot(int target, const char* finds) {
    Player()["itemNext"] = finds;
    Tap("Target" + std::to_string(target) + "/childTransform/btn");
    // Ends when the server has used up the find, which may be before its answer reaches the
    // screen. Without this wait a second shot could overwrite itemNext while the first still needs
    // it.
    WaitUntil("the shot has arrived", [this] { return Player()["itemNext"].IsNull(); });
  }
  void CollectStage() {
    WaitForPopup("MG_COMPLETED_SCREEN");
    // The button is used twice: first it brings up the loot, and after 3.2 seconds it takes the
    // loot and leaves. The caller waits for the next stage itself.
    Tap("MgCompletedStage_Popup(Clone)/board/go");
    Run(3.2);
    Look("mini_game_loot");
    Tap("MgCompletedStage_Popup(Clone)/board/go");
  }
  // Stage 6 is placed as won. Collecting it leads to stage 7, whose sale opens without a tap, and
  // there this returns.
  void MeetMerchant() {
    PrepareAt(0, 6, 1, true);
    Start(Veteran({"mini game"}));
    Explore();
    CollectStage();
    WaitForPopup(Sale);
  }
  void Leave() {
    Tap("parent/closeBtn");
    WaitForNoPopup();
  }
  static bool IsMarkerOn(const std::string& island) {
    // The marker has to stand at the island's own position, so this is false while the ship is
    // between two of them.
    return World::Find("playerMarker")->place.LocalPosition() == World::Find(island)->place.LocalPosition();
  }
};

TEST_F(MiniGameJourney, TheFifthStageBringsABoosterThatTheButtonShows) {
  PrepareAt(0, 4, 1);
  Start(Veteran({"mini game"}));
  Explore();
  Shoot(0, "part");
  CollectStage();
  WaitForText("titleNameText", "Stage 6/15");
  Leave();
  WaitFor("boosterController/booster");
  Run(1);
  Look("booster");
}

TEST_F(MiniGameJourney, ANewVoyageIsTaughtAndItsFirstStagePays) {
  // Neither PrepareAt nor the two preferences are used here, so the tutorial, the rounds and the
  // first encounter's introduction come up one after another and are each closed in turn.
  Start(Veteran({"mini game"}));
  WaitForPopup(Map);
  Tap("miniGameTutorialParent/board/nextBtn");
  Tap("acceptBtn");
  WaitFor("handPointer");
  Look("mini_game_map");
  Tap("exploreBtn");
  Tap("MG_Rounds_Popup(Clone)/board/_closeButton");
  Run(1);
  Look("mini_game_first_encounter");
  Tap("MgEncounterFirstTime_Popup(Clone)/board/go");
  WaitFor("ftueObject");
  Run(0.5);
  Look("mini_game_encounter");
  Tap("parent/closeBtn");
  Run(1);
  Look("mini_game_leaving");
  Tap("areYouSure/board/go");
  Run(1);
  auto before = desk::Coins(Player());
  Shoot(0, "coins");
  Shoot(1, "none");
  Shoot(2, "part");
  Run(1.7);
  Look("mini_game_shots");
  CollectStage();
  WaitForText("titleNameText", "Stage 2/15");
  EXPECT_EQ(game.Read("keysAmountText"), "x1");  // the stage's prize
  EXPECT_GT(desk::Coins(Player()), before);
  Tap("infoBtn");
  Tap("MgInfo(Clone)/board/closeBtn");
  Leave();

  OpenMap();
  // The map first shows where the player was and then sails on, so the marker starts at the island
  // just won. On the later visit it already stands on island1, as that voyage has been shown.
  EXPECT_TRUE(IsMarkerOn("island0"));
  WaitUntil("the ship has sailed", [] { return IsMarkerOn("island1"); });
  Tap("miniGameNextEncounterPopup/board/go");
  WaitFor("titleNameText");
  Run(1);
  Leave();
  OpenMap();
  EXPECT_TRUE(IsMarkerOn("island1"));
  Leave();
}

TEST_F(MiniGameJourney, ANewVoyageIsAnnouncedThoughItsAnswerComesLate) {
  Prepare(Veteran({"mini game"}));
  server.Misbehave(State, desk::Fault::Delay(4).Times(1));
  Start();
  WaitForPopup(Map);
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(MiniGameJourney, NewsThatGetLostCloseNoEncounter) {
  PrepareAt(0, 1, 2);
  Start(Veteran({"mini game"}));
  Explore();
  Leave();
  Provoke("cant reach host");
  // The question for news is never answered. The encounter opens all the same, and the shot after
  // twenty seconds shows that giving up on the question did not close it.
  server.Misbehave(State, desk::Fault::Silence().Times(1));
  EnterMachine(1101);
  TapWidget("miniGameWidgetSlotWithoutChallenges", "Button");
  Run(20);
  Shoot(0, "none");
  Leave();
}

TEST_F(MiniGameJourney, ASpinsKeyOpensTheEncounterUntilItIsLeftWithoutAShot) {
  PrepareAt(0, 10, 0);
  StartAt(1101, Veteran({"mini game"}));
  Run(1);
  Look("mini_game_bet");
  // The encounter opens by itself for these two keys and is left without a shot. The next key then
  // adds to the count, 2 + 1 = 3, but opens nothing, even after six seconds.
  Player()["keysNext"] = 2;
  Spin("nothing");
  WaitForText("keysAmountText", "x2");
  Run(0.6);
  Look("mini_game_ten_targets");
  Leave();
  Player()["keysNext"] = 1;
  Spin("nothing");
  Run(6);
  EXPECT_FALSE(Shows("MG_ENCOUNTER_SCREEN"));
  EXPECT_EQ(game.Read("miniGameWidgetSlotWithoutChallenges/NotificationParent/NotificationText"), "3");

  Tap("miniGameWidgetSlotWithoutChallenges/Button");
  Shoot(4, "coins");
  Shoot(5, "coins");
  Leave();  // before any of their coins have flown: the top bar names the sum
  Run(20);
}

TEST_F(MiniGameJourney, WhoTapsForItDuringFreeSpinsNeedNotWaitForTheEnd) {
  PrepareAt(0, 1, 2);
  StartAt(1101, Veteran({"mini game"}));
  Spin("free spins");
  // One free spin has been played and others are still to come. The encounter has to open within
  // five seconds all the same, and PlayToTheEnd then finishes the rest behind it.
  PlayUntil("a free spin", [this] { return Seat()["played"].Int() == 1; });
  TapWidget("miniGameWidgetSlotWithoutChallenges", "Button");
  WaitForPopup("MG_ENCOUNTER_SCREEN", 5);
  Run(2);
  Leave();
  PlayToTheEnd();
}

TEST_F(MiniGameJourney, AStageIsWonAlsoOverABonusGame) {
  OpenOverBonusGame();
  WinStageAndClose({{"MG_ENCOUNTER_SCREEN", "parent/closeBtn"}});
}

TEST_F(MiniGameJourney, AndAlsoWhenTheStoreWasTappedWithIt) {
  OpenOverBonusGame();
  // Pressed on the button itself rather than through a tap, so that it counts although the
  // encounter is already opening.
  World::Find("CoinStoreButton")->Get<Button>()->Press();  // with another finger
  WinStageAndClose(
      {{"MG_ENCOUNTER_SCREEN", "parent/closeBtn"}, {"OPEN_STORE", "CoinStore_Modular(Clone)/closeButton"}});
}

TEST_F(MiniGameJourney, AndAlsoWhenItComesLaterThanThatStore) {
  // With the state three seconds late, the store is there first and the encounter comes after it.
  // The stage's end may then appear in another order than in the test before, which
  // WinStageAndClose allows for.
  OpenOverBonusGame(3);
  World::Find("CoinStoreButton")->Get<Button>()->Press();
  WinStageAndClose(
      {{"MG_ENCOUNTER_SCREEN", "parent/closeBtn"}, {"OPEN_STORE", "CoinStore_Modular(Clone)/closeButton"}});
}

TEST_F(MiniGameJourney, AStageIsWonAlsoWhenTheLoungeWasTappedBeforeTheMap) {
  std::set<std::string> features{"mini game", "infinite challenges", "lounge", "lobby column"};
  PrepareAt(0, 6, 1, true, features);
  Start(Veteran(features));
  // This visit brings the package, so the later press on the widget opens the map instead of
  // fetching.
  OpenMap();
  Tap("parent/closeBtn");
  WaitForNoPopup();
  TapUntil("LoungeButton/btn", [] { return PopupManager::IsPopupDisplaying("INFINITE_CHALLENGES_POPUP"); });
  World::Find("miniGameWidgetLobby")->FindDeep("Button")->Get<Button>()->Press();  // with another finger
  WaitForPopup(Map);
  Tap("exploreBtn");
  CollectStage();
  Tap("closePopupBtn");
  WaitForText("titleNameText", "Stage 9/15");
  Tap("parent/closeBtn");
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(MiniGameJourney, OnASlowLineItOpensForWhoeverWaitsForItAndForNobodyElse) {
  PrepareAt(0, 7, 1);
  StartAt(1101, Veteran({"mini game"}));
  // Stage 7 has nothing but its sale, and the sale comes four seconds late. Two seconds after the
  // title the screen still has to hold back touches, so that nobody closes it before the sale is
  // there.
  server.Misbehave("popup/get_multi_popup", desk::Fault::Delay(4).Times(1));
  TapWidget("miniGameWidgetSlotWithoutChallenges", "Button");
  WaitFor("titleNameText");
  Run(2);
  EXPECT_FALSE(TakesTouches()) << "who left before the merchant has come would find an empty sea";
  WaitForPopup(Sale);
  Tap("closePopupBtn");
  WaitForText("titleNameText", "Stage 9/15");
  Leave();

  // From here on the state takes six seconds. Whoever taps waits for it with touches held back.
  // The keys of the later spin start an opening too, but the machine is left first, and after
  // eight seconds no encounter may have followed to the lobby.
  server.Misbehave(State, desk::Fault::Delay(6));
  Tap("miniGameWidgetSlotWithoutChallenges/Button");
  Run(0.5);
  EXPECT_FALSE(TakesTouches());
  WaitFor("titleNameText");
  Shoot(0, "none");
  Leave();
  Player()["keysNext"] = 2;
  Spin("nothing");
  WaitForReels();
  LeaveMachine();
  Run(8);
  EXPECT_FALSE(Shows("MG_ENCOUNTER_SCREEN"));
}

TEST_F(MiniGameJourney, WithoutKeysAShotOffersSome) {
  PrepareAt(0, 1, 0);
  Start(Veteran({"mini game"}));
  Explore();
  Tap("Target0/childTransform/btn");
  WaitForPopup(Sale);
  Tap("BuyButton0");
  WaitFor("collect");
  // The tile names ten tries and the count starts from 0, so "x10" must follow. The gift of four
  // then makes "x14".
  EXPECT_EQ(game.Read("RewardTile(Clone)/Amount"), "x10");
  Run(4.5);
  Tap("collect");
  WaitForText("keysAmountText", "x10");
  desk::SendPrizes(*casino, {Json::Object{{"giftType", 13}, {"amountOfGameKeys", 4}}, Json::Object{{"giftType", 33}}},
                   "test");
  WaitForText("keysAmountText", "x14");
  Tap("parent/keys/_salePopupButton");
  WaitFor("MgSoldOut_Popup(Clone)");
  Run(1);
  Look("mini_game_sold_out");
  Tap("MgSoldOut_Popup(Clone)/board/go");
  Run(1);
  // Changed in the server's record alone, so the next shot spends the last key there. The purchase
  // has been made, so a tap without keys now leads to the popup for being out of them and not to
  // the sale.
  desk::At(Player()["keyGame"], "keys") = 1;
  Shoot(0, "none");
  Run(1);
  Tap("Target1/childTransform/btn");  // he has sold out
  Run(1);
  Look("mini_game_no_keys");
  Tap("MgOutOfCoins_Popup(Clone)/board/go");
  Run(1);
  Leave();
  EXPECT_TRUE(game.Shows("miniGameWidgetLobby/boosterController/booster"));
  Look("mini_game_lobby");
}

TEST_F(MiniGameJourney, TheLastShotsCoinsAreNotAddedToAPurchaseThatHasThem) {
  PrepareAt(0, 1, 1);
  Start(Veteran({"mini game"}));
  Explore();
  Shoot(0, "coins");
  // The sale is opened right after the shot, while its coins may still be on their way. The server
  // has booked them already, so the balance that comes with the purchase includes them, and adding
  // them again would count them twice.
  Tap("parent/keys/_salePopupButton");
  WaitForPopup(Sale);
  Tap("BuyButton0");
  WaitFor("collect");
  Run(4.5);
  Tap("collect");
  Leave();
}

TEST_F(MiniGameJourney, ASaleStageIsPassedWhenItsSaleCloses) {
  MeetMerchant();
  server.Misbehave("lounge/mini_game_advance_next_stage", desk::Fault::Delay(2).Times(1));
  Tap("closePopupBtn");
  WaitForText("titleNameText", "Stage 9/15");
  Leave();
}

TEST_F(MiniGameJourney, TheMerchantsDealBringsTheTriesThatItShows) {
  MeetMerchant();
  // Read now rather than taken as the 1 that MeetMerchant places, since the stage just collected
  // may have paid keys as well. The deal has to add exactly ten to this.
  auto keys = Player()["keyGame"]["keys"].Int();
  Tap("BuyButton0");
  WaitFor("collect");
  EXPECT_EQ(game.Read("RewardTile(Clone)/Amount"), "x10");
  EXPECT_EQ(World::Find("RewardTile(Clone)")->Find("Icon")->Get<Image>()->sprite->name, "cannon_balls");
  Run(4.5);
  Tap("collect");
  WaitForText("titleNameText", "Stage 9/15");
  WaitForText("keysAmountText", Format("x{0}", keys + 10));
  Leave();
}

TEST_F(MiniGameJourney, TheMapPassesASaleStageWhoseSaleCannotBeHad) {
  PrepareAt(0, 7, 1);
  Start(Veteran({"mini game"}));
  // An empty list means there is no sale for stage 7. The map cannot stop there, so it passes the
  // stage by itself and sails to island8, which the encounter calls stage 9.
  casino->On("popup/get_multi_popup", [](const desk::Request&, desk::Player&) {
    return Json::Object{{"popups", Json::List{}}};
  });
  MiniGameCoreManager::Find()->AdvancedToNextPage = true;
  OpenMap();
  WaitUntil("the ship has sailed past it", [] { return IsMarkerOn("island8"); });
  WaitFor("exploreBtn");
  Look("mini_game_map_halfway");
  Leave();
}

TEST_F(MiniGameJourney, TheLastStagePaysTheRoundAndTheLastRoundEndsTheEvent) {
  PrepareAt(1, 14, 5);
  Start(Veteran({"mini game"}));
  Explore();
  Shoot(0, "coins");
  Shoot(1, "part");
  Run(2.5);
  // Server and client both know by now that the round is won. The prize is held back until the hit
  // has been seen, so it must not be there after 2.5 seconds but has to come later.
  EXPECT_FALSE(game.Shows("_roundCell")) << "the last shot is seen to hit";
  WaitFor("_roundCell");
  EXPECT_EQ(game.Read("_roundCell/_stageText"), "Round 2");
  Run(4);
  Look("mini_game_round");
  Tap("MgCompletedRound_Popup(Clone)/board/go");
  WaitForText("titleNameText", "Stage 1/15");
  Tap("_mgRoundButton");
  Run(1.5);
  Tap("MG_Rounds_Popup(Clone)/board/_closeButton");
  Leave();

  // Skips the fourteen stages before the last of the third round. Only the server's record
  // changes, and the map learns of it when it is opened next.
  desk::At(Player()["keyGame"], "stage") = 14;
  OpenMap();
  Tap("miniGameNextEncounterPopup/board/go");  // the ship sails there first
  WaitFor("titleNameText");
  Shoot(0, "part");
  WaitForPopup("MG_COMPLETED_EVENT");
  Run(1);
  Look("mini_game_event");
  EXPECT_EQ(game.Read("MgLootItem(Clone)/titleText"), "3h") << "the boost of experience";
  Tap("MgCompletedEvent_Popup(Clone)/board/go");
  WaitForNoPopup();
  EXPECT_FALSE(World::Find("MiniGameSideButton"));

  TakeBreak(601);  // the next login begins another
  // The placed record named anna, so another name shows that the server has begun a new event.
  WaitUntil("a captain is chosen", [this] { return desk::At(Player()["keyGame"], "captain").Text() == "marco"; });
  WaitFor("miniGameWidgetLobby");
  WaitForLobby();
}

TEST_F(MiniGameJourney, RefusalsSayWhyAndPayNothing) {
  Provoke("not now");
  PrepareAt(0, 1, 2);
  Start(Veteran({"mini game"}));
  for (auto* question : {Unlock, Advance})
    casino->On(question, [](const desk::Request&, desk::Player&) { return Json::Object{{"error", "not now"}}; });
  auto readWhy = [this] {
    Tap("NetworkErrorPopup(Clone)/panel/answer");
    // The refusal closes the encounter along with its own popup, so the test has to explore again
    // before it can try the advance.
    WaitForNoPopup();
  };
  Explore();
  Tap("Target0/childTransform/btn");
  readWhy();
  desk::At(Player()["keyGame"], "isWon") = true;
  Explore();
  CollectStage();
  readWhy();
}

TEST_F(MiniGameJourney, WhomTheServerHasToldNothingYetSeesNoEmptyMap) {
  Provoke("Code-500");
  PrepareAt(0, 1, 2);
  // The refusal lasts until Behave, so the client starts without any state. A tap must then give
  // the reason in place of a map without content; later the client asks again by itself, for which
  // the wait allows 60 seconds.
  server.Misbehave(State, desk::Fault::Refusal(500));
  Start(Veteran({"mini game"}));
  TapWidget("miniGameWidgetLobby", "Button");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  server.Behave();
  WaitForText("miniGameWidgetLobby/NotificationParent/NotificationText", "2", 60);
  OpenMap();
  Leave();
}

TEST_F(MiniGameJourney, CoinsWhoseTargetHasGoneAreNamedAllTheSame) {
  PrepareAt(0, 1, 3);
  Start(Veteran({"mini game"}));
  for (int target : {0, 1}) {
    Explore();
    if (target == 0) {
      Shoot(target, "coins");
    } else {  // the answer comes later still
      server.Misbehave(Unlock, desk::Fault::Delay(2).Times(1));
      Player()["itemNext"] = "coins";
      // Shoot is of no use here: it waits until the server has used the find, and the screens are
      // to close while the question is still on its way. In the first pass the answer is there
      // before they close.
      World::Find("Target1")->FindDeep("btn")->Get<Button>()->Press();
    }
    PopupManager::removeAllPopupAndCloseCurrent();
    Run(20);  // a sum that no screen names would be told by then
  }
  Explore();
  Shoot(2, "coins");
  Leave();
  Run(20);
}

TEST_F(MiniGameJourney, AWonStageThatAKeyBringsUpHoldsNoAutoSpin) {
  PrepareAt(0, 1, 0, true);
  StartAt(1101, Veteran({"mini game"}));
  // The placed stage is won already, so this visit collects it and moves the server from stage 1
  // to 2. The key won later has to bring the second prize, which leads to stage 3.
  TapWidget("miniGameWidgetSlotWithoutChallenges", "Button");  // fetches the package
  CollectStage();
  Leave();
  // Leaving without a shot stops keys from opening the encounter, so it is switched on again for
  // the key that follows.
  MiniGameCoreManager::Find()->ShouldOpenEncounterOnKeyReceived = true;
  desk::At(Player()["keyGame"], "isWon") = true;
  Player()["keysNext"] = 1;
  HoldSpinButton();
  WaitForPopup("MG_COMPLETED_SCREEN");
  WaitUntil("the next stage", [this] { return Player()["keyGame"]["stage"].Int() == 3; });
  // Nothing is tapped: with the spin button held down, the prize and the encounter have to collect
  // and close themselves so that the spins can go on.
  WaitForNoPopup(60);
}

TEST_F(MiniGameJourney, ItsScreensCloseWithTheEvent) {
  PrepareAt(0, 1, 2);
  desk::At(Player()["keyGame"], "ends") = desk::Now() + 40 * desk::Second;
  Start(Veteran({"mini game"}));
  OpenMap();
  desk::SendPrizes(*casino, {Json::Object{{"giftType", 13}, {"amountOfGameKeys", 4}}}, "test");
  WaitForText("keysAmountText", "x6");
  Tap("TimeIsUpPopup(Clone)/panel/answer", 60);
  WaitForNoPopup();
  // The event is over, so asking for it by its action gives a message, and the map must still be
  // closed three seconds after that is read.
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_MINIGAME);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Run(3);
  EXPECT_FALSE(Shows(Map));
}

TEST_F(MiniGameJourney, OneWarningOfLowMemoryDoesNotLockItForTheWholeEvening) {
  PrepareAt(0, 1, 2);
  casino->OnLogin([](Json& answer, auto&) { desk::At(answer, "user/enableBySwitch/lowMemoryFeature") = true; });
  Start();
  // Not from the allocator, which holds back under the sanitizers what was freed.
  constexpr size_t Much = 200 << 20;
  // Takes 200 MiB. MAP_POPULATE fills the pages at once; without it they would be reserved but not
  // yet used, and memory would not look any lower.
  void* much = mmap(nullptr, Much, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_POPULATE, -1, 0);
  // Told while the pages are still held, so that the warning meets memory that really is low. They
  // are given back before the map is opened, which must then work.
  World::TellLowMemory();
  munmap(much, Much);
  OpenMap();
  Leave();
}

TEST_F(MiniGameJourney, AStageThatWasWonBeforeTheEndStillPays) {
  PrepareAt(0, 1, 2);
  desk::At(Player()["keyGame"], "ends") = desk::Now() + 30 * desk::Second;
  Start(Veteran({"mini game"}));
  Explore();
  Shoot(0, "part");
  // The event ends 30 seconds after it was set, so the prize is collected after the end and must
  // still be paid. The next test waits 110 seconds instead and finds it too late: the time allowed
  // for collecting runs out between the two.
  Run(40);
  auto before = desk::Coins(Player());
  CollectStage();
  WaitForNoPopup();
  EXPECT_GT(desk::Coins(Player()), before);
}

TEST_F(MiniGameJourney, WhoCollectsAWonStageTooLateReadsWhereItIs) {
  Provoke("The stage is not won");
  PrepareAt(0, 1, 2);
  desk::At(Player()["keyGame"], "ends") = desk::Now() + 30 * desk::Second;
  Start(Veteran({"mini game"}));
  Explore();
  Shoot(0, "part");
  Run(110);
  CollectStage();
  Run(1);
  Look("too_late");
  // The prize is no longer paid on the screen. The answer leads to the inbox, where the letter
  // with it is waiting.
  Tap("TimeIsUpPopup(Clone)/panel/answer");
  Tap("panel/close");  // of the inbox, with the letter
  WaitForNoPopup();
}

TEST_F(MiniGameJourney, ARoundThatWasWonInTimeComesByLetterAfterItsEnd) {
  PrepareAt(0, 14, 0, true);
  Start(Veteran({"mini game"}));
  // Ended only after the start, so the client has seen the event with its last stage won but not
  // collected. The server then sends the prizes as letters.
  desk::At(Player()["keyGame"], "ends") = desk::Now();
  auto before = desk::Coins(Player());
  WaitForPopup("NEW_INBOX", 90);
  Tap("updatesTab");
  for (int letter = 0; letter < 2; ++letter) {  // coins, and a boost of experience
    Run(1);
    Look("letter");
    EXPECT_EQ(game.Read("_titleText"), "The bay has closed");
    Tap("_readButton");
    // Two letters are waiting, so one message is left after the first is read and none after the
    // second. Waiting here keeps the next tap from reading the same letter again.
    WaitUntil("it is read", [&] { return Player()["messages"].Size() == std::size_t(1 - letter); });
  }
  EXPECT_EQ(desk::Coins(Player()),
            before + (6 + 15 * desk::gifts::KeyGameRound) * desk::UsualBet(desk::LevelOf(Player())));
  Tap("panel/close");
  WaitForNoPopup();
}

TEST_F(MiniGameJourney, AServerThatNeverLeavesTheStartIsNotAskedForEver) {
  Prepare(Veteran({"mini game"}));
  int asked = 0;
  casino->On(Advance, [&asked](const desk::Request&, desk::Player&) {
    ++asked;
    // Each answer says that the event is still at its start, so the client would have reason to
    // advance again for ever. It must stop after three questions, and the five seconds below show
    // that no fourth one comes.
    return Json::Object{{"usersStageData", Json::Object{{"type", "Start"}}}};
  });
  Preferences::SetInt(ConstPlayerPrefs::MINI_GAME_PROGRESSION_MAP_TUTORIAL, 1);
  Start(Veteran({"mini game"}));
  WaitUntil("it is asked three times", [&] { return asked == 3; });
  Run(5);
  EXPECT_EQ(asked, 3);
}

TEST_F(MiniGameJourney, AChallengeCountsSpinsAndAwardsKeys) {
  std::set<std::string> switches{"mini game", "key challenges"};
  PrepareAt(0, 1, 0, false, switches);
  StartAt(1101, Veteran(switches));
  Player()["keysNext"] = 0;
  Play("nothing");
  EXPECT_EQ(game.Read("miniGameWidgetSlot/expandedPanel/_progressionObject/bar"), "1 / 10");
  Look("mini_game_challenge");
  // A reference into the server's own list, so that the lines below change the tasks that its next
  // answers tell of.
  auto& tasks = desk::At(Player()["keyGame"], "challenges/tasksList").MakeList();
  // One spin in place of the nine still open, so the next one completes the task. Its two keys
  // then show on the widget.
  desk::At(tasks[0], "numLeft") = 1;
  desk::At(tasks[1], "popupOnCompleteMobileGeneral") = "keys_sale";
  Player()["keysNext"] = 0;
  Spin("nothing");
  WaitForPopup(Sale);
  Tap("closePopupBtn");
  WaitForText("miniGameWidgetSlot/NotificationParent/NotificationText", "2");
  Run(8);
  auto challenge = [this] { return game.Read("miniGameWidgetSlot/expandedPanel/_challengeText"); };
  desk::At(tasks[1], "numLeft") = 1;  // the first spin that counts is enough
  Player()["keysNext"] = 0;
  Play("win");
  EXPECT_THAT(challenge(), testing::StartsWith("Win "));
  Run(8);
  Tap("miniGameWidgetSlot/Button");
  Run(0.5);
  // Right after the winning spin the panel still named the finished challenge. After the wait and
  // the tap it has moved on to the one that follows.
  EXPECT_THAT(challenge(), testing::StartsWith("Bet "));
  TapWidget("miniGameWidgetSlot", "openMiniGameBtn");
  Leave();
}

TEST_F(MiniGameJourney, WithoutAChallengeLeftTheWidgetsPictureLeadsToTheEncounter) {
  std::set<std::string> switches{"mini game", "key challenges"};
  PrepareAt(0, 1, 1, false, switches);
  // Has today's number but no tasks, as if all of today's challenges were done. A tap on the
  // picture then has no panel to work and opens the encounter, where the test before had to use a
  // button of its own.
  desk::At(Player()["keyGame"], "challenges") = Json::Object{{"day", desk::Now() / desk::Day}};
  StartAt(1101, Veteran(switches));
  TapWidget("miniGameWidgetSlot", "Button");
  WaitForPopup("MG_ENCOUNTER_SCREEN");
  Leave();
}

TEST_F(MiniGameJourney, TheWidgetsWearTheServersPicturesAndLockBelowItsBet) {
  std::set<std::string> switches{"mini game", "key challenges"};
  PrepareAt(0, 1, 0, false, switches);
  casino->OnLogin([picture = desk::ServePicture(*casino, "General/key")](Json& answer, auto&) {
    for (std::string name : {"bets_groups", "miniGameBetsWeight"})
      desk::At(answer, "user/enableBySwitch/" + name) = true;
    for (std::string name : {"lobbyWidgetIcon", "slotWidgetIcon", "widgetBGImageURL", "widgetLockImageURL"})
      desk::At(answer, "user/miniGamesData/clientData/" + name) = picture();
  });
  // Far above the bets in play, so the widget has to show its lock in place of the progress.
  std::int64_t least = 900'000'000'000;
  casino->OnDocument("game data", [&](Json& data, auto&) { desk::At(data, "miniGameChallengesQualifiedBet") = least; });
  StartAt(1101, Veteran(switches));
  WaitFor("miniGameWidgetSlot/expandedPanel/_raiseYourBetLockLabel");
  Run(1);
  Look("mini_game_pictures");
  EXPECT_FALSE(game.Shows("miniGameWidgetLobby"));
  EXPECT_FALSE(game.Shows("miniGameWidgetSlot/expandedPanel/_progressionObject"));
  auto pictureOf = [](const char* name) { return World::Find("miniGameWidgetSlot")->Find(name)->Get<Image>()->sprite; };
  EXPECT_EQ(pictureOf("Button")->PixelSize(), pictureOf("expandedPanel/box")->PixelSize());

  // The handler above holds least by reference, so the next time the document is served it tells
  // of 1. Leaving the machine and entering it again is what brings the new limit to the widget.
  least = 1;
  LeaveMachine();
  Look("mini_game_pictures_lobby");
  EnterMachine(1101);
  Run(1);
  EXPECT_TRUE(game.Shows("miniGameWidgetSlot/expandedPanel/_progressionObject"));
}

TEST_F(MiniGameJourney, TheMapAndTheMazeTakeTurnsAndWhatANewLoginOvertakesCountsOnce) {
  PrepareAt(2, 14, 5, false, {"key games"});
  Preferences::SetInt(ConstPlayerPrefs::MAZE_STAGE_TUTORIAL, 1);
  Preferences::SetInt("MAZE_ROUNDS_POPUP_FIRST_TIME_2", 1);
  mayLosePushes = true;
  // Comes back as a new login while an answer is still under way. The server has already booked
  // what that answer would have told, so a popup names it, and the nine seconds outlast the
  // delayed answer of eight, which must not count it a second time.
  auto logInAgain = [this] {
    TakeBreak(601);
    Tap("UntoldPrizesPopup(Clone)/panel/answer");
    WaitForNoPopup();
    WaitForLobby();
    Run(9);
    ExpectServersBalance();
  };
  Start();
  Explore();
  server.Misbehave(Unlock, desk::Fault::Delay(8).Times(1));
  Shoot(0, "coins");
  logInAgain();
  Explore();
  server.Misbehave(Advance, desk::Fault::Delay(8).Times(1));
  Shoot(1, "part");
  // Rounds are 0 to 2, so 3 means that the event is behind the player, and the login that follows
  // brings the maze in its place.
  WaitUntil("the event is finished", [this] { return Player()["keyGame"]["round"].Int() == 3; });

  logInAgain();
  EXPECT_FALSE(World::Find("MiniGameSideButton"));
  TapWidget("MazeSideButton", "Button");
  Player()["itemNext"] = "coins";
  server.Misbehave(Unlock, desk::Fault::Delay(8).Times(1));
  Tap("_leftMidDoor/_doorButtonObject");
  // The server has used the find, but the answer is still eight seconds away. The maze is then
  // ended, so that the login meets a lost prize and a new event at once.
  WaitUntil("the door is open", [this] { return Player()["itemNext"].IsNull(); });
  desk::At(Player()["keyGame"], "ends") = desk::Now();
  auto keysLeft = Player()["keyGame"]["keys"].Int();

  logInAgain();
  EXPECT_FALSE(World::Find("MazeSideButton"));
  EXPECT_EQ(Player()["keyGame"]["keys"].Int(), keysLeft + 3) << "some may have been bought";
  desk::SendPrizes(*casino, {Json::Object{{"giftType", 13}, {"amountOfGameKeys", 4}}}, "test");
  // The login left three keys more than before, and the gift adds four: together seven more.
  WaitForText("miniGameWidgetLobby/NotificationParent/NotificationText", std::to_string(keysLeft + 7));
  OpenMap();
  EXPECT_EQ(game.Read("partsFoundText"), "1/3");
  EXPECT_EQ(Player()["keyGame"]["captain"].Text(), "marco");
  Leave();
}

TEST_F(MiniGameJourney, TheGrandPrizeIsNamedThoughItsAnswerWasLost) {
  Provoke("");
  PrepareAt(2, 14, 1);
  Start(Veteran({"mini game"}));
  Explore();
  // The server has finished the event, but the answer naming the grand prize is unreadable. The
  // end must come up with a prize on it all the same, not with an empty line.
  server.Misbehave(Advance, desk::Fault::Broken().Times(1));
  Shoot(0, "part");
  WaitForPopup("MG_COMPLETED_EVENT");
  EXPECT_NE(game.Read("_prizeText"), "");
  Tap("MgCompletedEvent_Popup(Clone)/board/go");
  WaitForNoPopup();
}

TEST_F(MiniGameJourney, ARoundThatWasWonOnAnotherDeviceIsNews) {
  PrepareAt(0, 14, 1);
  Start(Veteran({"mini game"}));
  // The widget's timer shows that the client has had its first state. Changed any earlier, the new
  // round would be all it ever knew and no news.
  WaitFor("miniGameWidgetLobby/TimerTextTMP");
  desk::At(Player()["keyGame"], "round") = 1;
  desk::At(Player()["keyGame"], "stage") = 0;
  OpenMap();
  WaitFor("MgSecondRoundIntro_Popup(Clone)");
  Run(1);
  Look("mini_game_round_two");
  Tap("MgSecondRoundIntro_Popup(Clone)/board/go");
  Run(1);
  Leave();
}

TEST_F(MiniGameJourney, AMachineTellsOfARoundThatWasWonOnAnotherDevice) {
  PrepareAt(0, 14, 5);
  StartAt(1136, Veteran({"mini game"}));
  Fetch("miniGameWidgetSlotWithoutChallenges", "Button");
  desk::At(Player()["keyGame"], "round") = 1;
  desk::At(Player()["keyGame"], "stage") = 0;
  TapWidget("miniGameWidgetSlotWithoutChallenges", "Button");
  WaitFor("titleNameText");
  Shoot(0, "part");
  // The encounter opened in round two without a word about it. The introduction comes only now,
  // once the first stage there has been collected.
  CollectStage();
  WaitFor("MgSecondRoundIntro_Popup(Clone)");
  Run(1);
  Tap("MgSecondRoundIntro_Popup(Clone)/board/go");
  Run(1);
  Leave();
}

// The server asks for no captain: Marco is taken.
TEST_F(MiniGameJourney, AnotherCaptainCanBeChosen) {
  PrepareAt(0, 1, 2);
  Start(Veteran({"mini game"}));
  // Taken away after the start, and the choice is then opened by hand. The first button has to
  // write its captain into the server's record, after which the map opens as usual.
  desk::At(Player()["keyGame"], "captain") = nullptr;
  MiniGameCoreManager::Find()->LoadObjFromBundleAndOpenAsPopup("MgSelection_Popup", Popup::Named("CAPTAIN"),
                                                               SHOW_POPUP_STATE::OPEN);
  Tap("firstCharBtn");
  WaitForNoPopup();
  EXPECT_EQ(desk::At(Player()["keyGame"], "captain").Text(), "anna");
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_MINIGAME);
  WaitForPopup(Map);
  Leave();
}

// The first maze would take what is bought at the map.
TEST_F(MiniGameJourney, TheFirstMazeWaitsForTheNextLogin) {
  PrepareAt(0, 1, 0, false, {"mini game", "maze ftue"});
  Player()["level"] = 17;
  StartAt(1101);
  Player()["experience"] = 1'000'000'000;
  Spin("nothing");
  Run(4);
  // The level at which the first maze begins is reached, yet its button must stay away as long as
  // the map is running.
  EXPECT_EQ(Player()["level"].Int(), 18);
  EXPECT_FALSE(game.Shows("MazeSideButton"));
  desk::SendPrizes(*casino, {desk::ItemsPrize(desk::KeysGift, 1, {{"amountOfGameKeys", 10}})}, "gift");
  // The keys have to arrive in the map's record, which began with none, and not in that of a first
  // maze.
  EXPECT_EQ(Player()["keyGame"]["keys"].Int(), 10);
  LeaveMachine();
}

}  // namespace
