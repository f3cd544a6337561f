// A command for each endpoint of the teams.
#pragma once

#include "network/HttpCommand.h"
#include "network/httpAPICommand.h"
#include "records/teams/TeamRequests.h"

namespace Teams {

// One that finds its endpoint busy waits for its turn, since the earlier one's answer is about something else.
template <class Answer, class Body = void>
class TeamsCommand : public HttpCommand<Answer> {
  using Base = HttpCommand<Answer>;

 protected:
  using enum http::requestType;
  TeamsCommand(const char* endpoint, http::requestType type) { this->WithEndpoint(endpoint).WithRequestType(type); }

  std::shared_ptr<Body> _body = MakeBody();

 private:
  static constexpr double SecondsBetweenLooks = 0.1;

  static std::shared_ptr<Body> MakeBody() {
    if constexpr (!std::is_void_v<Body>) return std::make_shared<Body>();
    return nullptr;
  }
  void InternalExecute() override {
    if (!_asking.expired()) return void(After(SecondsBetweenLooks, nullptr, {this, [this] { InternalExecute(); }}));
    _asking = this->KeepAlive();
    this->_onError = [tell = this->_onError] {
      _asking.reset();
      tell();
    };
    Base::InternalExecute();
  }
  void ModifyHttpRequest(const typename Base::Request& request) override {
    if constexpr (!std::is_void_v<Body>) request->addRawData(_body);
  }
  void HandleResponse(const std::shared_ptr<Answer>&) override { _asking.reset(); }

  static inline std::weak_ptr<const void> _asking;
};

struct CreateTeamCommand : TeamsCommand<CreateTeamResponseData, CreateTeamRequestExtraData> {
  CreateTeamCommand(std::string name, std::string logoId, std::string description)
      : TeamsCommand(httpAPICommand::TEAMS_CREATE_TEAM, Cached) {
    _body->teamId = std::move(name);
    _body->teamLogoId = std::move(logoId);
    _body->description = std::move(description);
  }
};

struct GetTeamCommand : TeamsCommand<GetTeamResponseData> {
  GetTeamCommand() : TeamsCommand(httpAPICommand::TEAMS_GET_TEAM, Regular) {}
};

// Not what the player waits for.
struct RefreshTeamCommand : GetTeamCommand {
  bool DisableNetworkPopup() const override { return true; }
};

struct AddTeamMemberCommand : TeamsCommand<AddTeamMemberResponseData, AddTeamMemberRequestExtraData> {
  explicit AddTeamMemberCommand(std::string name) : TeamsCommand(httpAPICommand::TEAMS_ADD_TEAM_MEMBER, Cached) {
    _body->teamId = std::move(name);
  }
};

struct LeaveTeamCommand : TeamsCommand<LeaveTeamResponseData> {
  LeaveTeamCommand() : TeamsCommand(httpAPICommand::TEAMS_LEAVE_TEAM, Cached) {}
};

struct RemoveTeamMemberCommand : TeamsCommand<RemoveTeamMemberResponseData, RemoveTeamMemberRequestExtraData> {
  explicit RemoveTeamMemberCommand(int userId) : TeamsCommand(httpAPICommand::TEAMS_REMOVE_TEAM_MEMBER, Cached) {
    _body->userId = userId;
  }
};

struct SearchTeamsCommand : TeamsCommand<SearchTeamsResponseData, SearchTeamsRequestExtraData> {
  SearchTeamsCommand(std::string name, int limit, int skip, int fewestMembers, int mostMembers)
      : TeamsCommand(httpAPICommand::TEAMS_SEARCH_TEAMS, Regular) {
    _body->name = std::move(name);
    _body->limit = limit;
    _body->skip = skip;
    _body->fromAmountOfMembers = fewestMembers;
    _body->toAmountOfMembers = mostMembers;
  }
};

struct SendChatMessageCommand : TeamsCommand<SendChatMessageResponseData, SendChatMessageRequestExtraData> {
  explicit SendChatMessageCommand(std::string text) : TeamsCommand(httpAPICommand::TEAMS_SEND_CHAT_MESSAGE, Cached) {
    _body->text = std::move(text);
  }
};

struct GetTeamByUniqueIdCommand : TeamsCommand<GetTeamByUniqueIdResponseData, GetTeamByUniqueIdRequestExtraData> {
  explicit GetTeamByUniqueIdCommand(std::string id)
      : TeamsCommand(httpAPICommand::TEAMS_GET_TEAM_BY_UNIQUE_ID, Regular) {
    _body->_id = std::move(id);
  }
};

// ---- Tasks

struct StartTeamTaskCommand : TeamsCommand<StartTaskResponseData, StartTaskRequestExtraData> {
  explicit StartTeamTaskCommand(int uniqueTaskId) : TeamsCommand(httpAPICommand::TEAMS_START_TASK, Cached) {
    _body->uniqueTaskId = uniqueTaskId;
  }
};

struct EndTeamTaskCommand : TeamsCommand<EndTaskResponseData, EndTaskRequestExtraData> {
  explicit EndTeamTaskCommand(int uniqueTaskId) : TeamsCommand(httpAPICommand::TEAMS_END_TASK, Cached) {
    _body->uniqueTaskId = uniqueTaskId;
  }
};

struct GetActiveTaskCommand : TeamsCommand<GetActiveTaskResponseData> {
  GetActiveTaskCommand() : TeamsCommand(httpAPICommand::TEAMS_GET_ACTIVE_TASK, Regular) {}
};

// The server knows which.
struct CollectTeamsCompletedTaskCommand : TeamsCommand<CollectCompletedTaskResponseData> {
  CollectTeamsCompletedTaskCommand() : TeamsCommand(httpAPICommand::TEAMS_COLLECT_COMPLETED_ACTIVE_TASK, Cached) {}
};

// ---- Rewards

struct CollectPassRewardCommand : TeamsCommand<CollectPassRewardResponseData, CollectPassRewardRequestExtraData> {
  explicit CollectPassRewardCommand(int id) : TeamsCommand(httpAPICommand::TEAMS_COLLECT_PASS_REWARD, Cached) {
    _body->id = id;
  }
};

struct CheckSeasonRewardCommand : TeamsCommand<CheckSeasonRewardResponseData> {
  CheckSeasonRewardCommand() : TeamsCommand(httpAPICommand::TEAMS_CHECK_SEASON_REWARD, Regular) {}
};

struct CollectSeasonRewardCommand : TeamsCommand<CollectSeasonRewardResponseData> {
  CollectSeasonRewardCommand() : TeamsCommand(httpAPICommand::TEAMS_COLLECT_SEASON_REWARD, Cached) {}
};

}  // namespace Teams
