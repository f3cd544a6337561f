#include "slots/machines/common/MultiplierZoom.h"

#include "shell/scenes/MainCameraFieldView.h"
#include "slots/engine/SlotSounds.h"
#include "slots/tiles/LobbyStage.h"

void MultiplierZoom::Leap() {
  constexpr float Unit = MainCameraFieldView::MachineUnit;
  if (!mainCamera && LobbyStage::Instance) {
    mainCamera = LobbyStage::Instance->GetMainCamera();
    orignalOrthographicSize = mainCamera->OrthographicSize();
  }
  if (!mainCamera) return;
  SlotSounds::Play(SOUNDS_NAMES::jackpotSymbolWinAnim);
  Tween::ShakePosition(mainCamera->GetObject(), {0.2f * Unit, 0.2f * Unit}, 0.3);
  ZoomTo(orignalOrthographicSize - 0.5f * Unit, 0.1);
}

void MultiplierZoom::Return() {
  if (mainCamera) ZoomTo(orignalOrthographicSize, 0.5);
}

void MultiplierZoom::Restore() {
  _zoom.Kill();
  if (mainCamera) mainCamera->SetOrthographicSize(orignalOrthographicSize);
}

void MultiplierZoom::ZoomTo(float size, double seconds) {
  _zoom.Kill();
  _zoom = Tween::Value(mainCamera, mainCamera->OrthographicSize(), size, seconds,
                       [camera = mainCamera](double now) { camera->SetOrthographicSize(static_cast<float>(now)); });
}
