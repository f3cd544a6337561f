/*
 * One component hides its first child and shows it after a random delay; the other fits its width
 * to its parent on each frame.
 */
#include "lobby/top_bar/TopBarTrim.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "engine/scene/Canvas.h"

REGISTER_COMPONENT(StarParent);
REGISTER_COMPONENT(BetweenCorners);

void StarParent::OnStart() {
  auto child = GetObject().Child(0);
  child->SetActive(false);
  // A repeating job, for that kind sleeps while the star is hidden.
  Every({.first = double(Random::Int(0, 3)), .times = 1}, this, [child] { child->SetActive(true); });
}

void BetweenCorners::OnFrame() {
  constexpr float Corner = 28;
  float room = GetObject().Parent()->place.Width();
  // A parent 40 wider than the reference loses 40, one 100 wider loses 56, and a narrower one
  // nothing.
  float width = room - std::clamp(room - ReferenceSize.x, 0.f, 2 * Corner);
  if (width != GetPlace().Width()) GetPlace().SetWidth(width);
}
