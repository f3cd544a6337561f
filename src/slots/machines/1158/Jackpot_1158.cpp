/*
 * Fills one wedge with its text and decal; a null sprite hides the decal but keeps its last
 * picture.
 */
#include "slots/machines/1158/Jackpot_1158.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(Jackpot_1158);

void Jackpot_1158::SetJackpotWedge(const std::string& amount, const SpritePtr& amountSymbolSprite) {
  AmountText->Set(amount);
  AmountDecalImage->GetObject().SetActive(amountSymbolSprite != nullptr);
  if (amountSymbolSprite) AmountDecalImage->SetSprite(amountSymbolSprite);
}
