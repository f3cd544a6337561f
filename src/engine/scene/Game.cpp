/*
 * Starts, runs, pauses and stops the application, and fixes the order in which the engine's parts
 * take their turn in a frame. Start prepares folders, screen and window; Run then repeats RunFrame
 * at 60 frames a second until Quit or Stop changes the shared GameState. Run does not clean up
 * after itself: that is left to Stop.
 */
#include "engine/scene/Game.h"

#include <thread>

#include "engine/basics/CorrectClock.h"
#include "engine/content/Packages.h"
#include "engine/content/Resources.h"
#include "engine/drawing/DrawnPictures.h"
#include "engine/drawing/Renderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"
#include "engine/network/Http.h"
#include "engine/network/SocketIo.h"
#include "engine/platform/KeptFile.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Sound.h"
#include "engine/platform/Window.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"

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
  KeptFile::RemoveHalves(Files::DataFolder());
  Resources::SetContentFolder(options.contentFolder);
  Layers::ReadOrder();
  DrawnPictures::SetFolder(options.draws && options.dataFolder.empty() ? Files::DataFolder() + "drawn" : "");
  Screen::SetSize(options.windowSize);
  if (options.draws && !Window::Open(options.title, options.windowSize, options.hasWindow)) return false;
  // Replaces the whole state, so a Quit or a pause from before does not carry over.
  State() = {.isRunning = true};
  Clock::SetScale(1);
  Clock::SkipPause();
  return true;
}

void Game::RunFrame() {
  // Comes before the look at the pause, so a paused game still hears its window.
  Window::HandleEvents();
  if (State().isPaused) return;
  Clock::BeginFrame();
  Renderer::BeginFrame();
  Input::Step();
  Http::Step();
  SocketIo::Step();
  Packages::Step();
  Scenes::Step();
  // New components start before the frame round, so OnStart precedes a component's first OnFrame.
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
  Renderer::SetWaitsForPictures(!Window::IsVisible());  // what nobody sees is drawn to be saved
  double next = Clock::Steady();
  while (State().isRunning && !State().isQuitting) {
    double began = Clock::Steady();
    RunFrame();
    double now = Clock::Steady();
    Renderer::SetLastLength((now - began) / FrameSeconds);
    // A late frame is not made up for.
    next = std::max(next + (State().isPaused ? LookSeconds : FrameSeconds), now);
    // A frame of 5 ms sleeps for the remaining 11.7; after one of 40 ms, next equals now and there
    // is no sleep.
    Sleep(next - now);
  }
  Renderer::SetWaitsForPictures(true);
}

void Game::Quit() {
  State().isQuitting = true;
}

void Game::Stop() {
  if (!State().isRunning) return;
  // Quit hooks need living components, so they come before Clear. Preferences are written after
  // it, which includes what the end hooks have set.
  World::TellQuit();
  World::Clear();
  Preferences::Flush();
  Window::Close();
  State() = {};
}

void Game::Pause(bool paused) {
  if (!State().isRunning || State().isPaused == paused) return;
  State().isPaused = paused;
  Sound::SetPaused(paused);
  if (paused) Input::CancelAll();  // nobody tells when they are lifted
  paused ? BeginPause() : EndPause();
  World::TellPause(paused);
  // A mobile system may end an application in the background without a word, so preferences are
  // written now.
  if (paused) Preferences::Flush();
}

bool Game::IsPaused() {
  return State().isPaused;
}

}  // namespace engine
