// What the maze asks of the server, and how its screen is opened.
#pragma once

#include "kit/OpenPopupCommand.h"
#include "network/HttpCommand.h"
#include "records/key_games/MazeRecords.h"

namespace Features::Maze {

// Each request has a twin for the first-time maze, and is answered with the whole state.
class MazeCommand : public HttpCommand<MazeStateData> {
 protected:
  MazeCommand(const char* regular, const char* firstTime) : _regular(regular), _firstTime(firstTime) {}

 private:
  std::string EndPoint() const override;
  http::requestType RequestType() const override { return http::requestType::Cached; }
  bool IsDataValid(const Answer& answer, std::string& message) const override;

  const char *_regular, *_firstTime;
};

struct GetMazeStateDataCommand : MazeCommand {
  GetMazeStateDataCommand()
      : MazeCommand(MazeServerApiEndPoints::MAZE_GET_STATE, MazeServerApiEndPoints::SPECIAL_MAZE_FTUE_GET_STATE) {}
};

struct AdvanceNextStageDataCommand : MazeCommand {
  AdvanceNextStageDataCommand()
      : MazeCommand(MazeServerApiEndPoints::MAZE_ADVANCE_NEXT_STAGE,
                    MazeServerApiEndPoints::SPECIAL_MAZE_FTUE_ADVANCE_NEXT_STAGE) {}
};

// One door at a time: until it is answered, or for five seconds, any other does nothing and tells nobody.
class UnlockItemDataCommand : public MazeCommand {
 public:
  explicit UnlockItemDataCommand(int itemIndex)
      : MazeCommand(MazeServerApiEndPoints::MAZE_UNLOCK_ITEM, MazeServerApiEndPoints::SPECIAL_MAZE_FTUE_UNLOCK_ITEM),
        _itemIndex(itemIndex) {}

 private:
  static constexpr double LockSeconds = 5;

  void InternalExecute() override;
  void ModifyHttpRequest(const Request& request) override;
  void HandleResponse(const Answer&) override { _ownLock.Kill(); }

  static inline Job _lock;
  Job _ownLock;  // by the time of a late answer there may be another's
  int _itemIndex;
};

// Opens the screen with a fresh state.
class OpenMazeCommand : public OpenPopupCommand<OpenMazeCommand> {
 public:
  static constexpr const char* MAZE_PREFAB_NAME = "VoraMaze";
  static constexpr const char* PopupName = "MAZE_MAIN_SCREEN_POPUP";

  OpenMazeCommand() { _showPopupState = SHOW_POPUP_STATE::ADD_GLOBAL_POPUP; }
  OpenMazeCommand& WithShowLoadingScreen(bool isShown) { return Set(_showLoadingScreen, isShown); }
  OpenMazeCommand& SetPopupOpenState(SHOW_POPUP_STATE state) { return WithShowPopupState(state); }

 private:
  void InternalExecute() override;
  void AskForState(Action<> onFailed);
  void OnState(std::shared_ptr<MazeStateData> state);

  bool _showLoadingScreen = false;
};

}  // namespace Features::Maze
