/*
 * Registers the records of a team, its tasks, its ranking and the login. Records that sit inside
 * others, such as PassReward, have lines of their own too.
 */
#include "records/teams/TeamRecords.h"

namespace Teams {

REGISTER_RECORD(TeamMember);
REGISTER_RECORD(TeamChatMessageData);
REGISTER_RECORD(TeamData);
REGISTER_RECORD(PassReward);
REGISTER_RECORD(UserTeamData);
REGISTER_RECORD(TeamsTaskData);
REGISTER_RECORD(AllTeamChallengesForUI);
REGISTER_RECORD(PersonalTeamChallenges);
REGISTER_RECORD(Player);
REGISTER_RECORD(TeamRankingData);
REGISTER_RECORD(RankingData);
REGISTER_RECORD(CheckSeasonRewardResponseData);
REGISTER_RECORD(WaitingSeasonRewardsLoginData);
REGISTER_RECORD(TaskIdToGameIds);
REGISTER_RECORD(TeamsClientData);
REGISTER_RECORD(TeamsLoginData);

}  // namespace Teams
