/*
 * Tests Utils with sounds, tweens and animators stepped by hand. Run moves time on by seconds and
 * Frame by one frame. Tell makes a callback that notes a word, and Told gives the words noted
 * since it was last asked, so their order is checked as well. Heard gives the volume of a playing
 * clip, or -1.
 */
#include "ui/Utils.h"

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "sound/GameSounds.h"
#include "sound/SoundRoomTest.h"

namespace {

class UtilsTest : public SoundRoomTest {
 protected:
  UtilsTest() { rounds.push_back(Animator::StepAll); }
  // PlaySound returns without a sound when there is no general list, so the tests need one that
  // lives as long as they do.
  Ref<GameSounds> sounds = Object::Make("general")->Add<GameSounds>();
};

TEST_F(UtilsTest, ADelayedCallRunsOnceUnlessItsOwnerIsGone) {
  EXPECT_FALSE(Utils::GetMethodWithDelay(0, object, Tell("now")));
  EXPECT_EQ(Told(), "now ");
  EXPECT_FALSE(Utils::GetMethodWithDelay(1, object, nullptr));

  auto gone = Object::Make("gone");
  Utils::GetMethodWithDelay(1, gone, Tell("gone"));
  EXPECT_TRUE(Utils::GetMethodWithDelay(1, object, Tell("hidden")));
  object->SetActive(false);
  gone->Destroy();
  // Short of the delay of 1 for both calls. After 2 more seconds both would be due, but only the
  // one with the hidden owner still runs.
  Run(0.9);
  EXPECT_EQ(Told(), "");
  Run(2);
  EXPECT_EQ(Told(), "hidden ");
}

TEST_F(UtilsTest, ARepeatingCallSleepsWithItsOwner) {
  EXPECT_FALSE(Utils::GetRepeatMethodWithDelay(0, object, Tell("once"), 5, 3, Tell("completed")));
  EXPECT_EQ(Told(), "once ");

  // Due at 2, 3 and 4 seconds: none by 1.9, two by 3.1. The 5 seconds in hiding don't count, so
  // the third tick needs its remaining 0.9 seconds after the object is back.
  Utils::GetRepeatMethodWithDelay(1, object, Tell("tick"), 2, 3, Tell("completed"));
  Run(1.9);
  EXPECT_EQ(Told(), "");
  Run(1.2);
  EXPECT_EQ(Told(), "tick tick ");
  object->SetActive(false);
  Run(5);
  EXPECT_EQ(Told(), "");
  object->SetActive(true);
  Run(1.1);
  EXPECT_EQ(Told(), "tick completed ");
}

TEST_F(UtilsTest, SoundsKeepTheirFirstClip) {
  auto ding = Clip("ding"), dong = Clip("dong");
  Utils::PlaySound("bell", {}, ding);
  Run(0.1);
  // The name already has a clip, so ding plays a second time and dong isn't heard.
  Utils::PlaySound("bell", {}, dong);
  EXPECT_EQ(CountSources("ding"), 2);
  EXPECT_EQ(CountSources("dong"), 0);
  EXPECT_FLOAT_EQ(Heard("ding"), 0.6f);
  Utils::StopSound("bell");
  Frame();
  EXPECT_EQ(CountSources("ding"), 1);

  Utils::PlaySoundWithDelay(0.5f, object, "late", {}, dong);
  // An empty name and an empty list must both end before anything plays.
  Utils::PlaySound("");
  Utils::PlayRandomSound({});
  EXPECT_EQ(Heard("dong"), -1);
  Run(0.6);
  EXPECT_NE(Heard("dong"), -1);

  Utils::PlaySound("tune", "Sounds/press", nullptr, SOUNDS_NAMES::bgMusic);  // the kind's own name is heard
  EXPECT_TRUE(sounds->GetControl(SOUNDS_NAMES::other, "tune")->isMusic);
  EXPECT_EQ(Heard("press"), -1);
  // Without the general list a sound is skipped, and that is no error.
  sounds->GetObject().DestroyNow();
  Utils::PlaySound("bell", {}, ding);
  EXPECT_TRUE(errors.empty());
}

TEST_F(UtilsTest, ACountUpCompletesEvenWhenItsLabelGoes) {
  auto label = Object::Make("label")->Add<Text>();
  Utils::TweenTextEffect(label, 100, 1, 0, Tell("counted"));
  Utils::RunToAmount(label, 100, 1, 1, 0, Tell("ran"));
  // Killed while its label lives, which counts as on purpose: its completion must not come.
  Utils::TweenTextEffect(label, 100, 1, 0, Tell("killed")).Kill();
  Run(0.5);
  label->GetObject().Destroy();
  // Now at 0.8 seconds. The first count would have ended at 1 and the second, with its delay, at
  // 2, so neither has been told yet though the label is gone.
  Run(0.3);
  EXPECT_EQ(Told(), "");
  Run(2);
  EXPECT_EQ(Told(), "counted ran ");
}

TEST_F(UtilsTest, CountsUpToTheExactAmount) {
  auto a = object->Add<Text>(), b = Object::Make("b")->Add<Text>();
  auto bar = Object::Make("bar")->Add<Image>();
  bar->SetFill(0.2f);
  // One more than 2 to the power of 53, the first whole number that a double can't hold. A count
  // that ended on a double would read 992 at the end.
  const std::int64_t Fortune = 9'007'199'254'740'993;
  Utils::TweenTextEffect(a, Fortune, 1, 0, Tell("rich"));
  Utils::TweenTextEffect(b, 1000, 2, 500);
  Utils::TweenImageFillEffect(bar, 1, 1);
  Frame();
  EXPECT_LT(b->Value().size(), 4u);  // each has a value of its own
  Run(1.1);
  EXPECT_EQ(a->Value(), "9,007,199,254,740,993");
  EXPECT_EQ(bar->Fill(), 1);
  EXPECT_EQ(Told(), "rich ");
  Run(1);
  EXPECT_EQ(b->Value(), "1,000");

  // RunToAmount has to show a hidden label itself, and at once, not after the delay.
  a->GetObject().SetActive(false);
  Utils::RunToAmount(a, 5'678'901, 1, 1, 1000, Tell("there"));
  EXPECT_TRUE(a->GetObject().IsActiveInScene());
  Run(0.9);
  EXPECT_EQ(a->Value(), "0");
  Run(1.2);
  // Cut, not rounded: 5,678,901 would round to 5.68M.
  EXPECT_EQ(a->Letters(), "5.67M");
  EXPECT_EQ(Told(), "there ");
}

TEST_F(UtilsTest, APressReactionTellsHowLongItTakes) {
  auto label = Object::Make("label", object);
  // No animator on the label or above it: one error, no time and no sound.
  EXPECT_EQ(Utils::DoPressAnimation(label), 0);
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_EQ(Heard("press"), -1);

  auto animator = object->Add<Animator>();
  auto button = label->Add<Button>();
  float seconds = Utils::DoPressAnimation(button);
  EXPECT_GT(seconds, 0);
  EXPECT_TRUE(animator->IsTriggerSet("Press"));
  EXPECT_NE(Heard("press"), -1);
  Utils::ResetAllAnimatorTriggers(animator);
  EXPECT_FALSE(animator->IsTriggerSet("Press"));

  animator->speed = 2;
  // The name is found whatever its case, and double speed halves the time.
  EXPECT_FLOAT_EQ(Utils::GetAnimationDuration(animator, "iconbutton_PRESS"), seconds / 2);
  EXPECT_EQ(Utils::GetAnimationDuration(animator, "no such clip"), 0);
  EXPECT_EQ(errors.size(), 1u);
  // A missing animator is no error for a press, but it is one when its duration is asked for,
  // hence only one more below.
  EXPECT_EQ(Utils::DoPressAnimation(Ref<Animator>()), 0);
  EXPECT_EQ(Utils::GetAnimationDuration({}, "IconButton_Press"), 0);
  EXPECT_EQ(errors.size(), 2u);
}

}  // namespace
