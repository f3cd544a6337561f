/*
 * Plays the page widgets as a player would, with taps, swipes, drags and wheel turns on objects
 * opened from markup, and checks the page on view, the lit dots and the events. Listeners append
 * to told, and Told() hands back what came since its last call, so a check covers only the actions
 * after the one before. Within a test an action starts on the page where the last one left the
 * widget; whoever moves or drops one has to trace the pages that follow.
 */
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "ui/PopupBase.h"
#include "ui/widgets/WidgetTest.h"
#include "ui/widgets/pages/Gallery.h"
#include "ui/widgets/pages/ModifyedSlider.h"
#include "ui/widgets/pages/PageSwiperPaginatorController.h"
#include "ui/widgets/pages/Slider.h"

namespace {

// ---- PageSwiperBase

TEST_F(WidgetTest, ATutorialIsSteppedThrough) {
  auto swiper = Open<PageSwiperBase>(R"(
    <object name="tutorial" component="PageSwiperBase PageSwiperPaginatorController" addSwipeDetector="true"
            initOnStart="true" closeBtn="none">
      <partsObj PartType="PART_01" ParentObj="first"/>
      <partsObj PartType="PART_02" ParentObj="second"/>
      <partsObj PartType="PART_03" ParentObj="third"/>
      <paginatorData Image="dot1" TurnedOnSprite="General/dot_on" TurnedOffSprite="General/dot_off"/>
      <paginatorData Image="dot2" TurnedOnSprite="General/dot_on" TurnedOffSprite="General/dot_off"/>
      <text name="first">1</text>
      <text name="second" active="false">2</text>
      <text name="third" active="false">3</text>
      <image name="dot1"/><image name="dot2"/>
      <button name="backBtn" x="-600"/>
      <button name="nextBtn" x="600"/>
      <button name="skipTutorialBtn" y="-300"/>
    </object>)");
  swiper->OnMovedScreen.Add([&](int page) { told += fmt::format("{} ", page); });
  swiper->OnUserReachedLastPage.Add(Tell("end"));
  swiper->BindData();
  auto shown = [&] {
    return std::string(game.Shows("first") ? "1" : "") + (game.Shows("second") ? "2" : "") +
           (game.Shows("third") ? "3" : "");
  };

  // On page 0 the back button is not interactable, and a tap on such a button throws. The same
  // holds below for the next button on page 2.
  EXPECT_THROW(game.Tap("backBtn"), std::runtime_error);
  game.Tap("nextBtn");
  EXPECT_EQ(shown(), "2");
  EXPECT_EQ(World::Find("dot2")->Get<Image>()->sprite->name, "dot_on");
  EXPECT_EQ(World::Find("dot1")->Get<Image>()->sprite->name, "dot_off");
  Swipe({-300, 0});
  EXPECT_EQ(shown(), "2") << "swipes wait a second";
  game.Run(1);
  Swipe({-300, 0});
  EXPECT_EQ(shown(), "3");
  EXPECT_THROW(game.Tap("nextBtn"), std::runtime_error);
  game.Run(1);
  Swipe({300, 100});
  game.Run(1);
  Swipe({200, 200});  // a diagonal is no swipe
  Swipe({10, -200});
  EXPECT_EQ(Told(), "1 2 1 ");
  Vec2 button = game.ScreenPlaceOf(*World::Find("nextBtn"));
  game.Drag(button + Vec2{10, 0}, button - Vec2{10, 0});
  EXPECT_EQ(Told(), "2 ") << "a swipe from a button is no tap as well";
  // Falls within the second after the last step and is dropped, so only the back button below
  // moves, from page 2 to 1. Had the swipe counted, the first page would be on view at the end.
  Swipe({300, 0});
  game.Run(1);
  game.Tap("backBtn");
  game.Run(1);
  Told();

  game.Tap("skipTutorialBtn");
  EXPECT_EQ(Told(), "end ");
  // Skipping tells the end but hides nothing, so page 1 with the text "2" stays.
  EXPECT_EQ(shown(), "2");

  // The skip left the sequence beyond its last page, where a swipe to the left that got through
  // would tell "end" once more.
  auto popup = Object::Make("above", swiper->GetObject().Parent());
  popup->Add<PopupBase>();
  popup->Add<Image>();
  popup->place.SetSize({1000, 1000});
  game.Run(1);
  Swipe({-300, 0});
  EXPECT_EQ(Told(), "") << "that was meant for the pop-up above";
}

// ---- HorizontalScrollSnap and its kin

constexpr const char* FivePages = R"(
  <pager name="pager" staticInit="5">
    <text name="1" width="780" height="300"/><text name="2" width="780" height="300"/>
    <text name="3" width="780" height="300"/><text name="4" width="780" height="300"/>
    <text name="5" width="780" height="300"/>
  </pager>)";

class PagerTest : public WidgetTest {
 protected:
  // The dots that are lit, as "00100".
  std::string Dots() {
    std::string dots;
    // The place of a 1 in the string is the number of the lit page, counted from 0.
    for (auto& toggle : World::Find("PaginationGrid")->GetAllInChildren<Toggle>()) dots += toggle->IsOn() ? '1' : '0';
    return dots;
  }
};

TEST_F(PagerTest, AFlickTurnsOnePageAndASlowDragSettlesOnTheNearest) {
  auto snap = Open<HorizontalScrollSnap>(FivePages);
  snap->MovedPage.Add([&](int page) { told += fmt::format("{} ", page); });
  // The slider starts its pages only a frame after it has made the dots.
  game.Frame();
  EXPECT_EQ(Dots(), "10000");
  EXPECT_FALSE(game.Shows("prevBtn"));
  // Five pages lie 0.25 apart, so 0.5 is page 2 and 0.75 is page 3.
  auto position = [&] { return snap->ScrollRect->Position().x; };

  game.Tap("nextBtn");
  game.Run(1.5);
  EXPECT_FLOAT_EQ(position(), 0.25f) << "no edge of the page before may stay in sight";
  Swipe({-60, 0}, 0.3);
  game.Run(1.5);
  EXPECT_NEAR(position(), 0.5f, 0.001f);
  EXPECT_EQ(Dots(), "00100");
  EXPECT_EQ(Told(), "1 2 ");

  // The same 60 as the flick above but in twice the time: page 2 is still the nearest, and the
  // view returns to it.
  Swipe({-60, 0}, 0.6);
  game.Run(1.5);
  EXPECT_NEAR(position(), 0.5f, 0.001f) << "too slow for a flick";
  Swipe({-400, 0}, 1);
  game.Run(1.5);
  EXPECT_NEAR(position(), 0.75f, 0.001f);
  EXPECT_EQ(Dots(), "00010");
  EXPECT_EQ(Told(), "") << "only steps are told";
  // First to the right, from page 3 back to 2, then to the left and on to 3 again.
  for (float far : {600, -600}) {
    Swipe({far, 0}, 0.2);
    game.Run(1.5);
  }
  EXPECT_EQ(Told(), "2 3 ") << "one page, however far the finger went";

  // From page 3 the first call leads to 4, the last page; the second finds no page beyond and
  // tells nothing.
  snap->SlideNext();
  snap->SlideNext();
  EXPECT_EQ(Told(), "4 ");
  EXPECT_FALSE(game.Shows("nextBtn"));
  // No time runs before the checks: this call puts the view on the page at once instead of gliding
  // there.
  snap->ReopenShowSpsefhic(1);
  EXPECT_EQ(snap->GetCurrentPage(), 1);
  EXPECT_TRUE(game.Shows("nextBtn"));
  // An even choice among five pages would miss the current one twenty times in a row with a chance
  // of only 0.8 to the 20th power, about 1 percent, so a repeat would hardly go unseen.
  for (int i = 0; i < 20; ++i) {
    int before = snap->GetPage();
    snap->ShowRandom();
    EXPECT_NE(snap->GetPage(), before);
  }
}

TEST_F(PagerTest, StepsByItselfBackAndForth) {
  auto pager = Open(R"(
    <pager name="pager" component="SliderAutoSlidePerTimeExtention" slider="HorizontalScrollSnap" hideToggles="true">
      <text name="1" width="780"/><text name="2" width="780"/><text name="3" width="780"/>
    </pager>)");
  auto snap = pager->GetInChildren<HorizontalScrollSnap>();
  snap->MovedPage.Add([&](int page) { told += fmt::format("{} ", page); });
  pager->Get<Assets::SimpleSlider::Scripts::Slider>()->InitSlider(3);
  game.Run(1 + 4 * 5.5);
  // From page 0 of three it walks to 2, turns, walks back to 0 and turns again: six steps in 23
  // seconds.
  EXPECT_EQ(Told(), "1 2 1 0 1 2 ");
  // The hidden dots still follow the page, because only their row is made transparent.
  EXPECT_EQ(Dots(), "001");
  EXPECT_FALSE(game.Shows("PaginationGrid"));

  Vec2 middle = Screen::Size() / 2, way{200, 0};
  // Two slow drags to the right lead from page 2 over 1 to 0. As drags they tell no MovedPage, so
  // the next thing told is the step that the slider makes by itself.
  for (int i = 0; i < 2; ++i) game.Drag(middle - way, middle + way, 0.8);
  EXPECT_EQ(snap->GetPage(), 0);
  game.Run(5);
  EXPECT_EQ(Told(), "1 ") << "it goes on from there";
  game.Run(1);
  // Leftward to page 2, then rightward back to 1. The page ends where it began, yet the drags must
  // still put off the next step.
  for (Vec2 there : {-way, way}) game.Drag(middle - there, middle + there, 0.8);
  EXPECT_EQ(snap->GetPage(), 1);
  game.Run(2.5);
  EXPECT_EQ(Told(), "") << "who comes back to a page wants to see it";
}

// Whatever moment a finger comes down at, also in the middle of a step.
TEST_F(PagerTest, NothingGlidesAwayUnderAFingerThatTapsIt) {
  auto pager = Open(R"(
    <pager name="pager" component="SliderAutoSlidePerTimeExtention" slider="HorizontalScrollSnap">
      <button name="1" width="780"/><button name="2" width="780"/><button name="3" width="780"/>
    </pager>)");
  std::string tapped;
  for (auto& page : pager->GetAllInChildren<Button>()) page->OnPress.Add([&, page] { tapped = page->Name(); });
  pager->Get<Assets::SimpleSlider::Scripts::Slider>()->InitSlider(3);
  Vec2 middle = Screen::Size() / 2;
  // The wait grows by 0.17 s with each tap, from 0 to 6.63 s, so the finger comes down at ever
  // other moments of the pause and the glide.
  for (int tap = 0; tap < 40; ++tap) {
    game.Run(0.17 * tap);
    // Read before the press: this page must get the tap, whatever would have come to the middle
    // during the 0.4 s of holding.
    std::string below = Input::ObjectAt(middle)->name;
    tapped.clear();
    Input::Press(0, middle);
    game.Run(0.4);
    Input::Release(0, middle);
    game.Run(0.1);
    EXPECT_EQ(tapped, below) << "tap " << tap;
  }
}

TEST_F(PagerTest, NoPullLeadsBeyondTheFirstPage) {
  auto snap = Open<HorizontalScrollSnap>(R"(
    <pager name="pager" staticInit="2" width="620"><text name="1" width="400"/><text name="2" width="400"/></pager>)");
  game.Frame();
  // Turns layout units into pixels. On a screen half as high as the reference it is 0.5, and the
  // 180 units below become 90 pixels.
  float unit = Screen::Size().y / ReferenceSize.y;
  Vec2 middle = Screen::Size() / 2;
  // Pulls 1080 units to the right in one second, far more than the 400 of a page, while page 0 is
  // already on view.
  game.Drag(middle - Vec2{180 * unit, 0}, middle + Vec2{900 * unit, 0}, 1);
  EXPECT_EQ(snap->GetPage(), 0);
  EXPECT_FALSE(game.Shows("prevBtn"));
}

TEST_F(PagerTest, OnePageStaysWhereItIs) {
  auto snap = Open<HorizontalScrollSnap>(R"(<pager name="pager" staticInit="1"><text name="1" width="780"/></pager>)");
  // Asks for a page after the only one; both the view and the page number must stay at 0.
  Swipe({-200, 0});
  game.Run(1);
  EXPECT_EQ(snap->ScrollRect->Position().x, 0);
  EXPECT_EQ(snap->GetPage(), 0);
}

TEST_F(PagerTest, ManyDotsFindRoomBelowTheirPages) {
  // There are no pages in here: the dots are made from staticInit alone.
  Open<Slider>(R"(<pager name="pager" width="800" staticInit="40"/>)");
  game.Run(0.1);
  auto dots = World::Find("PaginationGrid")->Children();
  EXPECT_EQ(dots.size(), 40u);
  // From the left edge of the first dot to the right edge of the last one they must fit the 800 of
  // the pager, with 1 to spare for rounding.
  EXPECT_LT(dots.back()->place.WorldBox().max.x - dots.front()->place.WorldBox().min.x, 801);
}

TEST_F(PagerTest, TheDotsOfASliderFollowIt) {
  auto slider = Open<ModifyedSlider>(R"(
    <object name="slider">
      <object name="view" component="Image Clip ScrollView ModifyedSlider ModifyedSliderPaginator" color="clear"
              width="800" height="300" vertical="false" prevBtn="none" nextBtn="none" toggle_PREFAB="PageDot"
              paginationParent="PaginationGrid">
        <row name="pages" fitsItself="true" anchor="stretch left" pivot="0 0.5" spacing="0">
          <text name="1" width="800"/><text name="2" width="800"/><text name="3" width="800"/>
        </row>
      </object>
      <row name="PaginationGrid" component="ToggleGroup" y="-200" width="400" height="40"/>
    </object>)");
  auto paginator = slider->Get<ModifyedSliderPaginator>();
  // Opens on the last of three pages; the dots must be there and right without a frame in between.
  slider->Initialize(3, 2);
  EXPECT_EQ(Dots(), "001");
  EXPECT_EQ(slider->GetCurrentPage(), 2);
  EXPECT_FALSE(paginator->GetToggleByIndex(3));
  EXPECT_FALSE(paginator->GetToggleByIndex(-1));
  Swipe({100, 0});
  game.Run(1.5);
  EXPECT_EQ(Dots(), "010");
  EXPECT_EQ(slider->GetCurrentPageIndex(), 1);

  slider->OnEndedDrag.Add(Tell("end"));
  Vec2 middle = game.ScreenPlaceOf(slider->GetObject());
  Input::Press(0, middle);
  game.Frame();
  Input::Move(0, middle + Vec2{60, 0});
  game.Frame();
  // The release below no longer reaches the slider, so the end of the drag has to be told on
  // disabling, and just once.
  slider->GetObject().SetActive(false);  // under the finger
  Input::Release(0, middle);
  slider->GetObject().SetActive(true);
  EXPECT_EQ(Told(), "end ");
  slider->SlideNext();
  game.Run(1.5);
  // One is read from where the view stands, the other is the page that was chosen. They agree only
  // if the glide still works after the broken drag.
  EXPECT_EQ(slider->GetCurrentPage(), slider->GetCurrentPageIndex());
}

// ---- The mouse wheel

TEST_F(PagerTest, HoweverTheWheelTurnsAPageStandsWhereTheDotsSay) {
  const std::string pages = R"(<text name="1" width="800"/><text name="2" width="800"/><text name="3" width="800"/>
                               <text name="4" width="800"/>)";
  const std::string row = R"(<row name="pages" fitsItself="true" anchor="stretch left" pivot="0 0.5" spacing="0">)";
  // Four kinds of slider with the same four pages. The gallery's ChangeTime of 1000 seconds keeps
  // it from going on by itself during the cases.
  const std::string kinds[] = {
      R"(<pager name="kind" width="1020" staticInit="4">)" + pages + "</pager>",
      R"(<object name="kind"><object name="view" component="Image Clip ScrollView ModifyedSlider ModifyedSliderPaginator"
           color="clear" width="800" height="300" vertical="false" prevBtn="none" nextBtn="none" toggle_PREFAB="PageDot"
           paginationParent="PaginationGrid" maxPages="4">)" +
          row + pages + R"(</row></object><row name="PaginationGrid" component="ToggleGroup" y="-200"/></object>)",
      R"(<object name="kind" component="Image Clip ScrollView Gallery" color="clear" width="800" height="300"
           vertical="false" ChangeTime="1000"><object name="content">)" +
          pages + "</object></object>",
      R"(<pages name="kind" width="800" height="300">)" + pages + "</pages>"};
  const Vec2 middle = Screen::Size() / 2, on{0, -1}, back{0, 1};
  // Without a pause only one frame lies between two notches, so ten of them fall into a single
  // glide and count as one step.
  auto turn = [&](Vec2 by, int times = 1, double pause = 0) {
    for (int i = 0; i < times; ++i) {
      Input::Scroll(middle, by);
      game.Frame();
      if (pause > 0) game.Run(pause);
    }
  };
  struct Case {
    const char* how;
    std::function<void()> happens;
    int page;
  };
  // The cases run in this order on one widget, each from the page that the one before expects.
  // "Many at once" thus goes from 1 to 2, and the two notches back go from 3 to 1.
  const Case cases[] = {
      {"a notch", [&] { turn(on); }, 1},
      {"many at once", [&] { turn(on, 10); }, 2},
      {"one after the other, and on at the end", [&] { turn(on, 3, 0.25); }, 3},
      {"back, while it still glides", [&] { turn(back, 2, 0.25); }, 1},
      {"sideways, a little askew",
       [&] {
         // The larger part decides: -1 sideways leads back from page 1 to 0, although -0.2 upright
         // alone points onward.
         turn({-1, -0.2f});
       },
       0},
      {"back at the beginning", [&] { turn(back, 3, 0.25); }, 0},
      {"a touchpad's touch", [&] { turn(on * 0.1f, 5); }, 0},
      {"its small steps", [&] { turn(on * 0.1f, 11); }, 1},
      {"under a finger that drags",
       [&] {
         // While the finger holds the row, three notches change nothing, and page 1 stays.
         Input::Press(0, middle);
         game.Frame();
         Input::Move(0, middle + Vec2{30, 0});
         turn(on, 3, 0.25);
         Input::Release(0, middle + Vec2{30, 0});
       },
       1},
  };
  for (auto& kind : kinds) {
    auto opened = Open(kind);
    if (auto gallery = opened->Get<Gallery>()) gallery->StartSlider();
    game.Run(0.1);
    auto view = opened->GetInChildren<ScrollView>();
    for (auto& [how, happens, page] : cases) {
      happens();
      game.Run(3);
      // Four pages have three gaps, so a position of 1/3 times 3 is page 1. The tolerance of 0.003
      // is 0.001 of the whole way.
      EXPECT_NEAR(view->Position().x * 3, page, 0.003) << how << ": " << kind;
      if (World::Find("PaginationGrid")) {
        EXPECT_EQ(Dots().find('1'), page) << how << ": " << kind;
      }
    }
    // The next kind uses the same names, so this one has to be gone before anything is looked up
    // again.
    opened->Destroy();
    game.Frame();
  }
}

// ---- Gallery

TEST_F(WidgetTest, AGalleryGoesOnByItself) {
  auto gallery = Open<Gallery>(R"(
    <object name="gallery" component="Image Clip ScrollView Gallery" color="clear" width="600" height="300"
            vertical="false" ChangeTime="1000" unselectedPage="General/dot_off" selectedPage="General/dot_on">
      <object name="content"><text name="1" width="600"/><text name="2" width="600"/><text name="3" width="600"/></object>
      <row name="pageSelectionIcons" y="-120"/>
    </object>)");
  gallery->StartSlider();
  auto& content = gallery->GetObject().Find("content")->place;
  // The content is placed by its middle: it stands at 600 for page 0, at 0 for page 1 and at -600
  // for page 2, which gives 1 - 600 / 600 = 0 and so on.
  auto page = [&] { return 1 - std::lround(content.AnchoredPosition().x / 600); };
  EXPECT_EQ(content.Width(), 1800);
  EXPECT_EQ(gallery->GetObject().Find("content/1")->place.AnchoredPosition().x, -600);
  EXPECT_EQ(page(), 0);

  float unit = Screen::Size().y / ReferenceSize.y;
  struct Case {
    float units;
    double seconds;
    int page;
  };
  // Way, time and the page expected after it: a flick on to 1, a drag too slow and short to leave
  // it, a flick wider than a page that still turns only one, and a flick back.
  for (auto& [units, seconds, wanted] :
       std::initializer_list<Case>{{-200, 0.2, 1}, {200, 0.5, 1}, {-800, 0.2, 2}, {150, 0.2, 1}}) {
    Swipe({units * unit, 0}, seconds);
    game.Run(1.5);
    EXPECT_EQ(page(), wanted) << units;
    EXPECT_EQ(World::Find("pageSelectionIcons")->Child(wanted)->Get<Image>()->sprite->name, "dot_on");
  }

  gallery->ChangeTime = 2;
  // These 1.5 s alone are less than the new ChangeTime; the time since the last swipe counts as
  // well.
  game.Run(1.5);
  EXPECT_EQ(page(), 2);
  game.Run(2);
  // After the last page the gallery starts over at the first instead of walking back.
  EXPECT_EQ(page(), 0);
}

}  // namespace
