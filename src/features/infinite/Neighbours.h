// What the infinite challenges need of the lounge, in which they run.
#pragma once

#include "core/Hook.h"
#include "records/infinite/InfiniteChallengesRecords.h"

namespace neighbours {

inline Hook<std::string()> loungeEventPrefix;  // the event's name, and "_"
inline Hook<bool()> isRoundTwoActiveItemsCollections;
inline Hook<bool()> areLoungeCollectionsActive;
inline Hook<void()> openLoungeCollections;  // fetches their packages first
inline Hook<void(const Shared<objectLogic::AvailablePrizesData>& prize, Action<> onClosed)> showLoungeRewardPopup;
inline Hook<void(const Shared<objectLogic::AllChallengesCompleted>& prizes)> showAllChallengesCompletedPopup;

}  // namespace neighbours
