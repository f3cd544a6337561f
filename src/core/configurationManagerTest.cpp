/*
 * Runs the configuration against a server inside the test: which address is read, which documents
 * are turned down, and what reaches the block for requests. Load() starts the same two steps as
 * the game, LoadEnvironment and InitConfig, and runs the game until the routine ends. The popup is
 * replaced by one that counts itself and answers by itself, so the number of popups equals the
 * number of failed downloads.
 */
#include "core/configurationManager.h"

#include "core/CoreTest.h"
#include "core/VoraAppBuildDataManager.h"
#include "core/applicationInfo.h"
#include "desk/server/Server.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"

using config::applicationInfo;
using testing::ElementsAre;

namespace {

// Each oddity has its use: blanks around the 7, an empty build to be filled with the device's
// version, and a comment and an entity inside managerSlots.
constexpr const char* Document = R"(<config>
  <AppID> 7 </AppID><build></build><socketTimeOut>15</socketTimeOut>
  <managerSlots>slots<!-- all --> &amp; more</managerSlots>
</config>)";

class ConfigurationTest : public CoreTest {
 protected:
  ConfigurationTest() {
    server.AnswerInProcess();
    neighbours::showNoInternetPopup.Plug([this](Action<> onAnswer) {
      ++popups;
      // Answering is what lets GetRemoteConfig go round again; without it Load() would wait on the
      // popup.
      After(1, nullptr, onAnswer);
    });
  }
  // Gives the answers in turn and then repeats the last: with two of them, a third request gets
  // the second again. The list must not be empty.
  void Serve(const std::string& path, std::vector<std::string> answers) {
    server.On(path, [answers, next = 0u](auto&, auto&) mutable -> desk::Reply {
      return answers[std::min<size_t>(next++, answers.size() - 1)];
    });
  }
  bool Load() {
    auto loading = configurationManager::InitConfig(configurationManager::LoadEnvironment());
    return game.RunUntil([&] { return !loading.IsRunning(); });
  }
  desk::Server server;
  int popups = 0;
};

}  // namespace

TEST_F(ConfigurationTest, ProductionReadsTheDocumentOfItsVersion) {
  Serve("config/" + Device::Version() + "/config.xml", {Document});
  EXPECT_TRUE(Load());
  EXPECT_FALSE(Preferences::Has("Environment"));
  EXPECT_EQ(configurationManager::GetConfigValue("build"), Device::Version());
  EXPECT_EQ(configurationManager::GetConfigValue("managerSlots"), "slots & more");
  EXPECT_EQ(configurationManager::GetConfigNumber("AppID"), 7);
  // There is a value, but "slots & more" is no number, which looks the same to the caller as the
  // missing key.
  EXPECT_EQ(configurationManager::GetConfigNumber("managerSlots"), std::nullopt);
  EXPECT_EQ(configurationManager::GetConfigValue("httpHost"), std::nullopt);

  // Ignored, as the values are settled. The old text comes back with its blanks, which only
  // GetConfigNumber passes over.
  configurationManager::AssignConfigWithData({{"AppID", "8"}});
  EXPECT_EQ(configurationManager::GetConfigValue("AppID"), " 7 ");
}

TEST_F(ConfigurationTest, AsksAgainUntilTheDocumentIsWhole) {
  StartState::ChangeEnvironment(Environment::Stage);
  server.Misbehave("config/config.xml", desk::Fault::Refusal(503).Times(1));
  Serve("config/config.xml", {"<config><AppID>1</AppID>", "<config><AppID>1</AppID><AppID>2</AppID></config>",
                              "<config><AppID>one</AppID><socketTimeOut>15</socketTimeOut></config>", Document});
  EXPECT_TRUE(Load());
  // One for the refusal with 503, then one each for the root that isn't closed, the AppID that
  // occurs twice and the AppID that is no number. The fifth download is good.
  EXPECT_EQ(popups, 4);
  EXPECT_EQ(configurationManager::GetConfigNumber("AppID"), 7);
  configurationManager::Doubt();
  EXPECT_EQ(configurationManager::GetConfigNumber("AppID"), 7) << "until another document has come";
  // The first of these parses but lacks its numbers, so the earlier values are put back and the
  // player is asked once more.
  Serve("config/config.xml", {"<config><AppID>one</AppID></config>", Document});
  EXPECT_TRUE(Load());
  EXPECT_EQ(popups, 5) << "the numbers of the document before don't stand in for missing ones";
  ASSERT_FALSE(uploaded.empty());
  EXPECT_THAT(uploaded[0], testing::StartsWith("Error Message: configurationManager: Network error 503: "));
}

TEST_F(ConfigurationTest, DevelopmentReadsThePackagedDocument) {
  StartState::ChangeEnvironment(Environment::Development);
  EXPECT_TRUE(Load());
  // The document comes from the package, so nothing is downloaded and nobody is asked.
  EXPECT_EQ(popups, 0);
  for (auto key : {"httpHost", "httpAPIversion", "socketHost", "socketAPIversion", "AppResourceLink"})
    EXPECT_TRUE(configurationManager::GetConfigValue(key)) << key;
}

TEST_F(ConfigurationTest, RequestsTellOfTheInstallationAndThePlayer) {
  // Without a block the code is dropped, not kept for later, so the record below has no
  // returnStatusCode.
  applicationInfo::SetStatusCode(404);  // nobody is there to take it
  configurationManager::AssignConfigWithData(
      {{"AppID", "7"}, {"socketTimeOut", "15"}, {"build", "1.2"}, {"managerSlots", "all"}});
  auto early = applicationInfo::GetApplicationInfo();
  // Of the two empty optionals, managerAssetsBundle is written as null and returnStatusCode is
  // left out.
  EXPECT_EQ(WriteRecord(*early),
            R"({"AppID":7,"build":"1.2","deviceType":1,"userGuid":-1,"socketTimeOut":15,"socket_guid":"",)"
            R"("managerSlots":"all","managerAssetsBundle":null,"loginToken":""})");

  neighbours::signedInPlayer.Plug([] { return neighbours::SignedInPlayer{5, "socket", "token"}; });
  // Builds a second block from the same configuration and the player who is now signed in. The
  // early one is left as it was, so the two pointers differ.
  applicationInfo::setData();
  // Has to follow setData(), since a new block starts without a code.
  applicationInfo::SetStatusCode(401);
  auto late = applicationInfo::GetApplicationInfo();
  EXPECT_NE(early, late);
  EXPECT_EQ(late->userGuid, 5);
  EXPECT_THAT(WriteRecord(*late), testing::EndsWith(R"("loginToken":"token","returnStatusCode":401})"));
  EXPECT_EQ(applicationInfo::buildVersion(), "1.2");
}

TEST_F(ConfigurationTest, TheBuildNamesItsServersAndItsFolder) {
  auto& manager = VoraAppBuildDataManager::Instance();
  ASSERT_TRUE(manager.GetCurrentAppDataForBuild());
  EXPECT_EQ(manager.GetCurrentAppRrcPath(), "AppsResourcesDatas/Voralia/Prefabs/");
  // Production, PreProduction and Stage; Development has no address of its own.
  EXPECT_EQ(configurationManager::GetConfigsUrlsByCurrentApp().size(), 3u);
  // Empties the list of the one shared manager, so it comes after the checks that need an entry.
  manager.appBuildDatas.clear();
  EXPECT_TRUE(configurationManager::GetConfigsUrlsByCurrentApp().empty());
  EXPECT_THAT(FindRecordMistakes(), ElementsAre());
}
