/*
 * Does the disk work for content packages and turns failed reads and writes into exceptions that
 * name the path. The routines wait one frame and then use the same virtual ReadFile and WriteFile
 * as direct callers, so another implementation of those two changes the delayed work as well.
 */
#include "shell/packages/FileSystemProvider.h"

#include <filesystem>

#include "engine/platform/KeptFile.h"
#include "engine/platform/Preferences.h"

namespace config::Providers::FileSystem {

namespace fs = std::filesystem;

// The result goes into the caller's string a frame later, so that string must outlive the routine.
// The path is a copy and needs no such care.
Routine IFileSystemProvider::ReadFileAsync(std::string path, std::string& bytes) {
  co_await NextFrame();
  bytes = ReadFile(path);
}

Routine IFileSystemProvider::WriteFileLater(std::string path, std::string bytes) {
  co_await NextFrame();
  WriteFile(path, bytes);
}

// Copies through memory. The old file is read first, so when it is missing this throws before the
// new name is touched.
Routine IFileSystemProvider::RenameFile(std::string oldName, std::string newName) {
  co_await NextFrame();
  WriteFile(newName, ReadFile(oldName));
}

std::fstream FileSystemProvider::CreateFileStream(const std::string& localFile, std::ios::openmode mode) {
  std::fstream stream(localFile, mode);
  if (!stream) throw std::runtime_error(localFile + " can't be opened");
  return stream;
}

void FileSystemProvider::CreateDirectoryIfNotExit(const std::string& directoryPath) {
  fs::create_directories(directoryPath);
}

// The error code keeps this from throwing: a missing file gives nullopt, an empty one gives 0.
std::optional<std::int64_t> FileSystemProvider::GetFileSize(const std::string& fileName) {
  std::error_code error;
  auto size = fs::file_size(fileName, error);
  return error ? std::nullopt : std::optional(static_cast<std::int64_t>(size));
}

// A folder is no regular file and gives false, so reading one ends in "there is no file".
bool FileSystemProvider::CheckIfFileExists(const std::string& filePath) {
  std::error_code error;
  return fs::is_regular_file(filePath, error);
}

void FileSystemProvider::DeleteFile(const std::string& path) {
  fs::remove(path);
}

std::string FileSystemProvider::ReadFile(const std::string& path) {
  if (!CheckIfFileExists(path)) throw std::runtime_error("there is no file " + path);
  return Files::Read(path);
}

void FileSystemProvider::WriteFile(const std::string& path, const std::string& bytes) {
  if (!Files::WriteSafely(path, bytes)) throw std::runtime_error(path + " can't be written");
}

std::string FileSystemProvider::ReadKeptFile(const std::string& path) {
  if (!CheckIfFileExists(path)) throw std::runtime_error("there is no file " + path);
  return KeptFile::Read(path);
}

void FileSystemProvider::WriteKeptFile(const std::string& path, const std::string& bytes) {
  if (!KeptFile::Write(path, bytes)) throw std::runtime_error(path + " can't be written");
}

}  // namespace config::Providers::FileSystem
