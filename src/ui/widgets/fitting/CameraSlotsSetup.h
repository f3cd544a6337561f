// From where the camera looks at each machine, for the screen classes: the table in the template of this name. The
// server's own table goes before it.
#pragma once

#include "core/CameraTypes.h"
#include "core/Names.h"

class CameraSlotsSetup : public Component {
 public:
  struct Position {
    float x = 0, y = 0, z = -10;
    BOOST_DESCRIBE_CLASS(Position, (), (x, y, z), (), ())
  };
  struct SlotCameraData {
    CameraTypes Type = CameraTypes::NONE;
    Position CameraPos;
    float FieldOfVIew = 60;  // degrees
    BOOST_DESCRIBE_CLASS(SlotCameraData, (), (Type, CameraPos, FieldOfVIew), (), ())
  };
  struct SlotCameraWrapper {
    std::string SlotType;  // the machine's scene, in any letter case
    SlotCameraData PhoneData{CameraTypes::PHONE, {0, 0, -10}, 60.1f};
    SlotCameraData WidePhoneData{CameraTypes::WIDE_PHONE, {0, 0, -10}, 58};
    SlotCameraData TabletData{CameraTypes::TABLET, {-0.5f, -0.02f, -10}, 67.5f};
    BOOST_DESCRIBE_CLASS(SlotCameraWrapper, (), (SlotType, PhoneData, WidePhoneData, TabletData), (), ())
  };

  static constexpr const char* slotGame = "SLOTGAME";  // how every SlotType begins
  std::vector<SlotCameraWrapper> slotSetups;

 private:
  BOOST_DESCRIBE_CLASS(CameraSlotsSetup, (Component), (slotSetups), (), ())
};
