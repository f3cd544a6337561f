#include "lobby/top_bar/TopBarTrim.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"

REGISTER_COMPONENT(StarParent);
REGISTER_COMPONENT(WidthLimit);

void StarParent::OnStart() {
  auto child = GetObject().Child(0);
  child->SetActive(false);
  // A repeating job, for that kind sleeps while the star is hidden.
  Every({.first = double(Random::Int(0, 3)), .times = 1}, this, [child] { child->SetActive(true); });
}

void WidthLimit::OnFrame() {
  float width = std::min(GetObject().Parent()->place.Width(), widest);
  if (width != GetPlace().Width()) GetPlace().SetWidth(width);
}
