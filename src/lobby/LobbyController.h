// The lobby: asks for the catalogue of machines each time the player comes in, builds the grid from the first one, and
// refreshes its tiles with the later ones.
#pragma once

#include "engine/motion/Routine.h"
#include "slots/tiles/LobbyStage.h"

class DynamicLobbyIcon;
class HotSlotsGallery;
namespace Lobby::Base {
class DynamicButtonManager;
}
namespace objectLogic {
class convertableObjects;
struct DynamicLobbyIcon;
struct ManagerSlots;
struct NetworkError;
}  // namespace objectLogic

namespace UIlogic {

class LobbyController : public LobbyStage {
 public:
  static inline Ref<LobbyController> Instance;

  void GetSlotsData() override;
  void ConnectedToLobby() const;  // the loading screen has gone
  static void LoginByFacebook();
  static void CheckFacebookLogin();
  static void SetupLeaderBoard();  // asks when the champions' day ends

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine Enter();
  void userReLogin();

  void OnCatalogue(std::shared_ptr<objectLogic::convertableObjects> answer,
                   std::shared_ptr<objectLogic::NetworkError> error);
  void OnCatalogueFailed();
  void AskAgain(int failures);
  void Apply(const std::shared_ptr<objectLogic::ManagerSlots>& catalogue);

  void LoadSlots();
  void BuildGrid();
  void CreateHotSlotsGallery();
  void PlaceHighRollersLoungeIcon();
  void PlaceDynamicIcons(std::vector<Shared<objectLogic::DynamicLobbyIcon>>& waiting);
  Ref<::DynamicLobbyIcon> GetDynamicLobbyIcon() const;
  void PlaceTile(const Entry& entry) const;
  void PlaceComingSoonTile() const;

  Ref<Lobby::Base::DynamicButtonManager> dynamicButtonManager;
  Ref<::HotSlotsGallery> HotSlotsGallery;  // its template

  Ref<::HotSlotsGallery> _hotSlotsGallery;
  bool _isFirstInitialized = true;  // the first entry after a login
  bool _isHighRollersLoungeIconExist = false;
  int _lobbyItemsCounter = 0;  // in the grid, and no tiles
  int _slotsLobbyErrorCount = 0;
  std::optional<double> _askedSince;  // for the first catalogue
  Routine _entry;
  Job _retry;

  BOOST_DESCRIBE_CLASS(LobbyController, (LobbyStage), (), (), (dynamicButtonManager, HotSlotsGallery))
};

}  // namespace UIlogic

using UIlogic::LobbyController;
