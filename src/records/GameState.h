// What rooms below the shell know of the running game: the player, the server's design, whether it is connected. The
// game manager derives from it and keeps it up to date.
#pragma once

#include <memory>
#include <string>

#include "core/Names.h"
#include "core/RunState.h"
#include "core/VoraEvent.h"

namespace objectLogic {
class AppDesign;
struct ManagerSlots;
class User;
}  // namespace objectLogic

class GameState : public RunState {
 public:
  static inline std::shared_ptr<objectLogic::User> user;            // none before the first login
  static inline std::shared_ptr<objectLogic::AppDesign> AppDesign;  // none until the server sent it
  static inline bool isConnected = false;                           // to the game server
  static inline bool finishedVisualLoading = false;                 // the loading screen has gone

  static inline std::shared_ptr<objectLogic::ManagerSlots>
      managerSlots;                                      // the machines; none until the lobby has asked for them
  static inline std::string RecentSlotSceneID;           // the machine that the player asked for last
  static inline bool isGameResourceReadyToLoad = false;  // the first design is in
  static inline bool LoadingLobbyComplete = false;       // the lobby knows its machines

  static bool IsTabletOrIpad();  // by the size of the screen in inches, and its shape

  static inline Event<> OnReceivedManagers;  // with each login: the manager documents are there
  static inline Event<> OnLoaderEndedEvent;  // the loading screen has played out
  static inline VoraEvent OnManagerDesignUnityReady{"On Manager Design Unity Ready"};
};
