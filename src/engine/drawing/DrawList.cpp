/*
 * Walks the trees of all scenes and lists the graphics to draw from back to front. Look hands a
 * record of what surrounds an object down the tree, and AddGraphic writes it into an item. Items
 * and nested buckets are entered in buckets, which Flatten sorts and unfolds into the final order.
 * Buckets are named by index, since their list may grow and move during the walk.
 */
#include "engine/drawing/DrawList.h"

#include "engine/drawing/Newcomers.h"
#include "engine/motion/Sway.h"

namespace engine {

void DrawList::Gather() {
  _items.clear();
  _ordered.clear();
  // Only the count goes back: the buckets stay and keep the memory of their entries.
  _bucketCount = 0;
  _areAnyHidden = Newcomers::AreAnyHidden();
  Vec2 size = Screen::Size();
  // View 0 is the screen's own, for canvases and for scenes without a camera. Bucket 0 is the
  // world; it must come first, as other code counts on its number.
  _views.assign(1, ScreenView());
  AddBucket(-1, {}, false);
  for (Scene* scene : World::Scenes()) {
    Around around{.window = {{0, 0}, size}};
    if (auto camera = Camera::Of(scene->Root())) {
      around.view = static_cast<int>(_views.size());
      _views.push_back(camera->View());
    }
    Look(scene->Root(), around);
  }
  Flatten(0);
}

// The surroundings come as a copy, so changes reach the children but not the siblings. An inactive
// object ends the walk for all below it.
void DrawList::Look(const Object& object, Around around) {
  if (!object.IsActiveInScene()) return;
  if (const Sway* sway = object.place.Swaying()) {
    Lean lean = sway->Sum();
    around.tint = around.tint * lean.tint;
    around.stretch = around.stretch * lean.stretch;
  }
  if (_areAnyHidden && !around.isHidden) around.isHidden = Newcomers::IsHidden(object);
  const ScratchMask* mask = nullptr;
  const Clip* clip = nullptr;
  bool draws = false;
  // Settings are gathered before graphics are added, so a fade group works on its object's
  // graphics even when it is listed after them.
  object.ForEachComponent([&](Component& component) {
    if (!component.IsActiveAndEnabled()) return;
    switch (component._drawRole) {
      case Component::DrawRole::None:
        break;
      case Component::DrawRole::Graphic:
        draws = true;
        break;
      case Component::DrawRole::Canvas:
        EnterCanvas(static_cast<const Canvas&>(component), around);
        break;
      case Component::DrawRole::Clip:
        clip = static_cast<const Clip*>(&component);
        break;
      case Component::DrawRole::ScratchMask:
        mask = static_cast<const ScratchMask*>(&component);
        break;
      case Component::DrawRole::FadeGroup: {
        auto& group = static_cast<const FadeGroup&>(component);
        // Alphas multiply down the tree, 0.5 in 0.5 giving 0.25, unless the group ignores its
        // parents.
        around.alpha = group.ignoresParents ? group.Alpha() : around.alpha * group.Alpha();
        bool takesTouches = group.takesTouches && group.Alpha() > 0;  // what nobody sees covers nothing
        around.groupsTakeTouches = takesTouches && (group.ignoresParents || around.groupsTakeTouches);
        break;
      }
      case Component::DrawRole::SortingGroup:
        around.bucket = AddBucket(around.bucket, static_cast<const SortingGroup&>(component).layer, false);
        break;
    }
  });
  if (draws)
    object.ForEachComponent([&](Component& component) {
      if (component._drawRole == Component::DrawRole::Graphic && component.IsActiveAndEnabled())
        AddGraphic(static_cast<Graphic&>(component), mask, around);
    });
  // Set after the object's own graphics were added: its clip holds for the children only, and can
  // only narrow the window. The mask does not go down at all.
  if (clip) around.window = around.window.Intersect(WindowOf(*clip, around.view));
  object.ForEachChild([&](Object& child) { Look(child, around); });
}

void DrawList::AddGraphic(Graphic& graphic, const ScratchMask* mask, const Around& around) {
  // A clip of its own replaces the inherited window and is not cut with it.
  Box clipped = graphic.ownClip ? WindowOf(*graphic.ownClip, around.view) : around.window;
  Item& item = _items.emplace_back();
  item.graphic = &graphic;
  item.mask = mask;
  item.view = around.view;
  item.window = graphic.clipping == Clipping::Inside ? clipped : Box{{0, 0}, Screen::Size()};
  item.takesTouches = graphic.takesTouches && around.canvasTakesTouches && around.groupsTakeTouches;
  item.alpha = around.alpha;
  item.restingScale = around.restingScale;
  item.tint = around.tint;
  item.stretch = around.stretch;
  item.isHidden = around.isHidden;
  if (graphic.clipping == Clipping::Outside) item.hole = clipped;
  Add(around.bucket, graphic.OwnLayer(), static_cast<int>(_items.size()) - 1, -1);
}

Box DrawList::WindowOf(const Clip& clip, int view) const {
  // For a clip that is turned this is the upright box around it.
  return (View(view) * clip.GetPlace().ToWorld()).Around(clip.WindowBox());
}

void DrawList::EnterCanvas(const Canvas& canvas, Around& around) {
  // A canvas within another stays in the order of the outer one unless it has its own layer; it
  // can only take touches away.
  if (around.onCanvas && !canvas.ownLayer) {
    around.canvasTakesTouches &= canvas.takesTouches;
    return;
  }
  around.canvasTakesTouches = canvas.takesTouches;
  // Entered in the world and not in the outer canvas. View and window start afresh, while alpha,
  // tint and the resting scale of the outermost canvas stay.
  around.bucket = AddBucket(0, canvas.layer, true);
  around.view = 0;
  around.window = {{0, 0}, Screen::Size()};
  if (!around.onCanvas) around.restingScale = View(0).xAxis.x * canvas.GetPlace().WorldScale().x;
  around.onCanvas = true;
}

int DrawList::AddBucket(int parent, const Layer& layer, bool isCanvas) {
  int index = _bucketCount++;
  if (_buckets.size() < static_cast<size_t>(_bucketCount)) _buckets.emplace_back();
  _buckets[static_cast<size_t>(index)].entries.clear();
  _buckets[static_cast<size_t>(index)].isCanvas = isCanvas;
  if (parent >= 0) Add(parent, &layer, -1, index);
  return index;
}

// A named layer leaves the canvas: it counts among all that lies in the world.
void DrawList::Add(int bucket, const Layer* layer, int item, int newBucket) {
  bool isNamed = layer && !layer->name.empty();
  // A sorting group is no canvas, so a named layer inside one stays in the group.
  if (isNamed && _buckets[static_cast<size_t>(bucket)].isCanvas) bucket = 0;
  _buckets[static_cast<size_t>(bucket)].entries.push_back(
      {isNamed ? Layers::IndexOf(layer->name) : 0, layer ? layer->order : 0, item, newBucket});
}

// Sorts by layer, then by order; equals keep the order of the tree, which is why the sort must be
// stable. A nested bucket is unfolded where its entry stands, so nothing from outside gets between
// its items.
void DrawList::Flatten(int index) {
  auto& entries = _buckets[static_cast<size_t>(index)].entries;
  auto isBehind = [](const Entry& a, const Entry& b) {
    return a.layer != b.layer ? a.layer < b.layer : a.order < b.order;
  };
  if (!std::is_sorted(entries.begin(), entries.end(), isBehind))
    std::stable_sort(entries.begin(), entries.end(), isBehind);
  for (const Entry& entry : entries) {
    if (entry.bucket >= 0)
      Flatten(entry.bucket);
    else
      _ordered.push_back(_items[static_cast<size_t>(entry.item)]);
  }
}

}  // namespace engine
