#include "records/missions/ExtraChallenges.h"

namespace objectLogic {

REGISTER_RECORD(TasksList);
REGISTER_RECORD(ExtraChallenges);
REGISTER_RECORD(ExtraChallengesData);

}  // namespace objectLogic
