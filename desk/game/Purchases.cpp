/*
 * Follows a purchase from its beginning to its delivery. PreCheck stores the item under a new id,
 * PurchaseOf later matches a receipt to such a record, and Deliver lets the handlers for that kind
 * of item fill in the answer. The answer is kept in the record, which marks it as paid, so a
 * receipt that comes again is answered from there and not delivered twice. The player's
 * "purchases" and "receipts" hold this state between requests. Store items join in through
 * SellStoreItem, and AnswerPurchases ties the requests to these functions.
 */
#include "desk/game/Purchases.h"

#include "desk/game/Absent.h"
#include "desk/game/Store.h"
#include "engine/platform/OutsideServices.h"

namespace desk {
namespace {

constexpr size_t PurchasesRemembered = 300;

Json ManagerIAP() {
  return Json::Object{{"IAPlist", ListOf(PricePoints, &Product)}};
}

// The desk's platform writes "desk-receipt PRODUCT NUMBER". 0: it is no receipt.
int CentsPaid(const std::string& receipt) {
  // The space after the product id matters: without it a receipt for vora_999 would also match
  // vora_99.
  for (int cents : PricePoints)
    if (receipt.starts_with(fmt::format("desk-receipt {} ", ProductId(cents)))) return cents;
  return 0;
}

int CentsOf(const Json& item) {
  for (int cents : PricePoints)
    if (item["IAP"]["ProductID"].Text() == ProductId(cents) || item["IAPProductID"].Text() == ProductId(cents))
      return cents;
  // Rounding is needed because prices are binary fractions: 19.99 * 100 comes out just below 1999,
  // and cutting it off would give 1998.
  return static_cast<int>(std::lround(item["priceAtCurrency"].Number() * 100));
}

// Builds a purchase document from the stored record and passes it to the handlers, first those of
// its kind and then those for all kinds; what they leave in "answer" is returned. A "popup" is
// reported as "buyCoins", yet its handlers are still found under "popup". The caller must store
// the answer, or the purchase still counts as unpaid.
Json Deliver(Casino& casino, const Json& asked, int cents, const std::string& id) {
  const Json& item = asked["item"];
  std::string kind = item["type"].Text();
  Json purchase = Json::Object{{"item", item},
                               {"cents", cents},
                               {"begun", asked["begun"].IsNull() ? Json(Now()) : asked["begun"]},  // of an older file
                               {"answer", Json::Object{{"status", "succeded"},
                                                       {"type", kind == "popup" ? "buyCoins" : kind},
                                                       {"uniqID", id},
                                                       {"productId", ProductId(cents)},
                                                       {"price", cents / 100.0},
                                                       {"USDPrice", cents / 100.0},
                                                       {"currency", "USD"}}}};
  // Added before the handlers run, so they see a total that includes this purchase.
  Add(casino.GetPlayer()["centsPaid"], cents);
  casino.AddTo("purchase " + kind, purchase);
  casino.AddTo("purchase *", purchase);
  casino.TellNews("purchase", Json::Object{{"type", kind}, {"cents", cents}, {"id", item["id"]}});
  return purchase["answer"];
}

Json TakeReceipt(Casino& casino, const Json& question, Player& player) {
  int cents = CentsPaid(question["receipt"].Text());
  // Text that is no receipt gives 0 cents and an empty id, which ends in the failed answer below.
  std::string id = cents > 0 ? PurchaseOf(question, cents, player) : "";
  const Json known = player["purchases"][id];
  if (known.IsNull())  // the status settles the receipt, so that it doesn't come again
    return Json::Object{{"status", "failed"}, {"error", "no such purchase was paid"}};
  Json answer = known["answer"];
  // No answer yet means that nothing was delivered. The record gets its answer after Deliver has
  // returned; from then on the same receipt takes the other branch, where handlers may refresh the
  // old answer but Deliver isn't called.
  if (answer.IsNull())
    At(player["purchases"], id + "/answer") = answer = Deliver(casino, known, cents, id);
  else
    casino.AddTo("repeated purchase", answer);
  // Set on every successful call, so a repeated receipt reports the balance of now and not that of
  // the first delivery.
  At(answer, "voracoins") = Coins(player);
  At(answer, "voraCoinsStr") = CoinsText(player);
  return answer;
}

}  // namespace

Json PreCheck(const Json& item, Player& player) {
  if (player["blockPayment"].Bool()) return Refusal("this player may not pay");
  Add(player["purchasesBegun"], 1);
  // The last part is a counter that grows with each purchase begun, and NumberOf relies on it for
  // age. Player 12's third purchase is "purchase-12-3".
  std::string id = fmt::format("purchase-{}-{}", player["guid"].Int(), player["purchasesBegun"].Int());
  Json named = item;
  named.MakeObject().erase("applicationInfo");
  auto& purchases = player["purchases"].MakeObject();
  // Makes room by dropping the record with the lowest number. Key order wouldn't do, since as text
  // "purchase-12-10" comes before "purchase-12-9". A dropped record can no longer be matched to a
  // receipt, paid or not.
  if (purchases.size() >= PurchasesRemembered)
    purchases.erase(std::ranges::min_element(purchases, {}, [](auto& each) { return NumberOf(each.first); }));
  purchases[id] = Json::Object{{"item", named}, {"begun", Now()}};
  return Json::Object{{"uniqID", id}};
}

// The game reports what has just failed, by its price. It may be paid all the same.
void CallOff(const Json& question, Player& player) {
  auto& purchases = player["purchases"].MakeObject();
  auto last = std::ranges::max_element(purchases, {}, [](auto& each) { return NumberOf(each.first); });
  // Looks at the newest purchase alone, and marks nothing if its price differs. The mark doesn't
  // close the purchase; it ranks it lower when PurchaseOf has to search.
  if (last != purchases.end() &&
      CentsOf(last->second["item"]) == std::lround(question["store_object"]["price"].Number() * 100))
    At(last->second, "isCalledOff") = true;
}

// A receipt pays for one purchase, ever. A new phone doesn't know which, and one that is named may have gone to another
// payment that nobody could name: then it is the last that is unpaid at this price and wasn't called off, since older
// ones may have been broken off without a word. An id that this player never got is somebody else's.
std::string PurchaseOf(const Json& question, int cents, Player& player) {
  auto& paid = player["receipts"].MakeObject();
  std::string receipt = question["receipt"].Text(), id = question["uniqID"].Text();
  // A receipt seen before keeps its purchase, whatever id comes with it this time.
  if (auto known = paid.find(receipt); known != paid.end()) return known->second.Text();
  auto& purchases = player["purchases"].MakeObject();
  auto isUnpaid = [](const Json& purchase) { return purchase["answer"].IsNull(); };
  auto named = purchases.find(id);
  // Returns before the receipt is noted, so a wrong id doesn't use it up.
  if (named == purchases.end() && !id.empty()) return "";
  if (named == purchases.end() || !isUnpaid(named->second)) {
    // Cleared so that a named purchase which is already paid isn't returned when the search finds
    // nothing.
    id.clear();
    std::pair<bool, std::int64_t> likeliest;
    for (auto& [each, purchase] : purchases) {
      // Pairs compare by their first part, then by number. With 7 open and 9 called off at the
      // same price, (true, 7) beats (false, 9). If all were called off, the newest still wins,
      // because numbers start at 1 and the search starts from (false, 0).
      std::pair chance(!purchase["isCalledOff"].Bool(), NumberOf(each));
      if (isUnpaid(purchase) && CentsOf(purchase["item"]) == cents && chance > likeliest) likeliest = chance, id = each;
    }
  }
  // An empty id is noted too, so a receipt that matched no purchase gets the same result next
  // time.
  paid[receipt] = id;
  return id;
}

std::int64_t NumberOf(const std::string& purchaseId) {
  // Reads what follows the last hyphen: "purchase-12-34" gives 34.
  return std::atoll(purchaseId.c_str() + purchaseId.rfind('-') + 1);
}

std::string ProductId(int cents) {
  // Refuses prices outside PricePoints, because CentsPaid and CentsOf go through that list and
  // couldn't turn such an id back into cents.
  if (!std::ranges::count(PricePoints, cents))
    throw std::invalid_argument(fmt::format("Nothing costs {} cents", cents));
  return fmt::format("vora_{}", cents);
}

Json Product(int cents) {
  std::string id = ProductId(cents);
  return Json::Object{{"ProductID", id}, {"IAPProductID", id},     {"androidID", id},
                      {"appleID", id},   {"price", cents / 100.0}, {"priceUSD", cents / 100.0}};
}

// Replaces one member of a repeated answer with its present state. An answer that never had the
// member is left alone, and a null description removes it, so that the game isn't told of
// something outdated.
void TellAgain(Casino& casino, const std::string& member, std::function<Json(Player&)> describe) {
  casino.OnDocument("repeated purchase", [=](Json& answer, Player& player) {
    if (answer[member].IsNull()) return;
    Json told = describe(player);
    answer.MakeObject().erase(member);
    if (!told.IsNull()) At(answer, member) = told;
  });
}

void DeliverCoins(Purchase& purchase, Player& player, std::int64_t coins) {
  Pay(player, coins);
  // Adds to the sum instead of setting it, since several handlers may bring coins for one
  // purchase.
  Add(At(purchase.answer, "buycoins"), coins);
}

void DeliverPrizes(Casino& casino, Purchase& purchase, const Json::List& prizes, const std::string& couponSource) {
  for (const Json& each : prizes) {
    const Json prize = WithPrizesThatExist(casino, each);
    // Coins are counted for the answer but not paid here, unlike in DeliverCoins; the prizes go to
    // SendPrizes at the end.
    if (auto coins = prize["voraCoins"].Int(); coins > 0) Add(At(purchase.answer, "buycoins"), coins);
    Append(At(purchase.answer, "availablePrizesData"), prize);
  }
  if (!prizes.empty()) SendPrizes(casino, prizes, couponSource);
}

void SellStoreItem(Casino& casino, StoreItem item) {
  casino.OnLogin([item](Json& answer, Player&) {
    // Compares with the items that earlier login handlers have listed, so an id used twice shows
    // up at a login and not when the item is registered.
    for (const Json& other : At(answer, "IAPManager/buyStorePrize").Elements())
      if (other["id"].Int() == item.id)
        throw std::logic_error(
            fmt::format("store item {} is both \"{}\" and \"{}\"", item.id, other["storeItemName"].Text(), item.name));
    Append(At(answer, "IAPManager/buyStorePrize"),
           Json::Object{{"id", item.id}, {"storeItemName", item.name}, {"IAP", Product(item.cents)}});
  });
  casino.OnDocument(fmt::format("store item {}", item.id), [item](Json& offer) {
    offer = Json::Object{{"storeItemId", item.id},
                         {"storeItemName", item.name},
                         {"availablePrizes", item.prizes},
                         {"priceAtCurrency", item.cents / 100.0},
                         {"currency", "USD"},
                         {"currencySymbol", "$"},
                         {"clientData", item.clientData}};
  });
  OnPurchase(casino, "buyStorePrize", [&casino, item](Purchase& purchase, Player& player) {
    // Every store item has a handler for "buyStorePrize", so each must pass over purchases of the
    // others.
    if (purchase.item["id"].Int() != item.id) return;
    Json::List prizes = item.prizes;
    // The coins are cut to whole hundreds before the percentage is applied: 12,345 with 20 percent
    // more gives 123 * 120 = 14,760. They are added to a copy, which leaves the item's own list as
    // it was for the next purchase.
    if (item.hasCoins)
      prizes.push_back(CoinsPrize(CoinsFor(player, purchase.cents) / 100 * (100 + PercentMoreInStore(player))));
    DeliverPrizes(casino, purchase, prizes, "buyStorePrize");
    if (item.deliver) item.deliver(purchase, player);
  });
}

// Starts from an empty document that the handler for this id fills; an id that no item has
// registered leaves it empty.
Json StoreObject(Casino& casino, int id) {
  Json offer;
  casino.AddTo(fmt::format("store item {}", id), offer);
  return offer;
}

// The switch "buy by socket" takes purchases off HTTP. With "late payments" somebody approves each after a minute.
void AnswerPurchases(Casino& casino) {
  if (casino.IsOn("late payments"))
    engine::SetDeskPurchases(engine::DeskPurchase::Pay,
                             {.secondsToApprove = 60, .tellsTwice = true, .forgetsPayload = true});
  casino.OnDesign([](Json& design) { At(design, "managerIAP") = ManagerIAP(); });
  casino.OnManager("managerIAP", ManagerIAP);
  casino.OnLogin([&casino](Json& answer, Player& player) {
    At(answer, "user/enableBySwitch/IAPBuyUsingHttp") = !casino.IsOn("buy by socket");
    At(answer, "user/blockPayment") = player["blockPayment"].Bool();
    At(answer, "user/paymentsAmount") = player["centsPaid"].Int() / 100.0;
  });

  // Shared by both requests below: one wraps the item in "store_object", the other sends it bare.
  // The news goes out even if PreCheck then refuses the player.
  auto begin = [&casino](const Json& item, Player& player) {
    casino.TellNews("purchase begins", Json::Object{{"type", item["type"]}, {"cents", CentsOf(item)}});
    return PreCheck(item, player);
  };
  casino.On("payment/verify_purchase_request",
            [=](const Json& question, Player& player) { return begin(question["store_object"], player); });
  casino.On("unity_verify_purchase_request", begin);
  // Both spellings lead to the same functions and records, so a receipt repeated by the other way
  // is still recognised.
  for (std::string way : {"payment/", ""}) {
    casino.On(way + "excute_recipt", TakeReceipt);
    casino.On(way + "user_cancel_payment", CallOff);
  }

  casino.On("vorastore/get_store_items", [&casino](const Json& question, Player&) {
    auto describe = [&](const Json& id) { return StoreObject(casino, static_cast<int>(id.Int())); };
    return Json::Object{{"storeItems", ListOf(question["storeItemIds"].Elements(), describe)}};
  });
}

}  // namespace desk
