// The quest: rounds of stages across machines, played for points that a market trades for prizes.
#pragma once

#include "records/design/MachineCatalogue.h"
#include "records/missions/TaskRules.h"
#include "records/store/FeatureStore.h"

namespace objectLogic {

// In the player's record.
struct QuestChallenges : convertableObjects {
  bool available = false;
  DateTime endDate;
  DateTime endDateCollectFromStore;  // the market stays open for longer
  BOOST_DESCRIBE_CLASS(QuestChallenges, (convertableObjects), (available, endDate, endDateCollectFromStore), (), ())
};

// ---- The path ----

struct StageData {
  // The helpers below know two texts, "slotGame" and "reward", compared exactly. With any other
  // text IsMachine, IsReward and IsDone are all false.
  std::string stageType;
  std::int64_t maxRewardPoints = 0, userPoints = 0;
  bool completedAll = false;  // its missions
  int stageIndex = 0, gameId = 0;
  bool isLocked = false, isPossibleToUnlock = false;
  // Empty when nothing was said about collecting; IsDone takes that as not collected.
  std::optional<bool> isCollected;
  std::vector<Shared<AvailablePrizesData>> availablePrizesData;

  bool IsMachine() const { return stageType == "slotGame"; }
  bool IsReward() const { return stageType == "reward"; }
  // A machine is done by its missions and ignores isCollected; a reward is done by being collected
  // and ignores completedAll. Comparing the optional with true is also valid when it is empty, and
  // then gives false. So a reward with completedAll true and isCollected empty is not done, while
  // a machine with the same values is.
  bool IsDone() const { return IsMachine() ? completedAll : IsReward() && isCollected == true; }

  BOOST_DESCRIBE_CLASS(StageData, (),
                       (stageType, maxRewardPoints, userPoints, completedAll, stageIndex, gameId, isLocked,
                        isPossibleToUnlock, isCollected, availablePrizesData),
                       (), ())
};

// Three separate lists; nothing here ties their lengths or their order together, so don't use an
// index of one in another without checking it.
struct SlotsData {
  std::vector<std::string> version;
  std::vector<Shared<Slot>> slots;
  std::vector<UnlocksInformation> unlocksInformation;
  BOOST_DESCRIBE_CLASS(SlotsData, (), (version, slots, unlocksInformation), (), ())
};

// The whole path of one round in a single record: the stages, their machines, and both shops. The
// missions themselves are not in it; they stand in QuestChallengesMissionsData, one machine at a
// time.
struct QuestChallengesLobbyData : convertableObjects {
  std::string activityLogID;
  DateTime endDate, endDateCollectFromStore;
  int groupId = 0;
  bool isQuestChallenges = false;
  int pointsReward = 0;  // all that the player has
  int pointsRewardToUnlock = 0, questCounter = 0;
  int roundIndex = 0, amountOfRounds = 0;
  // Has three states: yes, no, and not told. Testing the optional itself asks only whether it was
  // told, so an optional that holds false still tests as true.
  std::optional<bool> hasNextRound;
  // Null until it is filled, so test it before reaching for the slots.
  Shared<SlotsData> slotsData;
  // Held by value, so a pointer or reference to a stage is lost when the list is replaced or
  // grows.
  std::vector<StageData> stagesData;
  std::vector<int> storeItems;  // of the feature store: points for money
  bool isPossibleToAdvanceNextRound = false;
  std::vector<Shared<Vora::FeatureStore::MarketObject>> store;  // prizes for points
  BOOST_DESCRIBE_CLASS(QuestChallengesLobbyData, (convertableObjects),
                       (activityLogID, endDate, endDateCollectFromStore, groupId, isQuestChallenges, pointsReward,
                        pointsRewardToUnlock, questCounter, roundIndex, amountOfRounds, hasNextRound, slotsData,
                        stagesData, storeItems, isPossibleToAdvanceNextRound, store),
                       (), ())
};

// ---- The missions of one machine ----

struct QuestMissionData : convertableObjects {
  // The description takes its names from the members, so the capital A is part of this field's
  // described name. The lobby and missions records spell theirs activityLogID.
  std::string ActivityLogId;
  int id = 0, iconVar = 0;
  bool enable = false;
  std::string text, category;
  int timeOut = 0;
  bool showLeft = false;
  int uniqueId = 0, difficulty = 0, pointsReward = 0;
  // num comes first and numLeft second in Progress, though they are declared the other way round.
  // Both are 64 bits wide.
  std::int64_t numLeft = 0, num = 0;
  bool isComplete = false;
  bool completedNow = false;  // until the game has shown it
  std::optional<bool> isCollectedReward, disabledByDifficulty;
  // An empty value is not the same as 0: it says that the mission came without this setting.
  std::optional<int> unlockByCompleteDifficulty, maxRepetitions, multipleTime, stampTypeId;

  // Built from the two counters on each call and not stored. The order matters: both have the same
  // type, so swapping them would still compile and give a wrong progress.
  TaskProgress Progress() const { return {num, numLeft}; }

  BOOST_DESCRIBE_CLASS(QuestMissionData, (convertableObjects),
                       (ActivityLogId, id, iconVar, enable, text, category, timeOut, showLeft, uniqueId, difficulty,
                        pointsReward, numLeft, num, isComplete, completedNow, isCollectedReward,
                        unlockByCompleteDifficulty, maxRepetitions, multipleTime, disabledByDifficulty, stampTypeId),
                       (), ())
};

// One machine's stage with its missions. gameId and stageIndex have the same names as in
// StageData, where the lobby lists the stage without them.
struct QuestSlotStageData {
  int gameId = 0, stageIndex = 0;
  std::vector<QuestMissionData> tasksList;
  // Stored as its own value; AreAllComplete works from the missions instead, and nothing here
  // keeps the two equal after a mission changes.
  bool completedAll = false;

  // Stops at the first mission that is not complete: true, true, false gives false. An empty list
  // gives true, so a stage whose missions have not been filled in also counts as complete here.
  bool AreAllComplete() const { return std::ranges::all_of(tasksList, &QuestMissionData::isComplete); }

  BOOST_DESCRIBE_CLASS(QuestSlotStageData, (), (gameId, stageIndex, tasksList, completedAll), (), ())
};

// Carries a single stage, where the lobby's record carries the list. The points, the quest counter
// and the round are repeated, so this record can be read without the lobby's.
struct QuestChallengesMissionsData : convertableObjects {
  int groupId = 0;
  std::string activityLogID;
  bool isQuestChallenges = false;
  DateTime endDate;
  int pointsReward = 0, questCounter = 0, roundIndex = 0;
  // Null by default; test it before asking for the missions or calling AreAllComplete.
  Shared<QuestSlotStageData> currentStageData;
  bool isPossibleToAdvanceNextRound = false;
  BOOST_DESCRIBE_CLASS(QuestChallengesMissionsData, (convertableObjects),
                       (groupId, activityLogID, isQuestChallenges, endDate, pointsReward, questCounter, roundIndex,
                        currentStageData, isPossibleToAdvanceNextRound),
                       (), ())
};

// ---- Questions ----

struct ServerRequestWithGameID : convertableObjects {
  // The default of 0 lets the record be made without arguments. explicit keeps a bare number from
  // turning into a request unnoticed.
  explicit ServerRequestWithGameID(int gameId = 0) : gameId(gameId) {}
  // Needs no initial value of its own, since the constructor sets it in either case.
  int gameId;
  BOOST_DESCRIBE_CLASS(ServerRequestWithGameID, (convertableObjects), (gameId), (), ())
};

// Names the stage by its index and not by a gameId, so pass StageData::stageIndex and not the
// machine's number.
struct CollectStageReward : convertableObjects {
  explicit CollectStageReward(int stageIndex = 0) : stageIndex(stageIndex) {}
  int stageIndex;
  BOOST_DESCRIBE_CLASS(CollectStageReward, (convertableObjects), (stageIndex), (), ())
};

// ---- The design ----

struct QuestMarketDesigner {
  // The text holds {value} literally, and nothing here fills it in. A replacement text needs the
  // same mark wherever the round is to appear.
  std::string TradeRibbonText = "Reach Round {value}\nto Unlock";
  BOOST_DESCRIBE_CLASS(QuestMarketDesigner, (), (TradeRibbonText), (), ())
};

struct QuestCurrencyIncomingExperienceObjectDesigner {
  // A colour as text, with the leading #; it is not checked here.
  std::string RaysColorHex = "#FFF900";
  BOOST_DESCRIBE_CLASS(QuestCurrencyIncomingExperienceObjectDesigner, (), (RaysColorHex), (), ())
};

// The initial values serve as the design until something overwrites them. The two nested parts are
// named like their types, so their types are written with the full path: inside this struct the
// short name means the member.
struct QuestChallengesDesign : convertableObjects {
  std::string currencyName = "Sunflowers";
  // These have no colour to begin with, so empty text has to be expected.
  std::string confettiStartColor, confettiEndColor;
  ::objectLogic::QuestMarketDesigner QuestMarketDesigner;
  ::objectLogic::QuestCurrencyIncomingExperienceObjectDesigner QuestCurrencyIncomingExperienceObjectDesigner;
  float TutorialStartDelay = 2;
  float MarketCurrencyWidgetOpenTimeDuration = 4;
  float IncomingExperienceObjectSoundVolume = 0.5f;
  int IncomingExperienceObjectInstantiationsLimit = 10;  // of one flight
  bool UseMilestonePositionAsIncomingExperienceSource = true;
  BOOST_DESCRIBE_CLASS(QuestChallengesDesign, (convertableObjects),
                       (currencyName, confettiStartColor, confettiEndColor, QuestMarketDesigner,
                        QuestCurrencyIncomingExperienceObjectDesigner, TutorialStartDelay,
                        MarketCurrencyWidgetOpenTimeDuration, IncomingExperienceObjectSoundVolume,
                        IncomingExperienceObjectInstantiationsLimit, UseMilestonePositionAsIncomingExperienceSource),
                       (), ())
};

}  // namespace objectLogic
