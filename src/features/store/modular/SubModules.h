// The parts from which the tiles of the modular store are put together.
#pragma once

#include "features/store/modular/StoreOfferModule.h"

namespace engine {
class Animator;
}
class NewStoreItem;
class OfferRibbons;

class SubModule_BuyButton : public StoreOfferModule_SubModule {
 public:
  static inline Event<const Package&> BuyItemEvent;

 private:
  void Init(const Package& package, const Design& design) override;
  void HandleButtonInteraction(bool isActive) override;

  Ref<Button> buyButton;
  Ref<Text> currentPriceText;
  BOOST_DESCRIBE_CLASS(SubModule_BuyButton, (StoreOfferModule_SubModule), (), (), (buyButton, currentPriceText))
};

class SubModule_CoinOffer : public StoreOfferModule_SubModule {
  void Init(const Package& package, const Design& design) override;
  void HandleModuleInteraction() override;

  Ref<Animator> coinOfferAnimator;
  Ref<Text> previousCoinsText, currentCoinsText;
  bool _shouldPlayAnimation = false;
  BOOST_DESCRIBE_CLASS(SubModule_CoinOffer, (StoreOfferModule_SubModule), (), (),
                       (coinOfferAnimator, previousCoinsText, currentCoinsText))
};

// A tile in each container, as far as there are prizes and containers.
class SubModule_Prizes : public StoreOfferModule_SubModule {
  struct StoreItemsSO {
    Ref<NewStoreItem> General, Envelope, VIP;
    BOOST_DESCRIBE_CLASS(StoreItemsSO, (), (General, Envelope, VIP), (), ())
  };

  void Init(const Package& package, const Design& design) override;
  bool HasRoom(const char* whatFor = nullptr) const;  // who says what for is warned when there is none
  NewStoreItem& AddTile(const Ref<NewStoreItem>& original);
  void ShowLarge(const SpritePtr& picture);  // of the last tile

  StoreItemsSO storeItemDB;
  std::vector<Ref<Object>> prizeContainers;
  std::vector<Ref<Image>> dynamicPrizeIcons;  // the first prizes once more, as the module's own picture
  bool createVipObject = false, createEnvelopeObject = false;
  size_t _prizeCount = 0;
  BOOST_DESCRIBE_CLASS(SubModule_Prizes, (StoreOfferModule_SubModule), (), (),
                       (storeItemDB, prizeContainers, dynamicPrizeIcons, createVipObject, createEnvelopeObject))
};

class SubModule_Ribbons : public StoreOfferModule_SubModule {
  void Init(const Package& package, const Design& design) override;
  void HandleModuleInteraction() override;

  Ref<OfferRibbons> _ribbons;
  BOOST_DESCRIBE_CLASS(SubModule_Ribbons, (StoreOfferModule_SubModule), (), (), (_ribbons))
};

// Packages have no end, so their clock stays hidden.
class SubModule_Timer : public StoreOfferModule_SubModule {
  void Init(const Package&, const Design&) override { timerParent->SetActive(false); }

  Ref<Object> timerParent;
  BOOST_DESCRIBE_CLASS(SubModule_Timer, (StoreOfferModule_SubModule), (), (), (timerParent))
};

// Opens the feature that an announcement is about.
class SubModule_ActionButton : public StoreOfferModule_SubModule {
  void Init(const objectLogic::AnnouncmentSettings& settings) override;
  void HandleButtonInteraction(bool isActive) override;

  Ref<Button> button;
  BOOST_DESCRIBE_CLASS(SubModule_ActionButton, (StoreOfferModule_SubModule), (), (), (button))
};
