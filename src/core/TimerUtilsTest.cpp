/*
 * Runs countdowns on a real label in a simulated game and compares the label's text and the number
 * of endings with what the clock says. Run lets time go by with its ticks, while Pass followed by
 * SkipPause moves the clock on without them, as a break does. The first tick comes right after the
 * start and already takes off a second, so a timer of 100 seconds first shows 99.
 */
#include "core/TimerUtils.h"

#include "core/CoreTest.h"
#include "core/RunState.h"
#include "core/TimeLeft.h"

using namespace std::chrono_literals;

class TimerUtilsTest : public CoreTest {
 protected:
  // The end date is fixed here from the milliseconds, and the request gets its own id. Setting the
  // same request twice therefore means the same timer, while a new Request is another one.
  TimerRequestData Request(std::int64_t milliseconds, TimerUtils::TIMER_TYPES type = TimerUtils::EVENT) {
    return {.timerName = "Sale",
            .timerType = type,
            .timeLeftInterval = milliseconds,
            .text = label,
            .onTimerEnded = [this] { ++ends; }};
  }
  void ComeBackAfter(double seconds) {
    game.Time().Pass(seconds);
    Clock::SkipPause();
    RunState::OnPauseOrFocusWithoutRelogin.Raise();
  }
  Ref<Text> label = Object::Make("label")->Add<Text>();
  int ends = 0;
};

TEST_F(TimerUtilsTest, WritesTheTimeLeftEachSecondAndEndsOnce) {
  auto request = Request(10'000);
  request.textBeforeTimer = "Ends: ";
  // Runs after the label was written, so its text stays until the next tick.
  request.onTimerTick = [this](TimeSpan left) {
    if (left == 5s) label->Set("half time");
  };
  TimerUtils::SetTimer(request);
  game.Run(0.5);
  EXPECT_EQ(label->Value(), "Ends: 00m 09s ");
  game.Run(4);
  EXPECT_EQ(label->Value(), "half time");
  game.Run(5);
  // The tick at 9 seconds writes zero, and only the one at 10 seconds ends the timer.
  EXPECT_EQ(label->Value(), "Ends: 00m 00s ");
  EXPECT_EQ(ends, 0);
  game.Run(5);
  EXPECT_EQ(ends, 1);
}

TEST_F(TimerUtilsTest, CanBeMovedRestartedAndRemoved) {
  auto request = Request(10'000);
  auto id = TimerUtils::SetTimer(request);
  TimerUtils::SetTimer(request);  // anew
  EXPECT_TRUE(TimerUtils::UpdateTimer(id, 100'000));
  game.Run(0.5);
  EXPECT_EQ(label->Value(), "01m 39s ");
  ComeBackAfter(60);
  game.Run(0.5);
  // 60.5 of the 100 seconds are gone. The restart counts from 39.5, and its first tick takes one
  // off.
  EXPECT_EQ(label->Value(), "00m 38s ");
  TimerUtils::RemoveTimer(id);
  game.Run(60);
  EXPECT_EQ(label->Value(), "00m 38s ");
  EXPECT_FALSE(TimerUtils::UpdateTimer(id, 1000));
  EXPECT_EQ(ends, 0);
}

TEST_F(TimerUtilsTest, EndsDuringAPause) {
  bool isOtherTold = false;
  // Another listener of the same event must still be told, though SetTimer removes and adds its
  // own handler and a timer ends while the event is raised.
  RunState::OnPauseOrFocusWithoutRelogin.Add([&] { isOtherTold = true; });
  TimerUtils::SetTimer(Request(10'000));
  game.Run(1);
  ComeBackAfter(60);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(label->Value(), "00m 00s ");
  EXPECT_TRUE(isOtherTold);
}

TEST_F(TimerUtilsTest, GoesByTheEndDateWhateverStoodStill) {
  auto request = Request(100'000);
  request.pauseOnDisable = true;
  TimerUtils::SetTimer(request);
  game.Run(0.5);
  game.Time().Pass(30);  // behind an advert, of which nobody is told
  Clock::SkipPause();
  game.Run(1);
  // The event is not raised here, so Tick has to notice the gap by itself: it finds some 69
  // seconds left where it had counted 99, and writes one less.
  EXPECT_EQ(label->Value(), "01m 08s ");
  label->GetObject().SetActive(false);
  game.Run(30);
  label->GetObject().SetActive(true);
  game.Run(1);
  EXPECT_EQ(label->Value(), "00m 37s ");
  label->GetObject().SetActive(false);
  game.Run(60);
  // The end date has passed, but a timer with pauseOnDisable sleeps while its label is hidden and
  // ends at the first tick after it is shown again.
  EXPECT_EQ(ends, 0);
  label->GetObject().SetActive(true);
  game.Run(1);
  EXPECT_EQ(ends, 1);
}

TEST_F(TimerUtilsTest, WhatWaitsForADateLetsABreakCount) {
  int dones = 0;
  auto wait = [&](double seconds) {
    return OnDate(Clock::Utc() + std::chrono::milliseconds(static_cast<int>(seconds * 1000)), label, [&] { ++dones; });
  };
  label->GetObject().SetActive(false);
  // The label is hidden, which must not hold up the work. The second wait is killed at once and
  // must add nothing to the count.
  wait(60), wait(60).Kill();
  game.Run(30);
  EXPECT_EQ(dones, 0);
  game.Time().Pass(31);
  Clock::SkipPause();
  game.Run(1.1);
  EXPECT_EQ(dones, 1);
  wait(-1);
  // A date in the past does not run the work inside the call, only at a later tick.
  EXPECT_EQ(dones, 1);
  game.Run(10);
  EXPECT_EQ(dones, 2);
  wait(60);
  label->GetObject().Destroy();
  game.Run(70);
  EXPECT_EQ(dones, 2);
}

TEST_F(TimerUtilsTest, GoesWithItsLabelAndSleepsOnlyWhenAsked) {
  auto request = Request(100'000);
  auto running = TimerUtils::SetTimer(request);
  label->GetObject().SetActive(false);
  game.Run(10);
  // Without pauseOnDisable the hidden label is written on: eleven ticks, from 0 to 10 seconds,
  // take 100 down to 89.
  EXPECT_EQ(label->Value(), "01m 29s ");
  TimerUtils::RemoveTimer(running);

  request.pauseOnDisable = true;
  TimerUtils::SetTimer(request);
  game.Run(10);
  // Now it sleeps with its hidden label, so the text from before stays.
  EXPECT_EQ(label->Value(), "01m 29s ");
  label->GetObject().Destroy();
  game.Frame();
  // The request kept its id, so this asks for the second countdown, which went with its label and
  // did not call onTimerEnded.
  EXPECT_FALSE(TimerUtils::UpdateTimer(running, 1000));
  EXPECT_EQ(ends, 0);
}

TEST_F(TimerUtilsTest, AnEndFarAwayNeverComes) {
  // About 317 years, which EndAfter cuts to a hundred. Those are 876582 hours, hence the beginning
  // of the text below.
  auto id = TimerUtils::SetTimer(Request(10'000'000'000'000));
  game.Run(2);
  EXPECT_TRUE(TimerUtils::UpdateTimer(id, std::numeric_limits<std::int64_t>::max()));
  game.Run(2);
  EXPECT_THAT(label->Value(), testing::StartsWith("8765"));
  EXPECT_EQ(ends, 0);
  EXPECT_THAT(uploaded, testing::IsEmpty());
}

TEST_F(TimerUtilsTest, RefusesWhatIsOver) {
  EXPECT_FALSE(TimerUtils::SetTimer(Request(-1)));
  // An end that is right now passes the check for past dates in SetTimer and is refused by Start,
  // as SHORT needs at least a millisecond.
  TimerUtils::SetTimer(Request(0, TimerUtils::SHORT));
  EXPECT_THAT(uploaded,
              testing::ElementsAre("Error Message: TimerUtils: Trying to set a timer with a negative duration for "
                                   "Timer named Sale!",
                                   "Error Message: TimerShortFormat: Trying to set a timer with negative time on "
                                   "object named \"label\""));
}

TEST_F(TimerUtilsTest, TellsTimesInFields) {
  using T = TimerUtils;
  EXPECT_EQ(T::GetDays(72h), "03d ");
  EXPECT_EQ(T::GetDays(72h, true), "3d ");
  EXPECT_EQ(T::GetDays(23h), "");
  EXPECT_EQ(T::GetHours(26h, false), "26h ");
  EXPECT_EQ(T::GetHours(26h, true), "02h ");
  EXPECT_EQ(T::GetHours(5min, false), "");
  // Two blanks, because each field brings one of its own and GetTimeString puts another between
  // them.
  EXPECT_EQ(T::GetTimeString(5min + 7s), "05m  07s ");
  EXPECT_EQ(T::GetTimeString(7s), "07s ");
  EXPECT_EQ(T::GetTimeString(27h + 5min), "1d  03h  05m  00s ");
  EXPECT_EQ(T::GetTimeString(24h + 5min, true), "24h  05m  00s ");
  EXPECT_EQ(T::GetShortTimeString(27h + 5min), "01d  03h  05m ");
  EXPECT_EQ(T::GetShortTimerFormat(27h + 20min, true, 2), "01d 03h ");
  EXPECT_EQ(T::GetShortTimerFormat(27h + 20min, true), "01d 03h 20m 00s ");
  // Three fields are allowed, but the larger ones are not reached and the short format does not
  // force the minutes.
  EXPECT_EQ(T::GetShortTimerFormat(30s, true, 3), "30s ");
  EXPECT_EQ(T::GetShortTimerFormat(0s, true), "");
  EXPECT_EQ(T::GetDaysFormat(50h, 24h, 1), "2 Days");
  EXPECT_EQ(T::GetDaysFormat(30h, 24h, 1, " Day"), "1 Day");
  EXPECT_EQ(T::GetDaysFormat(50h, 50h, 1), "50h ");
}
