/*
 * Leads the footer button's Open to the tournaments hall by way of the lobby stage.
 */
#include "features/tournaments/LobbyTournamentsBtn.h"

#include "engine/content/Describe.h"
#include "slots/tiles/LobbyStage.h"

namespace Lobby::Footer {

REGISTER_COMPONENT(LobbyTournamentsBtn);

void LobbyTournamentsBtn::Open() {
  LobbyStage::OpenTournamentsHall();
}

}  // namespace Lobby::Footer
