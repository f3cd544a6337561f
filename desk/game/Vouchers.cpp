// Percent more for the next package of the store, or the next sale.

#include "desk/game/Purchases.h"
#include "desk/game/Store.h"

namespace desk {
namespace {

constexpr std::int64_t Lasts = Day;

struct Kind {
  int giftType;
  const char *member, *action, *name;
};
constexpr Kind Kinds[] = {{StoreVoucherGift, "storeVoucher", "store", "Store"},
                          {SaleVoucherGift, "popupVoucher", "sale", "Sales"}};

const Kind& About(VoucherKind kind) {
  return Kinds[static_cast<int>(kind)];
}

// With those that were used, or have ended, a while ago: somebody may still be paying for what was offered with them.
Json::List& VouchersOf(Player& player) {
  Json::List& vouchers = player["vouchers"].MakeList();
  if (player.Has("storeVoucher")) vouchers.push_back(player["storeVoucher"]);  // of an older file, which has one
  player.Forget("storeVoucher");
  std::erase_if(vouchers, [](const Json& each) { return each["ends"].Int() + 7 * Day < Now(); });
  return vouchers;
}

// The best first.
Json::List RunningVouchers(Player& player) {
  Json::List running;
  for (const Json& each : VouchersOf(player))
    if (each["ends"].Int() > Now() && each["usedAt"].IsNull()) running.push_back(each["voucher"]);
  std::ranges::stable_sort(running, std::greater(), [](const Json& each) { return each["percentMoreUI"].Int(); });
  return running;
}

void BookVoucher(Json& message, Player& player) {
  for (auto& kind : Kinds) {
    if (message[kind.member].IsNull()) continue;
    Json& voucher = At(message, kind.member);
    Add(player["vouchersGiven"], 1);
    At(voucher, "id") = fmt::format("voucher-{}", player["vouchersGiven"].Int());
    At(voucher, "endDate") = DateText(Now() + Lasts);
    VouchersOf(player).push_back(Json::Object{{"ends", Now() + Lasts}, {"voucher", voucher}});
  }
}

}  // namespace

Json VoucherPrize(VoucherKind kind, int percentMore) {
  constexpr int Multiple = 3;
  return Json::Object{{"giftType", About(kind).giftType},
                      {"clientInfo", fmt::format("{} +{}%", About(kind).name, percentMore)},
                      {About(kind).member, Json::Object{{"action", About(kind).action},
                                                        {"type", Multiple},
                                                        {"percentMoreUI", percentMore},
                                                        {"multipleRate", 1 + percentMore / 100.0}}}};
}

Json BestVoucher(Player& player, VoucherKind kind) {
  for (const Json& voucher : RunningVouchers(player))
    if (voucher["action"].Text() == About(kind).action) return voucher;
  return {};
}

// A voucher may count for two purchases: the first one's payment was still to come when the second was offered.
std::int64_t UseVoucher(Purchase& purchase, Player& player, const char* offered) {
  const Json id = purchase.item[offered]["id"];
  std::int64_t number = NumberOf(purchase.answer["uniqID"].Text());
  for (Json& each : VouchersOf(player)) {
    if (each["voucher"]["id"] != id) continue;
    if (each["usedAt"].IsNull()) At(each, "usedAt") = player["purchasesBegun"].Int();
    if (number > each["usedAt"].Int()) return 0;
    At(purchase.answer, "vouchersID") = id;
    return each["voucher"]["percentMoreUI"].Int();
  }
  return 0;
}

void AnswerVouchers(Casino& casino) {
  casino.OnDesign("managerDesignUnity/voucherDesign", Json::Object{{"storeAction", 5}, {"saleAction", 6}});
  casino.OnLogin([](Json& answer, Player& player) { At(answer, "user/vouchers") = RunningVouchers(player); });
  casino.OnDocument("prize message", BookVoucher);
}

}  // namespace desk
