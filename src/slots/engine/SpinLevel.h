// The experience, the level and the new features that a spin's answer tells of.
#pragma once

#include "core/Names.h"

namespace objectLogic {
struct SpinResponse;
}

namespace SpinLevel {

void TellOfUnlockedFeatures(const objectLogic::SpinResponse& answer);
void Take(const objectLogic::SpinResponse& answer, const Action<>& celebrateNewLevel);
void TakeWithoutMachine(const objectLogic::SpinResponse& answer);

inline Event<const objectLogic::SpinResponse&> OnTakenWithoutMachine;  // what else the spin has brought

}  // namespace SpinLevel
