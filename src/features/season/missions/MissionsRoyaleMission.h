// One mission of the season in its row: what it asks and gives, what keeps it locked, and its buttons.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "features/season/MissionsRoyaleListener.h"

class MissionsRoyaleMissionsSection;

class MissionsRoyaleMission : public Designed {
 public:
  // Static, so one listener hears the rows of all categories.
  static inline Event<> OnMissionLockedByVoraPassClicked;
  static inline Event<MissionsRoyaleMission&> OnMissionCollected;  // just before the row goes

  // Also puts a mission into a free row, which has had no controller until then.
  void InitMission(const Ref<MissionsRoyaleMissionsSection>& section, const SeasonMission& mission, bool mayBuySwap);
  // Has no effect while the row is turning over to a new mission, or once it has been collected.
  void UpdateMissionData(const SeasonMission& mission, bool mayBuySwap);
  void ReplaceMissionData(const SeasonMission& mission, bool mayBuySwap);
  void ShowMission();
  void BecomePicture();  // for a copy: it shows the mission and does nothing

  const std::string& GetActivityLogID() const { return activityLogID; }  // empty: the row is free
  // False for a row without data, and for a completed mission whatever its flag says.
  bool IsPossibleToReplaceTask() const {
    return missionData && missionData->isPossibleToReplaceTask && !missionData->isComplete;
  }
  bool IsBeingCollected() const { return _isBeingCollected; }
  void ToggleCollectButtonInteraction(bool isOn);

 protected:
  void OnEnabled() override;

 private:
  // States, and the triggers that show them.
  static constexpr std::string_view LOCKED = "Locked", PREMIUM_LOCKED = "PremiumLocked", UNLOCKED = "Unlocked",
                                    UNLOCKING = "Unlocking", REPLACE = "Replace", COLLECTED = "Collected",
                                    COMING_SOON = "ComingSoon", VORA_PASS_LOCKED_TO_LOCKED = "PremiumUnlockedToLocked",
                                    VORA_PASS_LOCKED_TO_UNLOCKED = "PremiumUnlockedToUnlocked",
                                    VORA_PASS_LOCKED_TO_COMING_SOON = "PremiumUnlockedToComingSoon";

  void setMissionStateByData(const SeasonMission& mission);
  // Depends on the current state and isLocked as well as on the mission, so the same data can give
  // another state on the next call.
  std::string_view StateFor(const objectLogic::MissionRoyaleTask& mission) const;
  // Does nothing if the state is already the current one. Some states go on by themselves when
  // their clip has ended.
  void setMissionState(std::string_view state);
  // The work is bound to this row, and the job tells whether it is still to come.
  Job AfterClip(const std::string& clip, Action<> work);
  void updateTexts(const objectLogic::MissionRoyaleTask& mission);
  void updateUI(const objectLogic::MissionRoyaleTask& mission);
  void checkForSwapButton(bool mayBuySwap);

  void OnCollectButtonClicked();
  void Collect();
  void Celebrate();
  void OnCollectFailed();

  Ref<Text> MissionText, CrownsAmountText, WinAmountText, ProgressText, prizeAmountText;
  Ref<Image> ProgressImage, BackgroundImage, prizeIcon;
  Ref<Object> ProgressBarObject, CoinIcon, CrownIcon, CrownsRewardContainer, prizeContainer;
  Ref<Button> SwapButton, CollectButton, VoraPassButton;  // each may be left out

  // During a replacement this is already the new mission's ID, while missionData is still the
  // former's.
  std::string activityLogID;
  Ref<MissionsRoyaleMissionsSection> controller;
  // Only a view, so it must point to one of the constants above and not to a temporary string.
  // Empty until the first data arrives.
  std::string_view currentMissionState;
  // The first remembers that LOCKED was shown, until UNLOCKING has been played. The second holds
  // from the tap on collect until a failure; after a success it stays set, as the row goes.
  bool isLocked = false, _isBeingCollected = false;
  // The mission last shown in full. It may be null, as a row that began as COMING_SOON has not
  // taken its data.
  SeasonMission missionData;
  // Pending while the row turns over; new data and taps on the swap button are ignored for that
  // long.
  Job _replacing;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleMission, (Designed), (), (),
                       (MissionText, CrownsAmountText, WinAmountText, ProgressText, prizeAmountText, ProgressImage,
                        BackgroundImage, prizeIcon, ProgressBarObject, CoinIcon, CrownIcon, CrownsRewardContainer,
                        prizeContainer, SwapButton, CollectButton, VoraPassButton))
};

// Asks, on a mission's row, whether that mission is really to be replaced.
class MissionRoyaleReplaceMissionWidget : public Designed {
 public:
  // Expects the widget to be a child of the mission's row already.
  void SetWidget(const Ref<MissionsRoyaleMissionsSection>& section, const std::string& activityLogID);
  // The defaults serve a closing that no button has caused.
  void CloseWidget(const Ref<Button>& pressed = {}, Action<> then = {});

 private:
  static constexpr const char *START = "Start", *END = "End";

  Ref<Button> ReplaceButton, CancelButton;
  // Never goes back to false, since the widget is destroyed at the end of its closing.
  bool _isClosing = false;

  BOOST_DESCRIBE_CLASS(MissionRoyaleReplaceMissionWidget, (Designed), (), (), (ReplaceButton, CancelButton))
};
