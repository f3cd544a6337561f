// Finds the booster that applies now: in a machine the one of its settings, elsewhere the player's.
#pragma once

#include "engine/records/Shared.h"
#include "records/player/Boosters.h"

namespace BoosterUtils {

bool CheckBooster(BoosterType type, Shared<BoosterData>& data);
Shared<BoosterData> GetFromSlotSettings(BoosterType type);
Shared<BoosterData> GetFromLoginData(BoosterType type);
bool IsBoosterValid(const DateTime& endDate);

}  // namespace BoosterUtils
