// One player on the board of the champion of the day.
#pragma once

#include "core/Names.h"

namespace objectLogic {

struct RankUser {
  int guid = 0;
  std::string name, socket_guid;
  std::string PlayerImage;  // an address, or the name of an avatar
  std::int64_t totalWin = 0;
  int lastUserRank = 0, rank = 0;
  BOOST_DESCRIBE_CLASS(RankUser, (), (guid, name, socket_guid, PlayerImage, totalWin, lastUserRank, rank), (), ())
};

}  // namespace objectLogic
