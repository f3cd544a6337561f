#include "network/HttpCommand.h"

#include "core/log.h"

namespace Vora::Core {
namespace {

constexpr const char* _commandClassName = "HttpCommand";

}  // namespace

void LogCommandError(const std::string& endpoint, const objectLogic::HttpAPIError* error) {
  log::logMsg(LogLevel::Error, fmt::format("{0}: Error requesting {1} - {2}", _commandClassName, endpoint,
                                           error ? error->ToString() : ""));
}

void LogCommandError(const std::string& problem) {
  log::logMsg(LogLevel::Error, fmt::format("{}: {}", _commandClassName, problem));
}

}  // namespace Vora::Core
