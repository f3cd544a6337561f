// What the game and the server tell each other about one purchase.
#pragma once

#include "core/deviceType.h"
#include "records/convertableObjects.h"

namespace Vora::Clubs {
struct ClubInfo;
}

namespace objectLogic {

struct AvailablePrizesData;
struct LevelInfo;
struct MystBoxItem;
struct promo;
struct ScratchCardCrossSale;
struct VoraPower;
struct WOF;
struct WOP;

enum class PaymentStatus { succeded = 0, failed = 1 };

// What the pop-up of a purchase is told.
enum class PURCHASE_STATE {
  SUCCESS = 0,
  VALIDATE_ERROR,
  GENERAL_ERROR,
  RESTORE,
  STARS_WHEEL,
  RICHES_WHEEL,
  MYST_BOX,
  SCRATCH_CARD,
  SCRATCH_CARD_CROSS_SALE,
  BLOCKED,
  PIGGY,
  DAILY_FORTUNE_WHEEL,
  VORA_PASS,
  SWAP_CHALLENGES,
  PENDING,
  STOREPRIZE,
  TEAMS_PURCHASED_UPGRADES,
  ENDLESS_SALE,
  NEW_SCRATCH_CARD,
  NEW_SCRATCH_CARD_UPGRADE,
  STORE_SCRATCH_BONUS,
  CONNECTION_ERROR
};

enum class PRODUCTS_TYPE {
  WOF = 0,
  MysBox,
  ScratchCard,
  PiggyDeal,
  ScratchCardCrossSale,
  DeilyFortuneWheelPreumium,
  voraPass,
  swapChalleges,
  ScratchCardRedesign
};

// What the summary of a purchase may list.
enum class Rewards {
  NONE = 0,
  Coins,
  EnvelopePackage,
  ScratchCard,
  WheelOfPayment,
  VoraPower,
  VipPoints,
  SingleEnvelope,
  CannonBalls,
  SpinOfFortuneWheel,
  MiniGamesKey,
  QuestPoints,
  Juice,
  Cookies,
  Voucher,
  FreeSpin,
  Piggy,
  Collectable,
  SwapToken,
  GenieStamp,
  SecondaryBar,
  MainBar,
  LuckyClaw,
  MultiXP
};

// Carries the item of a pre-check, or the report of a failure.
struct StoreObjectData : convertableObjects {
  Json store_object;
  BOOST_DESCRIBE_CLASS(StoreObjectData, (convertableObjects), (store_object), (), ())
};

// The purchase that is under way, as it is reported should it fail.
struct UserFailedPurchase : convertableObjects {
  std::string type;
  Decimal price;
  std::string currency;
  std::int64_t voraCoins = 0;
  std::string voraCoinsStr;
  BOOST_DESCRIBE_CLASS(UserFailedPurchase, (convertableObjects), (type, price, currency, voraCoins, voraCoinsStr), (),
                       ())
};

// The answer to the pre-check.
struct PaymentResponds : convertableObjects {
  std::string uniqID;  // the server's id of the purchase
  BOOST_DESCRIBE_CLASS(PaymentResponds, (convertableObjects), (uniqID), (), ())
};

struct PaymentCloseReceipt : convertableObjects {
  explicit PaymentCloseReceipt(std::string receipt = {}) : receipt(std::move(receipt)) {}
  PaymentCloseReceipt(std::string uniqID, std::string receipt);

  std::string uniqID;
  std::string receipt;  // never in a log
  ::deviceType deviceType = ::deviceType::IOS;
  BOOST_DESCRIBE_CLASS(PaymentCloseReceipt, (convertableObjects), (uniqID, receipt, deviceType), (), ())
};

struct AppleRes {
  int status = 0;
  std::string message;
  BOOST_DESCRIBE_CLASS(AppleRes, (), (status, message), (), ())
};

// The answer to a receipt.
struct BuyIAPCompleteResponse : convertableObjects {
  bool HasSucceeded() const { return status == "succeded"; }

  std::string af_CONTENT_ID, af_CONTENT_TYPE;
  int minimumStampsAmount = 0, bestStampType = 0, minimumBestStampTypeAmount = 0;  // what envelopes hold for sure
  std::string productId;
  double price = 0;
  std::optional<double> USDPrice;
  std::string currency, type, status;
  std::int64_t voracoins = 0;  // the balance afterwards
  std::int64_t buycoins = 0;
  std::string voraCoinsStr;  // a balance that has outgrown the number
  std::int64_t voraCoinsQuintillion = 0;
  std::string totalWinStr;
  std::optional<int> punches;
  std::int64_t freeAmount = 0;  // what the punch card holds
  int promoDiscount = 0;
  bool isNewScratchCard = false, isUpgradeScratchCard = false;
  Shared<VoraPower> voraPower;
  Shared<AppleRes> appleRes;
  std::string uniqID, transactionID;
  std::string vouchersID;  // the one that it used up
  int scratchCard = 0;     // all that the player holds now
  Shared<WOF> wheelOfFortune;
  Shared<WOP> wheelOfPayment;
  Shared<LevelInfo> levelInfo;
  Shared<Vora::Clubs::ClubInfo> club;
  Shared<MystBoxItem> mystBox;
  std::vector<Shared<ScratchCardCrossSale>> scratchCardCrossSale;
  int envelopeID = 0, envelopeType = 0, envelopePackageId = 0;
  std::vector<Shared<AvailablePrizesData>> availablePrizesData;
  std::int64_t deltaVIPPoints = 0, totalVIPPoints = 0;
  BOOST_DESCRIBE_CLASS(BuyIAPCompleteResponse, (convertableObjects),
                       (af_CONTENT_ID, af_CONTENT_TYPE, minimumStampsAmount, bestStampType, minimumBestStampTypeAmount,
                        productId, price, USDPrice, currency, type, status, voracoins, buycoins, voraCoinsStr,
                        voraCoinsQuintillion, totalWinStr, punches, freeAmount, promoDiscount, isNewScratchCard,
                        isUpgradeScratchCard, voraPower, appleRes, uniqID, transactionID, vouchersID, scratchCard,
                        wheelOfFortune, wheelOfPayment, levelInfo, club, mystBox, scratchCardCrossSale, envelopeID,
                        envelopeType, envelopePackageId, availablePrizesData, deltaVIPPoints, totalVIPPoints),
                       (), ())
};

struct LuckyClawPrizes {
  int toValue = 0, prizeId = 0;
  BOOST_DESCRIBE_CLASS(LuckyClawPrizes, (), (toValue, prizeId), (), ())
};

// ---- Known to the server, and not used by the game

struct PromoPopupRequest : convertableObjects {
  Shared<promo> promoData;
  std::string location;
  BOOST_DESCRIBE_CLASS(PromoPopupRequest, (convertableObjects), (promoData, location), (), ())
};
struct IAPRecipt : convertableObjects {
  std::string Store, TransactionID, Payload;
  BOOST_DESCRIBE_CLASS(IAPRecipt, (convertableObjects), (Store, TransactionID, Payload), (), ())
};

}  // namespace objectLogic

using objectLogic::PaymentStatus;
using objectLogic::PRODUCTS_TYPE;
using objectLogic::PURCHASE_STATE;
using objectLogic::Rewards;
