/*
 * Runs a panel of pages and the button that creates it. Arrows and swipes both end in MoveScreen,
 * which moves one page and refuses further moves for StepSeconds. Closing calls the opener's
 * callback, plays the outro and then destroys the object. The button disables itself when pressed,
 * copies the prefab once its press animation is over, and becomes usable again through that
 * callback.
 */
#include "screens/InfoPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Tween.h"
#include "screens/Touchable.h"
#include "ui/Utils.h"

namespace Vora::General {

REGISTER_COMPONENT(InfoPopup);
REGISTER_COMPONENT(InfoPopupButton);

constexpr float StepSeconds = 0.6f;   // from one page to the next, and to the end
constexpr double ShadeSeconds = 0.4;  // in which the dark behind the panel clears

// ---- The panel

void InfoPopup::OnEnabled() {
  _currentPage = 0;
  if (!_navImgs.empty() && _navImgs.front()) {
    // Without toggles the count stays 1: the first page is then also the last, both arrows are
    // hidden and MoveScreen does nothing.
    _maxPageCount = static_cast<int>(_navImgs.size());
    _navImgs.front()->SetOn(true);
  }
  ShowButtons();
  popupAnimator->GetObject().SetActive(true);
  popupAnimator->SetTrigger(START_ANIM);
}

void InfoPopup::OnStart() {
  if (_swipeDetector) _swipeDetector->OnFinishedSwipe.Add(this, &InfoPopup::OnSwipe);
  if (_closeBtn) _closeBtn->OnPress.Add(this, &InfoPopup::OnCloseClicked);
  if (_nextBtn) _nextBtn->OnPress.Add(this, [this] { OnStepClicked(_nextBtn, 1); });
  if (_prevBtn) _prevBtn->OnPress.Add(this, [this] { OnStepClicked(_prevBtn, -1); });
}

void InfoPopup::ShowButtons() {
  if (_nextBtn) _nextBtn->GetObject().SetActive(!IsLastPage());
  if (_prevBtn) _prevBtn->GetObject().SetActive(_currentPage != 0);
}

void InfoPopup::OnStepClicked(const Ref<Button>& button, int step) {
  Utils::DoPressAnimation(button);
  MoveScreen(step);
}

void InfoPopup::OnSwipe(SwipeDetector::SWIPE_TYPES direction) {
  // The finger pushes the page away, so a swipe to the left brings the next one.
  if (direction == SwipeDetector::LEFT) MoveScreen(1);
  if (direction == SwipeDetector::RIGHT) MoveScreen(-1);
}

void InfoPopup::MoveScreen(int step) {
  // Checked before the index changes, which keeps it within the pages. Of three pages the last has
  // index 2, and 3 == 2 + 1 stops a further step.
  if (_inMovingTranstion || (step > 0 ? IsLastPage() : _currentPage == 0)) return;
  _currentPage += step;
  _inMovingTranstion = true;
  for (int i = 0; i < static_cast<int>(_navImgs.size()); ++i) _navImgs[i]->SetOn(i == _currentPage);
  After(StepSeconds, this, {this, [this] { _inMovingTranstion = false; }});
  popupAnimator->SetTrigger(step > 0 ? NEXT_ANIM : BACK_ANIM);
  // Needs the new index, so it comes after the move.
  ShowButtons();
}

void InfoPopup::OnCloseClicked() {
  SetTouchable(_closeBtn, false);
  // Called as the outro begins, so the opener need not wait until the panel is gone.
  _closePopupCallBack();
  popupAnimator->SetTrigger(END_ANIM);
  Tween::Fade(GetObject().GetOrAdd<FadeGroup>(), 0, ShadeSeconds).Ease(Ease::Linear);
  After(StepSeconds, this, {this, [this] {
                              GetObject().Destroy();
                              InformationPopupDestroyedEvent();
                            }});
}

// ---- The button that opens it

void InfoPopupButton::OnStart() {
  if (!_button) _button = Get<Button>();
  _button->OnPress.Add(this, &InfoPopupButton::OpenInfoPopup);
}

void InfoPopupButton::OpenInfoPopup() {
  _button->SetInteractable(false);
  OnClicked();
  // DoPressAnimation returns how long it takes, and the panel appears after that time.
  After(Utils::DoPressAnimation(_button), this,
        {this, [this] {
           if (!_popupPrefab) return log::Error("InfoPopupButton: Missing InformationPopup PREFAB reference!");
           auto popup = Object::Copy(_popupPrefab, _popupParent);
           // Listeners get the panel before its close callback is set, so one that they set
           // themselves would be replaced by the next line.
           OnInfoPopupInstantiated(popup);
           popup->SetClosePopupCallback({this, [this] { _button->SetInteractable(true); }});
         }});
}

}  // namespace Vora::General
