/*
 * Opens small objects from markup, lets the game run and compares their boxes, scales and alphas
 * with numbers that follow from the markup. Where the screen's size matters it is set before
 * anything is opened, since fitting begins with creation; after a later change a frame or more
 * passes before the test measures. Tests with a camera "machine" hang the machine's part under an
 * object from Object::Make, some of them while it is inactive, so that parent and scale are there
 * before it wakes.
 */
#include "engine/content/Resources.h"
#include "engine/drawing/Sprite.h"
#include "records/GameState.h"
#include "ui/widgets/CanvasLayers.h"
#include "ui/widgets/WidgetTest.h"
#include "ui/widgets/fitting/CameraSlotsSetup.h"

namespace {

using ScreenScalersTest = WidgetTest;

TEST_F(ScreenScalersTest, ATabletIsLargeAndNotLong) {
  auto isTablet = [](Vec2 size, float dots) {
    Screen::SetSize(size);
    Screen::SetDotsPerInch(dots);
    return GameState::IsTabletOrIpad();
  };
  // The diagonal of 2560 pixels is 9.7 inches at 264 dots per inch; the same pixels at 500 dots
  // are only 5.1 inches.
  EXPECT_TRUE(isTablet({2048, 1536}, 264));
  EXPECT_FALSE(isTablet({2048, 1536}, 500));
  // 8.8 inches across, but as long as a phone.
  EXPECT_FALSE(isTablet({2400, 1080}, 300));
  // Some 20 inches across and not long, yet no tablet with so few pixels.
  EXPECT_FALSE(isTablet({799, 600}, 50));
}

TEST_F(ScreenScalersTest, AScreenFitsANarrowDisplayAndItsShelfFillsTheHeight) {
  auto display = Open(R"(
    <object name="display" width="1440" height="1080">
      <object name="screen" component="AtLeastWide" leastWidth="1920" anchor="stretch">
        <object name="shelf" component="FillsHeight" usualHeight="1080" largest="1.3" width="500" height="800"/>
      </object>
    </object>)");
  auto screen = display->Find("screen"), shelf = screen->Find("shelf");
  game.Frame();
  // To show 1920 units on 1440 it is scaled by 0.75, so it needs a height of 1080 / 0.75 = 1440 to
  // reach from top to bottom.
  EXPECT_EQ(screen->place.Size(), (Vec2{1920, 1440}));
  EXPECT_NEAR(screen->place.WorldBox().Width(), 1440, 0.01f);
  // 1440 / 1080 would be 1.33, which `largest` cuts to 1.3.
  EXPECT_NEAR(shelf->place.LocalScale().y, 1.3f, 0.001f) << "and no larger";
  // Only the parent's size changes here, not the screen's, and the next frame has to follow it.
  // With 1920 units of room both scales return to 1.
  display->place.SetSize({1920, 1080});
  game.Frame();
  EXPECT_NEAR(screen->place.LocalScale().x, 1, 0.001f);
  EXPECT_NEAR(shelf->place.LocalScale().x, 1, 0.001f);
}

TEST_F(ScreenScalersTest, OnATabletAPartMayStandElsewhere) {
  const char* part = R"(
    <object name="display" width="1440" height="1080">
      <object name="screen" component="AtLeastWide" leastWidth="1920" tabletWidth="1600" anchor="stretch">
        <object name="panel" component="TabletPlace" x="700" width="400" height="800" tabletAt="0 -300" tabletSize="1300 200"/>
      </object>
      <object name="card" component="TabletPlace" tabletAt="0 -300" asPages="true"/>
      <object name="sign" component="TabletPlace" tabletAt="0 -300"/>
    </object>)";
  // The second screen, 16:10, tells the parts apart: the sign moves there already, while the card,
  // with asPages, and the panel, inside a screen with a tabletWidth, wait for 4:3, where that
  // width becomes 1600.
  for (auto [aspect, width, y, signsY] :
       {std::tuple{Vec2{1280, 720}, 1920, 0, 0}, {{1152, 720}, 1920, 0, -300}, {{1024, 768}, 1600, -300, -300}}) {
    Screen::SetSize(aspect);
    auto display = Open(part), screen = display->Find("screen");
    game.Frame();
    EXPECT_EQ(screen->place.Width(), width);
    EXPECT_EQ(screen->Find("panel")->place.AnchoredPosition().y, y);
    EXPECT_EQ(display->Find("card")->place.AnchoredPosition().y, y);
    EXPECT_EQ(display->Find("sign")->place.AnchoredPosition().y, signsY);
  }
}

TEST_F(ScreenScalersTest, ATabletsJackpotsAreAsLargeOnEveryMachineAndStandBelowItsName) {
  MakeCamera("machine");
  for (float scale : {0.6f, 0.8f}) {
    auto openOn = [&](Vec2 screen) {
      Screen::SetSize(screen);
      auto machine = Open(R"(
        <object name="machine" active="false">
          <sprite name="name" sprite="General/star" y="40"/>
          <object name="row" component="TabletCrown" title="name"><image name="plate" width="400" height="112"/></object>
        </object>)");
      // Parent and scale are set while the machine is inactive; what measures world scales would
      // otherwise start from others.
      machine->SetParent(Object::Make("machine"));
      machine->place.SetLocalScale(scale);
      machine->SetActive(true);
      game.Frame();
      return machine;
    };
    auto onPhone = openOn({1280, 720});
    const Box usual = onPhone->Find("row/plate")->place.WorldBox();
    EXPECT_EQ(onPhone->Find("name")->place.LocalPosition().y, 40);
    auto onTablet = openOn({1024, 768});
    const Box plate = onTablet->Find("row/plate")->place.WorldBox();
    EXPECT_NEAR(usual.Width(), 400 * scale, 0.1f);
    // 348 at both scales, although the phone shows 240 and 320: on a tablet the machine's own
    // scale must not matter.
    EXPECT_NEAR(plate.Width(), 400 * 0.87f, 0.1f);
    EXPECT_NEAR(plate.min.y, usual.min.y, 0.1f) << "above the same reels";
    // The name's lower edge meets the plate's upper edge, without a gap.
    EXPECT_NEAR(onTablet->Find("name")->Get<SpriteRenderer>()->Bounds().min.y, plate.max.y, 0.1f);
  }
}

TEST_F(ScreenScalersTest, OnATabletTheReelsStandInTheMiddleAndStepAsideForAPanel) {
  MakeCamera("machine");
  // `beside` is markup for whatever shares the stage with the reels.
  auto openOn = [&](Vec2 screen, const std::string& beside) {
    Screen::SetSize(screen);
    auto stage = Open(R"(
      <object name="stage" active="false" component="TabletStage" window="reels">
        <object name="reels" x="100" width="11.8" height="6.24"/>)" +
                      beside + "</object>");
    stage->SetParent(Object::Make("machine"));
    stage->place.SetLocalScale(90);
    stage->SetActive(true);
    game.Frame();
    return stage->Find("reels");
  };
  auto boxOf = [](const Ref<Object>& object) { return object->place.WorldBox(); };
  // A phone leaves the reels as they are written: 11.8 * 90 = 1062 wide.
  EXPECT_EQ(boxOf(openOn({1280, 720}, "")).Width(), 11.8f * 90);
  auto reels = openOn({1024, 768}, "");
  // At a scale of 90 their x of 100 lies 9000 units off, so a centre near 0 can only come from the
  // fitting.
  EXPECT_NEAR(boxOf(reels).Center().x, 0, 0.1f);
  EXPECT_GT(boxOf(reels).Width(), 0.62f * 1440);
  // It covers -720 to -470, so the reels have to begin to the right of -470.
  auto panel = Open(R"(<image name="panel" component="TakesRoom" x="-595" width="250" height="600"/>)");
  game.Run(2);
  EXPECT_GT(boxOf(reels).min.x, boxOf(panel).max.x);
  panel->Destroy();
  game.Run(2);
  EXPECT_NEAR(boxOf(reels).Center().x, 0, 0.1f);

  // The gauge reaches from 91 to 93 and the reels begin at 94.1, so it stands to their left and
  // has to come along when they move to the middle.
  auto smaller = openOn({1024, 768}, R"(<object name="gauge" component="BesideReels" x="92" width="2" height="4"/>)");
  // `reels` still stands from before, centred again since the panel is gone, and serves as the
  // measure of a stage with nothing beside them.
  EXPECT_LT(boxOf(smaller).Width(), boxOf(reels).Width());
  EXPECT_GT(boxOf(smaller->Parent()->Find("gauge")).min.x, -540) << "beside the side buttons";
}

TEST_F(ScreenScalersTest, SceneryGrowsOnAPhoneThatFolds) {
  const char* scenery = R"(<sprite name="scenery" component="CoversEveryScreen" scale="1.5"/>)";
  Screen::SetSize({2048, 1536});
  EXPECT_NEAR(Open(scenery)->place.LocalScale().y, 1.5f, 0.001f);
  Screen::SetSize({2208, 1840});
  // This screen is 1.2 times as wide as high: 1440 units of width show 1200 of height, where 4:3
  // shows 1080.
  EXPECT_NEAR(Open(scenery)->place.LocalScale().y, 1.5f * 1200 / 1080, 0.001f);
  Screen::SetSize({2268, 832});
  // 2268 / 832 is 2.73, far longer than 20:9, so here it is the width that needs a larger picture.
  EXPECT_GT(Open(scenery)->place.LocalScale().y, 1.5f) << "folded, it is wider than others";
}

TEST_F(ScreenScalersTest, SceneryShowsWhatStandsBesideTheWiderReelsOfALongPhone) {
  auto sceneryOn = [&](Vec2 screen) {
    Screen::SetSize(screen);
    return Open(R"(
      <object name="stage" component="GrowsWithWidth">
        <sprite name="scenery" component="CoversEveryScreen KeepsShape" ground="-4" KeepsShape.share="0.5"/>
      </object>)")
        ->Find("scenery")
        ->place.ToWorld();
  };
  auto usual = sceneryOn({1280, 720}), wide = sceneryOn({1600, 720});
  // KeepsShape with a share of 0.5 leaves 1.25 * sqrt(0.8) = 1.118 of the widening. Another 1.118
  // in both directions makes 1.25 in x, as wide as the reels, and 1.118 in y.
  EXPECT_NEAR(wide.xAxis.x, usual.xAxis.x * 1.25f, 0.001f) << "as the reels";
  EXPECT_NEAR(wide.yAxis.y, usual.yAxis.y * std::sqrt(1.25f), 0.001f);
  // The ground is 4 units below the origin. As the picture grows from 1 to 1.118 in height, its
  // origin has to rise by 4 * 0.118 = 0.47 for the ground to stay.
  EXPECT_NEAR(wide.origin.y - 4 * wide.yAxis.y, usual.origin.y - 4, 0.001f) << "on the same ground";
}

TEST_F(ScreenScalersTest, ALongPhoneSpreadsTheReelsAndKeepsTheShapeOfWhatStandsThere) {
  const char* machine = R"(
    <object name="stage" scale="2" component="GrowsWithWidth">
      <sprite name="frame"/>
      <object name="hero" x="3" component="KeepsShape"><object name="arm" x="1"/></object>
      <object name="signs">
        <image name="plate" x="100" width="200" height="50" plain="true"><text name="words" x="40" width="80" height="30"/></image>
        <text name="loose" width="120" height="40"/>
      </object>
    </object>)";
  Screen::SetSize({1280, 720});
  EXPECT_EQ(Open(machine)->place.LocalScale(), (Vec2{2, 2}));
  // The second screen is longer still, but GrowsWithWidth::Most holds the share at 1.25, so the
  // same numbers are right for both.
  for (Vec2 screen : {Vec2{1600, 720}, {2268, 832}}) {
    Screen::SetSize(screen);
    auto stage = Open(machine);
    auto scaleOf = [&](const char* name) { return stage->Find(name)->place.ToWorld(); };
    EXPECT_NEAR(scaleOf("frame").xAxis.x, 2.5f, 0.001f);
    // The hero names its keeper; the plate and the loose text get theirs from the stage's walk
    // through the plain object "signs". The arm and the words have none and are even through their
    // parents.
    for (const char* name : {"hero", "hero/arm", "signs/plate", "signs/plate/words", "signs/loose"})
      EXPECT_NEAR(scaleOf(name).xAxis.x, 2, 0.001f) << name;
    // Its place is in the stage's units, which are wider: 3 * 2.5 = 7.5.
    EXPECT_NEAR(scaleOf("hero").origin.x, 7.5f, 0.001f) << "it moves with the reels";
    // The arm is inside the hero, where a unit is 2 again: 7.5 + 1 * 2.
    EXPECT_NEAR(scaleOf("hero/arm").origin.x, 9.5f, 0.001f);
    // Its own width has grown from 200 to 250, drawn at 2.
    EXPECT_NEAR(stage->Find("signs/plate")->place.WorldBox().Width(), 500, 0.01f) << "and takes the room";
    // The plate stands at 100 * 2.5 = 250. In it the words have moved from 40 to 50, and 50 * 2 is
    // another 100.
    EXPECT_NEAR(scaleOf("signs/plate/words").origin.x, 350, 0.01f);
  }
}

TEST_F(ScreenScalersTest, JackpotsMakeRoomForACardAndTakeItBack) {
  MakeCamera("machine");
  // The two pictures reach from -450 to 450. The additive glow is wider, 1500, but the numbers
  // below leave it out.
  auto row = Open(R"(
    <object name="row" component="StepsAside">
      <image name="glow" width="1500" height="500" additive="true"/>
      <image name="first" x="-300" width="300" height="100"/><image name="last" x="300" width="300" height="100"/>
    </object>)");
  row->SetParent(Object::Make("machine"));
  auto card = Open(R"(<image name="card" component="TakesRoom" x="500" width="400" height="200"/>)");
  auto widget = Open(R"(<image name="widget" component="TakesRoom FadeGroup" x="-500" width="200" height="200"/>)");
  // It begins at 200 and lies over the last picture, but a hint moves no row: the right edge below
  // comes from the card.
  auto hint = Open(R"(<image name="hint" component="TakesRoom" isHint="true" x="300" width="200" height="200"/>)");
  auto expectRow = [&](float from, float to) {
    game.Run(2);
    EXPECT_NEAR(row->Find("first")->place.WorldBox().min.x, from, 0.1f);
    EXPECT_NEAR(row->Find("last")->place.WorldBox().max.x, to, 0.1f);
  };
  // The widget ends at -400 and the card begins at 300. With 10 units of air on either side, the
  // row's 900 units have to fit into 680.
  expectRow(-390, 290);
  // What has faded to nothing takes no room, though it is still active, and the row gets its left
  // edge back.
  widget->Get<FadeGroup>()->SetAlpha(0);
  expectRow(-450, 290);
  card->SetActive(false);
  expectRow(-450, 450);
}

TEST_F(ScreenScalersTest, WhatOpensInAFreeCornerOfTwoRowsMovesNeither) {
  MakeCamera("machine");
  auto rows = Open(R"(<object name="rows" component="StepsAside">
      <image name="top" y="100" width="200" height="100"/>
      <image name="left" x="-300" width="300" height="100"/><image name="right" x="300" width="300" height="100"/>
    </object>)");
  rows->SetParent(Object::Make("machine"));
  // From -550 to -150 and from 90 to 150 high: inside the box around all three pictures, but above
  // the left one, which ends at 50, and beside the top one, which begins at -100.
  auto bubble = Open(R"(<image name="bubble" component="TakesRoom" x="-350" y="120" width="400" height="60"/>)");
  game.Run(2);
  EXPECT_EQ(rows->place.LocalScale().x, 1);
  bubble->place.SetLocalX(-290);  // 10 units over the upper one, and 10 of air
  game.Run(2);
  // The bubble ends at -90 now, and 10 units of air lead to -80. The right edge stays at 450, so
  // the distance between the two shrinks from 550 to 530.
  EXPECT_NEAR(rows->Find("top")->place.WorldBox().min.x, -80, 0.1f);
  EXPECT_NEAR(rows->Find("right")->place.WorldBox().max.x, 450, 0.1f);
}

TEST_F(ScreenScalersTest, ARowFadesUnderWhatLiesOverItsMiddle) {
  MakeCamera("machine");
  auto row = Open(R"(<object name="row" component="StepsAside FadeGroup">
      <image name="first" x="-300" width="300" height="100"/><image name="last" x="300" width="300" height="100"/>
    </object>)");
  row->SetParent(Object::Make("machine"));
  // It covers -470 to 330 and leaves 120 of the row's 900 units free. The row is not squeezed into
  // those: it keeps its scale and fades.
  auto banner = Open(R"(<image name="banner" component="TakesRoom" x="-70" width="800" height="98"/>)");
  // The same row goes through both states, so the fading has to be undone as well.
  for (bool isOver : {true, false}) {
    banner->SetActive(isOver);
    game.Run(0.5);
    EXPECT_EQ(row->Get<FadeGroup>()->Alpha(), isOver ? 0 : 1);
    EXPECT_EQ(row->place.LocalScale().x, 1);
  }
}

TEST_F(ScreenScalersTest, ASmallTitleFadesWhileAHintLiesOverIt) {
  MakeCamera("machine");
  auto title = Open(R"(<sprite name="title" sprite="General/star" component="FadeGroup GivesWay"/>)");
  title->SetParent(Object::Make("machine"));
  auto hint = Open(R"(<image name="hint" component="TakesRoom" isHint="true" x="1000" width="40" height="80"/>)");
  // At 1000 the hint is far from the title, at 0 it lies over it. The third step checks that the
  // title comes back.
  for (auto [x, alpha] : {std::pair{1000, 1}, {0, 0}, {1000, 1}}) {
    hint->place.SetLocalX(x);
    game.Run(0.5);
    EXPECT_EQ(title->Get<FadeGroup>()->Alpha(), alpha) << x;
  }
  // The hint stays over the title while its scale goes to 0 and back to 1. A position spoilt by a
  // division by that 0 would not compare equal to Vec2{}.
  hint->place.SetLocalX(0);
  for (float scale : {0, 1}) {
    title->place.SetLocalScale(scale);
    game.Run(0.5);
  }
  EXPECT_EQ(title->place.LocalPosition(), Vec2{}) << "one that was scaled to nothing is found again";
}

TEST_F(ScreenScalersTest, AHintFadesUnderWhatAPlayerOpensButForNoOtherHint) {
  auto hint =
      Open(R"(<image name="hint" component="TakesRoom FadeGroup GivesWay" isHint="true" width="200" height="80"/>)");
  // Both hints have the same size and place. The first also takes room itself, so an alpha of 1
  // shows that it gives way neither to the other nor to itself.
  auto other = Open(R"(<image name="other" component="TakesRoom" isHint="true" width="200" height="80"/>)");
  game.Run(0.5);
  EXPECT_EQ(hint->Get<FadeGroup>()->Alpha(), 1);
  // Again the same box, but without isHint, and that alone makes the difference.
  auto panel = Open(R"(<image name="panel" component="TakesRoom" width="200" height="80"/>)");
  game.Run(0.5);
  EXPECT_EQ(hint->Get<FadeGroup>()->Alpha(), 0);
  panel->SetActive(false);
  game.Run(0.5);
  EXPECT_EQ(hint->Get<FadeGroup>()->Alpha(), 1);
}

TEST_F(ScreenScalersTest, ASheetTakesTheHeightOfATabletOnceHoweverOftenItIsCopied) {
  // Only 4:3 is changed. What stands in the sheet spreads with it: 300 * 1340 / 980 is 410.
  for (auto [screen, height, y] :
       {std::tuple{Vec2{1600, 720}, 980, 300}, {{1280, 720}, 980, 300}, {{1024, 768}, 1340, 410}}) {
    Screen::SetSize(screen);
    auto sheet = Open(R"(<object name="sheet" component="GrowsTaller" width="1600" height="980">
        <object name="part" y="300" width="10" height="10"/></object>)");
    // Copied after the sheet was fitted: the copy begins with the grown height and must not grow
    // from there once more.
    auto copy = Object::Copy(sheet);
    EXPECT_NEAR(copy->place.Height(), height, 0.1f);
    EXPECT_NEAR(copy->Find("part")->place.AnchoredPosition().y, y, 0.5f);
  }
}

// A page and a machine, with copies of what is fitted, and a part that code has moved on.
TEST_F(ScreenScalersTest, AScreenThatTurnsLooksAsIfItWereOpenedThen) {
  MakeCamera("machine");
  auto openOn = [&](Vec2 screen) {
    Screen::SetSize(screen);
    auto page = Open(R"(
      <object name="page" width="1600" height="900">
        <object name="beside" component="TabletPlace" x="700" width="400" height="800" tabletAt="0 -300" tabletSize="1300 200">
          <object name="inner" component="TabletPlace" anchor="left" x="20" width="40" height="40" tabletAnchor="1 1" tabletAt="-20 -20"/>
        </object>
        <object name="sheet" component="GrowsTaller" isWider="true" width="1600" height="980">
          <object name="part" y="300" width="10" height="10"/><text name="words" y="-200" width="300" height="80" text="Words"/>
        </object>
      </object>)");
    auto machine = Open(R"(
      <object name="machine" active="false">
        <object name="stage" component="TabletStage GrowsWithWidth" window="reels">
          <object name="reels" x="0.3" y="-0.5" width="11.8" height="6.24"/>
          <sprite name="scenery" sprite="General/star" component="CoversEveryScreen TabletScaler KeepsShape" ground="-3.9" KeepsShape.share="0.5" shift="0 1.1" scale="1.5"/>
          <sprite name="title" sprite="General/star" y="3"/>
          <object name="signs" scale="0.01">
            <row name="crowded" component="KeepsShape" width="700" height="60">
              <object name="first" width="400" height="60"/><object name="second" width="400" height="60"/>
            </row>
            <object name="row" component="TabletCrown StepsAside" title="title" y="317">
              <image name="plate" x="200" width="300" height="112" plain="true" component="TabletPlace" tabletAt="0 120">
                <text name="sum" x="30" width="200" height="60" text="1,000"/>
              </image>
            </object>
          </object>
        </object>
      </object>)");
    // As above, parent and scale come before activation. The stage hangs below both and is
    // measured in world units.
    machine->SetParent(Object::Make("scene"));
    machine->place.SetLocalScale(93.53f);
    machine->SetActive(true);
    game.Frame();
    // The copies are made of fitted objects and stay beside their originals, so a later turn has
    // to take back their fitting, too.
    for (auto& original : {page->Find("beside"), page->Find("sheet"), machine->FindDeep("plate")})
      Object::Copy(original, original->Parent());
    // Moved by 7 after it was fitted. The fresh page gets the same 7, so the turned one matches
    // only if fitting anew keeps what code has added.
    page->Find("beside/inner")->place.SetLocalX(page->Find("beside/inner")->place.LocalPosition().x + 7);
    return std::pair{page, machine};
  };
  auto boxesOf = [&](auto& shown) {
    // Time to come to rest before anything is measured.
    game.Run(1);
    std::vector<std::pair<std::string, Box>> boxes;
    for (auto& root : {shown.first, shown.second})
      root->Walk([&](Object& each) {
        auto sprite = each.Get<SpriteRenderer>();
        boxes.emplace_back(each.name, sprite ? sprite->Bounds() : each.place.WorldBox());
        // The font's largest size is added to the box, so a text with the right box but the wrong
        // size is found as well.
        if (auto text = each.Get<Text>()) boxes.back().second.max.x += text->maxSize;
        return true;
      });
    return boxes;
  };
  // Opened once, and turned through all the screens below; each of them is compared with a page
  // and a machine opened there.
  auto turned = openOn({1600, 720});
  auto panel = Open(R"(<image name="panel" component="TakesRoom" x="-595" y="100" width="250" height="600"/>)");
  // The shapes go from long to nearly square and back. 904x720 comes twice, from different
  // neighbours, and the last screen is the one it began with.
  for (Vec2 screen : {Vec2{1024, 768}, {1600, 720}, {904, 720}, {1152, 720}, {1280, 720}, {904, 720}, {1600, 720}}) {
    // With the panel shown, the old machine is out of its usual place when the screen changes, and
    // that must not become its new home.
    panel->SetActive(true);
    game.Run(0.2);  // the machine steps aside as the screen turns
    // This sets the new screen, which also makes the old page and machine fit anew.
    auto fresh = openOn(screen);
    // Hidden before measuring, so that both machines come to rest with nothing in their way.
    panel->SetActive(false);
    auto wanted = boxesOf(fresh), found = boxesOf(turned);
    // The boxes are compared by index, which needs the same objects in the same order on both
    // sides.
    ASSERT_EQ(wanted.size(), found.size());
    for (size_t i = 0; i < wanted.size(); ++i)
      for (Vec2 off : {wanted[i].second.min - found[i].second.min, wanted[i].second.max - found[i].second.max})
        EXPECT_LT(off.Length(), 0.5f) << wanted[i].first << " at " << screen.x << "x" << screen.y;
    // Removed, so that the next round has only the turned pair and its own fresh one.
    for (auto& part : {fresh.first, fresh.second}) part->Destroy();
  }
}

TEST_F(ScreenScalersTest, APictureFillsWhatItsListLeavesFree) {
  auto column = Open(R"(
    <object name="column" width="200" height="600">
      <object name="rows" anchor="top" pivot="0.5 1" width="200" height="100"><object name="row"/></object>
      <image name="picture" component="FillsRest" list="rows" anchor="bottom" width="200" height="200"/>
    </object>)");
  // Of 600 units the list leaves 500, 100 and 200 free, and the picture needs 200: exactly enough
  // is enough, and a hidden picture is shown again.
  for (auto [height, isShown] : {std::pair{100, true}, {500, false}, {400, true}}) {
    column->Find("rows")->place.SetHeight(height);
    game.Frame();
    EXPECT_EQ(column->Find("picture")->Get<Image>()->IsEnabled(), isShown) << height;
  }
  // The list keeps its height of 400, which had room for the picture a moment ago; only its
  // children are gone.
  column->Find("rows")->DestroyChildren();
  game.Frame();
  EXPECT_FALSE(column->Find("picture")->Get<Image>()->IsEnabled()) << "nothing stands above it";
}

TEST_F(ScreenScalersTest, AnObjectIsLiftedOutOfItsCanvas) {
  auto lifted =
      Open(R"(<image name="lifted" component="OverrideCanvasLayer" sortingLayerName="System" sortingOrder="4"/>)");
  // The markup names no Canvas, but by now there has to be one on the object itself.
  auto own = lifted->Get<Canvas>();
  EXPECT_TRUE(own->ownLayer);
  EXPECT_EQ(own->layer, (Layer{"System", 4}));
}

TEST_F(ScreenScalersTest, TheCameraTableKnowsNoMachineTwice) {
  auto table = Resources::LoadTemplate("CameraSlotsSetup")->Get<CameraSlotsSetup>();
  std::set<std::string> names;
  // insert().second is false for a name that is in the set already, and the message says which.
  for (auto& machine : table->slotSetups) EXPECT_TRUE(names.insert(machine.SlotType).second) << machine.SlotType;
  EXPECT_TRUE(names.contains("SLOTGAME")) << "all others";
  // The first entry stands for the others here: its tablet data has to come out of the template
  // with type and position filled in.
  auto& tablet = table->slotSetups[0].TabletData;
  EXPECT_EQ(tablet.Type, CameraTypes::TABLET);
  EXPECT_EQ(tablet.CameraPos.z, -10);
}

}  // namespace
