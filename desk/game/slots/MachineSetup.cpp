// How a description becomes strips, lines and pays, and how the game is told of them.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

// Built inside the function at its first call, so that a machine can register even while the
// statics of another file are being initialised.
std::vector<std::unique_ptr<Machine>>& Registered() {
  static std::vector<std::unique_ptr<Machine>> machines;
  return machines;
}

// Pays are numbers that a player can remember.
int Rounded(int pay, int percent) {
  // Pays from 200 go in tens, from 50 in fives, and lower ones stay exact. A pay of 250 at 94
  // percent is 235 and becomes 240; 60 at 90 percent is 54 and becomes 55. Nothing falls below 1.
  int exact = std::max(1, (pay * percent + 50) / 100), step = exact >= 200 ? 10 : exact >= 50 ? 5 : 1;
  return (exact + step / 2) / step * step;
}

// Every way across the window that steps no more than a row at a time: straight ones first, then symmetric and calm
// ones.
std::vector<std::vector<int>> UsualShapes(int reels, int rows) {
  // One empty shape to begin with, or the loop would have nothing to lengthen.
  std::vector<std::vector<int>> shapes{{}};
  for (int reel = 0; reel < reels; ++reel) {
    // The exchange hands over the shapes so far and leaves an empty list for the longer ones. With
    // three rows there are 3, then 7, 17, 41 and 99 of them.
    for (const auto& begun : std::exchange(shapes, {}))
      for (int row = 0; row < rows; ++row)
        if (begun.empty() || std::abs(begun.back() - row) <= 1) shapes.emplace_back(begun).push_back(row);
  }
  // Tuples compare from the left and false comes before true: symmetry counts first, then few
  // bends, then a start in the middle row.
  auto rank = [&](const std::vector<int>& shape) {
    int bends = 0;
    // A bend is where the step between neighbours changes: 0 1 2 1 0 has one, 0 1 0 1 0 has three.
    for (int reel = 2; reel < reels; ++reel)
      bends += shape[reel] - shape[reel - 1] != shape[reel - 1] - shape[reel - 2];
    bool isSymmetric = std::equal(shape.begin(), shape.end(), shape.rbegin());
    return std::tuple(!isSymmetric, bends, shape[0] != rows / 2);
  };
  // Shapes of equal rank keep the order in which they were made, so that a line number means the
  // same shape in every run.
  std::stable_sort(shapes.begin(), shapes.end(), [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
  return shapes;
}

}  // namespace

const std::vector<std::unique_ptr<Machine>>& Machine::All() {
  return Registered();
}

// Null if no machine has the id. The pointer outlives later registrations, which move the owning
// pointers but not the machines.
const Machine* Machine::Find(int id) {
  for (const auto& machine : All())
    if (machine->about.id == id) return machine.get();
  return nullptr;
}

// Keeps the list sorted by unlock level and then by id, whatever the order of registration. The
// result is always true, which lets a call initialise a variable.
bool Machine::Register(std::unique_ptr<Machine> machine) {
  auto place = [](const Machine& each) { return std::pair(each.about.unlockLevel, each.about.id); };
  auto& all = Registered();
  auto later = std::find_if(all.begin(), all.end(), [&](const auto& each) { return place(*each) > place(*machine); });
  all.insert(later, std::move(machine));
  return true;
}

Machine::Machine(Description description) : about(std::move(description)) {
  // Checked before anything is written, since the tables below are indexed by reel, row and line
  // without further checks.
  if (about.reels > Window::MostReels || about.rows > Window::MostRows || about.lines > MostLines ||
      about.jackpotBets.size() > Seat::MostMeters)
    throw std::length_error(about.title + " is too large");
  std::fill_n(_kinds, MostSymbols, SymbolKind::Other);
  // Where the number of the first symbol of each special kind goes; 0 means that the machine has
  // none.
  const std::map<SymbolKind, int*> firsts{{SymbolKind::Wild, &wild},
                                          {SymbolKind::Scatter, &scatter},
                                          {SymbolKind::Bonus, &bonus},
                                          {SymbolKind::Jackpot, &jackpot}};
  for (const Symbol& symbol : about.symbols) {
    if (symbol.number >= MostSymbols) throw std::length_error(about.title + " has too many symbols");
    _kinds[symbol.number] = symbol.kind;
    // The list of pays begins at three of a kind: on five reels, its entries 0, 1 and 2 are for 3,
    // 4 and 5 symbols. Entries beyond the reels are ignored.
    for (int count = 3; count <= about.reels && std::cmp_less(count - 3, symbol.pays.size()); ++count)
      _pays[symbol.number][count] = Rounded(symbol.pays[count - 3], about.payPercent);
    if (auto first = firsts.find(symbol.kind); first != firsts.end() && !*first->second) *first->second = symbol.number;
  }
  // Finds the symbol that pays most for each count. Only a higher pay replaces the one before, so
  // the lowest number wins a tie.
  for (int count = 1; count <= about.reels; ++count)
    for (int symbol = 1; symbol < MostSymbols; ++symbol)
      if (_pays[symbol][count] > _pays[_bestOf[count]][count]) _bestOf[count] = symbol;
  for (int reel = 0; reel < about.reels; ++reel) LayStrip(reel);
  LayLines();
}

// Symbols that win features are spread evenly, so that a reel seldom shows two of a kind.
void Machine::LayStrip(int reel) {
  std::vector<const Symbol*> order;
  std::multimap<double, const Symbol*> spread;
  // Seeded by machine and reel alone, so a strip doesn't depend on who plays or when. As a reel is
  // below MostReels, no two strips share a seed.
  Dice dice(about.id * Window::MostReels + reel);
  for (const Symbol& symbol : about.symbols) {
    // A symbol that names no reels is on all of them.
    if (!symbol.reels.empty() && std::count(symbol.reels.begin(), symbol.reels.end(), reel) == 0) continue;
    bool isSpread =
        symbol.kind == SymbolKind::Scatter || symbol.kind == SymbolKind::Bonus || symbol.kind == SymbolKind::Jackpot;
    // Drawn for plain symbols too, though they don't use it. Skipping it there would shift the
    // later draws, change the strips and with them what the machine returns.
    double offset = dice.Below(100) / 100.0;
    for (int each = 0; each < symbol.weight; ++each) {
      if (isSpread)
        spread.emplace((each + offset) / symbol.weight, &symbol);
      else
        order.push_back(&symbol);
    }
  }
  dice.Shuffle(order);
  auto length = static_cast<double>(order.size());
  // The map yields rising shares, and each insertion moves the later places by one. Among 20
  // others, shares of 0.17, 0.5 and 0.83 go to 3, 10 + 1 and 16 + 2.
  for (int inserted = 0; auto [share, symbol] : spread)
    order.insert(order.begin() + static_cast<int>(share * length) + inserted++, symbol);

  for (const Symbol* symbol : order) {
    // A stack stays whole: the blank follows it and doesn't part its symbols.
    _strips[reel].insert(_strips[reel].end(), symbol->stack, symbol->number);
    if (about.blank) _strips[reel].push_back(about.blank);
  }
}

void Machine::LayLines() {
  auto shapes = about.shapes.empty() ? UsualShapes(about.reels, about.rows) : about.shapes;
  // With fewer shapes than lines, at() throws and the machine isn't built.
  for (int line = 0; line < about.lines; ++line)
    for (int reel = 0; reel < about.reels; ++reel) _shapes[line][reel] = shapes.at(line).at(reel);
}

// The game counts "occur" from 0, so three of a kind are told as 2. Symbols without a pay are left
// out.
Json Machine::PayTable(int multiplier) const {
  Json::List table;
  for (int symbol = 1; symbol < MostSymbols; ++symbol) {
    Json::List pays;
    for (int count = 1; count <= about.reels; ++count)
      if (_pays[symbol][count])
        pays.push_back(Json::Object{{"occur", count - 1}, {"pay", multiplier * _pays[symbol][count]}});
    if (!pays.empty()) table.push_back(Json::Object{{"num", symbol}, {"payList", pays}});
  }
  return table;
}

Json Machine::LineShapes() const {
  Json::List lines(about.lines);
  for (int line = 0; line < about.lines; ++line)
    for (int reel = 0; reel < about.reels; ++reel) Append(lines[line], Position({_shapes[line][reel], reel}));
  return lines;
}

Json Machine::GameData(Seat& seat) const {
  Json data = Json::Object{{"gameId", about.id},
                           {"tournamentGameId", about.id},
                           {"linesNum", about.lines},
                           {"winningLines", LineShapes()},
                           {"payTableList", PayTable()}};
  // Jackpots lock by the bet that was usual when the pending feature was won; it follows the
  // player's level only while nothing waits.
  if (!IsMoreToPlay(seat)) seat.locksBy = seat.usualBet;
  // Has to come before the amounts are read into the data.
  LetJackpotsGrow(seat);
  if (about.jackpot == JackpotKind::Progressive) At(data, "jackPot/jackPotAmount") = JackpotAmount(seat, 0);
  TellMeters(data, seat);
  if (std::int64_t least = LeastJackpotBet(seat); least > 0) At(data, "jackpotMinBet") = least;
  // Needs at least one kind of free spins, as front() is taken before the size is looked at. Where
  // there are several to choose from, the multiplier is told with the choice instead.
  if (int multiplier = about.freeSpins.front().multiplier; about.freeSpins.size() == 1 && multiplier > 1)
    At(data, "payTableListFS") = PayTable(multiplier);

  if (const FreeSpins& series = seat.freeSpins; series.left > 0) {
    At(data, "isFreeSpins") = Series(seat);
    if (about.freeSpins.size() > 1 && series.offer >= 0)
      At(data, "isFreeSpins/special") = Json::Object{{"optionID", series.offer}, {"multiplier", series.multiplier}};
  }
  if (!seat.bonus.IsNull()) {
    At(data, "isBonusGame") = Json::Object{{"gameId", about.id}, {"totalBet", seat.totalBet}};
    if (!about.boxes.empty()) At(seat.bonus, "opened") = Json::List{};  // the game shows them all closed again
  }
  AddToGameData(data, seat);
  return data;
}

// The bet is told per line: 10,000 on 20 lines is 500.
Json Machine::Series(const Seat& seat) const {
  const FreeSpins& series = seat.freeSpins;
  return Json::Object{
      {"bet", seat.totalBet / about.lines}, {"lines", about.lines},   {"number", series.left},
      {"freeSpinsNumber", series.granted},  {"totalWin", series.won}, {"totalWinCounter", series.played}};
}

std::vector<std::string> Machine::Features() const {
  std::vector<std::string> features{BIG_WIN};
  if (scatter) features.push_back(FREE_SPINS);
  if (bonus) features.push_back(BONUS);
  if (jackpot) features.push_back(JACKPOT);
  return features;
}

}  // namespace desk::slots
