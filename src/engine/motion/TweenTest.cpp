/*
 * Checks the eases, single tweens, sequences and TweenAnimation by letting made-up time pass and
 * comparing places afterwards. Actions leave words in story, and Told hands over those since the
 * last call, so each expectation covers only its own stretch. X and Y read the object's own local
 * place, while Shown reads where it appears, with punches, shakes and slides laid over it.
 */
#include "engine/motion/Tween.h"

#include "engine/motion/MotionTest.h"
#include "engine/motion/TweenAnimation.h"

namespace engine {
namespace {

class TweenTest : public MotionTest {
 protected:
  TweenTest() { rounds = {Jobs::Step, Tweens::Step}; }
  float X() { return object->place.LocalPosition().x; }
  float Y() { return object->place.LocalPosition().y; }
  Vec2 Shown() { return object->place.WorldPosition(); }
};

TEST(EaseTest, EveryEaseBeginsAndEndsExactlyAndDoesNotJump) {
  for (int ease = 0; ease <= static_cast<int>(Ease::InOutBounce); ++ease) {
    auto at = [&](double time) { return Apply(static_cast<Ease>(ease), time); };
    EXPECT_EQ(at(0), 0) << ease;
    EXPECT_EQ(at(1), 1) << ease;
    // A thousand small steps, none of which may change the value by more than 0.05, catch a gap
    // between the pieces of an ease.
    for (int i = 0; i < 1000; ++i) EXPECT_NEAR(at(i / 1000.0), at((i + 1) / 1000.0), 0.05) << ease << " at " << i;
  }
  EXPECT_DOUBLE_EQ(Apply(Ease::OutQuad, 0.5), 0.75);
  EXPECT_GT(Apply(Ease::OutBack, 0.7), 1);
  EXPECT_LT(Apply(Ease::InBack, 0.3), 0);
}

TEST_F(TweenTest, ReadsItsStartAfterTheDelayAndWritesItsEndExactly) {
  Tween::MoveLocalX(object, 1 / 3.0f, 0.5)
      .Ease(Ease::Linear)
      .Delay(1)
      .OnStart([this] { object->place.SetLocalX(-100); })
      .OnDone([this] { story += fmt::format("{} ", X() == 1 / 3.0f); });
  // Moved after the tween was made, and moved again to -100 by the start action, so the start must
  // be read last of all. At 1.25 s half of the 0.5 s run is over, which gives about -50; a start
  // read too early would give about 25.
  object->place.SetLocalPosition({50, 7});
  Run(0.9);
  EXPECT_EQ(X(), 50);
  Run(0.35);
  EXPECT_NEAR(X(), -50, 1);
  Run(0.3);
  EXPECT_EQ(Told(), "true ");
  EXPECT_EQ(Y(), 7);
  EXPECT_EQ(Tweens::Count(), 0);
}

TEST_F(TweenTest, AxesAndKindsDoNotDisturbEachOther) {
  Tween::MoveLocalX(object, 10, 0.3);
  Tween::MoveLocalY(object, 20, 0.6);
  Tween::RotateBy(object, -1845, 0.5);
  Run(0.7);
  EXPECT_EQ(Shown(), (Vec2{10, 20}));
  // RotateBy keeps the five full turns, -1800, and the 45 degrees beyond them. Rotate to 0 then
  // heads for -1800, the nearest angle that looks like 0, and does not unwind the turns.
  EXPECT_EQ(object->place.LocalRotation(), -1845);
  Tween::Rotate(object, 0, 0.2);  // by the 45 degrees that show
  Tween::MoveLocalBy(object, {0, -5}, 0.2);
  Tween::MoveLocalX(object, 0, 0.2);
  Run(0.1);
  EXPECT_NEAR(object->place.LocalRotation(), -1800, 45);
  Run(0.2);
  EXPECT_EQ(Shown(), (Vec2{0, 15}));
  // Of two that change the same thing, the later one has the last word.
  Tween::MoveLocalX(object, 100, 0.2);
  Tween::MoveLocalX(object, -100, 0.2);
  Run(0.3);
  EXPECT_EQ(X(), -100);
}

TEST_F(TweenTest, CountsCoinsExactly) {
  std::int64_t most = INT64_MAX, last = 0, steps = 0;
  // The start is 2^53 + 1, the first whole number that a double cannot hold, so a detour through
  // floating point would already spoil the first value.
  Tween::Number(object, 9007199254740993, most, 1, [&](std::int64_t coins) {
    EXPECT_GE(coins, last);
    last = coins;
    ++steps;
  });
  Frame(0);
  EXPECT_EQ(last, 9007199254740993);
  Run(1.1);
  EXPECT_EQ(last, most);
  EXPECT_GT(steps, 50);
  // The distance between these ends does not fit into a signed 64-bit integer. The setter stores
  // one less because last already equals most, so the check passes only if the setter really ran.
  Tween::Number(object, INT64_MIN, most, 0, [&](std::int64_t coins) { last = coins - 1; });
  Frame();
  EXPECT_EQ(last, most - 1);
}

TEST_F(TweenTest, KillLeavesTheValueAndCompleteJumpsToTheEnd) {
  auto move = Tween::MoveLocalX(object, 100, 1).Ease(Ease::Linear);
  move.OnDone(Tell("done")).OnKill(Tell("killed"));
  Run(0.5);
  move.Kill();
  // Completing a killed tween must do nothing: X stays near 50 and no "done" is told.
  move.Complete();
  Run(1);
  EXPECT_NEAR(X(), 50, 2);
  EXPECT_EQ(Told(), "killed ");

  // Both may come from the tween's own step.
  move = Tween::MoveLocalX(object, 200, 1);
  move.OnDone(Tell("done")).OnStep([&](double share) {
    if (share >= 0.5) move.Complete();
  });
  Run(0.6);
  EXPECT_EQ(X(), 200);
  EXPECT_EQ(Told(), "done ");
  move = Tween::MoveLocalX(object, 0, 1);
  move.OnDone(Tell("done")).OnStep([&](double) { move.Kill(); });
  Run(2);
  // Killed in its very first step, the move from 200 to 0 has hardly begun.
  EXPECT_NEAR(X(), 195, 5);

  auto endless = Tween::MoveLocalX(object, 0, 1).Loops(-1).Id("all").OnKill(Tell("endless"));
  Tween::MoveLocalY(object, 9, 1).Id("all").OnDone(Tell("ended"));
  auto paused = Tween::MoveLocalY(object, 5, 1).Id("all");
  paused.Pause();
  Tweens::CompleteById("all");
  EXPECT_EQ(Told(), "endless ended ");
  // Y is 9 and not 5, so the paused tween, though it bears the same id, has not written its end.
  EXPECT_EQ(Y(), 9);
  Tweens::KillOf(object);
  EXPECT_EQ(Tweens::Count(), 0);
}

TEST_F(TweenTest, ADestroyedTargetEndsItsTweensSilently) {
  auto target = Object::Make("target");
  auto held = std::make_shared<int>();
  Tween::MoveLocalX(target, 1, 0.1).OnDone([this, held] { story += "done "; });
  Tween::Value(target, 0, 1, 1, [this, held](double) { story += "step "; });
  // The sequence belongs to object and only its part to target, so it outlives the target and
  // still reaches its call.
  Sequence(object).Append(Tween::Scale(target, 2, 0.1)).Call(Tell("goes on"));
  target->Destroy();
  Frame();
  // Both closures held a copy; a count of 1 shows that they are freed by the next frame and not
  // only when their time would have been over.
  EXPECT_EQ(held.use_count(), 1);
  Run(1);
  EXPECT_EQ(Told(), "goes on ");
  EXPECT_THROW(Tween::MoveLocalX(target, 1, 1), AbsentReference);
}

TEST_F(TweenTest, AChainKeepsItsSpeedAtAnyFrameRate) {
  for (double frame : {1 / 60.0, 1 / 24.0, 0.2}) {
    object->place.SetLocalPosition({0, 0});
    Tween step;
    std::function<void()> next = [&] {
      // StartAt asks the old tween, since step is assigned only once the new one is complete.
      // Without the time left over, frames of 0.2 s would finish one move each: 10 units in 2 s
      // instead of 60.6.
      step = Tween::MoveLocalBy(object, {0, -1}, 0.033).Ease(Ease::Linear).StartAt(step.LeftOver()).OnDone(next);
    };
    next();
    Frame(0);
    Run(2, frame);
    EXPECT_NEAR(Y(), -2 / 0.033, 0.05) << frame;
    // The running tween's end action refers to next and step, which end with this pass of the
    // loop.
    step.Kill();
  }
}

TEST_F(TweenTest, LoopsRestartOrComeBack) {
  auto tween = Tween::MoveLocalX(object, 10, 1).Ease(Ease::Linear).Loops(2).OnDone(Tell("done"));
  Run(1.5);
  EXPECT_NEAR(X(), 5, 0.3);
  Run(0.6);
  EXPECT_EQ(X(), 10);
  Tween::MoveLocalX(object, 0, 1).Ease(Ease::Linear).Loops(2, Loop::BackAndForth).OnDone(Tell("done"));
  Run(0.75);
  // Back and forth from 10 to 0: three quarters of the way out gives 2.5, and at 1.75 s three
  // quarters of the way back gives 7.5. It ends where it began, and "done" comes once for both
  // loops.
  EXPECT_NEAR(X(), 2.5, 0.3);
  Run(1);
  EXPECT_NEAR(X(), 7.5, 0.3);
  Run(0.3);
  EXPECT_EQ(X(), 10);
  EXPECT_EQ(Told(), "done done ");
}

TEST_F(TweenTest, PunchesAndShakesAddUpAndLeaveNothingBehind) {
  object->place.SetLocalPosition({0.1f, 0.7f});
  object->place.SetLocalScale(0.3f);
  Tween::ShakePosition(object, {10, 10}, 1.8, 16, 6);
  auto endless = Tween::ShakePosition(object, {5, 0}, 100, 10, 90, false);
  Tween::PunchScale(object, {0.1f, 0.1f}, 0.5);
  Tween::MoveLocalX(object, 500, 1);
  float widest = 0;
  for (int i = 0; i < 60; ++i) {
    Frame();
    // The difference is the shake alone, since the move changes X as well. Strengths 10 and 5 add
    // up to at most 15, and more than 3 proves that something shook.
    widest = std::max(widest, std::abs(Shown().x - X()));
  }
  EXPECT_GT(widest, 3);
  EXPECT_LE(widest, 15);
  EXPECT_EQ(X(), 500);
  endless.Kill();
  Run(1);
  // Compared exactly: an offset added to the place and later taken off again could leave rounding
  // errors in values such as 0.7f.
  EXPECT_EQ(Shown(), (Vec2{500, 0.7f}));
  EXPECT_EQ(object->place.ToWorld().xAxis, (Vec2{0.3f, 0}));
}

TEST_F(TweenTest, AJumpGoesUpAndLandsExactly) {
  Tween::JumpWorld(object, {100, 50}, 30, 2, 1).Ease(Ease::Linear);
  Run(0.25);
  // Two jumps in 1 s put the top of the first at 0.25 s: a quarter of the way to 50, plus the
  // height of 30.
  EXPECT_NEAR(Y(), 12.5 + 30, 2);
  Run(1);
  EXPECT_EQ(Shown(), (Vec2{100, 50}));
}

TEST_F(TweenTest, ASequenceRunsItsPartsInTheirOrder) {
  // The joined move ends at 0.4 + 0.3 = 0.7 s, later than the first one, so the wait lasts from
  // 0.7 to 1.7 s. Then come the call and the way back, until 2.2 s. CallAt counts from the start
  // of the sequence, wherever it stands in the chain.
  Sequence(object)
      .Append(Tween::MoveLocalX(object, 100, 0.5).OnStart(Tell("out")).OnDone(Tell("there")))
      .Join(Tween::MoveLocalY(object, 10, 0.3).Delay(0.4))
      .Wait(1)
      .Call(Tell("call"))
      .Append(Tween::MoveLocalX(object, 0, 0.5).OnStart(Tell("back")))
      .CallAt(0.1, Tell("early"))
      .OnDone(Tell("done"));
  Run(0.05);
  EXPECT_EQ(Told(), "out ");
  Run(0.5);
  EXPECT_EQ(X(), 100);
  EXPECT_LT(Y(), 10);
  Run(0.2);
  EXPECT_EQ(Y(), 10);
  EXPECT_EQ(Told(), "early there ");
  Run(0.8);
  EXPECT_EQ(Told(), "");
  Run(1);
  EXPECT_EQ(Told(), "call back done ");
  EXPECT_EQ(X(), 0);
  // Everything may fall into one long frame.
  Sequence(object)
      .Append(Tween::MoveLocalX(object, 7, 0.05))
      .Call([this] { story += fmt::format("{} ", X()); })
      .Append(Tween::MoveLocalBy(object, {1, 0}, 0.05));
  Frame(0);
  // One frame of 0.25 s covers both moves of 0.05 s. The call must still see 7, and the relative
  // move must start from there to reach 8.
  Frame(0.25);
  EXPECT_EQ(Told(), "7 ");
  EXPECT_EQ(X(), 8);
  EXPECT_EQ(Tweens::Count(), 0);
}

TEST_F(TweenTest, AKeptSequenceIsPausedRewoundAndReplayed) {
  object->place.SetLocalX(-50);
  Sequence tooltip(object);
  tooltip.Append(Tween::MoveLocalX(object, 0, 0.5)).Append(Tween::MoveLocalX(object, 30, 0.5).Delay(1)).Keep();
  tooltip.OnDone([&] {
    story += "done ";
    tooltip.Rewind();
  });
  tooltip.Pause();
  Run(1);
  EXPECT_EQ(X(), -50);
  // The parts run from 0 to 0.5 s and, after a delay, from 1.5 to 2 s, so X rests at 0 after 1 s.
  // The second pass shows that rewinding from within the end action leaves the sequence playable.
  for (int i = 0; i < 2; ++i) {
    tooltip.Play();
    Run(1);
    EXPECT_EQ(X(), 0);
    EXPECT_TRUE(tooltip.IsPlaying());
    Run(1.1);
    EXPECT_EQ(Told(), "done ");
    EXPECT_EQ(X(), -50);
    EXPECT_FALSE(tooltip.IsPlaying());
  }
  tooltip.Restart();
  Run(1.7);
  tooltip.PlayBackwards();
  // Going back from 1.7 s to 1.2 s lands in the delay between the moves, where X is 0.
  Run(0.5);
  EXPECT_EQ(X(), 0);
  Run(2);
  EXPECT_EQ(X(), -50);
  EXPECT_FALSE(tooltip.IsActive());
  EXPECT_EQ(Told(), "");
}

TEST_F(TweenTest, ATemplatesTweenIsPlayedShownBackwardsAndKilled) {
  // Inactive while it is filled in, since OnCreated already reads the motions and playsAtOnce.
  object->SetActive(false);
  auto widget = object->Add<TweenAnimation>();
  widget->id = "widget";
  widget->playsAtOnce = false;
  widget->motions = {{.kind = MotionKind::Slide, .from = {300, 0}, .to = {0, 0}}};
  widget->OnStarted.Add(Tell("start"));
  widget->OnDone.Add(Tell("done"));
  object->SetActive(true);
  Run(1);
  EXPECT_EQ(Shown().x, 300);
  Tweens::PlayById("widget");
  Run(1);
  EXPECT_EQ(Told(), "start done ");
  EXPECT_EQ(Shown().x, 0);
  widget->PlayBackwards();
  Run(1);
  EXPECT_EQ(Shown().x, 300);
  widget->Restart();
  Run(0.1);
  Tweens::KillById("widget");
  // The kill drops the slide's offset, so the object shows at its own place. Restart then has to
  // build a new tween, which begins near 300 again.
  EXPECT_EQ(Shown().x, 0);
  widget->Restart();
  Frame();
  EXPECT_GT(Shown().x, 200);
}

TEST_F(TweenTest, RestartsFromItsOwnEnd) {
  int runs = 0;
  auto tween = Tween::MoveLocalX(object, 10, 0.1);
  tween.OnDone([&] {
    // The tween is not kept, yet may restart here because its end action is still running.
    if (++runs < 3) tween.Restart();
  });
  Run(1);
  EXPECT_EQ(runs, 3);
  EXPECT_EQ(X(), 10);
  tween.Restart();  // over and not kept
  EXPECT_FALSE(tween.IsActive());
}

}  // namespace
}  // namespace engine
