/*
 * A pick game in which an opened box shows the picture at its own index.
 */
#include "slots/machines/1117/BonusGame1117.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(BonusGame1117);

void BonusGame1117::OnStart() {
  QuickPick::OnStart();
  // Set after the base's OnStart, so that nothing there can overwrite them.
  waitForResponseForAnim = false;
  animateButtonWhenClicked = true;
}

bool BonusGame1117::Open(BonusGameContainer& box, bool hasPrize) {
  box.Button->Get<Image>()->SetEnabled(false);
  if (!hasPrize || box.Index >= std::ssize(sucessSprites)) return false;
  box.Button->SetInteractable(false);
  box.SucessEffectObj->Get<Image>()->SetSprite(sucessSprites[box.Index]);
  return true;
}
