// How the stand-in server sells. A feature names a product in its part of the catalogue, and says what it delivers:
//
//   casino.OnLogin([](Json& answer, Player&) { At(answer, "IAPManager/scratchCardPrice") = Product(199); });
//   OnPurchase(casino, "buyScratchCard", [](Purchase& purchase, Player& player) {
//     Add(player["cards"], 1);
//     At(purchase.answer, "scratchCard") = player["cards"];
//   });
//
// An offer of the feature store needs one call:
//
//   SellStoreItem(casino, {.id = 301, .name = "cookies", .cents = 299, .prizes = [](Player&) { return Json::List{...};
//   }});
//
// A receipt belongs to a payment, and the game says which purchase was paid. Each is delivered once, however often its
// receipt comes, and is the news "purchase" {type, cents, id}. Somebody may approve it days later, when a season, a
// card or a membership has ended that it was made for: it counts as of `begun`, the moment at which the player set out
// to pay.
#pragma once

#include "desk/game/Prizes.h"

namespace desk {

// The prices that the desk's platform knows, in cents.
inline constexpr int PricePoints[] = {99,  199,  299,  399,  499,  599,  699,  799,
                                      999, 1499, 1999, 2499, 2999, 3999, 4999, 9999};

std::string ProductId(int cents);
Json Product(int cents);                               // as an `IAP` member
std::int64_t NumberOf(const std::string& purchaseId);  // they sort by it, and not by their text

struct Purchase {
  const Json& item;        // as the game named it in the pre-check
  int cents = 0;           // what was paid
  std::int64_t begun = 0;  // when the player set out to pay
  Json& answer;            // to the receipt; status, type, price and the balance are written for you
};

// The kind is the item's `type`, such as "buyPiggy"; "*" hears every purchase, after the one who delivers it.
void OnPurchase(Casino& casino, const std::string& kind, auto deliver) {
  casino.OnDocument("purchase " + kind, [deliver](Casino& casino, Json& document, Player& player) mutable {
    Purchase purchase{document["item"], static_cast<int>(document["cents"].Int()), document["begun"].Int(),
                      At(document, "answer")};
    CallWith(deliver, casino, purchase, player);
  });
}
void DeliverCoins(Purchase& purchase, Player& player, std::int64_t coins);
// An answer that got lost is told again. Then this member says what the player has now; null: nothing of it any more.
void TellAgain(Casino& casino, const std::string& member, std::function<Json(Player&)> describe);

// The summary lists them, and they go down the game's prize chain once it is left.
void DeliverPrizes(Casino& casino, Purchase& purchase, const Json::List& prizes, const std::string& couponSource);

struct StoreItem {
  int id = 0;  // no other feature's
  std::string name;
  int cents = 0;
  Json::List prizes;
  bool hasCoins = false;  // those that its price buys in the store come with it: for what is worth less by itself
  std::function<void(Purchase&, Player&)> deliver;  // what else it changes; may be left out
  Json clientData;
};
void SellStoreItem(Casino& casino, StoreItem item);
Json StoreObject(Casino& casino, int id);  // as the game reads it, for a feature's own answers; null: no such item

// ---- The list of what a player has begun to buy

Json PreCheck(const Json& item, Player& player);
void CallOff(const Json& question, Player& player);
std::string PurchaseOf(const Json& question, int cents, Player& player);  // that a receipt pays for

}  // namespace desk
