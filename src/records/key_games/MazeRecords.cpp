#include "records/key_games/MazeRecords.h"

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
REGISTER_RECORD(MazeSpinResponse);
REGISTER_RECORD(MazeEncounterItemCollect);

}  // namespace Features::Maze
