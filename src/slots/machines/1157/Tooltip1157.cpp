/*
 * Runs a hint that plays its intro and loop clips once, then its outro, after which its object is
 * switched off. ToggleTooltip and toggleOff share one job, _closing, which holds first the pending
 * close and then the pending switch-off, while _isOpen makes a repeated call do nothing.
 */
#include "slots/machines/1157/Tooltip1157.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "slots/engine/Slot.h"
#include "slots/engine/controls/slotController.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(Tooltip1157);

// The pay table would bring up the pop-ups of a spin that still runs.
void Tooltip1157::OnStart() {
  InfoButton->onClicked.RemoveAll();
  InfoButton->onClicked.Add(this, [this] {
    if (!slotController::instance || !Slot::instance || !Slot::instance->TakesPlayersSpin()) return;
    slotController::instance->OnClick_OpenInfoTable(pageIndexToOpen);
    InfoButton->IsClickable = false;
  });
}

void Tooltip1157::OnDisabled() {
  _closing.Kill();
  // Left set, this would make the next ToggleTooltip(true) return early.
  _isOpen = false;
}

void Tooltip1157::ToggleTooltip(bool state) {
  if (!state) return toggleOff();
  if (_isOpen) return;
  GetObject().SetActive(true);
  InfoButton->IsClickable = _isOpen = true;
  Play("Start");
  auto animator = Get<Animator>();
  _closing = After(animator->ClipLength("Tooltip_Intro") + animator->ClipLength("Tooltip_Loop"), this,
                   {this, &Tooltip1157::toggleOff});
}

void Tooltip1157::toggleOff() {
  if (!_isOpen) return;
  InfoButton->IsClickable = _isOpen = false;
  Play("End");
  _closing = After(Get<Animator>()->ClipLength("Tooltip_Outro"), this, [this] { GetObject().SetActive(false); });
}

void Tooltip1157::Play(const char* trigger) {
  // Ends whichever timer still runs; otherwise a hint reopened during its outro would be switched
  // off while open.
  _closing.Kill();
  Get<Animator>()->ResetAllTriggers();
  Get<Animator>()->SetTrigger(trigger);
  PlayEffect(TooltipSound, 0.6f);
}
