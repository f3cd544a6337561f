// The maze: the form of the key games in which keys open doors. Rounds, stages and doors count from 0.
#pragma once

#include "records/key_games/MiniGameRecords.h"

namespace Features::Maze {

using MiniGame::Data::Prizes;

// The ordinary commands are taken over from the key games, so a change there reaches the maze as
// well. Just the three SPECIAL_MAZE_FTUE paths are spelled out here.
struct MazeServerApiEndPoints {
  using Common = MiniGame::Data::MiniGameServerApiCommand;
  static constexpr const char* MAZE_GET_STATE = Common::MINI_GAME_GET_STATE;
  static constexpr const char* SPECIAL_MAZE_FTUE_GET_STATE = "lounge/mini_game_ftue_get_state";
  static constexpr const char* MAZE_ADVANCE_NEXT_STAGE = Common::LOUNGE_MINI_GAME_ADVANCE_NEXT_STAGE;
  static constexpr const char* SPECIAL_MAZE_FTUE_ADVANCE_NEXT_STAGE = "lounge/mini_game_ftue_advance_next_stage";
  static constexpr const char* MAZE_UNLOCK_ITEM = Common::LOUNGE_MINI_GAME_UNLOCK_ITEM;
  static constexpr const char* SPECIAL_MAZE_FTUE_UNLOCK_ITEM = "lounge/mini_game_ftue_unlock_item";
  static constexpr const char* MAZE_GET_NOT_FINISHED_ROUND = Common::MINI_GAME_GET_NOT_FINISHED_ROUND;
  static constexpr const char* MAZE_WIN_KEYS = Common::MINI_GAME_WIN_KEYS;
  static constexpr const char* GET_MAZE_CHALLENGES_DATA = Common::GET_MINI_GAME_CHALLENGES_DATA;
};

struct MazeClientData {
  // Both defaults match those of MgClientData; a record that leaves them out behaves alike in
  // either.
  int bossFightIndex = 0, spinAmountForAutomaticEncounterOpen = 3;
  std::string buyKeysPopupId_Mobile, lobbyWidgetIcon, slotWidgetIcon;
  BOOST_DESCRIBE_CLASS(MazeClientData, (),
                       (bossFightIndex, spinAmountForAutomaticEncounterOpen, buyKeysPopupId_Mobile, lobbyWidgetIcon,
                        slotWidgetIcon),
                       (), ())
};

struct MazeLoginData {
  bool available = false;
  // Bring a clock that counts milliseconds down to seconds before comparing, or the event seems to
  // have ended long ago.
  std::int64_t endTime = 0;  // seconds since 1970
  Shared<MazeClientData> clientData;
  BOOST_DESCRIBE_CLASS(MazeLoginData, (), (available, endTime, clientData), (), ())
};

// What was behind a door. With amountOfMapParts it is the way on, without them a prize.
struct MazeItemCollectedData : objectLogic::AvailablePrizesData {
  // A prize can carry a login record of the maze along; it may be absent.
  Shared<MazeLoginData> miniGameData;
  BOOST_DESCRIBE_CLASS(MazeItemCollectedData, (objectLogic::AvailablePrizesData), (miniGameData), (), ())
};

struct MazeItemData {
  int itemIndex = 0;
  std::string state;
  Shared<MazeItemCollectedData> itemData;  // none: closed, or a dead end

  // An exact comparison: a state that was never filled, or any other word, counts as not opened.
  bool IsOpened() const { return state == "opened"; }
  // itemData is tested first because a dead end has none. One map part gives true, a prize with 0
  // parts gives false. It does not ask whether the door is opened.
  bool LeadsOn() const { return itemData && itemData->amountOfMapParts > 0; }
  BOOST_DESCRIBE_CLASS(MazeItemData, (), (itemIndex, state, itemData), (), ())
};

struct MazeUserStageData : convertableObjects {
  int eventCounter = 0, round = 0, stage = 0;
  std::string captain;
  bool isInEncounter = false;
  // KeysOf reports amountOfKeysAvailable as the player's new count, so it has to be the number
  // left after the door was paid for.
  int amountOfKeysUsedOnCurrentStage = 0, amountOfKeysAvailable = 0;
  int amountOfMapPartsAvailable = 0;  // above 0: the stage is passed, and waits for its advance
  std::string type;
  std::vector<MazeItemData> items;  // the doors
  std::int64_t totalWin = 0;
  int totalKeysWin = 0;
  BOOST_DESCRIBE_CLASS(MazeUserStageData, (convertableObjects),
                       (eventCounter, round, stage, captain, isInEncounter, amountOfKeysUsedOnCurrentStage,
                        amountOfKeysAvailable, amountOfMapPartsAvailable, type, items, totalWin, totalKeysWin),
                       (), ())
};

struct MazeNextStageData {
  // Optional because 0 is a real round, the first; a missing index must not be read as that one.
  std::optional<int> roundIndex;
  int stageIndex = 0;
  std::string type;
  // Absent means that no number was given, which differs from a stage that needs 0 keys.
  std::optional<int> requiredKeysToOpen;
  std::string popupIdMobile;  // of a sale stage
  BOOST_DESCRIBE_CLASS(MazeNextStageData, (), (roundIndex, stageIndex, type, requiredKeysToOpen, popupIdMobile), (), ())
};

// Adds the prizes to the fields of MazeNextStageData, so code written for the next stage can read
// the current one too.
struct MazeStageData : MazeNextStageData {
  Prizes availablePrizesOnComplete;
  BOOST_DESCRIBE_CLASS(MazeStageData, (MazeNextStageData), (availablePrizesOnComplete), (), ())
};

struct MazeRoundData {
  int amountOfRounds = 0;
  // Uses the stage type of the key games, not MazeStageData, so a change to StageData reaches the
  // maze's rounds.
  std::vector<MiniGame::Data::StageData> stages;
  BOOST_DESCRIBE_CLASS(MazeRoundData, (), (amountOfRounds, stages), (), ())
};

// The answer to whatever is asked or done.
struct MazeStateData : convertableObjects {
  bool isSuccess = false;
  // This and the other pointers below may be absent, depending on the answer; test each before
  // use.
  Shared<MazeUserStageData> usersStageData;
  Shared<MazeStageData> stageData;
  Shared<MazeNextStageData> nextStageData;
  Shared<MazeItemCollectedData> availablePrize;  // behind the door that was just opened
  Shared<MazeRoundData> roundData;
  std::int64_t grandPrize = 0;
  Prizes grandAvailablePrizesOnComplete;
  // The default 0 is also the first door, so the number alone does not prove that a door was
  // opened.
  int itemIndex = 0;                  // of that door
  // CoinsOf turns this and voraCoinsStr into the total, apart from the coins behind a door.
  std::int64_t currentVoracoins = 0;  // the balance after an advance
  std::vector<MiniGame::Data::NotFinishedRoundData> notFinishedRounds;
  std::string voraCoinsStr;
  bool BringsCoinsOfDoor() const {  // which no message pays
    auto& prize = availablePrize;
    // A prize that is read automatically or names its own balance is left out, so that CoinsOf
    // does not count it here. With voraCoins 500 and totalVoraCoins 0 the result is true; with
    // totalVoraCoins 9000 it is false. The null test has to stay first.
    return prize && !prize->isAutomaticRead && prize->totalVoraCoins == 0 && prize->voraCoins > 0;
  }
  BOOST_DESCRIBE_CLASS(MazeStateData, (convertableObjects),
                       (isSuccess, usersStageData, stageData, nextStageData, availablePrize, roundData, grandPrize,
                        grandAvailablePrizesOnComplete, itemIndex, currentVoracoins, notFinishedRounds, voraCoinsStr),
                       (), ())
};

struct MazeSpinResponse : convertableObjects {
  int currentAmountOfKeys = 0;
  // The price may be missing from an answer, so check for it before comparing it with
  // currentAmountOfKeys.
  std::optional<int> requiredKeysToOpen;
  int amountOfKeysWon = 0;
  BOOST_DESCRIBE_CLASS(MazeSpinResponse, (convertableObjects),
                       (currentAmountOfKeys, requiredKeysToOpen, amountOfKeysWon), (), ())
};

// The type itself carries meaning: the money registration of MazeStateData recognises it and
// counts one key as spent. A door opened with another request type would show no such change.
struct MazeEncounterItemCollect : convertableObjects {
  int itemIndex = 0;
  BOOST_DESCRIBE_CLASS(MazeEncounterItemCollect, (convertableObjects), (itemIndex), (), ())
};

}  // namespace Features::Maze
