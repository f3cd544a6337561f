#include "desk/server/GameSocket.h"

#include "desk/server/Server.h"
#include "engine/basics/Clock.h"
#include "engine/network/SocketIo.h"

namespace desk {
namespace {

constexpr double AskEvery = 25, AnswerWithin = 20;

}  // namespace

GameSocket::GameSocket(Server& server, std::function<void(std::string)> send, std::function<void()> hangUp)
    : _server(server),
      _send(std::move(send)),
      _hangUp(std::move(hangUp)),
      _askedAt(engine::Clock::Steady()),
      _heardAt(_askedAt) {
  _send(
      fmt::format(R"(0{{"sid":"desk","upgrades":[],"pingInterval":{:.0f},"pingTimeout":{:.0f},"maxPayload":1000000}})",
                  AskEvery * 1000, AnswerWithin * 1000));
}

void GameSocket::Take(const std::string& frame) {
  if (_isGone) return;
  _heardAt = engine::Clock::Steady();
  if (frame == "40") {
    _isConnected = true;
    _send(R"(40{"sid":"desk"})");
  } else if (frame == "41" || frame == "1") {
    Drop();
  } else if (auto message = engine::SocketMessage::Parse(frame)) {
    _server.Hear(*this, message->event, message->payload);
  }
}

void GameSocket::Emit(std::string_view event, std::string_view argument) {
  if (IsConnected()) _send(engine::SocketMessage::Write(event, argument));
}

void GameSocket::Drop() {
  if (!std::exchange(_isGone, true)) _hangUp();
}

void GameSocket::Step() {
  double now = engine::Clock::Steady();
  if (_askedAt > _heardAt && now - _askedAt > AnswerWithin) return Drop();
  if (now - _askedAt < AskEvery) return;
  _askedAt = now;
  _send("2");
}

}  // namespace desk
