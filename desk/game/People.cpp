/*
 * Gives other players a name and a face worked out from their id alone, and compares the player
 * with them. As no name or face is stored, the same id has the same ones wherever it appears.
 * Standings builds a row for the player and each rival and lets Ranked sort and number them, while
 * RankAmong finds just the player's rank without building rows. The tables of paid ranks are read
 * separately, by rank or as a whole.
 */
#include "desk/game/People.h"

#include "desk/server/Player.h"

namespace desk {
namespace {

const std::map<std::int64_t, std::vector<const char*>> Names{
    {FirstGuest, {"Marco", "Priya", "Sam", "Greta", "Lou", "Yuki", "Omar"}},
    {FirstRival,
     {"Stella", "Orion", "Nova", "Leo", "Vega", "Cosmo", "Luna", "Rigel", "Mira", "Atlas", "Lyra", "Castor", "Alba",
      "Sol", "Maia", "Remy", "Esther", "Kai", "Danica"}},
    {FirstCeleb, {"Contessa", "Big Sal", "Aurelio", "Lady Jade", "The Baron", "Mimi",   "Ace",   "Dolores",
                  "Kenji",    "Duchess", "Omar",    "Velvet",    "Sterling",  "Ingrid", "Rocco", "Pearl",
                  "Magnus",   "Coco",    "Dmitri",  "Scarlett",  "Felix",     "Noor",   "Hugo",  "Goldie"}},
    {FirstMate, {"Marla", "Big Tony", "Yuki", "Oskar", "Priya", "Dusty", "Carmen", "Leo", "Nadia", "Finn", "Greta"}}};

constexpr const char* Others[] = {"Ada",  "Bruno", "Carmen", "Dmitri", "Elif", "Femi", "Gus", "Hana", "Ivo",
                                  "Jade", "Kofi",  "Lena",   "Mateo",  "Noor", "Otto", "Pia", "Raj"};

}  // namespace

std::string NameOf(std::int64_t person) {
  // Finds the first group that begins after this id, so the one before it is the id's own. Ids
  // below the first group get a name from Others and an initial: 100 is "Pia K.", by 100 % 17 = 15
  // and 700 % 23 = 10.
  auto next = Names.upper_bound(person);
  if (next == Names.begin())
    return fmt::format("{} {:c}.", Others[person % std::size(Others)], char('A' + person * 7 % 23));
  auto& [first, names] = *std::prev(next);
  // Names repeat when a group runs out: 3108 is 7 past the first guest, and 7 % 7 leads back to
  // "Marco".
  return names[(person - first) % names.size()];
}

std::string FaceOf(std::int64_t person) {
  return fmt::format("avatars/{}.png", person % 8);
}

PaidRanks PaidAt(std::span<const PaidRanks> table, std::int64_t rank) {
  for (auto& paid : table)
    if (paid.from <= rank && rank <= paid.to) return paid;
  return {};
}

std::int64_t BetsInAll(std::span<const PaidRanks> table) {
  std::int64_t bets = 0;
  // Both ends of a range are paid, hence the one added: ranks 4 to 10 at 5 bets make 7 * 5 = 35.
  for (auto& paid : table) bets += (paid.to - paid.from + 1) * paid.bets;
  return bets;
}

std::int64_t PassedForRivals(std::int64_t passed, std::int64_t length) {
  // Of 600 seconds, 580 give 580 + 20, so the rivals have finished by then and the clamp holds
  // them there.
  return std::clamp<std::int64_t>(passed + passed / 29, 0, length);  // 20 seconds of a tournament's ten minutes
}

// Stops at the first rival who is not ahead, which is right only while their points fall. A tie
// goes to the player: 50 against 80, 50 and 20 is rank 2.
int RankAmong(std::int64_t ownPoints, int rivals, const std::function<std::int64_t(int)>& pointsOf) {
  int rank = 1;
  while (rank <= rivals && pointsOf(rank - 1) > ownPoints) ++rank;
  return rank;
}

Json::List Ranked(Json::List rows, const char* points, const char* rank) {
  // Stable, so equal rows keep their order. Standings puts the player first, which settles ties as
  // RankAmong does.
  std::ranges::stable_sort(rows, std::greater(), [=](const Json& row) { return row[points].Int(); });
  for (int number = 0; Json & row : rows) At(row, rank) = ++number;
  return rows;
}

Json::List Standings(Player& player, std::int64_t ownPoints, std::int64_t first, int rivals,
                     const std::function<std::int64_t(int)>& pointsOf, const char* points, const char* rank) {
  Json::List rows{
      Json::Object{{"name", "Lucky"}, {"guid", player["guid"]}, {"isCurrentPlayer", true}, {points, ownPoints}}};
  for (int rival = 0; rival < rivals; ++rival)
    rows.push_back(Json::Object{{"name", NameOf(first + rival)},
                                {"guid", first + rival},
                                {"img", FaceOf(first + rival)},
                                {points, pointsOf(rival)}});
  return Ranked(rows, points, rank);
}

}  // namespace desk
