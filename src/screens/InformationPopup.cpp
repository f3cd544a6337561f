/*
 * Leads through slides by buttons or swipes and lights the lamp of the current one. Every move
 * goes through changeSlide, which limits the index, updates lamps and buttons, starts the
 * animation and keeps inMovingTranstion set until EndTransition. OnEnabled binds the handlers and
 * returns to the first slide each time the object is shown, since inside another screen it is
 * hidden and shown again. How it was opened decides whether CloseWithOutro destroys it or hides
 * it.
 */
#include "screens/InformationPopup.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "screens/Touchable.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(InformationPopup);

namespace {
constexpr const char *RESET = "Reset", *NEXT = "Next", *BACK = "Back";
}

void InformationPopup::initPopup(const AnyData&) {
  // Remembered for CloseWithOutro: only a pop-up opened this way is destroyed at the end.
  openedViaInitPopup = true;
  OpenPopup();
}

void InformationPopup::OpenPopup() {
  GetObject().SetActive(true);
  parentObj->SetActive(true);
  Animator->SetTrigger(START);
}

void InformationPopup::OnEnabled() {
  if (CloseButton) {
    CloseButton->SetInteractable(true);
    // This runs at each showing; without clearing, handlers would pile up and one press would
    // count several times.
    CloseButton->OnPress.RemoveAll();
    CloseButton->OnPress.Add(this, &InformationPopup::CloseWithOutro);
  }
  BindStep(NextButton, 1);
  BindStep(PreviousButton, -1);
  swipeDetector = Get<SwipeDetector>();
  if (swipeDetector) swipeDetector->OnFinishedSwipe.Add(this, &InformationPopup::OnSwipe);
  changeSlide(0);
}

void InformationPopup::OnDisabled() {
  // The counterpart to the Add in OnEnabled, which does not clear the swipe handlers first.
  if (swipeDetector) swipeDetector->OnFinishedSwipe.Remove(this, &InformationPopup::OnSwipe);
  // Hiding answers too, so whoever waits hears of it in both ways of use.
  DialogResponse(true);
}

void InformationPopup::BindStep(const Ref<Button>& button, int step) {
  if (!button) return;
  button->OnPress.RemoveAll();
  button->OnPress.Add(this, [this, button, step] {
    // Blocks both buttons for the length of the slide; EndTransition frees them. The ends are
    // marked separately, by SetInteractable in changeSlide.
    SetTouchable(NextButton, false);
    SetTouchable(PreviousButton, false);
    Utils::DoPressAnimation(button);
    changeSlide(step);
  });
}

void InformationPopup::OnSwipe(SwipeDetector::SWIPE_TYPES direction) {
  if (direction == SwipeDetector::LEFT) changeSlide(1);
  if (direction == SwipeDetector::RIGHT) changeSlide(-1);
}

void InformationPopup::EndTransition() {
  SetTouchable(NextButton, true);
  SetTouchable(PreviousButton, true);
  inMovingTranstion = false;
}

void InformationPopup::changeSlide(int step) {
  // A reset is let through even during a transition and ends it, so a panel hidden in the middle
  // of a slide does not stay locked.
  if (step == 0) {
    currentPageIndex = 0;
    Animator->SetTrigger(RESET);
    EndTransition();
  } else if (inMovingTranstion) {
    return;
  }
  int count = static_cast<int>(NavLights.size());
  // With three slides, a step forward from index 2 gives min(3, 2) = 2, and one back from 0 gives
  // max(-1, 0) = 0.
  currentPageIndex = std::min(std::max(currentPageIndex + step, 0), count - 1);
  for (int i = 0; i < count; ++i) NavLights[i]->SetSprite(i == currentPageIndex ? NavON : NavOFF);
  if (NextButton) NextButton->SetInteractable(count != currentPageIndex + 1);
  if (PreviousButton) PreviousButton->SetInteractable(currentPageIndex != 0);

  // A swipe beyond either end stops here, with no animation and no lock.
  if (currentPageIndex == previousPageIndex) return;
  previousPageIndex = currentPageIndex;
  inMovingTranstion = true;
  Animator->SetTrigger(step == 1 ? NEXT : BACK);
  // The length of this one clip sets the lock for both directions.
  After(Utils::GetAnimationDuration(Animator, "Popup_Info_Slide01_NextSlide"), this,
        {this, &InformationPopup::EndTransition});
}

void InformationPopup::CloseWithOutro() {
  Utils::PlaySound("press");
  if (CloseButton) CloseButton->SetInteractable(false);
  DestroyAfterOutro(Animator, "Popup_Info_Outro", {this, [this] {
                                                     if (openedViaInitPopup)
                                                       DestroyPopup();
                                                     else
                                                       GetObject().SetActive(false);
                                                   }});
}
