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

  // While an endpoint is being asked, the caller joins the request that is under way, unless it may be sent twice.
  template <class T>
  static std::shared_ptr<HttpRequestWrapper<T>> PostData(const std::string& endpoint,
                                                         std::shared_ptr<convertableObjects> body = nullptr,
                                                         requestType type = requestType::Regular,
                                                         bool canBeSentTwice = false) {
    if (!canBeSentTwice) {
      if (auto running = std::dynamic_pointer_cast<HttpRequestWrapper<T>>(FindRunning(endpoint))) {
        ReportSecondRequest(endpoint);
        return running;
      }
    }
    auto request = std::make_shared<HttpRequestWrapper<T>>();
    CreatHttpRequest(request, endpoint, "POST", std::move(body), type, canBeSentTwice);
    return request;
  }

  using RequestPtr = std::shared_ptr<HttpRequestBase>;
  static void blockRepeatedRequest(const RequestPtr& request, bool canBeSentTwice);
  static void sendMultipleHttpRequests(const RequestPtr& request);  // regular ones: one attempt after the other
  static void SendParallelHttpRequests(const RequestPtr& request);  // cached ones: attempts that overlap
  static void killPopups();                                         // those that tell of a bad connection

 private:
  static RequestPtr FindRunning(const std::string& endpoint);
  static void ReportSecondRequest(const std::string& endpoint);
  static void CreatHttpRequest(const RequestPtr& request, const std::string& endpoint, const std::string& method,
                               std::shared_ptr<convertableObjects> body, requestType type, bool canBeSentTwice);
};

}  // namespace http

using http::HttpProvider;
