/*
 * Stacks the shown children of a scroll view, the last one on top, and lets a drag end on a panel.
 * OnLateFrame compares their number with _panels and calls Rebuild when it differs, which lays
 * them out around what the user was looking at. Drags and page turns both go through GoToPanel.
 * The scroll position is the content's y, 0 at the last panel and growing towards the first.
 */
#include "player/buttons/SimpleScrollSnap.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(SimpleScrollSnap);

namespace {

constexpr Vec2 Top{0.5f, 1};
constexpr const char* MakeRoom = "SimpleScrollSnap";

}  // namespace

int SimpleScrollSnap::CountPanels() const {
  int count = 0;
  content->ForEachChild([&](Object& child) { count += child.IsActive(); });
  return count;
}

int SimpleScrollSnap::NearestPanel() const {
  // With 5 panels of 200 and the content at 400, two have passed the top, which leaves panel 5 - 1
  // - 2 = 2. An empty list gives 0.
  int passed = static_cast<int>(std::lround(content->place.AnchoredPosition().y / panelHeight));
  return std::clamp(_panels - 1 - passed, 0, std::max(_panels - 1, 0));
}

// Of the one at the window's top, wherever it is to stand now, or of the next one if that has gone. Who hasn't scrolled
// sees the last panel, also a new one.
int SimpleScrollSnap::PanelsAbove(float scrolled) const {
  if (scrolled < panelHeight / 2) return 0;
  int above = _panels, found = 0;
  float least = 1.5f * panelHeight;
  content->ForEachChild([&](Object& panel) {
    if (!panel.IsActive()) return;
    --above;
    float distance = std::abs(panel.place.AnchoredPosition().y + panelHeight / 2 + scrolled);
    if (panel.place.AnchorMin() != Top || distance >= least) return;
    least = distance;
    found = above;
  });
  return found;
}

void SimpleScrollSnap::ShowEnd() {
  Animate({});
  content->place.SetAnchoredPosition({content->place.AnchoredPosition().x, 0});
}

void SimpleScrollSnap::Rebuild() {
  // A snap still running would pull the content to a target reckoned for the old panels.
  Animate({});
  Tweens::KillById(MakeRoom);
  _panels = CountPanels();
  const float scrolled = content->place.AnchoredPosition().y;
  content->place.SetHeight(std::max(panelHeight * _panels, GetPlace().Height()));
  const float kept = std::min(static_cast<float>(PanelsAbove(scrolled)) * panelHeight, Room().y);
  int above = _panels;
  content->ForEachChild([&](Object& panel) {
    if (!panel.IsActive()) return;
    const Vec2 to{0, -panelHeight * (--above + 0.5f)};
    const bool isNew = panel.place.AnchorMin() != Top;
    panel.place.SetAnchors(Top, Top);
    // The content is about to jump from scrolled to kept, so panels already laid out are shifted
    // by the difference and seem to stand still. If a sixth panel joins five at scrolled 400,
    // panel 2 has 3 above it, kept becomes 600, and its y goes from -500 to -700, already its
    // target.
    panel.place.SetAnchoredPosition(isNew ? to : panel.place.AnchoredPosition() + Vec2{0, scrolled - kept});
    if (panel.place.AnchoredPosition() != to) Tween::MoveAnchored(panel, to, 0.25).Id(MakeRoom);
  });
  content->place.SetAnchoredPosition({content->place.AnchoredPosition().x, kept});
  OnPanelChanged();
}

void SimpleScrollSnap::GoToPanel(int panel) {
  Vec2 to{content->place.AnchoredPosition().x, std::clamp((_panels - 1 - panel) * panelHeight, 0.f, Room().y)};
  Stop();
  Animate(Tween::MoveAnchored(content, to, 0.25).OnDone({this, [this] { OnPanelChanged(); }}));
}

void SimpleScrollSnap::OnDragEnd(const Touch& touch) {
  ScrollView::OnDragEnd(touch);
  GoToPanel(NearestPanel());
}

void SimpleScrollSnap::OnCreated() {
  OnPageTurn.Add({this, [this](int direction) { GoToPanel(NearestPanel() + direction); }});
}

// A button shows itself when its picture has come.
void SimpleScrollSnap::OnLateFrame() {
  if (CountPanels() != _panels) Rebuild();
  ScrollView::OnLateFrame();
}
