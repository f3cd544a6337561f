// The daily wheel and the spin of fortune. A list of prizes is a ring, and each of its entries a wedge.
#pragma once

#include "records/convertableObjects.h"
#include "records/player/LevelRecords.h"  // Title, Picture, Price

namespace Vora::FeatureStore {
struct StoreObject;
}

namespace objectLogic {

struct AvailablePrizesData;
struct ClientData;
struct DailyUI;
struct Message;

// ---- The daily wheel

struct DailyWheelOfFortune : convertableObjects {
  int day = 0;  // of the streak, from 0
  bool isDailyWheelCollected = false, isPremiumWheelCollected = false, isPremiumWheelPurchased = false;
  std::string endDate;
  bool HasPremiumSpin() const { return isPremiumWheelPurchased && !isPremiumWheelCollected; }
  BOOST_DESCRIBE_CLASS(DailyWheelOfFortune, (convertableObjects),
                       (day, isDailyWheelCollected, isPremiumWheelCollected, isPremiumWheelPurchased, endDate), (), ())
};

struct DailyWheelOfFortuneResponse : convertableObjects {
  std::int64_t endTime = 0, jackpotAmount = 0;
  Shared<DailyWheelOfFortune> dailyWheelOfFortune;
  std::vector<std::vector<Shared<AvailablePrizesData>>> wheels;
  Shared<DailyUI> dailyUI;
  float dayMultiplier = 0;  // the free wheel's coins include it
  std::vector<float> allDaysMultipliers;
  std::vector<int> allDaysJackpotsAmounts;
  BOOST_DESCRIBE_CLASS(DailyWheelOfFortuneResponse, (convertableObjects),
                       (endTime, jackpotAmount, dailyWheelOfFortune, wheels, dailyUI, dayMultiplier, allDaysMultipliers,
                        allDaysJackpotsAmounts),
                       (), ())
};

struct DailyFortuneWheelSummaryData : convertableObjects {
  std::vector<Shared<AvailablePrizesData>> prizesData;  // one for each ring
  std::int64_t totalWin = 0, currentVoracoins = 0, voraCoinsFromVIP = 0, voraCoinsFromClub = 0;
  float dayMultiplier = 0;
  bool isPremiumSpin = false;  // set by the wheel
  BOOST_DESCRIBE_CLASS(DailyFortuneWheelSummaryData, (convertableObjects),
                       (prizesData, totalWin, currentVoracoins, voraCoinsFromVIP, voraCoinsFromClub, dayMultiplier,
                        isPremiumSpin),
                       (), ())
};

// ---- The spin of fortune

struct UserWheelData {
  std::string wheelOfFortuneId;
  int spinsAvailable = 0;
  BOOST_DESCRIBE_CLASS(UserWheelData, (), (wheelOfFortuneId, spinsAvailable), (), ())
};

struct WheelOfFortuneData {
  std::string wheelOfFortuneId;
  Shared<ClientData> clientData;
  int clientWheelId = 0;  // 2 has three rings
  int spinsAvailable = 0;
  std::int64_t jackpotAmount = 0;
  BOOST_DESCRIBE_CLASS(WheelOfFortuneData, (),
                       (wheelOfFortuneId, clientData, clientWheelId, spinsAvailable, jackpotAmount), (), ())
};

struct InternalWheelData {
  std::vector<Shared<AvailablePrizesData>> availablePrizesData;
  BOOST_DESCRIBE_CLASS(InternalWheelData, (), (availablePrizesData), (), ())
};

struct WheelOfFortuneResponse : convertableObjects {
  Shared<WheelOfFortuneData> wheelOfFortune;
  std::vector<InternalWheelData> wheelsPrizes;
  BOOST_DESCRIBE_CLASS(WheelOfFortuneResponse, (convertableObjects), (wheelOfFortune, wheelsPrizes), (), ())
};

struct AllWheelsOfFortuneResponse : convertableObjects {
  std::vector<Shared<UserWheelData>> wheelsOfFortune;
  int totalSpinsAvailable = 0;
  Shared<WheelOfFortuneResponse> nextWheelOfFortune;
  Shared<Vora::FeatureStore::StoreObject> nextWheelPaymentData;  // the next spin has to be bought
  std::vector<Shared<Message>> prizesData;                       // of a collect, one for each ring
  BOOST_DESCRIBE_CLASS(AllWheelsOfFortuneResponse, (convertableObjects),
                       (wheelsOfFortune, totalSpinsAvailable, nextWheelOfFortune, nextWheelPaymentData, prizesData), (),
                       ())
};

struct WheelRequestExtraData : convertableObjects {
  std::string wheelOfFortuneId;
  BOOST_DESCRIBE_CLASS(WheelRequestExtraData, (convertableObjects), (wheelOfFortuneId), (), ())
};

// ---- What the older wheel costs at a level

struct WheelOfFortunePrice {
  std::string currency, currencySymbol, displayCurrency;
  std::vector<Title> title;
  std::vector<Picture> image;
  std::vector<Price> price;
  BOOST_DESCRIBE_CLASS(WheelOfFortunePrice, (), (currency, currencySymbol, displayCurrency, title, image, price), (),
                       ())
};

}  // namespace objectLogic
