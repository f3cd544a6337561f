// How a room asks something of a room above it, which it does not know: the lower one names the question, src/app/
// plugs the answer in. Until then the answer is the default: nothing, 0, false.
//
//   namespace neighbours { inline Hook<bool()> isMachineOpen; }     // in the room that asks
//   neighbours::isMachineOpen.Plug([] { return Slot::instance; });  // in src/app/
#pragma once

#include <functional>
#include <utility>

template <class Signature>
class Hook;

template <class Result, class... Args>
class Hook<Result(Args...)> {
 public:
  void Plug(std::function<Result(Args...)> answer) { _answer = std::move(answer); }
  void Unplug() { _answer = nullptr; }
  bool IsPlugged() const { return static_cast<bool>(_answer); }
  Result operator()(Args... args) const {
    if (_answer) return _answer(std::forward<Args>(args)...);
    return Result();
  }

 private:
  std::function<Result(Args...)> _answer;
};
