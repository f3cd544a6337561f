// What Stone Idol's boxes say, in both of its pick games.
#pragma once

#include "core/Names.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"

namespace BoxPrizes {

constexpr const char *press = "press_but_gral", *bonus_end = "bonus_end";

struct Show {
  std::vector<Ref<Text>> texts;  // by box
  Ref<Object> pickedBox;
  int picked = 0, prize = 0;
  double punchSeconds = 0;
  float othersAlpha = 0;
  Action<> onOpened;
};

bool IsKnown(int prize);
// The picked box trembles and tells its prize; then the others tell theirs.
Routine Reveal(Show show);

}  // namespace BoxPrizes
