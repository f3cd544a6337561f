#include "desk/game/People.h"

#include <fmt/format.h>

#include <map>
#include <vector>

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
  auto next = Names.upper_bound(person);
  if (next == Names.begin())
    return fmt::format("{} {:c}.", Others[person % std::size(Others)], char('A' + person * 7 % 23));
  auto& [first, names] = *std::prev(next);
  return names[(person - first) % names.size()];
}

std::string FaceOf(std::int64_t person) {
  return fmt::format("avatars/{}.png", person % 8);
}

}  // namespace desk
