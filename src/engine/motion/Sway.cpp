/*
 * Keeps an object's sways as a linked list, newest at the head, and tells its place when their sum
 * changes.
 */
#include "engine/motion/Sway.h"

namespace engine {

Sway::Sway(const Ref<Object>& object) : _object(object), _next(object->place._sway) {
  object->place._sway = this;
}

Sway::~Sway() {
  // Even a dying object must drop its pointer to this sway before it dangles.
  Object* object = _object.GetEvenIfDying();
  if (!object) return;
  Sway** link = &object->place._sway;
  while (*link != this) link = &(*link)->_next;
  *link = _next;
  object->place.Changed();
}

void Sway::Set(const Lean& lean) {
  if (lean == _lean) return;
  _lean = lean;
  if (Object* object = _object.GetEvenIfDying()) object->place.Changed();
}

Lean Sway::Sum() const {
  Lean sum = _lean;
  for (const Sway* each = _next; each; each = each->_next) sum = sum + each->_lean;
  return sum;
}

}  // namespace engine
