// Which scene the player is in, as far as rooms below the shell know. The scene manager derives from it and keeps it up
// to date.
#pragma once

#include <string>

#include "core/Names.h"
#include "engine/content/ContentFolder.h"

class ShownScene {
 public:
  static inline std::string currentSceneName;          // none until the first switch
  static inline Event<const std::string&> MovedScene;  // its name, once it is ready

  static bool IsLobby() { return currentSceneName.empty() || currentSceneName.starts_with("lobby"); }
  static bool IsSlot() { return SmallLetters(currentSceneName).starts_with("slot"); }  // a machine
};
