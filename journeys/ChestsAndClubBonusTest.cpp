/*
 * Follows the retention chests from the spin that finds them to their payment, then the daily
 * bonus of a club with its adverts, and last a stamped calendar and a completed task. A test
 * writes the chest or the club into the simulated server's player, lets chosen requests fail or
 * dawdle, and plays on between lobby and machine. The server's record and the game's own copy of a
 * chest are separate, and many tests live from the two disagreeing for a while. Long breaks bring
 * a new login, after which what was not collected must be offered again.
 */
#include "desk/game/Rewards.h"
#include "engine/content/Resources.h"
#include "engine/platform/OutsideServices.h"
#include "features/bonuses/RetentionChestsService.h"
#include "journeys/machines/MachineJourney.h"
#include "kit/OpenPopupCommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/missions/ChallengeData.h"
#include "screens/Neighbours.h"
#include "slots/engine/Slot.h"
#include "ui/AutoSpin.h"
#include "ui/PopupManager.h"

namespace {

class Chests : public MachineJourney {};

TEST_F(Chests, AChestIsFoundWaitsAndOpens) {
  StartAt(1101, Veteran({"chests"}));
  // A hundred spins without a chest make the next spin find one. The number already found picks
  // its kind: 0 silver, 1 gold, 2 epic.
  Player()["spinsWithoutChest"] = 100;
  Player()["chestsFound"] = 1;
  Spin("nothing");
  WaitForPopup("RETENTION_BOX_REVEAL");
  Run(1);
  Tap("_buttonCollect");
  WaitForNoPopup();
  LeaveMachine();
  // Less than 59 minutes and 59 seconds may be left, so the wait has been running while the player
  // was still at the machine.
  EXPECT_LT(RetentionChestsService::Instance().RetentionChestData->timeLeftInterval, desk::Hour - desk::Second);
  WaitFor("RetentionBoxSideButton");
}

TEST_F(Chests, OneThatIsFoundByASpinThatWasLeftWaitsInTheLobby) {
  StartAt(1101, Veteran({"chests"}));
  Player()["spinsWithoutChest"] = 100;
  // The answer takes 4 seconds and the machine is left after half a second, so the chest is
  // learned of when the player is on the way to the lobby or there.
  server.Misbehave("slot/spin", desk::Fault::Delay(4).Times(1));
  Player()["chestsFound"] = 1;
  Tap("SpinBtn");
  Run(0.5);
  LeaveMachine();
  WaitForPopup("RETENTION_BOX_REVEAL");
  Run(1);
  Tap("_buttonCollect");
  WaitForNoPopup();
  WaitFor("RetentionBoxSideButton");
}

TEST_F(Chests, InAutoSpinTheyCloseAndPayByThemselves) {
  StartAt(1101, Veteran({"chests"}));
  Player()["spinsWithoutChest"] = 100;
  Player()["chestsFound"] = 1;
  Spin("nothing");
  // Set by hand after the spin, so that the pop-ups find auto-spin on and must close without a
  // tap. It is set back before the end, as PlayToTheEnd is for single spins.
  Slot::instance->SpinMode = SlotSpinMode::autoSpin;
  for (auto* chest : {"RETENTION_BOX_REVEAL", "RETENTION_BOX_COLLECT"}) {
    // Pop-up pages keep a distance of some spins from one another. Counting that many at once lets
    // the next one come up without playing them.
    for (int spin = 0; spin < SpinsBetweenPages; ++spin) CountSpinSincePage();
    WaitForPopup(chest);
    // Both the server's record and the game's copy are made ripe. With just one of them, either
    // the game would not ask or the server would not pay.
    desk::At(Player()["chest"], "opens") = 0;
    RetentionChestsService::Instance().RetentionChestData->timeLeftInterval = 0;
    WaitUntil(
        "it has closed", [&] { return !PopupManager::IsPopupDisplaying(chest); }, 15);
    // After the first round this brings up the collecting pop-up that the second round waits for.
    RetentionChestsService::Instance().CollectChest();
  }
  Slot::instance->SpinMode = SlotSpinMode::none;
  EXPECT_FALSE(RetentionChestsService::Instance().RetentionChestData);
  PlayToTheEnd();
}

TEST_F(Chests, AnOpenChestPaysThoughTheAnswerComesAfterItsPopup) {
  Prepare();
  // Opens 25 seconds from now, so that the lobby first shows the waiting chest and then the pop-up
  // comes by itself.
  Player()["chest"] = Json::Object{{"id", 3}, {"coins", 900'000}, {"opens", desk::Now() + 25 * desk::Second}};
  Start();
  WaitFor("RetentionBoxSideButton");
  Look("waiting");
  WaitForPopup("RETENTION_BOX_COLLECT");
  // Nine seconds, by which time the pop-up is gone. The late answer alone must clear the chest, as
  // nobody taps again.
  server.Misbehave("vorastore/collect_retention_box", desk::Fault::Delay(9));
  Run(1);
  Tap("_buttonCollect");
  WaitUntil("it is collected", [] { return !RetentionChestsService::Instance().RetentionChestData; });
}

TEST_F(Chests, ItsCoinsFlyToTheTopBarThatComesIntoSight) {
  Prepare();
  Player()["chest"] = Json::Object{{"id", 3}, {"coins", 900'000}, {"opens", 0}};
  Start();
  WaitForPopup("RETENTION_BOX_COLLECT");
  Run(1);
  Tap("_buttonCollect");
  // Looks 50 times, 0.05 seconds apart, through the 2.5 seconds of the flight. The assertion stops
  // at the first sight, so a failure is not repeated 50 times.
  for (int step = 0; step < 50; ++step, Run(0.05))
    ASSERT_FALSE(game.Shows("BalanceOnTop")) << "which is for what stays covered";
}

TEST_F(Chests, OneThatWasPaidWithoutAWordComesUpOnceMore) {
  Provoke("collect_retention_box");
  Provoke("Error parsing JSON");
  Provoke("Prize Not Collected");
  Prepare();
  Player()["chest"] = Json::Object{{"id", 3}, {"coins", 900'000}, {"opens", 0}};
  Start();
  // The answer is broken once: the server has paid, but the game cannot read so and keeps the
  // chest.
  server.Misbehave("vorastore/collect_retention_box", desk::Fault::Broken().Times(1));
  WaitForPopup("RETENTION_BOX_COLLECT");
  Tap("_buttonCollect");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  EnterMachine(1101);
  // Entering a machine brings the kept chest up again. After this second collection the way back
  // to the lobby must not bring it a third time.
  WaitForPopup("RETENTION_BOX_COLLECT");
  Tap("_buttonCollect");
  WaitForNoPopup();
  LeaveMachine();
  Run(3);
  WaitForNoPopup();
}

TEST_F(Chests, OneThatABadLineKeepsBackTwiceIsOfferedAThirdTime) {
  Provoke("collect_retention_box");
  Provoke("Prize Not Collected");
  Prepare();
  Player()["chest"] = Json::Object{{"id", 3}, {"coins", 900'000}, {"opens", 0}};
  Start();
  // Without Times the silence lasts until Behave, and so covers both vain attempts.
  server.Misbehave("vorastore/collect_retention_box", desk::Fault::Silence());
  auto collectInVain = [this] {
    Tap("_buttonCollect");
    // The number of errors is copied as the wait begins, so an error from the first attempt cannot
    // pass for the second. The 90 seconds leave room for the request to run out of time.
    WaitUntil(
        "the request to fail", [this, known = errors.size()] { return errors.size() > known; }, 90);
    WaitForNoPopup();
  };
  collectInVain();
  EnterMachine(1101);
  collectInVain();
  server.Behave();
  LeaveMachine();
  Tap("_buttonCollect");
  WaitForNoPopup();
}

// The parameter is the number of chests found before, which decides the kind that comes next.
class EveryChest : public Chests, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(SilverGoldEpic, EveryChest, testing::Values(0, 1, 2));

TEST_P(EveryChest, StaysWhenItsCollectionIsRefused) {
  StartAt(1101, Veteran({"chests"}));
  Player()["spinsWithoutChest"] = 100;
  Player()["chestsFound"] = GetParam();
  Spin("nothing");
  WaitForPopup("RETENTION_BOX_REVEAL");
  Tap("_buttonCollect");
  // Called after the find and again after the collection. For the other two kinds it returns at
  // once, since waiting for a pop-up that does not come would fail.
  auto declineToRate = [this] {
    if (GetParam() != 0) return;  // who has a silver one is asked
    WaitForPopup("RATE_US");
    Tap("RateUsPopup(Clone)/panel/close");
  };
  declineToRate();
  WaitForNoPopup();
  LeaveMachine();
  // Ripe in 620 seconds, while the break takes 601. So some 19 seconds are left at the new login,
  // and the chest opens while the lobby is shown.
  desk::At(Player()["chest"], "opens") = desk::Now() + 620 * desk::Second;
  TakeBreak(601);
  Run(3);  // until the new login has begun
  WaitForLobby();
  WaitForPopup("RETENTION_BOX_COLLECT");
  // The server forgets the chest while the game still offers it, which makes the collection fail.
  // The game's own copy has to survive that.
  Player().Forget("chest");
  Provoke("CollectRetentionChestCommand: Error in response");
  Provoke("Prize Not Collected");
  Tap("_buttonCollect");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  declineToRate();
  WaitForNoPopup();
  EXPECT_TRUE(RetentionChestsService::Instance().RetentionChestData);
}

class ClubBonus : public Journey {
 protected:
  // The club is put into the login's answer for the game and into the server's record, so that
  // both speak of the same bonus. The hook stays in place, so later logins after a break name the
  // club as well.
  void StartAsBillionaire(std::set<std::string> switches) {
    Prepare(Veteran(switches)).OnLogin([](Json& answer, desk::Player& player) {
      desk::At(answer, "user/club/id") = player["dailyBonusClub"] = 2;
    });
    Start();
    WaitForPopup("BILLIONAIRES_DAILY_BONUS");
  }
};

TEST_F(ClubBonus, ItIsCollected) {
  StartAsBillionaire({"daily bonus"});
  Tap("collectBtn");
  WaitForNoPopup();
}

TEST_F(ClubBonus, WhoConnectsAnAccountAsItComesUpIsToldOfItAfterwards) {
  // The link is completed 6 seconds after it is asked for, in the midst of the bonus, which must
  // stay collectable.
  server.Misbehave("login/connect_guest_to_facebook_unity", desk::Fault::Delay(6));
  StartAsBillionaire({"daily bonus"});
  neighbours::logInWithSocialNetwork();
  WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
  Tap("collectBtn");
  WaitForNoPopup();
}

TEST_F(ClubBonus, EachAdvertPaysOnce) {
  // The bonus is answered after 13 seconds, long after its pop-up has gone, so the player is
  // already at a machine when the adverts come up.
  server.Misbehave("player/collect_daily_retention", desk::Fault::Delay(13));
  StartAsBillionaire({"daily bonus", "adverts"});
  WaitForNoPopup(4);
  EnterMachine(1101);  // nobody waits for it any longer
  WaitForPopup("BILLIONAIRES_DAILY_BONUS");
  for (size_t prize = 1; prize <= 4; ++prize) {
    Tap("_watchButton");
    // The film for the third prize cannot be loaded while the second is being watched. Its button
    // must therefore wait until loading works again, which is why 60 seconds are allowed.
    if (prize == 2) SetDeskAdverts(DeskAdvert::FailToLoad);  // so the next one is late
    // The number must match exactly. A film that paid twice would step over it, and the wait would
    // fail.
    WaitUntil(
        "its reward", [&] { return server.Asked("vorastore/collect_ads_placement").size() == prize; }, 60);
    Run(0.5);
    SetDeskAdverts(DeskAdvert::Play);
  }
  WaitForNoPopup();
}

TEST_F(ClubBonus, AFilmThatIsClosedTooEarlyIsOfferedAgain) {
  Provoke("Failed viewing ad in DailyBonusClub");
  StartAsBillionaire({"daily bonus", "adverts"});
  auto rewards = [&] { return server.Asked("vorastore/collect_ads_placement").size(); };
  Tap("_watchButton");
  WaitUntil("the gift", [&] { return rewards() == 1; });
  Tap("_watchButton");
  Tap("closeAdvert");
  Run(2);
  // The film that was closed early has paid nothing, so the count is still that of the gift. The
  // same prize is then watched again as the second.
  EXPECT_EQ(rewards(), 1u);
  for (size_t prize = 2; prize <= 4; ++prize) {
    Tap("_watchButton");
    WaitUntil("its reward", [&] { return rewards() == prize; });
  }
  WaitForNoPopup();
}

// Its reward comes when the same prize is on offer again.
TEST_F(ClubBonus, AFilmWhoseRewardIsLateCostsNoneOfTheOthers) {
  Provoke("Failed viewing ad in DailyBonusClub");
  StartAsBillionaire({"daily bonus", "adverts"});
  // Counts what the server has paid and not what the game has asked for, so a reward that comes
  // late is counted when it is booked.
  auto paid = [&] { return Player()["advertsPaid"].Size(); };
  Tap("_watchButton");
  WaitUntil("the gift", [&] { return paid() == 1; });
  SetDeskAdverts(DeskAdvert::RewardLate, 1);
  Tap("_watchButton");
  WaitUntil("its late reward", [&] { return paid() == 2; });
  SetDeskAdverts(DeskAdvert::Play);
  // This film is watched for a prize that the late reward has already paid, so its own reward is
  // left over and a message says that it will come later.
  Tap("_watchButton");
  WaitForPopup("AD_REWARD_COMES_LATER");
  Tap("UntoldPrizesPopup(Clone)/panel/answer");
  for (size_t prize = 3; prize <= 4; ++prize) {
    Tap("_watchButton");
    WaitUntil("its reward", [&] { return paid() == prize; });
  }
  WaitForNoPopup();
  // Shorter than the 601 seconds used elsewhere for a new login, so the left-over reward has to
  // come up in the running session.
  TakeBreak(595);
  Tap("CollectAdRewardPopup(Clone)/panel/_collectButton", 75);
  // Five films were watched for four prizes: the gift, the late one, the one too many and two
  // more. The fifth payment makes up for the one too many.
  WaitUntil("that of the film that was one too many", [&] { return paid() == 5; });
}

TEST_F(ClubBonus, WhatWasNotCollectedComesAgainAfterALongBreakAndTheNextOneHasItsAdverts) {
  StartAsBillionaire({"daily bonus", "adverts"});
  Provoke("get_ads_item");
  server.Misbehave("vorastore/get_ads_item", desk::Fault::Refusal(500).Times(1));
  // The first request for the adverts is refused and the later ones are slow, so the bonus must
  // wait for its adverts instead of coming up without them.
  server.Misbehave("vorastore/get_ads_item", desk::Fault::Delay(1.5));
  // Once just long enough for a new login, and once a whole day, after which the bonus is a new
  // one. Both times it must have its button for the film.
  for (double rest : {601., 24 * 3600.}) {
    Run(2);
    TakeBreak(rest);
    Run(3);  // until the new login has begun
    WaitForLobby();
    WaitFor("_watchButton");
  }
  // With one film begun the bonus counts as seen, so the break that follows must not bring it
  // again.
  Tap("_watchButton");
  Run(1);
  TakeBreak(601);
  Run(3);
  WaitForLobby();
  Run(6);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << "it was seen";
}

TEST_F(Journey, TheCalendarThatStampsItselfAndACompletedTaskPay) {
  auto picture = desk::ServePicture(Prepare(), "General/hall");
  // The picture is captured by copy, because the hook runs later, when the game asks for its
  // design.
  casino->OnDesign(
      [=](desk::Json& design) { desk::At(design, "managerDesignUnity/challengesDesign/task") = picture(); });
  Start();
  OpenPopupFromPackage({.package = AssetBundleControllerType::DAILY_BONUS,
                        .templateName = "DailyBonus_Stamped",
                        .request = Popup::New()->WithName("STAMPED")});
  WaitForPopup("STAMPED");
  Run(4);
  Look("stamped");
  Tap("Wrapper/close");
  auto task = std::make_shared<objectLogic::ChallengeData>();
  task->text = "Spin 20 times";
  task->reward = 50'000;
  // The server pays the 50,000 here, as the pop-up adds the reward in the game. Without this the
  // two balances would differ after the collection.
  desk::Pay(Player(), task->reward);
  OpenPopupFromPackage(
      {.templateName = "Prefab/popups/TaskCompleted", .request = Popup::New()->WithName("TASK")->WithData(task)});
  // The picture that the template carries, kept for comparison. The shown one must differ from it,
  // which proves that the design's picture has taken its place.
  auto builtIn = Resources::LoadTemplate("Prefab/popups/TaskCompleted")->FindDeep("BgImg")->Get<Image>()->sprite;
  WaitFor("BgImg/CollectBtn");
  EXPECT_NE(World::Find("BgImg")->Get<Image>()->sprite, builtIn);
  Tap("BgImg/CollectBtn");
}

}  // namespace
