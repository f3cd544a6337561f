/*
 * Multiplies the scale and adds the shift, so two calls without a return between them apply both
 * twice.
 */
#include "ui/widgets/fitting/ScreenScalers.h"

#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"

REGISTER_COMPONENT(TabletScaler);

void TabletScaler::UpdateScale() {
  if (!Camera::Find("machine") || !IsTablet()) return;
  GetPlace().SetLocalScale(GetPlace().LocalScale() * Vec2{xScaleFacor, yScaleFacor});
  GetPlace().SetLocalPosition(GetPlace().LocalPosition() + shift);
}
