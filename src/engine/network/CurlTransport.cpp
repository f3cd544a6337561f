#include "engine/network/CurlTransport.h"

#include <curl/curl.h>
#include <zlib.h>

#include "engine/basics/Clock.h"
#include "engine/basics/Workers.h"
#include "engine/network/Certificates.h"

namespace engine {

void PrepareConnection(void* easy, char* problem) {
  auto set = [easy](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
  set(CURLOPT_PROXY, "");       // the socket knows none either
  set(CURLOPT_QUICK_EXIT, 1L);  // or giving up a request would wait for a stuck name look-up
  set(CURLOPT_ERRORBUFFER, problem);

  // The certificates come from one place for all transports, not from the library's own, nor out of its cache.
  set(CURLOPT_CA_CACHE_TIMEOUT, 0L);
  set(CURLOPT_CAINFO, static_cast<char*>(nullptr));
  set(CURLOPT_CAPATH, static_cast<char*>(nullptr));
  set(
      CURLOPT_SSL_CTX_FUNCTION, +[](CURL*, void* context, void*) {
        Certificates::AddTo(static_cast<ssl_ctx_st*>(context));
        return CURLE_OK;
      });
}

struct CurlTransport::Job {
  std::shared_ptr<HttpTransfer> transfer;
  std::shared_ptr<void> connections;
  double askedAt = Clock::Steady();
  CURLM* multi = nullptr;
  CURL* easy = curl_easy_init();
  curl_slist* headers = nullptr;
  char problem[CURL_ERROR_SIZE] = "";

  int status = 0;
  std::string message;
  HttpHeaders answerHeaders;

  bool mayBePacked = false;
  std::string packed;
  std::future<std::optional<std::string>> unpacked;

  ~Job() {
    curl_multi_remove_handle(multi, easy);
    curl_easy_cleanup(easy);
    curl_slist_free_all(headers);
  }

  void Prepare();
  void LimitConnecting();
  bool LacksAnswer() const;
  double SecondsToConnect() const;
  void TakeHeaderLine(std::string_view line);
  bool TakeBody(std::string_view piece);
};

namespace {

std::string_view Trimmed(std::string_view text) {
  auto first = text.find_first_not_of(" \t\r\n");
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// A large answer takes many frames' time, and a small one may become large.
Workers& Unpacker() {
  static auto* unpacker = new Workers(1);
  return *unpacker;
}

// Stops beyond the longest answer. None when it is broken.
std::optional<std::string> Unpack(std::string packed) {
  std::string text, piece(1 << 16, 0);
  z_stream stream{};
  stream.next_in = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_in = static_cast<uInt>(packed.size());
  constexpr int AsGzip = 16;
  int result = inflateInit2(&stream, AsGzip + MAX_WBITS);
  while (result == Z_OK && text.size() <= HttpTransfer::LongestAnswer) {
    stream.next_out = reinterpret_cast<Bytef*>(piece.data());
    stream.avail_out = static_cast<uInt>(piece.size());
    result = inflate(&stream, Z_NO_FLUSH);
    text.append(piece, 0, piece.size() - stream.avail_out);
  }
  inflateEnd(&stream);
  if (result != Z_OK && result != Z_STREAM_END) return {};
  return text;
}

}  // namespace

void CurlTransport::Job::TakeHeaderLine(std::string_view line) {
  if (line.starts_with("HTTP/")) {
    auto code = line.substr(std::min(line.find(' '), line.size()));
    status = std::atoi(std::string(code).c_str());
    message = Trimmed(code.substr(std::min<size_t>(code.size(), 4)));
    answerHeaders.clear();
  } else if (auto colon = line.find(':'); colon != line.npos) {
    answerHeaders.emplace_back(Trimmed(line.substr(0, colon)), Trimmed(line.substr(colon + 1)));
  } else if (Trimmed(line).empty()) {
    transfer->TakeHead(status, message, answerHeaders);
  }
}

bool CurlTransport::Job::TakeBody(std::string_view piece) {
  if (!mayBePacked || answerHeaders.First("Content-Encoding") != "gzip") return transfer->TakeBody(piece);
  packed += piece;
  return packed.size() <= HttpTransfer::LongestAnswer;
}

void CurlTransport::Job::Prepare() {
  const auto& request = transfer->Request();
  bool isSecure = request.address.starts_with("https:");
  auto set = [this](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };

  PrepareConnection(easy, problem);
  LimitConnecting();
  set(CURLOPT_SHARE, connections.get());
  set(CURLOPT_URL, request.address.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 5L);
  set(CURLOPT_REDIR_PROTOCOLS_STR, isSecure ? "https" : "http,https");

  bool hasBody = request.method == "POST" || !request.body.empty();
  if (request.method == "HEAD") {
    set(CURLOPT_NOBODY, 1L);
  } else if (hasBody) {
    set(CURLOPT_POST, 1L);
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
    set(CURLOPT_POSTFIELDS, request.body.data());
  }
  if (request.method != "HEAD" && request.method != (hasBody ? "POST" : "GET")) {
    set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
  }
  headers = curl_slist_append(headers, "Expect:");                 // never wait for a leave to send the body
  mayBePacked = request.file.empty() && request.method != "HEAD";  // it would hide the true length of a file
  if (mayBePacked) headers = curl_slist_append(headers, "Accept-Encoding: gzip");
  for (const auto& [name, value] : request.headers) {
    headers = curl_slist_append(headers, (value.empty() ? name + ";" : name + ": " + value).c_str());
  }
  set(CURLOPT_HTTPHEADER, headers);

  set(CURLOPT_PRIVATE, this);
  set(CURLOPT_HEADERDATA, this);
  set(
      CURLOPT_HEADERFUNCTION, +[](char* text, size_t size, size_t count, void* job) {
        static_cast<Job*>(job)->TakeHeaderLine({text, size * count});
        return size * count;
      });
  set(CURLOPT_WRITEDATA, this);
  set(
      CURLOPT_WRITEFUNCTION, +[](char* text, size_t size, size_t count, void* job) -> size_t {
        return static_cast<Job*>(job)->TakeBody({text, size * count}) ? size * count : 0;
      });
  set(CURLOPT_NOPROGRESS, 0L);
  set(CURLOPT_XFERINFODATA, this);
  set(
      CURLOPT_XFERINFOFUNCTION, +[](void* job, curl_off_t expected, curl_off_t received, curl_off_t, curl_off_t sent) {
        static_cast<Job*>(job)->transfer->TakeProgress(static_cast<double>(sent), static_cast<double>(received),
                                                       static_cast<double>(expected));
        return 0;
      });
}

// The library tries a server's addresses one after the other. One that swallows all that is sent there has half of the
// time that is left, so the next has its turn while somebody still waits. But all of a connection must fit into the
// limit: up to four round trips, with the name's and those of TLS, and each may last some seconds.
void CurlTransport::Job::LimitConnecting() {
  constexpr double LongestConnecting = 16;
  double limit = transfer->Request().timeLimit;
  if (limit <= 0 || limit > LongestConnecting) limit = LongestConnecting;
  curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(limit * 1000));
}

// Over a connection that was kept. Those that stand may be sound when a server can't even be reached, or takes long to
// answer over a new one.
bool CurlTransport::Job::LacksAnswer() const {
  curl_off_t sentAfter = 0;
  curl_easy_getinfo(easy, CURLINFO_PRETRANSFER_TIME_T, &sentAfter);
  return sentAfter > 0 && status == 0 && SecondsToConnect() == 0;
}

// Above 0 only when this request was sent over a connection of its own.
double CurlTransport::Job::SecondsToConnect() const {
  long connectionsMade = 0;
  curl_off_t foundAfter = 0, sentAfter = 0;
  curl_easy_getinfo(easy, CURLINFO_NUM_CONNECTS, &connectionsMade);
  curl_easy_getinfo(easy, CURLINFO_NAMELOOKUP_TIME_T, &foundAfter);
  curl_easy_getinfo(easy, CURLINFO_PRETRANSFER_TIME_T, &sentAfter);
  return connectionsMade > 0 ? static_cast<double>(sentAfter - foundAfter) / 1e6 : 0;
}

CurlTransport::CurlTransport() {
  static CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  (void)ready;
  _multi = curl_multi_init();
  UseNewConnections();
}

CurlTransport::~CurlTransport() {
  _jobs.clear();
  curl_multi_cleanup(_multi);
}

// The network may forget connections without a word, above all while the phone sleeps. The library can't tell: its
// clock may sleep, too. So they are left after a long break, and when somebody has waited in vain for an answer over
// them. Both are longer on a slow line, where an answer takes about as long as a new connection.
bool CurlTransport::MayBeForgotten() const {
  const double slowAnswer = 1.5 * _secondsToConnect;
  const double longBreak = std::max(10.0, slowAnswer), patience = std::max(4.0, slowAnswer);
  double now = Clock::Steady();
  return now > _askedAt + longBreak || std::ranges::any_of(_jobs, [&](const auto& job) {
           return job->connections == _connections && now > job->askedAt + patience && job->LacksAnswer();
         });
}

// With newly looked up addresses. Whoever is under way keeps the old ones.
void CurlTransport::UseNewConnections() {
  CURLSH* connections = curl_share_init();
  for (auto each : {CURL_LOCK_DATA_CONNECT, CURL_LOCK_DATA_DNS}) curl_share_setopt(connections, CURLSHOPT_SHARE, each);
  _connections = {connections, &curl_share_cleanup};
}

void CurlTransport::Start(const std::shared_ptr<HttpTransfer>& transfer) {
  if (MayBeForgotten()) UseNewConnections();
  _askedAt = Clock::Steady();
  auto job = std::make_unique<Job>();
  job->transfer = transfer;
  job->connections = _connections;
  job->multi = _multi;
  job->Prepare();
  curl_multi_add_handle(_multi, job->easy);
  _jobs.push_back(std::move(job));
}

void CurlTransport::Stop(const std::shared_ptr<HttpTransfer>& transfer) {
  std::erase_if(_jobs, [&](const auto& job) { return job->transfer == transfer; });
}

void CurlTransport::Step() {
  int running = 0, waiting = 0;
  curl_multi_perform(_multi, &running);
  while (CURLMsg* message = curl_multi_info_read(_multi, &waiting)) {
    if (message->msg != CURLMSG_DONE) continue;
    Job* job = nullptr;
    CURLcode result = message->data.result;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &job);
    auto transfer = job->transfer;
    if (double seconds = job->SecondsToConnect(); seconds > 0) _secondsToConnect = seconds;
    if (result != CURLE_OK) {
      transfer->Fail(*job->problem ? job->problem : curl_easy_strerror(result));
    } else if (!job->packed.empty()) {
      job->unpacked = Unpacker().Do([packed = std::move(job->packed)]() mutable { return Unpack(std::move(packed)); });
      continue;
    } else {
      transfer->End();
    }
    Stop(transfer);
  }
  std::erase_if(_jobs, [](const auto& job) {
    if (!job->unpacked.valid() || job->unpacked.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
      return false;
    if (auto text = job->unpacked.get())
      job->transfer->EndWith(std::move(*text));
    else
      job->transfer->Fail("The answer can't be unpacked");
    return true;
  });
}

}  // namespace engine
