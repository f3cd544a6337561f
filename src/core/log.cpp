#include "core/log.h"

#include "core/Neighbours.h"
#include "core/StartState.h"
#include "core/configurationManager.h"
#include "engine/Job.h"

namespace {

// Texts that mean no harm.
const char* const HarmlessTexts[] = {"GLSL link error", "Material doesn't have a color property",
                                     "have a texture property '_MainTex'", "useGUILayout"};

struct LogState {
  int ErrorCountForAL = 0;
  int RESET_ERRORS_EMIT_COUNTR_SEC = 60;
  int MAX_ERRORS_EMIT_ALLOWD = 10;
  bool DEBUG_MODE = false;
  std::set<std::string> _errorsHashtable;
  Environment _currentEnvironment = Environment::Production;
  Job emitCountRestartJob;
  int engineHook = 0;
  bool isEchoing = false;  // the logger's own console lines don't come back to it

  LogState() {
    engineHook = Console::AddHook(&log::LogCallback);
    _currentEnvironment = StartState::CurrentEnvironment();
    ReadSettings();
    emitCountRestartJob = Every({.every = static_cast<double>(std::max(1, RESET_ERRORS_EMIT_COUNTR_SEC))}, nullptr,
                                [this] { ErrorCountForAL = 0; });
  }

  // The first key that is not there ends the reading; a value that can't be read counts as 0 or false.
  void ReadSettings() {
    auto resetSeconds = configurationManager::GetConfigValue("resetErrorsEmitCounter");
    if (!resetSeconds) return;
    RESET_ERRORS_EMIT_COUNTR_SEC = std::atoi(resetSeconds->c_str());
    auto most = configurationManager::GetConfigValue("maxErrorEmitAllowd");
    if (!most) return;
    MAX_ERRORS_EMIT_ALLOWD = std::atoi(most->c_str());
    auto debug = configurationManager::GetConfigValue("debugMode");
    if (debug) DEBUG_MODE = log::Contains(*debug, "true") && debug->size() == 4;
  }
};

LogState& State() {
  static LogState state;
  return state;
}

void WriteRecord(LogLevel level, std::string text, const std::string& customMessage, bool writeToAL,
                 bool writeToConsole, const std::string& consoleText) {
  if (!customMessage.empty()) text += "\nCustom Message: " + customMessage;
  if (log::CheckForIgnoredErrors(text)) return;
  auto& state = State();
  if (level == LogLevel::Error && writeToAL && state.ErrorCountForAL < state.MAX_ERRORS_EMIT_ALLOWD &&
      state._errorsHashtable.insert(text).second) {
    ++state.ErrorCountForAL;
    neighbours::uploadError("log_unity_error", text);
  }
  if (writeToConsole) log::WriteToConsole(level, consoleText);
}

}  // namespace

std::string ClassName(const std::type_info& type) {
  std::string name = TypeName(type);
  for (size_t at; (at = name.find("::")) != std::string::npos;) name.replace(at, 2, ".");
  return name;
}

std::string ExceptionText(const std::exception& error) {
  return ClassName(typeid(error)) + ": " + error.what();
}

void log::logMsg(LogLevel level, const std::string& msg, const std::string& customMessage, bool writeToAL,
                 bool writeToConsole) {
  WriteRecord(level, "Error Message: " + msg, customMessage, writeToAL, writeToConsole, msg);
}

void log::logMsg(LogLevel level, const std::exception& msg, const std::string& customMessage, bool writeToAL,
                 bool writeToConsole) {
  WriteRecord(level, std::string("Error Message : ") + msg.what(), customMessage, writeToAL, writeToConsole,
              ExceptionText(msg));
}

void log::logDebug(const std::string& msg) {
  if (State().DEBUG_MODE) neighbours::uploadDebugLine("log_unity_debug", msg);
}

void log::logSocketAPIerror(const std::string& socketAPICommand, const std::string& msg, const std::string& customMsg,
                            const std::string& trace) {
  logMsg(LogLevel::Error,
         "socket out " + socketAPICommand + " ,msg " + msg + " custom msg " + customMsg + ", \ntrace: " + trace);
}

bool log::CheckForIgnoredErrors(const std::string& errorMsg) {
  for (const char* harmless : HarmlessTexts)
    if (Contains(errorMsg, harmless)) return true;
  for (const auto& harmless : neighbours::ignoredErrors())
    if (Contains(errorMsg, harmless)) return true;
  return false;
}

bool log::Contains(std::string_view source, std::string_view toCheck) {
  if (toCheck.empty() || source.empty()) return true;
  auto same = [](char a, char b) {
    return std::tolower(static_cast<unsigned char>(a)) == std::tolower(static_cast<unsigned char>(b));
  };
  return std::search(source.begin(), source.end(), toCheck.begin(), toCheck.end(), same) != source.end();
}

void log::WriteToConsole(LogLevel level, const std::string& msg) {
  if (State()._currentEnvironment != Environment::Production || neighbours::isDeveloper()) DebugLog(level, msg);
}

void log::DebugLog(LogLevel level, const std::string& msg) {
  if (level == LogLevel::Assert || level == LogLevel::Exception) return;
  auto& state = State();
  state.isEchoing = true;
  Console::Write(level, msg);
  state.isEchoing = false;
}

// Errors of the engine reach the server like the game's own, exceptions when the player's switch allows.
void log::LogCallback(const std::string& condition, const std::string& stackTrace, LogLevel level) {
  if (State().isEchoing) return;
  if (level != LogLevel::Error && !(level == LogLevel::Exception && neighbours::mayUploadExceptions())) return;
  logMsg(LogLevel::Error, condition, stackTrace.empty() ? "" : "\nStack Trace " + stackTrace, true, false);
}
