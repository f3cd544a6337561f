// The seam between Socket.IO and what carries its frames.
#pragma once

#include <memory>
#include <string>

#include "engine/network/WebAddress.h"

namespace engine {

// One WebSocket. It opens by itself, and hangs up when destroyed, after what was sent.
class SocketLine {
 public:
  virtual ~SocketLine() = default;
  virtual void Send(std::string frame) = 0;      // before it is open, too
  virtual bool Receive(std::string& frame) = 0;  // the next text frame, if one has come
  virtual bool IsClosed() const = 0;
  virtual std::string Problem() const = 0;  // why it closed
};

class SocketTransport {
 public:
  virtual ~SocketTransport() = default;
  virtual std::unique_ptr<SocketLine> Open(const WebAddress& address) = 0;
  virtual void Step() = 0;
};

}  // namespace engine
