// The maze's place in the side bar and in the lobby's chain.
#include "features/key_games/maze/MazeCommands.h"
#include "features/key_games/maze/MazeService.h"
#include "kit/AfterGifts.h"
#include "kit/TourOfTheDay.h"
#include "player/buttons/SideButtonsManager.h"
#include "selling/sales/ServerPopups.h"

using namespace Features::Maze;

// Tells the caller whether the maze was opened. The tour is asked about only when the tutorial is
// due.
static bool OpenForTour() {
  bool isDue = Service().ShouldShowMazeStageTutorial() && IsTourOfTheDay(OpenMazeCommand::PopupName);
  if (isDue) New<OpenMazeCommand>()->Execute();
  return isDue;
}

void PlugMaze() {
  SideButtonsManager::SetButton(SideButtonType::Maze,
                                {.prefabPath = "Maze/SideButton", .isAvailable = [] { return Service().IsActive(); }});
  // The state arrives some time after login and the screen reads it without a check, so the step
  // waits until it is there. An inactive maze leaves the step at once.
  ServerPopups::SetLobbyStep(LobbyStep::Maze, [] {
    if (!Service().IsActive()) return;
    Features::MiniGame::OpenOnceKnown([] { return bool(Service().MazeStateData); }, [] { AfterGifts(&OpenForTour); });
  });
}
