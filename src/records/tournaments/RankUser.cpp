#include "records/tournaments/RankUser.h"

namespace objectLogic {

REGISTER_RECORD(RankUser);

}  // namespace objectLogic
