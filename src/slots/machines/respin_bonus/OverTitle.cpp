#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"
#include "slots/engine/Slot.h"

// Lays a part of a pop-up over the machine's title, which stands lower on a tablet.
class OverTitle : public Component {
  void OnStart() override {
    if (!Slot::instance || Camera::Of(GetObject())) return;  // it is in the machine itself
    for (auto& part : Slot::instance->GetObject().Children()) {
      auto camera = part->name == "Title" ? Camera::Of(*part) : nullptr;
      if (camera) GetPlace().SetWorldPosition(ScreenToWorld(camera->WorldToScreen(part->place.WorldPosition())));
    }
  }
  BOOST_DESCRIBE_CLASS(OverTitle, (Component), (), (), ())
};
REGISTER_COMPONENT(OverTitle);
