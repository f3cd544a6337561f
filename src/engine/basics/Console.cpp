/*
 * Writes log lines to standard error and passes them to the registered hooks, with one shared
 * state behind the static methods. A line is counted first, then printed unless printing is off,
 * then handed to the hooks with its text uncut. ReportCurrentException sends the exception being
 * handled down the same path.
 */
#include "engine/basics/Console.h"

#include <cstdio>
#include <regex>

#include "engine/scene/Ref.h"

namespace engine {
namespace {

struct ConsoleState {
  std::map<int, Console::Hook> hooks;
  int nextKey = 1;
  std::array<int, 5> counts{};
  bool printing = true;
  bool inHook = false;
};

ConsoleState& State() {
  static ConsoleState state;
  return state;
}

// Indexed by LogLevel, as the counts are: a new level needs its place in both.
constexpr const char* LevelNames[] = {"ERROR", "ASSERT", "warning", "log", "EXCEPTION"};

// A full disk or a closed stream is no reason to throw.
bool Print(const std::string& line) {
  return std::fputs(line.c_str(), stderr) >= 0;
}

// Colours are for who shows the log on a screen. A server's answer can be longer than a terminal remembers.
std::string ForTerminal(LogLevel level, const std::string& text) {
  static const std::regex colour("</?color[^>]*>");
  constexpr size_t Longest = 300;
  if (level != LogLevel::Log) return std::regex_replace(text, colour, "");
  // Cut once before the search, to keep it short on huge texts, and again after the tags are gone.
  // Only plain logs are shortened.
  std::string plain = std::regex_replace(text.substr(0, 2 * Longest), colour, "");
  return plain.size() > Longest ? plain.substr(0, Longest) + " ..." : plain;
}

}  // namespace

bool Console::Write(LogLevel level, const std::string& text, const std::string& stack) {
  auto& state = State();
  ++state.counts[static_cast<size_t>(level)];
  bool isWritten = !state.printing ||
                   Print(fmt::format("[{}] {}\n", LevelNames[static_cast<size_t>(level)], ForTerminal(level, text)));
  if (state.inHook) return isWritten;  // a hook that logs must not call itself
  state.inHook = true;
  // A copy, so that a hook may add or remove hooks during the loop; one removed meanwhile still
  // gets this line.
  auto hooks = state.hooks;
  for (auto& [key, hook] : hooks) {
    try {
      hook(text, stack, level);
    } catch (const std::exception& error) {
      Print(fmt::format("[EXCEPTION] in a log hook: {}\n", error.what()));
    }
  }
  state.inHook = false;
  return isWritten;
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
    // Throws the current exception again to learn its type, so this must run inside a catch block;
    // with none in flight the program would terminate.
    throw;
  } catch (const std::exception& error) {
    Console::Write(LogLevel::Exception, fmt::format("While {}: {}: {}", what, TypeName(typeid(error)), error.what()));
  } catch (...) {
    Console::Write(LogLevel::Exception, fmt::format("While {}: something that is no exception was thrown", what));
  }
}

}  // namespace engine
