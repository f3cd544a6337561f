/*
 * Carries one game's WebSocket between a stream and the server. Talk starts the handshake, Join
 * then asks the server for a GameSocket, Listen hands it each incoming message, and Send queues
 * what goes out. The callbacks of pending operations own the conversation; when none is left, it
 * ends and drops its socket.
 */
#include "desk/server/Talk.h"

#include <deque>

#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>

#include "desk/server/GameSocket.h"
#include "desk/server/Server.h"

namespace desk {
namespace {

namespace beast = boost::beast;

// Lives as long as an operation of its own waits.
class Conversation : public std::enable_shared_from_this<Conversation> {
 public:
  explicit Conversation(engine::ByteStream stream) : _stream(std::move(stream)) {}
  ~Conversation() {
    if (_socket) _socket->Drop();
  }

  void Accept(Server& server, const std::string& opening) {
    _stream.text(true);
    // Beast copies the opening before this call returns, so the caller's string may go.
    _stream.async_accept(boost::asio::buffer(opening), [self = shared_from_this(), &server](beast::error_code problem) {
      if (!problem) self->Join(server);
    });
  }

 private:
  void Join(Server& server) {
    // Weak, because the conversation owns the socket that is given these functions: strong ones
    // kept there would make a circle that never ends.
    auto send = [weak = weak_from_this()](std::string frame) {
      if (auto self = weak.lock()) self->Send(std::move(frame));
    };
    auto hangUp = [weak = weak_from_this()] {
      if (auto self = weak.lock()) self->_stream.next_layer().Close();
    };
    _socket = server.Connect(send, hangUp);
    // Offline there is no socket, so no read starts and the conversation ends.
    if (_socket) Listen();
  }

  void Listen() {
    _stream.async_read(_heard, [self = shared_from_this()](beast::error_code problem, size_t) {
      if (problem) return self->_socket->Drop();
      self->_socket->Take(beast::buffers_to_string(self->_heard.data()));
      self->_heard.clear();
      if (!self->_socket->IsGone()) self->Listen();
    });
  }

  void Send(std::string frame) {
    _unsent.push_back(std::move(frame));
    // Beast allows one write at a time, and a longer queue means that one is under way. The frame
    // stays at the front until it is written, for the buffer only points to it.
    if (_unsent.size() == 1) SendNext();
  }

  void SendNext() {
    _stream.async_write(boost::asio::buffer(_unsent.front()),
                        [self = shared_from_this()](beast::error_code problem, size_t) {
                          if (problem) return;  // the reader sees it as well
                          self->_unsent.pop_front();
                          if (!self->_unsent.empty()) self->SendNext();
                        });
  }

  beast::websocket::stream<engine::ByteStream, false> _stream;
  beast::flat_buffer _heard;
  std::deque<std::string> _unsent;
  std::shared_ptr<GameSocket> _socket;
};

}  // namespace

void Talk(Server& server, engine::ByteStream stream, std::string opening) {
  std::make_shared<Conversation>(std::move(stream))->Accept(server, opening);
}

}  // namespace desk
