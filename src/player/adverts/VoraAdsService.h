// Runs the adverts: keeps the server's placements fresh, plays an advert where one may be watched, and asks the server
// for its reward.
//
//   auto& adverts = VoraAdsService::Instance();
//   if (adverts.CanWatchAd(AdSource::OutOfCoins, true)) adverts.ShowAd(AdSource::OutOfCoins);
//
// Each showing ends in exactly one of ViewingAdCompleted and ViewingAdFailed.
#pragma once

#include <set>

#include "core/VoraEvent.h"
#include "engine/motion/Job.h"
#include "engine/motion/Routine.h"
#include "kit/Latest.h"
#include "player/adverts/VoraAdsModel.h"
#include "player/adverts/WatchedAdverts.h"
#include "records/ShownScene.h"
#include "ui/PopupTurns.h"

class VoraAdsService : public VoraSingleton<VoraAdsService> {
 public:
  using Ad = VoraAdsModel::Ad;
  using Offer = VoraAdsModel::Offer;

  // ---- The start, and the placements
  void Initialize();         // after every login of a player who has agreed to the privacy policy
  void SetNotInitialized();  // of one who has not
  bool IsInitialized() const { return _isInitialized; }
  bool HasFinishedInitializing() const { return _hasFinishedInitializing; }  // in this login
  void RequestAdsFromServer();
  void UpdateClientInfo(Shared<VoraAdsData::AdsClientInfo> info);  // the newest word on them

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
  void CollectRewards();  // once, however often it is asked
  void ResetService();

  // ---- One that was offered or watched before another became the current one
  void WatchAd(const Offer& offer);
  bool CollectRewards(const Offer& offer);  // false: that is under way, or over
  void CollectWatchedAds();                 // without a pop-up: it was cleared away, or the game has ended meanwhile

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
  void OnViewingAdCompletedHandler(const std::string& unit);
  void OnViewingAdFailedHandler();
  void OnViewingAdClosedHandler();
  void Fail();
  void EndWith(const Offer& offer);
  void OpenCollectPopup(const Offer& offer, Asker asker);
  void OnCollectAdRewardResponse(const Offer& offer, const VoraAdsData::CollectAdRewardResponse& answer);
  void OnCollectFailed(const Offer& offer, const std::string& reason);
  void OnCollectedEarly();
  void TakeReward(const VoraAdsData::CollectAdRewardResponse& answer, bool isInAnswer);
  void CollectOnceTheLineIsBack(const WatchedAdvert& advert);
  using RewardAnswer = std::shared_ptr<VoraAdsData::CollectAdRewardResponse>;
  using RewardError = std::shared_ptr<objectLogic::HttpAPIError>;
  void AskForReward(const WatchedAdvert& advert, const std::function<void(RewardAnswer, RewardError)>& onEnd,
                    const Action<>& onEarly = {});
  bool IsDue(const std::string& placement) const;
  bool IsItsTurn(const WatchedAdvert& advert) const;
  Routine OfferInItsTurn(WatchedAdvert advert);

  struct Film {
    int player;
    Offer offer;
    Visit watchedHere;
  };

  bool _isInitialized = false, _isRequesting = false, _shouldRequestAgain = false;
  Latest _latest;
  OfLogin<bool> _hasFinishedInitializing;
  bool _isRegisteredToEvents = false;
  bool _isCompleted = false;           // the current advert
  std::vector<Film> _unrewarded;       // the latest last: the network may still tell of their rewards
  OfLogin<std::set<int>> _collecting;  // by the adverts' ids
  int _backToLobbyAdCounter = 0;
  Job _restOfSideButton;
};
