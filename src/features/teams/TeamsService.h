// The hub of the teams: it wakes after a login, asks the server, keeps the model up to date and tells the screens.
#pragma once

#include "core/OfLogin.h"
#include "core/VoraEventSystem.h"
#include "core/VoraSingleton.h"
#include "features/teams/TeamsModel.h"
#include "kit/Latest.h"
#include "records/teams/TeamRequests.h"

namespace objectLogic {
enum class PURCHASE_STATE;
struct BuyIAPCompleteResponse;
}  // namespace objectLogic

namespace Teams {

class TeamsService : public VoraSingleton<TeamsService> {
 public:
  using TaskState = Teams::TaskState;
  using TeamAnswer = std::shared_ptr<GetTeamResponseData>;

  // Each with the unique id of a task.
  Event<int> OnMissionProgressEvent;
  Event<int> OnMissionCompletedEvent;  // it was collected
  Event<> OnTeamFetchFailed;

  void Initialize();

  // ---- The team. Where a refusal has no action of its own, it counts as an error
  void GetTeamData();  // who asks while it is on its way shares the answer
  void UpdateTeamsData(const TeamAnswer& answer);
  void UpdateTeamDataAndCreateSideButton(const TeamAnswer& answer);
  void CreateTeam(const std::string& name, const std::string& logoId, const std::string& description,
                  Action<> onCreated, Action<> onRefused, Action<> onError);
  void SearchForTeams(const std::string& name, int limit, int skip, int fewestMembers, int mostMembers,
                      Action<std::shared_ptr<SearchTeamsResponseData>> onFound, Action<> onError);
  void JoinTeamByName(const std::string& name, Action<> onJoined, Action<> onRefused, Action<> onError);
  void LeaveTeam(Action<> onLeft);
  void RemoveTeamMemberByID(int userId);

  // ---- Tasks
  void StartTeamTask(int uniqueTaskId, Action<> onAnswered = {});
  void EndTeamTask(int uniqueTaskId, Action<> onAnswered = {});
  void CollectCompletedTask(int uniqueTaskId);
  void CheckForCompletedTasks();
  std::int64_t GetCurrentActiveTaskTimeLeft() const;  // milliseconds

  // ---- The season. Points are -1 without a team
  std::int64_t GetSeasonTimeLeft() const;  // milliseconds
  int GetUserPoints() const;
  std::int64_t GetUserTeamPoints() const { return Model().GetCurrentCurrencyAmount(); }
  int GetPersonalPointsToQualify() const;
  bool IsMemberPointsQualified(const TeamMember* member) const;
  bool IsUserQualified() const { return IsMemberPointsQualified(Model().OwnMember()); }
  bool IsUserEligibleForPersonalRewards() const;
  const Player* GetUserRankingData() const;
  const TeamRankingData* GetUserTeamRankingData() const;
  int GetCurrentTeamLevel() const;
  int GetUncollectedRewardsCount() const;
  void UpdateDataOnTeamWorkPassRewardCollected(const std::shared_ptr<CollectPassRewardResponseData>& answer);
  bool HasOpenedArenaScreenAfterNewSeason() const { return _hasOpenedArenaScreenAfterNewSeason; }
  void SetHasOpenedArenaScreenAfterNewSeason(bool hasOpened);

  // ---- The chat
  bool IsMemberOnline(int userId) const;
  void JoinTeamsNotificationActivity();
  void SendChatMessage(const std::string& text, Action<> onSent, Action<> onError);
  void SetNewChatMessageListener(Action<const TeamChatMessageData&> listener) {
    OnTeamChatNewMessageDataReceivedEvent = listener;
  }
  int GetNewMessageCounter() const { return _newChatMessageCounter; }
  void IncrementNewMessageCounter() { ++_newChatMessageCounter; }
  void ResetNewMessageCounter() { _newChatMessageCounter = 0; }

  // ---- Screens
  static void LoadTemplate(const std::string& name, Action<Ref<Object>> onLoaded, Action<> onFailed = {});
  void OpenWayToATeam();  // the search, or the penalty that bars it
  void OpenArenaSeasonResultsPopup(Action<> onNone);
  void ShowPenaltyAnnouncementPopup(Action<> onGreen = {}, Action<> onRed = {});

  // After a failure, and say so when it was refused.
  void SeeWhetherDone(std::function<bool()> isDone, Action<> onEnd = {});

 private:
  void SetTeamsLoginData();
  void InitTeamsLoginProcess();
  bool FollowInvitation(bool isMember);  // false: there is none
  void AwaitInvitedPlayer();
  void RegisterEvents();
  void RegisterAllSockets();
  bool Store(const GetTeamResponseData& answer);  // false: it is known already, or was overtaken
  void StoreChange(const GetTeamResponseData& answer, Action<> goOn);
  void TakePurchase(objectLogic::PURCHASE_STATE kind, const Shared<objectLogic::BuyIAPCompleteResponse>& bought);
  void MarkBoughtUpgrades();
  bool HasTicketElseFetch();
  void FetchAndTell(const VoraEvent& event);
  void CatchUp();
  void SeeWhatWasDone(Action<> onEnd);
  void Enter(Action<> onEntered);
  void FailToEnter(Action<> onEntered, Action<> onError);
  void OnNewTeamLeaderSocketReceived(const NewTeamLeaderSocketData& leader);
  void OnMemberKickedFromTeamSocketReceived();
  void UserKickedOutOfTeam();
  void OnTeamChatNewMessageDataReceived(const TeamChatMessageData& message);
  void CreateTeamsSideButton();
  void RemoveTeamsSideButton();
  void CheckForWaitingSeasonRewards();
  void ShowUserAlreadyInTeamAnnouncementPopup();

  Action<const TeamChatMessageData&> OnTeamChatNewMessageDataReceivedEvent;  // the chat window's, and gone with it
  Shared<objectLogic::BuyIAPCompleteResponse> _boughtUpgrades;               // the latest
  bool _hasOpenedArenaScreenAfterNewSeason = false, _isFetching = false, _isLeaving = false;
  OfLogin<bool> _isToldOfKick;  // until the player has read it
  Latest _latest;
  int _newChatMessageCounter = 0;
};

inline TeamsService& Service() {
  return TeamsService::Instance();
}

inline VoraEventSystem& Events() {
  return VoraEventSystem::Instance();
}

}  // namespace Teams
