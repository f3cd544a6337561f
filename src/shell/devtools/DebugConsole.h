// The console in the game, for developers: what the log says, and options of all kinds.
#pragma once

#include <deque>
#include <functional>
#include <string>
#include <variant>
#include <vector>

#include "core/Names.h"

// A row of the options page: something to do, something to switch, or a value to write.
struct DebugOption {
  using Deed = std::function<void()>;
  struct Switch {
    std::function<bool()> isOn;
    std::function<void(bool on)> set;
  };
  struct Value {
    std::function<std::string()> read;
    std::function<void(const std::string& text)> write;
  };

  std::string name;
  std::variant<Deed, Switch, Value> what;
};

struct DebugCategory {
  std::string name;
  std::vector<DebugOption> options;
};

class DebugOptionContainer {
 public:
  virtual ~DebugOptionContainer() = default;
  virtual const std::vector<DebugCategory>& Categories() const = 0;
  Event<const std::string&> PropertyChanged;  // the name of an option whose value changed by itself
};

class DebugConsole {
 public:
  struct Entry {
    LogLevel level;
    std::string message;
  };
  static constexpr size_t MostEntries = 2000;

  static void Initialize();  // from now on it listens to the log
  static const std::deque<Entry>& Entries();
  static size_t CountEntries();  // that there ever were

  static void AddOptionContainer(DebugOptionContainer& container);  // which stays for good
  static const std::vector<DebugOptionContainer*>& OptionContainers();
};
