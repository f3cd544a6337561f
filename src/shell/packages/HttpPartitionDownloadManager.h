// Moves content packages from the server to the device: two at a time, the one asked for last first, and again when
// that fails.
#pragma once

#include <map>
#include <vector>

#include "core/ILogger.h"
#include "engine/content/PackageCache.h"
#include "engine/motion/Job.h"
#include "engine/network/Http.h"
#include "shell/packages/DownloadRequest.h"
#include "shell/packages/FileSystemProvider.h"

namespace Providers::DownloadManager::Partitioned {

class HttpPartitionDownloadManager : public IDownloadManager, public Living {
 public:
  HttpPartitionDownloadManager(std::shared_ptr<IFileSystemProvider> fileSystem,
                               std::shared_ptr<Logger::ILogger> logger);
  ~HttpPartitionDownloadManager() override;
  void AddDownloadRequest(DownloadRequestPtr request) override;
  void CancelDownload(DownloadRequestPtr request) override;
  void BumpRequest(DownloadRequestPtr request) override;

 private:
  static constexpr size_t maxDownloadCount = 2;

  void CheckForNextDownload(const DownloadRequestPtr& finished);
  void DownloadFile(const DownloadRequestPtr& request);
  void OnSizeKnown(const DownloadRequestPtr& request, std::int64_t size);
  void Transfer(const DownloadRequestPtr& request);
  void Complete(const DownloadRequestPtr& request);
  void Fail(const DownloadRequestPtr& request, const std::string& problem);
  void OnFailedDownloading(const DownloadRequestPtr& request);
  void TryDownloadFailedRequests();
  void ReportProgress();
  void OnApplicationClosed();

  std::shared_ptr<IFileSystemProvider> _fileSystem;
  std::shared_ptr<Logger::ILogger> _logger;
  std::vector<DownloadRequestPtr> _downloadRequestQueue;  // the last goes next
  std::vector<DownloadRequestPtr> _currentDownload;
  std::vector<DownloadRequestPtr> _failedDownloadRequests;
  std::map<DownloadRequestPtr, int> _refusals;  // by a server that answers, but without an undamaged file
  std::map<DownloadRequestPtr, PackageDownload> _transfers;
  std::map<DownloadRequestPtr, HttpCall> _httpRequests;  // that ask for a file's size
  Job _downloadProgressJob;
  Job _failedDownloadProgressJob;
};

}  // namespace Providers::DownloadManager::Partitioned

using Providers::DownloadManager::Partitioned::HttpPartitionDownloadManager;
