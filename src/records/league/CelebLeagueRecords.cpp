/*
 * Makes the celebrity league's records known to the record system, and for the one reward that
 * pays out coins also says where its money is found.
 */
#include "records/league/CelebLeagueRecords.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(CelebLeagueStateRequest);
REGISTER_RECORD(PreviousWeekWinner);
REGISTER_RECORD(CelebLeaguePlayer);
REGISTER_RECORD(Prize);
REGISTER_RECORD(HallOfFameUser);
REGISTER_RECORD(HallOfFame);
REGISTER_RECORD(Info);
REGISTER_RECORD(CelebLeague);
REGISTER_RECORD(CelebLeagueStateDailyResponse);
REGISTER_RECORD(CelebLeagueStateWeeklyResponse);
REGISTER_RECORD(HighRollersGameplayPanelData);
REGISTER_RECORD(CelebLeaguePendingRewards);
REGISTER_RECORD(CelebChallengesData);
REGISTER_RECORD(CelebExtraChallengesData);
REGISTER_RECORD(CelebPrivilegeTakReward);
// The balance is built from the number and its text together; the win goes in as a list with one
// entry.
REGISTER_MONEY(CelebPrivilegeTakReward,
               {.total = Balance::Of(it.currentVoraCoins, it.voraCoinsStr), .won = {it.totalWin}});

}  // namespace objectLogic
