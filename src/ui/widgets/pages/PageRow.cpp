/*
 * Turns drags, flicks and single steps into a wanted page, _page, and moves the view toward it.
 * Position() is where the view really stands, from 0 to 1, and may lag behind. During a drag _page
 * follows the nearest page; Slide() and the end of a drag set _lerp to mark that a glide is due.
 */
#include "ui/widgets/pages/PageRow.h"

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"

REGISTER_COMPONENT(PageRow);

void PageRow::OnEnabled() {
  if (View()) View()->OnPageTurn.AddOnly(this, &PageRow::Slide);
}

int PageRow::CountPages() const {
  return View() && View()->content ? View()->content->ChildCount() : 0;
}

// Of five pages, page 1 lies at 1 / 4 = 0.25. A single page lies at 0, without a division by zero.
float PageRow::PositionOf(int page) const {
  int last = CountPages() - 1;
  return last > 0 ? static_cast<float>(page) / static_cast<float>(last) : 0;
}

float PageRow::Position() const {
  Vec2 position = View()->Position();
  return IsUpright() ? position.y : position.x;
}

void PageRow::SetPosition(float position) {
  IsUpright() ? View()->SetVertical(position) : View()->SetHorizontal(position);
}

int PageRow::GetCurrentPage() const {
  int last = std::max(CountPages() - 1, 0);  // a long pull goes beyond it
  return std::clamp(static_cast<int>(std::nearbyint(Position() * static_cast<float>(last))), 0, last);
}

bool PageRow::IsHeld() const {
  return std::ranges::any_of(Input::Fingers(), [this](const Input::Finger& finger) {
    bool isLifted = finger.phase == TouchPhase::Ended || finger.phase == TouchPhase::Cancelled;
    return !isLifted && finger.touch.finger == _touch.finger && finger.touch.pressedAt == _touch.pressedAt;
  });
}

void PageRow::GlideToPage(float rate) {
  View()->Stop();  // what the finger gave it
  // At a rate of 5, a frame of 0.1 s covers half of the way left; the clamp keeps one of 0.3 s
  // from overshooting.
  float share = std::clamp(rate * static_cast<float>(Clock::Delta()), 0.f, 1.f);
  SetPosition(Position() + (PositionOf(_page) - Position()) * share);
}

void PageRow::Slide(int direction) {
  int step = (direction > 0) - (direction < 0);
  if ((step < 0 && _page == 0) || (step > 0 && _page + 1 == CountPages())) return;
  _lerp = true;
  _page += step;
  ShowButtons();
  OnStep();
}

void PageRow::OnDragBegin(const Touch&) {
  _drag = true;
  _dragTime = static_cast<float>(Clock::Time());
  _dragPage = _page;
}

void PageRow::OnDrag(const Touch&) {
  int nearest = GetCurrentPage();
  if (nearest == _page) return;
  _page = nearest;
  OnDragged();
}

void PageRow::OnDragEnd(const Touch& touch) {
  Vec2 way = touch.pressedAt - touch.screen;
  float pixels = IsUpright() ? way.y : way.x;
  if (IsFlick(std::abs(pixels), static_cast<float>(Clock::Time()) - _dragTime)) {
    int step = pixels > 0 ? 1 : -1;
    // If the drag went from page 1 to 2, _page returns to 1 so that Slide() makes the step and
    // tells it once. Were 2 the last page, Slide() would otherwise return without telling
    // anything.
    if ((_page - _dragPage) * step > 0) _page -= step;  // the finger has made this step already
    Slide(step);
  }
  _drag = false;
  _lerp = true;
}
