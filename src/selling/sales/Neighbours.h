// What the server's pop-ups ask of the features above them, beside the tables of ServerPopups.
#pragma once

#include "core/Hook.h"
#include "engine/records/Shared.h"

namespace objectLogic {
struct leagueScoreData;
struct SalePopup;
struct TournamentPrizePopup;
}  // namespace objectLogic

namespace neighbours {

inline Hook<void()> queueWelcomeBack;
inline Hook<bool()> isReturnedFromQuestSlot;  // asking forgets it

// ---- The news feed
inline Hook<void(const Shared<objectLogic::SalePopup>& sale)> addSaleToNewsFeed;  // it was closed, and wants to stay
inline Hook<void(const Shared<objectLogic::SalePopup>& sale)> tellNewsFeedOfEndedSale;

// ---- Results that have screens of their own
inline Hook<void(const Shared<objectLogic::leagueScoreData>& result)> openLeagueResults;
inline Hook<void(const Shared<objectLogic::TournamentPrizePopup>&result)> openSurvivorWin, openSurvivorLoss;

}  // namespace neighbours
