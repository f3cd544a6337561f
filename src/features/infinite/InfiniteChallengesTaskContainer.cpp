/*
 * Draws one task as a row: its text, the points it adds to each bar, and how far it has come. Fill
 * stores the task and sets the picture at once. ShowCompleted plays the completion over it and
 * ends on the stored task's fill, so Fill has to come first.
 */
#include "features/infinite/InfiniteChallengesTaskContainer.h"

#include "player/prizes/IconsManager.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

namespace Features::InfiniteChallenges {

REGISTER_COMPONENT(InfiniteChallengesTaskContainer);

namespace {

void ShowBadge(Text& amount, int points, Image& icon, const SpritePtr& picture) {
  // Switches the number's parent, not the number itself, so at 0 points whatever sits beside it
  // goes too.
  amount.GetObject().Parent()->SetActive(points >= 1);
  amount.Set(Format("x{0:N0}", points));
  if (picture) icon.SetSprite(picture);
}

}  // namespace

void InfiniteChallengesTaskContainer::Fill(const InfiniteChallengeTask& task) {
  TaskData = task;
  TaskText->Set(task.title + task.text);
  auto& icons = IconsManager::Instance;
  ShowBadge(*TopIconAmountText, task.pointsRewardSecondaryBar, *TopIcon, icons->GetSecondaryBarSprite());
  ShowBadge(*BottomIconAmountText, task.pointsRewardMainBar, *BottomIcon, icons->GetMainBarSprite());
  ProgressBarContainer->SetActive(task.showLeft == true);
  ProgressBarImage->SetFill(task.Fill());
}

float InfiniteChallengesTaskContainer::ShowCompleted(bool hasFanfare) {
  GetObject().MoveLast();
  Get<Animator>()->SetTrigger("Completed");
  // Two sequences would otherwise move the same bar if tasks are completed in quick succession.
  _filling.Kill();
  // Takes 3.5 seconds in all: 1 waiting, 1 filling, 0.5 emptying, 1 to the new fill. That last
  // target is read now, so a later Fill does not change it.
  _filling = Sequence(this)
                 .Wait(1)
                 .Append(Tween::Fill(ProgressBarImage, 1, 1))
                 .Call([=, this] {
                   if (hasFanfare) PlayEffect(TaskCompletedSound);
                 })
                 .Append(Tween::Fill(ProgressBarImage, 0, 0.5))
                 .Append(Tween::Fill(ProgressBarImage, TaskData.Fill(), 1));
  // The length of the animator's clip, which is independent of the bar's 3.5 seconds.
  return Utils::GetAnimationDuration(Get<Animator>(), Name() + "_Completed");
}

}  // namespace Features::InfiniteChallenges
