// Watches the balance from the top bar, and asks the server for a pop-up when it nears an edge of the player's club.
#pragma once

#include <bitset>

#include "engine/widgets/Widgets.h"
#include "features/clubs/ClubState.h"
#include "selling/sales/SaleNames.h"

namespace engine {
class Text;
}
namespace objectLogic {
struct SocketAPIerror;
}

class ClubsNotificationController : public Component {
 public:
  using Rows = std::vector<PqnClubs::UserClubs>;

  // Of several that fit, the last counts.
  static const PqnClubs::UserClubs* FindClubById(const Rows& clubs, int id);
  static const PqnClubs::UserClubs* FindClubByVoraCoins(const Rows& clubs,
                                                        std::int64_t balance);  // else the first club
  static const PqnClubs::UserClubNotification* GetClubNotification(const PqnClubs::UserClubs& club, std::int64_t before,
                                                                   std::int64_t now);
  bool ValidForAboutTo(const std::string& type, int clubId);  // true once

  static void CreateClubsModificationPopup(const SalePtr& sale);
  static void ShowSalePopupOnStart();
  void ActiveDeActiveTopBtns(bool areShown) { _saleButtons->SetActive(areShown); }
  static void ResetPrefsAndCache();

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnStart() override;
  void OnDisabled() override;

 private:
  void VoraCoinsValueChanged(std::int64_t before, std::int64_t now);
  bool checkForSpinCount() const;  // true: not now
  std::string PopupKeyFor(const Rows& clubs, std::int64_t before, std::int64_t now);
  void GetClubNotficationPopup(std::shared_ptr<convertableObjects> response,
                               std::shared_ptr<objectLogic::SocketAPIerror> error);

  int CHECK_COINS_CHANGE_COUNT = 10;
  std::bitset<5> showedAbout;    // by the club whose lower edge was near
  std::bitset<5> _showedBefore;  // the question that is under way
  Ref<Object> _saleButtons;
  BOOST_DESCRIBE_CLASS(ClubsNotificationController, (Component), (), (), (_saleButtons))
};

// The banner of a club's sale, which takes turns with the top bar's sale buttons.
class ClubSaleHeader : public Component {
 public:
  void BindData(const Ref<ClubsNotificationController>& controller, std::int64_t milliseconds, int saleClub,
                bool repeats);
  int GetSaleClub() const { return _saleClub; }

 protected:
  void OnStart() override;

 private:
  void Show();
  void GiveWay();

  Ref<Text> _timerText;
  Ref<Button> _button;
  float fadeSwapTime = 35;
  Ref<ClubsNotificationController> _controller;
  int _saleClub = 0;
  bool _repeats = false;
  BOOST_DESCRIBE_CLASS(ClubSaleHeader, (Component), (), (), (_timerText, _button, fadeSwapTime))
};
