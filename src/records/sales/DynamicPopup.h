// What may pop up for this player, and when: the lists that come with each login.
#pragma once

#include "records/convertableObjects.h"
#include "records/player/BoosterRecords.h"

namespace PqnClubs {
struct ManagerClubsDataForClient;
}

namespace objectLogic {

struct IAP;
struct PopupObject;
struct Voucher;

struct DynamicPopup : convertableObjects {
  using Popups = std::vector<Shared<PopupObject>>;

  std::vector<Shared<IAP>> IAPpriceListArray;
  Shared<PopupObject> salePopup;  // the hot sale of the top bar
  Popups AllPopup, regularSale, rewardsPopups, excitmentPopups, slotsSalePopups, storeSales, hourlyBonus, lastPopup,
      almostOutOfCoins, envelopeExcitementPopup, backToLobby, loungeSales, salesFeed, rapidSales;
  // Such a sale comes every so many times; -1: every time.
  int changeOfShowExcitmentSale = 0, changeOfShowBackToLobby = 0, changeOfShowEnvelopeExcitmentSale = 0;
  int maxShowAlmostOfOutCoins = 0;
  Shared<ManagerBooster> managerBoosters;
  Shared<ManagerCollectCoins> managerCollectCoins;
  Shared<PqnClubs::ManagerClubsDataForClient> managerClubsDataForClient;

  static void AddVoucherToUser(const Shared<Voucher>& voucher);
  static inline Event<> OnVoucherAdded;  // open sales look at their prices again

  BOOST_DESCRIBE_CLASS(DynamicPopup, (convertableObjects),
                       (IAPpriceListArray, salePopup, AllPopup, regularSale, rewardsPopups, excitmentPopups,
                        slotsSalePopups, storeSales, hourlyBonus, lastPopup, almostOutOfCoins, envelopeExcitementPopup,
                        backToLobby, loungeSales, salesFeed, rapidSales, changeOfShowExcitmentSale,
                        changeOfShowBackToLobby, changeOfShowEnvelopeExcitmentSale, maxShowAlmostOfOutCoins,
                        managerBoosters, managerCollectCoins, managerClubsDataForClient),
                       (), ())
};

}  // namespace objectLogic
