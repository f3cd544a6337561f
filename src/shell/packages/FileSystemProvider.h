// The files of the content packages: whoever deals with packages reaches the disk only through this.
#pragma once

#include <cstdint>
#include <fstream>
#include <optional>
#include <string>

#include "core/Names.h"
#include "engine/motion/Routine.h"
#include "engine/records/Record.h"

namespace config::Providers::FileSystem {

// Takes full paths. Except for GetFileSize, what goes wrong is thrown.
class IFileSystemProvider {
 public:
  virtual ~IFileSystemProvider() = default;
  virtual std::fstream CreateFileStream(const std::string& localFile, std::ios::openmode mode) = 0;
  virtual void CreateDirectoryIfNotExit(const std::string& directoryPath) = 0;
  virtual std::optional<std::int64_t> GetFileSize(const std::string& fileName) = 0;
  virtual bool CheckIfFileExists(const std::string& filePath) = 0;
  virtual void DeleteFile(const std::string& path) = 0;  // one that is missing is no mistake
  virtual std::string ReadFile(const std::string& path) = 0;
  virtual void WriteFile(const std::string& path, const std::string& bytes) = 0;  // never half
  virtual std::string ReadKeptFile(const std::string& path) = 0;  // for what must survive damage: see KeptFile
  virtual void WriteKeptFile(const std::string& path, const std::string& bytes) = 0;

  template <class T>
  T ReadJsonFromFile(const std::string& path) {
    T object;
    ReadJson(path, ReadKeptFile(path), object);
    return object;
  }
  template <class T>
  void WriteJsonToFile(const T& object, const std::string& path) {
    WriteKeptFile(path, WriteRecord(object));
  }

  // To be awaited: they go to the disk in a later frame.
  Routine ReadFileAsync(std::string path, std::string& bytes);
  template <class T>
  Routine ReadJsonFromFileAsync(std::string path, T& object) {
    std::string json;
    co_await ReadFileAsync(path, json);
    ReadJson(path, json, object);
  }
  template <class T>
  void WriteJsonToFileAsync(const T& object, std::string path) {
    WriteFileLater(std::move(path), WriteRecord(object));
  }
  Routine RenameFile(std::string oldName, std::string newName);  // the old one stays, too

 private:
  Routine WriteFileLater(std::string path, std::string bytes);
  template <class T>
  static void ReadJson(const std::string& path, const std::string& json, T& object) {
    if (!ReadRecord(json, object)) throw std::runtime_error(path + " can't be understood");
  }
};

class FileSystemProvider : public IFileSystemProvider {
 public:
  std::fstream CreateFileStream(const std::string& localFile, std::ios::openmode mode) override;
  void CreateDirectoryIfNotExit(const std::string& directoryPath) override;
  std::optional<std::int64_t> GetFileSize(const std::string& fileName) override;
  bool CheckIfFileExists(const std::string& filePath) override;
  void DeleteFile(const std::string& path) override;
  std::string ReadFile(const std::string& path) override;
  void WriteFile(const std::string& path, const std::string& bytes) override;
  std::string ReadKeptFile(const std::string& path) override;
  void WriteKeptFile(const std::string& path, const std::string& bytes) override;
};

}  // namespace config::Providers::FileSystem

using config::Providers::FileSystem::FileSystemProvider;
using config::Providers::FileSystem::IFileSystemProvider;
