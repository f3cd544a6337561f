// The tasks that award keys: fetched for the widget, and kept up to date by two pushes.
#include "core/log.h"
#include "features/key_games/maze/MazeService.h"
#include "kit/AskUntilAnswered.h"
#include "network/HttpProvider.h"
#include "network/socketProvidor.h"

namespace Features::Maze {

using namespace MiniGame::Data;
using MiniGame::EventOfLogin;

namespace {

void Complain(const std::string& text) {
  log::Error("MazeService - " + text);
}

}  // namespace

// Binds the two pushes to this service only when the login's event is a maze. The test has to come
// before the assignments: with no event, no client data or another game's type, neither delegate
// may be touched.
void MazeService::InitializeChallenges() {
  auto event = EventOfLogin();
  if (!event || !event->clientData || event->clientData->GameType != MgClientData::Type::Maze) return;
  using enum socketDelegateEnum;
  socketProvidor::socketDelegate(UPDATE_MINIGAME_CHALLENGES_DATA) = {this, &MazeService::OnMazeUpdateChallengeData};
  socketProvidor::socketDelegate(UPDATE_MINIGAME_TASK_PROGRESS) = {this, &MazeService::OnUpdateProgressTask};
}

bool MazeService::IsChallengesActive() const {
  return EventOfLogin() && EventOfLogin()->challengeAvailable;
}

// Gives none before a list has come, for a list that carries an error text, and when no task is
// open, so callers must test the result.
MazeService::Task MazeService::GetCurrentTask() const {
  if (!Challenges || (Challenges->error && !Challenges->error->empty())) return {};
  return Challenges->FirstOpenTask();
}

// With the challenges inactive nothing is sent and the callback never runs. Otherwise it runs
// after the first good answer.
void MazeService::GetChallengesData(Action<> callback) {
  if (!IsChallengesActive()) return;
  // A failed try goes back through onFailed to AskUntilAnswered and leaves the held list as it
  // was.
  AskUntilAnswered([=, this](Action<> onFailed) {
    auto take = [=, this](std::shared_ptr<MiniGameChallenges> answer,
                          std::shared_ptr<objectLogic::HttpAPIError> error) {
      if (answer && !error) {
        // Stored before the callback runs, because the widget's callback reads the list back
        // through GetCurrentTask.
        Challenges = answer;
        return callback();
      }
      Complain(error ? "There is an error on the request for the challenges error - " + error->ToString()
                     : "The challenges object data is not as expected.");
      onFailed();
    };
    HttpProvider::PostData<MiniGameChallenges>(MazeServerApiEndPoints::GET_MAZE_CHALLENGES_DATA, nullptr,
                                               http::requestType::Cached)
        ->onResult(take)
        ->Send();
  });
}

// A new list means that the task at hand is done.
void MazeService::OnMazeUpdateChallengeData(Push data, PushError error) {
  if (error) return Complain("There is an error with the UpdateChallenge socket response error: " + error->ToString());
  auto pushed = std::dynamic_pointer_cast<MiniGameChallenges>(data);
  if (!pushed) return Complain("The data object is not as expected from the Update Challenge Data socket");
  // The old list is still held here, and the order matters: its open task, say with 3 left, is set
  // to 0 and announced before the new list takes over. The other way round, the first task of the
  // new list would be marked as done.
  if (auto done = GetCurrentTask()) {
    done->numLeft = 0;
    UpdateTask(done);
  } else if (Challenges) {
    Complain("all the tasks was already completed and the socket still emit.");
  }
  // The new list is not announced. Its first open task appears when a widget next asks for it, for
  // instance on a change of bet.
  Challenges = pushed;
}

// Swaps one task of the held list for the pushed one with the same id and tells the listeners. A
// push that comes before any list, or whose id is not in it, is dropped without a log.
void MazeService::OnUpdateProgressTask(Push data, PushError error) {
  if (error)
    return Complain("There is an error with the UpdateProgressTask socket response error: " + error->ToString());
  Task pushed = std::dynamic_pointer_cast<MiniGameTask>(data);
  if (!pushed) return Complain("The data object is not as expected from the Update Progress task socket");
  if (!Challenges) return;
  // The list may hold empty entries, so the task is tested before its id is read.
  auto held = std::ranges::find_if(Challenges->tasksList, [&](auto& task) { return task && task->id == pushed->id; });
  if (held == Challenges->tasksList.end()) return;
  *held = pushed;
  UpdateTask(pushed);
}

}  // namespace Features::Maze
