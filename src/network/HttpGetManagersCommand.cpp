/*
 * Posts a list of document names to one endpoint, or ends with an error, and nothing sent, when
 * the list is empty.
 */
#include "network/HttpGetManagersCommand.h"

#include "core/log.h"
#include "network/httpAPICommand.h"

HttpGetManagersCommand& HttpGetManagersCommand::With(std::vector<std::string> managerNames) {
  _managerNames = std::move(managerNames);
  return *this;
}

std::string HttpGetManagersCommand::EndPoint() const {
  return httpAPICommand::GET_MANAGERS_FROM_ECONOMY;
}

void HttpGetManagersCommand::InternalExecute() {
  if (!_managerNames.empty()) return HttpCommand::InternalExecute();
  log::Error("no managers provided as request to HttpGetManagersCommand");
  TellError();
}

// Called by HttpCommand::InternalExecute just before sending, so With must come before Execute.
void HttpGetManagersCommand::ModifyHttpRequest(const Request& request) {
  request->addRawData(std::make_shared<objectLogic::RequestManagersFromServer>(_managerNames));
}
