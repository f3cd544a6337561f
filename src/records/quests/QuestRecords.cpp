/*
 * Registers the quest's records: the player's entry, the path with its stages, the missions of one
 * machine, the two requests, and the design with its nested parts. A record added to the header
 * gets its line here as well.
 */
#include "records/quests/QuestRecords.h"

namespace objectLogic {

REGISTER_RECORD(QuestChallenges);
REGISTER_RECORD(StageData);
REGISTER_RECORD(SlotsData);
REGISTER_RECORD(QuestChallengesLobbyData);
REGISTER_RECORD(QuestMissionData);
REGISTER_RECORD(QuestSlotStageData);
REGISTER_RECORD(QuestChallengesMissionsData);
REGISTER_RECORD(ServerRequestWithGameID);
REGISTER_RECORD(CollectStageReward);
REGISTER_RECORD(QuestMarketDesigner);
REGISTER_RECORD(QuestCurrencyIncomingExperienceObjectDesigner);
REGISTER_RECORD(QuestChallengesDesign);

}  // namespace objectLogic
