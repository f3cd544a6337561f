// What the game asks the server during a new player's first minutes.
#pragma once

#include "network/HttpCommand.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "records/missions/TaskRules.h"
#include "records/welcome/WelcomeRecords.h"

namespace Vora::WelcomeMissons {

// Holds three requests: fetching the welcome missions, reporting one as completed, and reporting
// the end of the tutorial. The first two are typed by the data they expect and override just what
// differs from HttpCommand, such as the end point or the body. The third builds and sends its
// request itself and attaches no handler for the result.
class GetWelcomeMissionsDataCommand
    : public HttpCommand<WelcomeMissions::WelcomeMissionsData, GetWelcomeMissionsDataCommand> {
  std::string EndPoint() const override { return httpAPICommand::GET_FTUE_CHALLENGES; }
  FailureTexts Failures() const override {
    auto texts = FailureTexts::OfCommand("GetWelcomeMissionsDataCommand", EndPoint());
    // Only the text for a transport failure is replaced; the others stay as OfCommand made them.
    texts.transport = "GetWelcomeMissionsDataCommand: Error requesting " + EndPoint() + " - ";
    return texts;
  }
};

class SendMissionCompletedDataCommand
    : public HttpCommand<WelcomeMissions::CompletedMissionData, SendMissionCompletedDataCommand> {
 public:
  explicit SendMissionCompletedDataCommand(std::string activityLogID) : _activityLogID(std::move(activityLogID)) {}

 private:
  std::string EndPoint() const override { return httpAPICommand::COMPLETE_FTUE_CHALLENGE; }
  http::requestType RequestType() const override { return http::requestType::Cached; }
  // The id given at construction travels in the body, so one command object reports one mission.
  void ModifyHttpRequest(const Request& request) override {
    request->addRawData(std::make_shared<objectLogic::CollectTaskRequest>(_activityLogID));
  }

  std::string _activityLogID;
};

}  // namespace Vora::WelcomeMissons

class SendTutorialCompletedCommand : public BasicCommand<> {
  void InternalExecute() override {
    // Has to be alive while the request is built and sent, so it is declared before it.
    NobodyWaits unseen;
    HttpProvider::PostData<convertableObjects>(httpAPICommand::TUTORIAL_COMPLETE, nullptr, http::requestType::Cached)
        ->Send();
  }
};
