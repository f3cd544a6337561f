/*
 * Registers the champion-of-the-day records, from the single group's entry up to the pushed
 * update.
 */
#include "records/tournaments/ChampionRecords.h"

namespace objectLogic {

REGISTER_RECORD(ChampionsList);
REGISTER_RECORD(Champions);
REGISTER_RECORD(GroupRanks);
REGISTER_RECORD(ChampionsResponse);
REGISTER_RECORD(RanksUpdate);

}  // namespace objectLogic
