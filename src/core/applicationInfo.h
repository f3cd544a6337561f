// The facts about this installation and its player that every record for the game server carries.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/deviceType.h"

namespace config {

// All records refer to the one shared block. Those made before a new block was built keep the one they have.
class applicationInfo {
 public:
  int AppID = 0;
  std::string build;
  ::deviceType deviceType = Utils::GetDeviceType();
  int userGuid = -1;  // none before the login
  int socketTimeOut = 0;
  std::string socket_guid;
  std::string managerSlots;
  std::optional<std::string> managerAssetsBundle;  // the server wants to see it, though it never holds anything
  std::string loginToken;
  std::optional<int> returnStatusCode;  // what a developer asks the server to answer with

  // Builds a new shared block. When the configuration lacks one of the numbers, that is logged and the old one stays.
  static void setData();
  static std::shared_ptr<applicationInfo> GetApplicationInfo();  // none before the configuration has come
  static void SetStatusCode(std::optional<int> code);
  static std::string buildVersion();

  BOOST_DESCRIBE_CLASS(applicationInfo, (),
                       (AppID, build, deviceType, userGuid, socketTimeOut, socket_guid, managerSlots,
                        managerAssetsBundle, loginToken, returnStatusCode),
                       (), ())
};

}  // namespace config
