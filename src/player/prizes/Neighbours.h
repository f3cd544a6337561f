// What the prizes ask of the features above them.
#pragma once

#include "core/Hook.h"
#include "engine/records/Shared.h"

namespace objectLogic {
struct EnvelopePackage;
}

namespace neighbours {

inline Hook<std::vector<Shared<objectLogic::EnvelopePackage>>()> envelopePackages;  // of the album's latest answer
inline Hook<bool()> isTeamActive;                                                   // teams are open to the player

}  // namespace neighbours
