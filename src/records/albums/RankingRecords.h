// The ranking of the album's collectors.
#pragma once

#include "engine/basics/DateTime.h"
#include "records/convertableObjects.h"
#include "records/player/PlayerRankingData.h"

namespace objectLogic {

// Adds one text to the inherited ranking entry; the base is named in the description, so its
// described members go along with rankStatus.
struct AlbumPlayerRankingData : PlayerRankingData {
  std::string rankStatus;
  BOOST_DESCRIBE_CLASS(AlbumPlayerRankingData, (PlayerRankingData), (rankStatus), (), ())
};

// Both totals start at 0 and the map empty, so whatever an answer leaves out counts as no points.
struct AlbumRankingInfoPayTableData {
  int pointsToCompleteAlbum = 0, pointsToCompleteCollection = 0;
  std::map<std::string, int> pointsByStampType;  // from "10" to "19"
  BOOST_DESCRIBE_CLASS(AlbumRankingInfoPayTableData, (),
                       (pointsToCompleteAlbum, pointsToCompleteCollection, pointsByStampType), (), ())
};

struct AlbumRankingData : convertableObjects {
  std::vector<AlbumPlayerRankingData> albumRanking;
  DateTime updateDate;
  // Stays null until an answer brings the table, so test it before reading any points.
  Shared<AlbumRankingInfoPayTableData> albumRankingPayTable;
  BOOST_DESCRIBE_CLASS(AlbumRankingData, (convertableObjects), (albumRanking, updateDate, albumRankingPayTable), (), ())
};

}  // namespace objectLogic
