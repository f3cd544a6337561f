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
#include <exception>
#include <functional>
#include <memory>

#include "engine/Action.h"
#include "engine/Job.h"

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
// go on. A routine may await another one, a Job (done or killed), or anything above. An exception that nobody awaits is
// logged. After a wait, a routine that nobody owns checks its references before it uses them.
class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine() = default;
  void Stop();  // never goes on; what it awaits is stopped, too
  bool IsRunning() const;
  Routine& OnDone(Action<> action);

  struct State;
  struct Awaiter;
  Awaiter operator co_await() const;

 private:
  friend class Routines;
  friend struct promise_type;
  explicit Routine(std::shared_ptr<State> state) : _state(std::move(state)) {}
  std::shared_ptr<State> _state;
};

// Binds the routine to an owner: it ends when the object is hidden or destroyed.
Routine Start(Owner owner, Routine routine);

class Routines {
 public:
  static void Step();                        // the engine's routine round
  static void StopAll(const Living* owner);  // those bound to this object or component
  static int Count();
};

}  // namespace engine
