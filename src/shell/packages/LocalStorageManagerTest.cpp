/*
 * Checks that the index on the disk and the packages beside it agree: after ordinary changes,
 * after a text that can't be read, and after the process is killed at arbitrary moments. Each test
 * works through index and uses StartAgain to see what a new start makes of the disk.
 */
#include "shell/packages/LocalStorageManager.h"

#include <csignal>

#include <sys/wait.h>

#include "shell/packages/PackagesRoomTest.h"

namespace {

class PackageIndex : public PackagesRoomTest {
 protected:
  std::string File() { return Files::DataFolder() + "AssetsData.json"; }
  std::string Place(const std::string& name) { return Files::DataFolder() + "Assets/" + name; }
  // Writes the package before its record is added, so the index never names a file that was not
  // there. AddAsset turns the status from downloading into inStorage.
  Shared<AssetData> Store(const std::string& name, int version) {
    Files::WriteSafely(Place(name), "package");
    auto asset = Shared<AssetData>::New(AssetData{name, version, Place(name), AssetStatus::downloading});
    index->AddAsset(asset);
    return asset;
  }
};

TEST_F(PackageIndex, RemembersWhatTheDeviceHolds) {
  Store("STAMPS", 3);
  auto fox = Store("FOX", 1);
  // The exact text matters, because later runs must read it: Status 0 is inStorage.
  EXPECT_EQ(Files::Read(File()),
            fmt::format(R"({{"assetsData":[{{"Name":"STAMPS","Version":3,"AssetLocation":"{}","Status":0}},)"
                        R"({{"Name":"FOX","Version":1,"AssetLocation":"{}","Status":0}}],"persistentDataPath":null}})",
                        Place("STAMPS"), Place("FOX")));
  index->DeleteAsset(fox);
  EXPECT_EQ(fox->Status, AssetStatus::none);
  EXPECT_FALSE(Files::Exists(Place("FOX")));

  StartAgain();
  ASSERT_TRUE(index->GetAsset("STAMPS"));
  EXPECT_EQ(index->GetAsset("STAMPS")->Version, 3);
  // Names are told apart by case.
  EXPECT_FALSE(index->GetAsset("stamps"));
  EXPECT_FALSE(index->GetAsset("FOX"));
  Files::Delete(Place("STAMPS"));
  EXPECT_FALSE(index->GetAsset("STAMPS")) << "its file has gone";
}

TEST_F(PackageIndex, StartsEmptyWhenItCantBeRead) {
  // Nothing at all, a text cut off, a list in place of the object, and a null among the records.
  for (const char* text : {"", "{\"assetsData\":[{\"Na", "[1]", R"({"assetsData":[null]})"}) {
    Files::WriteSafely(File(), text);
    Files::Delete(File() + ".copy");
    StartAgain();
    EXPECT_FALSE(index->GetAsset("STAMPS")) << text;
    // The unreadable index must not stand in the way of a new one.
    Store("STAMPS", 1);
    StartAgain();
    EXPECT_TRUE(index->GetAsset("STAMPS")) << text;
  }
}

// The game is killed in the middle of its work, again and again. What the index says is always true.
TEST_F(PackageIndex, SurvivesACrashAtAnyMoment) {
  Store("STAMPS", 1);
  for (int round = 0; round < 30; ++round) {
    pid_t child = fork();
    if (child == 0) {
      // The child works until it is killed. It keeps versions 0, 3, 6 and so on and deletes the
      // others, so the kill can hit an add as well as a delete.
      for (int version = 0;; ++version) {
        auto fox = Store("FOX", version);
        if (version % 3 != 0) index->DeleteAsset(fox);
      }
    }
    // From 3 milliseconds in the first round to about 15.5 in the last, to hit different moments.
    std::this_thread::sleep_for(std::chrono::microseconds(3000 + round * 431));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    errors.clear();
    StartAgain();
    EXPECT_TRUE(index->GetAsset("STAMPS"));
    auto fox = index->GetAsset("FOX");
    EXPECT_TRUE(!fox || Files::Read(fox->AssetLocation) == "package");
    // An index that was given up as unreadable would log an error, so starting empty doesn't pass.
    ASSERT_TRUE(errors.empty()) << errors[0];
  }
}

}  // namespace
