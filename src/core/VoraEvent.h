// Named events that features raise for each other. An event is a value: its copies share one list of listeners.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/Names.h"

namespace Vora::Core {

// What both kinds share.
class NamedEvent {
 public:
  using Listener = Action<>;

  NamedEvent() = default;  // without a list until somebody joins
  explicit NamedEvent(std::string name) : _name(std::move(name)), _actions(std::make_shared<std::vector<Listener>>()) {}

  std::vector<Listener>& Actions();
  void AddListener(const Listener& action);
  void RemoveAllListeners();
  bool HasListeners() const;
  const std::string& Name() const { return _name; }

 protected:
  void CallListeners() const;
  void RemoveEqual(const Listener& action);

  std::string _name;
  std::shared_ptr<std::vector<Listener>> _actions;
};

// Stays as it is when raised.
class VoraEvent : public NamedEvent {
 public:
  using NamedEvent::NamedEvent;
  VoraEvent(const Listener& action);  // an event of its own that holds this one listener

  void RemoveListener(const Listener& action);  // of every owner that joined with the same method
  void AddSingle(const Listener& action);
  void AddOnce(const Listener& action);
  void Invoke() const { CallListeners(); }
  operator Listener() const;  // raises this event

  friend VoraEvent operator+(VoraEvent event, const Listener& action);
  friend VoraEvent operator-(VoraEvent event, const Listener& action);  // only of the same owner
  VoraEvent& operator+=(const Listener& action) { return *this = *this + action; }
  VoraEvent& operator-=(const Listener& action) { return *this = *this - action; }
};

// Forgets its listeners once it was raised.
class VoraOnceEvent : public NamedEvent {
 public:
  using NamedEvent::NamedEvent;
  VoraOnceEvent(const Listener& action);

  void RemoveListener(const Listener& action);  // only of the same owner
  void Invoke();
  operator Listener() const;

  friend VoraOnceEvent operator+(VoraOnceEvent event, const Listener& action);
  friend VoraOnceEvent operator-(VoraOnceEvent event, const Listener& action);
  VoraOnceEvent& operator+=(const Listener& action) { return *this = *this + action; }
  VoraOnceEvent& operator-=(const Listener& action) { return *this = *this - action; }
};

}  // namespace Vora::Core

using Vora::Core::VoraEvent;
using Vora::Core::VoraOnceEvent;
