// Sands of Glory: a battle on a board of tiles pays coins, and its winner gives the free spins their feature.
#include "desk/game/slots/DrawnPrize.h"

namespace desk::slots {
namespace {

enum Feature { WildGladiators, RandomWilds, HighSymbols };
enum Tile { LeftHits = 1, RightHits, Purse };
constexpr int Fighters = 3, FirstPicture = 6, FirstGladiator = 7, Blows = 4, Tiles = 15;

struct SandsOfGlory : DrawnPrizeMachine {
  using DrawnPrizeMachine::DrawnPrizeMachine;

  void Arrange(Round& round) const override {
    if (!round.isFree) return;
    int feature = PrizeOf(round.seat);
    if (feature == RandomWilds) return DropRandomWilds(round);
    for (int row = 0; row < about.rows; ++row)
      for (int reel = 0; reel < about.reels; ++reel) {
        int& symbol = round.window.at[row][reel];
        if (feature == HighSymbols && symbol < FirstPicture) symbol = FirstPicture + round.dice.Below(4);
        if (feature == WildGladiators && symbol >= FirstGladiator && reel > 0) symbol = wild;
      }
  }

  // The tiles come in this order, whichever are picked. The fighter who lands the fourth blow is the prize, and the
  // first tile is a purse, so that the battle always pays.
  void BeginBonus(Round& round) const override {
    std::vector<int> order(Tiles, Purse);
    std::fill_n(std::fill_n(order.begin(), Blows, LeftHits), Blows, RightHits);
    round.dice.Shuffle(order);
    std::swap(order.front(), *std::ranges::find(order, Purse));
    int left = round.dice.Below(Fighters), right = (left + 1 + round.dice.Below(Fighters - 1)) % Fighters;
    round.seat.bonus =
        Json::Object{{"order", Json::List(order.begin(), order.end())}, {"fighters", Json::List{left, right}}};
  }

  // Who comes back fights the same battle from its start.
  Json SpinSelector(const Json&, Seat& seat) const override {
    if (seat.bonus.IsNull()) return {};
    if (!seat.bonus["isPaid"].Bool()) At(seat.bonus, "opened") = Json::List{};
    const Json& fighters = seat.bonus["fighters"];
    return Json::Object{{"players", Json::List{fighters[0].Int() + 1, fighters[1].Int() + 1}}};
  }

  Json Pick(const Json& question, Seat& seat) const override {
    const Json& tile = question["selectedId"];
    if (seat.bonus.IsNull() || tile.Int() < 0 || tile.Int() >= Tiles) return {};
    if (std::ranges::count(seat.bonus["opened"].Elements(), tile) > 0) return {};
    Append(At(seat.bonus, "opened"), tile);

    int seen[Purse + 1] = {}, type = 0;
    for (std::size_t turn = 0; turn < seat.bonus["opened"].Size(); ++turn)
      ++seen[type = static_cast<int>(seat.bonus["order"][turn].Int())];
    const bool isOver = type != Purse && seen[type] == Blows;
    const std::int64_t won = seen[Purse] * seat.totalBet;
    Json::Object answer{{"index", tile},
                        {"type", type},
                        {"left", 100 - 100 * seen[RightHits] / Blows},
                        {"right", 100 - 100 * seen[LeftHits] / Blows},
                        {"amount", type == Purse ? seat.totalBet : 0},
                        {"totalAmount", won},
                        {"completed", isOver}};
    if (!isOver) return answer;

    const Json winner = seat.bonus["fighters"][type - LeftHits];
    At(seat.bonus, "prize") = winner;
    Json lastBlow = seat.bonus;
    if (std::exchange(At(lastBlow, "isPaid"), true).Bool())
      answer["newTotal"] = seat.Coins();  // or the game would count the purses again
    else
      seat.Pay(won);
    answer["freeSpinAmount"] = GivePrize(seat)["freeSpinAmount"];
    answer["freeSpinType"] = winner.Int() + 1;

    // Who has not seen what it brought comes back to it, whichever tile they turn.
    At(lastBlow, "opened") = Json::List(lastBlow["opened"].Size() - 1, -1);
    At(lastBlow, "isDrawn") = true;
    seat.own = lastBlow;
    return answer;
  }

  void PlayBonusStep(Seat& seat) const override { Pick(Json::Object{{"selectedId", seat.dice->Below(Tiles)}}, seat); }
};
REGISTER_MACHINE(SandsOfGlory,
                 {.id = 1124,
                  .title = "Sands of Glory",
                  .unlockLevel = 7,
                  .symbols = UsualSymbols({{11, SymbolKind::Bonus, 5, {}, {0, 2, 4}}}),
                  .payPercent = 77,
                  .bigWinFrom = 4},
                 std::vector<DrawnPrize>{{1, {4}}, {1, {6}}, {1, {3}}});

}  // namespace
}  // namespace desk::slots
