/*
 * Moves the camera in and back out. Leap finds the camera, and until it has, Return and Restore do
 * nothing. Sizes travel as shares of the usual size, so a screen that turns on the way changes the
 * picture correctly.
 */
#include "slots/machines/common/MultiplierZoom.h"

#include "shell/scenes/MainCameraFieldView.h"
#include "slots/engine/SlotSounds.h"

namespace {

// It changes as the screen turns, also while the camera is under way.
float UsualSize() {
  return MainCameraFieldView::Instance->OwnOrthographicSize();
}

}  // namespace

void MultiplierZoom::Leap() {
  constexpr float Unit = MainCameraFieldView::MachineUnit;
  if (MainCameraFieldView::Instance) mainCamera = MainCameraFieldView::Instance->SlotCamera();
  if (!mainCamera) return;
  SlotSounds::Play(SOUNDS_NAMES::jackpotSymbolWinAnim);
  Tween::ShakePosition(mainCamera->GetObject(), {0.2f * Unit, 0.2f * Unit}, 0.3);
  ZoomTo(UsualSize() - 0.5f * Unit, 0.1);
}

void MultiplierZoom::Return() {
  if (mainCamera) ZoomTo(UsualSize(), 0.5);
}

void MultiplierZoom::Restore() {
  _zoom.Kill();
  if (mainCamera) mainCamera->SetOrthographicSize(UsualSize());
}

void MultiplierZoom::ZoomTo(float size, double seconds) {
  // Two zooms at once would fight over the size.
  _zoom.Kill();
  auto look = [camera = mainCamera](double share) {
    // At a usual size of 5 a share of 0.9 gives 4.5; if the usual size becomes 8 midway, the same
    // share gives 7.2.
    camera->SetOrthographicSize(static_cast<float>(share) * UsualSize());
  };
  _zoom = Tween::Value(mainCamera, mainCamera->OrthographicSize() / UsualSize(), size / UsualSize(), seconds, look);
}
