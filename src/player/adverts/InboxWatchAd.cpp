/*
 * Offers the inbox's advert, plays it through the service and removes itself when that ends. The
 * owner's callback runs on completion, before the object is destroyed.
 */
#include "player/adverts/InboxWatchAd.h"

#include "core/NumberText.h"
#include "engine/content/Describe.h"
#include "kit/OnePress.h"
#include "player/adverts/AdReports.h"
#include "player/adverts/VoraAdsService.h"

REGISTER_COMPONENT(InboxWatchAd);

void InboxWatchAd::OnStart() {
  OnOnePress(_watchAdButton, this, {this, &InboxWatchAd::WatchAd});
  auto ad = VoraAdsModel::Instance().GetAdDataBySource(AdSource::Inbox);
  // Without a placement or a coin prize the text stays as it was.
  if (auto coins = ad ? ad->CoinPrize() : nullptr)
    _text->Set(fmt::format("Watch a Video and get {value} Coins",
                           fmt::arg("value", Utils::ToNumberFormatted(coins->voraCoins, 1))));
}

void InboxWatchAd::WatchAd() {
  auto& service = VoraAdsService::Instance();
  // Both handlers are added before the advert is asked for, because the service can report a
  // failure during that very call.
  service.ViewingAdCompleted.Add(this, [this] {
    _callbackAction();
    GetObject().Destroy();
  });
  service.ViewingAdFailed.Add(this, [this] { GetObject().Destroy(); });
  AdReports::Click(VoraAdsModel::INBOX);
  service.WatchAdWithoutPopup(AdSource::Inbox);
}

void InboxWatchAd::OnDisabled() {
  VoraAdsService::Instance().ViewingAdCompleted.RemoveAllOf(this);
  VoraAdsService::Instance().ViewingAdFailed.RemoveAllOf(this);
}
