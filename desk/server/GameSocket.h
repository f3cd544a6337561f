// One game connected to the stand-in server by Socket.IO.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace desk {

class Server;

class GameSocket : public std::enable_shared_from_this<GameSocket> {
 public:
  GameSocket(Server& server, std::function<void(std::string)> send, std::function<void()> hangUp);

  void Take(const std::string& frame);
  void Emit(const std::string& event, std::string_view argument, std::string_view number = {});
  void Step();
  void Drop();

  bool IsConnected() const { return _isConnected && !_isGone; }
  bool IsGone() const { return _isGone; }
  bool IsSilent() const { return _onTheWay.empty(); }  // else the game has yet to hear something

  std::string room;  // none: it hears what is pushed to everybody

 private:
  struct Frame {
    double due;
    std::string text, event;
  };
  void Send(std::string text, std::string event = {});  // none overtakes another
  void SendWhatIsDue();
  void AskWhetherGameIsThere();  // now and then

  Server& _server;
  std::function<void(std::string)> _send;
  std::function<void()> _hangUp;
  bool _isConnected = false, _isGone = false;
  std::deque<Frame> _onTheWay;
  double _askedAt, _heardAt;
};

}  // namespace desk
