// Values that change over time. A tween belongs to an object and ends silently with it; the end value is written
// exactly.
//
//   Tween::MoveLocal(panel, {0, 0}, 0.5).Ease(Ease::OutBack).OnDone([this] { Ready(); });
//   Tween::Number(label, from, to, 1.5, [this](std::int64_t coins) { Show(coins); });
//   Sequence(this).Append(Tween::Fade(group, 1, 0.3)).Wait(1).Append(Tween::Fade(group, 0, 0.3));
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/basics/Action.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Job.h"

namespace engine {

class Graphic;
class FadeGroup;
class Image;

BOOST_DEFINE_ENUM_CLASS(Loop, Restart, BackAndForth)

// A handle on a running change. It starts by itself in the next tween round; start values are read when it really
// starts, after the delay and its start action. Duration 0 writes the end value and completes in that round.
class Tween {
 public:
  Tween() = default;

  // Any value through a setter. 64-bit integers never pass through floating point.
  static Tween Number(Owner owner, std::int64_t from, std::int64_t to, double seconds,
                      std::function<void(std::int64_t)> set);
  static Tween Value(Owner owner, double from, double to, double seconds, std::function<void(double)> set);
  static Tween Tint(Owner owner, Color from, Color to, double seconds, std::function<void(Color)> set);

  // Places. "By" moves relative to where it is at the start. A punch or shake lies over the place: it goes along with
  // other motion, and leaves the object where it rests, also when it is killed.
  static Tween MoveLocal(Ref<Object> object, Vec2 to, double seconds);
  static Tween MoveLocalX(Ref<Object> object, float to, double seconds);
  static Tween MoveLocalY(Ref<Object> object, float to, double seconds);
  static Tween MoveLocalBy(Ref<Object> object, Vec2 by, double seconds);
  static Tween MoveWorld(Ref<Object> object, Vec2 to, double seconds);
  static Tween MoveAnchored(Ref<Object> object, Vec2 to, double seconds);
  static Tween JumpWorld(Ref<Object> object, Vec2 to, float height, int jumps, double seconds);
  static Tween Scale(Ref<Object> object, Vec2 to, double seconds);
  static Tween Scale(Ref<Object> object, float to, double seconds) { return Scale(object, {to, to}, seconds); }
  static Tween Resize(Ref<Object> object, Vec2 to, double seconds);
  static Tween Rotate(Ref<Object> object, float toDegrees, double seconds);  // the shortest way
  static Tween RotateBy(Ref<Object> object, float degrees, double seconds);  // full turns, too
  static Tween PunchScale(Ref<Object> object, Vec2 by, double seconds, int vibrato = 10, float elasticity = 1);
  static Tween ShakePosition(Ref<Object> object, Vec2 strength, double seconds, int vibrato = 10, float randomness = 90,
                             bool fadeOut = true);

  // What is seen.
  static Tween Fade(Ref<Graphic> graphic, float toAlpha, double seconds);
  static Tween Fade(Ref<FadeGroup> group, float toAlpha, double seconds);
  static Tween Tint(Ref<Graphic> graphic, Color to, double seconds);
  static Tween Fill(Ref<Image> image, float to, double seconds);

  // Without one the ease is OutQuad. A curve's end is the end value, whatever the curve says.
  Tween& Ease(engine::Ease ease);
  Tween& Ease(std::function<float(float)> curve);
  Tween& Delay(double seconds);
  Tween& Loops(int times, Loop kind = Loop::Restart);  // -1: endless
  Tween& Speed(double factor);
  Tween& Id(std::string id);
  // Each may be given several.
  Tween& OnStart(Action<> action);       // after the delay
  Tween& OnStep(Action<double> action);  // after each new value, with the elapsed share
  Tween& OnDone(Action<> action);
  Tween& OnKill(Action<> action);  // killed by hand or with its object

  // All of them may be called from within the tween's own actions, and on an ended or empty tween.
  void Kill();      // leaves the value, runs no end action
  void Complete();  // jumps to the end and runs it; an endless one is killed
  void Pause();
  void Play();
  void PlayBackwards();  // to the start, where it stops without an end action
  void Restart();        // from the start, with its delay; also from its own end action, and after its end when kept
  void Rewind();         // back to the start value, paused
  Tween& Keep();         // can be restarted after its end
  bool IsPlaying() const;
  bool IsActive() const;   // playing, paused or waiting for its turn
  double Seconds() const;  // of one run, without the delay

  // Frames hardly ever end with a tween. A chain of short ones keeps its speed when each begins with what the last one
  // left over: next.StartAt(last.LeftOver()).
  double LeftOver() const;
  Tween& StartAt(double seconds);  // begins as if so much time had passed already

  struct State;

  explicit Tween(std::shared_ptr<State> state) : _state(std::move(state)) {}

 protected:
  friend class Sequence;
  std::shared_ptr<State> _state;
};

// Several tweens, waits and calls as one. A tween put into a sequence is run by it alone.
class Sequence : public Tween {
 public:
  explicit Sequence(Owner owner);
  Sequence& Append(const Tween& tween);  // after everything so far
  Sequence& Join(const Tween& tween);    // together with the last one
  Sequence& Insert(double at, const Tween& tween);
  Sequence& Wait(double seconds);
  Sequence& Call(Action<> action);
  Sequence& CallAt(double at, Action<> action);
};

class Tweens {
 public:
  static void Step();                      // the engine's tween round
  static void KillOf(const Owner& owner);  // all that belong to the object
  static void KillById(std::string_view id);
  static void PlayById(std::string_view id);
  static void CompleteById(std::string_view id);
  static int Count();   // those that are not over: for finding leaks
  static void Clear();  // the game ends: all are dropped, and nobody hears of it
};

}  // namespace engine
