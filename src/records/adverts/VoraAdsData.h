// Where the game may show adverts, when, and what they pay.
#pragma once

#include "records/inbox/Message.h"

namespace VoraAdsData {

using Prizes = std::vector<Shared<objectLogic::AvailablePrizesData>>;

// One placement.
struct AdData {
  struct ClientData {
    enum class Type { rewarded = 0, noad, interstitial };  // noad: a gift without an advert
    BOOST_DESCRIBE_NESTED_ENUM(Type, rewarded, noad, interstitial)

    Type type = Type::rewarded;
    int index = 0;                  // among those of the daily bonus
    bool openClaimPopup = true;     // else the reward is collected at once
    bool autoShowAd = true;         // else the player is asked first
    float minutesInterval = 0;      // an interstitial's pause
    int backToLobbyAdInterval = 0;  // at every n-th return
    int showFromLevel = 0, showEveryLevel = 0;
    BOOST_DESCRIBE_CLASS(ClientData, (),
                         (type, index, openClaimPopup, autoShowAd, minutesInterval, backToLobbyAdInterval,
                          showFromLevel, showEveryLevel),
                         (), ())
  };

  std::string placement;
  Prizes availablePrizes;
  std::string adUnitsID;
  std::vector<std::string> adUnitsIDArray;  // instead, for players with the switch adUnitsArray
  std::optional<DateTime> nextDate;         // from when it may be watched; none: never
  ClientData clientData;
  int adsItemId = 0;  // of the offers that it came with, which says what it pays; it travels with them

  bool IsInterstitial() const { return clientData.type == ClientData::Type::interstitial; }
  Shared<objectLogic::AvailablePrizesData> CoinPrize() const;  // none when it pays no coins
  BOOST_DESCRIBE_CLASS(AdData, (), (placement, availablePrizes, adUnitsID, adUnitsIDArray, nextDate, clientData), (),
                       ())
};

struct AdsClientInfo {
  int adsItemId = 0;
  std::vector<Shared<AdData>> placements;
  BOOST_DESCRIBE_CLASS(AdsClientInfo, (), (adsItemId, placements), (), ())
};

// The answer of "vorastore/get_ads_item", and the push "ads_item_update".
struct AdsClient : convertableObjects {
  Shared<AdsClientInfo> adsClientInfo;
  BOOST_DESCRIBE_CLASS(AdsClient, (convertableObjects), (adsClientInfo), (), ())
};

struct CollectAdRewardRequest : convertableObjects {
  int adsItemId = 0;
  std::string placement;
  int currentAdId = 0;
  std::string adUnitsID;
  BOOST_DESCRIBE_CLASS(CollectAdRewardRequest, (convertableObjects), (adsItemId, placement, currentAdId, adUnitsID), (),
                       ())
};

struct CollectAdRewardResponse : convertableObjects {
  std::vector<Shared<objectLogic::Message>> rewardMessages;
  Shared<AdsClientInfo> adsClientInfo;
  BOOST_DESCRIBE_CLASS(CollectAdRewardResponse, (convertableObjects), (rewardMessages, adsClientInfo), (), ())
};

}  // namespace VoraAdsData
