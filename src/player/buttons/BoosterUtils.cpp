#include "player/buttons/BoosterUtils.h"

#include "player/buttons/Neighbours.h"
#include "records/GameState.h"
#include "records/User.h"

namespace BoosterUtils {

bool CheckBooster(BoosterType type, Shared<BoosterData>& data) {
  data = neighbours::hasMachineBoosters() ? GetFromSlotSettings(type) : GetFromLoginData(type);
  return bool(data);
}

Shared<BoosterData> GetFromSlotSettings(BoosterType type) {
  return neighbours::machineBooster(type);
}

Shared<BoosterData> GetFromLoginData(BoosterType type) {
  if (!GameState::user) return {};
  if (type == BoosterType::MiniGames) return GameState::user->miniGameBoosterData;
  return GameState::user->albumBoosterData;
}

bool IsBoosterValid(const DateTime& endDate) {
  return endDate.Utc(DateTime::Unmarked::IsUtc) > Clock::Utc();
}

}  // namespace BoosterUtils
