// Every screen as a player meets it: opened, read, used and closed.
#include "desk/server/Server.h"
#include "engine/content/Template.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Text.h"
#include "engine/widgets/Aim.h"
#include "network/socketProvidor.h"
#include "records/design/MachineCatalogue.h"
#include "screens/BundleListItem.h"
#include "screens/InfoPopup.h"
#include "screens/InformationPopup.h"
#include "screens/ScreensRoomTest.h"
#include "screens/VideoPopup.h"
#include "services/playerSettings.h"

// Strings are put in quotes to tell them from the names of logins: a guest's choice reads GUEST, a
// text would read "GUEST".
std::string ScreensRoomTest::TextOf(const AnyData& answer) {
  if (auto text = answer.As<std::string>()) return "\"" + *text + "\"";
  if (auto login = answer.As<LoginPref>()) return NameOf(*login);
  return "something else";
}

namespace {

// Ids count up from 1100 and names from 0: a count of 4 gives 1100 to 1103, named Machine 0 to
// Machine 3.
std::shared_ptr<objectLogic::ManagerSlots> Machines(int count) {
  auto catalogue = std::make_shared<objectLogic::ManagerSlots>();
  for (int i = 0; i < count; ++i) {
    auto machine = Shared<objectLogic::Slot>::New();
    machine->id = std::to_string(1100 + i);
    machine->name = "Machine " + std::to_string(i);
    machine->enable = true;
    catalogue->slots.push_back(machine);
  }
  return catalogue;
}

// One way through a screen: what it is opened with, a text to read, the taps in their order and
// the story they must leave.
struct Screen {
  std::string name;  // below Prefab/popups/, or a whole path
  AnyData data;
  const char* place;  // where this is read
  const char* text;
  std::vector<const char*> taps;
  const char* story;
  // The pop-up is still open after the taps, and the test has to remove it.
  bool stays = false;
};

// Runs a table of screens through the same steps. A screen with several ways out has a row for
// each way tested, since the answer and the reported events differ.
TEST_F(ScreensRoomTest, EveryScreenOpensIsUsedAndCloses) {
  GameState::managerSlots = Machines(4);
  // A story also fixes the order of events: for Facebook the login is answered before the click is
  // reported, for a guest the click comes first.
  const std::vector<Screen> Screens{
      {"NetworkErrorPopup", {}, "answer", "BACK TO LOBBY", {"answer"}, "yes"},
      {"NetworkErrorPopup",
       objectLogic::ErrorPopupObj{"Oops", "Please try again later", "To Lobby"},
       "answer",
       "To Lobby",
       {"close"},
       "yes"},
      {"SlowConnectionPopup", {}, "title", "Slow connection", {}, "", true},
      {"Network401Popup", {}, "title", "Playing elsewhere", {"answer"}, "yes"},
      {"AppsResourcesDatas/Voralia/Prefabs/UpgradeVersion_Popup",
       {},
       "title",
       "New version",
       {"answer"},
       "open market://details",
       true},
      {"AppsResourcesDatas/Voralia/Prefabs/FirstConnectPopup_Popup",
       {},
       "guest",
       "Play as a guest",
       {"privacyBtn", "termsBtn", "guest"},
       "signin..impression, signin.privacy.click, open https://game.test/privacy-policy, signin.terms.click, "
       "open https://game.test/terms-of-service, signin.guest.click, GUEST"},
      {"AppsResourcesDatas/Voralia/Prefabs/FirstConnectPopup_Popup",
       {},
       "facebook",
       "Play with friends",
       {"facebook"},
       "signin..impression, FACEBOOK, signin.fb.click"},
      {"AllowNotificationPopup",
       {},
       "title",
       "Never miss a gift",
       {"answer"},
       "approve_notifications..impression, LOCAL_AUTHORIZED_NOTIFICATIONS:5, yes, approve_notifications.approve.click"},
      {"AllowNotificationPopup",
       {},
       "answer",
       "YES, PLEASE",
       {"close"},
       "approve_notifications..impression, LOCAL_DECLINED_NOTIFICATIONS:5, no, approve_notifications.exit.click"},
      {"Unlocked_Features_Popup", "PiggyBank", "text", "Piggy Coin Saver", {"_greatButton"}, "yes"},
      {"Unlocked_Features_Popup", "ENVELOPES", "text", "Stamps Album", {"_closeButton"}, "yes"},
      {"InformationPopup",
       {},
       "words",
       "Set your bet and spin.\nEqual pictures on a line win coins.",
       {"next", "next", "previous", "close"},
       "yes"},
      {"FacebookBenefitsPopup", {}, "title", "Better with friends", {"_facebookConnectButton"}, "social login"},
      {"FacebookBenefitsPopup", {}, "title", "Better with friends", {"_closeButton"}, ""},
      {"About", {}, "UserId", "1234", {"site", "close"}, "open https://game.test"},
      {"VideoPopup",
       VideoPopup::VideoPopupData{"General/background", ""},
       "_confirmButton",
       "Continue",
       {"_confirmButton"},
       ""},
      {"VideoPopup",
       VideoPopup::VideoPopupData{"", "General/background"},
       "_confirmButton",
       "Continue",
       {"_closeBtn"},
       ""},
  };
  for (auto& screen : Screens) {
    SCOPED_TRACE(screen.name);
    // A bare name gets the common folder, so "About" opens Prefab/popups/About; a name with a
    // slash is taken as a whole path.
    auto popup = Open((screen.name.find('/') == std::string::npos ? "Prefab/popups/" : "") + screen.name, screen.data);
    ASSERT_TRUE(popup->script);
    // Some texts may come late, so up to 5 more seconds are allowed after the one that Open has
    // run.
    ASSERT_TRUE(game.RunUntil([&] { return game.Shows(screen.place); }, 5));
    EXPECT_EQ(game.Read(screen.place), screen.text);
    for (auto* tap : screen.taps) {
      game.Tap(tap);
      // Gives the screen time to react before the next tap, such as a turn of the slides between
      // two taps on "next".
      game.Run(0.4);
    }
    game.Run(2);
    // True on both sides when a pop-up that should close has lost its script, false on both when
    // one that stays still has it.
    EXPECT_EQ(!popup->script, !screen.stays);
    EXPECT_EQ(TakeStory(), screen.story);
    // Emptied with the comparison, so an error in one row is not counted again in the next.
    EXPECT_EQ(std::exchange(errors, {}), std::vector<std::string>());
    // Clears away a screen that stayed, so that the next row does not open over it.
    if (popup->script) popup->script->DestroyPopup();
    game.Frame();
  }
}

TEST_F(ScreensRoomTest, SlidesTurnOneAtATimeAndLeadBackToTheFirst) {
  // Copied straight onto the canvas instead of being opened by the manager, which makes it part of
  // another screen.
  auto screen = Object::Copy(Resources::LoadTemplate("Prefab/popups/InformationPopup"), neighbours::mainCanvas());
  auto popup = screen->Get<InformationPopup>();
  popup->OpenPopup();
  game.Run(1);
  auto swipe = [&](SwipeDetector::SWIPE_TYPES direction) { screen->Get<SwipeDetector>()->OnFinishedSwipe(direction); };
  swipe(SwipeDetector::LEFT);
  // Comes while the first turn is still running and must be ignored: the deck stands at "levels",
  // the second slide, and not at "machines".
  swipe(SwipeDetector::LEFT);
  game.Run(0.5);
  EXPECT_TRUE(game.Shows("levels"));
  swipe(SwipeDetector::LEFT);
  game.Run(0.5);
  EXPECT_TRUE(game.Shows("machines"));
  // The last slide offers no way forward, so there is no button to tap and the helper throws.
  EXPECT_THROW(game.Tap("next"), std::runtime_error);
  // Swiping on from the last slide neither leaves it nor wraps round to the first.
  swipe(SwipeDetector::LEFT);
  game.Run(0.5);
  EXPECT_TRUE(game.Shows("machines"));

  // Part of another screen, it is only hidden.
  game.Tap("close");
  game.Run(1);
  ASSERT_TRUE(screen);
  EXPECT_FALSE(screen->IsActive());
  // Opened again, the same object starts from the first slide, though it was closed on the last.
  popup->OpenPopup();
  game.Run(1);
  EXPECT_TRUE(game.Shows("spins"));
  game.Tap("next");
  game.Run(0.5);
  EXPECT_TRUE(game.Shows("levels"));
}

TEST_F(ScreensRoomTest, AButtonOpensOnePanelAtATime) {
  std::string folder = Files::DataFolder() + "content/";
  // A template of the test's own, with three slides and a light for each, written to the data
  // folder and made known by AddFolder. The number that returns is needed to take the folder out
  // again at the end.
  Files::WriteSafely(folder + "templates/Rules.xml", R"xml(
    <popup extends="InfoPopup" name="Rules" _navImgs="first, second, third">
      <image name="panel">
        <object name="slides"><text name="one">Spin</text><text name="two">Win</text><text name="three">Level up</text></object>
        <row name="lights"><toggle name="first"/><toggle name="second"/><toggle name="third"/></row>
      </image>
    </popup>)xml");
  int added = Resources::AddFolder(folder);
  Object::Copy(Template::FromText(R"xml(
    <object name="screen" anchor="stretch">
      <button extends="InfoPopupButton" name="help" _popupPrefab="Rules" _popupParent="panels"/>
      <object name="panels" anchor="stretch"/>
    </object>)xml",
                                  "test"),
               neighbours::mainCanvas());
  auto button = World::Find("help");
  // Hears of each new panel and hangs a second listener on it, so that the story shows both its
  // opening and its end.
  button->Get<InfoPopupButton>()->OnInfoPopupInstantiated.Add([this](const Ref<InfoPopup>& opened) {
    Tell("opened");
    opened->InformationPopupDestroyedEvent = [this] { Tell("gone"); };
  });
  // The second round proves that the button works again once the first panel is gone.
  for (int i = 0; i < 2; ++i) {
    game.Tap("help");
    game.Run(1);
    // Locked while its panel is open, which keeps a second panel from being opened.
    EXPECT_FALSE(button->Get<Button>()->IsInteractable());
    EXPECT_TRUE(game.Shows("one"));
    // No way back on the first slide, and below no way on from the last.
    EXPECT_FALSE(game.Shows("previous"));
    game.Tap("next");
    game.Run(1);
    EXPECT_TRUE(game.Shows("two"));
    game.Tap("next");
    game.Run(1);
    EXPECT_TRUE(game.Shows("three"));
    EXPECT_FALSE(game.Shows("next"));
    game.Tap("close");
    game.Run(1);
  }
  EXPECT_EQ(story, "opened, gone, opened, gone");
  Resources::RemoveFolder(added);
}

TEST_F(ScreensRoomTest, ScreensWithoutTheirDataGoAtOnce) {
  // A linked account leaves the Facebook screen nothing to offer; the other two are opened without
  // the data they need.
  GameState::user->facebookID = "77";
  for (const char* name : {"FacebookBenefitsPopup", "VideoPopup", "Unlocked_Features_Popup"})
    EXPECT_FALSE(Open(std::string("Prefab/popups/") + name)->script) << name;
  // They go without an answer and without reporting that they were seen.
  EXPECT_EQ(TakeStory(), "");
}

TEST_F(ScreensRoomTest, AQuestionIsAnsweredOnce) {
  Open("Prefab/popups/AllowNotificationPopup");
  // Drops the report of the opening, so that the story holds the answer alone.
  TakeStory();
  // The places are taken before the first tap, as the buttons may be out of reach afterwards. The
  // fingers then land on the same spots whatever is there.
  const Vec2 close = Aim::At("close"), answer = Aim::At("answer");
  for (Vec2 finger : {close, answer, close}) game.TapAt(finger);
  // The first tap decides: the later ones on "answer" and "close" add neither a second answer nor
  // another event.
  EXPECT_EQ(story, "LOCAL_DECLINED_NOTIFICATIONS:5, no, approve_notifications.exit.click");
}

TEST_F(ScreensRoomTest, OnlyLoginsOfThisPlatformAreOffered) {
  Open("AppsResourcesDatas/Voralia/Prefabs/FirstConnectPopup_Popup");
  EXPECT_TRUE(game.Shows("facebook"));
  EXPECT_FALSE(game.Shows("apple"));
}

TEST_F(ScreensRoomTest, AReportTellsWhatThePlayerWroteAndOfTheDevice) {
  // Client and server must use the same event version, here "_v2", and the connection has to stand
  // before the report is sent.
  desk::Server server({.eventVersion = "_v2"});
  server.AnswerInProcess();
  socketProvidor::socketAPIversion = "_v2";
  socketProvidor::connect("https://socket.test");
  ASSERT_TRUE(game.RunUntil([] { return socketProvidor::isConnected; }));
  auto popup = Open("Prefab/popups/BugReport");
  game.Tap("sendBtn");
  // An empty report is not sent; the field itself asks for a message.
  EXPECT_EQ(game.Read("userReportTxt"), "*Please enter your message");
  game.Tap("address");
  game.Type("ann@mail.test");
  game.Tap("userReportTxt");
  // The braces look like a placeholder of a format string and must arrive as the player typed
  // them.
  game.Type("Reel {0} hangs");
  game.Tap("sendBtn");
  game.Run(1);
  EXPECT_TRUE(game.Shows("SuccessWrapper"));
  auto asked = server.Asked("reporte_unity_bug");
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_EQ(asked[0].Record()["email"].Text(), "ann@mail.test");
  // The pattern has to match the whole text. Its dots stand for any character, which covers the
  // braces in ".0." and the name of the graphics device, which differs between machines.
  EXPECT_THAT(asked[0].Record()["errorMsg"].Text(),
              testing::MatchesRegex("Reported by: ann@mail.test<br/>User ID: 1234 <br/>Comment:<br/>Reel .0. hangs"
                                    "<br/><br/>Graphics Device Name: .*<br/><hr>Build Version: 7.2 "));
  EXPECT_THAT(errors, testing::IsEmpty());
  game.Tap("done");
  game.Run(1);
  EXPECT_FALSE(popup->script);
}

TEST_F(ScreensRoomTest, DevelopersSeeHowAPackageStands) {
  auto row = Object::Copy(Resources::LoadTemplate("BundleListItem"), neighbours::mainCanvas())->Get<BundleListItem>();
  auto package = std::make_shared<BundleItemData>(BundleItemData{.name = "TEAMS", .version = 3, .isCached = true});
  // Puts the size and the colours of both lamps into one text, such as "12.3MB green grey". The
  // row is refreshed first, since the package may have changed since the last look.
  auto lamps = [&] {
    row->RefreshLoadStatus();
    std::string shown = game.Read("bundleSize");
    for (const char* lamp : {"bundleStorageStatus", "bundleLoadStatus"}) {
      Color color = World::Find(lamp)->Get<Image>()->color;
      // Red is tested first, so a colour with full red and full green would also read as red.
      shown += color.r == 1 ? " red" : color.g == 1 ? " green" : " grey";
    }
    return shown;
  };
  row->Bind(package);
  EXPECT_EQ(game.Read("bundleVersion"), "v3");
  // Without a download size the package counts as not found, even though it is marked as cached.
  EXPECT_EQ(lamps(), "Bundle Not Found! red red");
  package->downloadSize = 12'345'678;
  // The row shares the package with the test and sees the new size without another Bind.
  // 12,345,678 bytes are shown in millions, rounded to one decimal.
  EXPECT_EQ(lamps(), "12.3MB green grey");

  auto menu = Object::Copy(Resources::LoadTemplate("ScriptedSpinsMenu"), neighbours::mainCanvas());
  game.Run(0.1);
  // Measured instead of written down, so that the test checks the way of 420 and the exact return,
  // not a fixed place.
  float hidden = menu->place.ToWorld().origin.x;
  game.Tap("_toggleButton");
  game.Run(1);
  EXPECT_EQ(menu->place.ToWorld().origin.x, hidden + 420);
  game.Tap("_toggleButton");
  game.Run(1);
  EXPECT_EQ(menu->place.ToWorld().origin.x, hidden);
}

}  // namespace
