// Mails go out beside the running game, a step in each frame.
#include <curl/curl.h>
#include <fmt/chrono.h>

#include "engine/motion/Job.h"
#include "engine/network/CurlTransport.h"
#include "engine/platform/OutsideServices.h"

namespace engine {
namespace {

constexpr long Patience = 60;  // seconds for all of it

std::string CheckedAddress(std::string_view text) {
  auto first = text.find_first_not_of(' ');
  std::string address(text.substr(std::min(first, text.size()), text.find_last_not_of(' ') - first + 1));
  bool isPlain = std::none_of(address.begin(), address.end(), [](unsigned char letter) {
    return letter <= ' ' || letter == 127 || letter == '<' || letter == '>';
  });
  auto at = address.find('@');
  // Without an "@", at is npos and so refused by the last test. For an empty address size() - 1
  // wraps round to npos, which at equals, so that is refused as well.
  if (!isPlain || at == 0 || at >= address.size() - 1)
    throw std::invalid_argument("\"" + address + "\" is no mail address");
  return address;
}

struct Envelope {
  std::string sender;
  std::vector<std::string> recipients;

  // Throws std::invalid_argument for what is no address.
  explicit Envelope(const Mail& mail) : sender(CheckedAddress(mail.account)) {
    for (size_t start = 0; start <= mail.to.size();) {
      size_t end = std::min(mail.to.find(',', start), mail.to.size());
      recipients.push_back(CheckedAddress(std::string_view(mail.to).substr(start, end - start)));
      start = end + 1;
    }
  }
};

// A line break in a subject would begin another header. Bytes are compared unsigned, or those of
// UTF-8 letters could count as below a space and be lost.
std::string OnOneLine(std::string text) {
  std::replace_if(
      text.begin(), text.end(), [](unsigned char letter) { return letter < ' '; }, ' ');
  return text;
}

// Gives each "\n" a "\r" before it unless it has one: "a\nb" becomes "a\r\nb", while "a\r\nb"
// stays as it is.
std::string WithMailLineEnds(std::string_view text) {
  std::string lines;
  for (char letter : text) {
    if (letter == '\n' && !lines.ends_with('\r')) lines += '\r';
    lines += letter;
  }
  return lines;
}

// One mail on its way.
class Posting {
 public:
  // Sets up the whole mail before the transfer starts. The library copies plain strings such as
  // the address and password, but only points to the lists, the body and the problem buffer, so
  // these are members and live as long as the handle.
  Posting(const Mail& mail, const Envelope& envelope, Action<bool, const std::string&> done) : _done(std::move(done)) {
    PrepareConnection(easy, _problem);
    Set(CURLOPT_URL, fmt::format("smtp://{}:{}", mail.server, mail.port).c_str());
    Set(CURLOPT_PROTOCOLS_STR, "smtp");
    Set(CURLOPT_USE_SSL, static_cast<long>(CURLUSESSL_ALL));  // neither login nor mail before the line is secure
    Set(CURLOPT_USERNAME, mail.account.c_str());
    Set(CURLOPT_PASSWORD, mail.password.c_str());
    Set(CURLOPT_TIMEOUT, Patience);
    Set(CURLOPT_FORBID_REUSE, 1L);
    Set(CURLOPT_MAIL_FROM, envelope.sender.c_str());
    for (auto& address : envelope.recipients) _recipients = curl_slist_append(_recipients, address.c_str());
    Set(CURLOPT_MAIL_RCPT, _recipients);

    AddHeader("Date", fmt::format("{:%a, %d %b %Y %H:%M:%S} +0000", fmt::gmtime(Clock::Utc())));
    AddHeader("From", envelope.sender);
    AddHeader("To", fmt::format("{}", fmt::join(envelope.recipients, ", ")));
    AddHeader("Subject", OnOneLine(mail.subject));
    Set(CURLOPT_HTTPHEADER, _headers);

    std::string text = WithMailLineEnds(mail.text);
    curl_mimepart* part = curl_mime_addpart(_body);
    curl_mime_data(part, text.data(), text.size());
    curl_mime_type(part, "text/plain; charset=utf-8");
    curl_mime_encoder(part, "quoted-printable");  // or long lines would be cut
    Set(CURLOPT_MIMEPOST, _body);
  }
  // The handle goes first, as it still points to the body and the lists.
  ~Posting() {
    curl_easy_cleanup(easy);
    curl_mime_free(_body);
    curl_slist_free_all(_headers);
    curl_slist_free_all(_recipients);
  }
  Posting(const Posting&) = delete;
  Posting& operator=(const Posting&) = delete;

  void Tell(CURLcode result) const {
    // The buffer holds the more exact words, but may be empty even after a failure; then the
    // general text for the code serves.
    std::string problem = result == CURLE_OK ? "" : *_problem ? _problem : curl_easy_strerror(result);
    Guard("telling how a mail went", [&] { _done(result == CURLE_OK, problem); });
  }

  // Must stay declared above _body, whose initializer uses it. SmtpMail also knows a finished mail
  // by this handle.
  CURL* const easy = curl_easy_init();

 private:
  template <class Value>
  void Set(CURLoption option, Value value) {
    curl_easy_setopt(easy, option, value);
  }
  void AddHeader(const char* name, const std::string& value) {
    _headers = curl_slist_append(_headers, fmt::format("{}: {}", name, value).c_str());
  }

  Action<bool, const std::string&> _done;
  curl_slist *_headers = nullptr, *_recipients = nullptr;
  curl_mime* _body = curl_mime_init(easy);
  char _problem[CURL_ERROR_SIZE] = "";
};

class SmtpMail : public MailService {
 public:
  // The steps end first, since they call into this object. Then the handles leave _multi before
  // they are cleaned up, and _multi itself goes last.
  ~SmtpMail() override {
    _steps.KillSilently();
    for (auto& posting : _postings) curl_multi_remove_handle(_multi, posting->easy);
    _postings.clear();
    curl_multi_cleanup(_multi);
  }

  void Send(const Mail& mail, Action<bool, const std::string&> done) override {
    try {
      // The envelope is built before the posting, so a bad address throws while there is nothing
      // to undo. Then done is called within Send itself; otherwise it is called from a Step.
      _postings.push_back(std::make_unique<Posting>(mail, Envelope(mail), done));
    } catch (const std::invalid_argument& error) {
      done(false, error.what());
      return;
    }
    curl_multi_add_handle(_multi, _postings.back()->easy);
    if (!_steps) _steps = Every({}, nullptr, [this] { Step(); });
  }

 private:
  void Step() {
    int running = 0, waiting = 0;
    curl_multi_perform(_multi, &running);
    while (CURLMsg* message = curl_multi_info_read(_multi, &waiting)) {
      if (message->msg != CURLMSG_DONE) continue;
      CURLcode result = message->data.result;
      curl_multi_remove_handle(_multi, message->easy_handle);
      auto posting = std::find_if(_postings.begin(), _postings.end(),
                                  [&](auto& each) { return each->easy == message->easy_handle; });
      // Taken out of the list before Tell, because the callback may send another mail and so
      // change _postings.
      auto ended = std::move(*posting);
      _postings.erase(posting);
      ended->Tell(result);
    }
    // Looked at only after all callbacks, so a mail sent from one of them keeps the steps going.
    if (_postings.empty()) _steps.KillSilently();
  }

  CURLM* _multi = curl_multi_init();
  std::vector<std::unique_ptr<Posting>> _postings;
  Job _steps;  // while a mail is on its way
};

}  // namespace

std::shared_ptr<MailService> MailService::MakeDesk() {
  return std::make_shared<SmtpMail>();
}

}  // namespace engine
