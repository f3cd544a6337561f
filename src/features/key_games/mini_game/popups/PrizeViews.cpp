/*
 * Turns prize records into small views: Fill rebuilds a whole row of them from a prefab, while
 * RoundPrize shows one picture with an optional text.
 */
#include "features/key_games/mini_game/popups/PrizeViews.h"

#include "engine/content/Describe.h"
#include "player/prizes/PrizeCell.h"
#include "records/prizes/PrizeRecords.h"

namespace Features::MiniGame::Popups {

REGISTER_COMPONENT(MiniGamePrizeItem);
REGISTER_COMPONENT(RoundPrize);

void MiniGamePrizeItem::Fill(const Ref<Object>& parent, const Ref<Object>& prefab,
                             const AvailablePrizesUtils::Prizes& prizes, std::optional<float> iconScale) {
  parent->DestroyChildren();
  // Empty entries are skipped, so a row can have fewer views than the list has prizes.
  for (auto& prize : prizes)
    if (prize) Object::Copy(prefab, parent)->Get<MiniGamePrizeItem>()->SetPrizeData(prize, iconScale);
}

void MiniGamePrizeItem::SetPrizeData(const AvailablePrizesUtils::Prize& prize, std::optional<float> iconScale) {
  if (icon) icon->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
  // Without a given scale the icon keeps the prefab's own.
  if (icon && iconScale) icon->GetPlace().SetLocalScale(*iconScale);
  if (amountText) amountText->Set(prize->clientInfo);
  // A prize without a title shows its amount there instead.
  if (titleText) titleText->Set(prize->title.empty() ? PrizeCell::AmountOf(prize) : prize->title);
}

void RoundPrize::InitRoundPrize(const std::string& text, const SpritePtr& sprite) {
  // An empty text hides its object, leaving the picture alone.
  _prizeText->GetObject().SetActive(!text.empty());
  _prizeText->Set(text);
  _prizeImage->SetSprite(sprite);
}

}  // namespace Features::MiniGame::Popups
