/*
 * Decides whether an answer can be used and logs the reason if not, in a command's own words where
 * it has some and in common ones otherwise.
 */
#include "network/HttpCommand.h"

#include "core/log.h"

namespace Vora::Core {
namespace {

constexpr const char* _commandClassName = "HttpCommand";

}  // namespace

FailureTexts FailureTexts::OfCommand(const std::string& command, const std::string& endpoint) {
  return {fmt::format("{0}: HTTP error on response {1} ex -> ", command, endpoint),
          fmt::format("{0}: NULL response {1}", command, endpoint),
          fmt::format("{0}: Error in response {1}, ex -> ", command, endpoint)};
}

bool IsGoodAnswer(const std::string& endpoint, const convertableObjects* answer, const objectLogic::HttpAPIError* error,
                  const FailureTexts& texts) {
  auto fail = [](const std::string& own, const std::string& common, const std::string& detail) {
    // A command's own text stands alone; the common one gets the class name in front.
    own.empty() ? LogCommandError(common + detail) : log::Error(own + detail);
    return false;
  };
  // This comes first because a failed request has no answer either, and would be logged as a null
  // response.
  if (error) return fail(texts.transport, "Error requesting " + endpoint + " - ", error->ToString());
  if (!answer) return fail(texts.noAnswer, "Null response " + endpoint, "");
  // A missing error text and an empty one both mean success.
  if (answer->error.value_or("").empty()) return true;
  return fail(texts.refused, "Error in response " + endpoint + ", ex -> ", *answer->error);
}

void LogCommandError(const std::string& problem) {
  log::Error("{0}: {1}", _commandClassName, problem);
}

}  // namespace Vora::Core
