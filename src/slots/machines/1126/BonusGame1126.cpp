/*
 * Leaves the click itself without animation; Open sets the trigger instead, when hasPrize is
 * known, and returns hasPrize unchanged.
 */
#include "slots/machines/1126/BonusGame1126.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"

REGISTER_COMPONENT(BonusGame1126);

void BonusGame1126::OnStart() {
  QuickPick::OnStart();
  animateButtonWhenClicked = false;
}

bool BonusGame1126::Open(BonusGameContainer& box, bool hasPrize) {
  box.Button->Get<Animator>()->SetTrigger("Clicked");
  return hasPrize;
}
