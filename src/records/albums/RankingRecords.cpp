/*
 * Registers the album's three ranking records with the record engine.
 */
#include "records/albums/RankingRecords.h"

#include "engine/records/Record.h"

namespace objectLogic {
REGISTER_RECORD(AlbumPlayerRankingData);
REGISTER_RECORD(AlbumRankingInfoPayTableData);
REGISTER_RECORD(AlbumRankingData);
}  // namespace objectLogic
