// The engine's log. The game's own logger hangs itself in as a hook.
#pragma once

#include <functional>
#include <string>
#include <utility>

#include <fmt/format.h>

namespace engine {

enum class LogLevel { Error, Assert, Warning, Log, Exception };

class Console {
 public:
  // Every line goes to the standard error stream and to the hooks. False when the stream did not take it.
  static bool Write(LogLevel level, const std::string& text, const std::string& stack = {});

  template <class... Args>
  static void Log(fmt::format_string<Args...> text, Args&&... args) {
    Write(LogLevel::Log, fmt::format(text, std::forward<Args>(args)...));
  }
  template <class... Args>
  static void Warning(fmt::format_string<Args...> text, Args&&... args) {
    Write(LogLevel::Warning, fmt::format(text, std::forward<Args>(args)...));
  }
  template <class... Args>
  static void Error(fmt::format_string<Args...> text, Args&&... args) {
    Write(LogLevel::Error, fmt::format(text, std::forward<Args>(args)...));
  }

  using Hook = std::function<void(const std::string& text, const std::string& stack, LogLevel level)>;
  static int AddHook(Hook hook);  // returns a key for RemoveHook
  static void RemoveHook(int key);

  // How many lines of this level were written since the start: a smoke test wants none of Error and Exception.
  static int Count(LogLevel level);
  // Off for tests that provoke errors on purpose; hooks and counts go on.
  static void SetPrinting(bool on);
};

// Reports the exception that is being handled, as "While {what}: {type}: {message}".
void ReportCurrentException(const char* what);

// Runs game code for the engine: an exception ends here, in the log, and the engine goes on with the next thing.
template <class Work>
bool Guard(const char* what, Work&& work) {
  try {
    std::forward<Work>(work)();
    return true;
  } catch (...) {
    ReportCurrentException(what);
    return false;
  }
}

}  // namespace engine
