// A hunt for every week, on four machines: three, four or five items in one spin win a gift.
#include "desk/game/Gifts.h"
#include "desk/game/Openings.h"
#include "desk/game/Tasks.h"
#include "desk/game/Turns.h"
#include "engine/basics/Random.h"

namespace desk {
namespace {

constexpr int Machines[] = {1101, 1119, 1121, 1126};  // with five reels of three rows
constexpr int FromLevel = OpensAt("slot hunt"), Reels = 5, Rows = 3, FewestToWin = 3;
constexpr std::int64_t Week = 7 * Day;

// Only a login tells of a hunt.
bool IsRunning(Player& player) {
  return Now() < player["huntEnds"].Int();
}

bool IsHunted(Player& player, std::int64_t machine) {
  return IsRunning(player) && std::ranges::count(Machines, machine) > 0;
}

Json::List PrizesFor(Player& player, int items) {
  Json::List prizes{CoinsPrize(gifts::Hunt.at(items - FewestToWin) * UsualBet(LevelOf(player)))};
  if (items > FewestToWin) prizes.push_back(EnvelopePrize(items - FewestToWin));
  return prizes;
}

// For each reel that shows an item, of 100. Higher bets find more.
std::int64_t ChanceOf(std::int64_t bet, Player& player) {
  std::int64_t usual = UsualBetOnArrival(player);
  if (bet < LeastBetToFind(player)) return 0;
  return bet < usual / 2 ? 5 : std::min<std::int64_t>(10 + 3 * bet / usual, 22);
}

// What chance has hidden comes with the next turn, the best of it; until then too few items show to win.
std::int64_t CountItems(Casino& casino, std::int64_t chance, Player& player) {
  if (Json wished = std::exchange(player["huntItemsNext"], {}); !wished.IsNull()) return wished.Int();
  std::int64_t items = 0;
  for (int reel = 0; reel < Reels; ++reel) items += engine::Random::Int(0, 100) < chance;
  Json& due = player["huntItemsDue"];
  if (items >= FewestToWin) due = std::max(due.Int(), items);
  if (chance == 0 || due.Int() == 0 || !HasTurn(casino)) return std::min<std::int64_t>(items, FewestToWin - 1);
  return std::exchange(due, {}).Int();
}

// One at most on each reel.
void HideItems(Casino& casino, Spin& spin, Player& player) {
  if (spin.isFree || !IsHunted(player, spin.machine)) return;
  std::vector<int> reels{0, 1, 2, 3, 4};
  engine::Random::Shuffle(reels);
  reels.resize(CountItems(casino, ChanceOf(spin.totalBet, player), player));
  Json::List cells = ListOf(reels, [](int reel) {
    return Json::Object{{"col", reel}, {"row", engine::Random::Int(0, Rows)}};
  });
  At(spin.answer, "slotsHuntItems") = Json::Object{{"countOfHuntItems", cells.size()}, {"coordinates", cells}};
  if (int items = static_cast<int>(cells.size()); items >= FewestToWin)
    SendPrizes(casino, PrizesFor(player, items), "slotsHuntSpin");
}

}  // namespace

void AnswerSlotHunt(Casino& casino) {
  casino.OnLogin([&casino](Json& answer, Player& player) {
    std::int64_t ends = (Now() / Week + 1) * Week;
    player["huntEnds"] = casino.MayInterrupt("slot hunt") && LevelOf(player) >= FromLevel ? ends : 0;
    At(answer, "user/enableBySwitch/slotHuntBetsWeight") = IsRunning(player);
    At(answer, "user/slotsHuntData") = Json::Object{{"available", IsRunning(player)}, {"endDate", DateText(ends)}};
  });
  casino.OnDocument("machines", [](Json& catalogue, Player& player) {
    for (Json& tile : At(catalogue, "slots").MakeList())
      At(tile, "isSlotInSlotsHunt") = IsHunted(player, std::stoi(tile["id"].Text()));
  });
  casino.OnDocument("game data", [](Json& data, Player& player) {
    std::int64_t usual = UsualBet(LevelOf(player));
    if (IsRunning(player)) At(data, "slotsHuntQualifiedBets") = Json::List{0, usual / 2, 4 * usual};
  });
  NameLeastBetToFind(casino, [&casino](Json& data, std::int64_t least, std::int64_t usual) {
    if (IsRunning(casino.GetPlayer())) At(data, "slotHuntBetsByRange") = BetRanges(least, 4 * usual);
  });
  casino.OnSpin(HideItems);
  casino.On("lounge/get_slots_hunt_reward_list", [](const Json& question, Player& player) {
    Json::List tiers = ListOf(FewestToWin, Reels + 1, [&](int items) {
      return Json::Object{{"amountOfHuntItems", items}, {"availablePrizes", PrizesFor(player, items)}};
    });
    return Json::Object{{"isSlotInSlotsHunt", IsHunted(player, question["gameId"].Int())}, {"rewardList", tiers}};
  });
}

}  // namespace desk
