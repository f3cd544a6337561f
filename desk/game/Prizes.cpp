#include "desk/game/Prizes.h"

#include "desk/game/Pets.h"

namespace desk {
namespace {

Json Envelopes() {
  Json::List envelopes;
  for (int type = 1; type <= 24; ++type)
    if (type != 9) envelopes.push_back(Json::Object{{"envelopeId", type}, {"evelopeIcon", type}, {"typeId", type}});
  return Json::Object{{"envelopes", envelopes}};
}

// In the order of MissionKind, and then those of the pets' owners.
Json MissionIcons() {
  Json::List icons;
  auto add = [&icons](std::int64_t id, const char* name) {
    icons.push_back(Json::Object{{"id", id}, {"iconVar", 0}, {"icon", name}, {"url", ""}});
  };
  for (const char* name : {"spin", "win", "bet", "big_win", "free_spins", "bonus", "level_up", "collect", "stamps",
                           "wheel", "jackpot", "wild", "friends", "any"})
    add(std::ssize(icons) + 1, name);
  add(PetLevelUp, "level_up");
  add(PetPerk, "stamps");
  add(PetTrick, "big_win");
  return Json::Object{{"icons", icons}};
}

}  // namespace

Json CoinsPrize(std::int64_t coins) {
  return Json::Object{{"giftType", 1}, {"voraCoins", coins}};
}

Json EnvelopePrize(int type, int count) {
  return Json::Object{{"giftType", 6},
                      {"envelopeId", type},
                      {"envelopeTypeId", type},
                      {"amountOfItems", count},
                      {"clientInfo", "x" + std::to_string(count)}};
}

void AnswerPrizes(Casino& casino) {
  casino.On("economy_resource", [](const Request&, Player&) { return Envelopes(); });
  casino.OnManager("managerUnityTaskIcons", MissionIcons);
}

}  // namespace desk
