/*
 * Registers the records that go to the team endpoints and then those that come back. A question or
 * answer type added to the header needs its line here too. The class with the endpoint paths has
 * none, as it holds only constants and no fields to carry.
 */
#include "records/teams/TeamRequests.h"

namespace Teams {

REGISTER_RECORD(CreateTeamRequestExtraData);
REGISTER_RECORD(AddTeamMemberRequestExtraData);
REGISTER_RECORD(RemoveTeamMemberRequestExtraData);
REGISTER_RECORD(SearchTeamsRequestExtraData);
REGISTER_RECORD(SendChatMessageRequestExtraData);
REGISTER_RECORD(GetTeamByUniqueIdRequestExtraData);
REGISTER_RECORD(StartTaskRequestExtraData);
REGISTER_RECORD(EndTaskRequestExtraData);
REGISTER_RECORD(CollectPassRewardRequestExtraData);
REGISTER_RECORD(GetTeamResponseData);
REGISTER_RECORD(CreateTeamResponseData);
REGISTER_RECORD(StartTaskResponseData);
REGISTER_RECORD(EndTaskResponseData);
REGISTER_RECORD(CollectCompletedTaskResponseData);
REGISTER_RECORD(CollectPassRewardResponseData);
REGISTER_RECORD(AddTeamMemberResponseData);
REGISTER_RECORD(LeaveTeamResponseData);
REGISTER_RECORD(RemoveTeamMemberResponseData);
REGISTER_RECORD(SearchTeamsResponseData);
REGISTER_RECORD(SendChatMessageResponseData);
REGISTER_RECORD(GetTeamByUniqueIdResponseData);
REGISTER_RECORD(GetActiveTaskResponseData);
REGISTER_RECORD(CollectSeasonRewardResponseData);

}  // namespace Teams
