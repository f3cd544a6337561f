// What travels for the mystery box, the reward and video pop-ups, the rapid sale and the news feed's bonus.
#pragma once

#include "records/design/PopupDesign.h"
#include "records/prizes/PrizeRecords.h"
#include "records/sales/PopupMonitor.h"
#include "records/sales/PopupObject.h"

// The order is part of the data: prizeIndex carries these values as numbers, from WOF at 0 to
// VORAPOWERANDWHEEL at 5. A new prize belongs at the end, since one put in between would shift the
// meaning of those after it.
enum class MYSTBOX_PRIZES { WOF = 0, COINS, SCRATCHCARD, COINSANDSCRATCH, PIGGY, VORAPOWERANDWHEEL };

namespace objectLogic {

// Declared only, because this header holds them through Shared pointers; code that reads their
// fields has to include the full types.
struct VoraPower;
struct WOF;

struct MystBox {
  int counter = 0, counterUnity = 0, pckIndex = 0, scratchMultiplier = 0;
  bool enabled = false;
  // A new field has to be added to this list as well, because Boost.Describe reports only the
  // members named here. The last two lists are for protected and private members.
  BOOST_DESCRIBE_CLASS(MystBox, (), (counter, counterUnity, pckIndex, scratchMultiplier, enabled), (), ())
};

struct OpenMysteriousBoxData : convertableObjects {
  int id = 0;
  BOOST_DESCRIBE_CLASS(OpenMysteriousBoxData, (convertableObjects), (id), (), ())
};

struct MystBoxResponse : convertableObjects {
  std::string prizeName;
  // Kept as a plain int, so it can hold a number outside 0 to 5; check the range before casting to
  // the enum. The default of 0 is also WOF, so an answer without this key reads as that prize.
  int prizeIndex = 0;  // one of MYSTBOX_PRIZES
  int numberOfCards = 0;
  bool resetPiggy = false;
  int WOFtype = 0;
  // The money rule in OfferRecords.cpp takes coinsPrize as the win, so a change to its meaning
  // changes what is counted.
  std::int64_t coinsPrize = 0, winAmount = 0;
  // This and wofObject start out empty, so test each before reading through it.
  Shared<VoraPower> updateVoraPower;
  Shared<WOF> wofObject;
  BOOST_DESCRIBE_CLASS(MystBoxResponse, (convertableObjects),
                       (prizeName, prizeIndex, numberOfCards, resetPiggy, WOFtype, coinsPrize, winAmount,
                        updateVoraPower, wofObject),
                       (), ())
};

struct DynamicVideoPopupFeatureDesign {
  bool IsActive = false;
  int WatchCount = 0;  // of one address
  std::string VideoUrl;
  float CloseButtonAppearTime = 0, ActionButtonAppearTime = 0;  // seconds of playing
  std::string ActionButtonText;
  // Empty unless an action was set; a button text alone does not imply one.
  Shared<GeneralActionClickData> DynamicActionData;
  BOOST_DESCRIBE_CLASS(DynamicVideoPopupFeatureDesign, (),
                       (IsActive, WatchCount, VideoUrl, CloseButtonAppearTime, ActionButtonAppearTime, ActionButtonText,
                        DynamicActionData),
                       (), ())
};

}  // namespace objectLogic

namespace Features::RapidSale {

struct RapidSalePopupData {
  std::string rapidSaleBgimg, rapidSaleMinBgimg;
  std::string rapidSaleImageText;  // a picture in place of the percentage
  int percentAmount = 0;
  // Both are points in time, so the length of the sale is their difference: from 10:00 to 10:45
  // makes 45 minutes.
  DateTime startTime, durationTimeToClose;  // the second is its end
  Shared<objectLogic::CoinsMultiPopupTimer> onTimeSale;
  BOOST_DESCRIBE_CLASS(RapidSalePopupData, (),
                       (rapidSaleBgimg, rapidSaleMinBgimg, rapidSaleImageText, percentAmount, startTime,
                        durationTimeToClose, onTimeSale),
                       (), ())
};

}  // namespace Features::RapidSale

namespace Features::RewardPopup {

struct ImageData {
  std::string spriteName, src;
  // The spelling setLocalPositon is also the name given to Boost.Describe, and records are read
  // from JSON by those names; correcting it here alone would miss the server's key.
  bool setScaleFactor = false, setWidthHeight = false, setLocalPositon = false;
  // Whole numbers only, so a scale of 1.5 cannot be held, while left and top below keep fractions.
  int scaleFactor = 0, width = 0, height = 0, rotation = 0;
  double left = 0, top = 0;
  BOOST_DESCRIBE_CLASS(ImageData, (),
                       (spriteName, src, setScaleFactor, setWidthHeight, setLocalPositon, scaleFactor, width, height,
                        rotation, left, top),
                       (), ())
};

struct Description {
  std::string text, style;
  // False by default, so a description that comes with text alone stays marked as not visible.
  bool visible = false;
  BOOST_DESCRIBE_CLASS(Description, (), (text, style, visible), (), ())
};

// Each of the three parts may be absent on its own, and its pointer is then empty.
struct PopupDesign {
  bool isUsingPrefabs = false;
  Shared<ImageData> image;
  Shared<Description> description;
  Shared<objectLogic::ButtonClose> buttonClose;
  BOOST_DESCRIBE_CLASS(PopupDesign, (), (isUsingPrefabs, image, description, buttonClose), (), ())
};

struct RewardPopupObject : objectLogic::PopupObject {
  // The base receives its kind at construction, so even an object with no data read into it is
  // known as a rewardPopup. The string type below is separate from that kind.
  RewardPopupObject() : PopupObject(objectLogic::PopupType::rewardPopup) {}
  std::string type, popupClientTitle;
  float voraCoins = 0;
  Shared<objectLogic::Monitor> monitor;
  bool enable = false, blockCoinsMultiple = false;
  std::string groupType, popupKey;
  // The ids of the prizes, while the full prize records stand in the two lists further down.
  // Nothing in this record keeps ids and records in step, so code that changes one has to see to
  // the other.
  std::vector<int> automaticAvailablePrizesIds, inboxAvailablePrizesIds;
  // The leading underscores belong to the described names and so to the JSON keys.
  int _hoursToValidateAgain = 0, _hourUTCToRestart = 0;
  Shared<PopupDesign> popupDesign;
  std::vector<Shared<objectLogic::AvailablePrizesData>> automaticAvailablePrizes, inboxAvailablePrizes;
  BOOST_DESCRIBE_CLASS(RewardPopupObject, (objectLogic::PopupObject),
                       (type, popupClientTitle, voraCoins, monitor, enable, blockCoinsMultiple, groupType, popupKey,
                        automaticAvailablePrizesIds, inboxAvailablePrizesIds, _hoursToValidateAgain, _hourUTCToRestart,
                        popupDesign, automaticAvailablePrizes, inboxAvailablePrizes),
                       (), ())
};

struct RewardRequest : convertableObjects {
  std::string popupKey;
  BOOST_DESCRIBE_CLASS(RewardRequest, (convertableObjects), (popupKey), (), ())
};

struct RewardResponse : convertableObjects {
  // An answer that lacks this key reads as a failure.
  bool isSuccess = false;
  // Held as raw JSON, so its shape is not checked when this record is read; whoever unpacks it has
  // to deal with missing keys.
  Json messageRewards;  // as the inbox will have them
  BOOST_DESCRIBE_CLASS(RewardResponse, (convertableObjects), (isSuccess, messageRewards), (), ())
};

}  // namespace Features::RewardPopup

namespace Features::NewsFeed {

struct SalesFeedBonusResponse : convertableObjects {
  std::int64_t timeLeft = 0, reward = 0;
  DateTime dateToCollectNextTime;
  bool isAvailable = false;
  std::vector<Shared<objectLogic::AvailablePrizesData>> availablePrizes;  // beside the coins
  BOOST_DESCRIBE_CLASS(SalesFeedBonusResponse, (convertableObjects),
                       (timeLeft, reward, dateToCollectNextTime, isAvailable, availablePrizes), (), ())
};

struct SalesFeedCollectBonusResponse : convertableObjects {
  std::int64_t voraCoins = 0, totalWin = 0;
  // Text forms of the two numbers above. The money rule reads voraCoinsStr beside voraCoins, but
  // not totalWinStr.
  std::string voraCoinsStr, totalWinStr;  // the first is the balance
  DateTime dateToCollectNextTime;
  bool isSucceeded = false;
  BOOST_DESCRIBE_CLASS(SalesFeedCollectBonusResponse, (convertableObjects),
                       (voraCoins, totalWin, voraCoinsStr, totalWinStr, dateToCollectNextTime, isSucceeded), (), ())
};

}  // namespace Features::NewsFeed
