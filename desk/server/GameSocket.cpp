/*
 * Plays the server's side of one Socket.IO connection, frame by frame. Take reads what the game
 * sends and hands events to the Server; Emit and the replies go through Send into one queue, from
 * which SendWhatIsDue passes them on when their delay is over. Step has to be called regularly, as
 * it moves the queue and keeps the heartbeat.
 */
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
  Send(fmt::format(R"(0{{"sid":"desk","upgrades":[],"pingInterval":{:.0f},"pingTimeout":{:.0f},"maxPayload":1000000}})",
                   AskEvery * 1000, AnswerWithin * 1000));
}

void GameSocket::Take(const std::string& frame) {
  if (_isGone) return;
  _heardAt = engine::Clock::Steady();
  if (frame.starts_with("40")) {
    _isConnected = true;
    const Json before = Json::Parse(frame.substr(2)).value_or(Json());
    bool isBack = !before["pid"].IsNull();
    // Both numbers count pushes, and the greater one says how far the game has heard: pid 5 with
    // offset 8 goes on from 8.
    if (isBack) _server.PushMissed(*this, std::max(before["pid"].Int(), before["offset"].Int()));
    Send(fmt::format(R"(40{{"sid":"desk","pid":"{}"}})", isBack ? before["pid"].Int() : _server.NumberOfPushes()));
  } else if (frame == "41" || frame == "1") {
    Drop();
  } else if (frame.starts_with("43")) {
    _server.TakeReceipt(frame.substr(2, frame.find('[') - 2));
  } else if (auto message = engine::SocketMessage::Parse(frame)) {
    _server.Hear(*this, message->event, message->payload);
  }
}

void GameSocket::Emit(const std::string& event, std::string_view argument, std::string_view number) {
  if (IsConnected()) Send(engine::SocketMessage::Write(event, argument, number), event);
}

void GameSocket::Drop() {
  // The flag is set before anything is called, so a Drop from within _hangUp ends here.
  if (std::exchange(_isGone, true)) return;
  for (auto& lost : _onTheWay) _server.ForgetPush(lost.event);
  _hangUp();
}

void GameSocket::Send(std::string text, std::string event) {
  // With delays of 0.3 and then 0.1 at time 1.0, the second frame is due at 1.3, not at 1.1.
  double due = engine::Clock::UnscaledTime() + _server.line.NextDelay();
  _onTheWay.push_back(
      {_onTheWay.empty() ? due : std::max(due, _onTheWay.back().due), std::move(text), std::move(event)});
  SendWhatIsDue();
}

void GameSocket::SendWhatIsDue() {
  while (!_onTheWay.empty() && _onTheWay.front().due <= engine::Clock::UnscaledTime()) {
    std::string text = std::move(_onTheWay.front().text);
    _onTheWay.pop_front();
    _send(std::move(text));
  }
}

void GameSocket::Step() {
  SendWhatIsDue();
  AskWhetherGameIsThere();
}

void GameSocket::AskWhetherGameIsThere() {
  double now = engine::Clock::Steady();
  // Any frame since the question counts as an answer, because Take sets _heardAt for each.
  if (_askedAt > _heardAt && now - _askedAt > AnswerWithin) return Drop();
  if (now - _askedAt < AskEvery) return;
  _askedAt = now;
  Send("2");
}

}  // namespace desk
