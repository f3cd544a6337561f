// What a purchase asks of the features above it.
#pragma once

#include "core/Hook.h"
#include "records/store/PurchaseRecords.h"

namespace neighbours {

// ---- What came with it
inline Hook<void()> showBoughtScratchCard;
inline Hook<void()> checkForVoraPower;  // the player has a new power booster
inline Hook<void(const Shared<Vora::Clubs::ClubInfo>& club)> upgradeClubAfterPurchase;

inline Hook<void(PURCHASE_STATE kind)> bringBought;  // it was paid late, and its seller has gone

// ---- After every one that went through, in this order
inline Hook<void()> checkForPlatinumClubUpgrade;

// Buys the present stage of the endless sale.
inline Hook<void(Action<PaymentStatus> onEnd)> verifyEndlessSaleItem;

}  // namespace neighbours
