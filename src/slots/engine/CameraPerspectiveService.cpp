/*
 * Loads the machines' camera settings from the manager settings and turns the entry for a scene
 * and device into a camera view. FindView is the whole path: GetSettingsById finds the entry,
 * GetDataByCurrentDevice picks the data for the device, and ViewOf builds the view and names it.
 * Initialize must have run first, or no entry is found. A gap at any of these steps gives an empty
 * result.
 */
#include "slots/engine/CameraPerspectiveService.h"

#include <boost/describe/enum_to_string.hpp>

#include <strings.h>

#include "core/log.h"
#include "engine/basics/Format.h"
#include "records/design/ManagerSettingsUnity.h"

namespace Features::PerspctiveCamera {

REGISTER_RECORD(CameraPos, Named("Position", "position"));
REGISTER_RECORD(DeviceData, Named("FieldOfView", "FieldOfVIew"));
REGISTER_RECORD(SlotType);
REGISTER_RECORD(SlotSettings);
REGISTER_RECORD(SlotsCameraDesign);

namespace {

constexpr const char* Name = "CameraPerspectiveService";

std::optional<MainCameraViewConfig> ViewOf(const Shared<DeviceData>& device, const char* viewType) {
  auto view = device ? device->GetCameraFieldView() : std::nullopt;
  if (view) view->ViewType = viewType;
  return view;
}

}  // namespace

std::optional<MainCameraViewConfig> DeviceData::GetCameraFieldView() const {
  // The list can have any length, and with fewer than three numbers the reads below would go past
  // its end.
  if (!CameraPos || CameraPos->Position.size() < 3) return {};
  auto& at = CameraPos->Position;
  return MainCameraViewConfig{boost::describe::enum_to_string(Type, ""), {at[0], at[1], at[2]}, FieldOfView};
}

void CameraPerspectiveService::Initialize() {
  auto& design = objectLogic::ManagerSettingsUnity::Current().slotsCameraDesign;
  // Cleared before the check, so that a missing design leaves no settings from an earlier call.
  _slotsCameraDesign.clear();
  if (!design) return log::Warning("{0} - Could not get designer for slots camera settings", Name);
  _slotsCameraDesign = design->settings;
  log::logMsg(LogLevel::Log, Format("{0} - Found {1} camera settings", Name, _slotsCameraDesign.size()));
}

Shared<SlotSettings> CameraPerspectiveService::GetSettingsById(const std::string& machine) const {
  Shared<SlotSettings> found;
  for (auto& each : _slotsCameraDesign) {
    if (!each || !each->SlotType || strcasecmp(each->SlotType->Type.c_str(), machine.c_str()) != 0) continue;
    // The search goes on after a match to notice a second one, as when "SLOTGAME_1101" and
    // "slotgame_1101" are both listed. Then neither is used.
    if (found) {
      log::Error("{0} - More than one camera setting for {1}", Name, machine);
      return {};
    }
    found = each;
  }
  return found;
}

std::optional<MainCameraViewConfig> CameraPerspectiveService::GetDataByCurrentDevice(const SlotSettings& settings,
                                                                                     const Ref<Camera>& camera) {
  switch (Utils::GetCurrentDeviceType(camera)) {
    case CameraTypes::TABLET:
      return ViewOf(settings.TabletData, "Tablet Aspect");
    case CameraTypes::WIDE_PHONE:
      return ViewOf(settings.WidePhoneData, "Wide Aspect");
    case CameraTypes::PHONE:
      return ViewOf(settings.PhoneData, "Regular Aspect");
    default:
      return {};
  }
}

bool CameraPerspectiveService::FindView(const std::string& machine, const Ref<Camera>& camera,
                                        MainCameraViewConfig& view) const {
  auto settings = GetSettingsById(machine);
  auto found = settings ? GetDataByCurrentDevice(*settings, camera) : std::nullopt;
  // The caller's view is written only on success, so it may hold a default beforehand.
  if (found) view = *found;
  return found.has_value();
}

}  // namespace Features::PerspctiveCamera
