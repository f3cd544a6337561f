/*
 * Keeps the server's placements and the one advert that is current, and answers whether a
 * placement may be watched and which unit would serve it. Sources are turned into placement names
 * through a table, and records are found by name in the latest client info. Readiness is asked of
 * AdsManager; dates and pauses are judged here. The current advert consists of source, record,
 * unit and id, which are set together and cleared together.
 */
#include "player/adverts/VoraAdsModel.h"

#include "core/VoraAppBuildDataManager.h"
#include "core/log.h"
#include "engine/basics/Random.h"
#include "player/adverts/AdsManager.h"
#include "records/GameState.h"
#include "records/User.h"
#include "services/DeviceInfo.h"

using Ad = VoraAdsModel::Ad;

namespace {

// Read in both directions. The daily entry is just a prefix: a record named "daily:2" is not found
// through its source, so daily adverts have to be handed over as records.
constexpr std::pair<AdSource, const char*> Placements[] = {
    {AdSource::HourlyBonus, VoraAdsModel::HOURLY_BONUS}, {AdSource::LobbySideButton, VoraAdsModel::LOBBY_SIDE_BUTTON},
    {AdSource::DailyBonus, VoraAdsModel::DAILY},         {AdSource::Inbox, VoraAdsModel::INBOX},
    {AdSource::DynamicAds, VoraAdsModel::DYANMIC_ADS},   {AdSource::OutOfCoins, VoraAdsModel::OUT_OF_COINS},
    {AdSource::BigWin, VoraAdsModel::BIG_WIN},           {AdSource::BackToLobby, VoraAdsModel::BACK_TO_LOBBY},
    {AdSource::LevelUp, VoraAdsModel::LEVEL_UP}};

// The upper bound for a pause, 525,600 minutes, keeps a huge interval from overflowing when it is
// converted to the clock's duration.
constexpr float LongestPause = 60 * 24 * 365;  // minutes

const char* FindPlacement(AdSource source) {
  for (auto [each, name] : Placements)
    if (each == source) return name;
  return nullptr;
}

void LogMissing(AdSource source) {
  log::Error("VoraAdsModel: Can't find 'adData' for source named -> " + NameOf(source));
}

}  // namespace

// ---- The placements ----

void VoraAdsModel::UpdateAdsClientInfo(Shared<VoraAdsData::AdsClientInfo> info) {
  // Each record carries the item id itself, so an offer can still be collected after newer
  // placements have replaced these.
  if (info)
    for (auto& ad : info->placements) ad->adsItemId = info->adsItemId;
  _adsClientInfo = std::move(info);
}

std::vector<Ad> VoraAdsModel::GetAllAdsDataByPlacement(const std::string& partOfName) const {
  std::vector<Ad> found;
  if (!_adsClientInfo) return found;
  // A match anywhere in the name counts, so "daily:" finds "daily:1" and "daily:2" alike.
  for (const auto& ad : _adsClientInfo->placements)
    if (ad->placement.find(partOfName) != std::string::npos) found.push_back(ad);
  return found;
}

Ad VoraAdsModel::GetAdDataByPlacement(const std::string& name) const {
  // Narrows the partial matches down to the exact name; of duplicates, the first wins.
  for (const auto& ad : GetAllAdsDataByPlacement(name))
    if (ad->placement == name) return ad;
  return nullptr;
}

Ad VoraAdsModel::GetAdDataBySource(AdSource source) const {
  if (const char* name = FindPlacement(source)) return GetAdDataByPlacement(name);
  LogMissing(source);
  return nullptr;
}

AdSource VoraAdsModel::ConvertPlacementToAdSource(const std::string& name) {
  // The colon is tested before the table, since daily names such as "daily:2" are not listed
  // there.
  if (name.find(':') != std::string::npos) return AdSource::DailyBonus;
  for (auto [source, each] : Placements)
    if (name == each) return source;
  log::Error("VoraAdsModel: Can't find 'adSource' for 'placement' of type " + name);
  return AdSource::NONE;
}

std::string VoraAdsModel::ConvertAdSourceToPlacement(AdSource source) {
  if (const char* name = FindPlacement(source)) return name;
  log::Error(fmt::format("{0}: Can't find 'placement' for 'AdSource' of type {1}", "VoraAdsModel", NameOf(source)));
  return {};
}

VoraAdsData::Prizes VoraAdsModel::GetAvailablePrizesBySource(AdSource source) const {
  auto ad = GetAdDataBySource(source);
  return ad ? ad->availablePrizes : VoraAdsData::Prizes();
}

// ---- Pacing and readiness ----

bool VoraAdsModel::CanWatchAd(AdSource source) const {
  auto ad = GetAdDataBySource(source);
  if (!ad || !ad->nextDate) {
    log::logMsg(LogLevel::Log, "VoraAdsModel: Can't watch ad for source '" + NameOf(source) +
                                   (ad ? "'" : "' since adData object is NULL"));
    return false;
  }
  // The date itself is still too early, while a pause, checked below, is over at the very moment
  // it ends.
  if (Clock::Utc() <= ad->nextDate->Utc(DateTime::Unmarked::IsUtc)) return false;
  auto pause = _adsIntervals.find(source);
  return pause == _adsIntervals.end() || pause->second <= Clock::Utc();
}

bool VoraAdsModel::IsInterstitialAd(AdSource source) const {
  auto ad = GetAdDataBySource(source);
  return ad && ad->IsInterstitial();
}

bool VoraAdsModel::IsAdAvailableByUnitId(AdSource source, const std::string& unit) const {
  auto& manager = AdsManager::Instance();
  // A source without a record counts as rewarded.
  return IsInterstitialAd(source) ? manager.IsInterstitialReady(unit) : manager.IsRewardedAdReady(unit);
}

bool VoraAdsModel::IsAdAvailable(AdSource source, const Ad& ad) const {
  // The record must not be null. With the switch on, an empty array means that nothing is
  // available.
  if (!UsesAdUnitsArray()) return IsAdAvailableByUnitId(source, ad->adUnitsID);
  return std::ranges::any_of(ad->adUnitsIDArray, [&](const auto& unit) { return IsAdAvailableByUnitId(source, unit); });
}

std::string VoraAdsModel::GetAdUnitIdFromAdData(const Ad& ad) const {
  if (!ad) return {};
  // Takes the first ready unit in the server's order. If none is ready, the plain unit is returned
  // without a check, so a result does not mean that an advert is loaded.
  for (const auto& unit : ad->adUnitsIDArray)
    if (IsAdAvailableByUnitId(ConvertPlacementToAdSource(ad->placement), unit)) return unit;
  return ad->adUnitsID;
}

bool VoraAdsModel::UsesAdUnitsArray() {
  const auto& user = GameState::user;
  return user && user->enableBySwitch && user->enableBySwitch->adUnitsArray;
}

// ---- The current advert ----

void VoraAdsModel::SetCurrentAd(const Ad& ad) {
  _currentAdSource = ConvertPlacementToAdSource(ad->placement);
  // The record has to be set before the unit is chosen, because the next call reads it from here.
  _currentAdData = ad;
  _currentAdUnitId = GetAdUnitIdFromCurrentAdData();
  _currentAdId = static_cast<int>(Random::Int(MIN_ID_RANGE, MAX_ID_RANGE));
}

void VoraAdsModel::Resume(const Offer& offer) {
  _currentAdSource = ConvertPlacementToAdSource(offer.ad->placement);
  _currentAdData = offer.ad;
  // Unit and id are taken over rather than chosen anew, so that the reward is still asked for
  // under the id the film was shown with.
  _currentAdUnitId = offer.unit;
  _currentAdId = offer.id;
}

void VoraAdsModel::UpdateCurrentAdDataBySource(const Ad& ad) {
  AdSource source = ConvertPlacementToAdSource(ad->placement);
  // A daily record is used as it was given. Others are looked up again by source, so the newest
  // record of that placement becomes current.
  if (source == AdSource::DailyBonus) return SetCurrentAd(ad);
  UpdateCurrentAdDataBySource(source);
}

void VoraAdsModel::UpdateCurrentAdDataBySource(AdSource source) {
  auto ad = GetAdDataBySource(source);
  // The advert that was current before stays so.
  if (!ad) return LogMissing(source);
  SetCurrentAd(ad);
}

Ad VoraAdsModel::CurrentAdData() const {
  if (!_currentAdData) log::Error("VoraAdsModel 'adData' object is NULL!");
  return _currentAdData;
}

AdSource VoraAdsModel::CurrentAdSource() const {
  if (_currentAdSource == AdSource::NONE) log::Error("VoraAdsModel: current ad source is not set!");
  return _currentAdSource;
}

std::string VoraAdsModel::GetCurrentAdUnitId() const {
  if (_currentAdUnitId.empty()) log::Error("VoraAdsModel: Trying to get 'CurrentAdUnitId' but it's missing!");
  return _currentAdUnitId;
}

std::string VoraAdsModel::GetAdUnitIdFromCurrentAdData() const {
  if (!_currentAdData)
    log::logMsg(LogLevel::Log, "VoraAdsModel Can't get 'adUnitId' from current ad since 'CurrentAdData' is NULL!");
  return GetAdUnitIdFromAdData(_currentAdData);
}

void VoraAdsModel::UpdateAdView() {
  // Only interstitials pause here; for the others the server's next date decides.
  if (!_currentAdData || !_currentAdData->IsInterstitial()) return;
  std::chrono::duration<double, std::ratio<60>> pause(
      std::clamp(_currentAdData->clientData.minutesInterval, 0.f, LongestPause));
  // With 2.5 minutes, the source may be watched again 150 seconds from now. The pause is kept by
  // source, so it outlasts both ResetModel and new placements.
  _adsIntervals[_currentAdSource] = Clock::Utc() + std::chrono::duration_cast<UtcTime::duration>(pause);
}

void VoraAdsModel::ResetModel() {
  // Placements and pauses are left alone; only the current advert is forgotten.
  _currentAdSource = AdSource::NONE;
  _currentAdData = nullptr;
  _currentAdId = -1;
  _currentAdUnitId.clear();
}

std::string VoraAdsModel::DefaultAdUnitId() {
  auto* app = VoraAppBuildDataManager::Instance().GetCurrentAppDataForBuild();
  if (!app) return {};
  return Utils::IsIOS() ? app->IosDefaultAdUnitId : app->AndroidDefaultAdUnitId;
}
