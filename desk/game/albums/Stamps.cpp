/*
 * Keeps the table of stamps, draws what an envelope holds and enters it in the player's album.
 * AllStamps is built once from the collections, and the player's copies are counted by stamp id in
 * the document that Album returns. DealEnvelope is the main path: it draws the stamps, has
 * GiveStamps raise the counts and report what became complete, then puts the envelope among the
 * pending ones. Complete and scored are two things: the first is worked out from the counts, the
 * second is a flag that is only read here.
 */
#include "desk/game/albums/Stamps.h"

#include "desk/game/Promises.h"
#include "engine/basics/Random.h"

namespace desk {

int CountOfStamp(Player& player, int stampId) {
  return static_cast<int>(albums::Album(player)["counts"][std::to_string(stampId)].Int());
}

void SetCountOfStamp(Player& player, int stampId, int count) {
  At(albums::Album(player), "counts/" + std::to_string(stampId)) = count;
}

namespace albums {
namespace {

// The place in the table is the identity: the first collection has id 1, and its stamps are 101,
// 102 and so on. Players' counts are kept under these ids, so an entry put in between or moved
// would change what they own. The glossy collections come after the regular ones.
struct Collection {
  const char *name, *color;
  int prize;  // in usual bets
  std::vector<std::pair<const char*, int>> stamps;
};

// clang-format off
const Collection Collections[AllCollections] = {
    {"Diner", "#D6245A", 20, {{"Doughnut", 10}, {"Fries", 10}, {"Shake", 10}, {"Burger", 10}, {"Cookie", 10}, {"Juice", 11}, {"Ice Cream", 11}, {"Record", 11}, {"Jukebox", 12}}},
    {"Desert", "#C26A12", 30, {{"Palm", 10}, {"Pyramid", 10}, {"Sabre", 10}, {"Carpet", 11}, {"Turban", 11}, {"Moon", 11}, {"Casket", 12}, {"Lamp", 12}, {"Palace", 15}}},
    {"Arctic", "#1767DD", 45, {{"Mitten", 10}, {"Snowflake", 10}, {"Fish", 11}, {"Igloo", 11}, {"Penguin", 11}, {"Owl", 12}, {"Crystals", 12}, {"Bear", 13}, {"Ice Crown", 16}}},
    {"Prairie", "#1F8A3A", 60, {{"Feather", 10}, {"Drum", 11}, {"Cactus", 11}, {"Tent", 12}, {"Lightning", 12}, {"Sun", 12}, {"Wolf", 13}, {"Gold Mask", 15}, {"Firebird", 17}}},
    {"Funfair", "#8A2AD8", 90, {{"Ticket", 11}, {"Bell", 11}, {"Heart", 12}, {"Gift", 12}, {"Snail", 12}, {"Wheel", 13}, {"Claw", 13}, {"Piggy", 14}, {"Trophy", 18}}},
    {"Treasure", "#0E8C8C", 150, {{"Coin", 11}, {"Key", 12}, {"Compass", 12}, {"Purse", 13}, {"Gold Pot", 13}, {"Chest", 14}, {"Gem", 16}, {"Hoard", 17}, {"Crown", 19}}},
    {"Orchard", "#D81B97", 40, {{"Cherry", 20}, {"Lemon", 20}, {"Orange", 21}, {"Plum", 21}, {"Grapes", 22}, {"Melon", 23}}},
    {"Galaxy", "#4A36D8", 80, {{"Star", 20}, {"Comet", 21}, {"Planet", 22}, {"Earth", 22}, {"Rocket", 23}, {"Saucer", 24}}}};
// clang-format on

std::string FileName(std::string name) {
  std::ranges::replace(name, ' ', '_');
  return name;
}

// Types go in groups of five: 10 to 14 have 1 to 5 stars, and so have 15 to 19 and 20 to 24.
int StarsOf(int type) {
  return type % 5 + 1;
}

// An envelope mostly holds stamps up to its own stars. Glossy ones keep to themselves.
int ChanceOf(const StampKind& stamp, int envelopeType) {
  if ((stamp.type >= FirstGlossyType) != (envelopeType >= FirstGlossyType)) return 0;
  // Each star above the envelope's makes a stamp rarer, and being a diamond counts as four more.
  // An envelope of type 12 gives 100 to a stamp of type 12, 15 to type 13 and 4 to type 14. One of
  // type 14 gives 100 even to type 15, since 1 - 5 + 4 = 0.
  int above = StarsOf(stamp.type) - StarsOf(envelopeType);
  if (stamp.type >= FirstDiamondType && envelopeType < FirstDiamondType) above += 4;
  return above <= 0 ? 100 : above == 1 ? 15 : 4;
}

// The first is of the envelope's own type, where there is such a stamp. None is in it twice.
std::vector<StampKind> Draw(int envelopeType) {
  std::vector<StampKind> promised, urn, drawn;
  for (auto& stamp : AllStamps()) {
    if (stamp.type == envelopeType) promised.push_back(stamp);
    // A stamp lies in the urn as often as its chance says, so an even pick from the urn is a
    // weighted one.
    urn.insert(urn.end(), ChanceOf(stamp, envelopeType), stamp);
  }
  // Makes 3 to 7 stamps. The urn can't run empty before that, as even the glossy kinds are twelve.
  while (std::ssize(drawn) < StarsOf(envelopeType) + 2) {
    drawn.push_back(engine::Random::Pick(drawn.empty() && !promised.empty() ? promised : urn));
    // Takes out all copies of the stamp, also after a pick from the promised ones, which are in
    // the urn too.
    std::erase_if(urn, [id = drawn.back().id](const StampKind& each) { return each.id == id; });
  }
  return drawn;
}

// Stamps that the player misses come first.
std::vector<StampKind> DrawFromCollection(std::int64_t collection, Player& player) {
  std::vector<StampKind> stamps;
  std::ranges::copy_if(AllStamps(), std::back_inserter(stamps),
                       [&](auto& each) { return each.Collection() == collection; });
  engine::Random::Shuffle(stamps);
  // Comes after the shuffle and keeps its order, so both the missing stamps and the others stay in
  // random order.
  std::ranges::stable_partition(stamps, [&](auto& each) { return CountOfStamp(player, each.id) == 0; });
  // Only ever shortens the list, as the smallest collection has six stamps. For an id without
  // stamps it would fill up with blank ones, so the caller must name a real collection.
  stamps.resize(engine::Random::Int(2, 5));
  return stamps;
}

int ContentsOf(int envelopeType) {
  // The index is the old kind, 0 to 9: kind 4 holds what type 14 holds, kind 8 what type 12 does.
  // Numbers outside the known range are moved to its nearest end.
  constexpr int OfOldKinds[] = {10, 10, 11, 12, 14, 17, 19, 13, 12, 10};
  return envelopeType < FirstStampType ? OfOldKinds[std::max(envelopeType, 0)] : std::min(envelopeType, 24);
}

}  // namespace

// Three old kinds keep their own look. Another takes that of its contents: kind 5 looks like type
// 17.
int LookOf(int envelopeType) {
  constexpr int Gold = 4;
  bool isItself = envelopeType == Gold || envelopeType == DragonEnvelope || envelopeType == CollectionEnvelope;
  return isItself ? envelopeType : ContentsOf(envelopeType);
}

// Type 14 is worth 5 * 5 = 25 bets, type 17 is worth 5 * 3 * 2 = 30. Glossy ones count double too.
int WorthOf(int envelopeType) {
  constexpr int BetsPerStar = 5;
  return BetsPerStar * StarsOf(ContentsOf(envelopeType)) * (ContentsOf(envelopeType) < FirstDiamondType ? 1 : 2);
}

// Type 14 gives 15 tickets and type 19 gives 45. A glossy stamp counts like a plain one with as
// many stars.
int TicketsOfType(int stampType) {
  constexpr int ByStars[] = {1, 2, 4, 8, 15};
  bool isDiamond = stampType >= FirstDiamondType && stampType < FirstGlossyType;
  return ByStars[stampType % 5] * (isDiamond ? 3 : 1);
}

// Built at the first call and unchanged afterwards, so pointers into it, such as those from
// FindStamp, stay valid. The ids are collection * 100 plus the place, which is what
// StampKind::Collection divides by.
const std::vector<StampKind>& AllStamps() {
  static const auto all = [] {
    std::vector<StampKind> stamps;
    for (int collection = 1; collection <= AllCollections; ++collection)
      for (int id = collection * 100; auto [name, type] : Collections[collection - 1].stamps)
        stamps.push_back({++id, type, name});
    return stamps;
  }();
  return all;
}

// Null for an unknown id, so ids that come from the game can be checked with it.
const StampKind* FindStamp(std::int64_t id) {
  auto found = std::ranges::find(AllStamps(), id, &StampKind::id);
  return found == AllStamps().end() ? nullptr : &*found;
}

std::vector<StampKind> Duplicates(Casino& casino) {
  std::vector<StampKind> duplicates;
  std::ranges::copy_if(AllStamps(), std::back_inserter(duplicates), [&](auto& stamp) {
    bool isInAlbum = stamp.type < FirstGlossyType || !casino.IsOn("no glossy");
    return isInAlbum && CountOfStamp(casino.GetPlayer(), stamp.id) > 1;
  });
  return duplicates;
}

Json& Album(Player& player) {
  return player["album"];
}

std::int64_t Bets(Player& player, int usualBets) {
  return usualBets * UsualBet(LevelOf(player));
}

// Takes genie 1 or 2, as 3 - genie is the other one. A genie has a wish left while more of its
// stamps are missing than genies of its kind are waiting: 3 missing and 3 waiting leave none. If
// neither has one, the kind stays as asked.
int GenieWithWish(int genie, const Json::List& before, Player& player) {
  auto hasWish = [&](int kind) {
    auto missing = std::ranges::count_if(
        AllStamps(), [&](auto& stamp) { return stamp.Genie() == kind && CountOfStamp(player, stamp.id) == 0; });
    return missing > std::ranges::count_if(before, [&](const Json& each) { return each["genieType"].Int() == kind; });
  };
  int other = 3 - genie;
  return !hasWish(genie) && hasWish(other) ? other : genie;
}

Json DescribeStamp(const StampKind& stamp, Player& player) {
  // The first copy belongs to the album, so 4 copies of type 12 make 3 * 4 = 12 tickets. In coins,
  // each ticket is a fifth of a usual bet.
  int count = CountOfStamp(player, stamp.id), tickets = std::max(count - 1, 0) * TicketsOfType(stamp.type);
  bool isSeen = Album(player)["seen"][std::to_string(stamp.id)].Bool();
  return Json::Object{{"stampId", stamp.id},
                      {"stampType", stamp.type},
                      {"name", stamp.name},
                      {"fileName", FileName(stamp.name)},
                      {"count", count},
                      {"isDisplayed", isSeen},
                      {"ticketValue", TicketsOfType(stamp.type)},
                      {"convertToTicketsAmount", tickets},
                      {"convertToVoraCoinsAmount", Bets(player, tickets) / 5},
                      {"reColorHex", Collections[stamp.Collection() - 1].color},
                      {"isSticky", stamp.type >= FirstGlossyType}};
}

// Glossy ones have seasons of their own, which a golden round may not outlast.
std::int64_t PrizeOfCollection(int id, Player& player) {
  bool isDoubled = id <= RegularCollections && Album(player)["round"].Int() > 0;
  return Bets(player, Collections[id - 1].prize) * (isDoubled ? 2 : 1);
}

Json DescribeCollection(int id, Player& player) {
  const Collection& collection = Collections[id - 1];
  // What it would pay now, which moves with the player's level and round. One that is scored goes
  // through PaidOr instead.
  const Json prize = PrizeOfCollection(id, player);
  Json::List stamps = ListOf(
      AllStamps(), [&](auto& stamp) { return stamp.Collection() == id ? DescribeStamp(stamp, player) : Json(); });
  return Json::Object{{"collectionId", id},
                      {"name", collection.name},
                      {"logoFileName", std::string("logo_") + collection.name},
                      {"reColorHex", collection.color},
                      {"totalWin", IsScored(id, player) ? PaidOr(Album(player), id, prize) : prize},
                      {"completed", IsComplete(id, player)},
                      {"collected", IsScored(id, player)},
                      {"isSticky", id > RegularCollections},
                      {"stamps", stamps}};
}

// Also true for an id that has no stamps.
bool IsComplete(int collection, Player& player) {
  return std::ranges::none_of(
      AllStamps(), [&](auto& each) { return each.Collection() == collection && CountOfStamp(player, each.id) == 0; });
}

bool IsScored(int collection, Player& player) {
  return Album(player)["scored"][std::to_string(collection)].Bool();
}

bool AreAllComplete(Player& player) {
  for (int id = 1; id <= RegularCollections; ++id)
    if (!IsComplete(id, player)) return false;
  return true;
}

Json::Object GiveStamps(const std::vector<StampKind>& stamps, Player& player) {
  // Has to be read before the counts change: only the gift that fills the last gap reports the
  // album as completed.
  bool wasComplete = AreAllComplete(player);
  Json::List given, completed;
  for (auto& stamp : stamps) {
    int before = CountOfStamp(player, stamp.id);
    // Counted before it is described, so that the description has the new number. A second copy in
    // the same gift is no longer new.
    SetCountOfStamp(player, stamp.id, before + 1);
    At(given.emplace_back(DescribeStamp(stamp, player)), "isNew") = before == 0;
    // Only a first copy can complete a collection, so further copies don't report it again.
    if (before == 0 && IsComplete(stamp.Collection(), player)) completed.push_back(stamp.Collection());
  }
  return {{"stamps", given},
          {"newCompletedCollectionsIds", completed},
          {"albumCompletedNow", !wasComplete && AreAllComplete(player)}};
}

Json DealEnvelope(Casino& casino, int type, const std::string& source, const std::string& couponSource) {
  Player& player = casino.GetPlayer();
  // Comes first, since both the contents and the look follow from the type: 22 becomes 12.
  if (casino.IsOn("no glossy")) type = WithoutGloss(type);
  // Without a sale this is 0, and the envelope is filled like one of type 12.
  auto onSale = type == CollectionEnvelope ? CollectionSale(casino)["collectionId"].Int() : 0;
  Json envelope = GiveStamps(onSale ? DrawFromCollection(onSale, player) : Draw(ContentsOf(type)), player);
  bool isOfNoCollection = type == CollectionEnvelope && !onSale;
  // From here on the type is only the look, so the stamps must have been drawn by now.
  type = source == "petsPerk" ? DragonEnvelope : isOfNoCollection ? ContentsOf(type) : LookOf(type);
  if (onSale) At(envelope, "logoFileName") = std::string("logo_") + Collections[onSale - 1].name;

  // Raised before the id is made from it, which gives each envelope of the player another one.
  Add(At(Album(player), "dealt"), 1);
  At(envelope, "uniqId") = fmt::format("envelope-{}-{}", player["guid"].Text(), Album(player)["dealt"].Text());
  At(envelope, "envelopeId") = type;
  At(envelope, "typeId") = type;
  At(envelope, "couponSource") = couponSource;
  At(envelope, "albumEnvelopeEmitType") = source;
  At(envelope, "guaranteedCollectionSaleData") = CollectionSale(casino);
  // Comes last, so that the pending envelope has all its fields. Its stamps are in the counts
  // already.
  Append(At(Album(player), "pending"), envelope);
  return envelope;
}

}  // namespace albums
}  // namespace desk
