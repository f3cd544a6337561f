/*
 * Replaces the network under the engine's HTTP and Socket.IO with direct calls into a Server.
 * Exchange hands each request to the server and keeps the answers as Deliveries, which bring head
 * and body bit by bit as the phone line allows. Line joins one engine socket to one GameSocket
 * through a queue of frames. Everything moves when the engine steps its transports, and the server
 * must outlive them.
 */
#include "desk/server/InProcess.h"

#include <deque>

#include <boost/beast/http/status.hpp>

#include "desk/server/GameSocket.h"
#include "desk/server/Server.h"
#include "engine/basics/Clock.h"
#include "engine/basics/FrameMeter.h"
#include "engine/network/HttpTransfer.h"
#include "engine/network/SocketIo.h"
#include "engine/network/SocketTransport.h"
#include "engine/network/WebAddress.h"

namespace desk {
namespace {

using engine::Clock;
using engine::FrameMeter;

// An answer that is coming in.
class Delivery {
 public:
  Delivery(std::shared_ptr<engine::HttpTransfer> transfer, Server::Response response)
      : _transfer(std::move(transfer)), _response(std::move(response)) {}

  // Brings what has arrived by now. Whether nothing more comes.
  bool Bring(const PhoneLine& line) {
    FrameMeter::Stretch games(FrameMeter::Work::Ours);
    if (_transfer->HasEnded()) return true;
    // Status 0 means that there is no answer at all, so the transfer fails before it has seen a
    // head.
    if (_response.status == 0) return _transfer->Fail("The desk is offline"), true;
    BringHead();
    // An answer to HEAD is whole once its head is there; its body is not brought.
    bool isWhole = _transfer->Request().method == "HEAD" || BringBody(line);
    if (isWhole) _response.isCutOff ? _transfer->Fail("The answer was cut off") : _transfer->End();
    return isWhole;
  }

 private:
  void BringHead() {
    if (std::exchange(_hasHead, true)) return;
    auto status = boost::beast::http::int_to_status(static_cast<unsigned>(_response.status));
    // The full length is announced even when the answer will be cut off, as a real server would
    // have done before the line broke.
    _response.headers.emplace_back("Content-Length", std::to_string(_response.body.size()));
    _transfer->TakeHead(_response.status, boost::beast::http::obsolete_reason(status), _response.headers);
  }

  // Whether it has come as far as it ever will.
  bool BringBody(const PhoneLine& line) {
    const std::string_view body = _response.body;
    // Cut off means half the body: of 11 bytes 5 arrive, and then Bring fails the transfer instead
    // of ending it.
    const size_t length = _response.isCutOff ? body.size() / 2 : body.size();
    const size_t until = line.Arrived(length, Clock::UnscaledTime() - _since);
    // Passes on just what is new since the last call. This needs an Arrived that does not go back
    // as time passes.
    _transfer->TakeBody(body.substr(_brought, until - _brought));
    _brought = until;
    _transfer->TakeProgress(0, static_cast<double>(until), static_cast<double>(body.size()));
    return _brought == length;
  }

  std::shared_ptr<engine::HttpTransfer> _transfer;
  Server::Response _response;
  // The time runs from the server's answer, not from the question, so the server's own delay is
  // not counted again as transport.
  double _since = Clock::UnscaledTime();
  size_t _brought = 0;
  bool _hasHead = false;
};

class Exchange : public engine::HttpTransport {
 public:
  explicit Exchange(Server& server) : _server(server) {}
  // Nothing to do here: a stopped transfer has ended, and Bring drops its Delivery at the next
  // step.
  void Stop(const std::shared_ptr<engine::HttpTransfer>&) override {}
  // The list is taken out before the loop, since Bring can lead to Start, which adds to _comingIn.
  // Adding to a vector while walking through it would invalidate the loop.
  void Step() override {
    FrameMeter::Stretch desks(FrameMeter::Work::NotOurs);
    _server.Step();
    // Whoever hears an answer may ask again at once.
    for (auto& each : std::exchange(_comingIn, {}))
      if (!each.Bring(_server.line)) _comingIn.push_back(std::move(each));
  }

  void Start(const std::shared_ptr<engine::HttpTransfer>& transfer) override {
    const auto& asked = transfer->Request();
    auto address = engine::WebAddress::Parse(asked.address);
    Request request{.method = asked.method, .path = address->path, .query = address->query};
    request.headers = asked.headers;
    request.body = asked.body;
    FrameMeter::Stretch desks(FrameMeter::Work::NotOurs);
    // The server may call back within Ask or in a later step. The first part is brought right
    // then, and only what is unfinished goes on the list.
    _server.Ask(request, [this, transfer](Server::Response response) {
      Delivery answer(transfer, std::move(response));
      if (!answer.Bring(_server.line)) _comingIn.push_back(std::move(answer));
    });
  }

 private:
  Server& _server;
  std::vector<Delivery> _comingIn;
};

class Line : public engine::SocketLine {
 public:
  explicit Line(Server& server) {
    // The callback shares the queue rather than pointing to this Line, so a frame that comes after
    // the Line has gone still has a place to go. The hang-up needs no action, as IsClosed asks the
    // socket.
    _socket = server.Connect([frames = _frames](std::string frame) { frames->push_back(std::move(frame)); }, [] {});
  }
  ~Line() override {
    if (_socket) _socket->Drop();
  }
  void Send(std::string frame) override {
    FrameMeter::Stretch desks(FrameMeter::Work::NotOurs);
    if (_socket) _socket->Take(frame);
  }
  bool Receive(std::string& frame) override {
    if (_frames->empty()) return false;
    frame = std::move(_frames->front());
    _frames->pop_front();
    return true;
  }
  bool IsClosed() const override { return !_socket || _socket->IsGone(); }
  std::string Problem() const override { return _socket ? "dropped by the desk" : "the desk is offline"; }

 private:
  std::shared_ptr<std::deque<std::string>> _frames = std::make_shared<std::deque<std::string>>();
  std::shared_ptr<GameSocket> _socket;
};

class Lines : public engine::SocketTransport {
 public:
  explicit Lines(Server& server) : _server(server) {}
  std::unique_ptr<engine::SocketLine> Open(const engine::WebAddress&) override {
    return std::make_unique<Line>(_server);
  }
  // Exchange steps the server as well, so it moves on whichever of the two transports is stepped.
  void Step() override {
    FrameMeter::Stretch desks(FrameMeter::Work::NotOurs);
    _server.Step();
  }

 private:
  Server& _server;
};

}  // namespace

// Both transports keep a reference to the server, so LeaveProcess has to come before its end.
void EnterProcess(Server& server) {
  engine::Http::SetTransport(std::make_shared<Exchange>(server));
  engine::SocketIo::SetTransport(std::make_shared<Lines>(server));
}

void LeaveProcess() {
  engine::Http::SetTransport(nullptr);
  engine::SocketIo::SetTransport(nullptr);
}

}  // namespace desk
