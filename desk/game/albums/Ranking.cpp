// The album's collectors. The others gather a few points each day.

#include "desk/game/People.h"
#include "desk/game/albums/Stamps.h"

namespace desk {
namespace {

using namespace albums;

constexpr int PointsForCollection = 250, PointsForAlbum = 2500, Rivals = 19;

// Type 12 is worth 4 tickets and so 20 points.
int PointsOfType(int stampType) {
  return 5 * TicketsOfType(stampType);
}

// An album that was completed keeps its points, though the next round takes its stamps away.
std::int64_t PointsOf(Player& player) {
  // Gathers two sums in one pass: what this round has earned, and the worth of a whole regular
  // album, which is 4000 + 1400 = 5400 points. Further copies of a stamp add nothing.
  std::int64_t points = 0, ofAlbum = PointsForAlbum + RegularCollections * PointsForCollection;
  for (auto& stamp : AllStamps()) {
    if (stamp.type >= FirstGlossyType) continue;
    ofAlbum += PointsOfType(stamp.type);
    if (CountOfStamp(player, stamp.id) > 0) points += PointsOfType(stamp.type);
  }
  for (int id = 1; id <= RegularCollections; ++id) points += IsScored(id, player) ? PointsForCollection : 0;
  return points + Album(player)["round"].Int() * ofAlbum;
}

Json Ranking(Player& player) {
  std::int64_t days = (AlbumLasts - TimeTo(Album(player)["ends"])) / Day;
  // Falls with the rival's number and grows by 1 to 4 points a day: number 3 begins at 9000 / 5 -
  // 300 = 1500 and gains 1 a day.
  auto pointsOf = [days](int rival) { return 9000 / (rival + 2) - 300 + days * ((rival + 1) % 4 + 1); };
  Json::List rows = Standings(player, PointsOf(player), FirstRival, Rivals, pointsOf, "pointsReward", "playerRank");
  // Rivals begin above 0, so a last row without points is the player's, who gets no rank for it.
  if (Json& last = rows.back(); last["pointsReward"].Int() == 0) At(last, "playerRank") = -1;

  Json table =
      Json::Object{{"pointsToCompleteAlbum", PointsForAlbum}, {"pointsToCompleteCollection", PointsForCollection}};
  for (int type = FirstStampType; type < FirstGlossyType; ++type)
    At(table, "pointsByStampType/" + std::to_string(type)) = PointsOfType(type);
  // The date is cut down to the full hour.
  return Json::Object{
      {"albumRanking", rows}, {"updateDate", DateText(Now() / Hour * Hour)}, {"albumRankingPayTable", table}};
}

}  // namespace

void AnswerAlbumRanking(Casino& casino) {
  casino.On("album/get_album_rankings", Ranking);
}

}  // namespace desk
