// One request to the game server as its caller sees it: options, callbacks, and in the end a record or an error.
//
//   HttpProvider::PostData<LevelInfo>(httpAPICommand::GET_USER_CLUB, request)
//       ->disableNetworkPopup()
//       ->onSuccess({this, &ClubScreen::Show})
//       ->Send();
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Http.h"
#include "engine/Job.h"
#include "records/convertableObjects.h"

namespace http {

using objectLogic::HttpAPIError;

// What does not depend on the type of the answer; the client works with this half.
class HttpRequestBase : public std::enable_shared_from_this<HttpRequestBase> {
 public:
  virtual ~HttpRequestBase() = default;

  std::string uri;
  std::string methodType = "POST";
  std::string apiCommand;  // the endpoint
  http::requestType requestType = http::requestType::Regular;
  bool disableCache = true;
  bool retry = true;
  bool disablePopup = false;
  bool dontSendTwice = true;
  std::shared_ptr<convertableObjects> data;
  std::shared_ptr<HttpAPIError> error;

  void Send();                              // once
  bool HasEnded() const { return _ended; }  // with a result, an error, or for good reason with neither
  void End() { _ended = true; }             // no callback runs any more
  void SetResult(const HttpAnswer& answer);
  void SetError(std::shared_ptr<HttpAPIError> failure);
  void SetNetworkError(std::shared_ptr<HttpAPIError> failure);

  // The client's notes.
  std::vector<HttpCall> retryRequests;
  int maxRetries = 0;
  Job nextAttempt;

 protected:
  virtual std::shared_ptr<convertableObjects> ReadAnswer(const std::string& json) = 0;
  virtual void TellResult(std::shared_ptr<convertableObjects> record) = 0;
  void SetData(std::shared_ptr<convertableObjects> record);
  void SetCanBeSentTwice(bool canBeSentTwice);

  bool _ended = false, _hasResult = false;
  Event<std::shared_ptr<HttpAPIError>> _onFailedResult, _onError, _onNetworkError;
};

// Callbacks are told in the order in which they were registered; the same one twice counts once.
template <class T>
class HttpRequestWrapper : public HttpRequestBase {
 public:
  using Pointer = std::shared_ptr<HttpRequestWrapper>;
  using Result = std::shared_ptr<T>;
  using Failure = std::shared_ptr<HttpAPIError>;

  Result result;

  Pointer EnableETagCaching() { return Set(disableCache, false); }
  Pointer DisableETagCaching() { return Set(disableCache, true); }
  Pointer disableRetry() { return Set(retry, false); }
  Pointer enableRetry() { return Set(retry, true); }
  Pointer disableNetworkPopup() { return Set(disablePopup, true); }
  Pointer enableNetworkPopup() { return Set(disablePopup, false); }
  Pointer CanBeSendTwice(bool can) {
    SetCanBeSentTwice(can);
    return Self();
  }
  Pointer addRawData(std::shared_ptr<convertableObjects> record) {
    SetData(std::move(record));
    return Self();
  }

  // With the record or none, and the error or none. At once when the result is there already.
  Pointer onResult(Action<Result, Failure> callback) { return Register(_onResult, callback, result, error); }
  Pointer onSuccess(Action<Result> callback) { return Register(_onSuccess, callback, result); }
  // After the request has ended with an error: at once.
  Pointer onError(Action<Failure> callback);
  Pointer onNetworkError(Action<Failure> callback);

 protected:
  Result Cast(const std::shared_ptr<convertableObjects>& record) { return std::static_pointer_cast<T>(record); }
  std::shared_ptr<convertableObjects> ReadAnswer(const std::string& json) override {
    return objectLogic::convertFromJSON<T>(json);
  }
  void TellResult(std::shared_ptr<convertableObjects> record) override {
    result = Cast(record);
    _onResult.Raise(result, error);
    if (!error) _onSuccess.Raise(result);
  }

 private:
  Pointer Self() { return std::static_pointer_cast<HttpRequestWrapper>(shared_from_this()); }
  template <class Option>
  Pointer Set(Option& option, Option value) {
    option = value;
    return Self();
  }
  template <class Callbacks, class Callback, class... Args>
  Pointer Register(Callbacks& callbacks, const Callback& callback, const Args&... args) {
    if (_hasResult) {
      callback(args...);
    } else {
      callbacks.Remove(callback);
      callbacks.Add(callback);
    }
    return Self();
  }
  Event<Result, Failure> _onResult;
  Event<Result> _onSuccess;
};

}  // namespace http
