/*
 * Builds the requests to the teams' endpoints. Every constructor hands its endpoint and request
 * type to TeamsCommand and then fills the body, if there is one. Commands that change something
 * are Cached, those that only ask are Regular. On execution the base class waits until no command
 * with the same answer and body types is under way, looking again every 0.1 seconds, and frees the
 * turn on an answer or an error.
 */
#include "features/teams/TeamsCommands.h"

#include "network/httpAPICommand.h"
#include "records/teams/TeamInvitation.h"

namespace Teams {

CreateTeamCommand::CreateTeamCommand(std::string name, std::string logoId, std::string description)
    : TeamsCommand(httpAPICommand::TEAMS_CREATE_TEAM, Cached) {
  // The name travels in the body's teamId, as it does in AddTeamMemberCommand.
  _body->teamId = std::move(name);
  _body->teamLogoId = std::move(logoId);
  _body->description = std::move(description);
}

// Without a Body type _body is a null pointer and nothing is added to the request.
// RefreshTeamCommand derives from this one and so shares its turn.
GetTeamCommand::GetTeamCommand() : TeamsCommand(httpAPICommand::TEAMS_GET_TEAM, Regular) {}

AddTeamMemberCommand::AddTeamMemberCommand(std::string name)
    : TeamsCommand(httpAPICommand::TEAMS_ADD_TEAM_MEMBER, Cached) {
  _body->teamId = std::move(name);
}

LeaveTeamCommand::LeaveTeamCommand() : TeamsCommand(httpAPICommand::TEAMS_LEAVE_TEAM, Cached) {}

RemoveTeamMemberCommand::RemoveTeamMemberCommand(int userId)
    : TeamsCommand(httpAPICommand::TEAMS_REMOVE_TEAM_MEMBER, Cached) {
  _body->userId = userId;
}

SearchTeamsCommand::SearchTeamsCommand(std::string name, int limit, int skip, int fewestMembers, int mostMembers)
    : TeamsCommand(httpAPICommand::TEAMS_SEARCH_TEAMS, Regular) {
  _body->name = std::move(name);
  _body->limit = limit;
  _body->skip = skip;
  _body->fromAmountOfMembers = fewestMembers;
  _body->toAmountOfMembers = mostMembers;
}

SendChatMessageCommand::SendChatMessageCommand(std::string text)
    : TeamsCommand(httpAPICommand::TEAMS_SEND_CHAT_MESSAGE, Cached) {
  _body->text = std::move(text);
}

GetTeamByUniqueIdCommand::GetTeamByUniqueIdCommand(std::string id)
    : TeamsCommand(httpAPICommand::TEAMS_GET_TEAM_BY_UNIQUE_ID, Regular) {
  _body->_id = std::move(id);
}

// This replaces the base's version, so it has to add the body itself. The callback captures
// nothing and therefore doesn't depend on the command still being there.
void GetTeamByUniqueIdCommand::ModifyHttpRequest(const Request& request) {
  request->addRawData(_body);
  request->onSuccess([](const auto& answer) {
    if (!answer || !answer->teamData) TeamInvitation::Forget();  // else it waits until it is seen
  });
}

StartTeamTaskCommand::StartTeamTaskCommand(int uniqueTaskId) : TeamsCommand(httpAPICommand::TEAMS_START_TASK, Cached) {
  _body->uniqueTaskId = uniqueTaskId;
}

EndTeamTaskCommand::EndTeamTaskCommand(int uniqueTaskId) : TeamsCommand(httpAPICommand::TEAMS_END_TASK, Cached) {
  _body->uniqueTaskId = uniqueTaskId;
}

GetActiveTaskCommand::GetActiveTaskCommand() : TeamsCommand(httpAPICommand::TEAMS_GET_ACTIVE_TASK, Regular) {}

CollectTeamsCompletedTaskCommand::CollectTeamsCompletedTaskCommand()
    : TeamsCommand(httpAPICommand::TEAMS_COLLECT_COMPLETED_ACTIVE_TASK, Cached) {}

CollectPassRewardCommand::CollectPassRewardCommand(int id)
    : TeamsCommand(httpAPICommand::TEAMS_COLLECT_PASS_REWARD, Cached) {
  _body->id = id;
}

CheckSeasonRewardCommand::CheckSeasonRewardCommand()
    : TeamsCommand(httpAPICommand::TEAMS_CHECK_SEASON_REWARD, Regular) {}

CollectSeasonRewardCommand::CollectSeasonRewardCommand()
    : TeamsCommand(httpAPICommand::TEAMS_COLLECT_SEASON_REWARD, Cached) {}

}  // namespace Teams
