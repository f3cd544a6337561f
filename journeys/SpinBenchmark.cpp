// What an evening of spins costs at one machine, undisturbed. The game starts once in a process, so this is a run of
// its own: benchmarks --benchmark_filter=Spin (SPINS=100 shortens the evening).
#include <benchmark/benchmark.h>

#include <numeric>

#include "app/Start.h"
#include "desk/game/Casino.h"
#include "desk/game/Login.h"
#include "desk/game/Wallet.h"
#include "desk/game/slots/Dealer.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Device.h"
#include "engine/scene/Game.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/GameManager.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

namespace {

// Measures real time, not the test's own: the steady clock runs on at its pace and never jumps
// back, so the difference can't be negative.
template <class Work>
double MillisecondsOf(const Work& work) {
  auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

double Megabytes() {
  return static_cast<double>(Device::UsedMemory()) / 1e6;
}

// MeasureOpening has to come first, since it is what leads into the machine; the other
// measurements play wherever it has left them and use Slot::instance without asking whether it is
// there.
class Visit {
 public:
  explicit Visit(benchmark::UserCounters& figures) : _figures(figures) {
    Console::SetPrinting(false);
    // The renderer rests for the whole visit except inside Draw, so the frame times are those of
    // the game's own work.
    Renderer::SetResting(true);
    _server.AnswerInProcess();
    // The server and the balance are in place before StartGame, so that the game meets them from
    // its first request on.
    UseDeskServer(_server);
    desk::SetBalance(_casino.GetPlayer(), std::int64_t{1'000'000'000'000'000});
    StartGame();
    Wait("the lobby", [] { return GameManager::IsFinishedLoading() && GameState::managerSlots; });
    _game.Run(5);
    // Registered under this, so that the destructor can take it away again; left behind, it would
    // write to a Visit that is gone.
    Slot::OnSlotReady.Add(this, [this] { _isOpen = true; });
  }
  ~Visit() {
    Slot::OnSlotReady.RemoveAllOf(this);
    Renderer::SetResting(false);
  }

  // The second time, when the device holds the machine. The waits pass in the test's time and cost only their frames.
  void MeasureOpening() {
    Open(1101);
    Leave();
    _figures["open_ms"] = MillisecondsOf([this] { Open(1101); });
  }

  void MeasureFrames() {
    constexpr int Spins = 20, Frames = 6 * 60;  // the reels, and the first lines of the win
    std::vector<double> frames;
    for (int spin = 0; spin < Spins; ++spin) {
      // The wait for the machine to be ready happens in here, outside the timed part, so that only
      // the 360 frames after the press are counted.
      StartWinningSpin();
      for (int frame = 0; frame < Frames; ++frame) frames.push_back(MillisecondsOf([this] { _game.Frame(); }));
    }
    std::sort(frames.begin(), frames.end());
    _figures["frame_ms"] = std::accumulate(frames.begin(), frames.end(), 0.0) / (Spins * Frames);
    // 20 spins of 360 frames make 7200 sorted times; 7200 * 99 / 100 is index 7128, which leaves
    // 71 slower frames above it.
    _figures["frame_99%_ms"] = frames[frames.size() * 99 / 100];
  }

  void CountBatches() {
    int most = 0;
    StartWinningSpin();
    // Twelve looks, half a second apart, cover six seconds of the spin; the figure is the worst of
    // them, not the mean.
    for (int look = 0; look < 12; ++look) {
      _game.Run(0.5);
      Draw();
      most = std::max(most, Renderer::CountBatches());
    }
    _figures["batches"] = most;
  }

  void MeasureEvening(int spins) {
    // The first count comes after a warm-up of at most 300 spins, which fills what is filled only
    // once. With 10'000 spins the growth is therefore that of the 10'000 after the first 300. Both
    // maps have the same keys.
    auto before = CountAfter(std::min(spins, 300)), after = CountAfter(spins);
    for (auto& [name, count] : after) _figures[name + "_grown"] = count - before[name];
  }

 private:
  static void Draw() {
    Renderer::SetResting(false);
    Renderer::Draw();
    Renderer::SetResting(true);
  }

  void Leave() {
    VoraSceneManager::SwitchScene(MainScene::lobby);
    _game.Run(3);
  }

  void Wait(const std::string& what, const std::function<bool()>& condition) {
    if (_game.RunUntil(condition)) return;
    throw std::runtime_error("Waited in vain for " + what +
                             (Slot::instance ? ". " + WhyItStands(*Slot::instance) : ""));
  }

  void Open(int machine) {
    // Cleared before the move, or the flag of the last opening would end the wait at once.
    _isOpen = false;
    GameState::RecentSlotSceneID = std::to_string(machine);
    VoraSceneManager::MoveToRecentSlot();
    Wait("the machine", [this] { return _isOpen; });
  }

  void StartWinningSpin() {
    Wait("SPIN", [] {
      DeclineQuestions();
      return Slot::instance->TakesPlayersSpin();
    });
    desk::AskFor(_casino.GetPlayer(), "win");
    Slot::instance->FireSpin();
  }

  // These wait for the player, however long that takes.
  static void DeclineQuestions() {
    // Runs in each frame of a wait, so the search through the whole world is spared while no
    // pop-up is there.
    if (PopupManager::CheckForExitingPopupsCount() == 0) return;
    for (const auto& popup : World::FindAll<PopupBase>())
      for (const char* question : {"FB_INCENTIVE_POPUP", "ALLOW_NOTIFICATION", "RATE_US"})
        if (popup && popup->popupName == question) popup->DestroyPopup();
  }

  static std::string WhyItStands(const Slot& slot) {
    std::string text = fmt::format("The machine stands at spin {}, in the state {}", slot.GlobalSpinCount,
                                   NameOf(slot.GetSlotState()));
    for (const auto& popup : World::FindAll<PopupBase>()) text += " " + popup->popupName;
    return text;
  }

  std::map<std::string, double> CountAfter(int spins) {
    Slot& slot = *Slot::instance;
    StartWinningSpin();
    slot.isFastMode = true;
    slot.SpinMode = SlotSpinMode::autoSpin;
    // Twenty seconds of the test's time for each spin: 300 spins may take 6000. Beyond that the
    // machine is stuck, and the error tells its state.
    double end = Clock::Time() + 20.0 * spins;
    for (int last = slot.GlobalSpinCount + spins; slot.GlobalSpinCount < last; _game.Frame(0.2)) {
      DeclineQuestions();
      if (Clock::Time() > end) throw std::runtime_error(WhyItStands(slot));
    }
    // Auto-spin ends and a losing spin follows, so that both counts are taken from the same quiet
    // machine, with no win still on show.
    slot.SpinMode = SlotSpinMode::none;
    _game.Run(10);
    desk::AskFor(_casino.GetPlayer(), "nothing");
    slot.FireSpin();
    _game.Run(15);
    // The server's list of requests grows with each spin and lives in this process; it would pass
    // for memory of the game.
    _server.ForgetAsked();
    Device::ReturnFreedMemory();
    return {{"objects", World::CountObjects()},
            {"jobs", Jobs::Count()},
            {"tweens", Tweens::Count()},
            {"megabytes", Megabytes()}};
  }

  benchmark::UserCounters& _figures;
  TestGame _game{{.hasWindow = false, .draws = true}};
  desk::Server _server{{.eventVersion = desk::EventVersion}};
  // Built upon _server, so it must be declared after it.
  desk::Casino _casino{_server, {desk::PlayerKind::Veteran, {}, true}};
  bool _isOpen = false;
};

void Spin(benchmark::State& state) {
  const char* spins = std::getenv("SPINS");
  for (auto _ : state) {
    Visit visit(state.counters);
    visit.MeasureOpening();
    visit.MeasureFrames();
    visit.CountBatches();
    visit.MeasureEvening(spins ? std::atoi(spins) : 10'000);
  }
}
// One iteration, since each would make a Visit and start the game; otherwise the library chooses
// the number itself.
BENCHMARK(Spin)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
