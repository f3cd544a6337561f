/*
 * Shows one page of a row, by a jump or by a glide, and keeps dots and arrows in step with it.
 * Initialize gathers the dots, picks the opening page and only then lets OnFrame work. The number
 * of dots, not of pages, bounds the glide and tells where the next arrow ends.
 */
#include "ui/widgets/pages/HorizontalScrollSnap.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"

namespace Assets::SimpleSlider::Scripts {

REGISTER_COMPONENT(HorizontalScrollSnap);

void HorizontalScrollSnap::Initialize(bool random) {
  if (prevBtn) prevBtn->GetObject().SetActive(false);
  ScrollRect->SetHorizontal(0);
  // Before any page is shown, because the dots are found through this list.
  setPageToggles();
  if (random)
    ShowRandom();
  else if (GetSpsefhic() > 0)
    ShowSpsefhicPage(GetSpsefhic());
  UpdatePaginator(_page);
  SetEnabled(true);
  enable = true;
  CheckBtns();
  // Five dots tell 4.
  OnInitialize(CountDots() - 1);
}

void HorizontalScrollSnap::setPageToggles() {
  _pageToggles.clear();
  if (Pagination) _pageToggles = Pagination->GetAllInChildren<Toggle>(true);
}

// ---- Jumps

void HorizontalScrollSnap::JumpTo(int page) {
  _lerp = false;
  _page = page;
  ScrollRect->SetHorizontal(PositionOf(page));
}

void HorizontalScrollSnap::ShowSpsefhicPage(int page) {
  if (CountPages() < 2) return;
  if (IsDotOff(page)) UpdatePaginator(page);
  JumpTo(page);
}

void HorizontalScrollSnap::ReopenShowSpsefhic(int page) {
  ShowSpsefhicPage(page);
  CheckBtns();
}

void HorizontalScrollSnap::ShowRandom() {
  if (CountPages() < 2) return;
  // Draws again until the page differs, which ends only because there are at least two.
  int page = _page;
  while (page == _page) page = static_cast<int>(Random::Int(0, CountPages()));
  JumpTo(page);
}

// ---- Dots and arrows

bool HorizontalScrollSnap::IsDotOff(int page) const {
  // True only for a dot that exists and is off, so callers can skip an update that would change
  // nothing.
  return Pagination && page >= 0 && page < CountDots() && _pageToggles[page] && !_pageToggles[page]->IsOn();
}

void HorizontalScrollSnap::UpdatePaginator(int page) {
  if (page < 0 || page >= CountDots() || !Pagination) return;
  // An empty entry still counts, so the dots after it keep their index.
  for (int i = 0; auto& toggle : _pageToggles) {
    bool isOn = i++ == page;
    if (toggle) toggle->SetOn(isOn);
  }
}

void HorizontalScrollSnap::CheckBtns() {
  if (prevBtn) prevBtn->GetObject().SetActive(_page != 0);
  // With five dots it goes at page 4. Without dots it is left as it was.
  if (nextBtn && CountDots() > 0) nextBtn->GetObject().SetActive(CountDots() != _page + 1);
}

// They stay hidden only until the next CheckBtns.
void HorizontalScrollSnap::RemoveBtns() {
  for (auto& button : {prevBtn, nextBtn})
    if (button) button->GetObject().SetActive(false);
}

void HorizontalScrollSnap::OnDragged() {
  UpdatePaginator(_page);
  DraggedPage(_page);
}

// ---- Gliding

bool HorizontalScrollSnap::IsFlick(float pixels, float seconds) const {
  return pixels > static_cast<float>(SwipeThreshold) && seconds < SwipeTime;
}

void HorizontalScrollSnap::OnFrame() {
  if (!enable || !_lerp || _drag || IsHeld()) return;
  // While gliding, the dot follows the page that is passing, not yet the target.
  if (int nearest = GetCurrentPage(); IsDotOff(nearest)) UpdatePaginator(nearest);
  if (_page < 0 || _page >= CountDots()) return;
  GlideToPage(5);
  if (std::abs(PositionOf(_page) - Position()) < maxOffset) {
    SetPosition(PositionOf(_page));  // else the edge of the page before stays in sight
    _lerp = false;
  }
  CheckBtns();
}

}  // namespace Assets::SimpleSlider::Scripts
