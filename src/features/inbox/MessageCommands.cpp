/*
 * Sends the read and delete requests for a message and sorts their answers into success or
 * failure. A caller sets the ids and handlers, then executes; the derived command checks the id,
 * fills a body and hands it to Post. OnResult leads each answer either to Fail, which logs and
 * calls the error handler, or to Pay and then the response handler.
 */
#include "features/inbox/MessageCommands.h"

#include "core/log.h"
#include "engine/widgets/StayPressed.h"
#include "network/httpAPICommand.h"
#include "player/balance/PrizeMessageService.h"
#include "records/inbox/InboxRecords.h"
#include "records/prizes/AvailablePrizes.h"

namespace Vora::Inbox {

MessageCommand& MessageCommand::With(std::string messageId, std::string gameId) {
  _messageId = std::move(messageId);
  _gameId = std::move(gameId);
  return *this;
}

bool MessageCommand::RequireMessage() {
  // The error handler is called here too, with the empty id.
  if (_messageId.empty()) Fail(fmt::format("Error {} message, 'messageId' is NULL or EMPTY!", _doing));
  return !_messageId.empty();
}

std::shared_ptr<http::HttpRequestBase> MessageCommand::Post(std::shared_ptr<convertableObjects> body) {
  auto request = HttpProvider::PostData<objectLogic::Message>(_endpoint, std::move(body), http::requestType::Cached);
  request->onResult({this, &MessageCommand::OnResult})->Send();
  return request;
}

void MessageCommand::OnResult(const Answer& answer, const std::shared_ptr<objectLogic::HttpAPIError>& error) {
  if (error)
    return Fail(fmt::format("HTTP Error on command type {} when tried {} message ID = {}! ex -> {}", _endpoint, _doing,
                            _messageId, error->ToString()));
  if (!answer) return Fail(fmt::format("NULL response {}", _endpoint));
  // An answer may arrive whole and still carry an error text; an empty text counts as success.
  if (answer->error && !answer->error->empty())
    return Fail(fmt::format("Error in response {}, ex -> {}", _endpoint, *answer->error));
  Pay(answer);
  _onResponse(answer);
}

void MessageCommand::Fail(const std::string& reason) {
  log::Error("{0}: {1}", _name, reason);
  _onError(_messageId);
}

ReadMessageCommand::ReadMessageCommand()
    : MessageCommand("ReadMessageCommand", "reading", httpAPICommand::READ_MESSAGE) {}

void ReadMessageCommand::InternalExecute() {
  if (!RequireMessage()) return;
  // The refusal calls neither handler, so nothing but the end of the earlier read ends the wait
  // set here.
  if (IsUnderWay()) {
    StayPressedUntil([] { return !IsUnderWay(); });
    return log::Warning("ReadMessageCommand: the command was already invoked!");
  }
  auto body = std::make_shared<Features::NewInbox::MessageToRead>();
  body->messageId = _messageId;
  body->gameId = _gameId;
  // Static, so it bars a second read from any instance until this request has ended.
  _latest = Post(body);
}

void ReadMessageCommand::Pay(const Answer& prize) {
  // An answer of this type has nothing to pay out; others are handed on with the place to fly
  // from.
  if (prize->giftType != AvailablePrizes::MESSAGE_HAS_BEEN_READ_ON_SERVER)
    PrizeMessageService::Instance().HandleExternalMessage(prize, _from);
}

DeleteMessageCommand::DeleteMessageCommand()
    : MessageCommand("DeleteMessageCommand", "deleting", httpAPICommand::DELETE_MESSAGE) {}

void DeleteMessageCommand::InternalExecute() {
  if (!RequireMessage()) return;
  auto body = std::make_shared<Features::NewInbox::MessageToDelete>();
  body->messageId = _messageId;
  Post(body);
}

}  // namespace Vora::Inbox
