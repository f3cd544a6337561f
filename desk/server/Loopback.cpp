#include "desk/server/Loopback.h"

#include <deque>

#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

#include "desk/server/GameSocket.h"
#include "desk/server/Server.h"

namespace desk {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::use_awaitable;
using asio::ip::tcp;

constexpr std::uint64_t LargestRequest = 64 << 20;

template <class Stream>
constexpr bool IsSecure = !std::is_same_v<Stream, beast::tcp_stream>;

// Sends frames to a game, one after the other.
template <class Stream>
class FrameSender : public std::enable_shared_from_this<FrameSender<Stream>> {
 public:
  explicit FrameSender(Stream stream) : stream(std::move(stream)) {}

  void Send(std::string frame) {
    _unsent.push_back(std::move(frame));
    if (_unsent.size() > 1) return;
    asio::co_spawn(stream.get_executor(), SendAll(this->shared_from_this()), asio::detached);
  }

  websocket::stream<Stream> stream;

 private:
  static asio::awaitable<void> SendAll(std::shared_ptr<FrameSender> self) {
    while (!self->_unsent.empty()) {
      co_await self->stream.async_write(asio::buffer(self->_unsent.front()), use_awaitable);
      self->_unsent.pop_front();
    }
  }

  std::deque<std::string> _unsent;
};

// Waits for an answer that the server may give at once, later or never.
asio::awaitable<Server::Response> Ask(Server& server, Request request) {
  struct Waiting {
    explicit Waiting(const asio::any_io_executor& executor) : signal(executor, asio::steady_timer::time_point::max()) {}
    asio::steady_timer signal;
    std::optional<Server::Response> response;
  };
  auto waiting = std::make_shared<Waiting>(co_await asio::this_coro::executor);
  server.Ask(std::move(request), [waiting](Server::Response response) {
    waiting->response = std::move(response);
    waiting->signal.cancel();
  });
  beast::error_code ignored;
  if (!waiting->response) co_await waiting->signal.async_wait(asio::redirect_error(use_awaitable, ignored));
  co_return std::move(*waiting->response);
}

Request Read(const http::request<http::string_body>& message) {
  std::string target(message.target());
  size_t question = std::min(target.find('?'), target.size());
  Request request{.method = std::string(message.method_string()),
                  .path = target.substr(0, question),
                  .query = target.substr(std::min(question + 1, target.size()))};
  for (const auto& field : message) request.headers.emplace_back(field.name_string(), field.value());
  request.body = message.body();
  return request;
}

template <class Stream>
asio::awaitable<void> Talk(Server& server, Stream stream, http::request<http::string_body> opening) {
  auto sender = std::make_shared<FrameSender<Stream>>(std::move(stream));
  co_await sender->stream.async_accept(opening, use_awaitable);
  sender->stream.text(true);
  auto socket = server.Connect([sender](std::string frame) { sender->Send(std::move(frame)); },
                               [sender] { beast::get_lowest_layer(sender->stream).close(); });
  if (!socket) co_return;

  struct Farewell {
    std::shared_ptr<GameSocket> socket;
    ~Farewell() { socket->Drop(); }
  } farewell{socket};
  beast::flat_buffer buffer;
  while (!socket->IsGone()) {
    co_await sender->stream.async_read(buffer, use_awaitable);
    socket->Take(beast::buffers_to_string(buffer.data()));
    buffer.clear();
  }
}

template <class Stream>
asio::awaitable<void> Serve(Server& server, Stream stream) {
  if constexpr (IsSecure<Stream>) co_await stream.async_handshake(asio::ssl::stream_base::server, use_awaitable);
  beast::flat_buffer buffer;
  for (bool goesOn = true; goesOn;) {
    http::request_parser<http::string_body> parser;
    parser.body_limit(LargestRequest);
    co_await http::async_read(stream, buffer, parser, use_awaitable);
    auto message = parser.release();
    if (websocket::is_upgrade(message)) {
      co_await Talk(server, std::move(stream), std::move(message));
      co_return;
    }

    auto response = co_await Ask(server, Read(message));
    if (response.status == 0) co_return;
    http::response<http::string_body> answer;
    answer.result(static_cast<unsigned>(response.status));
    for (const auto& [name, value] : response.headers) answer.insert(name, value);
    answer.content_length(response.body.size());
    answer.keep_alive(message.keep_alive());
    if (response.isCutOff) response.body.resize(response.body.size() / 2);
    if (message.method() != http::verb::head) answer.body() = std::move(response.body);
    co_await http::async_write(stream, answer, use_awaitable);
    goesOn = message.keep_alive() && !response.isCutOff;
  }
}

}  // namespace

struct Loopback::State {
  Server& server;
  asio::io_context context{1};
  tcp::acceptor acceptor{context};
  std::unique_ptr<asio::ssl::context> identity;

  asio::awaitable<void> Accept() {
    for (;;) {
      beast::tcp_stream stream(co_await acceptor.async_accept(use_awaitable));
      stream.socket().set_option(tcp::no_delay(true));
      if (identity) {
        asio::ssl::stream<beast::tcp_stream> secure(std::move(stream), *identity);
        asio::co_spawn(context, Serve(server, std::move(secure)), asio::detached);
      } else {
        asio::co_spawn(context, Serve(server, std::move(stream)), asio::detached);
      }
    }
  }
};

Loopback::Loopback(Server& server, std::uint16_t port, const Certificate* certificate)
    : _state(new State{.server = server}) {
  if (certificate) {
    _state->identity = std::make_unique<asio::ssl::context>(asio::ssl::context::tls_server);
    _state->identity->use_certificate(asio::buffer(certificate->certificate), asio::ssl::context::pem);
    _state->identity->use_private_key(asio::buffer(certificate->key), asio::ssl::context::pem);
  }
  tcp::endpoint here(asio::ip::address_v4::loopback(), port);
  _state->acceptor.open(here.protocol());
  _state->acceptor.set_option(tcp::acceptor::reuse_address(true));
  _state->acceptor.bind(here);
  _state->acceptor.listen();
  asio::co_spawn(_state->context, _state->Accept(), asio::detached);
}

Loopback::~Loopback() = default;

std::string Loopback::Address() const {
  return fmt::format("{}://127.0.0.1:{}/", _state->identity ? "https" : "http",
                     _state->acceptor.local_endpoint().port());
}

void Loopback::Step() {
  _state->context.poll();
}

}  // namespace desk
