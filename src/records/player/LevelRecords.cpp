/*
 * Registers the level records. Level and LevelInfo name the fields they cannot do without; the
 * others require none.
 */
#include "records/player/LevelRecords.h"

namespace objectLogic {

REGISTER_RECORD(Level, Required("experiencePoints", "levelNumber", "vipPoints"));
REGISTER_RECORD(LevelInfo, Required("levelNum", "defaultBet"));
REGISTER_RECORD(LevelObject);
REGISTER_RECORD(MultiXPDataObject);
REGISTER_RECORD(Title);
REGISTER_RECORD(Picture);
REGISTER_RECORD(Price);

}  // namespace objectLogic
