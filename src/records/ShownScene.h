// Which scene the player is in, as far as rooms below the shell know. The scene manager derives from it and keeps it up
// to date.
#pragma once

#include <string>

#include "core/Names.h"
#include "engine/basics/Words.h"

class ShownScene {
 public:
  static inline std::string currentSceneName;          // none until the first switch
  static inline Event<const std::string&> MovedScene;  // its name, once it is ready
  static inline int visit = 0;                         // counts the scenes that the player has set out for

  static bool IsLobby() { return currentSceneName.empty() || currentSceneName.starts_with("lobby"); }
  static bool IsSlot() { return SmallLetters(currentSceneName).starts_with("slot"); }  // a machine
};

// Where the player was when he asked for something. Whoever has to wait for an answer or a download takes it along, and
// opens nothing once the player has gone on.
//
//   auto open = [this, here = Visit()] { if (!here.IsOver()) Open(); };
class Visit {
 public:
  bool IsOver() const { return _number != ShownScene::visit; }

 private:
  int _number = ShownScene::visit;
};
