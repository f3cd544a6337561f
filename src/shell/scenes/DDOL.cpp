#include "shell/scenes/DDOL.h"

#include "engine/Describe.h"

REGISTER_COMPONENT(DDOL);

void DDOL::OnStart() {
  Object& first = World::Scenes().front()->Root();
  if (!GetObject().IsBelow(first)) GetObject().SetParent(first);
}
