// The questions to the server about the celebrity league's missions and rewards.
#pragma once

#include "core/BasicCommand.h"
#include "network/HttpProvider.h"
#include "records/league/CelebLeagueRecords.h"
#include "records/player/BalanceRecords.h"

// Holds what needs no knowledge of the answer's type, so this code is compiled once and not for
// each CelebCommand.
class CelebCommandBase : public BasicCommand<> {
 protected:
  void Complain(const std::string& what) const;
  bool IsGood(const std::string& endpoint, const convertableObjects* answer,
              const objectLogic::HttpAPIError* error) const;  // else it is logged
};

// Self is the concrete command, passed to its own base. The setters can thus return Self& and be
// chained with With in whatever order, without virtual calls. A new command must name itself as
// Self, or the cast in Chained is wrong.
template <class Answer, class Self>
class CelebCommand : public CelebCommandBase {
 public:
  // The comma stores the handler first and then yields the command for the next call in the chain.
  Self& WithResponseHandler(Action<std::shared_ptr<Answer>> onResponse) { return _onResponse = onResponse, Chained(); }
  Self& WithErrorHandler(Action<> onError) { return _onError = onError, Chained(); }

 protected:
  Self& Chained() { return static_cast<Self&>(*this); }

  // Called from InternalExecute, so both handlers should be set before Execute. A null body means
  // that the request carries no data of its own.
  void Post(const char* endpoint, std::shared_ptr<convertableObjects> body = nullptr) {
    auto OnResponse = [this, endpoint](std::shared_ptr<Answer> answer,
                                       std::shared_ptr<objectLogic::HttpAPIError> error) {
      // Exactly one handler runs for an answer. _onError gets no reason, as IsGood has already
      // logged it.
      IsGood(endpoint, answer.get(), error.get()) ? _onResponse(answer) : _onError();
    };
    HttpProvider::PostData<Answer>(endpoint, body, http::requestType::Cached)->onResult({this, OnResponse})->Send();
  }

  Action<std::shared_ptr<Answer>> _onResponse;
  Action<> _onError;
};

class GetCelebChallengesDataCommand
    : public CelebCommand<objectLogic::CelebChallengesData, GetCelebChallengesDataCommand> {
  void InternalExecute() override;
};

class GetCelebExtraChallengesDataCommand
    : public CelebCommand<objectLogic::CelebExtraChallengesData, GetCelebExtraChallengesDataCommand> {
  void InternalExecute() override;
};

class CollectCelebLeagueScoreCommand : public CelebCommand<objectLogic::VoraCoinsWin, CollectCelebLeagueScoreCommand> {
 public:
  // The body of the request. uniqID is described as a public member, so its name here is also the
  // name reflection sees; renaming it changes that too.
  struct CollectCelebLeagueScoreData : convertableObjects {
    std::string uniqID;
    BOOST_DESCRIBE_CLASS(CollectCelebLeagueScoreData, (convertableObjects), (uniqID), (), ())
  };

  // Takes the id by value and moves it in. An empty one is not refused here but in
  // InternalExecute.
  auto& With(std::string uniqID) { return _uniqID = std::move(uniqID), Chained(); }

 private:
  void InternalExecute() override;

  std::string _uniqID;
};

class CollectCelebExtraChallengesTaskRewardCommand
    : public CelebCommand<objectLogic::CelebPrivilegeTakReward, CollectCelebExtraChallengesTaskRewardCommand> {
 public:
  // Like the other With, it only stores the id; the check for an empty one waits until the command
  // runs.
  auto& With(std::string activityLogID) { return _activityLogID = std::move(activityLogID), Chained(); }

 private:
  void InternalExecute() override;

  std::string _activityLogID;
};

void RequestCelebLeagueStateWeekly(
    Action<std::shared_ptr<objectLogic::CelebLeagueStateWeeklyResponse>, std::shared_ptr<objectLogic::HttpAPIError>>
        onResult);

// What went wrong with a request, for the log. Empty: nothing.
std::string ProblemOf(const convertableObjects* answer, const objectLogic::HttpAPIError* error);
