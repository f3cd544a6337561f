/*
 * Holds the table of prize kinds and the functions that word a prize's text and amount. Each row
 * pairs a gift type with its name, two such functions and the reward it counts as in a purchase
 * summary. The rows are copied into a growing list at first use, and New appends to that list the
 * kinds that features bring. All and Find read the same list, so built-in and added kinds are
 * looked up alike.
 */
#include "player/prizes/PrizeKinds.h"

#include "core/NumberText.h"
#include "engine/records/NewValue.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "records/store/PurchaseRecords.h"

namespace {

using Prize = objectLogic::AvailablePrizesData;

std::string Times(int count) {
  return "x" + std::to_string(count);
}

std::string One(const Prize&) {
  return AvailablePrizesUtils::SINGLE_REWARD;
}

// From a million up the number goes to the formatter, and below that it is written out. With no
// coins given, the server's own wording stands in, clientInfo before the short string.
std::string Coins(const Prize& prize) {
  if (prize.voraCoins >= 1'000'000) return Utils::ToNumberFormatted(prize.voraCoins, 2);
  if (prize.voraCoins > 0) return ToText(prize.voraCoins, "N0");
  return prize.clientInfo.empty() ? prize.voraCoinsStrShort : prize.clientInfo;
}
// Here the server's string goes first and the number is only the fallback, the reverse of Coins.
std::string ShortCoins(const Prize& prize) {
  return prize.voraCoinsStr.empty() ? Utils::ToNumberFormatted(prize.voraCoins, 1) : prize.voraCoinsStr;
}

// The rate is a factor, so 1.5 gives 50. Rounding is needed because 1.15 - 1 comes out slightly
// below 0.15, and cutting off would show 14 instead of 15.
std::string Percents(const Prize& prize) {
  if (!prize.voucher) return {};
  return fmt::format("{}<size=70%><b>%", std::lrint((prize.voucher->multipleRate - 1) * 100));
}

std::string Hours(const Prize& prize) {
  return Times(prize.multiXPHours);
}

std::string Ticket(const Prize&) {
  return "Ticket";
}
// Map parts stand in when there are no keys. There is no lower limit here: with neither it gives
// "x0".
std::string Keys(const Prize& prize) {
  return Times(prize.amountOfGameKeys < 1 ? prize.amountOfMapParts : prize.amountOfGameKeys);
}

std::string Spins(const Prize& prize) {
  return prize.amountOfItems >= 1 ? Times(prize.amountOfItems) : prize.clientInfo;
}

using enum AvailablePrizes;
using objectLogic::Rewards;

// Short names for the two static functions, so that the rows below can use them unqualified.
constexpr auto Told = PrizeKind::Told;
constexpr auto Count = PrizeKind::Count;

// The columns are type, name, text, amount and reward. A nullptr for the text means that nothing
// may stand beside the picture, and a row that ends early has reward 0.
constexpr PrizeKind Kinds[] = {{COINS, "Coins", Coins, ShortCoins},
                               {COINSMULTI, "Coins", Coins, ShortCoins},
                               {VOUCHER, "Voucher", Percents, One, Rewards::Voucher},
                               {FREESPINS, "Free Spins", nullptr, Count, Rewards::FreeSpin},
                               {MULTIXP, "XP Boost", Told, Hours, Rewards::MultiXP},
                               {ENVELOPE, "Envelope", Told, Told},
                               {PIGGY, "Coin Saver", Told, Count, Rewards::Piggy},
                               {ENVELOPE_PACKAGE, "Envelopes", Told, Count},
                               {SCRATCHCARD, "Scratch Card", Told, Count},
                               {CLUBSUBSCRIBE, "Club Pass", nullptr, Count},
                               {COLLECTABLE, "Collectable", Told, Count, Rewards::Collectable},
                               {CANNON_BALLS, "Cannon Balls", Told, Count},
                               {MINI_GAMES_KEY, "Ticket", Ticket, Keys, Rewards::MiniGamesKey},
                               {NEW_SCRATCH_CARD, "Scratch Card", Told, Count},
                               {SWAP_TOKEN, "Swap Token", Told, Count, Rewards::SwapToken},
                               {GENIE_STAMP, "Wild Genie", Told, Told, Rewards::GenieStamp},
                               {SECONDARY_BAR, "Bonus Points", Told, Count, Rewards::SecondaryBar},
                               {MAIN_BAR, "Points", Told, Count, Rewards::MainBar},
                               {LUCKY_CLAW, "Lucky Claw", nullptr, Count, Rewards::LuckyClaw},
                               {JUICE, "Juice", Told, Told, Rewards::Juice},
                               {COOKIE, "Cookies", Told, Count, Rewards::Cookies},
                               {QUEST_POINTS, "Quest Points", Told, Count, Rewards::QuestPoints},
                               {WHEEL, "Wheel Spin", Spins, Count, Rewards::SpinOfFortuneWheel},
                               {TEAMS_TICKET_UPGRADE, "Team Ticket", nullptr, Count},
                               {TEAMS_PREMIUM_PASS, "Team Pass", nullptr, Count},
                               {STORE_VOUCHER, "Store Voucher", Told, One},
                               {POPUP_VOUCHER, "Sale Voucher", Told, One},
                               {MINI_GAME_BOOSTER, "Game Booster", Told, Count},
                               {ALBUM_BOOSTER, "Album Booster", Told, Count},
                               {WANTED_STAMPS, "Wanted Stamps", nullptr, Count}};

// Built on the first call, so that a global in another file can register a kind before this file's
// own globals are set up. It is never freed, so it also outlasts the destructors at exit.
std::vector<PrizeKind>& KnownKinds() {
  static auto& kinds = *new std::vector(std::begin(Kinds), std::end(Kinds));
  return kinds;
}

}  // namespace

std::string PrizeKind::Told(const Prize& prize) {
  return prize.clientInfo;
}
std::string PrizeKind::Count(const Prize& prize) {
  return std::to_string(prize.amountOfItems);
}

// Appending may move the list in memory, which leaves earlier spans from All and pointers from
// Find dangling. Register kinds before such results are kept.
AvailablePrizes PrizeKind::New(const char* name, const PrizeKind& kind) {
  KnownKinds().push_back(kind);
  return NewValue<AvailablePrizes>(name, int(kind.type));
}

std::span<const PrizeKind> PrizeKind::All() {
  return KnownKinds();
}

// The first row with the type wins, so adding a kind whose number is already listed does not
// replace the older row. An unknown type gives null.
const PrizeKind* PrizeKind::Find(AvailablePrizes type) {
  auto found = std::ranges::find(All(), type, &PrizeKind::type);
  return found == All().end() ? nullptr : &*found;
}
