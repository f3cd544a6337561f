// The album's collectors. The others gather a few points each hour of the day.
#include <algorithm>

#include "desk/game/Documents.h"
#include "desk/game/albums/Stamps.h"

namespace desk {
namespace {

using namespace albums;

constexpr int PointsForCollection = 250, PointsForAlbum = 2500;
constexpr const char* Rivals[] = {"Marguerite", "Big Otto", "Penny Black", "Yusuf", "Lady Fortune", "Kenji", "Rosalind",
                                  "Tiago",      "Old Perf", "Ingrid",      "Amara", "Postmaster",   "Wendy", "Dmitri",
                                  "Noor",       "Felix",    "Clementine",  "Bo",    "Hazel"};

int PointsOfType(int stampType) {
  return 5 * TicketsOfType(stampType);
}

std::int64_t PointsOf(Player& player) {
  std::int64_t points = Album(player)["round"].Int() * (PointsForAlbum + RegularCollections * PointsForCollection);
  for (auto& stamp : AllStamps())
    if (stamp.type < FirstGlossyType && CountOfStamp(player, stamp.id) > 0) points += PointsOfType(stamp.type);
  for (int id = 1; id <= RegularCollections; ++id) points += IsScored(id, player) ? PointsForCollection : 0;
  return points;
}

Json Ranking(Player& player) {
  auto own = PointsOf(player);
  Json::List rows{Json::Object{{"name", "Lucky"}, {"isCurrentPlayer", true}, {"pointsReward", own}}};
  for (int place = 0; auto* name : Rivals) {
    ++place;
    rows.push_back(Json::Object{{"name", name},
                                {"img", "avatars/" + std::to_string(place % 8 + 1) + ".png"},
                                {"pointsReward", 9000 / (place + 1) - 300 + Now() % Day / Hour * (place % 4 + 1)}});
  }
  std::ranges::stable_sort(rows, std::greater(), [](const Json& row) { return row["pointsReward"].Int(); });
  for (int rank = 0; Json & row : rows) At(row, "playerRank") = row["pointsReward"].Int() > 0 ? ++rank : -1;

  Json table =
      Json::Object{{"pointsToCompleteAlbum", PointsForAlbum}, {"pointsToCompleteCollection", PointsForCollection}};
  for (int type = FirstStampType; type < FirstGlossyType; ++type)
    At(table, "pointsByStampType/" + std::to_string(type)) = PointsOfType(type);
  return Json::Object{
      {"albumRanking", rows}, {"updateDate", DateText(Now() / Hour * Hour)}, {"albumRankingPayTable", table}};
}

}  // namespace

void AnswerAlbumRanking(Casino& casino) {
  casino.On("album/get_album_rankings", [](const Request&, Player& player) { return Ranking(player); });
}

}  // namespace desk
