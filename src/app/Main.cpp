// Starts the game, and the stand-in server beside it unless another one is named.
#include <cstdio>

#include "app/Options.h"
#include "app/Plugs.h"
#include "core/configurationManager.h"
#include "desk/game/Login.h"
#include "desk/server/Server.h"
#include "engine/drawing/Renderer.h"
#include "engine/motion/Job.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Game.h"
#include "engine/scene/Scenes.h"
#include "network/ConnectionState.h"
#include "shell/devtools/DebugOptionsPage.h"

namespace {

std::unique_ptr<desk::Server> StartDeskServer(const Options& options) {
  auto server = std::make_unique<desk::Server>(
      desk::ServerSettings{.playerFile = Files::DataFolder() + "desk_player.json", .eventVersion = desk::EventVersion});
  desk::AnswerLogins(*server);
  server->GetPlayer()["isDev"] = options.isDeveloper;
  server->Listen();
  Every({}, nullptr, [desk = server.get()] { desk->Step(); });
  configurationManager::SetAddress(server->Address() + desk::ConfigurationPath);
  ConnectionState::Host = server->Address() + "health";
  if (configurationManager::GetSavedEnvironment() < 0) StartState::ChangeEnvironment(Environment::Development);
  return server;
}

void TakePicture(const std::string& path) {
  if (!Renderer::SavePicture(path)) Console::Error("The picture could not be written to {}", path);
  Game::Quit();
}

}  // namespace

int main(int count, char** values) {
  Options options;
  try {
    options = Options::Read({values + 1, values + count});
  } catch (const std::invalid_argument& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
  }
  if (!Game::Start({.windowSize = options.windowSize, .hasWindow = options.hasWindow})) return 1;
  PlugRooms();
  std::unique_ptr<desk::Server> server;
  if (options.configAddress.empty())
    server = StartDeskServer(options);
  else
    configurationManager::SetAddress(options.configAddress);
  if (!Scenes::LoadNow("lobby")) return 1;
  DebugOptionsPage::OnApplicationLoaded();
  if (!options.picture.empty()) {
    Game::RunFrame();  // there is something to see even after 0 seconds
    After(options.after, nullptr, [&] { TakePicture(options.picture); });
  }
  Game::Run();
  Game::Stop();
  return 0;
}
