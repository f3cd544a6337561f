// HTTP from the main loop: send a request, go on, and hear the answer in a later frame.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/basics/Action.h"

namespace engine {

class HttpTransfer;
class HttpTransport;

// Names are compared without case.
struct HttpHeaders : std::vector<std::pair<std::string, std::string>> {
  using vector::vector;
  std::string First(std::string_view name) const;  // empty when there is none
  int Count(std::string_view name) const;
};

// A field of a form, or a file in it.
struct HttpPart {
  std::string name, body;
  std::string fileName, contentType;  // of a file
};

struct HttpRequest {
  std::string method = "GET";
  std::string address;
  std::string body;
  HttpHeaders headers;
  std::vector<HttpPart> parts;  // sent as a form in place of the body
  std::string file;           // where the answer's body goes; what an earlier, broken download left there is continued
  double timeLimit = 0;       // seconds; without one, the request ends when nothing has moved for 30 seconds
  Action<double> onProgress;  // the share that has arrived, 0 to 1
};

struct HttpAnswer {
  bool answered = false;  // without an answer there is only the problem
  int status = 0;
  std::string message;  // the server's word for the status
  HttpHeaders headers;
  std::string body;
  std::string problem;
};

// A request that was sent. Copies speak of the same one.
class HttpCall {
 public:
  HttpCall() = default;
  explicit HttpCall(std::shared_ptr<HttpTransfer> transfer) : _transfer(std::move(transfer)) {}

  void Cancel();        // its answer will not be heard
  bool IsDone() const;  // answered, failed or cancelled
  double Progress() const;

 private:
  std::shared_ptr<HttpTransfer> _transfer;
};

class Http {
 public:
  // Each request is answered exactly once, unless it is cancelled, and never inside this call.
  static HttpCall Send(HttpRequest request, Action<const HttpAnswer&> done);
  static void Step();

  // Who carries the requests from now on; none: the network. Those on their way end without an answer.
  static void SetTransport(std::shared_ptr<HttpTransport> transport);
};

}  // namespace engine
