// What is seen, and where on the screen: to compare a page with itself in another shape.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/Game.h"

class Sight {
 public:
  explicit Sight(engine::TestGame& game);  // watches for a moment: what moves by itself counts as being there only

  std::vector<std::string> DifferencesTo(const Sight& wanted) const;
  std::vector<std::string> Faults() const;  // what can be tapped or read, and isn't all on the screen

 private:
  struct Thing {
    engine::Box box;  // in pixels
    bool rolls = false, isCut = false, moves = false;
  };
  using Things = std::map<std::string, Thing>;  // by path
  static Things Look();

  Things _things;
  std::set<std::string> _tappable;
};
