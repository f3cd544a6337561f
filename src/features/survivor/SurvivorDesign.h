#pragma once

#include "records/GameState.h"
#include "records/design/AppDesign.h"

namespace Vora::TournamentRoyal {

// All zero when the server has sent none.
inline objectLogic::TournamentRoyalDesign Design() {
  auto all = GameState::AppDesign ? GameState::AppDesign->managerDesignUnity : nullptr;
  return all && all->tournamentRoyalDesign ? *all->tournamentRoyalDesign : objectLogic::TournamentRoyalDesign();
}

}  // namespace Vora::TournamentRoyal
