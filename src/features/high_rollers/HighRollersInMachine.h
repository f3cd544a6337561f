// What a high roller sees of the daily league while spinning: a side button, its widget, and the panel that it opens.
#pragma once

#include "features/high_rollers/HighRollersTournamentController.h"
#include "player/buttons/BaseWidget.h"
#include "player/buttons/SideButtonBase.h"
#include "slots/engine/controls/RaiseYourBet.h"

// Tells which bet qualifies for the league, and the points that the server reports.
class HighRollersWidget : public BaseWidget {
 public:
  enum class WidgetMode { BetQualification, MissionCompleted };

  void OnBetChanged();
  void openWidget(WidgetMode widgetMode);
  void ShowMissionCompleted(const objectLogic::HighRollersGameplayPanelData& highRollersGameplayPanelData);

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  Ref<Object> BetQualificationContainer, MissionCompletedContainer;
  Ref<Text> Headline, QualifiedBetText, MissionDescriptionText, MissionRewardText;
  Ref<Image> ProgressBarImage;

  BOOST_DESCRIBE_CLASS(HighRollersWidget, (BaseWidget), (), (),
                       (BetQualificationContainer, MissionCompletedContainer, Headline, QualifiedBetText,
                        MissionDescriptionText, MissionRewardText, ProgressBarImage))
};

// The bar slides it in and out by the MachinePanel on the same object.
class HighRollersGameplayPanel : public UIlogic::HighRollersTournamentController {
 public:
  enum class TextState { NONE, SPIN_TO_WIN, RANK, ENDED };
  struct LocalPlayer {
    int rank = -1;  // until the server reports points
    std::int64_t points = 0;
  };

  static inline Ref<HighRollersGameplayPanel> Instance;

  int GetLocalPlayerRank() const { return localPlayer.rank; }
  void updateUserData(int rank, std::int64_t points) { localPlayer = {rank, points}; }

 private:
  void OnStart() override;
  void OpenDailyMissions();

  Ref<Button> DailyMissionsButton;
  Ref<Text> TvText;
  Ref<::HighRollersWidget> HighRollersWidget;
  float refreshTextInterval = 5;
  LocalPlayer localPlayer;

  BOOST_DESCRIBE_CLASS(HighRollersGameplayPanel, (UIlogic::HighRollersTournamentController), (), (),
                       (DailyMissionsButton, TvText, HighRollersWidget, refreshTextInterval))
};

class HighRollersSideButton : public SideButtonBase {
  void OnStart() override;
  void AskForEndOfDay();
  void OnEndOfDay();
  void OnGetCelebChallengesData(std::shared_ptr<objectLogic::CelebChallengesData> celebChallengesData);

  Ref<::HighRollersWidget> HighRollersWidget;
  Ref<Text> TvText;
  Ref<RaiseYourBet> raiseYourBet;
  float refreshTextInterval = 5;

  BOOST_DESCRIBE_CLASS(HighRollersSideButton, (SideButtonBase), (), (),
                       (HighRollersWidget, TvText, raiseYourBet, refreshTextInterval))
};
