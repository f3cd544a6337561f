#include "desk/game/Tasks.h"

#include "engine/basics/Format.h"

namespace desk {
namespace {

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

Json NewTask(Player& player, MissionKind kind, std::int64_t target) {
  Add(player["tasksSet"], 1);
  auto [title, text] = Words(kind, target);
  return Json::Object{{"id", static_cast<int>(kind)},
                      {"iconVar", 0},
                      {"enable", true},
                      {"title", title},
                      {"text", text},
                      {"num", target},
                      {"numLeft", target},
                      {"isComplete", false},
                      {"activityLogID", "task-" + player["tasksSet"].Text()}};
}

bool Advance(Json& task, const Spin& spin) {
  std::int64_t gain = Gain(static_cast<MissionKind>(task["id"].Int()), spin);
  if (gain <= 0 || task["isComplete"].Bool()) return false;
  std::int64_t left = std::max<std::int64_t>(task["numLeft"].Int() - gain, 0);
  At(task, "numLeft") = left;
  At(task, "isComplete") = left == 0;
  return true;
}

Json* FindTask(Json& tasks, const std::string& activityLogID) {
  for (Json& task : tasks.MakeList())
    if (task["activityLogID"].Text() == activityLogID) return &task;
  return nullptr;
}

}  // namespace desk
