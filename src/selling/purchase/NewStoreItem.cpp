/*
 * Fills a tile with the picture and amount of a reward, or with the stars and least numbers of a
 * stamp package. The overloads for a number put it into words for the one that takes text, which
 * switches the tile on. A picture that has to be fetched keeps the tile hidden until it is there.
 */
#include "selling/purchase/NewStoreItem.h"

#include "engine/content/Describe.h"
#include "engine/text/Text.h"
#include "player/prizes/StampRules.h"
#include "records/store/Catalogue.h"
#include "services/Pictures.h"

REGISTER_COMPONENT(NewStoreItem);

// The number is kept beside its text for CurrentAmount(); the overload for plain text leaves the
// last one standing.
void NewStoreItem::SetStoreItem(const SpritePtr& icon, std::int64_t amount) {
  currentAmount = amount;
  SetStoreItem(icon, fmt::format("x{0}", amount));
}

void NewStoreItem::SetStoreItem(const SpritePtr& icon, const std::string& text) {
  GetObject().SetActive(true);
  if (Icon) Icon->SetSprite(icon);
  SetStoreItemAmount(text, false);
}

// Without a picture the tile stays hidden, and currentAmount stays as it was.
void NewStoreItem::SetStoreItem(const std::string& iconAddress, std::int64_t amount) {
  GetObject().SetActive(false);
  Utils::DownloadImageFromUrl(iconAddress, {this, [this, amount](const TexturePtr&, const SpritePtr& icon) {
                                              if (icon) SetStoreItem(icon, amount);
                                            }});
}

void NewStoreItem::SetStoreItemAmount(const std::string& text, bool withMultiplier) {
  Amount->Set(withMultiplier ? "x" + text : text);
}

void NewStoreItem::SetStoreItemWithStars(const objectLogic::DesignCoinsPackage& design) {
  SetStoreItemWithStars(design.bestStampType, design.minimumStampsAmount, design.minimumBestStampTypeAmount);
}

// Stamp types come in fives, from one star to five; those from 15 to 19 are diamonds.
void NewStoreItem::SetStoreItemWithStars(int bestStampType, int minimumStamps, int minimumOfBest) {
  // Whole division: 15 to 19 give 3, while 14 gives 2 and 20 gives 4, which both get the regular
  // picture.
  _backgroundImage->SetSprite(bestStampType / 5 == 3 ? _diamondImage : _regularImage);
  SetStoreItemAmount(std::to_string(minimumStamps), true);
  _minimumBestStampTypeAmountText->Set(fmt::format("Min {0}", minimumOfBest));
  // Switches the rest off as well, so a tile that is filled again keeps no star of the last
  // package.
  for (int i = 0; i < std::ssize(_starsList); ++i)
    _starsList[i]->SetActive(i < StampRules::GetStarsCount(bestStampType));
}

SpritePtr NewStoreItem::GetDisplayedSprite() const {
  return _backgroundImage ? _backgroundImage->sprite : nullptr;
}
