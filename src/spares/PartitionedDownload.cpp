/*
 * Cuts a file into byte ranges, each with a temporary piece on disk, and joins them once all have
 * arrived. SeparateToBlocks measures the pieces that exist. Whoever fills a block must raise its
 * loadedSize before calling OnBlockDownloadCompleted, which goes by that number and not by the
 * disk.
 */
#include "spares/PartitionedDownload.h"

#include <filesystem>
#include <fstream>

namespace config::Providers::AssetsProviders::Partitioned {

void DownloadFile::SeparateToBlocks(int count) {
  partitions = std::max(1, count);
  blockList.clear();
  loadedSize = 0;
  std::int64_t length = size / partitions;
  for (int i = 0; i < partitions; ++i) {
    FileBlock block{this, localPath + std::to_string(i), length * i, length * (i + 1) - 1};
    // Ten bytes in three blocks give 0 to 2, 3 to 5 and, with the remainder, 6 to 9.
    if (i == partitions - 1) block.end += size % partitions;
    std::error_code none;
    auto loaded = std::filesystem::file_size(block.tmpPath, none);
    if (!none) block.loadedSize = static_cast<std::int64_t>(loaded);
    loadedSize += block.loadedSize;
    blockList.push_back(std::move(block));
  }
}

void DownloadFile::OnBlockDownloadCompleted() {
  {
    std::lock_guard guard(_lock);
    partitionCompleted = static_cast<int>(
        std::count_if(blockList.begin(), blockList.end(), [](const auto& each) { return each.IsCompleted(); }));
    if (partitionCompleted < partitions) return;
    JoinBlocks();
    state = StateType::Completed;
  }
  // Outside the lock, so a handler that calls back into this object doesn't wait for itself.
  completeCallback(*this);
}

void DownloadFile::JoinBlocks() const {
  std::error_code ignored;
  std::filesystem::remove(localPath, ignored);  // not written over: what is shown of it is still drawn from it
  std::ofstream whole(localPath, std::ios::binary);
  for (const auto& block : blockList) {
    whole << std::ifstream(block.tmpPath, std::ios::binary).rdbuf();
    std::filesystem::remove(block.tmpPath);
  }
}

}  // namespace config::Providers::AssetsProviders::Partitioned
