// A tile of the modular store. It only hands calls on to the sub-modules on its object, which its template chooses.
#pragma once

#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "records/store/Catalogue.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

class StoreOfferModule_SubModule : public Designed {
 public:
  using Package = Shared<objectLogic::CoinsPackage>;
  using Design = objectLogic::DesignCoinsPackage;

  virtual void Init(const Package& package, const Design& design) {}
  virtual void Init(const objectLogic::AnnouncmentSettings& settings) {}
  virtual void HandleModuleInteraction() {}  // the store has come in
  virtual void HandleButtonInteraction(bool isActive) {}
  BOOST_DESCRIBE_CLASS(StoreOfferModule_SubModule, (Designed), (), (), ())
};

class StoreOfferModule : public Designed {
 public:
  using Package = StoreOfferModule_SubModule::Package;
  using Design = StoreOfferModule_SubModule::Design;

  virtual void Init(const Package& package, const Design& design);
  void ToggleBuyButton(bool isActive);
  virtual void PlayEntrance();  // the discount, and the ribbons

 protected:
  std::vector<Ref<StoreOfferModule_SubModule>> modules() const {
    return GetObject().GetAll<StoreOfferModule_SubModule>();
  }

 private:
  Ref<Image> _picture;
  std::vector<SpritePtr> _pictures, _cards;  // the dearer the package, the nobler
  BOOST_DESCRIBE_CLASS(StoreOfferModule, (Designed), (), (), (_picture, _pictures, _cards))
};

class StoreOffer_Vertical : public StoreOfferModule {
  BOOST_DESCRIBE_CLASS(StoreOffer_Vertical, (StoreOfferModule), (), (), ())
};

class FirstPurchaseBenefits_Panel : public StoreOfferModule {
  BOOST_DESCRIBE_CLASS(FirstPurchaseBenefits_Panel, (StoreOfferModule), (), (), ())
};

// A small one, which names its VIP points in place of prizes.
class StoreOffer_SingleItem : public StoreOfferModule {
 public:
  void Init(const Package& package, const Design& design) override;

 private:
  Ref<Text> vipText;
  BOOST_DESCRIBE_CLASS(StoreOffer_SingleItem, (StoreOfferModule), (), (), (vipText))
};

// A long list of prizes unfolds over its picture.
class StoreOffer_Horizontal : public StoreOfferModule {
 public:
  void Init(const Package& package, const Design& design) override;

 private:
  void HandleMoreLessButton();

  Ref<Button> offerTabButton;
  Ref<Object> _morePrizes;
  bool _isShowingMore = false;
  BOOST_DESCRIBE_CLASS(StoreOffer_Horizontal, (StoreOfferModule), (), (), (offerTabButton, _morePrizes))
};

// The server's banner. It unfolds once its picture has come, and never without one.
class StoreAnnouncement : public StoreOfferModule {
 public:
  void Announce(const objectLogic::AnnouncmentSettings& settings);
  void PlayEntrance() override;

 private:
  void CheckDownloadedSprite(const TexturePtr& texture, const SpritePtr& picture);

  Ref<Image> announcementImage;
  BOOST_DESCRIBE_CLASS(StoreAnnouncement, (StoreOfferModule), (), (), (announcementImage))
};
