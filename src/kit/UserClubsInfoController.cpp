/*
 * Turns pages one step at a time: arrows and swipes end in MoveScreen, which checks the bounds,
 * shows the new page with its dot and triggers the matching animation. Each enabling starts again
 * at the first page. Closing raises OnClosing at once and destroys the object only after the time
 * that a turn takes.
 */
#include "kit/UserClubsInfoController.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/scene/Canvas.h"

REGISTER_COMPONENT(UserClubsInfoController);

namespace {
constexpr double MoveSeconds = 0.6;
}

void UserClubsInfoController::OnEnabled() {
  _page = 0;
  if (navImgs.empty() && _pages && _dots) MakeDots();
  // The dots, made here or listed by the template, set the page count. Without them maxPageCount
  // keeps the template's value or 1, and with 1 both arrows are disabled.
  if (!navImgs.empty() && navImgs.front()) maxPageCount = static_cast<int>(navImgs.size());
  ShowPage();
  if (!_animator) return;
  _animator->GetObject().SetActive(true);
  _animator->SetTrigger(START_ANIM);
}

void UserClubsInfoController::OnStart() {
  if (auto swipes = Get<SwipeDetector>()) swipes->OnFinishedSwipe.Add(this, &UserClubsInfoController::OnSwipe);
  if (_closeButton) _closeButton->OnPress.Add(this, &UserClubsInfoController::OnClickClose);
  if (_nextButton) _nextButton->OnPress.Add(this, &UserClubsInfoController::OnClickNextScreen);
  if (_prevButton) _prevButton->OnPress.Add(this, &UserClubsInfoController::OnClickPrevScreen);
}

void UserClubsInfoController::MakeDots() {
  for (int i = 0; i < _pages->ChildCount(); ++i) {
    navImgs.push_back(Object::Copy(Resources::LoadTemplate("PageDot"), _dots)->Get<Toggle>());
    navImgs.back()->SetEnabled(false);
  }
}

void UserClubsInfoController::OnSwipe(SwipeDetector::SWIPE_TYPES swipe) {
  if (swipe == SwipeDetector::LEFT) OnClickNextScreen();
  if (swipe == SwipeDetector::RIGHT) OnClickPrevScreen();
}

void UserClubsInfoController::MoveScreen(int step) {
  // With 3 pages, a step forward is refused on page 2 and a step back on page 0. While a turn is
  // running both are refused, so quick presses don't skip pages or pile up animations.
  if (_isMoving || (step > 0 ? IsLastPage() : _page == 0)) return;
  _page += step;
  _isMoving = true;
  After(MoveSeconds, this, [this] { _isMoving = false; });
  ShowPage();
  if (_animator) _animator->SetTrigger(step > 0 ? NEXT_ANIM : BACK_ANIM);
}

void UserClubsInfoController::ShowPage() {
  for (int i = 0; i < std::ssize(navImgs); ++i)
    if (navImgs[i]) navImgs[i]->SetOn(i == _page);
  for (int i = 0; _pages && i < _pages->ChildCount(); ++i) _pages->Child(i)->SetActive(i == _page);
  CheckBtnsState();
}

void UserClubsInfoController::CheckBtnsState() {
  if (_nextButton) _nextButton->SetInteractable(!IsLastPage());
  if (_prevButton) _prevButton->SetInteractable(_page > 0);
}

void UserClubsInfoController::OnClickClose() {
  // Keeps a second press from closing again while the end animation plays.
  if (auto image = _closeButton ? _closeButton->Get<Image>() : nullptr) image->takesTouches = false;
  if (_animator) _animator->SetTrigger(END_ANIM);
  OnClosing();
  After(MoveSeconds, this, [this] { GetObject().Destroy(); });
}

void UserClubsInfoController::OverrideCanvasLayer(const std::string& layerName) {
  if (auto canvas = Get<Canvas>()) canvas->layer.name = layerName;
}
