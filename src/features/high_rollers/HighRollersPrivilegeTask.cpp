// The lounge's one extra task: in progress, ready to be collected, or a countdown to the next.
#include "core/NumberText.h"
#include "core/TimerUtils.h"
#include "engine/motion/Animator.h"
#include "features/high_rollers/CelebCommands.h"
#include "features/high_rollers/HighRollersLoungeManager.h"
#include "kit/AskUntilAnswered.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/missions/ExtraChallenges.h"
#include "sound/VoraSoundManager.h"

using Reward = std::shared_ptr<objectLogic::CelebPrivilegeTakReward>;

// Start of the cycle, and also its return point, since the countdown's end calls it again. The
// request receives onFailed from AskUntilAnswered and hands it on as its failure handler.
void HighRollersLoungeManager::RequestCelebExtraChallengesData() {
  AskUntilAnswered({this, [this](Action<> onFailed) {
                      HighRollersLoungeListener::GetCelebExtraChallengesData(
                          {this, &HighRollersLoungeManager::OnGetCelebExtraChallengesData}, onFailed);
                    }});
}

void HighRollersLoungeManager::OnGetCelebExtraChallengesData(
    std::shared_ptr<objectLogic::CelebExtraChallengesData> answer) {
  // The wait comes first: with endWaitingTime at 60000 the countdown is shown even if tasks were
  // sent along. At 0 the first task is shown, and if there is none either, the display stays as it
  // was.
  if (answer->endWaitingTime >= 1) return setCelebPrivilegeTimer(answer->endWaitingTime);
  if (!answer->tasksList.empty()) updateCelebPrivilegesTask(*answer->tasksList.front());
}

void HighRollersLoungeManager::updateCelebPrivilegesTask(const objectLogic::TasksList& task) {
  // Setting an active object active again would start nothing, so it must be off before the next
  // collection turns it on.
  CelebPrivilegesCoinBurstParticleObj->SetActive(false);  // it bursts for each
  CelebPrivilegesMissionText->Set(task.Text);
  CelebPrivilegesRewardText->Set("<#ffff17>" + Utils::ToNumberFormatted(task.Reward.value_or(0), 2) +
                                 "</color><size=100%> Coins Reward");
  CelebPrivilegesProgress->SetFill(task.Progress().Fill());
  CelebPrivilegesAnimator->SetTrigger(task.IsComplete ? READY : IN_PROGRESS);
  // Only a finished task whose reward is still due gets the sound and a live button.
  if (!task.IsComplete || task.isCollectedReward) return;

  VoraSoundManager::Instance->PlayEffect(privilegeTaskCompletedSound);
  CelebPrivilegesCollectButton->SetInteractable(true);
  // Without this, every finished task would add one more handler, and a single press would also
  // claim the ids of earlier tasks.
  CelebPrivilegesCollectButton->OnPress.RemoveAllOf(this);
  // The id is copied because the task is only a reference and may be gone by the time of the
  // press.
  CelebPrivilegesCollectButton->OnPress.Add(this, [this, id = task.ActivityLogId] {
    // Off before the claim is sent, so a second tap cannot claim the same reward twice.
    CelebPrivilegesCollectButton->SetInteractable(false);
    onSideButtonClick(CelebPrivilegesCollectButton, [this, id] { CollectPrivilege(id); });
  });
}

// The reply may outlive the scene, so pay does not capture this. It holds a Ref to the button's
// object, taken now, and an Action bound to the manager for the part that concerns only the
// lounge.
void HighRollersLoungeManager::CollectPrivilege(const std::string& activityLogID) {
  // The coins count, though the player may have left the lounge by then.
  auto pay = [from = Ref<Object>(CelebPrivilegesCollectButton->GetObject()),
              celebrate =
                  Action<Reward>(this, &HighRollersLoungeManager::OnCollectCelebPrivilegeTaskReward)](Reward reward) {
    // Coins first, celebration second: the payment must not hang on the lounge's animator, sounds
    // or timer.
    New<SetVoraCoinsCommand>()
        ->WithVoraCoinsStr(reward->voraCoinsStr)
        .WithDeltaVoraCoins(reward->totalWin)
        .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from))
        .Execute();
    celebrate(reward);
  };
  New<CollectCelebExtraChallengesTaskRewardCommand>()
      ->With(activityLogID)
      .WithResponseHandler(pay)
      .WithErrorHandler({this, &HighRollersLoungeManager::UnloadAndMoveScene})
      .Execute();
}

// The reward brings the wait until the next task, so the display goes straight from ready to
// countdown without another request.
void HighRollersLoungeManager::OnCollectCelebPrivilegeTaskReward(Reward reward) {
  VoraSoundManager::Instance->PlayEffect(privilegeTaskNewSound);
  setCelebPrivilegeTimer(reward->endWaitingTime);
  CelebPrivilegesCoinBurstParticleObj->SetActive(true);
}

// Closes the cycle: when the time is up, the next task is asked for. The TIMER trigger then turns
// the display away from the task.
void HighRollersLoungeManager::setCelebPrivilegeTimer(std::int64_t milliseconds) {
  TimerUtils::SetTimer({.timerName = "CelebPrivilegeTimer",
                        .timerType = TimerUtils::SHORT,
                        .timeLeftInterval = milliseconds,
                        .text = CelebPrivilegesTimerText,
                        .onTimerEnded = {this, &HighRollersLoungeManager::RequestCelebExtraChallengesData},
                        .pauseOnDisable = true});
  CelebPrivilegesAnimator->SetTrigger(TIMER);
}
