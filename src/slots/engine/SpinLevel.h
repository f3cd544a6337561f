// The experience and the level that a spin's answer tells of.
#pragma once

#include "core/Names.h"

namespace objectLogic {
struct SpinResponse;
}

namespace SpinLevel {

void Take(const objectLogic::SpinResponse& answer, const Action<>& celebrateNewLevel);
void TakeWithoutMachine(const objectLogic::SpinResponse& answer);

}  // namespace SpinLevel
