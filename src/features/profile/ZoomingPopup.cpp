/*
 * Swaps loader and content by switching one off and the other on, and runs the closing movement
 * once, however often Close is called. The popup is destroyed after that, and the caller's action
 * follows.
 */
#include "features/profile/ZoomingPopup.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Newcomers.h"
#include "engine/motion/Tween.h"
#include "kit/PlayerWaits.h"

REGISTER_COMPONENT(ZoomingPopup);

constexpr double SecondsToZoom = 0.3;

void ZoomingPopup::ShowLoader() {
  loader->SetActive(true);
  parent->SetActive(false);
  Tween::Fade(blackRect, 0.5f, SecondsToZoom);
}

void ZoomingPopup::ShowContent() {
  loader->SetActive(false);
  parent->SetActive(true);
  Newcomers::Add(parent);
}

void ZoomingPopup::Close(Action<> afterwards) {
  if (std::exchange(_isClosing, true)) return;
  // A fade-in still running would work against the fade-out.
  Tweens::KillOf(blackRect);
  Tween::Fade(blackRect, 0, SecondsToZoom);
  Tween::Scale(parent, 0, SecondsToZoom);
  After(SecondsToZoom, this, [this, afterwards] {
    PlayerWaits wait;  // what waits behind it comes after that
    DestroyPopup();
    afterwards();
  });
}
