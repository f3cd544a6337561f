// A pick game whose boxes show what they hold at once, and all together soon after the last one is picked.
#pragma once

#include "slots/engine/popups/SelectBonusGame.h"

class QuickPick : public SelectBonusGame {
 protected:
  void OnStart() override;
  // Takes the lid off. False when the box is to be shown as empty.
  virtual bool Open(BonusGameContainer& box, bool hasPrize) = 0;

 private:
  void Reveal(const DiscoverPrizeData& prize);
  BOOST_DESCRIBE_CLASS(QuickPick, (SelectBonusGame), (), (), ())
};
