// VoraEvent: what a feature announces to all others, so that a screen can follow a service that it doesn't know.
//
// Whoever knows the raiser joins one of its Events (engine/basics/Action.h). What goes through the whole game is a
// VoraEvent in VoraEventSystem, or one of the start: an Event<> with a name for the log, which its copies share.
#pragma once

#include <concepts>
#include <memory>
#include <string>

#include "core/Names.h"

namespace Vora::Core {

// What both kinds share.
class NamedEvent {
 public:
  NamedEvent() = default;  // without a list until somebody joins
  explicit NamedEvent(std::string name) : _name(std::move(name)), _actions(std::make_shared<Event<>>()) {}

  Event<>& Actions();
  void AddListener(const Action<>& action) { Actions().Add(action); }
  void RemoveAllListeners();
  bool HasListeners() const { return _actions && _actions->HasListeners(); }
  const std::string& Name() const { return _name; }

  // An event that had no list yet keeps the new listener only when the result is stored.
  template <std::derived_from<NamedEvent> Kind>
  friend Kind operator+(Kind event, const Action<>& action) {
    event.AddListener(action);
    return event;
  }
  // Takes it away from the same owner only.
  template <std::derived_from<NamedEvent> Kind>
  friend Kind operator-(Kind event, const Action<>& action) {
    if (event._actions) event._actions->Remove(action);
    return event;
  }

 protected:
  void CallListeners() const;

  std::string _name;
  std::shared_ptr<Event<>> _actions;
};

// Stays as it is when raised.
class VoraEvent : public NamedEvent {
 public:
  using NamedEvent::NamedEvent;
  VoraEvent(const Action<>& action);  // an event of its own that holds this one listener

  void RemoveListener(const Action<>& action);  // of every owner that joined with the same method
  void AddSingle(const Action<>& action);
  void AddOnce(const Action<>& action);
  void Invoke() const { CallListeners(); }
  operator Action<>() const;  // raises this event
};

// Forgets its listeners once it was raised, as the end of a pop-up does.
class VoraOnceEvent : public NamedEvent {
 public:
  using NamedEvent::NamedEvent;
  VoraOnceEvent(const Action<>& action);

  void RemoveListener(const Action<>& action);  // only of the same owner
  void Invoke();
  operator Action<>() const;
};

}  // namespace Vora::Core

using Vora::Core::VoraEvent;
using Vora::Core::VoraOnceEvent;
