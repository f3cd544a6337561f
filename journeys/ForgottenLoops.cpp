/*
 * Finds looping effects that can still be heard though no machine is busy, and reports them while
 * a game runs. ForgottenLoops gives the names at this moment; WatchForForgottenLoops asks it four
 * times a second and writes to the log only what outlasts a fade.
 */
#include "journeys/ForgottenLoops.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/motion/Job.h"
#include "engine/platform/Sound.h"
#include "slots/engine/Slot.h"

using namespace engine;

namespace {

constexpr float Inaudible = 0.02f;
constexpr double SecondsToFade = 1.5;
constexpr double Pause = 0.25;  // see TwoTunes.cpp

// They belong to a place for as long as it is open, and to the volcano while its free spins wait.
const std::set<std::string> Ambiences = {"HighRollersGuests", "hall", "survivor_fire", "rumble"};

bool GoesOn(const SoundSource& source) {
  return source.IsPlaying() && source.clip && source.loop && source.group == "Effects" && source.Volume() > Inaudible;
}

}  // namespace

std::vector<std::string> ForgottenLoops() {
  std::vector<std::string> names;
  // A machine in motion may loop what it likes. Where there is no machine at all, the search goes
  // on.
  if (Slot::instance && !Slot::instance->IsAtRest()) return names;
  for (const auto& source : World::FindAll<SoundSource>())
    if (GoesOn(*source) && !Ambiences.contains(source->clip->name)) names.push_back(source->clip->name);
  return names;
}

void WatchForForgottenLoops() {
  static double lastQuiet;
  static std::set<std::string> told;
  Every({.every = Pause}, nullptr, [] {
    auto loops = Slot::instance ? ForgottenLoops() : std::vector<std::string>();
    // Each quiet round, and each one outside a machine, starts the wait afresh. Loops have to be
    // there for 1.5 seconds, or six rounds, before one is reported.
    if (loops.empty()) lastQuiet = Clock::UnscaledTime();
    if (Clock::UnscaledTime() < lastQuiet + SecondsToFade) return;
    for (auto& name : loops)
      if (told.insert(name).second) Console::Write(LogLevel::Assert, "Heard on while the machine rests: " + name);
  });
}
