#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"
#include "shell/scenes/MainCameraFieldView.h"
#include "slots/engine/Slot.h"

// Lays a part of a pop-up over the machine's title, which stands lower and is smaller on a tablet.
class OverTitle : public Component {
  void OnStart() override {
    if (!Slot::instance || Camera::Of(GetObject())) return;  // it is in the machine itself
    for (auto& part : Slot::instance->GetObject().Children()) {
      auto camera = part->name == "Title" ? Camera::Of(*part) : nullptr;
      if (!camera) continue;
      GetPlace().SetWorldPosition(ScreenToWorld(camera->WorldToScreen(part->place.WorldPosition())));
      GetPlace().SetLocalScale(part->place.WorldScale() * (camera->zoom / MainCameraFieldView::MachineUnit));
    }
  }
  BOOST_DESCRIBE_CLASS(OverTitle, (Component), (), (), ())
};
REGISTER_COMPONENT(OverTitle);
