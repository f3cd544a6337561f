// Callables with an identity, and events that call many of them.
#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstring>
#include <functional>
#include <memory>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/basics/Console.h"
#include "engine/scene/Ref.h"

namespace engine {

// Which piece of code an action runs: a method, or the place in the source where a lambda stands.
struct MethodId {
  const std::type_info* type = nullptr;
  std::array<std::byte, 16> method{};

  template <class Method>
  static MethodId Of(const Method& method) {
    MethodId id{&typeid(Method), {}};
    if constexpr (std::is_member_function_pointer_v<Method> || std::is_pointer_v<Method>) {
      static_assert(sizeof(method) <= sizeof(id.method));
      std::memcpy(id.method.data(), &method, sizeof(method));
    }
    return id;
  }
  bool operator==(const MethodId&) const = default;
};

// What nobody owns, a command for one: it lives as long as an action or a routine of its own waits.
template <class T>
concept KeptByItsWork = requires(T& owner) {
  owner.KeepAlive();
};

// Something to call. Two actions are equal when they run the same method for the same owner. An action whose owner is
// gone, and an empty one, do nothing.
template <class... Args>
class Action {
 public:
  Action() = default;
  Action(std::nullptr_t) {}

  // A free function or lambda, without an owner.
  template <class Callable>
  requires(!std::is_same_v<std::remove_cvref_t<Callable>, Action> &&
           std::is_invocable_v<std::remove_cvref_t<Callable>&, Args...>)
      Action(Callable&& callable)  // NOLINT(bugprone-forwarding-reference-overload): an Action is no Callable
      : _method(MethodId::Of(std::decay_t<Callable>(callable))) {
    if constexpr (std::is_constructible_v<bool, const std::remove_cvref_t<Callable>&> &&
                  !std::is_empty_v<std::remove_cvref_t<Callable>>) {
      if (!static_cast<bool>(callable)) return;
    }
    _call = std::forward<Callable>(callable);
  }

  // A method of the owner.
  template <class Owner, class Result, class Base, class... Taken>
  requires std::is_base_of_v<Base, Owner> Action(Owner* owner, Result (Base::*method)(Taken...))
      : Action(owner, MethodId::Of(method), [owner, method](Args... args) { (owner->*method)(args...); }) {}

  // A lambda that ends with its owner.
  template <class Owner, class Callable>
  requires(std::is_class_v<std::remove_cvref_t<Callable>>&& std::is_invocable_v<Callable&, Args...>)
      Action(Owner* owner, Callable callable)
      : Action(owner, MethodId::Of(callable), std::move(callable)) {}

  explicit operator bool() const { return static_cast<bool>(_call) && !IsOrphaned(); }
  bool IsOrphaned() const { return _pulse.IsSet() && !_pulse.IsAlive(); }

  void operator()(Args... args) const {
    if (_call && !IsOrphaned()) {
      auto call = _call;  // the action may be replaced while it runs
      auto kept = _kept;
      call(std::forward<Args>(args)...);
    }
  }

  bool operator==(const Action& other) const { return _owner == other._owner && _method == other._method; }
  bool HasSameMethod(const Action& other) const { return _method == other._method; }
  bool BelongsTo(const void* owner) const { return _owner == owner; }
  const MethodId& Method() const { return _method; }
  // What it calls, when that is of this type.
  template <class Callable>
  const Callable* As() const {
    return _call.template target<Callable>();
  }

 private:
  template <class Owner, class Callable>
  Action(Owner* owner, MethodId method, Callable&& callable)
      : _owner(owner), _method(method), _call(std::forward<Callable>(callable)) {
    if constexpr (std::is_base_of_v<Living, Owner>) _pulse = Pulse(owner);
    if constexpr (KeptByItsWork<Owner>) _kept = owner->KeepAlive();
  }

  const void* _owner = nullptr;
  Pulse _pulse;
  std::shared_ptr<const void> _kept;
  MethodId _method;
  std::function<void(Args...)> _call;
};

// Something that happens, and who wants to know. Listeners are called in the order in which they joined, over a copy of
// the list, each under its own guard; those whose owner is gone drop out.
template <class... Args>
class Event {
 public:
  using Listener = Action<Args...>;

  void Add(Listener listener) {
    if (!listener) return;
    Prune();
    _listeners.push_back(std::move(listener));
  }
  template <class Owner, class Method>
  void Add(Owner* owner, Method method) {
    Add(Listener(owner, std::move(method)));
  }

  // Takes away every equal listener. One that is not there is no mistake.
  void Remove(const Listener& listener) {
    std::erase_if(_listeners, [&](const Listener& each) { return each == listener; });
  }
  template <class Owner, class Method>
  void Remove(Owner* owner, Method method) {
    Remove(Listener(owner, std::move(method)));
  }

  // "Remove, then add": afterwards the listener is there once.
  template <class Owner, class Method>
  void AddOnly(Owner* owner, Method method) {
    Listener listener(owner, std::move(method));
    Remove(listener);
    Add(std::move(listener));
  }

  void RemoveAllOf(const void* owner) {
    std::erase_if(_listeners, [&](const Listener& each) { return each.BelongsTo(owner); });
  }
  void RemoveAll() { _listeners.clear(); }

  const std::vector<Listener>& Listeners() const { return _listeners; }
  bool HasListeners() const {
    return std::any_of(_listeners.begin(), _listeners.end(), [](const Listener& each) { return bool(each); });
  }

  void Raise(Args... args) const {
    RaiseUnder([](const auto& call) { Guard("telling a listener", call); }, args...);
  }
  // The same with a guard of the caller's own, which runs each call that it is given.
  template <class OwnGuard>
  void RaiseUnder(const OwnGuard& guard, Args... args) const {
    auto listeners = _listeners;
    for (const auto& listener : listeners) {
      guard([&] { listener(args...); });
    }
  }
  void operator()(Args... args) const { Raise(args...); }

 private:
  void Prune() {
    std::erase_if(_listeners, [](const Listener& each) { return each.IsOrphaned(); });
  }
  std::vector<Listener> _listeners;
};

}  // namespace engine
