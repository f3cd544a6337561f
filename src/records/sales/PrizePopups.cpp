/*
 * Registers the prize pop-ups with the records they are built from. The four marked NeverRead for
 * PopupType are those whose constructors set that member to their own kind; the promotion and
 * general pop-ups keep the base's default and go without the mark.
 */
#include "records/sales/PrizePopups.h"

namespace objectLogic {

REGISTER_RECORD(UniqueIdData);
REGISTER_RECORD(CotdPrizePopup, NeverRead("PopupType"));
REGISTER_RECORD(TournamentPrizePopup, NeverRead("PopupType"));
REGISTER_RECORD(LeagueResult);
REGISTER_RECORD(leagueScorePopup, NeverRead("PopupType"));
REGISTER_RECORD(leagueScoreData);
REGISTER_RECORD(PromoScorePopup);
REGISTER_RECORD(GeneralPopup);
REGISTER_RECORD(CollectCoinsPopup, NeverRead("PopupType"));

}  // namespace objectLogic
