// The lobby as far as features may use it: its grid, camera and canvases, and the making of tiles. The lobby's
// controller derives from it.
#pragma once

#include "core/Names.h"
#include "engine/records/Shared.h"
#include "engine/scene/Canvas.h"
#include "engine/widgets/ScrollView.h"

class DownloadObjectManager;
class LobbyJackpotsManager;
class LobbySlotIcon;
namespace objectLogic {
struct Slot;
}

class LobbyStage : public Component {
 public:
  using Entry = Shared<objectLogic::Slot>;

  static inline Ref<LobbyStage> Instance;

  static inline Event<> OnFirstEntry;                                   // after each login, once everything is loaded
  static inline Event<> OnCatalogueArrived;                             // it is stored, and the tiles come next
  static inline Event<const Ref<Object>&> OnCreatedFirstFeatureInGrid;  // once, with the grid, before its tiles

  virtual void GetSlotsData() = 0;  // asks for the catalogue again
  bool GetLobbySlotsSetupState() const { return _slotsSetupComplete; }
  static Entry GetSlotDataById(const std::string& id);  // of the enabled ones

  // ---- Tiles elsewhere ----
  static Ref<LobbySlotIcon> GetSlotIconObject();  // the template
  // One for each entry, still to be bound.
  static std::vector<Ref<LobbySlotIcon>> CreateLoungeSlots(const std::vector<Entry>& entries,
                                                           const Ref<Object>& container,
                                                           const Action<LobbySlotIcon&, const std::string&>& goToSlot);
  static Ref<DownloadObjectManager> GetDownloadObject(const Ref<Object>& parent = {});
  static void SetAndStretchToParentSize(Object& area, const Ref<Object>& parent);

  // ---- The survivor tournament's place among the tiles. None is made while there is one ----
  Ref<Object> CreateTournamentRoyalEntrance(const Ref<Object>& prefab);
  void DestroyTournamentRoyalEntrance();

  // ---- Halls that come with packages ----
  static void OpenTournamentsHall();
  static void OpenChampionOfTheDayPopup();

  // ---- Its parts ----
  Ref<LobbyJackpotsManager> GetLobbyJackpotsManager() const;
  Ref<ScrollView> GetSlotsScrollRect() const { return SlotsScrollRect; }
  Ref<Object> GetSlotsContainer() const { return SlotsContainer; }
  void ShowTile(const LobbySlotIcon& tile);  // scrolls to it
  Ref<Camera> GetMainCamera() const { return mainCam; }
  Ref<Canvas> GetPopupCanvas() const { return popupCanvas; }
  Ref<Object> GetPopupCanvasObj() const { return popupCanvas->GetObject(); }
  void EnableDisableCam(bool state) { mainCam->GetObject().SetActive(state); }
  void EnableDisableMainCanvasRaycast(bool state) { GetInParents<Canvas>()->takesTouches = state; }

 protected:
  void OnCreated() override { Instance = this; }

  Ref<ScrollView> SlotsScrollRect;
  Ref<Object> SlotsContainer;
  Ref<Camera> mainCam;
  Ref<Canvas> popupCanvas;
  bool _slotsSetupComplete = false;

 private:
  Ref<Object> _tournamentRoyalLobbyEntranceInstance;

  BOOST_DESCRIBE_CLASS(LobbyStage, (Component), (), (SlotsScrollRect, SlotsContainer, mainCam, popupCanvas), ())
};
