/*
 * Adds up the premium rewards that are still locked and offers them in a promo pop-up.
 * InternalExecute takes the sum and starts loading the template, ShowWhenAlone then waits for its
 * moment, and ResetCommand ends the run. The flag _isOpening is static and so shared by all
 * instances: once it is set, each way out has to pass through ResetCommand, or no later run could
 * start.
 */
#include "features/season/offers/OpenVoraPassPromoPopupCommand.h"

#include "core/log.h"
#include "features/season/MissionsRoyalePopup.h"
#include "kit/OpenPopupCommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/prizes/AvailablePrizes.h"
#include "ui/PopupManager.h"

namespace {

using Season = MissionsRoyaleListener;
using Summary = OpenVoraPassPromoPopupCommand::VoraPassPromoPopupData;

void CheckForRewardByType(Summary& summary, const objectLogic::AvailablePrizesData& prize) {
  using enum AvailablePrizes;
  // Coins and envelopes are read before the switch, since a prize may carry them beside another
  // gift: a LUCKY_CLAW prize with 500 coins adds both. That leaves nothing to do for the coin and
  // envelope types below.
  summary.coins += prize.voraCoins;
  if (prize.envelopeId > 0) ++summary.envelopesDictionary[prize.envelopeId];
  switch (prize.giftType) {
    case NONE:
    case COINS:
    case COINSMULTI:
    case ENVELOPE:
      return;
    case LUCKY_CLAW:
      if (prize.clawId) ++summary.luckyClawDictionary[*prize.clawId];
      return;
    case WHEEL:
      if (prize.clientWheelId <= 0 || prize.amountOfItems <= 0) return;
      // insert leaves an existing entry as it is, so a second prize for the same wheel only adds
      // its amount: 2 and then 3 give one entry with 5, its other values from the first.
      if (auto [entry, isNew] = summary.wheelPrizesDictionary.insert({prize.clientWheelId, prize}); !isNew)
        entry->second.amountOfItems += prize.amountOfItems;
      return;
    default:
      auto& others = summary.rewardsDictionary;
      auto entry = std::find_if(others.begin(), others.end(), [&](auto& each) { return each.first == prize.giftType; });
      // A new type enters with 0 and is raised by the same increment as a known one: the first
      // prize makes 1, the next 2.
      ++(entry == others.end() ? others.emplace_back(prize.giftType, 0) : *entry).second;
  }
}

}  // namespace

Summary OpenVoraPassPromoPopupCommand::CheckForPremiumRewards(const std::vector<TierReward>& rewards, int points) {
  Summary summary;
  for (auto& reward : rewards) {
    // The limit is inclusive: with 300 points a tier at 300 counts, one at 301 does not.
    if (!reward || reward->pointsReward > points || reward->isCollected || reward->isUnlocked) continue;
    // Sorts one reward's prizes by type, which settles the order in which new types enter
    // rewardsDictionary; between rewards, the order of the tiers decides.
    std::multimap<AvailablePrizes, Shared<objectLogic::AvailablePrizesData>> byType;
    for (auto& prize : reward->availablePrizesData)
      if (prize) byType.emplace(prize->giftType, prize);
    for (auto& [type, prize] : byType) CheckForRewardByType(summary, *prize);
  }
  return summary;
}

void OpenVoraPassPromoPopupCommand::InternalExecute() {
  // Leaves without ResetCommand, because the flag belongs to the run in progress and clearing it
  // would let a third one in.
  if (_isOpening) return log::Warning("Command OpenVoraPassPromoPopupCommand Is already being executed");
  auto rewards = Season::Instance->GetMissionsRoyalePremiumRewardsData();
  // Nothing was started yet; the reset is called for its callback, so the caller still learns that
  // the command is over.
  if (rewards.empty()) return ResetCommand();
  voraPassPromoPopupData = CheckForPremiumRewards(rewards, Season::Instance->GetRewardPoints());
  // Set before the load begins: if that fails at once, the reset clears the flag and nothing
  // raises it again.
  _isOpening = true;
  LoadTemplateFromPackage(
      AssetBundleControllerType::MISSIONS_ROYALE, "VoraPassPromoPopup",
      {this, &OpenVoraPassPromoPopupCommand::ShowWhenAlone}, {this, &OpenVoraPassPromoPopupCommand::ResetCommand},
      {"OpenVoraPassPromoPopupCommand: Couldn't load prefab named VoraPassPromoPopup from AssetBundle!"});
}

void OpenVoraPassPromoPopupCommand::ShowWhenAlone(Ref<Object> prefab) {
  bool isOnOffer = Season::IsSeasonActive() && !Season::Instance->HasVoraPass();  // it may be bought meanwhile
  if (!isOnOffer || !MissionsRoyalePopup::IsMissionsRoyalePopupOpen) return ResetCommand();
  // The season's own pop-up accounts for one. With two or more, the check runs again in 0.25
  // seconds, including the conditions above, which may have changed by then.
  if (PopupManager::CheckForExitingPopupsCount() > 1) {
    After(0.25, nullptr, {this, [this, prefab] { ShowWhenAlone(prefab); }});
    return;
  }
  PopupManager::ShowPopupByState(Popup::New()
                                     ->WithName(Season::SEASON_SCORE_POPUP_NAME)
                                     ->WithPrefab(prefab)
                                     ->WithData(voraPassPromoPopupData)
                                     ->WithNotification(PopupShowNotification::All)
                                     ->WithPopupDestroyed({this, &OpenVoraPassPromoPopupCommand::ResetCommand}),
                                 SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
}

void OpenVoraPassPromoPopupCommand::ResetCommand() {
  // Cleared before the callback, so that the callback itself may start the command again.
  _isOpening = false;
  _onCloseCallback();
}
