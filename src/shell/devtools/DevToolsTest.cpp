// What developers open in the running game, and what they can do there.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/ConstPlayerPrefs.h"
#include "core/DependencyManager.h"
#include "core/Neighbours.h"
#include "core/applicationInfo.h"
#include "core/configurationManager.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Game.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/TextField.h"
#include "records/AssetBundleControllerType.h"
#include "records/User.h"
#include "services/playerSettings.h"
#include "shell/devtools/DebugOptionsPage.h"
#include "shell/devtools/MonitorToolManager.h"
#include "shell/devtools/Neighbours.h"
#include "shell/devtools/VoraDevToolsManager.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

// This has to stay outside the unnamed namespace below, where the same declaration would name a
// different function without a definition.
void PlugPackages();

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Sets up a small game with the pop-up manager and the developers' tools, and keeps what the
// console is told. Tests then work mostly as a developer would, by touches, taps and typing, and
// go through Option where the screen does not matter.
class DevToolsTest : public testing::Test {
 protected:
  DevToolsTest() {
    Console::SetPrinting(false);
    neighbours::isDeveloper.Plug([] { return true; });
    // Errors and exceptions share one list, and plain log lines have their own. Warnings go into
    // neither, so a test that expects no errors still passes with them.
    Console::AddHook([this](const std::string& text, const std::string&, LogLevel level) {
      if (level == LogLevel::Error || level == LogLevel::Exception) errors.push_back(text);
      if (level == LogLevel::Log) lines.push_back(text);
    });
    configurationManager::AssignConfigWithData(
        {{"AppID", "1"}, {"socketTimeOut", "4"}, {"managerAssetsBundle", "docs"}});
    config::applicationInfo::setData();
    PlugPackages();
    DependencyManager::Register();
    World::AddScene("lobby");
    Object::Copy(Resources::LoadTemplate("PopupManager"));
    Object::Copy(Template::FromText(R"(<object name="DevTools" component="VoraDevRunTimeDetector ReferencerProvider"
                                               voraDevToolsManager="Prefab/devtools/VoraDevTools"/>)",
                                    "test.xml"));
    game.Frame();
  }

  // Each call makes a new user and puts it in place before the login is announced, so that
  // listeners find the right one. Calling it again stands for another login in the same run.
  void LogIn(bool isDeveloper) {
    GameState::user = std::make_shared<objectLogic::User>();
    GameState::user->guid = 1234;
    GameState::user->isDev = isDeveloper;
    StartState::OnUserLoginComplete.Invoke();
    game.Frame();
  }
  // Touches the screen at the right edge of a circle around its middle and follows the line in
  // steps of 0.1 radians, one frame each. A full circle of radius 200 is about 1257 pixels long,
  // and its last move, at 6.2 radians, ends about 17 from the start. A smaller share stops the
  // moves early.
  void DrawCircle(float radius, float share = 1) {
    Vec2 middle = Screen::Size() / 2;
    auto at = [&](float angle) { return middle + Vec2{std::cos(angle), std::sin(angle)} * radius; };
    Input::Press(0, at(0));
    game.Frame();
    for (float angle = 0; angle < 2 * Pi * share; angle += 0.1f) {
      Input::Move(0, at(angle));
      game.Frame();
    }
    Input::Release(0, at(0));
    game.Run(0.5);
  }
  void OpenPage(const char* button) {
    if (!VoraDevToolsManager::Instance) LogIn(true);
    // A circle also closes the main page, so it is drawn only when that page is not showing.
    if (!game.Shows("main")) DrawCircle(200);
    game.Tap(button);
    game.Run(0.5);
  }

  // The option of this name, as the console offers it.
  template <class Kind>
  static const Kind& Option(std::string_view name) {
    // Searches all categories and returns the first match by reference. Kind has to be the one the
    // option was made with, as std::get throws for another; an unknown name throws as well.
    for (auto& category : DebugOptionsPage::Current().Categories())
      for (auto& option : category.options)
        if (option.name == name) return std::get<Kind>(option.what);
    throw std::invalid_argument("There is no option " + std::string(name));
  }
  static void Do(std::string_view name) { Option<DebugOption::Deed>(name)(); }
  static void Switch(std::string_view name, bool on) { Option<DebugOption::Switch>(name).set(on); }
  // Returns what the option reads afterwards, which differs from the text when the option limits
  // or refuses it.
  static std::string Write(std::string_view name, const std::string& text) {
    auto& value = Option<DebugOption::Value>(name);
    value.write(text);
    return value.read();
  }

  // Declared before the game, these are destroyed after it, so they still exist while the game is
  // taken down.
  std::vector<std::string> errors, lines;
  TestGame game;
};

// ---- The panel

TEST_F(DevToolsTest, OnlyDevelopersOpenThePanelWithACircle) {
  LogIn(false);
  DrawCircle(200);
  EXPECT_FALSE(VoraDevToolsManager::Instance);
  LogIn(true);
  // A second login of a developer must not bring a second panel.
  LogIn(true);
  EXPECT_EQ(World::FindAll<VoraDevToolsManager>().size(), 1u);

  // The screen has 1280 x 720 pixels: more than 500 along the line, less than 250 from its start to its end.
  DrawCircle(70);
  // The first circle is too short, at about 440 pixels. The second is long enough, at about 754,
  // but its last move is about 385 from its start.
  DrawCircle(200, 0.6f);
  // The drags measure about 400, 20 and 400 pixels, so each one alone stays below 500.
  for (int i = 0; i < 3; ++i) game.Drag({200, 300}, {600 - 400.f * static_cast<float>(i % 2), 320});
  EXPECT_FALSE(game.Shows("main"));
  DrawCircle(200);
  // The user comes from LogIn and the bundle from the configuration in the fixture.
  EXPECT_EQ(
      game.Read("EnvironmentAndVersionText"),
      "Current Environment: Production\nUser ID: 1234\nVersion: 1.0.0\nManagerSlots: \nManagerAssetBundle: docs\n");
  // The same gesture closes the page again, and its size need not match the one that opened it.
  DrawCircle(300);
  EXPECT_FALSE(game.Shows("main"));

  LogIn(false);
  DrawCircle(200);
  EXPECT_FALSE(World::Find("VoraDevTools(Clone)")) << "the panel is not left to the next player";
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(DevToolsTest, ChosenStatusCodesGoWithEveryRequest) {
  auto choose = [&](int option) {
    OpenPage("statusCodes");
    game.Tap("dropDown");
    game.Run(0.2);
    game.Tap("option " + std::to_string(option));
    // The page hands the code on only when it is closed by its button, so picking an option is not
    // enough.
    game.Tap("StatusCodes(Clone)/default panel/closeBtn");
    game.Run(0.2);
    return config::applicationInfo::GetApplicationInfo()->returnStatusCode;
  };
  // Positions count from 0: 5 is the last entry, with the code 401, and 0 is the entry without a
  // code, which is stored as 0.
  EXPECT_EQ(choose(5), 401);
  EXPECT_EQ(choose(0), 0);
}

TEST_F(DevToolsTest, AnotherEnvironmentStartsWithFreshPackages) {
  std::string index = Files::DataFolder() + "AssetsData.json";
  // This file stands for the cached packages, so its absence later shows that the folder was
  // cleared.
  Files::WriteSafely(index, "{}");
  OpenPage("environments");
  EXPECT_EQ(game.Read("envDropDown"), "Production");
  game.Tap("envDropDown");
  game.Run(0.2);
  // A tap beside the list closes it without a choice, which must not delete anything.
  game.TapAt({5, 5});
  EXPECT_TRUE(Files::Exists(index)) << "nothing was chosen";
  game.Tap("envDropDown");
  game.Run(0.2);
  game.Tap("option 2");
  EXPECT_FALSE(Files::Exists(index));
  // Option 2 is stored as environment 2, since position and value are the same.
  EXPECT_EQ(configurationManager::GetSavedEnvironment(), 2);
}

TEST_F(DevToolsTest, StoredPreferencesAreListedAndDeleted) {
  Preferences::SetFloat(ConstPlayerPrefs::SOUND_MUSIC_VOLUME, 0.5f);
  Preferences::SetInt(ConstPlayerPrefs::SLOTS_PLAYED_AMOUNT, 3);
  // The tag in the value has to appear as written and not as formatting, which is why the rows are
  // compared by their letters.
  Preferences::SetText(ConstPlayerPrefs::SHARE_COUPON_LINK, "<b>link");  // a key with two names
  Preferences::SetInt(ConstPlayerPrefs::VIP_TUTORIAL, 0);
  Preferences::SetInt(ConstPlayerPrefs::CLUBS_TUTORIAL, -1);
  Preferences::SetText("nobody knows", "this");
  auto values = [&] {
    std::vector<std::string> values;
    for (auto& row : World::Find("trToSpawnContainersAt")->Children())
      values.push_back(row->FindDeep("keyNameText")->Get<Text>()->Letters() + ", " +
                       row->FindDeep("keyValueText")->Get<Text>()->Letters());
    return values;
  };
  OpenPage("preferences");
  // Three of the six are listed. The two tutorials, at 0 and -1, are left out, and so is the key
  // the game does not know.
  EXPECT_THAT(values(),
              ElementsAre("Key Name: SlotsPlayedAmount, Key Value: 3", "Key Name: ShareCouponLink, Key Value: <b>link",
                          "Key Name: SOUND_MUSIC_VOLUME, Key Value: 0.5"));
  // The tap reaches the first row, so the slots amount is the one to go.
  game.Tap("deleteBtn");
  game.Frame();
  EXPECT_EQ(values().size(), 2u);
  EXPECT_FALSE(Preferences::Has(ConstPlayerPrefs::SLOTS_PLAYED_AMOUNT));
}

// Keeps the last mail and answers at once, within Send, so that a test can look at the outcome
// right after the tap. An empty problem means success.
class Postbox : public MailService {
 public:
  void Send(const Mail& mail, Action<bool, const std::string&> done) override {
    sent = mail;
    done(problem.empty(), problem);
  }
  Mail sent;
  std::string problem;
};

TEST_F(DevToolsTest, TheLogGoesOutByMail) {
  auto postbox = std::make_shared<Postbox>();
  MailService::Replace(postbox);
  Files::WriteSafely(Files::DataFolder() + "mail_settings.json",
                     R"({"smtpHost": "mail.test", "senderAddress": "me@mail.test", "senderPassword": "secret"})");
  LogIn(true);
  Console::Log("first");
  Console::Warning("second");
  OpenPage("mailer");
  game.Tap("inputField");
  game.Type("ann@mail.test");
  // Moves the clock just past 90,000 seconds, which is one day and one hour, for the subject to
  // read 1.01:00:00 and a fraction of seven digits.
  game.Run(90'000 - Clock::Time() + 0.25, 0.25);
  game.Tap("sendBtn");
  const Mail& mail = postbox->sent;
  // The settings name no port, so 587 is the default.
  EXPECT_THAT((std::vector{mail.server, std::to_string(mail.port), mail.account, mail.password, mail.to}),
              ElementsAre("mail.test", "587", "me@mail.test", "secret", "ann@mail.test"));
  EXPECT_THAT(mail.subject, testing::MatchesRegex("Debug log of the mobile app 1\\.01:00:00\\.[0-9]{7}"));
  EXPECT_THAT(mail.text, HasSubstr("first\n\nsecond\n\n"));
  EXPECT_EQ(lines.back(), "success");
  postbox->problem = "Login denied";
  game.Tap("sendBtn");
  EXPECT_THAT(errors, ElementsAre("Login denied"));
  // The page is still open, so this shows that the file is needed for each mail and not just for
  // the first.
  Files::Delete(Files::DataFolder() + "mail_settings.json");
  game.Tap("sendBtn");
  EXPECT_THAT(errors.back(), HasSubstr("mail_settings.json"));
}

// ---- The console

TEST_F(DevToolsTest, TheConsoleShowsTheLogAndOptions) {
  LogIn(true);
  for (int i = 0; i < 150; ++i) Console::Log("line {}", i);
  OpenPage("console");
  auto logLines = World::Find("logLines");
  // Of 150 lines the list holds 100, with the newest on top.
  EXPECT_EQ(logLines->ChildCount(), 100);
  EXPECT_EQ(logLines->Child(0)->Get<Text>()->Value(), "line 149");

  DebugOptionsPage::OnApplicationLoaded();
  game.Tap("Console(Clone)/panel/closeBtn");
  OpenPage("console");
  game.Tap("optionsBtn");
  game.Run(0.2);
  game.Tap("LoopCount");
  // Typing adds to the text already there: 100000 followed by 7 is 1000007. The tap on another
  // option then finds the value taken over.
  game.Type("7");
  game.Tap("ClearAllocatedMemory");
  EXPECT_EQ(Option<DebugOption::Value>("LoopCount").read(), "1000007");
  Write("LoopCount", "12");
  // A value changed behind the console's back reaches its field after this notice and a frame.
  DebugOptionsPage::Current().OnPropertyChanged("LoopCount");
  game.Frame();
  EXPECT_EQ(World::Find("LoopCount")->Get<TextField>()->Value(), "12");
}

TEST_F(DevToolsTest, TheWidestPagesFitATablet) {
  Screen::SetSize({1024, 768});
  for (auto [page, widest] : {std::pair{"console", "logLines"}, {"packages", "browser"}}) {
    OpenPage(page);
    auto shown = World::Find(widest);
    EXPECT_LE(shown->place.WorldBox().Width(), 1360) << page;
    // The page is found through the base class shared by both, and goes before the next one opens.
    shown->GetInParents<VoraDevPopupBase>()->GetObject().Destroy();
  }
}

TEST_F(DevToolsTest, OptionsStayWithinTheirLimits) {
  // The limits are MIN_SPEED and MAX_SPEED, so 0.5 becomes 1 and 25 becomes 10. Text that is not a
  // number leaves the 10 from before.
  EXPECT_EQ(Write("InitSpinSpeed", "0.5"), "1");
  EXPECT_EQ(Write("InitSpinSpeed", "25"), "10");
  EXPECT_EQ(Write("InitSpinSpeed", "fast"), "10");
  EXPECT_EQ(DebugOptionsPage::initSpinSpeed, 10);
  EXPECT_EQ(Write("TimeScale", "-1"), "0");
  Write("TimeScale", "2.5");
  // Switching this on stores the scale of that moment, 2.5. The later change to 1 is not stored,
  // so loading brings back 2.5.
  Switch("ShouldSave", true);
  Write("TimeScale", "1");
  DebugOptionsPage::OnApplicationLoaded();
  EXPECT_EQ(Clock::Scale(), 2.5);
  // With the switch off nothing is restored, and the 1 written next stays.
  Switch("ShouldSave", false);
  Write("TimeScale", "1");
  DebugOptionsPage::OnApplicationLoaded();
  EXPECT_EQ(Clock::Scale(), 1);
}

TEST_F(DevToolsTest, ADeveloperTakesOnAnotherPlayersDeviceAndComesBack) {
  std::string own = config::playerSettings::getDeviceGuid();
  Do("ResetToSystemUser");
  EXPECT_EQ(config::playerSettings::getDeviceGuid(), own) << "there is nothing to come back from";
  // Two changes in a row show that the device's own id is remembered from before the first. If the
  // second overwrote it, the way back would end at ann.
  for (const char* other : {"ann", "bob"}) {
    Write("UserID", other);
    Do("ApplyUser");
    EXPECT_EQ(config::playerSettings::getDeviceGuid(), other);
  }
  Do("ResetToSystemUser");
  EXPECT_EQ(config::playerSettings::getDeviceGuid(), own);
}

TEST_F(DevToolsTest, OptionsReachTheFeatures) {
  std::string told;
  neighbours::collectCoupon.Plug([&](auto& coupon) { told = coupon.id + coupon.version + coupon.facebookSource; });
  Write("CouponId", "5");
  Write("fb_source", "wall");
  Do("SendCoupon");
  // The version was never written and adds nothing between the 5 and the source.
  EXPECT_EQ(told, "5wall");

  // Applying without a bundle written stores no preference.
  Do("ApplyOverridingManagerAssetBundle");
  EXPECT_FALSE(Preferences::Has("OVERRIDE_MANAGER_ASSET_BUNDLE"));
  Write("ManagerAssetsBundle", "mine");
  Do("ApplyOverridingManagerAssetBundle");
  EXPECT_EQ(Preferences::GetText("OVERRIDE_MANAGER_ASSET_BUNDLE"), "mine");
  Do("BlockBilling");
  // The flag serves this run and the preference the next, so both have to change together.
  EXPECT_TRUE(DebugOptionsPage::BillingBlockedEditor && Preferences::Has("BillingBlockedEditor"));
  Do("UnblockBilling");
  EXPECT_FALSE(DebugOptionsPage::BillingBlockedEditor || Preferences::Has("BillingBlockedEditor"));

  StoreService::Get().Start({{.id = "coins"}}, {});
  StoreService::Get().Buy("coins", "");
  // Gives the purchase time to finish, as the receipt line depends on it.
  game.Run(2);
  Do("LogProducts");
  EXPECT_THAT(lines.back(), testing::StartsWith("Id=coins\r\nType=Consumable\r\n"));
  EXPECT_THAT(lines.back(), HasSubstr("HasReceipt=True\r\nreceipt=***\r\n")) << "receipts are worth money";
}

TEST_F(DevToolsTest, ThePopupQueueCanBeWatched) {
  // One pop-up joins the queue before the panel exists and one after, so the panel has to take
  // over the present queue and also follow it.
  PopupManager::addPopup(Popup::New()->WithName("FIRST"));
  Do("TogglePopupsQueue");
  PopupManager::addPopup(Popup::New()->WithName("SECOND"));
  auto names = [] {
    std::vector<std::string> names;
    for (auto& text : World::Find("_textsContainer")->GetAllInChildren<Text>()) names.push_back(text->Value());
    return names;
  };
  EXPECT_THAT(names(), ElementsAre("FIRST", "SECOND"));
  Do("TogglePopupsQueue");
  // The panel is gone a frame after it is switched off.
  game.Frame();
  EXPECT_FALSE(World::Find("PopupsQueueCanvas(Clone)"));
}

// ---- The monitor

class Sheet : public ShareService {
 public:
  // Joins title and text with a bar for comparison, and drops the callback without calling it.
  void Share(const std::string& title, const std::string& text, const std::string&, Action<bool>) override {
    shared = title + "|" + text;
  }
  void PickPicture(Action<const std::string&>) override {}
  void AskForReview(Action<bool>) override {}
  void ShowReview(Action<bool>) override {}
  std::string shared;
};

TEST_F(DevToolsTest, TheMonitorCountsErrorsAndFrames) {
  auto sheet = std::make_shared<Sheet>();
  ShareService::Replace(sheet);
  Switch("ToggleOnOffSideMonitor", true);
  game.Run(0.5);
  game.Tap("exportErrorsBtn");
  // With nothing caught, the button shares nothing.
  EXPECT_EQ(sheet->shared, "");
  for (const char* text : {"broken", "worse", "broken"}) Console::Error("{}", text);
  Console::Write(LogLevel::Exception, "thrown", "here");
  Console::Warning("odd");
  EXPECT_EQ(game.Read("errorsCaughtText"), "Er: 3");
  EXPECT_EQ(game.Read("exCaughtText"), "Ex: 1");
  game.Tap("exportErrorsBtn");
  // The export names each message once, so the second "broken" is missing although the counter
  // above says 3. A stack trace follows only where there is one, and the warning appears nowhere.
  EXPECT_EQ(sheet->shared,
            "Errors & Exceptions|-------------Error: \nbroken-------------Error: \nworse-------------Error: \n"
            "thrown-------------Stacktrace: \nhere");

  EXPECT_EQ(game.Read("minFpsText"), "Min: 0") << "the first sixty frames";
  // One hundred frames of 0.04 seconds, or 25 a second, get past the first sixty. The single frame
  // of 0.1 seconds is then both the current rate and the lowest, at 10.
  game.Run(4, 0.04);
  game.Frame(0.1);
  EXPECT_EQ(game.Read("currentFpsText"), "Current: 10");
  EXPECT_EQ(game.Read("minFpsText"), "Min: 10");
  EXPECT_THAT(game.Read("cpuFreqText"), testing::MatchesRegex("Cpu Frequency: [0-9]+\\.[0-9][0-9] GHz"));

  Switch("ToggleOnOffSideMonitor", false);
  EXPECT_FALSE(game.Shows("currentFpsText"));
  // Loading goes by the stored preference, so this shows that switching off removed it too.
  DebugOptionsPage::OnApplicationLoaded();
  EXPECT_FALSE(game.Shows("currentFpsText"));
}

TEST_F(DevToolsTest, TheMonitorListsThePackagesOfPopups) {
  // Stands for a monitor left on in an earlier run; loading alone has to show it.
  Preferences::SetInt(MonitorToolManager::MONITOR_USER_PREFS_STATE, 1);
  DebugOptionsPage::OnApplicationLoaded();
  game.Frame();
  EXPECT_EQ(game.Read("noLoadedIndcText"), "No Popup Bundles Are Loaded");
  std::vector<Ref<PopupBase>> popups;
  auto open = [&](AssetBundleControllerType kind) {
    auto popup = Popup::New()->WithName("ANY")->WithPrefabResourcePath("EmptyPopup")->WithBundleType(kind);
    PopupManager::ForceOpenPopup(popup);
    popups.push_back(popup->script);
  };
  // Two pop-ups share a package, so it has to stay listed until the second of them is destroyed.
  open(AssetBundleControllerType::STAMPS);
  open(AssetBundleControllerType::STAMPS);
  open(AssetBundleControllerType::TEAMS);
  game.Frame();
  EXPECT_EQ(game.Read("packageName(Clone)"), "STAMPS");
  EXPECT_FALSE(game.Shows("noLoadedIndcText"));
  EXPECT_THAT(game.Read("loadedPopupDataText"), testing::MatchesRegex("Loaded: ANY [0-9,]+"));
  popups[0]->DestroyPopup();
  game.Frame();
  EXPECT_EQ(game.Read("packageName(Clone)"), "STAMPS") << "one of its pop-ups is still there";
  popups[1]->DestroyPopup();
  game.Frame();
  EXPECT_EQ(game.Read("packageName(Clone)"), "TEAMS");
}

}  // namespace
