/*
 * Gives requests and answers their common part: the shared information block, the stamp of cached
 * requests, the order of answers, JSON writing and the logging of members that can't be read. The
 * constructor does the attaching, so each derived record gets it without further calls; SetTSE has
 * to be called separately.
 */
#include "records/convertableObjects.h"

#include "core/applicationInfo.h"
#include "core/log.h"
#include "core/socketAPIcommand.h"
#include "records/GameState.h"
#include "records/ReadingAnswer.h"
#include "records/User.h"

namespace objectLogic {

// The information block goes out but is not taken from an answer, which would otherwise disturb
// the shared one.
REGISTER_RECORD(convertableObjects, NeverRead("applicationInfo"), LeftOutWhenAbsent("error"));
REGISTER_RECORD(EmptyRequest);
REGISTER_RECORD(NetworkError);
REGISTER_RECORD(HttpAPIError);
REGISTER_RECORD(SocketAPIerror);
REGISTER_RECORD(UnityError);
REGISTER_RECORD(GeneralManagerRequest);

// Records that are read without this base go the same way.
static const bool takesAllErrors = (SetRecordErrorHandler(&convertableObjects::OnError), true);

convertableObjects::convertableObjects()
    : applicationInfo(config::applicationInfo::GetApplicationInfo()), answerOrder(ReadingAnswer::Current()) {
  const auto& player = GameState::user;
  if (!applicationInfo || !player) return;
  // The block is shared, so this also brings the guids up to date for other records that hold it.
  applicationInfo->userGuid = player->guid;
  applicationInfo->socket_guid = player->socket_guid;
}

std::int64_t AnswerOrder::Next() {
  // The first call gives 1, which leaves 0 in asked for pushes.
  static std::int64_t last = 0;
  return ++last;
}

// The server takes two questions with one stamp for one.
void convertableObjects::SetTSE(http::requestType type) {
  static std::int64_t last = 0;
  auto now = Clock::Utc().time_since_epoch() / std::chrono::milliseconds(1);
  // If the last stamp was 1000 and the clock reads 1000 or has gone back to 900, the next is 1001.
  // Regular requests get 0 and leave the count alone.
  tse = type == http::requestType::Cached ? last = std::max<std::int64_t>(now, last + 1) : 0;
}

std::string convertableObjects::convertToJSON() const {
  return WriteRecord(*this);
}

std::shared_ptr<EmptyRequest> convertableObjects::EmptyRequest() {
  static auto shared = std::make_shared<objectLogic::EmptyRequest>();
  // Building a temporary fetches the current block and refreshes its guids. Callers all get the
  // same object, so don't change it for one request.
  shared->applicationInfo = convertableObjects().applicationInfo;  // there is a new one after each login
  return shared;
}

void convertableObjects::OnError(const RecordError& error) {
  log::Error("Error while trying to parse JSON. Error message: " + error.ToText());
}

std::string NetworkError::ToString() const {
  return fmt::format("{}-error", code);
}

std::string HttpAPIError::ToString() const {
  return fmt::format("Code-{}, Message-{}, Data-{}", code, msg, data);
}

// The setting is copied here, so it must be set before the request is built.
GeneralManagerRequest::GeneralManagerRequest(std::string managerName)
    : managerName(std::move(managerName)), authentication(AccessValue) {}

}  // namespace objectLogic
