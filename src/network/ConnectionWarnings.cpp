/*
 * Keeps one Warning each for a slow connection, a lost one and a full device, with the pop-up and
 * the jobs that will open or close it. The Show functions put an opening off, and Open refuses
 * while that pop-up is already up or a reconnection is under way. TellOfLostConnection also sets a
 * time until which the pop-up should stay readable. EndLostConnectionPopup respects that time,
 * while KillLostConnectionPopup closes at once.
 */
#include "network/ConnectionWarnings.h"

#include "engine/content/PackageCache.h"
#include "engine/motion/Job.h"
#include "network/HttpProvider.h"
#include "network/Neighbours.h"
#include "records/GameState.h"

namespace http {
namespace {

constexpr double SecondsToRead = 3;

struct Warning {
  Job opening, closing;
  neighbours::OpenedPopup popup;
  double isReadAt = 0;

  bool IsOpen() const { return popup.isOpen && popup.isOpen(); }
  void Kill() {
    // Both jobs go, so neither a late opening nor an old closing can touch the next pop-up.
    for (Job* job : {&opening, &closing}) std::exchange(*job, {}).KillSilently();
    isReadAt = 0;
    if (IsOpen()) Guard("closing a pop-up about the connection", std::exchange(popup, {}).exit);
  }
};

struct Warnings {
  Warning slowConnection, networkError, fullDevice;
};
Warnings& State() {
  // Never deleted, so the reference that a delayed job captures stays valid.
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

void OpenLostConnectionPopup() {
  Open(State().networkError, {"Prefab/popups/NetworkErrorPopup", "network_error_popup", true, &AnswerNetworkError});
}

}  // namespace

void ShowPopupIfRequestTakeSomeTime(const std::shared_ptr<HttpRequestBase>& request, double delay) {
  auto& slow = State().slowConnection;
  if (slow.opening.IsPending() || !GameState::isConnected) return;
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
  if (!request.HasEnded()) OpenLostConnectionPopup();
}

void TellOfLostConnection() {
  // A full device takes precedence, and then no lost connection is reported.
  if (TellOfFullDevice()) return;
  OpenLostConnectionPopup();
  // Opened at second 100, it is to be readable until 103. Another call while it is open moves this
  // time on.
  State().networkError.isReadAt = Clock::Time() + SecondsToRead;
}

bool TellOfFullDevice() {
  if (PackageDownload::LackedRoom())
    Open(State().fullDevice, {"Prefab/popups/FullDevicePopup", "full_device_popup", true});
  // True even if Open showed nothing new, so the caller still leaves out the other pop-up.
  return PackageDownload::LackedRoom();
}

void KillSlowPopup() {
  State().slowConnection.Kill();
}
void KillLostConnectionPopup() {
  State().networkError.Kill();
}

void EndLostConnectionPopup() {
  auto& lost = State().networkError;
  double secondsLeft = lost.isReadAt - Clock::Time();
  // With isReadAt at 103, an answer at 101 leaves 2 seconds to read, and one at 104 closes the
  // pop-up at once. If none is open, Kill still drops an opening that was put off.
  if (!lost.IsOpen() || secondsLeft <= 0) return lost.Kill();
  // The open pop-up may stay for now, but an opening still waiting has lost its reason.
  std::exchange(lost.opening, {}).KillSilently();
  // Further answers don't start the wait again.
  if (!lost.closing.IsPending()) lost.closing = After(secondsLeft, neighbours::mainCanvas(), &KillLostConnectionPopup);
}

}  // namespace http
