/*
 * Runs coroutines as routines that wait for time, jobs, tweens or one another. The promise shares
 * a State with the handles and the list, so the outcome can still be asked for after the coroutine
 * frame is gone. An await goes through Suspend, which notes what is awaited; Step then calls GoOn,
 * which checks owner, awaited routine and condition before resuming. Ending wakes the awaiting
 * routine, while stopping destroys the frame, at once or at the next wait.
 */
#include "engine/motion/Routine.h"

#include "engine/basics/Clock.h"

namespace engine {

struct Routine::State {
  enum class Phase { Running, Done, Stopped };

  std::coroutine_handle<promise_type> frame;
  Phase phase = Phase::Running;
  // While true, GoOn must not resume the frame and Stop must not destroy it.
  bool isInside = true;  // its code runs right now
  std::function<bool()> isReady;
  std::uint64_t awaitedIn = 0;  // the frame in which it began to wait
  // Strong towards the awaited and weak back to who awaits, so the two don't keep each other
  // alive.
  std::shared_ptr<State> awaits;
  std::weak_ptr<State> awaitedBy;
  std::exception_ptr error;
  Event<> onDone;
  Owner owner;
  // The count when it was started. An object hidden and shown again between two checks has a
  // different count, so the routine still ends.
  unsigned timesHidden = 0;

  // An awaited one ends with who awaits it, also when its own turn comes first.
  bool HasLostOwner() const {
    // Hiding ends a routine for good, whereas a repeating job only sleeps.
    if (owner.IsGone() || (owner.object && (owner.IsHidden() || owner.object->TimesHidden() != timesHidden)))
      return true;
    auto outer = awaitedBy.lock();
    return outer && outer->HasLostOwner();
  }
};

namespace {

using State = Routine::State;
using Phase = State::Phase;

constexpr double Tolerance = 1e-6;

void EndOrphans();

std::vector<std::shared_ptr<State>>& All() {
  static auto* routines = [] {
    World::BeforeRemoval().Add(&EndOrphans);
    return new std::vector<std::shared_ptr<State>>;
  }();
  return *routines;
}

void Stop(State& routine) {
  if (routine.phase != Phase::Running) return;
  routine.phase = Phase::Stopped;
  // The inner one goes first, and the link is cut before, so nothing is stopped twice.
  if (auto awaited = std::exchange(routine.awaits, nullptr)) Stop(*awaited);
  // Code that runs right now ends when it wants to wait.
  if (!routine.isInside) routine.frame.destroy();
}

void EndOrphans() {
  auto& routines = All();
  // By index: destroying a frame runs the destructors of its locals, which may start routines.
  for (size_t i = 0; i < routines.size(); ++i)
    if (routines[i]->HasLostOwner()) Stop(*routines[i]);
}

void ReportError(State& routine) {
  if (!routine.error) return;
  // Takes the error out, so it is reported once.
  Guard("running a routine", [&] { std::rethrow_exception(std::exchange(routine.error, nullptr)); });
}

void GoOn(const std::shared_ptr<State>& routine);

// Who awaited the routine goes on at once, unless it began to do so in this very frame.
void TellEnd(State& routine) {
  auto waiting = routine.awaitedBy.lock();
  // With a running awaiter the error is kept for it and thrown at its await.
  if (!waiting || waiting->phase != Phase::Running) ReportError(routine);
  // A routine that failed is Done too and raises this; a stopped one doesn't.
  if (routine.phase == Phase::Done) std::exchange(routine.onDone, {}).Raise();
  if (waiting) GoOn(waiting);
}

void GoOn(const std::shared_ptr<State>& routine) {
  // The frame check makes even a wait of 0 seconds last until the next frame.
  if (routine->phase != Phase::Running || routine->isInside || routine->awaitedIn == Clock::Frame()) return;
  if (routine->HasLostOwner()) return Stop(*routine);
  // An awaited routine that was stopped holds nobody up either.
  if (routine->awaits && routine->awaits->phase == Phase::Running) return;
  bool isReady = true;
  // A condition that fails is over: the routine must not hang on it.
  if (routine->isReady) Guard("asking a routine's condition", [&] { isReady = routine->isReady(); });
  // Asked again, because the condition itself may have stopped the routine.
  if (!isReady || routine->phase != Phase::Running) return;
  // Cleared before resuming, since the code may reach its next wait and store a new condition in
  // there.
  routine->isReady = {};
  routine->isInside = true;
  routine->frame.resume();
  if (routine->phase != Phase::Running) TellEnd(*routine);
}

}  // namespace

// ---- Routine

void Routine::Stop() {
  if (auto routine = _state) engine::Stop(*routine);
}

bool Routine::IsRunning() const {
  return _state && _state->phase == Phase::Running;
}

Routine& Routine::OnDone(Action<> action) {
  // An empty handle counts as done. On a stopped routine the action is dropped.
  if (!_state || _state->phase == Phase::Done)
    Guard("telling that a routine is done", [&] { action(); });
  else if (_state->phase == Phase::Running)
    _state->onDone.Add(std::move(action));
  return *this;
}

Routine Start(Owner owner, Routine routine) {
  if (!routine.IsRunning()) return routine;
  State& state = *routine._state;
  state.owner = std::move(owner);
  // Must come before the check below, which would take any earlier hiding of the object for a
  // loss.
  if (state.owner.object) state.timesHidden = state.owner.object->TimesHidden();
  // An owner that is gone or hidden already stops the routine here, without waiting for a round.
  if (state.HasLostOwner()) routine.Stop();
  return routine;
}

// ---- What the compiler calls

Routine::promise_type::promise_type() : state(std::make_shared<State>()) {
  state->frame = std::coroutine_handle<promise_type>::from_promise(*this);
  All().push_back(state);
}

Routine::promise_type::~promise_type() {
  state->frame = nullptr;
}

void Routine::promise_type::Suspend(std::function<bool()> isReady, std::shared_ptr<State> awaited) {
  state->isReady = std::move(isReady);
  state->awaits = std::move(awaited);
  state->awaitedIn = Clock::Frame();
  state->isInside = false;
  // Destroying the frame destroys this promise and its pointer to the state, so a copy holds the
  // state until the call is over.
  if (auto kept = state; kept->phase == Phase::Stopped) kept->frame.destroy();
}

void Routine::promise_type::End() {
  // A routine stopped while its code ran to the end stays stopped.
  if (state->phase == Phase::Running) state->phase = Phase::Done;
}

void Routine::promise_type::Fail() {
  state->error = std::current_exception();
  End();
}

void Routine::promise_type::RethrowFrom(const std::shared_ptr<State>& awaited) {
  // Thrown inside the awaiting routine, which can catch it; taken out so that it isn't reported as
  // well.
  if (awaited && awaited->error) std::rethrow_exception(std::exchange(awaited->error, nullptr));
}

Routine::promise_type::Wait Routine::promise_type::await_transform(Seconds wait) {
  // The due time is fixed when the wait begins. The tolerance lets frame times that add up to
  // 0.9999999 end a wait of one second.
  return {*this, [due = Clock::Time() + wait.seconds] { return Clock::Time() >= due - Tolerance; }, {}};
}
Routine::promise_type::Wait Routine::promise_type::await_transform(UnscaledSeconds wait) {
  return {*this, [due = Clock::UnscaledTime() + wait.seconds] { return Clock::UnscaledTime() >= due - Tolerance; }, {}};
}
Routine::promise_type::Wait Routine::promise_type::await_transform(Job job) {
  // A killed job ends the wait just as a completed one does.
  return {*this, [job = std::move(job)] { return !job.IsPending(); }, {}};
}
Routine::promise_type::Wait Routine::promise_type::await_transform(Tween tween) {
  return {*this, [tween = std::move(tween)] { return !tween.IsActive(); }, {}};
}
Routine::promise_type::Wait Routine::promise_type::await_transform(const Routine& routine) {
  if (routine._state) routine._state->awaitedBy = state;
  // With an empty handle there is nothing to wait for, and the routine goes on in the next frame.
  return {*this, {}, routine._state};
}

// ---- All of them

void Routines::Step() {
  auto& routines = All();
  // Routines started during the round are left for the next one.
  for (size_t i = 0, count = routines.size(); i < count; ++i) {
    // A copy of the pointer, as the list may grow and move while the routine runs.
    auto routine = routines[i];
    GoOn(routine);
  }
  // What failed before its first wait, and was not awaited since, is told here.
  std::erase_if(routines, [](auto& routine) {
    if (routine->phase == Phase::Running) return false;
    // While the awaiting routine's state lives, the error is left to it.
    if (routine->awaitedBy.expired()) ReportError(*routine);
    return true;
  });
}

void Routines::StopAll(const Living* owner) {
  Pulse pulse(owner);
  if (!pulse.IsSet()) return;
  // Stopping runs destructors that may change the list, so a copy is walked. An object's own pulse
  // also matches routines owned by its components.
  auto routines = All();
  for (auto& routine : routines)
    if (routine->owner.pulse == pulse || routine->owner.object.GetPulse() == pulse) Stop(*routine);
}

int Routines::Count() {
  auto& routines = All();
  // Ended routines can stay in the list until the next round, so only running ones count.
  return static_cast<int>(
      std::count_if(routines.begin(), routines.end(), [](auto& routine) { return routine->phase == Phase::Running; }));
}

void Routines::Clear() {
  auto routines = All();
  for (auto& routine : routines) Stop(*routine);
}

}  // namespace engine
