/*
 * Points the game at a desk server, and opens it: rooms first, then the lobby, then the debug
 * page, which hears nothing if the lobby fails to load.
 */
#include "app/Start.h"

#include "app/Plugs.h"
#include "core/StartState.h"
#include "core/configurationManager.h"
#include "desk/game/Login.h"
#include "desk/server/Server.h"
#include "engine/scene/Scenes.h"
#include "shell/devtools/DebugOptionsPage.h"

void UseDeskServer(const desk::Server& server) {
  configurationManager::SetAddress(server.Address() + desk::ConfigurationPath);
  // A saved environment of 0 or more stays.
  if (configurationManager::GetSavedEnvironment() < 0) StartState::ChangeEnvironment(Environment::Development);
}

bool StartGame() {
  PlugRooms();
  if (!Scenes::LoadNow("lobby")) return false;
  DebugOptionsPage::OnApplicationLoaded();
  return true;
}
