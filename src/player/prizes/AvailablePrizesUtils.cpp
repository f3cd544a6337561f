/*
 * Finds the picture and the text of a prize, turns inbox messages into prizes and back, and
 * condenses lists of prizes. A message has no path of its own: it is converted to a prize first
 * and then goes through the overload for prizes. Pictures come from the one IconsManager, texts,
 * amounts and names from the PrizeKind found for the gift type. The static functions keep no state
 * between calls. The converter component puts a screen's own pictures first and leaves the rest to
 * the static functions.
 */
#include "player/prizes/AvailablePrizesUtils.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "player/prizes/IconsManager.h"
#include "player/prizes/PrizeKinds.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"

using objectLogic::AvailablePrizesData;
using enum AvailablePrizes;

REGISTER_COMPONENT(AvailablePrizesConverter);

namespace {

// What a message and a prize have in common, whichever becomes the other.
template <class From, class To>
void CopyPrize(const From& from, To& to) {
  to.giftType = from.giftType;
  to.genieType = from.genieType;
  to.title = from.title;
  to.description = from.description;
  to.clientInfo = from.clientInfo;
  to.iconUrl = from.iconUrl;
  to.voraCoins = from.voraCoins;
  to.totalVoraCoins = from.totalVoraCoins;
  to.voucher = from.voucher;
  to.envelopeId = from.envelopeId;
  to.envelopeTypeId = from.envelopeTypeId;
  to.envelopePackage = from.envelopePackage;
  to.isWanted = from.isWanted;
  to.clientWheelId = from.clientWheelId;
  to.wheelData = from.wheelData;
  to.scratchCardId = from.scratchCardId;
  to.boosterDuration = from.boosterDuration;
  to.miniGameBoosterData = from.miniGameBoosterData;
  to.albumBoosterData = from.albumBoosterData;
}

// A prize with nothing but what tells it apart in a summary.
AvailablePrizesUtils::Prize KindOf(const AvailablePrizesData& prize) {
  auto kind = AvailablePrizesUtils::Prize::New();
  kind->giftType = prize.giftType;
  // Each id is copied only for the type it belongs to, because IsSameKind compares all of them.
  // Two coin prizes that happen to carry envelope ids 5 and 0 thus still fall into one entry.
  if (prize.giftType == WHEEL) kind->clientWheelId = prize.clientWheelId;
  if (prize.giftType == LUCKY_CLAW) kind->clawId = prize.clawId.value();
  if (prize.giftType == ENVELOPE) kind->envelopeId = prize.envelopeId;
  kind->envelopePackage = prize.envelopePackage;  // these only choose its picture
  kind->scratchCardId = prize.scratchCardId;
  kind->genieType = prize.genieType;
  return kind;
}

// Packages, scratch cards and genies do not count here: envelope packages 3 and 4 share one entry,
// which keeps the picture ids of whichever came first.
bool IsSameKind(const AvailablePrizesData& a, const AvailablePrizesData& b) {
  return a.giftType == b.giftType && a.clientWheelId == b.clientWheelId && a.clawId == b.clawId &&
         a.envelopeId == b.envelopeId;
}

}  // namespace

IconsManager& AvailablePrizesUtils::iconsManager() {
  return *IconsManager::Instance;
}

// ---- Pictures

SpritePtr AvailablePrizesUtils::GetAvailablePrizeSprite(const Prize& prize) {
  if (!prize) {
    log::Error("AvailablePrizesUtils: AvailablePrize is NULL !!!");
    return nullptr;
  }
  auto& icons = iconsManager();
  // A number in giftTypeUi outranks the gift type, but when the dynamic table has no picture for
  // it the choice goes on below as if it were not set.
  if (prize->giftTypeUi >= 1)
    if (auto chosen = icons.GetDynamicPrizeSprite(prize->giftTypeUi)) return chosen;

  switch (prize->giftType) {
    case ENVELOPE:
      return icons.GetEnvelopeSprite(prize->envelopeId, prize->envelopeTypeId, prize->isWanted);
    case ENVELOPE_PACKAGE: {
      // The first envelope stands for the whole package. An unknown package gives an empty list
      // and so no picture.
      auto envelopes = icons.GetEnvelopePackageData(prize->envelopePackage).first;
      return envelopes.empty() ? nullptr : envelopes.front();
    }
    case NEW_SCRATCH_CARD:
      return icons.GetScratchCardSprite(NEW_SCRATCH_CARD, prize->scratchCardId);
    case GENIE_STAMP:
      return icons.GetWildGenieSprite(prize->genieType);
    case LUCKY_CLAW:
      return icons.GetLuckyClawSprite(*prize);
    case WHEEL:
      return icons.GetAvailablePrizeSprite(WHEEL, prize->clientWheelId);
    default:
      break;
  }
  // Null from here is the normal case, not a failure: the gift type alone then decides.
  auto variation = GetVisualVariationForAvailablePrize(prize);
  return variation ? variation : GetAvailablePrizeSprite(prize->giftType);
}

SpritePtr AvailablePrizesUtils::GetAvailablePrizeSprite(const Message& message) {
  return GetAvailablePrizeSprite(ConvertMessageToAvailablePrizesData(message));
}

// With only the type to go by, picture 1 of its list is taken. A lucky claw is refused because its
// picture depends on the claw's id.
SpritePtr AvailablePrizesUtils::GetAvailablePrizeSprite(AvailablePrizes type) {
  if (type == JUICE) return iconsManager().GetJuiceSprite();
  if (type == COOKIE) return iconsManager().GetCookieSprite();
  if (type != LUCKY_CLAW) return iconsManager().GetAvailablePrizeSprite(type, 1);
  log::Error("Can't resolve lucky claw sprite without the claw data");
  return nullptr;
}

SpritePtr AvailablePrizesUtils::GetVisualVariationForAvailablePrize(const Prize& prize) {
  // An absent variation counts as 0. From 1 up the picture is taken from the list of COINS, not of
  // COINSMULTI: variation 3 gives the third coins picture.
  if (prize->giftType != COINSMULTI || prize->visualVariation.value_or(0) < 1) return nullptr;
  return iconsManager().GetAvailablePrizeSprite(COINS, *prize->visualVariation);
}

// ---- Texts

bool AvailablePrizesUtils::HasPrizeText(AvailablePrizes type) {
  // A kind may exist and still have no text, so both are tested. Asking here first avoids the
  // error that GetAvailablePrizeText logs.
  auto kind = PrizeKind::Find(type);
  return kind && kind->text;
}

std::string AvailablePrizesUtils::GetAvailablePrizeText(const Prize& prize) {
  if (auto kind = PrizeKind::Find(prize->giftType); kind && kind->text) return kind->text(*prize);
  log::Error("{0}: Can't find prize text for AvailablePrize Type of {1}!", "AvailablePrizesUtils",
             NameOf(prize->giftType));
  return {};
}

std::string AvailablePrizesUtils::GetAvailablePrizeText(const Message& message) {
  return GetAvailablePrizeText(ConvertMessageToAvailablePrizesData(message));
}

std::string AvailablePrizesUtils::GetPrizeAmount(const Prize& prize) {
  auto kind = PrizeKind::Find(prize->giftType);
  // Unlike the text, the amount is called untested, so a PrizeKind has to supply one. A type
  // without a kind shows the bare number of items.
  return kind ? kind->amount(*prize) : std::to_string(prize->amountOfItems);
}

std::string AvailablePrizesUtils::GetPrizeName(AvailablePrizes type) {
  auto kind = PrizeKind::Find(type);
  return kind ? kind->name : "Gift";
}

// ---- Both

AvailablePrizesUtils::TextAndSprite AvailablePrizesUtils::ConvertAvailablePrizeData(const Prize& prize) {
  // The text needs a prize to read from, so null is caught here, while the picture's function
  // takes null itself and logs it.
  return {prize ? GetAvailablePrizeText(prize) : "", GetAvailablePrizeSprite(prize)};
}

std::vector<AvailablePrizesUtils::TextAndSprite> AvailablePrizesUtils::ConvertEnvelopePackageToTuple(
    int envelopePackage) {
  auto [sprites, counts] = iconsManager().GetEnvelopePackageData(envelopePackage);
  std::vector<TextAndSprite> pairs;
  // Both lists run in step: counts 2 and 5 become "x2" with the first sprite and "x5" with the
  // second.
  for (size_t i = 0; i < sprites.size(); ++i) pairs.emplace_back("x" + std::to_string(counts[i]), sprites[i]);
  return pairs;
}

AvailablePrizesUtils::TextAndSprite AvailablePrizesConverter::ConvertAvailablePrizeData(
    const AvailablePrizesUtils::Prize& prize) const {
  // Null gives an empty pair without a log, and must be caught before the gift type is read.
  if (!prize) return {};
  if (auto special = FindSpecialSprite(prize->giftType))
    return {AvailablePrizesUtils::GetAvailablePrizeText(prize), special};
  return AvailablePrizesUtils::ConvertAvailablePrizeData(prize);
}

SpritePtr AvailablePrizesConverter::FindSpecialSprite(AvailablePrizes type) const {
  // The first entry of a type decides. If its sprite is null, the caller falls back to the common
  // picture.
  for (auto& special : specialPrizesSpritesArray)
    if (special.prizeType == type) return special.sprite;
  return nullptr;
}

// ---- Messages

AvailablePrizesUtils::Prize AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(const Message& message) {
  auto prize = Prize::New();
  CopyPrize(*message, *prize);
  // This address is carried only from message to prize; the way back does not set it.
  prize->iconUrlMobile = message->iconUrlMobile;
  // The later source wins: with amount 1, juice 20 and amountOfItems 5 the prize gets 5.
  prize->amountOfItems = message->freeSpins ? message->freeSpins->num : message->amount;
  // The first three may also be what the player has in all.
  for (auto& amount : {message->cookies, message->juice, message->pointsReward, message->amountOfItems})
    if (amount) prize->amountOfItems = *amount;
  prize->amountOfGameKeys = message->amountOfGameKeys;
  prize->multiXPHours = message->hours;
  // A message writes "no claw" as 0, a prize as an absent value; the way back turns absence into 0
  // again.
  if (message->clawId > 0) prize->clawId = message->clawId;
  return prize;
}

AvailablePrizesUtils::Message AvailablePrizesUtils::ConvertAvailablePrizesDataToMessage(const Prize& prize,
                                                                                        Message toFill) {
  // A message handed in keeps what is not written below, such as its packageId.
  if (!toFill) toFill = Message::New();
  CopyPrize(*prize, *toFill);
  // The amount goes into the member that is read last on the way back, so it survives a round trip
  // whatever the gift type.
  toFill->amountOfItems = prize->amountOfItems;
  toFill->amountOfGameKeys = prize->amountOfGameKeys;
  toFill->hours = prize->multiXPHours;
  toFill->clawId = prize->clawId.value_or(0);
  return toFill;
}

bool AvailablePrizesUtils::IsValidLuckyClaw(const Message& message) {
  return message->clawId >= 1 && message->clawId <= 3 && message->packageId >= 1 && message->packageId <= 7;
}

// ---- Lists

AvailablePrizesUtils::Prizes AvailablePrizesUtils::CreatePrizeSummarySortedListFromNormalList(const Prizes& prizes) {
  Prizes summary;
  for (auto& prize : prizes) {
    if (!prize) continue;
    auto kind = KindOf(*prize);
    auto entry = std::find_if(summary.begin(), summary.end(), [&](auto& each) { return IsSameKind(*each, *kind); });
    if (entry == summary.end()) {
      // A new kind goes right behind the last entry of its gift type, or to the end if the type is
      // new. Envelope 5, coins, envelope 7 become envelope 5, envelope 7, coins. The base of a
      // reverse iterator points one past the element found, which is where insert needs it.
      auto lastOfType =
          std::find_if(summary.rbegin(), summary.rend(), [&](auto& each) { return each->giftType == kind->giftType; });
      entry = summary.insert(lastOfType == summary.rend() ? summary.end() : lastOfType.base(), kind);
    }
    (*entry)->amountOfItems += std::max(prize->amountOfItems, 1);
  }
  return summary;
}

std::int64_t AvailablePrizesUtils::GetTotalCoinsAmountInPrizes(const Prizes& prizes) {
  std::int64_t total = 0;
  // On overflow the sum stays at the largest 64-bit number instead of wrapping round to a negative
  // one.
  for (auto& prize : prizes)
    if (prize && __builtin_add_overflow(total, prize->voraCoins, &total))
      return std::numeric_limits<std::int64_t>::max();
  return total;
}
