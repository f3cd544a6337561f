/*
 * Registers the records that the server pushes to team members. Derived types have lines of their
 * own, so a new push needs one here even if it adds no fields.
 */
#include "records/teams/TeamPushes.h"

namespace Teams {

REGISTER_RECORD(TeamsTasksData);
REGISTER_RECORD(JoinTeamChatAndNotifyActivitySocketData);
REGISTER_RECORD(UpdateActiveMembersSocketData);
REGISTER_RECORD(NewTeamMemberSocketData);
REGISTER_RECORD(UpgradePremiumTeamTicketSocketData);
REGISTER_RECORD(RemoveTeamMemberSocketData);
REGISTER_RECORD(NewTeamLeaderSocketData);
REGISTER_RECORD(StartTeamTaskSocketData);
REGISTER_RECORD(ExpireTeamTaskSocketData);
REGISTER_RECORD(CollectTeamTaskSocketData);
REGISTER_RECORD(EndTeamTaskSocketData);
REGISTER_RECORD(ChangedTeamChallenges);

}  // namespace Teams
