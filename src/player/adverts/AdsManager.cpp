/*
 * Loads adverts through AdvertService, shows them and announces how a viewing starts, completes,
 * fails and closes. Initialize starts the service, whose callback attaches the handlers, and
 * before that Show does nothing. Setting the units loads them, and rewarded ones are loaded again
 * after each showing. _isShowing and the timer _end see to it that a showing ends even if the
 * service never reports it.
 */
#include "player/adverts/AdsManager.h"

#include "core/VoraAppBuildDataManager.h"
#include "core/log.h"
#include "engine/motion/Job.h"
#include "records/GameState.h"
#include "records/User.h"
#include "shell/startup/Neighbours.h"

namespace {

// Caps the wait at 1 << 6, which is 64 seconds.
constexpr int LongestBackOff = 6;  // as a power of two, in seconds
constexpr double LongestFilm = 60, LongestAfterReturn = 5;

void Load(AdvertKind kind, const AdsManager::Units& units, const char* whenMissing) {
  for (const auto& unit : units) {
    // An empty unit is logged and skipped, the others are still loaded.
    if (unit.empty())
      log::Error(whenMissing);
    else
      AdvertService::Get().Load(kind, unit);
  }
}

}  // namespace

// Nobody starts it before the player has agreed to the privacy policy.
void AdsManager::Initialize() {
  // The flag is set only by the callback, so a second call before that starts the service again.
  // InitializeRewardedAds therefore checks the flag itself, else the handlers would be attached
  // twice and announce everything double.
  if (_isInitialized) return;
  auto* app = VoraAppBuildDataManager::Instance().GetCurrentAppDataForBuild();
  AdvertService::Get().Start(app ? app->AdvertKey : "", std::to_string(GameState::user->guid), true,
                             {this, &AdsManager::InitializeRewardedAds});
}

void AdsManager::InitializeRewardedAds() {
  if (std::exchange(_isInitialized, true)) return;
  auto& service = AdvertService::Get();
  service.OnLoaded.Add([this](auto, auto) {
    retryAttempt = 0;
    AdLoaded();
  });
  service.OnLoadFailed.Add([this](auto, auto) { OnRewardedAdLoadFailedEvent(); });
  service.OnShown.Add([this](AdvertKind kind, const std::string& unit) {
    // An interstitial has no reward to wait for, so being shown counts as completed. Rewarded
    // adverts complete through OnRewarded.
    if (kind == AdvertKind::Interstitial) ViewingAdCompleted(unit);
  });
  service.OnRewarded.Add([this](auto, const std::string& unit) { ViewingAdCompleted(unit); });
  service.OnShowFailed.Add([this](auto, auto) {
    // Cleared first, so that a later OnHidden or the timer doesn't announce a closing after the
    // failure.
    _isShowing = false;
    LoadRewardedAds();
    ViewingAdFailed();
  });
  service.OnHidden.Add([this](auto, auto) { EndShowing(); });
  neighbours::onReturn.Add([this] { ExpectEndWithin(LongestAfterReturn); });
}

// ---- Loading ----

void AdsManager::SetRewardedAdsUnitIds(Units units) {
  // An empty list leaves the former units in place.
  if (units.empty()) return;
  _adUnitIds = std::move(units);
  LoadRewardedAds();
}

void AdsManager::SetInterstitialAdsUnitIds(Units units) {
  if (units.empty()) return;
  _adUnitInterstitialsIds = std::move(units);
  LoadInterstitialAds();
}

void AdsManager::LoadRewardedAds() {
  Load(AdvertKind::Rewarded, _adUnitIds, "AdsManager: 'adUnitId' is missing for REWARDED AD!");
}

void AdsManager::LoadInterstitialAds() {
  Load(AdvertKind::Interstitial, _adUnitInterstitialsIds, "AdsManager: 'adUnitId' is missing for Interstitial Ads!");
}

// A reload asks for all units, so one waits at a time: else each round of failures would multiply them.
void AdsManager::OnRewardedAdLoadFailedEvent() {
  // The first failure waits 2 seconds. If three units fail in one round, the attempt rises to 3
  // but the wait of 2 seconds stays. The next failure after the reload makes it 4, which is 16
  // seconds. Any successful load starts again from 0.
  retryAttempt = std::min(retryAttempt + 1, LongestBackOff);
  if (!_reload) _reload = After(1 << retryAttempt, nullptr, {this, &AdsManager::LoadRewardedAds});
}

// ---- Showing ----

bool AdsManager::IsRewardedAdReady(const std::string& unit) const {
  if (unit.empty()) log::Error("AdsManager: 'adUnitId' is missing!");
  return AdvertService::Get().IsReady(AdvertKind::Rewarded, unit);
}

bool AdsManager::IsInterstitialReady(const std::string& unit) const {
  return AdvertService::Get().IsReady(AdvertKind::Interstitial, unit);
}

void AdsManager::Show(AdvertKind kind, const std::string& unit) {
  if (!_isInitialized) return;
  bool isRewarded = kind == AdvertKind::Rewarded;
  if (!(isRewarded ? IsRewardedAdReady(unit) : IsInterstitialReady(unit))) {
    // Nothing is ready, so this viewing fails at once, but the loading gives a later one a chance.
    isRewarded ? LoadRewardedAds() : LoadInterstitialAds();
    return ViewingAdFailed();
  }
  ViewingAdStarted();
  // Set before the service is called, so that a handler called from within Show already finds the
  // showing under way.
  _isShowing = true;
  ExpectEndWithin(LongestFilm);
  AdvertService::Get().Show(kind, unit);
}

// Phones take its screen away without a word. While one fills the screen, the game stands still, and so does this wait.
void AdsManager::ExpectEndWithin(double seconds) {
  if (!_isShowing) return;
  // A new limit replaces the old one: after a return the rest of the 60 seconds gives way to 5.
  _end.Kill();
  _end = After(seconds, nullptr, {this, &AdsManager::EndShowing});
}

void AdsManager::EndShowing() {
  _end.Kill();
  LoadRewardedAds();
  // OnHidden and the timer may both come here. The exchange lets only the first of them announce
  // the closing.
  if (std::exchange(_isShowing, false)) ViewingAdClosed();
}

void AdsManager::ShowDebugger() {
  if (_isInitialized) AdvertService::Get().ShowDebugger();
}
