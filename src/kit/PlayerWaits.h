// What the player waits for after a tap. The screen is covered until the last copy has gone, which every way out of a
// request or a download sees to; and once the player has gone on, nothing opens any more.
//
//   auto open = [this, wait = PlayerWaits()](const Answer& answer) { if (!wait.IsOver()) Open(answer); };
#pragma once

#include <memory>

#include "core/Names.h"

class PlayerWaits {
 public:
  static constexpr double TimeLimit = 30;   // seconds; then he can do something else
  static constexpr double ForPicture = 10;  // what only lacks its background comes without it

  PlayerWaits();
  bool IsOver() const;
  static bool DoesAny();             // then what nobody asked for stays behind
  static void UncoverForNewScene();  // whoever still waits has been left behind, maybe by an answer that never comes

 private:
  struct Cover;
  std::shared_ptr<Cover> _cover;
};
