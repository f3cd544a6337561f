// The infinite challenges: five tasks a day that start again whenever they are done. Their points fill the main bar
// twice, with prizes on the way, and the secondary bar without end.
#include "desk/game/Gifts.h"
#include "desk/game/Promises.h"
#include "desk/game/Tasks.h"
#include "desk/game/Turns.h"

namespace desk {
namespace {

constexpr int Rounds = 2, MainBarPoints = 1000, SecondaryBarPoints = 100;
constexpr std::int64_t BonusEvery = 4 * Hour;
constexpr const char* Bonus = "infinite bonus";
constexpr int BetsOfBonus = gifts::InfiniteBonus;

// Turns a number of bets into coins at the player's present level, so that targets and prizes grow
// with what the player usually stakes.
std::int64_t Bets(Player& player, int count) {
  return count * UsualBet(LevelOf(player));
}

// It has come as far as the other, whose sums went by another day's bet.
void GoOnFrom(Json& task, const Json& begun) {
  // Carries over the share that was left, not the number: 30 left of 100 becomes 60 left of 200.
  // The lower bound of 1 keeps the division from failing when num is missing.
  double left = begun["numLeft"].Number() / std::max(begun["num"].Number(), 1.0);
  // At least 1 stays to be done, so a task doesn't start the day already complete because of
  // rounding.
  At(task, "numLeft") = std::max<std::int64_t>(std::llround(left * task["num"].Number()), 1);
}

void BeginDay(Player& player) {
  using enum MissionKind;
  auto task = [&](MissionKind kind, std::int64_t target, int main, int secondary) {
    return NewTask(player, kind, target,
                   {{"pointsRewardMainBar", main}, {"pointsRewardSecondaryBar", secondary}, {"showLeft", true}});
  };
  // The numbers are the target, the points for the main bar and those for the secondary bar. Each
  // task done once gives 510 and 230 points: enough for the milestones at 200 and 450, and for two
  // presents with 30 points over.
  Json::List tasks{task(Spin, 100, 60, 40), task(Win, Bets(player, 150), 100, 30), task(Bet, Bets(player, 200), 80, 50),
                   task(BigWin, 3, 150, 50), task(FreeSpins, 30, 120, 60)};
  Json::List bar;
  for (auto [points, prizes] : {std::pair{200, Json::List{CoinsPrize(Bets(player, gifts::InfiniteBar[0]))}},
                                {450, {BoostOr(player, CoinsPrize(Bets(player, gifts::InfiniteBar[1])))}},
                                {700, {CoinsPrize(Bets(player, gifts::InfiniteBar[2]))}},
                                {MainBarPoints, {CoinsPrize(Bets(player, gifts::InfiniteBar[3])), MultiXPPrize(3, 2)}}})
    bar.push_back(Json::Object{{"pointsRewardMainBar", points},
                               {"locationOnBar", points * 100 / MainBarPoints},
                               {"isUltimateReward", points == MainBarPoints},
                               {"availablePrizes", prizes}});
  // Copied before the assignment below replaces the whole day. Uncollected prizes, presents and
  // secondary points are carried over; the points and the round of the main bar are not, so that
  // bar starts from nothing.
  Json before = player["infinite"];  // what was earned waits for the player
  for (Json& task : tasks)           // and what was begun goes on, for who plays little
    if (const Json* begun = Find(At(before, "tasksList"), "id", task["id"])) GoOnFrom(task, *begun);
  // The end is the next midnight by Now(): anywhere in day 3 this gives 4 * Day.
  player["infinite"] = Json::Object{{"ends", (Now() / Day + 1) * Day},
                                    {"tasksList", tasks},
                                    {"mainBar", bar},
                                    {"maxPointsOnMainBar", MainBarPoints},
                                    {"maxPointsOnSecondaryBar", SecondaryBarPoints},
                                    {"mainBarRewards", before["mainBarRewards"].Elements()},
                                    {"pointsRewardSecondaryBar", before["pointsRewardSecondaryBar"].Int()},
                                    {"secondaryBarRewardsToCollect", before["secondaryBarRewardsToCollect"].Int()}};
}

Json& Today(Player& player) {
  // A player who has no challenges yet reads as ending at 0, so the first call begins a day too.
  // Since a call can replace the whole day, don't keep references to its parts across another
  // call.
  if (Now() >= player["infinite"]["ends"].Int()) BeginDay(player);
  At(player["infinite"], "endDayDate") = DateText(player["infinite"]["ends"].Int());
  return player["infinite"];
}

// A full bar stays full until its prizes are collected.
void FillMainBar(Json& day, std::int64_t earned) {
  if (day["mainBarRound"].Int() >= Rounds) return;
  std::int64_t before = day["pointsRewardMainBar"].Int(), after = before + earned;
  for (Json milestones = day["mainBar"]; const Json& milestone : milestones.Elements()) {
    std::int64_t at = milestone["pointsRewardMainBar"].Int();
    // A milestone pays only when these points cross it. From 180 with 300 earned, the bar goes to
    // 480 and queues the prizes at 200 and 450; the next points start from 480 and pass both over.
    if (before >= at || at > after) continue;
    for (const Json& prize : milestone["availablePrizes"].Elements()) Append(At(day, "mainBarRewards"), prize);
  }
  // Not capped at the end of the bar, because BeginNextRound needs to know what lies beyond it.
  At(day, "pointsRewardMainBar") = after;
  At(day, "isCompletedNowMainBar") = after >= MainBarPoints;
}

void ForgetCompletions(Json& day) {
  for (Json& task : At(day, "tasksList").MakeList()) At(task, "completedTimes") = 0;
}

// Each login asks by itself. Who asks again has opened them, and sees what was completed.
Json Show(Player& player) {
  Json& day = Today(player);
  // The exchange gives the login at which they were last asked for. The first call of a login
  // therefore keeps the completion counts in its answer, and a later one clears them first.
  if (std::exchange(At(day, "shownIn"), player["logins"]) == player["logins"]) ForgetCompletions(day);
  return day;
}

// What was earned beyond the last round counts for the next.
void BeginNextRound(Casino& casino, Json& day) {
  ForgetCompletions(day);
  // The round goes up before the bar is filled again, so after the last round FillMainBar returns
  // at once and the bar stays at 0.
  Add(At(day, "mainBarRound"), 1);
  std::int64_t beyond = day["pointsRewardMainBar"].Int() - MainBarPoints;
  // Emptied first, as FillMainBar adds to what is there. With 1250 points the new round starts at
  // 250, which already queues the prize at 200.
  At(day, "pointsRewardMainBar") = 0;
  At(day, "isCompletedNowMainBar") = false;
  FillMainBar(day, beyond);
  if (day["mainBarRound"].Int() >= Rounds)  // nothing is left there that points could win
    for (Json& task : At(day, "tasksList").MakeList()) At(task, "pointsRewardMainBar") = 0;
  casino.Push("get_infi_challenges", day);
}

void FillSecondaryBar(Json& day, std::int64_t earned) {
  std::int64_t points = day["pointsRewardSecondaryBar"].Int() + earned;
  // Whole hundreds become presents and the rest stays on the bar: 90 points and 130 more make 220,
  // so 2 presents and 20 points.
  Add(At(day, "secondaryBarRewardsToCollect"), points / SecondaryBarPoints);
  At(day, "pointsRewardSecondaryBar") = points % SecondaryBarPoints;
}

void CountSpin(Casino& casino, Spin& spin, Player& player) {
  if (!player["playsInfinite"].Bool()) return;
  Json& day = Today(player);
  std::int64_t main = 0, secondary = 0;
  for (const Json& done : AdvanceAnew(At(day, "tasksList"), spin)) {
    main += done["pointsRewardMainBar"].Int();
    secondary += done["pointsRewardSecondaryBar"].Int();
  }
  if (main + secondary > 0) FillMainBar(day, main), FillSecondaryBar(day, secondary);
  auto isNews = [](const Json& task) { return task["completedTimes"].Int() > 0; };
  // Without a turn the completion counts are left as they are, so a later spin can tell of them.
  // They are cleared only after the push.
  if (std::ranges::none_of(day["tasksList"].Elements(), isNews) || !HasTurn(casino)) return;
  casino.Push("get_infi_challenges", day);
  ForgetCompletions(day);
}

Json CollectMainBar(Casino& casino, Player& player) {
  // The queue is emptied before the next round begins, because points left over may queue new
  // prizes at once. Those wait for the next collection.
  Json prizes = std::exchange(At(Today(player), "mainBarRewards"), Json::List{});
  if (Today(player)["isCompletedNowMainBar"].Bool()) BeginNextRound(casino, Today(player));
  if (!prizes.Elements().empty()) SendPrizes(casino, prizes.Elements(), "infiMainBar");
  return Today(player);
}

Json CollectPresent(Casino& casino, Player& player) {
  if (Today(player)["secondaryBarRewardsToCollect"].Int() < 1) return Refusal("there is no present to collect");
  Add(At(Today(player), "secondaryBarRewardsToCollect"), -1);
  // The coins go by the level at which the present is collected, not the one at which it was
  // earned.
  const Json::List prizes{CoinsPrize(Bets(player, gifts::InfinitePresent)), MultiXPPrize(2, 1)};
  SendPrizes(casino, prizes, "infiSecondaryBar");
  return With(Today(player), {{"secondaryBarRewards", prizes}});  // for who asks again after a login
}

Json CollectBonus(Player& player) {
  if (Now() < player["infiniteBonusAt"].Int()) return Refusal("the bonus is not ready");
  // The four hours run from the collection, so a bonus left lying doesn't add up. A player who
  // never took one has no time stored and finds it ready.
  player["infiniteBonusAt"] = Now() + BonusEvery;
  // The same name and number of bets as in the handler that shows the reward, so the sum taken is
  // the one promised there.
  std::int64_t win = TakePromised(player, Bonus, BetsOfBonus), balance = Pay(player, win);
  return Json::Object{{"userCoins", balance}, {"totalWin", win}, {"voraCoinsStr", CoinsText(player)}};
}

}  // namespace

// A completion brings up their pop-up, so a quiet casino has them only with the switch "infinite challenges".
void AnswerInfiniteChallenges(Casino& casino) {
  casino.OnDesign("managerDesignUnity/infinitiChallengesDesign/toggleSecondaryBar", true);
  casino.OnLogin([&casino](Json& answer, Player& player) {
    bool plays = casino.IsOpen("infinite challenges");
    // Written at each login whether open or not, so a casino that has closed them also stops
    // CountSpin for this player.
    player["playsInfinite"] = plays;
    if (plays) At(answer, "user/roomLoungeData/isInfiChallenges") = true;
  });
  casino.OnWin(CountSpin);
  casino.On("infi_challenges/get_challenges", Show);
  casino.On("infi_challenges/collect_infi_rewards", CollectMainBar);
  casino.On("infi_challenges/collect_secondary_bar_reward", CollectPresent);
  casino.On("vorastore/check_user_bonus_infi", [](Player& player) {
    return Json::Object{{"timeLeft", TimeTo(player["infiniteBonusAt"])},
                        {"reward", Promised(player, Bonus, BetsOfBonus)}};
  });
  casino.On("vorastore/collect_user_bonus_infi", CollectBonus);
}

}  // namespace desk
