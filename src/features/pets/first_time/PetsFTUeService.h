// The first missions of a new pet's owner: which one is up, and its collection. The server counts the progress.
#pragma once

#include "core/OfLogin.h"
#include "core/VoraSingleton.h"
#include "engine/scene/Object.h"
#include "records/ShownScene.h"
#include "records/pets/PetsMissionRecords.h"

namespace Vora::Pets {

using Mission = Shared<PetsFTUeMissionTask>;
using MissionCompletion = std::shared_ptr<PetsFTUeCompletedMissionData>;

class PetsFTUeService : public VoraSingleton<PetsFTUeService> {
 public:
  static constexpr int LEVEL_UP_MISSION = 58, TRICK_MISSION = 60;

  static inline Event<const Mission&> OnUpdatedCurrentMissionTaskDataEvent;
  static inline Event<> OnCompletedAllMissionsEvent;

  Shared<PetsFTUeMissionsData> MissionsData;  // as fetched: pushes leave it alone
  Mission CurrentTaskData;
  MissionCompletion CompletedMissionData;
  bool ShouldDisplayMainScreenSecondPartTutorial = false;
  bool HasCompletedAllMissions = false;

  void InitializeOnFirstLogin();
  void Initialize(bool shouldGoToSlotOnInitialize);  // after the first tutorial, whatever the login said
  bool AreAskedFor() const { return _areAskedFor; }  // since the login; that begins them
  bool IsFeatureInitialized() const { return _isFeatureInitialized; }
  bool ArePetsFTUeMissionsActive() const { return IsFeatureInitialized() && !HasCompletedAllMissions; }
  std::int64_t GetFeatureTimeLeft() const;  // milliseconds
  void OnFeatureTimerEnded();

  // The coins fly from `from`, and are paid also when that has gone.
  void CompleteCurrentMission(Ref<Object> from, Action<MissionCompletion> onCompleted, Action<> onFailed);
  void PayUntold(const Ref<Object>& from);  // its pop-up has told of it, or won't any more
  bool ShouldDisplayGameplayTutorial() const { return IsCurrent(LEVEL_UP_MISSION); }
  bool ShouldAskServerForBigWin() const { return IsCurrent(TRICK_MISSION) && !CurrentTaskData->isComplete; }

  bool ShouldShowFinalFTUeTutorialEvent() const;
  void LoadFinalFTUeTutorialEvent(Action<Ref<Object>> onLoaded);
  void UpdateSeenFinalEventOnServer();

  std::string GetMissionDescriptionByID(int missionID, std::int64_t value, int fontSizePercentage,
                                        bool addNewLine) const;
  std::string GetMissionDynamicTextByID(int missionID) const;
  std::string GetTutorialDynamicTextByKeyNumber(int keyNumber) const;
  bool ShouldDisplaySkipButton() const;

  static void LoadPrefab(const std::string& wantedPrefabName, Action<Ref<Object>> onPrefabLoaded,
                         Action<> onLoadFailed = {});
  static void GoToSlotFTUeMissions();

 private:
  using Push = std::shared_ptr<convertableObjects>;
  using PushError = std::shared_ptr<objectLogic::SocketAPIerror>;

  bool IsCurrent(int id) const { return ArePetsFTUeMissionsActive() && CurrentTaskData && CurrentTaskData->id == id; }
  void SetInitialized(bool isInitialized);
  void InitializePetsFTUeService();
  void ResendPendingCompletion();
  void GetFTUeMissions();
  void OnMissionsDataReceived(std::shared_ptr<PetsFTUeMissionsData> data);
  void InitSidePanelFeatures();
  void OnUserLogin();

  void OnTaskProgressSocketReceived(Push push, PushError error);
  void OnTaskCompleteSocketReceived(Push push, PushError error);
  void UpdateCurrentMission(const Mission& mission);
  void TakeCompletion(const MissionCompletion& data);
  void OnCompletedAllMissions();
  void RemoveSockets();
  void RegisterSockets();
  void OnPendingMissionCompleted(MissionCompletion data);
  void UpdateNextCurrentMission(const std::vector<Mission>& missions);

  bool _isFeatureInitialized = false, _isFromLogin = false;
  OfLogin<bool> _areAskedFor;
  OfLogin<MissionCompletion> _untold;
  std::optional<Visit> _shouldGoToSlotOnInitialize;  // unless the player has gone on by himself
};

inline PetsFTUeService& Missions() {
  return PetsFTUeService::Instance();
}

}  // namespace Vora::Pets
