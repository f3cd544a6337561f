// What the clubs read of the player and of the server's documents.
#pragma once

#include "core/Names.h"
#include "records/clubs/ClubTable.h"
#include "records/clubs/PlatinumRecords.h"

namespace Vora::Clubs {

using PlatinumState = Shared<PlatinumClubData>;

ClubType OwnClub();
std::int64_t OwnBalance();
Shared<PqnClubs::ManagerClubsDataForClient> ClubTable();  // none before a login has brought it
Shared<PlatinumClubDesigner> PlatinumDesign();            // none when the server has taken it out

}  // namespace Vora::Clubs
