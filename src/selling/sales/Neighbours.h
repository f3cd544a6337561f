// What the server's pop-ups ask of the features above them, beside the tables of ServerPopups.
#pragma once

#include "core/Hook.h"
#include "engine/records/Shared.h"

namespace objectLogic {
struct SalePopup;
}

namespace neighbours {

inline Hook<void()> queueWelcomeBack;
inline Hook<bool()> isReturnedFromQuestSlot;  // asking forgets it

// ---- The news feed
inline Hook<void(const Shared<objectLogic::SalePopup>& sale)> addSaleToNewsFeed;  // it was closed, and wants to stay
inline Hook<void(const Shared<objectLogic::SalePopup>& sale)> tellNewsFeedOfEndedSale;

}  // namespace neighbours
