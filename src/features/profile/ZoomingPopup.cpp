#include "features/profile/ZoomingPopup.h"

#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"

REGISTER_COMPONENT(ZoomingPopup);

constexpr double SecondsToZoom = 0.3;

void ZoomingPopup::ShowLoader() {
  loader->SetActive(true);
  parent->SetActive(false);
  parent->place.SetLocalScale(0);
}

void ZoomingPopup::ShowContent() {
  loader->SetActive(false);
  parent->SetActive(true);
  Tween::Fade(blackRect, 0.5f, SecondsToZoom);
  Tween::Scale(parent, 1, SecondsToZoom);
}

void ZoomingPopup::Close(Action<> afterwards) {
  if (std::exchange(_isClosing, true)) return;
  Tween::Fade(blackRect, 0, SecondsToZoom);
  Tween::Scale(parent, 0, SecondsToZoom);
  After(SecondsToZoom, this, [this, afterwards] {
    DestroyPopup();
    afterwards();
  });
}
