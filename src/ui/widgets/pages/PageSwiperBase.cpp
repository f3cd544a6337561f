/*
 * Steps through the parts of partsObjs, hiding the object of the old page and showing that of the
 * new one. BindData() has to run first, as it sets page 0 and connects the buttons and swipes.
 * Both end in the same click handlers, which either move by one page or, past the last one, raise
 * OnUserReachedLastPage. The current page serves as a number and as the PartType to look up, so
 * the parts must be numbered from PART_01 without gaps.
 */
#include "ui/widgets/pages/PageSwiperBase.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "ui/Utils.h"

namespace Vora::Scripts::Helper {

REGISTER_COMPONENT(PageSwiperBase);

void PageSwiperBase::BindData() {
  _currentViewedPage = PAGE_PARTS::PART_01;
  try {
    CheckForSwipeDetector();
    SetButtons();
    CheckButtonsState();
  } catch (const std::exception& error) {
    // A failure is logged and goes no further, so the caller doesn't learn of it.
    log::Error("GenericFeatureTutorial failed - " + ExceptionText(error));
  }
}

void PageSwiperBase::CheckForSwipeDetector() {
  if (addSwipeDetector) GetObject().Add<SwipeDetector>()->OnFinishedSwipe.Add(this, &PageSwiperBase::OnSwipe);
}

void PageSwiperBase::SetButtons() {
  if (skipTutorialBtn) skipTutorialBtn->OnPress.Add(this, &PageSwiperBase::OnClickedSkip);
  if (nextBtn) nextBtn->OnPress.Add(this, &PageSwiperBase::OnClickNextScreen);
  if (backBtn) backBtn->OnPress.Add(this, &PageSwiperBase::OnClickPrevScreen);
  if (closeBtn) closeBtn->OnPress.Add(this, &PageSwiperBase::OnClickedClose);
}

void PageSwiperBase::CheckButtonsState() {
  SetButtonInteractable(backBtn, Page() != 0);
  SetButtonInteractable(nextBtn, Page() != LastPage());
}

void PageSwiperBase::SetButtonInteractable(const Ref<VoraButton>& button, bool interactable) {
  if (button) button->SetInteractable(interactable);
}

// ---- What the player does

void PageSwiperBase::OnSwipe(SwipeDetector::SWIPE_TYPES direction) {
  // A swipe that comes too early is dropped, not kept for later.
  if (_inMovingTranstion) return;
  if (direction == SwipeDetector::LEFT) OnClickNextScreen();
  if (direction == SwipeDetector::RIGHT) OnClickPrevScreen();
}

void PageSwiperBase::OnClickNextScreen() {
  TryShowNextScreen();
  CheckButtonsState();
}

void PageSwiperBase::OnClickPrevScreen() {
  TryShowPrevScreen();
  CheckButtonsState();
}

// From beyond the last page there is nothing to show next, so the sequence ends.
void PageSwiperBase::OnClickedSkip() {
  // With three parts this gives 2 + 1 = 3, which isn't below LastPage() = 2, so the end is told
  // and the last page seen stays on view. Without parts LastPage() is -1, and page 0 ends the
  // sequence too.
  if (!partsObjs.empty()) _currentViewedPage = static_cast<PAGE_PARTS>(static_cast<int>(partsObjs.back().PartType) + 1);
  OnClickNextScreen();
}

void PageSwiperBase::OnClickedClose() {
  GetObject().Destroy();
}

// ---- Steps

bool PageSwiperBase::IsAbleToForNextScreen() const {
  return Page() < LastPage();
}
bool PageSwiperBase::IsAbleToForBackScreen() const {
  return Page() >= 1;
}

void PageSwiperBase::TryShowNextScreen() {
  IsAbleToForNextScreen() ? MoveBy(1) : OnReachedLastPage();
}
void PageSwiperBase::TryShowPrevScreen() {
  if (IsAbleToForBackScreen()) MoveBy(-1);
}
void PageSwiperBase::OnReachedLastPage() {
  OnUserReachedLastPage();
}

void PageSwiperBase::MoveBy(int pages) {
  // Has to be looked up before the page changes, or the old object would stay on view.
  const PartData* previous = GetScreenPartByType(_currentViewedPage);
  _currentViewedPage = static_cast<PAGE_PARTS>(Page() + pages);
  TurnOffOnCurrentPages(previous, GetScreenPartByType(_currentViewedPage));
  TryDisableRayCastTouch();
  // Comes last, so that listeners find the new page already shown.
  OnMovedScreen(Page());
}

// The pointer leads into partsObjs and holds only until that vector changes; a page without a part
// gives null.
const PartData* PageSwiperBase::GetScreenPartByType(PAGE_PARTS type) const {
  auto found = std::find_if(partsObjs.begin(), partsObjs.end(), [&](auto& part) { return part.PartType == type; });
  return found == partsObjs.end() ? nullptr : &*found;
}

void PageSwiperBase::TurnOffOnCurrentPages(const PartData* previous, const PartData* current) {
  // Hiding comes first, so an object that two neighbouring parts share ends up shown.
  if (previous && previous->ParentObj) previous->ParentObj->SetActive(false);
  if (current && current->ParentObj) current->ParentObj->SetActive(true);
}

void PageSwiperBase::TryDisableRayCastTouch() {
  _inMovingTranstion = true;
  After(1, this, [this] { _inMovingTranstion = false; });
}

}  // namespace Vora::Scripts::Helper
