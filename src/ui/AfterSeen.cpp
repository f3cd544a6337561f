/*
 * Counts down by starting itself anew each second; a second that began under a pop-up isn't taken
 * off.
 */
#include "ui/AfterSeen.h"

#include "ui/PopupManager.h"

void AfterSeen(int seconds, Job& job, const Owner& owner, const Action<>& work) {
  job.Kill();  // the time before doesn't count
  if (seconds <= 0) return work();
  bool isCovered = PopupManager::CheckForExitingPopupsCount() > 0;
  job = After(1, owner, [=, &job] { AfterSeen(isCovered ? seconds : seconds - 1, job, owner, work); });
}
