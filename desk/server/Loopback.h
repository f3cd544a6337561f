// The stand-in server's real side: HTTP and WebSockets on this machine's loopback.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace desk {

class Server;
struct Certificate;

class Loopback {
 public:
  Loopback(Server& server, std::uint16_t port, const Certificate* certificate);
  ~Loopback();
  std::string Address() const;
  void Step();

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace desk
