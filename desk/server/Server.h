// The stand-in game server: it answers a game at a desk, keeps its player, and misbehaves on request. It runs in the
// game's own thread. Answers are written from the protocol's names, never from the game's records, so that a misspelt
// member shows.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "desk/server/Certificate.h"
#include "desk/server/PackageShelf.h"
#include "desk/server/PhoneLine.h"
#include "desk/server/Player.h"
#include "desk/server/Request.h"

namespace desk {

class GameSocket;
class Loopback;

struct ServerSettings {
  std::string playerFile;
  std::string folder;        // its files are served by their paths
  std::string eventVersion;  // what the game hangs on to the names of its events
  std::string packages;      // folders of content, each served as one file; none: content/packages/
};

class Server {
 public:
  explicit Server(ServerSettings settings = {});
  ~Server();

  // Answers an endpoint (the path behind "v3/", or the whole path) or an event.
  using Handler = std::function<Reply(const Request&, Player&)>;
  void On(const std::string& name, Handler handler);
  std::function<std::optional<Reply>(const Request&, Player&)> refuse;  // asked first: whom it answers goes no further

  Player& GetPlayer() { return _player; }
  const PackageShelf& Packages() const { return _packages; }  // at Address() + "packages/" and their names
  // To every connected game, under this very name. Whoever wants to know that one has heard it is told so.
  void Push(const std::string& event, const Reply& message, std::function<void()> onHeard = {});
  bool IsHeard() const;            // by any game
  bool HasPushesUnderWay() const;  // over the line
  void PushMissed(GameSocket& socket, std::int64_t lastHeard);
  void TakeReceipt(const std::string& number);
  void ForgetPush(const std::string& event) { _pushed.erase(event); }  // it went with its socket
  std::int64_t NumberOfPushes() const { return _pushesSoFar; }
  void Later(double seconds, std::function<void()> work);

  // What was asked, oldest first, as far as it is remembered.
  std::vector<Request> Asked(const std::string& name) const;
  void ForgetAsked() { _asked.clear(); }
  const std::set<std::string>& Unanswered() const { return _unanswered; }  // names that nobody knows here
  const std::set<std::string>& Pushed() const { return _pushed; }

  // Faults of one name follow each other; those of "*" befall every name without one of its own.
  void Misbehave(const std::string& name, Fault fault);
  void Behave() { _faults.clear(); }
  void SetOnline(bool online);  // off: nothing answers, nothing connects, and every socket is lost
  void DropSockets();
  PhoneLine line;  // by which all that it says travels

  // Answers everything that Http and SocketIo send, whatever the address, under the engine's clock.
  void AnswerInProcess();
  // Answers on the loopback as a real server does, with TLS when there is a certificate. Port 0: any free one.
  void Listen(std::uint16_t port = 0, const Certificate* certificate = nullptr);
  std::string Address() const;  // as "http://127.0.0.1:40123/"
  void Step();

  // For those who carry requests to the server. A response without a status is a connection that just ends.
  struct Response {
    int status = 0;
    engine::HttpHeaders headers;
    std::string body;
    bool isCutOff = false;  // in the middle of the body
  };
  using Respond = std::function<void(Response)>;
  void Ask(Request request, const Respond& respond);
  // None when it is offline.
  std::shared_ptr<GameSocket> Connect(std::function<void(std::string)> send, std::function<void()> hangUp);
  void Hear(GameSocket& socket, std::string event, const std::string& argument);

 private:
  struct Task {
    double due;
    std::function<void()> work;
  };
  struct Stamped {
    std::int64_t stamp = 0;
    Reply reply;
  };

  Respond OverTheLine(Respond respond);
  std::string EndpointName(const std::string& path) const;
  std::optional<Fault> TakeFault(const std::string& name);
  void Remember(const Request& request);
  Reply Answer(const Request& request);
  Reply AnswerOnce(const Request& request);
  Response Finish(Reply reply) const;

  ServerSettings _settings;
  Player _player;
  PackageShelf _packages;
  std::map<std::string, Handler> _handlers;
  std::map<std::string, std::deque<Fault>> _faults;
  std::deque<Request> _asked;
  std::set<std::string> _unanswered, _pushed;
  std::map<std::string, Stamped> _lastAnswers;  // by endpoint
  std::vector<Task> _tasks;
  std::vector<std::shared_ptr<GameSocket>> _sockets;
  struct PastPush {
    std::string event, arguments, number;  // no number: nobody wants to know whether it was heard
  };
  std::deque<PastPush> _lastPushes;                       // for games that lose their connection
  std::map<std::string, std::function<void()>> _onHeard;  // by number
  std::int64_t _pushesSoFar = 0;
  bool _isOnline = true, _isInProcess = false;
  std::unique_ptr<Loopback> _loopback;  // last: it uses all of the above
};

}  // namespace desk
