// It begins with what its price buys in the store, and each spin adds as much as it has bet. A full bank keeps its
// savings for three days. Switches: "piggy coupon", and "piggy" at a quiet casino, where a full one would not say so.
#include "desk/game/Lobby.h"
#include "desk/game/Purchases.h"
#include "desk/game/Store.h"

namespace desk {
namespace {

constexpr int Price = 499;
constexpr double CouponRate = 1.5;

// Of the savings, which come on top of what the price buys.
std::int64_t Capacity(Player& player) {
  return 2 * CoinsFor(player, Price);
}

// What its price buys in the store. What a coupon or a voucher adds there, once told, stays in the bank to its end.
std::int64_t Start(Player& player) {
  return CoinsFor(player, Price) / 100 * (100 + player["piggyPercentMore"].Int());
}

void Empty(Player& player) {
  player["piggy"] = 0;
  player.Forget("piggyEnds");
}

Json Describe(Player& player) {
  if (player.Has("piggyEnds") && player["piggyEnds"].Int() <= Now()) {
    player["savingsThatEnded"] = player["piggy"];
    Empty(player);
  }
  player["piggyPercentMore"] = std::max(player["piggyPercentMore"].Int(), PercentMoreInStore(player));
  bool isFull = player.Has("piggyEnds");
  std::int64_t start = Start(player), amount = start + player["piggy"].Int();
  Json bank = Json::Object{{"amount", amount},
                           {"maxOut", isFull ? amount : start + Capacity(player)},
                           {"isMaxOut", isFull},
                           {"price", Price / 100.0},
                           {"IAP", Product(Price)}};
  if (isFull) At(bank, "endDate") = DateText(player["piggyEnds"].Int());
  return bank;
}

void Save(Casino& casino, Spin& spin, Player& player) {
  if (spin.isFree || Describe(player)["isMaxOut"].Bool()) return;
  std::int64_t amount = std::min(player["piggy"].Int() + spin.totalBet, Capacity(player));
  player["piggy"] = amount;
  if (amount < Capacity(player)) return;
  player["piggyEnds"] = Now() + 3 * Day;
  if (casino.MayInterrupt("piggy")) casino.Push("update_piggy_data", Describe(player));
}

}  // namespace

void AnswerPiggyBank(Casino& casino) {
  casino.OnNewPlayer(
      [](Player& player) { player["piggy"] = player["isVeteran"].Bool() ? Capacity(player) * 3 / 5 : 0; });
  // The store's banner leads there, and a first tap should not be spent on a download.
  SendUnasked(casino, "PIGGYBANK");
  casino.OnLogin([&casino](Json& answer, Player& player) {
    At(answer, "user/piggyBank") = Describe(player);
    At(answer, "user/piggyCoupon") = Json::Object{{"enable", casino.IsOn("piggy coupon")},
                                                  {"multipleRate", CouponRate},
                                                  {"startDate", DateText(Now() - Day)},
                                                  {"endDate", DateText(Now() + 2 * Day)}};
  });
  casino.OnSpin(Save);
  casino.On("piggy/get_piggy_data", Describe);
  OnPurchase(casino, "buyPiggy", [&casino](Purchase& purchase, Player& player) {
    engine::Decimal rate(casino.IsOn("piggy coupon") ? CouponRate : 1.0);
    auto paying = [&](const char* savings) { return (rate * (Start(player) + player[savings].Int())).ToInt64(); };
    const Json told = purchase.item["store_object"];
    // The savings may have ended while they were paid for.
    DeliverCoins(purchase, player,
                 std::max(paying("piggy"), std::min(told["amount"].Int(), paying("savingsThatEnded"))));
    bool wasFull = told["isMaxOut"].Bool();
    if (wasFull) DeliverPrizes(casino, purchase, {EnvelopePrize(4)}, "piggy");
    player.Forget("savingsThatEnded");
    player.Forget("piggyPercentMore");
    Empty(player);
  });
}

}  // namespace desk
