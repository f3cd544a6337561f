/*
 * Reads the player's club, balance and club documents afresh on each call and keeps no copy, so
 * callers see what the latest login or update left. A missing user, club or balance record gives
 * NONE or zero, and a missing document gives null.
 */
#include "features/clubs/ClubState.h"

#include "records/User.h"
#include "records/design/ManagerDesignUnity.h"
#include "records/player/BalanceRecords.h"
#include "records/sales/DynamicPopup.h"
#include "shell/startup/GameManager.h"

using objectLogic::ManagerDesignUnity;

namespace Vora::Clubs {

ClubType OwnClub() {
  auto& user = GameState::user;
  return user && user->club ? user->club->clubEnum() : ClubType::NONE;
}

std::int64_t OwnBalance() {
  auto& user = GameState::user;
  return user && user->winnings ? user->winnings->voraCoins : 0;
}

Shared<PqnClubs::ManagerClubsDataForClient> ClubTable() {
  return GameManager::DynamicPopup ? GameManager::DynamicPopup->managerClubsDataForClient : nullptr;
}

Shared<PlatinumClubDesigner> PlatinumDesign() {
  return ManagerDesignUnity::Current().PlatinumClubDesign;
}

}  // namespace Vora::Clubs
