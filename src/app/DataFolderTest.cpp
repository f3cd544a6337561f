/*
 * Plays two games in one process: the second finds the folder taken, works in a copy and leaves
 * the first one's file alone.
 */
#include "app/DataFolder.h"

#include <filesystem>

#include "engine/platform/Preferences.h"

#include <gtest/gtest.h>

using engine::Files;

TEST(DataFolder, BelongsToOneGameAtATime) {
  const std::string folder = testing::TempDir() + "data-folder-" + std::to_string(getpid()) + "/";
  Files::SetDataFolder(folder);
  {
    DataFolder first;
    EXPECT_FALSE(first.IsTaken() || first.IsReadOnly());
    Files::WriteSafely(folder + "player", "level 7");

    std::string copy;
    {
      DataFolder second;
      EXPECT_TRUE(second.IsTaken());
      ASSERT_TRUE(second.UseCopy());
      copy = Files::DataFolder();
      EXPECT_EQ(Files::Read(copy + "player"), "level 7");
      Files::WriteSafely(copy + "player", "level 1");
    }
    EXPECT_FALSE(Files::Exists(copy));
    EXPECT_EQ(Files::Read(folder + "player"), "level 7");
    Files::SetDataFolder(folder);
    // A lock of flock belongs to the opened file, not the process, so this further DataFolder is
    // refused while first lives.
    EXPECT_TRUE(DataFolder().IsTaken());
  }
  // With first its descriptor is closed, which frees the lock.
  EXPECT_FALSE(DataFolder().IsTaken());
  std::filesystem::remove_all(folder);

  Files::SetDataFolder("/proc/nowhere");
  EXPECT_FALSE(DataFolder().IsTaken()) << "whoever can't save may play";
  EXPECT_TRUE(DataFolder().IsReadOnly());
}
