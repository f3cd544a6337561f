// Code that waits in the middle, as a coroutine on the frame loop.
//
//   Routine Lobby::ShowTiles() {
//     for (auto& tile : _tiles) {
//       tile->Show();
//       co_await Seconds(0.1);
//     }
//   }
//   Start(this, ShowTiles());
#pragma once

#include <coroutine>
#include <functional>
#include <memory>
#include <utility>

#include "engine/basics/Action.h"
#include "engine/motion/Job.h"
#include "engine/motion/Tween.h"

namespace engine {

// What a routine waits for. Nothing goes on in the frame in which it was awaited.
struct NextFrame {};
struct Seconds {  // game time; 0 still lets a frame pass
  explicit Seconds(double seconds) : seconds(seconds) {}
  double seconds;
};
struct UnscaledSeconds {
  explicit UnscaledSeconds(double seconds) : seconds(seconds) {}
  double seconds;
};
struct Until {  // asked once a frame
  explicit Until(std::function<bool()> condition) : condition(std::move(condition)) {}
  std::function<bool()> condition;
};

// A running piece of waiting code. It begins when it is called and runs to its first wait; dropping the handle lets it
// go on. It may await anything above, a Job or Tween until it is over, and another routine, whose exception it gets. An
// exception that nobody awaits is logged. After a wait, a routine that nobody owns checks its references before it uses
// them.
class Routine {
 public:
  struct promise_type;
  struct State;

  Routine() = default;
  explicit Routine(std::shared_ptr<State> state) : _state(std::move(state)) {}

  void Stop();  // never goes on; the routine that it awaits is stopped, too
  bool IsRunning() const;
  Routine& OnDone(Action<> action);  // not when it was stopped; at once when it is done already

 private:
  friend Routine Start(Owner owner, Routine routine);
  std::shared_ptr<State> _state;
};

// Binds the routine to an owner: it ends when the object is hidden or destroyed, at once when it is hidden already.
Routine Start(Owner owner, Routine routine);

class Routines {
 public:
  static void Step();                        // the engine's routine round
  static void StopAll(const Living* owner);  // those bound to this object or component
  static int Count();
  static void Clear();  // the game ends: all are stopped
};

// How the compiler's coroutines meet the frame loop.
struct Routine::promise_type {
  // Suspends the routine until the frame loop finds it ready.
  struct Wait {
    promise_type& promise;
    std::function<bool()> isReady;  // none: in the next frame
    std::shared_ptr<State> awaited;

    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<>) { promise.Suspend(std::move(isReady), awaited); }
    void await_resume() { RethrowFrom(awaited); }
  };

  promise_type();
  template <KeptByItsWork Self>
  explicit promise_type(Self& self, const auto&...) : promise_type() {
    kept = self.KeepAlive();
  }
  ~promise_type();
  Routine get_return_object() { return Routine(state); }
  std::suspend_never initial_suspend() { return {}; }
  std::suspend_never final_suspend() noexcept { return {}; }
  void return_void() { End(); }
  void unhandled_exception() { Fail(); }

  Wait await_transform(NextFrame) { return {*this, {}, {}}; }
  Wait await_transform(Seconds wait);
  Wait await_transform(UnscaledSeconds wait);
  Wait await_transform(Until wait) { return {*this, std::move(wait.condition), {}}; }
  Wait await_transform(Job job);
  Wait await_transform(Tween tween);
  Wait await_transform(const Routine& routine);

  void Suspend(std::function<bool()> isReady, std::shared_ptr<State> awaited);
  void End();
  void Fail();
  static void RethrowFrom(const std::shared_ptr<State>& awaited);

  std::shared_ptr<State> state;
  std::shared_ptr<const void> kept;
};

}  // namespace engine
