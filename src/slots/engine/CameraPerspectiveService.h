// From where the server wants each machine to be seen, on phones, wide phones and tablets.
#pragma once

#include <optional>

#include "core/CameraTypes.h"
#include "core/VoraSingleton.h"
#include "engine/records/Record.h"
#include "shell/scenes/MainCameraFieldView.h"

namespace Features::PerspctiveCamera {

struct CameraPos {
  std::vector<float> Position;  // x, y and z
  BOOST_DESCRIBE_CLASS(CameraPos, (), (Position), (), ())
};

struct DeviceData {
  Shared<PerspctiveCamera::CameraPos> CameraPos;
  float FieldOfView = 0;  // degrees
  CameraTypes Type = CameraTypes::NONE;

  std::optional<MainCameraViewConfig> GetCameraFieldView() const;  // none without a whole position
  BOOST_DESCRIBE_CLASS(DeviceData, (), (CameraPos, FieldOfView, Type), (), ())
};

struct SlotType {
  std::string Type;  // "SLOTGAME_1101", in any letter case
  BOOST_DESCRIBE_CLASS(SlotType, (), (Type), (), ())
};

struct SlotSettings {
  bool FoldState = false;
  Shared<PerspctiveCamera::SlotType> SlotType;
  Shared<DeviceData> PhoneData, WidePhoneData, TabletData;
  BOOST_DESCRIBE_CLASS(SlotSettings, (), (FoldState, SlotType, PhoneData, WidePhoneData, TabletData), (), ())
};

struct SlotsCameraDesign {
  std::vector<Shared<SlotSettings>> settings;
  BOOST_DESCRIBE_CLASS(SlotsCameraDesign, (), (settings), (), ())
};

class CameraPerspectiveService : public VoraSingleton<CameraPerspectiveService> {
 public:
  void Initialize();

  // By the name of the machine's scene. None when there is no entry, or two that contradict each other.
  Shared<SlotSettings> GetSettingsById(const std::string& machine) const;
  static std::optional<MainCameraViewConfig> GetDataByCurrentDevice(const SlotSettings& settings,
                                                                    const Ref<Camera>& camera);
  bool FindView(const std::string& machine, const Ref<Camera>& camera, MainCameraViewConfig& view) const;

 private:
  std::vector<Shared<SlotSettings>> _slotsCameraDesign;
};

}  // namespace Features::PerspctiveCamera

using Features::PerspctiveCamera::CameraPerspectiveService;
