#pragma once

#include "records/GameState.h"
#include "records/design/AppDesign.h"

namespace Vora::TournamentRoyal {

// All zero when the server has sent none.
inline const objectLogic::TournamentRoyalDesign& Design() {
  return objectLogic::ManagerDesignUnity::Current(&objectLogic::ManagerDesignUnity::tournamentRoyalDesign);
}

}  // namespace Vora::TournamentRoyal
