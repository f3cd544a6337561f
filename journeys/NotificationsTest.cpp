/*
 * Plays whole sessions of the game against a scripted server and checks three things: when the
 * notification question is put to the player, how coupons from pushes and links turn into gifts,
 * and how rewards for invited friends are paid. Coupons enter as raised events, OnPushClicked or
 * OnLinkOpened, and lead to a request at the CollectGift endpoint; the gift then shows up among
 * the user's messages. Tests set server faults before the action that meets them, and compare the
 * client's state with the server's record of the player.
 */
#include "core/VoraEventSystem.h"
#include "engine/platform/Preferences.h"
#include "features/notifications/InviteFriendsService.h"
#include "features/notifications/NotificationManager.h"
#include "journeys/Life.h"
#include "journeys/TopPopup.h"
#include "player/balance/header.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/bonuses/TimedBonusRecords.h"
#include "records/teams/TeamInvitation.h"
#include "services/GameUtils.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

constexpr const char* CollectGift = "vorastore/collect_notification_gift";

class Notifications : public Journey {
 protected:
  static NotificationManager& Manager() { return NotificationManager::Instance(); }
  static int Prompts() { return PopupManager::CheckForPopupCountByName("ALLOW_NOTIFICATION"); }
  // Runs the game for 0.3 s after raising the event, which gives the handlers a moment to act. A
  // test that depends on a slower answer has to wait for it on its own.
  void OpenLink(const std::string& query) {
    engine::AnalyticsService::Get().OnLinkOpened.Raise("https://link.voralia.example/" + query);
    Run(0.3);
  }
};

// SetLocalHourlyNotifications both asks the question and plans the reminder, so the test calls it
// at different times after the refusal. The clock moves relative to its current value: 5 days
// bring no question, 1 more makes 6 and does.
TEST_F(Notifications, WhoDeclinesIsAskedAgainOnTheSixthDayAndThenGetsTheReminder) {
  SetDeskPermission(Permission::NotRequested);
  Start();
  WaitForPopup("ALLOW_NOTIFICATION");
  Tap(OnTop("panel/close"));
  WaitForNoPopup();

  objectLogic::HourlyBonusResponse bonus;
  // The value is in milliseconds, so the bonus is due in about 3600 s. The reminder is expected at
  // 3660 s, a minute after that, and the tolerance of 9 s absorbs the time the test itself takes.
  bonus.timeLeft = 3'600'999;
  game.Time().SetUtc(Clock::Utc() + std::chrono::days(5));
  Manager().SetLocalHourlyNotifications(bonus);
  EXPECT_EQ(Prompts(), 0);
  game.Time().SetUtc(Clock::Utc() + std::chrono::days(1));
  Manager().SetLocalHourlyNotifications(bonus);
  WaitForPopup("ALLOW_NOTIFICATION");
  // Nothing may be planned before the player has agreed; the reminder has to follow from the
  // answer without another call.
  EXPECT_TRUE(DeskNotificationsPlanned().empty());
  Tap("answer");
  WaitUntil("the reminder", [] { return !DeskNotificationsPlanned().empty(); });
  const auto& reminder = DeskNotificationsPlanned().back();
  EXPECT_EQ(reminder.data, "local_notification_hourly");
  EXPECT_NEAR(std::chrono::round<std::chrono::seconds>(reminder.at - Clock::Utc()).count(), 3660, 9);
  // A second bonus, now 7200 s away, has to replace the reminder of the first instead of adding to
  // it, hence the count of 1.
  bonus.timeLeft = 7'200'000;
  Manager().SetLocalHourlyNotifications(bonus);
  EXPECT_EQ(DeskNotificationsPlanned().size(), 1u) << "the bonus of the first was collected";
  Run(1);
  EXPECT_TRUE(server.Asked("player/update_notification_setting").back().Record()["subscribed"].Bool());
}

// For a new user Initialize has to hold the question back until OnUserCompletedTask is raised. The
// flag must therefore be set before Initialize is called.
TEST_F(Notifications, ANewPlayerIsAskedAfterTheirFirstTask) {
  Start();
  SetDeskPermission(Permission::NotRequested);
  GameState::user->isNewUser = true;
  Manager().Initialize();
  EXPECT_EQ(Prompts(), 0);
  VoraEventSystem::Instance().OnUserCompletedTask.Invoke();
  EXPECT_EQ(Prompts(), 1);
  // The count above already includes a question that is still queued; this call prompts the
  // manager to show it.
  PopupManager::CheckForPopups();
  WaitForPopup("ALLOW_NOTIFICATION");
  Tap("answer");
}

TEST_F(Notifications, TheServerMayLetASpinAsk) {
  Prepare(Veteran({"ask for notifications"}));
  // With the value at 59, a single spin has to bring the question, even though the permission is
  // Denied and not just NotRequested.
  Player()["spinsBeforeAsking"] = 59;
  Start();
  EnterMachine(1101);
  SetDeskPermission(Permission::Denied);
  Tap("SpinBtn");
  WaitForPopup("ALLOW_NOTIFICATION");
  Tap("answer");
}

TEST_F(Notifications, APushDuringTheStartBringsItsGiftOnceAndNeverIntoTheLog) {
  std::string log;
  // The hook writes into a local string by reference, so it is removed as soon as the start is
  // over.
  int hook = Console::AddHook([&](const std::string& text, auto&, auto) { log += text; });
  // The push arrives 0.1 s into Start. Its handler must not send the request at once; the coupon
  // has to be kept until the start has got further, and then be sent exactly once.
  After(0.1, nullptr, [&] {
    NotificationService::Get().OnPushClicked.Raise({{"gift_coupon", "SECRET7"}, {"camping_name", "spring"}});
    EXPECT_TRUE(server.Asked(CollectGift).empty());
  });
  Start();
  Console::RemoveHook(hook);
  ASSERT_EQ(server.Asked(CollectGift).size(), 1);
  Json asked = server.Asked(CollectGift)[0].Record();
  EXPECT_EQ(asked["camping_name"].Text(), "spring");
  // The push carried no such key, so the request has to hold null for it.
  EXPECT_TRUE(asked["fb_source"].IsNull());
  EXPECT_EQ(GameState::user->messages.size(), 1);
  EXPECT_THAT(log, testing::Not(testing::AnyOf(testing::HasSubstr("SECRET7"), testing::HasSubstr("desk-push-token"))));

  // The same coupon now comes through a link. The server has already paid it, so the player gets
  // an explanation and no second letter.
  OpenLink("?gift_coupon=SECRET7");
  WaitForPopup("COLLECTION_GIFT_BLOCKER");
  EXPECT_EQ(game.Read("descText"), "Oops...\nYou've already collected this reward");
  Tap("acceptBtn");
}

// The first request fails with a 500 and later ones are answered normally, so the letter can
// arrive only if the client asks again by itself.
TEST_F(Notifications, AGiftWhoseAnswerIsLostComesAllTheSame) {
  Start();
  Provoke("collect_notification_gift");
  server.Misbehave(CollectGift, desk::Fault::Refusal(500).Times(1));
  OpenLink("?gift_coupon=SECRET7");
  WaitUntil("the gift", [] { return GameState::user->messages.size() == 1; });
}

TEST_F(Notifications, WhoComesBackWithAPushHasItsGiftThoughALoginBeginsBeforeTheAnswer) {
  Start();
  Provoke("collect_notification_gift");
  // One round loses the answer altogether, the other delays it by 6 s. Run(5) ends before that
  // delay does, so the new login overlaps with the open request.
  for (auto fault : {desk::Fault::Silence(), desk::Fault::Delay(6)}) {
    server.Misbehave(CollectGift, fault.Times(1));
    TakeBreak(601);
    // The fault's seconds become part of the coupon, which gives the two rounds different codes. A
    // repeated code would count as already collected and the total of 2 messages would not be
    // reached.
    NotificationService::Get().OnPushClicked.Raise({{"gift_coupon", "SECRET" + std::to_string(fault.seconds)}});
    Run(5);
    WaitForLobby();
    Run(3);
  }
  EXPECT_EQ(GameState::user->messages.size(), 2);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
}

// Two runs of the program, one after the other. The first ends while the request for the gift is
// unanswered; the second raises no push, so its gift has to come from what was kept on the device.
struct GuestsLife : Life {
  using Life::Life;
  void LeaveBeforeTheAnswer() {
    Start();
    server.Misbehave(CollectGift, desk::Fault::Silence());
    NotificationService::Get().OnPushClicked.Raise({{"gift_coupon", "SECRET7"}});
    Run(1);
  }
  void ComeBack() {
    Start();
    WaitUntil("the gift", [] { return GameState::user->messages.size() == 1; });
    Run(1);
    // Once the gift has arrived, the stored coupon must be gone, or the next start would ask for
    // it again.
    EXPECT_EQ(ProtectedStore::Get("coupons"), "") << "it is asked for once";
  }
};

TEST(KilledNotifications, TheGiftOfAPushComesThoughThePhoneEndsTheProgramBeforeTheAnswer) {
  PlayLives({&GuestsLife::LeaveBeforeTheAnswer, &GuestsLife::ComeBack});
}

TEST_F(Notifications, LinksAreTakenApartAndACouponThatRestsCountsDown) {
  Start();
  Provoke("Failed to parse Query string");
  // Text without a query and a query with a repeated key both have to be survived without a
  // request to the server.
  OpenLink("nothing");
  OpenLink("?a=1&a=2");
  EXPECT_TRUE(server.Asked(CollectGift).empty());
  // This link sends a request although it has no gift_coupon. A value ends at a second equals
  // sign, so "1=2" is read as "1".
  OpenLink("?team_id=77&coupon_version=1=2");
  EXPECT_EQ(server.Asked(CollectGift).back().Record()["coupon_version"].Text(), "1");
  EXPECT_EQ(Teams::TeamInvitation::TeamId(), "77");
  WaitForText("_headlineText", "YOU ARE INVITED!");
  Tap("_confirmButton");
  WaitForNoPopup();

  // The first opening collects the coupon and starts its rest of 48 hours; the second meets that
  // rest and shows the countdown.
  OpenLink("?gift_coupon=daily");
  OpenLink("?gift_coupon=daily");
  WaitForPopup("COLLECTION_GIFT_BLOCKER");
  // The prefix matches 50 to 59 seconds, so the check holds for up to about ten seconds after
  // collecting.
  EXPECT_THAT(game.Read("timerText"), testing::StartsWith("47h 59m 5"));
  EXPECT_THAT(game.Read("descText"), testing::HasSubstr("every 48 hours"));
  Tap("acceptBtn");
  WaitForNoPopup();

  // Moves the last collection back to 48 hours less 5 seconds ago. The countdown then runs out
  // while the popup is open, and its button has to change to "Collect".
  Player()["coupons"].MakeObject()["daily"] = desk::Now() - 48 * desk::Hour + 5 * desk::Second;
  OpenLink("?gift_coupon=daily");
  WaitForText("acceptBtn/label", "Collect");
  auto letters = GameState::user->messages.size();
  Tap("acceptBtn");
  WaitForPopup("NEW_INBOX");
  EXPECT_GT(GameState::user->messages.size(), letters);
  Tap("panel/close");
  WaitForNoPopup();
}

// When the server refuses to create the link, the error popup has to appear, and the invitation
// screen below it must still be usable afterwards.
TEST_F(Notifications, AnInvitationWithoutItsLinkSaysSo) {
  Start();
  InviteFriendsService::Instance().OpenInviteFriendsPopup();
  Tap("button_collectRewards");
  Provoke("no more");
  casino->On("coupon/create_friend_invite_coupon", [](auto&, auto&) { return desk::Refusal("no more"); });
  Tap("button_inviteWhatsapp");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("button_closeButton");
}

TEST_F(Notifications, InvitationsPayTheirGiftsAndMakeOneLinkAtATime) {
  Start();
  auto before = desk::Balance(Player());
  InviteFriendsService::Instance().OpenInviteFriendsPopup();
  WaitForPopup("INVITE_FRIENDS");
  EXPECT_EQ(game.Read("friends/label"), "4 / 20 Friends Joined");
  EXPECT_FALSE(game.Shows("button_inviteShare"));

  Provoke("friends_invite");
  Provoke("InviteFriendsService");
  // The first attempt fails once, and the same button must work again after the error is
  // dismissed. Of the gifts, the second is then ticked and the third is not.
  server.Misbehave("coupon/collect_friends_invite_rewards", desk::Fault::Refusal(500).Times(1));
  Tap("button_collectRewards");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("button_collectRewards");
  WaitFor("gift2/checkmarkImage");
  EXPECT_FALSE(game.Shows("gift3/checkmarkImage"));
  EXPECT_THAT(game.Read("text_subtitle"), testing::HasSubstr("2 more friends"));
  EXPECT_GT(desk::Balance(Player()), before);

  // The delay of 1 s keeps the first request open while the second button is tapped. That tap must
  // not create another link, so the server sees one request.
  server.Misbehave("coupon/create_friend_invite_coupon", desk::Fault::Delay(1));
  Tap("button_inviteWhatsapp");
  Tap("button_inviteShare");
  Run(3);
  Look("collected");
  EXPECT_EQ(server.Asked("coupon/create_friend_invite_coupon").size(), 1);
  Tap("button_closeButton");
}

// The screen is closed during the 1 s the answer takes. The check reads the server's record,
// because there is no screen left to look at.
TEST_F(Notifications, AGiftIsPaidAlsoWhenItsScreenWasClosedMeanwhile) {
  Start();
  InviteFriendsService::Instance().OpenInviteFriendsPopup();
  WaitForPopup("INVITE_FRIENDS");
  server.Misbehave("coupon/collect_friends_invite_rewards", desk::Fault::Delay(1));
  Tap("button_collectRewards");
  Tap("button_closeButton");
  WaitUntil("the gifts", [&] { return Player()["inviteGiftsCollected"].Int() == 2; });
}

TEST_F(Notifications, TheLobbyTellsOfGiftsForInvitationsUntilTheyAreCollected) {
  Start(Veteran({"invitations"}));
  WaitForPopup("INVITE_FRIENDS");
  Tap("button_collectRewards");
  WaitFor("gift2/checkmarkImage");
  Tap("button_closeButton");
  WaitForNoPopup();
  // A visit to a machine makes the lobby start again, which is when the popup would return if the
  // collected gifts were still counted as open.
  EnterMachine(1101);
  LeaveMachine();
  Run(2);
  EXPECT_FALSE(PopupManager::AnyPopupsLeft());
}

TEST_F(Notifications, GiftsThatAreCollectedInTheInboxAreNotOfferedAgain) {
  server.Misbehave("popup/get_multi_popup", desk::Fault::Delay(7));  // the lobby has yet to greet
  Start(Veteran({"invitations", "daily_deal"}));
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_INBOX);
  WaitForPopup("NEW_INBOX");
  InviteFriendsService::Instance().OpenInviteFriendsPopup();
  // The invitation popup has to be queued behind the inbox before its gifts are collected there.
  // Otherwise the test could not show that the queued popup is dropped: after the inbox closes,
  // the coins popup has to come in its place.
  WaitUntil("the gifts behind it", [] { return PopupManager::CheckForPopupsCount() > 0; });
  Tap("inviteTab");
  Tap("inviteFriendsParent/collectButtonParent/button_collectRewards");
  WaitUntil("the gifts", [&] { return Player()["inviteGiftsCollected"].Int() == 2; });
  Run(1);
  Tap("panel/close");
  WaitForPopup("COINS_MULTIPLE_POPUP");
  PopupManager::CloseCurrentlyOpenedPopup();
  WaitForNoPopup();
}

// Two popups compete, and the scene changes twice, into the machine and back. After each change
// exactly one may exist on screen, so the waiting one must not slip in during the transition.
TEST_F(Notifications, TheQuestionWaitsForAnotherPopupAlsoWhileTheSceneChanges) {
  SetDeskPermission(Permission::NotRequested);
  Start(Veteran({"social benefits"}));
  WaitUntil("both questions",
            [] { return Prompts() + PopupManager::CheckForPopupCountByName("FB_INCENTIVE_POPUP") == 2; });
  GameState::RecentSlotSceneID = "1101";
  VoraSceneManager::MoveToRecentSlot();
  WaitUntil("the machine", &VoraSceneManager::IsSlot);
  Run(3);
  EXPECT_EQ(PopupManager::CheckForExitingPopupsCount(), 1);
  header::instance->ReturnToLobby(true);
  Run(6);
  EXPECT_EQ(PopupManager::CheckForExitingPopupsCount(), 1);
  PopupManager::removeAllPopupAndCloseCurrent();
}

// The question is queued first, behind the VIP charts, and the piggy bank is opened after it. What
// the player asked for still goes first, and the question follows once that is closed.
TEST_F(Notifications, TheQuestionComesAfterWhatThePlayerHasTappedForMeanwhile) {
  Start();
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_VIP_CHARTS);
  WaitForPopup("VIP_CHARTS_POPUP");
  SetDeskPermission(Permission::NotRequested);
  neighbours::startNotifications();
  ASSERT_EQ(Prompts(), 1);
  WaitForPackage(AssetBundleControllerType::PIGGYBANK);
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_PIGGY);
  WaitForPopup("PIGGY_BANK");
  Run(2);
  PopupManager::currentShownPopup->script->ClosePopup();
  WaitForPopup("ALLOW_NOTIFICATION");
  Tap("answer");
}

TEST_F(Notifications, ACouponsLateAnswerBringsNoLetterBack) {
  Start(Veteran({"inbox"}));
  TapUntil("InboxButton/btn", [] { return PopupManager::IsPopupDisplaying("NEW_INBOX"); });
  WaitForPopup("NEW_INBOX");
  Tap("updatesTab");
  Run(1);
  // The answer takes 6 s. The letter is read after about 0.8 s, and Run(9) outlasts the delay, so
  // the late answer is handled after the reading. Equal message counts on client and server show
  // that it did not restore the letter.
  server.Misbehave("vorastore/collect_notification_gift", desk::Fault::Delay(6).Times(1));
  OpenLink("?gift_coupon=spring");
  Run(0.5);
  Tap("_readButton");
  Run(9);
  EXPECT_EQ(GameState::user->messages.size(), Player()["messages"].Size());
  PopupManager::removeAllPopupAndCloseCurrent();
}

// A coupon delivers a letter, and the coins come when that letter is collected. The balance is
// noted before the link is opened and has to rise after the tap on the letter's button.
TEST_F(Notifications, ACouponsGiftIsCollectedInTheInbox) {
  Start();
  auto before = desk::Balance(Player());
  OpenLink("?gift_coupon=spring");
  TapUntil("InboxButton/btn", [] { return PopupManager::IsPopupDisplaying("NEW_INBOX"); });
  WaitForPopup("NEW_INBOX");
  Tap("updatesTab");
  Run(0.6);
  Look("gift");
  Tap("_readButton");
  WaitUntil("the gift", [&] { return desk::Balance(Player()) > before; });
  Tap("panel/close");
}

}  // namespace
