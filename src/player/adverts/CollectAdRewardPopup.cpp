/*
 * Presents the prizes of a watched advert and has the service collect them on a press. The offer
 * passed in is held by the button's handler, so the press collects that very offer even if another
 * advert has become current. The popup closes when the service tells that a collection has
 * succeeded or failed.
 */
#include "player/adverts/CollectAdRewardPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "kit/OnePress.h"
#include "player/adverts/AdReports.h"
#include "player/adverts/VoraAdsService.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/prizes/AvailablePrizes.h"

REGISTER_COMPONENT(CollectAdRewardPopup);

void CollectAdRewardPopup::initPopup(const AnyData& data) {
  auto offer = data.As<VoraAdsModel::Offer>();
  auto& prizes = offer->ad->availablePrizes;
  // Without prizes there is nothing to collect, so the current advert is ended here. Otherwise it
  // would keep blocking the next one.
  if (prizes.empty()) {
    log::Error("CollectAdRewardPopup: Error showing prizes for ad!");
    VoraAdsService::Instance().ResetService();
    return DestroyPopup();
  }
  _popupAnimator->SetTrigger(START);
  OnOnePress(_collectButton, this, [this, offer] {
    // False means that this offer is already being collected, so this press starts nothing and the
    // popup closes by itself.
    if (!VoraAdsService::Instance().CollectRewards(*offer)) Close();
  });
  VoraAdsService::Instance().CollectedAdReward.Add(this, &CollectAdRewardPopup::Close);
  VoraAdsService::Instance().CollectingAdRewardFailed.Add(this, &CollectAdRewardPopup::Close);
  SetPrizes(prizes);
  AdReports::Step(*offer->ad, AdsEvents::VIEW_COLLECT_POPUP, offer->ad->adUnitsID);
}

void CollectAdRewardPopup::SetPrizes(const VoraAdsData::Prizes& prizes) {
  bool isSingle = prizes.size() == 1, isCoins = isSingle && prizes[0]->giftType == AvailablePrizes::COINSMULTI;
  _coinsRowContainer->SetActive(isCoins);
  _singleAvailablePrizeContainer->SetActive(isSingle && !isCoins);
  _multiAvailablePrizeContainer->SetActive(!isSingle);
  if (isCoins) {
    Utils::TweenTextEffect(_rewardAmountText, prizes[0]->voraCoins, 0.8f);
  } else if (isSingle) {
    _singlePrizeIcon->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prizes[0]));
    _singlePrizeText->Set(prizes[0]->title);
  } else {
    ShowSeveral(prizes);
  }
}

// The text of each is the plus sign before it.
void CollectAdRewardPopup::ShowSeveral(const VoraAdsData::Prizes& prizes) {
  for (size_t i = 0; i < prizes.size(); ++i) {
    // The first prize uses the template itself and the others use copies of it. Three prizes read:
    // icon, plus icon, plus icon.
    auto cell = i == 0 ? _multiPrizeObject : Object::Copy(_multiPrizeObject, _multiPrizesTransformContainer);
    cell->GetInChildren<Image>()->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prizes[i]));
    cell->GetInChildren<Text>(true)->GetObject().SetActive(i > 0);
  }
}

void CollectAdRewardPopup::Close() {
  // The button is switched off first, so that it can't be pressed while the outro plays.
  _collectButton->SetInteractable(false);
  DestroyAfterOutro(_popupAnimator, "CollectAdRewardPopup_Outro");
}
