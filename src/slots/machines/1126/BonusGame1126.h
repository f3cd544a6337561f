// Pumpkin Manor's pick game: a pumpkin bursts only when it is known what it holds.
#pragma once

#include "slots/machines/common/QuickPick.h"

class BonusGame1126 : public QuickPick {
  void OnStart() override;
  bool Open(BonusGameContainer& box, bool hasPrize) override;

  BOOST_DESCRIBE_CLASS(BonusGame1126, (QuickPick), (), (), ())
};
