// The engine's transports against the stand-in server, over the real loopback.
#include <dlfcn.h>
#include <netdb.h>
#include <netinet/in.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <zlib.h>

#include "desk/server/Server.h"
#include "engine/basics/Clock.h"
#include "engine/network/ByteStream.h"
#include "engine/network/Certificates.h"
#include "engine/network/SocketIo.h"
#include "engine/network/WebAddress.h"

// These have two addresses, and 127.0.0.2 comes first. The HTTP library looks up all names but "localhost".
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
  // Finds the next definition after this one, the C library's. Calling it by name would lead
  // straight back here.
  static auto* lookUp = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  // The name may be null, which std::string must not be given.
  const std::string wanted = name ? name : "";
  if (wanted != "localhost" && wanted != "casino.test") return lookUp(name, service, hints, found);
  int problem = lookUp("127.0.0.2", service, hints, found);
  return problem ? problem : lookUp("127.0.0.1", service, hints, &(*found)->ai_next);
}

namespace desk {
namespace {

using engine::Http;
using engine::HttpAnswer;
using engine::HttpCall;
using engine::HttpRequest;
using engine::SocketIo;
using engine::SocketMessage;

// Runs the server and both transports in turn until the condition holds. The 60 seconds are real
// time, whatever clock the engine has, so a test that hangs fails in the end.
template <class Condition>
bool Until(Server& server, Condition condition) {
  for (auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
       std::chrono::steady_clock::now() < end;) {
    engine::Clock::BeginFrame();
    server.Step();
    Http::Step();
    SocketIo::Step();
    if (condition()) return true;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return false;
}

HttpAnswer Fetch(Server& server, HttpRequest request) {
  std::optional<HttpAnswer> answer;
  // The handler may not be called within Send; the check after it makes sure, since a caller would
  // not yet hold its HttpCall. Without an answer in time an empty HttpAnswer is returned.
  Http::Send(std::move(request), [&](const HttpAnswer& each) { answer = each; });
  EXPECT_FALSE(answer) << "inside Send";
  EXPECT_TRUE(Until(server, [&] { return answer.has_value(); }));
  return answer.value_or(HttpAnswer());
}

TEST(Network, TrustsOnlyTheRightCertificateForTheRightHost) {
  struct Case {
    const char* host;
    bool isTrusted, isAnswered;
  };
  // An unknown certificate for the right host, a trusted one for another host, and one that is
  // right in both. Only the last may get through.
  for (const Case& each :
       {Case{"localhost", false, false}, {"elsewhere.test", true, false}, {"localhost", true, true}}) {
    SCOPED_TRACE(fmt::format("{} {}", each.host, each.isTrusted));
    // A new certificate in each round, so what is trusted in one says nothing about the next.
    auto certificate = Certificate::Make(each.host);
    if (each.isTrusted) engine::Certificates::TrustAlso(certificate.certificate);
    Server server;
    server.Listen(0, &certificate);
    ASSERT_TRUE(server.Address().starts_with("https://127.0.0.1:"));

    auto answer = Fetch(server, {.address = server.Address() + "health"});
    EXPECT_EQ(answer.answered, each.isAnswered) << answer.problem;
    // An untrusted server must not even yield a status: it stays 0 and the body empty, with only
    // the problem filled in.
    EXPECT_EQ(answer.status, each.isAnswered ? 200 : 0);
    EXPECT_EQ(answer.body, each.isAnswered ? R"({"healthy":true})" : "");

    // The same must hold for the socket, which connects on its own and not through HTTP.
    SocketIo socket(server.Address());
    int connections = 0, errors = 0;
    socket.On("connect", [&](const SocketMessage&) { ++connections; });
    socket.On("error", [&](const SocketMessage&) { ++errors; });
    socket.Open();
    ASSERT_TRUE(Until(server, [&] { return connections + errors > 0; }));
    // The bool counts as 0 or 1, so a second connection would fail here, too.
    EXPECT_EQ(connections, each.isAnswered);
  }
}

// A plain system socket that closes itself. The address is given in host order, while place keeps
// address and port in network order, so readers of the port need ntohs.
struct LocalSocket {
  explicit LocalSocket(in_addr_t address, int port = 0)
      : place{.sin_family = AF_INET, .sin_port = htons(static_cast<in_port_t>(port)), .sin_addr = {htonl(address)}} {}
  ~LocalSocket() { close(socket); }
  // A copy would close the same descriptor twice.
  LocalSocket(const LocalSocket&) = delete;
  LocalSocket& operator=(const LocalSocket&) = delete;

  void Listen(int waiting) {
    socklen_t size = sizeof(place);
    // The three calls give 0 or -1, so the sum is 0 only if they all succeed. getsockname puts the
    // port the system chose into place.
    ASSERT_EQ(bind(socket, Place(), size) + listen(socket, waiting) + getsockname(socket, Place(), &size), 0);
  }
  // From now on others are passed over in silence.
  void Fill(LocalSocket& caller) {
    // With a backlog of 0 Linux keeps a single connection waiting. The caller takes that place and
    // nobody accepts it, so the packets of later callers are dropped: no connection and no
    // refusal.
    Listen(0);
    static_cast<void>(connect(caller.socket, Place(), sizeof(place)));
  }
  sockaddr* Place() { return reinterpret_cast<sockaddr*>(&place); }

  int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
  sockaddr_in place;
};

// A network that forgets each connection after the first answer, and tells nobody.
class ForgetfulNetwork : public testing::Test {
 protected:
  ForgetfulNetwork() {
    // Time passes only as Pass moves it, so waits of many seconds take little real time.
    engine::Clock::Replace(time);
    server.Listen(9);
  }
  ~ForgetfulNetwork() override {
    // Transport and clock belong to the whole process and are put back for the tests that follow.
    Http::SetTransport(nullptr);
    engine::Clock::Replace(nullptr);
    for (int line : lines) close(line);
  }

  void Ask() { Ask(server); }
  void Ask(const LocalSocket& whom) {
    HttpRequest request{.address = fmt::format("http://127.0.0.1:{}/", ntohs(whom.place.sin_port)), .timeLimit = 8};
    // Counts answers; a request that failed adds 0.
    Http::Send(request, [this](const HttpAnswer& answer) { answers += answer.answered; });
  }
  // Moves the test's time by 0.05 seconds a round and sleeps 2 real milliseconds, so that the
  // system can carry the packets. Pass(2) is some 40 rounds, or about 80 milliseconds.
  void Pass(double seconds) {
    for (double end = time->SteadySeconds() + seconds; time->SteadySeconds() < end;) {
      time->Pass(0.05);
      engine::Clock::BeginFrame();
      Http::Step();
      // The server's socket does not block, so accept gives -1 when nobody is there. lines keeps
      // all connections, which a test can count; fresh holds those still to be answered.
      if (int line = accept(server.socket, nullptr, nullptr); line >= 0) lines.push_back(line), fresh.push_back(line);
      // The condition does the work: it reads the question, answers it and so removes the line
      // from fresh. From then on nobody reads from that line, yet it stays open, and the client
      // gets no hint that it is dead.
      std::erase_if(fresh, [this](int line) {
        char question[1000];
        const std::string answer = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
        // Before answersFrom the question is left unread, so it can still be answered later.
        // MSG_DONTWAIT is needed because on Linux an accepted socket does not inherit the
        // non-blocking mode.
        return time->SteadySeconds() >= answersFrom && recv(line, question, sizeof(question), MSG_DONTWAIT) > 0 &&
               send(line, answer.data(), answer.size(), 0) > 0;
      });
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
  }

  std::shared_ptr<engine::TestTime> time = std::make_shared<engine::TestTime>();
  LocalSocket server{INADDR_LOOPBACK};
  std::vector<int> lines, fresh;
  double answersFrom = 0;
  int answers = 0;
};

TEST_F(ForgetfulNetwork, IsAskedOverNewConnectionsAfterABreakOrWhileAnAnswerIsMissing) {
  // Asked at the same time, they need a connection each, and all three are then kept for further
  // use.
  for (int i = 0; i < 3; ++i) Ask();
  Pass(2);
  ASSERT_EQ(answers, 3);
  Ask();
  Pass(5);
  EXPECT_EQ(answers, 3) << "one of the three connections is used again, and dead";
  // The fourth question is still waiting, 5 of its 8 seconds gone. The fifth must not take one of
  // the old connections again, so it alone is answered.
  Ask();
  Pass(2);
  EXPECT_EQ(answers, 4);
  // One jump, without any step between, as when a device wakes up. The kept connections are then
  // too old to be used.
  time->Pass(600);  // asleep
  Ask();
  Pass(2);
  EXPECT_EQ(answers, 5);
}

TEST_F(ForgetfulNetwork, KeepsItsConnectionsWhileAnotherServerIsOutOfReach) {
  // The caller fills the unreachable server's queue and has to live as long as the test, since
  // closing it could free the place.
  LocalSocket unreachable{INADDR_LOOPBACK}, caller{INADDR_LOOPBACK};
  unreachable.Fill(caller);
  Ask();
  Pass(1);
  // This request gets stuck while connecting. Its silence must not be held against the connection
  // to the other server.
  Ask(unreachable);
  Pass(5);
  Ask();
  Pass(1);
  // The last question goes out on the first line, where it gets no answer. What counts is that no
  // second line was opened.
  EXPECT_EQ(lines.size(), 1u);
}

TEST_F(ForgetfulNetwork, KeepsNewConnectionsWhoseFirstAnswersTakeLong) {
  // Timeline: the first question comes at 0, the second at 5 while the first is unanswered and so
  // over a new connection, and both are answered from 6 on.
  answersFrom = time->SteadySeconds() + 6;
  Ask();
  Pass(5);
  Ask();
  Pass(2);
  ASSERT_EQ(answers, 2);
  // Both connections have proved good by now, so two more questions must find room on them and
  // open no third.
  for (int i = 0; i < 2; ++i) Ask();
  Pass(1);
  EXPECT_EQ(lines.size(), 2u);
}

// Gives each test a running server and an empty folder that it serves. The folder must be declared
// before the server, which takes it in its constructor, and it carries the process number so that
// test programs running side by side don't meet.
class Loopback : public testing::Test {
 protected:
  Loopback() {
    std::filesystem::create_directories(folder);
    server.Listen();
  }
  ~Loopback() override { std::filesystem::remove_all(folder); }
  static std::string Letters(size_t count) {
    std::string text;
    text.resize(count, 'x');
    return text;
  }
  // The temporary stream closes at the end of the statement, so the text is on disk before the
  // server is asked for it.
  void Write(const std::string& name, const std::string& text) { std::ofstream(folder / name) << text; }
  static std::string Read(const std::filesystem::path& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
  }

  std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("desk-{}", getpid());
  Server server{{.folder = folder}};
};

TEST_F(Loopback, AnEndlessAnswerFillsNoMemory) {
  Write("short", Letters(1'000'000));
  // The limit lies between these two sizes. What had come in before it was reached is thrown away,
  // as the empty body shows.
  Write("endless", Letters(33'000'000));
  EXPECT_EQ(Fetch(server, {.address = server.Address() + "short"}).body.size(), 1'000'000u);
  HttpAnswer answer = Fetch(server, {.address = server.Address() + "endless"});
  EXPECT_EQ(answer.problem, "The answer is too long");
  EXPECT_EQ(answer.body, "");
}

TEST_F(Loopback, UnpacksAnswers) {
  std::string packed;
  // Holds packed by reference, so one handler serves whatever fetch has prepared last.
  server.On("packed", [&](const Request&, Player&) {
    Reply reply(packed);
    reply.headers.emplace_back("Content-Encoding", "gzip");
    return reply;
  });
  auto fetch = [&](const std::string& text, size_t atMost) {
    gzFile file = gzopen((folder / "packed").c_str(), "wb");
    gzwrite(file, text.data(), static_cast<unsigned>(text.size()));
    // Closing writes the rest of the stream and its checksum, so the file can't be read back
    // before this.
    gzclose(file);
    packed = Read(folder / "packed").substr(0, atMost);
    return Fetch(server, {.address = server.Address() + "packed"});
  };
  std::string million = Letters(1'000'000);
  EXPECT_EQ(fetch(million, SIZE_MAX).body, million);
  // Deflate shrinks by about 1032 to 1 at best, so a million letters need more than 900 bytes, and
  // 500 are surely an incomplete stream.
  EXPECT_EQ(fetch(million, 500).problem, "The answer can't be unpacked");
  // Packed, this is a small fraction of its size, so the limit has to count what comes out of the
  // unpacking.
  EXPECT_EQ(fetch(Letters(33'000'000), SIZE_MAX).problem, "The answer is too long");
}

TEST_F(Loopback, TellsNoAnswerFromEveryStatus) {
  server.On("slot/spin", [](const Request& request, Player&) { return "{\"asked\":\"" + request.body + "\"}"; });
  HttpRequest request{.method = "POST", .address = server.Address() + "api/v3/slot/spin", .body = "spin"};
  // Short enough to end the silence soon, long enough for the delay of 0.05 seconds further down.
  request.timeLimit = 0.2;
  // Each fault is used up by one request, and they come in the order given here. The requests
  // below have to keep to it.
  server.Misbehave("slot/spin", Fault::Refusal(503).Times(1));
  server.Misbehave("slot/spin", Fault::Refusal(555).Times(1));
  server.Misbehave("slot/spin", Fault::Silence().Times(1));
  server.Misbehave("slot/spin", Fault::CutOff().Times(1));
  server.Misbehave("slot/spin", Fault::Broken().Times(1));
  server.Misbehave("slot/spin", Fault::Delay(0.05).Times(1));

  HttpAnswer answer = Fetch(server, request);
  EXPECT_EQ(answer.status, 503);
  EXPECT_EQ(answer.message, "Service Unavailable");
  // A status without a name of its own must come through as well.
  EXPECT_EQ(Fetch(server, request).status, 555);
  // Here no answer counts: the status stays 0, although the cut-off one had sent its head and half
  // its body.
  for (const char* fault : {"silence", "cut off"}) {
    answer = Fetch(server, request);
    EXPECT_FALSE(answer.answered) << fault;
    EXPECT_EQ(answer.status, 0) << fault;
    EXPECT_EQ(answer.body, "") << fault;
    EXPECT_NE(answer.problem, "") << fault;
  }
  // The whole body has 16 characters, and these are the first 8. Unlike the cut-off answer this
  // one arrives as complete, so the game has to notice the damage itself.
  EXPECT_EQ(Fetch(server, request).body, R"({"asked")");
  answer = Fetch(server, request);
  EXPECT_EQ(answer.body, R"({"asked":"spin"})");
  EXPECT_EQ(answer.headers.Count("date"), 1);
  // As many as were sent: the engine has not quietly repeated a spin that failed.
  EXPECT_EQ(server.Asked("slot/spin").size(), 6u);

  // In turn: empty, without a scheme, a scheme that is not of the web, a space in the host, and a
  // port where nobody is expected to listen.
  for (const char* address : {"", "health", "file:///etc/hostname", "http://a b/", "http://127.0.0.1:1/"}) {
    answer = Fetch(server, {.address = address});
    EXPECT_FALSE(answer.answered) << address;
    EXPECT_NE(answer.problem, "") << address;
  }
  // The line break would add a header "C" to the request, so it must not be sent at all.
  EXPECT_FALSE(Fetch(server, {.address = server.Address(), .headers = {{"A", "b\r\nC: d"}}}).answered);
}

TEST_F(Loopback, AnswersNoPageOfABrowser) {
  const std::string port = std::to_string(engine::WebAddress::Parse(server.Address())->port);
  // The Host without a port passes as well as with one, since the server cuts the port off; what
  // it refuses is a foreign name, a foreign origin or a foreign site.
  for (const auto& [name, value, status] : std::initializer_list<std::tuple<const char*, std::string, int>>{
           {"Host", "localhost:" + port, 200},
           {"Sec-Fetch-Site", "none", 200},  // the player has opened a page of the stand-in
           {"Sec-Fetch-Site", "cross-site", 403},
           {"Origin", "https://elsewhere.test", 403},
           {"Host", "elsewhere.test:" + port, 403}}) {
    HttpRequest request{.address = server.Address() + "health", .headers = {{name, value}}};
    EXPECT_EQ(Fetch(server, request).status, status) << name << ": " << value;
  }
}

TEST_F(Loopback, FollowsRedirectionsButNotOutOfTheWeb) {
  // The handler reads this by reference, so the second half can change where the same address
  // leads. "health" is relative and is resolved against the server's address.
  std::string target = "health";
  server.On("moved", [&](const Request&, Player&) {
    Reply reply = Reply::Status(302);
    reply.headers.emplace_back("Location", target);
    return reply;
  });
  EXPECT_EQ(Fetch(server, {.address = server.Address() + "moved"}).body, R"({"healthy":true})");
  target = "file:///etc/hostname";
  // Following this would hand a local file to the game as if it were a web answer.
  EXPECT_FALSE(Fetch(server, {.address = server.Address() + "moved"}).answered);
}

TEST_F(Loopback, SendsFormsAndForgetsWhatIsCancelled) {
  server.On("ticket", [](const Request&, Player&) { return "OK"; });
  HttpRequest form{.method = "POST", .address = server.Address() + "ticket"};
  // The length 7 is given because the content ends in a null, which would otherwise be lost. The
  // quote in the file name would end the name early in the header, so it is expected as %22.
  form.parts = {{"text", "Where are my coins?"}, {"file", std::string("\x89PNG\r\n\0", 7), "a\"b.png", "image/png"}};
  EXPECT_EQ(Fetch(server, form).body, "OK");
  Request asked = server.Asked("ticket").at(0);
  std::string type = asked.headers.First("Content-Type");
  ASSERT_TRUE(type.starts_with("multipart/form-data; boundary="));
  // The boundary is chosen by the sender, so it is read from the header. In the body it has two
  // dashes before it, and two more after the last one.
  std::string line = "--" + type.substr(type.find('=') + 1);
  EXPECT_EQ(asked.body, line + "\r\nContent-Disposition: form-data; name=\"text\"\r\n\r\nWhere are my coins?\r\n" +
                            line +
                            "\r\nContent-Disposition: form-data; name=\"file\"; filename=\"a%22b.png\"\r\n"
                            "Content-Type: image/png\r\n\r\n" +
                            form.parts[1].body + "\r\n" + line + "--\r\n");

  HttpCall call = Http::Send(form, [](const HttpAnswer&) { FAIL() << "it was cancelled"; });
  EXPECT_FALSE(call.IsDone());
  call.Cancel();
  EXPECT_TRUE(call.IsDone());
  // Fetch keeps the transports running until another answer is there, which gives a wrongly
  // surviving request time to reach FAIL.
  EXPECT_TRUE(Fetch(server, form).answered);
}

TEST_F(Loopback, ContinuesABrokenDownload) {
  // Appends its own length again and again: "0", "01", and after "0123456789" comes "10". The text
  // differs from place to place, so a part put in at the wrong offset would show.
  std::string content;
  while (content.size() < 3'000'000) content += std::to_string(content.size());
  Write("machine 7", content);
  std::string file = folder / "stored", address = server.Address() + "machine%207";
  std::vector<double> progress;
  HttpRequest request{.address = address, .file = file, .onProgress = [&](double share) { progress.push_back(share); }};

  HttpAnswer head = Fetch(server, {.method = "HEAD", .address = address});
  EXPECT_EQ(head.headers.First("accept-ranges"), "bytes");
  EXPECT_EQ(head.headers.First("content-length"), std::to_string(content.size()));
  // Decoded, this is "../../etc/hostname". ServeFile finds it outside the folder or not at all,
  // and gives none either way.
  EXPECT_EQ(Fetch(server, {.address = server.Address() + "..%2f..%2fetc/hostname"}).status, 404);

  server.Misbehave("*", Fault::CutOff().Times(1));
  // Half the file has come and is kept aside, but nothing may stand under the final name until it
  // is whole.
  EXPECT_FALSE(Fetch(server, request).answered);
  EXPECT_FALSE(std::filesystem::exists(file));
  progress.clear();
  // 206 shows that the rest was asked for as a range, and the comparison that it was joined
  // correctly.
  EXPECT_EQ(Fetch(server, request).status, 206);
  EXPECT_EQ(Read(file), content);
  // The part already stored counts from the first report on, so the progress neither starts at
  // zero nor goes back.
  EXPECT_GE(progress.at(0), 0.5);
  EXPECT_EQ(progress.back(), 1);
  EXPECT_TRUE(std::is_sorted(progress.begin(), progress.end()));

  // The game may have ended between the last byte and the file's name.
  std::filesystem::rename(file, folder / "stored.part");
  // Beside the part stand the address and the ETag it came from. They must match for the server to
  // continue it.
  Write("stored.part.tag", address + "\n" + head.headers.First("etag"));
  // A range starting at the file's size would bring 416, so 206 means that at least one byte was
  // fetched again.
  EXPECT_EQ(Fetch(server, request).status, 206);
  EXPECT_EQ(Read(file), content);

  // Who asks for it a second time meanwhile is turned away, and spoils nothing.
  std::filesystem::remove(file);
  HttpRequest twice = request;
  std::optional<HttpAnswer> second;
  twice.onProgress = [&](double share) {
    // Sent from within the first download's progress, into the same file. More may follow with
    // later reports, until the first of them has been turned away.
    if (share < 1 && !second) Http::Send(request, [&](const HttpAnswer& answer) { second = answer; });
  };
  // With the file removed and no part left, this starts from the beginning.
  EXPECT_EQ(Fetch(server, twice).status, 200);
  EXPECT_EQ(Read(file), content);
  EXPECT_TRUE(second && !second->answered);

  // A part of what is no longer there is of no use.
  server.Misbehave("*", Fault::CutOff().Times(1));
  EXPECT_FALSE(Fetch(server, request).answered);
  // Size and time of change both go into the ETag, so the stored one no longer fits, and
  // ServeBytes sends the new file whole.
  Write("machine 7", "another version");
  EXPECT_EQ(Fetch(server, request).status, 200);
  EXPECT_EQ(Read(file), "another version");
  // Just "machine 7" and "stored" remain; the part and its tag must be gone.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 2) << "something was left behind";
}

TEST_F(Loopback, PushesToSocketsAndDropsThem) {
  server.On("wheel", [](const Request& request, Player&) { return Json::Object{{"won", request.Record()["bet"]}}; });
  SocketIo socket(server.Address());
  std::vector<std::string> heard;
  auto listen = [&](const SocketMessage& message) { heard.push_back(message.event + message.payload); };
  for (const char* event : {"connect", "disconnect", "wheel", "news"}) socket.On(event, listen);
  socket.Open();
  ASSERT_TRUE(Until(server, [&] { return socket.IsOpen(); }));
  // The answer comes back as an event of the same name and carries the RequestID, by which the
  // game can match it to its question.
  socket.Emit("wheel", R"({"RequestID":"7","bet":5})");
  ASSERT_TRUE(Until(server, [&] { return heard.size() == 2; }));
  server.Push("news", "{}");
  ASSERT_TRUE(Until(server, [&] { return heard.size() == 3; }));
  server.DropSockets();
  // Two more entries: the loss is told, and the socket connects again without being asked.
  ASSERT_TRUE(Until(server, [&] { return heard.size() == 5; }));
  // "disconnect" has 10 letters; what follows is the payload, which is cut off here.
  heard[3].resize(10);
  EXPECT_THAT(heard,
              testing::ElementsAre("connect", R"(wheel{"won":5,"RequestID":"7"})", "news{}", "disconnect", "connect"));
}

TEST_F(Loopback, TheAddressThatAnswersIsFound) {
  const int port = engine::WebAddress::Parse(server.Address())->port;
  LocalSocket dead(INADDR_LOOPBACK + 1, port), caller(INADDR_LOOPBACK);
  dead.Fill(caller);
  SocketIo socket(fmt::format("http://localhost:{}/", port));
  socket.Open();
  EXPECT_TRUE(Until(server, [&] { return socket.IsOpen(); }));
  // Another name than for the socket, as HTTP would not look up "localhost" through the
  // getaddrinfo above.
  HttpRequest question{.address = fmt::format("http://casino.test:{}/health", port), .timeLimit = 3};
  // The server refuses a Host it doesn't know with 403, so casino.test must not appear there.
  question.headers = {{"Host", "localhost"}};
  EXPECT_EQ(Fetch(server, question).status, 200);
}

TEST(Network, AConnectionThatIsRefusedDuringALongFrameEndsOnce) {
  auto server = std::make_unique<LocalSocket>(INADDR_LOOPBACK);
  LocalSocket caller(INADDR_LOOPBACK);
  // The full queue drops the first packet, so the attempt stays open until the system repeats it.
  server->Fill(caller);
  boost::asio::io_context context;
  engine::ByteStream stream(context, nullptr);
  int ends = 0;
  stream.Connect("127.0.0.1", ntohs(server->place.sin_port), [&](auto) { ++ends; });
  ASSERT_EQ(context.run_one_for(std::chrono::seconds(5)), 1u) << "the name is found, and it begins to connect";
  // Closes the port, so the repeated packet is refused.
  server.reset();
  // The context does not run meanwhile, as in a long frame. Whatever became due in this time is
  // then handled in one go, and may still report the end just once.
  std::this_thread::sleep_for(std::chrono::milliseconds(1300));  // the next packet goes out after a second
  context.run_for(std::chrono::seconds(1));
  EXPECT_EQ(ends, 1);
}

}  // namespace
}  // namespace desk
