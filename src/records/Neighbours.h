// What the records ask of the rooms above them. Each of those rooms plugs its answers in.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/Hook.h"
#include "engine/basics/Action.h"

namespace objectLogic {
class convertableObjects;
struct RequestManagersResponse;
}  // namespace objectLogic

namespace neighbours {

// Sends a record to an endpoint as a cached request, even while the same endpoint is being asked. Nobody waits.
inline Hook<void(const std::string& endpoint, std::shared_ptr<objectLogic::convertableObjects> body)> postCached;
// Marks the player at the service that sends the push notifications.
inline Hook<void(const std::string& key, const std::string& value)> tagForNotifications;
inline Hook<void()> showNewStoreBonus;

// Asks for configuration documents by name, at "social/economy".
using ManagersAnswer = std::shared_ptr<objectLogic::RequestManagersResponse>;
inline Hook<void(const std::vector<std::string>& names, engine::Action<ManagersAnswer> onAnswer,
                 engine::Action<> onError)>
    askForManagers;

}  // namespace neighbours
