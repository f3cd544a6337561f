#include "desk/server/Loopback.h"

#include <sstream>

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket/rfc6455.hpp>

#include "desk/server/Server.h"
#include "desk/server/Talk.h"
#include "engine/basics/Clock.h"

namespace desk {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;

// 64 MiB, or 67,108,864 bytes. A longer body makes the read fail, and the connection ends without
// an answer.
constexpr std::uint64_t LargestRequest = 64 << 20;

template <class Head>
std::string TextOf(const Head& head) {
  // Beast writes the empty line after the fields, too, so a body can be appended directly.
  std::ostringstream text;
  text << head;
  return text.str();
}

Request Read(const http::request<http::string_body>& message) {
  std::string target(message.target());
  // "/spin?bet=5" gives the path "/spin" and the query "bet=5". Without a question mark both
  // positions are held to the size, because substr throws when it starts beyond the end.
  size_t question = std::min(target.find('?'), target.size());
  Request request{.method = std::string(message.method_string()),
                  .path = target.substr(0, question),
                  .query = target.substr(std::min(question + 1, target.size()))};
  for (const auto& field : message) request.headers.emplace_back(field.name_string(), field.value());
  request.body = message.body();
  return request;
}

// Any page in a browser on this machine could ask here, and play with the player's coins. The game sends neither of the
// first two; a page that has a name of its own for this machine betrays itself by that.
bool IsFromWebPage(const http::request<http::string_body>& message) {
  std::string_view site = message["Sec-Fetch-Site"], host = message[http::field::host];
  // Takes off the port: "localhost:8080" becomes "localhost". Without a colon rfind gives npos,
  // and the name stays whole.
  host = host.substr(0, host.rfind(':'));
  return message.count(http::field::origin) > 0 || site == "cross-site" || site == "same-site" ||
         !(host.empty() || host == "127.0.0.1" || host == "localhost");
}

// One connection's questions, each after the answer to the one before, which may come at once, later or never.
class Visitor : public std::enable_shared_from_this<Visitor> {
 public:
  Visitor(Server& server, engine::ByteStream stream) : _server(server), _stream(std::move(stream)) {}

  // Not part of the constructor, because shared_from_this works only once a shared_ptr owns the
  // Visitor.
  void Adopt(int socket) {
    _stream.Adopt(socket, [self = shared_from_this()](beast::error_code problem) {
      if (!problem) self->Listen();
    });
  }

 private:
  void Listen() {
    // A Beast parser is good for one message, so each question gets a new one. _heard stays, as it
    // may already hold the start of the next question.
    _parser.emplace().body_limit(LargestRequest);
    http::async_read(_stream, _heard, *_parser, [self = shared_from_this()](beast::error_code problem, size_t) {
      if (!problem) self->Ask();
    });
  }

  void Ask() {
    const auto& message = _parser->get();
    if (IsFromWebPage(message)) return Answer({.status = 403});
    // The stream moves out and no operation is left pending, so this Visitor ends while the
    // connection goes on in Talk.
    if (beast::websocket::is_upgrade(message)) return Talk(_server, std::move(_stream), TextOf(message.base()));
    // The line stays open, also when the server forgets the question.
    _waiting.expires_at(asio::steady_timer::time_point::max());
    // This wait has no end of its own; its handler holds the Visitor while the server thinks. The
    // server gets a weak pointer, so an answer after the connection's end finds nobody.
    _waiting.async_wait([self = shared_from_this()](beast::error_code) {});
    _server.Ask(Read(message), [weak = weak_from_this()](Server::Response response) {
      if (auto self = weak.lock()) self->Answer(response);
    });
  }

  void Answer(const Server::Response& response) {
    _waiting.cancel();
    // Nothing is pending any more, so the Visitor goes and its connection closes without a word.
    if (response.status == 0) return;
    const auto& message = _parser->get();
    http::response<http::empty_body> head;
    head.result(static_cast<unsigned>(response.status));
    for (const auto& [name, value] : response.headers) head.insert(name, value);
    // States the full length also for HEAD and for an answer that is cut off; the client can tell
    // from it that something is missing.
    head.content_length(response.body.size());
    head.keep_alive(message.keep_alive());
    _answer = TextOf(head.base());
    if (message.method() != http::verb::head)
      _answer.append(response.body, 0, response.isCutOff ? response.body.size() / 2 : response.body.size());
    // After half an answer the connection must close, else the client would take the next head for
    // the rest of the body.
    _goesOn = message.keep_alive() && !response.isCutOff;
    _sent = 0;
    _answeredAt = engine::Clock::UnscaledTime();
    SendWhatIsDue();
  }

  // The answer comes no faster than the line carries it.
  void SendWhatIsDue() {
    size_t until = _server.line.Arrived(_answer.size(), engine::Clock::UnscaledTime() - _answeredAt);
    // The buffer points into _answer, which must stay unchanged until the handler runs. When
    // nothing is due yet it writes zero bytes, and GoOn waits 20 milliseconds before trying again.
    asio::async_write(_stream, asio::buffer(_answer.data() + _sent, until - _sent),
                      [self = shared_from_this(), until](beast::error_code problem, size_t) {
                        self->_sent = until;
                        if (!problem) self->GoOn();
                      });
  }

  void GoOn() {
    if (_sent < _answer.size()) {
      _waiting.expires_after(std::chrono::milliseconds(20));
      _waiting.async_wait([self = shared_from_this()](beast::error_code) { self->SendWhatIsDue(); });
    } else if (_goesOn) {
      Listen();
    }
  }

  Server& _server;
  engine::ByteStream _stream;
  // Declared after _stream, whose executor it takes.
  asio::steady_timer _waiting{_stream.get_executor()};
  beast::flat_buffer _heard;
  std::optional<http::request_parser<http::string_body>> _parser;
  std::string _answer;
  size_t _sent = 0;
  double _answeredAt = 0;
  bool _goesOn = false;
};

}  // namespace

struct Loopback::State {
  // The order counts: the acceptor is built on the context and has to go before it.
  Server& server;
  asio::io_context context{1};
  tcp::acceptor acceptor{context};
  std::unique_ptr<asio::ssl::context> identity;

  void Accept() {
    acceptor.async_accept([this](beast::error_code problem, tcp::socket socket) {
      if (problem) return;
      std::make_shared<Visitor>(server, engine::ByteStream(context, identity.get()))->Adopt(socket.release());
      // Asks for the next connection. The pending accept also keeps the context from running out
      // of work, after which poll would do nothing.
      Accept();
    });
  }
};

Loopback::Loopback(Server& server, std::uint16_t port, const Certificate* certificate)
    : _state(new State{.server = server}) {
  if (certificate) {
    _state->identity = std::make_unique<asio::ssl::context>(asio::ssl::context::tls_server);
    _state->identity->use_certificate(asio::buffer(certificate->certificate), asio::ssl::context::pem);
    _state->identity->use_private_key(asio::buffer(certificate->key), asio::ssl::context::pem);
  }
  // With port 0 the system picks a free one, which Address reads back from the acceptor.
  tcp::endpoint here(asio::ip::address_v4::loopback(), port);
  _state->acceptor.open(here.protocol());
  // Lets a new start take the same port while old connections still linger in the system. It has
  // to be set before bind.
  _state->acceptor.set_option(tcp::acceptor::reuse_address(true));
  _state->acceptor.bind(here);
  _state->acceptor.listen();
  _state->Accept();
}

// Defined here because unique_ptr needs the whole State to delete it.
Loopback::~Loopback() = default;

std::string Loopback::Address() const {
  return fmt::format("{}://127.0.0.1:{}/", _state->identity ? "https" : "http",
                     _state->acceptor.local_endpoint().port());
}

void Loopback::Step() {
  // Runs what is ready and returns without waiting.
  _state->context.poll();
}

}  // namespace desk
