#include "core/VoraEvent.h"

#include "core/log.h"

namespace Vora::Core {
namespace {

const char* const ImplicitName = "Implicit Action Event";

void RemoveSameMethod(Event<>& event, const Action<>& action) {
  auto listeners = event.Listeners();
  for (auto& each : listeners) {
    if (each.HasSameMethod(action)) event.Remove(each);
  }
}

// Runs the action, then takes every such wrapper away from the event that it was made for.
struct RunOnce {
  Action<> action;
  std::weak_ptr<Event<>> event;

  void operator()() const {
    action();
    if (auto actions = event.lock()) RemoveSameMethod(*actions, RunOnce());
  }
};

}  // namespace

Event<>& NamedEvent::Actions() {
  if (!_actions) _actions = std::make_shared<Event<>>();
  return *_actions;
}

void NamedEvent::RemoveAllListeners() {
  if (_actions) _actions->RemoveAll();
}

// An Event would do the same, but not name the listener that fails.
void NamedEvent::CallListeners() const {
  if (!_actions) return;
  auto listeners = _actions->Listeners();
  auto name = _name;  // a listener may destroy the event
  for (const auto& listener : listeners) {
    try {
      listener();
    } catch (const std::exception& error) {
      log::Error("Failed to invoke {0} callback {1} in event {2}", name, ClassName(*listener.Method().type),
                 ExceptionText(error));
    }
  }
}

VoraEvent::VoraEvent(const Action<>& action) : NamedEvent(ImplicitName) {
  AddListener(action);
}

void VoraEvent::RemoveListener(const Action<>& action) {
  if (_actions) RemoveSameMethod(*_actions, action);
}

void VoraEvent::AddSingle(const Action<>& action) {
  RemoveListener(action);
  AddListener(action);
}

void VoraEvent::AddOnce(const Action<>& action) {
  if (action) AddListener(RunOnce{action, _actions});
}

VoraEvent::operator Action<>() const {
  return {_actions.get(), [event = *this] { event.Invoke(); }};
}

VoraOnceEvent::VoraOnceEvent(const Action<>& action) : NamedEvent(ImplicitName) {
  AddListener(action);
}

void VoraOnceEvent::RemoveListener(const Action<>& action) {
  if (_actions) _actions->Remove(action);
}

void VoraOnceEvent::Invoke() {
  auto event = *this;  // a listener may destroy this one
  event.CallListeners();
  event.RemoveAllListeners();
}

VoraOnceEvent::operator Action<>() const {
  return {_actions.get(), [event = *this]() mutable { event.Invoke(); }};
}

}  // namespace Vora::Core
