/*
 * Checks that preferences, protected values and the device's id outlast restarts, damaged files, a
 * killed process and a disk that takes no more. Each test works in a temporary folder named after
 * its process, which SetUp hands to Files and TearDown removes. Restart stands for a new start of
 * the game, and damage is done by writing through Files, past KeptFile, so that only one of the
 * two copies suffers.
 */
#include "engine/platform/Preferences.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "engine/basics/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/KeptFile.h"

namespace engine {
namespace {

class PreferencesTest : public testing::Test {
 protected:
  void SetUp() override {
    Console::SetPrinting(false);
    Files::SetDataFolder(_folder);
  }
  void TearDown() override { std::filesystem::remove_all(_folder); }
  // As at the next start of the game.
  void Restart() {
    // Flushed first, since unsaved values are dropped when the folder changes. Has makes
    // Preferences load from elsewhere and forget; back in the first folder, the next call reads
    // the disk again.
    Preferences::Flush();
    Files::SetDataFolder(_folder + "elsewhere");
    Preferences::Has("");
    Files::SetDataFolder(_folder);
  }
  std::string _folder = fmt::format("{}preferences_{}/", testing::TempDir(), getpid());
};

TEST_F(PreferencesTest, ValuesKeepTheirKind) {
  Preferences::SetInt("level", 7);
  Preferences::SetFloat("volume", 2);
  Preferences::SetText("name", "Ann \"the\" ☆");
  Preferences::SetText("cut", "A\xff");
  Preferences::SetInt("gone", 1);
  Preferences::Delete("gone");
  Restart();
  EXPECT_EQ(Preferences::GetInt("level"), 7);
  EXPECT_EQ(Preferences::GetFloat("volume"), 2);
  EXPECT_EQ(Preferences::GetText("name"), "Ann \"the\" ☆");
  EXPECT_EQ(Preferences::GetText("cut"), "A\uFFFD") << "no question can hold half a letter";
  EXPECT_FALSE(Preferences::Has("gone"));
  // Stored as a float, so it is no integer and the fallback 5 comes back.
  EXPECT_EQ(Preferences::GetInt("volume", 5), 5);
  EXPECT_EQ(Preferences::GetText("level"), "");
  Preferences::DeleteAll();
  Restart();
  EXPECT_FALSE(Preferences::Has("level"));
}

// Whatever a disk does to one of the files, the game finds all that it has stored there.
TEST_F(PreferencesTest, WhatIsStoredSurvivesDamage) {
  // The calls from here to ProtectedStore::Set create the four files below with their copies; the
  // loop needs all eight to exist.
  auto id = Device::Id();
  Preferences::SetText("name", "Ann");
  Preferences::Flush();
  ProtectedStore::Set("receipt", "paid");
  const std::map<std::string, std::function<std::string(std::string)>> damages{
      {"empty", [](auto) { return ""; }},
      {"cut short", [](auto file) { return file.substr(0, file.size() / 2); }},
      {"no letter", [](auto file) { return file.replace(file.size() / 2, 1, "\xE5"); }},
      {"another letter",
       [](auto file) { return file.replace(file.size() / 2, 1, file[file.size() / 2] == 'a' ? "b" : "a"); }},
      {"longer", [](auto file) { return file + "}"; }},
  };
  // 4 files, 2 copies of each and 5 damages make 40 cases. The test repairs nothing between them,
  // so a spoilt file must be whole again before the turn of its copy comes.
  for (std::string name : {"preferences.json", "protected", "protected.key", "device-id"})
    for (std::string ending : {"", ".copy"})
      for (auto& [damage, spoil] : damages) {
        SCOPED_TRACE(name + ending + ": " + damage);
        std::string file = _folder + name + ending;
        ASSERT_TRUE(Files::Exists(file));
        Files::WriteSafely(file, spoil(Files::Read(file)));
        Restart();
        EXPECT_EQ(Preferences::GetText("name"), "Ann");
        EXPECT_EQ(ProtectedStore::Get("receipt"), "paid");
        EXPECT_EQ(Device::Id(), id);
      }
}

TEST_F(PreferencesTest, AnEarlierVersionsFileLosesOnlyWhatIsDamaged) {
  std::string file = _folder + "preferences.json";
  // Written without a copy, as plain JSON with a broken letter in one value: that value goes, its
  // neighbours stay.
  Files::WriteSafely(file, "{\"level\":7,\"id\":\"a\xE5\",\"name\":\"Ann\"}");
  Restart();
  EXPECT_EQ(Preferences::GetInt("level"), 7);
  EXPECT_EQ(Preferences::GetText("name"), "Ann");
  EXPECT_FALSE(Preferences::Has("id"));
  // With the folder gone no copy is left to help, and the cut text is no JSON at all: the fallback
  // 1 is read and the text is put aside.
  std::filesystem::remove_all(_folder);
  Files::WriteSafely(file, "{\"level\": ");
  Restart();
  EXPECT_EQ(Preferences::GetInt("level", 1), 1);
  EXPECT_EQ(Files::Read(file + ".damaged"), "{\"level\": ");
}

TEST_F(PreferencesTest, AFileIsWholeWheneverTheGameDies) {
  std::string file = _folder + "whole", first(300000, 'a'), second(300000, 'b');
  ASSERT_TRUE(Files::WriteSafely(file, first));
  // The child writes without end and is killed after 0 to 9.8 ms (700 µs times 0 to 14), so that
  // the kill falls at different points of a write.
  for (int i = 0; i < 15; ++i) {
    pid_t child = fork();
    if (child == 0)
      for (;;) {
        Files::WriteSafely(file, second);
        Files::WriteSafely(file, first);
      }
    usleep(static_cast<useconds_t>(700 * i));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    std::string read = Files::Read(file);
    ASSERT_TRUE(read == first || read == second) << read.size();
  }
  EXPECT_FALSE(Files::WriteSafely("/proc/nowhere/file", first));

  std::string half = _folder + "half.1.new", fresh = _folder + "fresh.2.new";
  for (auto& each : {half, fresh}) Files::WriteSafely(each, "{");
  // Two hours old, it passes for what a dead game left; the other one is new and must stay.
  std::filesystem::last_write_time(half, std::filesystem::last_write_time(half) - std::chrono::hours(2));
  KeptFile::RemoveHalves(_folder);
  EXPECT_FALSE(Files::Exists(half));
  EXPECT_TRUE(Files::Exists(fresh)) << "another game is writing it";
}

TEST_F(PreferencesTest, TheProtectedStoreHidesAndSealsItsValues) {
  ProtectedStore::Set("token", "open sesame");
  ProtectedStore::Set("other", "A\xff");
  ProtectedStore::Delete("other");
  EXPECT_EQ(ProtectedStore::Get("token"), "open sesame");
  EXPECT_EQ(ProtectedStore::Get("other"), "");
  std::string stored = Files::Read(_folder + "protected");
  EXPECT_EQ(stored.find("sesame"), std::string::npos);
  EXPECT_EQ(stored.find("token"), std::string::npos);
  for (const char* name : {"protected", "protected.key"}) {
    struct stat about {};
    ASSERT_EQ(stat((_folder + name).c_str(), &about), 0);
    EXPECT_EQ(about.st_mode & 0777, 0600u) << name;
  }
  // One bit of the encrypted text is turned and the copy deleted, so nothing whole is left: the
  // seal no longer fits and the store counts as empty.
  stored.back() ^= 1;
  Files::Delete(_folder + "protected.copy");
  Files::WriteSafely(_folder + "protected", stored);
  EXPECT_EQ(ProtectedStore::Get("token"), "");
}

TEST_F(PreferencesTest, TwoGamesMayWriteTheSameFile) {
  pid_t other = fork();
  bool isSound = true;
  for (int i = 0; i < 30; ++i) isSound &= Files::WriteSafely(_folder + "shared", other ? "one game" : "the other game");
  // The child leaves by _exit, because it must not go on into TearDown and delete the folder while
  // the parent still writes there.
  if (other == 0) _exit(isSound ? 0 : 1);
  int status = -1;
  waitpid(other, &status, 0);
  EXPECT_TRUE(isSound);
  EXPECT_EQ(status, 0);
}

TEST_F(PreferencesTest, ADamagedDeviceIdIsMadeAnew) {
  std::string id = Device::Id();
  Files::Delete(_folder + "device-id.copy");
  Files::WriteSafely(_folder + "device-id", id + "\n");
  EXPECT_EQ(Device::Id(), id);
  // Too short, 32 characters that are no hex digits, and 33 with a broken byte in front: each must
  // be replaced by a fresh id that the next call returns again.
  for (const std::string& damaged : {id.substr(0, 9), std::string(32, '\0'), "\xff" + id}) {
    Files::Delete(_folder + "device-id.copy");
    Files::WriteSafely(_folder + "device-id", damaged);
    std::string fresh = Device::Id();
    EXPECT_EQ(fresh.size(), 32u);
    EXPECT_EQ(fresh.find_first_not_of("0123456789abcdef"), std::string::npos);
    EXPECT_EQ(Device::Id(), fresh);
  }
}

TEST_F(PreferencesTest, WithoutRoomForANewerStateTheNewestThatWasStoredStays) {
  std::string file = _folder + "kept", fresh = fmt::format(".{}.new", getpid());
  ASSERT_TRUE(KeptFile::Write(file, "old"));
  for (const char* lacksRoom : {"", ".copy"}) {  // first for the file alone, then for both
    // A folder under the name of the new file keeps that file from being written. In the first
    // round the copy alone takes "new"; in the second neither can be written, "newest" is refused
    // and "new" is still read.
    std::filesystem::create_directories(file + lacksRoom + fresh);
    EXPECT_FALSE(KeptFile::Write(file, *lacksRoom ? "newest" : "new"));
    EXPECT_EQ(KeptFile::Read(file), "new");
  }
  std::filesystem::remove(file + fresh);
  // The file can be written again while its copy is still blocked and holds "new": one of the two
  // is enough for success.
  ASSERT_TRUE(KeptFile::Write(file, "newest"));
  EXPECT_EQ(KeptFile::Read(file), "newest") << "an older copy counts no more";
}

TEST_F(PreferencesTest, OnlyPlainNamesBecomeFiles) {
  for (const char* name : {"", ".", "..", "a/b", "a\\b", "a\nb"}) EXPECT_FALSE(Files::IsPlainName(name)) << name;
  for (const char* name : {"STAMPS3", "Privacy.Popup", "slot 7_v2"}) EXPECT_TRUE(Files::IsPlainName(name)) << name;
}

}  // namespace
}  // namespace engine
