#include "records/sales/PrizePopups.h"

namespace objectLogic {

REGISTER_RECORD(UniqueIdData);
REGISTER_RECORD(CotdPrizePopup);
REGISTER_RECORD(TournamentPrizePopup);
REGISTER_RECORD(LeagueResult);
REGISTER_RECORD(leagueScorePopup);
REGISTER_RECORD(leagueScoreData);
REGISTER_RECORD(PromoScorePopup);
REGISTER_RECORD(GeneralPopup);
REGISTER_RECORD(CollectCoinsPopup);

}  // namespace objectLogic
