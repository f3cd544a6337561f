/*
 * Joins heading and JSON into one log entry, only while the console is on.
 */
#include "network/TrafficLog.h"

#include "core/log.h"

void LogTraffic(const std::string& heading, std::string_view json) {
  if (log::IsConsoleOn()) log::logMsg(LogLevel::Log, heading + std::string(json));
}
