// What the lobby costs: a frame while its row of 48 machines scrolls, and the way into it from the first scene on.
#include <benchmark/benchmark.h>

#include "app/Start.h"
#include "desk/game/Casino.h"
#include "desk/game/Login.h"
#include "engine/basics/Console.h"
#include "engine/scene/Game.h"
#include "shell/startup/GameManager.h"
#include "slots/tiles/LobbyStage.h"

namespace {

constexpr size_t Machines = 48;

// The game's services start once in a process, so both benchmarks share it.
struct RunningLobby {
  RunningLobby() {
    Console::SetPrinting(false);
    server.AnswerInProcess();
    UseDeskServer(server);
    casino.OnDocument("machines", [](Json& catalogue, desk::Player&) {
      Json& tiles = desk::At(catalogue, "slots");
      for (size_t i = 0; tiles.Size() > 0 && tiles.Size() < Machines; ++i) desk::Append(tiles, tiles.Elements()[i]);
    });
    auto begun = std::chrono::steady_clock::now();
    StartGame();
    game.RunUntil([] { return GameManager::IsFinishedLoading(); });
    secondsToStart = std::chrono::duration<double>(std::chrono::steady_clock::now() - begun).count();
    game.Run(3);
  }
  static RunningLobby& Get() {
    static auto* lobby = new RunningLobby;
    return *lobby;
  }

  TestGame game;
  desk::Server server{{.eventVersion = desk::EventVersion}};
  desk::Casino casino{server, {.player = desk::PlayerKind::Veteran, .isQuiet = true}};
  double secondsToStart = 0;  // of work, the stand-in's included: the waits pass at once
};

void FromTheFirstSceneToTheLobby(benchmark::State& state) {
  for (auto _ : state) state.SetIterationTime(RunningLobby::Get().secondsToStart);
}
BENCHMARK(FromTheFirstSceneToTheLobby)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void AFrameOfTheScrollingLobby(benchmark::State& state) {
  auto& game = RunningLobby::Get().game;
  auto row = LobbyStage::Instance->GetSlotsScrollRect();
  int frame = 0;
  for (auto _ : state) {
    row->SetHorizontal(static_cast<float>(++frame % 600) / 600);
    game.Frame();
  }
  state.counters["items"] = LobbyStage::Instance->GetSlotsContainer()->ChildCount();
}
BENCHMARK(AFrameOfTheScrollingLobby)->Unit(benchmark::kMillisecond);

}  // namespace
