// A file cut into blocks that arrive one by one and are joined in the end.
#pragma once

#include <cstdint>
#include <mutex>
#include <string>
#include <vector>

#include "core/Names.h"

namespace config::Providers::AssetsProviders::Partitioned {

class DownloadFile;

struct FileBlock {
  DownloadFile* downloadFile = nullptr;
  std::string tmpPath;
  std::int64_t begin = 0, end = 0;  // the first and the last byte
  std::int64_t loadedSize = 0;

  std::int64_t size() const { return end - begin; }
  bool IsCompleted() const { return end >= 1 && end < begin + loadedSize; }
};

class DownloadFile {
 public:
  enum class StateType { None = 0, Pause, Wait, Loading, Completed, Failed };

  std::string url, localPath;
  std::int64_t size = 0, loadedSize = 0;
  int partitions = 1, partitionCompleted = 0;
  StateType state = StateType::None;
  Event<DownloadFile&> completeCallback;
  std::vector<FileBlock> blockList;

  double progress() const { return size < 1 ? 0 : static_cast<double>(loadedSize) / static_cast<double>(size); }
  void SeparateToBlocks(int partitions);  // blocks that an earlier run has begun are continued
  void OnBlockDownloadCompleted();

 private:
  void JoinBlocks() const;
  std::mutex _lock;
};

}  // namespace config::Providers::AssetsProviders::Partitioned
