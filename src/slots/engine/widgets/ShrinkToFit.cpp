#include "slots/engine/widgets/ShrinkToFit.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(ShrinkToFit);

void ShrinkToFit::OnLateFrame() {
  float room = GetObject().Parent()->place.Width(), width = GetPlace().Width();
  float scale = room > 0 && room < width ? room / width : 1;
  if (scale != GetPlace().LocalScale().x) GetPlace().SetLocalScale(scale);
}
