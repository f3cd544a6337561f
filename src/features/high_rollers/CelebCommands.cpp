/*
 * Sends the celebrity league's requests and sorts good answers from bad ones. The two data
 * commands go through Post, which lets IsGood choose between the response and error handlers. The
 * two collecting commands check their id first and then hand endpoint, body, handlers and failure
 * texts to Collect. RequestCelebLeagueStateWeekly stands apart: it passes answer and error on
 * unsorted, and its callers can put both through ProblemOf.
 */
#include "features/high_rollers/CelebCommands.h"

#include "core/Extensions.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/records/Record.h"
#include "kit/Collect.h"
#include "network/httpAPICommand.h"
#include "records/missions/TaskRules.h"

using CollectCelebLeagueScoreData = CollectCelebLeagueScoreCommand::CollectCelebLeagueScoreData;
REGISTER_RECORD(CollectCelebLeagueScoreData);

void CelebCommandBase::Complain(const std::string& what) const {
  log::Error(ClassName(*this) + ": " + what);
}

// The checks run from the outside in: a transport error first, then a missing answer, then an
// error text inside the answer. The answer is read only after the null check, so the order must
// stay. A failure is logged once, under the first reason that fits.
bool CelebCommandBase::IsGood(const std::string& endpoint, const convertableObjects* answer,
                              const objectLogic::HttpAPIError* error) const {
  if (error)
    log::Error("{0}: HTTP error on response {1} ex -> {2}", ClassName(*this), endpoint, error->ToString());
  else if (!answer)
    Complain("NULL response " + endpoint);
  else if (StringExtensions::HasContent(answer->error))
    Complain("Error in response " + endpoint + ", ex -> " + *answer->error);
  else
    return true;
  return false;
}

void CollectCelebLeagueScoreCommand::InternalExecute() {
  if (_uniqID.empty()) {
    Complain("'uniqID' is NULL or EMPTY!");
    return _onError();  // its pop-up has no other way out
  }
  auto body = std::make_shared<CollectCelebLeagueScoreData>();
  body->uniqID = _uniqID;
  constexpr const char* Endpoint = httpAPICommand::COLLECT_CELEB_LEAGUE_SCORE;
  Collect<objectLogic::VoraCoinsWin>({.endpoint = Endpoint,
                                      .body = body,
                                      .untilPaid = true,
                                      .isTappedFor = true,
                                      .pay = _onResponse,
                                      .onFailed = _onError,
                                      .failureTexts = FailureTexts::OfCommand(ClassName(*this), Endpoint)});
}

void CollectCelebExtraChallengesTaskRewardCommand::InternalExecute() {
  if (_activityLogID.empty()) return Complain("Error invoking command, 'activityLogID' is NULL or EMPTY!");
  constexpr const char* Endpoint = httpAPICommand::COLLECT_CELEB_EXTRA_CHALLENGES_TASK_REWARD;
  auto texts = FailureTexts::OfCommand(ClassName(*this), Endpoint);
  // Only the transport text differs from the command's usual set; the others stay as OfCommand
  // made them. It ends in "ex -> " so that the error's own text can follow.
  texts.transport =
      Format("{0}: HTTP Error on command type {1} when tried invoking command! ex -> ", ClassName(*this), Endpoint);
  Collect<objectLogic::CelebPrivilegeTakReward>(
      {.endpoint = Endpoint,
       .body = std::make_shared<objectLogic::CollectTaskRequest>(_activityLogID),
       .untilPaid = true,
       .isTappedFor = true,
       .pay = _onResponse,
       .onFailed = _onError,
       .failureTexts = texts});
}

void RequestCelebLeagueStateWeekly(
    Action<std::shared_ptr<objectLogic::CelebLeagueStateWeeklyResponse>, std::shared_ptr<objectLogic::HttpAPIError>>
        onResult) {
  // Neither a log entry nor a check happens here: onResult must cope with an error or a null
  // answer itself.
  HttpProvider::PostData<objectLogic::CelebLeagueStateWeeklyResponse>(
      httpAPICommand::SEND_CELEB_LEAGUE_STATE_WEEKLY,
      std::make_shared<objectLogic::CelebLeagueStateRequest>(true, false))
      ->onResult(onResult)
      ->Send();
}

// An error outranks the answer. An answer whose error is absent or "" gives an empty string, which
// callers take as success, and that result also tells them the answer is not null.
std::string ProblemOf(const convertableObjects* answer, const objectLogic::HttpAPIError* error) {
  if (error) return error->ToString();
  return answer ? answer->error.value_or("") : "NULL response";
}

void GetCelebChallengesDataCommand::InternalExecute() {
  Post(httpAPICommand::GET_CELEB_CHALLENGES_DATA);
}

void GetCelebExtraChallengesDataCommand::InternalExecute() {
  Post(httpAPICommand::GET_CELEB_EXTRA_CHALLENGES_DATA);
}
