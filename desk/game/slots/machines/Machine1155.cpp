// Ember Forge: coins that the tongs collect, or that link.
#include "desk/game/slots/LinkAndCollect.h"

namespace desk::slots {

REGISTER_MACHINE(LinkAndCollect,
                 {.id = 1155, .title = "Ember Forge", .unlockLevel = 24, .lines = 25, .payPercent = 42});

}  // namespace desk::slots
