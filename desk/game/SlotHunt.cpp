// A hunt for every week, on four machines: three, four or five items in one spin win a gift.
#include "desk/game/Openings.h"
#include "desk/game/Prizes.h"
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
  Json::List prizes{CoinsPrize(std::array{20, 80, 400}.at(items - FewestToWin) * UsualBet(LevelOf(player)))};
  if (items > FewestToWin) prizes.push_back(EnvelopePrize(items - FewestToWin));
  return prizes;
}

// One at most on each reel; higher bets find more.
void HideItems(Casino& casino, Spin& spin, Player& player) {
  if (spin.isFree || !IsHunted(player, spin.machine)) return;
  std::int64_t usual = UsualBetOnArrival(player);
  std::int64_t wished = std::exchange(player["huntItemsNext"], {}).Int();
  std::int64_t percent = spin.totalBet < usual / 2 ? 0 : std::min<std::int64_t>(10 + 3 * spin.totalBet / usual, 22);
  Json::List cells;
  for (int reel = 0; reel < Reels; ++reel)
    if (wished ? reel < wished : engine::Random::Int(0, 100) < percent)
      cells.push_back(Json::Object{{"col", reel}, {"row", engine::Random::Int(0, Rows)}});
  if (std::ssize(cells) >= FewestToWin && !wished && !HasTurn(casino)) cells.resize(FewestToWin - 1);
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
    if (!IsRunning(player)) return;
    std::int64_t usual = UsualBet(LevelOf(player));
    At(data, "slotsHuntQualifiedBets") = Json::List{0, usual / 2, 4 * usual};
    At(data, "slotHuntBetsByRange") = BetRanges(usual / 2, 4 * usual);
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
