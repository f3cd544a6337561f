// Pot of Plenty and Lotus Pond: the player turns things over until three show the same of four jackpots.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

// Faces are told as LowestValue + face, so 6 to 9. StartState as the index asks for what has been
// turned over, without picking.
constexpr int Things = 12, Faces = 4, LowestValue = 6, ThreeOfAKind = 3, StartState = -1;

// The faces are those of the four highest meters.
class JackpotPick : public Machine {
 public:
  using Machine::Machine;

  // The faces come in this order, whichever things are picked.
  void BeginBonus(Round& round) const override {
    // Climbs from face 0, with a chance of 1 in 5 for the first step and 1 in 8 for each further
    // one, up to the highest face in play. With four in play, the top one wins 1 bonus in 320.
    int inPlay = FacesInPlay(round.seat), winner = 0;
    while (winner + 1 < inPlay && round.dice.OneIn(winner == 0 ? 5 : 8)) ++winner;
    std::vector<int> order;
    // The winner goes in twice and the others once or twice, so nothing shows three times before
    // the end. With the last entry that makes 6 to 9 of the 12 things.
    for (int face = 0; face < Faces; ++face)
      order.insert(order.end(), face == winner ? ThreeOfAKind - 1 : 1 + round.dice.Below(2), face);
    round.dice.Shuffle(order);
    // Added after the shuffle, so that the winner's third is the last in the order; Pick and
    // PayWinner rely on that.
    order.push_back(winner);
    round.seat.bonus = Json::Object{{"order", Json::List(order.begin(), order.end())}, {"inPlay", inPlay}};
  }

  // A thing that is picked again is told again: the first answer may have been lost.
  Json Pick(const Json& question, Seat& seat) const override {
    std::int64_t index = question["selectedId"].Int();
    if (seat.bonus.IsNull() || index < StartState || index >= Things) return {};
    auto& revealed = At(seat.bonus, "revealed").MakeList();
    auto isIt = [&](const Json& entry) { return entry["index"].Int() == index; };
    if (index != StartState && std::none_of(revealed.begin(), revealed.end(), isIt)) {
      // The count of things revealed so far is the next place in the order: the third new pick
      // gets order[2].
      std::int64_t face = seat.bonus["order"][revealed.size()].Int();
      revealed.push_back(Json::Object{{"index", index},
                                      {"value", LowestValue + face},
                                      {"revealed", true},
                                      {"qualified", face < seat.bonus["inPlay"].Int()}});
    }
    Json::Object answer{{"index", index}, {"revealed", revealed}};
    for (int face = 0; face < Faces; ++face)
      Append(answer["personalJackpot"],
             Json::Object{{"value", LowestValue + face}, {"totalWin", JackpotAmount(seat, MeterOf(face))}});
    if (revealed.size() < seat.bonus["order"].Size()) return answer;

    answer["isCompleted"] = true;
    // Read before PayWinner, which empties seat.bonus and with it the list that revealed refers
    // to.
    answer["jackpotIndexWin"] = revealed.back()["value"];
    answer["newTotal"] = PayWinner(seat);
    answer["voraCoinsStr"] = seat.CoinsText();
    // Taken after the payout, while the amounts in personalJackpot are from before it.
    answer["resetJackpot"] = Meters(seat);
    return answer;
  }

  // One step settles the bonus without picks, since BeginBonus has already put the winner last.
  void PlayBonusStep(Seat& seat) const override { PayWinner(seat); }

 protected:
  virtual int FacesInPlay(const Seat& seat) const = 0;  // that the bet can win

 private:
  // Faces stand for the last four meters: with five jackpots face 0 is meter 1, with four it is
  // meter 0. There must be at least four.
  int MeterOf(int face) const { return static_cast<int>(about.jackpotBets.size()) - Faces + face; }

  std::int64_t PayWinner(Seat& seat) const {
    // Clears the bonus as it reads the winner, so that the same one can't be paid again.
    int face = static_cast<int>(std::exchange(seat.bonus, {})["order"].Elements().back().Int());
    return seat.Pay(TakeJackpot(seat, MeterOf(face)));
  }
};

// The grand jackpot wants the usual bet.
struct LotusPond : JackpotPick {
  using JackpotPick::JackpotPick;

  // Below the least bet the grand face still turns up, but it can't win and shows as not
  // qualified.
  int FacesInPlay(const Seat& seat) const override { return seat.totalBet < LeastJackpotBet(seat) ? Faces - 1 : Faces; }
};
REGISTER_MACHINE(LotusPond, {.id = 1143,
                             .title = "Lotus Pond",
                             .unlockLevel = 17,
                             .symbols = UsualSymbols({UsualBonus}),
                             .payPercent = 81,
                             .jackpot = JackpotKind::Classic,
                             .jackpotBets = {10, 25, 80, 400},
                             .leastJackpotBet = 1});

// Any coin may spill the pot. Gold on the reels weighs 1, 2 or 3, and wins the five jackpots from a weight of 5.
class PotOfPlenty : public JackpotPick {
 public:
  PotOfPlenty()
      : JackpotPick({.id = 1131,
                     .title = "Pot of Plenty",
                     .unlockLevel = 15,
                     .symbols = UsualSymbols({{Gold, SymbolKind::Other, 2},
                                              {Gold + 1, SymbolKind::Other, 1},
                                              {13, SymbolKind::Wild, 5, {}, {1, 2, 3, 4}},
                                              {14, SymbolKind::Scatter, 3},
                                              {Coin, SymbolKind::Other, 2}}),
                     .payPercent = 91,
                     .jackpot = JackpotKind::Classic,
                     .jackpotBets = {8, 15, 40, 80, 200}}) {}

  std::vector<std::string> Features() const override { return {BIG_WIN, FREE_SPINS, BONUS, JACKPOT}; }

  // The options hold for a visit, whatever level the player reaches in it, and until all that was won has been played.
  void AddToGameData(Json& data, Seat& seat) const override {
    if (!IsMoreToPlay(seat)) At(seat.own, "option") = PayableOption(seat);
    for (int index = 0; index < std::ssize(HalvesOfUsualBet); ++index)
      Append(At(data, "specialBetOptions/betOptions"), Json::Object{{"index", index}, {"totalBet", Bet(seat, index)}});
    At(data, "specialBetOptions/selctedIndex") = ChosenOption(seat);
    for (int option : {MegaOption, UltimateOption}) Append(At(data, "minBetQualifiedArray"), Bet(seat, option));
    At(data, "betOptions") = LineBets(seat);
    At(data, "defualtBetIndex") = UsualOption;
    At(data, "fuPotBonusGame/count") = seat.own["coins"].Int();
  }

  // Tasks and envelopes have gone by the usual one.
  bool ChooseBet(Json& data, const Seat& seat) const override {
    At(data, "defualtBetIndex") = ChosenOption(seat);
    return true;
  }

  Json ChangeBetOption(const Json& question, Seat& seat) const override {
    // Kept as it came; ChosenOption holds it to 0 to 4 when it is read.
    At(seat.own, "option") = question["selectedIndex"].Int();
    At(seat.own, "coins") = 0;
    return Json::Object{};
  }

  void Arrange(Round& round) const override {
    int wanted = 0;
    if (round.dice.OneIn(150)) {
      // Weights run from 5 to 5 plus the faces in play: up to 7 on a low bet, 9 on the highest.
      // Each step up has a chance of 1 in 5.
      int highest = LowestWeight + FacesInPlay(round.seat);
      for (wanted = LowestWeight; wanted < highest && round.dice.OneIn(5);) ++wanted;
    }
    // Gold that reached 5 by itself is cleared, as is gold that would add to a wanted weight, so a
    // winning weight comes from the draw above alone.
    if (wanted == 0 && WeightOf(round.window) < LowestWeight) return;
    // Each reel gets its own symbol, so two replaced cells on different reels don't match.
    for (int symbol = Gold; symbol < Gold + 3; ++symbol)
      for (auto [row, reel] : round.window.CellsOf(symbol)) round.window.at[row][reel] = 1 + reel;
    for (int reel = 0; wanted > 0; ++reel) {
      // At least 2 unless 1 is left, so that 9 fits on five reels as 2, 2, 2, 2 and 1; at most
      // what is left, so that the sum is exact.
      int weight = std::clamp(1 + round.dice.Below(3), std::min(wanted, 2), wanted);
      round.window.at[round.dice.Below(about.rows)][reel] = Gold + weight - 1;
      wanted -= weight;
    }
  }

  void AwardFeatures(Round& round) const override {
    Machine::AwardFeatures(round);
    if (int weight = WeightOf(round.window); weight >= LowestWeight) WinByWeight(round, weight);
    int coins = round.window.Count(Coin);
    // Comes after the awards above, since it goes by featureCount. The chance is the same however
    // many coins lie in the pot.
    bool spills = coins > 0 && !round.isFree && round.featureCount == 0 && round.dice.OneIn(35);
    if (spills) WinBonus(round, {});
    if (!round.isShown) return;
    std::int64_t inPot = round.seat.own["coins"].Int() + 2 * coins;
    // With 10 in the pot and 3 new coins the answer says 16. After a spill the seat keeps 0, while
    // the answer still tells the full count.
    At(round.seat.own, "coins") = spills ? 0 : inPot;
    At(round.answer, "fuPotBonusGame/count") = inPot;
    At(round.answer, "betOptions") = LineBets(round.seat);
  }

 private:
  static constexpr int Gold = 10, Coin = 15, LowestWeight = 5;
  static constexpr int HalvesOfUsualBet[] = {1, 2, 4, 10, 20}, UsualOption = 1, MegaOption = 3, UltimateOption = 4;

  // Multiplied before it is halved: a measure of 1000 gives 500, 1000, 2000, 5000 and 10000.
  static std::int64_t Bet(const Seat& seat, int option) { return seat.MeasureOfLocks() * HalvesOfUsualBet[option] / 2; }

  static int ChosenOption(const Seat& seat) {
    const Json& chosen = seat.own["option"];
    return chosen.IsNull() ? UsualOption : static_cast<int>(std::clamp<std::int64_t>(chosen.Int(), 0, UltimateOption));
  }

  // One that is too high by now gives way to the next lower.
  static int PayableOption(const Seat& seat) {
    // Option 0 stays even when the balance doesn't cover it.
    int option = ChosenOption(seat);
    while (option > 0 && Bet(seat, option) > seat.Coins()) --option;
    return option;
  }

  Json LineBets(const Seat& seat) const {
    return ListOf(0, std::ssize(HalvesOfUsualBet), [&](int option) { return Bet(seat, option) / about.lines; });
  }

  int FacesInPlay(const Seat& seat) const override {
    // With a measure of 1000, a total bet of 4999 leaves two faces in play, 5000 gives three and
    // 10000 four.
    return 2 + (seat.totalBet >= Bet(seat, MegaOption)) + (seat.totalBet >= Bet(seat, UltimateOption));
  }

  static int WeightOf(const Window& window) {
    return window.Count(Gold) + 2 * window.Count(Gold + 1) + 3 * window.Count(Gold + 2);
  }

  void WinByWeight(Round& round, int weight) const {
    std::vector<Cell> cells;
    for (int symbol = Gold; symbol < Gold + 3; ++symbol)
      for (Cell cell : round.window.CellsOf(symbol)) cells.push_back(cell);
    // Weights 5 to 9 map to jackpots 0 to 4; Arrange keeps a winning weight within that range.
    WinJackpot(round, weight - LowestWeight, cells);
    if (round.isShown) At(round.answer, "personalJackpotClassicWin/jackpotNumWin/occur") = weight;
  }
};
REGISTER_MACHINE(PotOfPlenty);

}  // namespace
}  // namespace desk::slots
