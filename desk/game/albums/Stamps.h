// The stamps that there are, and which of them the player has.
#pragma once

#include "desk/game/Albums.h"

namespace desk::albums {

constexpr int RegularCollections = 6, AllCollections = 8;
constexpr int FirstStampType = 10, FirstDiamondType = 15, FirstGlossyType = 20, CollectionEnvelope = 8,
              DragonEnvelope = 7;
constexpr std::int64_t AlbumLasts = 60 * Day;

struct StampKind {
  int id = 0, type = 0;
  std::string name;
  int Collection() const { return id / 100; }
  int Genie() const { return (type - FirstStampType) / 5 + 1; }  // who grants it: 1 or 2, for a glossy one nobody
};

const std::vector<StampKind>& AllStamps();
const StampKind* FindStamp(std::int64_t id);
std::vector<StampKind> Duplicates(Casino& casino);
int TicketsOfType(int stampType);  // for a duplicate

// The kinds from before there were stars hold what a star envelope holds, and look like it.
int LookOf(int envelopeType);
int WorthOf(int envelopeType);  // in usual bets

// For who has no glossy pages: a plain one with as many stars.
constexpr int WithoutGloss(int envelopeType) {
  return envelopeType < FirstGlossyType ? envelopeType : envelopeType - FirstGlossyType + FirstStampType;
}

Json& Album(Player& player);                       // "counts", "seen", "scored", "round", "genies", "pending", ...
std::int64_t Bets(Player& player, int usualBets);  // the measure of all prizes
// Of the other kind, where those before it leave this one nothing to wish for.
int GenieWithWish(int genie, const Json::List& before, Player& player);
Json DescribeStamp(const StampKind& stamp, Player& player);
Json DescribeCollection(int id, Player& player);
std::int64_t PrizeOfCollection(int id, Player& player);
bool IsComplete(int collection, Player& player);
bool IsScored(int collection, Player& player);
bool AreAllComplete(Player& player);  // of the regular ones

// Gives the player the stamps. Says which collections they have completed, and whether the album.
Json::Object GiveStamps(const std::vector<StampKind>& stamps, Player& player);
Json DealEnvelope(Casino& casino, int type, const std::string& source, const std::string& couponSource);
Json CollectionSale(Casino& casino);  // null when no collection is nearly complete

}  // namespace desk::albums
