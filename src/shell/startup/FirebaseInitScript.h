// Starts the analytics service, in up to three attempts. Nothing waits for it.
#pragma once

#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/motion/Routine.h"

namespace UIlogic {

class FirebaseInitScript : public std::enable_shared_from_this<FirebaseInitScript> {
 public:
  Routine Init();

 private:
  static constexpr int MAX_RETRIES = 3;

  Routine InitFirebase();
  void InitFirebaseOnMainThread(bool isAvailable);
  void AddLog(LogLevel level, std::string text) { _logsList.emplace_back(level, std::move(text)); }
  void SendLogs();

  bool _isInit = false;
  std::vector<std::pair<LogLevel, std::string>> _logsList;  // written when it is over
};

}  // namespace UIlogic
