/*
 * Holds one request and collects its answer, in memory or in a ".part" file that takes the wanted
 * name at the end. The constructor checks and completes the request and may fail it at once; after
 * that the transport feeds in head, body and progress and closes with End, EndWith or Fail. The
 * first ending wins: once _ended is set, later pieces and endings are ignored. A broken download
 * can leave its part file and a tag with address and version, from which a later transfer goes on.
 */
#include "engine/network/HttpTransfer.h"

#include <filesystem>
#include <random>

#include "engine/basics/Clock.h"
#include "engine/network/WebAddress.h"
#include "engine/platform/Preferences.h"

namespace engine {
namespace {

namespace files = std::filesystem;

constexpr size_t LongestPicture = 8'000'000;

bool IsToken(std::string_view text) {
  return !text.empty() && std::all_of(text.begin(), text.end(), [](unsigned char each) {
    return std::isalnum(each) || std::strchr("!#$%&'*+-.^_`|~", each);
  });
}

// The length 3 makes the null character one of those searched for; a plain C string would end
// before it.
bool IsOneLine(std::string_view text) {
  return text.find_first_of(std::string_view("\r\n\0", 3)) == std::string_view::npos;
}

// Quotes and line breaks would end the name early.
std::string FormName(const std::string& text) {
  std::string safe;
  for (char each : text) {
    if (each == '"') {
      safe += "%22";
    } else if (each == '\r') {
      safe += "%0D";
    } else if (each == '\n') {
      safe += "%0A";
    } else {
      safe += each;
    }
  }
  return safe;
}

std::string ReadFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

}  // namespace

HttpTransfer::HttpTransfer(HttpRequest request, Action<const HttpAnswer&> done)
    : _request(std::move(request)), _done(std::move(done)) {
  _startedAt = _movedAt = Clock::UnscaledTime();
  Prepare();
}

void HttpTransfer::Prepare() {
  auto address = WebAddress::Parse(_request.address);
  if (!address) return Fail("The address is malformed");
  _request.address = address->Text();
  if (!IsToken(_request.method)) return Fail("The method is malformed");
  if (!_request.parts.empty()) EncodeForm();
  if (!_request.file.empty()) ContinueEarlierDownload();
  // Comes last, so that headers added for a form or a continued download are checked too: the
  // version in the tag file was once sent by a server.
  for (const auto& [name, value] : _request.headers) {
    if (!IsToken(name) || !IsOneLine(value)) return Fail("A header is malformed");
  }
}

void HttpTransfer::EncodeForm() {
  std::random_device random;
  // The parts aren't searched for the boundary; its 24 random hex digits make a clash very
  // unlikely.
  std::string boundary = fmt::format("form-{:08x}{:08x}{:08x}", random(), random(), random());
  std::string body;
  for (const auto& part : _request.parts) {
    body += fmt::format("--{}\r\nContent-Disposition: form-data; name=\"{}\"", boundary, FormName(part.name));
    if (!part.fileName.empty()) body += fmt::format("; filename=\"{}\"", FormName(part.fileName));
    if (IsOneLine(part.contentType) && !part.contentType.empty()) body += "\r\nContent-Type: " + part.contentType;
    body += "\r\n\r\n" + part.body + "\r\n";
  }
  _request.body = body + "--" + boundary + "--\r\n";
  _request.headers.emplace_back("Content-Type", "multipart/form-data; boundary=" + boundary);
}

// A download grows in a ".part" file; beside it stands which version of what it is a part of. The server sends the rest
// only if it still has that version.
void HttpTransfer::ContinueEarlierDownload() {
  std::error_code none;
  auto size = files::file_size(_request.file + ".part", none);
  std::string label = ReadFile(_request.file + ".part.tag");
  std::string expected = _request.address + "\n";
  // A tag with nothing after the address names no version, so nothing could prove that the rest
  // belongs to the same file, and the download starts anew.
  if (none || size < 2 || !label.starts_with(expected) || label.size() == expected.size()) return;
  // With 1000 bytes in the part file, size becomes 999 and "bytes=999-" is asked for: the last
  // byte comes again, so even a complete part file leaves something to send.
  _continuedFrom = static_cast<double>(--size);  // of a whole file there is no rest to ask for
  _request.headers.emplace_back("Range", fmt::format("bytes={}-", size));
  _request.headers.emplace_back("If-Range", label.substr(expected.size()));
}

void HttpTransfer::TakeHead(int status, std::string message, HttpHeaders headers) {
  _movedAt = Clock::UnscaledTime();
  _answer.status = status;
  _answer.message = std::move(message);
  _answer.headers = std::move(headers);
}

bool HttpTransfer::TakeBody(std::string_view piece) {
  if (_ended) return false;
  _movedAt = Clock::UnscaledTime();
  // With any other status the body is not the wanted file but, say, an error page, and stays in
  // memory.
  if (_request.file.empty() || (_answer.status != 200 && _answer.status != 206)) {
    _answer.body += piece;
    return CheckLength();
  }
  if (!_partFile.is_open() && !OpenPartFile()) return false;
  // Cleared, or FailToWrite could take an older error for a full disk.
  errno = 0;
  if (_partFile.write(piece.data(), static_cast<std::streamsize>(piece.size()))) return true;
  FailToWrite();
  return false;
}

// What doesn't fit is removed: the game's own small files need the room.
void HttpTransfer::FailToWrite() {
  constexpr std::uintmax_t Little = 64'000;
  std::error_code problem;
  auto space = files::space(Files::DataFolder(), problem);
  bool isFull = errno == ENOSPC || errno == EDQUOT || (!problem && space.available < Little);
  Fail(isFull ? NoRoom : "The download could not be written");
  if (!isFull) return;
  // Fail has closed the part file by now, so it can be removed.
  for (const char* ending : {".part", ".part.tag"}) files::remove(_request.file + ending, problem);
}

bool HttpTransfer::CheckLength() {
  bool isPicture = _answer.headers.First("Content-Type").starts_with("image/");
  if (_answer.body.size() <= (isPicture ? LongestPicture : LongestAnswer)) return true;
  Fail("The answer is too long");
  return false;
}

bool HttpTransfer::OpenPartFile() {
  std::string part = _request.file + ".part";
  bool goesOn = _answer.status == 206;
  // After asking from byte 999, only a range that starts with "bytes 999-" fits the end of the
  // part file.
  if (goesOn && !_answer.headers.First("Content-Range").starts_with(fmt::format("bytes {:.0f}-", _continuedFrom))) {
    Fail("The server sent another range than the one asked for");
    return false;
  }
  if (!goesOn) {
    _continuedFrom = 0;
    std::string version = _answer.headers.First("ETag");
    std::ofstream label(part + ".tag", std::ios::binary);
    // A version marked "W/" doesn't promise equal bytes and is no use for If-Range. The tag then
    // stays empty, and this download won't be continued.
    if (!version.starts_with("W/")) label << _request.address << '\n' << version;
  }
  errno = 0;
  std::error_code problem;
  // Cuts off the byte that was asked for again, 1000 down to 999 in the example above, or
  // appending would double it.
  if (goesOn) files::resize_file(part, static_cast<std::uintmax_t>(_continuedFrom), problem);
  _partFile.open(part, std::ios::binary | (goesOn ? std::ios::app : std::ios::trunc));
  if (!_partFile || problem) FailToWrite();
  return _partFile.is_open();
}

void HttpTransfer::KeepFile() {
  if (!_partFile.is_open() && !OpenPartFile()) return;  // an empty file is one, too
  errno = 0;
  // Closing writes out what is still buffered and may fail, so the stream is checked once more
  // before the file gets its final name.
  _partFile.close();
  std::error_code problem;
  if (_partFile) files::rename(_request.file + ".part", _request.file, problem);
  if (!_partFile || problem) return FailToWrite();
  files::remove(_request.file + ".part.tag", problem);
}

void HttpTransfer::TakeProgress(double sent, double received, double expected) {
  // Reports may come without any bytes having moved; only a changed sum counts against the silence
  // that Http::Step measures.
  if (sent + received != _bytesMoved) _movedAt = Clock::UnscaledTime();
  _bytesMoved = sent + received;
  // Continued from 999 with 500 of 1001 bytes received, this gives 1499 / 2000, about 0.75.
  if (expected > 0) _progress = std::min(1.0, (_continuedFrom + received) / (_continuedFrom + expected));
}

void HttpTransfer::End() {
  if (_ended) return;
  bool succeeded = _answer.status == 200 || _answer.status == 206;
  if (!_request.file.empty() && succeeded) KeepFile();
  // KeepFile may have failed the transfer, and that problem must stand.
  if (_ended) return;
  if (_answer.status == 416 && !_request.file.empty()) {
    std::error_code ignored;
    files::remove(_request.file + ".part", ignored);  // it fits nothing any more: the next try starts afresh
  }
  _answer.answered = _ended = true;
  _progress = 1;
}

void HttpTransfer::EndWith(std::string body) {
  if (_ended) return;
  _answer.body = std::move(body);
  if (CheckLength()) End();
}

void HttpTransfer::Fail(const std::string& problem) {
  if (_ended) return;
  // Drops status, headers and body that had already come, so the handler finds only the problem.
  _answer = {};
  _answer.problem = problem;
  _ended = true;
  if (_partFile.is_open()) _partFile.close();
}

}  // namespace engine
