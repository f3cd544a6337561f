// A connection, plain or with TLS, for Beast to read and write. One type for both, since Beast's templates are by far
// the slowest thing to compile here: each kind of stream has them all made again.
#pragma once

#include <functional>
#include <memory>

#include <boost/asio/buffer.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/beast/core/role.hpp>

namespace boost::asio::ssl {
class context;
}

namespace engine {

class ByteStream {
 public:
  using Problem = boost::system::error_code;
  using Done = std::function<void(Problem)>;
  using Moved = std::function<void(Problem, size_t bytes)>;

  // Without the last one it is plain.
  ByteStream(boost::asio::io_context& context, boost::asio::ssl::context* tls);
  // To a server, whose certificate must bear this name.
  void Connect(const std::string& host, std::uint16_t port, Done done);
  // The server's side: takes over a socket that was accepted.
  void Adopt(int socket, Done done);
  void Close();

  // ---- In the words of Asio and Beast
  using executor_type = boost::asio::io_context::executor_type;
  executor_type get_executor() const { return _executor; }

  template <class Buffers, class Handler>
  void async_read_some(const Buffers& buffers, Handler handler) {
    Read(FirstOf<boost::asio::mutable_buffer>(buffers), Copyable(std::move(handler)));
  }
  template <class Buffers, class Handler>
  void async_write_some(const Buffers& buffers, Handler handler) {
    Write(FirstOf<boost::asio::const_buffer>(buffers), Copyable(std::move(handler)));
  }
  template <class Handler>
  friend void async_teardown(boost::beast::role_type, ByteStream& stream, Handler&& handler) {
    stream.CloseThen(Copyable(std::forward<Handler>(handler)));
  }
  friend void beast_close_socket(ByteStream& stream) { stream.Close(); }

 private:
  template <class Buffer, class Buffers>
  static Buffer FirstOf(const Buffers& buffers) {
    auto end = boost::asio::buffer_sequence_end(buffers);
    for (auto each = boost::asio::buffer_sequence_begin(buffers); each != end; ++each)
      if (Buffer buffer = *each; buffer.size() > 0) return buffer;
    return {};
  }
  template <class Handler>
  static auto Copyable(Handler handler) {
    return [shared = std::make_shared<Handler>(std::move(handler))](auto... results) { (*shared)(results...); };
  }
  void Read(boost::asio::mutable_buffer buffer, Moved moved);
  void Write(boost::asio::const_buffer buffer, Moved moved);
  void CloseThen(Done done);

  struct State;
  executor_type _executor;
  std::shared_ptr<State> _state;
};

}  // namespace engine
