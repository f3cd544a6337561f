/*
 * Drives jobs frame by frame under a test clock and compares the words they leave in the story.
 * Reading the story with Told also empties it, so each check sees only what came since the last.
 * The order of the words matters as much as their presence.
 */
#include "engine/motion/Job.h"

#include "engine/motion/MotionTest.h"

namespace engine {
namespace {

class JobTest : public MotionTest {
 protected:
  JobTest() { rounds = {Jobs::Step}; }
};

TEST_F(JobTest, ADelayOfZeroRunsInsideTheCall) {
  EXPECT_FALSE(After(0, object, Tell("now")));
  EXPECT_EQ(Told(), "now ");
  After(0, object, Tell("work")).OnComplete(Tell("done"));
  EXPECT_EQ(Told(), "work done ");
  object->Destroy();
  // The object is already destroyed, so the work is not run in the call, and the next round kills
  // the job.
  After(0, object, Tell("never"));
  Frame();
  EXPECT_EQ(Told(), "");
}

TEST_F(JobTest, ADelayedCallOutlivesHidingButNotItsOwner) {
  auto other = Object::Make("other");
  After(1, object, Tell("hidden")).OnComplete(Tell("done")).OnKill(Tell("killed"));
  After(1, other, Tell("gone")).OnComplete(Tell("done")).OnKill(Tell("other-killed"));
  After(1, nullptr, Tell("unbound"));
  object->SetActive(false);
  Run(0.5);
  other->Destroy();
  Frame();
  EXPECT_EQ(Told(), "other-killed ");
  // Brings the time to about 0.967, just short of the second; the 0.1 after it crosses the line.
  Run(0.45);
  EXPECT_EQ(Told(), "");
  Run(0.1);
  EXPECT_EQ(Told(), "hidden done unbound ");
  EXPECT_EQ(Jobs::Count(), 0);
}

TEST_F(JobTest, ARepeatingJobSleepsWhileHiddenAndTicksOnceAFrame) {
  int ticks = 0;
  auto job = Every({.every = 0.1}, object, [&] { ++ticks; });
  EXPECT_EQ(ticks, 0);  // never inside the starting call
  Frame();
  EXPECT_EQ(ticks, 1);
  Run(1);
  // One run in the first frame, then those due at 0.1 to 1.0 make 11.
  EXPECT_EQ(ticks, 11);
  object->SetActive(false);
  Run(1);
  EXPECT_EQ(ticks, 11);
  object->SetActive(true);
  // The hidden second moved the next run from 1.1 to 2.1, so 2.1 and 2.2 fall into this stretch.
  Run(0.2);
  EXPECT_EQ(ticks, 13);
  Frame(0.25);  // a long frame is not made up for
  EXPECT_EQ(ticks, 14);
  // The long frame ended near 2.467 and set the next run to 2.5; this one ends near 2.483.
  Frame();
  EXPECT_EQ(ticks, 14);
  job.Kill();
  Run(1);
  EXPECT_EQ(ticks, 14);
  // Faster than the frames, it runs in each of them.
  Every({.every = 0.001}, object, [&] { ++ticks; });
  Run(1);
  // 60 frames on top of the 14.
  EXPECT_EQ(ticks, 74);
}

TEST_F(JobTest, ARepeatingJobEndsAfterItsTimes) {
  Every({.every = 0.5, .first = 1, .times = 2}, object, Tell("tick")).OnComplete(Tell("done"));
  Run(0.9);
  EXPECT_EQ(Told(), "");
  Run(0.2);
  EXPECT_EQ(Told(), "tick ");
  Run(2);
  EXPECT_EQ(Told(), "tick done ");
}

TEST_F(JobTest, JobsAreEndedFromWithin) {
  Job killed, renewed;
  killed = Every({.every = 0.1}, object, [&] {
    story += "once ";
    killed.Kill();
  });
  killed.OnKill(Tell("killed"));
  // Inside its own last run a job counts as done, so that "unless it is under way" can start the next one.
  std::function<void()> start = [&] {
    story += "start ";
    // The handle is not pending inside its own last run, so the next call is scheduled: at 0.2,
    // 0.4 and then 0.6, past this stretch.
    if (!renewed) renewed = After(0.2, object, start);
  };
  start();
  Run(0.5);
  EXPECT_EQ(Told(), "start once killed start start ");
  renewed.Kill();
  After(0.1, object, [this] {
    // Destroys the job's own owner. The job is in its last run, so it is not killed as an orphan,
    // and its work goes on to the next line.
    object->DestroyNow();
    story += "destroyed ";
  });
  Run(0.2);
  EXPECT_EQ(Told(), "destroyed ");
  EXPECT_EQ(Jobs::Count(), 0);
}

TEST_F(JobTest, HandMadeJobsAreCompletedKilledAndJoined) {
  auto silent = Job::Make();
  silent.OnKill(Tell("heard")).OnComplete(Tell("heard"));
  silent.KillSilently();
  auto late = After(5, object, Tell("never"));
  late.Complete();  // done by hand: its work never runs
  auto made = Job::Make();
  // Waits for two only, the hand-made job and the delayed call: a completed job and an empty
  // handle count as done.
  Job::WhenAll({made, late, Job(), After(1, object, Tell("work"))}).OnComplete(Tell("all"));
  // Killed from the start by the silent one, so it takes neither action.
  Job::WhenAll({made, silent}).OnComplete(Tell("heard")).OnKill(Tell("heard"));
  Job::WhenAll({}).OnComplete(Tell("none"));
  made.OnComplete(Tell("made"));
  made.Complete();
  made.Complete();
  made.Kill();
  // Runs past 5 seconds, where the completed call would have been due.
  Run(6);
  EXPECT_EQ(Told(), "none made work all ");
}

TEST_F(JobTest, TagsFindAndKill) {
  After(1, object, Tell("other")).Tag("Other");
  After(0.5, object, [this] {
    Jobs::KillByTag("FireSpin");  // itself, too, which changes nothing
    // Tagged after the kill, so it survives and runs at 0.6, ahead of the one due at 1.
    After(0.1, object, Tell("next")).Tag("FireSpin");
  }).Tag("FireSpin");
  After(0.7, object, Tell("never")).Tag("FireSpin");
  EXPECT_EQ(Jobs::FindByTag("FireSpin").size(), 2u);
  Run(2);
  EXPECT_EQ(Told(), "next other ");
}

TEST_F(JobTest, AFailingJobLeavesTheOthersAlone) {
  Console::SetPrinting(false);
  int before = Console::Count(LogLevel::Exception);
  After(0.1, object, [] { Ref<Object>()->SetActive(true); }).OnComplete(Tell("done"));
  After(0.1, object, Tell("next"));
  Run(0.2);
  // The failing job still counts as done, and its error is logged once.
  EXPECT_EQ(Told(), "done next ");
  EXPECT_EQ(Console::Count(LogLevel::Exception), before + 1);
}

}  // namespace
}  // namespace engine
