// Gives the rooms below the shell what they ask of the login and the player.
#include "core/Neighbours.h"
#include "network/Neighbours.h"
#include "records/Neighbours.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/Neighbours.h"
#include "shell/startup/loginUI.h"

using UIlogic::loginUI;

// The plugged functions read GameState::user when they are called, not now. That lets this run
// before there is a player, and the answers follow each later login.
void PlugStartup() {
  neighbours::signedInPlayer.Plug([] {
    const auto& user = GameState::user;
    return user ? neighbours::SignedInPlayer{user->guid, user->socket_guid, user->loginToken}
                : neighbours::SignedInPlayer();
  });
  neighbours::isDeveloper.Plug([] { return GameState::user && GameState::user->isDev; });
  // Without a player, or without the record of switches, the answer is no; uploading needs a
  // record that doesn't disable it.
  neighbours::mayUploadExceptions.Plug([] {
    const auto& user = GameState::user;
    return user && user->enableBySwitch && !user->enableBySwitch->DisableExceptionLogging;
  });
  neighbours::ignoredErrors.Plug([] { return objectLogic::ManagerSettingsUnity::Current().ignoredErrorMessages; });

  neighbours::showLoginToMultiPlatformAlert.Plug(&loginUI::showLoginToMultiPlatformAlert);
  neighbours::isInReConnectionProcess.Plug(&loginUI::IsInReConnectionProcess);

  // Passes the tag on to tagPlayer with the type fixed to PushEvents, so the caller needn't know
  // of the other types.
  neighbours::tagForNotifications.Plug([](const std::string& key, const std::string& value) {
    neighbours::tagPlayer(key, value, neighbours::AnalyticType::PushEvents);
  });
}
