// Carries Socket.IO frames over the network, in WebSockets.
#pragma once

#include "engine/network/SocketTransport.h"

namespace engine {

class WebSocketTransport : public SocketTransport {
 public:
  std::unique_ptr<SocketLine> Open(const WebAddress& address) override;
  void Step() override;
};

}  // namespace engine
