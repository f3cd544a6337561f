#include "desk/game/slots/Catalogue.h"

#include "desk/game/slots/Machine.h"

namespace desk {
namespace {

using slots::Machine;

slots::Seat SeatOf(const Machine& machine, Casino& casino, Player& player) {
  slots::Seat seat{.usualBet = UsualLineBet(LevelOf(player), machine.about.lines) * machine.about.lines,
                   .isGrandDoubled = casino.IsOn("double grand")};
  seat.Read(player["seats"][std::to_string(machine.about.id)]);
  return seat;
}

// One that goes by the bet: the lobby computes it from the player's usual one, which is told for each of 20 lines.
// Its highest "rate" has 32 bits, and in the last levels the bet on a single line has more: there 20 coins count as
// one.
Json RulesOfJackpot(const slots::Description& about, bool isDoubled) {
  int unit = std::max(20 / about.lines, 1);
  return Json::Object{{"linesNum", about.lines},
                      {"minBet", 20.0 / about.lines},
                      {"rate", unit},
                      {"minRate", 1},
                      {"maxRate", 2'000'000'000},
                      {"value", about.jackpotBets.back() * about.lines * unit * (isDoubled ? 2 : 1)}};
}

Json Tile(const Machine& machine, const Json& package, Casino& casino, Player& player) {
  const slots::Description& about = machine.about;
  std::string id = std::to_string(about.id);
  Json::Object tile{
      {"id", id},
      {"name", about.title},
      {"enable", true},
      {"isHot", about.ribbon == "ONFIRE"},
      {"unlock", Json::Object{{"guid", about.id}, {"level", about.unlockLevel}}},
      {"sceneBundle", Json::Object{{"sceneName", "slotGame_" + id}, {"android", package}, {"iOS", package}}}};
  const slots::Seat seat = SeatOf(machine, casino, player);
  // The quest leads into machines before their level does, and what was won there stays within reach.
  if (machine.IsMoreToPlay(seat)) tile.erase("unlock");
  if (!about.ribbon.empty()) tile["ribbon"] = about.ribbon;
  if (about.jackpotBets.empty()) return tile;
  if (about.jackpot == slots::JackpotKind::Classic)
    tile["JackpotLobby"] = RulesOfJackpot(about, seat.isGrandDoubled);
  else
    tile["personalJackpotAmount"] = machine.JackpotAmount(seat, static_cast<int>(about.jackpotBets.size()) - 1);
  return tile;
}

// The game announces one machine of a level.
std::string NameWithOthers(const slots::Description& about) {
  auto others = std::ranges::count_if(Machine::All(), [&](auto& each) {
    return each->about.unlockLevel == about.unlockLevel && each->about.id != about.id;
  });
  return others == 0 ? about.title : about.title + " and " + std::to_string(others) + " more";
}

}  // namespace

Json MachineCatalogue(Casino& casino, Player& player) {
  std::map<std::string, int> versions;
  for (const auto& [name, version] : casino.server.Packages().List()) versions[name] = version;

  Json::List tiles, unlocks;
  for (const auto& machine : Machine::All()) {
    const slots::Description& about = machine->about;
    auto stored = versions.find("machines/" + std::to_string(about.id));
    if (stored == versions.end()) continue;
    Json package =
        Json::Object{{"version", stored->second}, {"path", casino.server.Address() + "packages/" + stored->first}};
    tiles.push_back(Tile(*machine, package, casino, player));
    if (about.unlockLevel > 1)
      unlocks.push_back(Json::Object{
          {"level", about.unlockLevel}, {"name", NameWithOthers(about)}, {"slotsGameId", std::to_string(about.id)}});
  }
  Json catalogue = Json::Object{{"slots", tiles}, {"unlocksInformation", unlocks}};
  casino.AddTo("machines", catalogue);
  return catalogue;
}

Json MachinesOf(Casino& casino, Player& player, const Json& ids) {
  Json::List tiles = MachineCatalogue(casino, player)["slots"].Elements();
  std::erase_if(tiles, [&](const Json& tile) { return !Holds(ids, tile["id"]); });
  return Json::Object{{"slots", tiles}};
}

void AnswerMachineCatalogue(Casino& casino) {
  for (const char* name : {"slot/request_for_manager_slots", "request_for_manager_slots"})
    casino.On(name, MachineCatalogue);
}

}  // namespace desk
