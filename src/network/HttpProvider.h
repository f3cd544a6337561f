// The client of the game server's HTTP interface: every call posts one record to a named endpoint and gets one back.
#pragma once

#include <memory>
#include <string>

#include "network/HttpRequestWrapper.h"

namespace http {

class HttpProvider {
 public:
  static inline std::string HTTP_HOST;  // after a login, the one that the server named
  static inline std::string TOURNAMENT_HTTP_HOST;
  static inline std::string HTTP_API_VERSION;

  static void Setup();          // throws when the configuration lacks the server's address
  static void getConfigData();  // the same
  static std::string GetCommandUri(const std::string& endpoint);

  // Two who ask an endpoint the same share an answer. Different questions go in turn, each after the answer to the one
  // before, unless they may be sent twice.
  template <class T>
  static std::shared_ptr<HttpRequestWrapper<T>> PostData(const std::string& endpoint,
                                                         std::shared_ptr<convertableObjects> body = nullptr,
                                                         requestType type = requestType::Regular,
                                                         bool canBeSentTwice = false) {
    auto request = std::make_shared<HttpRequestWrapper<T>>();
    CreatHttpRequest(request, endpoint, "POST", std::move(body), type);
    return request->CanBeSendTwice(canBeSentTwice);
  }

  using RequestPtr = std::shared_ptr<HttpRequestBase>;
  static void Send(const RequestPtr& request);
  static void sendMultipleHttpRequests(const RequestPtr& request);  // regular ones: one attempt after the other
  static void SendParallelHttpRequests(const RequestPtr& request);  // cached ones: attempts that overlap
  static void killPopups();                                         // those that tell of a bad connection
  static bool IsAwaitingAnswers();
  static bool IsAwaitingChange(const std::string& family);  // such as "slot/"

  // Whoever has asked is not logged in any more: what is under way ends as refused, without a pop-up. What is asked
  // from now on is never sent, and ends like that once the next login is complete.
  static void EndLogin();
  static void BeginLogin();  // there is a new player, with a token of his own

 private:
  static void CreatHttpRequest(const RequestPtr& request, const std::string& endpoint, const std::string& method,
                               std::shared_ptr<convertableObjects> body, requestType type);
};

}  // namespace http

using http::HttpProvider;
