// The engine's mails against a mail server of the test's own, over the real loopback.
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>

#include "desk/server/Certificate.h"
#include "engine/basics/Base64.h"
#include "engine/network/Certificates.h"
#include "engine/platform/OutsideServices.h"
#include "engine/scene/Game.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace desk {
namespace {

namespace asio = boost::asio;
using asio::ip::tcp;

// Takes one mail from whoever knows the password, and writes down what it heard.
class MailServer {
 public:
  // The thread starts last, when the identity is complete, since Serve uses it from there.
  explicit MailServer(const Certificate& certificate, bool offersSecurity = true) : _offersSecurity(offersSecurity) {
    _identity.use_certificate_chain(asio::buffer(certificate.certificate));
    _identity.use_private_key(asio::buffer(certificate.key), asio::ssl::context::pem);
    _thread = std::thread([this] {
      // Reads and writes throw when the connection breaks. An exception that left the thread would
      // end the whole test program.
      try {
        Serve();
      } catch (const boost::system::system_error&) {  // the client has gone
      }
    });
  }
  // A thread that is still joinable when destroyed ends the program, so the destructor joins it
  // through Heard.
  ~MailServer() { Heard(); }

  int Port() const { return _acceptor.local_endpoint().port(); }
  // Waits for the end of the conversation first, as the thread writes to _heard without a lock. A
  // client must have called before, else accept keeps the thread waiting.
  std::vector<std::string> Heard() {
    if (_thread.joinable()) _thread.join();
    return _heard;
  }

 private:
  void Serve() {
    tcp::socket plain(_context);
    _acceptor.accept(plain);
    asio::write(plain, asio::buffer(std::string("220 ready\r\n")));
    // False means QUIT; true means STARTTLS, after which the same socket goes on inside TLS with a
    // second Talk.
    if (!Talk(plain)) return;
    asio::ssl::stream<tcp::socket&> secure(plain, _identity);
    secure.handshake(asio::ssl::stream_base::server);
    Talk(secure);
  }

  // Until the client leaves, or wants to go on securely.
  template <class Stream>
  bool Talk(Stream& stream) {
    constexpr bool isSecure = !std::is_same_v<Stream, tcp::socket>;
    std::string received;
    auto read = [&](std::string_view end) {
      // read_until may take in more than one line. The surplus stays in received for the next
      // call. For "DATA\r\n" the length is 6, and the 2 characters of the end are taken off.
      size_t length = asio::read_until(stream, asio::dynamic_buffer(received), end);
      std::string text = received.substr(0, length - end.size());
      received.erase(0, length);
      _heard.push_back(text);
      return text;
    };
    auto say = [&](const std::string& text) { asio::write(stream, asio::buffer(text + "\r\n")); };
    for (;;) {
      std::string line = read("\r\n");
      if (line.starts_with("EHLO")) {
        // The greeting is left out of the record, so the lists the tests expect do not contain it.
        _heard.pop_back();
        // In the open, either STARTTLS or the login is offered, not both. Once secure, the login
        // is offered in any case.
        say(isSecure ? "250 AUTH PLAIN" : _offersSecurity ? "250 STARTTLS" : "250 AUTH PLAIN");
      } else if (line == "STARTTLS") {
        say("220 go on");
        return true;
      } else if (line == "AUTH PLAIN") {
        say("334 ");
        // The login is a null, the account, a null and the password: 1 + 12 + 1 + 6 = 20
        // characters. The length is given because the text would otherwise end at its first null.
        bool isKnown = read("\r\n") == engine::ToBase64(std::string_view("\0me@game.test\0secret", 20));
        // Replaces the Base64 text by a word the tests can compare.
        _heard.back() = isKnown ? "known" : "stranger";
        say(isKnown ? "235 welcome" : "535 who are you?");
      } else if (line == "DATA") {
        say("354 go on");
        // The mail itself is one entry in the record, however many lines it has, and ends at a
        // line with a lone dot.
        read("\r\n.\r\n");
        say("250 taken");
      } else if (line == "QUIT") {
        say("221 bye");
        return false;
      } else {
        say("250 fine");
      }
    }
  }

  asio::io_context _context;
  // Port 0 takes any free port. The acceptor listens from its construction on, so a client can
  // connect before the thread reaches accept.
  tcp::acceptor _acceptor{_context, {asio::ip::address_v4::loopback(), 0}};
  asio::ssl::context _identity{asio::ssl::context::tls_server};
  bool _offersSecurity;
  std::vector<std::string> _heard;
  // Last of the members, so that the others exist before it starts.
  std::thread _thread;
};

class MailTest : public testing::Test {
 protected:
  // Nothing when it was sent, else the reason.
  std::string Send(int port, const std::string& to, const std::string& password = "secret") {
    std::optional<std::string> outcome;
    // The hard cases travel in every mail: a line break in the subject that would begin a Bcc
    // header, a line with just a dot that would end the mail early, and a line of 2000 characters.
    engine::Mail mail{.server = "127.0.0.1",
                      .port = port,
                      .account = "me@game.test",
                      .password = password,
                      .to = to,
                      .subject = "Log\r\nBcc: all@game.test",
                      .text = "first\n.\n" + std::string(2000, '~')};
    engine::MailService::Get().Send(
        mail, [&](bool isSent, const std::string& problem) { outcome = isSent ? "" : "failed: " + problem; });
    // The mail proceeds while the game runs its frames. 20,000 rounds of at least a millisecond
    // give it 20 seconds or more.
    for (int i = 0; i < 20'000 && !outcome; ++i) {
      game.Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return outcome.value_or("no answer");
  }

  engine::TestGame game;
  Certificate certificate = Certificate::Make();
};

TEST_F(MailTest, ArrivesWholeOverASecureLine) {
  engine::Certificates::TrustAlso(certificate.certificate);
  MailServer server(certificate);
  EXPECT_EQ(Send(server.Port(), "ann@game.test, bob@game.test"), "");
  auto heard = server.Heard();
  ASSERT_EQ(heard.size(), 9u);
  // The mail is the eighth entry. It is checked on its own below, and a plain word takes its place
  // in the list.
  std::string mail = heard[7];
  heard[7] = "mail";
  EXPECT_THAT(heard, ElementsAre("STARTTLS", "AUTH PLAIN", "known", "MAIL FROM:<me@game.test>",
                                 "RCPT TO:<ann@game.test>", "RCPT TO:<bob@game.test>", "DATA", "mail", "QUIT"));
  EXPECT_THAT(mail, HasSubstr("Date: Mon, 05 Jan 2026 12:00:00 +0000\r\nFrom: me@game.test\r\n"
                              "To: ann@game.test, bob@game.test\r\nSubject: Log  Bcc: all@game.test\r\n"));
  // SMTP doubles a dot at the start of a line, so the lone dot arrives as two; the receiver would
  // take one off again.
  EXPECT_THAT(mail, HasSubstr("first\r\n..\r\n~~~"));
  EXPECT_EQ(std::count(mail.begin(), mail.end(), '~'), 2000);  // which no boundary has
}

TEST_F(MailTest, NothingGoesToServersThatCannotBeTrusted) {
  // This certificate is not passed to TrustAlso, so the client must leave at the handshake: no
  // login and no address may be heard after STARTTLS.
  MailServer unknown(certificate);
  EXPECT_THAT(Send(unknown.Port(), "ann@game.test"), HasSubstr("certificate"));
  EXPECT_THAT(unknown.Heard(), ElementsAre("STARTTLS"));
  // A server without STARTTLS must not hear the password, though it offers a login. Each also
  // accepts an empty record, so the client may leave with or without QUIT.
  MailServer open(certificate, false);
  EXPECT_THAT(Send(open.Port(), "ann@game.test"), HasSubstr("failed"));
  EXPECT_THAT(open.Heard(), testing::Each("QUIT"));
}

TEST_F(MailTest, FailuresTellTheirReason) {
  engine::Certificates::TrustAlso(certificate.certificate);
  // No server is running for these. The reason expected is the address itself, whether it is
  // empty, incomplete, has an empty place after a comma or would smuggle in a command.
  for (const char* to : {"", "ann", "ann@game.test,", "ann@game.test>\r\nDATA", "a b@game.test"})
    EXPECT_THAT(Send(1, to), HasSubstr("is no mail address")) << to;
  MailServer server(certificate);
  // The secure line stands, and then the wrong password brings the 535 answer.
  EXPECT_THAT(Send(server.Port(), "ann@game.test", "guess"), HasSubstr("failed: "));
  EXPECT_THAT(server.Heard(), testing::IsSupersetOf({"STARTTLS", "stranger"}));
}

}  // namespace
}  // namespace desk
