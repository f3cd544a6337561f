// Where pop-ups are asked for and shown: the main queue one at a time, others at once.
#pragma once

#include <map>
#include <vector>

#include "core/VoraMonoton.h"
#include "engine/Canvas.h"
#include "ui/Popup.h"
#include "ui/PopupBase.h"

class PopupManager : public VoraMonoton<PopupManager> {
 public:
  // One canvas for each layer.
  struct CanvasArray {
    std::string name;
    PopupType Type = PopupType::DEFAULT;
    Ref<Object> Canavs;
    BOOST_DESCRIBE_CLASS(CanvasArray, (), (name, Type, Canavs), (), ())
  };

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
  static void RemoveExistingPopup(const PopupPtr& popup);
  static void RemoveFromQueues(const std::string& name);
  static void RemoveAllSlotsPopup();
  static void RemoveSalePopups();
  static void removeAllPopupAndCloseCurrent();

  static std::vector<PopupPtr>& PopupQueue();
  static bool AnyPopupsLeft();
  static int CheckForPopupsCount();
  static int CheckForExitingPopupsCount();
  static std::string GetNextPopupName();
  static std::vector<PopupPtr> GetAllPopupsByName(const std::string& name);
  static bool IsPopupDisplaying(const std::string& name);
  static int CheckForPopupInQueueCountByName(const std::string& name);
  static int CheckForPopupCountByName(const std::string& name);
  static int CheckForPopupCountByAssetBundleType(AssetBundleControllerType type);

  static Ref<Canvas> GetCanvas(PopupType type);
  static int GetCanvasChildCountByCanvasType(PopupType type);
  static Ref<Object> GetSpawnedObj(const std::string& name);
  static void ClearSpawnObj(const Ref<Object>& object);

  static inline Event<> ErrorLoadingPopup;
  static inline Event<> OnPopupAdded;
  static inline Event<PopupBase&> OnPopupDataCreated;
  static inline Event<> OnPopupSlotsEnd;  // the main queue has nothing new to show
  static inline PopupPtr currentShownPopup;
  static inline PopupPtr currentShownChildPopup;
  Event<const Ref<Object>&, const std::string&> OnPopupSpawned;
  Event<> OnPopupDestroyed;

 protected:
  void OnCreated() override;
  void OnStart() override;
  void OnDestroyed() override;

 private:
  std::vector<CanvasArray> canvasArray;
  Ref<Object> BlackBgPrefab;
  std::vector<PopupPtr> _popupQueue, _childPopups, _openPopupsQueue, _displayingPopups;
  BOOST_DESCRIBE_CLASS(PopupManager, (), (), (), (canvasArray, BlackBgPrefab))
};
