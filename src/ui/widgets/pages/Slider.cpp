/*
 * Makes the dots for a pager and, a frame later, starts its scroll snap; a second component then
 * steps that snap back and forth by itself. The number of dots comes from staticInit or from the
 * caller of InitSlider(), not from the pages. The automatic steps begin once the snap tells
 * OnInitialize.
 */
#include "ui/widgets/pages/Slider.h"

#include "engine/content/Describe.h"

namespace Assets::SimpleSlider::Scripts {

REGISTER_COMPONENT(Slider);
REGISTER_COMPONENT(SliderAutoSlidePerTimeExtention);

void Slider::OnStart() {
  if (staticInit > 0) Start(this, CreateToggles(staticInit));
  // Transparent rather than switched off, so the toggles keep following the page.
  if (hideToggles && PaginationGrid) PaginationGrid->GetOrAdd<FadeGroup>()->SetAlpha(0);
}

void Slider::InitSlider(int pageCount, const Ref<Object>& dotTemplate) {
  if (dotTemplate) overridedPage_PREFAB = dotTemplate;
  Start(this, CreateToggles(pageCount));
}

Routine Slider::CreateToggles(int count) {
  for (int i = 0; i < count; ++i) CreateToggle(overridedPage_PREFAB ? overridedPage_PREFAB : PagePrefab);
  co_await NextFrame();  // by then the pages have their places
  if (!HorizontalScrollSnap) co_return;
  HorizontalScrollSnap->Initialize(Random);
  HorizontalScrollSnap->ScrollRect->edge = Elastic ? ScrollEdge::Elastic : ScrollEdge::Clamped;
}

void Slider::CreateToggle(const Ref<Object>& dotTemplate) {
  if (!dotTemplate || !PaginationGrid) return;
  auto toggle = Object::Copy(dotTemplate, PaginationGrid)->GetInChildren<Toggle>(true);
  if (toggle) toggle->SetGroup(PaginationGrid->Get<ToggleGroup>());
}

void Slider::SetSpecific(int page) {
  if (HorizontalScrollSnap) HorizontalScrollSnap->ReopenShowSpsefhic(page);
}

void Slider::RemoveBtns() {
  if (HorizontalScrollSnap) HorizontalScrollSnap->RemoveBtns();
}

// ---- SliderAutoSlidePerTimeExtention

void SliderAutoSlidePerTimeExtention::OnCreated() {
  if (!slider) return;
  slider->OnInitialize.Add(this, &SliderAutoSlidePerTimeExtention::OnInitialized);
  // Its own steps come back through MovedPage too, so a step by whichever hand ends in Rest().
  for (auto* moved : {&slider->MovedPage, &slider->DraggedPage}) moved->Add(this, [this](int) { Rest(); });
}

void SliderAutoSlidePerTimeExtention::OnInitialized(int lastPage) {
  // The number of the last page, not a count: 2 for three pages. A single page gives 0, and
  // StepIn() then starts no steps.
  maxPages = lastPage;
  StepIn(repeatStart);
}

void SliderAutoSlidePerTimeExtention::StepIn(float seconds) {
  _steps.Kill();
  if (maxPages > 0)
    _steps = Every({.every = repeatRate, .first = seconds}, this, {this, &SliderAutoSlidePerTimeExtention::Step});
}

void SliderAutoSlidePerTimeExtention::Step() {
  if (!slider) return;
  if (slider->IsHeld()) return Rest();
  int page = slider->GetPage();
  // reachedEnd is the direction, true for backward. On page 2 of three it turns true and leads to
  // 1, then 0, where it turns false again.
  if (reachedEnd ? page <= 0 : page >= maxPages) reachedEnd = !reachedEnd;
  reachedEnd ? slider->SlidePrev() : slider->SlideNext();
}

}  // namespace Assets::SimpleSlider::Scripts
