// The games that are played with keys: their event, the player's place in it, its rounds and its challenges.
#pragma once

#include "records/prizes/PrizeRecords.h"

namespace Features::MiniGame::Data {

using Prizes = std::vector<Shared<objectLogic::AvailablePrizesData>>;

// The maze takes its ordinary commands from these constants, so editing one moves the requests of
// both.
struct MiniGameServerApiCommand {
  static constexpr const char* MINI_GAME_GET_STATE = "lounge/mini_game_get_state";
  static constexpr const char* LOUNGE_MINI_GAME_ADVANCE_NEXT_STAGE = "lounge/mini_game_advance_next_stage";
  static constexpr const char* LOUNGE_MINI_GAME_UNLOCK_ITEM = "lounge/mini_game_unlock_item";
  // Has no path in front, unlike the others here, so do not count on a slash in every command.
  static constexpr const char* MINI_GAME_WIN_KEYS = "mini_game_win_keys";
  static constexpr const char* GET_MINI_GAME_CHALLENGES_DATA = "challenges/get_minigame_challenges_data";
  static constexpr const char* MINI_GAME_GET_NOT_FINISHED_ROUND = "lounge/mini_game_get_not_finished_rounds";
};

// ---- With the login

struct WebStagesBg : convertableObjects {
  int stageInd = 0;
  std::string bgClass;
  int stageArtIndex = 0;  // chooses the targets' looks
  std::string headlineText;
  int numRows = 0;
  // Has three cases: absent, false and true. Testing the optional itself only asks whether it is
  // there, so read the value too, for instance with value_or(false).
  std::optional<bool> isBossStage;
  BOOST_DESCRIBE_CLASS(WebStagesBg, (convertableObjects),
                       (stageInd, bgClass, stageArtIndex, headlineText, numRows, isBossStage), (), ())
};

struct MgClientData {
  // The numbers are fixed by hand and skip 2. Keep them as they are when adding a type, and let a
  // switch cope with a number that has no name here.
  enum class Type { Maze = 0, MiniGame = 1, MiniGameFTUE = 3 };

  int bossFightIndex = 0, spinAmountForAutomaticEncounterOpen = 3;
  std::string buyKeysPopupId_Mobile;
  std::string lobbyWidgetIcon, slotWidgetIcon, widgetBGImageURL, widgetLockImageURL;
  // Check the size before picking an entry by stage; the list starts empty.
  std::vector<WebStagesBg> webStagesBg;  // one for each stage
  // A record without this field reads as Maze, so the other games have to name their type.
  Type GameType = Type::Maze;
  // A new type must be added here as well as in the enum, or the description does not know its
  // name.
  BOOST_DESCRIBE_NESTED_ENUM(Type, Maze, MiniGame, MiniGameFTUE)
  BOOST_DESCRIBE_CLASS(MgClientData, (),
                       (bossFightIndex, spinAmountForAutomaticEncounterOpen, buyKeysPopupId_Mobile, lobbyWidgetIcon,
                        slotWidgetIcon, widgetBGImageURL, widgetLockImageURL, webStagesBg, GameType),
                       (), ())
};

struct MgLoginData {
  bool available = false;
  // The same unit as in MazeLoginData, so code that compares times can treat both alike.
  std::int64_t endTime = 0;  // seconds since 1970
  // May be absent even when available is true, so check the pointer and not the flag before
  // reading it.
  Shared<MgClientData> clientData;
  // Separate from available: the event and its challenges are switched on each by its own flag.
  bool challengeAvailable = false;
  BOOST_DESCRIBE_CLASS(MgLoginData, (), (available, endTime, clientData, challengeAvailable), (), ())
};

// ---- Rounds

struct NotFinishedRoundData : convertableObjects {
  int roundIndex = 0;
  std::int64_t grandPrize = 0;
  Prizes grandAvailablePrizesOnComplete;
  bool isLocked = false;
  BOOST_DESCRIBE_CLASS(NotFinishedRoundData, (convertableObjects),
                       (roundIndex, grandPrize, grandAvailablePrizesOnComplete, isLocked), (), ())
};

struct NotFinishedRoundDataObject : convertableObjects {
  // Optional, so a missing list can be told from an empty one. Check that it is there before going
  // through it.
  std::optional<std::vector<NotFinishedRoundData>> notFinishedRounds;  // the current one, and those after it
  Prizes grandAvailablePrizesOnComplete;
  std::int64_t grandPrize = 0;
  BOOST_DESCRIBE_CLASS(NotFinishedRoundDataObject, (convertableObjects),
                       (notFinishedRounds, grandAvailablePrizesOnComplete, grandPrize), (), ())
};

// What the rounds pop-up is opened with.
struct RoundDataObject : convertableObjects {
  // Has the same type as notFinishedRounds above, so the list passes over unchanged, including the
  // case that it is missing.
  std::optional<std::vector<NotFinishedRoundData>> rounds;
  int currentRound = 0;
  BOOST_DESCRIBE_CLASS(RoundDataObject, (convertableObjects), (rounds, currentRound), (), ())
};

// ---- The state. Rounds and stages count from 0.

struct MgItemCollectedData : objectLogic::AvailablePrizesData {  // with amountOfMapParts, it wins the stage
  // A prize can bring a login record of the game with it, which may be absent.
  Shared<MgLoginData> miniGameData;
  BOOST_DESCRIBE_CLASS(MgItemCollectedData, (objectLogic::AvailablePrizesData), (miniGameData), (), ())
};

// Unlike MazeItemData it has no methods for its state, so callers compare the text and test
// itemData themselves.
struct MgItemData {
  int itemIndex = 0;
  std::string state;  // "opened"
  Shared<MgItemCollectedData> itemData;
  BOOST_DESCRIBE_CLASS(MgItemData, (), (itemIndex, state, itemData), (), ())
};

struct MgUserStageData : convertableObjects {
  int eventCounter = 0, round = 0, stage = 0;
  std::string captain;
  bool isInEncounter = false;
  // KeysOf takes amountOfKeysAvailable as the count after the shot and does not subtract the key
  // again.
  int amountOfKeysUsedOnCurrentStage = 0, amountOfKeysAvailable = 0;
  int amountOfMapPartsAvailable = 0;  // above 0: the stage is won, and waits for its advance
  std::string type;                   // "start", "finish", or the stage's
  std::vector<MgItemData> items;
  std::int64_t totalWin = 0;
  int totalKeysWin = 0;
  // Kept as text, not as DateTime, so it has to be parsed before it can be compared with a time.
  std::string boosterEndDate;
  BOOST_DESCRIBE_CLASS(MgUserStageData, (convertableObjects),
                       (eventCounter, round, stage, captain, isInEncounter, amountOfKeysUsedOnCurrentStage,
                        amountOfKeysAvailable, amountOfMapPartsAvailable, type, items, totalWin, totalKeysWin,
                        boosterEndDate),
                       (), ())
};

// Shared with the maze, whose MazeRoundData holds a list of these; a change here touches both
// games.
struct StageData {
  // A number here, whereas items in MgUserStageData is the list of targets itself.
  int items = 0;
  // Absent is not the same as 0, which is the first round.
  std::optional<int> roundIndex;
  int stageIndex = 0;
  // Leave the closing entry out when counting stages: a list of five that ends with one has four
  // to play.
  std::string type;           // "encounter", "sale"; one with "finish" in it only closes a list
  std::string popupIdMobile;  // of a sale stage
  Prizes availablePrizesOnComplete;
  std::int64_t totalWin = 0;
  BOOST_DESCRIBE_CLASS(StageData, (),
                       (items, roundIndex, stageIndex, type, popupIdMobile, availablePrizesOnComplete, totalWin), (),
                       ())
};

struct RoundData {
  int amountOfRounds = 0;
  std::vector<StageData> stages;
  BOOST_DESCRIBE_CLASS(RoundData, (), (amountOfRounds, stages), (), ())
};

// StageData does not derive from this, as the maze's stage does from its own, so a field that both
// need has to be added twice.
struct MgNextStageData {
  std::optional<int> roundIndex;
  int stageIndex = 0;
  std::string type, popupIdMobile;
  BOOST_DESCRIBE_CLASS(MgNextStageData, (), (roundIndex, stageIndex, type, popupIdMobile), (), ())
};

struct Rewards : convertableObjects {
  std::int64_t totalWin = 0;
  int totalKeysWin = 0, totalMapPartsWin = 0;
  // The prizes come as ids here and as full records in the next member; nothing in this type keeps
  // the two lists in step.
  std::vector<int> availablePrizeIds;
  Prizes availablePrizesData;
  BOOST_DESCRIBE_CLASS(Rewards, (convertableObjects),
                       (totalWin, totalKeysWin, totalMapPartsWin, availablePrizeIds, availablePrizesData), (), ())
};

// The answer to whatever is asked or done.
struct MgStateData : convertableObjects {
  bool isSuccess = false;
  // When it is absent, the money of the answer names no keys at all, which differs from 0 keys.
  Shared<MgUserStageData> usersStageData;
  Shared<StageData> stageData;
  Shared<MgNextStageData> nextStageData;
  // Its voraCoins are counted as won whenever it is there, without the further tests that the maze
  // makes.
  Shared<MgItemCollectedData> availablePrize;  // behind the target that was just shot
  std::int64_t grandPrize = 0;
  Prizes grandAvailablePrizesOnComplete;
  Shared<RoundData> roundData;
  std::vector<NotFinishedRoundData> notFinishedRounds;
  // The money registration does not read these; it takes the coins won from availablePrize alone.
  Shared<Rewards> rewards;   // of the round that has just ended
  // No number stands beside it, so the balance rests on this text alone.
  std::string voraCoinsStr;  // the balance
  BOOST_DESCRIBE_CLASS(MgStateData, (convertableObjects),
                       (isSuccess, usersStageData, stageData, nextStageData, availablePrize, grandPrize,
                        grandAvailablePrizesOnComplete, roundData, notFinishedRounds, rewards, voraCoinsStr),
                       (), ())
};

// ---- Keys, and the challenges that award them

struct MgNewKeyData : convertableObjects {
  // The first is the whole count and the second the part just gained. They are reported side by
  // side, so do not add them up.
  int currentAmountOfKeys = 0, amountOfKeysWon = 0;
  BOOST_DESCRIBE_CLASS(MgNewKeyData, (convertableObjects), (currentAmountOfKeys, amountOfKeysWon), (), ())
};

struct MiniGameTask : convertableObjects {
  int id = 0;
  bool enable = false;
  std::string text, category;
  int timeOut = 0, difficulty = 0, maxRepetitions = 0;
  bool showLeft = false, useShowProgressLogic = false;
  std::string popupOnCompleteWeb, popupOnCompleteMobileGeneral;
  std::vector<int> availablePrizeIds;
  std::string activityLogID;
  int reward = 0;
  // num starts at 0, so check it before dividing by it to get a share.
  std::int64_t numLeft = 0, num = 0;
  // The flag that FirstOpenTask goes by; numLeft reaching 0 does not close a task by itself.
  bool isComplete = false;
  // This and the two optionals below tell "not given" from 0 or false, so test for a value before
  // using it.
  std::optional<int> unlockByCompleteDifficulty;
  std::optional<bool> disabledByDifficulty;
  std::optional<int> winMultiple;
  Prizes availablePrizesData;
  BOOST_DESCRIBE_CLASS(MiniGameTask, (convertableObjects),
                       (id, enable, text, category, timeOut, difficulty, maxRepetitions, showLeft, useShowProgressLogic,
                        popupOnCompleteWeb, popupOnCompleteMobileGeneral, availablePrizeIds, activityLogID, reward,
                        numLeft, num, isComplete, unlockByCompleteDifficulty, disabledByDifficulty, winMultiple,
                        availablePrizesData),
                       (), ())
};

struct MiniGameChallenges : convertableObjects {
  std::vector<Shared<MiniGameTask>> tasksList;
  // FirstOpenTask does not read this flag but looks at the tasks themselves, so the two can differ
  // if just one is updated.
  bool completedAll = false;
  std::string activityLogID;
  bool isMiniGameChallenges = false;
  int groupId = 0, miniGameCounter = 0;
  // The end is held twice, here as DateTime and below as a number; whoever changes one has to
  // change the other.
  DateTime endDate;
  std::int64_t endTime = 0;
  bool isFirstDayChallanges = false;

  // Hands out the task that the list holds, not a copy, so changes to it show up in tasksList. An
  // empty list gives none as well.
  Shared<MiniGameTask> FirstOpenTask() const;  // none: all are complete
  BOOST_DESCRIBE_CLASS(MiniGameChallenges, (convertableObjects),
                       (tasksList, completedAll, activityLogID, isMiniGameChallenges, groupId, miniGameCounter, endDate,
                        endTime, isFirstDayChallanges),
                       (), ())
};

// ---- Requests

struct MgSelectionScreenPost : convertableObjects {
  std::string captain;
  BOOST_DESCRIBE_CLASS(MgSelectionScreenPost, (convertableObjects), (captain), (), ())
};

// Has the same shape as MazeEncounterItemCollect but must stay a type of its own: the money
// registration of MgStateData looks for this one to count a key as spent.
struct MgEncounterItemCollect : convertableObjects {
  int itemIndex = 0;
  BOOST_DESCRIBE_CLASS(MgEncounterItemCollect, (convertableObjects), (itemIndex), (), ())
};

}  // namespace Features::MiniGame::Data
