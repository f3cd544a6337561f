/*
 * Registers the two booster records under their types when the program starts.
 */
#include "records/Boosters.h"

namespace BoosterUtils {

REGISTER_RECORD(AlbumBooster);
REGISTER_RECORD(MiniGameBooster);

}  // namespace BoosterUtils
