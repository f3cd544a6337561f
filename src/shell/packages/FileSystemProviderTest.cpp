/*
 * Runs the file provider on a real folder, first with direct calls and then through a routine that
 * needs frames to go on. Damaged files at the end show when a kept file can still be read.
 */
#include "shell/packages/PackagesRoomTest.h"

namespace {

using PackageFiles = PackagesRoomTest;

// The story grows with each step that succeeds, so the test can tell how far the routine has come.
Routine Work(IFileSystemProvider& files, std::string path, std::string& story) {
  AssetData asset;
  co_await files.ReadJsonFromFileAsync(path, asset);
  story += asset.Name;
  co_await files.RenameFile(path, path + "2");
  story += files.CheckIfFileExists(path) && files.ReadFile(path) == files.ReadFile(path + "2") ? " copied" : "";
  try {
    // The exception of an awaited routine comes out at the co_await and can be caught here.
    co_await files.ReadJsonFromFileAsync(path + "3", asset);
  } catch (const std::exception& error) {
    story += " missing";
  }
}

TEST_F(PackageFiles, WorkNowAndLater) {
  std::string path = folder + "deep/er/asset.json", story;
  files->CreateDirectoryIfNotExit(folder + "deep/er");
  files->CreateDirectoryIfNotExit(folder + "deep/er");
  files->WriteJsonToFileAsync(AssetData{"Größe", 2}, path);
  // The write waits for a frame, and none has run yet.
  EXPECT_EQ(files->GetFileSize(path), std::nullopt);
  EXPECT_THROW(files->ReadFile(path), std::runtime_error);
  game.Run(0.1);
  EXPECT_EQ(files->ReadJsonFromFile<AssetData>(path).Name, "Größe");
  EXPECT_EQ(files->GetFileSize(path), files->ReadFile(path).size());
  auto work = Work(*files, path, story);
  EXPECT_EQ(story, "");
  game.Run(0.1);
  EXPECT_EQ(story, "Größe copied missing");
  files->CreateFileStream(path, std::ios::out | std::ios::trunc) << "{";
  EXPECT_EQ(files->ReadJsonFromFile<AssetData>(path).Name, "Größe") << "from its copy";
  // Without the copy there is nothing left to fall back on.
  files->DeleteFile(path + ".copy");
  files->CreateFileStream(path, std::ios::out | std::ios::trunc) << "{";
  EXPECT_THROW(files->ReadJsonFromFile<AssetData>(path), std::runtime_error);
  files->DeleteFile(path);
  files->DeleteFile(path);
  EXPECT_FALSE(files->CheckIfFileExists(path));
}

}  // namespace
