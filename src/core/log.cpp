/*
 * Turns each record into one text, drops it if it matches an ignored error, uploads errors within
 * a limit, and prints where the console is on. logMsg builds the text, WriteRecord decides where
 * it goes and DebugLog writes the console line. All share one LogState, whose creation hooks the
 * console, so the engine's lines are heard only once it exists. They arrive in LogCallback and
 * become records that skip the console.
 */
#include "core/log.h"

#include "core/ExpectedErrors.h"
#include "core/Neighbours.h"
#include "core/RunState.h"
#include "core/Secrets.h"
#include "core/StartState.h"
#include "core/configurationManager.h"
#include "engine/basics/Words.h"
#include "engine/motion/Job.h"

namespace {

struct LogState {
  int ErrorCountForAL = 0;
  int RESET_ERRORS_EMIT_COUNTR_SEC = 60;
  int MAX_ERRORS_EMIT_ALLOWD = 10;
  bool DEBUG_MODE = false;
  // Texts already uploaded. The restart of the count does not clear them, so a repeated error goes
  // up once.
  std::set<std::string> _errorsHashtable;
  std::vector<std::pair<LogLevel, std::string>> _otherThreadsLogsList;  // what the console did not take
  Job emitCountRestartJob;
  bool isEchoing = false;  // the logger's own console lines don't come back to it

  bool hasSettings = false;

  LogState() { Console::AddHook(&log::LogCallback); }

  // The first records come before the configuration. The first key that is not there ends the reading; a value that
  // can't be read counts as 0 or false.
  void ReadSettings() {
    using Config = configurationManager;
    // Until this key appears every call of State() tries again and the defaults hold; after that
    // the settings stay as they were read.
    if (hasSettings || !Config::GetConfigValue("resetErrorsEmitCounter")) return;
    hasSettings = true;
    RESET_ERRORS_EMIT_COUNTR_SEC = Config::GetConfigNumber("resetErrorsEmitCounter").value_or(0);
    if (!Config::GetConfigValue("maxErrorEmitAllowd")) return;
    MAX_ERRORS_EMIT_ALLOWD = Config::GetConfigNumber("maxErrorEmitAllowd").value_or(0);
    auto debugMode = Config::GetConfigValue("debugMode").value_or("");
    // Contains is true for an empty source, so the size is checked first. Together they mean
    // equality without letter case: "True" passes, "" and "trues" don't.
    DEBUG_MODE = debugMode.size() == 4 && log::Contains(debugMode, "true");
  }

  // The job ends with the game that it was started in.
  void KeepCountingInWindows() {
    if (emitCountRestartJob) return;
    ErrorCountForAL = 0;
    // A configured 0 or less still gives a window of one second.
    emitCountRestartJob =
        Every({.every = std::max(1.0, 1.0 * RESET_ERRORS_EMIT_COUNTR_SEC)}, nullptr, [this] { ErrorCountForAL = 0; });
  }
};

LogState& State() {
  static auto* state = new LogState;
  state->ReadSettings();
  return *state;
}

bool MayUpload(const std::string& text) {
  auto& state = State();
  state.KeepCountingInWindows();
  // The limit is tested before the insert, so a text refused for the limit is not remembered and
  // can go up in a later window.
  if (state.ErrorCountForAL >= state.MAX_ERRORS_EMIT_ALLOWD || !state._errorsHashtable.insert(text).second)
    return false;
  ++state.ErrorCountForAL;
  return true;
}

void WriteRecord(LogLevel level, std::string text, const std::string& customMessage, bool writeToAL,
                 bool writeToConsole, const std::string& consoleText) {
  State();  // from the first record on, the engine's lines are heard, too
  if (!customMessage.empty()) text += "\nCustom Message: " + customMessage;
  // The custom message is already in the text, so a match there drops the record from server and
  // console alike.
  if (log::CheckForIgnoredErrors(text)) return;
  // MayUpload stands last because it counts and remembers the text.
  if (level == LogLevel::Error && writeToAL && MayUpload(text))
    neighbours::uploadError("log_unity_error", MaskSecrets(text));
  if (writeToConsole) log::WriteToConsole(level, MaskSecrets(consoleText));
}

}  // namespace

std::string ClassName(const std::type_info& type) {
  std::string name = TypeName(type);
  // A command is of a class that was made for it: "Vora::Core::New<OpenStoreCommand>()::Made".
  constexpr std::string_view Maker = "Vora::Core::New<";
  // In the example the prefix has 16 characters and ">(" is at 32, so 16 characters remain:
  // "OpenStoreCommand". A ", " that comes earlier ends the name at the first template argument.
  if (name.starts_with(Maker))
    name = name.substr(Maker.size(), std::min(name.find(", "), name.find(">(")) - Maker.size());
  for (size_t at; (at = name.find("::")) != std::string::npos;) name.replace(at, 2, ".");
  return name;
}

std::string ExceptionText(const std::exception& error) {
  return ClassName(typeid(error)) + ": " + error.what();
}

void log::logMsg(LogLevel level, const std::string& msg, const std::string& customMessage, bool writeToAL,
                 bool writeToConsole) {
  // While errors are expected they become plain log lines: still printed, not uploaded.
  if (level == LogLevel::Error && ExpectedErrors::Holds()) level = LogLevel::Log;
  WriteRecord(level, "Error Message: " + msg, customMessage, writeToAL, writeToConsole, msg);
}

void log::logMsg(LogLevel level, const std::exception& msg, const std::string& customMessage, bool writeToAL,
                 bool writeToConsole) {
  WriteRecord(level, std::string("Error Message : ") + msg.what(), customMessage, writeToAL, writeToConsole,
              ExceptionText(msg));
}

void log::logDebug(const std::string& msg) {
  if (State().DEBUG_MODE && RunState::IsConnectToVoraServer)
    neighbours::uploadDebugLine("log_unity_debug", MaskSecrets(msg));
}

void log::logSocketAPIerror(const std::string& socketAPICommand, const std::string& msg, const std::string& customMsg,
                            const std::string& trace) {
  logMsg(LogLevel::Error,
         "socket out " + socketAPICommand + " ,msg " + msg + " custom msg " + customMsg + ", \ntrace: " + trace);
}

bool log::CheckForIgnoredErrors(const std::string& errorMsg) {
  return std::ranges::any_of(neighbours::ignoredErrors(), [&](auto& text) { return Contains(errorMsg, text); });
}

bool log::Contains(std::string_view source, std::string_view toCheck) {
  if (toCheck.empty() || source.empty()) return true;
  return SmallLetters(source).find(SmallLetters(toCheck)) != std::string::npos;
}

bool log::IsConsoleOn() {
  return StartState::CurrentEnvironment() != Environment::Production || neighbours::isDeveloper();
}

void log::WriteToConsole(LogLevel level, const std::string& msg) {
  if (IsConsoleOn()) DebugLog(level, msg);
}

void log::DebugLog(LogLevel level, const std::string& msg) {
  constexpr size_t MostKept = 100;
  if (level == LogLevel::Assert || level == LogLevel::Exception) return;
  auto& state = State();
  // Console::Write reaches LogCallback through the hook; the flag keeps it from logging this line
  // again.
  state.isEchoing = true;
  bool isWritten = Console::Write(level, msg);
  state.isEchoing = false;
  if (!isWritten && state._otherThreadsLogsList.size() < MostKept) state._otherThreadsLogsList.emplace_back(level, msg);
}

// Errors of the engine reach the server like the game's own, exceptions when the player's switch allows.
void log::LogCallback(const std::string& condition, const std::string& stackTrace, LogLevel level) {
  if (State().isEchoing || !World::IsRunning()) return;
  if (level == LogLevel::Error || (level == LogLevel::Exception && neighbours::mayUploadExceptions())) {
    logMsg(LogLevel::Error, condition, stackTrace.empty() ? "" : "\nStack Trace " + stackTrace, true, false);
  }
  // The list is emptied before the loop, since logMsg may put a line back when the console fails
  // again.
  for (auto& [keptLevel, text] : std::exchange(State()._otherThreadsLogsList, {})) logMsg(keptLevel, text);
}
