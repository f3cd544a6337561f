#include "records/player/Boosters.h"

namespace BoosterUtils {

REGISTER_RECORD(BoosterData);
REGISTER_RECORD(AlbumBooster);
REGISTER_RECORD(MiniGameBooster);

}  // namespace BoosterUtils
