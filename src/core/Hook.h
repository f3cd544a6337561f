// How a room asks something of a room above it, which it does not know: the lower one names the question, the upper
// one's Plug<Room>() plugs the answer in. Until then the answer is the default: nothing, 0, false.
//
//   namespace neighbours { inline Hook<bool()> isMachineOpen; }     // in the room that asks
//   neighbours::isMachineOpen.Plug([] { return Slot::instance; });  // in the one above
#pragma once

#include <functional>
#include <set>
#include <utility>

// All hooks are listed, so that a test can name those that nobody plugs.
class AnyHook {
 public:
  static std::set<const AnyHook*>& All() {
    static auto* all = new std::set<const AnyHook*>;
    return *all;
  }
  virtual bool IsPlugged() const = 0;

 protected:
  AnyHook() { All().insert(this); }
  AnyHook(const AnyHook&) = default;  // a copy is no question of its own
  ~AnyHook() { All().erase(this); }
};

template <class Signature>
class Hook;

template <class Result, class... Args>
class Hook<Result(Args...)> final : public AnyHook {
 public:
  void Plug(std::function<Result(Args...)> answer) { _answer = std::move(answer); }
  void Unplug() { _answer = nullptr; }
  bool IsPlugged() const override { return static_cast<bool>(_answer); }
  Result operator()(Args... args) const {
    if (_answer) return _answer(std::forward<Args>(args)...);
    return Result();
  }

 private:
  std::function<Result(Args...)> _answer;
};
