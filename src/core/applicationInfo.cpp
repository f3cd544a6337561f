/*
 * Keeps the one block of facts that records refer to. setData() fills a new block from the
 * signed-in player and the configuration and puts it in place last, so holders of an earlier block
 * keep their values. SetStatusCode() instead changes the present block, which its holders see at
 * once, and the next setData() starts without a code.
 */
#include "core/applicationInfo.h"

#include "core/Neighbours.h"
#include "core/configurationManager.h"
#include "core/log.h"
#include "engine/records/Record.h"

namespace config {
namespace {

std::shared_ptr<applicationInfo> shared;

int RequiredNumber(const char* key) {
  auto number = configurationManager::GetConfigNumber(key);
  if (!number) throw std::runtime_error(fmt::format("The configuration has no number for {}", key));
  return *number;
}

}  // namespace

REGISTER_RECORD(applicationInfo, LeftOutWhenAbsent("returnStatusCode"));

void applicationInfo::setData() {
  auto info = std::make_shared<applicationInfo>();
  auto player = neighbours::signedInPlayer();
  info->userGuid = player.guid;
  info->socket_guid = player.socket_guid;
  info->loginToken = player.loginToken;
  try {
    info->AppID = RequiredNumber("AppID");
    info->socketTimeOut = RequiredNumber("socketTimeOut");
  } catch (const std::exception& error) {
    log::Error(error);
    return;
  }
  info->build = configurationManager::GetConfigValue("build").value_or("");
  info->managerSlots = configurationManager::GetConfigValue("managerSlots").value_or("");
  // Reached only with both numbers read. configurationManager::ApplyDocument takes the changed
  // pointer as the sign that a document was complete.
  shared = info;
}

std::shared_ptr<applicationInfo> applicationInfo::GetApplicationInfo() {
  return shared;
}

void applicationInfo::SetStatusCode(std::optional<int> code) {
  if (shared) shared->returnStatusCode = code;
}

std::string applicationInfo::buildVersion() {
  return shared ? shared->build : "";
}

}  // namespace config
