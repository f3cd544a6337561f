/*
 * Registers the records of the key games and derives from an answer what the player gained or
 * spent. CoinsOf and KeysOf each read their part of MgStateData, and With joins them. It also
 * finds the challenge to play next.
 */
#include "records/key_games/MiniGameRecords.h"

#include "records/Money.h"

namespace Features::MiniGame::Data {

REGISTER_RECORD(WebStagesBg);
REGISTER_RECORD(MgClientData);
REGISTER_RECORD(MgLoginData);
REGISTER_RECORD(NotFinishedRoundData);
REGISTER_RECORD(NotFinishedRoundDataObject);
REGISTER_RECORD(RoundDataObject);
REGISTER_RECORD(MgItemCollectedData);
REGISTER_RECORD(MgItemData);
REGISTER_RECORD(MgUserStageData);
REGISTER_RECORD(StageData);
REGISTER_RECORD(RoundData);
REGISTER_RECORD(MgNextStageData);
REGISTER_RECORD(Rewards);
REGISTER_RECORD(MgStateData);

// Coins behind a target that was hit; an advance tells none.
static objectLogic::Money CoinsOf(const MgStateData& answer) {
  // The answer has its balance only as text, so 0 is passed for the number.
  objectLogic::Money money{.total = objectLogic::Balance::Of(0, answer.voraCoinsStr)};
  if (answer.availablePrize) money.won = {answer.availablePrize->voraCoins};
  return money;
}
static std::vector<objectLogic::Counted> KeysOf(const MgStateData& answer, bool isShot) {
  if (!answer.usersStageData) return {};
  // With 7 keys left, a shot gives 7 and -1; any other request gives 7 and 0.
  return {{objectLogic::Stock::MapKeys, answer.usersStageData->amountOfKeysAvailable, isShot ? -1 : 0}};
}
// The request's type tells a shot from the rest, because the answer looks the same for both.
REGISTER_MONEY(MgStateData,
               CoinsOf(it).With(KeysOf(it, dynamic_cast<const MgEncounterItemCollect*>(question) != nullptr)));
REGISTER_RECORD(MgNewKeyData);
// Here the change is a gain: 12 keys now, of which 3 are new, give 12 and 3.
REGISTER_MONEY(MgNewKeyData, {.stocks = {{Stock::MapKeys, it.currentAmountOfKeys, it.amountOfKeysWon}}});
REGISTER_RECORD(MiniGameTask);
REGISTER_RECORD(MiniGameChallenges);
REGISTER_RECORD(MgSelectionScreenPost);
REGISTER_RECORD(MgEncounterItemCollect);

// Goes through the list in its own order, passes over absent entries, and stops at the first task
// that is not complete.
Shared<MiniGameTask> MiniGameChallenges::FirstOpenTask() const {
  for (auto& task : tasksList)
    if (task && !task->isComplete) return task;
  return {};
}

}  // namespace Features::MiniGame::Data
