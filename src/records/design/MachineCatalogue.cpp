#include "records/design/MachineCatalogue.h"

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

}  // namespace objectLogic
