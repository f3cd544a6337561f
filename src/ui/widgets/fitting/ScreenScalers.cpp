#include "ui/widgets/fitting/ScreenScalers.h"

#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"

REGISTER_COMPONENT(TabletScaler);

namespace {

constexpr float TabletAspect = 1.5f;  // below it

}  // namespace

void TabletScaler::UpdateScale() {
  auto camera = Camera::Find("machine");
  if (!camera || camera->Aspect() >= TabletAspect) return;
  GetPlace().SetLocalScale(GetPlace().LocalScale() * Vec2{xScaleFacor, yScaleFacor});
  GetPlace().SetLocalPosition(GetPlace().LocalPosition() + shift);
}
