// Starts the game, and the stand-in server beside it unless another one is named.
#include <cstdio>

#include "app/Options.h"
#include "desk/Server.h"
#include "engine/Renderer.h"
#include "engine/Game.h"
#include "engine/Job.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"

using namespace engine;

namespace {

std::unique_ptr<desk::Server> StartDeskServer() {
  auto server = std::make_unique<desk::Server>(
      desk::ServerSettings{.playerFile = Files::DataFolder() + "desk_player.json", .eventVersion = "_v3"});
  server->Listen();
  Every({}, nullptr, [desk = server.get()] { desk->Step(); });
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
  std::unique_ptr<desk::Server> server;
  if (options.configAddress.empty()) server = StartDeskServer();
  if (!Scenes::LoadNow("splash")) return 1;
  if (!options.picture.empty()) After(options.after, nullptr, [&] { TakePicture(options.picture); });
  Game::Run();
  Game::Stop();
  return 0;
}
