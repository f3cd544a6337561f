// Names what a mystery box held, and pays it out.
#pragma once

#include "records/offers/OfferRecords.h"
#include "ui/PopupBase.h"

namespace UIlogic {

struct MystBoxEndPopupDetails {
  bool HasCoins() const { return Prize == MYSTBOX_PRIZES::COINS || Prize == MYSTBOX_PRIZES::COINSANDSCRATCH; }
  bool HasCards() const { return Prize == MYSTBOX_PRIZES::SCRATCHCARD || Prize == MYSTBOX_PRIZES::COINSANDSCRATCH; }
  std::string Description() const;
  void PayOut(const Ref<Object>& from) const;

  MYSTBOX_PRIZES Prize = MYSTBOX_PRIZES::WOF;
  SpritePtr PrizeSprite;
  std::int64_t CoinsAmount = 0;
  int ScratchAmount = 0;
  bool isAfterLogin = false;  // which has brought its coins, or its wheel
};

}  // namespace UIlogic

class MystBoxEndPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnCollectPrize();

 private:
  Ref<Image> PrizeImage;
  Ref<Text> PrizeDescription;
  std::shared_ptr<UIlogic::MystBoxEndPopupDetails> response;
  BOOST_DESCRIBE_CLASS(MystBoxEndPopup, (PopupBase), (OnCollectPrize), (), (PrizeImage, PrizeDescription))
};
