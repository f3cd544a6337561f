// The server's placements for adverts: which belongs to a place in the game, whether it may be watched now, and which
// one is being offered or watched.
#pragma once

#include "core/OfLogin.h"
#include "records/adverts/VoraAdsData.h"

class VoraAdsModel : public VoraSingleton<VoraAdsModel> {
 public:
  enum class AdSource {
    NONE = 0,
    HourlyBonus,
    LobbySideButton,
    DailyBonus,
    Inbox,
    DynamicAds,
    OutOfCoins,
    BigWin,
    BackToLobby,
    LevelUp
  };
  BOOST_DESCRIBE_NESTED_ENUM(AdSource, NONE, HourlyBonus, LobbySideButton, DailyBonus, Inbox, DynamicAds, OutOfCoins,
                             BigWin, BackToLobby, LevelUp)
  using Ad = Shared<VoraAdsData::AdData>;

  static constexpr const char *HOURLY_BONUS = "hourly", *LOBBY_SIDE_BUTTON = "lobby",
                              *DAILY = "daily:", *INBOX = "inbox", *DYANMIC_ADS = "dynamicAds",
                              *OUT_OF_COINS = "outOfCoins", *BIG_WIN = "bigWin", *BACK_TO_LOBBY = "backToLobby",
                              *LEVEL_UP = "levelUp";
  static constexpr int MIN_ID_RANGE = 10'000, MAX_ID_RANGE = 1'000'000'000;

  // ---- The placements. Those of the daily bonus have names of the server's own, and go by record, not by source.
  void UpdateAdsClientInfo(Shared<VoraAdsData::AdsClientInfo> info);
  const Shared<VoraAdsData::AdsClientInfo>& AdsClientInfo() const { return _adsClientInfo; }
  bool HasDailyAds() const { return !GetAllAdsDataByPlacement(DAILY).empty(); }
  std::vector<Ad> GetAllAdsDataByPlacement(const std::string& partOfName) const;
  Ad GetAdDataByPlacement(const std::string& name) const;
  Ad GetAdDataBySource(AdSource source) const;
  static AdSource ConvertPlacementToAdSource(const std::string& name);
  static std::string ConvertAdSourceToPlacement(AdSource source);
  VoraAdsData::Prizes GetAvailablePrizesBySource(AdSource source) const;

  // ---- Pacing and readiness
  bool CanWatchAd(AdSource source) const;  // as far as time is concerned
  bool IsInterstitialAd(AdSource source) const;
  bool IsAdAvailableByUnitId(AdSource source, const std::string& unit) const;
  bool IsAdAvailable(AdSource source, const Ad& ad) const;
  std::string GetAdUnitIdFromAdData(const Ad& ad) const;  // the first that is ready
  static bool UsesAdUnitsArray();

  // ---- The current advert. Asking for what is not there is logged as an error.
  struct Offer {  // as it was made to the player, whatever the server offers later
    Ad ad;
    int id = -1;
    std::string unit;
  };
  Offer Current() const { return {_currentAdData, _currentAdId, _currentAdUnitId}; }
  void Resume(const Offer& offer);  // it was made before another one
  void SetCurrentAd(const Ad& ad);  // with a new id
  void UpdateCurrentAdDataBySource(const Ad& ad);
  void UpdateCurrentAdDataBySource(AdSource source);
  bool HasCurrentAd() const { return bool(_currentAdData); }
  Ad CurrentAdData() const;
  AdSource CurrentAdSource() const;
  int GetCurrentAdId() const { return _currentAdId; }  // -1: none
  std::string GetCurrentAdUnitId() const;
  std::string GetAdUnitIdFromCurrentAdData() const;
  void UpdateAdView();  // it starts: so does an interstitial's pause
  void ResetModel();

  static std::string DefaultAdUnitId();  // of this platform, for the developers' test

 private:
  OfLogin<Shared<VoraAdsData::AdsClientInfo>> _adsClientInfo;
  Ad _currentAdData;
  AdSource _currentAdSource = AdSource::NONE;
  std::map<AdSource, UtcTime> _adsIntervals;  // when each pause ends
  int _currentAdId = -1;
  std::string _currentAdUnitId;
};

using AdSource = VoraAdsModel::AdSource;
