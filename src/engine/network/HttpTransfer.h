// The seam between Http and what carries its requests.
#pragma once

#include <fstream>
#include <memory>
#include <string>
#include <string_view>

#include "engine/network/Http.h"

namespace engine {

// One request on its way. The transport tells it what comes back: a head, the body in pieces, then the end.
class HttpTransfer {
 public:
  static constexpr size_t LongestAnswer = 32'000'000;  // in bytes, once unpacked; a picture's is shorter

  static constexpr const char* NoRoom = "The device is full";  // the problem of a download that didn't fit

  HttpTransfer(HttpRequest request, Action<const HttpAnswer&> done);

  // Ready to travel: the address is sound, a form has become the body.
  const HttpRequest& Request() const { return _request; }

  void TakeHead(int status, std::string message, HttpHeaders headers);  // once more after a redirection
  bool TakeBody(std::string_view piece);                                // false: it is no use to go on
  void TakeProgress(double sent, double received, double expected);     // in bytes; 0 when not known
  void End();
  void EndWith(std::string body);  // in place of the pieces
  void Fail(const std::string& problem);

  bool HasEnded() const { return _ended; }
  double Progress() const { return _progress; }

 private:
  friend class Http;
  friend class HttpCall;
  void Prepare();
  void EncodeForm();
  void ContinueEarlierDownload();
  bool CheckLength();
  bool OpenPartFile();
  void KeepFile();
  void FailToWrite();

  HttpRequest _request;
  Action<const HttpAnswer&> _done;
  HttpAnswer _answer;
  bool _ended = false, _cancelled = false, _delivered = false;
  double _progress = 0, _toldProgress = 0;
  double _bytesMoved = 0;
  double _startedAt = 0, _movedAt = 0;

  std::ofstream _partFile;
  double _continuedFrom = 0;
};

class HttpTransport {
 public:
  virtual ~HttpTransport() = default;
  virtual void Start(const std::shared_ptr<HttpTransfer>& transfer) = 0;
  virtual void Stop(const std::shared_ptr<HttpTransfer>& transfer) = 0;  // nobody waits for it any more
  virtual void Step() = 0;
};

}  // namespace engine
