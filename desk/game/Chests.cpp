// Chests that are found while spinning, one at a time, and open after a wait.
#include "desk/game/Casino.h"
#include "desk/game/Gifts.h"
#include "desk/game/Turns.h"

namespace desk {
namespace {

struct ChestKind {
  int id, bets;
  std::int64_t wait;
};
// The order here is the order of finding: FindChest takes chestsFound modulo three, so the ids
// come as 2, 1, 3 and then 2 again, worth 8, 16 and 35 usual bets.
constexpr std::array<ChestKind, 3> Kinds{
    {{2, gifts::Chests[0], 10 * Minute}, {1, gifts::Chests[1], Hour}, {3, gifts::Chests[2], 4 * Hour}}};
constexpr int SpinsForAChest = 60;

Json Describe(const Json& chest) {
  return Json::Object{{"id", chest["id"]},
                      {"active", true},
                      {"totalWin", chest["coins"]},
                      {"timeLeftInterval", TimeTo(chest["opens"])}};
}

void FindChest(Casino& casino, Spin& spin, Player& player) {
  bool isInStory = player["playsChallenge"].Bool();  // there the game shows none
  if (!casino.IsOpen("chests") || player.Has("chest") || spin.isFree || isInStory) return;
  Add(player["spinsWithoutChest"], 1);
  int odds = player["chestsFound"].Int() > 0 ? UsualOdds : ForSure;
  // Below 60 counted spins no turn is asked for. A refused turn leaves the count standing, so the
  // next paid spin tries again.
  if (player["spinsWithoutChest"].Int() < SpinsForAChest || !HasTurn(casino, odds)) return;
  TakeTurn(casino);  // it comes again once it opens
  const ChestKind& kind = Kinds[player["chestsFound"].Int() % Kinds.size()];
  player.Forget("spinsWithoutChest");
  Add(player["chestsFound"], 1);
  // The coins are fixed at the level of the find, so a level gained during the wait doesn't change
  // them.
  player["chest"] =
      Json::Object{{"id", kind.id}, {"coins", kind.bets * UsualBet(LevelOf(player))}, {"opens", Now() + kind.wait}};
  At(spin.answer, "retentionBoxChest") = Describe(player["chest"]);
}

}  // namespace

void AnswerChests(Casino& casino) {
  casino.OnLogin([](Json& answer, Player& player) {
    if (player.Has("chest")) At(answer, "user/retentionBoxChest") = Describe(player["chest"]);
  });
  casino.OnSpin(FindChest);
  casino.On("vorastore/collect_retention_box", [](Player& player) -> Json {
    const Json chest = player.Has("chest") ? player["chest"] : Json();
    // A claim up to two seconds early is accepted, as the countdown on the phone may run out a
    // little sooner.
    if (chest.IsNull() || chest["opens"].Int() > Now() + 2 * Second) return Refusal("no chest is open");
    // Forgotten before it is paid, so that a second request finds no chest. The copy above still
    // holds the coins.
    player.Forget("chest");
    return Collected(player, chest["coins"].Int());
  });
}

}  // namespace desk
