// What some sales bring beside their coins. Its result comes as a pop-up of its own, which pays it.
//
//   AddSale(casino, {.key = "weekend", ..., .more = GiftMarks(), .deliverExtra = CountTowardsGift(casino)});
#pragma once

#include "desk/game/Purchases.h"

namespace desk {

using ExtraDelivery = std::function<void(Purchase&, Player&)>;

// Every third purchase is followed by a gift. The older look marks those that have been made, and comes again after
// each.
ExtraDelivery CountTowardsGift(Casino& casino);
Json::Object GiftMarks();

// Each purchase takes part in a draw, which multiplies a prize.
ExtraDelivery EnterRaffle(Casino& casino);

}  // namespace desk
