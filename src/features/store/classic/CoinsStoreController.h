// The classic coin store: a strip of offers under their tabs, with the VIP rank, the punch card and the bonus around
// it.
#pragma once

#include "engine/motion/Tween.h"
#include "features/store/CoinStoreService.h"
#include "ui/PopupBase.h"

namespace engine {
class Button;
class ScrollView;
class Text;
}  // namespace engine
class CategorySignSeperator;
class StoreBonusPanel;
class StoreOfferItem;
class StorePunchPanel;
class StoreTab;
class StoreVipPanel;

namespace UIlogic {

struct StoreOffer {
  objectLogic::OfferType OfferType = objectLogic::OfferType::NONE;
  Ref<StoreOfferItem> prefab;
  BOOST_DESCRIBE_CLASS(StoreOffer, (), (OfferType, prefab), (), ())
};

class CoinsStoreController : public PopupBase {
 public:
  static inline Ref<CoinsStoreController> Instance;

  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

  // For the pop-up of the punch card.
  void UpdatePunchesCard(int punched);
  void ResetPunchCards();

  // Of these prices in dollars, the one that suits a player who is expected to pay so much; none for small spenders.
  static std::optional<int> PriceForENP(std::vector<int> prices, float enp);

 private:
  struct Category {
    Ref<StoreTab> tab;
    Ref<Object> sign;
  };

  void SetupCoinStore(CoinStoreService::Packages packages);
  void ShowDesign(const objectLogic::DesignUnity& design);
  void ShowVoucherDate(const objectLogic::IAPStoreResponseItem& packages);

  void setStoreOffers(const objectLogic::IAPStoreResponseItem& packages);
  void AddHighlightedOffer();
  void AddCategory(const std::string& name);
  void AddOffers(const objectLogic::StoreTabs& tab, const objectLogic::IAPStoreResponseItem& packages);
  Ref<StoreOfferItem> MakeOffer(objectLogic::OfferType type) const;

  void PlayEntrance();
  Ref<StoreOfferItem> PointAtENPOffer();
  float PositionOf(const Ref<Object>& target) const;  // of the scroll view, when that stands at its left edge
  Tween ScrollTo(const Ref<Object>& target, double seconds);
  void onTabClicked(const Category& category);
  void goToTab();
  Ref<StoreTab> TabInSight() const;
  void SelectTab(const Ref<StoreTab>& chosen);
  void toggleTabsButtons(bool areFree);

  void StoreOfferItem_OnBuyButtonPressed(const Shared<objectLogic::GeneralItem>& package);
  void EndPurchaseSequence() { ToggleBuyButtons(true); }
  void ToggleBuyButtons(bool areFree);
  void UnloadAndDestroy();

  Ref<Object> LoaderUI, _screen, StoreTabsContainer, StoreItemsContainer;
  Ref<Image> BackgroundImage, TopStoreImage, TouchBlockerImage;
  Ref<Text> MainHeadlineText, SubHeadlineText, VoucherValidDate;
  Ref<FadeGroup> _offersContainerCanvasGroup;
  Ref<Button> CloseButton;
  Ref<ScrollView> StoreItemScrollrect;
  Ref<StoreTab> StoreTab_PREFAB;
  Ref<CategorySignSeperator> CategorySignSeperator_PREFAB;
  std::vector<StoreOffer> offersPrefabs;
  Ref<StoreVipPanel> _vipPanel;
  Ref<StorePunchPanel> _punchPanel;
  Ref<StoreBonusPanel> _bonusPanel;
  Ease easeType = Ease::OutCubic;

  std::vector<Category> _categories;
  std::vector<Ref<StoreOfferItem>> storeOfferItemsList;
  float _entranceAnimationDuration = 0.75f, _storeOfferRibbonAnimationDelay = 1;
  Tween containerTween;
  float _restingPosition = -1;  // where the last tab has led
  BOOST_DESCRIBE_CLASS(CoinsStoreController, (PopupBase), (), (),
                       (LoaderUI, _screen, StoreTabsContainer, StoreItemsContainer, BackgroundImage, TopStoreImage,
                        TouchBlockerImage, MainHeadlineText, SubHeadlineText, VoucherValidDate,
                        _offersContainerCanvasGroup, CloseButton, StoreItemScrollrect, StoreTab_PREFAB,
                        CategorySignSeperator_PREFAB, offersPrefabs, _vipPanel, _punchPanel, _bonusPanel, easeType))
};

}  // namespace UIlogic
