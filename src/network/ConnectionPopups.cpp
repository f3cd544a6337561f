/*
 * Opens and closes the pop-ups about a slow and a lost connection. Each has a Warning that holds
 * its delayed opening and, later, the open pop-up, and Kill ends both. OpenNetworkErrorPopup
 * closes the slow one before it looks at the request.
 */
#include "network/ConnectionPopups.h"

#include "engine/motion/Job.h"
#include "network/HttpProvider.h"
#include "network/Neighbours.h"
#include "records/GameState.h"

namespace http {
namespace {

struct Warning {
  Job opening;
  neighbours::OpenedPopup popup;

  bool IsOpen() const { return popup.isOpen && popup.isOpen(); }
  void Kill() {
    // Job and pop-up are each taken out of the struct before they are ended, so a Kill that comes
    // back from inside exit finds nothing left to close.
    std::exchange(opening, {}).KillSilently();
    if (IsOpen()) Guard("closing a pop-up about the connection", std::exchange(popup, {}).exit);
  }
};

struct Warnings {
  Warning slowConnection, networkError;
};
Warnings& State() {
  // Never deleted, so it stays valid for delayed jobs until the program ends.
  static auto& state = *new Warnings;
  return state;
}

void Open(Warning& warning, const neighbours::ConnectionPopup& popup) {
  if (warning.IsOpen() || neighbours::isInReConnectionProcess()) return;
  Guard("opening a pop-up about the connection", [&] { warning.popup = neighbours::openConnectionPopup(popup); });
}

void AnswerNetworkError() {
  neighbours::returnToLobby();
  HttpProvider::killPopups();
}

}  // namespace

void ShowPopupIfRequestTakeSomeTime(const std::shared_ptr<HttpRequestBase>& request, double delay) {
  auto& slow = State().slowConnection;
  if (slow.opening.IsPending() || !GameState::isConnected) return;
  // The weak pointer doesn't keep the request alive for the sake of a warning. One that is gone by
  // then opens nothing.
  slow.opening = After(delay, neighbours::mainCanvas(), [asked = std::weak_ptr(request), &slow] {
    auto request = asked.lock();
    if (request && !request->HasEnded())
      Open(slow, {"Prefab/popups/SlowConnectionPopup", "slots_connection_error_popup"});
  });
}

void ShowNetworkErrorPopup(const std::shared_ptr<HttpRequestBase>& request, double delay) {
  auto& lost = State().networkError;
  if (lost.opening.IsPending()) return;
  lost.opening = After(delay, neighbours::mainCanvas(), [asked = std::weak_ptr(request)] {
    auto request = asked.lock();
    request ? OpenNetworkErrorPopup(*request) : KillSlowPopup();
  });
}

void OpenNetworkErrorPopup(const HttpRequestBase& request) {
  KillSlowPopup();
  // An answer may have come during the delay; then only the slow pop-up is closed.
  if (!request.HasEnded()) TellOfLostConnection();
}

void TellOfLostConnection() {
  Open(State().networkError, {"Prefab/popups/NetworkErrorPopup", "network_error_popup", true, &AnswerNetworkError});
}

void KillSlowPopup() {
  State().slowConnection.Kill();
}
void KillLostConnectionPopup() {
  State().networkError.Kill();
}

}  // namespace http
