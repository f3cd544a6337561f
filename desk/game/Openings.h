// The level at which each feature opens. One at a time: the game tells of each when it comes, and leads through most.
//
//   constexpr int FromLevel = OpensAt("chase");
#pragma once

#include <stdexcept>
#include <string_view>

#include "desk/server/Player.h"

namespace desk {

struct Opening {
  std::string_view feature;
  int level;
  int before = level;  // until the levels were spread
};

inline constexpr Opening Openings[] = {{"inbox", 3},
                                       {"chests", 4, 3},
                                       {"piggy", 5},
                                       {"daily wheel", 6, 5},
                                       {"tournaments", 7},
                                       {"vip", 8},
                                       {"scratch cards", 9},
                                       {"album", 10},
                                       {"story", 11},
                                       {"chase", 12},
                                       {"slot hunt", 13},
                                       {"teams", 14},
                                       {"pets", 15},
                                       {"league", 16},
                                       {"quests", 17},
                                       {"key games", 18},
                                       {"squads", 19},
                                       {"lounge", 20},
                                       {"infinite challenges", 21, 20},
                                       {"survivor", 22, 20},
                                       {"endless sale", 23, 12},
                                       {"high rollers", 60}};

constexpr const Opening& OpeningOf(std::string_view feature) {
  for (auto& opening : Openings)
    if (opening.feature == feature) return opening;
  throw std::out_of_range("no feature opens by this name");
}

constexpr int OpensAt(std::string_view feature) {
  return OpeningOf(feature).level;
}

// For this player. Who had it before the levels were spread keeps it.
int OpensFor(Player& player, std::string_view feature);

}  // namespace desk
