// The stand-in server's coin store. A feature adds its prize to a package with
// casino.OnDocument("coin package", ...), which has {cents, availablePrizesData}.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

std::int64_t CoinsFor(Player& player, int cents);  // what so much buys in the store, before coupons and vouchers
Json StoreVoucherPrize(int percentMore);           // for the next coin package; to be given with SendPrizes

}  // namespace desk
