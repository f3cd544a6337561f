// The stand-in server's coin store. A feature adds its prize to a package with
// casino.OnDocument("coin package", ...), which has {cents, availablePrizesData}.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

struct Purchase;

std::int64_t CoinsFor(Player& player, int cents);  // what so much buys in the store, before coupons and vouchers
std::int64_t CoinsWithoutRank(Player& player, int cents);  // the same for somebody whose VIP rank brings nothing
Json StoreVoucherPrize(int percentMore);  // for the next purchase of coins; to be given with SendPrizes
Json SaleVoucherPrize(int percentMore);   // for the next sale
Json ActiveVoucher(Player& player);       // of either kind; null when there is none
bool IsForSales(const Json& voucher);
// The percent of the one that it was offered with, which this member of the item tells.
std::int64_t UseVoucherOfSale(Purchase& purchase, Player& player, const char* offered);

}  // namespace desk
