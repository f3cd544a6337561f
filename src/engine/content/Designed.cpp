/*
 * Registers Designed, so that IsA can follow derived components to it.
 */
#include "engine/content/Designed.h"

#include "engine/content/Describe.h"

namespace engine {

REGISTER_COMPONENT(Designed);

}  // namespace engine
