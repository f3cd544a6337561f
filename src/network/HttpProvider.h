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

  static void Setup();
  static void getConfigData();
  static std::string GetCommandUri(const std::string& endpoint);

  // An endpoint that is under way is not asked again unless it may be: then the caller joins the request in flight.
  template <class T>
  static std::shared_ptr<HttpRequestWrapper<T>> PostData(const std::string& endpoint,
                                                         std::shared_ptr<convertableObjects> body = nullptr,
                                                         requestType type = requestType::Regular,
                                                         bool canBeSentTwice = false) {
    return std::static_pointer_cast<HttpRequestWrapper<T>>(
        CreatHttpRequest(endpoint, "POST", std::move(body), type, canBeSentTwice, typeid(T),
                         [] { return std::make_shared<HttpRequestWrapper<T>>(); }));
  }

  static void blockRepeatedRequest(const std::shared_ptr<HttpRequestBase>& request, bool canBeSentTwice);
  static void sendMultipleHttpRequests(const std::shared_ptr<HttpRequestBase>& request);  // regular
  static void SendParallelHttpRequests(const std::shared_ptr<HttpRequestBase>& request);  // cached
  static void killPopups();
  static void Reset();  // forgets what is in flight

 private:
  using Maker = std::shared_ptr<HttpRequestBase> (*)();
  static std::shared_ptr<HttpRequestBase> CreatHttpRequest(const std::string& endpoint, const std::string& method,
                                                           std::shared_ptr<convertableObjects> body, requestType type,
                                                           bool canBeSentTwice, const std::type_info& answer,
                                                           Maker make);
};

}  // namespace http

using http::HttpProvider;
