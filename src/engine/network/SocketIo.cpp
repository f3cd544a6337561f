/*
 * Speaks Socket.IO's text frames over a SocketLine and keeps one Connection behind every SocketIo.
 * SocketIo::Step drives it all: it steps the transport, then every living Connection, which dials
 * when it is due, takes the frames that came, sends receipts and looks for a closed or silent
 * line. An event passes through Take, TakeMessage, TakeEvent and Hear to the listeners in Tell.
 * Lose plans the next try, and Open and Close merely change the state that the next Step works
 * with. Listeners are called from within Step, so each step must bear that one of them closes or
 * destroys its connection.
 */
#include "engine/network/SocketIo.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Random.h"
#include "engine/network/SocketTransport.h"
#include "engine/network/WebSocketTransport.h"
#include "engine/records/Json.h"

namespace engine {
namespace {

// Seconds from dialling until the first frame after the greeting; Greet itself does not move the
// deadline.
constexpr double LongestHandshake = 10;
// Seconds to wait after each loss in a row; the last one holds for all further losses.
constexpr double RetryWaits[] = {0.5, 1, 2, 4, 5};

// The wire puts a digit for the transport's packet first, and after a message's another one for Socket.IO's own.
enum class Packet : char { Open = '0', Close = '1', Ping = '2', Pong = '3', Message = '4', Upgrade = '5', Noop = '6' };
enum class Message : char {
  Connect = '0',
  Disconnect = '1',
  Event = '2',
  Ack = '3',
  ConnectError = '4',
  BinaryEvent = '5',
  BinaryAck = '6'
};

// Where the first element of a list ends: at its comma, or at the end.
size_t EndOfElement(std::string_view list) {
  // In `{"a":"]"} , 2` the bracket inside the text does not count, and the answer is 10, the
  // comma's place. Depth counts both kinds of brackets together, so this finds borders and does
  // not check the JSON.
  int depth = 0;
  bool inText = false;
  for (size_t i = 0; i < list.size(); ++i) {
    char each = list[i];
    if (inText) {
      // Skips the escaped character, so that \" does not end the text.
      if (each == '\\') ++i;
      if (each == '"') inText = false;
    } else if (each == '"') {
      inText = true;
    } else if (each == '[' || each == '{') {
      ++depth;
    } else if (each == ']' || each == '}') {
      --depth;
    } else if (each == ',' && depth == 0) {
      return i;
    }
  }
  return depth == 0 && !inText ? list.size() : std::string_view::npos;
}

std::string_view Trimmed(std::string_view text) {
  auto first = text.find_first_not_of(" \t\r\n");
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// Many players lose the server at the same moment; they must not all come back at the same one.
double WaitBefore(int attempt) {
  // Attempt 0 waits about 0.5 seconds; from attempt 4 on it is 5, spread between 3.75 and 6.25.
  double wait = RetryWaits[std::min<size_t>(static_cast<size_t>(attempt), std::size(RetryWaits) - 1)];
  return wait * Random::Float(0.75f, 1.25f);
}

}  // namespace

// From `4217["win", {"a":"]"} , 2]` come the number 17, the event win, the payload `{"a":"]"}` and
// the arguments `{"a":"]"} , 2`. Payload and arguments are cut out as they stand, without being
// parsed.
std::optional<SocketMessage> SocketMessage::Parse(std::string_view frame) {
  size_t open = frame.find('[');
  if (!frame.starts_with("42") || open == frame.npos) return {};
  // The first bracket comes after "42", so this cannot underflow. A namespace such as "/room,"
  // stands in the same place and fails the test for digits.
  auto number = frame.substr(2, open - 2);
  if (number.find_first_not_of("0123456789") != number.npos) return {};
  auto list = Trimmed(frame.substr(open));
  if (!list.ends_with(']')) return {};
  // The list starts with '[' and ends with ']', so it has at least two characters here; a lone "["
  // was turned away above.
  list = list.substr(1, list.size() - 2);

  size_t end = EndOfElement(list);
  if (end == list.npos) return {};
  auto name = Json::Parse(list.substr(0, end));
  if (!name || !name->IsText()) return {};

  SocketMessage message;
  message.event = name->Text();
  message.frame = frame;
  message.number = number;
  // An event without arguments is whole: its payload and arguments stay empty.
  if (end == list.size()) return message;
  auto arguments = Trimmed(list.substr(end + 1));
  end = EndOfElement(arguments);
  if (end == arguments.npos) return {};
  message.arguments = arguments;
  message.payload = Trimmed(arguments.substr(0, end));
  return message;
}

// The name is turned into JSON here, but the argument must be JSON already: "ask" with
// `{"coins":1}` becomes `42["ask",{"coins":1}]`.
std::string SocketMessage::Write(std::string_view event, std::string_view argument, std::string_view number) {
  std::string frame = fmt::format("42{}[", number);
  AppendJson(frame, event);
  if (!argument.empty()) frame.append(",").append(argument);
  return frame + "]";
}

// All times are steady ones: after an hour in a pocket the connection is gone, and is made anew at once.
class SocketIo::Connection : public std::enable_shared_from_this<Connection> {
 public:
  explicit Connection(WebAddress address) : _address(std::move(address)) {}

  // Only a connection that was not wanted starts its waits afresh. Opening one that is waiting
  // brings the next try forward, yet the wait after that stays as long as it would have been.
  void Open() {
    if (!_isWanted) _attempt = 0;
    _isWanted = true;
    _nextTry = Clock::Steady();
  }

  // Forgetting the session makes the next connection a new one that asks for nothing it missed.
  // The "41" must go out before HangUp destroys the line. Listeners hear "disconnect" only in the
  // next Step.
  void Close() {
    _isWanted = false;
    _session.clear();
    _lastHeard.clear();
    if (_isOpen) _line->Send("41");
    HangUp("closed by the game");
  }

  // With the listeners gone, nobody hears the farewell that Close leaves behind.
  void Forget() {
    Close();
    for (auto& [event, each] : _listeners) each.RemoveAll();
  }

  // Weak, so that the list keeps no connection alive; SocketIo::Step sweeps out the expired ones.
  static std::vector<std::weak_ptr<Connection>>& All() {
    static std::vector<std::weak_ptr<Connection>> all;
    return all;
  }

  bool IsOpen() const { return _isOpen; }
  Event<const SocketMessage&>& Listeners(const std::string& event) { return _listeners[event]; }

  bool Emit(const std::string& event, const std::string& argument) {
    if (!_isOpen) return false;
    _line->Send(SocketMessage::Write(event, argument));
    return true;
  }

  void Step(SocketTransport& transport) {
    // Comes before dialling, so that a Close followed by Open is heard as "disconnect" before the
    // new "connect".
    if (!_farewell.empty()) Raise("disconnect", std::exchange(_farewell, {}));
    if (_isWanted && !_line && Clock::Steady() >= _nextTry) Dial(transport);

    // The line is looked at again before each frame, since a listener may have closed it during
    // the last one.
    std::string frame;
    while (_line && _line->Receive(frame)) Guard("reading a socket frame", [&] { Take(frame); });
    // Messages that no listener kept have let go of their receipts by now, so these go out in the
    // same step.
    SendReceipts();
    if (!_line) return;
    // Asked only after the frames are read, so that what came before the end is still heard.
    if (_line->IsClosed()) {
      Lose(_line->Problem());
    } else if (Clock::Steady() > _deadline) {
      Lose("the server has fallen silent");
    }
  }

 private:
  void Dial(SocketTransport& transport) {
    _line = transport.Open(_address);
    // Zero marks the handshake: until Greet sets it, frames do not push the deadline back.
    _silenceAllowed = 0;
    _deadline = Clock::Steady() + LongestHandshake;
  }

  void HangUp(const std::string& reason) {
    // Only what was open gets a farewell, so there is no "disconnect" without a "connect" before
    // it.
    if (_isOpen) _farewell = reason;
    _isOpen = false;
    _missed.clear();
    _line.reset();
  }

  // The next try is set before the listeners are told, so that an Open or Close of theirs has the
  // last word.
  void Lose(const std::string& reason) {
    bool wasOpen = _isOpen;
    HangUp(reason);
    _nextTry = Clock::Steady() + WaitBefore(_attempt++);
    Console::Log("Socket to {}: {}", _address.ForLog(), reason);
    if (wasOpen) {
      Raise("disconnect", std::exchange(_farewell, {}));
    } else {
      Raise("error", reason);
    }
  }

  void Take(const std::string& frame) {
    // Whatever arrives, even an unknown kind, shows that the server is alive.
    if (_silenceAllowed > 0) _deadline = Clock::Steady() + _silenceAllowed;
    switch (frame.empty() ? Packet::Noop : Packet(frame[0])) {
      case Packet::Open:
        return Greet(frame.substr(1));
      case Packet::Close:
        return Lose("closed by the server");
      case Packet::Ping:
        // The answer carries back whatever text followed the ping's digit.
        return _line->Send("3" + frame.substr(1));
      case Packet::Message:
        return TakeMessage(frame);
      case Packet::Pong:
      case Packet::Upgrade:
      case Packet::Noop:
        return;
    }
    Console::Warning("Socket to {}: a frame of an unknown kind was ignored", _address.ForLog());
  }

  void Greet(const std::string& text) {
    auto terms = Json::Parse(text);
    if (!terms) return Lose("greeted with nonsense");
    // The terms are in milliseconds: 25000 and 20000 allow 45 seconds of silence.
    _silenceAllowed = std::max(1.0, ((*terms)["pingInterval"].Number() + (*terms)["pingTimeout"].Number()) / 1000);
    // With a session from before, the server is told the last mark heard, and can send what came
    // after it.
    _line->Send(_session.empty() ? "40" : "40" + Json(Json::Object{{"pid", _session}, {"offset", _lastHeard}}).Write());
  }

  void TakeMessage(const std::string& frame) {
    switch (frame.size() < 2 ? Message::Ack : Message(frame[1])) {
      case Message::Connect:
        // Set before anything is heard, so that listeners can already Emit.
        _isOpen = true;
        _attempt = 0;
        _deadline = Clock::Steady() + _silenceAllowed;
        _session = Json::Parse(frame.substr(2)).value_or(Json())["pid"].Text();
        for (auto& message : std::exchange(_missed, {})) Hear(std::move(message));
        return Raise("connect", {});
      case Message::Disconnect:
        _isWanted = false;  // sent away on purpose: coming back by itself would be no good manners
        return Lose("sent away by the server");
      case Message::ConnectError:
        // The connection stays wanted, so it is tried again after the wait.
        return Lose("refused by the server: " + frame.substr(2));
      case Message::Event:
        return TakeEvent(frame);
      case Message::BinaryEvent:
      case Message::BinaryAck:
        return Console::Warning("Socket to {}: a binary event was ignored", _address.ForLog());
      case Message::Ack:
        return;
    }
  }

  void TakeEvent(const std::string& frame) {
    auto message = SocketMessage::Parse(frame);
    // These three names belong to the connection itself; the server cannot raise them.
    if (!message || message->event == "connect" || message->event == "disconnect" || message->event == "error") {
      return Console::Warning("Socket to {}: a broken event was ignored", _address.ForLog());
    }
    _isOpen ? Hear(std::move(*message)) : _missed.push_back(std::move(*message));
  }

  // A server that can make up for a lost connection marks each event by a text behind its arguments.
  void Hear(SocketMessage message) {
    // From `"news","x7"` the mark is "x7". Without a comma rfind gives npos, plus one is 0, and
    // the whole text is tried.
    message.receipt = Receipt(message.number);
    const std::string& arguments = message.arguments;
    auto mark = _session.empty() ? std::nullopt : Json::Parse(arguments.substr(arguments.rfind(',') + 1));
    // Stored before Tell, because a listener that calls Close clears it.
    if (mark && mark->IsText()) _lastHeard = mark->Text();
    Tell(message);
  }

  // The deleter is the point: it runs when the last copy goes, though the pointer is null, which
  // also means the receipt tests as false. It holds the connection weakly and only queues the
  // number for SendReceipts.
  std::shared_ptr<void> Receipt(const std::string& number) {
    if (number.empty()) return {};
    return {nullptr, [connection = weak_from_this(), number](void*) {
              if (auto self = connection.lock()) self->_receipts.push_back(number);
            }};
  }

  void SendReceipts() {
    if (!_isOpen) return;  // one that was lost comes back
    for (const auto& number : std::exchange(_receipts, {})) _line->Send("43" + number + "[]");
  }

  void Raise(const std::string& event, const std::string& reason) {
    SocketMessage message;
    message.event = event;
    if (!reason.empty()) message.payload = message.arguments = Json(reason).Write();
    Tell(message);
  }

  void Tell(const SocketMessage& message) {
    // Looked up without operator[], so that unheard names from the server leave no entries.
    auto found = _listeners.find(message.event);
    if (found != _listeners.end()) found->second.Raise(message);
  }

  WebAddress _address;
  std::unique_ptr<SocketLine> _line;
  // _isOpen is true only once Socket.IO has confirmed the connection; _line exists from dialling
  // on.
  bool _isWanted = false, _isOpen = false;
  int _attempt = 0;
  double _nextTry = 0, _deadline = 0, _silenceAllowed = 0;
  std::string _session, _lastHeard;    // for the server, after a loss
  std::vector<SocketMessage> _missed;  // it sends them before the connection stands
  std::vector<std::string> _receipts;  // that have yet to go out
  std::string _farewell;               // why it was closed, until the listeners know
  std::map<std::string, Event<const SocketMessage&>> _listeners;
};

namespace {

std::shared_ptr<SocketTransport>& Transport() {
  static auto& transport = *new std::shared_ptr<SocketTransport>;  // lines may be open when the program ends
  return transport;
}

}  // namespace

SocketIo::SocketIo(const std::string& text) {
  auto address = WebAddress::Parse(text);
  if (!address) throw std::invalid_argument("A socket needs an http or https address");
  if (address->path == "/") address->path = "/socket.io/";
  // A query of its own comes first: "room=7" becomes "room=7&EIO=4&transport=websocket".
  address->query = (address->query.empty() ? "" : address->query + "&") + "EIO=4&transport=websocket";
  _connection = std::make_shared<Connection>(*address);
  Connection::All().push_back(_connection);
}

SocketIo::~SocketIo() {
  _connection->Forget();
}

void SocketIo::Open() {
  _connection->Open();
}
void SocketIo::Close() {
  _connection->Close();
}
bool SocketIo::IsOpen() const {
  return _connection->IsOpen();
}

void SocketIo::On(const std::string& event, Listener listener) {
  _connection->Listeners(event).Add(std::move(listener));
}
void SocketIo::Off(const std::string& event, const Listener& listener) {
  _connection->Listeners(event).Remove(listener);
}
void SocketIo::Off(const std::string& event) {
  _connection->Listeners(event).RemoveAll();
}

bool SocketIo::Emit(const std::string& event, const std::string& json) {
  return _connection->Emit(event, json);
}

void SocketIo::Step() {
  auto& all = Connection::All();
  std::erase_if(all, [](const auto& each) { return each.expired(); });
  if (!Transport() && all.empty()) return;
  if (!Transport()) Transport() = std::make_shared<WebSocketTransport>();

  auto transport = Transport();  // a listener may replace it
  transport->Step();
  // A copy, since a listener may create a SocketIo, which adds to the list.
  auto connections = all;
  for (const auto& each : connections) {
    // The lock keeps a connection alive through its own Step, even if a listener destroys its
    // SocketIo.
    if (auto connection = each.lock()) connection->Step(*transport);
  }
}

void SocketIo::SetTransport(std::shared_ptr<SocketTransport> transport) {
  Transport() = std::move(transport);
}

}  // namespace engine
