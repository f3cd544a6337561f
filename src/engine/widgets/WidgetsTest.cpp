/*
 * Plays fingers and keys against real widgets and checks what their listeners hear and what state
 * they end in. Press(), Move(), Release() and Tap() take places in the world, hand them to Input
 * as screen places and then run frames, in which the input is worked off. Time moves only when
 * Frame() passes it, so waits, glides and double taps are exact. FieldTest and ScrollTest build on
 * the same canvas and add a text field or a scroll view. The clock is shared by the tests and runs
 * on from one to the next.
 */
#include "engine/widgets/Widgets.h"

#include <gtest/gtest.h>

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Newcomers.h"
#include "engine/motion/Routine.h"
#include "engine/scene/Canvas.h"
#include "engine/widgets/DropDown.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/StayPressed.h"
#include "engine/widgets/TextField.h"

namespace engine {
namespace {

// A canvas that fills the screen, and a player's fingers. Places are in the world, whose origin is in the middle.
class WidgetsTest : public testing::Test {
 protected:
  void SetUp() override {
    Clock::Replace(_time);
    Frame(1);  // the last test's tap is no half of a double one
    Screen::SetSize(ReferenceSize);
    canvas = Object::Make("canvas");
    canvas->place.SetSize(ReferenceSize);
    canvas->Add<Canvas>();
  }
  void TearDown() override {
    // What the test left behind goes while the test clock still runs; only then is the clock given
    // back.
    World::Clear();
    Clock::Replace({});
  }

  // Besides the widget itself the object gets an Image, which is added first: it takes the touches
  // and shows the state. An Image asked for as T is not added twice.
  template <class T>
  Ref<T> Make(const char* name, Box box, Ref<Object> parent = {}) {
    auto object = Object::Make(name, parent ? parent : canvas);
    object->place.SetSize(box.Size());
    object->place.SetWorldPosition(box.Center());
    if constexpr (std::is_same_v<T, Image>) return object->template Add<Image>();
    object->template Add<Image>();
    return object->template Add<T>();
  }

  // One turn of the engine. Time moves first, so that everything in the frame sees the new time;
  // the input comes before the components' frames, and the layout after them. What was destroyed
  // is removed last.
  void Frame(double seconds = 1 / 60.0) {
    _time->Pass(seconds);
    Clock::BeginFrame();
    Input::Step();
    World::StartNew();
    World::RunFrames();
    World::RunLateFrames();
    Layout::ArrangeAll();
    World::RemoveDestroyed();
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) Frame();
  }
  void Press(Vec2 at, int finger = 0) {
    Input::Press(finger, WorldToScreen(at));
    Frame();
  }
  void Move(Vec2 to, int finger = 0) {
    Input::Move(finger, WorldToScreen(to));
    Frame();
  }
  void Release(Vec2 at, int finger = 0) {
    Input::Release(finger, WorldToScreen(at));
    Frame();
  }
  // Both halves are queued at once, but a press and its release are seen in different frames, so
  // it takes two.
  void Tap(Vec2 at) {
    Input::Press(0, WorldToScreen(at));
    Input::Release(0, WorldToScreen(at));
    Frames(2);
  }

  Ref<Object> canvas;

 private:
  static inline std::shared_ptr<TestTime> _time = std::make_shared<TestTime>();
};

// A button at a place, and how often it was pressed.
struct Counted {
  Ref<Button> button;
  // Shared with the listener, so the count can still be read when the button is gone.
  std::shared_ptr<int> presses = std::make_shared<int>(0);
  explicit Counted(Ref<Button> pressed) : button(pressed) {
    button->OnPress.Add([count = presses] { ++*count; });
  }
};

constexpr Box Middle{{-100, -50}, {100, 50}};

TEST_F(WidgetsTest, AButtonLooksPressedUntilItsQuestionIsOver) {
  auto button = Make<Button>("button", Middle);
  bool isOver = false;
  // Without a pressed button the question is dropped. Were it kept, its answer would hold a button
  // down forever.
  StayPressedUntil([] { return false; });  // nobody presses anything
  button->OnPress.Add([&] {
    isOver = false;
    StayPressedUntil([&] { return isOver; });
  });
  // The second round shows that a question that is over leaves nothing behind for the next press.
  for (auto* time : {"first", "second"}) {
    Tap({0, 0});
    // Well below the 0.8 seconds after which a waiting sign would be put up.
    Frames(10);
    EXPECT_EQ(button->State(), ButtonState::Pressed) << time;
    isOver = true;
    // Lets the waiting routine see that the question is over, which updates the state without a
    // whole frame.
    Routines::Step();
    EXPECT_EQ(button->State(), ButtonState::Normal) << time;
  }
}

TEST_F(WidgetsTest, ATapReachesOnlyWhatLiesOnTop) {
  Counted below(Make<Button>("below", Middle)), above(Make<Button>("above", Middle));
  // Sets both counts back, so each result stands for one tap alone: first the lower button, then
  // the upper.
  auto tapped = [&] {
    *below.presses = *above.presses = 0;
    Frame(1);  // no double tap
    Tap({0, 0});
    return std::pair(*below.presses, *above.presses);
  };
  using Presses = std::pair<int, int>;
  // Both cover the same box, and the one made later lies on top.
  EXPECT_EQ(tapped(), Presses(0, 1));

  auto picture = above.button->Get<Image>();
  picture->takesTouches = false;
  EXPECT_EQ(tapped(), Presses(1, 0)) << "its picture lets touches pass";
  picture->takesTouches = true;

  above.button->SetEnabled(false);
  EXPECT_EQ(tapped(), Presses(0, 0)) << "switched off it still covers";
  above.button->SetEnabled(true);

  auto group = above.button->GetObject().Add<FadeGroup>();
  group->takesTouches = false;
  EXPECT_EQ(tapped(), Presses(1, 0)) << "its fade group lets touches pass";
  group->takesTouches = true;
  group->SetAlpha(0);
  EXPECT_EQ(tapped(), Presses(1, 0)) << "nobody sees it";
  group->SetAlpha(1);
  group->interactable = false;
  // The fade group notices its changed switch only in its late frame, and then updates the widgets
  // below it.
  Frame();
  EXPECT_EQ(above.button->State(), ButtonState::Disabled);
  EXPECT_EQ(tapped(), Presses(0, 0)) << "it does not react, but covers";
  // Press() skips the checks that OnTap() makes.
  above.button->Press();
  EXPECT_EQ(*above.presses, 1) << "code may press it all the same";
  group->interactable = true;
  Frame();
  EXPECT_EQ(above.button->State(), ButtonState::Normal);

  // Turned, the box of 200 x 100 is 100 wide and reaches only from -50 to 50, so the tap at 90
  // falls on the one below.
  above.button->GetPlace().SetLocalRotation(90);
  Tap({90, 0});
  EXPECT_EQ(*below.presses, 1) << "a turned one ends earlier";

  auto raised = below.button->GetObject().Add<Canvas>();
  // With a layer of its own and a higher order, the button that was made first now lies on top.
  raised->ownLayer = true;
  raised->layer.order = 5;
  EXPECT_EQ(tapped(), Presses(1, 0)) << "a nested canvas lies higher";
  // The nested canvas lets touches pass, so they reach the upper button again.
  raised->takesTouches = false;
  EXPECT_EQ(tapped(), Presses(0, 1));
  canvas->Get<Canvas>()->takesTouches = false;
  EXPECT_EQ(tapped(), Presses(0, 0));
}

TEST_F(WidgetsTest, ADoubleTapMissesWhatItsFirstHalfBringsUnderTheFinger) {
  Counted row(Make<Button>("row", Middle)), menu(Make<Button>("menu", Middle));
  menu.button->GetObject().SetActive(false);
  // The menu opens right where the row was pressed, and its own press destroys it.
  row.button->OnPress.Add([&] { menu.button->GetObject().SetActive(true); });
  menu.button->OnPress.Add([&] { menu.button->GetObject().Destroy(); });
  Tap({0, 0});
  // Follows at once and close by, so it is the second half of a double tap, although the menu now
  // lies under the finger.
  Tap({3, 0});
  EXPECT_EQ(*menu.presses, 0) << "it has opened";
  Frame(1);
  Tap({0, 0});
  EXPECT_EQ(*menu.presses, 1);
  // The menu is gone and the row lies open again, but this too is a second half, so the row keeps
  // its single press.
  Tap({0, 0});
  EXPECT_EQ(*row.presses, 1) << "the menu has closed over it";
}

TEST_F(WidgetsTest, ATapThatWasOnItsWayMissesWhatHasJustComeUp) {
  Counted below(Make<Button>("below", Middle)), above(Make<Button>("above", Middle));
  // From here on the upper button counts as just come up. It takes no tap yet, but still covers
  // the lower one.
  Newcomers::Add(above.button->GetObject());
  Tap({0, 0});
  // After a second it is no newcomer any more, and the next tap counts.
  Frame(1);
  EXPECT_EQ(*above.presses + *below.presses, 0);
  Tap({0, 0});
  EXPECT_EQ(*above.presses, 1);
}

TEST_F(WidgetsTest, AButtonIsPressedOnlyWhenTheFingerIsLiftedOnIt) {
  Counted counted(Make<Button>("button", Middle));
  auto button = counted.button;
  Press({0, 0});
  EXPECT_EQ(button->State(), ButtonState::Pressed);
  EXPECT_EQ(button->Get<Image>()->tint, button->colors.pressed);
  // Still held, but with the finger off it, which is the Highlighted state; lifting the finger
  // there presses nothing.
  Move({0, 300});
  EXPECT_EQ(button->State(), ButtonState::Highlighted);
  Release({0, 300});
  EXPECT_EQ(button->State(), ButtonState::Normal);
  EXPECT_EQ(*counted.presses, 0);

  // Leaving is not final: the finger comes back before it is lifted, so this one counts.
  Press({0, 0});
  Move({0, 300});
  Move({0, 10});
  Release({0, 10});
  EXPECT_EQ(*counted.presses, 1);

  // Hidden and shown under the finger.
  Press({0, 0});
  // Switching it off ends the hold, so it comes back as Normal though the finger was never lifted.
  button->GetObject().SetActive(false);
  Frame();
  button->GetObject().SetActive(true);
  EXPECT_EQ(button->State(), ButtonState::Normal);

  // Gone under the finger, by the other finger's press.
  Press({0, 0}, 1);
  auto closing = Make<Button>("close", {{200, 200}, {300, 300}});
  // Destroys the canvas with both buttons while finger 1 still holds the first. Its release then
  // finds nothing, and the count stays at 1.
  closing->OnPress.Add([&] { canvas->Destroy(); });
  Press({250, 250}, 2);
  Release({250, 250}, 2);
  Release({0, 0}, 1);
  EXPECT_EQ(*counted.presses, 1);
}

TEST_F(WidgetsTest, APressMeansTheWordsThatStoodThereWhateverTheirNumber) {
  Counted collect(Make<Button>("collect", Middle));
  auto label = Make<Text>("label", Middle, collect.button->GetObject());
  // So that the text does not take the touch from its button.
  label->takesTouches = false;
  // Changes the label between touch and release, when the words have been noted but not yet
  // compared.
  auto pressesWhile = [&](const char* before, const char* after) {
    *collect.presses = 0;
    label->Set(before);
    Frame(1);  // no double tap
    Press({0, 0});
    label->Set(after);
    Release({0, 0});
    return *collect.presses;
  };
  // Both leave only the word COLLECT: the M follows the number directly, with nothing but a tag in
  // between, and goes with it.
  EXPECT_EQ(pressesWhile("COLLECT 999,990", "COLLECT 1.02<size=80%>M</size>"), 1);
  // The hours and minutes go with their digits, and a tag around the word makes no difference.
  EXPECT_EQ(pressesWhile("<b>COLLECT</b> 1h 5m", "COLLECT 59m"), 1);
  EXPECT_EQ(pressesWhile("STOP", "SPIN"), 0);
  // The number is the same, but the word is not, so the press is dropped.
  EXPECT_EQ(pressesWhile("COLLECT 5", "<b>BUY</b> 5"), 0);
}

TEST_F(WidgetsTest, PressesRunInOrderAndMayLeave) {
  auto button = Make<Button>("button", Middle);
  std::string story;
  struct Leaver : Component {
    Ref<Button> button;
    std::string* story;
    void Hear() {
      *story += "once ";
      // Takes itself off the list while that list is running; the listener after it must still be
      // called.
      button->OnPress.Remove(this, &Leaver::Hear);
    }
  };
  auto leaver = canvas->Add<Leaver>();
  leaver->button = button;
  leaver->story = &story;
  button->OnPress.Add(leaver.Get(), &Leaver::Hear);
  button->OnPress.Add([&] { story += "code "; });
  // Added last, yet it runs first, because the template's list goes before the code's.
  button->OnTemplatePress.Add([&] { story += "template "; });
  Tap({0, 0});
  Tap({0, 0});
  // Clears only the code's list, so the third tap still runs the template's.
  button->OnPress.RemoveAll();
  Tap({0, 0});
  EXPECT_EQ(story, "template once code template code template ");
}

TEST_F(WidgetsTest, APressMayEndWhatOtherFingersHold) {
  Counted changes(Make<Button>("changes", Middle)), held(Make<Button>("held", {{-100, 100}, {100, 200}}));
  // The press of this button lets go of whatever other fingers hold.
  changes.button->OnPress.Add(&EndHeldTouches);
  // The value is the expected count and tells the rounds apart too. In the first, the tap by
  // finger 0 ends the hold of finger 1, so its release presses nothing; the second has no such
  // tap, and the press counts.
  for (int expected : {0, 1}) {
    Press({0, 150}, 1);
    if (expected == 0) Tap({0, 0});
    Release({0, 150}, 1);
    Frame();
    EXPECT_EQ(*held.presses, expected);
  }
  EXPECT_EQ(*changes.presses, 1);
}

TEST_F(WidgetsTest, FingersAreSeenComingAndGoing) {
  std::string story;
  // All three arrive before the first frame. The press and the release each get a frame of their
  // own, and the move in between shows only in the distance, 300 from 10 to 310.
  Input::Press(0, {10, 20});
  Input::Move(0, {300, 20});
  Input::Release(0, {310, 20});
  // More frames than needed, to see that nothing follows the release.
  for (int i = 0; i < 4; ++i) {
    Frame();
    for (auto& [touch, phase] : Input::Fingers())
      story += fmt::format("{} {} {}; ", static_cast<int>(phase), touch.screen.x, touch.moved.x);
  }
  EXPECT_EQ(story, "0 10 0; 3 310 300; ");
}

TEST_F(WidgetsTest, BoxesOfTheWorldTakeWhatNoCanvasTakes) {
  struct Pad : Component, TouchTarget {
    std::string story;
    void OnTouchDown(const Touch&) override { story += "down "; }
    void OnTouchLeave(const Touch&) override { story += "leave "; }
    void OnTouchUp(const Touch&) override { story += "up "; }
    void OnTap(const Touch&) override { story += "tap "; }
  };
  auto object = Object::Make("pad");
  // The box then reaches 50 to each side of the middle: 40 is still inside, 60 is not.
  object->place.SetLocalScale(100);
  auto box = object->Add<TouchBox>();
  auto pad = object->Add<Pad>();
  Tap({40, 40});
  Press({0, 0});
  Move({60, 0});
  Release({60, 0});
  // A tap comes after the release, and not at all when the finger has left.
  EXPECT_EQ(std::exchange(pad->story, {}), "down up tap down leave up ");
  box->SetEnabled(false);
  Tap({0, 0});
  box->SetEnabled(true);
  // A plain picture on the canvas is enough to keep touches from the world behind it.
  auto popup = Make<Image>("popup", Middle);
  Tap({0, 0});
  EXPECT_EQ(pad->story, "");
}

TEST_F(WidgetsTest, AToggleGroupKeepsOneOn) {
  auto group = canvas->Add<ToggleGroup>();
  std::string story;
  std::vector<Ref<Toggle>> toggles;
  for (int i = 0; i < 3; ++i) {
    float x = 200.f * static_cast<float>(i);
    toggles.push_back(Make<Toggle>("toggle", {{x, 0}, {x + 100, 100}}));
    toggles[i]->SetGroup(group);
    toggles[i]->OnChange.Add([&story, i](bool on) { story += fmt::format("{}{} ", i, on ? "+" : "-"); });
  }
  Tap({50, 50});
  Tap({250, 50});
  // Tapped again, the one that is on stays on, since the group may not be all off by the player.
  Tap({250, 50});
  // The one that goes off is told before the one that comes on.
  EXPECT_EQ(std::exchange(story, {}), "0+ 0- 1+ ");
  // Code may switch it off and on again to have its change told once more.
  toggles[1]->SetOn(false);
  toggles[1]->SetOn(true);
  EXPECT_EQ(std::exchange(story, {}), "1- 1+ ");
  // A hidden one counts, and a copy belongs to the same group.
  toggles[2]->GetObject().SetActive(false);
  toggles[2]->SetOn(true);
  EXPECT_EQ(group->Active(), toggles[2]);
  // The copy carries the group, but the group learns of it only when the copy is enabled. From
  // then on turning it on switches off the hidden one.
  auto copy = Object::Copy(toggles[2], canvas);
  copy->GetObject().SetActive(true);
  copy->SetOn(true);
  EXPECT_FALSE(toggles[2]->IsOn());
  EXPECT_EQ(group->Active(), copy);
}

TEST_F(WidgetsTest, ASliderFollowsTheFinger) {
  auto slider = Make<Slider>("slider", {{-100, -20}, {100, 20}});
  slider->max = 10;
  slider->wholeNumbers = true;
  // The knob's parent is the slider itself, so the track is 200 wide.
  slider->knob = Object::Make("knob", slider->GetObject());
  std::string story;
  slider->OnChange.Add([&](float value) { story += fmt::format("{} ", value); });
  Press({-50, 0});
  Move({-49, 0});
  Move({20, 100});
  Move({500, 0});
  Release({500, 0});
  // -50 gives 2.5, rounded to 3; -49 gives 2.55, again 3, and is not told; 20 gives 6, however far
  // above the slider the finger is; 500 is held at the end, 10.
  EXPECT_EQ(story, "3 6 10 ");
  EXPECT_EQ(slider->knob->place.WorldPosition(), (Vec2{100, 0}));
}

// ---- Text fields

struct FieldTest : WidgetsTest {
  Ref<TextField> MakeField(Box box) {
    auto field = Make<TextField>("field", box);
    auto text = Object::Make("text", field->GetObject());
    text->place.Stretch();
    field->text = text->Add<Text>();
    // Off and on again, so that the field is enabled once more now that it has its text.
    field->SetEnabled(false);
    field->SetEnabled(true);
    return field;
  }
};

TEST_F(FieldTest, APressElsewhereFirstEndsTheEdit) {
  auto field = MakeField(Middle);
  auto button = Make<Button>("send", {{200, -50}, {300, 50}});
  std::string story;
  field->OnTouched.Add([&] { story += "touched "; });
  field->OnEndEdit.Add([&](const std::string& value) { story += "end:" + value + " "; });
  Input::OnAnyTouchDown.Add([&](const Touch&) { story += "down "; });
  button->OnPress.Add([&] { story += "press "; });
  Tap({0, 0});
  Input::Type("hé😀");
  // A field of one line drops the line break and keeps the rest; the edit goes on.
  Input::Type("\n!");
  // A tap on the field itself is one more touch, but does not end the edit.
  Tap({0, 0});
  EXPECT_TRUE(field->IsFocused());
  Tap({250, 0});
  // The edit ends before anyone hears of the touch, so the button's listeners already find the
  // final value.
  EXPECT_EQ(story, "down touched down touched end:hé😀! down press ");
  EXPECT_FALSE(field->IsFocused());
  // This list belongs to no object of the test, and its listener holds on to a local string.
  Input::OnAnyTouchDown.RemoveAll();
}

TEST_F(FieldTest, LettersAreCountedWhole) {
  auto field = MakeField(Middle);
  field->maxLetters = 4;
  field->isPassword = true;
  std::string changes;
  field->OnChange.Add([&](const std::string& value) { changes += value + "|"; });
  field->Focus();
  // Three letters in seven bytes: one, two and four.
  Input::Type("aé😀");
  // Before the emoji now, so the next erase takes the é with both its bytes.
  Input::PressKey(Key::Left);
  Input::EraseLetter();
  // Only two more fit within four, so the z is dropped.
  Input::Type("xyz");
  Frame();
  EXPECT_EQ(field->Value(), "axy😀");
  // One dot for each letter, not for each byte.
  EXPECT_EQ(field->text->Value(), "••••");
  EXPECT_EQ(changes, "aé😀|a😀|axy😀|");
  field->SetValueQuietly("longer than four");
  EXPECT_EQ(field->Value(), "long");
  field->SetValueQuietly("\xFF\x80\x80");  // no letters at all, but no harm either
  Input::PressKey(Key::Left);
  Input::EraseLetter();
  Frame();
  // In a field of one line this key ends the edit.
  Input::PressKey(Key::Enter);
  Frame();
  EXPECT_FALSE(field->IsFocused());
}

TEST_F(FieldTest, ATapLeadsBetweenAnyTwoLettersOfAnyWriting) {
  auto field = MakeField(Middle);
  // Four letters each of Latin, Hebrew and Arabic. The latter two run from right to left and take
  // two bytes a letter.
  for (std::string word : {"abcd", "\u05D0\u05D1\u05D2\u05D3", "\u0645\u0631\u062D\u0628"}) {
    const int count = 4, bytes = static_cast<int>(word.size()) / count;
    for (int gap = 0; gap <= count; ++gap) {
      field->SetValue(word);
      // The letters on both sides of the gap. At the ends there is only one, so the index is held
      // between 0 and 3.
      const Box before = field->text->LetterBox(std::max(gap - 1, 0)), after = field->text->LetterBox(std::min(gap, 3));
      const bool isTurned = bytes == 2;
      // The edge at which the next letter begins, or behind the last letter the edge at which it
      // ends. For writing from the right, left and right change places.
      const float x = gap == count ? isTurned ? before.min.x : before.max.x : isTurned ? after.max.x : after.min.x;
      Tap(field->text->GetPlace().LocalToWorld({x, 0}));
      Input::Type("*");
      Frame();
      // Gap 2 of a Hebrew word is byte 4.
      EXPECT_EQ(field->Value(), std::string(word).insert(gap * bytes, "*"));
      TextField::EndFocusedEdit();
    }
  }
}

TEST_F(FieldTest, ATapBehindALineOfHebrewLeadsToItsEnd) {
  auto field = MakeField(Middle);
  field->multiLine = true;
  field->SetValue("\u05D0\u05D1\n\u05D2\u05D3");
  const Box last = field->text->LetterBox(1);
  // A little to the left of the first line's last letter, which is behind its end in this writing.
  // The star must land before the line break, not after it.
  Tap(field->text->GetPlace().LocalToWorld({last.min.x - 9, last.Center().y}));
  Input::Type("*");
  Frame();
  EXPECT_EQ(field->Value(), "\u05D0\u05D1*\n\u05D2\u05D3");
  TextField::EndFocusedEdit();
}

TEST_F(FieldTest, EmojiStayWhole) {
  // Each of these is one sign to the eye but several code points: five for the family, two each
  // for the flag and the heart.
  const std::string family = "\U0001F468\u200D\U0001F469\u200D\U0001F467", flag = "\U0001F1E9\U0001F1EA",
                    heart = "\u2764\uFE0F";
  auto field = MakeField(Middle);
  // The limit counts code points: 1 + 5 + 2 + 2 makes ten, so the second flag no longer fits.
  field->maxLetters = 10;
  field->Focus();
  Input::Type("a" + family + heart + flag + flag);
  Frame();
  EXPECT_EQ(field->Value(), "a" + family + heart + flag);
  // Each erase takes a whole sign, however many code points it has.
  for (const std::string& rest : {"a" + family + heart, "a" + family, std::string("a"), std::string()}) {
    Input::EraseLetter();
    Frame();
    EXPECT_EQ(field->Value(), rest);
  }
}

TEST_F(FieldTest, AProposalIsMarkedAndGivesWay) {
  const Vec2 inside{-1, 0}, outside{500, 300};
  auto field = MakeField(Middle);
  auto type = [] { Input::Type("Mo"); };
  auto erase = [] { Input::EraseLetter(); };
  auto press = [](Key key) { return [key] { Input::PressKey(key); }; };
  auto tap = [&](Vec2 at) { return [this, at] { Tap(at); }; };
  struct Case {
    std::vector<std::function<void()>> steps;
    const char* value;
  };
  // All start from a proposal that a tap has marked. Typing or erasing replaces all of it; a
  // second tap or an arrow key only drops the mark and places the cursor. Left untouched, it is
  // marked again by the next edit, but once typed over the text is the player's own, hence "MoMo".
  for (auto& [steps, value] : std::vector<Case>{{{type}, "Mo"},
                                                {{erase}, ""},
                                                {{erase, type}, "Mo"},
                                                {{type, erase}, "M"},
                                                {{tap(inside), type}, "EmMober"},
                                                {{tap(inside), erase}, "Eber"},
                                                {{press(Key::Left), type}, "MoEmber"},
                                                {{press(Key::Right), type}, "EmberMo"},
                                                {{press(Key::Enter)}, "Ember"},
                                                {{tap(outside), tap(inside), type}, "Mo"},
                                                {{type, tap(outside), tap({99, 0}), type}, "MoMo"}}) {
    field->Propose("Ember");
    Tap(inside);
    // A frame after each step, so that the steps are worked off one by one.
    for (auto& step : steps) step(), Frame();
    EXPECT_EQ(field->Value(), value);
    TextField::EndFocusedEdit();
  }
  // Set in this way it is no proposal, so a tap marks nothing and the letters go to where it
  // leads.
  field->SetValueQuietly("written before");
  Tap({99, 0});
  type();
  Frame();
  EXPECT_EQ(field->Value(), "written beforeMo") << "the player's own text stays";
}

TEST_F(FieldTest, KeysLeadThroughALineAndDeleteWhatFollows) {
  auto field = MakeField(Middle);
  field->multiLine = true;
  struct Case {
    std::vector<Key> keys;
    const char* value;
  };
  // The star shows where the cursor ended up. The edit begins behind the last letter, where Delete
  // finds nothing to take. Home stays within its line, Left crosses the line break, and Delete
  // before a break joins the lines. With everything marked, the star replaces it all, while Left
  // or Home drops the mark and moves.
  for (auto& [keys, value] : std::vector<Case>{{{Key::Home}, "one\n*two"},
                                               {{Key::Home, Key::Home, Key::Left, Key::Home}, "*one\ntwo"},
                                               {{Key::Home, Key::Left, Key::Home, Key::End}, "one*\ntwo"},
                                               {{Key::Home, Key::End}, "one\ntwo*"},
                                               {{Key::Delete}, "one\ntwo*"},
                                               {{Key::Home, Key::Delete}, "one\n*wo"},
                                               {{Key::Home, Key::Left, Key::Delete}, "one*two"},
                                               {{Key::All}, "*"},
                                               {{Key::All, Key::Delete}, "*"},
                                               {{Key::All, Key::Delete, Key::All, Key::Delete, Key::Home}, "*"},
                                               {{Key::All, Key::Left}, "*one\ntwo"},
                                               {{Key::All, Key::Home}, "one\n*two"}}) {
    field->SetValue("one\ntwo");
    field->Focus();
    for (Key key : keys) Input::PressKey(key);
    Input::Type("*");
    Frame();
    EXPECT_EQ(field->Value(), value);
    TextField::EndFocusedEdit();
  }
}

TEST_F(FieldTest, ALongTextScrollsWithItsCursor) {
  auto field = MakeField(Middle);
  // The text then begins at the field's left edge, -100, so the shift can be read directly.
  field->text->align = Align::MiddleLeft;
  field->Focus();
  Input::Type("a text that is much longer than its field");
  Frame();
  auto place = [&] { return field->text->GetPlace().AnchoredPosition().x; };
  auto cursor = [&] { return field->text->GetObject().Find("cursor")->place.WorldPosition().x; };
  // The text has moved left by more than half the field, just so far that the cursor stands at the
  // right edge.
  EXPECT_LT(place(), -100);
  EXPECT_NEAR(cursor(), 100, 1);
  // Many more than there are letters; those beyond the start do nothing.
  for (int i = 0; i < 100; ++i) Input::PressKey(Key::Left);
  Frame();
  EXPECT_EQ(place(), 0);
  EXPECT_NEAR(cursor(), -100, 1);
  TextField::EndFocusedEdit();
  // The cursor's line exists only during the edit.
  EXPECT_FALSE(field->text->GetObject().Find("cursor"));
  EXPECT_LT(field->text->LaidOutSize().y, Middle.Height() + 1) << "whoever only reads sees all of it";
}

TEST_F(WidgetsTest, ADropDownOpensWhereThereIsRoom) {
  // At the lower edge of the screen, so the list has to open upwards.
  auto dropDown = Make<DropDown>("language", {{-100, -540}, {100, -480}});
  dropDown->SetOptions({"one", "two", "three"});
  std::string story;
  dropDown->OnChange.Add([&](int value) { story += dropDown->options[static_cast<size_t>(value)] + " "; });
  Tap({0, -500});
  ASSERT_TRUE(dropDown->IsOpen());
  Tap({0, -330});  // the first row of three above it
  EXPECT_FALSE(dropDown->IsOpen());
  Tap({0, -500});
  Tap({0, -450});  // the last one
  // The choice of "one" closed the list without telling a change, so only the second choice is
  // heard.
  EXPECT_EQ(story, "three ");
  Counted covered(Make<Button>("covered", {{300, 0}, {400, 100}}));
  Tap({0, -500});
  // The tap closes the list and goes no further, although a button lies under it.
  Tap({350, 50});
  EXPECT_FALSE(dropDown->IsOpen());
  EXPECT_EQ(*covered.presses, 0);
}

// ---- Scroll views

struct ScrollTest : WidgetsTest {
  // A window of 400 x 200 on ten rows of 100.
  void SetUp() override {
    WidgetsTest::SetUp();
    view = Make<ScrollView>("view", {{-200, -100}, {200, 100}});
    view->GetObject().Add<Clip>();
    content = Object::Make("content", view->GetObject());
    // Hung from the window's top edge and as wide as the window, with its pivot at the top, so
    // that its anchored y is the distance scrolled.
    content->place.SetAnchors({0, 1}, {1, 1});
    content->place.SetPivot({0.5f, 1});
    content->place.SetAddedSize({0, 1000});
    view->content = content;
    Frame();
  }
  Ref<ScrollView> view;
  Ref<Object> content;
};

TEST_F(ScrollTest, ADragFromAButtonScrollsAndIsNoTap) {
  Counted counted(Make<Button>("row", {{-200, 0}, {200, 100}}, content));
  Press({0, 50});
  Move({0, 52});
  EXPECT_EQ(counted.button->State(), ButtonState::Pressed) << "fingers tremble";
  // Far enough to become a drag, at which the button lets go.
  Move({0, 90});
  EXPECT_EQ(counted.button->State(), ButtonState::Normal);
  Move({0, 190});
  // Counted from 90, where the drag was recognised, to 190; the way before that does not move the
  // rows.
  EXPECT_NEAR(content->place.AnchoredPosition().y, 100, 0.01);
  Release({0, 190});
  Tap({0, 150});  // where the button would be, were it not clipped
  EXPECT_EQ(*counted.presses, 0);
  // Ends the glide after the release, so that the row lies under the finger again.
  view->Stop();
  view->SetVertical(1);
  Tap({0, 50});
  EXPECT_EQ(*counted.presses, 1);
}

TEST_F(ScrollTest, AFingerHoldsItWhateverHappensMeanwhile) {
  auto scrolled = [&] { return content->place.AnchoredPosition().y; };
  // A motion is under way when the finger comes down, and must give way to it.
  view->Animate(Tween::MoveAnchored(content, {0, 300}, 1));
  Press({0, 0});
  Move({0, 10});
  float before = scrolled();
  content->place.SetAddedSize({0, 1300});  // more rows
  Move({0, 20});
  // Neither this nor the motion after it may take the rows from under the finger. Only the
  // finger's last 10 count.
  view->SetVertical(0);
  view->Animate(Tween::MoveAnchored(content, {0, 700}, 1));
  Move({0, 20});
  EXPECT_NEAR(scrolled(), before + 10, 0.01);
  Frames(10);
  Release({0, 20});
  Frames(60);
  // The wider margin leaves room for a short glide after the release.
  EXPECT_NEAR(scrolled(), before + 10, 10) << "no later motion either";
}

TEST_F(ScrollTest, AMotionBackFromBeyondItsEdgeRestsWhereItEnds) {
  Press({0, 0});
  Move({0, -20});
  // Pulled beyond the upper edge, so that after the release the view's own way back and the motion
  // both lead to 0.
  Move({0, -90});
  Release({0, -90});
  view->Animate(Tween::MoveAnchored(content, {0, 0}, 0.25));
  for (int i = 0; i < 60; ++i) {
    // Called here because Frame() itself does not step the tweens.
    Tweens::Step();
    Frame();
  }
  EXPECT_FLOAT_EQ(content->place.AnchoredPosition().y, 0);
}

TEST_F(ScrollTest, QuickSwipesFromTheSamePlaceAllCount) {
  for (int i = 0; i < 10; ++i)
    Make<Button>("row", {{-200, -100.f * static_cast<float>(i)}, {200, 100 - 100.f * static_cast<float>(i)}}, content);
  // Each swipe must add at least its share to the ones before, though it begins where the last one
  // began and on another row.
  for (float least : {50, 100, 150}) {
    Press({0, -50});
    Move({0, 0});
    Move({0, 50});
    Release({0, 50});
    view->Stop();
    EXPECT_GT(content->place.AnchoredPosition().y, least);
  }
}

TEST_F(ScrollTest, ATouchOnWhatRollsOnlyStopsIt) {
  // One button over the whole content, so whatever scrolls by, the finger is on it.
  Counted counted(Make<Button>("row", {{-200, -900}, {200, 100}}, content));
  view->SetVelocity({0, 900});
  Frame();
  // The first touch only stops the motion; the tap after it finds the view at rest and presses.
  Tap({0, 50});
  EXPECT_EQ(*counted.presses, 0);
  EXPECT_EQ(view->Velocity(), Vec2{});
  Tap({0, 50});
  EXPECT_EQ(*counted.presses, 1);
}

// Flung against its end, it is touched on its way back, at any moment of it.
TEST_F(ScrollTest, WhatIsTouchedBeyondItsEdgeStaysWithTheFingerAndComesBackWithoutIt) {
  for (bool hasInertia : {true, false}) {
    // The count of frames is the moment on the way back at which the second finger catches it.
    for (int frames = 0; frames < 20; ++frames) {
      view->inertia = hasInertia;
      Press({0, 50});
      Move({0, 0});
      Move({0, -90});
      Release({0, -90});
      Frames(frames);
      Press({0, 0});
      const float caught = content->place.AnchoredPosition().y;
      // Under a finger that lies still the content must not creep back to its edge.
      Frames(10);
      EXPECT_EQ(content->place.AnchoredPosition().y, caught) << "after " << frames << " frames";
      Release({0, 0});
      Frames(60);
      // Once let go, it has to reach the edge exactly; 1 is the top.
      EXPECT_EQ(view->Position().y, 1) << "after " << frames << " frames";
    }
  }
}

TEST_F(ScrollTest, APositionIsAShareOfTheWay) {
  int moved = 0;
  view->OnMoved.Add([&](Vec2) { ++moved; });
  Frame();
  EXPECT_EQ(view->Position(), (Vec2{0, 1}));
  // 1000 of content less the 200 of the window. Across there is no room, so x stays 0 whatever is
  // asked for.
  EXPECT_EQ(view->Room(), (Vec2{0, 800}));
  view->SetPosition({0.5f, 0.25f});
  // The share counts from the bottom: 0.25 leaves three quarters of 800 above.
  EXPECT_EQ(content->place.AnchoredPosition(), (Vec2{0, 600}));
  Frames(3);
  // Told once for the change, not again in each frame that follows.
  EXPECT_EQ(moved, 1);
  // Only the content's place within its window counts as moved, so the canvas adds nothing and the
  // reset to 0 adds one.
  canvas->place.SetLocalPosition({3, 7});  // the window goes along
  content->place.SetAnchoredPosition({0, 0});
  Frames(3);
  EXPECT_EQ(moved, 2);
  EXPECT_EQ(view->Position().y, 1);
}

TEST_F(ScrollTest, ElasticEdgesComeBackAndGlidesEnd) {
  Press({0, 50});
  Move({0, 0});
  Move({0, -90});
  float pulled = -content->place.AnchoredPosition().y;
  // The finger went 90 further after the drag had begun, and the content follows only part of it.
  EXPECT_GT(pulled, 20);
  EXPECT_LT(pulled, 80);
  Release({0, -90});
  Frames(60);
  EXPECT_EQ(view->Position().y, 1);
  EXPECT_EQ(view->Velocity(), Vec2{});

  // A flick glides on, in the same way at any frame rate.
  auto flick = [&](double frame) {
    view->SetVertical(1);
    view->SetVelocity({0, 300});
    for (double time = 0; time < 3; time += frame) Frame(frame);
    EXPECT_EQ(view->Velocity(), Vec2{});
    return content->place.AnchoredPosition().y;
  };
  float smooth = flick(1 / 60.0), rough = flick(1 / 20.0);
  EXPECT_GT(smooth, 100);
  // One run has steps three times as long as the other, so the slowing has to depend on time and
  // not on the number of frames.
  EXPECT_NEAR(smooth, rough, 10);

  view->edge = ScrollEdge::Clamped;
  // Fast enough to shoot over the top, where a clamped edge stops it dead.
  view->SetVelocity({0, -9000});
  Frames(10);
  EXPECT_EQ(content->place.AnchoredPosition().y, 0);
}

TEST_F(WidgetsTest, APagedViewSettlesOnPages) {
  auto view = Make<PagedView>("pages", {{-100, -100}, {100, 100}});
  auto content = Object::Make("content", view->GetObject());
  content->place.SetPivot({0, 0.5f});
  // Three pages, each as wide as the window. With the pivot at its left edge the content stands at
  // -100 on the first page and at -300 on the second.
  content->place.SetSize({600, 200});
  content->place.SetLocalPosition({-100, 0});
  for (int i = 0; i < 3; ++i) Object::Make("page", content);
  view->content = content;
  view->vertical = false;
  std::string story;
  view->OnPage.Add([&](int page) { story += std::to_string(page) + " "; });
  auto drag = [&](float by, int frames) {
    Press({0, 0});
    for (int i = 1; i <= frames; ++i) Move({by * static_cast<float>(i) / static_cast<float>(frames), 0});
    Release({by, 0});
    Frames(60);
  };
  // Only 60, less than half a page, but quick enough to turn it.
  drag(-60, 4);  // a flick
  EXPECT_NEAR(content->place.LocalPosition().x, -300, 0.1);
  drag(30, 60);  // slowly, not half a page
  // Slow as well, but more than half of 200, so it turns to the last page.
  drag(-150, 60);
  view->GoTo(0, true);
  Frame();
  // There is no page before the first, so nothing more is told.
  view->Back();
  Frames(60);
  EXPECT_EQ(story, "1 2 0 ");
}

}  // namespace
}  // namespace engine
