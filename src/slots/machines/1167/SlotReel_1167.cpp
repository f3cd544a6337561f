/*
 * Adds animator triggers to the base reel's anticipation, so that its effect can play a beginning
 * and an end.
 */
#include "slots/machines/1167/SlotReel_1167.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"

REGISTER_COMPONENT(SlotOverrides_1167);

Ref<Object> SlotReel_1167::StartAnticipation(bool isJackpot) {
  auto effect = AnticipatingReel::StartAnticipation(isJackpot);
  TellAnticipator("Start");
  return effect;
}

// The base version is not called: the sound stops here, and the effect gets its End trigger.
void SlotReel_1167::StopAnticipation() {
  StopAnticipationSound();
  TellAnticipator("End");
}

void SlotReel_1167::TellAnticipator(std::string_view trigger) const {
  if (auto animator = _anticipatorObject ? _anticipatorObject->Get<Animator>() : nullptr) animator->SetTrigger(trigger);
}
