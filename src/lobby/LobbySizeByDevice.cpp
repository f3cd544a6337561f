/*
 * Scales and places the grid by the kind of device, once there is a stage whose camera tells it;
 * other kinds stay untouched.
 */
#include "lobby/LobbySizeByDevice.h"

#include "core/CameraTypes.h"
#include "engine/content/Describe.h"
#include "slots/tiles/LobbyStage.h"

REGISTER_COMPONENT(LobbySizeByDevice);

namespace {

struct LobbySizeValues {
  float ScaleValue, YPivot, Ypos;
};
constexpr LobbySizeValues OnTablet{0.9f, 0.5f, 0};  // three machines fit between the curtains

}  // namespace

void LobbySizeByDevice::FitToView() {
  if (!LobbyStage::Instance || !contentTr) return;
  auto device = Utils::GetCurrentDeviceType(LobbyStage::Instance->GetMainCamera());
  if (device != CameraTypes::TABLET && device != CameraTypes::WIDE_PHONE) return;
  Place& area = Change(contentTr);
  // A wide phone gets its own values back, so only the horizontal pivot and position change there,
  // both to 0.
  LobbySizeValues asItIs{area.LocalScale().x, area.Pivot().y, area.AnchoredPosition().y};
  auto values = device == CameraTypes::TABLET ? OnTablet : asItIs;
  area.SetPivot({0, values.YPivot});
  area.SetLocalScale(values.ScaleValue);
  area.SetAnchoredPosition({0, values.Ypos});
}
