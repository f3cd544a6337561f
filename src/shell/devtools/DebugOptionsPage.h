// The options by which developers try out the game, and what of them other rooms go by.
#pragma once

#include "shell/devtools/DebugConsole.h"

class DebugOptionsPage : public DebugOptionContainer {
 public:
  static constexpr const char* OVERRIDE_MANAGER_ASSET_BUNDLE = "OVERRIDE_MANAGER_ASSET_BUNDLE";  // preferences
  static constexpr const char* ORIGINAL_USER_GUID = "ORIGINAL_USER_GUID";
  static constexpr const char* ShouldSaveKey = "DEBUG_TIME_SCALE";
  static constexpr const char* POPUPS_QUEUE_CANVAS_PATH = "PopupsQueueCanvas";
  static constexpr float MIN_SPEED = 1, MAX_SPEED = 10;

  static inline bool BillingBlockedEditor = false;     // the store is not to be reached
  static inline bool isSpinSpeedCheatEnabled = false;  // for machines that open from now on
  static inline bool overrideSettings = false;         // with these speeds in place of the server's:
  static inline float initSpinSpeed = 1, midSpinSpeed = 1, stopSpinSpeed = 1;

  static DebugOptionsPage& Current();
  static void OnApplicationLoaded();  // offers the options, and restores what was to outlast the last run
  const std::vector<DebugCategory>& Categories() const override { return _categories; }
  void OnPropertyChanged(const std::string& name) { PropertyChanged(name); }

 private:
  DebugOptionsPage();

  static void OnStartup();
  static void OnRuntimeMethodLoaded();
  static void OnRuntimeMethodLoad();
  static void CreateOrSetMonitorState();
  static void CreatePopupsQueuePanel();
  static void SavePrefsAndRestartDevice();

  void AllocateMemoryViaLoopCount();
  void OverrideAudioUsingCSV();
  void LogProducts();
  void ApplyOverridingManagerAssetBundle();
  void TogglePopupsQueue();
  void ApplyUser();
  void ResetToSystemUser();
  void ForceLowMemory(bool on);

  std::vector<DebugCategory> _categories;
  std::vector<std::vector<char>> _wastedMemory;
  int LoopCount = 100'000;
  std::string AdjustEventToken, CouponId, CouponVersion, fb_source, _managerAssetsBundle, _blockedId, _userId;
  bool _lowMemoryDebugMode = false;
};
