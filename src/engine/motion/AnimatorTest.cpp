/*
 * Tests animators against the shared clips of the content folder and against small sets written in
 * place. The fixture steps jobs and animators in each round and writes starts and ends of clips
 * into a story, "+" for a start and "-" for an end. The tests then compare that story, the
 * object's pose and the alpha after a given time.
 */
#include "engine/motion/Animator.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Job.h"
#include "engine/motion/MotionTest.h"

namespace engine {
namespace {

// A target for clips: its operations and its field are described and the type is registered, so
// that clips reach them by name.
struct Called : Component {
  std::string heard;
  float level = 0;
  void Shout() { heard += "shout "; }
  void Say(const std::string& what) { heard += what + " "; }
  BOOST_DESCRIBE_CLASS(Called, (Component), (heard, level, Shout, Say), (), ())
};
REGISTER_COMPONENT(Called);

class AnimatorTest : public MotionTest {
 protected:
  AnimatorTest() {
    rounds = {Jobs::Step, Animator::StepAll};
    animator = object->Add<Animator>();
    animator->OnClipStarted.Add([this](const std::string& clip) { story += "+" + clip + " "; });
    animator->OnClipEnded.Add([this](const std::string& clip) { story += "-" + clip + " "; });
  }
  void Use(std::string_view xml) { animator->set = ReadAnimatorSet(xml, "test.xml"); }

  // What the object looks like: where its own point (1, 0) goes, and how much of it shows.
  Matrix Pose() { return object->place.ToWorld(); }
  float Alpha() { return object->place.SwayingAlpha(); }
  // Exact comparison on purpose: a clip that is over must leave no remainder.
  bool Rests() { return Pose() == Matrix{} && Alpha() == 1; }

  Ref<Animator> animator;
};

// Many of these names need not exist as clips of their own; an ending such as "*_Outro" may answer
// for them. One is in small letters, as case doesn't matter.
TEST_F(AnimatorTest, TheSharedTableKnowsWhatScreensWaitFor) {
  for (const char* clip :
       {"IconButton_Press", "Popup_Info_Outro", "Popup_FromTop_Outro", "Popup_ScaleUpWithRotation_Outro", "Popup_Outro",
        "LoadingScreen_Intro", "LoadingScreen_Outro", "Downloader_Out", "Popuptp_ScaleUp_Outro", "CoinStore_Intro",
        "popup_outro", "Popup_Info_Slide01_NextSlide"}) {
    EXPECT_GE(animator->ClipLength(clip), 0.2f) << clip;
    EXPECT_LE(animator->ClipLength(clip), 0.6f) << clip;
  }
  EXPECT_EQ(animator->ClipLength("NoSuchThing"), 0);
  EXPECT_EQ(animator->ClipLength(""), 0);
  float length = animator->ClipLength("Popup_Outro");
  animator->speed = 2;
  EXPECT_EQ(animator->ClipLength("Popup_Outro"), length / 2);
  // At speed 0 the plain length is given, not an endless one.
  animator->speed = 0;
  EXPECT_EQ(animator->ClipLength("Popup_Outro"), length);
}

TEST_F(AnimatorTest, APlainAnimatorComesReactsAndGoes) {
  animator->SetTrigger("Start");
  Frame();
  EXPECT_EQ(Alpha(), 0);
  EXPECT_LT(Pose().xAxis.x, 0.7);
  Run(0.2);
  EXPECT_GT(Pose().xAxis.x, 1);  // it springs
  Run(0.3);
  EXPECT_TRUE(Rests());
  animator->SetTrigger("Press");
  Run(0.08);
  EXPECT_LT(Pose().xAxis.x, 0.96);
  Run(0.2);
  EXPECT_TRUE(Rests());
  animator->SetTrigger("End");
  // No rule knows this name, so it is dropped and doesn't disturb the trigger before it.
  animator->SetTrigger("Nonsense");
  Run(0.4);
  // The end pose is held after the clip is over, until "Start" brings the object back.
  EXPECT_EQ(Alpha(), 0);
  EXPECT_EQ(object->Get<FadeGroup>()->Alpha(), 0);
  animator->SetTrigger("Start");
  Run(0.5);
  EXPECT_TRUE(Rests());
  // Clips act on top of the object's own scale and never write to it.
  EXPECT_EQ(object->place.LocalScale(), (Vec2{1, 1}));
}

TEST_F(AnimatorTest, AnInterruptedClipLeavesNothingBehind) {
  animator->SetTrigger("Start");
  Run(0.1);
  EXPECT_FALSE(Rests());
  auto copy = Object::Copy(object);  // taken in the middle of it, the copy still is whole
  EXPECT_EQ(copy->place.ToWorld(), Matrix{});
  animator->SetTrigger("Collect");
  float before = Pose().xAxis.x;
  Frame();
  // Within one frame the pose may change only a little, because the new clip is blended in from
  // the old lean.
  EXPECT_NEAR(Pose().xAxis.x, before, 0.1);
  Run(1);
  EXPECT_TRUE(Rests());
}

TEST_F(AnimatorTest, HidingEndsEverythingAndLosesTriggers) {
  Use(R"(<animator first="Idle"><on trigger="Go" clip="Move"/><on trigger="Seen" value="true" clip="Move"/>
         <clip name="Idle" seconds="1"/><clip name="Move" seconds="1"><slide to="10 0"/></clip></animator>)");
  animator->SetTrigger("Go");
  // Two seconds for a clip of one: the slide must still be held at its end.
  Run(2);
  EXPECT_EQ(Pose().origin, (Vec2{10, 0}));
  // The value and its queued change go with the state when the object is hidden.
  animator->SetBool("Seen", true);
  object->SetActive(false);
  EXPECT_TRUE(Rests());
  // Both calls are ignored while the object is hidden, so the value is still false afterwards.
  animator->SetTrigger("Go");
  animator->SetBool("Seen", true);
  object->SetActive(true);
  EXPECT_FALSE(animator->GetBool("Seen"));
  Frame();
  EXPECT_EQ(animator->Playing(), "Idle");
  // A disabled component loses triggers just as a hidden object does.
  animator->SetEnabled(false);
  animator->SetTrigger("Go");
  animator->SetEnabled(true);
  EXPECT_FALSE(animator->IsTriggerSet("Go"));
}

// Crack and Shake share the nameless track, while Lock has its own and starts beside Crack.
TEST_F(AnimatorTest, TriggersOfOneFrameWaitForEachOtherOnOneTrack) {
  Use(R"(<animator>
           <on trigger="Crack" clip="Crack"/><on trigger="Shake" clip="Shake" then="Idle"/>
           <on trigger="Locked" clip="Lock" track="lock"/><on trigger="stage" value="2" clip="Second"/>
           <clip name="Crack Shake Second" seconds="0.3"/><clip name="Lock Idle" seconds="0.1"/>
         </animator>)");
  animator->SetTrigger("Crack");
  animator->SetTrigger("Shake");
  animator->SetTrigger("Locked");
  Frame();
  EXPECT_EQ(Told(), "+Crack +Lock ");
  EXPECT_TRUE(animator->IsTriggerSet("Shake"));
  EXPECT_FALSE(animator->IsTriggerSet("Crack"));
  Run(1);
  // Lock ends after 0.1 s and Crack after 0.3. Only then does the waiting Shake begin, and Idle
  // follows it by "then".
  EXPECT_EQ(Told(), "-Lock -Crack +Shake -Shake +Idle -Idle ");
  animator->SetTrigger("Crack");
  Frame();
  // Set a frame after Crack, so it interrupts instead of waiting, and Crack tells no end. The
  // second call brings the same value and starts nothing.
  animator->SetInt("stage", 2);  // a later one interrupts
  animator->SetInt("stage", 2);
  Run(1);
  EXPECT_EQ(Told(), "+Crack +Second -Second ");
  animator->SetTrigger("Crack");
  // The trigger is taken back before a round has seen it, so no clip starts.
  animator->ResetAllTriggers();
  Run(1);
  EXPECT_EQ(Told(), "");
}

// The set also names a child and an operation that don't exist; the rest of the clip must play
// regardless.
TEST_F(AnimatorTest, ClipsCallOperationsDriveFieldsAndMoveChildren) {
  auto called = object->Add<Called>();
  auto child = Object::Make("Lid", object);
  Use(R"(<animator><clip name="Open" seconds="0.5">
           <spin path="Lid" to="90"/><slide path="NotHere" to="5 5"/><field field="Called.level" from="0" to="2"/>
           <event at="0.2" call="Shout"/><event at="9" call="Called.Say" text="end"/><event at="0.3" text="half"/>
           <event at="0" call="Say" text="begin"/><event at="0.1" call="NoSuchOperation"/>
         </clip></animator>)");
  animator->OnClipText.Add([this](const std::string& text) { story += text + " "; });
  Console::SetPrinting(false);
  // Written small, the name still finds "Open", and the story has it as it was asked for.
  animator->Play("open");
  Run(0.25);
  // The event at 0 comes first although it is written after others. At 0.25 s the one at 0.3 is
  // still to come.
  EXPECT_EQ(called->heard, "begin shout ");
  Run(0.5);
  // The event at 9 is told at the end of the clip, at 0.5 s.
  EXPECT_EQ(called->heard, "begin shout end ");
  EXPECT_EQ(Told(), "+open half -open ");
  EXPECT_EQ(called->level, 2);
  EXPECT_NEAR(child->place.ToWorld().xAxis.y, 1, 1e-5);
  // The spin shows in the world matrix, while the child's own rotation stays 0.
  EXPECT_EQ(child->place.LocalRotation(), 0);
}

TEST_F(AnimatorTest, ALoopGivesWayAndAResetEndsEverything) {
  animator->SetTrigger("playwin");
  // Set in the same frame, it would have to wait for a clip that ends, but a loop gives way.
  animator->SetTrigger("stopanim");
  Run(0.3);
  EXPECT_TRUE(Rests());
  animator->SetTrigger("playwin");
  Run(0.2);
  animator->SetTrigger("End");
  // Drops the trigger that was just queued together with the running clip, so neither shows
  // afterwards.
  animator->Reset();
  EXPECT_TRUE(Rests());
  Run(0.2);
  EXPECT_TRUE(Rests());
}

TEST_F(AnimatorTest, ASetOfItsOwnKeepsTheCommonTriggersThatItDoesNotName) {
  Use(R"(<animator><on trigger="Start" clip="Own"/><clip name="Own" like="Nod"/></animator>)");
  animator->SetTrigger("Start");
  Run(1);
  animator->SetTrigger("End");
  Run(1);
  // "Start" is answered by the own rule alone, "End" by the common one, since the set doesn't name
  // it.
  EXPECT_EQ(Told(), "+Own -Own +Leave -Leave ");
}

// The listener destroys the object in the middle of a step, with another trigger still waiting.
// The step must then stop without touching the animator again.
TEST_F(AnimatorTest, TheEndOfAClipMayDestroyItsObject) {
  animator->OnClipEnded.Add([this](const std::string&) { object->DestroyNow(); });
  animator->SetTrigger("End");
  animator->SetTrigger("Press");
  Run(1);
  EXPECT_FALSE(object);
}

TEST_F(AnimatorTest, BadContentIsToldWithItsPlace) {
  // Each message must give the file and the line of the faulty element, not those of the whole
  // set.
  for (auto [xml, error] : {
           std::pair{"<animator>\n<clip name='a'>\n<jump/></clip></animator>", "a.xml:3: a clip has no <jump>"},
           {"<animator>\n<on triger='a'/></animator>", "a.xml:2: on has no value named triger"},
           {"<animator><clip name='a' seconds='fast'/></animator>", "a.xml:1: \"fast\" is no number"},
           {"<animator><clip name='a' like='b'/></animator>", "a.xml:1: there is no clip b above"},
           {"<animator>\n<clip name='a'><scale ease='Out'/></clip></animator>", "a.xml:2: there is no value named Out"},
       }) {
    try {
      ReadAnimatorSet(xml, "a.xml");
      // Reached only when nothing was thrown.
      ADD_FAILURE() << error;
    } catch (const ContentError& thrown) {
      EXPECT_STREQ(thrown.what(), error);
    }
  }
  // Broken XML must come out as the same kind of error as wrong content.
  EXPECT_THROW(ReadAnimatorSet("<animator><clip></animator>", "a.xml"), ContentError);
}

}  // namespace
}  // namespace engine
