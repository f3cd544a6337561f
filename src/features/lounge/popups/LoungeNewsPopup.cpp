/*
 * Gives the pop-ups one course of life: the subclass fills in the content, the start animation
 * plays, and closing plays the end animation and stops the sound before destruction follows.
 */
#include "features/lounge/popups/LoungeNewsPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/lounge/LoungeHelp.h"
#include "kit/OnePress.h"

REGISTER_COMPONENT(LoungeNewsPopup);

void LoungeNewsPopup::initPopup(const AnyData& data) {
  try {
    if (!Fill(data)) return DestroyPopup();
  } catch (const std::exception& error) {
    log::Error(FailureText() + ExceptionText(error));
    return DestroyPopup();
  }
  LoungeHelp::ShowAll(RoundTwoObjects, IsRoundTwo());
  if (CloseButton) OnOnePress(CloseButton, this, {this, &LoungeNewsPopup::ClosePopup});
  popupAnimator->SetTrigger(START);
}

void LoungeNewsPopup::ClosePopup() {
  popupAnimator->SetTrigger(END);
  StopSound();
  // Gives the end animation one second.
  After(1, this, {this, &PopupBase::DestroyPopup});
}
