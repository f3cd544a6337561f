// A chest that was won in a machine, and opens after a time.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct RetentionChestData : convertableObjects {
  int id = 0;  // 1 gold, 2 silver, 3 epic
  int redirectGameId = 0;
  bool active = false;
  std::int64_t totalWin = 0;
  DateTime collectAfter;
  int timeLeftInterval = 0;  // milliseconds until it opens
  BOOST_DESCRIBE_CLASS(RetentionChestData, (convertableObjects),
                       (id, redirectGameId, active, totalWin, collectAfter, timeLeftInterval), (), ())
};

struct CollectRetentionChestData : convertableObjects {
  int id = 0;
  BOOST_DESCRIBE_CLASS(CollectRetentionChestData, (convertableObjects), (id), (), ())
};

}  // namespace objectLogic
