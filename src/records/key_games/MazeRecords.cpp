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
REGISTER_MONEY(MazeStateData, CoinsOf(it));
REGISTER_RECORD(MazeSpinResponse);
REGISTER_RECORD(MazeEncounterItemCollect);

}  // namespace Features::Maze
