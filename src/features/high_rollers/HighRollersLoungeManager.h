// The lounge's scene: lets the player in or turns them away, shows the machines, the leagues and the privilege task,
// and opens the lounge's pop-ups.
#pragma once

#include "engine/motion/Routine.h"
#include "features/high_rollers/HighRollersTournamentController.h"
#include "slots/tiles/LobbyJackpotsManager.h"
#include "sound/SoundControl.h"
#include "ui/Popup.h"

namespace objectLogic {
struct HttpAPIError;
// A forward declaration is enough because the type appears here only inside std::shared_ptr, which
// may hold an incomplete type. Code that reads its fields must include the full record.
struct LoungeSlotData;
}  // namespace objectLogic

// The privilege task's half of this class is a cycle. RequestCelebExtraChallengesData asks,
// OnGetCelebExtraChallengesData chooses between a task and a countdown, CollectPrivilege claims a
// finished task, and the end of the countdown asks again. The two other views, the league board
// and the jackpots, are objects of their own, held here by Ref.
class HighRollersLoungeManager : public Designed, public ICelebLeagueSubscriber {
 public:
  void OnGetCelebLeagueStateDaily(const objectLogic::CelebLeagueStateDailyResponse& state) override;
  // Doubles as the error handler of CollectPrivilege, so a refused or failed collection also takes
  // the player out of the lounge.
  void UnloadAndMoveScene();  // to the lobby
  void UnloadAndDestroy();    // before any other scene

  // For developers.
  static void ResetTutorialPrefs();
  static void ResetWelcomePopupPrefs();

 private:
  // READY, IN_PROGRESS and TIMER are the three faces of the privilege task, set as triggers on
  // CelebPrivilegesAnimator. The strings must match the animator's own trigger names.
  static constexpr const char *OPEN = "Open", *TIMER = "Timer", *READY = "Ready", *IN_PROGRESS = "InProgress";
  static constexpr const char* HIGH_ROLLERS_INFO_POPUP = "HighRollers_Info_Popup";
  static constexpr const char* HALL_OF_FAME_POPUP = "HallOfFamePopup";
  static constexpr const char* CELEB_LEAGUE_POPUP = "CelebLeaguePopup";
  static constexpr const char* CELEB_LEAGUE_ENDED_POPUP = "CelebLeagueEndedPopup";
  static constexpr const char* HIGH_ROLLERS_WELCOME_POPUP = "HighRollersWelcomePopup";

  void OnStart() override;
  void OnDisabled() override;

  Routine Enter(bool isBackFromMachine);
  void SlideInFurniture();
  void TurnAway();
  void BuildTiles();
  void RequestMachines(Action<> onFailed);
  void getLoungeLobbyData(std::shared_ptr<objectLogic::LoungeSlotData> answer);
  void OnRequestGoToSlotScene(LobbySlotIcon& tile, const std::string& id);

  void ShowWeeklyLeague(const objectLogic::Info& info);
  void SetLeagueTimer(const objectLogic::Info& info);
  void LeaveOnFailure(const char* complaint, const std::function<void()>& step);
  void CheckForEnd(const char* preference, const DateTime& endDate);

  void BindButtons();
  // The collect button goes through here too: it passes the claim as the action instead of calling
  // CollectPrivilege itself.
  void onSideButtonClick(const Ref<Button>& button, Action<> action);
  void OpenFromPackage(const std::string& name, Action<> then = {});
  void openChildPopup(const Ref<Object>& popup);
  void WelcomeIfDue(Action<> then);
  void CloseChildPopups();

  void StartMusic(bool isBackFromMachine);
  void PlayTheme();
  Ref<Object> NewMusic();
  void StopOpener();
  void StopAllMusic();

  // In HighRollersPrivilegeTask.cpp.
  void RequestCelebExtraChallengesData();
  // A waiting time of 1 or more wins over any tasks in the same answer.
  void OnGetCelebExtraChallengesData(std::shared_ptr<objectLogic::CelebExtraChallengesData> answer);
  void updateCelebPrivilegesTask(const objectLogic::TasksList& task);
  // Takes the id by reference, so whoever defers the call must hold a copy of the string, as the
  // collect button's handler does.
  void CollectPrivilege(const std::string& activityLogID);
  // Covers the lounge's own effects only; the coins have been set before it is called.
  void OnCollectCelebPrivilegeTaskReward(std::shared_ptr<objectLogic::CelebPrivilegeTakReward> reward);
  // Also arranges the next request, which is sent when the countdown ends.
  void setCelebPrivilegeTimer(std::int64_t milliseconds);

  Ref<Object> clicksBlockerObj;
  Ref<Button> CloseButton, InfoButton, DailyMissionsButton, HallOfFameButton, CelebLeagueButton;
  Ref<Animator> CurtainsAnimator;
  Ref<Object> SideButtonsContainer, SlotsContainer;
  Ref<ScrollView> SlotsScrollRect;
  // The leading :: is needed: the member has the name of its type and hides it within the class.
  // The board below is qualified with its namespace in the same way.
  Ref<::LobbyJackpotObject> LobbyJackpotObject;
  Ref<UIlogic::HighRollersTournamentController> HighRollersTournamentController;
  Ref<Text> CelebLeagueTimerText;
  Ref<Animator> CelebPrivilegesAnimator;
  Ref<Text> CelebPrivilegesMissionText, CelebPrivilegesRewardText, CelebPrivilegesTimerText;
  Ref<Image> CelebPrivilegesProgress;
  // Its handler carries the id of one finished task, so the old handler is taken off before the
  // next is added.
  Ref<Button> CelebPrivilegesCollectButton;
  // Switched off when a task is shown and on when a reward is collected, so that each collection
  // starts it afresh.
  Ref<Object> CelebPrivilegesCoinBurstParticleObj;
  Ref<Object> HighRollersTutorialController, HighRollersAnnouncementController;  // templates
  SoundClipPtr highRollersLoungeBgMusic, highRollersLoungeOpenerMusic, ambianceLoop;
  SoundClipPtr privilegeTaskCompletedSound, privilegeTaskNewSound;

  Ref<Object> _music;  // what is playing ends with it
  Job loungeBgMusicJob;
  bool recivedServerAnswer = false, isLoungeUnlocked = false;
  std::shared_ptr<objectLogic::LoungeSlotData> slotsData;
  std::vector<PopupPtr> _childPopups;
  Guid _leagueCountdown;

  // Lists the members that reflection can find, by their exact names. A new Ref or clip that is to
  // be found that way must be added here, while run-time state such as _music, slotsData and
  // _childPopups stays out.
  BOOST_DESCRIBE_CLASS(HighRollersLoungeManager, (Designed), (), (),
                       (clicksBlockerObj, CloseButton, InfoButton, DailyMissionsButton, HallOfFameButton,
                        CelebLeagueButton, CurtainsAnimator, SideButtonsContainer, SlotsContainer, SlotsScrollRect,
                        LobbyJackpotObject, HighRollersTournamentController, CelebLeagueTimerText,
                        CelebPrivilegesAnimator, CelebPrivilegesMissionText, CelebPrivilegesRewardText,
                        CelebPrivilegesTimerText, CelebPrivilegesProgress, CelebPrivilegesCollectButton,
                        CelebPrivilegesCoinBurstParticleObj, HighRollersTutorialController,
                        HighRollersAnnouncementController, highRollersLoungeBgMusic, highRollersLoungeOpenerMusic,
                        ambianceLoop, privilegeTaskCompletedSound, privilegeTaskNewSound))
};
