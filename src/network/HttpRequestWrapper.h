// One request to the game server as its caller sees it: options, callbacks, and in the end a record or an error.
//
//   HttpProvider::PostData<UserClubResponse>(httpAPICommand::GET_USER_CLUB)
//       ->disableNetworkPopup()
//       ->onSuccess({this, &ClubScreen::Show})
//       ->Send();
#pragma once

#include <memory>
#include <string>

#include "engine/network/Http.h"
#include "records/convertableObjects.h"

namespace http {

using objectLogic::HttpAPIError;

// What does not depend on the type of the answer; the client works with this half.
class HttpRequestBase : public std::enable_shared_from_this<HttpRequestBase> {
 public:
  static constexpr int LoggedInElsewhere = 401;

  virtual ~HttpRequestBase() = default;
  static inline Event<const std::string&, const HttpAnswer&> OnAnswer;  // every good one, with its endpoint

  std::string uri;
  std::string methodType;
  std::string apiCommand;  // the endpoint
  http::requestType requestType = http::requestType::Regular;
  bool retry = true;
  bool disablePopup = false;
  bool canBeSentTwice = false;  // while others ask the same endpoint
  bool sharesAnswer = true;     // with others who ask the same: it is no matter which of them asks
  bool isLogin = false;         // goes out while nobody is logged in, and hears of a 401 as of any other error
  std::shared_ptr<convertableObjects> data;
  std::int64_t tse = 0;  // the data's stamp: the same in all attempts, though other requests may send the same record
  std::shared_ptr<HttpAPIError> error;
  int retryRequests = 0;   // attempts so far
  std::int64_t asked = 0;  // when it was sent, as AnswerOrder counts; to the server all cached attempts are one
  std::int64_t mayBeAnsweredSince = 0;  // the same of an earlier question with which this one goes on; 0: there is none
  bool mayMissChange = false;           // its answer may be older than one that came meanwhile

  void Send();                                             // once
  void SetData(std::shared_ptr<convertableObjects> body);  // not any more once it was sent
  void SendAnew();                                         // as a new question
  std::string Family() const;                              // of its endpoint, such as "teams/"
  bool CanShareAnswerOf(const HttpRequestBase& other) const;
  void Join(std::shared_ptr<HttpRequestBase> other);  // which ends as this one does

  // How it ends. Of several answers only the first counts.
  bool HasEnded() const { return _outcome != Outcome::None; }
  void SetResult(const HttpAnswer& answer);
  void SetError(std::shared_ptr<HttpAPIError> failure);  // none: the answer made no sense
  void SetNetworkError(std::shared_ptr<HttpAPIError> failure);
  void EndWithLogin();  // refused, since the player who has asked is not logged in any more

 protected:
  enum class Outcome { None, Success, Error, NetworkError };

  // None, and the reason, when the text is no such record.
  virtual std::shared_ptr<convertableObjects> ReadAnswer(const std::string& json, std::string& failure) = 0;
  virtual void TellSuccess(std::shared_ptr<convertableObjects> record) = 0;  // throws what a callback throws
  virtual void TellFailure() = 0;

  // A method that is registered twice counts once. Lambdas may differ in what they captured.
  template <class Callbacks, class Callback>
  static void Register(Callbacks& callbacks, const Callback& callback) {
    if (callback.Method().method != engine::MethodId().method) callbacks.Remove(callback);
    callbacks.Add(callback);
  }

  Outcome _outcome = Outcome::None;
  Event<std::shared_ptr<HttpAPIError>> _onError, _onNetworkError;

 private:
  std::shared_ptr<convertableObjects> ReadBody(const HttpAnswer& answer);
  void Succeed(const std::shared_ptr<convertableObjects>& record);
  void Fail(Outcome outcome, const std::shared_ptr<HttpAPIError>& failure);

  bool _isSent = false;
  std::vector<std::shared_ptr<HttpRequestBase>> _joined;
};

// Callbacks run in the order in which they came, and at once when the request has ended the way that they wait for.
template <class T>
class HttpRequestWrapper : public HttpRequestBase {
 public:
  using Pointer = std::shared_ptr<HttpRequestWrapper>;
  using Result = std::shared_ptr<T>;
  using Failure = std::shared_ptr<HttpAPIError>;

  Result result;

  Pointer disableRetry() { return Set(retry, false); }
  Pointer enableRetry() { return Set(retry, true); }
  Pointer disableNetworkPopup() { return Set(disablePopup, true); }
  Pointer enableNetworkPopup() { return Set(disablePopup, false); }
  Pointer AsLogin() { return Set(isLogin, true); }
  Pointer CanBeSendTwice(bool can) { return Set(canBeSentTwice, can); }
  Pointer addRawData(std::shared_ptr<convertableObjects> record) {
    SetData(std::move(record));
    return Self();
  }

  // However it ends: with the record or none, and the error or none. A good answer need not bring a record.
  Pointer onResult(const Action<Result, Failure>& callback) {
    return RegisterOrCall(HasEnded(), _onResult, callback, result, error);
  }
  Pointer onSuccess(const Action<Result>& callback) {
    return RegisterOrCall(_outcome == Outcome::Success, _onSuccess, callback, result);
  }
  // The server refused, or its answer made no sense: then there is no error object.
  Pointer onError(const Action<Failure>& callback) {
    return RegisterOrCall(_outcome == Outcome::Error, _onError, callback, error);
  }
  // The server did not answer.
  Pointer onNetworkError(const Action<Failure>& callback) {
    return RegisterOrCall(_outcome == Outcome::NetworkError, _onNetworkError, callback, error);
  }

 protected:
  std::shared_ptr<convertableObjects> ReadAnswer(const std::string& json, std::string& failure) override {
    return objectLogic::convertFromJSON<T>(json, &failure);
  }
  void TellSuccess(std::shared_ptr<convertableObjects> record) override {
    result = std::static_pointer_cast<T>(record);
    auto unguarded = [](const auto& call) { call(); };
    _onResult.RaiseUnder(unguarded, result, nullptr);
    _onSuccess.RaiseUnder(unguarded, result);
  }
  void TellFailure() override {
    result = nullptr;
    _onResult.Raise(nullptr, error);
  }

 private:
  Pointer Self() { return std::static_pointer_cast<HttpRequestWrapper>(shared_from_this()); }
  Pointer Set(bool& option, bool value) {
    option = value;
    return Self();
  }
  template <class Callbacks, class Callback, class... Args>
  Pointer RegisterOrCall(bool isTime, Callbacks& callbacks, const Callback& callback, const Args&... args) {
    if (isTime)
      callback(args...);
    else
      Register(callbacks, callback);
    return Self();
  }

  Event<Result, Failure> _onResult;
  Event<Result> _onSuccess;
};

}  // namespace http
