// The base of commands that ask one endpoint. A subclass names it, fills the body and acts on a valid answer:
//
//   class CollectGiftCommand : public HttpCommand<GiftsFriendsResponse, CollectGiftCommand> {
//     std::string EndPoint() const override { return httpAPICommand::COLLECT_GIFT; }
//     ...
//   };
//   New<CollectGiftCommand>()->WithGift(gift).WithResponseHandler({this, &Inbox::Show}).Execute();
//
// or is left out: New<HttpCommand<GiftsFriendsResponse>>()->WithEndpoint(...).Execute().
#pragma once

#include "core/BasicCommand.h"
#include "network/HttpProvider.h"

namespace Vora::Core {

// How the log's line begins for each way in which a request fails. What is left empty has the common words.
struct FailureTexts {
  std::string transport, noAnswer, refused;  // the error follows the first, the server's text the last
  static FailureTexts OfCommand(const std::string& command, const std::string& endpoint);
};

// False, and logged, for every way in which a request fails.
bool IsGoodAnswer(const std::string& endpoint, const convertableObjects* answer, const objectLogic::HttpAPIError* error,
                  const FailureTexts& texts = {});
void LogCommandError(const std::string& problem);

template <class T, class Self = void>
class HttpCommand : public BasicCommand<> {
 public:
  using Command = std::conditional_t<std::is_void_v<Self>, HttpCommand, Self>;
  using Request = std::shared_ptr<http::HttpRequestWrapper<T>>;
  using Answer = std::shared_ptr<T>;
  using Failure = std::shared_ptr<objectLogic::HttpAPIError>;

  Command& WithRequestType(http::requestType type) { return Set(_requestType, type); }
  Command& WithEndpoint(std::string endpoint) { return Set(_endpoint, std::move(endpoint)); }
  Command& WithResponseHandler(Action<Answer> onResponse) { return Set(_onResponse, std::move(onResponse)); }
  Command& WithErrorHandler(Action<> onError) { return Set(_onError, std::move(onError)); }

 protected:
  virtual http::requestType RequestType() const { return _requestType; }
  virtual std::string EndPoint() const { return _endpoint; }
  virtual FailureTexts Failures() const { return {}; }
  virtual bool CanBeSendTwice() const { return false; }
  virtual bool DisableNetworkPopup() const { return false; }
  virtual void ModifyHttpRequest(const Request& request) {}  // puts the body in
  virtual void HandleResponse(const Answer& answer) {}       // before the caller hears of it
  virtual bool IsDataValid(const Answer& answer, std::string& message) const { return true; }

  void InternalExecute() override;

  void TellError() { std::exchange(_onError, {})(); }  // once
  Action<> _onError;

 private:
  void OnResponse(const Answer& answer, const Failure& error);
  template <class Input>
  Command& Set(Input& input, Input value) {
    input = std::move(value);
    return static_cast<Command&>(*this);
  }

  std::string _endpoint;
  http::requestType _requestType = http::requestType::Regular;
  Action<Answer> _onResponse;
};

template <class T, class Self>
void HttpCommand<T, Self>::InternalExecute() {
  auto request = HttpProvider::PostData<T>(EndPoint(), nullptr, RequestType(), CanBeSendTwice());
  request->onResult({this, &HttpCommand::OnResponse});
  request->onError({this, [this](const Failure& error) { OnResponse(nullptr, error); }});
  if (DisableNetworkPopup()) request->disableNetworkPopup();
  ModifyHttpRequest(request);
  request->Send();
}

template <class T, class Self>
void HttpCommand<T, Self>::OnResponse(const Answer& answer, const Failure& error) {
  if (!IsGoodAnswer(EndPoint(), answer.get(), error.get(), Failures())) return TellError();
  if (std::string invalid; !IsDataValid(answer, invalid)) {
    LogCommandError("Error validating response for " + EndPoint() + ", ex -> " + invalid);
    return TellError();
  }
  HandleResponse(answer);
  _onResponse(answer);
}

}  // namespace Vora::Core

using Vora::Core::FailureTexts;
using Vora::Core::HttpCommand;
using Vora::Core::IsGoodAnswer;
