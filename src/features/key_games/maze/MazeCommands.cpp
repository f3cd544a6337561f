/*
 * Sends the maze's requests and opens its screen. MazeCommand picks the regular or first-time
 * endpoint and turns down an answer without stage data. Opening has two halves: OpenWhenProvided
 * is told which prefab to use, while AskForState fetches the state, which OnState stores before it
 * calls Provide.
 */
#include "features/key_games/maze/MazeCommands.h"

#include "core/log.h"
#include "features/key_games/maze/MazeService.h"
#include "network/NobodyWaits.h"
#include "records/AssetBundleControllerType.h"
#include "ui/PopupTurns.h"

namespace Features::Maze {

std::string MazeCommand::EndPoint() const {
  return Service().IsSpecialMiniGamesFTUE ? _firstTime : _regular;
}

bool MazeCommand::IsDataValid(const Answer& answer, std::string& message) const {
  if (!answer->usersStageData) message = "usersStageData is missing";
  return message.empty();
}

void UnlockItemDataCommand::InternalExecute() {
  if (_lock.IsPending()) return;
  // One timer with two handles. An answer after 2 seconds kills it through _ownLock, which frees
  // the shared _lock for the next door. An answer after 6 finds its own timer run out and leaves
  // alone a lock that another door has taken since.
  _lock = _ownLock = After(LockSeconds, nullptr, [] {});  // keeps no command: whoever waits for it has its answer
  MazeCommand::InternalExecute();
}

void UnlockItemDataCommand::ModifyHttpRequest(const Request& request) {
  auto body = std::make_shared<MazeEncounterItemCollect>();
  body->itemIndex = _itemIndex;
  request->addRawData(body);
}

void OpenMazeCommand::InternalExecute() {
  if (IsOpening(PopupName)) return log::Warning("OpenMazeCommand: Already Opening Maze");
  if (IsUpOrComing(PopupName, _showLoadingScreen))
    return log::Warning("OpenMazeCommand: Maze Already in Popup Manager");

  constexpr auto Package = AssetBundleControllerType::MAZE;
  OpenWhenProvided(
      {.package = Package,
       .templateName = MAZE_PREFAB_NAME,
       .request = Passing(
           Popup::New()->WithName(PopupName)->WithNotification(PopupShowNotification::All)->WithBundleType(Package)),
       .wait = _showLoadingScreen ? Wait::AfterTap : Wait::Unseen,
       .failureTexts = {.missing = Format("OpenMazeCommand: Couldn't find Maze prefab named '{0}' in asset bundle!",
                                          MAZE_PREFAB_NAME)}});
  AskForData({this, &OpenMazeCommand::AskForState});
}

// Once what was done at the last visit has its answer: after a lost connection this could be told how it was before.
void OpenMazeCommand::AskForState(Action<> onFailed) {
  // Looks again every 0.1 seconds and hands on the same onFailed, so a failure after the wait is
  // still reported.
  if (Service().IsChanging()) return void(After(0.1, nullptr, {this, [=, this] { AskForState(onFailed); }}));
  // Lives until the function returns, so the request is sent while it holds. It applies when no
  // loading screen is shown.
  NobodyWaits unseen(!_showLoadingScreen);
  New<GetMazeStateDataCommand>()
      ->WithResponseHandler({this, &OpenMazeCommand::OnState})
      .WithErrorHandler(onFailed)
      .Execute();
}

void OpenMazeCommand::OnState(std::shared_ptr<MazeStateData> state) {
  // Has to come before Provide, or the screen could open on the old state.
  Service().UpdateStateData(state);
  Provide({});
}

}  // namespace Features::Maze
