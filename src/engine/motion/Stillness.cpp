#include "engine/motion/Stillness.h"

#include "engine/scene/Object.h"

namespace engine {

void Stillness::Set(bool still) {
  _is = still;
  for (Scene* scene : World::Scenes())
    scene->Root().Walk([](Object& each) {
      if (each.place.Swaying()) each.place.SetLocalRotation(each.place.LocalRotation());  // so it is measured anew
      return true;
    });
}

}  // namespace engine
