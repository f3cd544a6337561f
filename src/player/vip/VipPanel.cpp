/*
 * Fills one row of the charts from a Rank: badge, required points, bonuses and weekly prizes. A
 * benefit that the rank lacks is mostly shown as a dash. The weekly prizes are split between the
 * envelope icons, which grow in number as needed, and a single text for scratch cards.
 */
#include "player/vip/VipPanel.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "player/prizes/IconsManager.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/vip/VipChartsData.h"

namespace Features::VIP {

REGISTER_COMPONENT(VipPanel);

namespace {

constexpr const char* Nothing = "-";

// A multiplier of 1.5 gives "x1.5"; 0 or less gives the dash.
std::string MultiplierText(double multiplier) {
  return multiplier > 0 ? Format("x{0}", multiplier) : Nothing;
}

}  // namespace

void VipPanel::SetPanel(const Rank& rank, bool isCurrent) {
  _backgroundImage->SetSprite(isCurrent ? _mainSprite : _regularSprite);
  _rankVipBadgeIcon->SetSprite(IconsManager::Instance->GetVipBadgeIconByIndex(rank.id));
  _vipBadgeIcon->SetSprite(IconsManager::Instance->GetVipIcon());
  _vipPointsRequiredText->Set(ToText(rank.fromVipPoints, "N0"));

  // A rank may come without benefits. A default Benefits stands in, so nothing below has to check
  // for null.
  const Benefits benefits = rank.benefits ? *rank.benefits : Benefits();
  int reward = benefits.oneTimeCurrencyPackageReward;
  _coinsPacksBonusMultiplierText->Set(MultiplierText(benefits.coinPackageBonus));
  _giftBonusMultiplierText->Set(MultiplierText(benefits.economyRewardBonus));
  // A reward of 5 is shown as a smaller "$" and then 5. Below 1 there is only the dash.
  _coinRewardsMultiplierText->Set(reward >= 1 ? Format("<size=80%>$</size>{0}", reward) : Nothing);
  _premiumSupportText->Set(benefits.premiumSupport ? "Premium" : "Regular");
  ShowWeeklyPrizes(benefits);
}

// Scratch cards have a column of their own, and leave their place among the envelopes empty.
void VipPanel::ShowWeeklyPrizes(const Benefits& benefits) {
  const auto& prizes = benefits.weeklyAvailablePrizes;
  auto isScratchCard = [](const auto& prize) { return prize->giftType == AvailablePrizes::SCRATCHCARD; };
  // Every icon is hidden first, and the loop turns on just those that have a prize.
  for (const auto& icon : _envelopesIcon) icon->GetObject().SetActive(false);
  _noEnvelopesText->GetObject().SetActive(prizes.empty());
  for (size_t i = 0; i < prizes.size(); ++i) {
    // The index still moves on. For an envelope, a scratch card and an envelope, with three icons
    // at hand, icons 0 and 2 show and icon 1 stays hidden.
    if (isScratchCard(prizes[i])) continue;
    const auto& icon = EnvelopeIconAt(i);
    icon->SetSprite(AvailablePrizesUtils::ConvertAvailablePrizeData(prizes[i]).second);
    icon->GetObject().SetActive(true);
  }
  // Only the first scratch card prize gives the amount.
  auto cards = std::find_if(prizes.begin(), prizes.end(), isScratchCard);
  _scratchCardAmountText->Set(cards == prizes.end() ? Nothing
                                                    : AvailablePrizesUtils::ConvertAvailablePrizeData(*cards).first);
}

// Adds one copy of the first icon, under the same parent, when the position is past the end: with
// three icons and five envelopes, positions 3 and 4 each add one. The row needs at least one icon
// to copy, as at(0) throws on an empty list. The returned reference holds only until the list
// grows again, so the caller fetches a new one for each prize.
const Ref<Image>& VipPanel::EnvelopeIconAt(size_t position) {
  if (position < _envelopesIcon.size()) return _envelopesIcon[position];
  Ref<Image> first = _envelopesIcon.at(0);
  return _envelopesIcon.emplace_back(Object::Copy(first, first->GetObject().Parent()));
}

}  // namespace Features::VIP
