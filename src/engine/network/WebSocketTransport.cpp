/*
 * Carries text frames over WebSockets with Boost.Beast, all on one io_context. Nothing moves by
 * itself: WebSocketTransport::Step runs whatever handlers are ready, on the caller's thread, so
 * the queues need no lock. A WebSocketLine is the owner's handle, while the Wire behind it is kept
 * alive by its pending handlers and can finish sending and closing after the line is gone.
 */
#include "engine/network/WebSocketTransport.h"

#include <deque>

#include <boost/asio/ssl/context.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>

#include "engine/network/ByteStream.h"
#include "engine/network/Certificates.h"

namespace engine {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;

// Never destroyed: that would wait for a name look-up that is stuck.
asio::io_context& Context() {
  static auto& context = *new asio::io_context(1);
  return context;
}

// The WebSocket itself. It lives until its last operation has ended, which may be after its line.
class Wire : public std::enable_shared_from_this<Wire> {
 public:
  Wire(WebAddress address, asio::ssl::context* tls)
      : _address(std::move(address)), _stream(Context(), tls), _patience(Context()) {}

  std::deque<std::string> received;
  bool isClosed = false;
  std::string problem;

  void Start() {
    _stream.next_layer().Connect(_address.host, _address.port, [self = shared_from_this()](beast::error_code failure) {
      failure ? self->End(failure) : self->Greet();
    });
  }

  void Send(std::string frame) {
    _unsent.push_back(std::move(frame));
    // One write at a time: a size of 1 means that none is under way, otherwise SendNext goes on by
    // itself.
    if (_isReady && _unsent.size() == 1) SendNext();
  }

  // A wire that is not ready is dropped at once. Otherwise the closing waits for unsent frames,
  // whose last write calls SayGoodbye, and after three seconds the connection is dropped in any
  // case.
  void HangUp() {
    _isHangingUp = true;
    if (!_isReady) return Drop();
    if (_unsent.empty()) SayGoodbye();
    _patience.expires_after(std::chrono::seconds(3));  // the other side may be long gone
    _patience.async_wait([self = shared_from_this()](beast::error_code) { self->Drop(); });
  }

 private:
  void Greet() {
    // Frames sent before the handshake ended have been waiting in the queue and go out now.
    auto greeted = [self = shared_from_this()](beast::error_code failure) {
      if (failure) return self->End(failure);
      self->_isReady = true;
      if (!self->_unsent.empty()) self->SendNext();
      self->Listen();
    };
    _stream.async_handshake(_address.Authority(), _address.path + "?" + _address.query, greeted);
  }

  void Listen() {
    _stream.async_read(_heard, [self = shared_from_this()](beast::error_code failure, size_t) {
      if (failure) return self->End(failure);
      // Binary frames are passed over; only text reaches the line.
      if (self->_stream.got_text()) self->received.push_back(beast::buffers_to_string(self->_heard.data()));
      self->_heard.clear();
      self->Listen();
    });
  }

  void End(beast::error_code failure) {
    problem = failure.message();
    isClosed = true;
    // A cancelled wait still calls its handler, so a wire that is hanging up is dropped right
    // away.
    _patience.cancel();
  }

  void SendNext() {
    _stream.text(true);
    // The buffer only points at the front frame, which must stay in the queue until the write
    // ends. Adding to the back of a deque does not move it.
    _stream.async_write(asio::buffer(_unsent.front()), [self = shared_from_this()](beast::error_code problem, size_t) {
      if (problem) return;  // the reader sees it as well
      self->_unsent.pop_front();
      if (!self->_unsent.empty()) return self->SendNext();
      if (self->_isHangingUp) self->SayGoodbye();
    });
  }

  void SayGoodbye() {
    _stream.async_close(websocket::close_code::normal,
                        [self = shared_from_this()](beast::error_code) { self->Drop(); });
  }

  void Drop() { _stream.next_layer().Close(); }

  WebAddress _address;
  websocket::stream<ByteStream, false> _stream;
  beast::flat_buffer _heard;
  asio::steady_timer _patience;
  std::deque<std::string> _unsent;
  bool _isReady = false, _isHangingUp = false;
};

class WebSocketLine : public SocketLine {
 public:
  explicit WebSocketLine(std::shared_ptr<Wire> wire) : _wire(std::move(wire)) {}
  // A wire that has ended already has nothing left to close.
  ~WebSocketLine() override {
    if (!_wire->isClosed) _wire->HangUp();
  }
  void Send(std::string frame) override { _wire->Send(std::move(frame)); }
  bool Receive(std::string& frame) override {
    if (_wire->received.empty()) return false;
    frame = std::move(_wire->received.front());
    _wire->received.pop_front();
    return true;
  }
  bool IsClosed() const override { return _wire->isClosed; }
  std::string Problem() const override { return _wire->problem; }

 private:
  std::shared_ptr<Wire> _wire;
};

std::unique_ptr<SocketLine> Dial(const WebAddress& address, asio::ssl::context* tls) {
  auto wire = std::make_shared<Wire>(address, tls);
  // Cannot be done in the constructor, because shared_from_this needs an owner first.
  wire->Start();
  return std::make_unique<WebSocketLine>(wire);
}

}  // namespace

std::unique_ptr<SocketLine> WebSocketTransport::Open(const WebAddress& address) {
  // A context that ran out of work is stopped, and would run no handler of the new wire.
  if (Context().stopped()) Context().restart();
  if (!address.secure) return Dial(address, nullptr);
  asio::ssl::context certificates(asio::ssl::context::tls_client);
  Certificates::AddTo(certificates.native_handle());
  return Dial(address, &certificates);
}

void WebSocketTransport::Step() {
  // poll runs what is ready and returns without waiting, so a frame of the game is not held up.
  if (!Context().stopped()) Context().poll();
}

}  // namespace engine
