// Honey Hollow's pick game: each cell of the comb has a sweet of its own behind its wax.
#pragma once

#include "slots/machines/common/QuickPick.h"

class BonusGame1117 : public QuickPick {
  void OnStart() override;
  bool Open(BonusGameContainer& box, bool hasPrize) override;

  std::vector<SpritePtr> sucessSprites;  // by box
  BOOST_DESCRIBE_CLASS(BonusGame1117, (QuickPick), (), (), (sucessSprites))
};
