#include "engine/network/ByteStream.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl.hpp>

namespace engine {

namespace asio = boost::asio;
using asio::ip::tcp;

struct ByteStream::State {
  using Socket = asio::basic_stream_socket<tcp, executor_type>;
  Socket socket;
  asio::ip::basic_resolver<tcp, executor_type> resolver;
  std::optional<asio::ssl::stream<Socket&>> tls;
  bool isClosed = false;

  void Greet(asio::ssl::stream_base::handshake_type side, Done done) {
    Problem ignored;
    socket.set_option(tcp::no_delay(true), ignored);
    tls ? tls->async_handshake(side, std::move(done)) : done({});
  }
};

ByteStream::ByteStream(asio::io_context& context, asio::ssl::context* tls)
    : _executor(context.get_executor()),
      _state(new State{State::Socket(_executor), decltype(State::resolver)(_executor)}) {
  if (tls) _state->tls.emplace(_state->socket, *tls);
}

void ByteStream::Connect(const std::string& host, std::uint16_t port, Done done) {
  if (auto& tls = _state->tls) {
    tls->set_verify_mode(asio::ssl::verify_peer);
    tls->set_verify_callback(asio::ssl::host_name_verification(host));
    SSL_set_tlsext_host_name(tls->native_handle(), host.c_str());
  }
  auto greet = [state = _state, done](Problem problem, const tcp::endpoint&) {
    problem ? done(problem) : state->Greet(asio::ssl::stream_base::client, done);
  };
  auto connect = [state = _state, done, greet](Problem problem, const tcp::resolver::results_type& found) {
    if (state->isClosed) problem = asio::error::operation_aborted;
    problem ? done(problem) : asio::async_connect(state->socket, found, greet);
  };
  _state->resolver.async_resolve(host, std::to_string(port), connect);
}

void ByteStream::Adopt(int socket, Done done) {
  _state->socket.assign(tcp::v4(), socket);
  _state->Greet(asio::ssl::stream_base::server, std::move(done));
}

void ByteStream::Close() {
  Problem ignored;
  _state->isClosed = true;
  _state->socket.close(ignored);
}

void ByteStream::CloseThen(Done done) {
  Close();
  asio::post(_executor, [done] { done({}); });
}

void ByteStream::Read(asio::mutable_buffer buffer, Moved moved) {
  if (_state->tls) return _state->tls->async_read_some(buffer, std::move(moved));
  _state->socket.async_read_some(buffer, std::move(moved));
}

void ByteStream::Write(asio::const_buffer buffer, Moved moved) {
  if (_state->tls) return _state->tls->async_write_some(buffer, std::move(moved));
  _state->socket.async_write_some(buffer, std::move(moved));
}

}  // namespace engine
