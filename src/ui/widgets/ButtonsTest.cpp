/*
 * Tests the two kinds of button: VoraButton, opened from template text with its sound and
 * animation, and ButtonCustom, a sprite in the world. Both are driven by simulated touches, and
 * what happens is read from the words told, the clips that play and the colours shown.
 */
#include "engine/drawing/Sprite.h"
#include "engine/motion/Animator.h"
#include "sound/GameSounds.h"
#include "sound/VoraSoundManager.h"
#include "ui/widgets/ButtonCustom.h"
#include "ui/widgets/VoraButton.h"
#include "ui/widgets/WidgetTest.h"

namespace {

class VoraButtonTest : public WidgetTest {
 protected:
  VoraButtonTest() {
    setenv("VORA_SILENT", "1", 1);
    Object::Make("player")->Add<VoraSoundManager>();
    sounds = Object::Make("sounds")->Add<GameSounds>();
  }
  // The clips that play now.
  std::string Heard() {
    std::string names;
    for (auto& source : World::FindAll<SoundSource>())
      if (source->IsPlaying()) names += source->clip->name + " ";
    return names;
  }
  Ref<GameSounds> sounds;
};

TEST_F(VoraButtonTest, EveryButtonOfATemplateSoundsAndMoves) {
  auto button = Open<VoraButton>(R"(<button name="play">Play</button>)");
  ASSERT_TRUE(button);
  auto animator = button->Get<Animator>();
  // Clips are noted in the same string as the presses, so the test also fixes the order: the press
  // is told before the animation starts.
  animator->OnClipStarted.Add([&](const std::string& clip) { told += clip + " "; });
  button->OnPress.Add(Tell("pressed"));
  game.Tap("play");
  game.Frame();
  EXPECT_EQ(Told(), "pressed IconButton_Press ");
  EXPECT_EQ(Heard(), "press ");

  game.Run(1);
  button->SetInteractable(false);
  game.TapAt(game.ScreenPlaceOf(button->GetObject()));
  game.Frame();
  EXPECT_EQ(Told(), "IconButton_Press ") << "it answers, but nothing is pressed";
  EXPECT_EQ(Heard(), "press ");
}

TEST_F(VoraButtonTest, ItsOwnSoundTakesThePlaceOfTheUsualOne) {
  struct Case {
    const char* attributes;
    const char* heard;
  };
  // A clip of its own is heard only together with OverrideDefaultSound. The override without a
  // clip means silence, and a clip without the override changes nothing.
  for (auto& [attributes, heard] : std::initializer_list<Case>{
           {R"(OverrideDefaultSound="true" ClickAudioClip="Sounds/bling")", "bling "},
           {R"(OverrideDefaultSound="true")", ""},
           {R"(DisableBtnSound="true")", ""},
           {R"(ClickAudioClip="Sounds/bling")", "press "},
       }) {
    auto button = Open(fmt::format("<button name=\"play\" {}/>", attributes));
    game.Tap("play");
    EXPECT_EQ(Heard(), heard) << attributes;
    button->DestroyNow();
    // Heard looks at every sound source in the world, so the last row's clip has to be over before
    // the next tap.
    game.Run(2);
  }
}

TEST_F(VoraButtonTest, MayTakeOnlyOneTapOrCloseItsScreen) {
  auto button = Open<VoraButton>(R"(
    <button name="once" DisableRaycastAfterClick="true" AddChildText="true" ChildText="label">
      <text name="label">Buy</text></button>)");
  button->OnPress.Add(Tell("bought"));
  game.Tap("once");
  // After the first tap the button takes no more touches, and Tap throws when it can't reach its
  // target.
  EXPECT_THROW(game.Tap("once"), std::runtime_error);
  EXPECT_EQ(Told(), "bought ");

  button->colors.disabled = {0.2f, 0.3f, 0.4f, 1};
  button->SetInteractable(false);
  // The label named by ChildText takes on the button's disabled colour as well.
  EXPECT_EQ(button->ChildText->color, button->colors.disabled);

  auto closing = Open<VoraButton>(R"(<button name="close"/>)");
  game.Run(1);
  // The button destroys itself from within its own press, which must not cut off the sound.
  closing->OnPress.Add([&] { closing->GetObject().Destroy(); });
  game.Tap("close");
  EXPECT_EQ(Heard(), "press ") << "though the button has gone";
}

TEST_F(WidgetTest, ASpriteOfTheWorldTakesPresses) {
  auto object = Object::Make("egg");
  auto icon = object->Add<SpriteRenderer>();
  icon->color = {0.5f, 0.5f, 0.5f, 1};
  object->Add<TouchBox>()->size = {200, 200};
  auto button = object->Add<ButtonCustom>();
  button->buttonHitColor = {1, 0, 0, 1};
  button->onClicked.Add(Tell("clicked"));
  // Lets OnStart run, which remembers the icon's grey. Without it a release would restore a colour
  // that was never read.
  game.Frame();

  // The box is 200 wide, so it ends 100 from the middle, and a point 200 to the side lies outside.
  Vec2 middle = Screen::Size() / 2, outside = middle + Vec2{200, 0};
  Input::Press(0, middle);
  game.Frame();
  EXPECT_EQ(icon->color, button->buttonHitColor);
  Input::Release(0, middle);
  game.Frame();
  EXPECT_EQ(icon->color, (Color{0.5f, 0.5f, 0.5f, 1}));
  EXPECT_EQ(Told(), "clicked ");

  Input::Press(0, middle);
  game.Frame();
  // Sliding off restores the colour while the finger is still down and gives up the press, so
  // letting go outside tells nothing.
  Input::Move(0, outside);
  game.Frame();
  EXPECT_EQ(icon->color, (Color{0.5f, 0.5f, 0.5f, 1}));
  Input::Release(0, outside);
  game.Frame();
  button->IsClickable = false;
  game.TapAt(middle);
  EXPECT_EQ(Told(), "");
}

}  // namespace
