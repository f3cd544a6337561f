#include "shell/devtools/DebugConsole.h"

namespace {

struct State {
  std::deque<DebugConsole::Entry> entries;
  size_t count = 0;
  bool isListening = false;
  std::vector<DebugOptionContainer*> containers;
} state;

}  // namespace

void DebugConsole::Initialize() {
  if (std::exchange(state.isListening, true)) return;
  Console::AddHook([](const std::string& text, const std::string&, LogLevel level) {
    state.entries.push_back({level, text});
    ++state.count;
    if (state.entries.size() > MostEntries) state.entries.pop_front();
  });
}

const std::deque<DebugConsole::Entry>& DebugConsole::Entries() {
  return state.entries;
}

size_t DebugConsole::CountEntries() {
  return state.count;
}

void DebugConsole::AddOptionContainer(DebugOptionContainer& container) {
  if (std::find(state.containers.begin(), state.containers.end(), &container) == state.containers.end())
    state.containers.push_back(&container);
}

const std::vector<DebugOptionContainer*>& DebugConsole::OptionContainers() {
  return state.containers;
}
