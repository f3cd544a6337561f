/*
 * Opens the offer of an advert and closes with its outcome: pressing watch hands the stored offer
 * to VoraAdsService, whose completed and failed events both destroy the pop-up, while closing it
 * cancels there first.
 */
#include "player/adverts/WatchAdPopup.h"

#include "engine/content/Describe.h"
#include "kit/OnePress.h"
#include "player/adverts/AdReports.h"
#include "player/adverts/VoraAdsService.h"

REGISTER_COMPONENT(WatchAdPopup);

void WatchAdPopup::initPopup(const AnyData& data) {
  auto offer = data.As<VoraAdsModel::Offer>();
  auto& service = VoraAdsService::Instance();
  service.ViewingAdCompleted.Add(this, &WatchAdPopup::DestroyPopup);
  service.ViewingAdFailed.Add(this, &WatchAdPopup::DestroyPopup);

  auto ad = offer->ad;
  AdReports::Impression(ad->placement, AdsEvents::VIEW_AD_POPUP);
  OnOnePress(_watchAdButton, this, [this, offer, ad] {
    // Once the advert has been asked for, closing would run WatchAdCanceled on it, so that way out
    // is shut first.
    _closeButton->SetInteractable(false);
    AdReports::Click(ad->placement);
    VoraAdsService::Instance().WatchAd(*offer);
    if (!VoraAdsModel::Instance().HasCurrentAd()) DestroyPopup();
  });
  OnOnePress(_closeButton, this, {this, &WatchAdPopup::ClosePopup});
  if (auto coins = ad->CoinPrize()) {
    _rewardAmountText->Set("0");
    Utils::TweenTextEffect(_rewardAmountText, coins->voraCoins, 3);
  }
}

void WatchAdPopup::ClosePopup() {
  VoraAdsService::Instance().WatchAdCanceled();
  DestroyPopup();
}
