/*
 * Each round compares the volumes of the audible tunes with those of the round before, so one that
 * is fading does not count. Two or more that hold steady for long enough are logged. The statics
 * carry volumes, time and told names from round to round.
 */
#include "journeys/TwoTunes.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/motion/Job.h"
#include "engine/platform/Sound.h"
#include "engine/platform/VideoPlayer.h"

using namespace engine;

namespace {

constexpr float Inaudible = 0.02f;
constexpr double Unnoticed = 0.5;  // seconds
constexpr double Pause = 0.25;     // to listen in each frame would take a quarter of a journey's time

bool IsTune(const SoundSource& source) {
  bool isHeard = source.IsPlaying() && source.clip && source.Volume() > Inaudible;
  return isHeard && (source.group != "Effects" || source.Get<VideoPlayer>());
}

}  // namespace

void WatchForTwoTunes() {
  static std::map<const SoundSource*, float> volumes;  // when last listened
  static double lastAlone;
  static std::set<std::string> told;
  Every({.every = Pause}, nullptr, [] {
    std::vector<std::string> steady;  // neither comes nor goes
    auto before = std::exchange(volumes, {});
    for (auto& source : World::FindAll<SoundSource>()) {
      if (!IsTune(*source)) continue;
      float volume = volumes[source.Get()] = source->Volume();
      // A tune heard for the first time has no entry in before, so it is not yet steady.
      if (auto last = before.find(source.Get()); last != before.end() && last->second == volume)
        steady.push_back(source->clip->name);
    }
    // If the round at 10 s is the last with fewer than two, that of 10.25 returns and that of 10.5
    // tells.
    if (steady.size() < 2) lastAlone = Clock::Steady();
    if (Clock::Steady() < lastAlone + Unnoticed) return;
    auto names = fmt::format("{}", fmt::join(steady, " and "));
    if (told.insert(names).second) Console::Write(LogLevel::Assert, "Heard at once: " + names);
  });
}
