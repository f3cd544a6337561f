// Switches: "classic store" in place of the modular one, "punch card" and "store sale" at a quiet casino.
#include "desk/game/Store.h"

#include "desk/game/Openings.h"
#include "desk/game/Purchases.h"
#include "desk/game/Rewards.h"
#include "desk/game/Sales.h"
#include "desk/game/Vip.h"
#include "engine/basics/Format.h"

namespace desk {
namespace {

// ---- Coin packages

constexpr int Prices[] = {199, 499, 999, 1999, 4999, 9999};
// Splits the classic store in two: packages 0 to 3 go under COINS, 4 and 5 under HIGH ROLLERS. It
// is the end of the first range and the start of the second, so no package is lost or shown twice.
constexpr int FirstOfHighRollers = 4;
// Used both for the coupon that is shown and for what DeliverPackage adds for it, so promise and
// delivery change together.
constexpr int PercentOfWelcome = 50;

// The prizes pile up with the index. Package 0 brings none, package 3 brings EnvelopePrize(3) and
// MultiXPPrize(2, 1), and package 5 brings EnvelopePrize(4), MultiXPPrize(2, 3) and
// EnvelopePrize(14).
Json::List Extras(int index) {
  Json::List prizes;
  if (index >= 1) prizes.push_back(EnvelopePrize(std::min(index, 4)));
  if (index >= 3) prizes.push_back(MultiXPPrize(2, index - 2));
  if (index >= 4) prizes.push_back(EnvelopePrize(index + 9));
  return prizes;
}

// Serves the offer as well as the delivery, so both reckon alike. The index isn't checked and must
// lie within Prices.
Json CoinPackage(Casino& casino, Player& player, int index, int percentMore) {
  int cents = Prices[index];
  // Dividing first keeps the product small and drops what is below a hundred: 12,345 coins with 50
  // percent more become 123 * 150 = 18,450, and with 0 percent 12,300. The "was" text below shows
  // the usual amount unrounded.
  std::int64_t usual = CoinsFor(player, cents), coins = usual / 100 * (100 + percentMore);
  Json package = Json::Object{{"index", index},
                              {"cents", cents},
                              {"IAP", Product(cents)},
                              {"priceAtCurrency", cents / 100.0},
                              {"currencySymbol", "$"},
                              {"currency", "USD"},
                              {"voraCoins", coins},
                              {"voraCoinsTotalCalculated", coins},
                              {"voraCoinsStr", engine::ToText(coins, "N0")},
                              {"voraCoinsWasStr", engine::ToText(usual, "N0")},
                              {"availablePrizesData", Extras(index)}};
  // Has to come after the package is complete, since features add their prizes to this list.
  // DeliverPackage builds its package here too, so what they add is also delivered.
  casino.AddTo("coin package", package);
  return package;
}

// Until the first is bought.
int WelcomePercent(Player& player) {
  // Only DeliverPackage raises this count, and only for a price of the list; envelopes leave the
  // coupon in place.
  return player["packagesBought"].Int() == 0 ? PercentOfWelcome : 0;
}

// Writes the voucher and the coupon into each package, because DeliverPackage later looks for
// these members in the item that was bought. The percentages are added, not multiplied: a coupon
// of 50 and a voucher of 20 make 170 percent of the usual coins.
Json::List CoinPackages(Casino& casino, Player& player) {
  const Json voucher = BestVoucher(player, VoucherKind::Store);
  int coupon = WelcomePercent(player);
  return ListOf(0, std::ssize(Prices), [&](int index) {
    Json package = CoinPackage(casino, player, index, int(PercentMoreInStore(player)));
    At(package, "activeStoreVoucher") = voucher;
    // Without a coupon the member must stay away altogether: DeliverPackage takes its mere
    // presence for 50 percent. A coupon of 50 gives a multipleRate of 1.5.
    if (coupon)
      At(package, "activeStoreCoupon") = Json::Object{{"percentMoreUI", coupon}, {"multipleRate", 1 + coupon / 100.0}};
    return package;
  });
}

// What was paid decides, not what the game says.
void DeliverPackage(Casino& casino, Purchase& purchase, Player& player) {
  // The price is the package's only key here, so no two entries of Prices may be equal. An amount
  // that isn't listed pays its plain coins and ends there: no voucher is used, no prizes are given
  // and the coupon isn't spent.
  auto price = std::ranges::find(Prices, purchase.cents);
  if (price == std::end(Prices)) return DeliverCoins(purchase, player, CoinsFor(player, purchase.cents));
  // The coupon counts also when another purchase has overtaken this one.
  std::int64_t percentMore = UseVoucher(purchase, player, "activeStoreVoucher") +
                             (purchase.item["activeStoreCoupon"].IsNull() ? 0 : PercentOfWelcome);
  // Built anew rather than taken from the item, so coins follow the level and rank at delivery,
  // while the percentage follows what was offered.
  const Json package = CoinPackage(casino, player, int(price - Prices), int(percentMore));
  DeliverCoins(purchase, player, package["voraCoins"].Int());
  DeliverPrizes(casino, purchase, package["availablePrizesData"].Elements(), "storePurchase");
  // From here on WelcomePercent gives 0, so the next list of packages comes without the coupon.
  Add(player["packagesBought"], 1);
}

// ---- Envelopes

struct Envelopes {
  int cents, type, count;
};
// The order matters twice: it gives the ids and the places in player["envelopePackages"]. The
// prices must differ from each other, as DeliverEnvelopes delivers every offer whose price
// matches.
constexpr Envelopes EnvelopeOffers[] = {{299, 11, 3}, {799, 4, 3}, {1499, 19, 4}};
constexpr int FirstEnvelopePackage = 901;

Json::List EnvelopePackages(Player& player) {
  Json::List packages;
  for (auto [cents, type, count] : EnvelopeOffers) {
    // Counted before the package is added, so the ids are 901, 902 and 903.
    std::int64_t id = FirstEnvelopePackage + std::ssize(packages);
    Json::List contents{Json::Object{{"envelopeId", type}, {"envelopeType", type}, {"count", count}}};
    // The coins are half of what the same money buys as a coin package; the envelopes come on top.
    packages.push_back(Json::Object{{"envelopePackgeId", id},
                                    {"IAP", Product(cents)},
                                    {"voraCoins", CoinsFor(player, cents) / 2},
                                    {"envelopePackage", Json::Object{{"id", id}, {"envelopeList", contents}}}});
  }
  return packages;
}

// With the coins that were told at login: the game doesn't ask for them again.
void DeliverEnvelopes(Casino& casino, Purchase& purchase, Player& player) {
  // The index moves on before the price is compared, so it stays in step with the offers that are
  // skipped. A payment of 799 skips the first, reads the second stored package and brings three
  // envelopes of type 4.
  for (int index = 0; auto [cents, type, count] : EnvelopeOffers) {
    const Json package = player["envelopePackages"][index++];
    if (cents != purchase.cents) continue;
    DeliverCoins(purchase, player, package["voraCoins"].Int());
    DeliverPrizes(casino, purchase, Json::List(count, EnvelopePrize(type)), "storePurchase");
  }
}

// ---- Looks

Json Tab(const char* name, const char* offerType, int first, int end, bool hasStamps) {
  // Compared as std::string, since == on two char pointers would compare addresses and not the
  // text.
  bool hasEnvelopes = offerType == std::string("NoneCoinOffer");
  Json::List prices;
  // The end is not included. The index counts on from `first`, so the second classic tab still
  // names packages 4 and 5.
  for (int index = first; index < end; ++index) {
    Json offer = Json::Object{{"packageIndex", index}};
    At(offer, "packageDesign/packageIcon/imageIndex") = index;
    if (hasEnvelopes && index > 0) At(offer, "packageDesign/ribbon/imageIndex") = index - 1;
    // The stamps asked for rise with the package: index 1 needs 3, at least one of them of type
    // 10, and index 5 needs 7 with one of type 14. The first package asks for none.
    if (!hasEnvelopes && hasStamps && index > 0) {
      At(offer, "minimumStampsAmount") = 2 + index;
      At(offer, "bestStampType") = 9 + index;
      At(offer, "minimumBestStampTypeAmount") = 1;
    }
    prices.push_back(offer);
  }
  return Json::Object{{"name", name},
                      {"type", hasEnvelopes ? 1 : 0},
                      {"uiConfigs", Json::Object{{"offerType", offerType}}},
                      {"prices", prices}};
}

// The modular store shows the first tab alone.
Json::List Tabs(bool isClassic, bool hasStamps) {
  if (!isClassic) return {Tab("COINS", "CoinOffer", 0, std::size(Prices), hasStamps)};
  Json::List tabs{Tab("COINS", "CoinOffer", 0, FirstOfHighRollers, hasStamps),
                  Tab("HIGH ROLLERS", "HighRollers", FirstOfHighRollers, std::size(Prices), hasStamps)};
  // Goes between the other two tabs. It counts over EnvelopeOffers, so its packageIndex belongs to
  // the envelope list and not to Prices.
  if (hasStamps) tabs.insert(tabs.begin() + 1, Tab("STAMPS", "NoneCoinOffer", 0, std::size(EnvelopeOffers), true));
  return tabs;
}

void AnswerPackages(Casino& casino) {
  auto banner = ServePicture(casino, "Desk/store_announcement");
  // The handlers hold the casino by reference, so it must outlive them. The banner is a copy, and
  // is asked for its picture at each login.
  casino.OnLogin([&casino, banner](Json& answer, Player& player) {
    bool isClassic = casino.IsOn("classic store");
    At(answer, "user/enableBySwitch/modularCoinStore") = !isClassic;
    At(answer, "IAPManager/coinsPackage") = CoinPackages(casino, player);
    // Stored and told in one go. The store's later request and DeliverEnvelopes both read the
    // stored list, so these amounts hold until the next login even if the player rises a level.
    At(answer, "IAPManager/envelopePriceList") = player["envelopePackages"] = EnvelopePackages(player);
    At(answer, "IAPManager/tabs/android") = Tabs(isClassic, !casino.IsOn("no album"));
    At(answer, "IAPManager/storeDesignUnity") =
        Json::Object{{"MainHeadlineText", "Fill up your pockets!"},
                     {"SubHeadlineText", "Every purchase earns VIP points"},
                     {"storeOfferRibbonAnimationDelay", 0.3},
                     {"announcementSettings", Json::Object{{"enabled", LevelOf(player) >= OpensAt("piggy")},
                                                           {"announcementImageURL", banner()},
                                                           {"actionData", Json::Object{{"type", 9}}}}}};
  });
  // Coin packages are reckoned again here, so a coupon or voucher used since login is gone from
  // them; the envelopes come back as stored.
  casino.On("vorastore/request_for_iap_store", [&casino](Player& player) {
    return Json::Object{{"coinsPackage", CoinPackages(casino, player)},
                        {"envelopePriceList", player["envelopePackages"]}};
  });
  AddSale(casino, {.key = "store_special",
                   .lists = {"storeSales"},
                   .poster = {"STORE SPECIAL"},
                   .cents = {699},
                   .percentMore = 150,
                   .lasts = Day,
                   .isOffered = [&casino](Player&) {
                     return casino.IsOn("classic store") && casino.MayInterrupt("store sale");
                   }});
  OnPurchase(casino, "buyCoins", DeliverPackage);
  OnPurchase(casino, "buyEnvelopes", DeliverEnvelopes);
}

void AnswerVipPoints(Casino& casino) {
  // One point for each cent: a package of 499 brings 499. The total is read after AddVipPoints, so
  // that the answer gives the standing at that moment.
  OnPurchase(casino, "*", [&casino](Purchase& purchase, Player& player) {
    AddVipPoints(casino, purchase.cents);
    At(purchase.answer, "deltaVIPPoints") = purchase.cents;
    At(purchase.answer, "totalVIPPoints") = player["vipPoints"].Int();
  });
  TellAgain(casino, "totalVIPPoints", [](Player& player) { return player["vipPoints"]; });
}

// ---- The punch card: a full one pays as much as its purchases were worth on average

constexpr int PunchesNeeded = 5;

// Purchases that are still to come count as the smallest package, so that each lets the prize grow.
std::int64_t TellPunchPrize(Player& player) {
  // Punches worth 499 and 999 leave three missing: (1498 + 3 * 199) / 5 = 419 cents. The sum is
  // always divided by five, so a sixth purchase on a full card raises the prize further.
  std::int64_t missing = PunchesNeeded - player["punches"].Int();
  std::int64_t cents = (player["punchedCents"].Int() + missing * Prices[0]) / PunchesNeeded;
  // Telling the prize also stores it, and the stored amount is what collecting pays. It must
  // therefore be called after each change to the punches or their cents.
  return (player["punchPrize"] = CoinsFor(player, static_cast<int>(cents))).Int();
}

// Leaves punchesEnd alone. With no punches on the card, the next ReplaceEndedCard sets a new end
// anyway.
void BeginCard(Player& player) {
  for (auto* key : {"punches", "punchedCents"}) player[key] = 0;
  player.Forget("punchPrize");
}

// A card's week begins with its first punch, and a full one keeps its prize.
void ReplaceEndedCard(Player& player) {
  std::int64_t punches = player["punches"].Int();
  if (punches >= PunchesNeeded || (punches > 0 && player["punchesEnd"].Int() > Now())) return;
  // Must be put aside before the lines below overwrite the end and clear the counters. An empty
  // card isn't kept, as it has nothing to bring along.
  if (punches > 0)
    player["lastCard"] =
        Json::Object{{"ends", player["punchesEnd"]}, {"punches", punches}, {"punchedCents", player["punchedCents"]}};
  player["punchesEnd"] = Now() + 7 * Day;
  BeginCard(player);
}

// A purchase of the last card's week may be approved only after it. It brings that card's punches along.
void TakeUpLastCard(const Purchase& purchase, Player& player) {
  const Json last = player["lastCard"];
  if (purchase.begun >= last["ends"].Int()) return;
  // Added to what the new card has already. The sum may pass five, which the caller caps;
  // forgetting the last card then makes sure that it counts only once.
  for (auto* key : {"punches", "punchedCents"}) Add(player[key], last[key].Int());
  player.Forget("lastCard");
}

void AnswerPunchCard(Casino& casino) {
  casino.OnLogin([](Json& answer, Player& player) {
    // Comes first, so that counter, prize and dates all belong to the card that runs now.
    ReplaceEndedCard(player);
    At(answer, "user/punches") = Json::Object{{"version", 2},
                                              {"counter", player["punches"].Int()},
                                              {"resetCounter", PunchesNeeded},
                                              {"totalAmount", TellPunchPrize(player)},
                                              {"endDate", DateText(player["punchesEnd"].Int())},
                                              {"resetDate", DateText(player["punchesEnd"].Int())}};
  });
  OnPurchase(casino, "*", [&casino](Purchase& purchase, Player& player) {
    std::string kind = purchase.answer["type"].Text();
    if ((kind != "buyCoins" && kind != "buyEnvelopes") || !casino.MayInterrupt("punch card")) return;
    // This order is needed: only the first call moves a card that has just ended to "lastCard",
    // where the second finds it for a purchase begun in time.
    ReplaceEndedCard(player);
    TakeUpLastCard(purchase, player);
    player["punches"] = std::min<std::int64_t>(player["punches"].Int() + 1, PunchesNeeded);
    // A cheaper purchase counts as 199, the same as the missing punch it replaces, so no purchase
    // lowers the prize.
    Add(player["punchedCents"], std::max<std::int64_t>(purchase.cents, Prices[0]));  // also to a full one
    At(purchase.answer, "punches") = player["punches"].Int();
    At(purchase.answer, "freeAmount") = TellPunchPrize(player);
  });
  TellAgain(casino, "punches",  // the card may have been collected by then
            [](Player& player) { return player["punches"].Int() > 0 ? player["punches"] : Json(); });
  casino.On("vorastore/collect_loyalty_card_amount", [](Player& player) -> Json {
    if (player["punches"].Int() < PunchesNeeded) return Refusal("the card is not full");
    // Read before BeginCard forgets it. As the card is then empty, asking a second time is
    // refused.
    std::int64_t prize = player["punchPrize"].Int();
    BeginCard(player);
    return Collected(player, prize);
  });
}

// ---- The classic store's bonus: it grows with each of five collects

Json StoreBonus(Player& player) {
  // Runs from 1 to 5 and starts over: after four collects it is 5, after five it is 1 again. The
  // third bonus is worth 6 usual bets.
  std::int64_t count = player["storeBonuses"].Int() % 5 + 1, due = player["storeBonusDue"].Int();
  player["storeBonus"] = 2 * count * UsualBet(LevelOf(player));  // what it promises is paid
  return Json::Object{{"count", count},
                      {"totalWin", player["storeBonus"].Int()},
                      {"timeLeftInterval", TimeTo(due)},
                      {"totalVoraCoins", Coins(player)},
                      {"voraCoinsStr", CoinsText(player)}};
}

void AnswerStoreBonus(Casino& casino) {
  casino.OnLogin([](Json& answer, Player& player) { At(answer, "user/storeBonus") = StoreBonus(player); });
  casino.On("vorastore/collect_store_bonus", [](Player& player) -> Json {
    if (player["storeBonusDue"].Int() > Now()) return Refusal("the bonus is not due");
    // Pays the amount last told, and so must come before StoreBonus, which overwrites it with the
    // next one.
    Pay(player, player["storeBonus"].Int());
    Add(player["storeBonuses"], 1);
    // Counted from the collect and not from when the bonus was due, so bonuses don't pile up for
    // who stays away.
    player["storeBonusDue"] = Now() + 8 * Hour;
    return StoreBonus(player);
  });
}

}  // namespace

// Larger packages bring more for the dollar.
std::int64_t CoinsWithoutRank(int cents, std::int64_t bet) {
  // Adding 1 makes 199 a round 200. The share grows by one percent for each 50 cents, up to double
  // from 5000 cents on: 199 brings 200 * 103 / 200 = 103 bets, 9999 brings 10,000. The fraction is
  // dropped before the bet is multiplied, so the result is a whole number of bets.
  return (cents + 1) * (100 + std::min(cents / 50, 100)) / 200 * bet;
}

std::int64_t CoinsFor(Player& player, int cents, std::int64_t bet) {
  // The rank's bonus is a factor and not a percentage to add: with 1.2, 103,000 coins become
  // 123,600.
  engine::Decimal bonus(VipRank(player)["benefits"]["coinPackageBonus"].Number());
  return (bonus * CoinsWithoutRank(cents, bet)).ToInt64();
}

std::int64_t CoinsFor(Player& player, int cents) {
  return CoinsFor(player, cents, UsualBet(LevelOf(player)));
}

std::int64_t PremiumStake(Json& record, Player& player, bool isSold) {
  // One cent comes to (1 + 1) * 100 / 200 = 1 bet in CoinsWithoutRank, so the stake is the usual
  // bet times the rank's factor.
  constexpr int Cent = 1;
  // Reckoned afresh at each call until it is sold. A sold record without a stake gets one now and
  // keeps it.
  if (!isSold || record["premiumStake"].IsNull()) At(record, "premiumStake") = CoinsFor(player, Cent);
  return record["premiumStake"].Int();
}

// This is for offers only. DeliverPackage goes by the coupon and voucher in the item that was
// bought, which may differ from today's.
std::int64_t PercentMoreInStore(Player& player) {
  return WelcomePercent(player) + BestVoucher(player, VoucherKind::Store)["percentMoreUI"].Int();
}

void AnswerStore(Casino& casino) {
  AnswerPackages(casino);
  AnswerVipPoints(casino);
  AnswerPunchCard(casino);
  AnswerStoreBonus(casino);
}

}  // namespace desk
