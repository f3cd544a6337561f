/*
 * Builds tasks as plain Json and moves them on with spins. A task keeps its kind as "id" and what
 * remains as "numLeft"; Advance turns a spin into a gain for that kind and takes it off, and
 * AdvanceAnew also starts finished tasks over. Wherever a task is set or restarted, its kind first
 * passes through the check for the highest level, and its words are made from the result. The
 * second half works out the least bets that features name to the game, keeps them with the player
 * and reads them back when a spin is judged.
 */
#include "desk/game/Tasks.h"

#include "desk/game/slots/HighestLevel.h"
#include "engine/basics/Format.h"

namespace desk {
namespace {

// Gives the title and the text apart, as in "Spin " and "20 times". The title ends in a space so
// that the two can simply be joined. A target of 1 drops the plural "s".
std::pair<const char*, std::string> Words(MissionKind kind, std::int64_t target) {
  auto counted = [=](std::string unit) {
    return engine::Format("{0:N0} {1}{2}", target, unit, target == 1 ? "" : "s");
  };
  switch (kind) {
    case MissionKind::Win:
      return {"Win ", counted("coin")};
    case MissionKind::Bet:
      return {"Bet ", counted("coin")};
    case MissionKind::BigWin:
      return {"Hit ", counted("big win")};
    case MissionKind::FreeSpins:
      return {"Play ", counted("free spin")};
    case MissionKind::LevelUp:
      return {"Level up ", counted("time")};
    default:
      return {"Spin ", counted("time")};
  }
}

// At the highest level there is none to gain, so the task asks for spins instead.
std::pair<MissionKind, std::int64_t> Possible(MissionKind kind, std::int64_t target, std::int64_t level) {
  // Two level-ups asked of a player at the highest level become 100 spins. The kind may change as
  // well as the target, so callers have to use both returned values.
  constexpr int SpinsForLevel = 50;
  if (kind != MissionKind::LevelUp || level < HighestLevel) return {kind, target};
  return {MissionKind::Spin, target * SpinsForLevel};
}

// Whoever becomes poor isn't asked for more than they have: each bet is at most two and a half times the one before, so
// the highest that can be paid counts.
std::int64_t WithinMeans(Player& player, std::int64_t totalBet) {
  // With 1,000 coins the limit is 400, and the next bet up, at most 1,000, can still be paid.
  // Dividing first rounds down, so below 5 coins the result is 0.
  return std::min(totalBet, Coins(player) / 5 * 2);
}

// What one spin adds: coins for Win and Bet, otherwise 0 or 1. Free spins don't count for Spin or
// Bet, as nothing was staked. Kinds that a spin doesn't tell of gain nothing.
std::int64_t Gain(MissionKind kind, const Spin& spin) {
  switch (kind) {
    case MissionKind::Spin:
      return !spin.isFree;
    case MissionKind::Win:
      return spin.win;
    case MissionKind::Bet:
      return spin.isFree ? 0 : spin.totalBet;
    case MissionKind::BigWin:
      return spin.isBigWin;
    case MissionKind::FreeSpins:
      return spin.isFree && !spin.isBonus;
    case MissionKind::LevelUp:
      return spin.answer["scoreResult"]["isNewLevel"].Bool();
    default:
      return 0;
  }
}

}  // namespace

Json NewTask(Player& player, MissionKind wanted, std::int64_t count, const Json::Object& more) {
  // The count goes up before it is used below, which gives every task of this player an
  // "activityLogID" of its own.
  Add(player["tasksSet"], 1);
  auto [kind, target] = Possible(wanted, count, LevelOf(player));
  auto [title, text] = Words(kind, target);
  return With(Json::Object{{"id", static_cast<int>(kind)},
                           {"iconVar", 0},
                           {"enable", true},
                           {"title", title},
                           {"text", text},
                           {"num", target},
                           {"numLeft", target},
                           {"isComplete", false},
                           {"activityLogID", "task-" + player["tasksSet"].Text()}},
              more);
}

Json NewTaskInWords(Player& player, MissionKind kind, std::int64_t target, const Json::Object& more) {
  Json task = NewTask(player, kind, target, more);
  return With(task, {{"text", task["title"].Text() + task["text"].Text()}});
}

Json::List NewTasks(Player& player, std::int64_t bet, const std::vector<Plan>& plans) {
  return ListOf(plans, [&](const Plan& plan) {
    bool countsCoins = plan.kind == MissionKind::Win || plan.kind == MissionKind::Bet;
    // A plan to win 5 bets at a bet of 1,000 asks for 5,000 coins, while 5 free spins stay 5.
    return NewTaskInWords(player, plan.kind, plan.target * (countsCoins ? bet : 1), {{"pointsReward", plan.points}});
  });
}

bool Advance(Json& task, const Spin& spin) {
  std::int64_t gain = Gain(static_cast<MissionKind>(task["id"].Int()), spin);
  if (gain <= 0 || task["isComplete"].Bool()) return false;
  // A gain larger than what is left stops at 0: with 3 left, a gain of 5 completes the task and
  // the other 2 are lost.
  std::int64_t left = std::max<std::int64_t>(task["numLeft"].Int() - gain, 0);
  At(task, "numLeft") = left;
  At(task, "isComplete") = left == 0;
  return true;
}

Json::List AdvanceAnew(Json& tasks, const Spin& spin) {
  return ListOf(tasks.MakeList(), [&](Json& task) {
    if (!Advance(task, spin) || !task["isComplete"].Bool()) return Json();
    Add(At(task, "completedTimes"), 1);
    // The level comes from the spin's answer, as this very spin may have reached the highest one.
    // Once a task has turned into spins its "id" says so, and its target isn't multiplied again.
    auto [kind, target] = Possible(static_cast<MissionKind>(task["id"].Int()), task["num"].Int(),
                                   spin.answer["scoreResult"]["userLevel"]["levelNumber"].Int());
    Json next = With(task, {{"isComplete", false}, {"num", target}, {"numLeft", target}});
    if (next["id"].Int() != static_cast<int>(kind)) {
      auto [title, text] = Words(kind, target);
      next = With(next, {{"id", static_cast<int>(kind)}, {"title", title}, {"text", title + text}});
    }
    // The caller gets the finished task, while the restarted one takes its place in the list. Both
    // carry the raised "completedTimes", since it was added before the copy.
    return std::exchange(task, next);
  });
}

// Two steps below the usual one.
void NameLeastBet(Casino& casino, const std::string& name, const std::string& event) {
  auto tell = [=](Json& data, Player& player, std::int64_t lineBet) {
    std::int64_t lines = std::max<std::int64_t>(player["lines"].Int(), 1);
    // The line bet is made a total, held to the player's means and divided again. A line bet of 50
    // on 20 lines with 1,000 coins goes from 1,000 to 400 and so to 20 a line. It is kept even
    // before the event has begun; only the telling waits for that.
    player["leastLineBet"] = std::max<std::int64_t>(WithinMeans(player, lineBet * lines) / lines, 1);
    if (player.Has(event)) At(data, name) = player["leastLineBet"];
  };
  casino.OnDocument("game data", [=](Json& data, Player& player) {
    // The lines have to be stored first, because tell reads them from the player.
    player["lines"] = data["linesNum"];
    tell(data, player, data["betOptions"][std::max<std::int64_t>(data["defualtBetIndex"].Int() - 2, 0)].Int());
  });
  // Each spin starts from the least bet kept so far, so it can fall with the player's coins but
  // rises again only when a machine's data is loaded.
  casino.OnDocument("next spin",
                    [=](Json& answer, Player& player) { tell(answer, player, player["leastLineBet"].Int()); });
}

std::int64_t LeastBetForTasks(const Spin& spin, Player& player) {
  return player["leastLineBet"].Int() * spin.question["lastLine"].Int();
}

// Half the usual one.
void NameLeastBetToFind(Casino& casino, std::function<void(Json& data, std::int64_t least, std::int64_t usual)> write) {
  for (auto* document : {"game data", "next spin"})
    casino.OnDocument(document, [write](Json& data, Player& player) {
      // Worked out afresh from the usual bet for each document, so unlike the least line bet it
      // recovers as soon as the player has more coins.
      std::int64_t usual = UsualBetOnArrival(player);
      player["leastBetToFind"] = WithinMeans(player, usual / 2);
      write(data, player["leastBetToFind"].Int(), usual);
    });
}

std::int64_t LeastBetToFind(Player& player) {
  return player["leastBetToFind"].Int();
}

}  // namespace desk
