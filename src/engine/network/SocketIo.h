// A Socket.IO connection that looks after itself: events come and go as JSON, a lost connection is made anew.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/basics/Action.h"

namespace engine {

class SocketTransport;

// An event as it came. All of it is JSON text.
struct SocketMessage {
  std::string event;
  std::string payload;            // the first argument
  std::string arguments;          // all of them, without brackets
  std::string frame;              // the whole frame, with the event's name
  std::string number;             // by which the server wants a receipt; else empty
  std::shared_ptr<void> receipt;  // goes out once nobody holds on to it any more

  // Reads an event's frame, as `42["name",{"a":1}]`. None when it is broken or belongs to another namespace.
  static std::optional<SocketMessage> Parse(std::string_view frame);
  static std::string Write(std::string_view event, std::string_view argument, std::string_view number = {});
};

class SocketIo : public Living {
 public:
  using Listener = Action<const SocketMessage&>;

  // An http or https address. Its own path and query are kept; without a path it is "/socket.io/". Throws when it is
  // malformed.
  explicit SocketIo(const std::string& address);
  ~SocketIo() override;

  // Opens it, and keeps it open until Close. While it waits before another try, this tries at once.
  void Open();
  void Close();
  bool IsOpen() const;

  // Besides the server's events there are three of the connection's own: "connect", each time it stands; "disconnect",
  // each time it is lost or closed; "error", each time it could not be made. Listeners stay through all of that.
  void On(const std::string& event, Listener listener);
  void Off(const std::string& event, const Listener& listener);
  void Off(const std::string& event);

  // Sends an event with one argument in JSON, or with none. False when the connection is not open: nothing is kept.
  bool Emit(const std::string& event, const std::string& json = {});

  static void Step();
  // Who carries the connections opened from now on; none: the network.
  static void SetTransport(std::shared_ptr<SocketTransport> transport);

 private:
  class Connection;
  std::shared_ptr<Connection> _connection;
};

}  // namespace engine
