// Places the camera through which machines are seen: each machine has a view of its own for the screen's class.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/scene/Canvas.h"
#include "ui/widgets/fitting/CameraSlotsSetup.h"

struct MainCameraViewConfig {
  std::string ViewType;  // "Regular Aspect", "Wide Aspect" or "Tablet Aspect"
  CameraSlotsSetup::Position Position;
  float FieldOfView = 60;  // degrees
  BOOST_DESCRIBE_CLASS(MainCameraViewConfig, (), (ViewType, Position, FieldOfView), (), ())
};

class MainCameraFieldView : public VoraMonoton<MainCameraFieldView> {
 public:
  // Machines measure in units of their own, and scale the root of their scene by this. From 10 of them away, a field of
  // view of 60 degrees then shows as much as the screen does.
  static constexpr float MachineUnit = ReferenceSize.y / 2 / 5.7735f;

  Ref<Camera> SlotCamera() const { return _slotCamera; }  // draws the machines
  // Of that, where no machine comes closer for a time.
  float OwnFieldOfView() const { return _ownFieldOfView; }
  float OwnOrthographicSize() const { return _ownOrthographicSize; }
  Ref<Camera> UICamera() const { return _uiCamera; }
  Ref<Camera> DDDCamera() const { return _3DCamera; }

  void MovedScene(const std::string& scene);
  void Lobby();
  void Slot();      // the machine that was asked for last
  void LookAnew();  // the screen's class may be another

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDestroyed() override;

 private:
  std::optional<MainCameraViewConfig> FindView(const std::string& machine) const;
  std::optional<MainCameraViewConfig> FindInSetup(const std::string& machine) const;
  void Apply(const MainCameraViewConfig& view);
  std::string _scene;  // that it looks at
  float _ownFieldOfView = 60, _ownOrthographicSize = 0;

  Ref<Camera> _slotCamera, _uiCamera, _3DCamera;
  Ref<CameraSlotsSetup> slotsCameraConfigs;  // for machines of which the server says nothing
  std::optional<MainCameraViewConfig> orignalMainCameraConfig_Lobby;
  BOOST_DESCRIBE_CLASS(MainCameraFieldView, (Component), (), (),
                       (_slotCamera, _uiCamera, _3DCamera, slotsCameraConfigs))
};
