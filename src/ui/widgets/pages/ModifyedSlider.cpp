/*
 * Glides through a row of pages and shows its progress as dots. The slider sets up its page,
 * position and buttons in Initialize, then reports by events; the paginator on the same object
 * listens to them and switches its toggles. The paginator has to be listening before the slider
 * initializes, since the dots are made on that event. The slider itself knows nothing of dots.
 */
#include "ui/widgets/pages/ModifyedSlider.h"

#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"

namespace helper::Slider {

REGISTER_COMPONENT(ModifyedSlider);

void ModifyedSlider::OnStart() {
  // Whoever has called Initialize before keeps their page; otherwise the row opens at 0. The start
  // event follows in both cases.
  if (!_initialized && maxPages > 0) Initialize(maxPages, 0);
  OnInitializeStart();
}

void ModifyedSlider::Initialize(int pageCount, int startPage) {
  scrollRect = Get<ScrollView>();  // also while it has never been shown
  maxPages = pageCount;
  _page = startPage;
  if (auto row = CountPages() > 0 ? scrollRect->content->Get<Layout>() : nullptr)
    row->Arrange();  // or it has no width yet
  SetPosition(0);
  // Page 0 needs no more than the position just set, and is not announced as a specific page.
  CheckForSpecificPage(_page);
  SetButtons();
  // Set before the event, so that OnFrame is already free to glide when a listener asks for it.
  _initialized = true;
  OnInitialize(pageCount);
}

void ModifyedSlider::CheckForSpecificPage(int page) {
  if (page < 1 || CountPages() < 2 || page >= CountPages()) return;
  _lerp = false;
  SetPosition(PositionOf(_page));
  OnShowSpecificPage(page);
}

void ModifyedSlider::SetButtons() {
  if (nextBtn) nextBtn->OnPress.AddOnly(this, &ModifyedSlider::SlideNext);
  if (prevBtn) prevBtn->OnPress.AddOnly(this, &ModifyedSlider::SlidePrev);
  CheckButtonState();
}

void ModifyedSlider::CheckButtonState() {
  if (prevBtn) prevBtn->GetObject().SetActive(_page != 0);
  // Goes by the count that was given: with a maxPages of 5 it hides at page 4.
  if (nextBtn) nextBtn->GetObject().SetActive(_page + 1 != maxPages);
}

bool ModifyedSlider::IsFlick(float pixels, float seconds) const {
  return pixels > static_cast<float>(swipeThreshold) && seconds < swipeTime;
}

void ModifyedSlider::OnFrame() {
  if (!_initialized || !_lerp || _drag || IsHeld()) return;
  if (_page >= 0) {
    GlideToPage(speed);
    CheckButtonState();
  }
  // Told on each frame of a glide, so listeners should do little when the page is the same.
  OnLerpUpdate(GetCurrentPage());
}

void ModifyedSlider::OnDragBegin(const Touch& touch) {
  PageRow::OnDragBegin(touch);
  OnStartDrag();
}

void ModifyedSlider::OnDragEnd(const Touch& touch) {
  PageRow::OnDragEnd(touch);
  OnEndedDrag();
}

void ModifyedSlider::OnDisabled() {
  // A drag cut short by disabling still gets its end, and only once, since the flag is cleared
  // here.
  if (std::exchange(_drag, false)) OnEndedDrag();
}

}  // namespace helper::Slider

namespace Vora::Scripts::Helper {

REGISTER_COMPONENT(ModifyedSliderPaginator);

void ModifyedSliderPaginator::OnCreated() {
  if (IsPaginationValid()) Initialize();
}

void ModifyedSliderPaginator::Initialize() {
  _slider = Get<ModifyedSlider>();
  // Without a slider the flag stays unset and a later call may try again; after success a second
  // call adds no second set of listeners.
  if (!_slider || std::exchange(_isInitialized, true)) return;
  _slider->OnInitialize.Add(this, &ModifyedSliderPaginator::MakeDots);
  _slider->OnLerpUpdate.Add(this, &ModifyedSliderPaginator::ShowPage);
  _slider->OnShowSpecificPage.Add(this, &ModifyedSliderPaginator::ShowPage);
  _slider->OnEndDragCall.Add(this, &ModifyedSliderPaginator::UpdatePaginator);
}

void ModifyedSliderPaginator::OnDestroyed() {
  if (!_slider) return;
  // The slider may outlive its paginator and must not call it afterwards.
  for (auto* event :
       {&_slider->OnInitialize, &_slider->OnLerpUpdate, &_slider->OnShowSpecificPage, &_slider->OnEndDragCall})
    event->RemoveAllOf(this);
}

void ModifyedSliderPaginator::MakeDots(int pageCount) {
  // The dots are made once, even if the slider is initialized again with another count.
  _slider->OnInitialize.Remove(this, &ModifyedSliderPaginator::MakeDots);
  for (int i = 0; i < pageCount; ++i) {
    _pageToggles.push_back(Object::Copy(toggle_PREFAB, paginationParent->GetObject()));
    _pageToggles.back()->SetGroup(paginationParent);
  }
  // The dots exist by now, so the opening page can be marked; their own event follows last.
  UpdatePaginator(_slider->GetCurrentPageIndex());
  OnInitialize();
}

void ModifyedSliderPaginator::ShowPage(int page) {
  auto dot = GetToggleByIndex(page);
  // Gliding reports the same page many times, and a dot that is on would be switched off and on
  // each time.
  if (dot && !dot->IsOn()) UpdatePaginator(page);
}

// Off first, so that it tells its change even when it was on.
void ModifyedSliderPaginator::UpdatePaginator(int page) {
  auto dot = GetToggleByIndex(page);
  if (!dot || !paginationParent) return;
  dot->SetOn(false);
  dot->SetOn(true);
}

Ref<Toggle> ModifyedSliderPaginator::GetToggleByIndex(int index) const {
  // Empty outside the list, which callers test instead of checking the range themselves.
  return index >= 0 && index < static_cast<int>(_pageToggles.size()) ? _pageToggles[index] : Ref<Toggle>();
}

void ModifyedSliderPaginator::RemoveToggle(const Ref<Toggle>& toggle, int index) {
  if (!toggle || index >= static_cast<int>(_pageToggles.size())) return;
  // The toggle itself decides what is removed. The index only finds the neighbour before it to
  // switch off; at 0 there is none.
  std::erase(_pageToggles, toggle);
  if (auto before = GetToggleByIndex(index - 1)) before->SetOn(false);
}

}  // namespace Vora::Scripts::Helper
