#include "slots/machines/1138/SlotGame_1138.h"

#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"
#include "slots/engine/SlotSounds.h"
#include "slots/tiles/LobbyStage.h"

REGISTER_COMPONENT(SlotGame_1138);

void SlotGame_1138::OnShowWinMultiplier() {
  if (!mainCamera && LobbyStage::Instance) {
    mainCamera = LobbyStage::Instance->GetMainCamera();
    orignalOrthographicSize = mainCamera->OrthographicSize();
  }
  if (!mainCamera) return;
  float unit = GetPlace().WorldScale().y;  // the camera measures in those of the world
  SlotSounds::Play(SOUNDS_NAMES::jackpotSymbolWinAnim);
  Tween::ShakePosition(mainCamera->GetObject(), Vec2{0.2f, 0.2f} * unit, 0.3);
  ZoomTo(orignalOrthographicSize - 0.5f * unit, 0.1);
}

void SlotGame_1138::OnShowWinMultiplierComplete() {
  if (mainCamera) ZoomTo(orignalOrthographicSize, 0.5);
}

void SlotGame_1138::ZoomTo(float size, double seconds) {
  _zoom.Kill();
  _zoom = Tween::Value(this, mainCamera->OrthographicSize(), size, seconds,
                       [this](double now) { mainCamera->SetOrthographicSize(static_cast<float>(now)); });
}
