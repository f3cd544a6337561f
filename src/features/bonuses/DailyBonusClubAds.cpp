/*
 * Leads a club player from the granted bonus through a row of further prizes, one at a time. The
 * request made in initPopup ends in OnGranted, which plans the payment and asks for the
 * placements, and SetAdPlacements fills the row from them. After that OfferNext, OnClickWatch and
 * OnViewingAdCompletedHandler form a loop around _currentPlace, which the service's event for a
 * collected reward keeps going. The prizes themselves come separately, as messages through Handle.
 */
#include "features/bonuses/DailyBonusClubAds.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/StayPressed.h"
#include "player/adverts/AdsManager.h"
#include "player/adverts/VoraAdsService.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/inbox/Message.h"
#include "screens/ConnectionPopups.h"

namespace Vora::Popups {

REGISTER_COMPONENT(DailyAdItem);
REGISTER_COMPONENT(DailyBonusClubAds);

namespace {

bool IsGift(const VoraAdsData::AdData& placement) {
  return placement.clientData.type == VoraAdsData::AdData::ClientData::Type::noad;
}

VoraAdsService& Adverts() {
  return VoraAdsService::Instance();
}

}  // namespace

void DailyAdItem::Initialize(const VoraAdsData::AdData& placement) {
  _index = placement.clientData.index;
  GetObject().SetActive(true);
  _animator->SetTrigger(IsGift(placement) ? NoAdTrigger : AdTrigger);
  // Only the first prize is shown, and a placement without prizes leaves the text blank.
  auto& prizes = placement.availablePrizes;
  _bonusAmountText->Set(prizes.empty() ? "" : AvailablePrizesUtils::GetAvailablePrizeText(prizes.front()));
}

void DailyAdItem::SetClaim(const VoraAdsData::AdData& placement) {
  _animator->SetTrigger(IsGift(placement) ? NoAdClaimTrigger : AdClaimTrigger);
}

// ---- Opening

void DailyBonusClubAds::initPopup(const AnyData&) {
  _wait.emplace();
  _exitButton->OnPress.AddOnly(this, &DailyBonusClubAds::ExitPopup);
  PrizeMessageService::Instance().SubscribeForMessages(this);
  AskForBonus();
}

void DailyBonusClubAds::OnGranted() {
  _wait.reset();
  // OnClickWatch or OnRemoved may pay before this does. Pay works once, so the later calls add
  // nothing.
  After(1.5, this, [this] { Pay(coinsText->GetObject()); });
  Adverts().OnAdsRefreshedPlacements.AddSingle({this, &DailyBonusClubAds::SetAdPlacements});
  Adverts().RequestAdsFromServer();
}

void DailyBonusClubAds::SetAdPlacements() {
  auto& model = VoraAdsModel::Instance();
  // The order matters: _initAds is set only once there are daily adverts, so a refresh without
  // them leaves the row open to a later one.
  if (!model.HasDailyAds() || std::exchange(_initAds, true)) return;
  _placementList = model.GetAllAdsDataByPlacement(VoraAdsModel::DAILY);
  for (int index = 0; index < std::ssize(_adItems); ++index) {
    _adItems[index]->GetObject().SetActive(false);
    if (auto placement = PlacementAt(index)) _adItems[index]->Initialize(*placement);
  }
  _watchButton->OnPress.AddOnly(this, &DailyBonusClubAds::OnClickWatch);
  popupAnimator->SetTrigger(AdsTrigger);
  Tween::Fade(_offer, 1, 0.3);
  OfferNext();
}

// Goes by the index each placement carries, not by its position in the list. An index with no item
// in the row also gives null: with three items, PlacementAt(3) is null even if a placement has
// index 3.
VoraAdsModel::Ad DailyBonusClubAds::PlacementAt(int index) const {
  auto found = std::ranges::find(_placementList, index, [](auto& each) { return each->clientData.index; });
  return found == _placementList.end() || index >= std::ssize(_adItems) ? nullptr : *found;
}

// ---- One prize after the other

void DailyBonusClubAds::OnClickWatch() {
  _watchButton->SetInteractable(false);
  Pay(coinsText->GetObject());  // its total must not come after that of a prize
  auto placement = PlacementAt(_currentPlace);
  if (!placement) return ExitPopup();
  // A gift has no film to wait for, so it goes straight to the handler that otherwise follows a
  // completed advert.
  if (IsGift(*placement)) {
    Adverts().WatchNoAd(placement);
    return OnViewingAdCompletedHandler();
  }
  if (!Adverts().CanWatchAd(placement)) {
    log::Error("{0}: Can't watch ad! Index: {1}", "DailyBonusClubAds", _currentPlace);
    ExitPopup();
    return UIlogic::TellOfRefusal();
  }
  // Both handlers are added before the film starts, so that an early result is heard too.
  Adverts().ViewingAdCompleted.AddOnly(this, &DailyBonusClubAds::OnViewingAdCompletedHandler);
  Adverts().ViewingAdFailed.AddOnly(this, &DailyBonusClubAds::OnViewingAdFailedHandler);
  Adverts().WatchAd(placement);
}

// The service has one current advert: the next is offered when this one's reward is in.
void DailyBonusClubAds::OnViewingAdCompletedHandler() {
  auto placement = PlacementAt(_currentPlace);
  if (!placement) return;
  // A placement that was found also proves that _currentPlace lies within _adItems.
  _adItems[_currentPlace]->SetClaim(*placement);
  // Moves on before the reward is asked for: OfferNext must find the next place, and Handle needs
  // the item just claimed as the source of its prize.
  _currentAdSourceTransform = _adItems[_currentPlace++]->GetObject();
  Adverts().CollectedAdReward.AddOnly(this, &DailyBonusClubAds::OfferNext);
  Adverts().CollectingAdRewardFailed.AddOnly(this, &DailyBonusClubAds::ExitPopup);
  Adverts().CollectRewards();
}

void DailyBonusClubAds::OfferNext() {
  // The first index without a placement ends the series. With placements 0 and 1, the second
  // reward makes _currentPlace 2, and the pop-up closes a second later.
  if (auto placement = PlacementAt(_currentPlace))
    Start(this, OfferWhenLoaded(placement));
  else
    After(1, this, {this, &DailyBonusClubAds::ExitPopup});
}

// The next advert is fetched only when the last has closed, and a tap before it is there would end the series.
Routine DailyBonusClubAds::OfferWhenLoaded(VoraAdsModel::Ad placement) {
  constexpr double LongestWait = 30;
  // The end is fixed once, as the lambda is made, so the wait shown on the button and the one
  // awaited below stop together. A gift is ready at once. After 30 seconds the button is freed
  // even without a film, and CanWatchAd decides at the tap.
  auto isReady = [placement, end = Clock::Time() + LongestWait] {
    return IsGift(*placement) || Clock::Time() > end ||
           AdsManager::Instance().IsRewardedAdReady(VoraAdsModel::Instance().GetAdUnitIdFromAdData(placement));
  };
  ShowWaitOn(_watchButton->GetObject(), isReady);
  co_await Until(isReady);
  _watchButton->SetInteractable(true);
}

// A film that fails, or is closed before its end, is offered again: the others wait behind it, and only today.
void DailyBonusClubAds::OnViewingAdFailedHandler() {
  if (auto placement = PlacementAt(_currentPlace))
    log::Error("DailyBonusClubAds: Failed viewing ad in DailyBonusClub! Ad Placement - " + placement->placement +
               " | Ad UnitId - " + placement->adUnitsID);
  OfferNext();
}

// Messages from other sources are left to their own subscribers.
bool DailyBonusClubAds::CanHandle(const PrizeMessage& message) {
  return message->couponSource == "adsMonetization";
}

void DailyBonusClubAds::Handle(const PrizeMessage& message) {
  PrizeMessageService::Instance().HandlePrizeMessage(message, _currentAdSourceTransform);
}

// ---- Closing

void DailyBonusClubAds::ExitPopup() {
  DestroyAfterOutro(popupAnimator, "ClubDailyBonusWithAds_Outro");
}

void DailyBonusClubAds::OnRemoved() {
  // The wait is still there if the pop-up goes before the bonus was granted; after OnGranted this
  // does nothing. The base class then pays a bonus that neither the timer nor a tap has paid.
  _wait.reset();
  PrizeMessageService::Instance().Unsubscribe(this);
  ClubBonusPopup::OnRemoved();
}

}  // namespace Vora::Popups
