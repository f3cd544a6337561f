// What the network asks of the rooms above it. Each of those rooms plugs its answers in.
#pragma once

#include <functional>

#include "core/Hook.h"
#include "core/Names.h"

namespace neighbours {

// A system pop-up over the main canvas that tells how the connection is.
struct ConnectionPopup {
  const char* prefabPath;
  const char* name;
  bool notifiesAll = false;  // the pop-ups that are open are told that it comes and goes
  Action<> onAnswer;
};
struct OpenedPopup {
  std::function<bool()> isOpen;
  std::function<void()> exit;
};
inline Hook<OpenedPopup(const ConnectionPopup& popup)> openConnectionPopup;
inline Hook<Ref<Object>()> mainCanvas;  // such pop-ups are put off until then, and forgotten with it

inline Hook<void()> returnToLobby;  // with its scene loaded anew

inline Hook<bool()> areReelsTurning;  // socketAPI::TellHeldNews follows

// The player's account is in use on another device. Asked once more while the alert is up, it does nothing.
inline Hook<void()> showLoginToMultiPlatformAlert;
inline Hook<bool()> isInReConnectionProcess;  // from that alert to the end of the login that follows

}  // namespace neighbours
