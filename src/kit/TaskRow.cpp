/*
 * Fills whichever parts the template has with a task's icon, texts and progress, and passes over
 * those it lacks.
 */
#include "kit/TaskRow.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(TaskRow);

void TaskRow::OnCreated() {
  if (_missionProgressionImage) _missionProgressionImage->SetFill(0);
  if (_missionProgressCompletedCanvasGroup) _missionProgressCompletedCanvasGroup->SetAlpha(0);
}

void TaskRow::Show(const Task& task) {
  // A copy, so that a complete task can show nothing left without changing the caller's record.
  auto progress = task.progress;
  if (task.isComplete) progress.numLeft = 0;
  if (_missionIcon && task.icon) _missionIcon->SetSprite(task.icon);
  if (_missionText) _missionText->Set(task.text);
  if (_missionProgressionText) _missionProgressionText->Set(progress.Text());
  if (_missionProgressionImage) MoveBar(task.isComplete ? 1 : progress.Fill());
  if (auto& mark = _missionProgressCompletedCanvasGroup) Tween::Fade(mark, task.isComplete ? 1 : 0, 0.2);
}

void TaskRow::MoveBar(float fill) {
  _barMove.Kill();
  Sequence move(this);
  // From 0.8 to 0.3, the bar first empties in 0.1 s and then fills to 0.3; from 0.3 to 0.8 it only
  // grows. An equal fill empties it too.
  if (fill <= _missionProgressionImage->Fill()) move.Append(Tween::Fill(_missionProgressionImage, 0, 0.1));
  _barMove = move.Append(Tween::Fill(_missionProgressionImage, fill, 0.2));
}
