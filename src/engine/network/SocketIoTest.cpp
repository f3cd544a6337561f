/*
 * Tests SocketIo from both sides. One fixture runs the official server in a Node.js process and
 * talks to it over real sockets in real time, with Until stepping until a condition holds. The
 * other plays the server by hand through the HandPlayed transport and a replaced clock, so that
 * silence and waits pass at once and broken frames can be fed in. In both, listeners write down
 * what they hear, and the tests compare the order.
 */
#include "engine/network/SocketIo.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include <csignal>
#include <deque>
#include <filesystem>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/basics/Clock.h"
#include "engine/network/SocketTransport.h"

namespace engine {
namespace {

using testing::ElementsAre;

// The official server, in a process of its own.
class Judge {
 public:
  // Starts the process and waits until it prints its port. If it cannot start or ends without a
  // word, the port stays 0, which SetUp reports.
  explicit Judge(int port = 0) {
    int input[2], output[2];
    // Closed on exec, so that the child keeps only the two ends copied onto its standard input and
    // output.
    if (pipe2(input, O_CLOEXEC) || pipe2(output, O_CLOEXEC)) throw std::runtime_error("no pipes");
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, input[0], 0);
    posix_spawn_file_actions_adddup2(&files, output[1], 1);
    std::string wanted = std::to_string(port);
    const char* command[] = {"node", "desk/npm/judge.js", wanted.c_str(), nullptr};
    // Zero stands for no process, and the destructor must not signal it: kill with 0 reaches the
    // test's own process group.
    if (posix_spawnp(&_process, "node", &files, nullptr, const_cast<char**>(command), environ)) _process = 0;
    posix_spawn_file_actions_destroy(&files);
    // The child's ends are closed here, or the read below would never see the end of a child that
    // died silently.
    close(input[0]);
    close(output[1]);
    // Held open as long as the Judge lives; once it is closed, the child finds its input at an
    // end.
    _input = input[1];
    char text[16] = "";
    if (read(output[0], text, sizeof(text) - 1) > 0) _port = std::atoi(text);
    close(output[0]);
  }
  ~Judge() {
    // Waiting after the kill leaves no zombie, and makes sure the process is gone before another
    // takes its port.
    if (_process > 0) kill(_process, SIGKILL);
    if (_process > 0) waitpid(_process, nullptr, 0);
    close(_input);
  }
  int Port() const { return _port; }

 private:
  pid_t _process = 0;
  int _input = -1, _port = 0;
};

// Plays frames for up to 20 real seconds and checks the condition after each; false means the time
// ran out.
template <class Condition>
bool Until(Condition condition) {
  for (auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
       std::chrono::steady_clock::now() < end;) {
    Clock::BeginFrame();
    SocketIo::Step();
    if (condition()) return true;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return false;
}

std::string JudgeAddress(const Judge& judge, const std::string& rest = "") {
  return fmt::format("http://127.0.0.1:{}{}", judge.Port(), rest);
}

class SocketIoWithTheOfficialServer : public testing::Test {
 protected:
  // A failed assertion here skips the test's body, so no test runs without its server.
  void SetUp() override {
    ASSERT_TRUE(std::filesystem::exists("desk/npm/node_modules/socket.io"))
        << "The official Socket.IO server is missing: install Node.js, then run \"npm ci\" in desk/npm";
    judge = std::make_unique<Judge>();
    ASSERT_GT(judge->Port(), 0) << "Node.js could not start desk/npm/judge.js";
  }
  // A pointer, so that a test can end the server and start another.
  std::unique_ptr<Judge> judge;
};

TEST_F(SocketIoWithTheOfficialServer, TalksLosesItAndComesBackWithItsListeners) {
  SocketIo socket(JudgeAddress(*judge));
  std::vector<std::string> heard;
  socket.On("connect", [&](const SocketMessage&) {
    heard.push_back("connect");
    // The number 1.0 comes back as 1, which shows that the server read the JSON and wrote it anew.
    // The quotes and the bracket inside the name try the search for an argument's end.
    EXPECT_TRUE(socket.Emit("ask", R"({"coins":1.0,"name":"\"Ö]\""})"));
  });
  socket.On("disconnect", [&](const SocketMessage&) { heard.push_back("disconnect"); });
  // Added ahead of the other listener for "answer", which must hear the event all the same.
  socket.On("answer", [&](const SocketMessage&) { throw std::runtime_error("a listener fails"); });
  socket.On("answer", [&](const SocketMessage& message) {
    heard.push_back(message.payload);
    EXPECT_EQ(message.arguments, message.payload + R"(,[1,2],"last")");
    EXPECT_EQ(message.frame, R"(42["answer",)" + message.arguments + "]");
  });
  EXPECT_FALSE(socket.Emit("ask"));
  socket.Open();
  // Open only states the wish; dialling waits for the next Step.
  EXPECT_FALSE(socket.IsOpen());

  const std::string answer = R"({"coins":1,"name":"\"Ö]\""})";
  ASSERT_TRUE(Until([&] { return heard.size() == 2; }));
  EXPECT_THAT(heard, ElementsAre("connect", answer));

  int pingsAnswered = 0;  // the server hangs up on whoever leaves them unanswered
  socket.On("heartbeat", [&](const SocketMessage&) { ++pingsAnswered; });
  ASSERT_TRUE(Until([&] { return pingsAnswered == 2; }));

  // Read before the Judge goes, since the socket will look for the server at the same port.
  int port = judge->Port();
  judge.reset();
  ASSERT_TRUE(Until([&] { return heard.size() == 3; }));
  EXPECT_FALSE(socket.IsOpen());
  judge = std::make_unique<Judge>(port);
  ASSERT_EQ(judge->Port(), port);
  // The same listeners are at work again: "connect" asks once more, and the answer follows.
  ASSERT_TRUE(Until([&] { return heard.size() == 5; }));
  EXPECT_THAT(heard, ElementsAre("connect", answer, "disconnect", "connect", answer));
}

TEST_F(SocketIoWithTheOfficialServer, KeepsConnectionsApart) {
  // The room has its own path and query, and the escaped space must reach the server as "royal 7".
  SocketIo game(JudgeAddress(*judge)), room(JudgeAddress(*judge, "/rooms/?room=royal%207"));
  std::string heardInRoom, heardInGame;
  int departures = 0;
  room.On("room", [&](const SocketMessage& message) { heardInRoom = message.payload; });
  game.On("answer", [&](const SocketMessage& message) { heardInGame = message.payload; });
  game.On("disconnect", [&](const SocketMessage&) { ++departures; });
  game.Open();
  room.Open();
  ASSERT_TRUE(Until([&] { return game.IsOpen() && !heardInRoom.empty(); }));
  EXPECT_EQ(heardInRoom, R"("royal 7")");

  game.Emit("ask for bytes");  // they are passed over
  ASSERT_TRUE(Until([&] { return !heardInGame.empty(); }));
  // The bytes never reach the listener; the next plain event does.
  EXPECT_EQ(heardInGame, "null");

  game.Emit("send me away");
  ASSERT_TRUE(Until([&] { return departures == 1; }));
  EXPECT_TRUE(room.IsOpen());
  room.Close();
  EXPECT_FALSE(room.IsOpen());
  // A client that was sent away does not come back by itself, so it has to be opened again.
  game.Open();
  EXPECT_TRUE(Until([&] { return game.IsOpen(); }));
}

TEST_F(SocketIoWithTheOfficialServer, HearsWhatWasSaidWhileTheConnectionWasLost) {
  SocketIo room(JudgeAddress(*judge, "/rooms/?room=7"));
  std::vector<std::string> heard;
  room.On("room", [&](const SocketMessage& message) { heard.push_back(message.payload); });
  room.Open();
  ASSERT_TRUE(Until([&] { return heard.size() == 1; }));
  room.Emit("lose me");
  ASSERT_TRUE(Until([&] { return heard.size() == 3; }));
  // The news from the time between comes once, and in its place.
  EXPECT_THAT(heard, ElementsAre(R"("7")", R"("news")", R"("7")"));
}

// A server played by hand, under the test's own clock.
struct HandPlayed : SocketTransport {
  struct Line : SocketLine {
    // The owner sees the line as long as it lives; a null pointer there tells the tests that it
    // was hung up.
    explicit Line(HandPlayed& owner) : owner(owner) { owner.line = this; }
    ~Line() override { owner.line = nullptr; }
    void Send(std::string frame) override { owner.sent.push_back(std::move(frame)); }
    bool Receive(std::string& frame) override {
      if (incoming.empty()) return false;
      frame = incoming.front();
      incoming.pop_front();
      return true;
    }
    bool IsClosed() const override { return isClosed; }
    std::string Problem() const override { return "closed"; }
    HandPlayed& owner;
    std::deque<std::string> incoming;
    bool isClosed = false;
  };

  std::unique_ptr<SocketLine> Open(const WebAddress&) override {
    ++tries;
    return std::make_unique<Line>(*this);
  }
  void Step() override {}

  // The line opened last, when there are several.
  Line* line = nullptr;
  std::vector<std::string> sent;
  int tries = 0;
};

class SocketIoByHand : public testing::Test {
 protected:
  SocketIoByHand() {
    Console::SetPrinting(false);
    Clock::Replace(time);
    SocketIo::SetTransport(server);
    socket.On("connect", [this](const SocketMessage&) { heard += "connect;"; });
    socket.On("disconnect", [this](const SocketMessage&) { heard += "disconnect;"; });
    socket.On("error", [this](const SocketMessage&) { heard += "error;"; });
    socket.On("win", [this](const SocketMessage& message) { heard += message.payload + ";"; });
    // Opened after the clock and the transport are replaced, so that the Step below dials the
    // played server and sets its line.
    socket.Open();
    SocketIo::Step();
  }
  // Goes by quarter seconds, so that tries and deadlines come close to their time: 40 seconds are
  // 160 steps.
  void Pass(double seconds) {
    for (; seconds > 0; seconds -= 0.25) {
      time->Pass(0.25);
      SocketIo::Step();
    }
  }
  // Needs a line that is dialled. Both frames are taken in one Step, and allow 25 + 20 = 45
  // seconds of silence.
  void Connect() {
    server->line->incoming = {R"(0{"sid":"a","pingInterval":25000,"pingTimeout":20000})", R"(40{"sid":"b"})"};
    SocketIo::Step();
  }

  std::shared_ptr<TestTime> time = std::make_shared<TestTime>();
  std::shared_ptr<HandPlayed> server = std::make_shared<HandPlayed>();
  std::string heard;
  // Declared last and so destroyed first, while the texts and the server that its listeners and
  // its line refer to still exist.
  SocketIo socket{"https://game.test/"};
};

TEST_F(SocketIoByHand, NoticesSilenceAndTriesAgainEverLessOften) {
  Connect();
  EXPECT_EQ(heard, "connect;");
  Pass(40);
  // Taken at 40.25 seconds, the ping moves the deadline to 85.25. At 80 the connection still
  // stands; at 85.5 it is lost.
  server->line->incoming = {"2"};
  Pass(40);
  EXPECT_THAT(server->sent, ElementsAre("40", "3"));
  EXPECT_TRUE(socket.IsOpen());
  Pass(5.5);
  EXPECT_EQ(heard, "connect;disconnect;");

  for (int i = 0; i < 60 * 4; ++i) {  // nobody picks up for a minute
    Pass(0.25);
    if (server->line) server->line->isClosed = true;
  }
  // Waits of 0.5, 1, 2, 4 and then 5 seconds make about fourteen tries in a minute; the random
  // spread needs the wide bounds.
  EXPECT_GT(server->tries, 10);
  EXPECT_LT(server->tries, 20);
  while (!server->line || server->line->isClosed) Pass(0.25);
  heard.clear();
  Connect();
  EXPECT_TRUE(socket.IsOpen());
  socket.Close();
  Pass(10);
  EXPECT_EQ(heard, "connect;disconnect;");
  EXPECT_EQ(server->sent.back(), "41");
  // Ten seconds after Close there is no line, so nothing was dialled again.
  EXPECT_EQ(server->line, nullptr);
}

TEST_F(SocketIoByHand, OutlivesWhateverComes) {
  Connect();
  // Only the last two are whole events for "win". The first of them has no argument, which leaves
  // the empty piece between two semicolons below.
  server->line->incoming = {"",
                            "4",
                            "9",
                            "42",
                            "42[",
                            R"(42["win)",
                            R"(42[1])",
                            R"(42["win",{"a":[}])",
                            R"(42["connect",1])",
                            R"(42/room,["win",1])",
                            R"(451-["win",{"_placeholder":true,"num":0}])",
                            R"(42["win"])",
                            R"(4217["win", {"a":"]"} , 2])"};
  SocketIo::Step();
  EXPECT_EQ(heard, R"(connect;;{"a":"]"};)");

  // A listener may end the connection that it hears from.
  auto other = std::make_unique<SocketIo>("http://game.test/");
  other->On("connect", [&](const SocketMessage&) { other.reset(); });
  other->Open();
  SocketIo::Step();
  // The newer socket's line is now the server's, so these frames go to it, and its listener
  // destroys it in the middle of its own Step.
  Connect();
  EXPECT_EQ(other, nullptr);
  EXPECT_THROW(SocketIo("game.test"), std::invalid_argument);
}

}  // namespace
}  // namespace engine
