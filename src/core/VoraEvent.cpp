#include "core/VoraEvent.h"

#include "core/log.h"

namespace Vora::Core {
namespace {

const char* const ImplicitName = "Implicit Action Event";

// Runs the action, then takes every such wrapper away from the event that it was made for.
struct RunOnce {
  NamedEvent::Listener action;
  std::weak_ptr<std::vector<NamedEvent::Listener>> event;

  void operator()() const {
    action();
    if (auto actions = event.lock()) {
      std::erase_if(*actions, [](auto& each) { return each.HasSameMethod(RunOnce()); });
    }
  }
};

}  // namespace

std::vector<NamedEvent::Listener>& NamedEvent::Actions() {
  if (!_actions) _actions = std::make_shared<std::vector<Listener>>();
  return *_actions;
}

void NamedEvent::AddListener(const Listener& action) {
  if (action) Actions().push_back(action);
}

void NamedEvent::RemoveAllListeners() {
  if (_actions) _actions->clear();
}

bool NamedEvent::HasListeners() const {
  return _actions && std::any_of(_actions->begin(), _actions->end(), [](auto& each) { return bool(each); });
}

void NamedEvent::RemoveEqual(const Listener& action) {
  if (_actions) std::erase(*_actions, action);
}

void NamedEvent::CallListeners() const {
  if (!_actions) return;
  std::erase_if(*_actions, [](const Listener& each) { return each.IsOrphaned(); });
  auto copy = *_actions;
  auto name = _name;  // a listener may destroy the event
  for (const auto& action : copy) {
    try {
      action();
    } catch (const std::exception& error) {
      log::Error("Failed to invoke {0} callback {1} in event {2}", name, ClassName(*action.Method().type),
                 ExceptionText(error));
    }
  }
}

VoraEvent::VoraEvent(const Listener& action) : NamedEvent(ImplicitName) {
  AddListener(action);
}

void VoraEvent::RemoveListener(const Listener& action) {
  if (_actions) std::erase_if(*_actions, [&](const Listener& each) { return each.HasSameMethod(action); });
}

void VoraEvent::AddSingle(const Listener& action) {
  RemoveListener(action);
  AddListener(action);
}

void VoraEvent::AddOnce(const Listener& action) {
  if (action) AddListener(RunOnce{action, _actions});
}

VoraEvent::operator Listener() const {
  return {_actions.get(), [event = *this] { event.Invoke(); }};
}

VoraOnceEvent::VoraOnceEvent(const Listener& action) : NamedEvent(ImplicitName) {
  AddListener(action);
}

void VoraOnceEvent::RemoveListener(const Listener& action) {
  RemoveEqual(action);
}

void VoraOnceEvent::Invoke() {
  auto event = *this;  // a listener may destroy this one
  event.CallListeners();
  event.RemoveAllListeners();
}

VoraOnceEvent::operator Listener() const {
  return {_actions.get(), [event = *this]() mutable { event.Invoke(); }};
}

}  // namespace Vora::Core
