#include "desk/game/Turns.h"

#include "engine/basics/Random.h"

namespace desk {
namespace {

constexpr int SpinsPerTurn = 40;

Json& SpinsInPeace(Casino& casino) {
  return casino.GetPlayer()["spinsInPeace"];
}

}  // namespace

// Levels come fast at first, each with its news, and leave no peace. What is found comes along with these, then, or it
// never would.
bool HasTurn(Casino& casino, int oneIn) {
  if (!casino.MayInterrupt("turns")) return true;
  Player& player = casino.GetPlayer();
  std::int64_t inPeace = SpinsInPeace(casino).Int();
  bool comesAlong = player["spinBringsPage"].Bool() && player["spinsWithoutFind"].Int() >= SpinsPerTurn;
  if (inPeace < SpinsPerTurn && !comesAlong) return false;
  if (inPeace <= SpinsPerTurn && engine::Random::Int(0, oneIn) > 0) return false;
  TakeTurn(casino);
  player["spinsWithoutFind"] = 0;
  return true;
}

void TakeTurn(Casino& casino) {
  Json& inPeace = SpinsInPeace(casino);
  inPeace = std::max<std::int64_t>(inPeace.Int() - SpinsPerTurn, -SpinsPerTurn);
  casino.GetPlayer()["spinBringsPage"] = true;
}

void AnswerTurns(Casino& casino) {
  casino.OnSpin([&casino](Spin& spin, Player& player) {
    player["spinBringsPage"] = false;
    if (spin.isFree) return;
    Add(player["spinsWithoutFind"], 1);
    if (SpinsInPeace(casino).Int() < SpinsPerTurn) Add(SpinsInPeace(casino), 1);
  });
}

}  // namespace desk
