// Follows a new player's chain of missions: knows the current one, has the completed ones collected, and ends the
// chain.
#pragma once

#include "core/OfLogin.h"
#include "core/VoraMonoton.h"
#include "kit/TaskRow.h"
#include "records/welcome/WelcomeRecords.h"

namespace Vora::WelcomeMissons {

using Mission = Shared<WelcomeMissions::WelcomeMissionTask>;

class WelcomeMissionsManager : public VoraMonoton<WelcomeMissionsManager> {
 public:
  // One joins text, number and unit with spaces; Three puts each on a line of its own.
  enum class Lines { One, Three };

  // Static, so views can subscribe without an instance. It is raised at each update, even if the
  // mission is unchanged.
  static inline Event<const Mission&> OnUpdatedCurrentMissionTaskDataEvent;
  static inline Event<> OnCompletedAllWelcomeMissionsEvent;

  static bool IsWelcomeMissionsActive();
  // Null without an instance or before a mission has arrived, so callers have to check.
  static Mission GetCurrentMissionData() { return Instance ? Mission(Instance->_currentMissionTaskData) : nullptr; }
  static SpritePtr GetAvatarSprite();
  // Returns "ERROR" without a design and a note with the ID for an unknown mission, so the result
  // is not empty in either case.
  static std::string GetMissionDescriptionByID(int missionID, std::int64_t value, int fontSizePercentage, Lines lines);
  static std::string GetMissionDynamicTextByID(int missionID);  // by its number in the chain; may be empty
  static TaskRow::Task Describe(const Mission& mission, int fontSizePercentage = 100, Lines lines = Lines::One);

  void RequestWelcomeMissionsData();  // and offers the rewards that wait
  void CatchUp();                     // with what the server knows
  // onFailed also runs for an empty ID, and then before this call returns.
  void SendMissionCompletedData(const std::string& activityLogID, Action<> onResponseReceivedCallback,
                                const Ref<Object>& completionSource, Action<> onFailed);

 protected:
  void OnStart() override;

 private:
  using Record = std::shared_ptr<convertableObjects>;
  using SocketError = std::shared_ptr<objectLogic::SocketAPIerror>;
  using Chain = std::shared_ptr<WelcomeMissions::WelcomeMissionsData>;

  void OnLogin();
  void OnReceivedManagers();
  void Ask(Action<Chain> take);
  void OnList(Chain chain);
  // Updates the current mission, and ends the chain if all is collected.
  void Follow(const WelcomeMissions::WelcomeMissionsData& chain);
  void OnUpdatedWelcomeMissions(Record push, SocketError error);
  void OnUpdatedWelcomeMissionProgress(Record push, SocketError error);
  void UpdateCurrentMission(const std::vector<Mission>& missions);
  void UpdateCurrentMission(const Mission& mission);
  void QueueCompletedPopup(const Mission& mission) const;
  void OnCompletedWelcomeMissions();

  // Static because the static text functions read it. It is null until a login with active
  // missions, and they must cope with that.
  static inline Shared<Design::TutorialDesign> _design;

  Ref<Object> _welcomeMissionsCompletedPopupPREFAB;
  SpritePtr _annaSprite, _marcoSprite;
  // The mission last announced, which may be a completed one whose reward still waits.
  OfLogin<Mission> _currentMissionTaskData;

  BOOST_DESCRIBE_CLASS(WelcomeMissionsManager, (Component), (), (),
                       (_welcomeMissionsCompletedPopupPREFAB, _annaSprite, _marcoSprite))
};

}  // namespace Vora::WelcomeMissons

using Vora::WelcomeMissons::WelcomeMissionsManager;
