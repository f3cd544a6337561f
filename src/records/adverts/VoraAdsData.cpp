/*
 * Registers the advert records and finds the coin prize of a placement.
 */
#include "records/adverts/VoraAdsData.h"

#include "records/Money.h"
#include "records/prizes/AvailablePrizes.h"

namespace VoraAdsData {

REGISTER_RECORD(AdData::ClientData);
REGISTER_RECORD(AdData);
REGISTER_RECORD(AdsClientInfo);
REGISTER_RECORD(AdsClient);
REGISTER_RECORD(CollectAdRewardRequest);
REGISTER_RECORD(CollectAdRewardResponse);
REGISTER_MONEY(CollectAdRewardResponse, MoneyOf(it.rewardMessages));

Shared<objectLogic::AvailablePrizesData> AdData::CoinPrize() const {
  // Goes in list order and skips holes, so the first prize of type COINSMULTI is the one returned.
  for (const auto& prize : availablePrizes)
    if (prize && prize->giftType == AvailablePrizes::COINSMULTI) return prize;
  return nullptr;
}

}  // namespace VoraAdsData
