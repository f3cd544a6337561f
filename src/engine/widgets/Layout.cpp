/*
 * Places children in rows, columns and grids, and keeps boxes at a given aspect. Components enter
 * shared lists when switched on and leave them when switched off. ArrangeAll() compares a hash of
 * what each layout depends on with the one kept after its last arranging, and returns early if
 * none differs. Otherwise layouts are arranged from the inside out, in repeated passes, because a
 * new size of one can make its parent or child stale. A layout too small for its content may
 * instead take more room and scale itself down; that added room is subtracted wherever its parent
 * measures it.
 */
#include "engine/widgets/Layout.h"

#include <bit>

#include "engine/basics/Console.h"
#include "engine/content/Describe.h"

namespace engine {

REGISTER_COMPONENT(Layout);
REGISTER_COMPONENT(RowLayout);
REGISTER_COMPONENT(ColumnLayout);
REGISTER_COMPONENT(GridLayout);
REGISTER_COMPONENT(LayoutItem);
REGISTER_COMPONENT(AspectFitter);

namespace {

constexpr int MostPasses = 8;  // sizes that chase each other for ever shall not stop the game

// All that are shown. Few of them change in a frame; looking whether one did costs some nanoseconds for each child.
struct Shown {
  std::vector<Ref<Layout>> layouts;
  std::vector<Ref<AspectFitter>> fitters;
  std::vector<Ref<LayoutItem>> items;
};

Shown& AllShown() {
  static Shown shown;
  return shown;
}

template <class T>
void Remove(std::vector<Ref<T>>& list, const T* gone) {
  std::erase_if(list, [&](auto& each) { return each.GetEvenIfDying() == gone; });
}

// Depends on the order of the values, so two children that swap places give another hash. The
// product wraps around; the shift brings its upper bits down for the next round.
std::uint64_t Mix(std::uint64_t seen, std::uint64_t value) {
  seen = (seen ^ value) * 0x9E3779B97F4A7C15u;
  return seen ^ (seen >> 32);
}
std::uint64_t Mix(std::uint64_t seen, Vec2 value) {
  return Mix(seen, std::bit_cast<std::uint64_t>(value));
}

struct Child {
  Place* place;
  // The size leaves out the room a shrunk layout has added to itself.
  Vec2 size, addedRoom;
  LayoutItem* stretched;  // none: it keeps its size
};

std::vector<Child> ChildrenToPlace(const Object& object) {
  std::vector<Child> children;
  object.ForEachChild([&](Object& child) {
    if (!child.IsActive()) return;
    auto layout = child.Get<Layout>();
    // A child layout that was given 100 but took 200 and halved its scale counts as 100 here.
    // Otherwise the parent would make room for the size before scaling.
    Vec2 addedRoom = layout ? layout->AddedRoom() : Vec2{};
    Child each{&child.place, child.place.Size() - addedRoom, addedRoom, nullptr};
    if (auto item = child.Get<LayoutItem>(); item && item->IsEnabled()) {
      // An ignored child is left where it is and takes no space or gap.
      if (item->ignored) return;
      // Each axis by itself; a negative value leaves the child's own size, while zero is a real
      // size.
      if (item->wanted.x >= 0) each.size.x = item->wanted.x;
      if (item->wanted.y >= 0) each.size.y = item->wanted.y;
      if (item->stretch > 0) each.stretched = item.Get();
    }
    children.push_back(each);
  });
  return children;
}

// Positions count from the upper left corner, downwards.
void PutAt(const Child& child, Vec2 corner, Vec2 size) {
  Place& place = *child.place;
  Vec2 pivot = place.Pivot(), upperLeft{0, 1};
  // The place counts upwards from its anchor, the corner downwards, hence the minus. A corner of
  // (10, 20), a size of (100, 40) and a pivot in the middle give (60, -40).
  Vec2 position{corner.x + size.x * pivot.x, -corner.y - size.y * (1 - pivot.y)};
  if (place.AnchorMin() != upperLeft || place.AnchorMax() != upperLeft) place.SetAnchors(upperLeft, upperLeft);
  // Compared with the added room included, so a shrunk child that is given the same size again
  // keeps its larger one. Given another, it gets the plain size and AddedRoom() becomes zero.
  if (place.AddedSize() != size + child.addedRoom) place.SetAddedSize(size);
  if (place.AnchoredPosition() != position) place.SetAnchoredPosition(position);
}

Vec2 CornerOf(const Margins& margins) {
  return {margins.left, margins.top};
}
Vec2 SumOf(const Margins& margins) {
  return {margins.left + margins.right, margins.top + margins.bottom};
}
Vec2 ShareOf(Align align) {
  // Reads the enumerators as three rows of three, so their order matters: 5 is column 2, row 1,
  // and gives (1, 0.5).
  int column = static_cast<int>(align) % 3, row = static_cast<int>(align) / 3;
  return {static_cast<float>(column) / 2, static_cast<float>(row) / 2};
}

// A row or a column.
struct Line {
  // Pointers to x or y, so that the same code serves rows and columns.
  float Vec2::*along;
  float Vec2::*across;
  float spacing;
  bool stretchesAcross;

  std::vector<Child> ChildrenOf(const Layout& layout) const {
    auto children = ChildrenToPlace(layout.GetObject());
    // Arrange() writes the stretched size into the child, so its present size may hold an earlier
    // share. Starting from that would let it grow with each pass.
    for (auto& child : children)
      if (child.stretched) child.size.*along = child.stretched->OwnSizeOf(child.size.*along);
    return children;
  }

  Vec2 Needed(const std::vector<Child>& children, const Margins& margins) const {
    Vec2 needed;
    for (auto& child : children) {
      needed.*along += child.size.*along;
      needed.*across = std::max(needed.*across, child.size.*across);
    }
    // Three children of 50, 60 and 70 with a spacing of 10 need 200 and the margins. Without the
    // check, an empty list would wrap around at size() - 1.
    if (!children.empty()) needed.*along += spacing * static_cast<float>(children.size() - 1);
    return needed + SumOf(margins);
  }

  void Arrange(const Layout& layout) const {
    auto children = ChildrenOf(layout);
    Place& place = layout.GetPlace();
    Vec2 needed = Needed(children, layout.margins);
    // Comes before the room left is measured, which is then nothing, so no child is stretched.
    if (layout.fitsItself) {
      Vec2 size = place.Size();
      size.*along = needed.*along;
      place.SetSize(size);
    }
    // Negative if the children don't fit. They are not squeezed: with 100 of room, 140 needed and
    // centred, the first starts 20 before the margin.
    float left = place.Size().*along - needed.*along, stretches = 0;
    for (auto& child : children)
      if (child.stretched) stretches += child.stretched->stretch;
    // Shares out the room in proportion: 60 left over for stretches of 1 and 2 adds 20 and 40.
    // Nothing remains for the alignment then.
    if (stretches > 0 && left > 0) {
      for (auto& child : children) {
        if (!child.stretched) continue;
        float own = child.size.*along;
        child.size.*along += left * child.stretched->stretch / stretches;
        child.stretched->NoteStretch(own, child.size.*along);
      }
      left = 0;
    }
    Vec2 share = ShareOf(layout.align), corner = CornerOf(layout.margins);
    float breadth = place.Size().*across - SumOf(layout.margins).*across;
    corner.*along += left * share.*along;
    for (auto& child : children) {
      if (stretchesAcross) child.size.*across = breadth;
      Vec2 at = corner;
      at.*across += (breadth - child.size.*across) * share.*across;
      PutAt(child, at, child.size);
      corner.*along += child.size.*along + spacing;
    }
  }
};

Line LineOf(const RowLayout& row) {
  return {&Vec2::x, &Vec2::y, row.spacing, row.stretchAcross};
}
Line LineOf(const ColumnLayout& column) {
  return {&Vec2::y, &Vec2::x, column.spacing, column.stretchAcross};
}

int DepthOf(const Component& component) {
  int depth = 0;
  for (auto parent = component.GetObject().Parent(); parent; parent = parent->Parent()) ++depth;
  return depth;
}

}  // namespace

// Arranges layouts until nothing changes any more: an inner one may give the outer one another size, and the other way
// round.
struct LayoutRound {
  std::vector<Ref<Layout>> innerFirst;
  std::vector<Ref<AspectFitter>> fitters;

  void Gather(const Object& object) {
    object.ForEachChild([&](Object& child) {
      // Children go before the object's own components, which yields the inner layouts first.
      if (child.IsActive()) Gather(child);
    });
    object.ForEachComponent([&](Component& component) {
      if (!component.IsEnabled()) return;
      if (auto* layout = dynamic_cast<Layout*>(&component)) innerFirst.emplace_back(layout);
      if (auto* fitter = dynamic_cast<AspectFitter*>(&component)) fitters.emplace_back(fitter);
    });
  }

  static bool IsStale(const Layout& layout) { return layout._seen != layout.Look(); }
  static void Arrange(Layout& layout) {
    Guard("arranging a layout", [&] { layout.ArrangeChildren(); });
    // Taken after arranging, since that changes the sizes which go into the hash; an earlier one
    // would leave the layout stale at once.
    layout._seen = layout.Look();
  }

  void Settle() {
    for (int pass = 0; pass < MostPasses; ++pass) {
      bool changed = false;
      // Fitted anew in each pass, as a layout may have resized their parents. A fitter's change
      // needs no note of its own: it alters the hash of the layout that holds it.
      for (auto& fitter : fitters)
        if (fitter) fitter->Fit();
      for (auto& layout : innerFirst) {
        if (!layout || !IsStale(*layout)) continue;
        Arrange(*layout);
        changed = true;
      }
      // If the passes run out instead, what is still stale keeps its old hash and is taken up
      // again by the next ArrangeAll().
      if (!changed) return;
    }
  }

  static void NoticeItems() {
    for (auto& item : AllShown().items) {
      if (!item) continue;
      // These values are not part of Look(), so a change in them has to reset the parent's hash by
      // hand.
      std::uint64_t seen = Mix(Mix(item->ignored, item->wanted), Vec2{item->stretch, 0});
      if (seen != std::exchange(item->_seen, seen)) item->TellLayout();
    }
  }
};

// ---- Layout

std::uint64_t Layout::Look() const {
  // The three settings are packed without overlap: alignment 2, shrinking, not fitting itself
  // gives 8 + 2 + 0 + 1 = 11.
  std::uint64_t seen =
      Mix(Mix(Settings(), GetPlace().Size()), static_cast<std::uint64_t>(align) * 4 + shrinks * 2 + fitsItself + 1);
  // The scale matters only while shrunk, so that a change made elsewhere leads to a new shrinking.
  if (_shrunk.addedRoom != Vec2{}) seen = Mix(seen, GetPlace().LocalScale());
  seen = Mix(Mix(seen, Vec2{margins.left, margins.top}), Vec2{margins.right, margins.bottom});
  // Address and size of the active children, in order: adding, hiding, swapping or resizing one is
  // noticed, moving one is not.
  GetObject().ForEachChild([&](Object& child) {
    if (child.IsActive()) seen = Mix(Mix(seen, reinterpret_cast<std::uintptr_t>(&child)), child.place.Size());
  });
  return seen;
}

Vec2 Layout::AddedRoom() const {
  // Once somebody has set another size, that size is the given one and holds no added room.
  return GetPlace().AddedSize() == _shrunk.size ? _shrunk.addedRoom : Vec2{};
}

void Layout::GrowBack() {
  if (_shrunk.addedRoom == Vec2{}) return;
  Place& place = GetPlace();
  place.SetSize(place.Size() - AddedRoom());
  // A scale that was changed since the shrinking is left alone.
  if (place.LocalScale() == _shrunk.scale) place.SetLocalScale(_shrunk.givenScale);
  _shrunk = {};
}

void Layout::ShrinkAlong(float Vec2::*axis) {
  Place& place = GetPlace();
  Vec2 given = place.Size() - AddedRoom(), size = given;
  // Given 100 and needing 200, it takes 200 and half the scale, so it looks 100 long. It does not
  // go below the given size, and a given size of zero is left out because the scale would become
  // zero.
  if (shrinks && !fitsItself && given.*axis > 0) size.*axis = std::max(given.*axis, NeededSize().*axis);
  // Neither anything to shrink nor an earlier shrinking to undo.
  if (size == given && _shrunk.addedRoom == Vec2{}) return;
  // Starts from the scale before the last shrinking; otherwise a second round would make a half
  // into a quarter.
  Vec2 scale = place.LocalScale() == _shrunk.scale ? _shrunk.givenScale : place.LocalScale();
  place.SetSize(size);
  place.SetLocalScale(size == given ? scale : scale * (given.*axis / size.*axis));
  // Size and scale are read back from the place, so that the later comparisons for equality hold
  // exactly.
  _shrunk = {size - given, scale, place.AddedSize(), place.LocalScale()};
}

void Layout::Arrange() {
  LayoutRound round;
  round.Gather(GetObject());
  // Each one once, stale or not; only then does Settle() go by the hashes.
  for (auto& layout : round.innerFirst) LayoutRound::Arrange(*layout);
  round.Settle();
}

void Layout::ArrangeAll() {
  // Must come before the check for stale layouts, since it resets the hashes which that check
  // reads.
  LayoutRound::NoticeItems();
  Shown& shown = AllShown();
  for (auto& fitter : shown.fitters)
    if (fitter) fitter->Fit();
  auto isStale = [](const Ref<Layout>& layout) { return layout && LayoutRound::IsStale(*layout); };
  if (std::none_of(shown.layouts.begin(), shown.layouts.end(), isStale)) return;

  LayoutRound round{shown.layouts, shown.fitters};
  std::vector<std::pair<int, Ref<Layout>>> byDepth;
  // Negative depths sort the deepest first: -3 comes before -1. Those of equal depth keep the
  // order in which they were switched on.
  for (auto& layout : shown.layouts)
    if (layout) byDepth.emplace_back(-DepthOf(*layout), layout);
  std::stable_sort(byDepth.begin(), byDepth.end(), [](auto& a, auto& b) { return a.first < b.first; });
  round.innerFirst.clear();
  for (auto& [depth, layout] : byDepth) round.innerFirst.push_back(layout);
  round.Settle();
}

void Layout::OnEnabled() {
  // Makes the layout count as stale in the next round, even if nothing changed while it was off.
  _seen = 0;
  AllShown().layouts.emplace_back(*this);
}
void Layout::OnDisabled() {
  Remove(AllShown().layouts, this);
}

// ---- LayoutItem

void LayoutItem::TellLayout() const {
  // Only a layout directly on the parent places this item, so none further up is told.
  if (auto parent = GetObject().Parent())
    if (auto layout = parent->Get<Layout>()) layout->_seen = 0;
}
void LayoutItem::OnEnabled() {
  AllShown().items.emplace_back(*this);
  TellLayout();
}
void LayoutItem::OnDisabled() {
  Remove(AllShown().items, this);
  TellLayout();
}

// ---- Row and column

Vec2 RowLayout::NeededSize() const {
  return LineOf(*this).Needed(LineOf(*this).ChildrenOf(*this), margins);
}
void RowLayout::ArrangeChildren() {
  // Must come first: the line is then arranged in the enlarged room.
  ShrinkAlong(&Vec2::x);
  LineOf(*this).Arrange(*this);
}
std::uint64_t RowLayout::Settings() const {
  return Mix(stretchAcross, Vec2{spacing, 0});
}

Vec2 ColumnLayout::NeededSize() const {
  return LineOf(*this).Needed(LineOf(*this).ChildrenOf(*this), margins);
}
void ColumnLayout::ArrangeChildren() {
  ShrinkAlong(&Vec2::y);
  LineOf(*this).Arrange(*this);
}
std::uint64_t ColumnLayout::Settings() const {
  return Mix(stretchAcross, Vec2{spacing, 0});
}

// ---- Grid

GridLayout::Shape GridLayout::ShapeFor(int count) const {
  // One spacing is added because a row has one gap fewer than cells: 320 wide with cells of 100
  // and gaps of 10 gives 330 / 110 = 3. The small addition below keeps rounding from losing a
  // column that just fits.
  float room = GetPlace().Width() - SumOf(margins).x + spacing.x, step = cell.x + spacing.x;
  int across = columns > 0 ? columns : step > 0 ? std::max(1, static_cast<int>(room / step + 0.001f)) : 1;
  int down = rows;
  if (rows > 0) {
    // Rounded up: 7 children in 3 rows need 3 columns.
    across = (count + rows - 1) / rows;
    down = std::min(rows, count);
  } else {
    down = (count + across - 1) / across;
    // Only after the division above, which would otherwise divide by zero without children. Two
    // children in a grid of 4 columns make it 2 wide, so they are aligned as a pair.
    across = std::min(across, count);
  }
  Vec2 size = (cell + spacing) * Vec2{static_cast<float>(across), static_cast<float>(down)} - spacing;
  // Without children the formula would give a negative spacing, so the size is zero.
  return {across, down, count > 0 ? size : Vec2{}};
}

Vec2 GridLayout::NeededSize() const {
  return ShapeFor(static_cast<int>(ChildrenToPlace(GetObject()).size())).size + SumOf(margins);
}

void GridLayout::ArrangeChildren() {
  auto children = ChildrenToPlace(GetObject());
  Shape shape = ShapeFor(static_cast<int>(children.size()));
  Vec2 needed = shape.size + SumOf(margins);
  // Fixed rows grow sideways; otherwise the number of columns may depend on the width, so the
  // height follows.
  if (fitsItself) rows > 0 ? GetPlace().SetWidth(needed.x) : GetPlace().SetHeight(needed.y);
  Vec2 corner = CornerOf(margins) + (GetPlace().Size() - needed) * ShareOf(align);
  int count = static_cast<int>(children.size());
  for (int i = 0; i < count; ++i) {
    // Fixed rows fill column after column, otherwise row after row. Child 5 is in column 2, row 1
    // with 2 rows, but in column 1, row 1 with 4 columns.
    int column = rows > 0 ? i / rows : i % shape.columns, row = rows > 0 ? i % rows : i / shape.columns;
    // Five children in 3 columns leave one gap; centred, the last row moves right by half a step.
    Vec2 steps{static_cast<float>(column), static_cast<float>(row)};
    // A last row with gaps is aligned like the whole.
    if (rows == 0 && row == shape.rows - 1)
      steps.x += static_cast<float>(shape.columns * shape.rows - count) * ShareOf(align).x;
    // Each child gets the cell's size, whatever its LayoutItem wants.
    PutAt(children[static_cast<size_t>(i)], corner + (cell + spacing) * steps, cell);
  }
}

std::uint64_t GridLayout::Settings() const {
  // Columns fill the upper half, rows the lower. The cast to 32 bits keeps a negative number of
  // rows from spilling into the upper half.
  return Mix(Mix(static_cast<std::uint64_t>(columns) << 32 | static_cast<std::uint32_t>(rows), cell), spacing);
}

// ---- AspectFitter

void AspectFitter::Fit() {
  Place& place = GetPlace();
  // Written this way round it also turns away a NaN, besides zero and negative values.
  if (!(aspect > 0)) return;
  Vec2 size = place.Size();
  auto parent = GetObject().Parent();
  if (mode == AspectMode::WidthSetsHeight) {
    size.y = size.x / aspect;
  } else if (mode == AspectMode::HeightSetsWidth) {
    size.x = size.y * aspect;
  } else if (parent) {
    Vec2 outer = parent->place.Size(), middle{0.5f, 0.5f};
    // In a parent of 200 by 100 with aspect 1, FitParent lets the height lead and gives 100 by
    // 100, which fits inside. The other mode turns the choice round: 200 by 200, which covers it.
    bool widthLeads = (outer.x < outer.y * aspect) == (mode == AspectMode::FitParent);
    size = widthLeads ? Vec2{outer.x, outer.x / aspect} : Vec2{outer.y * aspect, outer.y};
    if (place.AnchorMin() != middle || place.AnchorMax() != middle) place.SetAnchors(middle, middle);
    // Makes up for the pivot, so that the box is centred: with the pivot at the lower left and a
    // width of 100, x becomes -50.
    Vec2 position = size * (place.Pivot() - middle);
    if (place.AnchoredPosition() != position) place.SetAnchoredPosition(position);
  }
  place.SetSize(size);
}

void AspectFitter::OnEnabled() {
  AllShown().fitters.emplace_back(*this);
  Fit();
}
void AspectFitter::OnDisabled() {
  Remove(AllShown().fitters, this);
}

}  // namespace engine
