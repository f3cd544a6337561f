// Prizes as the server gives them, whatever they were won with.
#pragma once

#include "records/prizes/PrizeTypes.h"
#include "records/store/StoreRecords.h"

namespace BoosterUtils {
struct AlbumBooster;
struct MiniGameBooster;
}  // namespace BoosterUtils

namespace objectLogic {

struct LuckyClawPrizes;

// A prize on a wedge of a wheel.
struct WheelData {
  int index = 0;
  bool isJackpot = false, openOnRecieve = false;
  std::int64_t voraCoinsFromBase = 0;
  int coinsIconID = 0;
  BOOST_DESCRIBE_CLASS(WheelData, (), (index, isJackpot, openOnRecieve, voraCoinsFromBase, coinsIconID), (), ())
};

// giftType says which members count.
struct AvailablePrizesData : convertableObjects {
  int id = 0;
  WildGenieType genieType = WildGenieType::None;
  AvailablePrizes giftType{};
  int giftTypeUi = 0;  // from 1 on, an icon among those that the server brings goes before the kind's own
  std::string title;
  int envelopeId = 0, envelopeTypeId = 0;
  int amountOfItems = 0;  // below 2 counts as 1
  int multiXPHours = 0, amountOfMapParts = 0, envelopePackage = 0;
  std::string description, iconUrl, iconUrlMobile;
  Shared<Voucher> voucher;
  std::optional<std::int64_t> voraCoinsMulti;
  std::string clientInfo;  // an amount or more, made ready by the server
  std::int64_t voraCoins = 0;
  std::int64_t totalVoraCoins = 0;              // the balance afterwards
  std::string voraCoinsStr, voraCoinsStrShort;  // the coins as text
  std::string totalWinStr;
  std::int64_t voraCoinsQuintillion = 0;  // above 0: too many coins for a number, so the texts are shown
  std::optional<int> visualVariation;     // above 0: another icon of the same kind
  Shared<WheelData> wheelData;
  int clientWheelId = 0;
  std::optional<int> clawId, packageId;
  int scratchCardId = 0;
  bool isAutomaticRead = false;                            // credited without a message in the inbox
  int fromStampsAmountForUI = 0, toStampsAmountForUI = 0;  // what an envelope may hold
  std::vector<Shared<LuckyClawPrizes>> randomPrizes;       // what a claw may bring
  int amountOfGameKeys = 0;
  bool isWanted = false;  // an envelope of wanted stamps
  int boosterDuration = 0;
  Shared<BoosterUtils::AlbumBooster> albumBoosterData;
  Shared<BoosterUtils::MiniGameBooster> miniGameBoosterData;
  BOOST_DESCRIBE_CLASS(AvailablePrizesData, (convertableObjects),
                       (id, genieType, giftType, giftTypeUi, title, envelopeId, envelopeTypeId, amountOfItems,
                        multiXPHours, amountOfMapParts, envelopePackage, description, iconUrl, iconUrlMobile, voucher,
                        voraCoinsMulti, clientInfo, voraCoins, totalVoraCoins, voraCoinsStr, voraCoinsStrShort,
                        totalWinStr, voraCoinsQuintillion, visualVariation, wheelData, clientWheelId, clawId, packageId,
                        scratchCardId, isAutomaticRead, fromStampsAmountForUI, toStampsAmountForUI, randomPrizes,
                        amountOfGameKeys, isWanted, boosterDuration, albumBoosterData, miniGameBoosterData),
                       (), ())
};

}  // namespace objectLogic
