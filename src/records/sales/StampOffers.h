// What the albums add to a purchase.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

// The envelope that comes with purchases between two prices, both included.
struct albumPaymentSettings {
  int from = 0, to = 0;
  int envelopeId = 0, envelopePackageId = 0;  // below 1: none
  std::string img;
  BOOST_DESCRIBE_CLASS(albumPaymentSettings, (), (from, to, envelopeId, envelopePackageId, img), (), ())
};

struct MissingGuaranteedStamps {
  std::string enabledImg;
  int stampId = 0;
  BOOST_DESCRIBE_CLASS(MissingGuaranteedStamps, (), (enabledImg, stampId), (), ())
};
using ExistingGuaranteedStamps = MissingGuaranteedStamps;

// The stamps that a sale can promise: first those that the player lacks.
struct GuaranteedStampsSales {
  std::optional<std::vector<MissingGuaranteedStamps>> missing, existing;
  BOOST_DESCRIBE_CLASS(GuaranteedStampsSales, (), (missing, existing), (), ())
};

struct GuaranteedStampsSalesUpdate : convertableObjects {
  Shared<GuaranteedStampsSales> guaranteedStampsSales;
  BOOST_DESCRIBE_CLASS(GuaranteedStampsSalesUpdate, (convertableObjects), (guaranteedStampsSales), (), ())
};

}  // namespace objectLogic
