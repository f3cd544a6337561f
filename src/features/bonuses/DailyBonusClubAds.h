// The clubs' daily bonus with a row of further prizes, each for an advert or for nothing.
#pragma once

#include "features/bonuses/DailyBonusClub.h"
#include "kit/PlayerWaits.h"
#include "player/adverts/VoraAdsModel.h"
#include "player/balance/PrizeMessageService.h"

namespace Vora::Popups {

// One prize in the row. Initialize shows what it offers and SetClaim that it has been won; both
// pick their trigger by whether the placement needs an advert.
class DailyAdItem : public Component {
 public:
  void Initialize(const VoraAdsData::AdData& placement);
  void SetClaim(const VoraAdsData::AdData& placement);
  int Index() const { return _index; }

 private:
  static constexpr const char *AdTrigger = "Ad", *NoAdTrigger = "NoAd", *AdClaimTrigger = "AdClaim",
                              *NoAdClaimTrigger = "NoAdClaim";

  Ref<Animator> _animator;
  Ref<Text> _bonusAmountText;
  // Stays -1 until Initialize.
  int _index = -1;
  BOOST_DESCRIBE_CLASS(DailyAdItem, (Component), (), (), (_animator, _bonusAmountText))
};

// Adds the series of adverts to what the base class does for the bonus, and receives the prizes
// won in it as messages from initPopup until OnRemoved.
class DailyBonusClubAds : public ClubBonusPopup, public IPrizeMessageSubscriber {
 public:
  void initPopup(const AnyData& data) override;
  void ExitPopup();
  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 private:
  static constexpr const char* AdsTrigger = "Ads";

  void OnGranted() override;
  // True until the first prize of the row is claimed; the bonus alone does not count.
  bool IsUntouched() const override { return _currentPlace == 0; }
  void OnRemoved() override;
  void SetAdPlacements();
  VoraAdsModel::Ad PlacementAt(int index) const;
  void OnClickWatch();
  void OnViewingAdCompletedHandler();
  void OnViewingAdFailedHandler();
  void OfferNext();
  Routine OfferWhenLoaded(VoraAdsModel::Ad placement);

  Ref<Button> _watchButton, _exitButton;
  Ref<FadeGroup> _offer;  // unseen until the adverts are known
  std::vector<Ref<DailyAdItem>> _adItems;
  std::optional<PlayerWaits> _wait;  // for the bonus
  // The index on offer. It rises only in OnViewingAdCompletedHandler, so a failed film keeps its
  // place.
  int _currentPlace = 0;
  // Once true, later refreshes no longer change the row.
  bool _initAds = false;
  std::vector<VoraAdsModel::Ad> _placementList;
  // The item claimed last, handed on with its prize message.
  Ref<Object> _currentAdSourceTransform;
  BOOST_DESCRIBE_CLASS(DailyBonusClubAds, (ClubBonusPopup), (), (), (_watchButton, _exitButton, _offer, _adItems))
};

}  // namespace Vora::Popups
