/*
 * Connects the game's hooks to the adverts. Each hook gets a function that passes the call on to
 * the advert service, the store of watched adverts or the ads manager, so the callers need not
 * include any of them.
 */
#include "player/adverts/AdReports.h"
#include "player/adverts/AdsManager.h"
#include "player/adverts/VoraAdsService.h"
#include "player/adverts/WatchedAdverts.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "shell/devtools/Neighbours.h"
#include "shell/scenes/Neighbours.h"
#include "shell/startup/Neighbours.h"
#include "ui/Neighbours.h"

void PlugAdverts() {
  auto* service = &VoraAdsService::Instance();
  neighbours::startAdverts.Plug(
      [=](bool mayStart) { mayStart ? service->Initialize() : service->SetNotInitialized(); });
  neighbours::checkForBackToLobbyAd.Plug([=] { service->CheckForBackToLobbyAd(); });
  neighbours::onGameGivenUp.Add(&WatchedAdverts::PassOn);
  neighbours::onPopupsCleared.Add(service, &VoraAdsService::CollectWatchedAds);
  GameUtils::SetAction(BtnActionType::OPEN_AD, [=](auto*) {
    // The click is reported before the service is asked, so it counts even when no advert can be
    // shown.
    AdReports::Click(VoraAdsModel::ConvertAdSourceToPlacement(AdSource::DynamicAds));
    service->WatchAdWithoutPopup(AdSource::DynamicAds);
  });

  neighbours::showTestAdvert.Plug([] { AdsManager::Instance().ShowAd(VoraAdsModel::DefaultAdUnitId()); });
  neighbours::openAdvertDebugger.Plug([] { AdsManager::Instance().ShowDebugger(); });
}
