/*
 * Tests that build small trees of objects, run a layout round with ArrangeAll or Arrange, and
 * compare the places that result. The fixture's helpers make a layout on an object of a given
 * size, hang plain children below it and write the children's corners as text. Several tests
 * change one thing after another on the same objects, so that each expectation also depends on the
 * rounds before it.
 */
#include "engine/widgets/Layout.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

class LayoutTest : public testing::Test {
 protected:
  // ArrangeAll is static and takes no fixture, so that objects left over from one test could join
  // the rounds of the next.
  void TearDown() override { World::Clear(); }
  template <class T>
  Ref<T> Make(Vec2 size, Ref<Object> parent = {}) {
    auto layout = Object::Make("layout", parent)->Add<T>();
    layout->GetPlace().SetSize(size);
    return layout;
  }
  template <class T>
  Ref<Object> AddChild(const Ref<T>& layout, Vec2 size = {100, 50}) {
    auto child = Object::Make("child", layout->GetObject());
    child->place.SetSize(size);
    return child;
  }
  // The corners of its shown children, from the layout's upper left one, x to the right and y down.
  template <class T>
  static std::string Corners(const Ref<T>& layout) {
    // Local y runs upwards, hence the y subtracted from the top edge. Sizes count unscaled here,
    // and each corner is followed by a space, which is why the expected texts end with one.
    std::string all;
    Box box = layout->GetPlace().LocalBox();
    for (auto& child : layout->GetObject().Children()) {
      if (!child->IsActive()) continue;
      Vec2 corner = child->place.LocalPosition() + Vec2{child->place.LocalBox().min.x, child->place.LocalBox().max.y};
      all += fmt::format("{},{} ", corner.x - box.min.x, box.max.y - corner.y);
    }
    return all;
  }
};

TEST_F(LayoutTest, AGridClosesUpOverHiddenAndDyingChildren) {
  auto grid = Make<GridLayout>({350, 400});
  grid->spacing = {10, 20};
  std::vector<Ref<Object>> children;
  for (int i = 0; i < 6; ++i) children.push_back(AddChild(grid));
  Layout::ArrangeAll();
  // Three cells of 100 with two gaps of 10 take 320 of the 350, a fourth would need 430. The
  // second line starts at 100 + 20.
  EXPECT_EQ(Corners(grid), "0,0 110,0 220,0 0,120 110,120 220,120 ");
  children[0]->SetActive(false);
  children[3]->Destroy();
  children[5]->MoveFirst();
  Layout::ArrangeAll();
  // Four are left in the order 5, 1, 2, 4. The hidden one and the destroyed one keep no empty
  // cell.
  EXPECT_EQ(Corners(grid), "0,0 110,0 220,0 0,120 ");
  grid->align = Align::TopCenter;
  Layout::ArrangeAll();
  // Each line is centred on its own: the full one has (350 - 320) / 2 = 15 before it, the single
  // cell (350 - 100) / 2 = 125.
  EXPECT_EQ(Corners(grid), "15,0 125,0 235,0 125,120 ");
  grid->rows = 1;
  grid->fitsItself = true;
  Layout::ArrangeAll();
  // One row of four needs 4 * 100 + 3 * 10 = 430. The height is not along its axis and stays.
  EXPECT_EQ(grid->GetPlace().Size(), (Vec2{430, 400}));
}

TEST_F(LayoutTest, RowsKeepSpacingMarginsAndShares) {
  auto row = Make<RowLayout>({600, 100});
  row->spacing = -10;
  row->margins = {20, 5, 0, 15};
  row->align = Align::MiddleCenter;
  AddChild(row), AddChild(row, {200, 40});
  Layout::ArrangeAll();
  // The margins leave 580 by 80. Both children take 100 + 200 - 10 = 290, so the first starts at
  // 20 + 290 / 2 = 165 and the second at 165 + 100 - 10 = 255. Down, it is 5 + (80 - 50) / 2 = 20
  // and 5 + (80 - 40) / 2 = 25.
  EXPECT_EQ(Corners(row), "165,20 255,25 ");
  auto item = row->GetObject().Child(0)->Add<LayoutItem>();
  item->stretch = 1;
  row->stretchAcross = true;
  Layout::ArrangeAll();
  EXPECT_EQ(Corners(row), "20,5 400,5 ");
  // The share is all that the other child leaves: 580 - 200 + 10 = 390, and the height is 100 - 5
  // - 15.
  EXPECT_EQ(item->GetPlace().Size(), (Vec2{390, 80}));
  item->ignored = true;
  Layout::ArrangeAll();
  // Alone, the second child is centred between 20 and 600, at 310 from the left edge, which is 10
  // right of the row's middle.
  EXPECT_EQ(row->GetObject().Child(1)->place.LocalPosition().x, 10);
}

TEST_F(LayoutTest, AStretchedChildGivesRoomBackWhenThereIsLess) {
  auto row = Make<RowLayout>({600, 100});
  auto child = AddChild(row);
  AddChild(row, {200, 50});
  child->Add<LayoutItem>()->stretch = 1;
  for (float width : {600.f, 350.f, 200.f, 600.f}) {  // the third has no room even for their own sizes
    row->GetPlace().SetSize({width, 100});
    Layout::ArrangeAll();
    // 400, 150, 100 and 400: the child counts from its own 100 in each round, not from the width
    // it was stretched to before.
    EXPECT_EQ(child->place.Width(), std::max(width - 200, 100.f));
    // Both need 300 at least, so only the width of 200 makes the row smaller, to two thirds.
    EXPECT_NEAR(row->GetPlace().LocalScale().x, std::min(width / 300, 1.f), 0.001f);
  }
}

TEST_F(LayoutTest, ARowIsSmallerOnlyWhileItHasNoRoom) {
  auto outer = Make<ColumnLayout>({500, 500});
  auto row = Make<RowLayout>({200, 50}, outer->GetObject());
  Place& place = row->GetPlace();
  auto shownWith = [&](int children) {
    row->GetObject().DestroyChildren();
    for (int i = 0; i < children; ++i) AddChild(row, {100, 50});
    Layout::ArrangeAll();
    return std::pair{place.LocalScale().x, place.LocalPosition().x};
  };
  auto usual = shownWith(2);
  EXPECT_EQ(usual.first, 1);
  // Four children need 400 in a row of 200. The smaller row still lies where the usual one did in
  // its column.
  EXPECT_EQ(shownWith(4), std::pair(0.5f, usual.second));
  place.SetLocalScale(2);  // as a clip does in each frame
  Layout::ArrangeAll();
  // A scale set from outside counts as newly given, and shrinking multiplies it: 2 * 200 / 400 =
  // 1.
  EXPECT_EQ(place.LocalScale().x, 1);
  place.SetSize({100, 50});
  Layout::ArrangeAll();
  // The same holds for a new size: 2 * 100 / 400 = 0.5.
  EXPECT_EQ(place.LocalScale().x, 0.5f);
  // One child fits into 100, so the given scale of 2 comes back.
  EXPECT_EQ(shownWith(1).first, 2);
  row->shrinks = false;
  EXPECT_EQ(shownWith(4).first, 2);
  EXPECT_EQ(place.Width(), 100);
}

TEST_F(LayoutTest, SizesAreRightStraightAfterAForcedArrange) {
  // A list of panels that are as high as their rows, in a row that gives them their width.
  auto list = Make<ColumnLayout>({300, 0});
  list->fitsItself = true;
  list->stretchAcross = true;
  auto panel = Make<ColumnLayout>({10, 10}, list->GetObject());
  panel->fitsItself = true;
  panel->stretchAcross = true;
  auto text = AddChild(panel), picture = AddChild(panel);
  auto fitter = picture->Add<AspectFitter>();
  fitter->mode = AspectMode::WidthSetsHeight;
  fitter->aspect = 2;
  list->Arrange();
  EXPECT_EQ(text->place.Size(), (Vec2{300, 50}));
  // The width goes down from the list and the heights come back up: the text keeps 50, the picture
  // gets 300 / 2 = 150, and the panel is 200 high.
  EXPECT_EQ(panel->GetPlace().Size(), (Vec2{300, 200}));
  EXPECT_EQ(list->GetPlace().Size(), (Vec2{300, 200}));
}

TEST_F(LayoutTest, AnIdleLayoutMovesNothing) {
  auto row = Make<RowLayout>({600, 100});
  auto child = AddChild(row);
  Layout::ArrangeAll();
  unsigned version = child->place.Version();
  Layout::ArrangeAll();
  EXPECT_EQ(child->place.Version(), version);
  child->place.SetAnchoredPosition({500, 0});  // a tween may carry it away
  Layout::ArrangeAll();
  EXPECT_EQ(child->place.AnchoredPosition().x, 500);
  // Switched off and on it arranges again.
  row->SetEnabled(false);
  row->SetEnabled(true);
  Layout::ArrangeAll();
  // The middle of a child 100 wide that lies at the left edge again.
  EXPECT_EQ(child->place.AnchoredPosition().x, 50);
}

TEST_F(LayoutTest, AFitterKeepsItsProportion) {
  auto parent = Object::Make("parent");
  parent->place.SetSize({400, 100});
  auto fitter = Object::Make("fitter", parent)->Add<AspectFitter>();
  fitter->aspect = 2;
  Layout::ArrangeAll();
  EXPECT_EQ(fitter->GetPlace().Size(), (Vec2{200, 100}));
  fitter->mode = AspectMode::CoverParent;
  Layout::ArrangeAll();
  // To cover 400 by 100 at two to one, the width decides and the height runs over; to fit, it was
  // the height.
  EXPECT_EQ(fitter->GetPlace().Size(), (Vec2{400, 200}));
}

}  // namespace
}  // namespace engine
