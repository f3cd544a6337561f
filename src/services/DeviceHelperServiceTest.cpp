/*
 * Tests the low-memory service with real memory: Held maps and releases whole blocks, so the
 * measured use moves by known steps. The fixture collects outside events by name, and the tests
 * count log lines to see how often a cleaning ran. The last test covers the keys that are taken
 * from the build data.
 */
#include "services/DeviceHelperService.h"

#include <sys/mman.h>

#include "core/VoraAppBuildDataManager.h"
#include "services/Analytics.h"
#include "services/ServicesRoomTest.h"
#include "services/VoraSdkApiKeys.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Memory that goes back to the system at once.
class Held {
 public:
  // MAP_POPULATE brings the pages in at once; otherwise they would not count as used until
  // touched. The shift turns megabytes into bytes, 20 into 20,971,520. _bytes must be declared
  // before _start, which is initialised from it.
  explicit Held(size_t megabytes)
      : _bytes(megabytes << 20),
        _start(mmap(nullptr, _bytes, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_POPULATE, -1, 0)) {}
  ~Held() { munmap(_start, _bytes); }
  // A copy would unmap the same block a second time.
  Held(const Held&) = delete;
  Held& operator=(const Held&) = delete;

 private:
  size_t _bytes;
  void* _start;
};

class DeviceHelperServiceTest : public ServicesRoomTest {
 protected:
  DeviceHelperServiceTest() {
    neighbours::sendOutsideEvent.Plug([this](const neighbours::OutsideEvent& event) { events.push_back(event.name); });
    Object::Make("DeviceHelper")->Add<DeviceHelperService>();
    // Gives the service a frame to start, as it subscribes to the logins in OnStart.
    game.Frame();
  }
  void LogIn(bool watchesMemory) {
    GameState::user->enableBySwitch->lowMemoryFeature = watchesMemory;
    StartState::OnUserLoginComplete.Invoke();
  }
  long Count(const std::string& text) {
    return std::count_if(written.begin(), written.end(), [&](auto& line) { return line.find(text) != line.npos; });
  }
  std::vector<std::string> events;
};

TEST_F(DeviceHelperServiceTest, MemoryIsLowAboveWhereTheDeviceComplained) {
  LogIn(true);
  Held much(20);
  EXPECT_FALSE(DeviceHelperService::IsInLowMemoryMode());
  {
    Held some(20);
    // With B as the game's own use, both reports come at about B + 40 MB. After the block B + 20
    // is below that record, so the action runs; with 40 more, B + 60 is above it, and the action
    // doesn't.
    World::TellLowMemory();
    World::TellLowMemory();
  }
  int ran = 0;
  EXPECT_FALSE(DeviceHelperService::IsInLowMemoryMode([&] { ++ran; }));
  Held more(40);
  EXPECT_TRUE(DeviceHelperService::IsInLowMemoryMode([&] { ++ran; }));
  EXPECT_EQ(ran, 1);

  EXPECT_THAT(events, ElementsAre("LOW_MEMORY", "LOW_MEMORY"));
  game.Run(0.1);
  EXPECT_EQ(Count("cleaning unused resources"), 1);
  EXPECT_EQ(Count("(after cleaning)"), 1);
  // The first cleaning ended during the run above, so this report starts another, which logs its
  // first line before any frame passes.
  World::TellLowMemory();
  EXPECT_EQ(Count("cleaning unused resources"), 2);
}

TEST_F(DeviceHelperServiceTest, FollowsThePlayersSwitch) {
  LogIn(true);
  // The second login has to undo the first one's watching.
  LogIn(false);
  World::TellLowMemory();
  EXPECT_THAT(events, ElementsAre());
}

TEST_F(DeviceHelperServiceTest, DebugModeForcesLowMemory) {
  // No login and no report came before, so debug mode alone gives the result.
  DeviceHelperService::Instance->ToggleDebugMode(true);
  int ran = 0;
  EXPECT_TRUE(DeviceHelperService::IsInLowMemoryMode([&] { ++ran; }));
  EXPECT_EQ(ran, 1);
  EXPECT_EQ(Count("Debug Mode is forcing low-memory flag"), 1);
}

TEST_F(DeviceHelperServiceTest, KeysComeFromTheBuild) {
  auto& apps = VoraAppBuildDataManager::Instance().appBuildDatas;
  apps = {{.AttributionTokenId = "token", .ScreenRecorderKey = "key"}};
  VoraSdkApiKeys::SetApiKeys();
  apps.clear();
  // With no build data left, the call logs an error and the keys of the first call stay.
  VoraSdkApiKeys::SetApiKeys();
  EXPECT_EQ(VoraSdkApiKeys::AttributionTokenId(), "token");
  EXPECT_EQ(VoraSdkApiKeys::ScreenRecorderKey(), "key");
  EXPECT_THAT(written, ElementsAre("<color=red>Critical Error! - AppData is Null</color>"));
}

}  // namespace
