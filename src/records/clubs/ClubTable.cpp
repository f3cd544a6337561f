/*
 * Registers the subscription in objectLogic, and the club table, its notifications and the answers
 * about a player's club in PqnClubs, where each is declared.
 */
#include "records/clubs/ClubTable.h"

namespace objectLogic {

REGISTER_RECORD(CurrentClubSubscription);

}  // namespace objectLogic

namespace PqnClubs {

REGISTER_RECORD(UserClubNotification);
REGISTER_RECORD(UserDropNotification);
REGISTER_RECORD(UserClubClientData);
REGISTER_RECORD(UserClubs);
REGISTER_RECORD(ManagerClubsDataForClient);
REGISTER_RECORD(GetUserPopup);
REGISTER_RECORD(UserClub);
REGISTER_RECORD(UserClubResponse);

}  // namespace PqnClubs
