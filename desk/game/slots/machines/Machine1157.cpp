// Deep Dive Lab: wilds fill a beaker that wins spins under water, with a fourth row and a multiplier that wilds raise
// in turn. Five jackpot symbols stick for re-spins, and their number at the end names the jackpot.
#include "desk/game/slots/Levels.h"
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

constexpr const char *DIVE = "dive", *DEEPER = "deeper";
constexpr int SeaRows = 3, SeaLines = 25, SpinsOfADive = 6, DeepestLevel = 3;
constexpr int FewestSymbols = 5, FixedJackpots[] = {2, 3}, FirstMeter = 7;

// The first half stay in the rows above the water. The others reach the fourth row before they can pay.
std::vector<std::vector<int>> Shapes() {
  std::multimap<int, std::vector<int>> above, below;  // the calmest first
  for (int number = 0; number < 4 * 4 * 4 * 4 * 4; ++number) {
    std::vector<int> shape;
    int steps = 0;
    for (int reel = 0; reel < 5; ++reel) shape.push_back(number >> 2 * reel & 3);
    for (int reel = 1; reel < 5; ++reel)
      steps += static_cast<int>(std::pow(std::abs(shape[reel] - shape[reel - 1]), 4));
    if (shape[0] != shape[4] || shape[1] != shape[3]) steps += 4;
    auto firstWet = std::ranges::find(shape, SeaRows) - shape.begin();
    if (firstWet == 5) above.emplace(steps, shape);
    if (firstWet < 3) below.emplace(steps, shape);
  }
  std::vector<std::vector<int>> shapes;
  for (const auto& half : {above, below})
    std::transform(half.begin(), std::next(half.begin(), SeaLines), std::back_inserter(shapes),
                   [](const auto& ranked) { return ranked.second; });
  return shapes;
}

// What the seat remembers of the water.
struct Water {
  explicit Water(const Seat& seat)
      : fill(Number(seat, "fill")), spinsLeft(Number(seat, "spinsLeft")), level(Number(seat, "level")) {}
  static int Number(const Seat& seat, const char* key) { return static_cast<int>(seat.own[key].Int()); }

  void KeepIn(Seat& seat) const {
    At(seat.own, "fill") = fill;
    At(seat.own, "spinsLeft") = spinsLeft;
    At(seat.own, "level") = level;
  }

  Json Record(bool isAboutToDive) const {
    bool isUnder = spinsLeft > 0;
    return Json::Object{{"breakerBarPercent", isUnder ? 100 : fill},
                        {"multiplierBarPercent", isUnder ? fill : 0},
                        {"isCompletedProgressBar", isUnder},
                        {"underwaterSpinsLeft", spinsLeft},
                        {"underwaterMultiplier", isUnder ? level : 0},
                        {"isUnderwater", isUnder && !isAboutToDive},
                        {"forceNewBets", !isUnder}};
  }

  int fill, spinsLeft, level;
};

struct DeepDiveLab : Machine {
  using Machine::Machine;

  std::vector<std::string> Features() const override { return {BIG_WIN, FREE_SPINS, BONUS, DIVE}; }
  bool IsMoreToPlay(const Seat& seat) const override {
    return Machine::IsMoreToPlay(seat) || Water(seat).spinsLeft > 0;
  }

  void AddToGameData(Json& data, Seat& seat) const override {
    const Water water(seat);
    At(data, "underwaterProgressBar") = water.Record(false);
    for (int symbols = FewestSymbols; int multiple : FixedJackpots)
      Append(At(data, "staticJackpotsMultipliers"), Json::Object{{"occur", symbols++}, {"multiple", multiple}});
    if (seat.bonus.IsNull()) return;
    const Window held = Window::FromJson(seat.bonus["held"]);
    At(data, "isBonusGame/withinUnderwater") = held.rows > SeaRows;
    for (Cell cell : held.CellsOf(jackpot))
      Append(At(data, "isBonusGame/winTable"), Json::Object{{"symbolNumber", jackpot}, {"position", Position(cell)}});
  }

  // The game begins with the bet that is named here: the player's last one, wherever it was. A dive is limited to the
  // bet that has won it, and a higher one would empty the beaker.
  bool ChooseBet(Json& data, const Seat& seat) const override {
    const Water water(seat);
    At(data, "underwaterProgressBar/maxBetUnderwater") = seat.own["bet"].Int();
    const std::int64_t ofWater = seat.own["bet"].Int(), last = (*seat.player)["lastBet"].Int();
    std::int64_t bet = last > 0 ? last : seat.usualBet;
    if (water.spinsLeft > 0 || (water.fill > 0 && bet > ofWater)) bet = ofWater;
    const auto& bets = data["betOptions"].Elements();
    auto above = std::ranges::find_if(bets, [&](const Json& each) { return each.Int() * about.lines > bet; });
    At(data, "defualtBetIndex") = std::max<std::int64_t>(above - bets.begin() - 1, 0);
    return true;
  }

  // ---- A spin

  void Arrange(Round& round) const override {
    if (IsJackpotLocked(round) || round.dice.OneIn(2)) KeepAtMost(round, jackpot, FewestSymbols - 1);
    if (round.window.Count(jackpot) >= FewestSymbols) KeepAtMost(round, scatter, 2);
    const Water water(round.seat);
    if (water.spinsLeft > 0) round.multiplier = 2 * water.level;
    if (water.spinsLeft > 0 || round.isFree) return;
    if (round.isShown) At(round.answer, "finalSymbolUI") = round.window.ToJson();
    std::fill_n(round.window.at[SeaRows], about.reels, 0);
    round.window.rows = SeaRows;
  }

  void AwardFeatures(Round& round) const override {
    if (round.window.Count(scatter) >= 3) WinFreeSpins(round, round.window.CellsOf(scatter));
    if (round.window.Count(jackpot) >= FewestSymbols) BeginBonus(round);
    Water water(round.seat);
    const bool wasUnder = water.spinsLeft > 0;
    if (!round.isFree) water.spinsLeft > 0 ? PlayUnderWater(round, water) : FillBeaker(round, water);
    water.KeepIn(round.seat);
    if (!round.isShown) return;
    At(round.answer, "underwaterProgressBar") = water.Record(round.Has(DIVE));
    if (wasUnder && water.spinsLeft == 0) OfferNewBets(round);
  }

  // Bets of a level that was reached under water, where bets don't change.
  void OfferNewBets(Round& round) const {
    Json offer;
    if (round.seat.player) OfferBets(offer, LevelOf(*round.seat.player), about.lines);
    At(round.answer, "betOptions") = offer["betOptions"];
  }

  // A higher bet begins with an empty beaker. Now and then it fills all at once. Beside another feature it never gets
  // full: a dive waits for a spin of its own.
  void FillBeaker(Round& round, Water& water) const {
    if (round.totalBet > std::exchange(At(round.seat.own, "bet"), round.totalBet).Int()) water.fill = 0;
    const int added = 2 * round.window.Count(wild);
    if (round.featureCount > 0) {
      water.fill = std::min(water.fill + added, 98);
      return;
    }
    water.fill += round.dice.OneIn(180) ? 100 : added;
    if (water.fill < 100) return;
    water.fill = 0;
    water.spinsLeft = SpinsOfADive;
    water.level = 1;
    round.Mark(DIVE);
  }

  void PlayUnderWater(Round& round, Water& water) const {
    water.fill = --water.spinsLeft == 0 ? 0 : std::min(water.fill + 25 * round.window.Count(wild), 100);
    if (water.fill < 100 || water.level == DeepestLevel) return;
    water.fill = 0;
    ++water.level;
    round.Mark(DEEPER);
  }

  // ---- The re-spins: they end with the first that brings nothing new

  void BeginBonus(Round& round) const override {
    round.Mark(BONUS);
    round.seat.bonus = Json::Object{{"held", round.window.ToJson()}, {"multiplier", round.multiplier}};
    if (!round.isShown) return;
    At(round.answer, "isBonusGameWin") = true;
    At(round.answer, "reSpinBonusGame/amountOfBonusGameSymbols") = round.window.Count(jackpot);
  }

  Json SpinSelector(const Json&, Seat& seat) const override {
    if (seat.bonus.IsNull()) return {};
    const Window before = Window::FromJson(seat.bonus["held"]);
    const int most = before.rows > SeaRows ? 15 : 14;
    int count = before.Count(jackpot);
    Window shown{about.rows, about.reels};
    for (int row = 0; row < about.rows; ++row) {
      for (int reel = 0; reel < about.reels; ++reel) {
        bool isHeld = before.at[row][reel] == jackpot;
        bool isNew = !isHeld && row < before.rows && count < most && seat.dice->OneIn(24);
        count += isNew;
        shown.at[row][reel] = isHeld || isNew ? jackpot : 1 + seat.dice->Below(9);
      }
    }
    Window playing = shown;
    playing.rows = before.rows;
    bool isComplete = count == before.Count(jackpot);
    Json::Object answer{{"_aFinalSymbolCombo", playing.ToJson()},
                        {"_aFinalSymbolComboUI", shown.ToJson()},
                        {"amountOfBonusGameSymbols", count},
                        {"isComplete", isComplete}};
    At(seat.bonus, "held") = playing.ToJson();
    if (!isComplete) return answer;

    std::int64_t win = count < FirstMeter ? FixedJackpots[count - FewestSymbols] * seat.totalBet
                                          : TakeJackpot(seat, count - FirstMeter);
    win *= seat.bonus["multiplier"].Int();  // under water, all wins are multiplied
    PayBonus(answer, seat, win);
    return answer;
  }
};
REGISTER_MACHINE(DeepDiveLab, {.id = 1157,
                               .title = "Deep Dive Lab",
                               .unlockLevel = 27,
                               .ribbon = "SPECIAL",
                               .rows = SeaRows + 1,
                               .lines = 2 * SeaLines,
                               .shapes = Shapes(),
                               .symbols = UsualSymbols({{10, SymbolKind::Jackpot, 1, {}, {}, 3},
                                                        {11, SymbolKind::Scatter, 3},
                                                        {12, SymbolKind::Wild, 5, {}, {1, 2, 3, 4}}}),
                               .payPercent = 127,
                               .bigWinFrom = 4,
                               .freeSpins = {{6}},
                               .jackpot = JackpotKind::Classic,
                               .jackpotBets = {5, 8, 12, 20, 35, 60, 150, 400, 1500},
                               .leastJackpotBet = 0.5});

}  // namespace
}  // namespace desk::slots
