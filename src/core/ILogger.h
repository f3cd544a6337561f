// The logger as a service, for classes that are given all they use.
#pragma once

#include "core/log.h"

namespace Providers::Logger {

// What a service names among the things it takes in order to be given the logger. The container
// hands it over as a std::shared_ptr, like any polymorphic type.
class ILogger {
 public:
  virtual ~ILogger() = default;
  virtual void logMsg(LogLevel level, const std::string& msg, const std::string& customMessage, bool writeToAL,
                      bool writeToConsole) = 0;
  // The default for writeToAL stands only here. Default arguments follow the static type, so a
  // call through Log itself has to give all three arguments.
  virtual void logMsg(LogLevel level, const std::string& msg, bool writeToAL = true) = 0;
  virtual void logDebug(const std::string& msg) = 0;
  virtual void logSocketAPIerror(const std::string& socketAPICommand, const std::string& msg,
                                 const std::string& customMsg, const std::string& trace) = 0;
};

// Hands everything on to the game's logger.
class Log : public ILogger {
 public:
  void logMsg(LogLevel level, const std::string& msg, const std::string& customMessage, bool writeToAL,
              bool writeToConsole) override {
    log::logMsg(level, msg, customMessage, writeToAL, writeToConsole);
  }
  // The log:: in front matters: without it the method would call itself without end. The same goes
  // for its neighbours.
  void logMsg(LogLevel level, const std::string& msg, bool writeToAL) override { log::logMsg(level, msg, writeToAL); }
  void logDebug(const std::string& msg) override { log::logDebug(msg); }
  void logSocketAPIerror(const std::string& socketAPICommand, const std::string& msg, const std::string& customMsg,
                         const std::string& trace) override {
    log::logSocketAPIerror(socketAPICommand, msg, customMsg, trace);
  }
};

}  // namespace Providers::Logger
