// The kinds of envelopes that there are, and the packages in which they are given.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct Envelope {
  int envelopeId = 0, evelopeIcon = 0;
  int typeId = 0;  // one of IconsManager::EnvelopeType
  BOOST_DESCRIBE_CLASS(Envelope, (), (envelopeId, evelopeIcon, typeId), (), ())
};

struct ManagerEnvelopesData : convertableObjects {
  std::vector<Envelope> envelopes;
  BOOST_DESCRIBE_CLASS(ManagerEnvelopesData, (convertableObjects), (envelopes), (), ())
};

// So many envelopes of one kind.
struct EnvelopeList {
  int envelopeId = 0, count = 0, envelopeType = 0;
  BOOST_DESCRIBE_CLASS(EnvelopeList, (), (envelopeId, count, envelopeType), (), ())
};

struct EnvelopePackage {
  int id = 0;
  std::vector<EnvelopeList> envelopeList;
  BOOST_DESCRIBE_CLASS(EnvelopePackage, (), (id, envelopeList), (), ())
};

}  // namespace objectLogic
