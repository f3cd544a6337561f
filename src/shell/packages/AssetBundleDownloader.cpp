/*
 * Lists the bundles that fit this device and asks the server for their sizes without downloading
 * them. Gathering starts at once if the records are there, otherwise when the loader has ended.
 * Slots and features go through Add, which sends a HEAD request for each. _downloadTaskList counts
 * the open requests, and the answer that brings it to 0 triggers the summary.
 */
#include "shell/packages/AssetBundleDownloader.h"

#include "core/deviceType.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/network/Http.h"
#include "records/design/AppDesign.h"
#include "records/design/MachineCatalogue.h"
#include "shell/startup/GameManager.h"

namespace Bundles::AssetBundleScripts_Ignore {
namespace {

constexpr std::string_view URL_INDEX_START = "com";

// Shortens an address for the error table: what follows the first "com" remains, and an address
// without it stays whole.
std::string WithoutHost(const std::string& address) {
  auto start = address.find(URL_INDEX_START);
  return start == address.npos ? address : address.substr(start + URL_INDEX_START.size());
}

std::int64_t LengthFrom(const HttpAnswer& answer) {
  std::int64_t size = 0;
  std::string length = answer.headers.First("Content-Length");
  // A missing or unreadable length leaves size at 0, so a 200 answer without one gives 0, while -1
  // stands for a failed request.
  std::from_chars(length.data(), length.data() + length.size(), size);
  return answer.status == 200 ? size : -1;
}

}  // namespace

REGISTER_COMPONENT(AssetBundleDownloader);

void AssetBundleDownloader::OnCreated() {
  const auto& design = GameState::AppDesign;
  if (GameState::managerSlots && design && design->managerAssetsBundle) return GatherBundles();
  GameState::OnLoaderEndedEvent.AddOnly(this, &AssetBundleDownloader::GatherBundles);
}

void AssetBundleDownloader::GatherBundles() {
  GameState::OnLoaderEndedEvent.Remove(this, &AssetBundleDownloader::GatherBundles);
  AssetBundles.clear();
  AreSizesKnown = false;
  _errorLog.clear();
  GatherSlotBundles();
  GatherFeatureBundles();
  // With no open requests there is no answer to trigger the summary, so it is told here.
  if (_downloadTaskList == 0) TellSummary();
}

void AssetBundleDownloader::GatherSlotBundles() {
  if (!GameState::managerSlots) return;
  for (const auto& slot : GameState::managerSlots->slots) {
    if (!slot || !slot->sceneBundle) continue;
    auto device = Utils::GetDeviceType();
    const auto& scene = *slot->sceneBundle;
    // Devices other than WebGL and iOS take the Android item; a slot without an item for its
    // device is left out.
    const auto& item = device == deviceType::WEBGL ? scene.webgl
                       : device == deviceType::IOS ? scene.iOS
                                                   : scene.android;
    if (!item) continue;
    BundleItemData bundle{"slots/" + slot->id, item->version, item->path};
    bundle.sceneBundle = slot->sceneBundle;
    bundle.isSlotBundle = true;
    Add(std::move(bundle));
  }
}

void AssetBundleDownloader::GatherFeatureBundles() {
  const auto& design = GameState::AppDesign;
  if (!design || !design->managerAssetsBundle) return;
  bool isIos = Utils::GetDeviceType() == deviceType::IOS;
  for (const auto& each : design->managerAssetsBundle->bundles) {
    // There are just two variants here, so WebGL takes the Android one too.
    if (each)
      Add({each->bundleName, isIos ? each->iosVersion : each->androidVersion, isIos ? each->iosUrl : each->androidUrl,
           each->isLoadOnDemand, each->canBeRemovedFromCache, each->disableCaching});
  }
}

void AssetBundleDownloader::Add(BundleItemData bundle) {
  if (bundle.downloadUrl.empty()) return;
  // Shared, so that a pending answer can still write its size after the list has been cleared.
  AssetBundles.push_back(std::make_shared<BundleItemData>(std::move(bundle)));
  GetFileSize(AssetBundles.back());
}

void AssetBundleDownloader::GetFileSize(const BundleItemPtr& bundle) {
  // Counted before sending, so the answer finds its own request in the number.
  ++_downloadTaskList;
  Http::Send({.method = "HEAD", .address = bundle->downloadUrl},
             {this, [this, bundle](const HttpAnswer& answer) {
                bundle->downloadSize = LengthFrom(answer);
                // A failure adds a row to the log but still counts as answered, so it doesn't hold
                // up the summary.
                if (bundle->downloadSize < 0)
                  _errorLog +=
                      fmt::format("{:<49}\t{:<30}\t{}\n", bundle->name,
                                  answer.answered ? answer.message : answer.problem, WithoutHost(bundle->downloadUrl));
                if (--_downloadTaskList == 0) TellSummary();
              }});
}

void AssetBundleDownloader::TellSummary() {
  log::logMsg(LogLevel::Log, Format("Found {0} bundles", AssetBundles.size()));
  if (!_errorLog.empty()) log::Error("{0}:\n{1}", "AssetBundleDownloader", _errorLog);
  // Set before the call below, so that code run by it already finds the sizes marked as known.
  AreSizesKnown = true;
  AssetsDataDownloaded();
}

}  // namespace Bundles::AssetBundleScripts_Ignore
