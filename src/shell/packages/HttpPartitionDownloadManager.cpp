/*
 * Each request goes from the waiting queue into the current list, is asked for its size with a
 * HEAD, and is then either transferred or counted as complete because a file of that size is
 * already in place. Complete and Fail both end in CheckForNextDownload, which fills the free
 * places from the back of the queue. Failed requests wait in a list of their own, from which a
 * repeating job, a completed download or a caller's BumpRequest brings them back. Two jobs, for
 * progress and for retries, run until the queue and both lists are empty.
 */
#include "shell/packages/HttpPartitionDownloadManager.h"

#include <filesystem>

#include "core/log.h"
#include "engine/basics/Format.h"
#include "shell/startup/GameManager.h"

namespace Providers::DownloadManager::Partitioned {
namespace {

bool Holds(const std::vector<DownloadRequestPtr>& list, const DownloadRequestPtr& request) {
  return std::find(list.begin(), list.end(), request) != list.end();
}

// -1 when the server does not say, or does not serve files as files.
std::int64_t SizeFrom(const HttpAnswer& answer) {
  // from_chars leaves the value alone when it finds no digits, so a missing length also gives -1.
  std::int64_t size = -1;
  if (answer.status != 200 || answer.headers.First("Accept-Ranges") != "bytes") return size;
  std::string length = answer.headers.First("Content-Length");
  std::from_chars(length.data(), length.data() + length.size(), size);
  return size;
}

}  // namespace

HttpPartitionDownloadManager::HttpPartitionDownloadManager(std::shared_ptr<IFileSystemProvider> fileSystem,
                                                           std::shared_ptr<Logger::ILogger> logger)
    : _fileSystem(std::move(fileSystem)), _logger(std::move(logger)) {
  GameManager::OnApplicationClosed.Add(this, &HttpPartitionDownloadManager::OnApplicationClosed);
}

HttpPartitionDownloadManager::~HttpPartitionDownloadManager() {
  OnApplicationClosed();
}

void HttpPartitionDownloadManager::AddDownloadRequest(DownloadRequestPtr request) {
  _logger->logDebug("add download request: " + request->Uri);
  request->Status = DownloadStatus::inQueue;
  // A forced request takes a place even when both are in use. With three running, the queue moves
  // on only after two of them have ended, when the count falls to one.
  if (request->ForceUpdate) {
    _currentDownload.push_back(request);
    DownloadFile(request);
  } else {
    _downloadRequestQueue.push_back(request);
  }
  CheckForNextDownload(nullptr);
}

void HttpPartitionDownloadManager::CancelDownload(DownloadRequestPtr request) {
  // The handles leave their maps before they are cancelled. None of the request's own events is
  // invoked here.
  if (auto transfer = _transfers.extract(request)) transfer.mapped().Cancel();
  if (auto question = _httpRequests.extract(request)) question.mapped().Cancel();
  std::erase(_downloadRequestQueue, request);
  std::erase(_failedDownloadRequests, request);
  _refusals.erase(request);
  CheckForNextDownload(request);
}

// The parameter has to stay a copy: the retry job passes an element of the very list that is
// erased from here. A request that is already running is in neither list, so nothing happens to
// it.
void HttpPartitionDownloadManager::BumpRequest(DownloadRequestPtr request) {
  if (std::erase(_failedDownloadRequests, request) > 0) return AddDownloadRequest(request);
  if (std::erase(_downloadRequestQueue, request) > 0) _downloadRequestQueue.push_back(request);
}

// With null nothing is taken out of the list; the call then only fills free places.
void HttpPartitionDownloadManager::CheckForNextDownload(const DownloadRequestPtr& finished) {
  std::erase(_currentDownload, finished);
  while (!_downloadRequestQueue.empty()) {
    if (_currentDownload.size() >= maxDownloadCount) return;
    auto next = _downloadRequestQueue.back();
    _downloadRequestQueue.pop_back();
    _currentDownload.push_back(next);
    DownloadFile(next);
  }
  if (!_currentDownload.empty() || !_failedDownloadRequests.empty()) return;
  _downloadProgressJob.Kill();
  _failedDownloadProgressJob.Kill();
  _logger->logMsg(LogLevel::Log, "Finished downloading all automated bundles");
}

// Whatever the answer, OnSizeKnown goes on. A refusal or a timeout arrives there as -1.
void HttpPartitionDownloadManager::DownloadFile(const DownloadRequestPtr& request) {
  constexpr double LongestWait = 5;  // then it is fetched whatever its size
  _httpRequests[request] = Http::Send({.method = "HEAD", .address = request->Uri, .timeLimit = LongestWait},
                                      {this, [this, request](const HttpAnswer& answer) {
                                         _httpRequests.erase(request);
                                         OnSizeKnown(request, SizeFrom(answer));
                                       }});
}

void HttpPartitionDownloadManager::OnSizeKnown(const DownloadRequestPtr& request, std::int64_t size) {
  const std::string& path = request->TargetLocation;
  try {
    _fileSystem->CreateDirectoryIfNotExit(std::filesystem::path(path).parent_path().string());
  } catch (const std::exception& error) {
    return Fail(request, ExceptionText(error));
  }
  // If the server says 1000 bytes and the file there has 1000, the request completes without a
  // transfer and without its started event.
  if (request->ForceUpdate || _fileSystem->GetFileSize(path) != size) return Transfer(request);
  _logger->logDebug("file already in path : " + path);
  Complete(request);
}

void HttpPartitionDownloadManager::Transfer(const DownloadRequestPtr& request) {
  request->Status = DownloadStatus::downloading;
  _logger->logDebug("start downloading : " + request->Uri);
  _transfers[request] = PackageDownload::Start(
      request->Uri, request->TargetLocation,
      {this, [this, request](const PackageAnswer& answer) {
         _transfers.erase(request);
         // A status other than 0 means that the server answered. A success is counted too, but
         // Complete clears the count at once.
         if (answer.status != 0) ++_refusals[request];
         if (!answer.arrived) return Fail(request, answer.problem);
         _logger->logDebug("download completed: " + request->TargetLocation);
         log::logMsg(LogLevel::Log, Format("<color=green>Download completed: </color> {0}", request->Uri));
         Complete(request);
       }});
  // The transfer is in the map by now, so a listener that cancels the request at once finds it
  // there.
  request->InvokeStartedDownload();
  if (!_downloadProgressJob)
    _downloadProgressJob =
        Every({.every = 2, .first = 0.5}, nullptr, {this, &HttpPartitionDownloadManager::ReportProgress});
}

void HttpPartitionDownloadManager::ReportProgress() {
  // A copy, because a listener may add or cancel requests. One that still waits for its size has
  // no transfer yet and reports its last progress again.
  for (const auto& request : std::vector(_currentDownload)) {
    if (auto transfer = _transfers.find(request); transfer != _transfers.end())
      request->Progress = static_cast<float>(transfer->second.Progress());
    request->InvokeProgress(request->Progress);
  }
}

// The request keeps its place until the last line, so the lost ones bumped here can't take it
// before their order in the queue is settled.
void HttpPartitionDownloadManager::Complete(const DownloadRequestPtr& request) {
  request->Status = DownloadStatus::completed;
  _refusals.erase(request);
  request->InvokeComplete();
  // The line is good again: what it has lost needn't wait for its turn.
  for (auto& lost : std::vector(_failedDownloadRequests))
    if (_refusals[lost] == 0) BumpRequest(lost);
  CheckForNextDownload(request);
}

void HttpPartitionDownloadManager::Fail(const DownloadRequestPtr& request, const std::string& problem) {
  request->Status = DownloadStatus::fail;
  log::Error("failed Downloading - {0} {1}", request->Uri, problem);
  // The download waits for its next try before anybody hears of it: who hears may ask for it, or give it up, at once.
  std::erase(_currentDownload, request);
  OnFailedDownloading(request);
  request->InvokeFail();
  // Null, not the request: a listener may have bumped it just now, and erasing it again would take
  // away its new place.
  CheckForNextDownload(nullptr);
}

// The first failure starts the job, which tries one request after a second and then one every five
// seconds.
void HttpPartitionDownloadManager::OnFailedDownloading(const DownloadRequestPtr& request) {
  _logger->logMsg(LogLevel::Error, "OnFailedDownloading  " + request->FileName + " trying every 5 seconds");
  if (!Holds(_failedDownloadRequests, request)) _failedDownloadRequests.push_back(request);
  if (!_failedDownloadProgressJob)
    _failedDownloadProgressJob =
        Every({.every = 5, .first = 1}, nullptr, {this, &HttpPartitionDownloadManager::TryDownloadFailedRequests});
}

// A lost line comes back. What the server keeps refusing waits until somebody asks for it.
void HttpPartitionDownloadManager::TryDownloadFailedRequests() {
  // After 50 answered failures a request is passed over but stays in the list, so BumpRequest
  // still finds it. One that fails again goes to the end of the list, so the others get their
  // turn.
  constexpr int MostRefusals = 50;
  auto next =
      std::ranges::find_if(_failedDownloadRequests, [this](auto& each) { return _refusals[each] < MostRefusals; });
  if (next != _failedDownloadRequests.end()) BumpRequest(*next);
}

void HttpPartitionDownloadManager::OnApplicationClosed() {
  // The maps are emptied before the loops, so nothing that a cancel sets off can disturb the
  // iteration. A second run, from the destructor, finds them empty.
  for (auto& [request, transfer] : std::exchange(_transfers, {})) transfer.Cancel();
  for (auto& [request, question] : std::exchange(_httpRequests, {})) question.Cancel();
  _downloadProgressJob.Kill();
  _failedDownloadProgressJob.Kill();
}

}  // namespace Providers::DownloadManager::Partitioned
