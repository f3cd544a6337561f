/*
 * Fills the sections of the developers' overlay, which get their data in two ways. Some wait for
 * news: their Init subscribes them to the log, pop-up, package or HTTP events, and the handlers
 * rewrite the labels. Others measure on their own frames and do nothing while IsRunning is false.
 * The Init overrides run the base's Init before they touch labels or subscribe. The sections share
 * no state with one another, and two helpers at the top count and format bytes for them.
 */
#include "shell/devtools/Monitors.h"

#include <malloc.h>

#include <numeric>

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "engine/platform/OutsideServices.h"
#include "engine/scene/Canvas.h"
#include "network/HttpRequestWrapper.h"
#include "records/AssetBundleControllerType.h"
#include "services/DeviceHelperService.h"
#include "shell/packages/BundleAssetTracker.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(MonitorErrorsContainer);
REGISTER_COMPONENT(MonitorFpsContainer);
REGISTER_COMPONENT(MonitorHardwareContainer);
REGISTER_COMPONENT(MonitorLoadedBundlesContainer);
REGISTER_COMPONENT(MonitorLowMemoryContainer);
REGISTER_COMPONENT(MonitorMemoryContainer);
REGISTER_COMPONENT(MonitorNetworkingContainer);

namespace {

// What its objects and their components take, without the pictures and texts that they share.
size_t MemoryOf(const Object& object) {
  size_t bytes = 0;
  object.Walk([&](Object& each) {
    bytes += malloc_usable_size(&each);
    // malloc_usable_size needs the pointer that the allocator gave out. Component is a base class,
    // so the cast to void* finds the start of the whole object, which may lie before the base
    // part. The result can exceed the size asked for, since allocators round up.
    each.ForEachComponent([&](Component& component) { bytes += malloc_usable_size(dynamic_cast<void*>(&component)); });
    return true;
  });
  return bytes;
}

// "1.5KB"
std::string SizeText(size_t bytes) {
  auto size = static_cast<double>(bytes);
  const char* const units[] = {"B", "KB", "MB", "GB", "TB", "PB", "EB"};
  auto unit = std::begin(units);
  // 1,300,000 bytes are divided twice, to about 1.24, and come out as "1.2MB"; below 1024 the unit
  // stays B. The largest 64-bit size is under 16 EB, so the pointer can't run past the last unit.
  for (; size >= 1024; size /= 1024) ++unit;
  return ToText(std::nearbyint(size * 10) / 10, "0.#") + *unit;
}

}  // namespace

// ---- Errors

void MonitorErrorsContainer::Init() {
  MonitorContainerBase::Init();
  // The hook captures this, so it has to go before the section does; OnDestroyed sees to that.
  _logHook = Console::AddHook([this](auto& message, auto& stack, auto level) { OnLogMessage(message, stack, level); });
  exportErrorsBtn->OnPress.Add(this, &MonitorErrorsContainer::Export);
}

void MonitorErrorsContainer::OnDestroyed() {
  // Before Init _logHook is still 0 and stands for no hook taken here, hence the check.
  if (_init) Console::RemoveHook(_logHook);
}

void MonitorErrorsContainer::OnLogMessage(const std::string& message, const std::string& stack, LogLevel level) {
  if (level == LogLevel::Error) ++_errorsAmount;
  if (level == LogLevel::Exception) ++_exAmount;
  // The counters include repeats, but the map keeps one entry for a message, with the stack of its
  // first appearance. The same error logged three times adds 3 to the count and one entry to the
  // export.
  if ((level == LogLevel::Error || level == LogLevel::Exception) && !_anyErrorOrEx.contains(message))
    _anyErrorOrEx[message] = {stack, message};
  errorsCaughtText->Set("Er: " + ToText(_errorsAmount));
  exCaughtText->Set("Ex: " + ToText(_exAmount));
}

// Shares the entries in one text and leaves them in the map, so a later export repeats them along
// with the new ones.
void MonitorErrorsContainer::Export() {
  if (_anyErrorOrEx.empty()) return;
  std::string text;
  for (auto& [message, error] : _anyErrorOrEx) {
    if (!error.Msg.empty()) text += "-------------Error: \n" + error.Msg;
    if (!error.Stacktrace.empty()) text += "-------------Stacktrace: \n" + error.Stacktrace;
  }
  ShareService::Get().Share("Errors & Exceptions", text, "", {});
}

// ---- Frames per second

void MonitorFpsContainer::OnFrame() {
  double seconds = Clock::UnscaledDelta();
  // A frame without a measured length would lead to a division by zero below.
  if (!IsRunning() || seconds <= 0) return;
  Measure(static_cast<int>(1 / seconds));
  currentFpsText->Set("Current: " + ToText(1 / seconds, "n0"));
  averageFpsText->Set("Avg: " + ToText(_averageFPS));
  minFpsText->Set("Min: " + ToText(_lowestFPS));
  maxFpsText->Set("Max: " + ToText(_highestFPS));
}

void MonitorFpsContainer::Measure(int framesPerSecond) {
  _frameRange = std::max(_frameRange, 1);
  // Starts over when the range no longer fits the buffer. The index must go back to 0 as well, or
  // it could point past the end of a shorter buffer.
  if (_fpsBuffer.size() != static_cast<size_t>(_frameRange)) {
    _fpsBuffer.assign(static_cast<size_t>(_frameRange), 0);
    _fpsBufferIndex = 0;
  }
  _fpsBuffer[_fpsBufferIndex] = framesPerSecond;
  // Moves on to the oldest value, which the next frame overwrites: with a range of 60, slot 59 is
  // followed by slot 0.
  _fpsBufferIndex = (_fpsBufferIndex + 1) % _fpsBuffer.size();
  auto [lowest, highest] = std::minmax_element(_fpsBuffer.begin(), _fpsBuffer.end());
  _lowestFPS = *lowest;
  _highestFPS = *highest;
  _averageFPS = std::accumulate(_fpsBuffer.begin(), _fpsBuffer.end(), 0) / _frameRange;
}

// ---- The device

void MonitorHardwareContainer::Init() {
  MonitorContainerBase::Init();
  gpuModelText->Set("Gpu Model: " + Device::Graphics());
  gpuMemoryText->Set(fmt::format("Gpu Memory: {} MB", Device::GraphicsMegabytes()));
  if (!Device::Processor().empty()) cpuModelText->Set("Cpu Model: " + Device::Processor());
  cpuCoresAmountText->Set(fmt::format("Cpu Cores: {}", Device::ProcessorCount()));
  // Rounds up to hundredths of a GHz: 2841 MHz become 284.1, then 285, then 2.85 GHz.
  cpuFreqText->Set(fmt::format("Cpu Frequency: {:.2f} GHz", std::ceil(Device::ProcessorMegahertz() / 10.0) / 100));
  screenText->Set(fmt::format("Screen Resolution: {}x{}", Screen::Size().x, Screen::Size().y));
  ramText->Set(fmt::format("Ram: {} MB", Device::MemoryMegabytes()));
}

// ---- Packages

void MonitorLoadedBundlesContainer::Init() {
  MonitorContainerBase::Init();
  if (!PopupManager::Instance) return;
  _bundleAssetTracker = PopupManager::GetBundleAssetTracker();
  // ShowBundles uses the tracker without a check, so it is neither subscribed nor called unless
  // there is one.
  if (!_bundleAssetTracker) return;
  _bundleAssetTracker->OnAddedLoadedBundleToTracker.Add(this, &MonitorLoadedBundlesContainer::ShowBundles);
  // This event hands over a pop-up, which the lambda drops, because ShowBundles reads the whole
  // list anew.
  _bundleAssetTracker->OnRemovedLoadedBundleFromTracker.Add(this, [this](PopupBase&) { ShowBundles(); });
  ShowBundles();
}

// Brings the labels in line with the tracker's list: labels of packages that are gone are
// destroyed, new packages get one, and the rest stay untouched.
void MonitorLoadedBundlesContainer::ShowBundles() {
  // Being a set, it gives two pop-ups from the same package a single label. The zero value of the
  // type counts as no package.
  std::set<AssetBundleControllerType> loaded;
  for (auto& popup : _bundleAssetTracker->GetCurrentListOfLoadedBundles())
    if (popup && popup->PopupData->BundleType != AssetBundleControllerType{})
      loaded.insert(popup->PopupData->BundleType);
  std::erase_if(_spawnedTexts, [&](auto& each) {
    if (loaded.contains(each.first)) return false;
    each.second->GetObject().Destroy();
    return true;
  });
  for (auto kind : loaded) {
    // The lookup adds an empty entry for a new package, and the reference lets the copy below be
    // stored in it.
    auto& text = _spawnedTexts[kind];
    if (text) continue;
    // With the separator at index 3 the label goes into child 2, so the separator must not be the
    // first child.
    text = Object::Copy(textPrefab, gridToSpawnAt->Child(sepreator->Index() - 1));
    text->Set(NameOf(kind));
  }
  if (!noLoadedIndcText) return;
  noLoadedIndcText->Set("No Popup Bundles Are Loaded");
  noLoadedIndcText->GetObject().SetActive(_spawnedTexts.empty());
}

// ---- Memory

void MonitorLowMemoryContainer::OnLowMemory() {
  // Warnings that come before the section is set up are not counted.
  if (!_init) return;
  amountText->Set(ToText(++_amounts));
  subMsgText->GetObject().SetActive(true);
}

void MonitorMemoryContainer::Init() {
  MonitorContainerBase::Init();
  if (PopupManager::Instance) PopupManager::Instance->OnPopupSpawned.Add(this, &MonitorMemoryContainer::OnPopupCreated);
}

void MonitorMemoryContainer::OnPopupCreated(const Ref<Object>& popup, const std::string& name) {
  // The number is in bytes and covers the pop-up's own objects and components. A pop-up without a
  // name leaves the former line standing.
  if (popup && !name.empty()) loadedPopupDataText->Set("Loaded: " + name + " " + ToText(MemoryOf(*popup), "n0"));
}

void MonitorMemoryContainer::OnFrame() {
  if (!IsRunning()) return;
  auto usage = DeviceHelperService::GetMemoryUsageRAU();
  auto show = [](const Ref<Text>& label, const char* name, float megabytes) {
    label->Set(fmt::format("{}: {:.0f} MB", name, megabytes * DeviceHelperService::MEGABYTE_COEFFICIENT / 1'000'000));
  };
  show(reservedText, "Reserved memory", usage.reserved);
  show(allocatedText, "Allocated memory", usage.allocated);
  show(reservedButNotAllocatedText, "Reserved but not allocated", usage.unused);
}

// ---- Network

void MonitorNetworkingContainer::Init() {
  MonitorContainerBase::Init();
  http::HttpRequestBase::OnAnswer.Add(this, &MonitorNetworkingContainer::OnHttpAnswer);
}

void MonitorNetworkingContainer::OnHttpAnswer(const std::string& endpoint, const HttpAnswer& answer) {
  // An answer without a body leaves the former line standing. The size shown is that of the body,
  // without the headers.
  if (endpoint.empty() || answer.body.empty()) return;
  networkingDataText->Set(endpoint + ", download size " + SizeText(answer.body.size()));
}
