/*
 * Runs one mission's row, from the server's data to the animator, and asks before a mission is
 * replaced. New data passes through UpdateMissionData to StateFor, which picks a state from the
 * data and from what the row showed before; setMissionState then fires the trigger, and passing
 * states settle by running the same data through again. Collecting goes from the tap through the
 * server's answer to Celebrate, whose last state tells the category and destroys the row. The
 * small widget at the end closes itself before it acts.
 */
#include "features/season/missions/MissionsRoyaleMission.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/season/MissionsRoyalePopup.h"
#include "features/season/missions/MissionsRoyaleMissionsSection.h"
#include "kit/Collect.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/header.h"
#include "player/prizes/IconsManager.h"
#include "player/prizes/PrizeCell.h"
#include "records/missions/TaskRules.h"
#include "records/prizes/PrizeRecords.h"
#include "ui/Utils.h"

using objectLogic::MissionRoyaleTask;

REGISTER_COMPONENT(MissionsRoyaleMission);
REGISTER_COMPONENT(MissionRoyaleReplaceMissionWidget);

namespace {

constexpr int Easy = 1, FlyingCrowns = 10;

void Pay(const MissionRoyaleTask& mission, std::int64_t coins, const std::string& balance, const Ref<Object>& from) {
  // The balance is set from the answer's text, while the coins are only the difference that is
  // shown flying from the row.
  New<SetVoraCoinsCommand>()
      ->WithVoraCoinsStr(balance)
      .WithDeltaVoraCoins(coins)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from))
      .Execute();
  for (auto& prize : mission.availablePrizesData) {
    if (prize->voraCoins > 0) continue;  // the answer's balance has them
    // Every prize has a Guard of its own, rather than one around the whole loop.
    Guard("collecting a mission's prize", [&] {
      PrizeMessageService::Instance().HandlePrizeMessage(
          AvailablePrizesUtils::ConvertAvailablePrizesDataToMessage(prize), from);
    });
  }
}

}  // namespace

void MissionsRoyaleMission::InitMission(const Ref<MissionsRoyaleMissionsSection>& section, const SeasonMission& mission,
                                        bool mayBuySwap) {
  controller = section;
  // The buttons may be missing from a prefab, so each is checked before it is wired.
  if (CollectButton) CollectButton->OnPress.AddOnly(this, &MissionsRoyaleMission::OnCollectButtonClicked);
  if (VoraPassButton) VoraPassButton->OnPress.AddOnly(this, [] { OnMissionLockedByVoraPassClicked(); });
  if (SwapButton)
    SwapButton->OnPress.AddOnly(this, [this] {
      After(Utils::DoPressAnimation(SwapButton), this, [this] {
        if (!_replacing) controller->OnSwapButtonClicked(this);  // else it still shows the former mission
      });
    });
  // Comes last, since it needs the controller for the background and the sounds.
  UpdateMissionData(mission, mayBuySwap);
}

void MissionsRoyaleMission::UpdateMissionData(const SeasonMission& mission, bool mayBuySwap) {
  if (!mission) return log::Error("MissionsRoyaleMission: Error 'missionData' is NULL!!!");
  // While the row turns over, its look must not change under the animation, and a collected row is
  // about to go. Data that arrives then is dropped.
  if (_replacing || currentMissionState == COLLECTED) return;
  activityLogID = mission->activityLogID;
  setMissionStateByData(mission);
  // The swap button is judged by missionData, which the line before has just set.
  checkForSwapButton(mayBuySwap);
}

// The row is the new mission's at once, but shows it only when it has turned over.
void MissionsRoyaleMission::ReplaceMissionData(const SeasonMission& mission, bool mayBuySwap) {
  // With the ID changed at once, an update that arrives during the animation finds this row for
  // the new mission, and doesn't remove it or create a second one.
  activityLogID = mission->activityLogID;
  controller->GetPopup()->PlayMissionReplacedSound();
  Get<Animator>()->SetTrigger(REPLACE);
  _replacing = AfterClip("MissionPanel_MissionReplaced_A", [=, this] { UpdateMissionData(mission, mayBuySwap); });
}

void MissionsRoyaleMission::ShowMission() {
  // Only a hidden row that has been given a mission is shown; calling it again does nothing.
  if (GetObject().IsActive() || activityLogID.empty()) return;
  GetObject().SetActive(true);
  auto group = Get<FadeGroup>();
  if (!group) return;
  group->SetAlpha(0);
  Tween::Fade(group, 1, 1);
}

void MissionsRoyaleMission::BecomePicture() {
  setMissionState(UNLOCKED);
  if (SwapButton) SwapButton->GetObject().Destroy();
  // Takes away this component alone; the object stays as the picture.
  Destroy();
}

// ---- States

void MissionsRoyaleMission::OnEnabled() {
  // The trigger is set directly, because setMissionState skips a state that is already the current
  // one.
  if (!currentMissionState.empty()) Get<Animator>()->SetTrigger(currentMissionState);
}

std::string_view MissionsRoyaleMission::StateFor(const MissionRoyaleTask& mission) const {
  // True when the row was shown as locked by the pass and the mission no longer asks for it. If
  // the pass was unlocked just now, a passing state plays the change; otherwise the plain rules
  // below apply.
  bool isFreedByPass = currentMissionState == PREMIUM_LOCKED && !mission.isUnlockWithVoraPass;
  if (isFreedByPass && MissionsRoyaleListener::Instance->IsVoraPassUnlockedNow()) {
    if (mission.disabledByDifficulty) return VORA_PASS_LOCKED_TO_LOCKED;
    return mission.isComingSoon ? VORA_PASS_LOCKED_TO_COMING_SOON : VORA_PASS_LOCKED_TO_UNLOCKED;
  }
  // The lock by difficulty is checked before the pass, so a mission with both shows as locked, or
  // as coming soon.
  if (mission.disabledByDifficulty) return mission.isComingSoon ? COMING_SOON : LOCKED;
  if (mission.isUnlockWithVoraPass) return PREMIUM_LOCKED;
  if (mission.isComingSoon) return COMING_SOON;
  // A row that has been locked passes through UNLOCKING once. That clears isLocked, so the next
  // call gives UNLOCKED.
  return isLocked ? UNLOCKING : UNLOCKED;
}

void MissionsRoyaleMission::setMissionStateByData(const SeasonMission& mission) {
  auto state = StateFor(*mission);
  // With COMING_SOON the former texts and missionData are left as they were.
  if (state != COMING_SOON) {  // what is coming is not told yet
    missionData = mission;
    updateTexts(*mission);
    updateUI(*mission);
  }
  // A completed mission shows the collect button in place of the progress bar, but only if it is
  // unlocked.
  bool isReady = mission->isComplete && (state == UNLOCKED || state == UNLOCKING);
  ProgressBarObject->SetActive(!isReady);
  if (CollectButton) CollectButton->GetObject().Parent()->SetActive(isReady);
  setMissionState(state);
}

void MissionsRoyaleMission::setMissionState(std::string_view state) {
  // The same state again fires no trigger and starts no second clip, so frequent updates don't
  // restart animations.
  if (std::exchange(currentMissionState, state) == state) return;
  Get<Animator>()->SetTrigger(state);
  // Passing states end by judging the kept data again. After VORA_PASS_LOCKED_TO_LOCKED the row no
  // longer counts as PREMIUM_LOCKED, so StateFor returns the lasting LOCKED.
  auto settleAfter = [this](const char* clip) { AfterClip(clip, [this] { setMissionStateByData(missionData); }); };
  if (state == LOCKED) isLocked = true;
  if (state == UNLOCKING) {
    isLocked = false;
    controller->GetPopup()->PlayMissionUnlockedSound();
    settleAfter("MissionPanel_Unlocking");
  }
  if (state == VORA_PASS_LOCKED_TO_LOCKED) settleAfter("MissionPanel_PremiumUnlocking_ToLocked");
  if (state == VORA_PASS_LOCKED_TO_UNLOCKED) settleAfter("MissionPanel_PremiumUnlocking_Active");
  if (state == VORA_PASS_LOCKED_TO_COMING_SOON) settleAfter("MissionPanel_PremiumUnlocking_ComingSoon");
  if (state == COLLECTED)
    AfterClip("MissionPanel_Collecting", [this] {
      // The event comes before the destruction, since the category still reads the row's position
      // to close the gap.
      OnMissionCollected(*this);
      GetObject().Destroy();
    });
}

Job MissionsRoyaleMission::AfterClip(const std::string& clip, Action<> work) {
  return After(Utils::GetAnimationDuration(Get<Animator>(), clip), this, std::move(work));
}

// ---- What it shows

void MissionsRoyaleMission::updateTexts(const MissionRoyaleTask& mission) {
  // If both parts are empty the former text stays. A title "Spin " with the text "20 times"
  // becomes "Spin <color=#00e4ff>20 times<color=#ffffff>", so only the second part is coloured.
  if (!mission.title.empty() || !mission.text.empty())
    MissionText->Set(mission.title + "<color=#00e4ff>" + mission.text + "<color=#ffffff>");
  CrownsAmountText->Set("x" + std::to_string(mission.pointsReward));
  WinAmountText->Set(Utils::ToNumberFormatted(mission.reward, 2));

  // The row has room for the first prize only, though Pay hands out the whole list.
  auto prize = mission.availablePrizesData.empty() ? nullptr : mission.availablePrizesData.front();
  prizeContainer->SetActive(bool(prize));
  if (prize) {
    prizeAmountText->Set(PrizeCell::AmountOf(prize));
    prizeIcon->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
  }
  objectLogic::TaskProgress progress{mission.num, mission.numLeft};
  ProgressImage->SetFill(progress.Fill());
  ProgressText->Set(progress.Text());
}

void MissionsRoyaleMission::updateUI(const MissionRoyaleTask& mission) {
  BackgroundImage->SetSprite(controller->GetMissionBackgroundImage(mission.isPremium));
  CrownsRewardContainer->SetActive(MissionsRoyaleListener::IsMissionsRoyaleActive());
}

void MissionsRoyaleMission::checkForSwapButton(bool mayBuySwap) {
  if (!SwapButton) return;
  bool isEasyAndOpen = missionData && missionData->difficulty == Easy && !missionData->isComplete;
  // Shown for an easy, open mission if it can be replaced right away or a swap may be bought; the
  // section decides between the two on the tap.
  SwapButton->GetObject().SetActive(isEasyAndOpen && (mayBuySwap || IsPossibleToReplaceTask()));
}

// ---- Collecting

void MissionsRoyaleMission::ToggleCollectButtonInteraction(bool isOn) {
  if (CollectButton) CollectButton->SetInteractable(isOn);
}

void MissionsRoyaleMission::OnCollectButtonClicked() {
  // Set before anything else, so that an update from the server doesn't remove the row while it is
  // being collected.
  _isBeingCollected = true;
  controller->OnCollectButtonClicked();
  // The request starts halfway through the press animation.
  After(Utils::DoPressAnimation(CollectButton) / 2, this, {this, &MissionsRoyaleMission::Collect});
}

void MissionsRoyaleMission::Collect() {
  // Hidden while the server is asked; OnCollectFailed brings it back.
  CollectButton->GetObject().SetActive(false);
  // What the server has paid counts, though the row has gone by then.
  auto onPaid = [row = Ref(this), mission = missionData, from = CoinIcon](std::int64_t coins,
                                                                          const std::string& balance) {
    // Mission and coin icon were captured by value, so paying needs nothing from the row; only the
    // celebration does.
    Pay(*mission, coins, balance, from);
    if (row) row->Celebrate();
  };
  MissionsRoyaleListener::Instance->OnMissionCollected(activityLogID, onPaid,
                                                       {this, &MissionsRoyaleMission::OnCollectFailed});
}

void MissionsRoyaleMission::Celebrate() {
  auto popup = controller->GetPopup();
  if (MissionsRoyaleListener::IsMissionsRoyaleActive() && header::instance)
    header::instance->CreatePickUpObject(CrownIcon, IconsManager::Instance->GetCrownSprite(), popup->GetCrownIcon(),
                                         FlyingCrowns, true);
  popup->PlayMissionCollectedSound();
  // The COLLECTED state plays the last clip, and its end raises the event that lets the category
  // close the gap and unlock the section.
  After(2, this, [this] { setMissionState(COLLECTED); });
}

void MissionsRoyaleMission::OnCollectFailed() {
  // Undoes what the tap has done: updates may remove the row again, the button returns and the
  // section is unlocked.
  _isBeingCollected = false;
  CollectButton->GetObject().SetActive(true);
  controller->OnCollectEnded();
}

// ---- The question before a mission is replaced

void MissionRoyaleReplaceMissionWidget::SetWidget(const Ref<MissionsRoyaleMissionsSection>& section,
                                                  const std::string& activityLogID) {
  Get<Animator>()->SetTrigger(START);
  ReplaceButton->OnPress.Add(this, [this, activityLogID] {
    // The widget is a child of the row, so its parent is the row's object. The request goes out
    // only after the closing animation.
    CloseWidget(ReplaceButton, [activityLogID, row = GetObject().Parent()] {
      MissionsRoyaleListener::Instance->OnMissionReplaced(activityLogID, row);
    });
  });
  CancelButton->OnPress.Add(this, [this, section] {
    // ResetWidget calls CloseWidget on this same widget once more, which returns at once because
    // it is already closing.
    CloseWidget(CancelButton, {section.Get(), &MissionsRoyaleMissionsSection::ResetWidget});
  });
}

void MissionRoyaleReplaceMissionWidget::CloseWidget(const Ref<Button>& pressed, Action<> then) {
  // Only the first call counts; the action of a later one is dropped.
  if (std::exchange(_isClosing, true)) return;
  SetButtonsInteractable({ReplaceButton, CancelButton}, false);
  // Without a pressed button there is no press to wait for, and the closing clip starts after 0.
  After(pressed ? Utils::DoPressAnimation(pressed) : 0, this, [this, then] {
    Get<Animator>()->SetTrigger(END);
    After(Utils::GetAnimationDuration(Get<Animator>(), "Widget_ScaleOutro"), this, [this, then] {
      then();
      GetObject().Destroy();
    });
  });
}
