/*
 * Counts log messages by level, prints them to stderr and hands them to the registered hooks.
 * Write does all three in that order on one shared state; ReportCurrentException turns a caught
 * exception into such a message.
 */
#include "engine/Console.h"

#include <cstdio>

#include "engine/Ref.h"

namespace engine {
namespace {

struct ConsoleState {
  std::map<int, Console::Hook> hooks;
  int nextKey = 1;
  // Indexed by LogLevel, as LevelNames is: a new level needs room in both.
  std::array<int, 5> counts{};
  bool printing = true;
  bool inHook = false;
};

ConsoleState& State() {
  static ConsoleState state;
  return state;
}

constexpr const char* LevelNames[] = {"ERROR", "ASSERT", "warning", "log", "EXCEPTION"};

}  // namespace

void Console::Write(LogLevel level, const std::string& text, const std::string& stack) {
  auto& state = State();
  ++state.counts[static_cast<size_t>(level)];
  if (state.printing) fmt::print(stderr, "[{}] {}\n", LevelNames[static_cast<size_t>(level)], text);
  if (state.inHook) return;  // a hook that logs must not call itself
  state.inHook = true;
  // A copy, so that a hook may add or remove hooks while the loop runs.
  auto hooks = state.hooks;
  for (auto& [key, hook] : hooks) {
    try {
      hook(text, stack, level);
    } catch (const std::exception& error) {
      // Printed directly, since Write would skip the hooks here anyway.
      fmt::print(stderr, "[EXCEPTION] in a log hook: {}\n", error.what());
    }
  }
  state.inHook = false;
}

int Console::AddHook(Hook hook) {
  int key = State().nextKey++;
  State().hooks[key] = std::move(hook);
  return key;
}

void Console::RemoveHook(int key) {
  State().hooks.erase(key);
}
int Console::Count(LogLevel level) {
  return State().counts[static_cast<size_t>(level)];
}
void Console::SetPrinting(bool on) {
  State().printing = on;
}

void ReportCurrentException(const char* what) {
  try {
    // Throws the current exception again to learn its type. Call it only from within a catch
    // block: with no exception to rethrow, the program terminates.
    throw;
  } catch (const std::exception& error) {
    Console::Write(LogLevel::Exception, fmt::format("While {}: {}: {}", what, TypeName(typeid(error)), error.what()));
  } catch (...) {
    Console::Write(LogLevel::Exception, fmt::format("While {}: something that is no exception was thrown", what));
  }
}

}  // namespace engine
