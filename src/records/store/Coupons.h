// The server's boosts on purchases. It works out what they bring; the game only shows that.
#pragma once

#include "core/Names.h"
#include "engine/records/Record.h"

namespace objectLogic {

struct PackageInedxSetting {
  int index = 0;
  double multipleRate = 0;
  BOOST_DESCRIBE_CLASS(PackageInedxSetting, (), (index, multipleRate), (), ())
};

// Multiplies the coins of the store's packages for a while.
struct StoreCoupon {
  bool enable = false;
  DateTime startDate, endDate;
  std::string type, id;
  std::vector<PackageInedxSetting> packageInedxSettings;
  BOOST_DESCRIBE_CLASS(StoreCoupon, (), (enable, startDate, endDate, type, id, packageInedxSettings), (), ())
};

// What a coupon or a voucher does to one package.
struct ActiveStoreCoupon {
  float multipleRate = 0;
  DateTime endDate;
  int percentMoreUI = 0;
  BOOST_DESCRIBE_CLASS(ActiveStoreCoupon, (), (multipleRate, endDate, percentMoreUI), (), ())
};
struct ActiveStoreVoucher {
  std::string id;
  DateTime date, endDate;
  std::string type;
  float multipleRate = 0;
  int percentMoreUI = 0;
  bool isStoreVoucher = false;
  BOOST_DESCRIBE_CLASS(ActiveStoreVoucher, (), (id, date, endDate, type, multipleRate, percentMoreUI, isStoreVoucher),
                       (), ())
};

// Multiplies what the piggy bank pays.
struct PiggyCoupon {
  bool enable = false;
  DateTime startDate, endDate;
  double multipleRate = 0;
  std::string type, id;
  BOOST_DESCRIBE_CLASS(PiggyCoupon, (), (enable, startDate, endDate, multipleRate, type, id), (), ())
};

}  // namespace objectLogic
