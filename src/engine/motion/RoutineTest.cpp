/*
 * Tests routines on the frame loop with small coroutines that add words to a shared story. Each
 * test starts some, moves the frames on with Frame or Run, and compares Told() with the words
 * expected since the last look. The order of the words shows what went on when, and the Witness
 * shows when a coroutine's frame was freed.
 */
#include "engine/motion/Routine.h"

#include "engine/motion/MotionTest.h"

namespace engine {
namespace {

// Leaves a mark when the frame that holds it goes.
struct Witness {
  std::string& story;
  ~Witness() { story += "freed "; }
};

class RoutineTest : public MotionTest {
 protected:
  RoutineTest() { rounds = {Routines::Step, Jobs::Step, Tweens::Step}; }

  Routine Count(int frames) {
    for (int i = 1; i <= frames; ++i) {
      story += std::to_string(i) + " ";
      co_await NextFrame();
    }
    story += "end ";
  }
  Routine Wait(double seconds) {
    Witness witness{story};
    co_await Seconds(seconds);
    // Comes before "freed" when the wait runs out, since the witness goes at the end of the body.
    // A stopped routine leaves "freed" alone.
    story += "waited ";
  }
  Routine Fail(bool atOnce) {
    if (!atOnce) co_await NextFrame();
    throw std::runtime_error("broken");
  }
  Routine Catch(bool atOnce) {
    try {
      co_await Fail(atOnce);
    } catch (const std::runtime_error& error) {
      story += std::string(error.what()) + " ";
    }
  }
};

TEST_F(RoutineTest, RunsToItsFirstWaitAndGoesOnAFrameLater) {
  auto routine = Count(2).OnDone(Tell("done"));
  EXPECT_EQ(Told(), "1 ");
  Routines::Step();  // still the frame in which it was awaited
  EXPECT_EQ(Told(), "");
  Frame();
  EXPECT_EQ(Told(), "2 ");
  EXPECT_TRUE(routine.IsRunning());
  Frame();
  EXPECT_EQ(Told(), "end done ");
  EXPECT_FALSE(routine.IsRunning());
  EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(RoutineTest, AwaitsTimeConditionsJobsTweensAndOthers) {
  bool open = false;
  // The captures lie in the lambda and not in the coroutine's frame, so the lambda needs a name
  // and must outlive the routine.
  auto all = [&]() -> Routine {
    co_await Seconds(0);
    story += "frame ";
    co_await Seconds(0.5);
    story += "seconds ";
    co_await Until([&] { return open; });
    story += "open ";
    co_await After(0.1, nullptr, Tell("job"));
    co_await Tween::MoveLocalX(object, 5, 0.1);
    story += "moved ";
    co_await Wait(0.1);
    story += "all ";
  };
  all();
  EXPECT_EQ(Told(), "");
  Frame();
  EXPECT_EQ(Told(), "frame ");
  // 0.45 is still short of the 0.5 that is awaited; the next 0.2 go past it.
  Run(0.45);
  EXPECT_EQ(Told(), "");
  Run(0.2);
  EXPECT_EQ(Told(), "seconds ");
  Clock::SetScale(0);  // the game stands still, and with it all but the condition
  open = true;
  Run(1);
  EXPECT_EQ(Told(), "open ");
  Clock::SetScale(1);
  Run(0.5);
  EXPECT_EQ(Told(), "job moved waited freed all ");
}

TEST_F(RoutineTest, EndsWithItsOwner) {
  Start(object, Wait(1));
  object->SetActive(false);
  object->SetActive(true);  // hidden is hidden, however short
  Frame();
  EXPECT_EQ(Told(), "freed ");
  Start(object, Wait(1));
  object->Destroy();
  Frame();
  EXPECT_EQ(Told(), "freed ");

  // Gone in the very frame in which what it awaits would go on, after its own turn.
  auto scene = Object::Make("scene");
  auto plays = [this]() -> Routine {
    co_await NextFrame();
    co_await Wait(0.1);
  };
  auto leaves = [&]() -> Routine {
    co_await NextFrame();
    co_await Seconds(0.1);
    scene->DestroyNow();
  };
  Start(scene, plays());
  leaves();
  Run(0.2);
  EXPECT_EQ(Told(), "freed ");

  auto hidden = Object::Make("hidden", {}, false);
  // The call has already run to its first wait, so there is a witness to free when Start ends it
  // at once.
  EXPECT_FALSE(Start(hidden, Wait(1)).IsRunning());
  EXPECT_EQ(Told(), "freed ");
}

TEST_F(RoutineTest, StoppingTakesTheAwaitedOneAlong) {
  // This lambda is gone after the statement. That does no harm, as its capture is read only before
  // the first wait.
  auto outer = [this]() -> Routine {
    Witness witness{story};
    co_await Wait(1);
    story += "never ";
  }();
  Frame();
  outer.Stop();
  EXPECT_EQ(Told(), "freed freed ");

  Routine itself;
  auto stopsItself = [&]() -> Routine {
    Witness witness{story};
    co_await NextFrame();
    // A routine that stops itself still runs on to its next wait, hence "last" but not "never".
    itself.Stop();
    story += "last ";
    co_await NextFrame();
    story += "never ";
  };
  itself = stopsItself();
  Run(0.1);
  EXPECT_EQ(Told(), "last freed ");

  Start(object, Wait(1));
  Start(object, Wait(1));
  Wait(0.1);
  Routines::StopAll(object.Get());
  EXPECT_EQ(Told(), "freed freed ");
  Run(0.2);
  EXPECT_EQ(Told(), "waited freed ");
}

TEST_F(RoutineTest, ExceptionsReachWhoAwaitsElseTheLog) {
  Console::SetPrinting(false);
  // Other tests may have logged exceptions, so only the difference counts.
  int before = Console::Count(LogLevel::Exception);
  Catch(true);
  Catch(false);
  Run(0.1);
  EXPECT_EQ(Told(), "broken broken ");
  EXPECT_EQ(Console::Count(LogLevel::Exception), before);
  Fail(true);
  Fail(false);
  Run(0.1);
  EXPECT_EQ(Console::Count(LogLevel::Exception), before + 2);
}

}  // namespace
}  // namespace engine
