/*
 * Keeps a lesson's canvases on a layer of their own, and takes it from them while a newer pop-up
 * is up.
 */
#include "kit/Lesson.h"

#include "engine/content/Describe.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(Lesson);

void Lesson::Raise(Object& object) {
  auto canvas = object.GetOrAdd<Canvas>();
  canvas->ownLayer = true;
  canvas->layer = {"Tutorials", 300};
  _raised.push_back(canvas);
}

void Lesson::Lower(Object& object) {
  if (auto canvas = object.Get<Canvas>()) canvas->Destroy();
}

void Lesson::OnFrame() {
  int popups = PopupManager::CheckForExitingPopupsCount();
  auto own = GetInParents<PopupBase>();
  bool isCovered = own && PopupManager::popupGO && PopupManager::popupGO != own->GetObject();  // from the start, maybe
  // The lowest count seen is what lies below the lesson. Begun over one pop-up, it is covered when
  // a second makes the count 2, and free again at 1.
  _popupsBelow = std::min(_popupsBelow, popups - isCovered);
  std::erase_if(_raised, std::logical_not<>());
  for (auto& canvas : _raised) canvas->ownLayer = !IsCovered();
}

bool Lesson::IsCovered() const {
  return PopupManager::CheckForExitingPopupsCount() != _popupsBelow;
}
