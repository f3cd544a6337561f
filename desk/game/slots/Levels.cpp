/*
 * Derives bets, experience and bonuses from a player's level, and raises the level as spins are
 * played. The amounts go back to LineBetAt, whose steps UsualStep picks by level, so a change
 * there moves the bets, the experience needed and the bonuses together. AnswerLevels registers
 * GainExperience, which stores level and experience in the player and writes the new state into
 * the spin's answer. The stored experience counts from the start of the present level, not from
 * the first.
 */
#include "desk/game/slots/Levels.h"

#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/Prizes.h"
#include "desk/game/Turns.h"
#include "desk/game/Vip.h"
#include "desk/game/slots/HighestLevel.h"
#include "desk/game/slots/Machine.h"

namespace desk {
namespace {

constexpr int UsualLines = 20, StepsAboveUsual = 3;
constexpr int MaxBetCountsMoreFrom = 10, FirstWithPopup = 10;  // levels
constexpr double MaxBetBonus = 0.5;

// 100, 200, 500, 1,000 and so on; with other lines, whatever comes to about the same in total.
std::int64_t LineBetAt(int step, int lines) {
  // With 20 lines, step 4 is 200 times ten, 2,000 a line; with 50 lines it is 800, and both come
  // to 40,000. The division rounds down: 30 lines at step 0 give 66 a line, 1,980 in total.
  std::int64_t bet = std::array{100, 200, 500}[step % 3] * UsualLines / lines;
  for (int tens = step / 3; tens > 0; --tens) bet *= 10;
  return bet;
}

// Bets rise at the levels 5, 10, 20, 40, 60, 85 and so on, ever more rarely.
int LevelOfRaise(int raise) {
  return 5 * static_cast<int>(std::lround((raise * raise / 0.4356 + 1) / 5));
}

// Level 1 has step 2, a line bet of 500 with the usual lines; level 12 is past two raises and has
// step 4, 2,000.
int UsualStep(int level) {
  int raises = 0;
  while (LevelOfRaise(raises + 1) <= level) ++raises;
  return 2 + raises;
}

// Three steps up make ten times the usual bet: 100,000 at level 1, where 10,000 is usual.
std::int64_t MaxBet(int level) {
  return LineBetAt(UsualStep(level) + StepsAboveUsual, UsualLines) * UsualLines;
}

// Five spins at level 1, two more at each further level, and 250 from level 124 on.
int SpinsToLeave(int level) {
  return std::min(3 + 2 * level, 250);
}

std::int64_t ExperienceToLeave(int level) {
  return SpinsToLeave(level) * UsualBet(level);
}

std::int64_t ExperienceToReach(int level) {
  std::int64_t experience = 0;
  for (int below = 1; below < level; ++below) experience += ExperienceToLeave(below);
  return experience;
}

std::int64_t BonusForReaching(Player& player, int level) {
  return WithRank(
      player,
      WithClub(player, 25, (level <= gifts::EarlyLevels ? gifts::EarlyLevel : gifts::NewLevel) * UsualBet(level)));
}

std::int64_t HourlyBonus(Player& player, int level) {
  return WithRank(player, WithClub(player, 50, gifts::HourlyBonus * UsualBet(level)));
}

// The highest on offer: a machine may keep its own bets for a visit.
bool IsMaxBet(const Spin& spin, int level) {
  int lines = slots::Machine::Find(spin.machine)->about.lines;
  const auto& own = spin.answer["betOptions"].Elements();
  return spin.totalBet >=
         lines * (own.empty() ? LineBetAt(UsualStep(level) + StepsAboveUsual, lines) : own.back().Int());
}

// However high the bet, a level takes its time.
std::int64_t ExperienceOf(const Spin& spin, Player& player, int level) {
  if (spin.isFree) return 0;
  // At level 10 the usual bet is 40,000, so the highest, 400,000, counts as 80,000, and with its
  // bonus as 120,000. The level needs 920,000, which is eight such spins if XPMultiplier gives 1.
  std::int64_t counted = std::min(spin.totalBet, 2 * UsualBet(level));
  double bonus = level >= MaxBetCountsMoreFrom && IsMaxBet(spin, level) ? MaxBetBonus : 0;
  return std::llround((1 + bonus) * static_cast<double>(counted * XPMultiplier(player)));
}

bool BringsMachine(int level) {
  return std::ranges::any_of(slots::Machine::All(), [=](auto& each) { return each->about.unlockLevel == level; });
}

// The pop-up announces a new highest bet, but not beside a new machine or feature, nor among the first levels, which
// come quickly: there only the top bar's banner tells of it.
bool HasPopup(Casino& casino, int level) {
  return level >= FirstWithPopup && MaxBet(level) > MaxBet(level - 1) && !BringsMachine(level) &&
         !UnlocksFeature(casino, level);
}

// A spin gains one level at most, since the game shows and pays one.
void GainExperience(Casino& casino, Spin& spin, Player& player) {
  int level = LevelOf(player);
  std::int64_t experience = player["experience"].Int() + ExperienceOf(spin, player, level);
  bool isNewLevel = experience >= ExperienceToLeave(level) && level < HighestLevel;
  // The cost is that of the old level, since the increment takes effect after it is read, and the
  // rest carries over. From 49,000 at level 1, which needs 50,000, a spin worth 20,000 leads to
  // level 2 with 19,000.
  if (isNewLevel) experience -= ExperienceToLeave(level++);
  player["level"] = level;
  // Held one below what the next level needs, so that a large surplus is cut, and at the highest
  // level the count stops there.
  player["experience"] = std::min(experience, ExperienceToLeave(level) - 1);
  At(spin.answer, "scoreResult/userLevel") = UserLevel(player);
  if (!isNewLevel) return;

  // A machine may keep its own bets for a visit: there a new highest one would be no news.
  const int lines = slots::Machine::Find(spin.machine)->about.lines;
  // Must be asked before OfferBets fills the same field.
  const bool keepsBets = !spin.answer["betOptions"].IsNull();
  const bool hasPopup = HasPopup(casino, level) && !keepsBets;
  At(spin.answer, "scoreResult/isNewLevel") = true;
  At(spin.answer, "scoreResult/isShowLevelUpPopup") = hasPopup && casino.MayInterrupt("level-up pop-up");
  if (hasPopup || BringsMachine(level)) TakeTurn(casino);
  At(spin.answer, "scoreResult/levelInfo") = LevelInfo(player, level);
  if (!keepsBets) OfferBets(spin.answer, level, lines);
  At(spin.answer, "scoreResult/levelInfo/nextMaxBet") = lines * spin.answer["betOptions"].Elements().back().Int();
  // The pay must come before NameBalance, which reads the player's coins. The fields of
  // scoreResult must be there by then, too, since it takes from them the bonus to deduct.
  Pay(player, BonusForReaching(player, level));
  NameBalance(spin.answer, player);
  At(spin.answer, "levelUpVoraCoinsStr") = CoinsText(player);
  casino.TellNews("level up", Json::Object{{"level", level}});
  At(spin.answer, "scoreResult/userLevel/vipPoints") = player["vipPoints"].Int();
  At(spin.answer, "scoreResult/levelInfo/HourlyBonus") = HourlyBonus(player, level);  // they may bring a new rank
}

}  // namespace

std::int64_t WithClub(Player& player, int percentPerClub, std::int64_t coins) {
  // A 0 counts as the first club, which adds nothing. In club 3 at 25 percent for each, 1,000
  // coins become 1,500.
  std::int64_t above = std::max<std::int64_t>(player["bestClub"].Int(), 1) - 1;
  return coins * (100 + above * percentPerClub) / 100;
}

int LevelOf(Player& player) {
  return static_cast<int>(std::clamp<std::int64_t>(player["level"].Int(), 1, HighestLevel));
}

Json UserLevel(Player& player) {
  int level = LevelOf(player);
  std::int64_t needed = ExperienceToLeave(level);
  std::int64_t experience = level < HighestLevel ? player["experience"].Int() : needed;  // a full bar: nothing is left
  // At level 2 with 35,000 of the 70,000 needed, this gives 85,000 points, as level 1 took 50,000,
  // and 50 percent.
  return Json::Object{{"levelNumber", level},
                      {"vipPoints", player["vipPoints"].Int()},
                      {"experiencePoints", ExperienceToReach(level) + experience},
                      {"experiencePercent", 100.0 * static_cast<double>(experience) / static_cast<double>(needed)}};
}

Json LevelInfo(Player& player, int level) {
  // The default bet is for one line, but the least and the highest are totals: 500, 2,000 and
  // 100,000 at level 1.
  return Json::Object{{"levelNum", level},
                      {"defaultBet", UsualLineBet(level)},
                      {"minBet", LineBetAt(0, UsualLines) * UsualLines},
                      {"maxBet", MaxBet(level)},
                      {"nextMaxBet", MaxBet(level)},  // the banner's "new" one
                      {"spinToLevelUp", SpinsToLeave(level)},
                      {"startXP", ExperienceToReach(level)},
                      {"xpToNextLevel", ExperienceToReach(level + 1)},
                      {"levelUpBonus", BonusForReaching(player, level)},
                      {"vipMultiplier", 1},
                      {"HourlyBonus", HourlyBonus(player, level)}};
}

std::int64_t UsualLineBet(int level, int lines) {
  return LineBetAt(UsualStep(level), lines);
}

std::int64_t UsualBet(int level) {
  return UsualLineBet(level) * UsualLines;
}

int LevelOnArrival(Player& player) {
  return player.Has("levelOnArrival") ? static_cast<int>(player["levelOnArrival"].Int()) : LevelOf(player);
}

std::int64_t UsualBetOnArrival(Player& player) {
  return UsualBet(LevelOnArrival(player));
}

void OfferBets(Json& answer, int level, int lines) {
  // The list begins at step 0, so a step is also its index: at level 1 with 20 lines it runs 100,
  // 200, 500, 1,000, 2,000, 5,000, and index 2 is the usual 500.
  Json::List bets = ListOf(0, UsualStep(level) + StepsAboveUsual + 1, [&](int step) { return LineBetAt(step, lines); });
  At(answer, "betOptions") = bets;
  At(answer, "defualtBetIndex") = UsualStep(level);
}

std::int64_t BetReaching(std::int64_t total, int lines) {
  // Finds the lowest bet on the scale that is not below the total: with 20 lines, 30,000 becomes
  // 40,000, and 0 becomes 2,000.
  int step = 0;
  while (LineBetAt(step, lines) * lines < total) ++step;
  return LineBetAt(step, lines) * lines;
}

Json::List BetRanges(std::int64_t from, std::int64_t full, int emptyMeter, int fullMeter) {
  constexpr int Unlimited = -1;
  auto range = [](std::int64_t begin, std::int64_t end, int fromPercent, int toPercent) {
    return Json::Object{
        {"betFrom", begin},
        {"betTo", end},
        {"clientData", Json::Object{{"mobileFromPercent", fromPercent}, {"mobileToPercent", toPercent}}}};
  };
  return {range(from, full, emptyMeter, fullMeter), range(full, Unlimited, fullMeter, fullMeter)};
}

void NameBalance(Json& spinAnswer, Player& player) {
  // The pop-ups of a jackpot and of a new level add theirs to the number, but show the text as it is.
  std::int64_t jackpot =
      spinAnswer["jackpotWinAmount"].Int() + spinAnswer["personalJackpotClassicWin"]["totalWin"].Int();
  const Json& score = spinAnswer["scoreResult"];
  // The bonus is deducted only if its pop-up shows: of 1,000,000 coins with a bonus of 100,000 in
  // them, the number says 900,000 then, and otherwise the full 1,000,000.
  std::int64_t levelBonus = score["isShowLevelUpPopup"].Bool() ? score["levelInfo"]["levelUpBonus"].Int() : 0;
  At(spinAnswer, "iMoneyCurrent") = Coins(player) - jackpot - levelBonus;
  At(spinAnswer, "voraCoinsStr") = CoinsText(player);
  At(spinAnswer, "iMoneyCurrentQuintillion") = CoinsText(player).empty() ? 0 : Coins(player);
}

void AnswerLevels(Casino& casino) {
  casino.OnLogin([](Json& answer, Player& player) {
    At(answer, "user/level") = With(answer["user"]["level"], UserLevel(player).Members());
    At(answer, "user/levelInfo") = LevelInfo(player, LevelOf(player));
    At(answer, "dynamicPopup/managerBoosters/maxBetRush") = Json::Object{
        {"enabled", LevelOf(player) < HighestLevel}, {"fromLevel", MaxBetCountsMoreFrom}, {"multiplier", MaxBetBonus}};
  });
  casino.OnSpin(GainExperience);
}

}  // namespace desk
