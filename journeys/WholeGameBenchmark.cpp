// The veteran's way through the whole game, with all features on. It fails where the game is slower or larger than it
// may be. The game starts once in a process, so this is a run of its own: benchmarks --benchmark_filter=WholeGame
// (TAPS=300 and MACHINES=3 shorten it, SEED=2 takes another way).
//
// Times are the processor time of the game's thread. Left out is what a phone doesn't do there: the stand-in server's
// answers, and what falls to the processor where there is no graphics card: rasterising, and clearing the card's
// memory.
#include <benchmark/benchmark.h>

#include "app/Start.h"
#include "desk/game/Casino.h"
#include "desk/game/Login.h"
#include "desk/game/slots/Dealer.h"
#include "desk/game/slots/Machine.h"
#include "engine/basics/FrameMeter.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Device.h"
#include "journeys/RandomHand.h"
#include "records/ShownScene.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/GameManager.h"
#include "slots/engine/Slot.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupManager.h"

namespace {

constexpr double LongFrame = 0.1;
constexpr int TimedFrames = 6 * 60, TapsBetweenReturns = 25;
constexpr size_t ScreensListed = 15;

int Setting(const char* name, int usual) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : usual;
}

double Megabytes() {
  return static_cast<double>(Device::UsedMemory()) / 1e6;
}

std::string ShownScreen() {
  if (PopupManager::popupGO) return PopupManager::popupGO->name;
  return ShownScene::currentSceneName.empty() ? "the first lobby" : ShownScene::currentSceneName;
}

bool IsUncovered() {
  return PopupManager::CheckForExitingPopupsCount() + PopupManager::CheckForPopupsCount() == 0 &&
         !VoraSceneManager::Instance->IsLoadingScreenActive();
}

bool IsHome() {
  return ShownScene::IsLobby() && IsUncovered();
}

bool CanSpin() {
  return Slot::instance && Slot::instance->Settings && Slot::instance->TakesPlayersSpin() && IsUncovered();
}

class Tour {
 public:
  Tour() {
    setenv("ALSOFT_DRIVERS", "null", 0);  // sounds are unpacked and played also where there is no loudspeaker
    Console::SetPrinting(false);
    Random::Seed(Setting("SEED", 1));
    Renderer::SetShowing(false);
    Renderer::SetWaitsForPictures(false);
    _server.line = desk::PhoneLine::OfTests();
    _server.AnswerInProcess();
    UseDeskServer(_server);
    FrameMeter::Listen([this](double milliseconds) { HearFrame(milliseconds); });
  }
  ~Tour() {
    FrameMeter::Listen({});
    World::Clear();  // an open machine takes its leave of the server, which must still be there
    Renderer::SetShowing(true);
    Renderer::SetWaitsForPictures(true);
  }

  double MillisecondsToLobby() {
    {
      FrameMeter::Stretch start(FrameMeter::Work::Ours);
      StartGame();
    }
    if (!_game.RunUntil([] { return GameManager::IsFinishedLoading() && !GameManager::Instance->IsSplashShown(); }))
      throw std::runtime_error("The game does not start");
    _hasStarted = true;
    return _spent;
  }

  double MillisecondsOfLobbyFrame() {
    GoHome();
    auto row = LobbyStage::Instance->GetSlotsScrollRect();
    return MeanUndrawnFrame([&](int frame) { row->SetHorizontal(1 - static_cast<float>(frame) / TimedFrames); });
  }

  void WanderThroughFeatures(int taps) {
    for (int tap = 1; tap <= taps; ++tap) {
      _hand.Sometimes(10) ? _hand.DragAnywhere() : _hand.TapSomething();
      _game.Run(1, LongFrame);
      if (Slot::instance || tap % TapsBetweenReturns == 0) GoHome();
    }
  }

  // Plays each of its features, and then times a win.
  double MillisecondsOfSpinFrame(const desk::slots::Machine& machine) {
    GoHome();
    GameState::RecentSlotSceneID = std::to_string(machine.about.id);
    VoraSceneManager::MoveToRecentSlot();
    _game.RunUntil([] { return Slot::instance && Slot::instance->Settings; });
    _game.Run(2, LongFrame);
    Spin(machine, "win");
    double milliseconds = MeanUndrawnFrame([](int) {});
    for (const std::string& feature : machine.Features()) Spin(machine, feature == "big win" ? "win" : feature);
    TapUntil(&CanSpin);
    Renderer::ReadPicture();  // the card's own memory counts, too
    return milliseconds;
  }

  void GoHome() {
    for (int tries = 0; tries < 3; ++tries) {  // on its way out of a pop-up the hand may open a machine
      TapUntil([] { return IsHome() || CanSpin(); });
      if (!Slot::instance) break;
      VoraSceneManager::SwitchScene(MainScene::lobby);
      _game.Run(3, LongFrame);
    }
    if (!TapUntil(&IsHome)) throw std::runtime_error("No way back from " + ShownScreen());
    _server.ForgetAsked();
  }

  // Lists the screens with the slowest frames, and answers the slowest of all.
  double TellSlowestFrames() const {
    std::multimap<double, std::string, std::greater<>> byCost;
    for (const auto& [screen, milliseconds] : _slowestFrames) byCost.emplace(milliseconds, screen);
    size_t listed = 0;
    for (const auto& [milliseconds, screen] : byCost)
      if (listed++ < ScreensListed) fmt::print("{:6.1f} ms  {}\n", milliseconds, screen);
    return byCost.begin()->first;
  }
  size_t CountScreens() const { return _slowestFrames.size(); }

  double ScreensPainted() const { return _screensPainted; }

 private:
  void HearFrame(double milliseconds) {
    _spent += milliseconds;
    Renderer::AwaitPictures();  // the worst case: all that a screen has ordered is ready at once
    if (!_hasStarted) return;
    _screensPainted = std::max(_screensPainted, Renderer::CountScreensPainted());
    double& slowest = _slowestFrames[ShownScreen()];
    slowest = std::max(slowest, milliseconds);
  }

  double MeanUndrawnFrame(const std::function<void(int frame)>& prepare) {
    Renderer::SetResting(true);
    double before = _spent;
    for (int frame = 1; frame <= TimedFrames; ++frame) {
      prepare(frame);
      _game.Frame();
    }
    Renderer::SetResting(false);
    return (_spent - before) / TimedFrames;
  }

  bool TapUntil(const std::function<bool()>& condition) {
    for (int tap = 0; tap < 400 && !condition(); ++tap) {
      // A machine's own way out would end the visit.
      bool isAtReels = Slot::instance && IsUncovered();
      if (!isAtReels)
        _hand.TapWayOut();
      else if (tap % 2)
        _hand.TapNamed("SpinBtn");
      _game.Run(1.5, LongFrame);
    }
    return condition();
  }

  void Spin(const desk::slots::Machine& machine, const std::string& wish) {
    if (!TapUntil([] { return CanSpin() || !Slot::instance; }) || !Slot::instance)
      return fmt::print("{}: no spin for \"{}\" at {}\n", machine.about.id, wish, ShownScreen());
    desk::AskFor(_casino.GetPlayer(), wish + "?");
    _hand.TapNamed("SpinBtn");
    _game.Run(0.2, LongFrame);
    _casino.GetPlayer().Forget("wishes");
  }

  TestGame _game{{.hasWindow = false, .draws = true}};
  desk::Server _server{{.eventVersion = desk::EventVersion}};
  desk::Casino _casino{_server, {desk::PlayerKind::Veteran}};
  RandomHand _hand{_game, static_cast<std::uint64_t>(Setting("SEED", 1)) + 1};
  bool _hasStarted = false;
  double _spent = 0;                             // by all frames so far
  std::map<std::string, double> _slowestFrames;  // by the screen that was on top at their end
  float _screensPainted = 0;                     // by the fullest frame
};

void WholeGame(benchmark::State& state) {
  std::vector<std::string> broken;
  auto note = [&](const std::string& name, double figure, double limit) {
    fmt::print("{}: {:.2f} (under {})\n", name, figure, limit);
    if (figure >= limit) broken.push_back(name);
  };
  for (auto _ : state) {
    Tour tour;
    note("ms from the start to the lobby", tour.MillisecondsToLobby(), 1000);
    note("ms of a frame in the lobby", tour.MillisecondsOfLobbyFrame(), 1);
    tour.WanderThroughFeatures(Setting("TAPS", 1500));
    fmt::print("The features: {} screens, then {:.0f} MB\n", tour.CountScreens(), Megabytes());

    double costliestSpin = 0;
    int machinesLeft = Setting("MACHINES", 1000);
    for (const auto& machine : desk::slots::Machine::All()) {
      if (machinesLeft-- <= 0) break;
      double milliseconds = tour.MillisecondsOfSpinFrame(*machine);
      fmt::print("{}: {:.2f} ms a frame, {:.0f} MB\n", machine->about.id, milliseconds, Megabytes());
      costliestSpin = std::max(costliestSpin, milliseconds);
    }
    tour.GoHome();
    note("ms of a frame in the costliest spin", costliestSpin, 1);
    note(fmt::format("ms of the slowest frame of {} screens", tour.CountScreens()), tour.TellSlowestFrames(), 16);
    note("screens painted by the fullest frame", tour.ScreensPainted(), 5);
    note("MB at the end", Megabytes(), 300);
  }
  if (!broken.empty()) state.SkipWithError(fmt::format("too many {}", fmt::join(broken, "; ")).c_str());
}
BENCHMARK(WholeGame)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
