/*
 * Finds the level that opens a feature for one player, judged by the level stored at the first
 * call.
 */
#include "desk/game/Openings.h"

#include "desk/game/slots/Levels.h"

namespace desk {

int OpensFor(Player& player, std::string_view feature) {
  auto& opening = OpeningOf(feature);
  if (!player.Has("levelBeforeSpread")) player["levelBeforeSpread"] = LevelOf(player);  // a new player has 0
  // Chests moved from 3 to 4: a stored level of 3 keeps them open from 3, while a stored 2 waits
  // for 4.
  return player["levelBeforeSpread"].Int() >= opening.before ? std::min(opening.before, opening.level) : opening.level;
}

}  // namespace desk
