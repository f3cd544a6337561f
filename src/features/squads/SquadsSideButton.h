// The squads' button in the side bar: ranks, the mission's progress and the time, with a widget that tells more.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "features/squads/SquadsCoreManager.h"
#include "player/buttons/BaseWidget.h"
#include "player/buttons/SideButtonBase.h"

// Shows one of two containers at a time and keeps no timing of its own: SquadsSideButton opens,
// switches and closes it.
class SquadsWidget : public BaseWidget {
 public:
  // The button opens the widget with MissionDescription, and the first switch leads to
  // SquadMission.
  enum class WidgetMode { MissionDescription, SquadMission };

  void openWidget(WidgetMode mode);  // its button closes it
  void switchWidgetMode();
  void SetNextRankText(const std::string& text, bool showIcon);
  void SetTaskTexts(const std::vector<objectLogic::ChallengeData>& squadsTasksList);
  void SetEarned(std::int64_t points);  // by the mission that is done

 private:
  void ShowMode(WidgetMode mode);

  Ref<Text> howMuchForNextRankText, taskDescText, TaskRewardPointsText;
  Ref<Object> MissionDescriptionContainer, SquadMissionContainer, SP_Icon;
  Ref<Animator> SwitchAnimator;
  BOOST_DESCRIBE_CLASS(SquadsWidget, (BaseWidget), (), (),
                       (howMuchForNextRankText, taskDescText, TaskRewardPointsText, MissionDescriptionContainer,
                        SquadMissionContainer, SP_Icon, SwitchAnimator))
};

namespace Features::Squads::General {

// Its three states follow from the manager's times. Only get ready is stored, in _inGetReadyState;
// running and ended are worked out whenever UpdateTimer runs.
class SquadsSideButton : public SideButtonBase {
 public:
  // Adds its handlers at each call, so it is meant to be called once for a button.
  void SetButton(const Ref<SquadsCoreManager>& manager);
  void OnButtonClickedHandler() override;

 private:
  static constexpr const char *GET_READY_IN_TRIGGER_NAME = "GetReadyIn", *GET_READY_OUT_TRIGGER_NAME = "GetReadyOut",
                              *LOOP_TRIGGER_NAME = "Loop", *RESET_TRIGGER_NAME = "Reset";

  using Challenges = SquadsCoreManager::Challenges;
  // The comparison is strict, so exactly 2 hours left doesn't start the animation yet.
  static constexpr std::chrono::hours HOURS_FOR_HURRY_UP_ANIMATION{2};
  static constexpr const char* RANK_TEXT_FORMAT = "<size=80%>";
  // The delay is the wait before the first switch, and the switch's repeat rate is the wait
  // between the later ones.
  static constexpr double WIDGET_MINIMUM_REPEAT_RATE_SECONDS = 120, WIDGET_SWITCH_ANIMATION_DELAY_SECONDS = 4,
                          WIDGET_SWITCH_ANIMATION_REPEAT_RATE_SECONDS = 6, ANIMATION_REPEAT_RATE_SECONDS = 120,
                          ANIMATION_DURATION_UNTIL_DISABLED_SECONDS = 6, SecondsToWaitForTheStart = 30;
  // An even number brings the widget back to the container it opened with before it closes; an odd
  // one would end on the other.
  static constexpr int WIDGET_SWITCH_ANIMATION_TOTAL_REPETITIONS = 4;

  void OnGetSquadChallengesData(const Challenges& data);
  void OnSquadsTaskProgress(const objectLogic::ChallengeData& mission);
  // Needs _data. While _justEarned is above 0, the widget tells of the earned points instead of
  // the mission.
  void SetTexts();
  void SetNextRankText();
  void SetTaskProgressionUi(const objectLogic::ChallengeData& mission);
  void UpdateTimer();
  void checkRemainingTime(TimeSpan left);
  void OnStartEventTimerEnded();
  void OnTimerEndedDuringActiveEvent();
  void OnEnded(const Challenges& data);
  void MarkAsEndedViewWidget(bool hasEnded);
  void setWidgetAnimationInterval();
  void openWidget();
  void ShowHurryUpAnimation();
  void SetRankTexts();

  Ref<SquadsCoreManager> _manager;
  // Replaced as a whole at each update from the manager. The methods that set texts read it
  // directly, so it must not be null by then.
  Challenges _data;
  bool _inGetReadyState = false;
  // The percent that NeedToOpenWidget returned last, handed back to it at the next progress.
  double _lastActiveTaskPercent = 0;
  std::int64_t _justEarned = 0;  // until the widget has told of it
  // _hurryUp doubles as the flag that its repeat is on. The request job waits from the end of the
  // start countdown until it fires or new data arrives.
  Job _hurryUp, _sendHttpAfterEndedStartTimer, loopedSwitchAnimation, widgetIntervalRepeat;
  Ref<SquadsWidget> _widget;
  Ref<Text> userPlacementInRankText, userCurrentSquadNumberText, _progressText;
  Ref<Image> _progressFill;
  // _running and endedTimerStaticObj are switched as opposites, as are playToRank and the label
  // with the player's rank.
  Ref<Object> playToRank, HurryUpNotification, endedTimerStaticObj, _running;
  Ref<Animator> RankAnimator;
  BOOST_DESCRIBE_CLASS(SquadsSideButton, (SideButtonBase), (), (),
                       (_widget, userPlacementInRankText, userCurrentSquadNumberText, _progressText, _progressFill,
                        playToRank, HurryUpNotification, endedTimerStaticObj, _running, RankAnimator))
};

}  // namespace Features::Squads::General
