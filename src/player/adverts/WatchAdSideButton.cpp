/*
 * Switches a side button between two faces: the reward, or a countdown while the advert's nextDate
 * is still ahead. Show sets the prize before the timer, and OnTimerEnded brings the reward back,
 * whether the countdown has run out or nothing was left of it.
 */
#include "player/adverts/WatchAdSideButton.h"

#include "core/NumberText.h"
#include "engine/content/Describe.h"
#include "player/adverts/AdReports.h"
#include "player/adverts/VoraAdsService.h"

REGISTER_COMPONENT(WatchAdSideButton);

void WatchAdSideButton::OnCreated() {
  _sideButtonTimer->ToggleAutoDestroyTimer(false);
}

void WatchAdSideButton::Show(const VoraAdsData::AdData& ad) {
  UpdatePrize(ad);
  if (ad.nextDate) SetTimer(ad.nextDate->Utc(DateTime::Unmarked::IsUtc));
}

void WatchAdSideButton::UpdatePrize(const VoraAdsData::AdData& ad) {
  if (auto coins = ad.CoinPrize()) _rewardText->Set(Utils::ToNumberFormatted(coins->voraCoins, 1));
}

void WatchAdSideButton::SetTimer(UtcTime end) {
  // Cut down to whole milliseconds: with 0.6 ms left the count is 0 and the reward shows at once,
  // as it does for a date already past.
  std::int64_t left = std::chrono::duration_cast<std::chrono::milliseconds>(end - Clock::Utc()).count();
  if (left < 1) return OnTimerEnded();
  _rewardObject->SetActive(false);
  _sideButtonTimer->GetObject().SetActive(true);
  _sideButtonTimer->SetTimer(
      TimerUtils::SHORT, left,
      {.onTimerEnd = {this, &WatchAdSideButton::OnTimerEnded}, .pauseOnDisable = true, .amountOfTimeParams = 2});
}

void WatchAdSideButton::OnTimerEnded() {
  _sideButtonTimer->GetObject().SetActive(false);
  _rewardObject->SetActive(true);
}

void WatchAdSideButton::OnButtonClickedHandler() {
  SideButtonBase::OnButtonClickedHandler();
  AdReports::Click(VoraAdsModel::LOBBY_SIDE_BUTTON);
  auto& service = VoraAdsService::Instance();
  if (!service.CanWatchAd(AdSource::LobbySideButton, true)) service.RemoveAdsSideButton();
  service.WatchAdWithoutPopup(AdSource::LobbySideButton);
}
