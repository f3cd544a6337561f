// The stand-in server's coin store. A feature adds its prize to a package with
// casino.OnDocument("coin package", ...), which has {cents, availablePrizesData}.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

struct Purchase;

std::int64_t CoinsFor(Player& player, int cents);  // what so much buys in the store, before coupons and vouchers
std::int64_t CoinsFor(Player& player, int cents, std::int64_t bet);  // the same, by the bet of what was told before
std::int64_t CoinsWithoutRank(int cents, std::int64_t bet);          // for somebody whose VIP rank brings nothing

// Coins that are won with what money buys, such as a wheel's or a pass's, go by this in place of the usual bet: it is
// what a cent buys in the store. While they are for sale they so keep up with the store, whatever level and rank the
// player reaches. Once they are sold, they stay as `record` has last told them.
std::int64_t PremiumStake(Json& record, Player& player, bool isSold);

// A voucher counts once: with the next package of the store, or the next sale. The player has all that were given, each
// until its own end, and is offered the best.
enum class VoucherKind { Store, Sale };
Json VoucherPrize(VoucherKind kind, int percentMore);
Json BestVoucher(Player& player, VoucherKind kind);  // null: there is none
std::int64_t PercentMoreInStore(Player& player);     // that coupon and voucher add to each package now
// Percent that the one brings with which this was offered, as this member of the item tells; 0: it was used before.
std::int64_t UseVoucher(Purchase& purchase, Player& player, const char* offered);

}  // namespace desk
