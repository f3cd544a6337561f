// What opens by an edge of the screen, over a machine, which makes room for it. A hint that only passes by moves no
// jackpots.
#pragma once

#include "core/Names.h"

class TakesRoom : public Component {
 public:
  static std::vector<Box> AllOnScreen(bool withHints);  // in pixels, with some air

 private:
  void OnCreated() override;
  void OnDestroyed() override;
  bool IsSeen() const;

  bool isHint = false;
  BOOST_DESCRIBE_CLASS(TakesRoom, (Component), (), (), (isHint))
};
