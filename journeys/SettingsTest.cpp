/*
 * Plays the settings popup and its neighbours as a player would, by taps and typing: mails to
 * support, notifications, linking and deleting an account, rating, and saving progress. The
 * outcome is read from the screen, from stored preferences, from the player's record on the server
 * and from the requests the server received. Faults and lost connections are set on the server
 * before the tap that meets them. Long breaks and several lives of the program show what outlasts
 * the popup or the process.
 */
#include "core/LocalStorage.h"
#include "engine/platform/Device.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Sound.h"
#include "engine/widgets/TextField.h"
#include "features/notifications/NotificationManager.h"
#include "journeys/Life.h"
#include "journeys/TopPopup.h"
#include "network/HttpProvider.h"
#include "player/settings/RateUsCommands.h"
#include "player/settings/RateUsPopup.h"
#include "player/settings/SaveProgressionPostPurchasePopup.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/bonuses/TimedBonusRecords.h"

using testing::HasSubstr;

namespace {

class Settings : public Journey {
 protected:
  // Starts the game itself, so whatever the start has to find, such as a stored volume or a
  // prepared player, must be set before this call.
  void OpenSettings() {
    Start();
    Tap("SettingsButton");
    WaitForPopup("SETTINGS");
  }
  // Adds to what the field already holds: "Hey" and then "!" make "Hey!". Ending the edit leaves
  // the field as a player does who taps elsewhere; a test that needs the field still in use has to
  // type by itself.
  void Write(const std::string& field, const std::string& text) {
    Tap(field);
    game.Type(text);
    TextField::EndFocusedEdit();
    Run(0.1);
  }
  // Two requests in a row must give one question. The test with five stars answers once and then
  // waits until no popup is left, which a second one in the queue would prevent.
  void AskForRating() {
    New<ShowRateUsPopupCommand>()->Execute();
    New<ShowRateUsPopupCommand>()->Execute();
    WaitForPopup("RATE_US");
  }
  static bool CanTap(const char* button) { return World::Find(button)->Get<Button>()->IsInteractable(); }
  // Waits for the first mail only and then returns the newest. If an earlier mail is already
  // there, it returns at once without waiting for another.
  std::string LastMailToSupport() {
    WaitUntil("a mail", [&] { return !server.Asked("reporte_unity_bug").empty(); });
    return server.Asked("reporte_unity_bug").back().Record()["errorMsg"].Text();
  }
};

TEST_F(Settings, VolumesAreStoredAndSupportIsWrittenTo) {
  Preferences::SetFloat("SOUND_MUSIC_VOLUME", 0);
  OpenSettings();
  EXPECT_EQ(game.Read("MusicText") + " " + game.Read("EffectsText"), "0% 100%");
  EXPECT_TRUE(game.Shows("music/state/off/slash"));
  EXPECT_FALSE(game.Shows("DeleteAccountButton"));
  auto slider = World::Find("MusicSlider");
  // At volume 0 the knob stands at the start of the track, so a finger on its outer half has no
  // track beneath it and the knob itself must take the drag. Letting go at the slider's middle
  // stores about 0.5.
  Vec2 knob = game.ScreenPlaceOf(*slider->FindDeep("knob")), outerHalf{-15, 0};  // which lies beside the track
  game.Drag(knob + outerHalf, game.ScreenPlaceOf(*slider));
  EXPECT_NEAR(Preferences::GetFloat("SOUND_MUSIC_VOLUME"), 0.5, 0.02);
  EXPECT_FALSE(game.Shows("music/state/off/slash"));

  Tap("ContactUsButton");
  Write("MessageField", "Hey");
  // Three characters are too few to send. The "!" makes four, and then the tap gets as far as the
  // check of the address.
  EXPECT_FALSE(CanTap("SendButton"));
  Write("MessageField", "!");
  Write("EmailField", "nobody");
  Tap("SendButton");
  Run(0.5);
  Look("contact");
  EXPECT_EQ(game.Read("EmailField/text"), "Please enter a valid email");
  Write("EmailField", "@mail.example");
  Run(2.5);
  Tap("SendButton");
  EXPECT_THAT(LastMailToSupport(), HasSubstr("nobody@mail.example<br/>Message:<br/>Hey!"));
  Run(0.5);
  Look("thanks");
  Tap("ThankYouButton");
  Tap(OnTop("panel/close"));
}

TEST_F(Settings, TheSwitchForNotificationsHolds) {
  OpenSettings();
  Tap("NotificationsButton");
  WaitFor("notifications/state/off/slash");
  Run(1);
  EXPECT_FALSE(Player()["notifications"]["subscribed"].Bool());
  Tap(OnTop("panel/close"));
  WaitForNoPopup();
  // With the switch off, a running bonus may neither plan a notification nor bring up a popup that
  // asks for leave.
  objectLogic::HourlyBonusResponse bonus;
  bonus.timeLeft = 3'600'000;
  NotificationManager::Instance().SetLocalHourlyNotifications(bonus);
  EXPECT_TRUE(DeskNotificationsPlanned().empty());
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << "the player has answered already";
  // After so long a break the player comes back by way of the lobby, so the switch has to be
  // restored from what was saved and not from the popup that was open.
  TakeBreak(601);
  WaitForLobby();

  SetDeskPermission(Permission::DeniedForGood);  // in the phone's own settings
  Tap("SettingsButton");
  WaitFor("notifications/state/off/slash");
  Tap("NotificationsButton");
  WaitForPopup("NOTIFICATIONS_BLOCKED");
  Run(0.5);
  Look("blocked");
  // The popup is called NOTIFICATIONS_BLOCKED, but its object bears the name of the network
  // error's prefab and is tapped under that name.
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitUntilGone("NetworkErrorPopup(Clone)");
  // Under this state the phone may still be asked, so the same tap that only explained the block
  // before now turns the switch on.
  SetDeskPermission(Permission::Denied);
  Tap("NotificationsButton");  // asks the phone
  WaitFor("notifications/state/on/switch");
  Run(1);
  EXPECT_TRUE(Player()["notifications"]["subscribed"].Bool());
  EXPECT_EQ(DeskNotificationsPlanned().size(), 1u) << "of the bonus that was collected before";
  Tap("SettingsPopup(Clone)/panel/close");
}

TEST_F(Settings, AHalfWrittenMessageToSupportIsThereAgainAfterALongBreak) {
  Start();
  // Leaves its popups open. The long break and the return to the lobby clear them away, so that
  // the next call can tap the settings button again.
  auto openAndRead = [this] {
    Tap("SettingsButton");
    Tap("ContactUsButton");
    Run(0.5);
    return World::Find("MessageField")->Get<TextField>()->Value();
  };
  EXPECT_EQ(openAndRead(), "");
  Write("MessageField", "Where are my");
  TakeBreak(601);
  WaitForLobby();
  EXPECT_EQ(openAndRead(), "Where are my");
  Tap("SendButton");
  // The text is not needed here. The call holds the break back until the server has the mail;
  // otherwise the draft might rightly still be there.
  LastMailToSupport();
  TakeBreak(601);
  WaitForLobby();
  EXPECT_EQ(openAndRead(), "") << "it was sent";
  Tap(OnTop("panel/close"));
}

TEST_F(Settings, AMessageToSupportWaitsForTheConnection) {
  Provoke("Lost Connection");
  OpenSettings();
  Tap("ContactUsButton");
  Write("MessageField", "Where are my coins?");
  // The line is cut before the tap and stays cut for 40 seconds, so the mail has to be kept and
  // sent without a second tap. Thanks are given only once it has gone out.
  server.SetOnline(false);
  Tap("SendButton");
  Run(40);
  server.SetOnline(true);
  EXPECT_THAT(LastMailToSupport(), HasSubstr("Where are my coins?"));
  Tap("ThankYouButton");
  Tap(OnTop("panel/close"));
}

// Three runs of the program that share what it stored, played in this order: the first leaves a
// mail unsent, the second must send it, the third must not send it again. The list of requests
// starts empty in each life, or the third would find the mail of the second.
struct WritersLife : Life {
  using Life::Life;
  void WriteWithoutConnection() {
    Start();
    Tap("SettingsButton");
    Tap("ContactUsButton");
    Tap("MessageField");
    game.Type("Where are my coins?");
    TextField::EndFocusedEdit();
    // The server is out of reach from before the tap until this life ends, so the message can
    // survive only in what the program has stored.
    server.SetOnline(false);
    Run(1);
    Tap("SendButton");
    Run(1);
  }
  void ComeBack() {
    Start();
    WaitUntil("the mail", [this] { return !server.Asked("reporte_unity_bug").empty(); });
    EXPECT_THAT(server.Asked("reporte_unity_bug")[0].Record()["errorMsg"].Text(), HasSubstr("Where are my coins?"));
    // Time for the answer to come back, so that the program learns the mail has arrived before
    // this life ends. Without it the next life might send the mail again.
    Run(1);
  }
  void ComeBackAgain() {
    Start();
    Run(5);
    EXPECT_TRUE(server.Asked("reporte_unity_bug").empty()) << "it was sent";
  }
};

TEST(KilledSettings, AMessageToSupportWaitsForTheConnectionThoughTheProgramEnds) {
  PlayLives({&WritersLife::WriteWithoutConnection, &WritersLife::ComeBack, &WritersLife::ComeBackAgain});
}

TEST_F(Settings, AMessageToSupportThatGoesIntoADeadConnectionGoesAgain) {
  Provoke("Lost Connection");
  OpenSettings();
  Tap("ContactUsButton");
  Write("MessageField", "Where are my coins?");
  server.Misbehave("reporte_unity_bug", desk::Fault::LostSockets().Times(1));
  Tap("SendButton");
  Run(70);
  // One request went into the dead connection and one is the repeat. The 70 seconds must cover
  // giving up the first and sending the second, and a third would be one too many.
  EXPECT_EQ(server.Asked("reporte_unity_bug").size(), 2u);
  Tap("ThankYouButton");
  Tap(OnTop("panel/close"));
}

TEST_F(Settings, AGuestConnectsAndKeepsTheirOwnGame) {
  Prepare(Veteran({"two-profiles"}));
  OpenSettings();
  Tap("SocialConnectButton");
  WaitForPopup("CHOOSE_PROFILE");
  EXPECT_EQ(game.Read("socialCard/coins"), "84,250,000");
  EXPECT_THAT(game.Read("socialCard/lastPlayed"), HasSubstr("2025"));
  EXPECT_THAT(game.Read("currentCard/lastPlayed"), HasSubstr("Jan 5, 2026"));
  Tap("currentCard/apply");
  WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
  Run(3);
  // The link may or may not have closed the settings by now, and both are fine. A tap on a popup
  // that has gone would fail the test.
  if (PopupManager::IsPopupDisplaying("SETTINGS")) Tap("SettingsPopup(Clone)/panel/close");
  EXPECT_EQ(Player()["level"].Int(), desk::Casino::VeteranLevel);
}

TEST_F(Settings, WhoConnectsOverASlowLineIsNotTakenForSomebodyOnAnotherDevice) {
  constexpr const char* Link = "login/connect_guest_to_facebook_unity";
  server.Misbehave(Link, desk::Fault::Delay(3));
  OpenSettings();
  Tap("SocialConnectButton");
  WaitUntil("the question", [&] { return !server.Asked(Link).empty(); });
  // The link's answer takes three seconds, so this request goes out while it is still under way.
  // Making a link ends the present login on the server, and a request with the old login must not
  // be mistaken for play on another device.
  HttpProvider::PostData<objectLogic::EmptyRequest>("player/get_vip_ranks", nullptr)->Send();
  Run(1);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("NETWORK_ERROR_POPUP"));
  WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
}

TEST_F(Settings, WhoDoesNotWantToChooseKeepsBothGames) {
  Prepare(Veteran({"two-profiles"}));
  OpenSettings();
  // The second round shows that closing the choice leaves the button usable and the account
  // unlinked.
  for (int time = 0; time < 2; ++time) {
    Tap("SocialConnectButton");
    WaitForPopup("CHOOSE_PROFILE");
    Run(1);
    Look("choice");
    Tap("ConnectToFacebook(Clone)/panel/close");
    Run(1);
  }
  EXPECT_TRUE(GameState::user->facebookID.empty());
  // The one login is that of the start; backing out of the choice must not cause another.
  EXPECT_EQ(server.Asked("login/finish_login").size(), 1u);
  Tap("SettingsPopup(Clone)/panel/close");
}

TEST_F(Settings, ALinkThatTheServerRefusedCanBeTriedAgain) {
  OpenSettings();
  Provoke("Code-500");
  // Only the first check is refused, so the second tap below meets a server that answers normally.
  server.Misbehave("login/check_facebook_account_exist", desk::Fault::Refusal(500).Times(1));
  Tap("SocialConnectButton");
  WaitForPopup("NOT_CONNECTED");
  Run(0.5);
  Look("not_connected");
  Tap("answer");
  EXPECT_TRUE(GameState::user->facebookID.empty());
  Tap("SocialConnectButton");
  WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
  WaitForText("_storeTextComp", "BONUS\nREADY");  // as before the new login
  if (PopupManager::IsPopupDisplaying("SETTINGS")) Tap("SettingsPopup(Clone)/panel/close");
}

// The server has made it, and ended the present login.
TEST_F(Settings, ALinkWhoseAnswerIsLostHolds) {
  OpenSettings();
  Provoke("cant reach host");
  server.Misbehave("login/connect_guest_to_facebook_unity", desk::Fault::CutOff().Times(1));
  Tap("SocialConnectButton");
  // Nobody taps again: the game has to find out by itself that the link was made.
  WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
  WaitForLobby();
}

TEST_F(Settings, WhoseLinkWasLostIsToldSoAfterTheNextLogin) {
  OpenSettings();
  Provoke("cant reach host");
  server.Misbehave("login/connect_guest_to_facebook_unity", desk::Fault::Silence().Times(1));
  Tap("SocialConnectButton");
  // With no answer at all, the game can tell the outcome only after waiting and logging in anew,
  // hence the longer limit.
  WaitForPopup("NOT_CONNECTED", 40);
  Tap("answer");
}

TEST_F(Settings, ALinkThatWasMadeElsewhereShowsWithTheFirstTap) {
  OpenSettings();
  // Changes the server's record behind the game's back, so the game still takes the player for a
  // guest when the button is tapped.
  Player()["facebookID"] = "desk-friend";
  Tap("SocialConnectButton");
  WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
  Tap("SettingsPopup(Clone)/panel/close");
}

TEST_F(Settings, WhoseAccountTheServerTellsNothingOfIsToldSo) {
  OpenSettings();
  // An answer without any fields must count as a failure, not as an account that is free to be
  // linked.
  server.On("login/check_facebook_account_exist", [](auto&, auto&) { return Json::Object{}; });
  Tap("SocialConnectButton");
  WaitForPopup("NOT_CONNECTED");
  Tap("answer");
  Tap("SettingsPopup(Clone)/panel/close");
}

TEST_F(Settings, AProfileWithoutADateShowsADash) {
  OpenSettings();
  server.On("login/check_facebook_account_exist", [](const desk::Request& request, auto&) {
    return Json::Object{{"userDoesNotExist", false},
                        {"user", Json::Object{{"guid", 2002}}},
                        {"facebookProfile", request.Record()["facebookProfile"]}};
  });
  Tap("SocialConnectButton");
  WaitForPopup("CHOOSE_PROFILE");
  EXPECT_EQ(game.Read("socialCard/lastPlayed"), "LAST PLAYED - -");
  Tap("currentCard/apply");
  WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
  Run(3);
  if (PopupManager::IsPopupDisplaying("SETTINGS")) Tap("SettingsPopup(Clone)/panel/close");
}

TEST_F(Settings, OnIosTheAccountIsDeletedAtTheSecondAttempt) {
  Device::platform = Platform::Ios;
  Preferences::SetFloat("SOUND_MUSIC_VOLUME", 0);
  // The volume, this key and the notification planned below are the traces that the deletion has
  // to remove from the device.
  LocalStorage::SetStorageByKey("a sale", 60);
  OpenSettings();
  int guid = GameState::user->guid;
  NotificationService::Get().Schedule({.title = "Your Hourly Bonus Is Ready"});
  Provoke("player/delete_user");
  // The handler keeps its own flag between calls. The first call finds it true, clears it and
  // answers with an error; the second finds it false, forgets the player and answers with an empty
  // record, which counts as success.
  server.On("player/delete_user", [isFirst = true](auto&, desk::Player& player) mutable {
    if (std::exchange(isFirst, false)) return Json::Object{{"error", "Not now"}};
    player.ForgetAll();
    return Json::Object{};
  });
  Tap("DeleteAccountButton");
  Tap("DeleteFinalButton");
  WaitFor("DeletionFailed");
  Run(0.5);
  Look("failed");
  Tap("DeleteFinalButton");
  WaitFor("DeleteConfirmationButton");
  Run(0.5);
  Look("deleted");
  // Checked while the popup is still open, because closing it logs in a new player, who may store
  // things of their own.
  EXPECT_TRUE(DeskNotificationsPlanned().empty());
  EXPECT_FALSE(Preferences::Has("SOUND_MUSIC_VOLUME")) << "who leaves the game here begins anew, too";
  Tap(OnTop("panel/close"));
  WaitUntil("a new player", [&] { return GameState::user->guid != guid; });
  WaitForLobby();
  // The scales differ: 0 as a preference meant 0%, while 0 as the volume of the group is the level
  // at which music is heard.
  EXPECT_EQ(SoundGroup::Volume("Music"), 0) << "who begins anew hears the music";
  EXPECT_FALSE(LocalStorage::GetStorageBykey("a sale")) << "and sees the sales";
  EXPECT_TRUE(Preferences::Has("FIRST_APPEARANCE_PREF"));
}

TEST_F(Settings, FiveStarsLeadToTheStoreAndFewerToSupport) {
  Start();
  AskForRating();
  Tap("star3");
  Run(0.6);
  EXPECT_FALSE(CanTap("greenButtonFeedBack"));
  Tap("_feedbackInputField");
  // Typed without Write, which would end the edit. The button has to wake up while the field still
  // has the focus.
  game.Type("More wins");
  EXPECT_TRUE(CanTap("greenButtonFeedBack")) << "while somebody still types";
  Look("help_us");
  Tap("greenButtonFeedBack");
  Run(0.6);
  Look("thanked");
  EXPECT_THAT(LastMailToSupport(), HasSubstr("More wins"));
  WaitForNoPopup();
  EXPECT_EQ(Player()["rating"]["rate"].Int(), 3);

  bool isInStore = false;
  // The |= keeps the flag once the store's line has come, whatever is logged later. The hook
  // refers to a local variable and so has to be removed before the test ends.
  int hook = Console::AddHook([&](const std::string& text, auto&, auto) {
    isInStore |= text.starts_with("Would open https://play.voralia.example/app");
  });
  GameState::user->rating = {};  // as for another player
  AskForRating();
  Tap("star5");
  Run(0.6);
  Look("thank_you");
  Tap("greenButtonThankYou");
  WaitUntil("the store's page", [&] { return isInStore; });
  Console::RemoveHook(hook);
  WaitForNoPopup();
  WaitUntil("both ratings", [&] { return server.Asked("player/app_rate_log").size() == 2; });
  EXPECT_FALSE(RateUsPopup::CheckForShowRateUs());
  New<ShowRateUsPopupCommand>()->Execute();  // as a silver chest does
  Run(3);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
}

TEST_F(Settings, StarsAndFeedbackWaitForTheConnection) {
  Provoke("Lost Connection");
  Start();
  AskForRating();
  Tap("star3");
  Run(0.6);
  Write("_feedbackInputField", "More wins");
  server.SetOnline(false);
  Tap("greenButtonFeedBack");
  Run(40);
  server.SetOnline(true);
  EXPECT_THAT(LastMailToSupport(), HasSubstr("More wins"));
  WaitUntil("the rating", [&] { return Player()["rating"]["rate"].Int() == 3; });
}

TEST_F(Settings, StarsAndWordsCountThoughALongBreakEndsTheQuestion) {
  Start();
  AskForRating();
  Tap("star2");
  Run(0.6);
  Write("_feedbackInputField", "More wins");
  // The feedback button is never tapped: the break takes the popup away, and both the stars and
  // the words must reach the server all the same.
  TakeBreak(601);
  WaitForLobby();
  EXPECT_THAT(LastMailToSupport(), HasSubstr("More wins"));
  EXPECT_EQ(Player()["rating"]["rate"].Int(), 2);
  EXPECT_FALSE(RateUsPopup::CheckForShowRateUs());
}

TEST_F(Settings, WhoGaveNoStarsIsAskedAgainOnTheEighthDay) {
  Start(Newcomer());
  // Each call moves the clock on from where the last one left it. Thus 3 and then 1 reach the
  // fourth day after the start, and 7 and then 1 the eighth day after the refusal.
  auto isAskedAfter = [&](int days) {
    game.Time().SetUtc(Clock::Utc() + std::chrono::days(days));
    return RateUsPopup::CheckForShowRateUs();
  };
  EXPECT_FALSE(isAskedAfter(3));
  EXPECT_TRUE(isAskedAfter(1));
  AskForRating();
  Tap(OnTop("panel/close"));
  // Closing without a star is stored as -1, which marks a refusal and lets the question return
  // later.
  EXPECT_EQ(GameState::user->rating->rate, -1);
  EXPECT_FALSE(isAskedAfter(7));
  EXPECT_TRUE(isAskedAfter(1));
}

TEST_F(Settings, FeedbackIsSentAndThanked) {
  Start();
  PopupManager::AddAndShowPopup(
      Popup::New()->WithName("FEEDBACK")->WithPrefabResourcePath("Prefab/popups/Feedback")->WithData(2));
  WaitForPopup("FEEDBACK");
  // Nothing is written yet, so this tap must not send a mail; LastMailToSupport might return the
  // empty one in place of the real one.
  Tap("sendFeedback");
  Run(0.4);
  Write("inputField", "Louder bells");
  Tap("sendFeedback");
  EXPECT_THAT(LastMailToSupport(), HasSubstr("Louder bells"));
  WaitFor("thanksForFeedback");
}

TEST_F(Settings, WhoDeclinesToSaveTheirProgressIsAskedOnAnotherDay) {
  Start(Veteran({"save progress"}));
  constexpr const char* Question = "SAVE_PROGRESSION_POST_PURCHASE_POPUP";
  // Stands in for a purchase by running only the check that follows one; nothing is bought.
  auto buy = [] { New<CheckForSaveProgressionPostPurchasePopupCommand>()->Execute(); };
  buy();
  WaitForPopup(Question);
  Tap("SaveProgressionPostPurchasePopup(Clone)/panel/close");
  WaitForNoPopup();
  buy();
  // A popup needs a moment to appear, so its absence means something only after a wait.
  Run(2);  // its package is there by now
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(Question));
  TakeBreak(24 * 3600);
  WaitForLobby();
  buy();
  WaitForPopup(Question);
  Tap("SaveProgressionPostPurchasePopup(Clone)/panel/close");
}

TEST_F(Settings, OnlyAGuestIsAskedToSaveTheirProgress) {
  Start(Veteran({"save progress"}));
  New<CheckForSaveProgressionPostPurchasePopupCommand>()->Execute();
  WaitForPopup("SAVE_PROGRESSION_POST_PURCHASE_POPUP");
  EXPECT_FALSE(game.Shows("_appleLoginButton"));
  Tap("_socialLoginButton");
  WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
  // The popup has to close by itself once the link is made. After that the player is no guest, and
  // the same command must show nothing.
  WaitForNoPopup();
  New<CheckForSaveProgressionPostPurchasePopupCommand>()->Execute();
  Run(1);
  EXPECT_EQ(PopupManager::CheckForPopupCountByName("SAVE_PROGRESSION_POST_PURCHASE_POPUP"), 0);
}

}  // namespace
