// Keeps the player's own row of a leaderboard in sight: a copy of it shows while the row itself is scrolled away. The
// list ends above the copy then.
//
//   <list name="_ranking" component="PinnedRow"/>       _ranking->Get<PinnedRow>()->Pin(ownRow, copyOfIt);
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"

class PinnedRow : public Designed {
 public:
  void Pin(const Ref<Object>& row, const Ref<Object>& copy);  // without a row the copy always shows

 private:
  void ShowCopyIfNeeded();
  void EndHigher(float by);  // than it was laid out

  Ref<Object> _row, _copy;
  float _endsHigherBy = 0;

  BOOST_DESCRIBE_CLASS(PinnedRow, (Designed), (), (), ())
};
