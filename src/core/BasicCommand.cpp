/*
 * Lets a command run once and logs its failures under the class name that New recorded.
 */
#include "core/BasicCommand.h"

#include "core/log.h"

namespace Vora::Core {

bool CommandBase::BeginExecute() {
  if (_isExecuted) {
    log::Error("Command {0}, was already executed", ClassName(MakeCommandsWithNew()));
    return false;
  }
  // Set before the work starts, so a command that calls itself or has failed is refused too.
  _isExecuted = true;
  return true;
}

void CommandBase::ReportFailure(const std::exception& error, bool withType) const {
  std::string name = ClassName(MakeCommandsWithNew());
  log::Error(withType ? fmt::format("Error in Executing Command {0} {1}", name, ExceptionText(error))
                      : fmt::format("Error in Executing Command {0} {1}", name, error.what()));
}

}  // namespace Vora::Core
