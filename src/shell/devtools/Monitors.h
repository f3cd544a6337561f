// The sections of the developers' overlay.
#pragma once

#include "engine/basics/OrderedMap.h"
#include "engine/network/Http.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "shell/devtools/MonitorToolManager.h"

// Declared with its underlying type, the enum is complete enough to be a map key here without its
// own header. The type must stay the same as in the definition.
enum class AssetBundleControllerType : int;

namespace Bundles {
// A shared_ptr member gets by with the bare name; the source file includes the full class to call
// it.
class BundleAssetTracker;
}

// Counts what the log calls an error, and shares the different ones.
class MonitorErrorsContainer : public MonitorContainerBase {
 public:
  void Init() override;

 protected:
  void OnDestroyed() override;

 private:
  // The message is kept here as well as in the map's key, and Export reads it from here.
  struct ErrorData {
    std::string Stacktrace, Msg;
  };
  // Runs for messages of other levels too, which only rewrite the labels with the same counts.
  void OnLogMessage(const std::string& message, const std::string& stack, LogLevel level);
  void Export();

  Ref<Text> errorsCaughtText, exCaughtText;
  Ref<Button> exportErrorsBtn;
  OrderedMap<std::string, ErrorData> _anyErrorOrEx;  // by message
  // Repeats included, so their sum can be larger than the number of entries in the map.
  int _errorsAmount = 0, _exAmount = 0;
  // Valid from Init on; OnDestroyed needs it to take the hook back.
  int _logHook = 0;
  BOOST_DESCRIBE_CLASS(MonitorErrorsContainer, (MonitorContainerBase), (), (),
                       (errorsCaughtText, exCaughtText, exportErrorsBtn))
};

// Shows the current frame rate and the average, lowest and highest over the latest frames.
class MonitorFpsContainer : public MonitorContainerBase {
 protected:
  void OnFrame() override;

 private:
  // Puts one value into the ring and works out the three results from the whole ring.
  void Measure(int framesPerSecond);

  Ref<Text> currentFpsText, averageFpsText, maxFpsText, minFpsText;
  // The length of the ring in frames, not seconds. Measure raises anything below 1 to 1, since it
  // divides by it.
  int _frameRange = 60;
  std::vector<int> _fpsBuffer;  // of the latest frames, in a ring
  // The slot to be written next; it stays below the buffer's size.
  size_t _fpsBufferIndex = 0;
  int _averageFPS = 0, _highestFPS = 0, _lowestFPS = 0;
  BOOST_DESCRIBE_CLASS(MonitorFpsContainer, (MonitorContainerBase), (), (),
                       (currentFpsText, averageFpsText, maxFpsText, minFpsText, _frameRange))
};

// Reads the device's data once, in Init, so a later change of the screen's size doesn't show.
class MonitorHardwareContainer : public MonitorContainerBase {
 public:
  void Init() override;

 private:
  Ref<Text> gpuModelText, gpuMemoryText, cpuModelText, cpuCoresAmountText, cpuFreqText, screenText, ramText;
  BOOST_DESCRIBE_CLASS(MonitorHardwareContainer, (MonitorContainerBase), (), (),
                       (gpuModelText, gpuMemoryText, cpuModelText, cpuCoresAmountText, cpuFreqText, screenText,
                        ramText))
};

// Lists the content packages that pop-ups keep open.
class MonitorLoadedBundlesContainer : public MonitorContainerBase {
 public:
  void Init() override;

 private:
  void ShowBundles();

  Ref<Text> textPrefab, noLoadedIndcText;
  Ref<Object> gridToSpawnAt, sepreator;  // the labels go into the part of the grid before the separator
  // One label for each package listed now; ShowBundles adds and removes the entries together with
  // their objects.
  std::map<AssetBundleControllerType, Ref<Text>> _spawnedTexts;
  // Stays null when Init finds no pop-up manager or no tracker.
  std::shared_ptr<Bundles::BundleAssetTracker> _bundleAssetTracker;
  BOOST_DESCRIBE_CLASS(MonitorLoadedBundlesContainer, (MonitorContainerBase), (), (),
                       (textPrefab, noLoadedIndcText, gridToSpawnAt, sepreator))
};

// Counts how often the device complained.
class MonitorLowMemoryContainer : public MonitorContainerBase {
 protected:
  void OnLowMemory() override;

 private:
  Ref<Text> amountText, subMsgText;
  int _amounts = 0;
  BOOST_DESCRIBE_CLASS(MonitorLowMemoryContainer, (MonitorContainerBase), (), (), (amountText, subMsgText))
};

// Shows the memory figures anew on each running frame, and the size of a pop-up when one is
// spawned.
class MonitorMemoryContainer : public MonitorContainerBase {
 public:
  void Init() override;

 protected:
  void OnFrame() override;

 private:
  void OnPopupCreated(const Ref<Object>& popup, const std::string& name);

  Ref<Text> reservedText, allocatedText, reservedButNotAllocatedText, loadedPopupDataText;
  BOOST_DESCRIBE_CLASS(MonitorMemoryContainer, (MonitorContainerBase), (), (),
                       (reservedText, allocatedText, reservedButNotAllocatedText, loadedPopupDataText))
};

// Shows what the game server sent last.
class MonitorNetworkingContainer : public MonitorContainerBase {
 public:
  void Init() override;

 private:
  void OnHttpAnswer(const std::string& endpoint, const HttpAnswer& answer);

  Ref<Text> networkingDataText;
  BOOST_DESCRIBE_CLASS(MonitorNetworkingContainer, (MonitorContainerBase), (), (), (networkingDataText))
};
