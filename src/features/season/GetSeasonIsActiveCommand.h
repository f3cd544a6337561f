// Asks whether a season is running.
#pragma once

#include "network/HttpCommand.h"
#include "network/httpAPICommand.h"
#include "records/season/SeasonRecords.h"

// Supplies just the endpoint and the texts for failures, both naming that endpoint; the base class
// is given this type itself and the container the answer is read into.
class GetSeasonIsActiveCommand
    : public HttpCommand<objectLogic::MissionsRoyale::SeasonChallengesContainer, GetSeasonIsActiveCommand> {
  std::string EndPoint() const override { return httpAPICommand::IS_SEASON_CHALLENGES_ACTIVE; }
  bool DisableNetworkPopup() const override { return true; }  // nobody waits for it
  FailureTexts Failures() const override {
    return {"Error requesting " + EndPoint() + " - ", "NULL response " + EndPoint()};
  }
};
