// For tests of the sounds: the sound manager under a clock that moves only with its frames.
#pragma once

#include "core/Neighbours.h"
#include "engine/motion/Job.h"
#include "engine/motion/MotionTest.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"
#include "sound/VoraSoundManager.h"

// Sets up a silent world with one manager in it, and lets tests look at the sources by clip name.
// Errors that are logged do not fail a test by themselves: they gather in errors, where the test
// compares them.
class SoundRoomTest : public MotionTest {
 protected:
  SoundRoomTest() {
    setenv("VORA_SILENT", "1", 1);
    Console::SetPrinting(false);
    neighbours::isDeveloper.Plug([] { return true; });
    _hook = Console::AddHook([this](auto& text, auto&, LogLevel level) {
      if (level == LogLevel::Error || level == LogLevel::Exception) errors.push_back(text);
    });
    // New components start first and the sound steps last, after routines, jobs and tweens have
    // made their changes for the frame.
    rounds = {World::StartNew, Routines::Step, Jobs::Step, Tweens::Step, Sound::Step};
    player = Object::Make("sounds")->Add<VoraSoundManager>();
    Frame();
  }
  // The hook holds a pointer to this fixture, so it must not outlive it.
  ~SoundRoomTest() override { Console::RemoveHook(_hook); }

  static SoundClipPtr Clip(const std::string& name, double seconds = 1) {
    // At 1000 samples a second, a clip of 1 second has 1000 samples.
    return SoundClip::FromSamples(std::vector<float>(static_cast<size_t>(seconds * 1000), 0.1f), 1000, name);
  }
  static SoundControlPtr Music(const std::string& name) {
    auto control = std::make_shared<SoundControl>();
    control->name = name;
    // A minute is long enough for the music not to run out within a short test.
    control->audioclip = Clip(name, 60);
    control->isMusic = true;
    return control;
  }
  // How loud the clip is heard; -1 when it does not play.
  static float Heard(const std::string& clip) {
    for (auto& source : World::FindAll<SoundSource>())
      if (source->IsPlaying() && source->clip->name == clip) return source->Volume();
    return -1;
  }
  static int CountSources(const std::string& clip) {
    auto all = World::FindAll<SoundSource>();
    // Paused and silent sources count too, unlike in Heard.
    return static_cast<int>(
        std::count_if(all.begin(), all.end(), [&](auto& each) { return each->clip && each->clip->name == clip; }));
  }

  Ref<VoraSoundManager> player;
  std::vector<std::string> errors;

 private:
  int _hook = 0;
};
