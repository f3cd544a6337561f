/*
 * Registers the records of the machine list and looks machines up in it by id.
 */
#include "records/design/MachineCatalogue.h"

#include "records/GameState.h"

namespace objectLogic {

REGISTER_RECORD(SceneBundleItem);
REGISTER_RECORD(SceneBundle);
REGISTER_RECORD(Unlock);
REGISTER_RECORD(saleIcon);
REGISTER_RECORD(jackpotObject);
REGISTER_RECORD(JackpotLobby);
REGISTER_RECORD(Slot);
REGISTER_RECORD(UnlocksInformation);
REGISTER_RECORD(ManagerSlots);

Shared<Slot> ListedMachine(const std::string& id) {
  // Empty entries are skipped and the first match wins; without a list, the result is empty.
  if (GameState::managerSlots)
    for (auto& machine : GameState::managerSlots->slots)
      if (machine && machine->id == id) return machine;
  return {};
}

}  // namespace objectLogic
