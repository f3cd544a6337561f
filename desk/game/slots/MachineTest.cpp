#include "desk/game/slots/Machine.h"

#include <gtest/gtest.h>

#include "desk/game/Casino.h"
#include "desk/game/PrizeMessages.h"
#include "desk/game/slots/Dealer.h"
#include "desk/game/slots/Levels.h"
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
  double lines = 0, jackpots = 0, bonusGames = 0;
  std::map<std::string_view, int> features;
  double Total() const { return lines + jackpots + bonusGames; }
};

class Odds : public testing::TestWithParam<int> {
 protected:
  const Machine& machine = *Machine::Find(GetParam());

  std::int64_t UsualBetAt(int level) const { return UsualLineBet(level, machine.about.lines) * machine.about.lines; }

  std::vector<std::int64_t> BetsAt(int level) const {
    Dice dice(1);
    Seat seat{.dice = &dice, .usualBet = UsualBetAt(level), .totalBet = UsualBetAt(level)};
    Json data = machine.GameData(seat);
    if (data["betOptions"].IsNull()) OfferBets(data, level, machine.about.lines);
    std::vector<std::int64_t> bets;
    for (const Json& lineBet : data["betOptions"].Elements()) bets.push_back(lineBet.Int() * machine.about.lines);
    return bets;
  }

  Return Play(int level, std::int64_t bet, int spins) const {
    Dice dice(7);
    Seat seat{.dice = &dice, .usualBet = UsualBetAt(level), .totalBet = UsualBetAt(level)};
    machine.GameData(seat);
    std::int64_t lines = 0, jackpots = 0;
    Return all;
    for (int paid = 0, dealt = 0; paid < spins; ++dealt) {
      if (dealt > 3 * spins) throw std::logic_error("Free spins win too many more of them");
      Round round{seat, dice, bet, 0, seat.freeSpins.left > 0};
      paid += !round.isFree;
      machine.Deal(round);
      lines += round.win;
      jackpots += round.jackpot;
      for (int each = 0; each < round.featureCount; ++each) ++all.features[round.features[each]];
      machine.FinishWhatIsPending(seat);
    }
    auto percent = [&](std::int64_t won) {
      return 100.0 * static_cast<double>(won) / spins / static_cast<double>(bet);
    };
    all.lines = percent(lines), all.jackpots = percent(jackpots), all.bonusGames = percent(seat.paid);
    return all;
  }
};
INSTANTIATE_TEST_SUITE_P(Machine, Odds, testing::ValuesIn(AllIds()), testing::PrintToStringParamName());

TEST_P(Odds, AMillionSpinsReturn90To97Percent) {
  constexpr int Level = 50, Spins = 1'000'000;
  Return all = Play(Level, UsualBetAt(Level), Spins);
  double others = all.jackpots + all.bonusGames;
  EXPECT_NEAR(all.Total(), 93.5, 3.5) << "Spins return " << all.lines << " %, jackpots " << all.jackpots
                                      << " %, bonus games " << all.bonusGames << " %. Try .payPercent = "
                                      << std::lround(machine.about.payPercent * (94 - others) / all.lines);
  for (const auto& feature : machine.Features())
    EXPECT_GT(all.features[feature], feature == JACKPOT ? Spins / 5000 : Spins / 250)
        << "Nobody at a desk would see " << feature;
}

// Whatever a player may choose: a low bet is no profit, and a high one no loss. The same dice tell in few spins which
// bets are played alike; each other kind is played for long.
TEST_P(Odds, EveryBetReturns85To98Percent) {
  std::vector<double> kinds;
  for (int level : {120, 30, 1}) {
    const auto bets = BetsAt(level);
    for (std::int64_t bet : bets) {
      double sample = Play(level, bet, 10'000).Total();
      bool isKnown = std::ranges::any_of(kinds, [&](double kind) { return std::abs(kind - sample) < 0.5; });
      bool isLimit = level == 120 && (bet == bets.front() || bet == bets.back());
      if (isKnown && !isLimit) continue;
      kinds.push_back(sample);
      EXPECT_NEAR(Play(level, bet, 500'000).Total(), 91.5, 6.5) << "with a bet of " << bet << " on level " << level;
    }
  }
}

class DealerTest : public testing::Test {
 protected:
  Json Ask(const std::string& endpoint, int machine, Json::Object question = {}) {
    question["gameId"] = machine;
    std::string body;
    server.Ask({.method = "POST", .path = "/v3/slot/" + endpoint, .body = Json(question).Write()},
               [&](Server::Response response) { body = response.body; });
    server.Step();
    return Json::Parse(body).value_or(Json());
  }
  Json Spin(int machine, const std::string& outcome, bool isFree = false) {
    AskFor(player, outcome);
    return Ask("spin", machine, {{"totalPay", Bet}, {"isFreeSpins", isFree}});
  }

  static constexpr std::int64_t Bet = 10'000;
  engine::TestGame game;
  Server server;
  Casino casino{server, {.player = PlayerKind::Veteran, .switches = {"slot hunt"}, .isQuiet = true}};
  Player& player = casino.GetPlayer();
};

class LinesOf : public DealerTest, public testing::WithParamInterface<std::pair<int, const char*>> {};
INSTANTIATE_TEST_SUITE_P(Machine, LinesOf, testing::Values(std::pair{1101, "win"}, std::pair{1119, MULTIPLIED_LINE}));

TEST_P(LinesOf, PayWhatThePayTableShowsForTheSymbolsOnThem) {
  auto [id, outcome] = GetParam();
  const Machine& machine = *Machine::Find(id);
  const Json data = Ask("get_slots_game_data", id);
  std::map<std::pair<std::int64_t, std::int64_t>, std::int64_t> shown;
  for (const Json& row : data["payTableList"].Elements())
    for (const Json& pay : row["payList"].Elements())
      shown[{row["num"].Int(), pay["occur"].Int() + 1}] = pay["pay"].Int();

  for (int spins = 0; spins < 40; ++spins) {
    std::int64_t before = Coins(player), sum = 0;
    const Json spin = Spin(id, outcome);
    const Window window = Window::FromJson(spin["finalSymbol"]);
    for (const Json& line : spin["winningLine"].Elements()) {
      std::int64_t symbol = line["value"].Int() + 1, count = 0;
      for (const Json& cell : data["winningLines"][line["line"].Int() - 1].Elements()) {
        int here = window.at[cell["row"].Int()][cell["col"].Int()];
        if (here != symbol && here != machine.wild) break;
        ++count;
      }
      std::int64_t factor = 1;
      for (const Json& cell : line["list"].Elements()) factor *= std::max<std::int64_t>(cell["multiplier"].Int(), 1);
      EXPECT_EQ(line["amount"].Int(), shown.at({symbol, count}) * factor * Bet / machine.about.lines);
      sum += line["amount"].Int();
    }
    EXPECT_EQ(spin["iMoneyBeforeWin"].Int(), before - Bet);
    EXPECT_EQ(spin["iMoneyCurrent"].Int(), before - Bet + sum);
    EXPECT_EQ(Coins(player), before - Bet + sum);
  }
}

TEST_F(DealerTest, FreeSpinsThatAreGivenDuringABonusComeAfterIt) {
  Spin(1135, "bonus");
  SendPrizes(casino, {FreeSpinsPrize(1135, 3)}, "test");
  const Json data = Ask("get_slots_game_data", 1135);
  EXPECT_FALSE(data["isBonusGame"].IsNull());
  EXPECT_TRUE(data["isFreeSpins"].IsNull());
}

TEST_F(DealerTest, TheLastCoinsCanBeBetButNoMore) {
  SetBalance(player, Bet);
  EXPECT_EQ(Spin(1101, "nothing")["iMoneyBeforeWin"].Int(), -1);
  EXPECT_EQ(Spin(1101, "nothing")["error"].Text(), "not enough money to spin");
  EXPECT_EQ(Spin(1101, "nothing", true)["error"].Text(), "not enough money to spin");
}

TEST_F(DealerTest, ABetThatFindsItemsOnArrivalStillDoesAfterANewLevel) {
  constexpr int LevelOfHigherBets = 200;
  player["huntEnds"] = Now() + Day;
  std::int64_t bet = UsualBet(LevelOf(player));
  Ask("get_slots_game_data", 1101);
  player["level"] = LevelOfHigherBets;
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
  EXPECT_EQ(Ask("start_free_spins_selection", 1119, {{"selectedId", 0}})["freeSpinsNumber"].Int(), spins);

  std::int64_t before = Coins(player);
  const Json again = Spin(1119, "free spins+win", true);
  EXPECT_EQ(again["freeSpinsNumber"].Int(), 2 * spins - 1);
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
  for (int refused : {0, -1, 12}) EXPECT_TRUE(pick(refused)["error"].IsText());

  EXPECT_FALSE(Ask("get_slots_game_data", 1101)["isBonusGame"].IsNull());
  Json last;
  for (int box = 0; box < 12 && last["winningAmounts"].IsNull(); ++box) won += (last = pick(box))["winAmount"].Int();
  EXPECT_EQ(last["winningAmounts"].Size(), 12u);
  EXPECT_EQ(last["newTotal"].Int(), before + won);
  EXPECT_TRUE(pick(11)["error"].IsText());
  EXPECT_EQ(Coins(player), before + won);
}

TEST_F(DealerTest, ABoostAndTheHighestBetBringTheExperienceThatTheyPromise) {
  const std::int64_t usual = UsualBet(LevelOf(player)), highest = LevelInfo(player, LevelOf(player))["maxBet"].Int();
  auto gained = [&](std::int64_t bet) {
    std::int64_t before = player["experience"].Int();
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

TEST_F(DealerTest, ANewLevelPaysItsBonusOnce) {
  player["level"] = 1;
  std::int64_t before = Coins(player), spins = 0;
  Json spin;
  for (; LevelOf(player) == 1; ++spins) spin = Spin(1101, "nothing");
  const Json& info = spin["scoreResult"]["levelInfo"];
  EXPECT_EQ(spins, LevelInfo(player, 1)["spinToLevelUp"].Int());
  EXPECT_EQ(info["startXP"], spin["scoreResult"]["userLevel"]["experiencePoints"]);
  EXPECT_EQ(spin["iMoneyCurrent"].Int(), before - spins * Bet + info["levelUpBonus"].Int());
  EXPECT_TRUE(Spin(1101, "nothing")["scoreResult"]["levelInfo"].IsNull());
}

}  // namespace
}  // namespace desk::slots
