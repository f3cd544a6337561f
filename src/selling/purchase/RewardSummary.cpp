/*
 * Turns the server's answer to a purchase into an ordered list of rewards with their numbers, and
 * on the way gives the player what the answer carries beside the goods.
 * CreateAvailablePrizesRewardsDictionary runs the steps one after another on one summary: coins,
 * envelopes, scratch cards, prizes, boosters, points, punches. The order matters, since some steps
 * replace an entry and later ones add to it. Pop-ups that belong to a gift are handed to
 * PurchasePopup::WhenGone instead of being opened at once.
 */
#include "selling/purchase/RewardSummary.h"

#include <cmath>

#include "player/prizes/Neighbours.h"
#include "player/prizes/PrizeKinds.h"
#include "records/User.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/EnvelopeRecords.h"
#include "records/sales/DynamicPopup.h"
#include "selling/purchase/Neighbours.h"
#include "selling/purchase/PurchasePopup.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

using namespace objectLogic;

namespace {

using Answer = BuyIAPCompleteResponse;

// A voucher counts as the percentage above one: a rate of 1.15 gives 15, where plain truncation
// could give 14. Without its record it gives 0, while a prize counted by items gives at least 1.
std::int64_t AmountOf(const AvailablePrizesData& prize) {
  switch (prize.giftType) {
    case AvailablePrizes::VOUCHER:
      return prize.voucher ? std::lround((prize.voucher->multipleRate - 1) * 100) : 0;
    case AvailablePrizes::MULTIXP:
      return prize.multiXPHours;
    case AvailablePrizes::CANNON_BALLS:
    case AvailablePrizes::MINI_GAMES_KEY:
      return std::max({prize.amountOfGameKeys, prize.amountOfMapParts, 1});
    case AvailablePrizes::LUCKY_CLAW:
      return std::max<std::int64_t>(std::ssize(prize.randomPrizes), 1);
    default:
      return std::max(prize.amountOfItems, 1);
  }
}

// Prizes of one kind and wheel are added up; percents are not.
void AddPrize(RewardSummary& summary, const AvailablePrizesData& prize) {
  // Cannon balls have no wheel id and no sum: prizes of 5 and 3 leave {5, 3}.
  if (prize.giftType == AvailablePrizes::CANNON_BALLS) return summary[Rewards::CannonBalls].push_back(AmountOf(prize));
  if (prize.giftType == AvailablePrizes::NEW_SCRATCH_CARD) {
    auto& cards = summary[Rewards::ScratchCard];
    // The sum replaces the list, so there is one number: 2 cards from GiveScratchCards and a prize
    // of 3 make {5}.
    cards = {(cards.empty() ? 0 : cards[0]) + AmountOf(prize)};
    return;
  }
  auto kind = PrizeKind::Find(prize.giftType);
  if (!kind || kind->reward == Rewards::NONE) return;
  auto& pairs = summary[kind->reward];
  // Steps over pairs of wheel id and amount. Wheel 7 with 2 and then with 3 becomes {7, 5}. For
  // vouchers the loop doesn't run, so 50 and 20 stay {7, 50, 7, 20}.
  for (size_t i = 0; i < pairs.size() && kind->reward != Rewards::Voucher; i += 2) {
    if (pairs[i] != prize.clientWheelId) continue;
    pairs[i + 1] += AmountOf(prize);
    return;
  }
  pairs.insert(pairs.end(), {prize.clientWheelId, AmountOf(prize)});
}

void AddPrizes(RewardSummary& summary, const Answer& answer) {
  // The list is read twice, so that wheels enter the summary before the other prizes.
  for (bool wheels : {true, false})
    for (auto& prize : answer.availablePrizesData)
      if (prize && (prize->giftType == AvailablePrizes::WHEEL) == wheels) AddPrize(summary, *prize);
}

void AddEnvelopes(RewardSummary& summary, const Answer& answer) {
  // With all three numbers present the package is told by them alone, and no single envelopes are
  // listed.
  if (answer.bestStampType && answer.minimumStampsAmount && answer.minimumBestStampTypeAmount) {
    summary[Rewards::EnvelopePackage] = {answer.bestStampType, answer.minimumStampsAmount,
                                         answer.minimumBestStampTypeAmount};
    return;
  }
  auto& types = summary[Rewards::SingleEnvelope];
  // Adds one element for each envelope: a count of 3 of type 2 adds 2, 2, 2. The clamp keeps a
  // negative count from turning into a huge unsigned one. An unknown id adds nothing.
  auto addPackage = [&](int id) {
    for (auto& package : neighbours::envelopePackages())
      if (package && package->id == id)
        for (auto& some : package->envelopeList)
          types.insert(types.end(), std::clamp(some.count, 0, 1000), some.envelopeType);
  };
  if (answer.envelopePackageId > 0) addPackage(answer.envelopePackageId);
  if (answer.envelopeID > 0 && answer.envelopeType > 0) types.push_back(answer.envelopeType);
  for (auto& prize : answer.availablePrizesData)
    if (prize && prize->giftType == AvailablePrizes::ENVELOPE) types.push_back(prize->envelopeTypeId);
  for (auto& prize : answer.availablePrizesData)
    if (prize && prize->giftType == AvailablePrizes::ENVELOPE_PACKAGE) addPackage(prize->envelopePackage);
}

void GiveScratchCards(RewardSummary& summary, const Answer& answer) {
  auto& user = *GameState::user;
  if (answer.scratchCard <= std::max(user.scratchCard, 0)) return;
  // The answer holds the new total, so the gain must be taken before the player's count is
  // overwritten: 5 against 3 gives 2.
  summary[Rewards::ScratchCard] = {answer.scratchCard - user.scratchCard};
  user.SetScratchCard(answer.scratchCard);
  PurchasePopup::WhenGone([] { neighbours::showBoughtScratchCard(); });
}

void GiveBoosters(RewardSummary& summary, const Answer& answer) {
  if (answer.wheelOfPayment) {
    summary[Rewards::WheelOfPayment] = {1};
    GameState::user->UpdateWOP(answer.wheelOfPayment);
  }
  if (!answer.voraPower) return;
  GameState::user->voraPower = answer.voraPower;
  neighbours::checkForVoraPower();
  auto boosters = GameManager::DynamicPopup ? GameManager::DynamicPopup->managerBoosters : nullptr;
  // The duration comes from the login's booster record when there is one, else from the answer.
  summary[Rewards::VoraPower] = {(boosters && boosters->voraPower ? boosters->voraPower : answer.voraPower)->duration};
}

void Punch(const Answer& answer) {
  if (!answer.punches) return;
  // The count is updated first, because the card is given the player's punches as its data.
  GameState::user->UpdatePunchesCount(*answer.punches, answer.freeAmount);
  auto card = Popup::New()
                  ->WithName("PURCHASE_POPUP")
                  ->WithPrefabResourcePath("prefab/popups/PurchaseCardPopup")
                  ->WithData(GameState::user->punches)
                  ->WithNotification(PopupShowNotification::All)
                  ->WithBlackBackground(true);
  PurchasePopup::WhenGone([card] { PopupManager::AddAndShowNextPopup(card); });
}

}  // namespace

RewardSummary CreateAvailablePrizesRewardsDictionary(const Answer& answer) {
  RewardSummary summary;
  if (answer.buycoins >= 1) summary[Rewards::Coins] = {answer.buycoins};
  AddEnvelopes(summary, answer);
  // Must run before AddPrizes: this step sets the scratch card entry, while prizes add to it.
  GiveScratchCards(summary, answer);
  AddPrizes(summary, answer);
  GiveBoosters(summary, answer);
  if (auto points = VipPointsOf(answer)) {
    summary[Rewards::VipPoints] = {points};
    if (answer.totalVIPPoints > 0) summary[Rewards::VipPoints].push_back(answer.totalVIPPoints);
  }
  Punch(answer);
  return summary;
}

AvailablePrizes PrizeOf(Rewards reward) {
  auto kind = std::ranges::find(PrizeKind::All(), reward, &PrizeKind::reward);
  // NONE is ruled out by itself, since kinds in the table may carry it as their reward and the
  // search would find one of them.
  return reward == Rewards::NONE || kind == PrizeKind::All().end() ? AvailablePrizes::NONE : kind->type;
}

std::int64_t VipPointsOf(const Answer& answer) {
  // Without points from the server the price decides: 4.99 gives 499, and no price gives 0.
  return answer.deltaVIPPoints != 0 ? answer.deltaVIPPoints : CentsOf(answer.USDPrice.value_or(0));
}

int CentsOf(double dollars) {
  // Rounds, because 19.99 * 100 lies just below 1999 in floating point and a cast alone would give
  // 1998.
  return static_cast<int>(std::lround(dollars * 100));
}
