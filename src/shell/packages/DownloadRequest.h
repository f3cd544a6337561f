// One file on its way from the content server to the device, and who deals with such requests.
#pragma once

#include <memory>
#include <string>

#include "core/Names.h"

namespace Providers::DownloadManager {

enum class DownloadStatus { none = 0, inQueue, downloading, updating, completed, fail };

class DownloadRequest;
using DownloadRequestPtr = std::shared_ptr<DownloadRequest>;

class DownloadRequest : public std::enable_shared_from_this<DownloadRequest> {
 public:
  Event<const std::string&> OnStartedDownload;  // told the file's name
  Event<> OnComplete;                           // the file is at its place
  Event<float> OnProgress;                      // 0 to 1
  Event<const DownloadRequestPtr&> OnFail;      // an attempt failed; there will be others
  std::string Uri;
  std::string FileName;
  std::string TargetLocation;
  bool ForceUpdate = false;  // at once, whatever else runs, and even when the file is there
  DownloadStatus Status = DownloadStatus::none;
  float Progress = 0;

  void InvokeProgress(float percentage) { OnProgress(percentage); }
  void InvokeStartedDownload() { OnStartedDownload(FileName); }
  void InvokeComplete() { OnComplete(); }
  void InvokeFail() { OnFail(shared_from_this()); }
};

}  // namespace Providers::DownloadManager

using Providers::DownloadManager::DownloadRequest;
using Providers::DownloadManager::DownloadRequestPtr;
using Providers::DownloadManager::DownloadStatus;

namespace config::Providers::AssetsProviders {

class IDownloadManager {
 public:
  virtual ~IDownloadManager() = default;
  virtual void AddDownloadRequest(DownloadRequestPtr request) = 0;
  virtual void CancelDownload(DownloadRequestPtr request) = 0;  // nobody is told
  virtual void BumpRequest(DownloadRequestPtr request) = 0;     // it goes next; at once when it failed before
};

}  // namespace config::Providers::AssetsProviders

using config::Providers::AssetsProviders::IDownloadManager;
