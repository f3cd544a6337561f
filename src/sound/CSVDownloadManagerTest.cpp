#include "sound/CSVDownloadManager.h"

#include "core/configurationManager.h"
#include "sound/Neighbours.h"
#include "sound/SoundRoomTest.h"
#include "sound/SoundsVolumeConfig.h"

namespace {

class CSVDownloadManagerTest : public SoundRoomTest {
 protected:
  CSVDownloadManagerTest() {
    neighbours::downloadText.Plug([this](const std::string& address, const neighbours::TextArrived& done) {
      asked.push_back(address);
      After(0.5, nullptr, [done, text = sheet] { done(text); });
    });
  }
  ~CSVDownloadManagerTest() override { neighbours::downloadText.Unplug(); }
  // Once for each test: a configuration that is there stays.
  static void Configure(const char* sheetKey) {
    configurationManager::AssignConfigWithData(
        {{"AppID", "1"}, {"socketTimeOut", "10"}, {sheetKey, "https://sheets.test/volumes.csv"}});
  }
  static float Volume(const std::string& name) { return SoundsVolumeConfig::CheckSoundVolumeConfig(name); }

  Ref<CSVDownloadManager> manager = object->Add<CSVDownloadManager>();
  std::optional<std::string> sheet;
  std::vector<std::string> asked;
};

TEST_F(CSVDownloadManagerTest, TheSheetReplacesVolumes) {
  Configure("soundVolumesSheet");
  SoundsVolumeConfig::AddConfig("press", 0.5f);
  Run(1);
  EXPECT_TRUE(asked.empty());
  EXPECT_EQ(Volume("press"), 0.5f);

  sheet =
      "press,,0.1\r\n"  // the headings
      "coin,\"loud, very\r\nloud\",0.2\r\n"
      "\"a \"\"big\"\" win\",x,\"0.3\"\n"
      "reel,x,loud\r\n"
      "\r\n"
      "coin,x,0.9\r\n";
  for (int i = 0; i < 40; ++i) *sheet += fmt::format("sound {},{}\r\n", i, i / 40.0);
  *sheet += "last,1";
  manager->_enabledAudioOverriding = true;
  manager->DownloadCSV();
  EXPECT_EQ(Volume("press"), -1);
  Run(1);
  EXPECT_EQ(asked, std::vector<std::string>{"https://sheets.test/volumes.csv"});
  EXPECT_EQ(Volume("press"), -1);
  EXPECT_EQ(Volume("coin"), 0.2f);
  EXPECT_EQ(Volume("a \"\"big\"\" win"), 0.3f);
  EXPECT_EQ(Volume("reel"), -1);
  EXPECT_EQ(Volume("sound 20"), 0.5f);
  EXPECT_EQ(Volume("last"), 1);
  EXPECT_EQ(object->Get<CSVParsingHandler>()->progress, 100);
  EXPECT_EQ(errors, std::vector<std::string>{"SoundsVolumeConfig: Sounds dictionary already contains key of coin"});
}

TEST_F(CSVDownloadManagerTest, WithoutASheetNothingIsReplaced) {
  Configure("soundVolumesSheet");
  SoundsVolumeConfig::AddConfig("press", 0.5f);
  manager->_enabledAudioOverriding = true;
  Run(1);
  EXPECT_EQ(Volume("press"), -1);
  EXPECT_EQ(errors, std::vector<std::string>{"CSVDownloader: Error downloading CSV file!"});
}

TEST_F(CSVDownloadManagerTest, WithoutAnAddressNothingIsAsked) {
  Configure("another key");
  manager->_enabledAudioOverriding = true;
  Run(1);
  EXPECT_EQ(errors, std::vector<std::string>{"CSVDownloader: Missing CSV's URL!"});
  EXPECT_TRUE(asked.empty());
}

}  // namespace
