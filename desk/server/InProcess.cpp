#include "desk/server/InProcess.h"

#include <deque>

#include <boost/beast/http/status.hpp>

#include "desk/server/GameSocket.h"
#include "desk/server/Server.h"
#include "engine/basics/FrameMeter.h"
#include "engine/network/HttpTransfer.h"
#include "engine/network/SocketIo.h"
#include "engine/network/SocketTransport.h"
#include "engine/network/WebAddress.h"

namespace desk {
namespace {

using engine::FrameMeter;

class Exchange : public engine::HttpTransport {
 public:
  explicit Exchange(Server& server) : _server(server) {}
  void Stop(const std::shared_ptr<engine::HttpTransfer>&) override {}
  void Step() override {
    FrameMeter::Stretch desks(FrameMeter::Work::NotOurs);
    _server.Step();
  }

  void Start(const std::shared_ptr<engine::HttpTransfer>& transfer) override {
    const auto& asked = transfer->Request();
    auto address = engine::WebAddress::Parse(asked.address);
    Request request{.method = asked.method, .path = address->path, .query = address->query};
    request.headers = asked.headers;
    request.body = asked.body;
    bool wantsBody = asked.method != "HEAD";
    FrameMeter::Stretch desks(FrameMeter::Work::NotOurs);
    _server.Ask(request, [transfer, wantsBody](Server::Response response) {
      FrameMeter::Stretch games(FrameMeter::Work::Ours);
      if (transfer->HasEnded()) return;
      if (response.status == 0) return transfer->Fail("The desk is offline");
      auto status = boost::beast::http::int_to_status(static_cast<unsigned>(response.status));
      size_t length = response.body.size();
      response.headers.emplace_back("Content-Length", std::to_string(length));
      transfer->TakeHead(response.status, boost::beast::http::obsolete_reason(status), response.headers);
      if (wantsBody)
        transfer->TakeBody(std::string_view(response.body).substr(0, response.isCutOff ? length / 2 : length));
      if (response.isCutOff) return transfer->Fail("The answer was cut off");
      transfer->End();
    });
  }

 private:
  Server& _server;
};

class Line : public engine::SocketLine {
 public:
  explicit Line(Server& server) {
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
  void Step() override {
    FrameMeter::Stretch desks(FrameMeter::Work::NotOurs);
    _server.Step();
  }

 private:
  Server& _server;
};

}  // namespace

void EnterProcess(Server& server) {
  engine::Http::SetTransport(std::make_shared<Exchange>(server));
  engine::SocketIo::SetTransport(std::make_shared<Lines>(server));
}

void LeaveProcess() {
  engine::Http::SetTransport(nullptr);
  engine::SocketIo::SetTransport(nullptr);
}

}  // namespace desk
