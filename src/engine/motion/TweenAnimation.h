// A tween that stands in the template: code only plays, rewinds or stops it, or waits for its start.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/basics/Action.h"
#include "engine/motion/Motion.h"
#include "engine/motion/Tween.h"

namespace engine {

class TweenAnimation : public Component {
 public:
  std::string id;  // for Tweens::PlayById and KillById
  std::vector<Motion> motions;
  double seconds = 0.5, delay = 0;
  int loops = 1;  // -1: endless
  Loop loopKind = Loop::Restart;
  bool playsAtOnce = true;  // when it is first shown; else it waits in its first pose
  Event<> OnStarted, OnDone;

  void Play();
  void PlayBackwards();
  void Restart();
  void Rewind();  // to its first pose, paused
  void Stop();    // where it is
  bool IsPlaying() const { return _tween.IsPlaying(); }

 protected:
  void OnCreated() override;
  void OnDestroyed() override { _sway.reset(); }

 private:
  Tween& Prepared();
  Tween _tween;
  std::unique_ptr<Sway> _sway;
  BOOST_DESCRIBE_CLASS(TweenAnimation, (Component),
                       (id, motions, seconds, delay, loops, loopKind, playsAtOnce, Play, PlayBackwards, Restart, Rewind,
                        Stop),
                       (), ())
};

}  // namespace engine
