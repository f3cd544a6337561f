// Holds the state of the quest: the path of the round, the points, the market's offers, and the missions of the machine
// being played. It has no screen; the screens follow its events in VoraEventSystem.
#pragma once

#include "engine/motion/Job.h"
#include "kit/Latest.h"
#include "player/balance/PrizeMessageService.h"
#include "records/PlayState.h"
#include "records/quests/QuestRecords.h"

namespace Vora::Features::QuestChallenges {

using objectLogic::QuestChallengesLobbyData;
using objectLogic::QuestMissionData;
using objectLogic::QuestSlotStageData;
using objectLogic::StageData;
using Vora::FeatureStore::MarketObject;

// The static questions read the user's record and the preferences, so they work without
// Initialize. The other members hold what the server last told, and change through UpdateData, the
// handlers of pushes and the prize messages.
class QuestChallengesService : public VoraSingleton<QuestChallengesService>,
                               public IPrizeMessageSubscriber,
                               public IResetable {
 public:
  using LobbyAnswer = std::shared_ptr<QuestChallengesLobbyData>;

  // An alias of the value in PlayState: a change on either side shows on both.
  static inline bool& IsInQuestSlot = PlayState::isInQuestSlot;
  // Used up by the next OnDestroySlotHandler, and cleared on a move to a scene without a machine.
  static inline bool IsSwitchedBetweenSlots = false;  // the machine that goes next makes way for one of the quest
  // UpdateData sets it back to false when the quest counter changes.
  bool WasQuestCompletedSeenThisSession = false;
  // The market sets it at a purchase and clears it when removed. GetQuestPointsSourceTransform
  // empties it on reading if the design uses the position.
  Ref<Object> SourceTransform;  // where the next flight of points starts
  // This and Store keep their last contents when new data brings an empty list.
  std::vector<int> StoreItemIds;
  std::vector<Shared<MarketObject>> Store;

  // A repeated call renews the timers without adding the handlers again.
  void Initialize();  // after every login
  void ResetAppLogic() override;

  // ---- The event
  static bool IsEnabled();
  static bool IsQuestTimeOver();
  static bool IsTradeTimeOver();
  // Both dates must be past. Without quest data neither is, so this is false.
  static bool IsOver() { return IsQuestTimeOver() && IsTradeTimeOver(); }
  static bool ShouldAutoOpenQuest();
  static DateTime GetQuestChallengesEndDate();
  static DateTime GetMarketEndDate();
  static const objectLogic::QuestChallengesDesign& GetQuestChallengesDesign();

  // ---- The round
  bool UpdateData(const QuestChallengesLobbyData& data);  // false: something newer is known
  // goOn runs when this change has been taken, or after a fresh answer if something newer was
  // known.
  void StoreChange(const QuestChallengesLobbyData& data, Action<> goOn = {});
  void RequestQuestChallengesLobbyData(Action<> goOn = {});
  void UnlockSlotMilestone(int gameId, Action<> onFailed);
  // onFailed is called when both the request and the look at the round after it have failed.
  void AdvanceToNextRound(Action<> onFailed);
  const std::vector<StageData>& GetQuestChallengesStagesData() const { return _stagesData; }
  Shared<objectLogic::SlotsData> GetQuestChallengesSlotsData() const { return _slotsData; }
  // Stays -1 until the first data has been accepted.
  int GetQuestChallengesCurrentRound() const { return _currentRound; }  // from 1
  std::string GetQuestChallengesRound() const;
  bool IsPossibleToAdvanceNextRound() const { return _isPossibleToAdvanceNextRound; }
  bool IsNextRoundExist() const { return _isNextRoundExist; }

  // ---- The machine
  Shared<objectLogic::QuestChallengesMissionsData> GetQuestChallengesMissionsData() const {
    return _questChallengesMissionsData;
  }
  // Needs the mission inside the held record. Clearing a copy would leave the mark set, and
  // KeepUnseenCompletions would carry it into the next record.
  static void SetTaskCompletedNowHandled(QuestMissionData& mission) { mission.completedNow = false; }
  // Reading uses the answer up: a second call gives false until another return from a machine of
  // the quest.
  bool IsReturnedFromQuestSlot() { return std::exchange(_isReturnedFromQuestSlot, false); }

  // ---- The points
  void UpdateQuestPoints(int points);
  std::int64_t GetQuestChallengesCurrentPoints() const { return _currentPointsAmount; }
  // Empty if the design does not use the position, or if no source was set since the last call.
  Ref<Object> GetQuestPointsSourceTransform();  // once
  void StartIncomingCurrencyExperience(const Ref<Object>& source, const Ref<Object>& target, std::int64_t pointsDelta);

  void TogglePrizeServiceMessaging(bool on);
  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 private:
  using Push = std::shared_ptr<convertableObjects>;
  using PushError = std::shared_ptr<objectLogic::SocketAPIerror>;

  void SetEventTimer();
  static void ReplaceAssetBundleWithMainLobbyBundles(objectLogic::SlotsData& slotsData);
  void GetQuestChallengesByGameID();
  void OnDestroySlotHandler();
  void OnMovedScene(const std::string& scene);
  void OnUpdateMissionsData(Push push, PushError error);
  void OnUpdateMissionsProgress(Push push, PushError error);
  void CreateIncomingCurrencyExperienceObject(const Ref<Object>& source, const Ref<Object>& target) const;

  bool initialized = false;
  Job _eventTimer, _marketTimer;
  std::vector<StageData> _stagesData;
  Shared<objectLogic::SlotsData> _slotsData;
  std::int64_t _currentPointsAmount = 0;
  // The counter starts at -1, so the first quest with another counter is treated as a new one.
  int _currentRound = -1, _totalRounds = -1, _questEventCounter = -1;
  bool _isNextRoundExist = false, _isPossibleToAdvanceNextRound = false;
  Shared<objectLogic::QuestChallengesMissionsData> _questChallengesMissionsData;
  // Replayed in order of arrival once the missions are there, and dropped when another machine of
  // the quest starts.
  std::vector<Action<>> _earlyNews;  // of missions that have not come yet
  bool _isReturnedFromQuestSlot = false;
  // Decides in UpdateData whether an answer may still replace the state.
  Latest _latest;
};

inline QuestChallengesService& Quest() {
  return QuestChallengesService::Instance();
}

}  // namespace Vora::Features::QuestChallenges
