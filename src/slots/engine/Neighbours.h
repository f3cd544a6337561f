// What a machine asks of the features above it.
#pragma once

#include "core/Hook.h"
#include "core/Names.h"
#include "engine/records/Shared.h"

class SlotSymbol;
namespace Vora::Clubs {
struct ClubInfo;
}

namespace neighbours {

// ---- Offers
inline Hook<void(int gameId)> showEnterGameSale;
inline Hook<void()> showAlmostOutOfCoins;
inline Hook<void()> showOutOfCoinsPopup;   // an offer, or the store
inline Hook<void()> openMissionsFromSlot;  // if the season pass runs
inline Hook<bool()> doFreeCoinsWait;       // in the lobby

// ---- What rides on a spin
inline Hook<bool()> shouldAskServerForBigWin;  // a first task of the pets wants one
// A symbol of the result has got its cell. Row -1 lies above the window.
inline Hook<void(const Ref<SlotSymbol>& symbol, int row, int reelKey)> offerSymbolToSlotHunt;
inline Hook<void(const Shared<Vora::Clubs::ClubInfo>& club)> updateBubbleClubs;  // in the room of other players
inline Hook<void(const Shared<Vora::Clubs::ClubInfo>& club)> upgradeClubAfterSpin;
inline Hook<void()> queueNotificationPermissionPopup;

}  // namespace neighbours
