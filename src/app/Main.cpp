// Starts the game, and the stand-in server beside it unless another one is named.
#include <cstdio>

#include "app/DataFolder.h"
#include "app/Options.h"
#include "app/Start.h"
#include "core/configurationManager.h"
#include "desk/game/Casino.h"
#include "desk/game/Login.h"
#include "engine/drawing/Renderer.h"
#include "engine/motion/Job.h"
#include "engine/motion/Routine.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Game.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/Input.h"

namespace {

// The stand-in server on the loopback. Each kind of player is kept in a file of their own.
class Desk {
 public:
  explicit Desk(const Options& options)
      : _server({.playerFile = Files::DataFolder() + (options.isVeteran ? "desk_veteran.json" : "desk_player.json"),
                 .eventVersion = desk::EventVersion}),
        _casino(_server, {options.isVeteran ? desk::PlayerKind::Veteran : desk::PlayerKind::New, options.switches}) {
    if (options.beginsAnew) {
      _server.GetPlayer().ForgetAll();
      Preferences::DeleteAll();  // the tutorials that were seen, too
    }
    _server.GetPlayer().GoOnInTime();
    _casino.GetPlayer()["isDev"] = options.isDeveloper;
    if (options.isVeteran) SetDeskPermission(Permission::Allowed);  // asked long ago
    _server.line = options.line;
    Listen();
    Every({}, nullptr, [this] { _server.Step(); });
    UseDeskServer(_server);
  }
  ~Desk() {
    for (const std::string& name : _casino.UnknownSwitches())
      std::fprintf(stderr, "Nothing has asked for --switch %s yet. README.md lists the names.\n", name.c_str());
  }

 private:
  // The game knows stored machines by their address: on another port it would fetch them again at each start. So each
  // data folder has one of its own, whatever other games run beside it.
  void Listen() {
    constexpr size_t FirstPort = 20'000, Ports = 12'000;
    try {
      _server.Listen(static_cast<std::uint16_t>(FirstPort + std::hash<std::string>{}(Files::DataFolder()) % Ports));
    } catch (const std::exception&) {  // somebody else has it
      _server.Listen();
    }
  }

  desk::Server _server;
  desk::Casino _casino;
};

std::optional<Vec2> TryToAim(const std::string& name) {
  try {
    return Aim::At(name);
  } catch (const std::runtime_error&) {  // not yet
    return {};
  }
}

// A touch arrives a frame after it was aimed, so what is still on its way in would be missed.
Routine TapInTurn(std::vector<std::string> names, std::function<void()> then) {
  constexpr double SecondsBetweenTries = 1;
  constexpr float MostDrift = 4;
  for (size_t next = 0; next < names.size();) {
    co_await Seconds(SecondsBetweenTries);
    auto before = TryToAim(names[next]);
    co_await NextFrame();
    auto place = TryToAim(names[next]);
    if (!before || !place || (*place - *before).Length() > MostDrift) continue;
    Input::Press(0, *place);
    Input::Release(0, *place);
    ++next;
  }
  then();
}

Routine FollowLink(std::string link) {
  auto& opened = AnalyticsService::Get().OnLinkOpened;
  co_await Until([&] { return opened.HasListeners(); });
  opened.Raise(link);
}

int Play(const Options& options) {
  std::optional<Desk> desk;
  if (options.configAddress.empty())
    desk.emplace(options);
  else
    configurationManager::SetAddress(options.configAddress);
  if (!StartGame()) return 1;
  if (!options.link.empty()) FollowLink(options.link);

  bool isPictureMissing = !options.picture.empty();
  auto takePicture = [&] {
    isPictureMissing = !Renderer::SavePicture(options.picture);
    Game::Quit();
  };
  Game::RunFrame();  // there is something to see even after 0 seconds
  TapInTurn(options.taps, [&] {
    if (isPictureMissing) After(options.after, nullptr, takePicture);
  });
  Game::Run();
  Game::Stop();
  return isPictureMissing ? 1 : 0;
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
  DataFolder folder;
  const std::string usual = Files::DataFolder();
  auto tellIfForgotten = [&] {
    if (folder.IsReadOnly())
      std::fprintf(stderr,
                   "%s can't be written, so this game will be forgotten. Set XDG_DATA_HOME to another folder.\n",
                   usual.c_str());
  };
  tellIfForgotten();
  if (folder.IsReadOnly()) folder.UseCopy();
  bool keepsNothing = !options.picture.empty();
  if (folder.IsTaken() && !(keepsNothing && folder.UseCopy())) {
    std::fputs("The game is open already. Close it first, or set XDG_DATA_HOME to a folder for a second one.\n",
               stderr);
    return 1;
  }
  if (!Game::Start({.windowSize = options.windowSize, .hasWindow = options.hasWindow})) return 1;
  int result = Play(options);
  tellIfForgotten();  // once more, below the log
  return result;
}
