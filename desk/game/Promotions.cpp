/*
 * Rewards purchases with promotion results that are owed at once and shown later. A purchase hook
 * either counts towards a gift or enters a raffle; both go through OweAndTell, which fixes the
 * result, records the debt and sends the pop-up after a delay. The login handler and the promo
 * data request work from the same player fields, towardsGift and the list of debts.
 */
#include "desk/game/Promotions.h"

#include "desk/game/Promises.h"
#include "desk/game/Store.h"
#include "engine/basics/Random.h"

namespace desk {
namespace {

enum Kind { BuySomeGetMore = 1, MultipliedWin = 2 };
constexpr int PurchasesForGift = 3, GiftCents = 499, RaffleCents = 99, PromoScore = 8;
constexpr double UntilGift = 12, UntilDraw = 40;  // seconds
constexpr const char* Promotion = "promotion";
constexpr std::array Multipliers{2, 2, 2, 3, 3, 5, 10};

Json ResultOf(Kind kind, Player& player) {
  if (kind == BuySomeGetMore)
    return Json::Object{{"promoName", "Three of a Kind"}, {"totalWin", CoinsFor(player, GiftCents)}};
  std::int64_t prize = CoinsFor(player, RaffleCents);
  int multiple = engine::Random::Pick(Multipliers);
  return Json::Object{
      {"promoName", "Daily Raffle"}, {"orginalWin", prize}, {"multiple", multiple}, {"totalWin", prize * multiple}};
}

// The prize owed is read back from totalWin, so the sum shown and the sum owed can't differ. The
// kind is kept in promoyType, by which get_promo_data later tells a gift from a raffle.
Json Owe(Player& player, Kind kind) {
  const Json result = With(ResultOf(kind, player), {{"promoyType", int(kind)}});
  return Owe(player, Promotion, result, {CoinsPrize(result["totalWin"].Int())});
}

// The player hears of it a little later, or with the next login.
void OweAndTell(Casino& casino, Kind kind, double seconds) {
  Player& player = casino.GetPlayer();
  // Owe runs while the lambda is being built, not when the delay ends, so the debt exists during
  // the wait. A changed login count means that the player has come in again meanwhile, and the
  // push is dropped.
  casino.server.Later(seconds, [&casino, result = Owe(player, kind), login = player["logins"]] {
    if (casino.GetPlayer()["logins"] == login) casino.Push("send_sales_promo_collect_to_client", result);
  });
}

}  // namespace

ExtraDelivery CountTowardsGift(Casino& casino) {
  return [&casino](Purchase&, Player& player) {
    Add(player["towardsGift"], 1);
    // Purchases one and two leave the count at 1 and 2; the third sets it back to 0 and owes the
    // gift.
    if (player["towardsGift"].Int() < PurchasesForGift) return;
    player["towardsGift"] = 0;
    OweAndTell(casino, BuySomeGetMore, UntilGift);
  };
}

Json::Object GiftMarks() {
  return {{"promo", Json::Object{{"type", int(BuySomeGetMore)},
                                 {"id", "gift"},
                                 {"name", "Three of a Kind"},
                                 {"popupByPromoIndicator", Json::List{"gift"}}}},  // it comes again after each purchase
          {"BuyXGetY", ListOf(0, PurchasesForGift, [](int purchase) {
             // Marks stand 120 apart: purchase 0 at -480, purchase 1 at -360.
             return Json::Object{{"vPos", Json::List{-480 + 120 * purchase, -330}}};
           })}};
}

ExtraDelivery EnterRaffle(Casino& casino) {
  return [&casino](Purchase&, Player&) { OweAndTell(casino, MultipliedWin, UntilDraw); };
}

void AnswerPromotions(Casino& casino) {
  casino.OnLogin([](Json&, Player& player) {
    for (const Json& due : player["promotionsDue"].Elements()) Owe(player, Kind(due.Int()));  // of an older file
    player.Forget("promotionsDue");
  });
  BringOwed(casino, Promotion, PromoScore);
  // All marks show until the gift that they stand for has come.
  casino.On("get_promo_data", [](Player& player) {
    auto isGift = [](const Json& owed) { return owed["promoyType"].Int() == BuySomeGetMore; };
    // A count of 0 means either nothing bought or a round just completed. A gift still owed tells
    // them apart and shows 3; after the next purchase the count is 1 and is shown as it is.
    bool isFull = player["towardsGift"].Int() == 0 && std::ranges::any_of(Owed(player, Promotion), isGift);
    return Json::Object{{"length", isFull ? PurchasesForGift : player["towardsGift"].Int()}};
  });
}

}  // namespace desk
