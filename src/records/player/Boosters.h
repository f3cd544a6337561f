// Multipliers with an end, which the server grants for a feature. Their dates are UTC.
#pragma once

#include "core/Names.h"
#include "engine/basics/DateTime.h"

namespace BoosterUtils {

BOOST_DEFINE_ENUM_CLASS(BoosterType, Album, MiniGames)

struct BoosterData {
  virtual ~BoosterData() = default;
  BOOST_DESCRIBE_CLASS(BoosterData, (), (), (), ())
};

struct AlbumBooster : BoosterData {
  DateTime albumBoosterEndDate;
  int albumBoosterMultiple = 0;
  BOOST_DESCRIBE_CLASS(AlbumBooster, (BoosterData), (albumBoosterEndDate, albumBoosterMultiple), (), ())
};

struct MiniGameBooster : BoosterData {
  DateTime miniGameBoosterEndDate;
  int miniGameBoosterMultiple = 0;
  BOOST_DESCRIBE_CLASS(MiniGameBooster, (BoosterData), (miniGameBoosterEndDate, miniGameBoosterMultiple), (), ())
};

}  // namespace BoosterUtils
