/*
 * Registers the common booster base and the two kinds derived from it.
 */
#include "records/player/Boosters.h"

#include "engine/records/Record.h"

namespace BoosterUtils {

REGISTER_RECORD(BoosterData);
REGISTER_RECORD(AlbumBooster);
REGISTER_RECORD(MiniGameBooster);

}  // namespace BoosterUtils
