// An envelope with stamps for the album.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct GuaranteedCollectionSaleData;
struct Stamp;

struct StampsEnvelope : convertableObjects {
  std::string uniqId, couponSource;
  int envelopeId = 0;
  int typeId = 0;  // 0: as the catalogue has it
  std::string envelopeType, envelopeTop, envelopeBottom, envelopeSeal;
  std::vector<Shared<Stamp>> stamps;
  std::string fileNameTop, fileNameBottom, fileNameSeal;
  bool albumCompletedNow = false;
  std::vector<int> newCompletedCollectionsIds;
  Shared<GuaranteedCollectionSaleData> guaranteedCollectionSaleData;
  std::string logoFileName;
  std::string albumEnvelopeEmitType;  // its source, and after an "@" how it is shown
  bool isGolden = false;
  BOOST_DESCRIBE_CLASS(StampsEnvelope, (convertableObjects),
                       (uniqId, couponSource, envelopeId, typeId, envelopeType, envelopeTop, envelopeBottom,
                        envelopeSeal, stamps, fileNameTop, fileNameBottom, fileNameSeal, albumCompletedNow,
                        newCompletedCollectionsIds, guaranteedCollectionSaleData, logoFileName, albumEnvelopeEmitType,
                        isGolden),
                       (), ())
};

}  // namespace objectLogic
