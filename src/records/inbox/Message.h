// A message of the inbox. Features hand prizes to each other in the same form.
#pragma once

#include "records/albums/StampsEnvelope.h"
#include "records/player/BalanceRecords.h"
#include "records/player/LevelRecords.h"
#include "records/prizes/PrizeRecords.h"

namespace Features::MiniGame::Data {
struct MgNewKeyData;
}

namespace objectLogic {

struct MultipleStampsEnvelope;

// What a message brings: giftType says which members count.
struct MessagePrize {
  AvailablePrizes giftType{};
  WildGenieType genieType = WildGenieType::None;
  int prizeId = 0;
  std::int64_t voraCoins = 0;
  std::int64_t totalVoraCoins = 0;  // the balance after coins
  std::int64_t newVoraCoins = 0;    // the balance after a piggy bank
  std::string voraCoinsStr;         // the balance as text
  Shared<Voucher> voucher;
  Shared<StoreVoucher> storeVoucher;
  Shared<SaleVoucher> popupVoucher;
  Shared<FreeSpins> freeSpins;
  Shared<MultiXPDataObject> multiXP;
  int hours = 0;
  int envelopeId = 0, envelopeTypeId = 0, envelopePackage = 0;
  Shared<StampsEnvelope> EnvelopeData;
  Shared<MultipleStampsEnvelope> MultipleStampsEnvelopeData;
  std::string albumEnvelopeEmitType;  // how the envelope is opened
  bool isWanted = false;
  int scratchCardId = 0;
  std::optional<int> totalScratchCardsWithMsgGift;  // when there, all that the player holds now
  int amount = 0;                                   // new scratch cards
  int amountOfGameKeys = 0;
  Shared<Features::MiniGame::Data::MgNewKeyData> addKeysResponse;
  int swapEasyDailyTaskAvailable = 0;
  int clawId = 0, packageId = 0;  // of a lucky claw
  std::optional<int> cookies, juice, amountOfItems, pointsReward;
  int clientWheelId = 0;
  Shared<WheelData> wheelData;
  int boosterDuration = 0;
  Shared<BoosterUtils::AlbumBooster> albumBoosterData;
  Shared<BoosterUtils::MiniGameBooster> miniGameBoosterData;
  BOOST_DESCRIBE_CLASS(MessagePrize, (),
                       (giftType, genieType, prizeId, voraCoins, totalVoraCoins, newVoraCoins, voraCoinsStr, voucher,
                        storeVoucher, popupVoucher, freeSpins, multiXP, hours, envelopeId, envelopeTypeId,
                        envelopePackage, EnvelopeData, MultipleStampsEnvelopeData, albumEnvelopeEmitType, isWanted,
                        scratchCardId, totalScratchCardsWithMsgGift, amount, amountOfGameKeys, addKeysResponse,
                        swapEasyDailyTaskAvailable, clawId, packageId, cookies, juice, amountOfItems, pointsReward,
                        clientWheelId, wheelData, boosterDuration, albumBoosterData, miniGameBoosterData),
                       (), ())
};

struct Message : convertableObjects, MessagePrize {
  std::string id;
  std::string couponSource;  // where it comes from; features pick theirs by it
  std::string couponSourceId;
  bool markAsValid = false, vip = false;
  std::string iconUrl, iconUrlMobile;
  std::string title, description;
  std::string mobileDesc;  // shown instead of the description
  std::string clientInfo, butonText;
  int platform = 0;
  DateTime date;
  DateTime endDate;  // none: the prize never expires
  bool read = false;
  std::string gameId;
  bool showAfterRead = false, enableReply = false, deletedByPlayer = false;
  std::string color, senderName;
  int evelopeIcon = 0;
  float duration = 0;
  int messageId = 0;
  bool isDisplayed = false;  // the player has looked at it
  BOOST_DESCRIBE_CLASS(Message, (convertableObjects, MessagePrize),
                       (id, couponSource, couponSourceId, markAsValid, vip, iconUrl, iconUrlMobile, title, description,
                        mobileDesc, clientInfo, butonText, platform, date, endDate, read, gameId, showAfterRead,
                        enableReply, deletedByPlayer, color, senderName, evelopeIcon, duration, messageId, isDisplayed),
                       (), ())
};

}  // namespace objectLogic
