/*
 * Starts, runs, pauses and ends the game, with three flags as its shared state. Run repeats
 * RunFrame until Quit raises a flag or the game is stopped; RunFrame calls the engine's parts in a
 * fixed order. Run doesn't call Stop itself.
 */
#include "engine/Game.h"

#include <thread>

#include "engine/Animator.h"
#include "engine/Canvas.h"
#include "engine/Console.h"
#include "engine/DrawnPictures.h"
#include "engine/Http.h"
#include "engine/Input.h"
#include "engine/Job.h"
#include "engine/Layout.h"
#include "engine/Preferences.h"
#include "engine/Renderer.h"
#include "engine/Resources.h"
#include "engine/Routine.h"
#include "engine/Scenes.h"
#include "engine/ScrollView.h"
#include "engine/SocketIo.h"
#include "engine/Sound.h"
#include "engine/Tween.h"
#include "engine/Window.h"

namespace engine {
namespace {

constexpr double FrameSeconds = 1 / 60.0;
constexpr double LookSeconds = 0.05;  // how often a paused game looks whether it may go on

struct GameState {
  bool isRunning = false, isPaused = false, isQuitting = false;
};

GameState& State() {
  static GameState state;
  return state;
}

void Sleep(double seconds) {
  if (seconds > 0) std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

}  // namespace

bool Game::Start(const GameOptions& options) {
  if (State().isRunning) Stop();
  if (!options.dataFolder.empty()) Files::SetDataFolder(options.dataFolder);
  Resources::SetContentFolder(options.contentFolder);
  // Needs the data folder set above. A data folder given in the options, or a game that doesn't
  // draw, leaves this path empty.
  DrawnPictures::SetFolder(options.draws && options.dataFolder.empty() ? Files::DataFolder() + "drawn" : "");
  Screen::SetSize(options.windowSize);
  if (options.draws && !Window::Open(options.title, options.windowSize, options.hasWindow)) return false;
  State() = {.isRunning = true};
  Clock::SetScale(1);
  Clock::SkipPause();
  return true;
}

void Game::RunFrame() {
  Window::HandleEvents();
  // Window events are handled even in a pause; the clock and all steps below stand still.
  if (State().isPaused) return;
  Clock::BeginFrame();
  Input::Step();
  Http::Step();
  SocketIo::Step();
  Scenes::Step();
  World::StartNew();
  World::RunFrames();
  Routines::Step();
  Jobs::Step();
  Tweens::Step();
  Animator::StepAll();
  World::RunLateFrames();
  Canvas::FitAll();
  Layout::ArrangeAll();
  Renderer::Draw();
  World::RemoveDestroyed();
  Sound::Step();
}

void Game::Run() {
  // The time at which the next frame is due. After 10 ms of work Run sleeps for the 6.7 ms that
  // remain; after 30 ms the due time moves up to now and there is no sleep.
  double next = Clock::Steady();
  while (State().isRunning && !State().isQuitting) {
    RunFrame();
    double now = Clock::Steady();
    // A late frame is not made up for.
    next = std::max(next + (State().isPaused ? LookSeconds : FrameSeconds), now);
    Sleep(next - now);
  }
}

void Game::Quit() {
  State().isQuitting = true;
}

void Game::Stop() {
  if (!State().isRunning) return;
  // Told before Clear, while the objects still exist. The flush comes after both, so preferences
  // changed on the way out are included.
  World::TellQuit();
  World::Clear();
  Preferences::Flush();
  Window::Close();
  State() = {};
}

void Game::Pause(bool paused) {
  // A repeated call with the same value does nothing, so the world hears of each change once.
  if (!State().isRunning || State().isPaused == paused) return;
  State().isPaused = paused;
  Sound::SetPaused(paused);
  if (paused) Input::CancelAll();  // nobody tells when they are lifted
  if (!paused) Clock::SkipPause();
  World::TellPause(paused);
  if (paused) Preferences::Flush();
}

bool Game::IsPaused() {
  return State().isPaused;
}

}  // namespace engine
