/*
 * Keeps the width found at creation as the least one and fits the rectangle to its parent again in
 * every late frame.
 */
#include "slots/engine/widgets/ShrinkToFit.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(ShrinkToFit);

void ShrinkToFit::OnCreated() {
  _leastWidth = GetPlace().Width();
  OnLateFrame();
}

void ShrinkToFit::OnLateFrame() {
  float room = GetObject().Parent()->place.Width();
  if (margin >= 0) GetPlace().SetWidth(std::max(_leastWidth, room - 2 * margin));
  // A width of 400 in a room of 300 gives 0.75; a room of zero leaves 1.
  float width = GetPlace().Width(), scale = room > 0 && room < width ? room / width : 1;
  if (scale != GetPlace().LocalScale().x) GetPlace().SetLocalScale(scale);
}
