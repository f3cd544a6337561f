#include "shell/devtools/DebugOptionsPage.h"

#include <charconv>

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Resources.h"
#include "engine/platform/Device.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "services/DeviceHelperService.h"
#include "services/DeviceInfo.h"
#include "services/playerSettings.h"
#include "shell/devtools/MonitorToolManager.h"
#include "shell/devtools/Neighbours.h"
#include "shell/scenes/VoraSceneManager.h"
#include "sound/CSVDownloadManager.h"

namespace {

constexpr const char* ProductToBlock = "ProductToBlock";  // preferences of the store
constexpr const char* BillingBlocked = "BillingBlockedEditor";

// ---- Kinds of options

DebugOption::Value TextValue(std::string& text) {
  return {[&] { return text; }, [&](const std::string& written) { text = written; }};
}

// What is no number changes nothing.
template <class Number>
void ReadNumber(const std::string& text, Number& number) {
  Number read{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
  if (error == std::errc() && end == text.data() + text.size()) number = read;
}

DebugOption::Value Whole(int& number) {
  return {[&] { return ToText(number); }, [&](const std::string& text) { ReadNumber(text, number); }};
}

DebugOption::Value Speed(float& speed) {
  return {[&] { return ToText(speed); },
          [&](const std::string& text) {
            ReadNumber(text, speed);
            speed = std::clamp(speed, DebugOptionsPage::MIN_SPEED, DebugOptionsPage::MAX_SPEED);
          }};
}

DebugOption::Switch OnOff(bool& on) {
  return {[&] { return on; }, [&](bool now) { on = now; }};
}

// On as long as the preference is there.
DebugOption::Switch Stored(
    const char* key, std::function<void()> store, std::function<void()> afterwards = [] {}) {
  return {[key] { return Preferences::Has(key); },
          [=](bool on) {
            if (on)
              store();
            else
              Preferences::Delete(key);
            afterwards();
          }};
}

DebugOption::Deed Refuse(const char* crash) {
  return [crash] { log::Error("DebugOptionsPage: {0} is left out, so that nothing is lost", crash); };
}

void SetTimeScale(float scale) {
  Clock::SetScale(std::clamp(scale, 0.f, 10.f));
}

// What lies over all scenes outlives them.
Ref<Object> AddToFirstScene(const char* name) {
  auto original = Resources::LoadTemplate(name);
  return original ? Object::Copy(original, World::Scenes().front()->Root()) : nullptr;
}

}  // namespace

DebugOptionsPage& DebugOptionsPage::Current() {
  static auto* current = new DebugOptionsPage;
  return *current;
}

DebugOptionsPage::DebugOptionsPage() {
  using Deed = DebugOption::Deed;
  auto scenes = [](void (VoraSceneManager::*cleanup)()) -> Deed {
    return [cleanup] { (*VoraSceneManager::Instance.*cleanup)(); };
  };
  _categories = {
      {"Memory Allocation Tool",
       {{"LoopCount", Whole(LoopCount)},
        {"AllocateMemoryViaLoopCount", [this] { AllocateMemoryViaLoopCount(); }},
        {"ClearAllocatedMemory",
         [this] {
           _wastedMemory = {};
           Device::ReturnFreedMemory();
         }},
        {"SingleMemoryCleanup", scenes(&VoraSceneManager::SingleMemoryCleanup)},
        {"MultipleMemoryCleanup", scenes(&VoraSceneManager::MultipleMemoryCleanups)},
        {"AssetsCleanup", scenes(&VoraSceneManager::AssetsCleanup)}}},
      {"Ads",
       {{"ShowAd", [] { neighbours::showTestAdvert(); }}, {"ShowDebugger", [] { neighbours::openAdvertDebugger(); }}}},
      {"Open ANR in app", {{"OpenANRWindow", [] { log::logMsg(LogLevel::Log, "the game continues to work"); }}}},
      {"Audio", {{"OverrideAudioUsingCSV", [this] { OverrideAudioUsingCSV(); }}}},
      {"Vora Cheats",
       {{"DoPetsVideo", [] { neighbours::openPetsVideo(); }},
        {"AdjustEventToken", TextValue(AdjustEventToken)},
        {"SendAdjustEvent",
         [this] {
           if (!AdjustEventToken.empty()) AttributionService::Get().Track({.token = AdjustEventToken});
         }}}},
      {"Crash Manager",
       {{"SimulateFatalCrash", Refuse("SimulateFatalCrash")},
        {"SimulateOutOfMemoryCrash", Refuse("SimulateOutOfMemoryCrash")},
        {"SimulateOverFlowCrash", [] {}},
        {"SimulateWhileLoopCrash", Refuse("SimulateWhileLoopCrash")},
        {"SimulateNaitveAndroidExepction", Refuse("SimulateNaitveAndroidExepction")},
        {"SimulateThrowExepction",
         [] { Every({.times = 1}, nullptr, [] { throw std::runtime_error("test exception please ignore"); }); }},
        {"SimulateNullExepction", [] { Ref<Object>()->SetActive(true); }}}},
      {"Monitor Options",
       {{"ToggleOnOffSideMonitor",
         Stored(
             MonitorToolManager::MONITOR_USER_PREFS_STATE,
             [] { Preferences::SetInt(MonitorToolManager::MONITOR_USER_PREFS_STATE, 1); }, &CreateOrSetMonitorState)}}},
      {"Do PetsOnboarding", {{"DoPetsOnboarding", [] { neighbours::openPetsOnboarding(); }}}},
      {"Notifications Cheats",
       {{"CouponId", TextValue(CouponId)},
        {"CouponVersion", TextValue(CouponVersion)},
        {"fb_source", TextValue(fb_source)},
        {"SendCoupon",
         [this] {
           neighbours::collectCoupon({CouponId, CouponVersion, fb_source});
         }},
        {"SendLocalHourlyNotification", [] { neighbours::scheduleHourlyBonusNotification(); }},
        {"SendLocalPetCookieNotification", [] { neighbours::schedulePetsCookieNotification(); }}}},
      {"Override Manager AssetsBundle",
       {{"ManagerAssetsBundle", TextValue(_managerAssetsBundle)},
        {"ApplyOverridingManagerAssetBundle", [this] { ApplyOverridingManagerAssetBundle(); }},
        {"ResetToDefault",
         [] {
           Preferences::Delete(OVERRIDE_MANAGER_ASSET_BUNDLE);
           SavePrefsAndRestartDevice();
         }}}},
      {"Payments",
       {{"LogProducts", [this] { LogProducts(); }},
        {"ProductId", TextValue(_blockedId)},
        {"BlockProduct", [this] { Preferences::SetText(ProductToBlock, _blockedId); }},
        {"UnBlockProduct", [] { Preferences::Delete(ProductToBlock); }},
        {"BlockBilling",
         [] {
           BillingBlockedEditor = true;
           Preferences::SetText(BillingBlocked, "true");
         }},
        {"UnblockBilling",
         [] {
           BillingBlockedEditor = false;
           Preferences::Delete(BillingBlocked);
         }}}},
      {"Toggle Popups Queue Panel", {{"TogglePopupsQueue", [this] { TogglePopupsQueue(); }}}},
      {"Rate Us popup", {{"OpenRateUSPopUp", [] { neighbours::openRateUs(); }}}},
      {"Spin Speed",
       {{"EnableSpinSpeedCheat", OnOff(isSpinSpeedCheatEnabled)},
        {"OverrideSettings", OnOff(overrideSettings)},
        {"InitSpinSpeed", Speed(initSpinSpeed)},
        {"MidSpinSpeed", Speed(midSpinSpeed)},
        {"StopSpinSpeed", Speed(stopSpinSpeed)}}},
      {"Time",
       {{"TimeScale", DebugOption::Value{[] { return ToText(static_cast<float>(Clock::Scale())); },
                                         [](const std::string& text) {
                                           auto scale = static_cast<float>(Clock::Scale());
                                           ReadNumber(text, scale);
                                           SetTimeScale(scale);
                                         }}},
        {"ShouldSave",
         Stored(ShouldSaveKey, [] { Preferences::SetFloat(ShouldSaveKey, static_cast<float>(Clock::Scale())); })}}},
      {"User Manager",
       {{"UserID", TextValue(_userId)},
        {"ApplyUser", [this] { ApplyUser(); }},
        {"ResetToSystemUser", [this] { ResetToSystemUser(); }}}},
      {"Low Memory Debug Mode",
       {{"ForceLowMemory",
         DebugOption::Switch{[this] { return _lowMemoryDebugMode; }, [this](bool on) { ForceLowMemory(on); }}}}},
  };
}

// ---- When the application has loaded

void DebugOptionsPage::OnApplicationLoaded() {
  Guard("offering the developers' options", &OnStartup);
  Guard("restoring the monitor", &OnRuntimeMethodLoaded);
  Guard("restoring the time scale", &OnRuntimeMethodLoad);
}

void DebugOptionsPage::OnStartup() {
  DebugConsole::AddOptionContainer(Current());
}

void DebugOptionsPage::OnRuntimeMethodLoaded() {
  if (Preferences::Has(MonitorToolManager::MONITOR_USER_PREFS_STATE)) CreateOrSetMonitorState();
}

void DebugOptionsPage::OnRuntimeMethodLoad() {
  float scale = Preferences::GetFloat(ShouldSaveKey);
  if (scale > 0) SetTimeScale(scale);  // a game that stands still never starts
}

// ---- What needs more than a line

void DebugOptionsPage::SavePrefsAndRestartDevice() {
  Preferences::Flush();
  Utils::RestartApp();
}

void DebugOptionsPage::AllocateMemoryViaLoopCount() {
  for (int i = 0; i < LoopCount; ++i) _wastedMemory.emplace_back(4096);
}

void DebugOptionsPage::OverrideAudioUsingCSV() {
  CSVDownloadManager::Instance->_enabledAudioOverriding = true;
  CSVDownloadManager::Instance->DownloadCSV();
}

void DebugOptionsPage::CreateOrSetMonitorState() {
  if (!MonitorToolManager::Instance) AddToFirstScene("MonitorToolCanvas");
  if (MonitorToolManager::Instance) MonitorToolManager::Instance->CheckMonitorActiveState();
}

void DebugOptionsPage::ApplyOverridingManagerAssetBundle() {
  if (_managerAssetsBundle.empty()) return;
  Preferences::SetText(OVERRIDE_MANAGER_ASSET_BUNDLE, _managerAssetsBundle);
  SavePrefsAndRestartDevice();
}

void DebugOptionsPage::LogProducts() {
  for (auto& product : StoreService::Get().Products()) {
    bool isPaid = !product.receipt.empty();
    log::logMsg(
        LogLevel::Log,
        Format("Id={0}\r\nType={1}\r\nStoreId={0}\r\nAvailableToPurchase={2}\r\nHasReceipt={3}\r\nreceipt={4}\r\n"
               "transactionId=\r\nlocalizedPrice={5}\r\nlocalizedPriceString={6}",
               product.id, product.isConsumable ? "Consumable" : "NonConsumable", product.isAvailable, isPaid,
               isPaid ? "***" : "", product.price, product.priceText));
  }
}

void DebugOptionsPage::TogglePopupsQueue() {
  if (auto panel = World::Find(std::string(POPUPS_QUEUE_CANVAS_PATH) + "(Clone)"))
    panel->Destroy();
  else
    CreatePopupsQueuePanel();
}

void DebugOptionsPage::CreatePopupsQueuePanel() {
  if (!AddToFirstScene(POPUPS_QUEUE_CANVAS_PATH))
    log::Error("{0}: {1} is missing", "DebugOptionsPage", POPUPS_QUEUE_CANVAS_PATH);
}

void DebugOptionsPage::ApplyUser() {
  std::string own = config::playerSettings::getDeviceGuid();
  if (_userId.empty() || own.empty()) return;
  if (Preferences::GetText(ORIGINAL_USER_GUID).empty()) Preferences::SetText(ORIGINAL_USER_GUID, own);
  Preferences::SetText(ConstPlayerPrefs::DEVICE_UNIQUE_IDENTIFIER, _userId);
  SavePrefsAndRestartDevice();
}

void DebugOptionsPage::ResetToSystemUser() {
  std::string original = Preferences::GetText(ORIGINAL_USER_GUID);
  if (original.empty()) return;  // it never took on another one, and would lose its own
  Preferences::SetText(ConstPlayerPrefs::DEVICE_UNIQUE_IDENTIFIER, original);
  SavePrefsAndRestartDevice();
}

void DebugOptionsPage::ForceLowMemory(bool on) {
  _lowMemoryDebugMode = on;
  if (DeviceHelperService::Instance) DeviceHelperService::Instance->ToggleDebugMode(on);
}
