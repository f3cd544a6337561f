// What the balance and the top bar ask of the rooms above them.
#pragma once

#include <cstdint>
#include <vector>

#include "core/Hook.h"
#include "core/Names.h"

namespace objectLogic {
struct ScriptedSpin;
}  // namespace objectLogic

namespace neighbours {

// The balance has grown.
inline Hook<void(std::int64_t previous, std::int64_t current)> checkClubMilestone;

inline Hook<void()> openCoinStore;            // over whatever is open, at no special offer
inline Hook<void()> askForStoreScratchBonus;  // its answer goes to StoreBonusService::SetBonusStore

inline Event<> onPiggyPurchase;  // the piggy bank raises it

inline Hook<bool()> isMachineBusy;  // its answers are on the way, or still to be shown

// What machines tell the top bar, and its upper half shows.
inline Hook<void(bool isActive)> setMaxBetSaga;
inline Hook<void(const std::vector<objectLogic::ScriptedSpin>& spins)> setScriptedScripts;

}  // namespace neighbours
