/*
 * Deals spins and plays the pick game, the free spins and the jackpots that come of them. Deal
 * takes the bet or a free spin, stops the reels, lets Arrange change the window, and only then
 * reads it for lines and features; wins gather in the Round, while free spins, the pending bonus
 * and the jackpot pots stay in the Seat. LoadDice runs the same Deal on a copy of the seat to find
 * dice with a wanted outcome. A bonus is begun within a spin, but its prizes are paid by later
 * steps, which count on the total bet that the spin left in the seat.
 */
#include "desk/game/slots/Machine.h"

#include "desk/game/slots/Levels.h"

namespace desk::slots {
namespace {

constexpr int JackpotLine = 701;           // numbers of no payline begin here
constexpr int BetsForAJackpotShare = 400;  // of every bet, each meter gets this part
constexpr int FeedersOfALinkedMeter = 3;

// In a second: so fast the game counts them up. What a long absence would bring is no profit to wait for.
constexpr int CoinsOfOthers = 55, CoinsOfTime = 5;
// A longer wait counts as these ten minutes: at 55 coins a second, a meter gains 33000 at most.
constexpr std::int64_t LongestAbsence = 10 * Minute;

}  // namespace

bool Round::Has(std::string_view feature) const {
  return std::find(features, features + featureCount, feature) != features + featureCount;
}

// A bonus counts although its coins come later; free spins do not, so Deal asks for them
// separately.
bool Round::PaysAnything() const {
  return win > 0 || jackpot > 0 || Has(BONUS);
}

// ---- A spin

bool Machine::LoadDice(const Round& coming, int tries, const std::function<bool(const Round&)>& isAsWished) const {
  // The trial gets a copied seat without a player, but the dice of the coming round themselves. So
  // each failed try moves them on and the next one differs. After a success they are set back, and
  // the real deal draws the same again; after a failure they stay where the last try left them.
  while (tries-- > 0) {
    const Dice before = coming.dice;
    Seat seat = coming.seat;
    seat.player = nullptr;
    Round trial{seat, coming.dice, coming.totalBet, 0, coming.isFree};
    // Keeps the trial from loading dice in its turn when it is a last free spin.
    trial.isWished = true;
    Deal(trial);
    if (!isAsWished(trial)) continue;
    coming.dice = before;
    return true;
  }
  return false;
}

void Machine::Deal(Round& round) const {
  FreeSpins& series = round.seat.freeSpins;
  // Free spins are long awaited, and those that have won nothing end without a word. So the last one pays, or brings
  // more. A bonus comes as often as ever.
  if (round.isFree && !round.isWished && series.left == 1 && series.won == 0) {
    // The trial has already taken its own spin from the one left, so anything above zero was newly
    // won.
    auto bringsMore = [](const Round& each) { return each.seat.freeSpins.left > 0; };
    // The first try is what the dice would have brought anyway, and there a bonus will do. If it
    // brings nothing, up to 1000 more look for a win or more spins, and a bonus alone no longer
    // counts. Should they all fail, the spin is dealt as the dice fall.
    if (!LoadDice(round, 1, [&](const Round& each) { return each.PaysAnything() || bringsMore(each); }))
      LoadDice(round, 1000, [&](const Round& each) { return each.win > 0 || bringsMore(each); });
  }
  round.lineBet = round.totalBet / about.lines;
  if (round.isFree) {
    // Taken before the features are awarded, so that spins won now are added to what really
    // remains.
    --series.left;
    ++series.played;
    round.multiplier = series.multiplier;
  } else {
    // Noted before anything is dealt: classic jackpots and the prizes of the pick game are
    // multiples of it. Free spins leave it as it was, and feed no meter.
    round.seat.totalBet = round.totalBet;
    if (about.jackpot != JackpotKind::None) FeedJackpots(round);
  }

  StopReels(round);
  Arrange(round);
  PayLines(round);
  AwardFeatures(round);

  // Comes after the features, which may still add to the win. Jackpots are in neither sum, as they
  // are kept in round.jackpot.
  if (round.isFree)
    series.won += round.win;
  else if (round.win >= about.bigWinFrom * round.totalBet)
    round.Mark(BIG_WIN);
  if (!round.isShown) return;
  TellMeters(round.answer, round.seat);
  WriteAnswer(round);
}

void Machine::StopReels(Round& round) const {
  round.window.rows = about.rows;
  round.window.reels = about.reels;
  // One draw for each reel; the window then reads on from the stop and wraps at the end of the
  // strip. With 30 symbols, a stop at 29 and three rows, it shows 29, 0 and 1.
  for (int reel = 0; reel < about.reels; ++reel) {
    const int* strip = _strips[reel].data();
    int length = static_cast<int>(_strips[reel].size()), stop = round.dice.Below(length);
    for (int row = 0; row < about.rows; ++row) round.window.at[row][reel] = strip[(stop + row) % length];
  }
}

void Machine::Arrange(Round& round) const {
  // A bet below the least for the jackpot keeps two of its symbols at most, so AwardFeatures
  // cannot count three.
  if (jackpot && IsJackpotLocked(round)) KeepAtMost(round, jackpot, SymbolsForAFeature - 1);
}

void Machine::KeepAtMost(Round& round, int symbol, int most) {
  if (round.window.Count(symbol) <= most) return;
  // The first cells in the list keep the symbol, the others get one from 2 to 5. With four of them
  // and a most of 2, the third and fourth are replaced.
  for (Cell cell : round.window.CellsOf(symbol))
    if (most-- <= 0) round.window.at[cell.row][cell.reel] = 2 + round.dice.Below(4);
}

// From the left, as far as the first symbol and wilds reach. Wilds at the start pay as the best symbol, if that is
// more.
void Machine::PayLines(Round& round) const {
  bool isAnyMultiplied = false;
  for (int line = 0; line < about.lines; ++line) {
    const int* shape = _shapes[line];
    int symbol = 0, count = 0, wilds = 0;
    for (; count < about.reels; ++count) {
      int here = round.window.at[shape[count]][count];
      // Only wilds before the first plain symbol are counted here; later ones just lengthen the
      // line.
      if (_kinds[here] == SymbolKind::Wild)
        wilds += !symbol;
      else if (_kinds[here] != SymbolKind::Plain || (symbol && here != symbol))
        break;
      else
        symbol = here;
    }
    // Two wilds and then one card are either three of the card or two of the best symbol for two.
    // On a tie the longer line stays.
    if (int best = _bestOf[wilds]; _pays[best][wilds] > _pays[symbol][count]) symbol = best, count = wilds;
    if (!_pays[symbol][count]) continue;

    std::int64_t amount = _pays[symbol][count] * round.lineBet * round.multiplier;
    for (int reel = 0; reel < count; ++reel) {
      // A factor of 0 means none and must not wipe out the amount. Several multiply each other: 2
      // and 3 on one line pay six times.
      int factor = round.window.factor[shape[reel]][reel];
      isAnyMultiplied |= factor > 0;
      amount *= std::max(factor, 1);
    }
    if (round.paying)
      for (int reel = 0; reel < count; ++reel) round.paying->at[shape[reel]][reel] = round.window.at[shape[reel]][reel];
    // Trials need only the sum, so they skip the list of cells; both ways add the same amount.
    if (!round.isShown) {
      round.win += amount;
      continue;
    }
    std::vector<Cell> cells;
    for (int reel = 0; reel < count; ++reel) cells.push_back({shape[reel], reel});
    AddWin(round, line + 1, symbol, cells, amount);
  }
  // Marked once for all lines, as a round has room for only twelve marks.
  if (isAnyMultiplied) round.Mark(MULTIPLIED_LINE);
}

void Machine::AddWin(Round& round, int line, int symbol, const std::vector<Cell>& cells, std::int64_t amount) const {
  round.win += amount;
  if (round.isShown) Append(At(round.answer, "winningLine"), Line(round, line, symbol, cells, amount));
}

Json Machine::Line(const Round& round, int line, int symbol, const std::vector<Cell>& cells,
                   std::int64_t amount) const {
  return Json::Object{{"line", line},
                      {"amount", amount},
                      {"num_win", cells.size()},
                      {"value", symbol - 1},
                      {"list", round.window.Positions(cells)}};
}

void Machine::AwardFeatures(Round& round) const {
  const Window& window = round.window;
  if (scatter && window.Count(scatter) >= SymbolsForAFeature) WinFreeSpins(round, window.CellsOf(scatter));
  if (bonus && window.Count(bonus) >= SymbolsForAFeature) WinBonus(round, window.CellsOf(bonus));
  // Three symbols win meter 0, four meter 1 and so on, up to the highest there is. Without a
  // jackpot symbol the -1 skips it.
  if (int beyond = jackpot ? window.Count(jackpot) - SymbolsForAFeature : -1; beyond >= 0)
    WinJackpot(round, std::min(beyond, static_cast<int>(about.jackpotBets.size()) - 1), window.CellsOf(jackpot));
}

void Machine::WriteAnswer(Round& round) const {
  const FreeSpins& series = round.seat.freeSpins;
  Json::Object usual{{"finalSymbol", round.window.ToJson()},
                     {"totalWin", round.win},
                     {"isBigWin", round.Has(BIG_WIN)},
                     {"randomWildsReels", -1}};
  if (round.isFree || round.Has(FREE_SPINS)) usual["freeSpinsNumber"] = series.left;
  if (round.isFree) {
    usual["freeSpinsTotalWins"] = series.won;
    usual["freeSpinsTotalWinsCounter"] = series.played;
  }
  // Copied last, so what a step has written under the same key replaces the usual value.
  for (const auto& [key, value] : round.answer.Members()) usual[key] = value;
  round.answer = std::move(usual);
}

// ---- Free spins

void Machine::WinFreeSpins(Round& round, const std::vector<Cell>& cells) const {
  FreeSpins& series = round.seat.freeSpins;
  // A win during a free spin extends the series, even on the last one, when left is already 0. It
  // adds the spins of the offer in force, and the multiplier stays.
  bool isNew = !round.isFree && series.left == 0;
  if (isNew) series = {};
  FreeSpinsOffer offer = about.freeSpins.at(std::max(series.offer, 0));
  series.left += offer.spins;
  series.granted += offer.spins;
  if (isNew) series.multiplier = offer.multiplier;
  // -1 says that the choice is still open. Until ChooseFreeSpins replaces the series, the first
  // offer stands in for it.
  if (isNew && about.freeSpins.size() > 1) series.offer = -1;

  round.Mark(FREE_SPINS);
  if (!round.isShown) return;
  At(round.answer, "isFreeSpinsWin") = offer.spins;
  At(round.answer, "freeSpinsCombo") = round.window.Positions(cells);
}

void Machine::GrantFreeSpins(Seat& seat, FreeSpinsOffer offer) const {
  // An ended series is replaced as a whole; one that runs gains spins but keeps its multiplier.
  if (seat.freeSpins.left == 0) seat.freeSpins = {.multiplier = offer.multiplier};
  seat.freeSpins.left += offer.spins;
  seat.freeSpins.granted += offer.spins;
}

// Asked again, it tells what was chosen: the first answer may have been lost.
Json Machine::ChooseFreeSpins(const Json& question, Seat& seat) const {
  FreeSpins& series = seat.freeSpins;
  // As an unsigned number a negative choice becomes huge, so the one comparison below refuses it
  // too.
  auto chosen = static_cast<std::size_t>(question["selectedId"].Int());
  if (series.left == 0 || chosen >= about.freeSpins.size()) return {};
  if (series.offer < 0) {
    auto [spins, multiplier] = about.freeSpins[chosen];
    series = {.left = spins, .granted = spins, .offer = static_cast<int>(chosen), .multiplier = multiplier};
  }
  return Json::Object{{"freeSpinsNumber", series.left}};
}

// ---- The bonus game

void Machine::WinBonus(Round& round, const std::vector<Cell>& cells) const {
  round.Mark(BONUS);
  if (round.isShown) {
    At(round.answer, "isBonusGameWin") = true;
    At(round.answer, "bonusGameCombo") = round.window.Positions(cells);
  }
  BeginBonus(round);
}

// The prizes come in this order, whichever boxes are picked. The first is never a blank.
void Machine::BeginBonus(Round& round) const {
  std::vector<int> order = about.boxes;
  // Shuffles again while a blank comes first, so the boxes must hold at least one prize that is
  // not 0.
  do round.dice.Shuffle(order);
  while (order.at(0) == 0);
  round.seat.bonus = Json::Object{{"order", Json::List(order.begin(), order.end())}, {"picks", 0}, {"won", 0}};
}

// The box picked decides only what is shown as open; the prize is the next in the order. With the
// order 5, 0, 2 and a bet of 100, the first pick wins 500, the second is the blank that ends the
// game, and the last box then shows 200. Until that end the sum is only noted, and then it is paid
// at once. Asking for -1 changes nothing and tells the sum so far.
Json Machine::Pick(const Json& question, Seat& seat) const {
  const Json& box = question["selectedId"];
  if (box == Json(-1)) return Json::Object{{"selectedId", box}, {"currentGameAmount", seat.bonus["won"].Int()}};
  const std::size_t boxes = seat.bonus["order"].Size();
  auto isOpen = [&](const Json& each) {
    const auto& opened = seat.bonus["opened"].Elements();
    return std::find(opened.begin(), opened.end(), each) != opened.end();
  };
  // Also turns away every pick when there are no boxes, before the remainder by their number is
  // taken.
  if (static_cast<std::size_t>(box.Int()) >= boxes || isOpen(box)) return {};

  auto next = static_cast<std::size_t>(seat.bonus["picks"].Int());
  auto nextPrize = [&] { return seat.bonus["order"][next++ % boxes].Int() * seat.totalBet; };
  std::int64_t prize = nextPrize(), won = seat.bonus["won"].Int() + prize;
  At(seat.bonus, "picks") = next;
  At(seat.bonus, "won") = won;
  Append(At(seat.bonus, "opened"), box);
  Json::Object answer{{"selectedId", box}, {"winAmount", prize}, {"currentGameAmount", won}};
  if (prize > 0 && next < boxes) return answer;

  // Runs before the bonus is cleared, since both the open boxes and the prizes left over are read
  // from it.
  for (std::size_t each = 0; each < boxes; ++each) Append(answer["winningAmounts"], isOpen(each) ? -1 : nextPrize());
  answer["newTotal"] = seat.Pay(won);
  answer["voraCoinsStr"] = seat.CoinsText();
  seat.bonus = {};
  return answer;
}

void Machine::PayBonus(Json::Object& answer, Seat& seat, std::int64_t won) const {
  seat.bonus = {};
  answer["deltaVoraCoins"] = won;
  answer["totalVoraCoins"] = seat.Pay(won);
  answer["voraCoinsStr"] = seat.CoinsText();
  if (!about.jackpotBets.empty()) answer["resetJackpot"] = Meters(seat);
}

// The box drawn may be open already; that pick is refused and the step changes nothing, so callers
// repeat it.
void Machine::PlayBonusStep(Seat& seat) const {
  if (about.boxes.empty())
    SpinSelector(Json::Object{{"selectedId", -1}}, seat);
  else
    Pick(Json::Object{{"selectedId", seat.dice->Below(static_cast<int>(about.boxes.size()))}}, seat);
}

// Plays the bonus to its end and settles an open choice of free spins, but does not play those
// spins. The limit turns a bonus that never becomes null into an error instead of an endless loop.
void Machine::FinishWhatIsPending(Seat& seat) const {
  for (int steps = 0; !seat.bonus.IsNull(); ++steps) {
    if (steps == 1000) throw std::logic_error("The bonus of " + about.title + " never ends");
    PlayBonusStep(seat);
  }
  if (seat.freeSpins.offer < 0)
    ChooseFreeSpins(Json::Object{{"selectedId", seat.dice->Below(static_cast<int>(about.freeSpins.size()))}}, seat);
}

// ---- Jackpots

void Machine::FeedJackpots(Round& round) const {
  LetJackpotsGrow(round.seat);
  for (int meter = 0; meter < std::ssize(about.jackpotBets); ++meter) {
    bool isLinked = about.isHighestLinked && IsHighest(meter);
    // Divided first, so only full 400s count: a bet of 1000 adds 2 to a meter and 6 to the linked
    // one.
    round.seat.pots[meter] += round.totalBet / BetsForAJackpotShare * (isLinked ? FeedersOfALinkedMeter : 1);
  }
}

void Machine::LetJackpotsGrow(Seat& seat) const {
  if (!seat.jackpotSince || about.jackpot == JackpotKind::Classic) return;
  // The exchange starts the next wait now, so no time is counted twice. A clock that was set back
  // counts as no wait.
  std::int64_t waited = std::clamp<std::int64_t>(Now() - std::exchange(seat.jackpotSince, Now()), 0, LongestAbsence);
  std::int64_t grown = waited * (about.jackpot == JackpotKind::Progressive ? CoinsOfOthers : CoinsOfTime) / Second;
  for (int meter = 0; meter < std::ssize(about.jackpotBets); ++meter) seat.pots[meter] += grown;
}

// One that is on offer. Half the usual bet may miss it by a hair, as line bets are round.
std::int64_t Machine::LeastJackpotBet(const Seat& seat) const {
  // With a share of 0.5 and a measure of 1000, this asks for the lowest bet that reaches 495. The
  // result 0 locks nothing.
  const double least = about.leastJackpotBet * static_cast<double>(seat.MeasureOfLocks());
  return least > 0 ? BetReaching(std::llround(0.99 * least), about.lines) : 0;
}

std::int64_t Machine::JackpotAmount(const Seat& seat, int meter) const {
  // Classic meters follow the bet of the spin, the others the usual bet. At 10 bets of 1000 and a
  // pot of 300 the jackpot is 10300, or 20600 when doubled.
  std::int64_t bet = about.jackpot == JackpotKind::Classic ? seat.totalBet : seat.usualBet;
  std::int64_t amount = about.jackpotBets.at(meter) * bet + seat.pots[meter];
  return amount * (IsDoubled(seat, meter) ? 2 : 1);
}

std::int64_t Machine::TakeJackpot(Seat& seat, int meter) const {
  // Read before the pot is emptied; afterwards the meter stands at its multiple of the bet alone.
  std::int64_t amount = JackpotAmount(seat, meter);
  seat.pots[meter] = 0;
  return amount;
}

// What doubles the lines of free spins doubles their jackpots, too.
void Machine::WinJackpot(Round& round, int meter, const std::vector<Cell>& cells) const {
  std::int64_t amount = TakeJackpot(round.seat, meter) * round.multiplier;
  round.jackpot += amount;
  round.Mark(JACKPOT);
  if (!round.isShown) return;
  if (about.jackpot == JackpotKind::Progressive) {
    At(round.answer, "isJackpotWin") = true;
    At(round.answer, "jackpotWinAmount") = amount;
    return;
  }
  // The meter has been taken by now, so the meters told here already show it begun again.
  At(round.answer, "personalJackpotClassicWin") =
      Json::Object{{"totalWin", amount},
                   {"updateJackpot", true},
                   {"personalJackpot", Meters(round.seat)},
                   {"jackpotNumWin", Json::Object{{"occur", cells.size()}, {"number", meter}}},
                   {"aWinningLine", Json::List{Line(round, JackpotLine, jackpot, cells, amount)}}};
}

bool Machine::IsDoubled(const Seat& seat, int meter) const {
  return seat.isGrandDoubled && IsHighest(meter) && about.jackpot != JackpotKind::Progressive;
}

// The linked meter is told apart.
void Machine::TellMeters(Json& answer, const Seat& seat) const {
  if (about.jackpot == JackpotKind::None || about.jackpot == JackpotKind::Progressive) return;
  At(answer, "personalJackpot") = Meters(seat);
  if (!about.isHighestLinked) return;
  At(answer, "linkJackpot/betMultiplier") = Json::List{about.jackpotBets.back()};
  At(answer, "linkJackpot/amount") = Json::List{seat.pots[about.jackpotBets.size() - 1]};
}

// Classic meters are told as multiples and pots, without the linked one, which TellMeters adds;
// the others as full amounts.
Json Machine::Meters(const Seat& seat) const {
  int count = static_cast<int>(about.jackpotBets.size());
  if (about.jackpot == JackpotKind::Classic) {
    int own = count - about.isHighestLinked;
    return Json::Object{{"gameId", about.id},
                        {"type", "CLASSIC"},
                        {"grandJackpotEvent", seat.isGrandDoubled},
                        {"betMultiplier", Json::List(about.jackpotBets.begin(), about.jackpotBets.begin() + own)},
                        {"amount", Json::List(seat.pots, seat.pots + own)}};
  }
  Json::Object meters{{"gameId", about.id}, {"type", "MINORMAJORGRAND"}, {"grandJackpotEvent", seat.isGrandDoubled}};
  const char* const fromTheTop[] = {"grand", "major", "minor", "mini"};
  Seat plain = seat;  // the game doubles the highest by itself
  plain.isGrandDoubled = false;
  // Meters are stored from the lowest up but named from the top: of three, meter 2 is the grand
  // and meter 0 the minor, and there is no mini.
  for (int rank = 0; rank < std::min(count, 4); ++rank)
    meters[fromTheTop[rank]] = JackpotAmount(plain, count - 1 - rank);
  return meters;
}

}  // namespace desk::slots
