/*
 * Opens small templates, moves game time on by hand and checks what the effects have written to
 * materials, scales and colours. The moments are chosen to fall inside a sweep or pulse, or in the
 * rest between two of them.
 */
#include "engine/content/Resources.h"
#include "engine/text/Text.h"
#include "ui/UIRestrictionsEvents.h"
#include "ui/widgets/WidgetTest.h"
#include "ui/widgets/effects/MaterialEffects.h"
#include "ui/widgets/effects/ObjectEffects.h"
#include "ui/widgets/effects/Shine.h"

namespace {

TEST_F(WidgetTest, LightSweepsOverAPictureAgainAndAgain) {
  auto button = Open(R"(<image name="offer" component="ScaleShineByTime" sprite="General/gem" isUiRestrict="true"
                               useShineShader="true" shaderName="Shine" shineReapetEachX="2"/>)");
  auto where = [&] { return button->Get<Image>()->material->Number("_ShineLocation"); };
  game.Run(0.1);
  // A sweep takes 0.2 seconds unless the template says otherwise, so after 0.1 the light is about
  // half way; the range leaves room for the length of a frame.
  EXPECT_GT(where(), 0.3f);
  EXPECT_LT(where(), 0.6f);
  game.Run(0.2);
  EXPECT_EQ(where(), 0);
  game.Run(1.8);
  // 2.1 seconds have passed, and the second sweep began at about 2.
  EXPECT_GT(where(), 0);

  UIRestrictionsEvents::OnUnlockedOrLockedUI(false);
  // Lets a sweep that has begun run out, as locking only keeps new ones from starting.
  game.Run(0.5);
  // These 20 steps make 2 seconds, a whole repeat time, so a sweep that still came would be seen.
  for (int i = 0; i < 20; ++i) {
    game.Run(0.1);
    EXPECT_EQ(where(), 0) << "its feature is locked";
  }
  UIRestrictionsEvents::OnUnlockedOrLockedUI(true);
  game.Run(0.1);
  EXPECT_GT(where(), 0);

  ShineUtil::ShineOnGameObject(button, 0.1f, 1, "Shaders/none");
  EXPECT_EQ(lines.back(), "Did not find Material Shaders/none");
}

TEST_F(WidgetTest, AnOfferPulses) {
  auto offer = Open(R"(<image name="offer" component="ScaleShineByTime" scale="2" useScale="true" scaleIn="2.5"
                              scaleRepeatEachX="3" delay="1"/>)");
  auto scale = [&] { return offer->place.LocalScale().x; };
  game.Run(0.9);
  EXPECT_EQ(scale(), 2);
  game.Run(0.65);
  // The pulse begins at 1 and grows for 0.5 seconds; at 1.55 it has just turned back.
  EXPECT_NEAR(scale(), 2.5f, 0.1f);
  game.Run(0.8);
  EXPECT_EQ(scale(), 2);
  game.Run(1.9);
  // At 4.25 the second pulse, begun at 1 + 3 = 4, is growing.
  EXPECT_GT(scale(), 2.2f);
}

TEST_F(WidgetTest, PicturesAreDarkenedBetweenTheirOwnColourAndBlack) {
  auto darkener = Open<ObjectDarkener>(R"(
    <object name="dark" component="ObjectDarkener" darknessLevel="0.25" items="a"><image name="a"/><image name="b"/></object>)");
  auto a = World::Find("a")->Get<Image>(), b = World::Find("b")->Get<Image>();
  EXPECT_EQ(a->color, (Color{0.75f, 0.75f, 0.75f, 1}));
  EXPECT_EQ(b->color, Color::White());
  darkener->AddObjectsToDark({b});
  EXPECT_EQ(b->color, a->color);
  // Levels are held between 0 and 1: 1.5 gives black, and -0.2 below gives white.
  darkener->ChangeDarknessLevel(1.5f);
  EXPECT_EQ(a->color, Color::Black());
  darkener->ChangeDarknessLevel(-0.2f);
  EXPECT_EQ(b->color, Color::White());
}

TEST_F(WidgetTest, MaterialsTakeWhatTheirEffectsAreSetTo) {
  auto picture = Open(R"(<image name="picture" component="UI_HueSaturation_Effects" high="1">
                           <material _Opacity="1"/></image>)");
  auto shared = Resources::Load<Material>(UI_HueSaturation_Effects::UI_HUE_SATURATION_MATERIAL_PATH);
  auto own = picture->Get<Image>()->material;
  EXPECT_NE(own, shared);
  int version = own->Version();
  game.Run(0.1);
  EXPECT_EQ(own->Version(), version) << "nothing to write";
  picture->Get<UI_HueSaturation_Effects>()->SetLow(0.3f);
  picture->Get<UI_HueSaturation_Effects>()->ToggleBlendModeVividMulti(true);
  // The setters only store their values; the next frame writes them to the material.
  game.Frame();
  EXPECT_EQ(own->Number("_Contrast_Low"), 0.3f);
  EXPECT_EQ(own->Number("_BlendMode_VividMulti"), 1);
  EXPECT_EQ(shared->Number("_Contrast_Low"), 0);
}

}  // namespace
