// The lounge's two questions to the server.
#pragma once

#include "core/BasicCommand.h"
#include "core/log.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "records/lounge/LoungeRecords.h"
#include "records/missions/ExtraChallenges.h"

// Asks once at a time, and tells exactly one of its two handlers.
template <class Answer>
class LoungeRequestCommand : public BasicCommand<> {
 public:
  // Returns the command itself for chaining. Both handlers belong in place before Execute, since
  // they are called without a check.
  LoungeRequestCommand& WithResponseHandler(Action<std::shared_ptr<Answer>> onResponse) {
    return _onResponse = std::move(onResponse), *this;
  }
  LoungeRequestCommand& WithErrorHandler(Action<> onError) { return _onError = std::move(onError), *this; }
  void ResetCommand() { _isInvoked = false; }

 protected:
  LoungeRequestCommand(std::string className, std::string endpoint)
      : _commandClassName(std::move(className)), _httpCommandType(std::move(endpoint)) {}

 private:
  void InternalExecute() override {
    // The exchange sets the flag and gives its former value. The first call finds false and sends;
    // a second one before the answer finds true, is logged, and tells neither handler.
    if (std::exchange(_isInvoked, true)) return log::Error(_commandClassName + ": the command was already invoked!");
    HttpProvider::PostData<Answer>(_httpCommandType, nullptr, http::requestType::Cached)
        ->onResult({this, &LoungeRequestCommand::OnResponse})
        ->Send();
  }

  void OnResponse(std::shared_ptr<Answer> answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
    // Comes before the handlers, so that either of them can execute the same command again.
    ResetCommand();
    if (error) return Fail(Format("HTTP error on response {0} ex -> {1}", _httpCommandType, error->ToString()));
    if (!answer) return Fail("NULL response " + _httpCommandType);
    // An error field that is present but empty still counts as success.
    if (answer->error && !answer->error->empty())
      return Fail("Error in response " + _httpCommandType + ", ex -> " + *answer->error);
    _onResponse(answer);
  }

  // The reason goes to the log only; the error handler gets no argument.
  void Fail(const std::string& why) {
    log::Error(_commandClassName + ": " + why);
    _onError();
  }

  // The first name serves the log, the second is also the endpoint that is asked.
  std::string _commandClassName, _httpCommandType;
  Action<std::shared_ptr<Answer>> _onResponse;
  Action<> _onError;
  bool _isInvoked = false;
};

// Differs from the command below only in its answer type, its name for the log and its endpoint.
class GetModelCollectionsItemsCommand : public LoungeRequestCommand<objectLogic::ModelCollectionsItemsData> {
 public:
  GetModelCollectionsItemsCommand()
      : LoungeRequestCommand("GetModelCollectionsItemsCommand", httpAPICommand::GET_MODEL_COLLECTIONS_ITEMS) {}
};

class GetExtraChallenegsCommand : public LoungeRequestCommand<objectLogic::ExtraChallengesData> {
 public:
  GetExtraChallenegsCommand()
      : LoungeRequestCommand("GetExtraChallenegsCommand", httpAPICommand::GET_EXTRA_CHALLENGES_DATA) {}
};
