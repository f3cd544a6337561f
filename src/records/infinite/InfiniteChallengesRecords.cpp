#include "records/infinite/InfiniteChallengesRecords.h"

namespace objectLogic {
REGISTER_RECORD(AllChallengesCompleted);
}

namespace Features::InfiniteChallenges {

REGISTER_RECORD(MainBarData);
REGISTER_RECORD(InfiniteChallengeTask);
REGISTER_RECORD(InfiniteChallengesData);
REGISTER_RECORD(InfiChallengesBonusResponse);
REGISTER_RECORD(InfiChallengesCollectBonusResponse);

}  // namespace Features::InfiniteChallenges
