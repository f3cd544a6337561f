// A command for each endpoint of the teams.
#pragma once

#include "engine/widgets/StayPressed.h"
#include "network/HttpCommand.h"
#include "network/NobodyWaits.h"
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
    auto isOver = [command = std::weak_ptr(this->KeepAlive())] { return command.expired(); };
    if (!_asking.expired() && !NobodyWaits::Holds()) StayPressedUntil(isOver);  // by its turn another button is pressed
    TakeTurn();
  }
  void TakeTurn() {
    if (!_asking.expired()) return void(After(SecondsBetweenLooks, nullptr, {this, [this] { TakeTurn(); }}));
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
  CreateTeamCommand(std::string name, std::string logoId, std::string description);
};

struct GetTeamCommand : TeamsCommand<GetTeamResponseData> {
  GetTeamCommand();
};

// Not what the player waits for.
struct RefreshTeamCommand : GetTeamCommand {
  bool DisableNetworkPopup() const override { return true; }
};

struct AddTeamMemberCommand : TeamsCommand<AddTeamMemberResponseData, AddTeamMemberRequestExtraData> {
  explicit AddTeamMemberCommand(std::string name);
};

struct LeaveTeamCommand : TeamsCommand<LeaveTeamResponseData> {
  LeaveTeamCommand();
};

struct RemoveTeamMemberCommand : TeamsCommand<RemoveTeamMemberResponseData, RemoveTeamMemberRequestExtraData> {
  explicit RemoveTeamMemberCommand(int userId);
};

struct SearchTeamsCommand : TeamsCommand<SearchTeamsResponseData, SearchTeamsRequestExtraData> {
  SearchTeamsCommand(std::string name, int limit, int skip, int fewestMembers, int mostMembers);
};

struct SendChatMessageCommand : TeamsCommand<SendChatMessageResponseData, SendChatMessageRequestExtraData> {
  explicit SendChatMessageCommand(std::string text);
};

// Of the team that invites the player. Any answer settles the invitation, also that there is no such team any more.
struct GetTeamByUniqueIdCommand : TeamsCommand<GetTeamByUniqueIdResponseData, GetTeamByUniqueIdRequestExtraData> {
  explicit GetTeamByUniqueIdCommand(std::string id);
  void ModifyHttpRequest(const Request& request) override;
};

// ---- Tasks

struct StartTeamTaskCommand : TeamsCommand<StartTaskResponseData, StartTaskRequestExtraData> {
  explicit StartTeamTaskCommand(int uniqueTaskId);
};

struct EndTeamTaskCommand : TeamsCommand<EndTaskResponseData, EndTaskRequestExtraData> {
  explicit EndTeamTaskCommand(int uniqueTaskId);
};

// The task shows as it is known; this only brings what has changed.
struct GetActiveTaskCommand : TeamsCommand<GetActiveTaskResponseData> {
  GetActiveTaskCommand();
  bool DisableNetworkPopup() const override { return true; }
};

// The server knows which.
struct CollectTeamsCompletedTaskCommand : TeamsCommand<CollectCompletedTaskResponseData> {
  CollectTeamsCompletedTaskCommand();
};

// ---- Rewards

struct CollectPassRewardCommand : TeamsCommand<CollectPassRewardResponseData, CollectPassRewardRequestExtraData> {
  explicit CollectPassRewardCommand(int id);
};

struct CheckSeasonRewardCommand : TeamsCommand<CheckSeasonRewardResponseData> {
  CheckSeasonRewardCommand();
};

struct CollectSeasonRewardCommand : TeamsCommand<CollectSeasonRewardResponseData> {
  CollectSeasonRewardCommand();
};

}  // namespace Teams
