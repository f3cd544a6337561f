/*
 * Runs the spare parts in small scenes and compares what they leave behind with numbers worked out
 * by hand. Many parts act as soon as they are added or switched on, so the order in which a test
 * sets the screen, the cameras and the fields matters. The tests then move time on themselves and
 * look again. The download is tried with plain files and needs no scene.
 */
#include <filesystem>

#include "engine/basics/Clock.h"
#include "engine/content/Template.h"
#include "engine/drawing/Sprite.h"
#include "sound/SoundRoomTest.h"
#include "spares/Effects.h"
#include "spares/Fitting.h"
#include "spares/Machines.h"
#include "spares/PartitionedDownload.h"
#include "spares/Sounds.h"
#include "spares/Toolbox.h"
#include "spares/Widgets.h"
#include "ui/widgets/WidgetTest.h"
#include "ui/widgets/fitting/ScreenScalers.h"
#include "ui/widgets/fitting/ViewFitters.h"

namespace {

using SparesTest = WidgetTest;

using SpareSoundsTest = SoundRoomTest;

// Goes through the aspects around 1.5, 1.7 and 1.9, where the parts change what they do. The rows
// right at a limit pin down on which side the limit itself falls: 1.5 is no tablet, 1.7 isn't
// matched and 1.9 isn't wide.
TEST_F(SparesTest, EachHasATestOfItsOwn) {
  MakeCamera("machine");
  MakeCamera("lobby");
  struct Case {
    Vec2 screen;
    bool isTablet, isWide, isMatched;
  };
  for (auto& [screen, isTablet, isWide, isMatched] : std::initializer_list<Case>{
           {{1500, 1000}, false, false, false},
           {{1499, 1000}, true, false, false},
           {{1699, 1000}, false, false, false},
           {{1700, 1000}, false, false, false},
           {{1710, 1000}, false, false, true},
           {{1900, 1000}, false, false, true},  // as a float it lies a little below
           {{1901, 1000}, false, true, true},
       }) {
    Screen::SetSize(screen);
    // Made inactive, so the parts wait until the object is switched on and then find the fields
    // that are set below.
    auto object = Object::Make("scaled", {}, false);
    object->Add<TabletScaler>()->xScaleFacor = 2;
    object->Add<WideDeviceScaler>()->yScaleFacor = 3;
    auto fitted = object->Add<Canvas>();
    fitted->matchHeight = 0;
    object->Add<MatchWidthOrHeight>();
    object->Add<Image>()->material = std::make_shared<Material>();
    object->Add<ShaderMask>();
    Vec2 before = object->place.LocalScale();
    object->SetActive(true);
    SCOPED_TRACE(screen.x);
    EXPECT_EQ(fitted->matchHeight, isMatched ? 1 : 0);
    EXPECT_EQ(object->Get<Image>()->material->Number("_MaskWidth"), isTablet ? -16 : -20.4f);

    auto plain = Object::Make("plain", {}, false);
    plain->Add<TabletScaler>()->xScaleFacor = 2;
    auto wide = plain->Add<WideDeviceScaler>();
    wide->yScaleFacor = 3;
    plain->SetActive(true);
    // At 1901 only the height changes, to 3; at 1499 only the width, to double.
    EXPECT_EQ(plain->place.LocalScale(), (Vec2{before.x * (screen.x < 1700 ? 2.f : 1.f), isWide ? 3.f : 1.f}));
    wide->CallSize();
    EXPECT_EQ(plain->place.LocalScale().y, isWide ? 9 : 1) << "each call scales again";
  }
}

TEST_F(SparesTest, SpritesCoverWhatTheMachineCameraSees) {
  Screen::SetSize({1200, 900});
  auto sprite = std::make_shared<Sprite>();
  sprite->texture = Texture::FromPixels({200, 100, std::vector<std::uint8_t>(200 * 100 * 4, 255)});
  auto object = Object::Make("backdrop");
  object->Add<SpriteRenderer>()->sprite = sprite;
  auto stretch = object->Add<AutoStretchSprite>();
  EXPECT_EQ(object->place.LocalScale(), (Vec2{1, 1})) << "there is no camera yet";

  auto camera = MakeCamera("machine");
  // The size is half the height, so the camera sees 3 units up and 3 * 1200 / 900 = 4 across. The
  // sprite measures 2 by 1 units, which gives 4 / 2 = 2 and 3 / 1 = 3.
  camera->SetOrthographicSize(1.5f);
  stretch->Resize(false);
  EXPECT_NEAR(object->place.LocalScale().x, 2, 0.001f);
  EXPECT_NEAR(object->place.LocalScale().y, 3, 0.001f);
  // The larger of 2 and 3 goes to both, so the picture reaches past the sides instead of leaving a
  // gap above.
  stretch->Resize(true);
  EXPECT_NEAR(object->place.LocalScale().x, 3, 0.001f);
  EXPECT_NEAR(object->place.LocalScale().y, 3, 0.001f);
  object->place.SetLocalScale({1, 5});
  stretch->IgnoreHeight = true;
  stretch->Resize(false);
  EXPECT_NEAR(object->place.LocalScale().y, 5, 0.001f);

  MakeCamera("lobby");
  camera->GetPlace().SetWorldPosition({3, 4});
  // Adding it is enough to bring the backdrop to the camera at 3, 4. The width is still 2 * 2 = 4,
  // all that the camera sees across.
  object->Add<AdjustObjTabletIpad>();
  EXPECT_NEAR(object->Get<SpriteRenderer>()->Bounds().Width(), 4, 0.001f);
  EXPECT_EQ(object->place.WorldPosition(), (Vec2{3, 4}));
}

TEST_F(SparesTest, WhatMovesKeepsMoving) {
  auto wheel = Open(R"(
    <object name="wheel" component="RotateSprite" speed="90">
      <text name="upright" component="FreezeTransformRotation OutlineGlowEffect" duration="1">Hi</text>
      <raw name="tiles" component="SpriteUvEffect" sprite="General/gem" slidingSpeedX="1" slidingSpeedY="0"/>
    </object>)");
  auto text = wheel->GetInChildren<Text>();
  auto tiles = wheel->GetInChildren<RawImage>();
  float left = tiles->part.min.x;
  // For this second the tiles slide on at speed 1, while the wheel and the outline wait; the
  // checks further down count only the time after it.
  Clock::SetScale(0);
  game.Run(1);
  EXPECT_NEAR(tiles->part.min.x - left, 1, 0.01f) << "also while the game stands still";
  Clock::SetScale(1);
  EXPECT_NEAR(tiles->part.Width(), Screen::Size().x / static_cast<float>(tiles->texture->Width()) * 3, 0.01f);

  game.Run(1);
  EXPECT_NEAR(wheel->place.LocalRotation(), 90, 3);
  EXPECT_NEAR(text->GetPlace().WorldRotation(), 0, 0.01f);
  // The outline fades out within its duration of 1 second and comes back in the next.
  EXPECT_LT(text->outline.color.a, 0.05f);
  game.Run(1);
  EXPECT_GT(text->outline.color.a, 0.95f);
}

TEST_F(SparesTest, AGroupInTheWorldFadesTogether) {
  auto group = Object::Make("group")->Add<GroupMaskNonCanvas>();
  auto sprite = Object::Make("sprite", group->GetObject())->Add<SpriteRenderer>();
  auto text = Object::Make("text", group->GetObject())->Add<Text>();
  sprite->color = {1, 0, 0, 1};
  group->alpha = 0.5f;
  game.Frame();
  EXPECT_EQ(sprite->color, (Color{1, 0, 0, 0.5f}));
  EXPECT_EQ(text->Alpha(), 0.5f);
  // Changed past the group, whose own 0.5 stays, to see whether the next frame would overwrite it.
  text->SetAlpha(1);
  game.Frame();
  EXPECT_EQ(text->Alpha(), 1) << "the same value again does nothing";
}

TEST_F(SparesTest, ACounterTremblesNotWhileItsLengthStays) {
  auto text =
      Open<Text>(R"(<text name="coins" component="RunningTextStabilizer" width="300" height="60">111,111,111</text>)");
  game.Run(0.2);
  float left = text->LetterBox(0).min.x, size = text->LaidOutFontSize();
  EXPECT_EQ(text->align, Align::MiddleLeft);
  // As many characters as before but other digits, which can differ in width; centred text would
  // shift with them.
  text->Set("888,111,888");
  game.Frame();
  EXPECT_NEAR(text->LetterBox(0).min.x, left, 1);
  EXPECT_EQ(text->LaidOutFontSize(), size);
  // Five characters instead of eleven: now the text is placed anew, and its left edge moves to the
  // right.
  text->Set("8,888");
  game.Frame();
  EXPECT_GT(text->LetterBox(0).min.x, left + 10);
  Box first = text->LetterBox(0), last = text->LetterBox(4);
  EXPECT_NEAR((first.min.x + last.max.x) / 2, 0, 10) << "it stands in the middle again";
}

TEST_F(SparesTest, ADropDownTellsWhenItsListGoes) {
  auto list = Open<ExtendedDropDownList>(R"(<dropdown name="list" component="ExtendedDropDownList" options="a, b"/>)");
  list->OnDropDownDestroyedEvent.Add(Tell("gone"));
  game.Tap("list");
  EXPECT_TRUE(list->IsOpen());
  EXPECT_EQ(Told(), "");
  list->Close();
  EXPECT_EQ(Told(), "gone ");
}

TEST_F(SparesTest, AnUprightListSnapsToItsPages) {
  // Five rows of 200 in a view of 200 leave 800 to scroll, so one page is 200 / 800 = 0.25 of the
  // way. Row 0 lies at the bottom, where the position is 0.
  auto list = Open<ScrollTest>(R"(
    <object name="list">
      <object name="view" component="Image Clip ScrollView ScrollTest" color="clear" width="400" height="200"
              horizontal="false" ArrowButton="arrow">
        <column name="rows" fitsItself="true" anchor="stretch top" pivot="0.5 1" spacing="0">
          <text name="4" height="200"/><text name="3" height="200"/><text name="2" height="200"/>
          <text name="1" height="200"/><text name="0" height="200"/>
        </column>
      </object>
      <button name="arrow" y="-200"/>
    </object>)");
  auto view = list->Get<ScrollView>();
  game.Frame();
  view->SetVertical(0);
  auto position = [&] {
    // Gives the snap time to come to rest before the position is read.
    game.Run(0.4);
    return view->Position().y;
  };
  Input::PressKey(Key::Up);
  EXPECT_NEAR(position(), 0.25f, 0.001f);
  Input::PressKey(Key::Up);
  EXPECT_NEAR(position(), 0.5f, 0.001f);
  game.Tap("arrow");
  EXPECT_NEAR(position(), 0.25f, 0.001f);
  // Pulls the rows down by 120 of a page's 200, more than half, and the list settles on the next
  // page up instead of going back to 0.25.
  Swipe({0, -120 * Screen::Size().y / ReferenceSize.y}, 0.5);
  EXPECT_NEAR(position(), 0.5f, 0.001f);
  game.Tap("arrow");
  EXPECT_NEAR(position(), 0.25f, 0.001f) << "what a drag reached is the page to go on from";
}

TEST_F(SpareSoundsTest, AnObjectGoesWhenItsSoundHasPlayed) {
  // Comes first, since the part below looks for its source when it is created.
  object->Add<SoundSource>()->clip = Clip("coin", 2);
  object->Add<DestoryOnClipEnd>()->SetToDestroy();
  // The clip lasts 2 seconds: looked at after 1.9 and again after 2.1.
  Run(1.9);
  EXPECT_TRUE(object);
  Run(0.2);
  EXPECT_FALSE(object);
}

TEST_F(SpareSoundsTest, AClipSoundsWhenItIsEnteredAndLeft) {
  rounds.push_back(Animator::StepAll);
  // Added before the behaviours, which look for it as they are enabled.
  auto animator = object->Add<Animator>();
  animator->set = ReadAnimatorSet(
      R"(<animator><clip name="Idle" seconds="1" loops="true"/><clip name="Open" seconds="1"/></animator>)",
      "test.xml");
  auto sounds = [&](const char* state, const char* clip, bool onEnter) {
    auto behaviour = object->Add<AnimationPlaySoundBehaviour>();
    behaviour->state = state;
    behaviour->_clip = Clip(clip, 0.2);
    (onEnter ? behaviour->_onEnter : behaviour->_onExit) = true;
  };
  sounds("Open", "opens", true);
  sounds("Open", "opened", false);
  sounds("Idle", "idles no more", false);
  animator->Play("Idle");
  // Three rounds of a loop of 1 second: going round isn't leaving.
  Run(3);
  EXPECT_EQ(CountSources("idles no more"), 0);
  // Idle never ends by itself, so its exit shows only in the start of Open.
  animator->Play("Open");
  Run(0.1);
  EXPECT_EQ(CountSources("idles no more"), 1);
  EXPECT_EQ(CountSources("opens"), 1);
  // Open lasts 1 second and is now 0.9 in. After the next step it is at 1.1, and the exit sound of
  // 0.2 seconds is still there to be counted.
  Run(0.8);
  EXPECT_EQ(CountSources("opened"), 0);
  Run(0.2);
  EXPECT_EQ(CountSources("opened"), 1);
}

// ---- What has no picture

TEST_F(SparesTest, PartsOfMachinesShowWhatTheyAreGiven) {
  auto scene = Open(R"(
    <object name="scene" component="GUIMgr PrefabUGIUSpin Scatters">
      <object name="sign" component="FadeGroup"><text name="words" component="ExposeSortingLayer" sortingLayerName="System"/></object>
      <button name="bet" component="BetButton"/><button name="max" component="MaxBetButton"/>
      <sprite name="gem" component="ResetAnimationSprite" sprite="General/gem"/>
      <particles name="sparks"/>
      <object name="fountain" component="ParticleShare" emitAmount="3" emitTransforms="gem" emitters="sparks"/>
    </object>)");
  auto panels = GUIMgr::ins();
  panels->cacheGui();
  // A panel put away can still be found by its name, but takes no input.
  panels->deactivatePanel("sign");
  EXPECT_FALSE(panels->getUI("sign")->Get<FadeGroup>()->interactable);
  panels->activatePanel("sign");
  EXPECT_EQ(panels->getUI("sign")->Index(), scene->ChildCount() - 1);
  EXPECT_TRUE(panels->getButton("bet"));
  EXPECT_FALSE(panels->getText("nobody"));
  EXPECT_EQ(scene->Find("sign/words")->Get<Text>()->layer.name, "System");

  auto gem = scene->Find("gem")->Get<SpriteRenderer>();
  auto usual = gem->sprite;
  // Stands in for an animation that has changed the picture; switching the object off brings the
  // usual one back.
  gem->sprite = nullptr;
  gem->GetObject().SetActive(false);
  EXPECT_EQ(gem->sprite, usual);

  auto counters = scene->Get<Scatters>();
  // Reset right before it is read, with no frame between, since a counter can grow by chance in
  // any frame.
  counters->ResetScatter(1);
  EXPECT_EQ(counters->GetScatter(1), 10'000);
}

TEST_F(SparesTest, TextsAreReadAndReplaced) {
  std::string path = Files::DataFolder() + "notes.txt";
  // Writes nothing while the file is missing; it only replaces one that is there.
  Utils::WriteToFile("new", "notes.txt");
  EXPECT_FALSE(Files::Exists(path));
  // Longer than the new text, so a leftover tail would show.
  Files::WriteSafely(path, "old and longer");
  Utils::WriteToFile("new", "notes.txt");
  EXPECT_EQ(Utils::ReadFromFile("notes.txt"), "new");
}

TEST(PartitionedDownloads, AreJoinedFromTheirBlocks) {
  const std::string folder = testing::TempDir() + "blocks/";
  // Pieces left from an earlier run would be counted as loaded.
  std::filesystem::remove_all(folder);
  config::Providers::AssetsProviders::Partitioned::DownloadFile file;
  file.localPath = folder + "whole";
  file.size = 10;
  // The first block lies ready before the cut: 3 of 10 bytes make the progress 0.3.
  Files::WriteSafely(folder + "whole0", "abc");
  file.SeparateToBlocks(3);
  EXPECT_DOUBLE_EQ(file.progress(), 0.3);
  EXPECT_EQ(file.blockList[2].begin, 6);
  EXPECT_EQ(file.blockList[2].end, 9);
  int completed = 0;
  file.completeCallback.Add([&](auto&) { ++completed; });
  Files::WriteSafely(folder + "whole1", "def");
  Files::WriteSafely(folder + "whole2", "ghij");
  // All pieces are on disk, but two blocks still have a loadedSize of 0, so only one of three
  // counts as complete and nothing is joined.
  file.OnBlockDownloadCompleted();
  EXPECT_EQ(completed, 0);
  file.blockList[1].loadedSize = 3;
  file.blockList[2].loadedSize = 4;
  file.OnBlockDownloadCompleted();
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Files::Read(folder + "whole"), "abcdefghij");
  EXPECT_FALSE(Files::Exists(folder + "whole1"));
}

}  // namespace
