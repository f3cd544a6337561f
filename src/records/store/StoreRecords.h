// What the player holds from the store and its promotions: vouchers, the loyalty card, the timed bonus.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

BOOST_DEFINE_ENUM_CLASS(VOUCHER_TYPE, DISCOUNT, SALE, STORE, MULTIPLE, UNITY_DISCOUNT)

struct Voucher {
  std::string action, id;
  std::int64_t duration = 0;
  VOUCHER_TYPE type = VOUCHER_TYPE::DISCOUNT;
  float discountRate = 0;
  int unityDiscount = 0;
  float multipleRate = 0;  // 1.25 brings a quarter more coins
  DateTime endDate;
  int percentMoreUI = 0;  // the figure to show
  std::vector<std::string> popupKeys;
  virtual ~Voucher() = default;  // the class tells what it was given for
  BOOST_DESCRIBE_CLASS(Voucher, (),
                       (action, id, duration, type, discountRate, unityDiscount, multipleRate, endDate, percentMoreUI,
                        popupKeys),
                       (), ())
};
struct StoreVoucher : Voucher {
  BOOST_DESCRIBE_CLASS(StoreVoucher, (Voucher), (), (), ())
};
struct SaleVoucher : Voucher {
  BOOST_DESCRIBE_CLASS(SaleVoucher, (Voucher), (), (), ())
};

// The loyalty card, punched by each purchase.
struct PunchCardData {
  int version = 0;  // from 2 on the next two count
  int counter = 0;
  std::int64_t totalAmount = 0;  // the free reward
  int resetCounter = 0;          // punches wanted
  int resetTime = 0;
  std::string voraCoinsStr, totalWinStr;
  DateTime endDate;
  std::string resetDate;
  BOOST_DESCRIBE_CLASS(PunchCardData, (),
                       (version, counter, totalAmount, resetCounter, resetTime, voraCoinsStr, totalWinStr, endDate,
                        resetDate),
                       (), ())
};

// Multiplies the next scratch card.
struct ScratchCardCrossSale {
  int multiple = 0;
  BOOST_DESCRIBE_CLASS(ScratchCardCrossSale, (), (multiple), (), ())
};

// The store's timed bonus.
struct StoreBonusResponse : convertableObjects {
  int count = 0;  // lit marks
  DateTime collectAfter;
  std::int64_t totalWin = 0;  // 0: there is no bonus
  std::string voraCoinsStr, totalWinStr;
  std::int64_t timeLeftInterval = 0;  // milliseconds
  std::int64_t totalVoraCoins = 0;
  std::chrono::milliseconds TimeLeftInterval() const { return std::chrono::milliseconds(timeLeftInterval); }
  BOOST_DESCRIBE_CLASS(StoreBonusResponse, (convertableObjects),
                       (count, collectAfter, totalWin, voraCoinsStr, totalWinStr, timeLeftInterval, totalVoraCoins), (),
                       ())
};

}  // namespace objectLogic
