// Switches: "envelopes" (won by spins and as prizes), "collection offer", "claw prizes", "album video", "no glossy",
// "no claw", "no album".
#include "desk/game/Albums.h"

#include "desk/game/Absent.h"
#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/Openings.h"
#include "desk/game/Promises.h"
#include "desk/game/Purchases.h"
#include "desk/game/Rewards.h"
#include "desk/game/Turns.h"
#include "desk/game/albums/Stamps.h"
#include "engine/basics/Random.h"

namespace desk {
namespace {

using namespace albums;

constexpr int FirstLevel = OpensAt("album"), SpinsToFirst = 14, SpinsPerEnvelope = gifts::SpinsPerEnvelope,
              SaleItem = 1301, Packages = 5;
constexpr std::int64_t GlossyLasts = 30 * Day;  // whoever plays every evening mostly fills one by then

// ---- Seasons ----

Json::List GlossyPrizes(int collection) {
  return {EnvelopePrize(collection == AllCollections ? 18 : 14), MultiXPPrize(2, 1)};
}

// ---- Casinos without it ----

bool IsAbsent(Casino& casino) {
  return casino.IsOn("no album");
}

// Coins, by the bet of the player's last login, so that what a screen has named is what comes.
void PayInPlaceOf(Json& prize, Player& player) {
  constexpr int BetsForGenie = 25, BetsForPackage = 50;
  // A prize that names no amount counts as one. Three genies give 3 * 25 = 75 bets.
  auto type = prize["giftType"].Int(), count = std::max<std::int64_t>(prize["amountOfItems"].Int(), 1);
  int envelope = static_cast<int>(std::max(prize["envelopeTypeId"].Int(), prize["envelopeId"].Int()));
  std::int64_t bets = type == EnvelopeGift          ? WorthOf(envelope)
                      : type == GenieGift           ? BetsForGenie
                      : type == EnvelopePackageGift ? BetsForPackage
                                                    : 0;
  // Other gift types have no worth here and pass through unchanged.
  if (bets == 0) return;
  // The amount is already multiplied into the coins, so leaving it in the prize would state it
  // twice.
  for (const char* key :
       {"amountOfItems", "clientInfo", "envelopeId", "envelopeTypeId", "envelopePackage", "giftTypeUi"})
    prize.MakeObject().erase(key);
  prize = With(prize, BagPrize(count * bets * BetOf(player["betForEnvelopes"], player)).Members());
}

void TakeGlossOff(Json& prize) {
  if (prize["giftType"].Int() != EnvelopeGift) return;
  // Both keys are changed because BookEnvelopes takes the larger of the two: a glossy type left
  // under either would win.
  for (const char* key : {"envelopeId", "envelopeTypeId"})
    At(prize, key) = WithoutGloss(static_cast<int>(prize[key].Int()));
}

std::int64_t PrizeOfAlbum(Player& player) {
  // The prize doubles once and doesn't grow after that: round 0 pays it once, rounds 1, 2 and
  // later pay it twice.
  return Bets(player, gifts::Album) * (Album(player)["round"].Int() > 0 ? 2 : 1);
}

// What was completed in time is the player's, though its page was never opened.
void SendUnclaimed(Casino& casino, int first, int last) {
  Player& player = casino.GetPlayer();
  Json::List prizes;
  for (int id = first; id <= last; ++id) {
    // Scored collections have been paid by ScoreCollection, so only complete ones without that
    // flag are paid here.
    if (!IsComplete(id, player) || IsScored(id, player)) continue;
    prizes.push_back(CoinsPrize(PrizeOfCollection(id, player)));
    if (id > RegularCollections) std::ranges::copy(GlossyPrizes(id), std::back_inserter(prizes));
  }
  // Only the regular range starts at 1, so the end of a glossy season never pays the album's
  // prize.
  if (first == 1 && AreAllComplete(player)) prizes.push_back(CoinsPrize(PrizeOfAlbum(player)));
  SendLetters(casino, prizes, "Stamps complete!", "They have left the album, but not without your prize.");
}

// Duplicates are worth coins then.
void SendForDuplicates(Casino& casino, int first, int last) {
  Player& player = casino.GetPlayer();
  std::int64_t coins = 0;
  for (auto& stamp : Duplicates(casino))
    if (stamp.Collection() >= first && stamp.Collection() <= last)
      coins += DescribeStamp(stamp, player)["convertToVoraCoinsAmount"].Int();
  if (coins > 0)
    SendLetters(casino, {CoinsPrize(coins)}, "For your duplicates",
                first > RegularCollections
                    ? "New glossy stamps are here. We have bought those of the last ones that you had more than once."
                    : "The album begins anew. We have bought the stamps that you had more than once.");
}

// Stamps in envelopes that are still closed belong to what begins then.
void BeginCollectionsAnew(Casino& casino, int first, int last) {
  Player& player = casino.GetPlayer();
  // This has to come first: the loop below overwrites the counts from which duplicates are known.
  SendForDuplicates(casino, first, last);
  // Counts each stamp in the envelopes not yet opened. With five of a stamp in the album and two
  // of them in closed envelopes, the new count is 2; a stamp that is in none of them falls to 0.
  std::map<std::int64_t, int> closed;
  for (const Json& envelope : Album(player)["pending"].Elements())
    for (const Json& stamp : envelope["stamps"].Elements()) ++closed[stamp["stampId"].Int()];
  for (auto& stamp : AllStamps()) {
    if (stamp.Collection() < first || stamp.Collection() > last) continue;
    SetCountOfStamp(player, stamp.id, closed[stamp.id]);
    At(Album(player), "seen/" + std::to_string(stamp.id)) = false;
    At(Album(player), "scored/" + std::to_string(stamp.Collection())) = false;
  }
}

void MoveOn(Casino& casino) {
  // Run this before dealing stamps or telling of the album, as ActiveAlbum, Wish, BookEnvelopes,
  // SendEnvelopes and the login do. Otherwise they would work on a season that is over.
  Player& player = casino.GetPlayer();
  auto isRenewed = [&](const char* end, std::int64_t lasts, int first, int last) {
    std::int64_t ended = Album(player)[end].Int();
    if (ended > Now()) return false;
    // An end of 0 means that no season has begun, so there is nothing to pay or clear. Otherwise
    // the unclaimed prizes go out first, because the second call wipes the counts and scored flags
    // that they are worked out from.
    if (ended > 0) SendUnclaimed(casino, first, last), BeginCollectionsAnew(casino, first, last);
    // Counted from now and not from the old end, so somebody who stayed away for several seasons
    // gets one renewal and a full new season.
    At(Album(player), end) = Now() + lasts;
    return true;
  };
  // This is also true on a new player's first visit, which therefore raises the album's id as
  // well.
  if (isRenewed("ends", AlbumLasts, 1, RegularCollections)) {
    Add(At(Album(player), "id"), 1);
    At(Album(player), "round") = 0;
  }
  // The glossy season runs on its own clock. It has no id or round, so the result isn't needed.
  isRenewed("glossyEnds", GlossyLasts, RegularCollections + 1, AllCollections);
  // A wish in the last second is on its way for a while.
  std::erase_if(At(Album(player), "genies").MakeList(),
                [](const Json& genie) { return genie["ends"].Int() + 3 * Second <= Now(); });
}

// Two thirds of the album, with duplicates enough for every claw.
void FillForVeteran(Player& player) {
  if (!player["isVeteran"].Bool()) return;
  for (auto& stamp : AllStamps()) {
    int place = stamp.id % 100;
    // Leaves out every third stamp: collection 2 lacks places 1, 4, 7 and so on. Collection 1
    // lacks only places 2 and 5, as its places from 7 on are always given, and two missing stamps
    // are few enough for CollectionSale.
    if ((place + stamp.Collection()) % 3 == 0 && (stamp.Collection() > 1 || place < 7)) continue;
    // Only even places get duplicates. Place 6 of collection 2 gets 1 + 2 + 1 = 4 stamps, while an
    // odd place gets one.
    SetCountOfStamp(player, stamp.id, place % 2 == 0 ? 1 + stamp.Collection() % 3 + place / 6 : 1);
    At(Album(player), "seen/" + std::to_string(stamp.id)) = true;
  }
}

// ---- The album ----

std::vector<int> EnvelopesOfPackage(std::int64_t id) {
  // Package 3 holds the third, second and first stamp types; package 1 holds the first type three
  // times. Ids outside 1 to 5 are taken as the nearest of these.
  int best = FirstStampType + static_cast<int>(std::clamp<std::int64_t>(id, 1, Packages)) - 1;
  return {best, std::max(best - 1, FirstStampType), FirstStampType};
}

bool IsAlbumCompleted(Player& player) {
  // Goes by the scored flags and not by the stamps, so the album counts as completed only after
  // each regular collection's prize has been collected. Glossy collections don't matter.
  for (int id = 1; id <= RegularCollections; ++id)
    if (!IsScored(id, player)) return false;
  return true;
}

// Since they came, an envelope may have held what they were to grant.
void FindWishesForGenies(Player& player) {
  Json::List genies;
  for (Json genie : Album(player)["genies"].Elements()) {
    // The list passed along holds the genies already settled in this loop, so each choice can take
    // the earlier ones into account. The album's own list is replaced only at the end.
    At(genie, "genieType") = GenieWithWish(static_cast<int>(genie["genieType"].Int()), genies, player);
    genies.push_back(genie);
  }
  At(Album(player), "genies") = genies;
}

Json ActiveAlbum(Casino& casino, Player& player) {
  MoveOn(casino);
  FindWishesForGenies(player);
  // A copy, taken after the two calls above so that it has their new end dates and genies.
  const Json kept = Album(player);
  Json album = Json::Object{{"albumId", kept["id"]},
                            {"endData", DateText(kept["ends"].Int())},
                            {"totalWin", PrizeOfAlbum(player)},
                            {"completed", IsAlbumCompleted(player)},
                            {"albumRoundCounter", kept["round"]},
                            {"isAlbumRankingAvailable", true},
                            {"isClawMachineEnabled", !kept["clawIsOff"].Bool()},
                            {"nextClawUseDate", DateText(kept["clawRestsUntil"].Int())},
                            {"allActiveNewGenieStamps", kept["genies"]},
                            {"guaranteedCollectionSaleData", CollectionSale(casino)}};
  for (int id = 1; id <= RegularCollections; ++id) Append(At(album, "collections"), DescribeCollection(id, player));
  // The switch is part of the loop's condition: without glossy stamps, the loop ends before its
  // first turn.
  for (int id = RegularCollections + 1; id <= AllCollections && !casino.IsOn("no glossy"); ++id) {
    Json glossy = DescribeCollection(id, player);
    At(glossy, "sticky") = Json::Object{{"endDate", DateText(kept["glossyEnds"].Int())}, {"isShowTimer", true}};
    At(glossy, "availablePrizesData") = GlossyPrizes(id);
    Append(At(album, "stickyCollections"), glossy);
  }
  // One of each stamp stays in the album, so three of a kind add the tickets of two.
  for (auto& stamp : Duplicates(casino))
    Add(At(album, "tickets"), (CountOfStamp(player, stamp.id) - 1) * TicketsOfType(stamp.type));
  for (int id = 1; id <= Packages; ++id) {
    // Uses the same function as BookEnvelopes, so that the envelopes shown for a package are those
    // it grants.
    Json::List envelopes = ListOf(EnvelopesOfPackage(id), [&](int type) {
      return Json::Object{{"envelopeId", type}, {"envelopeType", type}, {"count", 1}};
    });
    Append(At(album, "envelopePackage"), Json::Object{{"id", id}, {"envelopeList", envelopes}});
  }
  return album;
}

void MarkSeen(const Json& asked, Player& player) {
  // Ids of unknown stamps are passed over, or the question could fill the album with flags for
  // stamps that don't exist.
  for (auto& id : asked["stampIds"].Elements())
    if (FindStamp(id.Int())) At(Album(player), "seen/" + id.Text()) = true;
}

Json ScoreCollection(Casino& casino, const Json& question, Player& player) {
  auto asked = question["collectionId"].Int();
  // Clamped so that the lookups below stay in range; an id that the clamp has changed is then
  // refused. Asked for 12, this looks at collection 8 and refuses.
  int id = static_cast<int>(std::clamp<std::int64_t>(asked, 1, AllCollections));
  if (id != asked || !IsComplete(id, player) || IsScored(id, player)) return Refusal("nothing to score");
  // Set before anything is granted, so a repeated question is refused and the prize is paid once.
  At(Album(player), "scored/" + std::to_string(id)) = true;
  KeepPaid(Album(player), id, PrizeOfCollection(id, player));
  SendPrizes(casino, {Json::Object{{"giftType", AlbumBoosterGift}}}, "stampsCollection");
  Json answer = Collected(player, PrizeOfCollection(id, player));
  if (id <= RegularCollections) return answer;
  for (auto& prize : GlossyPrizes(id)) Append(At(answer, "messages"), GrantPrize(casino, prize, "stickyCollection"));
  // Read after the glossy prizes are granted, so that the sum includes whatever they have changed.
  At(answer, "voraCoins") = Coins(player);
  return answer;
}

// The album begins again, with doubled prizes.
Json ScoreAlbum(Casino& casino, Player& player) {
  if (!IsAlbumCompleted(player)) return Refusal("the album is not completed");
  // Must be worked out before the round is raised below, or the first completed album would
  // already pay double.
  Json answer = Collected(player, PrizeOfAlbum(player));
  // Also clears the scored flags that IsAlbumCompleted asks for, so a second question about the
  // same round is refused.
  BeginCollectionsAnew(casino, 1, RegularCollections);
  Add(At(Album(player), "round"), 1);
  At(answer, "advanceAlbumToNextRoundInfo") = Json::Object{{"albumRoundCounter", Album(player)["round"]}};
  return answer;
}

// ---- Genies ----

void BookGenie(Json& message, Player& player) {
  // Without hours a genie lasts a day, and without a type it is of type 1. Both are written back
  // to the message, so that the game is told what was booked.
  auto hours = message["hours"].Int() > 0 ? message["hours"].Int() : 24;
  auto type = std::max<std::int64_t>(message["genieType"].Int(), 1);
  At(message, "hours") = hours;
  At(message, "genieType") = type;
  Append(At(Album(player), "genies"), Json::Object{{"genieId", message["id"]},
                                                   {"genieType", type},
                                                   {"ends", Now() + hours * Hour},
                                                   {"endDateToUse", DateText(Now() + hours * Hour)}});
}

Json Wish(Casino& casino, const Json& asked, Player& player) {
  MoveOn(casino);
  auto* stamp = FindStamp(asked["stampId"].Int());
  Json* genie = Find(At(Album(player), "genies"), "genieId", asked["genieId"]);
  if (!stamp || !genie) return Refusal("no such genie or stamp");
  bool isOfItsKind = stamp->Genie() == (*genie)["genieType"].Int();
  // While the album isn't completed, the stamp must be of the genie's kind and still missing. Once
  // it is, any stamp may be wished for. A wish that fails returns before the genie is removed, so
  // it can be used again.
  if (!IsAlbumCompleted(player) && (!isOfItsKind || CountOfStamp(player, stamp->id) > 0))
    return Json::Object{{"isSuccess", false}};
  // The copy is needed: genie points into the list that is being erased from, and the elements
  // move while they are compared.
  std::erase(At(Album(player), "genies").MakeList(), Json(*genie));
  return With(GiveStamps({*stamp}, player), {{"isSuccess", true}, {"stampId", stamp->id}});
}

// ---- Envelopes ----

void PushEnvelopes(Casino& casino, const Json::List& envelopes) {
  if (!envelopes.empty()) casino.Push("open_multiple_stamps_envelop", Json::Object{{"envelops", envelopes}});
}

void Forget(const Json& uniqId, Player& player) {
  // Only the closed envelope goes; the counts of its stamps are left alone. An unknown id removes
  // nothing.
  std::erase_if(At(Album(player), "pending").MakeList(), [&](const Json& each) { return each["uniqId"] == uniqId; });
}

// What was closed while there were glossy stamps holds plain ones then, as if it had come now.
void TakeGlossOffClosed(Casino& casino) {
  Player& player = casino.GetPlayer();
  // Loops over a copy, because Forget and DealEnvelope change the pending list meanwhile.
  for (const Json& closed : Json::List(Album(player)["pending"].Elements())) {
    int type = static_cast<int>(closed["typeId"].Int());
    if (type < FirstGlossyType) continue;
    Forget(closed["uniqId"], player);
    DealEnvelope(casino, type, closed["albumEnvelopeEmitType"].Text(), closed["couponSource"].Text());
    // Relies on DealEnvelope adding the new envelope at the end of the list. With the old id, a
    // later question to delete it still finds it.
    At(At(Album(player), "pending").MakeList().back(), "uniqId") = closed["uniqId"];  // it may have been opened
  }
}

// What the game says about where an envelope comes from.
std::string SourceOf(const std::string& coupon) {
  static const std::pair<const char*, std::set<std::string>> Words[] = {
      {"reedem", {"albumClawMachine"}},
      {"petsPerk", {"petsPerk"}},
      {"piggy", {"piggy"}},
      {"prize@open_immediately",
       {"stickyCollection", "chaseChallenge", "miniGameChallenge", "questChallengesStage", "season_inbox_reward",
        "teamsPass"}},
      {"promo", {"endlessSaleFree"}},
      {"league", {"league"}},
      {"slotsspins", {"slotsHuntSpin"}},
      {"gift", {"announcement", "letter", "rewardPopup"}},
      {"payment", {"buyStorePrize"}},
      {"message", {"storePurchase"}}};
  // Exact names come before the ending below, so "storePurchase" gives "message" and not
  // "payment".
  for (auto& [word, coupons] : Words)
    if (coupons.contains(coupon)) return word;
  return coupon.ends_with("Purchase") ? "payment" : "prize@add_and_show";  // for which the game has no words
}

// A message carries the first of its envelopes; the others are pushed.
void BookEnvelopes(Casino& casino, Json& message) {
  MoveOn(casino);  // or the stamps would go with an album that has ended
  std::string coupon = message["couponSource"].Text();
  int type = static_cast<int>(std::max(message["envelopeTypeId"].Int(), message["envelopeId"].Int()));
  bool isPackage = message["giftType"].Int() == EnvelopePackageGift;
  // An amount that is missing or below 1 gives one envelope, and 500 gives 50.
  auto types = isPackage ? EnvelopesOfPackage(message["envelopePackage"].Int())
                         : std::vector<int>(std::clamp<std::int64_t>(message["amountOfItems"].Int(), 1, 50), type);
  Json::List envelopes = ListOf(types, [&](int each) { return DealEnvelope(casino, each, SourceOf(coupon), coupon); });
  // A package's message carries no envelope, so all three of its envelopes stay in the list to be
  // pushed.
  if (!isPackage) {
    At(message, "EnvelopeData") = envelopes.front();
    envelopes.erase(envelopes.begin());
  }
  if (casino.MayInterrupt("envelopes")) PushEnvelopes(casino, envelopes);
}

// The better the bet, the better the envelope.
constexpr int EnvelopesOfBets[] = {10, 11, 12, 14};

Json::List QualifiedBets(const Json& gameData) {
  // There must be at least one bet option; the "game data" handler returns early when there are
  // none.
  auto& bets = gameData["betOptions"].Elements();
  auto usual = gameData["defualtBetIndex"].Int();
  // Indexes past the end give the highest bet. With ten options and a usual index of 8, the third
  // and fourth bets are both the last option.
  auto at = [&](std::int64_t index) { return bets[std::clamp<std::int64_t>(index, 0, std::ssize(bets) - 1)]; };
  return {bets.front(), at(usual), at(usual + 1), at(usual + 3)};
}

// For an hour after a collection is scored, twice as many are found.
Json Booster(Player& player) {
  std::int64_t ends = Album(player)["boosterEnds"].Int();
  // Gives null once the time is over, which WinEnvelope takes as no booster.
  if (ends <= Now()) return {};
  return Json::Object{{"albumBoosterEndDate", DateText(ends)}, {"albumBoosterMultiple", 2}};
}

void WinEnvelope(Casino& casino, const Spin& spin, Player& player) {
  if (spin.isFree || !casino.IsOpen("envelopes", "album")) return;
  Add(At(Album(player), "spins"), 1);
  std::int64_t waited = Album(player)["spins"].Int();
  bool isFirst = Album(player)["counts"].Size() + Album(player)["pending"].Size() == 0;  // its empty pages promise it
  // HasTurn is asked only after a long enough wait. If it refuses, the count of spins goes on, and
  // that is how a player comes to have waited twice as long.
  if (waited < (isFirst ? SpinsToFirst : SpinsPerEnvelope) || !HasTurn(casino, isFirst ? ForSure : UsualOdds)) return;
  At(Album(player), "spins") = 0;
  // The kept bets are per line, so each is multiplied by the lines played. With bets of 10, 50,
  // 100 and 200 on 20 lines, a total of 2500 reaches three of them and gives type 12.
  auto reached = std::ranges::count_if(Album(player)["qualifiedBets"].Elements(), [&](const Json& lineBet) {
    return lineBet.Int() * spin.question["lastLine"].Int() <= spin.totalBet;
  });
  // A bet below the lowest reaches none and still gets the first type, as if it had reached one.
  int type = EnvelopesOfBets[std::max<std::ptrdiff_t>(reached - 1, 0)];
  // Who has waited for a turn finds two, with a star more. No wait makes up for a higher bet.
  int more = waited >= 2 * SpinsPerEnvelope;
  // The cap keeps the added star from running into the diamond types.
  type = std::min(type + more, FirstDiamondType - 1);
  auto isLucky = [](int oneIn) { return engine::Random::Int(0, oneIn) == 0; };
  // The glossy draw comes only after the diamond one has failed, so the two steps never add up:
  // type 12 becomes 17 or 22.
  if (isLucky(gifts::EnvelopesPerDiamondOne))
    type += 5;
  else if (isLucky(gifts::EnvelopesPerGlossyOne) && !casino.IsOn("no glossy"))
    type += 10;
  int factor = Booster(player).IsNull() ? 1 : 2;  // how often they are found is a matter of turns
  // With a booster and a long wait, 2 * (1 + 1) = 4 envelopes of the same type come at once.
  SendEnvelopes(casino, std::vector(factor * (1 + more), type), "slotsspins");
}

void AnswerEnvelopes(Casino& casino) {
  casino.OnSpin(WinEnvelope);
  casino.OnLogin([&casino](Json& answer, Player& player) {
    if (IsAbsent(casino)) return;
    At(answer, "user/albumBoosterData") = Booster(player);
    At(answer, "user/enableBySwitch/albumBetsWeight") = true;
  });
  casino.OnDocument("game data", [&casino](Json& data, Player& player) {
    if (IsAbsent(casino)) return;
    At(data, "albumBoosterData") = Booster(player);
    if (data["betOptions"].Size() == 0) return;
    const Json::List bets = QualifiedBets(data);
    // Kept in the album too, so that WinEnvelope measures a spin by the same bets that the game
    // was told.
    At(data, "albumsQulifiedBets") = At(Album(player), "qualifiedBets") = bets;
    At(data, "albumBetsByRange") = BetRanges(bets.front().Int(), bets.back().Int(), 0, 1);
    At(data, "albumsQualifiedEnvelopes") = Json::List(std::begin(EnvelopesOfBets), std::end(EnvelopesOfBets));
  });
  for (auto type : {EnvelopeGift, EnvelopePackageGift}) OnPrize(casino, type, BookEnvelopes);
  OnPrize(casino, GenieGift, BookGenie);
  OnPrize(casino, AlbumBoosterGift, [](Json& message, Player& player) {
    // A running booster is extended, not restarted: with 20 minutes left, the new end is 80
    // minutes away.
    At(Album(player), "boosterEnds") = std::max(Now(), Album(player)["boosterEnds"].Int()) + Hour;
    At(message, "albumBoosterData") = Booster(player);
  });
  // The game passes over envelopes among pushed messages: they need a push of their own.
  casino.OnNews("prize sent", [&casino](const Json& message, Player&) {
    const Json& envelope = message["EnvelopeData"];
    // Envelopes of the collection type and those marked "reedem", which SourceOf gives to the claw
    // machine, are pushed even where envelopes may not interrupt.
    bool isAwaited =
        envelope["typeId"].Int() == CollectionEnvelope || envelope["albumEnvelopeEmitType"].Text() == "reedem";
    if (envelope.IsObject() && (isAwaited || casino.MayInterrupt("envelopes"))) PushEnvelopes(casino, {envelope});
  });
  casino.On("delete_peding_envlope", [](const Json& question, Player& player) { Forget(question["uniqId"], player); });
  casino.On("album/delete_multiple_pending_envelopes", [](const Json& asked, Player& player) {
    for (auto& id : asked["uniqIds"].Elements()) Forget(id, player);
  });
}

}  // namespace

Json albums::CollectionSale(Casino& casino) {
  if (!casino.MayInterrupt("collection offer")) return {};
  Player& player = casino.GetPlayer();
  auto isNearlyComplete = [&](std::int64_t id) {
    auto missing = std::ranges::count_if(
        AllStamps(), [&](auto& each) { return each.Collection() == id && CountOfStamp(player, each.id) == 0; });
    // A complete collection isn't offered, nor is one that lacks three stamps or more.
    return missing == 1 || missing == 2;
  };
  std::int64_t onSale = Album(player)["onSale"].Int();  // it stays the same while somebody pays for it
  // Keeps the collection on offer while it lacks one or two stamps, and otherwise takes the lowest
  // that does. The loop can also end on the last collection without having tested it, so the next
  // line asks again.
  for (int id = 1; id <= RegularCollections && !isNearlyComplete(onSale); ++id) onSale = id;
  if (!isNearlyComplete(onSale)) return {};
  At(Album(player), "onSale") = onSale;
  return Json::Object{
      {"collectionId", onSale}, {"storeItemId", SaleItem}, {"storeItem", StoreObject(casino, SaleItem)}};
}

void SendEnvelopes(Casino& casino, const std::vector<int>& types, const std::string& source) {
  if (IsAbsent(casino) || LevelOf(casino.GetPlayer()) < FirstLevel) return;
  MoveOn(casino);
  // Unlike BookEnvelopes, this pushes without asking whether envelopes may interrupt.
  PushEnvelopes(casino, ListOf(types, [&](int type) { return DealEnvelope(casino, type, source, source); }));
}

void AnswerAlbums(Casino& casino) {
  casino.OnNewPlayer(FillForVeteran);
  casino.OnDesign([&casino, film = ServeFilm(casino, "video_album")](Json& design) {
    Json& album = At(design, "managerDesignUnity/stampsAlbum");
    At(album, "isNewAlbum") = true;
    if (casino.IsOn("album video")) At(album, "stampAlbumDynamicVideoConfig/videoClipURL") = film();
  });
  // These two switches are asked once, when the handlers are set up, while the login handler asks
  // them anew each time.
  if (IsAbsent(casino)) InPlaceOfPrizes(casino, PayInPlaceOf);
  if (casino.IsOn("no glossy")) InPlaceOfPrizes(casino, TakeGlossOff);
  casino.OnLogin([&casino](Json& answer, Player& player) {
    // Forgotten before anything else in the login, so that PayInPlaceOf doesn't go on with the bet
    // of an earlier one.
    player.Forget("betForEnvelopes");
    At(answer, "user/isAlbumExist") = !IsAbsent(casino);
    if (IsAbsent(casino)) return;
    MoveOn(casino);
    // Comes after MoveOn, so that the envelopes are dealt anew into the current season, and before
    // the pending ones are told below.
    if (casino.IsOn("no glossy")) TakeGlossOffClosed(casino);
    At(answer, "user/isAlbumRankingAvailable") = true;
    At(answer, "user/isStickyCollectionsActive") = !casino.IsOn("no glossy");
    At(answer, "user/enableBySwitch/albumClawMachine") = !casino.IsOn("no claw");
    if (casino.MayInterrupt("envelopes")) At(answer, "user/pedingEnvelope") = Album(player)["pending"];
  });
  casino.On("album/get_active_album", ActiveAlbum);
  for (auto* endpoint : {"album/set_stamps_is_displayed", "album/set_sticky_stamps_is_displayed"})
    casino.On(endpoint, MarkSeen);
  for (auto* endpoint : {"album/score_stamps_collection", "album/score_sticky_stamps_collection"})
    casino.On(endpoint, ScoreCollection);
  casino.On("album/score_stamps_album", ScoreAlbum);
  casino.On("album/use_genie_stamp_new", Wish);
  AnswerEnvelopes(casino);
  if (!IsAbsent(casino)) OfferLobbyButton(casino, "ENVELOPES");
  // CollectionSale offers this item by the same id, so the two must stay together.
  SellStoreItem(
      casino,
      {.id = SaleItem,
       .name = "collection envelope",
       .cents = 499,
       .prizes = {With(EnvelopePrize(CollectionEnvelope), {{"fromStampsAmountForUI", 2}, {"toStampsAmountForUI", 4}})},
       .hasCoins = true});
}

}  // namespace desk
