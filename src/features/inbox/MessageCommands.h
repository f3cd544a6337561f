// Reading and deleting a message of the updates tab.
#pragma once

#include "core/BasicCommand.h"
#include "network/HttpProvider.h"
#include "records/inbox/Message.h"

namespace Vora::Inbox {

class MessageCommand : public BasicCommand<> {
 public:
  using Answer = std::shared_ptr<objectLogic::Message>;

  MessageCommand& With(std::string messageId, std::string gameId = {});
  MessageCommand& WithResponseHandler(Action<Answer> onResponse) { return _onResponse = std::move(onResponse), *this; }
  MessageCommand& WithErrorHandler(Action<std::string> onError) { return _onError = std::move(onError), *this; }

 protected:
  MessageCommand(const char* name, const char* doing, const char* endpoint)
      : _name(name), _doing(doing), _endpoint(endpoint) {}
  bool RequireMessage();
  std::shared_ptr<http::HttpRequestBase> Post(std::shared_ptr<convertableObjects> body);
  virtual void Pay(const Answer&) {}  // before any screen hears of the answer

  std::string _messageId, _gameId;

 private:
  void OnResult(const Answer& answer, const std::shared_ptr<objectLogic::HttpAPIError>& error);
  void Fail(const std::string& reason);

  const char *_name, *_doing, *_endpoint;
  Action<Answer> _onResponse;
  Action<std::string> _onError;  // gets the message's id
};

// Gives the player the prize that reading has granted. While one is under way, another is refused and tells nobody.
class ReadMessageCommand : public MessageCommand {
 public:
  ReadMessageCommand();
  static bool IsUnderWay() { return _latest && !_latest->HasEnded(); }
  ReadMessageCommand& From(const Ref<Object>& place) { return _from = place, *this; }  // the prize flies from there

 private:
  void InternalExecute() override;
  void Pay(const Answer& prize) override;

  static inline std::shared_ptr<http::HttpRequestBase> _latest;
  Ref<Object> _from;
};

class DeleteMessageCommand : public MessageCommand {
 public:
  DeleteMessageCommand();

 private:
  void InternalExecute() override;
};

}  // namespace Vora::Inbox
