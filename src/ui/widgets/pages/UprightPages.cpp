/*
 * Moves a scroll view between pages, taking each child of its content as one page. Keys and the
 * arrow go through Step, the end of a drag through UpdatePage, and both lead to one timed glide.
 * While isLerpping is set, new page requests are dropped, and currentPage changes only when a
 * glide arrives.
 */
#include "ui/widgets/pages/UprightPages.h"

#include "engine/content/Describe.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(ScrollTest);
REGISTER_COMPONENT(ScrollRectFixedSize);

void ScrollTest::OnStart() {
  if (!ArrowButton) return;
  ArrowButton->OnPress.RemoveAll();
  ArrowButton->OnPress.Add(this, &ScrollTest::OnArrowClick);
}

int ScrollTest::LastPage() const {
  return ScrollRect && ScrollRect->content ? std::max(ScrollRect->content->ChildCount() - 1, 0) : 0;
}

void ScrollTest::OnFrame() {
  if (isLerpping) return;
  Step(Input::WasKeyPressed(Key::Up) ? 1 : Input::WasKeyPressed(Key::Down) ? -1 : 0);
}

void ScrollTest::OnArrowClick() {
  Utils::DoPressAnimation(ArrowButton);
  Step(-1);
}

void ScrollTest::Step(int pages) {
  int page = std::clamp(currentPage + pages, 0, LastPage());
  if (page != currentPage) UpdatePage(page);
}

void ScrollTest::UpdatePage(int page, bool force) {
  // After a drag the content may rest between pages though the nearest is still currentPage, so
  // force lets it glide back.
  if ((page == currentPage && !force) || isLerpping) return;
  isLerpping = true;
  lerpCoroutine = Start(this, LerpFunction(page));
}

Routine ScrollTest::LerpFunction(int page) {
  ScrollRect->Stop();
  float from = ScrollRect->Position().y;
  // With five children the last page is 4, so page 1 lies at 0.25; a single page would divide by
  // zero.
  float to = LastPage() > 0 ? static_cast<float>(page) / static_cast<float>(LastPage()) : 0;
  for (float passed = 0; passed < duration; passed += static_cast<float>(Clock::Delta())) {
    ScrollRect->SetVertical(from + passed / duration * (to - from));
    co_await NextFrame();
  }
  ScrollRect->SetVertical(to);
  isLerpping = false;
  currentPage = page;
}

int ScrollTest::GetCurrentPage() const {
  float position = std::clamp(ScrollRect->Position().y, 0.f, 1.f);
  // Position 0.6 with last page 4 gives 2.4, hence page 2.
  int page = static_cast<int>(std::nearbyint(position * static_cast<float>(LastPage())));
  Console::Log("@@@@@@@ ON DRAG END PAGE = {}", page);
  return page;
}

void ScrollTest::StopGlide() {
  lerpCoroutine.Stop();
  // A stopped routine never reaches its own reset, and a flag left set would block all later
  // paging.
  isLerpping = false;
}

void ScrollTest::OnDragBegin(const Touch&) {
  StopGlide();
}

void ScrollTest::OnDragEnd(const Touch&) {
  UpdatePage(GetCurrentPage(), true);
}

void ScrollTest::ToggleArrowButton(bool isShown) {
  if (ArrowButton) ArrowButton->GetObject().SetActive(isShown);
}

void ScrollTest::ToggleScrollable(bool isScrollable) {
  if (ScrollRect) ScrollRect->vertical = isScrollable;
}

// ---- ScrollRectFixedSize

void ScrollRectFixedSize::ShowBars() {
  ScrollView::ShowBars();
  // Set after the base call, so that the fixed size has the last word.
  if (verticalBar) verticalBar->SetHandleSize(fixedHandleSize);
}
