// The quest inside one of its machines: the panel with the missions, and the side button that brings it back.
#pragma once

#include "engine/motion/Animator.h"
#include "features/quests/QuestChallengesService.h"
#include "player/buttons/MachinePanel.h"
#include "player/buttons/SideButtonBase.h"
#include "slots/engine/controls/RaiseYourBet.h"

namespace Vora::Features::QuestChallenges {

// One row. Its words stand in a widget that opens beside it.
class QuestChallengesMission : public Component {
 public:
  // Showing the words is a separate call, ShowWidget, so new data alone need not open the widget.
  void UpdateMission(const QuestMissionData& mission);
  void ShowWidget();
  // The lock image shows for an unfinished mission while isQualified is false; a complete mission
  // hides it either way. _isComplete is read at the moment of the call, so a later change to it
  // needs another call to reach the image.
  void ToggleWidgetLocked(bool isQualified) { _widgetLockedImage->SetActive(!isQualified && !_isComplete); }

 private:
  void OnCreated() override;

  Ref<Image> _missionIcon, _progressionFill, _currencyIcon;
  Ref<Text> _progressionText, _missionText, _currencyAmountText;
  Ref<Animator> _animator;
  Ref<Button> _button;
  Ref<Object> _widgetLockedImage;
  Job _showWidgetJob;
  bool _isComplete = false;
  // _showWidgetJob and _isComplete are left out of this list, so code that walks the described
  // members does not see them. A renamed field has to be renamed here too.
  BOOST_DESCRIBE_CLASS(QuestChallengesMission, (Component), (), (),
                       (_missionIcon, _progressionFill, _currencyIcon, _progressionText, _missionText,
                        _currencyAmountText, _animator, _button, _widgetLockedImage))
};

class QuestChallengesPanel : public MachinePanel {
  void OnCreated() override;
  void SetTimer();
  // The stage comes as a mutable reference because SetTaskCompletedNowHandled clears completedNow
  // in place; on a copy the held record would keep the mark.
  void UpdateMissions(QuestSlotStageData& stage);
  void CheckBet();

  Ref<QuestChallengesMission> _QuestChallengesMission_PREFAB;
  Ref<Object> _missionsContainer;
  Ref<Text> _timerText;

  // Stands outside the described members, unlike the prefab and the container.
  std::vector<Ref<QuestChallengesMission>> _currentMissionsObjects;
  Guid _timerGuid;
  BOOST_DESCRIBE_CLASS(QuestChallengesPanel, (MachinePanel), (), (),
                       (_QuestChallengesMission_PREFAB, _missionsContainer, _timerText))
};

class QuestChallengesGameplaySideButton : public SideButtonBase {
  void OnCreated() override;
  void CalculateStageProgression(QuestSlotStageData& stage);

  bool _hasMissionsLeft = false;
  Ref<Image> _progressionFill, _currencyIcon;
  Ref<Text> _progressionText, _currencyAmountText;
  Ref<FadeGroup> _completedCanvasGroup;
  Ref<RaiseYourBet> _raiseYourBetLockLabel;
  BOOST_DESCRIBE_CLASS(QuestChallengesGameplaySideButton, (SideButtonBase), (), (),
                       (_progressionFill, _currencyIcon, _progressionText, _currencyAmountText, _completedCanvasGroup,
                        _raiseYourBetLockLabel))
};

}  // namespace Vora::Features::QuestChallenges
