// Keeps the player's own row of a leaderboard in sight: a copy of it shows while the row itself is scrolled away.
//
//   <list name="_ranking" component="PinnedRow"/>       _ranking->Get<PinnedRow>()->Pin(ownRow, copyOfIt);
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"

class PinnedRow : public Designed {
 public:
  void Pin(const Ref<Object>& row, const Ref<Object>& copy);

 private:
  void ShowCopyIfNeeded();

  Ref<Object> _row, _copy;

  BOOST_DESCRIBE_CLASS(PinnedRow, (Designed), (), (), ())
};
