/*
 * Keeps delayed and repeating work in one list and runs what is due once per job round. Handles
 * and the list share a job's state, and whichever way a pending job ends, it passes through End,
 * which tells the listeners and moves the joins on. Ended jobs are only marked; Step sweeps them
 * out after its loop, so actions may start or end jobs at any time. Hand-made jobs and joins never
 * enter the list and live by their handles and by the jobs they wait for.
 */
#include "engine/motion/Job.h"

#include "engine/basics/Clock.h"

namespace engine {

struct Job::State {
  enum class Phase { Pending, LastRun, Done, Killed };

  Phase phase = Phase::Pending;
  Owner owner;
  Action<> work;
  double due = 0, every = 0;
  int runsLeft = 1;  // below 0: endless
  bool sleepsWhileHidden = false;
  std::string tag;
  std::vector<Action<>> onComplete, onKill;
  std::vector<std::shared_ptr<State>> joins;  // those that wait for all of several
  int awaited = 0;                            // how many a join still waits for
};

namespace {

using State = Job::State;
using Phase = State::Phase;

// Frame times add up to a little less than the whole second.
constexpr double Tolerance = 1e-6;

void EndOrphans();

struct Schedule {
  std::vector<std::shared_ptr<State>> jobs;
  bool hasEnded = false;  // some of them are over
};

Schedule& Scheduled() {
  // The first use also hooks EndOrphans into the world's removal, so kill actions can run before
  // the objects go.
  static auto* schedule = [] {
    World::BeforeRemoval().Add(&EndOrphans);
    return new Schedule;
  }();
  return *schedule;
}

void Tell(const std::vector<Action<>>& actions) {
  for (auto& action : actions) Guard("telling that a job is over", [&] { action(); });
}

// Lets go of everything, then tells who wants to know. The job may be gone afterwards.
void End(State& job, Phase phase, bool tells = true) {
  // Set before anyone is told: an action that completes or kills this same job finds it no longer
  // pending and changes nothing.
  job.phase = phase;
  Scheduled().hasEnded = true;
  // Moved out first, because the actions may release the last handle and the job with it.
  auto done = std::move(job.onComplete), killed = std::move(job.onKill);
  auto joins = std::move(job.joins);
  job.work = {};
  if (tells) Tell(phase == Phase::Done ? done : killed);
  // One killed job kills the join; a finished one only counts down. With two awaited, the first
  // end leaves 1 and the second completes the join. A join that is already over is passed by.
  for (auto& join : joins) {
    if (join->phase != Phase::Pending) continue;
    if (phase == Phase::Killed)
      End(*join, phase, tells);
    else if (--join->awaited == 0)
      End(*join, phase);
  }
}

// Once the owner's memory is gone, nobody may be told: the actions may lead there.
void KillOrphan(State& job) {
  if (job.phase == Phase::Pending) End(job, Phase::Killed, !job.owner.pulse.IsGone());
}

void EndOrphans() {
  auto& jobs = Scheduled().jobs;
  // By index, since kill actions may schedule new jobs and make the list grow.
  for (size_t i = 0; i < jobs.size(); ++i)
    if (jobs[i]->owner.IsGone()) KillOrphan(*jobs[i]);
}

void Run(State& job, double now) {
  // An endless job has -1 here and is not counted down. In LastRun the job is no longer pending,
  // so Kill or Complete from within its own work does nothing and End is reached once.
  if (job.runsLeft > 0 && --job.runsLeft == 0) {
    job.phase = Phase::LastRun;
    Guard("doing a job", [&] { job.work(); });
    End(job, Phase::Done);
    return;
  }
  // What it missed in a long frame is not made up for.
  double missed = job.every > 0 ? std::floor((now - job.due + Tolerance) / job.every) : 0;
  // Due at 1.0, every 0.1, now 1.25: two runs were missed, so the next is due at 1.3 and the
  // rhythm stays. With an interval of 0 the due time stands still and the job runs in each round.
  job.due += (std::max(missed, 0.0) + 1) * job.every;
  Guard("doing a job", [&] { job.work(); });
}

}  // namespace

Job Job::Make() {
  return Job(std::make_shared<State>());
}

Job Job::WhenAll(const std::vector<Job>& jobs) {
  Job join = Make();
  for (auto& job : jobs) {
    if (job.IsDone()) continue;
    // Neither done nor pending means killed. Jobs already joined still hold this join, but End
    // skips it.
    if (!job.IsPending()) {
      join._state->phase = Phase::Killed;
      return join;
    }
    ++join._state->awaited;
    job._state->joins.push_back(join._state);
  }
  // Reached with 0 for an empty list or one whose jobs are all done.
  if (join._state->awaited == 0) join._state->phase = Phase::Done;
  return join;
}

void Job::Complete() {
  // The copy keeps the state alive while the actions run, even if they drop this handle.
  if (auto kept = _state; IsPending()) End(*kept, Phase::Done);
}
void Job::Kill() {
  if (auto kept = _state; IsPending()) End(*kept, Phase::Killed);
}
void Job::KillSilently() {
  if (auto kept = _state; IsPending()) End(*kept, Phase::Killed, false);
}

Job& Job::OnComplete(Action<> action) {
  // During the last run the action is stored, not called, so it still comes after the work. On a
  // killed job it is dropped.
  if (!_state || _state->phase == Phase::Done)
    Tell({std::move(action)});
  else if (_state->phase != Phase::Killed)
    _state->onComplete.push_back(std::move(action));
  return *this;
}

Job& Job::OnKill(Action<> action) {
  if (IsPending()) _state->onKill.push_back(std::move(action));
  return *this;
}

Job& Job::Tag(std::string tag) {
  if (_state) _state->tag = std::move(tag);
  return *this;
}

bool Job::IsPending() const {
  return _state && _state->phase == Phase::Pending;
}

bool Job::IsDone() const {
  return !_state || _state->phase == Phase::Done || _state->phase == Phase::LastRun;
}

Job After(double seconds, Owner owner, Action<> work) {
  // An owner that is already gone goes on to Schedule instead, and its job is killed in the next
  // round without running.
  if (seconds == 0 && !owner.IsGone()) {
    Guard("doing a job", [&] { work(); });
    return {};
  }
  return Jobs::Schedule({.first = seconds, .times = 1}, false, std::move(owner), std::move(work));
}

Job Every(Repeat repeat, Owner owner, Action<> work) {
  return Jobs::Schedule(repeat, true, std::move(owner), std::move(work));
}

Job Jobs::Schedule(Repeat repeat, bool sleepsWhileHidden, Owner owner, Action<> work) {
  auto job = std::make_shared<State>();
  job->owner = std::move(owner);
  job->work = std::move(work);
  job->due = Clock::Time() + repeat.first;
  job->every = repeat.every;
  job->runsLeft = repeat.times;
  job->sleepsWhileHidden = sleepsWhileHidden;
  if (repeat.times == 0)
    job->phase = Phase::Done;
  else
    Scheduled().jobs.push_back(job);
  return Job(std::move(job));
}

void Jobs::Step() {
  auto& schedule = Scheduled();
  auto& jobs = schedule.jobs;
  double now = Clock::Time(), delta = Clock::Delta();
  // Jobs that come meanwhile wait for the next round; those that end stay in the list until this one is over.
  for (size_t i = 0, count = jobs.size(); i < count; ++i) {
    State& job = *jobs[i];
    if (job.phase != Phase::Pending) continue;
    if (job.owner.IsGone()) {
      KillOrphan(job);
    } else if (job.sleepsWhileHidden && job.owner.IsHidden()) {
      // Moves the due time along with the clock, so what was left to wait, say 0.3 seconds, is
      // still left on waking.
      job.due += delta;
    } else if (job.due <= now + Tolerance) {
      Run(job, now);
    }
  }
  // Also set by jobs that ended between two rounds. Taking the flag back here spares the sweep
  // when nothing ended.
  if (!std::exchange(schedule.hasEnded, false)) return;
  std::erase_if(jobs, [](auto& job) { return job->phase != Phase::Pending; });
}

std::vector<Job> Jobs::FindByTag(std::string_view tag) {
  std::vector<Job> found;
  for (auto& job : Scheduled().jobs)
    if (job->phase == Phase::Pending && job->tag == tag && !job->owner.IsGone()) found.push_back(Job(job));
  return found;
}

void Jobs::KillByTag(std::string_view tag) {
  // Goes through a list of its own, so kill actions may schedule more jobs meanwhile.
  for (auto& job : FindByTag(tag)) job.Kill();
}

int Jobs::Count() {
  auto& jobs = Scheduled().jobs;
  return static_cast<int>(std::count_if(
      jobs.begin(), jobs.end(), [](auto& job) { return job->phase == Phase::Pending && !job->owner.IsGone(); }));
}

void Jobs::Clear() {
  // A copy, since letting go of work and actions can run destructors that reach the list.
  auto jobs = Scheduled().jobs;
  for (auto& job : jobs) Job(job).KillSilently();
}

}  // namespace engine
