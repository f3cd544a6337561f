#include "player/prizes/AvailablePrizesUtils.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "player/prizes/IconsManager.h"
#include "records/inbox/Message.h"
#include "records/prizes/PrizeRecords.h"

using objectLogic::AvailablePrizesData;
using enum AvailablePrizes;

REGISTER_COMPONENT(AvailablePrizesConverter);

namespace {

std::string Times(int count) {
  return "x" + std::to_string(count);
}

std::string CoinsText(const AvailablePrizesData& prize) {
  if (prize.voraCoins >= 1'000'000) return Utils::ToNumberFormatted(prize.voraCoins, 2);
  if (prize.voraCoins > 0) return ToText(prize.voraCoins, "N0");
  return prize.clientInfo.empty() ? prize.voraCoinsStrShort : prize.clientInfo;
}

std::string VoucherText(const AvailablePrizesData& prize) {
  if (!prize.voucher) return {};
  return fmt::format("{}<size=70%><b>%", std::lrint((prize.voucher->multipleRate - 1) * 100));
}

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
  if (prize.giftType == WHEEL) kind->clientWheelId = prize.clientWheelId;
  if (prize.giftType == LUCKY_CLAW) kind->clawId = prize.clawId.value();
  if (prize.giftType == ENVELOPE) kind->envelopeId = prize.envelopeId;
  kind->envelopePackage = prize.envelopePackage;  // these only choose its picture
  kind->scratchCardId = prize.scratchCardId;
  kind->genieType = prize.genieType;
  return kind;
}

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
  if (prize->giftTypeUi >= 1)
    if (auto chosen = icons.GetDynamicPrizeSprite(prize->giftTypeUi)) return chosen;

  switch (prize->giftType) {
    case ENVELOPE:
      return icons.GetEnvelopeSprite(prize->envelopeId, prize->envelopeTypeId, prize->isWanted);
    case ENVELOPE_PACKAGE: {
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
  auto variation = GetVisualVariationForAvailablePrize(prize);
  return variation ? variation : GetAvailablePrizeSprite(prize->giftType);
}

SpritePtr AvailablePrizesUtils::GetAvailablePrizeSprite(const Message& message) {
  return GetAvailablePrizeSprite(ConvertMessageToAvailablePrizesData(message));
}

SpritePtr AvailablePrizesUtils::GetAvailablePrizeSprite(AvailablePrizes type) {
  if (type == JUICE) return iconsManager().GetJuiceSprite();
  if (type == COOKIE) return iconsManager().GetCookieSprite();
  if (type != LUCKY_CLAW) return iconsManager().GetAvailablePrizeSprite(type, 1);
  log::Error("Can't resolve lucky claw sprite without the claw data");
  return nullptr;
}

SpritePtr AvailablePrizesUtils::GetVisualVariationForAvailablePrize(const Prize& prize) {
  if (prize->giftType != COINSMULTI || prize->visualVariation.value_or(0) < 1) return nullptr;
  return iconsManager().GetAvailablePrizeSprite(COINS, *prize->visualVariation);
}

// ---- Texts

bool AvailablePrizesUtils::HasPrizeText(AvailablePrizes type) {
  constexpr std::array Without{MESSAGE_HAS_BEEN_READ_ON_SERVER,
                               NONE,
                               FREESPINS,
                               CLUBSUBSCRIBE,
                               LUCKY_CLAW,
                               TEAMS_TICKET_UPGRADE,
                               TEAMS_PREMIUM_PASS,
                               WANTED_STAMPS};
  return boost::describe::enum_to_string(type, nullptr) &&
         std::find(Without.begin(), Without.end(), type) == Without.end();
}

std::string AvailablePrizesUtils::GetAvailablePrizeText(const Prize& prize) {
  if (!HasPrizeText(prize->giftType)) {
    log::Error("{0}: Can't find prize text for AvailablePrize Type of {1}!", "AvailablePrizesUtils",
               NameOf(prize->giftType));
    return {};
  }
  switch (prize->giftType) {
    case COINS:
    case COINSMULTI:
      return CoinsText(*prize);
    case VOUCHER:
      return VoucherText(*prize);
    case MINI_GAMES_KEY:
      return "Ticket";
    case WHEEL:
      return prize->amountOfItems >= 1 ? Times(prize->amountOfItems) : prize->clientInfo;
    default:
      return prize->clientInfo;
  }
}

std::string AvailablePrizesUtils::GetAvailablePrizeText(const Message& message) {
  return GetAvailablePrizeText(ConvertMessageToAvailablePrizesData(message));
}

std::string AvailablePrizesUtils::GetPrizeAmount(const Prize& prize) {
  switch (prize->giftType) {
    case COINS:
    case COINSMULTI:
      return prize->voraCoinsStr.empty() ? Utils::ToNumberFormatted(prize->voraCoins, 1) : prize->voraCoinsStr;
    case VOUCHER:
    case STORE_VOUCHER:
    case POPUP_VOUCHER:
      return SINGLE_REWARD;
    case MULTIXP:
      return Times(prize->multiXPHours);
    case MINI_GAMES_KEY:
      return Times(prize->amountOfGameKeys < 1 ? prize->amountOfMapParts : prize->amountOfGameKeys);
    case ENVELOPE:
    case GENIE_STAMP:
    case JUICE:
      return prize->clientInfo;
    default:
      return std::to_string(prize->amountOfItems);
  }
}

std::string AvailablePrizesUtils::GetPrizeName(AvailablePrizes type) {
  static const std::map<AvailablePrizes, const char*> names{{COINS, "Coins"},
                                                            {COINSMULTI, "Coins"},
                                                            {VOUCHER, "Voucher"},
                                                            {FREESPINS, "Free Spins"},
                                                            {MULTIXP, "XP Boost"},
                                                            {ENVELOPE, "Envelope"},
                                                            {PIGGY, "Coin Saver"},
                                                            {ENVELOPE_PACKAGE, "Envelopes"},
                                                            {SCRATCHCARD, "Scratch Card"},
                                                            {CLUBSUBSCRIBE, "Club Pass"},
                                                            {COLLECTABLE, "Collectable"},
                                                            {CANNON_BALLS, "Cannon Balls"},
                                                            {MINI_GAMES_KEY, "Ticket"},
                                                            {NEW_SCRATCH_CARD, "Scratch Card"},
                                                            {SWAP_TOKEN, "Swap Token"},
                                                            {GENIE_STAMP, "Wild Genie"},
                                                            {SECONDARY_BAR, "Bonus Points"},
                                                            {MAIN_BAR, "Points"},
                                                            {LUCKY_CLAW, "Lucky Claw"},
                                                            {JUICE, "Juice"},
                                                            {COOKIE, "Cookies"},
                                                            {QUEST_POINTS, "Quest Points"},
                                                            {WHEEL, "Wheel Spin"},
                                                            {TEAMS_TICKET_UPGRADE, "Team Ticket"},
                                                            {TEAMS_PREMIUM_PASS, "Team Pass"},
                                                            {STORE_VOUCHER, "Store Voucher"},
                                                            {POPUP_VOUCHER, "Sale Voucher"},
                                                            {MINI_GAME_BOOSTER, "Game Booster"},
                                                            {ALBUM_BOOSTER, "Album Booster"},
                                                            {WANTED_STAMPS, "Wanted Stamps"}};
  auto found = names.find(type);
  return found == names.end() ? "Gift" : found->second;
}

// ---- Both

AvailablePrizesUtils::TextAndSprite AvailablePrizesUtils::ConvertAvailablePrizeData(const Prize& prize) {
  return {prize ? GetAvailablePrizeText(prize) : "", GetAvailablePrizeSprite(prize)};
}

std::vector<AvailablePrizesUtils::TextAndSprite> AvailablePrizesUtils::ConvertEnvelopePackageToTuple(
    int envelopePackage) {
  auto [sprites, counts] = iconsManager().GetEnvelopePackageData(envelopePackage);
  std::vector<TextAndSprite> pairs;
  for (size_t i = 0; i < sprites.size(); ++i) pairs.emplace_back(Times(counts[i]), sprites[i]);
  return pairs;
}

AvailablePrizesUtils::TextAndSprite AvailablePrizesConverter::ConvertAvailablePrizeData(
    const AvailablePrizesUtils::Prize& prize) const {
  if (!prize) return {};
  if (auto special = FindSpecialSprite(prize->giftType))
    return {AvailablePrizesUtils::GetAvailablePrizeText(prize), special};
  return AvailablePrizesUtils::ConvertAvailablePrizeData(prize);
}

SpritePtr AvailablePrizesConverter::FindSpecialSprite(AvailablePrizes type) const {
  for (auto& special : specialPrizesSpritesArray)
    if (special.prizeType == type) return special.sprite;
  return nullptr;
}

// ---- Messages

AvailablePrizesUtils::Prize AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(const Message& message) {
  auto prize = Prize::New();
  CopyPrize(*message, *prize);
  prize->iconUrlMobile = message->iconUrlMobile;
  prize->amountOfItems = message->freeSpins ? message->freeSpins->num : message->amount;
  // The first three may also be what the player has in all.
  for (auto& amount : {message->cookies, message->juice, message->pointsReward, message->amountOfItems})
    if (amount) prize->amountOfItems = *amount;
  prize->amountOfGameKeys = message->amountOfGameKeys;
  prize->multiXPHours = message->hours;
  if (message->clawId > 0) prize->clawId = message->clawId;
  return prize;
}

AvailablePrizesUtils::Message AvailablePrizesUtils::ConvertAvailablePrizesDataToMessage(const Prize& prize,
                                                                                        Message toFill) {
  if (!toFill) toFill = Message::New();
  CopyPrize(*prize, *toFill);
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
  for (auto& prize : prizes)
    if (prize && __builtin_add_overflow(total, prize->voraCoins, &total))
      return std::numeric_limits<std::int64_t>::max();
  return total;
}
