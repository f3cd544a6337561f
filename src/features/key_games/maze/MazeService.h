// Knows whether a maze runs and where the player stands in it, counts the keys, opens doors, and holds the prizes until
// the screen has shown them.
#pragma once

#include "core/OfLogin.h"
#include "core/TimeLeft.h"
#include "features/key_games/KeyEvent.h"
#include "kit/Latest.h"
#include "player/balance/PrizeMessageService.h"
#include "records/inbox/Message.h"
#include "records/key_games/MazeRecords.h"

namespace objectLogic {
struct SocketAPIerror;
}

namespace Features::Maze {

class MazeMainScreenViewController;
class MazeSideButtonViewController;

// The coins behind a door.
struct MazeMessage : objectLogic::Message {
  int DoorIndex = 0;
};

class MazeService : public VoraSingleton<MazeService>, public IPrizeMessageSubscriber {
 public:
  using State = Shared<Maze::MazeStateData>;
  using Task = Shared<MiniGame::Data::MiniGameTask>;

  static constexpr const char* COUPON_SOURCE = "mini_game_picker";
  static constexpr const char* MAZE_ROUND_POPUP = "Maze_Rounds_Popup";

  Shared<Maze::MazeLoginData> MazeLoginData;  // none: this login has no maze
  OfLogin<State> MazeStateData;               // the answer to the last opening or advance
  State UnlockItemData;                       // and to the last door
  std::int64_t GrandPrize = 0;                // with the next, kept over an advance: a completed round shows its own
  Prizes GrandAvailablePrizesOnComplete;
  std::vector<PrizeMessage> RewardedMessages;
  int AvailableKeys = 0;
  bool ShouldOpenMazeScreenOnKeyReceived = true;
  bool IsSpecialMiniGamesFTUE = false;
  OfLogin<Shared<MiniGame::Data::MiniGameChallenges>> Challenges;
  Event<const Task&> UpdateTask;

  void Initialize();
  void UpdateStateData(const State& state);
  void UpdateKeys(int keyAmount, const convertableObjects& answer);

  // ---- Where things stand
  std::int64_t GetMazeTimeLeft() const { return MillisecondsUntil(DateOf(MazeLoginData->endTime)); }
  bool IsActive() const;
  bool IsPlayable() const { return IsActive() && !HasUserFinishedMazeFeature(); }
  bool ShouldShowMazeStageTutorial() const;
  bool IsFirstTimeUserState() const { return MiniGame::IsBeforeFirstKey(Position()); }
  bool HasUserFinishedMazeFeature() const { return MiniGame::IsOfType(Position(), "finish"); }
  bool IsUserInStartStage() const { return MiniGame::IsOfType(Position(), "start"); }
  bool IsUserInPopupStage() const { return MazeStateData && MiniGame::IsSaleStage(MazeStateData->stageData); }
  int GetCurrentRound() const;      // -1 without a state
  int GetTotalStagesCount() const;  // of those with doors; -1 without a state
  static std::optional<int> GetEventCounterGetEventCounter();

  // ---- Playing
  bool IsChanging() const { return _change.use_count() > 1; }  // a door or an advance waits for its answer
  void OpenFromButton();
  void UnlockItem(int doorIndex, Action<int, State> callback);
  // At a sale stage the callback waits until the sale has gone.
  void AdvanceNextStage(Action<> callback, Action<> onFailed);
  void OpenSalePopupByID(const std::string& salePopupID, Action<> onEnd = {});
  // Unless the screen has closed.
  void OpenRounds(const Ref<MazeMainScreenViewController>& screen, Action<> onFailed, Action<> onAnswer = {});
  void RemoveMazeSideButton();

  // ---- Prizes, in MazeServicePrizes.cpp
  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;
  void ClaimIndexRelatedRemainingRewards(const Ref<Object>& prizeTransform, int doorIndex);
  void ClaimAnyRemainingRewards(const Ref<Object>& prizeTransform = {});

  // ---- The challenges that award keys, in MazeServiceChallenges.cpp
  bool IsChallengesActive() const;
  Task GetCurrentTask() const;
  void GetChallengesData(Action<> callback);

  static void PlayMazeSound(const SoundControlPtr& sound) { MiniGame::PlayKeyGameSound(sound); }
  static void StopMazeSoundViaSoundControl(const SoundControlPtr& sound) { MiniGame::StopKeyGameSound(sound); }

 private:
  using Push = std::shared_ptr<convertableObjects>;
  using PushError = std::shared_ptr<objectLogic::SocketAPIerror>;

  void InitializeMaze();
  void InitializeMazeService(bool isReceivedMiniGamesFTUE);
  void CheckForMiniGamesFTUE(const std::vector<std::string>& unlocked);
  void RegisterEvents();
  void RemoveEvents();
  void InitMazeState();
  bool StoreState(const State& state);  // false: what is known is newer
  void HandleMazeStateDataResponseOnLogin(const State& state);
  void LookAgain(int doorIndex, Action<State> open);
  void OnMovedScene(const std::string& sceneName);
  Shared<MazeUserStageData> Position() const { return MazeStateData ? MazeStateData->usersStageData : nullptr; }

  void OnMazeSpinResponseSocketReceived(Push data, PushError error);
  void CreateIncomingKeyExperience();
  void FlyKey();

  void HoldDoorPrize(const Maze::MazeStateData& answer, int doorIndex);
  void Hold(const PrizeMessage& message);
  void TakeBalance(const Maze::MazeStateData& answer);
  static void ClaimMessageRewards(const std::vector<PrizeMessage>& messages, const Ref<Object>& prizeTransform);

  void InitializeChallenges();
  void OnMazeUpdateChallengeData(Push data, PushError error);
  void OnUpdateProgressTask(Push data, PushError error);

  Latest _latestState, _latestDoor;
  std::shared_ptr<bool> _change = std::make_shared<bool>();  // held by what waits for its answer
  std::set<int> _doubtfulDoors;  // their answers were lost, and the maze is asked whether they are open
  Ref<MazeSideButtonViewController> _mazeSideButton;
  Ref<Object> _incomingKeyObject;
};

inline MazeService& Service() {
  return MazeService::Instance();
}

}  // namespace Features::Maze
