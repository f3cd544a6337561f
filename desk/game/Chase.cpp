// The chase: a chain of tasks for one day, each paid as soon as it is done. A new one begins at the next login after
// that: the next evening's, even if it comes somewhat earlier.
#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/Rewards.h"
#include "desk/game/SalePosters.h"
#include "desk/game/Tasks.h"
#include "desk/game/slots/Machine.h"

namespace desk {
namespace {

constexpr std::int64_t Length = 20 * Hour;

void BeginChase(Player& player) {
  std::int64_t bet = UsualBet(LevelOf(player));
  auto task = [&](MissionKind kind, std::int64_t target, int times, Json::List prizes) {
    return NewTaskInWords(player, kind, target,
                          {{"maxRepetitions", times},
                           {"repetitions", 0},
                           {"useShowProgressLogic", true},
                           {"availablePrizesData", prizes}});
  };
  Json::List tasks{task(MissionKind::Spin, 20, 2, {CoinsPrize(gifts::Chase[0] * bet)}),
                   task(MissionKind::Win, 60 * bet, 1, {CoinsPrize(gifts::Chase[1] * bet), MultiXPPrize(2, 1)}),
                   task(MissionKind::BigWin, 1, 1, {CoinsPrize(gifts::Chase[2] * bet), MultiXPPrize(2, 2)})};
  At(tasks[1], "popupOnCompleteMobileGeneral") = "chase_end_in_sight";
  At(tasks.back(), "popupOnCompleteMobileSale") = "chase_sale";
  player["chase"] = Json::Object{{"ends", Now() + Length}, {"tasksList", tasks}, {"completedAll", false}};
}

Json* CurrentTask(Json& chase) {
  for (Json& task : At(chase, "tasksList").MakeList())
    if (task["repetitions"].Int() < task["maxRepetitions"].Int()) return &task;
  return nullptr;
}

// Not where a jackpot is what all are after.
bool IsRunIn(const slots::Machine& machine) {
  return machine.about.jackpot != slots::JackpotKind::Progressive;
}

void CountSpin(Casino& casino, Spin& spin, Player& player) {
  if (!player.Has("chase") || Now() >= player["chase"]["ends"].Int() || !IsRunIn(*slots::Machine::Find(spin.machine)))
    return;
  if (spin.totalBet <= LeastBetForTasks(spin, player)) return;
  Json& chase = player["chase"];
  Json* task = CurrentTask(chase);
  if (!task || !Advance(*task, spin)) return;
  if (!(*task)["isComplete"].Bool()) return casino.Push("update_chase_task_progress", *task);

  Json prizes = (*task)["availablePrizesData"];
  Add(At(*task, "repetitions"), 1);
  if (CurrentTask(chase) == task) *task = With(*task, {{"isComplete", false}, {"numLeft", (*task)["num"]}});
  At(chase, "completedAll") = CurrentTask(chase) == nullptr;
  casino.Push("update_chase_challenges_data", chase);
  SendPrizes(casino, prizes.Elements(), "chaseChallenge");
}

}  // namespace

// The chase pays unasked, so a quiet casino has it only with the switch "chase".
void AnswerChase(Casino& casino) {
  casino.OnLogin([&casino](Json& answer, Player& player) {
    if (!casino.IsOpen("chase")) return;
    if (Now() >= player["chase"]["ends"].Int()) BeginChase(player);
    At(answer, "user/isActiveChaseChallenges") = true;
    At(answer, "user/enableBySwitch/chaseQualifications") = true;
  });
  NameLeastBet(casino, "chaseChallengesQualifiedBet", "chase");
  OfferLobbyButton(casino, "VORACHASE");
  casino.OnWin(CountSpin);
  casino.On("challenges/get_chase_challenges_data", [&casino](Player& player) {
    if (Now() >= player["chase"]["ends"].Int()) BeginChase(player);  // it has ended since the login
    Json chase = player["chase"];
    At(chase, "endTime") = chase["ends"].Int() - Now();
    for (auto& machine : slots::Machine::All())
      if (IsRunIn(*machine)) Append(At(chase, "slotIds"), machine->about.id);
    const Json first = chase["tasksList"][0];
    bool isFresh = first["repetitions"].Int() == 0 && first["numLeft"] == first["num"];
    bool hasSale = player["logins"].Int() % 2 == 0;  // one time this, the other time that, which speaks of all tasks
    if ((hasSale || isFresh) && MayGreet(casino, "chase_news"))
      At(chase, hasSale ? "showPopupMobileSale" : "showPopupMobileGeneral") = hasSale ? "chase_sale" : "chase_news";
    return chase;
  });
  auto addNews = [&casino, poster = ServePicture(casino, "Desk/chase")](const char* key, const char* title,
                                                                        const char* text, Json action) {
    auto describe = [=](Player&) { return DesignNews(poster(), title, text, "PLAY", action); };
    AddPopup(casino, {.key = key, .type = "general", .describe = describe});
  };
  addNews("chase_news", "THE CHASE IS ON", "Three tasks,\na prize for each!",
          Json::Object{{"type", 1}, {"gameId", 1101}});
  addNews("chase_end_in_sight", "THE END IS IN SIGHT", "One task is left,\nand the best prize!",
          Json::Object{{"type", -1}});  // it comes up in a machine, where one goes on playing
  AddSale(casino, {.key = "chase_sale",
                   .poster = {"CHASE DEAL", "For the fastest in the hall", "green", "speedometer"},
                   .cents = {499}});
}

}  // namespace desk
