/*
 * Plays the machines with seeded dice and checks what they return, and asks the server as the game
 * would to check what a player sees and is paid. The tests of odds deal straight from a machine to
 * a seat without a player: the game data prepares the seat, then each round is dealt and whatever
 * it left pending is finished before the next. The tests of the dealer go through requests, with
 * the outcome of a spin asked for beforehand, and compare the answers with the player's document.
 * Many tests run once for each registered machine.
 */
#include "desk/game/slots/Machine.h"

#include <gtest/gtest.h>

#include "desk/game/Gifts.h"
#include "desk/game/Prizes.h"
#include "desk/game/slots/Catalogue.h"
#include "desk/game/slots/Dealer.h"
#include "engine/scene/Game.h"

namespace desk::slots {
namespace {

std::vector<int> AllIds() {
  std::vector<int> ids;
  for (const auto& machine : Machine::All()) ids.push_back(machine->about.id);
  return ids;
}

// What comes back of the coins that are bet, in percent, with all the free spins and bonus games that they win.
struct Return {
  double lines = 0, jackpots = 0, bonusGames = 0, bigWins = 0;  // the last are among the others
  std::map<std::string_view, int> features;
  double Total() const { return lines + jackpots + bonusGames; }
};

// Plays one machine, without a server or a player. The ids come from the registered machines
// themselves, so Find has a result here.
class Odds : public testing::TestWithParam<int> {
 protected:
  const Machine& machine = *Machine::Find(GetParam());

  std::int64_t UsualBetAt(int level) const { return UsualLineBet(level, machine.about.lines) * machine.about.lines; }

  std::vector<std::int64_t> BetsAt(int level) const {
    Dice dice(1);
    Seat seat{.dice = &dice, .usualBet = UsualBetAt(level), .totalBet = UsualBetAt(level)};
    Json data = machine.GameData(seat);
    // Some machines bring bets of their own; only the others get the general offer.
    if (data["betOptions"].IsNull()) OfferBets(data, level, machine.about.lines);
    std::vector<std::int64_t> bets;
    for (const Json& lineBet : data["betOptions"].Elements()) bets.push_back(lineBet.Int() * machine.about.lines);
    return bets;
  }

  // The dice have the same seed at each call, so bets that are played alike return nearly the same
  // percentage. The number of spins is that of paid ones; free ones come on top.
  Return Play(int level, std::int64_t bet, int spins) const {
    Dice dice(7);
    Seat seat{.dice = &dice, .usualBet = UsualBetAt(level), .totalBet = UsualBetAt(level)};
    machine.GameData(seat);
    std::int64_t lines = 0, jackpots = 0, bigWins = 0;
    Return all;
    for (int paid = 0, dealt = 0; paid < spins; ++dealt) {
      // Guards against a series that keeps renewing itself, where the count of paid spins would
      // stand still: 10,000 paid spins may take 30,000 deals.
      if (dealt > 3 * spins) throw std::logic_error("Free spins win too many more of them");
      Round round{seat, dice, bet, 0, seat.freeSpins.left > 0};
      paid += !round.isFree;
      machine.Deal(round);
      lines += round.win;
      jackpots += round.jackpot;
      // Only big wins of paid spins are counted here.
      if (!round.isFree && round.Has(BIG_WIN)) bigWins += round.win + round.jackpot;
      for (int each = 0; each < round.featureCount; ++each) ++all.features[round.features[each]];
      // Plays out a pending bonus game, whose coins Seat::Pay adds to seat.paid. No player is
      // needed for that.
      machine.FinishWhatIsPending(seat);
    }
    // Relative to the paid bets alone: 935,000 coins won in 10,000 spins at 100 are 93.5 percent.
    auto percent = [&](std::int64_t won) {
      return 100.0 * static_cast<double>(won) / spins / static_cast<double>(bet);
    };
    all.lines = percent(lines), all.jackpots = percent(jackpots), all.bonusGames = percent(seat.paid);
    all.bigWins = percent(bigWins);
    return all;
  }
};
// GoogleTest evaluates the list when it is initialised in main, so machines that were registered
// before main are all in it.
INSTANTIATE_TEST_SUITE_P(Machine, Odds, testing::ValuesIn(AllIds()), testing::PrintToStringParamName());

TEST_P(Odds, AMillionSpinsReturn90To97Percent) {
  constexpr int Level = 50, Spins = 1'000'000;
  Return all = Play(Level, UsualBetAt(Level), Spins);
  double others = all.jackpots + all.bonusGames;
  // Only the line pays scale with payPercent, so the hint leaves the other wins as they are and
  // aims at 94 in total. At 100 now, with 75 from lines and 20 from the rest, it suggests 100 * 74
  // / 75, rounded to 99. Rounded pays make this an estimate.
  EXPECT_NEAR(all.Total(), 93.5, 3.5) << "Spins return " << all.lines << " %, jackpots " << all.jackpots
                                      << " %, bonus games " << all.bonusGames << " %. Try .payPercent = "
                                      << std::lround(machine.about.payPercent * (94 - others) / all.lines);
  // A pet adds a share of the big wins once in so many of them. If these return 30 percent and a
  // trick gives 20 percent after every third, that is 2 points more, and the total must still stay
  // below 100.
  for (int pet = 1; pet <= 50; ++pet)
    EXPECT_LT(all.Total() + all.bigWins * gifts::PetsTrickPercent(pet) / 100 / gifts::BigWinsPerTrick(pet), 100)
        << "A pet makes a living of it on level " << pet;
  // In a million spins, more than 200 jackpots and more than 4,000 of any other feature.
  for (const auto& feature : machine.Features())
    EXPECT_GT(all.features[feature], feature == JACKPOT ? Spins / 5000 : Spins / 250)
        << "Nobody at a desk would see " << feature;
}

// Whatever a player may choose: a low bet is no profit, and a high one no loss. The same dice tell in few spins which
// bets are played alike; each other kind is played for long.
TEST_P(Odds, EveryBetReturns85To98Percent) {
  // Returns of the short samples that were followed by a long run.
  std::vector<double> kinds;
  for (int level : {120, 30, 1}) {
    const auto bets = BetsAt(level);
    for (std::int64_t bet : bets) {
      double sample = Play(level, bet, 10'000).Total();
      // Half a point apart or less counts as the same way of playing, which saves the long run.
      bool isKnown = std::ranges::any_of(kinds, [&](double kind) { return std::abs(kind - sample) < 0.5; });
      // The lowest and the highest bet of level 120 are played for long even if their sample looks
      // familiar.
      bool isLimit = level == 120 && (bet == bets.front() || bet == bets.back());
      if (isKnown && !isLimit) continue;
      kinds.push_back(sample);
      EXPECT_NEAR(Play(level, bet, 500'000).Total(), 91.5, 6.5) << "with a bet of " << bet << " on level " << level;
    }
  }
}

TEST_P(Odds, NoFreeSpinsEndWithNothingAndFewSpinsPassWithoutAWin) {
  constexpr int Spins = 30'000;
  const std::int64_t bet = UsualBetAt(50);
  Dice dice(3);
  Seat seat{.dice = &dice, .usualBet = bet, .totalBet = bet};
  machine.GameData(seat);
  int wins = 0;
  for (int spin = 0; spin < Spins; ++spin) {
    Round round{seat, dice, bet, 0, seat.freeSpins.left > 0};
    machine.Deal(round);
    wins += round.win > 0;
    // Has to be read before the pending things are finished, which may change the series.
    const bool isLast = round.isFree && seat.freeSpins.left == 0;
    // A series that ends must have won something by now, unless this very round still pays in
    // another way.
    ASSERT_TRUE(!isLast || seat.freeSpins.won > 0 || round.PaysAnything()) << "after " << spin;
    machine.FinishWhatIsPending(seat);
  }
  // At least 6,600 of the 30,000 deals win on their lines, free ones included.
  EXPECT_GE(wins, Spins * 22 / 100);
}

// Its huge coin leaves no room for a line.
TEST(FreeSpins, TheLastOfAnEmptySeriesMayStillWinTheBonus) {
  const Machine& royalNile = *Machine::Find(1164);
  constexpr std::int64_t Bet = 100'000;
  Dice dice(3);
  int bonuses = 0;
  for (int series = 0; series < 1000; ++series) {
    // Each seat is fresh, with a single free spin left and nothing won. The rule that a series
    // doesn't end empty must not push out the bonus here.
    Seat seat{.dice = &dice, .usualBet = Bet, .totalBet = Bet, .freeSpins = {.left = 1}};
    Round last{seat, dice, Bet, 0, true};
    royalNile.Deal(last);
    bonuses += last.Has(BONUS);
  }
  EXPECT_GT(bonuses, 20);
}

TEST_P(Odds, JackpotsAskForABetThatIsOnOffer) {
  for (int level : {1, 20, 60, 100, 300}) {
    Dice dice(1);
    Seat seat{.dice = &dice, .usualBet = UsualBetAt(level), .totalBet = UsualBetAt(level)};
    const Json least = machine.GameData(seat)["jackpotMinBet"];
    // Null where no jackpot has a least bet above 0. Otherwise a player must be able to choose
    // exactly that bet, or the jackpot could not be unlocked as told.
    if (!least.IsNull()) EXPECT_THAT(BetsAt(level), testing::Contains(least.Int())) << level;
  }
}

// Puts a veteran into a quiet casino and talks to it by requests.
class DealerTest : public testing::Test {
 protected:
  Json Ask(const std::string& endpoint, int machine, Json::Object question = {}) {
    question["gameId"] = machine;
    std::string body;
    // The answer is written to a local variable by reference, so it has to arrive within the one
    // step below. If it can't be parsed, the caller gets a null Json and its expectations fail
    // without a crash.
    server.Ask({.method = "POST", .path = "/v3/slot/" + endpoint, .body = Json(question).Write()},
               [&](Server::Response response) { body = response.body; });
    server.Step();
    return Json::Parse(body).value_or(Json());
  }
  Json Spin(int machine, const std::string& outcome, bool isFree = false) {
    // The wish has to be placed before the spin that it is for.
    AskFor(player, outcome);
    return Ask("spin", machine, {{"totalPay", Bet}, {"isFreeSpins", isFree}});
  }

  static constexpr std::int64_t Bet = 10'000;
  // The order of these members matters: the casino is built on the server, and the player is a
  // reference that the casino hands out.
  engine::TestGame game;
  Server server;
  Casino casino{server, {.player = PlayerKind::Veteran, .switches = {"slot hunt"}, .isQuiet = true}};
  Player& player = casino.GetPlayer();
};

// What the pay table of the game promises, read from the game data as the game reads it.
class PayTables : public DealerTest, public testing::WithParamInterface<int> {
 protected:
  using Pays = std::map<std::pair<std::int64_t, std::int64_t>, std::int64_t>;

  // Keyed by symbol and number in a row. One is added because Machine::PayTable tells three of a
  // kind as 2.
  static Pays Read(const Json& table) {
    Pays pays;
    for (const Json& row : table.Elements())
      for (const Json& pay : row["payList"].Elements())
        pays[{row["num"].Int(), pay["occur"].Int() + 1}] = pay["pay"].Int();
    return pays;
  }

  // The best that the symbols on a line are worth from the left, wilds standing in for each of them.
  std::int64_t BestPay(const Pays& pays, const std::vector<int>& line) const {
    // Works out the pay independently of the machine. For wild, wild, 5, 5, 7 the run of symbol 5
    // is 4 long and that of the wild itself 2; the better pay counts. Wilds stand in for plain
    // symbols only.
    std::int64_t best = 0;
    for (const Symbol& symbol : machine.about.symbols) {
      std::int64_t count = 0;
      for (; count < std::ssize(line); ++count)
        if (int here = line[count]; here != symbol.number && !(symbol.kind == SymbolKind::Plain && IsWild(here))) break;
      // A run without an entry in the table, such as a pair of a symbol that pays from three, is
      // worth nothing.
      if (auto pay = pays.find({symbol.number, count}); pay != pays.end()) best = std::max(best, pay->second);
    }
    return best;
  }

  // Adds up all symbols of the kind, as a machine may have more than one.
  int CountOf(const Window& window, SymbolKind kind) const {
    int count = 0;
    for (const Symbol& symbol : machine.about.symbols) count += symbol.kind == kind ? window.Count(symbol.number) : 0;
    return count;
  }

  bool IsWild(int number) const {
    return std::ranges::any_of(machine.about.symbols, [&](const Symbol& symbol) {
      return symbol.number == number && symbol.kind == SymbolKind::Wild;
    });
  }

  const Machine& machine = *Machine::Find(GetParam());
};
INSTANTIATE_TEST_SUITE_P(Machine, PayTables, testing::ValuesIn(AllIds()), testing::PrintToStringParamName());

TEST_P(PayTables, AreKeptByEverySpin) {
  const Json data = Ask("get_slots_game_data", GetParam());
  const bool hasWheel = !data["wheelOfFortune"].IsNull();  // and a table of its own
  const Pays paid = Read(data["payTableList"]), free = Read(data["payTableListFS"]);
  const std::set<int> herds{1145, 1160, 1166};  // their jackpot takes the place of the lines
  Dice dice(11);
  Seat seat{.dice = &dice, .usualBet = Bet, .totalBet = Bet};
  machine.GameData(seat);
  for (int spins = 0; spins < 4000; ++spins, machine.FinishWhatIsPending(seat)) {
    Round round{seat, dice, Bet, 0, seat.freeSpins.left > 0, true};
    machine.Deal(round);
    const Window shown = Window::FromJson(round.answer["finalSymbol"]);
    // Checked before some rounds are skipped below, so that the promise of three symbols is tested
    // on every machine.
    if (CountOf(shown, SymbolKind::Scatter) >= 3) EXPECT_TRUE(round.Has(FREE_SPINS)) << shown.ToJson().Write();
    if (CountOf(shown, SymbolKind::Bonus) >= 3) EXPECT_TRUE(round.Has(BONUS)) << shown.ToJson().Write();
    if (hasWheel || (round.jackpot > 0 && herds.contains(GetParam()))) continue;

    // A line that isn't told reads as 0 below, so both a win that is kept quiet and one that is
    // made up fail the comparison.
    std::map<std::int64_t, std::int64_t> told;
    for (const Json& line : round.answer["winningLine"].Elements()) told[line["line"].Int()] = line["amount"].Int();
    const bool isFree = round.isFree && !free.empty();  // with a table that has their multiplier in it
    std::int64_t sum = 0;
    for (int number = 1; const Json& cells : data["winningLines"].Elements()) {
      std::vector<int> line;
      // The table for free spins has the multiplier of the series in it, which is therefore
      // divided out: a round at 6 in a series at 3 leaves 2.
      std::int64_t times = round.multiplier / (isFree ? machine.about.freeSpins.front().multiplier : 1);
      for (const Json& cell : cells.Elements()) {
        const auto row = cell["row"].Int(), reel = cell["col"].Int();
        // A line may pass through a row that this window doesn't show; its cell reads as 0 and
        // ends the run.
        line.push_back(row < shown.rows ? shown.at[row][reel] : 0);
      }
      // A pay of 5 at twice the value, with 10,000 bet on 20 lines, is 5 * 2 * 500 = 5,000.
      std::int64_t amount = BestPay(isFree ? free : paid, line) * times * (Bet / machine.about.lines);
      // Multipliers on the cells of a line multiply each other, so 2 and 3 make 6. A cell without
      // one counts as 1.
      for (const Json& win : round.answer["winningLine"].Elements())
        if (win["line"].Int() == number)
          for (const Json& cell : win["list"].Elements()) amount *= std::max<std::int64_t>(cell["multiplier"].Int(), 1);
      if (!round.Has("royal match"))
        EXPECT_EQ(told[number], amount) << "line " << number << " of " << shown.ToJson().Write();
      sum += amount;
      ++number;
    }
    // Not an equality, since a round may win more than its lines.
    EXPECT_GE(round.win, sum);
  }
}

// A bet that is too low for a jackpot doesn't see its symbols either.
TEST(JackpotSymbols, WinOneAtEveryBet) {
  constexpr std::int64_t Usual = 100'000;
  for (const auto& machine : Machine::All()) {
    if (!machine->jackpot || machine->about.id == 1152) continue;  // whose gorilla comes alone
    // How many symbols the machine wants before it owes a jackpot.
    const int enough = std::set{1128, 1144, 1157, 1161}.contains(machine->about.id) ? 5 : 3;
    int won = 0;
    // A tenth of the usual bet, which may be too low for some jackpots, and the usual bet itself.
    for (std::int64_t bet : {Usual / 10, Usual}) {
      Dice dice(3);
      Seat seat{.dice = &dice, .usualBet = Usual, .totalBet = Usual};
      for (int spins = 0; spins < 20'000; ++spins, machine->FinishWhatIsPending(seat)) {
        Round round{seat, dice, bet, 0, seat.freeSpins.left > 0};
        machine->Deal(round);
        if (round.window.Count(machine->jackpot) < enough) continue;
        // Some machines draw their jackpot in a bonus game, so either feature will do.
        EXPECT_TRUE(round.Has(JACKPOT) || round.Has(BONUS)) << machine->about.title << " with a bet of " << bet;
        ++won;
      }
    }
    // Without this, a machine that never shows enough symbols would pass untested.
    EXPECT_GT(won, 0) << machine->about.title;
  }
}

// A multiplier of free spins says that it is for every win.
class DoubledJackpots : public DealerTest, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Machine, DoubledJackpots, testing::Values(1128, 1161), testing::PrintToStringParamName());

TEST_P(DoubledJackpots, AreWonInFreeSpins) {
  player["level"] = 1;  // so that the bet is high enough
  Spin(GetParam(), FREE_SPINS);
  // Needs the free spins that the line above has won.
  const Json spin = Spin(GetParam(), JACKPOT, true);
  const Json& won = spin["personalJackpotClassicWin"];
  const auto meter = static_cast<std::size_t>(won["jackpotNumWin"]["number"].Int());
  // What the meter is worth before the series doubles it. At 20 times the bet of 10,000 it is
  // 200,000, so the win must be at least 400,000 and less than 600,000, which leaves room for what
  // the meter has grown.
  const std::int64_t base = won["personalJackpot"]["betMultiplier"][meter].Int() * Bet;
  EXPECT_GE(won["totalWin"].Int(), 2 * base);
  EXPECT_LT(won["totalWin"].Int(), 3 * base);
}

// It may have got full in free spins, or beside another feature.
TEST(FullBar, BringsItsWheelWithTheNextSpinWhateverLands) {
  const Machine& machine = *Machine::Find(1144);
  Dice dice(1);
  for (int spin = 0; spin < 50; ++spin) {
    // A new seat for each spin, since a seat whose wheel has come would no longer hold a full bar.
    Seat seat{.dice = &dice, .usualBet = 2000, .totalBet = 2000, .own = Json::Object{{"coins", 40}, {"amount", 4000}}};
    Round round{seat, dice, 2000};
    machine.Deal(round);
    EXPECT_GT(round.featureCount, 0);
  }
}

class Cherries : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Machine, Cherries, testing::Values(1158, 1162, 1168), testing::PrintToStringParamName());

TEST_P(Cherries, CountWithTheWildsBesideThem) {
  // The symbol numbers that these three machines share. The line to be paid is the middle one of
  // five rows.
  constexpr int Wild = 1, Cherry = 2, Bar = 3, Blank = 9, PayRow = 2;
  const Machine& machine = *Machine::Find(GetParam());
  Dice dice(1);
  Seat seat{.dice = &dice};
  // One cherry pays 1 and two pay 3. A wild makes up the second wherever it stands, even with a
  // blank between, but without a cherry it earns nothing.
  for (auto [line, bets] : {std::pair{std::array{Cherry, Bar, Blank}, 1},
                            {{Cherry, Wild, Bar}, 3},
                            {{Blank, Cherry, Cherry}, 3},
                            {{Wild, Blank, Cherry}, 3},
                            {{Wild, Blank, Bar}, 0}}) {
    Round round{seat, dice, 1, 1};
    round.window = {5, 3};
    std::ranges::copy(line, round.window.at[PayRow]);
    // Called directly and not through Deal, which would fill the window with symbols of its own.
    machine.PayLines(round);
    EXPECT_EQ(round.win, bets) << testing::PrintToString(line);
  }
}

TEST_F(DealerTest, ASpinCostsItsBetAndPaysItsLines) {
  for (int spins = 0; spins < 40; ++spins) {
    std::int64_t before = Coins(player), sum = 0;
    const Json spin = Spin(1101, "win");
    for (const Json& line : spin["winningLine"].Elements()) sum += line["amount"].Int();
    // Shows that the spins did win, as the sums below would also agree on nothing.
    EXPECT_GT(sum, 0);
    // The balance "before the win" has the bet already taken off.
    EXPECT_EQ(spin["iMoneyBeforeWin"].Int(), before - Bet);
    EXPECT_EQ(spin["iMoneyCurrent"].Int(), before - Bet + sum);
    EXPECT_EQ(Coins(player), before - Bet + sum);
  }
}

TEST_F(DealerTest, FreeSpinsThatAreGivenDuringABonusComeAfterIt) {
  Spin(1135, "bonus");
  SendPrizes(casino, {FreeSpinsPrize(1135, 3)}, "test");
  const Json data = Ask("get_slots_game_data", 1135);
  // While the bonus waits, the free spins are held back and not told of.
  EXPECT_FALSE(data["isBonusGame"].IsNull());
  EXPECT_TRUE(data["isFreeSpins"].IsNull());
}

TEST_F(DealerTest, FreeSpinsFromALetterGoByThePlayersLevel) {
  player["level"] = 1;
  Ask("get_slots_game_data", 1101);
  // Leaves a seat with a bet of 100, which the gift must not take over.
  Ask("spin", 1101, {{"totalPay", Bet / 100}});
  player["level"] = 60;  // reached at the machine
  SendPrizes(casino, {FreeSpinsPrize(1101, 3)}, "test");
  const Json series = Ask("get_slots_game_data", 1101)["isFreeSpins"];
  EXPECT_EQ(series["bet"].Int() * series["lines"].Int(), UsualBet(LevelOf(player)));
}

// Nobody can raise the bet of what was won already.
TEST_F(DealerTest, ANewLevelLocksNoJackpotOfWhatWasWonBeforeIt) {
  for (auto [machine, feature] : {std::pair{1143, FREE_SPINS}, {1163, FREE_SPINS}, {1157, "dive"}}) {
    auto leastBet = [&] { return Ask("get_slots_game_data", machine)["jackpotMinBet"].Int(); };
    player["level"] = 30;
    const std::int64_t before = leastBet();
    // From here on something is pending, and the seat keeps the bet that its jackpots lock by.
    Spin(machine, feature);
    player["level"] = 200;
    EXPECT_EQ(leastBet(), before) << machine;
    // Machine 1157 counts the spins of its dive in its own data, and they aren't sent as free
    // ones; the other two use the common series.
    auto spinsLeft = [&, seat = std::to_string(machine)] {
      return player["seats"][seat]["left"].Int() + player["seats"][seat]["own"]["spinsLeft"].Int();
    };
    while (spinsLeft() > 0) Spin(machine, "nothing", machine != 1157);
    // With nothing left to play, the next visit takes up the bet of level 200.
    EXPECT_GT(leastBet(), before) << machine;
  }
}

// The quest leads into machines that the lobby still locks.
TEST_F(DealerTest, AMachineIsOpenBelowItsLevelAsLongAsSomethingWaitsThere) {
  player["level"] = 20;
  auto isLocked = [&] {
    return !MachinesOf(casino, player, Json::List{"1147"})["slots"].Elements()[0]["unlock"].IsNull();
  };
  // Level 20 is too low for this machine, or the rest would prove nothing.
  EXPECT_TRUE(isLocked());
  Spin(1147, FREE_SPINS);
  EXPECT_FALSE(isLocked());
  while (player["seats"]["1147"]["left"].Int() > 0) Spin(1147, "nothing", true);
  EXPECT_TRUE(isLocked());
}

TEST_F(DealerTest, TheLastCoinsCanBeBetButNoMore) {
  SetBalance(player, Bet);
  // The bet takes the last coin, and the empty balance is told as -1.
  EXPECT_EQ(Spin(1101, "nothing")["iMoneyBeforeWin"].Int(), -1);
  EXPECT_EQ(Spin(1101, "nothing")["error"].Text(), "not enough money to spin");
  // Claiming a free spin doesn't help where no series is waiting.
  EXPECT_EQ(Spin(1101, "nothing", true)["error"].Text(), "not enough money to spin");
}

TEST_F(DealerTest, ThePotOfPlentyBeginsWithABetThatCanStillBePaid) {
  const std::int64_t usual = UsualBet(LevelOf(player));
  const Json betsOfEnvelopes = Ask("get_slots_game_data", 1131)["albumsQulifiedBets"];
  // The player's own choice, which is kept as long as the coins suffice for it.
  Ask("slots_bet_option_change", 1131, {{"selectedIndex", 4}});
  for (auto [coins, option] : {std::pair{20 * usual, 4}, {3 * usual, 2}, {usual / 4, 0}}) {
    SetBalance(player, coins);
    const Json data = Ask("get_slots_game_data", 1131);
    EXPECT_EQ(data["specialBetOptions"]["selctedIndex"].Int(), option) << coins;
    EXPECT_EQ(data["defualtBetIndex"].Int(), option);
    // The bets that qualify for envelopes must not move with the balance.
    EXPECT_EQ(data["albumsQulifiedBets"], betsOfEnvelopes);
  }
}

TEST_F(DealerTest, ABetThatFindsItemsOnArrivalStillDoesAfterANewLevel) {
  constexpr int LevelOfHigherBets = 200;
  player["huntEnds"] = Now() + Day;
  std::int64_t bet = UsualBet(LevelOf(player));
  // The visit begins at the old level and settles which bets find items.
  Ask("get_slots_game_data", 1101);
  player["level"] = LevelOfHigherBets;
  // Makes sure that the old bet is really a low one at the new level; otherwise finding items
  // would say nothing.
  ASSERT_LT(bet, UsualBet(LevelOfHigherBets) / 2);
  std::int64_t found = 0;
  for (int spins = 0; spins < 50; ++spins)
    found += Ask("spin", 1101, {{"totalPay", bet}})["slotsHuntItems"]["countOfHuntItems"].Int();
  EXPECT_GT(found, 0);
}

TEST_F(DealerTest, ChosenFreeSpinsCostNothingGrowAndWaitForTheNextVisit) {
  Spin(1119, FREE_SPINS);
  EXPECT_TRUE(Ask("get_slots_game_data", 1119)["isFreeSpins"]["special"].IsNull());
  int spins = static_cast<int>(Ask("start_free_spins_selection", 1119, {{"selectedId", 2}})["freeSpinsNumber"].Int());
  // A second choice changes nothing: the series keeps the spins of the first.
  EXPECT_EQ(Ask("start_free_spins_selection", 1119, {{"selectedId", 0}})["freeSpinsNumber"].Int(), spins);

  std::int64_t before = Coins(player);
  const Json again = Spin(1119, "free spins+win", true);
  // The spin uses up one and wins the same number again: from 10 spins, 10 - 1 + 10 = 19 are left.
  EXPECT_EQ(again["freeSpinsNumber"].Int(), 2 * spins - 1);
  // Nothing is taken for the spin, so the coins rise by the whole win of the series.
  EXPECT_EQ(Coins(player), before + again["freeSpinsTotalWins"].Int());
  const Json pending = Ask("get_slots_game_data", 1119)["isFreeSpins"];
  EXPECT_EQ(pending["number"].Int(), 2 * spins - 1);
  EXPECT_EQ(pending["special"]["optionID"].Int(), 2);
  EXPECT_EQ(pending["bet"].Int() * pending["lines"].Int(), Bet);
}

TEST_F(DealerTest, APickGameGoesOnAtTheNextVisitAndIsPaidOnce) {
  Spin(1101, BONUS);
  std::int64_t before = Coins(player);
  auto pick = [&](int box) { return Ask("slots_bonus_game", 1101, {{"selectedId", box}}); };
  std::int64_t won = pick(0)["winAmount"].Int();
  EXPECT_GT(won, 0);
  // Box 0 is open already, and 12 is past the last box, which is 11.
  for (int refused : {0, 12}) EXPECT_TRUE(pick(refused)["error"].IsText());

  EXPECT_FALSE(Ask("get_slots_game_data", 1101)["isBonusGame"].IsNull());
  // A pick of -1 opens nothing and tells the sum so far, which the new visit has kept.
  EXPECT_EQ(pick(-1)["currentGameAmount"].Int(), won);
  Json last;
  // Starts again from box 0, because the game data has closed the boxes. Only the last answer
  // lists all the amounts, and that ends the loop.
  for (int box = 0; box < 12 && last["winningAmounts"].IsNull(); ++box) won += (last = pick(box))["winAmount"].Int();
  EXPECT_EQ(last["winningAmounts"].Size(), 12u);
  EXPECT_EQ(last["newTotal"].Int(), before + won);
  // A finished game takes no more picks, so it can't be paid twice.
  EXPECT_TRUE(pick(11)["error"].IsText());
  EXPECT_EQ(Coins(player), before + won);
}

TEST_F(DealerTest, ABoostAndTheHighestBetBringTheExperienceThatTheyPromise) {
  const std::int64_t usual = UsualBet(LevelOf(player)), highest = LevelInfo(player, LevelOf(player))["maxBet"].Int();
  auto gained = [&](std::int64_t bet) {
    std::int64_t before = player["experience"].Int();
    // A win could not change the experience, but asking for nothing keeps free spins and bonuses
    // out of the count.
    AskFor(player, "nothing");
    Ask("spin", 1101, {{"totalPay", bet}});
    return player["experience"].Int() - before;
  };
  player["experience"] = 0;
  EXPECT_EQ(gained(usual), usual);
  EXPECT_EQ(gained(highest), 3 * usual);  // a high one counts twice, and the highest half as much again
  player["multiXP"] = Json::Object{{"multiplier", 2}, {"ends", Now() + Hour}};
  EXPECT_EQ(gained(usual), 2 * usual);
}

TEST_F(DealerTest, TheHighestBetOfThePotOfPlentyStaysTheHighestForAVisit) {
  player["level"] = 30;
  // The list holds bets per line; the machine has 20 lines.
  const std::int64_t highest = 20 * Ask("get_slots_game_data", 1131)["betOptions"].Elements().back().Int();
  // Rises after the visit has begun, so the old highest bet is now far from the top of the new
  // level.
  player["level"] = 200;
  player["experience"] = 0;
  AskFor(player, "nothing");
  Ask("spin", 1131, {{"totalPay", highest}});
  // Half as much again for the highest bet, on no more than twice the usual one. If it were
  // 500,000 and the usual 100,000, the gain would be 3 * 200,000 / 2 = 300,000.
  EXPECT_EQ(player["experience"].Int(), 3 * std::min(highest, 2 * UsualBet(200)) / 2);
}

TEST_F(DealerTest, FreeSpinsOfALetterStayThoughAPrizeWasDrawnThereBefore) {
  while (player["seats"]["1129"]["left"].Int() == 0) {  // some prizes are jackpots
    Spin(1129, BONUS);
    Ask("spin_bonus_selector_reel", 1129);
  }
  while (player["seats"]["1129"]["left"].Int() > 0) Spin(1129, "nothing", true);
  SendPrizes(casino, {FreeSpinsPrize(1129, 5)}, "letter");
  const Json data = Ask("get_slots_game_data", 1129);
  // The drawn prize is used up and must neither come back nor hide the gift.
  EXPECT_TRUE(data["isBonusGame"].IsNull());
  EXPECT_EQ(data["isFreeSpins"]["number"].Int(), 5);
}

TEST_F(DealerTest, FreeSpinsOfALetterStayThoughAJackpotWasDrawnThereBefore) {
  auto left = [&] { return player["seats"]["1129"]["left"].Int(); };
  // Repeats until the reel draws a jackpot, which shows by no free spins being left. Those drawn
  // on the way are played out first, or they would mix with the next draw.
  for (bool isJackpot = false; !isJackpot;) {
    Spin(1129, BONUS);
    Ask("spin_bonus_selector_reel", 1129);
    isJackpot = left() == 0;
    while (left() > 0) Spin(1129, "nothing", true);
  }
  SendPrizes(casino, {FreeSpinsPrize(1129, 5)}, "letter");
  const Json data = Ask("get_slots_game_data", 1129);
  EXPECT_TRUE(data["isBonusGame"].IsNull());
  EXPECT_EQ(data["isFreeSpins"]["number"].Int(), 5);
}

TEST_F(DealerTest, ANewLevelPaysItsBonusOnce) {
  player["level"] = 1;
  std::int64_t before = Coins(player), spins = 0;
  Json spin;
  // Asks for nothing each time, so that only bets and the bonus move the balance. The spin that
  // ends the loop is the one that reached level 2.
  for (; LevelOf(player) == 1; ++spins) spin = Spin(1101, "nothing");
  const Json& info = spin["scoreResult"]["levelInfo"];
  EXPECT_EQ(spins, LevelInfo(player, 1)["spinToLevelUp"].Int());
  EXPECT_EQ(info["startXP"], spin["scoreResult"]["userLevel"]["experiencePoints"]);
  EXPECT_EQ(spin["iMoneyCurrent"].Int(), before - spins * Bet + info["levelUpBonus"].Int());
  // The next spin must not tell of the level again.
  EXPECT_TRUE(Spin(1101, "nothing")["scoreResult"]["levelInfo"].IsNull());
}

}  // namespace
}  // namespace desk::slots
