// Named events that features raise for each other. An event is a value: its copies share one list of listeners.
#pragma once

#include <concepts>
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

  // An event that had no list yet keeps the new listener only when the result is stored.
  template <std::derived_from<NamedEvent> Kind>
  friend Kind operator+(Kind event, const Listener& action) {
    event.AddListener(action);
    return event;
  }
  // Takes it away from the same owner only.
  template <std::derived_from<NamedEvent> Kind>
  friend Kind operator-(Kind event, const Listener& action) {
    event.RemoveEqual(action);
    return event;
  }
  template <std::derived_from<NamedEvent> Kind>
  friend Kind& operator+=(Kind& event, const Listener& action) {
    return event = event + action;
  }
  template <std::derived_from<NamedEvent> Kind>
  friend Kind& operator-=(Kind& event, const Listener& action) {
    return event = event - action;
  }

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
};

// Forgets its listeners once it was raised.
class VoraOnceEvent : public NamedEvent {
 public:
  using NamedEvent::NamedEvent;
  VoraOnceEvent(const Listener& action);

  void RemoveListener(const Listener& action);  // only of the same owner
  void Invoke();
  operator Listener() const;
};

}  // namespace Vora::Core

using Vora::Core::VoraEvent;
using Vora::Core::VoraOnceEvent;
