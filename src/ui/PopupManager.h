// Where pop-ups are asked for and shown.
//
// The main queue shows one after the other, the lowest priority value first, once the loading screen has gone. Over it
// come, at once: opened pop-ups, one at a time, and system pop-ups, which both hold the main queue while they are up;
// forced ones, which hold nothing; and child pop-ups, one at a time, which leave all others alone.
#pragma once

#include <string>
#include <vector>

#include "core/VoraMonoton.h"
#include "ui/Popup.h"
#include "ui/PopupBase.h"

namespace Bundles {
class BundleAssetTracker;
}

class PopupManager : public VoraMonoton<PopupManager> {
 public:
  using Requests = std::vector<PopupPtr>;

  // One canvas for each layer.
  struct CanvasArray {
    std::string name;
    PopupType Type = PopupType::DEFAULT;
    Ref<Object> Canavs;
    BOOST_DESCRIBE_CLASS(CanvasArray, (), (name, Type, Canavs), (), ())
  };

  // The way in: how the request is taken is the caller's choice. Before the loading screen has gone, all only queue.
  static void ShowPopupByState(PopupPtr popup, SHOW_POPUP_STATE state);

  // The main queue.
  static void addPopup(PopupPtr popup);
  static void addNext(PopupPtr popup, bool shouldDisplay = true);
  static void AddAndShowPopup(PopupPtr popup);
  static void AddAndShowNextPopup(PopupPtr popup);
  static bool showPopups(PopupPtr popup = nullptr);
  static void CheckForPopups();
  static void addGlobalPopup(PopupPtr popup);
  static void AddPopupAfterPopupName(PopupPtr popup, const std::string& name);

  // Those that come up over whatever is there.
  static void OpenPopup(PopupPtr popup);
  static void ForceOpenPopup(PopupPtr popup);
  static void OpenSystemPopup(PopupPtr popup);
  static bool showChildPopup(PopupPtr popup = nullptr);

  static void CloseCurrentlyOpenedPopup();
  static void CloseChildPopups();
  static void RemoveExistingPopup(const PopupPtr& popup);  // from the displayed ones
  static void RemoveFromQueues(const std::string& name);
  static void RemoveFromQueues(const PopupPtr& popup);  // this one request, while it waits
  static void RemoveAllSlotsPopup();
  static void RemoveSalePopups();
  static void removeAllPopupAndCloseCurrent();

  static Requests& PopupQueue();
  static bool AnyPopupsLeft();
  static int CheckForPopupsCount();         // those that wait in the main queue
  static int CheckForExitingPopupsCount();  // those that are up
  static std::string GetNextPopupName();
  static Requests GetAllPopupsByName(const std::string& name);
  static bool IsPopupDisplaying(const std::string& name);
  static int CheckForPopupInQueueCountByName(const std::string& name);
  static int CheckForPopupCountByName(const std::string& name);
  static int CheckForPopupCountByAssetBundleType(AssetBundleControllerType type);
  static std::shared_ptr<Bundles::BundleAssetTracker> GetBundleAssetTracker();

  static Ref<Object> GetCanvas(PopupType type);
  static int GetCanvasChildCountByCanvasType(PopupType type);
  static Ref<Object> GetSpawnedObj(const std::string& name);  // by its template's name
  static void ClearSpawnObj(const Ref<Object>& object);

  static inline Event<> ErrorLoadingPopup;  // a request had no template
  static inline Event<> OnPopupAdded;       // to the main queue
  static inline Event<PopupBase&> OnPopupDataCreated;
  static inline Event<> OnPopupSlotsEnd;          // the main queue has nothing new to show
  static inline PopupPtr currentShownPopup;       // of the main queue
  static inline PopupPtr currentShownChildPopup;  // the last one, also when it is gone
  static inline Ref<Object> popupGO;              // the last one of all
  Event<const Ref<Object>&, const std::string&> OnPopupSpawned;
  Event<> OnPopupDestroyed;

 protected:
  void OnCreated() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  enum class Kind { Opened, Forced, System };
  struct Spawned {
    Ref<Object> object;
    std::string name;
  };

  void EnablePopupManager();
  void OnMovedScene(const std::string& scene);

  // The queues.
  static void AddFirst(PopupPtr popup);
  void Display();
  void OnPopupEnded(const PopupPtr& popup);
  void DisplayOpenPopup(const PopupPtr& popup, Kind kind);
  bool MayShowNextOpenPopup() const;
  void ShowNextOpenPopup(Kind kind);
  void ShowNextChildPopup();
  void WhenEnded(PopupBase& popup, Action<> action);
  void HandlePendingEnvelopes(bool shouldRemove) const;

  // From the request to the live pop-up; none when it did not come up, or has ended already.
  Ref<PopupBase> InitPopup(const PopupPtr& popup);
  Ref<PopupBase> setPopupScript(const PopupPtr& popup);
  void Prepare(const PopupPtr& popup, PopupBase& script);
  Ref<Object> FindParent(const Popup& popup, const PopupBase& script) const;
  void Notify(const Popup& popup, PopupBase& script);
  void ClearCanvas(PopupType type) const;
  void ClearAllCanvases() const;

  std::vector<CanvasArray> canvasArray;
  Ref<Object> BlackBgPrefab;
  std::shared_ptr<Bundles::BundleAssetTracker> _bundlePopupRecognizer;
  std::vector<Spawned> spawnedGameObjects;
  Requests _popupQueue, _childPopups, _openPopupsQueue, _displayingPopups;
  bool _lobbyInitFinished = false;   // until then the main queue only fills
  int _showingOpenedPopup = 0;       // opened and system pop-ups that are up: they hold the main queue
  bool _isDisplayPostponed = false;  // its turn came meanwhile
  bool _isDisplaying = false;        // one of the main queue is just coming up
  bool _isShowingChildPopup = false;
  BOOST_DESCRIBE_CLASS(PopupManager, (Component), (), (), (canvasArray, BlackBgPrefab))
};
