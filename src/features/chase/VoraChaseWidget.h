// Beside the chase's side button: the task, and by turns its prizes.
#pragma once

#include "features/chase/ChaseTexts.h"
#include "player/buttons/BaseWidget.h"
#include "player/prizes/PrizeCell.h"

// Presents one chase task in a pane that alternates with a pane of its prizes. The owner calls
// FollowScenes once, fills in the content through the two setters, and then opens, switches or
// announces. The bet checks are static so that they can be asked without a widget.
class VoraChaseWidget : public BaseWidget {
 public:
  enum class WidgetMode { MissionDescription = 0, Prizes = 1 };

  void FollowScenes();  // also while it is hidden
  // The mode takes effect only when the widget was closed; an open one keeps its pane.
  void openWidget(WidgetMode widgetMode = WidgetMode::MissionDescription);
  void switchWidgetMode();
  void SetMissionDescription(const std::string& headlineText, const std::string& missionDescriptionText,
                             const std::string& missionProgressionText, float fillAmount,
                             const std::string& repetitionsText);
  void SetPrizes(const AvailablePrizesUtils::Prizes& availablePrizesData);
  void ShowMissionCompleted(const Chase::Task& task);
  void TellTimeIsUp();

  // Takes whether the bet is good enough, so true hides the label.
  void ToggleMinBetLock(bool isBetQualified) { _raiseYourBetLockLabel->SetActive(!isBetQualified); }
  static std::int64_t GetMinBetQualification();  // -1: every bet counts
  static bool IsCurrentBetQualified();

 private:
  static constexpr const char* SWITCH = "Switch";

  // Sets both panes together, so they can't be active at once.
  void ShowMode(WidgetMode mode);
  void ShowMissionAnew();

  Ref<Object> MissionContainer, PrizesContainer, CompletedMissionObject, _raiseYourBetLockLabel;
  Ref<Text> MissionHeadline, MissionDescriptionText, MissionProgressText, _missionRepetitionsText;
  Ref<Image> MissionProgressImage;
  Ref<PrizeRow> prizesGrid;
  Ref<Animator> SwitchAnimator;
  // The pending turn from a completed mission to its prizes. A new announcement cancels it, or it
  // would flip the pane under the new text.
  Job _prizesToCome;
  BOOST_DESCRIBE_CLASS(VoraChaseWidget, (BaseWidget), (), (),
                       (MissionContainer, PrizesContainer, CompletedMissionObject, _raiseYourBetLockLabel,
                        MissionHeadline, MissionDescriptionText, MissionProgressText, _missionRepetitionsText,
                        MissionProgressImage, prizesGrid, SwitchAnimator))
};
