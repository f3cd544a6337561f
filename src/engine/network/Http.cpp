/*
 * Runs HTTP requests from the main loop: Send wraps a request in a transfer, hands it to the
 * transport and returns a handle; a later Step lets the transport work, ends what is late and
 * delivers the answers. A transfer stays in the shared running list until Step finds it ended,
 * even one that fails at once, so its callback isn't called from within Send.
 */
#include "engine/network/Http.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Words.h"
#include "engine/network/CurlTransport.h"
#include "engine/network/HttpTransfer.h"

namespace engine {
namespace {

constexpr double LongestSilence = 30;

struct HttpState {
  std::shared_ptr<HttpTransport> transport;
  std::vector<std::shared_ptr<HttpTransfer>> running;
};

HttpState& State() {
  static auto& state = *new HttpState;  // transfers may still be on their way when the program ends
  return state;
}

}  // namespace

std::string HttpHeaders::First(std::string_view name) const {
  for (const auto& [each, value] : *this) {
    if (IsSameWord(each, name)) return value;
  }
  return {};
}

int HttpHeaders::Count(std::string_view name) const {
  return static_cast<int>(
      std::count_if(begin(), end(), [&](const auto& each) { return IsSameWord(each.first, name); }));
}

void HttpCall::Cancel() {
  if (IsDone()) return;
  // Set before Fail, so that Step drops the transfer without calling its handler.
  _transfer->_cancelled = true;
  if (_transfer->HasEnded()) return;
  State().transport->Stop(_transfer);
  _transfer->Fail("The request was cancelled");
}
bool HttpCall::IsDone() const {
  return !_transfer || _transfer->_delivered || _transfer->_cancelled;
}
double HttpCall::Progress() const {
  return _transfer ? _transfer->Progress() : 0;
}

HttpCall Http::Send(HttpRequest request, Action<const HttpAnswer&> done) {
  auto& state = State();
  if (!state.transport) state.transport = std::make_shared<CurlTransport>();
  // Two downloads of one file would write to the same part file. One that has ended and only waits
  // for its delivery doesn't count.
  bool isFileTaken = std::any_of(state.running.begin(), state.running.end(), [&](const auto& each) {
    return !request.file.empty() && each->Request().file == request.file && !each->HasEnded();
  });
  auto transfer = std::make_shared<HttpTransfer>(std::move(request), std::move(done));
  if (isFileTaken) transfer->Fail("The same file is being downloaded already");
  state.running.push_back(transfer);
  if (!transfer->HasEnded()) state.transport->Start(transfer);
  return HttpCall(transfer);
}

void Http::Step() {
  auto& state = State();
  if (state.running.empty()) return;
  state.transport->Step();

  double now = Clock::UnscaledTime();
  // A copy, since handlers may send further requests and change the list; those have their turn in
  // the next Step.
  auto running = state.running;
  for (const auto& transfer : running) {
    const auto& request = transfer->Request();
    // With a limit of 5, a request ends 5 seconds after its start even while bytes still flow.
    bool isLate = request.timeLimit > 0 ? now - transfer->_startedAt >= request.timeLimit
                                        : now - transfer->_movedAt >= LongestSilence;
    if (!transfer->HasEnded() && isLate) {
      state.transport->Stop(transfer);
      transfer->Fail("There was no answer in time");
    }
    if (transfer->_progress != transfer->_toldProgress && !transfer->_cancelled) {
      transfer->_toldProgress = transfer->_progress;
      Guard("telling the progress of a request", [&] { request.onProgress(transfer->_progress); });
    }
    if (!transfer->HasEnded()) continue;
    std::erase(state.running, transfer);
    if (transfer->_cancelled) continue;
    // Set before the handler runs, so a Cancel from inside it does nothing.
    transfer->_delivered = true;
    Guard("handling the answer to a request", [&] { transfer->_done(transfer->_answer); });
  }
}

void Http::SetTransport(std::shared_ptr<HttpTransport> transport) {
  auto& state = State();
  for (const auto& transfer : state.running) {
    if (transfer->HasEnded()) continue;
    state.transport->Stop(transfer);
    transfer->Fail("The connection was given up");
  }
  state.transport = transport ? std::move(transport) : std::make_shared<CurlTransport>();
}

}  // namespace engine
