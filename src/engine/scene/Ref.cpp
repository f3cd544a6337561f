/*
 * Keeps the small record shared between a Living and its references, which tells them that it is
 * dying or gone and outlasts it if needed.
 */
#include "engine/scene/Ref.h"

#include <boost/core/demangle.hpp>

namespace engine {

std::string TypeName(const std::type_info& type) {
  return boost::core::demangle(type.name());
}

AbsentReference::AbsentReference(const std::type_info& wanted)
    : std::runtime_error("The " + TypeName(wanted) + " referred to is absent") {}

Living::Living() : _pulse(new Beat) {}

Living::~Living() {
  _pulse->life = Life::Gone;
  // The Living counts as one holder: with two references left, holders goes from 3 to 2 and the
  // last Pulse deletes the record.
  if (--_pulse->holders == 0) delete _pulse;
}

void Living::MarkDying() {
  _pulse->life = Life::Dying;
}

}  // namespace engine
