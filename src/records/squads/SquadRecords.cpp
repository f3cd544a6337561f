/*
 * Registers the squads records and states what collecting a squad reward does to the player's
 * money: the new balance, and the win as a single amount.
 */
#include "records/squads/SquadRecords.h"

#include "records/Money.h"

namespace Features::Squads::BaseData {

REGISTER_RECORD(ClientData);
REGISTER_RECORD(SquadsData);
REGISTER_RECORD(SquadChallengesData);
REGISTER_RECORD(SquadPointsData);
REGISTER_RECORD(CollectSquadPointsData);
REGISTER_MONEY(CollectSquadPointsData, {.total = Balance::Of(it.voraCoins, it.voraCoinsStr), .won = {it.totalWin}});
REGISTER_RECORD(SquadsPlayerRankingData);
REGISTER_RECORD(SquadsRankingData);
REGISTER_RECORD(SquadsCompleteRankingData);

}  // namespace Features::Squads::BaseData
