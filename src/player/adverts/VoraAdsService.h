// Runs the adverts: keeps the server's placements fresh, plays an advert where one may be watched, and asks the server
// for its reward.
//
//   auto& adverts = VoraAdsService::Instance();
//   if (adverts.CanWatchAd(AdSource::OutOfCoins, true)) adverts.ShowAd(AdSource::OutOfCoins);
//
// Each showing ends in exactly one of ViewingAdCompleted and ViewingAdFailed.
#pragma once

#include "core/VoraEvent.h"
#include "engine/motion/Job.h"
#include "player/adverts/VoraAdsModel.h"
#include "ui/Popup.h"

class VoraAdsService : public VoraSingleton<VoraAdsService> {
 public:
  using Ad = VoraAdsModel::Ad;

  // ---- The start, and the placements
  void Initialize();         // after every login of a player who has agreed to the privacy policy
  void SetNotInitialized();  // of one who has not
  bool IsInitialized() const { return _isInitialized; }
  bool HasFinishedInitializing() const { return _hasFinishedInitializing; }  // in this login
  void RequestAdsFromServer();
  void UpdateClientInfo(Shared<VoraAdsData::AdsClientInfo> info);

  // ---- By the place in the game
  bool CanWatchAd(AdSource source, bool sendClientEvent);
  void ShowAd(AdSource source);  // asks the player first where the placement says so
  void ShowAd(const Ad& ad, SHOW_POPUP_STATE state);
  void WatchAdWithoutPopup(AdSource source);
  void WatchAdWithPopup(AdSource source, SHOW_POPUP_STATE state);
  void LoadWatchAdPopup(SHOW_POPUP_STATE state);

  // ---- By record, for the daily bonus
  bool CanWatchAd(const Ad& ad);
  void WatchAd(const Ad& ad);
  void WatchNoAd(const Ad& ad);  // a gift: it only has to be collected

  // ---- The current advert
  void WatchAd();
  void WatchAdCanceled();
  void CollectRewards();    // once, however often it is asked
  void CollectWatchedAd();  // without its pop-up, when that was cleared away
  bool IsCollecting() const { return _isCollecting; }
  void ResetService();

  // ---- Those that the game brings up by itself
  void CheckForLevelUpAd();
  void CheckForBackToLobbyAd();
  void CheckForAdSideButton();
  void RemoveAdsSideButton();

  VoraEvent OnAdsFinishedInitializing{"On Ads Finished Initializing"};  // also when there will be none
  VoraEvent OnAdsRefreshedPlacements{"On Ads Refreshed Placements"};
  Event<> ViewingAdCompleted, ViewingAdFailed;
  Event<> CollectedAdReward, CollectingAdRewardFailed;

 private:
  static bool MayShowAdverts();
  void FinishInitializing();
  bool CheckInitialized() const;
  bool Choose(AdSource source);  // makes its placement the current one, or fails
  void OnGetVoraAdsResponse(const std::shared_ptr<convertableObjects>& push,
                            const std::shared_ptr<objectLogic::SocketAPIerror>& error);
  void OnUserReLogin();
  void OnMovedScene(const std::string& scene);
  void BringSideButtonAfterItsRest();

  void RegisterToAdEvents();
  void OnViewingAdStartedHandler();
  void OnViewingAdCompletedHandler();
  void OnViewingAdFailedHandler();
  void OnViewingAdClosedHandler();
  void Fail();
  void OpenCollectPopup();
  void OnCollectAdRewardResponse(const VoraAdsData::AdData& ad, const VoraAdsData::CollectAdRewardResponse& answer);
  void TakeReward(const VoraAdsData::AdData& ad, const VoraAdsData::CollectAdRewardResponse& answer);
  void OnCollectFailed(const std::string& reason);
  void CollectOnceTheLineIsBack(const Ad& ad, std::shared_ptr<VoraAdsData::CollectAdRewardRequest> request);

  bool _isInitialized = false, _isRequesting = false;
  OfLogin<bool> _hasFinishedInitializing;
  bool _isRegisteredToEvents = false;
  bool _isCompleted = false, _isCollecting = false;  // the current advert
  int _backToLobbyAdCounter = 0;
  Job _restOfSideButton;
};
