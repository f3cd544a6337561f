// What the button bars ask of the rooms above them. The room that knows plugs the answer in.
#pragma once

#include "core/Hook.h"
#include "core/Names.h"
#include "engine/records/Shared.h"
#include "records/player/Boosters.h"

namespace objectLogic {
class convertableObjects;
}

namespace neighbours {

inline Hook<bool()> isWelcomeMissionsActive;  // most side buttons wait until they are over

// ---- The machine that is open ----

inline Hook<bool()> hasMachineBoosters;  // there is a machine, whose settings count instead of the player's record
inline Hook<Shared<BoosterUtils::BoosterData>(BoosterUtils::BoosterType type)> machineBooster;

// Its tournament. The answer to the request is pushed.
inline Hook<void()> requestTournamentUpdate;
inline Hook<std::optional<bool>(const objectLogic::convertableObjects& answer)>
    isWildTournament;  // none: no tournament

// ---- What decides between two lobby buttons ----

inline Hook<bool()> isMissionsRoyaleEnabled;
inline Hook<bool()> isChaseAvailableInSlot;

}  // namespace neighbours
