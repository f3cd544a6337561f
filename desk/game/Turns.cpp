#include "desk/game/Turns.h"

#include "engine/basics/Random.h"

namespace desk {
namespace {

constexpr int SpinsPerTurn = 40;

Json& SpinsInPeace(Casino& casino) {
  return casino.GetPlayer()["spinsInPeace"];
}

}  // namespace

// Who has been spared for long doesn't leave it to chance.
bool HasTurn(Casino& casino) {
  constexpr int Waiting = 4;
  if (!casino.MayInterrupt("turns")) return true;
  std::int64_t inPeace = SpinsInPeace(casino).Int();
  if (inPeace < SpinsPerTurn || (inPeace == SpinsPerTurn && engine::Random::Int(0, Waiting) > 0)) return false;
  TakeTurn(casino);
  return true;
}

void TakeTurn(Casino& casino) {
  Json& inPeace = SpinsInPeace(casino);
  inPeace = std::max<std::int64_t>(inPeace.Int() - SpinsPerTurn, -2 * SpinsPerTurn);
}

void AnswerTurns(Casino& casino) {
  casino.OnSpin([&casino](Spin& spin, Player&) {
    if (!spin.isFree && SpinsInPeace(casino).Int() < SpinsPerTurn) Add(SpinsInPeace(casino), 1);
  });
}

}  // namespace desk
