// What it costs to keep things moving: run by hand. Each figure is for one frame unless its name says otherwise.
#include <benchmark/benchmark.h>

#include "engine/basics/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/motion/Tween.h"

namespace engine {
namespace {

// Objects under a clock that moves only in Frame, so that the motion is the same on a slow machine
// and a fast one. Frame passes the time first, and jobs, tweens and animators then step in that
// order.
class Stage {
 public:
  explicit Stage(std::int64_t count) {
    // The member is declared last but is already made when this body runs.
    Clock::Replace(_time);
    for (std::int64_t i = 0; i < count; ++i) objects.push_back(Object::Make("object"));
  }
  ~Stage() { World::Clear(); }

  void Frame() {
    _time->Pass(1 / 60.0);
    Clock::BeginFrame();
    Jobs::Step();
    Tweens::Step();
    Animator::StepAll();
  }

  std::vector<Ref<Object>> objects;

 private:
  std::shared_ptr<TestTime> _time = std::make_shared<TestTime>();
};

void RunningTweens(benchmark::State& state) {
  Stage stage(state.range(0));
  // The library chooses how many frames it measures, so the motion has to go on without end.
  for (auto& object : stage.objects) Tween::MoveLocal(object, {100, 100}, 1).Loops(-1, Loop::BackAndForth);
  for (auto _ : state) stage.Frame();
}
// The argument arrives as state.range(0), here the number of objects.
BENCHMARK(RunningTweens)->Arg(200);

void WaitingJobs(benchmark::State& state) {
  Stage stage(state.range(0));
  // Each job is due once in 60 frames, so this measures mostly the waiting. The counter shows that
  // jobs did run.
  for (auto& object : stage.objects) Every({.every = 1, .first = 0.5}, object, [&state] { state.counters["runs"]++; });
  for (auto _ : state) stage.Frame();
}
BENCHMARK(WaitingJobs)->Arg(300);

void MovingAnimators(benchmark::State& state) {
  Stage stage(state.range(0));
  // One set serves all the animators, so its making is not multiplied by their number.
  auto set = std::make_shared<AnimatorSet>();
  set->first = "Breathe";
  set->clips = {{"Breathe", 1, true, {{MotionKind::Pulse}, {MotionKind::Slide, "", {}, {5, 0}}}, {}}};
  for (auto& object : stage.objects) {
    auto animator = object->Add<Animator>();
    animator->set = set;
    animator->Play(set->first);
  }
  for (auto _ : state) stage.Frame();
}
BENCHMARK(MovingAnimators)->Arg(50);

// A screen full of rows that all start something, and goes again.
void StartingJobsOfManyOwners(benchmark::State& state) {
  // Frame is not called here: no time passes, and the jobs are cleared before they are due.
  Stage stage(state.range(0));
  for (auto _ : state) {
    for (auto& object : stage.objects) After(1, object, [] {});
    Jobs::Clear();
    Jobs::Step();
  }
}
BENCHMARK(StartingJobsOfManyOwners)->Arg(1000);

void AnHourOfRepeatingJobs(benchmark::State& state) {
  for (auto _ : state) {
    // Made within the loop, so the cost of setting up counts too. One iteration is 3600 * 60 =
    // 216,000 frames, and the figure is for that whole hour.
    Stage stage(state.range(0));
    for (auto& object : stage.objects) Every({.every = 1}, object, [] {});
    for (int frame = 0; frame < 3600 * 60; ++frame) stage.Frame();
  }
}
BENCHMARK(AnHourOfRepeatingJobs)->Arg(200)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
