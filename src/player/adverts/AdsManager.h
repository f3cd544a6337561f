// The only one who talks to the advertising service: keeps an advert loaded for every unit, shows one, and tells how
// that went.
#pragma once

#include "core/Names.h"
#include "core/VoraSingleton.h"
#include "engine/motion/Job.h"
#include "engine/platform/OutsideServices.h"

class AdsManager : public VoraSingleton<AdsManager> {
 public:
  using Units = std::vector<std::string>;

  void Initialize();
  bool IsInitialized() const { return _isInitialized; }

  // An empty list changes nothing.
  void SetRewardedAdsUnitIds(Units units);
  void SetInterstitialAdsUnitIds(Units units);
  void LoadRewardedAds();
  void LoadInterstitialAds();

  bool IsRewardedAdReady(const std::string& unit) const;
  bool IsInterstitialReady(const std::string& unit) const;
  void ShowAd(const std::string& unit) { Show(AdvertKind::Rewarded, unit); }
  void ShowInterstitial(const std::string& unit) { Show(AdvertKind::Interstitial, unit); }
  bool IsShowing() const { return _isShowing; }
  void ShowDebugger();

  Event<> AdLoaded;
  Event<> ViewingAdStarted;
  // Of this unit a reward was granted, maybe long after its film, or an interstitial has come up.
  Event<const std::string&> ViewingAdCompleted;
  Event<> ViewingAdFailed;  // none was loaded, or it could not be shown
  Event<> ViewingAdClosed;  // it has left the screen, completed or not

 private:
  void InitializeRewardedAds();
  void Show(AdvertKind kind, const std::string& unit);
  void OnRewardedAdLoadFailedEvent();
  void ExpectEndWithin(double seconds);
  void EndShowing();

  bool _isInitialized = false, _isShowing = false;
  Units _adUnitIds, _adUnitInterstitialsIds;
  int retryAttempt = 0;  // failed loads in a row, of all units
  Job _reload, _end;
};
