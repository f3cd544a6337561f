// What rooms below the shell know of the running game: the player, the server's design, whether it is connected. The
// game manager derives from it and keeps it up to date.
#pragma once

#include <memory>

#include "core/Names.h"
#include "core/RunState.h"
#include "core/VoraEvent.h"

namespace objectLogic {
class User;
class AppDesign;
}  // namespace objectLogic

class GameState : public RunState {
 public:
  static inline std::shared_ptr<objectLogic::User> user;            // none before the first login
  static inline std::shared_ptr<objectLogic::AppDesign> AppDesign;  // none until the server sent it
  static inline bool isConnected = false;                           // to the game server
  static inline bool finishedVisualLoading = false;                 // the loading screen has gone

  static bool IsTabletOrIpad();  // by the size of the screen in inches, and its shape

  static inline Event<> OnReceivedManagers;  // a fetch of the manager documents was applied
  static inline Event<> OnLoaderEndedEvent;  // the loading screen has played out
  static inline VoraEvent OnManagerDesignUnityReady{"On Manager Design Unity Ready"};
};
