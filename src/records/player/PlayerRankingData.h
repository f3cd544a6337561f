// A player's row in the ranking of a season or an album.
#pragma once

#include "core/Names.h"
#include "engine/records/Shared.h"

namespace objectLogic {

struct AvailablePrizesData;

struct PlayerRankingData {
  std::string name, frameLevel, img;
  bool isCurrentPlayer = false;
  int pointsReward = 0;
  int playerRank = 0;          // -1: none yet
  std::int64_t voraCoins = 0;  // what the place pays
  std::vector<Shared<AvailablePrizesData>> availablePrizesData;
  BOOST_DESCRIBE_CLASS(PlayerRankingData, (),
                       (name, frameLevel, img, isCurrentPlayer, pointsReward, playerRank, voraCoins,
                        availablePrizesData),
                       (), ())
};

}  // namespace objectLogic
