// The chase follows the player into a machine, and goes from task to task.
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Wallet.h"
#include "engine/platform/Preferences.h"
#include "features/chase/VoraChaseController.h"
#include "features/chase/VoraChaseWidget.h"
#include "journeys/machines/MachineJourney.h"
#include "player/balance/CoinLedger.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "ui/PopupManager.h"

namespace {

class ChaseJourney : public MachineJourney {
 protected:
  // Gives a reference into the server's own record, so writing to it changes the player's task.
  // The game learns of that with the next answer or push and not by itself.
  engine::Json& Task(int index) { return desk::At(Player()["chase"], "tasksList").MakeList()[index]; }
  // The new end is written on the server, and the controller then has to fetch it. Without the
  // second step the game would go on counting to the old end.
  void EndSoon() {
    desk::At(Player()["chase"], "ends") = desk::Now() + 20 * desk::Second;
    VoraChaseController::Instance->GetChaseChallenges();
  }
  // Thirty seconds leave room for the 20 that EndSoon allows. After the message, the side button
  // has to disappear from the world and not just be hidden.
  void ExpectItsEndIsTold() {
    WaitForText("MissionDescriptionText", "Time's up!", 30);
    Run(0.7);
    Look("time_up");
    WaitUntil("the button has gone", [] { return !World::Find("VoraChaseSideButton"); });
  }
};

TEST_F(ChaseJourney, SpinsFinishATaskAndTheNextOneComesUp) {
  StartAt(1101, Veteran({"chase"}));
  EXPECT_TRUE(VoraChaseController::Instance->IsChaseAvailableInSlot());
  Play("nothing");
  EXPECT_EQ(game.Read("VoraChaseSideButton/progressionCanvasGroup/_progressionText"), "1 / 20");

  // Two steps down put the bet below what the task asks for. The spin that follows must leave the
  // 19 as it was and bring up the hint.
  for (int times = 0; times < 2; ++times) Tap("BetDecrease");
  Play("nothing");
  EXPECT_EQ(Task(0)["numLeft"].Int(), 19) << "the bet is too low";
  EXPECT_TRUE(game.Shows("VoraChaseSideButton/raiseYourBet"));
  Look("too_low");
  for (int times = 0; times < 2; ++times) Tap("BetIncrease");
  EXPECT_FALSE(game.Shows("VoraChaseSideButton/raiseYourBet"));

  // One spin short of the end, so the next spin closes the first of two repetitions. The same is
  // done again below for the second, and the counter goes from 1/2 to 2/2.
  desk::At(Task(0), "numLeft") = 1;
  Play("nothing");
  EXPECT_EQ(game.Read("sideButtonMissionCounterText"), "1/2");
  Look("chase");
  desk::At(Task(0), "numLeft") = 1;
  Spin("nothing");
  WaitFor("CompletedMissionObject");
  EXPECT_EQ(game.Read("MissionProgressText"), "COMPLETED");
  EXPECT_EQ(game.Read("_missionRepetitionsText"), "2/2");
  Tap("SpinBtn");
  WaitForReels();
  Spin("win");
  PlayToTheEnd();
  // The next task adds up coins instead of spins, so this one win counts with its amount.
  EXPECT_EQ(game.Read("VoraChaseSideButton/progressionCanvasGroup/_progressionText"), "9.5M / 120M");
  Tap("VoraChaseSideButton/Button");
  Run(0.5);
  EXPECT_THAT(game.Read("MissionDescriptionText"), testing::StartsWith("- Win "));
  WaitFor("PrizesContainer");
  Run(0.5);
  Look("chase_prizes");
}

TEST_F(ChaseJourney, AtAMachineItsEndIsTold) {
  StartAt(1101, Veteran({"chase"}));
  EndSoon();
  Play("nothing");
  ExpectItsEndIsTold();
}

TEST_F(ChaseJourney, InTheLobbyItsEndIsToldToo) {
  Start(Veteran({"chase"}));
  EndSoon();
  ExpectItsEndIsTold();
}

TEST_F(ChaseJourney, WhoBecomesPoorIsNotAskedForABetAboveTheirCoins) {
  StartAt(1101, Veteran({"chase"}));
  auto& bet = *Slot::instance->refs.credits;
  // A thirtieth of the bet, rounded down. With a bet of 3,000,000 the player gets 3,100,000, the
  // lost spin takes 3,000,000, and 100,000 are left.
  std::int64_t left = bet.totalBet() / 30;
  desk::SetBalance(Player(), bet.totalBet() + left);
  // Tells the game the balance that was just set on the server, so that both start the spin from
  // the same sum.
  CoinLedger::Correct({bet.totalBet() + left});
  Play("nothing");
  for (int step = 0; step < 9 && bet.totalBet() > left; ++step) Tap("BetDecrease");
  EXPECT_FALSE(game.Shows("VoraChaseSideButton/raiseYourBet"));
  Play("nothing");
  // Both spins have counted, 20 less 2, although the second was made with a much lower bet: it was
  // what the player could still afford.
  EXPECT_EQ(Task(0)["numLeft"].Int(), 18);
}

TEST_F(ChaseJourney, WhatASpinDoesForATaskIsToldOnceItsReelsStand) {
  StartAt(1101, Veteran({"chase"}));
  // Both set to one, so the coming win finishes the task at once and no repetition follows.
  desk::At(Task(0), "repetitions") = desk::At(Task(0), "numLeft") = 1;
  Spin("win");
  // At 0.4 seconds the reels still turn. Telling the task's end now would give the win away before
  // the player sees it.
  Run(0.4);
  EXPECT_EQ(Slot::instance->GetSlotState(), SlotState::spinning);
  EXPECT_NE(game.Read("MissionProgressText"), "COMPLETED");
  WaitForReels();
  WaitForText("MissionProgressText", "COMPLETED");
  PlayToTheEnd();
}

TEST_F(ChaseJourney, AMachineInWhichItDoesNotCountDoesNotPromiseIt) {
  // At this machine the chase does not count, so its button must be missing here and return in the
  // lobby.
  StartAt(1121, Veteran({"chase"}));
  EXPECT_FALSE(game.Shows("VoraChaseSideButton"));
  LeaveMachine();
  WaitFor("VoraChaseSideButton");
}

TEST_F(ChaseJourney, ItAnnouncesItselfAndItsWidgetOpensAtEachQuarter) {
  Start(Veteran({"chase", "chase_news"}));
  WaitFor("ActionButton");
  Run(1);
  Look("news");
  Tap("closePopupBtn");
  WaitForNoPopup();
  EnterMachine(machine = 1101);
  auto widget = World::Find("VoraChaseSideButton")->GetInChildren<VoraChaseWidget>(true);
  // Leaves the task at the given number: one more is written and the spin takes it off. The 10
  // seconds before it give an open widget time to close, so that an opening belongs to this spin.
  auto spinWith = [&](int left) {
    Run(10);
    EXPECT_FALSE(widget->IsWidgetOpen());
    desk::At(Task(0), "numLeft") = left + 1;
    Spin("nothing");
    return game.RunUntil([&] { return widget->IsWidgetOpen(); }, 6);
  };
  // Of 20 spins, 18 left means 2 done, a tenth, and the widget stays closed. With 14 left 6 are
  // done and the first quarter, 5, is passed, so it opens. With 13 left 7 are done, still short of
  // the second quarter at 10.
  EXPECT_FALSE(spinWith(18));
  EXPECT_TRUE(spinWith(14));
  EXPECT_FALSE(spinWith(13));
}

TEST_F(ChaseJourney, TwoTasksThatAreDoneOneAfterTheOtherAreBothTold) {
  StartAt(1101, Veteran({"chase"}));
  desk::At(Task(0), "repetitions") = 1;
  // Both tasks are one step from their end: the empty spin finishes the first and the win finishes
  // the second.
  for (int task : {0, 1}) desk::At(Task(task), "numLeft") = 1;
  Spin("nothing");
  WaitFor("CompletedMissionObject");
  Tap("SpinBtn");
  WaitForReels();
  Spin("win");
  WaitUntil("the second one", [this] {
    return game.Shows("CompletedMissionObject") && game.Read("MissionDescriptionText").starts_with("- Win ");
  });
  // Five looks, half a second apart, so the second message must stay up for more than two seconds.
  for (int i = 0; i < 5; ++i, Run(0.5)) EXPECT_TRUE(game.Shows("CompletedMissionObject")) << "long enough to be seen";
  WaitFor("ActionButton");
  Run(1);
  Tap("closePopupBtn");
  PlayToTheEnd();
}

TEST_F(ChaseJourney, TheLastTaskBringsTheSaleAndEndsIt) {
  Prepare(Veteran({"chase"}));
  engine::Json last =
      engine::Json::Object{{"id", 1},      {"text", "Spin once"}, {"num", 1},
                           {"numLeft", 1}, {"maxRepetitions", 1}, {"popupOnCompleteMobileSale", "chase_sale"}};
  // Replaces the whole chase with a single task, so that there is no next one. It has to stand
  // between Prepare, which sets up the player, and StartAt, which logs in.
  Player()["chase"] = engine::Json::Object{{"ends", desk::Now() + desk::Hour}, {"tasksList", engine::Json::List{last}}};
  StartAt(1101, Veteran({"chase"}));
  Spin("nothing");
  WaitForPopup("COINS_MULTIPLE_POPUP");
  WaitUntil("the button has gone", [] { return !World::Find("VoraChaseSideButton"); });
  PlayToTheEnd();
}

TEST_F(ChaseJourney, ItsSaleShowsAtANewLoginBeforeTheStoreHasStartedAnew) {
  Start(Veteran({"chase", "chase_news"}));
  PopupManager::removeAllPopupAndCloseCurrent();
  Player()["logins"] = 1;  // the next one brings the sale
  // Keeps the store's data back for 5 seconds after the new login, so the sale has to show without
  // waiting for it.
  server.Misbehave("social/economy", desk::Fault::Delay(5).Times(1));
  TakeBreak(601);
  WaitForPopup("COINS_MULTIPLE_POPUP");
  PopupManager::removeAllPopupAndCloseCurrent();
  WaitForLobby();
}

TEST_F(ChaseJourney, ALoginWithoutItOrTheQuestTakesTheirButtonsAway) {
  // Marks the quest's tutorial as seen before the start, so that it does not come between the test
  // and the buttons.
  Preferences::SetInt(ConstPlayerPrefs::QUEST_CHALLENGES_TUTORIAL, 1);
  Start(Veteran({"chase", "quests"}));
  WaitFor("VoraChaseSideButton");
  WaitFor("QuestChallengesLobbySideButton");
  // Added after both buttons have been seen, so the first login still had both features and the
  // one after the break lacks them.
  casino->OnLogin([](engine::Json& answer, desk::Player&) {
    desk::At(answer, "user/isActiveChaseChallenges") = false;
    desk::At(answer, "user/questChallenges/available") = false;
  });
  TakeBreak(601);
  WaitUntil("both have gone",
            [] { return !World::Find("VoraChaseSideButton") && !World::Find("QuestChallengesLobbySideButton"); });
  WaitForLobby();
}

TEST_F(ChaseJourney, TheLobbysOwnButtonShowsTheTaskToo) {
  // The lobby's left side is filled from the design, which is read at the start. The entry must
  // therefore be added before Start.
  Prepare(Veteran({"chase"})).OnDesign([](engine::Json& design) {
    desk::At(design, "managerDesignUnity/lobbyDesign/leftButtons") =
        engine::Json::List{engine::Json::Object{{"featureID", "VORACHASE"}, {"enabled", true}}};
  });
  Start(Veteran({"chase"}));
  WaitFor("dial");
  Tap("ChaseButton/btn");
  Run(1);
  WaitForText("missionProgressText", "0/20");  // it takes turns with the prizes
  Look("chase_in_the_lobby");
  VoraChaseController::Instance->CheckIfThereNextTask();  // as the second button to ask does: the task stays
  WaitForText("missionProgressText", "0/20");
  // With the chase finished in the game, the push below is old news and must not bring the button
  // back.
  VoraChaseController::Instance->FinishedChaseTask();
  casino->Push("update_chase_task_progress", Task(0));  // of a spin that was under way
  WaitForPushes();
  Run(1);
  EXPECT_FALSE(game.Shows("ChaseButton"));
  // The server still has the task open, so the login after the break offers the chase again.
  TakeBreak(601);
  WaitFor("ChaseButton");
}

}  // namespace
