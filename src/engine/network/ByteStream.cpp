/*
 * Opens a connection and then passes reads and writes to the TLS layer if there is one, else to
 * the bare socket. Connect looks up the host, lets its addresses race in Reach, and greets over
 * the winner; Adopt goes straight to Greet in the server's role. Pending lookups, tries and timers
 * share ownership of State, so it outlives the ByteStream until they have come back.
 */
#include "engine/network/ByteStream.h"

#include <deque>

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>

namespace engine {

namespace asio = boost::asio;
using asio::ip::tcp;

struct ByteStream::State : std::enable_shared_from_this<State> {
  using Socket = asio::basic_stream_socket<tcp, executor_type>;
  explicit State(const executor_type& executor) : socket(executor), resolver(executor), _turn(executor) {}

  Socket socket;
  asio::ip::basic_resolver<tcp, executor_type> resolver;
  // Refers to socket, so the winning try is moved into that very member, and the layer made in the
  // constructor then speaks over it.
  std::optional<asio::ssl::stream<Socket&>> tls;
  bool isClosed = false;

  void Greet(asio::ssl::stream_base::handshake_type side, Done done) {
    Problem ignored;
    socket.set_option(tcp::no_delay(true), ignored);
    tls ? tls->async_handshake(side, std::move(done)) : done({});
  }

  // An address may swallow all that is sent there, as in a network whose IPv6 is dead. So none has to fail before the
  // next is tried as well, and the first that answers is taken.
  void Reach(const tcp::resolver::results_type& places, const Done& done) {
    _places.assign(places.begin(), places.end());
    TryNext(done);
  }

  void Close() {
    Problem ignored;
    isClosed = true;
    EndSearch();
    socket.close(ignored);
  }

 private:
  void TryNext(const Done& done) {
    constexpr std::chrono::milliseconds HeadStart(250);
    // Over when closed, when a winner is in place, or when every place has had its try. After
    // EndSearch both lists are empty, 0 equals 0, and a late timer starts nothing.
    if (isClosed || socket.is_open() || _tries.size() == _places.size()) return;
    // A deque, because the handler below keeps a reference to this element and emplace_back must
    // not move the earlier ones.
    Socket& next = _tries.emplace_back(socket.get_executor());
    next.async_connect(_places[_tries.size() - 1], [self = shared_from_this(), &next, done](Problem problem) {
      // Checked before next is touched: once the search is over, EndSearch has destroyed the
      // tries, and their aborted handlers still arrive.
      if (!self->isClosed && !self->socket.is_open()) self->Judge(next, problem, done);
    });
    // Setting the time anew cancels the wait before it. Three silent places are thus tried at 0,
    // 250 and 500 ms, while a failure brings the next one on at once.
    _turn.expires_after(HeadStart);
    _turn.async_wait([self = shared_from_this(), done](Problem isOff) {
      if (!isOff) self->TryNext(done);
    });
  }

  void Judge(Socket& tried, Problem problem, const Done& done) {
    // Only the last failure is reported. With three places the first two lead back to TryNext,
    // which does nothing if all are already under way.
    if (problem && ++_failures < _places.size()) return TryNext(done);
    // Must come before EndSearch, which destroys the tried socket along with the others.
    if (!problem) socket = std::move(tried);
    EndSearch();
    problem ? done(problem) : Greet(asio::ssl::stream_base::client, done);
  }

  void EndSearch() {
    _turn.cancel();
    _tries.clear();
    _places.clear();  // the next one's turn may have come in this very moment
  }

  std::vector<tcp::endpoint> _places;
  std::deque<Socket> _tries;  // of the first places, in their order
  size_t _failures = 0;
  asio::steady_timer _turn;
};

ByteStream::ByteStream(asio::io_context& context, asio::ssl::context* tls)
    : _executor(context.get_executor()), _state(std::make_shared<State>(_executor)) {
  if (tls) _state->tls.emplace(_state->socket, *tls);
}

void ByteStream::Connect(const std::string& host, std::uint16_t port, Done done) {
  if (auto& tls = _state->tls) {
    tls->set_verify_mode(asio::ssl::verify_peer);
    tls->set_verify_callback(asio::ssl::host_name_verification(host));
    // Names the host in the TLS greeting, so that a server with several certificates can pick the
    // right one; it has to be set before the handshake in Greet.
    SSL_set_tlsext_host_name(tls->native_handle(), host.c_str());
  }
  auto connect = [state = _state, done](Problem problem, const tcp::resolver::results_type& found) {
    // Close does not cancel the lookup, so its answer may come afterwards and is then reported as
    // aborted.
    if (state->isClosed) problem = asio::error::operation_aborted;
    problem ? done(problem) : state->Reach(found, done);
  };
  _state->resolver.async_resolve(host, std::to_string(port), connect);
}

void ByteStream::Adopt(int socket, Done done) {
  _state->socket.assign(tcp::v4(), socket);
  _state->Greet(asio::ssl::stream_base::server, std::move(done));
}

void ByteStream::Close() {
  _state->Close();
}

void ByteStream::CloseThen(Done done) {
  Close();
  // Posted, so that the handler never runs inside the call that started it, as Asio's callers
  // expect.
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
