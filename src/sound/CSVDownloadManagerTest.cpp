/*
 * Runs the download manager against a fake transport that answers from memory. The tests cover a
 * sheet with awkward lines, a failing connection and a missing address, and judge by the volumes,
 * the addresses asked for and the errors logged. Time passes through Run of the sound room's
 * fixture.
 */
#include "sound/CSVDownloadManager.h"

#include "core/configurationManager.h"
#include "engine/network/HttpTransfer.h"
#include "sound/SoundRoomTest.h"
#include "sound/SoundsVolumeConfig.h"

namespace {

// Answers with the sheet, if there is one.
struct SheetServer : HttpTransport {
  void Start(const std::shared_ptr<HttpTransfer>& transfer) override {
    // Noted before the answer, so failed requests count as well.
    asked.push_back(transfer->Request().address);
    if (!sheet) return transfer->Fail("no connection");
    transfer->TakeHead(200, "OK", {});
    transfer->TakeBody(*sheet);
    transfer->End();
  }
  void Stop(const std::shared_ptr<HttpTransfer>&) override {}
  void Step() override {}

  std::optional<std::string> sheet;
  std::vector<std::string> asked;
};

class CSVDownloadManagerTest : public SoundRoomTest {
 protected:
  CSVDownloadManagerTest() {
    // The server exists by now, as members are initialised before the constructor's body.
    Http::SetTransport(server);
    rounds.push_back(Http::Step);
  }
  // Takes the server out again, so that it doesn't answer for later tests.
  ~CSVDownloadManagerTest() override { Http::SetTransport(nullptr); }
  // Once for each test: a configuration that is there stays.
  static void Configure(const char* sheetKey) {
    configurationManager::AssignConfigWithData(
        {{"AppID", "1"}, {"socketTimeOut", "10"}, {sheetKey, "https://sheets.test/volumes.csv"}});
  }
  static float Volume(const std::string& name) { return SoundsVolumeConfig::CheckSoundVolumeConfig(name); }

  Ref<CSVDownloadManager> manager = object->Add<CSVDownloadManager>();
  std::shared_ptr<SheetServer> server = std::make_shared<SheetServer>();
};

TEST_F(CSVDownloadManagerTest, TheSheetReplacesVolumes) {
  Configure("soundVolumesSheet");
  SoundsVolumeConfig::AddConfig("press", 0.5f);
  Run(1);
  // With overriding off, the start neither asks for a sheet nor clears the volumes.
  EXPECT_TRUE(server->asked.empty());
  EXPECT_EQ(Volume("press"), 0.5f);

  // The heading looks like a valid line and must still be skipped. Then come a comma and a line
  // break within quotes, doubled quotes, a volume that is no number, a blank line and a repeated
  // name.
  server->sheet =
      "press,,0.1\r\n"  // the headings
      "coin,\"loud, very\r\nloud\",0.2\r\n"
      "\"a \"\"big\"\" win\",x,\"0.3\"\n"
      "reel,x,loud\r\n"
      "\r\n"
      "coin,x,0.9\r\n";
  for (int i = 0; i < 40; ++i) *server->sheet += fmt::format("sound {},{}\r\n", i, i / 40.0);
  *server->sheet += "last,1";
  manager->_enabledAudioOverriding = true;
  manager->DownloadCSV();
  // The old volumes go at once, before the sheet arrives. -1 stands for a sound without an entry.
  EXPECT_EQ(Volume("press"), -1);
  Run(1);
  EXPECT_EQ(server->asked, std::vector<std::string>{"https://sheets.test/volumes.csv"});
  EXPECT_EQ(Volume("press"), -1);
  // The first entry stays, and the later 0.9 ends up as the error expected below.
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
  Run(40);  // and several tries
  // The old volume is gone although no sheet came.
  EXPECT_EQ(Volume("press"), -1);
  EXPECT_EQ(errors, std::vector<std::string>{"CSVDownloader: Error downloading CSV file!"});
}

TEST_F(CSVDownloadManagerTest, WithoutAnAddressNothingIsAsked) {
  // The address is there, but under a key the manager doesn't read.
  Configure("another key");
  manager->_enabledAudioOverriding = true;
  Run(1);
  EXPECT_EQ(errors, std::vector<std::string>{"CSVDownloader: Missing CSV's URL!"});
  EXPECT_TRUE(server->asked.empty());
}

}  // namespace
