/*
 * Hangs its object below the first scene's root at start, unless it is already somewhere below it.
 */
#include "shell/scenes/DDOL.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(DDOL);

void DDOL::OnStart() {
  Object& first = World::Scenes().front()->Root();
  if (!GetObject().IsBelow(first)) GetObject().SetParent(first);
}
