/*
 * Tests the object tree through components that write each of their hook calls into one shared
 * string. A test builds and changes objects, lets the world's rounds run through Frame(), and
 * compares what was told since the last look. The later tests check copies, failing hooks, sibling
 * order and the geometry of places. The fixture closes all scenes after each test, so none sees
 * another's objects.
 */
#include "engine/scene/Object.h"

#include <gtest/gtest.h>

#include "engine/basics/Console.h"
#include "engine/content/Describe.h"

namespace engine {
namespace {

std::string story;

struct Teller : Component {
  std::string word = "teller";
  Ref<Object> friendObject;
  Ref<Teller> friendTeller;
  std::vector<Ref<Object>> circle;
  void Tell(const char* what) { story += word + " " + what + "; "; }
  void OnCreated() override { Tell("created"); }
  void OnEnabled() override { Tell("enabled"); }
  void OnStart() override { Tell("started"); }
  void OnFrame() override { Tell("frame"); }
  void OnDisabled() override { Tell("disabled"); }
  void OnDestroyed() override { Tell("destroyed"); }
  BOOST_DESCRIBE_CLASS(Teller, (Component), (word, friendObject, friendTeller, circle), (), ())
};
REGISTER_COMPONENT(Teller);

// Describes only its own member and names Teller as its base; the copy test expects the inherited
// members to arrive as well.
struct Loud : Teller {
  int volume = 1;
  BOOST_DESCRIBE_CLASS(Loud, (Teller), (volume), (), ())
};
REGISTER_COMPONENT(Loud);

// Starting comes first so that a new component is started before its first frame; removal comes
// last, so what is destroyed stays reachable until then.
void Frame() {
  World::StartNew();
  World::RunFrames();
  World::RunLateFrames();
  World::RemoveDestroyed();
}

class ObjectTest : public testing::Test {
 protected:
  void SetUp() override { story.clear(); }
  void TearDown() override { World::Clear(); }
  // Empties the string as it reads it, so each expectation covers only what happened since the one
  // before.
  std::string Told() { return std::exchange(story, {}); }
};

TEST_F(ObjectTest, HooksRunInTheirOrder) {
  auto object = Object::Make("it");
  auto teller = object->Add<Teller>();
  EXPECT_EQ(Told(), "teller created; teller enabled; ");
  Frame();
  EXPECT_EQ(Told(), "teller started; teller frame; ");
  object->SetActive(false);
  object->SetActive(true);
  EXPECT_EQ(Told(), "teller disabled; teller enabled; ");
  Frame();
  EXPECT_EQ(Told(), "teller frame; ");
  object->Destroy();
  EXPECT_FALSE(object);
  EXPECT_FALSE(teller);
  // A destroyed component tests as absent at once, yet its reference can still be followed until
  // the frame's removal round; after that the same call throws.
  teller->Tell("still talks");
  EXPECT_EQ(Told(), "teller still talks; ");
  Frame();
  EXPECT_EQ(Told(), "teller disabled; teller destroyed; ");
  EXPECT_THROW(teller->Tell("too late"), AbsentReference);
}

TEST_F(ObjectTest, AHiddenObjectIsCreatedWhenFirstShown) {
  auto parent = Object::Make("parent", {}, false);
  auto child = Object::Make("child", parent);
  child->Add<Teller>()->word = "child";
  parent->Add<Teller>()->word = "parent";
  EXPECT_EQ(Told(), "");
  // The whole tree is created before any of it is enabled, parents first. At the end disabling
  // also goes from the parent down, but destroying goes from the child up.
  parent->SetActive(true);
  EXPECT_EQ(Told(), "parent created; child created; parent enabled; child enabled; ");
  parent->DestroyNow();
  EXPECT_EQ(Told(), "parent disabled; child disabled; child destroyed; parent destroyed; ");
}

TEST_F(ObjectTest, ACopyPointsIntoItself) {
  auto original = Object::Make("original", {}, false);
  auto outside = Object::Make("outside");
  auto child = Object::Make("child", original);
  auto loud = child->Add<Loud>();
  loud->volume = 11;
  loud->word = "loud";
  loud->friendObject = original;
  loud->friendTeller = Ref<Teller>(loud);
  // One reference leads into the copied tree and one out of it: the first must be redirected to
  // the copy, the second must stay.
  loud->circle = {child, outside};
  child->place.SetLocalPosition({5, 6});

  auto copy = Object::Copy(original);
  auto copied = copy->GetInChildren<Loud>(true);
  EXPECT_EQ(copy->name, "original(Clone)");
  EXPECT_NE(copied, loud);
  EXPECT_EQ(copied->volume, 11);
  EXPECT_EQ(copied->word, "loud");
  EXPECT_EQ(copied->friendObject, copy);
  EXPECT_EQ(copied->friendTeller, Ref<Teller>(copied));
  EXPECT_EQ(copied->circle[0], copy->Child(0));
  EXPECT_EQ(copied->circle[1], outside);
  EXPECT_EQ(copied->GetPlace().LocalPosition(), (Vec2{5, 6}));
}

struct Hider : Component {
  void OnEnabled() override { GetObject().SetActive(false); }
};

struct Failing : Component {
  void OnCreated() override { Ref<Object>()->SetActive(true); }
};

TEST_F(ObjectTest, HooksMayHideDestroyAndFail) {
  Console::SetPrinting(false);
  int before = Console::Count(LogLevel::Exception);
  auto object = Object::Make("it", {}, false);
  object->Add<Failing>();
  object->Add<Hider>();
  object->Add<Teller>();
  // Failing throws by following an absent reference, which costs one logged exception but does not
  // stop the others. Hider then hides the object before Teller's turn to be enabled, so Teller is
  // neither enabled nor disabled.
  object->SetActive(true);
  EXPECT_FALSE(object->IsActiveInScene());
  EXPECT_EQ(Told(), "teller created; ");
  EXPECT_EQ(Console::Count(LogLevel::Exception), before + 1);
}

TEST_F(ObjectTest, DyingChildrenCountNoMore) {
  auto parent = Object::Make("parent");
  for (const char* name : {"a", "b", "c", "d"}) Object::Make(name, parent);
  parent->Find("b")->Destroy();
  EXPECT_EQ(parent->ChildCount(), 3);
  EXPECT_EQ(parent->Child(1)->name, "c");
  // Indices count living siblings only: among a, c, d, index 1 puts d between a and c.
  parent->Find("d")->SetIndex(1);
  std::string order;
  for (auto& child : parent->Children()) order += child->name;
  EXPECT_EQ(order, "adc");
  EXPECT_EQ(parent->Find("c")->Index(), 2);
  int before = World::CountObjects();
  parent->Destroy();
  Frame();
  EXPECT_EQ(World::CountObjects(), before - 4);
}

TEST_F(ObjectTest, MovingToAnotherParentKeepsTheWorldPlaceOrTheLocalOne) {
  auto left = Object::Make("left"), right = Object::Make("right");
  left->place.SetLocalPosition({-100, 0});
  right->place.SetLocalPosition({100, 0});
  right->place.SetLocalScale(2);
  right->place.SetLocalRotation(90);
  auto child = Object::Make("child", left);
  child->place.SetLocalPosition({10, 20});
  // The child stands at -100 + 10 = -90, 20 in the world. Below the turned and doubled parent that
  // becomes about 10, 95 locally, hence the tolerance for rounding.
  child->SetParent(right);
  EXPECT_NEAR(child->place.WorldPosition().x, -90, 1e-3);
  EXPECT_NEAR(child->place.WorldPosition().y, 20, 1e-3);
  EXPECT_NEAR(child->place.WorldRotation(), 0, 1e-3);
  child->place.SetLocalPosition({1, 0});
  child->place.SetLocalRotation(0);
  child->SetParent(left, Keep::LocalPlace);
  EXPECT_EQ(child->place.WorldPosition(), (Vec2{-99, 0}));
}

TEST_F(ObjectTest, RectanglesHangOnTheirParents) {
  auto parent = Object::Make("parent");
  parent->place.SetSize({400, 200});
  auto child = Object::Make("child", parent);
  child->place.SetAnchors({0, 1}, {1, 1});  // along the upper edge
  child->place.SetPivot({0.5f, 1});
  child->place.SetAddedSize({-20, 50});
  child->place.SetAnchoredPosition({0, -10});
  // The width is 400 - 20 = 380. The anchors hold the pivot 100 above the parent's centre, and -10
  // brings it to 90; the box hangs down 50 from there.
  EXPECT_EQ(child->place.Size(), (Vec2{380, 50}));
  EXPECT_EQ(child->place.LocalPosition(), (Vec2{0, 90}));
  EXPECT_EQ(child->place.WorldBox(), (Box{{-190, 40}, {190, 90}}));
  parent->place.SetSize({600, 300});
  EXPECT_EQ(child->place.WorldBox(), (Box{{-290, 90}, {290, 140}}));
}

}  // namespace
}  // namespace engine
