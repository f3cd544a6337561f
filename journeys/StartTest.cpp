// From the first frame to the lobby against the stand-in server, all that can go wrong on the way, and the way back to
// the beginning.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/Plugs.h"
#include "app/Start.h"
#include "core/VoraSingleton.h"
#include "core/applicationInfo.h"
#include "core/configurationManager.h"
#include "core/log.h"
#include "desk/game/Casino.h"
#include "desk/game/Login.h"
#include "engine/motion/Routine.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Game.h"
#include "engine/scene/Scenes.h"
#include "journeys/Pictures.h"
#include "journeys/Quiet.h"
#include "network/HttpProvider.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "services/playerSettings.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/InitScript.h"
#include "shell/startup/Neighbours.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "ui/PopupManager.h"

using desk::Fault;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// The shared ground of these tests. The constructor prepares the server and the listeners but does
// not start the game, so that a test can first plan faults, answers and preferences and then call
// StartGame. Time is the game's own: nothing moves on until a test runs frames or lets a break
// pass.
class StartTest : public testing::Test {
 protected:
  StartTest() {
    Console::SetPrinting(false);
    Console::AddHook([this](const std::string& text, const std::string&, LogLevel level) {
      // Lower levels are left out, so a test may demand that errors is empty although the start
      // has logged other things.
      if (level == LogLevel::Error || level == LogLevel::Exception) errors.push_back(text);
    });
    // The phone line of the tests holds unless a test puts another in its place before StartGame,
    // as the one that counts seconds does.
    server.line = desk::PhoneLine::OfTests();
    server.AnswerInProcess();
    UseDeskServer(server);
    PlugRooms();
    SpareInvitationToConnect();
    neighbours::sendOutsideEvent.Plug([this](const neighbours::OutsideEvent& event) { events.push_back(event.name); });
  }

  void StartGame() { Scenes::LoadNow("lobby"); }
  // The loading screen has gone, the tiles have come in, and nothing takes the player's touches.
  static bool IsInLobby() {
    // The order of the conditions matters. The instance is asked for its splash when loading has
    // finished, and the ray caster is looked up and dereferenced last, when the first two
    // conditions hold.
    return GameManager::IsFinishedLoading() && !GameManager::Instance->IsSplashShown() &&
           !World::Find("blackRectRayCaster")->IsActiveInScene();
  }
  // The result goes back to the caller, who decides whether a failure ends the test (ASSERT) or is
  // just noted (EXPECT).
  bool ReachesLobby(double seconds = 30) { return game.RunUntil(&IsInLobby, seconds); }
  bool WaitFor(const std::string& popup, double seconds = 30) {
    return game.RunUntil([&] { return PopupManager::IsPopupDisplaying(popup); }, seconds);
  }
  // Times is the total that the server has on record, not the number of new questions, and it has
  // to be met exactly. After one login, waiting for the next takes a 2, or a ForgetAsked first and
  // then the default of 1.
  bool WaitForQuestion(const std::string& endpoint, size_t times = 1) {
    return game.RunUntil([&] { return server.Asked(endpoint).size() == times; });
  }
  // What is tapped has come to rest: a screen worth a picture.
  void Tap(const std::string& name) {
    pictures::Take(game, name);
    game.Tap(name);
  }
  // The time passes while the game is paused and no frame runs in between. What the return sets
  // going is seen when the test runs frames afterwards. The limit lies at ten minutes: 600 seconds
  // count as a short break, 601 bring a new login.
  void TakeBreak(double seconds) {
    Game::Pause(true);
    game.Time().Pass(seconds);
    Game::Pause(false);
  }

  TestGame game{pictures::Options()};
  // It has to stand before casino, which is built with a reference to it. Members are built from
  // top to bottom and destroyed the other way round, so the server also outlives the casino.
  desk::Server server{{.eventVersion = desk::EventVersion}};
  desk::Casino casino{server, {.player = desk::PlayerKind::Veteran, .isQuiet = true}};
  // The console hook and the plug for outside events fill these. Both are set in the constructor's
  // body, when all members exist already.
  std::vector<std::string> errors, events;
};

// Each fault swallows one question and is then used up, so the second asking gets its answer. No
// player has to tap anything on the way.
TEST_F(StartTest, AQuestionThatIsLostOnceDelaysTheStartOnly) {
  // The sequence is that of the start. The first wait for each question wants a count of exactly
  // 1, so an entry that had already been repeated while an earlier one was being waited for would
  // fail.
  constexpr std::array Questions{"config/config.xml", "resources", "social/economy"};
  for (const char* question : Questions) server.Misbehave(question, Fault::Silence().Times(1));
  StartGame();
  for (const char* question : Questions) {
    ASSERT_TRUE(WaitForQuestion(question));
    // The measure begins when the first question has been seen and ends with its repetition. The
    // game must therefore give up on a silent server and ask again in less than five and a half
    // seconds.
    double asked = Clock::Steady();
    ASSERT_TRUE(WaitForQuestion(question, 2));
    EXPECT_LT(Clock::Steady() - asked, 5.5) << question;
  }
  EXPECT_TRUE(ReachesLobby());
}

// The plain case, against which the others can be read: no fault is planned, so not one error may
// be logged.
TEST_F(StartTest, AFirstStartEndsInTheLobby) {
  StartGame();
  // One frame is enough to bring up the splash screen. Later on it could be gone before the
  // picture is taken.
  game.Frame();
  EXPECT_TRUE(game.Shows("SplashScreenPrefab(Clone)"));
  pictures::Take(game, "curtain");
  EXPECT_TRUE(ReachesLobby());
  EXPECT_TRUE(GameManager::InitDataReady());
  EXPECT_THAT(errors, IsEmpty());
  EXPECT_THAT(events, testing::IsSupersetOf({"OPEN_OF_THE_APP", "LOGIN", "loadProc_userLogin", "LOADING_COMPLETE"}));

  // The whole record is compared, so a field that is added to this question breaks the test, as
  // does a number sent where text is expected.
  auto asked = server.Asked("resources").at(0).Record();
  EXPECT_EQ(asked, Json(Json::Object{{"daysFromInstall", "0"}, {"managerAssetsBundle", "managerAssetsBundle"}}));
  auto finish = server.Asked("login/finish_login").at(0).Record();
  // The date is compared twice: with what the game has stored, so that both are the same moment,
  // and with a fixed text, which pins its format down to the milliseconds.
  EXPECT_EQ(finish["unity_install_date"].Text(), Preferences::GetText("FIRST_APPEARANCE_PREF"));
  EXPECT_EQ(finish["unity_install_date"].Text(), "2026-01-05T12:00:00.000Z");
  EXPECT_EQ(finish["applicationInfo"]["userGuid"], casino.GetPlayer()["guid"]);
  EXPECT_FALSE(finish["isRelogin"].Bool());
}

// Three things go wrong at once, and each leaves its own trace in the log: a login that is late
// but arrives, a document that is refused, and a store that does not report.
TEST_F(StartTest, WhatTakesLongIsReportedAndTheLobbyOpensAllTheSame) {
  // Twelve seconds are long enough for the step's time-out to be reported and short enough for the
  // login still to succeed, hence the pair of messages, first the time-out and then the login
  // passed after it.
  server.Misbehave("login/finish_login", Fault::Delay(12));
  server.Misbehave("social/economy", Fault::Refusal(500));
  // With nothing plugged in here the store step does not become ready, and can end by its time-out
  // alone.
  neighbours::hasStoreStarted.Unplug();
  // These settings reach the game through the design. The 3 comes back in the expected message as
  // "timeout 3", which proves that the served value is used and not a built-in one.
  auto settings = Json::Object{
      {"timeoutSettings",
       Json::Object{{"storeTimeoutConfig", Json::Object{{"storeInitTimeout", 3}, {"bypassAfterTimeout", true}}}}}};
  // The handler copies the settings, since it runs long after this statement. Its answer has one
  // side button and no milestone sales, and the checks below rest on both.
  server.On("resources", [settings](const desk::Request&, desk::Player&) {
    return Json::Object{{"managerDesignUnity", Json::Object{}},
                        {"managerSettingsUnity", settings},
                        {"managerSideButtons", Json::Object{{"sideButtons", Json::List{Json::Object{}}}}}};
  });
  StartGame();
  EXPECT_TRUE(ReachesLobby(40));
  EXPECT_GE(server.Asked("social/economy").size(), 3u);
  EXPECT_EQ(GameState::AppDesign->managerSideButtons->sideButtons.size(), 1u) << "the first document's remain";
  // The first document had no milestone sales, so when they appear the refused one has been
  // fetched after all, with the player already in the lobby.
  server.Behave();
  EXPECT_TRUE(game.RunUntil([] { return bool(GameState::AppDesign->managerMilestoneSales); }, 40));
  EXPECT_TRUE(GameManager::InitDataReady());
  EXPECT_THAT(errors, testing::IsSupersetOf({HasSubstr("POTENTIAL FAILED LOGIN, Timeout on loadProc_userLogin step"),
                                             HasSubstr("PASSED LOGIN AFTER TIMEOUT, Timeout on loadProc_userLogin"),
                                             HasSubstr("BYPASSED LOGIN STEP, Timeout on loadProc_storeReady step, "
                                                       "timeout 3")}));
}

// An analytics service that refuses to start a given number of times and ignores whatever it is
// told.
class SilentAnalytics : public AnalyticsService {
 public:
  // The count goes up before it is compared. With fails at 3, the attempts 1, 2 and 3 report false
  // and a fourth would report true. A total of 3 thus shows that the game gave up of its own
  // accord and not because it had succeeded.
  void Start(Action<bool> ready) override { ready(++attempts > fails); }
  void Track(const std::string&, const engine::Values&) override {}
  void SetUser(const std::string&, const engine::Values&) override {}
  void SetCrashKey(const std::string&, const std::string&) override {}
  void MakeLink(const std::string&, Action<const std::string&>) override {}
  int attempts = 0, fails = 3;
};

TEST_F(StartTest, TheAnalyticsHaveThreeAttemptsAndNobodyWaitsForThem) {
  auto analytics = std::make_shared<SilentAnalytics>();
  // The replacement has to come before the start, which is when the service is asked to begin.
  AnalyticsService::Replace(analytics);
  StartGame();
  EXPECT_TRUE(ReachesLobby());
  EXPECT_EQ(analytics->attempts, 3);
  EXPECT_THAT(errors, testing::Contains("FirebaseInitScript: Failed initiating Firebase!!!"));
}

// Each road that fails shows what is the matter, and leads on.
struct Trouble {
  // It becomes part of the test's name, so it has to be unique in the list and made of letters and
  // digits.
  const char* name;
  const char* endpoint;  // that fails
  Fault fault;
  const char* title;
  // An upper limit for each of the two waits, before the first notice and before the second, not
  // an expected duration.
  double seconds;  // until the player is told
};
// GoogleTest finds this by the argument's type. Without it a failure would print the bytes of the
// struct.
void PrintTo(const Trouble& trouble, std::ostream* out) {
  *out << trouble.name;
}

class TroubledStartTest : public StartTest, public testing::WithParamInterface<Trouble> {};

// The fault has no limit of times, so the first tap leads to the same notice again. The server
// recovers before the second tap, and that one has to lead to the lobby.
TEST_P(TroubledStartTest, TellsThePlayerAndGoesOn) {
  const Trouble& trouble = GetParam();
  server.Misbehave(trouble.endpoint, trouble.fault);
  StartGame();
  EXPECT_TRUE(game.RunUntil([&] { return game.Shows("answer"); }, trouble.seconds));
  EXPECT_EQ(game.Read("heading/title"), trouble.title);
  // A second for the notice to come to rest before its picture is taken and its button is tapped.
  game.Run(1);
  Tap("answer");
  EXPECT_TRUE(game.RunUntil([&] { return game.Shows("answer"); }, trouble.seconds)) << "it still fails";
  game.Run(1);
  server.Behave();
  Tap("answer");
  EXPECT_TRUE(ReachesLobby());
}

// The break is longer than the ten minutes after which a player who is in the game would be logged
// in anew. Here no login has been completed, and the notice must still be there and its button
// still work.
TEST_P(TroubledStartTest, GoesOnAfterALongBreak) {
  const Trouble& trouble = GetParam();
  server.Misbehave(trouble.endpoint, trouble.fault);
  StartGame();
  EXPECT_TRUE(game.RunUntil([&] { return game.Shows("answer"); }, trouble.seconds));
  TakeBreak(601);
  game.Run(5);
  server.Behave();
  Tap("answer");
  EXPECT_TRUE(ReachesLobby());
}

// The title depends on what failed and how: refusals and nonsense give "Back soon" for the design
// and "Login failed" for the login, silence and broken lines give "No connection". The limits
// allow for the attempts made before the player is told. A refused login is tried at 0, 3, 6, 9,
// 12 and 15 seconds, which fits into its 40.
INSTANTIATE_TEST_SUITE_P(
    All, TroubledStartTest,
    testing::Values(Trouble{"NoServer", "*", Fault::CutOff(), "No connection", 8},
                    Trouble{"NonsenseForAConfiguration", "config/config.xml", Fault::Broken(), "No connection", 8},
                    Trouble{"SilenceForAConfiguration", "config/config.xml", Fault::Silence(), "No connection", 25},
                    Trouble{"SilenceForADesign", "resources", Fault::Silence(), "No connection", 25},
                    Trouble{"DesignRefused", "resources", Fault::Refusal(503), "Back soon", 8},
                    Trouble{"NonsenseForADesign", "resources", Fault::Broken(), "Back soon", 8},
                    Trouble{"DesignCutOff", "resources", Fault::CutOff(), "No connection", 15},
                    Trouble{"LoginRefused", "login/local_login", Fault::Refusal(500), "Login failed", 40},
                    Trouble{"PlayerNotKnown", "login/local_login", Fault::Refusal(401), "Login failed", 40},
                    Trouble{"NonsenseForAPlayer", "login/finish_login", Fault::Broken(), "Login failed", 40},
                    Trouble{"LoginWithoutAnswer", "login/local_login", Fault::CutOff(), "No connection", 40},
                    Trouble{"PlayerWithoutAnswer", "login/finish_login", Fault::CutOff(), "No connection", 75},
                    Trouble{"SilenceForAPlayer", "login/finish_login", Fault::Silence(), "No connection", 75}),
    [](const auto& info) { return info.param.name; });

// The last document of a start: without machines there is no lobby, by whatever road they are asked for.
struct LostMachines {
  // The prefix "slot/" in the endpoint marks the road over HTTP. A name without it is the request
  // by socket, and the test sets up the casino accordingly.
  std::string name, endpoint;
  Fault fault;
};
// This gives more than readable failures: PrintToStringParamName takes the tests' names from it,
// so it may write letters, digits and underscores and nothing else.
void PrintTo(const LostMachines& lost, std::ostream* out) {
  *out << lost.name;
}

class StartWithoutMachines : public StartTest, public testing::WithParamInterface<LostMachines> {};
INSTANTIATE_TEST_SUITE_P(All, StartWithoutMachines,
                         testing::Values(LostMachines{"Refused", "slot/request_for_manager_slots", Fault::Refusal(500)},
                                         LostMachines{"Broken", "slot/request_for_manager_slots", Fault::Broken()},
                                         LostMachines{"Silent", "slot/request_for_manager_slots", Fault::Silence()},
                                         LostMachines{"CutOff", "slot/request_for_manager_slots", Fault::CutOff()},
                                         LostMachines{"RefusedBySocket", "request_for_manager_slots",
                                                      Fault::Refusal(500)},
                                         LostMachines{"SilentSocket", "request_for_manager_slots", Fault::Silence()}),
                         testing::PrintToStringParamName());

TEST_P(StartWithoutMachines, TellsThePlayerWhoCanTryAgain) {
  auto& [name, endpoint, fault] = GetParam();
  // By the casino's present settings the catalogue is not asked for by socket. For those rows
  // another casino is handed over, and this has to happen before the start.
  if (!endpoint.starts_with("slot/"))
    casino.HandOver({.player = desk::PlayerKind::Veteran, .switches = {"catalogue by socket"}, .isQuiet = true});
  server.Misbehave(endpoint, fault);
  StartGame();
  // The popup has to come twice. After the first tap the server still fails; on the second pass it
  // recovers just before the tap, so that this attempt succeeds.
  for (bool isLast : {false, true}) {
    ASSERT_TRUE(WaitFor("SHOW_UNDER_MAINTENANCE_POPUP", 60));
    game.Run(1);
    if (isLast) server.Behave();
    Tap("UnderMaintenancePopup(Clone)/panel/answer");
  }
  EXPECT_TRUE(ReachesLobby());
}

// The lobby opens with what the design has brought.
TEST_F(StartTest, WhoPlaysIsNotToldOfDocumentsThatAreStillMissing) {
  server.Misbehave("social/economy", Fault::Silence());
  StartGame();
  ASSERT_TRUE(game.RunUntil([] { return GameState::LoadingLobbyComplete; }, 90));
  if (WaitFor("network_error_popup", 15)) {  // the start's last word, on some lines
    game.Run(1);
    // A popup can count as displayed while its button is not on the screen, so the button is
    // looked for before it is tapped.
    if (game.Shows("NetworkErrorPopup(Clone)/panel/answer")) Tap("NetworkErrorPopup(Clone)/panel/answer");
    game.Run(1);
  }
  EXPECT_FALSE(WaitFor("network_error_popup", 90));
}

TEST_F(StartTest, AnEmptyListOfMachinesIsAskedForAgain) {
  // The counter lives in the handler itself, which is why it is mutable. The first and second
  // catalogue are emptied, the third goes out as it is.
  casino.OnDocument("machines", [asked = 0](Json& catalogue, desk::Player&) mutable {
    if (++asked < 3) catalogue = Json::Object();
  });
  StartGame();
  EXPECT_TRUE(ReachesLobby());
  // The tiles are made from the list of machines, so one icon proves that the full list has
  // arrived and not just that the curtain has gone.
  EXPECT_TRUE(World::FindFirst<LobbySlotIcon>());
}

TEST_F(StartTest, AConfigurationWithoutTheSocketsVersionIsReadAgain) {
  // This is well-formed and can be read, but the entry for the socket's version is absent. The
  // game must notice that by itself, since neither the line nor the parser fails.
  server.On("config/config.xml", [](const desk::Request&, desk::Player&) {
    return "<config><AppID>1</AppID><socketTimeOut>4</socketTimeOut></config>";
  });
  StartGame();
  ASSERT_TRUE(game.RunUntil([&] { return game.Shows("answer"); }));
  EXPECT_THAT(errors, testing::Contains(HasSubstr("InitScript: Failed to get 'socketAPIversion' in config!")));
  // The usual answers have to be back before the tap, because the tap is what makes the game read
  // again.
  desk::AnswerLogins(casino);
  game.Run(1);
  Tap("answer");
  EXPECT_TRUE(ReachesLobby());
}

TEST_F(StartTest, AWrongAddressInALoginsAnswerLocksNobodyOut) {
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  // Three kinds of useless address: none at all, a bare word without a scheme, and one that ends
  // in an empty query. If the game took one over, its next questions would go astray and the lobby
  // would stay out of reach.
  for (const Json& host : {Json(), Json("elsewhere"), Json("http://elsewhere/?")}) {
    // The host is captured by value, since the handler is called after this pass has moved on.
    // Apart from the address the answer is a good one, with a token built from the number of
    // logins.
    server.On("login/local_login", [host](const desk::Request&, desk::Player& player) {
      std::string token = fmt::format("token-{}", player["logins"].Int());
      return Json::Object{{"user", Json::Object{{"guid", player["guid"]}, {"loginToken", token}}},
                          {"managerAPI", Json::Object{{"HTTP_PREFIX_UNITY", host}}}};
    });
    // The logins of earlier passes would count too. With the record emptied, the wait for one
    // question means the login that follows this break.
    server.ForgetAsked();
    TakeBreak(601);
    ASSERT_TRUE(WaitForQuestion("login/local_login"));
    game.Run(1);
    desk::AnswerLogins(casino);
    EXPECT_TRUE(ReachesLobby(60)) << host.Write();
  }
}

// The configuration is put in place before the start. Its addresses lead to the right server and
// its versions are out of date, so the first login fails by the versions alone.
TEST_F(StartTest, AnotherAttemptToLogInBeginsWithAFreshConfiguration) {
  configurationManager::AssignConfigWithData({{"AppID", "1"},
                                              {"socketTimeOut", "4"},
                                              {"resetEmitCounter", "5"},
                                              {"maxEmitAllowd", "10"},
                                              {"AppResourceLink", server.Address() + "resources"},
                                              {"socketHost", server.Address()},
                                              {"socketAPIversion", "_of_yesterday"},
                                              {"httpHost", server.Address()},
                                              {"httpAPIversion", "of yesterday"}});
  StartGame();
  ASSERT_TRUE(game.RunUntil([&] { return game.Shows("answer"); }, 120));
  game.Run(1);
  Tap("answer");
  EXPECT_TRUE(ReachesLobby());
  // The version of yesterday must have been replaced, which shows that the tap led through the
  // configuration again and not straight to the login.
  EXPECT_EQ(socketProvidor::socketAPIversion, desk::EventVersion);
}

// The contrast to a plain refusal, which is repeated every three seconds. Ten seconds would leave
// room for the attempts at 3, 6 and 9, so a count of 1 means that none was made.
TEST_F(StartTest, ALoginThatTheServerExplainsIsNotTriedAgainByItself) {
  server.On("login/local_login", [](const desk::Request&, desk::Player&) {
    return Json::Object{{"error", "The account is closed"}};
  });
  StartGame();
  game.Run(10);
  EXPECT_EQ(game.Read("heading/title"), "Login failed");
  EXPECT_EQ(server.Asked("login/local_login").size(), 1u);
}

TEST_F(StartTest, SixAttemptsToLogInThreeSecondsApart) {
  server.line = {};  // the seconds are counted
  // The player has logged in through a network before. The preference has to be stored before the
  // start, which reads it.
  Preferences::SetText("LoginPref", "FACEBOOK");
  server.Misbehave("login/local_login", Fault::Refusal(500));
  StartGame();
  size_t attempts = 0;
  std::vector<int> seconds;
  // One frame at a time, so that each attempt is noted in the frame in which it arrives. The
  // thirty seconds reach well beyond the sixth attempt and would show a seventh.
  for (double start = Clock::Time(); Clock::Time() < start + 30; game.Frame()) {
    size_t now = server.Asked("login/local_login").size();
    if (now == attempts) continue;
    attempts = now;
    // The fraction is cut off, so an attempt after 3.02 seconds counts as 3 and a few frames of
    // delay do no harm.
    seconds.push_back(static_cast<int>(Clock::Time() - start));
    // The first two attempts keep the stored way of logging in. From the third on the game has
    // dropped it.
    EXPECT_EQ(playerSettings::isLoggedByFacebook(), attempts <= 2);
  }
  EXPECT_THAT(seconds, ElementsAre(0, 3, 6, 9, 12, 15));
}

TEST_F(StartTest, AnOutdatedVersionIsSentToTheStore) {
  // This status ends the attempts at once, unlike a 500. The ten seconds below would show a
  // repetition.
  server.Misbehave("login/local_login", Fault::Refusal(555));
  StartGame();
  EXPECT_TRUE(WaitFor("VERSION_SUPPORT"));
  game.Run(10);
  EXPECT_EQ(server.Asked("login/local_login").size(), 1u);
}

// ---- Who the server does not know chooses how to log in

class FakeNetwork : public SocialService {
 public:
  void Start(Action<bool> ready) override { ready(starts); }
  bool IsLoggedIn() const override { return false; }
  void LogIn(Action<SocialOutcome, const SocialAccount&> done) override {
    // The outcome is read when the answer is given, not when the login was asked for, so a test
    // can still change it while a slow login is pending. The callback is copied because it may be
    // called long after LogIn has returned.
    answer = [this, done] { done(outcome, {.id = "42", .token = "t"}); };
    if (!isSlow) answer();
  }
  void AskForAccount(Action<SocialOutcome, const SocialAccount&>) override {}
  void LogOut() override {}
  void AskForFriends(Action<const std::vector<SocialAccount>&>) override {}
  void Invite(const std::string&, Action<bool>) override {}
  // The phone's own account answers at once, even when isSlow is set. It brings a name and an
  // address but no token, the other way round from LogIn.
  void PlatformSignIn(Action<SocialOutcome, const SocialAccount&> done) override {
    done(outcome, {.id = "42", .name = "Ann Lee", .email = "ann@example.org"});
  }

  // It is empty until LogIn has been called, and calling an empty function throws. A test that
  // sets isSlow has to call it itself.
  std::function<void()> answer;
  bool starts = true, isSlow = false;
  SocialOutcome outcome = SocialOutcome::Done;
};

// Here the start belongs to the constructor: each test begins with the choice already on the
// screen. The refusal of local_login stays in force, so a test gets on by another way of logging
// in.
class LoginChoiceTest : public StartTest {
 protected:
  LoginChoiceTest() {
    SocialService::Replace(network);
    server.Misbehave("login/local_login", Fault::Refusal(556));
    StartGame();
    Choose();
  }
  // Without a button it just waits for the choice to appear. A failed ASSERT leaves this function
  // and not the test, which then goes on to its own checks.
  void Choose(const char* button = nullptr) {
    ASSERT_TRUE(WaitFor("LOGIN_PREF"));
    game.Run(1);
    if (button) Tap(button);
  }
  std::shared_ptr<FakeNetwork> network = std::make_shared<FakeNetwork>();
};

TEST_F(LoginChoiceTest, AsAGuest) {
  TakeBreak(3600);
  EXPECT_TRUE(PopupManager::IsPopupDisplaying("LOGIN_PREF")) << "who chooses may take their time";
  Choose("guest");
  EXPECT_TRUE(ReachesLobby());
  auto sent = server.Asked("login/login_as_guest").at(0).Record();
  EXPECT_EQ(sent["loginType"].Int(), 3);
  // The identifier goes out in two places, and the two have to agree.
  EXPECT_EQ(sent["mobileUID"], sent["mobileGuest"]["uid"]);
  EXPECT_EQ(sent["mobileGuest"]["timezone"].Number(), 1);
  EXPECT_TRUE(sent["appleData"]["isFirstInit"].Bool());
}

TEST_F(LoginChoiceTest, WithThePhonesAccountOrElseAsAGuest) {
  // The choice is made by a direct call instead of a tap, so the test does not depend on a button
  // for it.
  auto useThePhone = [] {
    InitScript::Instance->SetLoginType(LoginPref::APPLE, FACEBOOK_LOGIN_TYPE_ENUM::CONNECT_DIRECT);
  };
  // A phone without such an account must not leave the player stranded: the game logs in as a
  // guest and sends nothing to the other endpoint.
  network->outcome = SocialOutcome::NotSupported;
  useThePhone();
  EXPECT_TRUE(WaitForQuestion("login/login_as_guest"));
  EXPECT_EQ(server.Asked("login/login_by_apple").size(), 0u);
  network->outcome = SocialOutcome::Done;
  useThePhone();
  ASSERT_TRUE(WaitForQuestion("login/login_by_apple"));
  // The text is compared as a whole, so the order of the fields counts too. The full name travels
  // in first_name.
  EXPECT_EQ(server.Asked("login/login_by_apple").at(0).Record()["appleData"].Write(),
            R"({"email":"ann@example.org","first_name":"Ann Lee","appleID":"42","isFirstInit":true})");
}

TEST_F(LoginChoiceTest, WhoThinksAboutItAfterAFailureIsNotToldOfTheConnection) {
  network->outcome = SocialOutcome::Cancelled;
  Choose("facebook");
  // After the cancelled login the choice has to come back. It then stays open for forty seconds
  // without a complaint about the connection.
  Choose();
  game.Run(40);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("network_error_popup"));
  Choose("guest");
  EXPECT_TRUE(ReachesLobby());
}

// Three rounds: the player cancels, then the network does not even start, then all goes well. Each
// failure has to lead back to the choice.
TEST_F(LoginChoiceTest, WithFriendsAndAgainAfterACancelledLogin) {
  network->outcome = SocialOutcome::Cancelled;
  Choose("facebook");
  network->starts = false;
  // A second for the old popup to go, so that the next wait does not take it for a new one.
  game.Run(1);
  Choose("facebook");
  network->starts = true;
  network->outcome = SocialOutcome::Done;
  game.Run(1);
  Choose("facebook");
  EXPECT_TRUE(ReachesLobby());
  auto profile = server.Asked("login/login_by_facebook").at(0).Record()["facebookProfile"];
  EXPECT_EQ(profile["id"].Text(), "42");
  // The network's answer holds an id and a token but no address, so the game has to make one up
  // from the id.
  EXPECT_THAT(profile["email"].Text(), HasSubstr("42@"));
  EXPECT_EQ(ProtectedStore::Get("fb_token"), "t");
}

// ---- What the stand-in does when it is told to

TEST_F(StartTest, TheDeskAsksOnceHowToLogIn) {
  casino.HandOver({.player = desk::PlayerKind::Veteran, .switches = {"login choice"}, .isQuiet = true});
  StartGame();
  ASSERT_TRUE(WaitFor("LOGIN_PREF"));
  game.Run(1);
  Tap("guest");
  EXPECT_TRUE(ReachesLobby());
  TakeBreak(601);
  EXPECT_TRUE(ReachesLobby());
  // The new login after the break goes another way. Had the player been asked again, or the
  // guest's login been repeated, the count would be 2.
  EXPECT_EQ(server.Asked("login/login_as_guest").size(), 1u);
}

TEST_F(StartTest, ADevelopersGameGetsTheStatusThatItAsksFor) {
  SetDeskPermission(Permission::Allowed);
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  // The game asks the server to answer with this status, so that the request that follows is
  // refused as if the login had lapsed.
  config::applicationInfo::SetStatusCode(401);
  HttpProvider::PostData<objectLogic::EmptyRequest>("social/economy", nullptr)->Send();
  ASSERT_TRUE(WaitFor("NETWORK_ERROR_POPUP"));
  game.Run(1);
  Tap("answer");
  game.Run(1);
  EXPECT_TRUE(ReachesLobby()) << "a new login forgets the wish";
}

TEST_F(StartTest, AGuestConnectsTheirAccount) {
  SocialService::Replace(std::make_shared<FakeNetwork>());
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  InitScript::Instance->connectGuestFacebook();
  // The first finish_login belongs to the start. The second shows that the connected account has
  // been logged in.
  EXPECT_TRUE(WaitForQuestion("login/finish_login", 2));
  auto sent = server.Asked("login/connect_guest_to_facebook_unity").at(0).Record();
  // The guest's own guid goes along, so that the server can tell which player the account is to be
  // joined to.
  EXPECT_EQ(sent["facebookProfile"]["mobileGuestUserGuid"], casino.GetPlayer()["guid"]);
  EXPECT_FALSE(GameManager::Instance->IsSplashShown()) << "nothing begins anew";
}

// Who plays already is told, and plays on.
TEST_F(StartTest, AConnectionThatFailsEndsNoLogin) {
  SetDeskPermission(Permission::Allowed);
  auto network = std::make_shared<FakeNetwork>();
  SocialService::Replace(network);
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  // True means that the player was told and could close the notice. False means that no notice
  // came within ten seconds, which is right for a login that the player cancelled.
  auto fails = [&](LoginPref way) {
    InitScript::Instance->SetLoginType(way, FACEBOOK_LOGIN_TYPE_ENUM::CHECK_USER_ALREADY_EXIST);
    if (!WaitFor("NOT_CONNECTED", 10)) return false;
    game.Run(1);
    Tap("answer");
    return game.RunUntil([] { return !PopupManager::IsPopupDisplaying("NOT_CONNECTED"); });
  };
  network->outcome = SocialOutcome::Cancelled;
  EXPECT_FALSE(fails(LoginPref::FACEBOOK));
  EXPECT_FALSE(fails(LoginPref::APPLE));
  network->outcome = SocialOutcome::Failed;
  EXPECT_TRUE(fails(LoginPref::FACEBOOK));
  network->outcome = SocialOutcome::Done;
  server.Misbehave("login/check_facebook_account_exist", Fault::Refusal(500));
  EXPECT_TRUE(fails(LoginPref::FACEBOOK));
  // Faults add up, so the earlier one has to go first. The check then passes, and it is the
  // connecting after it that fails.
  server.Behave();
  server.Misbehave("login/connect_guest_to_facebook_unity", Fault::Refusal(500));
  EXPECT_TRUE(fails(LoginPref::FACEBOOK));
  game.Run(5);
  // After five attempts the login of the start is still the one and only, and none of them fell
  // back to a guest's.
  EXPECT_EQ(server.Asked("login/finish_login").size(), 1u);
  EXPECT_EQ(server.Asked("login/login_as_guest").size(), 0u);

  // Half of the way the former login is over, so another has to come.
  server.Behave();
  // Now the account is connected and the login after it fails once. No notice is due: the game
  // logs in again by itself, and the player ends up with the account's id.
  server.Misbehave("login/finish_login", Fault::Refusal(500).Times(1));
  EXPECT_FALSE(fails(LoginPref::FACEBOOK));
  EXPECT_TRUE(game.RunUntil([] { return !GameState::user->facebookID.empty(); }));
}

// The server would end the present login, and nobody hear of it.
TEST_F(StartTest, AnAccountThatIsToldOnlyAfterAnotherLoginIsNotConnected) {
  auto network = std::make_shared<FakeNetwork>();
  // The answer is held back, so that a whole new login can come between the question and the
  // answer.
  network->isSlow = true;
  SocialService::Replace(network);
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  InitScript::Instance->connectGuestFacebook();
  TakeBreak(601);
  ASSERT_TRUE(ReachesLobby());
  network->answer();
  game.Run(5);
  EXPECT_TRUE(server.Asked("login/check_facebook_account_exist").empty());
}

TEST_F(StartTest, AnAccountThatIsConnectedAlreadyChangesNothing) {
  SocialService::Replace(std::make_shared<FakeNetwork>());
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  // The account that is found is the player's own, so there is nothing to connect and no need to
  // log in anew.
  server.On("login/check_facebook_account_exist", [](const desk::Request&, desk::Player& player) {
    return Json::Object{{"user", Json::Object{{"guid", player["guid"]}}}};
  });
  // The second round shows that the first has left nothing pending: the question is asked again,
  // and still no login follows.
  for (int i = 0; i < 2; ++i) {
    InitScript::Instance->SetLoginType(LoginPref::FACEBOOK, FACEBOOK_LOGIN_TYPE_ENUM::CHECK_USER_ALREADY_EXIST);
    game.Run(4);
  }
  EXPECT_EQ(server.Asked("login/check_facebook_account_exist").size(), 2u);
  EXPECT_EQ(server.Asked("login/finish_login").size(), 1u);
}

// ---- Back to the beginning

TEST_F(StartTest, AShortBreakChangesNothingAndALongOneLogsInAgain) {
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  int shortBreaks = 0;
  GameState::OnPauseOrFocusWithoutRelogin.Add([&] { ++shortBreaks; });
  TakeBreak(600);
  // The wall clock jumps by a day and the break after it lasts ten seconds. It still counts as
  // short, so breaks must be measured by another clock.
  game.Time().SetUtc(Clock::Utc() + std::chrono::hours(24));  // players who change the clock gain nothing
  TakeBreak(10);
  EXPECT_EQ(shortBreaks, 2);
  GameManager::BlockPauseTimeOut = true;
  TakeBreak(3500);  // a film or a payment, of an hour at most
  GameManager::BlockPauseTimeOut = false;
  game.Run(10);
  // The blocked break is none of the two kinds: it neither logs in again nor tells the listeners
  // of short breaks.
  EXPECT_EQ(shortBreaks, 2);
  EXPECT_EQ(server.Asked("login/finish_login").size(), 1u);

  std::vector<std::string> order;
  // These listeners are added after the first login, so the list holds what the second one sets
  // off.
  StartState::OnUserReLogin.Add([&] { order.push_back("again"); });
  StartState::OnUserLoginComplete.AddListener([&] { order.push_back("any"); });
  InitScript::OnReloginManager.AddListener([&] { order.push_back("design"); });
  TakeBreak(601);
  EXPECT_TRUE(GameManager::Instance->IsSplashShown());
  EXPECT_TRUE(ReachesLobby());
  game.RunUntil([&] { return order.size() == 3; }, 30);  // the design may come after the lobby
  // The order is part of the promise: those who care about a new login hear of it before those who
  // care about any login, and the design comes last.
  EXPECT_THAT(order, ElementsAre("again", "any", "design"));
  EXPECT_TRUE(server.Asked("login/finish_login").at(1).Record()["isRelogin"].Bool());
}

TEST_F(StartTest, AClockThatIsSetWrongFollowsTheServers) {
  // The delay keeps the answer on its way while the clock is changed, so the login is answered
  // under a clock that is wrong.
  server.Misbehave("login/local_login", Fault::Delay(3).Times(1));
  StartGame();
  ASSERT_TRUE(WaitForQuestion("login/local_login"));
  auto right = Clock::Utc();
  double since = Clock::Steady();
  game.Time().SetUtc(right + std::chrono::seconds(10));
  ASSERT_TRUE(ReachesLobby());
  // The ten seconds have to be taken back. If the start takes 8 seconds by the steady clock, the
  // wall clock may have moved by 8 at most, not by 18.
  EXPECT_LE(Clock::Utc() - right, std::chrono::duration<double>(Clock::Steady() - since));

  Game::Pause(true);
  game.Time().SetUtc(right + std::chrono::hours(72));
  Game::Pause(false);
  EXPECT_LT(Clock::Utc() - right, std::chrono::minutes(1)) << "nor does it matter who sets it during a break";
}

TEST_F(StartTest, TheServerMayWantTheLoginToBeginAnew) {
  server.On("login/local_login", [](const desk::Request&, desk::Player&) { return Json::Object{{"doReset", true}}; });
  StartGame();
  EXPECT_TRUE(game.RunUntil([&] { return server.Asked("login/local_login").size() > 1; }));
  // The wish for a new beginning comes in the answer to the first step, so the second step must
  // not be taken with it.
  EXPECT_TRUE(server.Asked("login/finish_login").empty());
  desk::AnswerLogins(casino);
  EXPECT_TRUE(ReachesLobby());
}

TEST_F(StartTest, WhoIsAtPlayThenSeesTheCurtain) {
  SocialService::Replace(std::make_shared<FakeNetwork>());
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  // The reset comes in answer to connecting an account, in the middle of the game. Unlike an
  // ordinary connection, which keeps the lobby in view, this one has to bring back the splash
  // screen.
  server.On("login/connect_guest_to_facebook_unity", [](const desk::Request&, desk::Player&) {
    return Json::Object{{"doReset", true}};
  });
  InitScript::Instance->connectGuestFacebook();
  EXPECT_TRUE(game.RunUntil([] { return GameManager::Instance->IsSplashShown(); }));
  EXPECT_TRUE(ReachesLobby());
}

TEST_F(StartTest, AServerThatKeepsSendingThePlayerRoundHasFailed) {
  server.On("login/local_login", [](const desk::Request&, desk::Player&) { return Json::Object{{"doReset", true}}; });
  StartGame();
  ASSERT_TRUE(game.RunUntil([&] { return game.Shows("answer"); }, 30));
  // Six is also the number of attempts after a refusal, so going round counts as failing and
  // cannot last for ever.
  EXPECT_EQ(server.Asked("login/local_login").size(), 6u);
  server.Misbehave("login/local_login", Fault::Refusal(999));
  server.Misbehave("login/login_as_guest", Fault::Refusal(999));
  game.Run(1);
  Tap("answer");
  // Two minutes in steps of a tenth of a second, long enough to show whether the attempts go on
  // without end. The bound below is a loose one: it is there to catch a flood, not to fix a
  // number.
  game.Run(120, 0.1);
  EXPECT_EQ(game.Read("heading/title"), "Login failed");
  EXPECT_LT(server.Asked("login/login_as_guest").size(), 20u);
}

TEST_F(StartTest, ADesignThatIsNoneIsRefused) {
  // Both answers arrive with success and can be read: one carries an error beside an empty design,
  // the other carries nothing at all.
  for (const char* answer : {R"({"error":"no design","managerDesignUnity":{}})", "{}"}) {
    server.On("resources", [answer](const desk::Request&, desk::Player&) { return answer; });
    // The first pass starts the game. The second taps the notice that the first has left on the
    // screen.
    game.Shows("answer") ? Tap("answer") : StartGame();
    // The old notice needs this second to disappear, or the wait after it would be satisfied at
    // once.
    game.Run(1);
    EXPECT_TRUE(game.RunUntil([&] { return game.Shows("answer"); }));
    EXPECT_EQ(game.Read("heading/title"), "Back soon");
    game.Run(1);
  }
  EXPECT_TRUE(server.Asked("login/local_login").empty());
}

TEST_F(StartTest, ABreakDuringANewLoginEndsWithTheNewestTokenAndOneBreakIsOneLogin) {
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  // The delayed answer belongs to the second login. It is overtaken by the third, which begins
  // after the break that follows, and its late arrival must not bring token-2 back.
  server.Misbehave("login/finish_login", Fault::Delay(9).Times(1));
  TakeBreak(601);
  game.Run(4.5);
  TakeBreak(601);
  game.Run(15);
  // The system may report the same return twice, by the pause and by the focus. Another login here
  // would make the count below 4.
  World::TellFocus(true);
  game.Run(15);
  EXPECT_EQ(server.Asked("login/local_login").size(), 3u);
  EXPECT_EQ(GameState::user->loginToken, "token-3");
}

TEST_F(StartTest, WhoLeavesDuringALoginMeetsTheLobbyOnce) {
  StartGame();
  ASSERT_TRUE(game.RunUntil([] { return GameState::isConnected; }));
  // Each pass ends with a new break and then waits this long, so the next break falls 4.1 or 5
  // seconds into a login that is under way. The 0 belongs to the last pass, after which nothing
  // follows.
  for (double secondsLater : {4.1, 5.0, 0.0}) {
    ASSERT_FALSE(IsInLobby());
    TakeBreak(601);
    EXPECT_FALSE(ReachesLobby(4)) << "the next login is still to come";
    EXPECT_TRUE(ReachesLobby());
    TakeBreak(601);
    game.Run(secondsLater);
  }
}

TEST_F(StartTest, NoTokenReachesTheLog) {
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  // The lone quotation mark after the 5 is on purpose: the token has to be masked even where the
  // quotes in the line do not pair up.
  log::logMsg(LogLevel::Error, R"(a 5" screen: Data-{"loginToken":"token-1"})");
  EXPECT_THAT(errors, testing::Contains(HasSubstr(R"("loginToken":"***")")));
  ASSERT_TRUE(WaitForQuestion("log_unity_error"));  // once the socket is there
  EXPECT_THAT(server.Asked("log_unity_error").back().body, HasSubstr("***"));
}

TEST_F(StartTest, ADesignThatCannotBeRenewedIsAskedForAgainWithoutAnotherLogin) {
  SetDeskPermission(Permission::Allowed);
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  int renewals = 0;
  InitScript::OnReloginManager.AddListener([&] { ++renewals; });
  // The design of the start has been delivered by now. The two refusals are meant for the two
  // breaks, one each, and the third question, after the tap, is answered.
  server.Misbehave("resources", Fault::Refusal(503).Times(2));
  for (int i = 0; i < 2; ++i) {
    TakeBreak(601);
    EXPECT_TRUE(ReachesLobby());
    EXPECT_TRUE(game.RunUntil([&] { return game.Shows("answer"); }));
    EXPECT_EQ(game.Read("heading/title"), "Back soon");
  }
  game.Run(1);
  Tap("answer");
  game.Run(5);
  EXPECT_FALSE(game.Shows("answer")) << "one notice is enough";
  // The listener hears of a design that has really been renewed. Neither of the refused ones
  // counts.
  EXPECT_EQ(renewals, 1);
  // One login from the start and one from each break. The tap fetched the design without a fourth.
  EXPECT_EQ(server.Asked("login/finish_login").size(), 3u);
}

TEST_F(StartTest, ThePlayerComesBackFromAnotherDevice) {
  SetDeskPermission(Permission::Allowed);
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  server.Push("disconnect_now",
              Json::Object{{"message", "invalid login token"}, {"loginToken", GameState::user->loginToken}});
  game.Run(4);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("NETWORK_ERROR_POPUP")) << "that was about an earlier login";
  // A failed ASSERT in here leaves the lambda and not the test. The ten seconds at the end give a
  // late request with the old token time to bring the notice back.
  auto comeBack = [&] {
    ASSERT_TRUE(WaitFor("NETWORK_ERROR_POPUP"));
    game.Run(1);
    EXPECT_EQ(game.Read("heading/title"), "Playing elsewhere");
    Tap("answer");
    game.Run(1);
    EXPECT_FALSE(game.Shows("answer"));
    EXPECT_TRUE(ReachesLobby());
    game.Run(10);
    EXPECT_FALSE(game.Shows("answer")) << "what asks after the login does so with its token";
  };
  // Two messages in a row stand for one event, and a single tap has to clear them.
  for (int i = 0; i < 2; ++i) server.Push("disconnect_now", Json::Object{{"message", "elsewhere"}});
  comeBack();

  // This is a reference into the casino's own player, so raising the number changes what the
  // server expects. If the device holds token-2, the count is now 3 and its next request is
  // refused.
  Json& logins = casino.GetPlayer()["logins"];
  logins = logins.Int() + 1;  // the other device's, which the server can't tell to this one
  HttpProvider::PostData<objectLogic::EmptyRequest>("social/economy", nullptr)->Send();
  comeBack();
}

TEST_F(StartTest, AHundredNewLoginsLeaveNothingBehind) {
  SetDeskPermission(Permission::Allowed);
  // Whatever could pile up from one login to the next: objects, pending work, services to be
  // reset, and listeners added anew without the old ones having gone.
  auto count = [] {
    auto& services = VoraSingletonSystem::Resetables;
    return std::vector<int>{World::CountObjects(),
                            Jobs::Count(),
                            Tweens::Count(),
                            Routines::Count(),
                            static_cast<int>(services.size()),
                            static_cast<int>(StartState::OnUserReLogin.Listeners().size()),
                            static_cast<int>(StartState::OnUserLoginComplete.Actions().Listeners().size()),
                            static_cast<int>(ShownScene::MovedScene.Listeners().size()),
                            static_cast<int>(GameState::OnLoaderEndedEvent.Listeners().size())};
  };
  StartGame();
  ASSERT_TRUE(ReachesLobby());
  auto logInAgain = [&](int times) {
    for (int i = 0; i < times; ++i) {
      TakeBreak(601);
      // Coarse frames of a tenth of a second keep a hundred logins affordable.
      game.Run(1, 1 / 10.0);
      EXPECT_TRUE(ReachesLobby());
    }
    game.Run(30, 1 / 10.0);                                    // what waits for an answer or a time-out ends
    game.RunUntil([] { return Routines::Count() == 0; }, 10);  // as does the light that sweeps over the store's button
    return count();
  };
  // The yardstick is taken after one new login and not after the start, since the first may create
  // things that then stay. The two are evaluated from left to right, so the second count comes
  // after 100 logins in all.
  auto afterOne = logInAgain(1), afterAll = logInAgain(99);
  for (size_t i = 0; i < afterOne.size(); ++i)
    EXPECT_NEAR(afterAll[i], afterOne[i], 1) << i;  // somebody may be about to ask something
  // One login from the start, 1 from the first round and 99 from the second make 101, so no break
  // has logged in twice or not at all.
  EXPECT_EQ(GameState::user->loginToken, "token-101");
}

}  // namespace
