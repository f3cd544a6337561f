#include "engine/network/WebSocketTransport.h"

#include <deque>

#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

#include "engine/network/Certificates.h"

namespace engine {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using asio::use_awaitable;

// Never destroyed: that would wait for a name look-up that is stuck.
asio::io_context& Context() {
  static auto& context = *new asio::io_context(1);
  return context;
}

// The WebSocket itself. It lives until its last operation has ended, which may be after its line.
class Wire {
 public:
  virtual ~Wire() = default;
  virtual void Send(std::string frame) = 0;
  virtual void HangUp() = 0;

  std::deque<std::string> received;
  bool isClosed = false;
  std::string problem;
};

template <class Stream>
class StreamWire : public Wire, public std::enable_shared_from_this<StreamWire<Stream>> {
 public:
  template <class... Args>
  explicit StreamWire(WebAddress address, Args&... args)
      : _address(std::move(address)), _stream(Context(), args...), _patience(Context()) {}

  void Start() {
    auto self = this->shared_from_this();
    asio::co_spawn(Context(), self->Run(), [self](std::exception_ptr failure) {
      try {
        if (failure) std::rethrow_exception(failure);
      } catch (const boost::system::system_error& error) {
        self->problem = error.code().message();
      } catch (const std::exception& error) {
        self->problem = error.what();
      }
      self->isClosed = true;
      self->_patience.cancel();
    });
  }

  void Send(std::string frame) override {
    _unsent.push_back(std::move(frame));
    if (_isReady && _unsent.size() == 1) SendNext();
  }

  void HangUp() override {
    _isHangingUp = true;
    if (!_isReady) return Drop();
    if (_unsent.empty()) SayGoodbye();
    _patience.expires_after(std::chrono::seconds(3));  // the other side may be long gone
    _patience.async_wait([self = this->shared_from_this()](beast::error_code) { self->Drop(); });
  }

 private:
  asio::awaitable<void> Run() {
    asio::ip::tcp::resolver resolver(Context());
    auto found = co_await resolver.async_resolve(_address.host, std::to_string(_address.port), use_awaitable);
    if (_isHangingUp) co_return;
    auto& socket = beast::get_lowest_layer(_stream);
    co_await socket.async_connect(found, use_awaitable);
    socket.socket().set_option(asio::ip::tcp::no_delay(true));
    co_await Secure();
    co_await _stream.async_handshake(_address.Authority(), _address.path + "?" + _address.query, use_awaitable);
    _isReady = true;
    if (!_unsent.empty()) SendNext();

    beast::flat_buffer buffer;
    for (;;) {
      co_await _stream.async_read(buffer, use_awaitable);
      if (_stream.got_text()) received.push_back(beast::buffers_to_string(buffer.data()));
      buffer.clear();
    }
  }

  asio::awaitable<void> Secure() {
    if constexpr (!std::is_same_v<Stream, beast::tcp_stream>) {
      auto& tls = _stream.next_layer();
      tls.set_verify_mode(asio::ssl::verify_peer);
      tls.set_verify_callback(asio::ssl::host_name_verification(_address.host));
      SSL_set_tlsext_host_name(tls.native_handle(), _address.host.c_str());
      co_await tls.async_handshake(asio::ssl::stream_base::client, use_awaitable);
    }
    co_return;
  }

  void SendNext() {
    _stream.text(true);
    _stream.async_write(asio::buffer(_unsent.front()),
                        [self = this->shared_from_this()](beast::error_code problem, size_t) {
                          if (problem) return;  // the reader sees it as well
                          self->_unsent.pop_front();
                          if (!self->_unsent.empty()) return self->SendNext();
                          if (self->_isHangingUp) self->SayGoodbye();
                        });
  }

  void SayGoodbye() {
    _stream.async_close(websocket::close_code::normal,
                        [self = this->shared_from_this()](beast::error_code) { self->Drop(); });
  }

  void Drop() { beast::get_lowest_layer(_stream).close(); }

  WebAddress _address;
  websocket::stream<Stream> _stream;
  asio::steady_timer _patience;
  std::deque<std::string> _unsent;
  bool _isReady = false, _isHangingUp = false;
};

class WebSocketLine : public SocketLine {
 public:
  explicit WebSocketLine(std::shared_ptr<Wire> wire) : _wire(std::move(wire)) {}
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

template <class Stream, class... Args>
std::unique_ptr<SocketLine> Dial(const WebAddress& address, Args&... args) {
  auto wire = std::make_shared<StreamWire<Stream>>(address, args...);
  wire->Start();
  return std::make_unique<WebSocketLine>(wire);
}

}  // namespace

std::unique_ptr<SocketLine> WebSocketTransport::Open(const WebAddress& address) {
  if (Context().stopped()) Context().restart();
  if (!address.secure) return Dial<beast::tcp_stream>(address);
  asio::ssl::context certificates(asio::ssl::context::tls_client);
  Certificates::AddTo(certificates.native_handle());
  return Dial<asio::ssl::stream<beast::tcp_stream>>(address, certificates);
}

void WebSocketTransport::Step() {
  if (!Context().stopped()) Context().poll();
}

}  // namespace engine
