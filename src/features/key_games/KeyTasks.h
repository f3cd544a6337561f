// How the widgets of both games show a task that awards keys.
#pragma once

#include "core/NumberText.h"
#include "records/key_games/MiniGameRecords.h"

namespace Features::MiniGame {

inline std::int64_t DoneOf(const Data::MiniGameTask& task) {
  std::int64_t all = std::max<std::int64_t>(task.num, 0);
  return all - std::clamp<std::int64_t>(task.numLeft, 0, all);
}

inline float FillOf(const Data::MiniGameTask& task) {
  return task.num > 0 ? static_cast<float>(static_cast<double>(DoneOf(task)) / task.num) : 0;
}

inline std::string ProgressTextOf(const Data::MiniGameTask& task) {  // "12 / 20"
  return Utils::ToNumberFormatted(DoneOf(task), 2) + " / " + Utils::ToNumberFormatted(task.num, 2);
}

}  // namespace Features::MiniGame
