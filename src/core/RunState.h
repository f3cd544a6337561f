// What the core itself has to know of the running game. GameState derives from it.
#pragma once

#include "core/Names.h"

class RunState {
 public:
  static inline bool IsConnectToVoraServer = false;    // the server's design has arrived
  static inline Event<> OnPauseOrFocusWithoutRelogin;  // back from a pause that was short enough
};
