// A tile with one reward of a purchase, in its summary or beside an offer of the store.
#pragma once

#include "engine/content/Designed.h"
#include "player/prizes/IconsManager.h"

namespace engine {
class Image;
class Text;
}  // namespace engine
namespace objectLogic {
struct DesignCoinsPackage;
}

class NewStoreItem : public Designed {
 public:
  void SetStoreItem(const SpritePtr& icon, std::int64_t amount);           // "x3"
  void SetStoreItem(const SpritePtr& icon, const std::string& text);       // as it stands
  void SetStoreItem(const std::string& iconAddress, std::int64_t amount);  // shows once the picture has come
  void SetStoreItemAmount(const std::string& text, bool withMultiplier);

  // What a package of envelopes holds for sure.
  void SetStoreItemWithStars(const objectLogic::DesignCoinsPackage& design);
  void SetStoreItemWithStars(int bestStampType, int minimumStamps, int minimumOfBest);

  NewStoreItem& SetStoreItemType(AvailablePrizes type) { return _availablePrizeType = type, *this; }
  NewStoreItem& SetStoreItemEnvelopeType(IconsManager::EnvelopeType type) { return _envelopeType = type, *this; }

  std::int64_t CurrentAmount() const { return currentAmount; }
  AvailablePrizes AvailablePrizeType() const { return _availablePrizeType; }
  IconsManager::EnvelopeType EnvelopeType() const { return _envelopeType; }
  SpritePtr GetDisplayedSprite() const;

 private:
  Ref<Image> Icon, _backgroundImage;
  Ref<Text> Amount, _minimumBestStampTypeAmountText;
  std::vector<Ref<Object>> _starsList;
  SpritePtr _regularImage, _diamondImage;

  std::int64_t currentAmount = 0;
  AvailablePrizes _availablePrizeType{};
  IconsManager::EnvelopeType _envelopeType = IconsManager::EnvelopeType::NONE;
  BOOST_DESCRIBE_CLASS(NewStoreItem, (Designed), (), (),
                       (Icon, _backgroundImage, Amount, _minimumBestStampTypeAmountText, _starsList, _regularImage,
                        _diamondImage))
};
