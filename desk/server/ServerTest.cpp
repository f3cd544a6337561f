// The stand-in server in the game's own process, under the test's clock.
#include "desk/server/Server.h"

#include <filesystem>
#include <fstream>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/basics/Clock.h"
#include "engine/network/SocketIo.h"

namespace desk {
namespace {

using engine::Http;
using engine::HttpAnswer;
using engine::SocketIo;
using engine::SocketMessage;

// Joins the real Http and SocketIo clients to the server in one process and turns their frames by
// hand. A test posts, lets seconds pass and compares what was heard as one string, so the order of
// the answers counts too.
class InProcess : public testing::Test {
 protected:
  InProcess() {
    engine::Console::SetPrinting(false);
    engine::Clock::Replace(time);
    server.AnswerInProcess();
  }
  // Goes in quarter seconds, so Pass(4.75) is 19 frames. The clock moves before the clients step,
  // so that they judge due answers and time limits by the new time.
  void Pass(double seconds) {
    for (; seconds > 0; seconds -= 0.25) {
      time->Pass(0.25);
      engine::Clock::BeginFrame();
      Http::Step();
      SocketIo::Step();
    }
  }
  // Adds "200 you1;" for an answer and "none;" when there was none. The callback runs in a later
  // Pass, so heard doesn't change here.
  void Post(const std::string& endpoint, double timeLimit = 0, const std::string& body = {}) {
    Http::Send({.method = "POST", .address = "https://game.test/v1/" + endpoint, .body = body, .timeLimit = timeLimit},
               [this](const HttpAnswer& answer) {
                 heard += answer.answered ? fmt::format("{} {};", answer.status, answer.body) : "none;";
               });
  }

  std::shared_ptr<engine::TestTime> time = std::make_shared<engine::TestTime>();
  Server server{{.eventVersion = "_v2"}};
  std::string heard;
};

TEST_F(InProcess, AnswersInTheNextFrameLateOrNever) {
  server.On("bonus", [](const Request&, Player& player) {
    player["bonus"] = player["bonus"].Int() + 1;
    return "you" + player["bonus"].Text();
  });
  server.On("bad", [](const Request&, Player&) -> Reply { throw std::runtime_error("a mistake at the desk"); });
  Post("bonus");
  EXPECT_EQ(heard, "");
  Pass(0.25);
  EXPECT_EQ(heard, "200 you1;");

  heard.clear();
  // Both answers are 5 seconds late. The second request gives up after its 4, so at 4.75 there is
  // one "none;", and the first answer follows by 5.25. The handler has counted both, so the next
  // count below is 4.
  server.Misbehave("bonus", Fault::Delay(5).Times(2));
  Post("bonus", 10);
  Post("bonus", 4);
  Pass(4.75);
  EXPECT_EQ(heard, "none;");
  Pass(0.5);
  EXPECT_EQ(heard, "none;200 you2;");

  heard.clear();
  server.Misbehave("bonus", Fault::CutOff().Times(1));
  // An equal stamp marks a repeated question. The first 17 raises the count to 4 and loses its
  // answer, the next two get that same answer, and 18 is a new question and makes 5.
  for (int stamp : {17, 17, 17, 18}) Post("bonus", 0, fmt::format(R"({{"tse":{}}})", stamp));
  Pass(0.25);
  EXPECT_EQ(heard, "none;200 you4;200 you4;200 you5;") << "asking again is not another question";

  heard.clear();
  server.On("gifts/open", [](const Request&, Player&) { return "open"; });
  // The star covers the names under gifts/, so bonus goes through, and Times(1) leaves the second
  // opening to its handler.
  server.Misbehave("gifts/*", Fault::Refusal(503).Times(1));
  for (auto* name : {"bonus", "gifts/open", "gifts/open"}) Post(name);
  Pass(0.25);
  EXPECT_EQ(heard, "200 you6;503 refused by the desk;200 open;");

  heard.clear();
  server.Misbehave("*", Fault::Silence());
  Post("bonus");
  // Silence ends by the client's own limit, which for a Post without one lies between 29 and 31
  // seconds.
  Pass(29);
  EXPECT_EQ(heard, "");
  Pass(2);
  server.Behave();
  Post("bad");
  Post("nothing");
  server.SetOnline(false);
  Post("bonus");
  Pass(0.25);
  EXPECT_EQ(heard, "none;500 the desk has failed;404 nobody answers here;none;");
}

TEST_F(InProcess, SpeaksWithSocketsThroughLossAndSleep) {
  // Handlers go by the bare name, while the game's event carries the version from the settings,
  // hence ask_v2. Pushes keep their name as it is.
  server.On("ask", [](const Request&, Player&) { return "{}"; });
  SocketIo socket("https://game.test");
  for (const char* event : {"connect", "disconnect", "ask_v2", "news"}) {
    socket.On(event, [this](const SocketMessage& message) { heard += message.event + ";"; });
  }
  socket.Open();
  Pass(0.5);
  socket.Emit("ask_v2", "{}");
  server.Push("news", "{}");
  Pass(600);  // many pings
  EXPECT_EQ(heard, "connect;ask_v2;news;");

  heard.clear();
  server.SetOnline(false);
  Pass(60);
  EXPECT_EQ(heard, "disconnect;");
  server.SetOnline(true);
  Pass(8);
  EXPECT_EQ(heard, "disconnect;connect;");

  heard.clear();
  // One fault for each of the four emits, in this order. The last loses the socket before the 3
  // seconds of the third are over, so no ask_v2 is heard.
  server.Misbehave("ask", Fault::Silence().Times(1));
  server.Misbehave("ask", Fault::Broken().Times(1));
  server.Misbehave("ask", Fault::Delay(3).Times(1));
  server.Misbehave("ask", Fault::LostSockets().Times(1));
  for (int i = 0; i < 4; ++i) socket.Emit("ask_v2", "{}");
  Pass(8);
  EXPECT_EQ(heard, "disconnect;connect;");
  socket.Emit("ask_v2", "{}");
  Pass(0.25);
  EXPECT_EQ(heard, "disconnect;connect;ask_v2;");
}

TEST_F(InProcess, TellsWhetherAPushWasHeard) {
  SocketIo socket("https://game.test");
  std::shared_ptr<void> held;
  // Holding the receipt keeps the push unheard. Nobody listens to "other", and that one counts as
  // heard without delay.
  socket.On("news", [&](const SocketMessage& message) { held = message.receipt; });
  socket.Open();
  Pass(0.5);
  std::string told;
  for (auto* name : {"news", "other"}) server.Push(name, "{}", [&told, name] { told += name; });
  Pass(0.5);
  EXPECT_EQ(told, "other");
  server.SetOnline(false);  // the receipt waits for the line
  Pass(1);
  held.reset();
  Pass(1);
  EXPECT_EQ(told, "other");
  server.SetOnline(true);
  Pass(8);
  EXPECT_EQ(told, "othernews");
}

TEST_F(InProcess, OnAPhonesLineOnlyASocketKeepsItsOrder) {
  SocketIo socket("https://game.test");
  std::string answers, pushes, order;
  socket.On("news", [&](const SocketMessage& message) { pushes += message.payload; });
  socket.Open();
  Pass(0.5);
  server.line = PhoneLine(1, {.slowOneIn = 3, .bytesPerSecond = 1000});
  for (char name = 'a'; name < 'k'; ++name) {
    order += name;
    server.On(std::string(1, name), [name](const Request&, Player&) { return std::string(1, name); });
    Http::Send({.method = "POST", .address = std::string("https://game.test/v1/") + name},
               [&](const HttpAnswer& answer) { answers += answer.body; });
    server.Push("news", std::string(1, name));
  }
  EXPECT_EQ(answers + pushes, "");
  Pass(3.5);
  EXPECT_EQ(pushes, order);
  // Each request travels by itself, so a slow one is overtaken, whereas the pushes share one
  // socket and wait for each other.
  EXPECT_NE(answers, order);
  EXPECT_EQ(answers.size(), order.size());

  server.On("package", [](const Request&, Player&) { return std::string(5000, '.'); });
  Post("package");
  // 5000 bytes at 1000 a second need 5 seconds, so 4.75 are too few. The 5005 are "200 ", the body
  // and the semicolon.
  Pass(4.75);
  EXPECT_EQ(heard, "");
  Pass(3.5);
  EXPECT_EQ(heard.size(), 5005u);
}

TEST(Player, IsRememberedAndSurvivesABrokenFile) {
  engine::Console::SetPrinting(false);
  auto folder = std::filesystem::temp_directory_path() / fmt::format("player-{}", getpid());
  std::string file = folder / "player.json";
  {
    Player player(file);
    // This is 2 to the 53rd plus 1, which a double can't hold, so it would come back changed if it
    // went through one.
    player["coins"] = 9'007'199'254'740'993;
    player["name"] = "Ada";
    player.Save();
  }
  EXPECT_EQ(Player(file)["coins"].Int(), 9'007'199'254'740'993);
  EXPECT_EQ(Player(file)["name"].Text(), "Ada");
  std::ofstream(file) << R"({"coins":)";
  EXPECT_EQ(Player(file)["name"].Text(), "Ada") << "from its copy";
  // Without the copy a torn file leaves nothing to read: the player starts without coins, and the
  // file is set aside as .broken.
  std::filesystem::remove(file + ".copy");
  std::ofstream(file) << R"({"coins":)";
  EXPECT_FALSE(Player(file).Has("coins"));
  EXPECT_TRUE(std::filesystem::exists(file + ".broken"));
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace desk
