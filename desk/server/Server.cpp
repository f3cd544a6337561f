/*
 * Answers a game's HTTP requests and socket events with registered handlers, and pushes events to
 * its sockets. Both kinds of question are remembered and, unless a planned fault stops them, reach
 * Answer; an HTTP request passes through AnswerOnce first, which repeats a known reply, and its
 * response travels by OverTheLine. Whatever must wait, a slow answer or a delayed fault, becomes a
 * task that runs only in Step, so Step has to be called again and again. Step also lets go of
 * sockets that are gone.
 */
#include "desk/server/Server.h"

#include <fmt/chrono.h>

#include "desk/server/Files.h"
#include "desk/server/GameSocket.h"
#include "desk/server/InProcess.h"
#include "desk/server/Loopback.h"
#include "desk/server/Rooms.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"

namespace desk {
namespace {

constexpr size_t RequestsRemembered = 1000, PushesRemembered = 200;

std::string HalfOf(const std::string& text) {
  return text.substr(0, text.size() / 2);
}

}  // namespace

Server::Server(ServerSettings settings)
    : _settings(std::move(settings)), _player(_settings.playerFile), _packages(_settings.packages) {
  On("health", [](const Request&, Player&) { return Json::Object{{"healthy", true}}; });
}

Server::~Server() {
  if (_isInProcess) {
    DropSockets();  // a game that goes after its server still says goodbye
    LeaveProcess();
  }
  // Waiting answers and open sockets belong to connections that go with the loopback.
  _tasks.clear();
  _sockets.clear();
}

void Server::On(const std::string& name, Handler handler) {
  _handlers[name] = std::move(handler);
}

// Each one carries its number. What is said in a room is told anew to whoever comes back there.
void Server::Push(const std::string& event, const Reply& message, std::function<void()> onHeard) {
  const std::string room = RoomOf(message);
  std::string arguments = message.body, number;
  if (room.empty()) {
    // The number becomes a second argument: as push 8, the body {"a":1} goes out as {"a":1},"8".
    arguments += fmt::format(R"(,"{}")", ++_pushesSoFar);
    if (onHeard) {
      number = std::to_string(_pushesSoFar);
      _onHeard[number] = std::move(onHeard);
    }
    _lastPushes.push_back({event, arguments, number});
    if (_lastPushes.size() > PushesRemembered) _lastPushes.pop_front();
  }
  bool isOwed = room.empty();  // what is said in an empty room is owed to nobody
  for (const auto& socket : _sockets) {
    if (socket->room != room) continue;
    socket->Emit(event, arguments, number);
    isOwed |= socket->IsConnected();
  }
  if (isOwed) _pushed.insert(event);
}

bool Server::IsHeard() const {
  return std::ranges::any_of(_sockets, [](const auto& socket) { return socket->IsConnected(); });
}

bool Server::HasPushesUnderWay() const {
  return std::ranges::any_of(_sockets, [](const auto& socket) { return socket->IsConnected() && !socket->IsSilent(); });
}

void Server::PushMissed(GameSocket& socket, std::int64_t lastHeard) {
  // With 250 pushes so far and 30 as the last heard, 220 are missing, but only the latest 200 are
  // kept and sent. A number above the count gives 0 instead of a step past the end.
  auto missed = std::clamp<std::int64_t>(_pushesSoFar - lastHeard, 0, std::ssize(_lastPushes));
  for (auto push = _lastPushes.end() - missed; push != _lastPushes.end(); ++push) {
    _pushed.insert(push->event);
    socket.Emit(push->event, push->arguments, push->number);
  }
}

void Server::TakeReceipt(const std::string& number) {
  // Taken out before the call, so a second receipt with the same number does nothing, and the work
  // may push again without disturbing the map.
  if (auto heard = _onHeard.extract(number)) heard.mapped()();
}

void Server::Later(double seconds, std::function<void()> work) {
  _tasks.push_back({engine::Clock::UnscaledTime() + seconds, std::move(work)});
}

std::vector<Request> Server::Asked(const std::string& name) const {
  std::vector<Request> found;
  std::copy_if(_asked.begin(), _asked.end(), std::back_inserter(found),
               [&](const Request& each) { return each.name == name; });
  return found;
}

void Server::Remember(const Request& request) {
  _asked.push_back(request);
  if (_asked.size() > RequestsRemembered) _asked.pop_front();
}

void Server::Misbehave(const std::string& name, Fault fault) {
  _faults[name].push_back(fault);
}

void Server::SetOnline(bool online) {
  _isOnline = online;
  if (!online) DropSockets();
}

void Server::DropSockets() {
  for (const auto& socket : _sockets) socket->Drop();
}

// Of this name, of all that begin like "packages/*", or of all.
std::optional<Fault> Server::TakeFault(const std::string& name) {
  for (const std::string& each : {name, name.substr(0, name.find('/') + 1) + "*", std::string("*")}) {
    auto found = _faults.find(each);
    if (found == _faults.end() || found->second.empty()) continue;
    Fault fault = found->second.front();
    // The copy is made before the count falls: with 2, two calls get the fault and the second
    // removes it. Below 0 it stays in front, and those queued behind it are not reached.
    if (fault.times > 0 && --found->second.front().times == 0) found->second.pop_front();
    return fault;
  }
  return {};
}

void Server::AnswerInProcess() {
  _isInProcess = true;
  EnterProcess(*this);
}

void Server::Listen(std::uint16_t port, const Certificate* certificate) {
  _loopback = std::make_unique<Loopback>(*this, port, certificate);
}

std::string Server::Address() const {
  return _loopback ? _loopback->Address() : "http://desk/";
}

void Server::Step() {
  if (_loopback) _loopback->Step();
  double now = engine::Clock::UnscaledTime();
  auto firstDue =
      std::stable_partition(_tasks.begin(), _tasks.end(), [now](const Task& task) { return task.due > now; });
  // Moved out before they run, because work may call Later, which adds to _tasks. What it adds
  // waits for another Step, even with no delay.
  std::vector<Task> due(std::make_move_iterator(firstDue), std::make_move_iterator(_tasks.end()));
  _tasks.erase(firstDue, _tasks.end());
  std::stable_sort(due.begin(), due.end(), [](const Task& a, const Task& b) { return a.due < b.due; });
  for (const auto& task : due) engine::Guard("working at the desk", task.work);

  for (const auto& socket : _sockets) socket->Step();
  std::erase_if(_sockets, [](const auto& socket) { return socket->IsGone(); });
}

// "/any/v12/login/local_login" and "/login/local_login" are the same endpoint.
std::string Server::EndpointName(const std::string& path) const {
  size_t start = 0;
  while (start < path.size()) {
    size_t end = std::min(path.find('/', start), path.size());
    std::string_view part(path.data() + start, end - start);
    // In "/any/v12/login/local_login" the empty part and "any" are passed over, and the name
    // begins after "v12". A bare "v" is no version, "v1.2" is one. A path that ends with its
    // version gives an empty name.
    if (part.size() > 1 && part[0] == 'v' && part.find_first_not_of("0123456789.", 1) == part.npos) {
      return path.substr(std::min(end + 1, path.size()));
    }
    start = end + 1;
  }
  return path.substr(std::min(path.find_first_not_of('/'), path.size()));
}

Reply Server::Answer(const Request& request) {
  auto found = _handlers.find(request.name);
  if (found == _handlers.end()) {
    // A handler goes before a package, and a package before a file of the same path.
    if (auto package = _packages.Serve(request)) return *package;
    if (auto file = ServeFile(_settings.folder, request)) return *file;
    _unanswered.insert(request.name);
    engine::Console::Log("Desk: nobody answers \"{}\"", request.name);
    return request.IsEvent() ? Reply() : Reply::Status(404, "nobody answers here");
  }
  // Stays in place if the guarded work stops before a reply is assigned.
  Reply reply = Reply::Status(500, "the desk has failed");
  engine::Guard("answering at the desk", [&] {
    // A refusal keeps the handler from running; Save follows either way.
    auto refusal = refuse ? refuse(request, _player) : std::nullopt;
    reply = refusal ? *refusal : found->second(request, _player);
    _player.Save();
  });
  return reply;
}

// A game that waits too long asks again, with the same time stamp. It must not pay twice. A refusal changes nothing, so
// the answer before it stays known.
Reply Server::AnswerOnce(const Request& request) {
  std::int64_t stamp = request.Record()["tse"].Int();
  if (stamp == 0) return Answer(request);
  // One stamp is kept for each endpoint: of 5, 5, 6 the second gets the stored reply and the third
  // replaces it.
  Stamped& last = _lastAnswers[request.name];
  if (last.stamp == stamp) return last.reply;
  Reply reply = Answer(request);
  if (!reply.body.starts_with(R"({"error":)")) last = {stamp, reply};
  return reply;
}

Server::Response Server::Finish(Reply reply) const {
  Response response{reply.status, std::move(reply.headers), std::move(reply.body)};
  auto now = std::chrono::system_clock::to_time_t(engine::Clock::Utc());
  response.headers.emplace_back("Date", fmt::format("{:%a, %d %b %Y %H:%M:%S} GMT", fmt::gmtime(now)));
  if (response.headers.Count("Content-Type") == 0) {
    response.headers.emplace_back("Content-Type", "application/json; charset=UTF-8");
  }
  return response;
}

Server::Respond Server::OverTheLine(Respond respond) {
  if (line.IsInstant()) return respond;
  return [this, respond = std::move(respond)](Response response) {
    Later(line.NextDelay(), [respond, response = std::move(response)] { respond(response); });
  };
}

void Server::Ask(Request request, const Respond& answer) {
  if (!_isOnline) return answer({});
  Respond respond = OverTheLine(answer);
  request.name = EndpointName(request.path);
  Remember(request);
  auto fault = TakeFault(request.name);
  if (!fault) return respond(Finish(AnswerOnce(request)));

  switch (fault->kind) {
    case Fault::Kind::Silence:
      // The answer is not called at all, so the asker has to notice by its own waiting.
      return;
    case Fault::Kind::Refusal:
      // No handler runs and no stamp is stored, so the same question can still be answered later.
      return respond(Finish(Reply::Status(fault->status, "refused by the desk")));
    case Fault::Kind::LostSockets:
      DropSockets();
      break;
    default:
      break;
  }
  // From here on the server acts, and only the way back goes wrong. CutOff and Broken spoil the
  // response, not the reply stored for a repeat with the same stamp.
  Response response = Finish(AnswerOnce(request));
  response.isCutOff = fault->kind == Fault::Kind::CutOff;
  if (fault->kind == Fault::Kind::Broken) response.body = HalfOf(response.body);
  if (fault->kind != Fault::Kind::Delay) return respond(response);
  Later(fault->seconds, [answer, response] { answer(response); });  // in place of what the line takes
}

std::shared_ptr<GameSocket> Server::Connect(std::function<void(std::string)> send, std::function<void()> hangUp) {
  if (!_isOnline) return nullptr;
  _sockets.push_back(std::make_shared<GameSocket>(*this, std::move(send), std::move(hangUp)));
  return _sockets.back();
}

void Server::Hear(GameSocket& socket, std::string event, const std::string& argument) {
  Request request{.name = event, .body = argument};
  // The name loses its version for finding handlers and faults; event keeps it, so the answer goes
  // out under the name that was asked.
  if (request.name.ends_with(_settings.eventVersion)) {
    request.name.resize(request.name.size() - _settings.eventVersion.size());
  }
  Remember(request);
  auto fault = TakeFault(request.name);
  if (fault && fault->kind == Fault::Kind::Silence) return;
  if (fault && (fault->kind == Fault::Kind::LostSockets || fault->kind == Fault::Kind::CutOff)) return DropSockets();

  Reply reply;
  if (fault && fault->kind == Fault::Kind::Refusal)
    reply = Reply::Status(fault->status, "refused by the desk");
  else
    reply = Answer(request);
  if (reply.status != 200)
    reply = Json::Object{{"isSocketAPIerror", true}, {"code", reply.status}, {"msg", reply.body}};
  // Before the check for an empty body: a bare ForRoom takes the socket in without sending
  // anything.
  if (std::string room = RoomOf(reply); !room.empty()) socket.room = room;
  if (reply.body.empty()) return;
  if (!reply.event.empty()) event = reply.event + _settings.eventVersion;

  // The game knows an answer by the id of its question.
  const Json question = request.Record();
  auto answer = Json::Parse(reply.body);
  // An id that the handler has set stays. Other JSON objects, error records too, get the one from
  // the question; a text that is no object goes out as it is.
  if (answer && answer->IsObject() && !question["RequestID"].IsNull() && (*answer)["RequestID"].IsNull()) {
    answer->MakeObject()["RequestID"] = question["RequestID"];
    reply.body = answer->Write();
  }
  // After the id is in, since half a text would no longer parse above.
  if (fault && fault->kind == Fault::Kind::Broken) reply.body = HalfOf(reply.body);
  if (!fault || fault->kind != Fault::Kind::Delay) return socket.Emit(event, reply.body);
  // Held weakly: if the socket is gone when the time comes, the answer is dropped, and the waiting
  // task does not keep the socket alive.
  Later(fault->seconds, [caller = socket.weak_from_this(), event, body = reply.body] {
    if (auto socket = caller.lock()) socket->Emit(event, body);
  });
}

}  // namespace desk
