// Work that waits: once after a delay, or again and again. A job belongs to an owner and dies with it.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Action.h"
#include "engine/scene/Object.h"

namespace engine {

// Whose job, tween or routine it is. None: it runs unbound. A component stands for its object where hiding matters.
class Owner {
 public:
  Owner() = default;
  Owner(std::nullptr_t) {}
  Owner(Object* object) : Owner(Ref<Object>(object)) {}
  Owner(Object& object) : Owner(Ref<Object>(object)) {}
  Owner(Component* component) : Owner(Ref<Component>(component)) {}
  Owner(const Ref<Object>& object) : pulse(object.GetPulse()), object(object) {}
  template <class T>
  requires std::is_base_of_v<Component, T> Owner(const Ref<T>& component) : pulse(component.GetPulse()) {
    if (component) object = component->GetObject();
  }

  bool IsGone() const { return pulse.IsSet() && !pulse.IsAlive(); }
  bool IsHidden() const { return object && !object->IsActiveInScene(); }

  Pulse pulse;
  Ref<Object> object;
};

// A handle on something that will be done: a delayed call, or a job of one's own making that is completed by hand. All
// copies speak of the same job. One that is over can be asked and told anything; an empty handle counts as done.
class Job {
 public:
  Job() = default;

  static Job Make();                                 // waits until somebody completes it
  static Job WhenAll(const std::vector<Job>& jobs);  // done when all of them are, killed when one of them is

  void Complete();                   // done now: the completion actions run, a delayed call that has not run never will
  void Kill();                       // never done: the kill actions run
  void KillSilently();               // never done, and nobody hears of it
  Job& OnComplete(Action<> action);  // runs at once when the job is done already
  Job& OnKill(Action<> action);
  Job& Tag(std::string tag);

  bool IsPending() const;  // neither done nor killed; a delayed call counts as done while it runs for the last time
  bool IsDone() const;
  explicit operator bool() const { return IsPending(); }
  bool operator==(const Job& other) const { return _state == other._state; }

  struct State;
  explicit Job(std::shared_ptr<State> state) : _state(std::move(state)) {}

 private:
  std::shared_ptr<State> _state;
};

// How a repeating job repeats. Its first run never happens inside the starting call, and it runs at most once a frame.
struct Repeat {
  double every = 0;  // seconds between two runs
  double first = 0;  // seconds to the first; 0 is the next job round
  int times = -1;    // -1: until killed
};

// Runs the work after so many seconds of game time, also while the owner is hidden. A delay of exactly 0 runs it inside
// this call and returns an empty handle. When the owner goes first, the job is killed.
Job After(double seconds, Owner owner, Action<> work);

// Runs the work again and again; sleeps while the owner is hidden. The completion actions run after the last time.
Job Every(Repeat repeat, Owner owner, Action<> work);

class Jobs {
 public:
  static void Step();  // the engine's job round
  static std::vector<Job> FindByTag(std::string_view tag);
  static void KillByTag(std::string_view tag);
  static int Count();   // scheduled ones: for finding leaks
  static void Clear();  // the game ends: all are dropped, and nobody hears of it

 private:
  friend Job After(double, Owner, Action<>);
  friend Job Every(Repeat, Owner, Action<>);
  static Job Schedule(Repeat repeat, bool sleepsWhileHidden, Owner owner, Action<> work);
};

}  // namespace engine
