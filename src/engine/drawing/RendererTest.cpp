/*
 * Draws small scenes in a window of 384 x 216 pixels and checks the colours that come out, along
 * with how much was painted, rendered and kept. The fixture opens the window and a canvas before
 * each test; a test adds boxes, calls Draw, which copies the finished frame into a shared picture,
 * and asks that copy for colours at places of the world. A change therefore shows only after the
 * next Draw. Clock, layer order, waiting and resting belong to the whole program, so tests that
 * change them put them back at their end.
 */
#include "engine/drawing/Renderer.h"

#include <unistd.h>

#include <filesystem>
#include <future>
#include <thread>

#include <gtest/gtest.h>
#include <zip.h>

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/content/Packages.h"
#include "engine/drawing/Jpeg.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/Newcomers.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Spotlight.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Sway.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Window.h"

namespace engine {
namespace {

const Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

// Draws on a screen of 384 x 216 pixels: each is as large as 5 units of the world.
class RendererTest : public testing::Test {
 protected:
  void SetUp() override {
    ASSERT_TRUE(Window::Open("test", {384, 216}, false));
    _canvas = Object::Make("canvas")->Add<Canvas>();
  }
  // The test's own variables are gone by now, sprites and textures among them, so after the world
  // is cleared nothing should hold a texture. The count thus finds leaks in each test of this
  // fixture, without a word about it in the test.
  void TearDown() override {
    World::Clear();
    Window::Close();
    EXPECT_EQ(Renderer::CountTextures(), 0);
  }

  // Without a parent the box goes straight under the canvas. Boxes added later lie over earlier
  // ones, so the order of the calls decides what a test sees. Position and size are in units of
  // the world: 400 units are 80 pixels.
  Ref<Image> AddBox(const char* name, Vec2 middle, Vec2 size, Color color, Ref<Object> parent = {}) {
    auto object = Object::Make(name, parent ? parent : Ref<Object>(_canvas->GetObject()));
    object->place.SetAnchoredPosition(middle);
    object->place.SetSize(size);
    auto image = object->Add<Image>();
    image->plain = true;
    image->color = color;
    return image;
  }

  // Static, so that lambdas without a capture can call it. It moves no clock: a test that needs
  // time to pass calls Clock::BeginFrame itself, and Animator::StepAll for the clips.
  static void Draw() {
    Renderer::BeginFrame();
    Renderer::Draw();
    _picture = Renderer::ReadPicture();
  }
  // At a place of the world.
  static std::string ColorAt(Vec2 world) {
    // The world counts upwards and the rows of the picture downwards, hence 216 - y. The place 0,
    // -200 lies 40 pixels below the middle: y is 108 - 40 = 68, which is row 148. A screen of
    // another height can't be probed this way.
    Vec2 pixel = WorldToScreen(world);
    Color color = _picture.At(static_cast<int>(pixel.x), static_cast<int>(216 - pixel.y));
    return fmt::format("{:02x}{:02x}{:02x}", std::lround(color.r * 255), std::lround(color.g * 255),
                       std::lround(color.b * 255));
  }

  static SpritePtr Paint(int width, int height, const std::function<Color(int x, int y)>& color) {
    Pixels pixels{width, height, {}};
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x) {
        Color c = color(x, y);
        // The cast cuts off instead of rounding, so 0.5 becomes 127. Only parts of 0 and 1 come
        // through exactly, and the tests keep to those.
        for (float part : {c.r, c.g, c.b, c.a}) pixels.rgba.push_back(static_cast<std::uint8_t>(part * 255));
      }
    return Sprite::Make(Texture::FromPixels(std::move(pixels)));
  }

  Ref<Canvas> _canvas;
  // It outlives the test that filled it, so a ColorAt before the first Draw would read the frame
  // of an earlier test.
  inline static Pixels _picture;
};

// A red picture that takes until the promise is kept.
struct SlowTexture : Texture {
  // A promise gives out its future once, so each slow texture needs a promise of its own. The
  // future is shared so that the const Render can wait on it as often as it is called; once the
  // promise is kept it returns at once.
  explicit SlowTexture(std::promise<void>& end) : mayEnd(end.get_future()) {}
  int Width() const override { return 80; }
  int Height() const override { return 80; }
  Sizes SharpSizes() const override { return Sizes::Any; }
  CardPixels Render(int width, int height) const override {
    mayEnd.wait();
    // Noted after the wait, so a rendering that still hangs isn't counted.
    widths.push_back(width);
    // Opaque red, with alpha in the highest byte.
    return {width, height, std::vector<std::uint32_t>(static_cast<size_t>(width * height), 0xffff0000)};
  }
  std::shared_future<void> mayEnd;
  mutable std::vector<int> widths;
};

// A held picture must hide both what has gone and what has newly come below the cover. The page
// reaches 200 units from the middle and the cover 100, so at 150, 0 only the held picture can give
// red.
TEST_F(RendererTest, WhatIsSeenStaysWhileSomethingComesOverIt) {
  Clock::Replace(std::make_shared<TestTime>());  // it stays for half a second, which a busy computer takes to draw
  auto page = AddBox("page", {}, {400, 400}, Red);
  Draw();
  Renderer::Hold();
  page->GetObject().DestroyNow();
  Draw();
  EXPECT_EQ(ColorAt({}), "ff0000");
  EXPECT_TRUE(Renderer::AwaitsCover());

  auto cover = AddBox("cover", {}, {200, 200}, Green);
  // Moved first, it lies under the cover among its siblings; at 150, 0 it would show blue if the
  // held picture didn't lie over it.
  AddBox("later", {150, 0}, {50, 50}, Blue)->GetObject().MoveFirst();
  Renderer::Hold(cover->GetObject());
  Draw();
  EXPECT_EQ(ColorAt({}), "00ff00");
  EXPECT_EQ(ColorAt({150, 0}), "ff0000");
  Renderer::Release();
  Draw();
  EXPECT_EQ(ColorAt({150, 0}), "0000ff");
  // The page was destroyed long ago, so once the picture is released nothing is left here but the
  // black ground.
  EXPECT_EQ(ColorAt({-150, 0}), "000000");
  Clock::Replace({});
}

// Goes through the ways to order things, each set against the one before. The first box reaches
// from -200 to 200 and the second from -100 to 300, so 0, 0 lies in both, -150 in the first alone
// and -250 in neither.
TEST_F(RendererTest, LaterSiblingsLayersAndOrdersLieOnTop) {
  Layers::SetOrder({"Back", "Popups", "Tutorial"});
  auto first = AddBox("first", {0, 0}, {400, 400}, Red);
  auto second = AddBox("second", {100, 0}, {400, 400}, Green);
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "00ff00");
  EXPECT_EQ(ColorAt({-150, 0}), "ff0000");
  EXPECT_EQ(ColorAt({-250, 0}), "000000");

  second->GetObject().MoveFirst();
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "ff0000");

  auto lifted = second->GetObject().Add<Canvas>();
  // A canvas with a layer of its own leaves the order of the siblings: the box is still the first
  // child, yet lies on top.
  lifted->ownLayer = true;
  lifted->layer = {"Tutorial", 300};
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "00ff00");

  // In the world: by layer and order, whatever the tree says.
  auto dot = Paint(4, 4, [](int, int) { return Blue; });
  auto sprite = Object::Make("sprite")->Add<SpriteRenderer>();
  sprite->sprite = dot;
  sprite->GetPlace().SetLocalScale(10000);
  sprite->GetObject().MoveFirst();
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "00ff00");
  EXPECT_EQ(ColorAt({-150, 0}), "ff0000");
  // Popups lies over the canvas without a layer and under Tutorial, so the sprite hides the first
  // box but not the lifted one.
  sprite->layer = {"Popups", 1};
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "00ff00");
  EXPECT_EQ(ColorAt({-150, 0}), "0000ff");
  // In the same layer the order decides, and 301 beats the 300 of the lifted canvas.
  sprite->layer = {"Tutorial", 301};
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "0000ff");

  // Inside a canvas an order without a layer moves it among its neighbours only.
  sprite->GetObject().SetParent(first->GetObject());
  sprite->layer = {"", 14};
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "00ff00");
  EXPECT_EQ(ColorAt({-150, 0}), "0000ff");
  Layers::SetOrder({});
}

TEST_F(RendererTest, TheScreenIsReadThoughItsWindowIsLarger) {
  AddBox("all", {0, 0}, {1920, 1080}, Blue);
  // The window keeps its 384 x 216 pixels while the screen shrinks to 320 x 180. The picture must
  // have the size of the screen, filled up to its corners; they are read straight from the
  // picture, as ColorAt counts on 216 rows.
  Screen::SetSize({320, 180});
  // The canvas has to be fitted to the new size, so that the box of 1920 x 1080 units fills the
  // screen again.
  Canvas::FitAll();
  Draw();
  EXPECT_EQ(_picture.rgba.size(), 320 * 180 * 4);
  for (int y : {0, 90, 179})
    for (int x : {0, 160, 319}) EXPECT_EQ(_picture.At(x, y).b, 1) << x << ", " << y;
}

TEST_F(RendererTest, TheContentNamesTheLayers) {
  Layers::ReadOrder();
  const char* backToFront[] = {"Gameplay", "GameFX", "GamePopups",   "Feature",
                               "UI",       "Lounge", "PopupsCanvas", "Tutorials"};
  // Comparing neighbours is enough: if each lies before the next, the whole row is in order. That
  // also rules out two of them sharing an index, as unknown names might.
  for (size_t i = 1; i < std::size(backToFront); ++i)
    EXPECT_LT(Layers::IndexOf(backToFront[i - 1]), Layers::IndexOf(backToFront[i])) << backToFront[i];
  EXPECT_EQ(Layers::IndexOf("Popup"), Layers::IndexOf("PopupsCanvas"));
}

// The window reaches 100 units from the middle and the inner box 300, so of the three places one
// lies inside the clip and two outside it but still on the box. Each call of the lambda draws a
// new frame.
TEST_F(RendererTest, AGraphicShowsInsideItsClipEverywhereOrOutside) {
  auto window = AddBox("window", {0, 0}, {200, 200}, Color::Clear());
  auto clip = window->GetObject().Add<Clip>();
  auto inner = AddBox("inner", {0, 0}, {600, 600}, Red, window->GetObject());
  auto seen = [&] {
    Draw();
    return ColorAt({0, 0}) + " " + ColorAt({200, 0}) + " " + ColorAt({0, -200});
  };
  EXPECT_EQ(seen(), "ff0000 000000 000000");
  inner->clipping = Clipping::None;
  EXPECT_EQ(seen(), "ff0000 ff0000 ff0000");
  inner->clipping = Clipping::Outside;
  EXPECT_EQ(seen(), "000000 ff0000 ff0000");
  // No longer below the window, the box would be cut by nothing; naming the clip as its own must
  // give the same picture as being its child.
  inner->GetObject().SetParent(_canvas->GetObject());
  inner->clipping = Clipping::Inside;
  inner->ownClip = clip;
  EXPECT_EQ(seen(), "ff0000 000000 000000");
}

TEST_F(RendererTest, ALineGoesThroughItsPointsAndLightAddsUp) {
  AddBox("ground", {0, 0}, {2000, 1000}, Blue);
  auto line = Object::Make("line")->Add<LineRenderer>();
  // The point given twice makes a piece without length, which has no direction. It must neither
  // break the line nor leave a gap.
  line->points = {{-400, 0}, {0, 0}, {0, 0}, {200, 200}};
  // 20 units to either side: the place 10 above the line is red, the one 40 above shows the
  // ground.
  line->thickness = 40;
  line->startColor = line->endColor = Red;
  line->layer.order = 1;
  Draw();
  EXPECT_EQ(ColorAt({-200, 10}), "ff0000");
  EXPECT_EQ(ColorAt({100, 100}), "ff0000");
  EXPECT_EQ(ColorAt({-200, 40}), "0000ff");
  // Red is now added to the blue below instead of covering it, which gives ff00ff.
  line->additive = true;
  Draw();
  EXPECT_EQ(ColorAt({100, 100}), "ff00ff");
}

TEST_F(RendererTest, ASpotlightLeavesAHoleForEyesAndFingers) {
  AddBox("ground", {0, 0}, {2000, 1000}, Green);
  auto button = AddBox("button", {400, 100}, {400, 100}, Red);
  auto shade = AddBox("shade", {0, 0}, {2000, 1000}, Color::Black());
  shade->material = std::make_shared<Material>();
  shade->material->Set("_Spotlight_Radius", 0.2f);
  // A quarter of 1920 units from the left edge is x = -480. The first place lies about 102 units
  // from there at middle height and shows the ground, the second about 251 and stays black.
  shade->material->Set("_Xpos", 0.25f);
  Draw();
  EXPECT_EQ(ColorAt({-500, 100}), "00ff00");
  EXPECT_EQ(ColorAt({-500, 250}), "000000");

  shade->SetEnabled(false);
  auto spotlight = shade->GetObject().Add<Spotlight>();
  spotlight->color = Color::Black();
  // The hole takes the shape of the button rather than a circle: 580, 100 is 180 units from the
  // button's middle and open, while 400, 250 is only 150 away and dark.
  spotlight->Follow(button->GetObject());
  Draw();
  EXPECT_EQ(ColorAt({580, 100}), "ff0000");
  EXPECT_EQ(ColorAt({400, 250}), "000000");
  EXPECT_EQ(ColorAt({-900, -450}), "000000");
  // In the hole the spotlight isn't hit, so a touch can reach the button; beside it the spotlight
  // takes the touch.
  EXPECT_FALSE(spotlight->IsHit({580, 100}));
  EXPECT_TRUE(spotlight->IsHit({400, 250}));
}

TEST_F(RendererTest, ClipsTintAndSwapPicturesAndLeaveNothingBehind) {
  auto time = std::make_shared<TestTime>();
  Clock::Replace(time);
  auto image = AddBox("image", {0, 0}, {400, 400}, Color::White());
  auto animator = image->GetObject().Add<Animator>();
  animator->set =
      ReadAnimatorSet("<animator><clip name='Change'><tint to='#f0f'/><picture/></clip></animator>", "a.xml");
  // The picture is the second motion of the clip, after the tint, so it has index 1. The XML names
  // no pictures for it; the test puts them in by hand.
  animator->set->clips[0].motions[1].sprites = {Paint(2, 2, [](int, int) { return Blue; }), Paint(2, 2, [](int, int) {
                                                  return Color{1, 1, 0};
                                                })};
  animator->Play("Change");
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "0000ff");
  // The time must pass before the clock reads it, and the clock must read it before the clips
  // step, or they would be a step behind.
  for (int i = 0; i < 5; ++i) {
    time->Pass(0.1);
    Clock::BeginFrame();
    Animator::StepAll();
  }
  Draw();
  // Tint and picture multiply: magenta times yellow is 1 * 1, 0 * 1, 1 * 0, which is red. This
  // fails if either motion didn't reach its end.
  EXPECT_EQ(ColorAt({0, 0}), "ff0000");
  // Takes back both the tint and the picture, which leaves the plain white box.
  animator->Reset();
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "ffffff");
  Clock::Replace({});
}

TEST_F(RendererTest, NoFrameWaitsForAPictureAndOneThatSpringsUpIsDrawnOnce) {
  std::promise<void> end;
  auto slow = std::make_shared<SlowTexture>(end);
  auto image = AddBox("image", {0, 0}, {400, 400}, Color::White());
  image->sprite = Sprite::Make(slow);
  Sway spring(image->GetObject());
  spring.Set({.stretch = {0.4f, 0.4f}});
  // From here a frame leaves out what isn't ready. With waiting on, the next Draw would never
  // return, as the promise is kept only after it.
  Renderer::SetWaitsForPictures(false);
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "000000");
  end.set_value();
  Renderer::SetWaitsForPictures(true);
  // At rest the image is 400 / 5 = 80 pixels wide. The spring has it between 32 and 88, but the
  // picture is made for the size at rest, so one rendering of 80 serves all these frames.
  for (float scale : {0.7f, 1.1f, 1.0f, 1.0f}) {
    spring.Set({.stretch = {scale, scale}});
    Draw();
  }
  EXPECT_EQ(ColorAt({0, 0}), "ff0000");
  EXPECT_EQ(slow->widths, std::vector{80});
}

TEST_F(RendererTest, ANewcomerShowsWithAllItsPicturesAndItsClipsBeginThen) {
  auto time = std::make_shared<TestTime>();
  Clock::Replace(time);
  std::promise<void> end;
  auto ground = AddBox("ground", {0, 0}, {400, 400}, Color::White());
  ground->sprite = Sprite::Make(std::make_shared<SlowTexture>(end));
  AddBox("label", {0, 0}, {100, 100}, Green, ground->GetObject());
  auto animator = ground->GetObject().Add<Animator>();
  animator->set =
      ReadAnimatorSet(R"(<animator><clip name="Come" seconds="0.3"><slide from="0 900"/></clip></animator>)", "");
  // Played before it is announced as a newcomer, so it is the newcomer's waiting that holds the
  // clip back. Had it run since this call, the first 0.4 seconds would use up its 0.3 and the box
  // would stand in place too early.
  animator->Play("Come");
  Renderer::SetWaitsForPictures(false);
  Newcomers::Add(ground->GetObject());
  auto colorsAfter = [&](double seconds) {
    // Two frames for each span: the first can let the newcomer in and start its clip, the second
    // moves it on.
    for (double frame : {seconds / 2, seconds / 2}) {
      time->Pass(frame);
      Clock::BeginFrame();
      Animator::StepAll();
      Draw();
    }
    return ColorAt({0, 0}) + " " + ColorAt({150, 0});
  };
  EXPECT_EQ(colorsAfter(0.4), "000000 000000") << "its label would hang in the air";
  end.set_value();
  // Must come after the promise is kept, or it would wait for ever.
  Renderer::AwaitPictures();
  EXPECT_EQ(colorsAfter(0.2), "000000 000000") << "it only begins to come";
  // The label reaches 50 units from the middle and the ground 200, so 150, 0 shows the ground
  // alone: both have arrived together.
  EXPECT_EQ(colorsAfter(0.4), "00ff00 ff0000");
  Renderer::SetWaitsForPictures(true);
  Clock::Replace({});
}

TEST_F(RendererTest, WhatRollsInHasItsPicturesWhenTheyWereMadeReady) {
  std::promise<void> end;
  end.set_value();
  // Half the screen is 960 units wide, so at 5000 the tile is far out of view and wouldn't have
  // its picture made by drawing alone.
  auto tile = AddBox("tile", {5000, 0}, {400, 400}, Color::White());
  auto picture = std::make_shared<SlowTexture>(end);
  tile->sprite = Sprite::Make(picture);
  Renderer::MakeReady(_canvas->GetObject());
  Draw();
  // This Draw still waits, so the picture is finished by now, though the tile isn't seen.
  EXPECT_EQ(picture->widths.size(), 1u);
  // Without waiting, a picture that wasn't ready would leave the very first frame black.
  Renderer::SetWaitsForPictures(false);
  tile->GetPlace().SetAnchoredPosition({0, 0});
  Draw();
  Renderer::SetWaitsForPictures(true);
  EXPECT_EQ(ColorAt({0, 0}), "ff0000");
}

TEST_F(RendererTest, WhatAClipWillShowCanBeMadeReady) {
  std::promise<void> end;
  end.set_value();
  auto animator = AddBox("face", {0, 0}, {400, 400}, Color::White())->GetObject().Add<Animator>();
  animator->set = ReadAnimatorSet("<animator><clip name='Laugh'><picture/></clip></animator>", "a.xml");
  animator->set->clips[0].motions[0].sprites = {Sprite::Make(std::make_shared<SlowTexture>(end))};
  // The image itself has no picture yet; the one to prepare is found only through the clips of the
  // animator.
  Renderer::MakeReady(animator->GetObject());
  Draw();
  Renderer::SetWaitsForPictures(false);
  // No StepAll comes between this and the drawing, so the clip has to show its first picture at
  // once.
  animator->Play("Laugh");
  Draw();
  Renderer::SetWaitsForPictures(true);
  EXPECT_EQ(ColorAt({0, 0}), "ff0000");
}

TEST_F(RendererTest, LargePicturesArriveInTurnAndComeBackAfterLeavingTheCard) {
  auto add = [&](float x, const char* color) {
    // 3200 units are 640 pixels each way. The left picture ends at x = 0 where the right one
    // begins, so each of the two places belongs to one of them.
    auto image = AddBox("picture", {x, 0}, {3200, 3200}, Color::White());
    image->plain = false;
    image->SetSprite(Sprite::Make(Texture::FromBytes(fmt::format(
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"><path d="M0 0H8V8H0" fill="{}"/></svg>)",
        color))));
    return image;
  };
  auto left = add(-1600, "red"), right = add(1600, "blue");
  // The frame is drawn first and the pictures awaited afterwards, so what gets ready shows in the
  // next call at the earliest.
  auto colors = [] {
    Draw();
    Renderer::AwaitPictures();
    return ColorAt({-500, 0}) + " " + ColorAt({500, 0});
  };
  Renderer::SetWaitsForPictures(false);
  // Each takes two frames, and a busy frame brings nothing.
  auto colorsSoon = [&] {
    for (int frame = 0; frame < 24; ++frame) colors();
    return colors();
  };
  EXPECT_NE(colors(), "ff0000 0000ff");
  EXPECT_EQ(colorsSoon(), "ff0000 0000ff");

  left->GetObject().SetActive(false);
  // Out of sight for so many frames, the picture gives up its place on the card and must be
  // brought there again.
  for (int frame = 0; frame < 60; ++frame) Draw();
  left->GetObject().SetActive(true);
  EXPECT_EQ(colorsSoon(), "ff0000 0000ff");
  // Its middle is now at 1500 and its lower edge at -100, so both places lie within its lowest 100
  // units, which are 20 of its 640 pixels. Moved to x = 0, it covers both of them.
  left->GetPlace().SetAnchoredPosition({0, 1500});  // its last rows came in the second frame
  right->GetObject().SetActive(false);
  EXPECT_EQ(colors(), "ff0000 ff0000");
  Renderer::SetWaitsForPictures(true);
}

TEST_F(RendererTest, ACardThatLosesItsTexturesGetsThemAgain) {
  AddBox("box", {}, {400, 400}, Red);
  Draw();
  Renderer::ForgetTextures();
  EXPECT_EQ(Renderer::CountBatches(), 0) << "they would be painted from what has gone";
  // Held right after the loss there is no last frame to keep. This must pass without harm and
  // leave nothing behind that would cover the next picture.
  Renderer::Hold();
  Renderer::Release();
  Draw();
  EXPECT_EQ(ColorAt({}), "ff0000");
}

// The orders inside a group count only among its members. Red has 10 and would beat the green 5 by
// itself, but the group goes in with its 1 as a whole and lies below; with 6 it lies above, and
// red is then the topmost of its members.
TEST_F(RendererTest, ASortingGroupIsDrawnAsOne) {
  auto dot = Paint(4, 4, [](int, int) { return Color::White(); });
  auto add = [&](Ref<Object> parent, Color color, int order) {
    auto sprite = Object::Make("sprite", parent)->Add<SpriteRenderer>();
    sprite->sprite = dot;
    sprite->color = color;
    sprite->layer.order = order;
    sprite->GetPlace().SetLocalScale(5000);
  };
  auto group = Object::Make("group");
  group->Add<SortingGroup>()->layer.order = 1;
  add(group, Red, 10);
  add(group, Blue, 0);
  add({}, Green, 5);
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "00ff00");
  group->Get<SortingGroup>()->layer.order = 6;
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "ff0000");
}

TEST_F(RendererTest, ClipsAndFadesReachDown) {
  auto window = Object::Make("window", _canvas->GetObject());
  window->place.SetSize({200, 200});
  window->Add<Clip>();
  window->Add<FadeGroup>()->SetAlpha(0.5f);
  auto inner = AddBox("inner", {100, 0}, {200, 400}, Color::White(), window);
  // Fades multiply on the way down: 0.5 * 0.5 = 0.25, and a quarter of 255 is 64, or 40 in
  // hexadecimal.
  inner->GetObject().Add<FadeGroup>()->SetAlpha(0.5f);
  Draw();
  EXPECT_EQ(ColorAt({50, 0}), "404040");
  EXPECT_EQ(ColorAt({50, 95}), "404040");
  // The inner box reaches from 0 to 200 across and 200 up and down, the window 100 each way. This
  // place and 110, 0 lie on the box but outside the window, and -10, 0 lies in the window but
  // beside the box.
  EXPECT_EQ(ColorAt({50, 110}), "000000");
  EXPECT_EQ(ColorAt({110, 0}), "000000");
  EXPECT_EQ(ColorAt({-10, 0}), "000000");

  // Leaves only its own fade of 0.5, so 80 is expected from here. The clip of the parent still
  // holds.
  inner->Get<FadeGroup>()->ignoresParents = true;
  // The upright box around the turned square reaches 100 * 1.414 = 141 units. A height of 135 is
  // thus still seen and 150 is not, though the inner box, turned along with it, covers both
  // places.
  window->place.SetLocalRotation(45);  // a turned window cuts at the upright box around it
  Draw();
  EXPECT_EQ(ColorAt({50, 50}), "808080");
  EXPECT_EQ(ColorAt({100, 130}), "808080");
  EXPECT_EQ(ColorAt({130, 135}), "808080");
  EXPECT_EQ(ColorAt({130, 150}), "000000");
}

TEST_F(RendererTest, WhatGoesAtOnceFadesWhereItWas) {
  auto time = std::make_shared<TestTime>();
  Clock::Replace(time);
  AddBox("ground", {0, 0}, {1920, 1080}, Blue);
  auto page = AddBox("page", {0, 0}, {800, 800}, Red), notice = AddBox("notice", {0, 0}, {400, 400}, Green);
  AddBox("next", {0, 300}, {100, 100}, Green);
  for (auto& gone : {notice, page}) {  // the page lies below the notice, and goes after it
    // Has to come before the object is destroyed, as it keeps the look of what is still there.
    Renderer::LetFade(gone->GetObject());
    gone->GetObject().DestroyNow();
  }
  auto colorsAfter = [&](double seconds) {
    time->Pass(seconds);
    Clock::BeginFrame();
    Draw();
    return ColorAt({0, 0}) + " " + ColorAt({300, 0}) + " " + ColorAt({0, 300});
  };
  // Half of each is left after 0.1 seconds. The page over blue gives 80007f, and the notice over
  // that 40803f. The box named next lay above the page and stays untouched.
  EXPECT_EQ(colorsAfter(0.1), "40803f 80007f 00ff00");
  EXPECT_EQ(colorsAfter(0.1), "0000ff 0000ff 00ff00");
  Clock::Replace({});
}

TEST_F(RendererTest, WhileItRestsItKeepsNothingForItsNextPicture) {
  auto notice = AddBox("notice", {}, {400, 400}, Color::White());
  notice->sprite = Paint(8, 8, [](int, int) { return Red; });
  Renderer::SetResting(true);
  // Either of these two calls would otherwise keep the picture for a frame to come. The image
  // holds the only other reference to it, so the count drops to 0 once the object is removed.
  Renderer::MakeReady(notice->GetObject());
  Renderer::LetFade(notice->GetObject());
  notice->GetObject().DestroyNow();
  World::RemoveDestroyed();
  EXPECT_EQ(Renderer::CountTextures(), 0);
  Renderer::SetResting(false);
}

// Borders of 4 pixels: red corners, green edges, a blue middle.
TEST_F(RendererTest, NineSlicesKeepTheirCorners) {
  auto sprite = Paint(12, 12, [](int x, int y) {
    bool edgeX = x < 4 || x >= 8, edgeY = y < 4 || y >= 8;
    return edgeX && edgeY ? Red : edgeX || edgeY ? Green : Blue;
  });
  sprite->borders = {4, 4, 4, 4};
  auto image = AddBox("panel", {0, 0}, {80, 40}, Color::White());
  // The panel is laid out at 80 x 40 and then enlarged ten times, so borders of 4 become corners
  // of 40.
  image->GetPlace().SetLocalScale(10);
  image->sprite = sprite;
  Draw();
  // The panel reaches from -400, -200 to 400, 200; its corners are 40 wide.
  for (float x : {-380.0f, 380.0f})
    for (float y : {-180.0f, 180.0f}) EXPECT_EQ(ColorAt({x, y}), "ff0000");
  EXPECT_EQ(ColorAt({-250, 180}), "00ff00");
  EXPECT_EQ(ColorAt({380, 50}), "00ff00");
  EXPECT_EQ(ColorAt({-250, -50}), "0000ff");

  image->fillKind = FillKind::Horizontal;
  // A quarter of 800 is 200, from -400 to -200. The panel is laid out anew in that width instead
  // of being cut off: corners end at -360 and begin again at -240, with the blue middle between
  // them.
  image->SetFill(0.25f);
  Draw();
  for (float x : {-380.0f, -220.0f}) EXPECT_EQ(ColorAt({x, 180}), "ff0000") << "it has both ends";
  EXPECT_EQ(ColorAt({-300, 0}), "0000ff");
  EXPECT_EQ(ColorAt({-190, 0}), "000000");

  // 0.05 * 800 = 40, while both ends need 80. They have to share the 40, so colour ends at -360.
  image->SetFill(0.05f);  // less than the width of both ends
  Draw();
  EXPECT_EQ(ColorAt({-380, 180}), "ff0000");
  EXPECT_EQ(ColorAt({-350, 180}), "000000");
}

TEST_F(RendererTest, WhereTheProcessorDrawsNoGapsCrossAPanel) {
  // SDL takes the name of its renderer from this variable when the window opens. It is removed
  // right after, so that later tests open theirs as usual.
  setenv("SDL_RENDER_DRIVER", "software", 1);
  ASSERT_TRUE(Window::Open("test", {384, 216}, false));
  unsetenv("SDL_RENDER_DRIVER");
  auto sprite = Paint(12, 12, [](int, int) { return Red; });
  sprite->borders = {4, 4, 4, 4};
  // 803 and 403 units are no whole number of pixels, so the seams between the slices fall inside
  // pixels, where a gap would show.
  auto image = AddBox("panel", {}, {803, 403}, Color::White());
  image->sprite = sprite;
  // Shifts the panel by parts of a pixel, which is 5 units, so that the seams meet the pixels in
  // different ways.
  for (float x = 0; x < 5; x += 0.7f) {
    image->GetPlace().SetAnchoredPosition({x, x});
    Draw();
    std::set<std::string> colors;
    // A row and a column through the whole panel, near enough together to meet each pixel. A
    // single other colour makes the set larger than one.
    for (float step = -370; step < 370; step += 5) colors.insert({ColorAt({step, 7}), ColorAt({7, step / 2})});
    EXPECT_EQ(colors, std::set<std::string>{"ff0000"}) << x;
  }
}

TEST_F(RendererTest, APanelIsMadeForItsCornersAndAZoomedPictureHasALimit) {
  struct Panel : Texture {
    int Width() const override { return 100; }
    int Height() const override { return 100; }
    Sizes SharpSizes() const override { return Sizes::Any; }
    CardPixels Render(int width, int height) const override {
      made = {width, height};
      // Left empty, as only the size that was asked for matters.
      return {width, height, std::vector<std::uint32_t>(width * height)};
    }
    mutable std::pair<int, int> made;
  };
  auto panel = std::make_shared<Panel>();
  auto image = AddBox("panel", {0, 0}, {1500, 500}, Color::White());
  image->sprite = Sprite::Make(panel, "panel");
  // Across, the borders keep their own size, so 100 units need just 20 pixels, and twice that are
  // made. Up and down there are no borders, so the height follows the box: 500 / 5 = 100.
  image->sprite->borders = {.left = 45, .right = 45};
  Draw();
  EXPECT_EQ(panel->made, std::pair(40, 100));  // twice its own width, and as high as it is shown

  image->sprite->borders = {};
  // Ten screens wide and high, or 3840 x 2160 pixels. Rendering stops at twice the screen, however
  // far one zooms in.
  image->GetPlace().SetSize({19'200, 10'800});
  Draw();
  EXPECT_EQ(panel->made, std::pair(2 * 384, 2 * 216));
}

TEST_F(RendererTest, FillsAndMaterialsCutAndColour) {
  auto image = AddBox("wheel", {0, 0}, {400, 400}, Color::White());
  image->fillKind = FillKind::Radial;
  const char* quarters[][4] = {// right top, right bottom, left bottom, left top
                               {"ffffff", "000000", "000000", "000000"},
                               {"ffffff", "ffffff", "000000", "000000"},
                               {"ffffff", "ffffff", "ffffff", "000000"},
                               {"ffffff", "ffffff", "ffffff", "ffffff"}};
  // The fill starts at the top and goes clockwise, a quarter more each time. The last round leaves
  // it full, which the materials below rely on.
  for (int i = 0; i < 4; ++i) {
    image->SetFill(static_cast<float>(i + 1) / 4);
    Draw();
    EXPECT_EQ(ColorAt({100, 50}), quarters[i][0]) << i;
    EXPECT_EQ(ColorAt({100, -50}), quarters[i][1]) << i;
    EXPECT_EQ(ColorAt({-100, -50}), quarters[i][2]) << i;
    EXPECT_EQ(ColorAt({-100, 50}), quarters[i][3]) << i;
  }
  image->material = std::make_shared<Material>();
  // The level cuts away the upper half, while opacity and tint turn the lower one into half red
  // over black. A property that isn't known must change nothing.
  image->material->Set("_GaugeLevel", 0.5f);
  image->material->Set("_Opacity", 0.5f);
  image->material->Set("_Tint", Red);
  image->material->Set("_Unknown", 7);
  Draw();
  EXPECT_EQ(ColorAt({0, -50}), "800000");
  EXPECT_EQ(ColorAt({0, 50}), "000000");

  // A new material drops the level, opacity and tint, so only the grey is tested.
  image->material = std::make_shared<Material>();
  image->material->Set("_Gray", 1);
  image->sprite = Paint(4, 4, [](int, int) { return Green; });
  Draw();
  // Hexadecimal 95 is 149 of 255: green counts for about 0.58 of the brightness, where a plain
  // average would give 55.
  EXPECT_EQ(ColorAt({0, 0}), "959595");
}

// White letters on nothing, enlarged: no dark rim on white, no white rim on dark.
TEST_F(RendererTest, TransparentEdgesHaveNoFringes) {
  AddBox("paper", {0, 0}, {1920, 1080}, Color::White());
  auto image = AddBox("spot", {0, 0}, {800, 800}, Color::White());
  // Enlarged from 4 to 160 pixels, the step from white to clear is spread over many of them. On
  // white paper, any colour that leaks from the clear half shows as something other than ffffff.
  image->sprite = Paint(4, 4, [](int x, int) { return x < 2 ? Color::White() : Color::Clear(); });
  Draw();
  for (float x = -390; x < 400; x += 20) EXPECT_EQ(ColorAt({x, 0}), "ffffff") << x;
}

TEST_F(RendererTest, WhatNobodySeesIsNotPainted) {
  AddBox("ground", {0, 0}, {1920, 1080}, Color::White())->sprite = Paint(4, 4, [](int, int) { return Blue; });
  auto painted = [] {
    Draw();
    return Renderer::CountScreensPainted();
  };
  AddBox("glass", {0, 0}, {1920, 1080}, Green.WithAlpha(0.5f));
  // The glass lets the ground through, so both are painted in full.
  EXPECT_NEAR(painted(), 2, 0.01f);

  // What lies below a shade costs a quarter, and the shade nothing but to show that.
  auto shade = AddBox("shade", {0, 0}, {4000, 4000}, Red.WithAlpha(0.75f));
  shade->GetPlace().SetLocalRotation(10);
  // The ground and the glass are drawn at half width and height, a quarter of the cost each, and
  // the shade adds one full screen. The shade is turned but large enough to cover every corner.
  // The colour below it is 0, 80, 80, of which a quarter, 20, comes through.
  EXPECT_NEAR(painted(), 1 + 2 / 4.0f, 0.01f);
  EXPECT_EQ(ColorAt({0, 0}), "bf2020");

  // A frame of half the screen's width and height, a quarter of which shows what lies behind.
  auto frame = AddBox("frame", {0, 0}, {960, 540}, Color::White());
  frame->sprite = Sprite::Make(
      Texture::FromBytes("<svg width='64' height='64'><path d='M0 0H64V64H0ZM16 16V48H48V16Z' fill='white'/></svg>"));
  EXPECT_NEAR(painted(), 1.5f + 3 / 32.0f, 0.05f);
  EXPECT_EQ(ColorAt({0, 0}), "bf2020");
  EXPECT_EQ(ColorAt({400, 200}), "ffffff");
  frame->GetPlace().SetLocalRotation(30);  // what is turned hides nothing
  // The turned frame costs its whole quarter of the screen on top of the 1.5 from before.
  EXPECT_NEAR(painted(), 1.75f, 0.01f);
  frame->GetObject().SetActive(false);

  // In a group that fades, what fills the screen hides the rest of the group, and a smaller one what lies wholly
  // behind.
  auto group = Object::Make("group", _canvas->GetObject());
  group->place.SetSize({1920, 1080});
  group->Add<FadeGroup>()->SetAlpha(0.5f);
  AddBox("below", {480, 0}, {960, 1080}, Red, group);
  auto above = AddBox("above", {0, 0}, {1920, 1080}, Green, group);
  // Ground, glass and shade now lie under the group, at a quarter each, and the green box costs
  // one. The red one is hidden and costs nothing, nor does the fading group let it show through:
  // 5f9010 is half green over bf2020.
  EXPECT_NEAR(painted(), 1 + 3 / 4.0f, 0.01f);
  EXPECT_EQ(ColorAt({480, 0}), "5f9010");
  // Now it covers exactly the red box and only the right half of the screen. The first three cost
  // 1.5 as before, and the group just the half screen of the green box.
  above->GetPlace().SetLocalX(480);
  above->GetPlace().SetSize({960, 1080});
  EXPECT_NEAR(painted(), 1.5f + 0.5f, 0.01f);
  EXPECT_EQ(ColorAt({480, 0}), "5f9010");
}

TEST_F(RendererTest, SoftPicturesAndWhatIsTooMuchHaveLessDetail) {
  auto painted = [] {
    Draw();
    return Renderer::CountScreensPainted();
  };
  AddBox("ground", {0, 0}, {1920, 1080}, Blue);
  AddBox("shade", {0, 0}, {1920, 1080}, Color::Black().WithAlpha(0.75f));
  auto rays = AddBox("rays", {0, 0}, {1920, 1080}, Color::White().WithAlpha(0.5f));
  rays->sprite = Sprite::Make(
      Texture::FromBytes("<svg class='soft' width='64' height='36'><path d='M0 0H64V36H0Z' fill='red'/></svg>"));
  // The soft rays need little detail, so they and the two boxes below them cost a quarter each,
  // and one screen goes to showing the result.
  EXPECT_NEAR(painted(), 1 + 3 / 4.0f, 0.01f);
  EXPECT_EQ(ColorAt({0, 0}), "800020");

  std::vector<Ref<Image>> glasses;
  for (int i = 0; i < 8; ++i)
    glasses.push_back(AddBox("glass", {i % 2 * 5.0f, 0}, {1900, 1080}, Green.WithAlpha(0.2f)));
  // In full detail the eight glasses would add about 8 screens. Detail is given up to stay below
  // this limit, yet the colour, checked further down, must still be that of all the layers.
  EXPECT_LT(painted(), 4.3f);
  std::string color = ColorAt({0, 0});
  for (auto& glass : glasses) glass->GetObject().SetActive(false);
  rays->GetObject().SetActive(false);
  // With the rays and glasses gone, the shade has full detail again, and only the ground below it
  // is drawn coarsely.
  EXPECT_NEAR(painted(), 1 + 1 / 4.0f, 0.01f);
  EXPECT_EQ(color, "16d506");
}

TEST_F(RendererTest, ACoverIsScratchedOff) {
  AddBox("prize", {0, 0}, {400, 400}, Green);
  auto cover = AddBox("cover", {0, 0}, {400, 400}, Color::White());
  cover->sprite = Paint(200, 200, [](int, int) { return Red; });
  auto mask = cover->GetObject().Add<ScratchMask>();
  EXPECT_EQ(mask->ClearedShare(), 0);
  mask->Stamp({0, 0}, 100);
  // A circle of radius 100 in a square of 400: Pi * 100 * 100 / (400 * 400) = Pi / 16, about
  // 0.196. The tolerance allows for the mask being made of pixels.
  EXPECT_NEAR(mask->ClearedShare(), Pi / 16, 0.005f);
  mask->Stamp({0, 0}, 100);  // what is gone is gone
  EXPECT_NEAR(mask->ClearedShare(), Pi / 16, 0.005f);
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "00ff00");
  EXPECT_EQ(ColorAt({80, 0}), "00ff00");
  EXPECT_EQ(ColorAt({120, 0}), "ff0000");
  mask->Stroke({-200, -150}, {200, -150}, 30);
  Draw();
  EXPECT_EQ(ColorAt({-180, -150}), "00ff00");
  EXPECT_EQ(ColorAt({100, -150}), "00ff00");
  EXPECT_EQ(ColorAt({100, -100}), "ff0000");
  // The corners are 200 units from the stroke and its radius is 300, so nothing is left. The share
  // must then be exactly 1.
  mask->Stroke({-200, 0}, {200, 0}, 300);
  EXPECT_EQ(mask->ClearedShare(), 1);
  mask->Reset();
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "ff0000");
}

TEST_F(RendererTest, PicturesAreReadSharedAndFreed) {
  const char* svg = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20">
                         <rect width="20" height="20" fill="#f00"/><rect x="20" width="20" height="20" fill="#00f"/></svg>)";
  auto texture = Texture::FromBytes(svg, "flag");
  ASSERT_TRUE(texture);
  EXPECT_EQ(texture->Width(), 40);
  EXPECT_EQ(texture->Height(), 20);
  auto image = AddBox("flag", {0, 0}, {}, Color::White());
  // Moved in, so that the test keeps no reference: the texture has to be freed when the images let
  // go of it further down.
  image->sprite = Sprite::Make(std::move(texture));
  image->SetNativeSize();
  image->GetPlace().SetLocalScale(20);
  auto half = AddBox("half", {0, 400}, {800, 100}, Color::White());
  // The right half of the same picture, so even its left end is blue. It shares the texture, which
  // is why two images count as one.
  half->sprite = image->sprite->Part({{0.5f, 0}, {1, 1}});
  Draw();
  EXPECT_EQ(ColorAt({-5, 0}), "ff0000");  // as sharp as the screen
  EXPECT_EQ(ColorAt({5, 0}), "0000ff");
  EXPECT_EQ(ColorAt({-390, 400}), "0000ff");
  EXPECT_EQ(Renderer::CountTextures(), 1);
  image->sprite = nullptr;
  half->GetObject().DestroyNow();
  // Frees without a frame being drawn; the Draw after it must cope with the texture being gone.
  World::RemoveDestroyed();
  EXPECT_EQ(Renderer::CountTextures(), 0);
  Draw();

  auto photo = Texture::FromBytes(ToJpeg(Paint(64, 32, [](int, int) { return Color::White(); })->texture->Read()));
  ASSERT_TRUE(photo);
  EXPECT_EQ(Vec2(photo->Width(), photo->Height()), Vec2(64, 32));
  AddBox("photo", {0, 0}, {800, 400}, Color::White())->sprite = Sprite::Make(std::move(photo));
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "ffffff");

  // Whatever can't be read gives no texture at all, also when the first bytes look right and the
  // rest is rubbish.
  for (const char* broken : {"", "no picture", "<svg", "<html></html>", "<svg width='0' height='5'/>",
                             "\x89PNG\r\n\x1a\n broken", "\xff\xd8\xff broken"})
    EXPECT_FALSE(Texture::FromBytes(broken)) << broken;
}

TEST_F(RendererTest, AStrangersPictureCostsLittle) {
  using namespace std::string_literals;
  std::string photo = ToJpeg(Paint(64, 32, [](int, int) { return Color::White(); })->texture->Read());
  // An Exif block, put behind the two bytes a JPEG starts with. The pieces are std::string
  // literals because they hold zero bytes, at which plain ones would end.
  photo.insert(
      2, "\xff\xe1\0\x22"s + "Exif\0\0"s + "MM\0*\0\0\0\x8\0\x1"s + "\x1\x12\0\x3\0\0\0\x1\0\x6\0\0"s + "\0\0\0\0"s);
  auto turned = Texture::FromBytes(photo);
  ASSERT_TRUE(turned);
  EXPECT_EQ(Vec2(turned->Width(), turned->Height()), Vec2(32, 64)) << "the phone was held upright";
  // Rendering has to turn the pixels too, not only report the sides swapped.
  auto drawn = turned->Render(32, 64);
  EXPECT_EQ(Vec2(drawn.width, drawn.height), Vec2(32, 64));

  auto large = Texture::FromBytes("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\x1f\x40\0\0\x0f\xa0"s);  // 8000 x 4000
  ASSERT_TRUE(large) << "its beginning tells all that is needed for now";
  // Scaled down evenly until the longer side is 4096: 8000 * 0.512 = 4096 and 4000 * 0.512 = 2048.
  // No pixels follow the header, so the size must come from it alone.
  EXPECT_EQ(Vec2(large->Width(), large->Height()), Vec2(4096, 2048));

  // What names another shape twice can double the work at each level: thirty such levels would
  // draw the last one a billion times. Those are refused, also with a prefix as in svg:use, while
  // an ordinary blur is let through.
  for (auto& [shapes, isDrawn] : std::initializer_list<std::pair<std::string, bool>>{
           {"<filter id='a'><feGaussianBlur stdDeviation='2'/></filter>", true},
           {"<filter id='a'><feTurbulence numOctaves='2000000000'/></filter>", false},
           {"<mask id='a'><path mask='url(#b)'/><path mask='url(#b)'/></mask>", false},
           {"<pattern id='a'><path fill='url(#b)'/><path fill='url(#b)'/></pattern>", false},
           {"<g id='a' opacity='.5'><svg:use href='#b'/><svg:use href='#b'/></g>", false},
           {"<x:include href='data:text/xml;base64,'/>", false}})
    EXPECT_EQ(bool(Texture::FromBytes("<svg width='9' height='9'>" + shapes + "</svg>")), isDrawn) << shapes;

  // An entity can hide a tag, as '&#60;' stands for '<', and another encoding can do the same.
  // Spaces around the equals sign must make no difference.
  for (auto& [head, isRead] : std::initializer_list<std::pair<std::string, bool>>{
           {"<?xml version='1.0' encoding='UTF-8'?><!DOCTYPE svg PUBLIC '-//W3C//DTD SVG 1.1//EN' ''>", true},
           {"<?xml version='1.0' encoding='UTF-7'?>", false},
           {"<?xml version='1.0' encoding = 'UTF-7'?>", false},
           {"<!DOCTYPE svg [<!ENTITY a '&#60;mask>'>]>", false},
           {"<!--\0-->"s, false}})
    EXPECT_EQ(bool(Texture::FromBytes(head + "<svg width='9' height='9'/>")), isRead) << head;
}

// In the list of what the package holds, all is well.
std::string PackWithWrongByte(const std::string& file, std::string picture) {
  zip* package = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  auto place =
      zip_file_add(package, "pictures/probe.svg", zip_source_buffer(package, picture.data(), picture.size(), 0), 0);
  // Stored without compression, so that the text of the picture can be found in the file.
  zip_set_file_compression(package, place, ZIP_CM_STORE, 0);
  // The source only points at the picture's bytes, and they are read here, so the string has to
  // live until now.
  zip_close(package);
  std::string bytes = Files::Read(file);
  // Turns the '>' before the closing tag into '?'. The length stays, so the package opens as
  // usual, but the content no longer matches its checksum.
  bytes[bytes.find("</svg>") - 1] ^= 1;
  Files::WriteSafely(file, bytes);
  return file;
}

TEST_F(RendererTest, WhatTheDiskHasDamagedIsToldOfByTheGamesThreadThoughOthersDraw) {
  // The process number keeps test runs at the same time out of each other's folders.
  std::string before = Files::DataFolder(), folder = fmt::format("{}damaged_{}/", testing::TempDir(), getpid());
  Files::SetDataFolder(folder);
  std::filesystem::create_directories(folder);
  // The 400 spaces push the wrong byte far from the beginning, so that loading, which reads only
  // that, doesn't meet it yet.
  std::string file = PackWithWrongByte(
      folder + "package", "<svg width='64' height='64'>" + std::string(400, ' ') + "<path d='M0 0H64V64Z'/></svg>");
  auto package = Packages::Open(file);
  ASSERT_TRUE(package);
  std::vector<std::thread::id> tellers;
  // Notes which thread reports each error. It refers to a local list and so has to be removed
  // before the test ends.
  int hook = Console::AddHook([&](auto&, auto&, LogLevel level) {
    if (level == LogLevel::Error) tellers.push_back(std::this_thread::get_id());
  });
  auto image = AddBox("probe", {0, 0}, {400, 400}, Color::White());
  image->sprite = package->Load<Sprite>("probe");
  ASSERT_TRUE(image->sprite);
  EXPECT_FALSE(package->IsDamaged()) << "only its beginning was read";
  Draw();
  EXPECT_TRUE(package->IsDamaged());
  // The damage is known but not yet told: whoever finds it only marks the package, and the report
  // waits for Step.
  EXPECT_TRUE(tellers.empty());
  Packages::Step();
  EXPECT_EQ(tellers, std::vector{std::this_thread::get_id()});
  EXPECT_FALSE(Files::Exists(file)) << "so that it is fetched anew";
  Files::WriteSafely(file, "the fresh one");
  // Reads the damaged package once more, though a new file lies in its place. The Step after it
  // must not delete that one.
  image->sprite->texture->Render(8, 8);
  Packages::Step();
  EXPECT_TRUE(Files::Exists(file)) << "who still reads the old one takes it for damaged";
  Console::RemoveHook(hook);
  package->Unload();
  Files::SetDataFolder(before);
  std::filesystem::remove_all(folder);
}

// Sharp at any size, like an SVG, and tells how often it was drawn.
class CountingTexture : public Texture {
 public:
  int Width() const override { return 100; }
  int Height() const override { return 100; }
  Sizes SharpSizes() const override { return Sizes::Any; }
  CardPixels Render(int width, int height) const override {
    ++times;
    lastWidth = width;
    return {width, height, std::vector<std::uint32_t>(static_cast<size_t>(width) * height, 0xffffffff)};
  }
  mutable int times = 0, lastWidth = 0;
};

// While a picture grows it is stretched for a while before being rendered again, so 60 sizes cost
// 5 renderings at most. The image ends at 1000 / 5 = 200 pixels.
TEST_F(RendererTest, APictureIsDrawnAnewOnlyWhenItWouldLookCoarse) {
  auto texture = std::make_shared<CountingTexture>();
  auto image = AddBox("image", {0, 0}, {1000, 1000}, Color::White());
  image->sprite = Sprite::Make(texture);
  for (int i = 1; i <= 60; ++i) {
    image->GetPlace().SetLocalScale(static_cast<float>(i) / 60);
    Draw();
  }
  // One more frame at the same size shows that it has come to rest, and only then must the picture
  // fit exactly.
  Draw();
  EXPECT_LE(texture->times, 5);
  EXPECT_EQ(texture->lastWidth, 200);  // at rest it has a pixel for each of the screen
  int times = texture->times;
  for (int i = 0; i < 60; ++i) {
    // A picture that trembles between 180 and 200 pixels is served by the one it has: slightly too
    // large is good enough.
    image->GetPlace().SetLocalScale(i % 2 ? 1 : 0.9f);
    Draw();
  }
  EXPECT_EQ(texture->times, times);
  image->sprite = nullptr;
}

TEST_F(RendererTest, TellsWhatCameIntoView) {
  auto dot = Paint(100, 100, [](int, int) { return Color::White(); });
  auto sprite = Object::Make("sprite")->Add<SpriteRenderer>();
  sprite->sprite = dot;
  sprite->GetPlace().SetLocalScale(100);
  sprite->GetPlace().SetLocalX(5000);
  int times = 0;
  // The handler changes the colour in the middle of the frame, so it must be called before that
  // frame is painted. The third Draw then checks that staying in view doesn't call it again.
  sprite->OnBecameVisible.Add([&] {
    ++times;
    sprite->color = Blue;
  });
  Draw();
  EXPECT_EQ(times, 0);
  sprite->GetPlace().SetLocalX(0);
  Draw();
  EXPECT_EQ(ColorAt({0, 0}), "0000ff");  // changed before it is first seen
  Draw();
  EXPECT_EQ(times, 1);
  sprite->GetObject().SetActive(false);
  // This frame has to see it gone, or coming back wouldn't count as becoming visible.
  Draw();
  sprite->GetObject().SetActive(true);
  Window::Close();
  // Called directly, as the fixture's Draw would also read a picture, and the window is closed.
  Renderer::Draw();  // also when nothing is drawn
  EXPECT_EQ(times, 2);
}

}  // namespace
}  // namespace engine
