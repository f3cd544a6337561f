/*
 * Runs the two pop-ups that offer the pass. The plain one sets up price, buttons and closing; the
 * promo one repeats that setup and adds the prizes, which DisplayOf turns into cells and
 * SetRewardsOrder spreads over the rows. The close button, a successful purchase and the season's
 * end all lead to ClosePopup, where the virtual OutroClip supplies the clip that fits the class.
 */
#include "features/season/offers/VoraPassPopups.h"

#include "core/NumberText.h"
#include "core/TimeLeft.h"
#include "engine/content/Describe.h"
#include "features/season/offers/OpenVoraPassPromoPopupCommand.h"
#include "kit/Collect.h"
#include "player/prizes/IconsManager.h"
#include "records/store/PurchaseRecords.h"

REGISTER_COMPONENT(MissionsRoyaleVoraPassPopup);
REGISTER_COMPONENT(MissionsRoyaleVoraPassPromoPopup);

namespace {

using Summary = OpenVoraPassPromoPopupCommand::VoraPassPromoPopupData;

SeasonPrizes::Display DisplayOf(const Summary& summary) {
  auto icons = IconsManager::Instance;
  // A single item gets no text, three get "x3".
  auto times = [](int count) { return count < 2 ? "" : "x" + std::to_string(count); };
  // Cells are shown in the order they are added here. Envelopes and wheels come with the highest
  // id first, because their maps sort downwards; claws come with the lowest first.
  SeasonPrizes::Display display;
  if (summary.coins > 0) display.emplace_back(Utils::ToNumberFormatted(summary.coins, 2), icons->GetCoinsBagSprite());
  for (auto [id, count] : summary.envelopesDictionary)
    display.emplace_back(times(count), icons->GetEnvelopeSprite(id, 0));
  for (auto& [id, wheel] : summary.wheelPrizesDictionary)
    display.push_back(AvailablePrizesUtils::ConvertAvailablePrizeData(AvailablePrizesUtils::Prize::New(wheel)));
  for (auto [type, count] : summary.rewardsDictionary)
    display.emplace_back(times(count), AvailablePrizesUtils::GetAvailablePrizeSprite(type));
  for (auto [claw, count] : summary.luckyClawDictionary)
    display.emplace_back(times(count), icons->GetLuckyClawSprite(claw));
  return display;
}

}  // namespace

void MissionsRoyaleVoraPassPopup::initPopup(const AnyData&) {
  auto season = MissionsRoyaleListener::Instance;
  season->ShowVoraPassPrice(VoraPassPriceText);
  GetInChildren<Animator>()->SetTrigger(START);
  CloseButton->OnPress.Add(this, &MissionsRoyaleVoraPassPopup::ClosePopup);
  VoraPassButton->OnPress.Add(this, [this, season] { season->BuyVoraPass(VoraPassButton); });
  season->OnVoraPassPurchase.Add(this, &MissionsRoyaleVoraPassPopup::OnVoraPassPurchaseHandler);
  // An end date without a zone mark is read as UTC, so the closing time does not shift with the
  // device's zone. ClosePopup is virtual, so naming PopupBase here still runs this class's
  // version.
  OnDate(season->GetSeasonEndDate().Utc(DateTime::Unmarked::IsUtc), this, {this, &PopupBase::ClosePopup});
}

void MissionsRoyaleVoraPassPopup::OnVoraPassPurchaseHandler(PaymentStatus status) {
  // Any other status leaves the offer open.
  if (status == PaymentStatus::succeded) ClosePopup();
}

void MissionsRoyaleVoraPassPopup::ClosePopup() {
  SetButtonsInteractable({VoraPassButton, CloseButton}, false);
  DestroyAfterOutro(GetInChildren<Animator>(), OutroClip());
}

void MissionsRoyaleVoraPassPromoPopup::initPopup(const AnyData& data) {
  MissionsRoyaleVoraPassPopup::initPopup(data);
  // Without a summary the rows are not touched, while the price and the buttons from the base
  // setup still work.
  if (auto summary = data.As<Summary>()) SetRewardsOrder(DisplayOf(*summary));
}

void MissionsRoyaleVoraPassPromoPopup::SetRewardsOrder(const SeasonPrizes::Display& prizes) {
  // Seven prizes stay in one row. Eight split into 4 and 4, nine into 4 above and 5 below, as the
  // division rounds down. An end iterator stands for "no second row", which also covers an empty
  // list.
  auto second = prizes.size() < FewestForTwoRows ? prizes.end() : prizes.begin() + std::ssize(prizes) / 2;
  _bottomContainer->SetActive(second != prizes.end());
  SeasonPrizes::ShowRow({prizes.begin(), second}, _rewardPrefab, _topContainer);
  SeasonPrizes::ShowRow({second, prizes.end()}, _rewardPrefab, _bottomContainer);
}
