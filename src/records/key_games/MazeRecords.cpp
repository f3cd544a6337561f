/*
 * Registers the maze's records and works out what an answer changes for the player. CoinsOf reads
 * the coins and KeysOf the keys, and With joins them. The request decides whether a key was spent.
 */
#include "records/key_games/MazeRecords.h"

#include "records/Money.h"

namespace Features::Maze {

REGISTER_RECORD(MazeClientData);
REGISTER_RECORD(MazeLoginData);
REGISTER_RECORD(MazeItemCollectedData);
REGISTER_RECORD(MazeItemData);
REGISTER_RECORD(MazeUserStageData);
REGISTER_RECORD(MazeNextStageData);
REGISTER_RECORD(MazeStageData);
REGISTER_RECORD(MazeRoundData);
REGISTER_RECORD(MazeStateData);

// The coins behind a door, or the balance after an advance.
static objectLogic::Money CoinsOf(const MazeStateData& answer) {
  objectLogic::Money money{.total = objectLogic::Balance::Of(answer.currentVoracoins, answer.voraCoinsStr)};
  if (answer.BringsCoinsOfDoor()) money.won = {answer.availablePrize->voraCoins};
  return money;
}
// Without a stage there is no key count to report, so the list stays empty instead of claiming 0
// keys.
static std::vector<objectLogic::Counted> KeysOf(const MazeStateData& answer, bool opensDoor) {
  if (!answer.usersStageData) return {};
  // Pairs the count left with the change: with 4 keys left, opening a door gives 4 and -1, any
  // other request 4 and 0.
  return {{objectLogic::Stock::MazeKeys, answer.usersStageData->amountOfKeysAvailable, opensDoor ? -1 : 0}};
}
// The cast gives null for every other type of request, so merely asking for the state spends no
// key.
REGISTER_MONEY(MazeStateData,
               CoinsOf(it).With(KeysOf(it, dynamic_cast<const MazeEncounterItemCollect*>(question) != nullptr)));
REGISTER_RECORD(MazeSpinResponse);
REGISTER_MONEY(MazeSpinResponse, {.stocks = {{Stock::MazeKeys, it.currentAmountOfKeys, it.amountOfKeysWon}}});
REGISTER_RECORD(MazeEncounterItemCollect);

}  // namespace Features::Maze
