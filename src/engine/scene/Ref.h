// References to things that may be gone: a Ref knows whether its target still lives.
#pragma once

#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {

// The readable name of a type, as "Features::NewsFeed::NewsItem".
std::string TypeName(const std::type_info& type);

// Thrown when code uses a reference whose target is absent. The engine logs it and goes on with the next thing.
class AbsentReference : public std::runtime_error {
 public:
  explicit AbsentReference(const std::type_info& wanted);
};

// What a Ref can point to. From the call that destroys it, it is dying: references test as absent, but code that is
// running may go on using it until the frame ends. Then it is gone.
class Living {
 public:
  Living();
  virtual ~Living();
  Living(const Living&) = delete;
  Living& operator=(const Living&) = delete;

  bool IsAlive() const { return _pulse->life == Life::Alive; }
  std::uint32_t CountReferences() const { return _pulse->holders - 1; }

 protected:
  enum class Life : std::uint8_t { Alive, Dying, Gone };
  void MarkDying();

 private:
  friend class Pulse;
  struct Beat {
    std::uint32_t holders = 1;
    Life life = Life::Alive;
  };
  Beat* _pulse;
};

// One holder's share in the knowledge whether something lives. Everything runs on one thread, so it counts plainly.
class Pulse {
 public:
  Pulse() = default;
  explicit Pulse(const Living* target) : _beat(target ? target->_pulse : nullptr) { Hold(); }
  Pulse(const Pulse& other) : _beat(other._beat) { Hold(); }
  Pulse(Pulse&& other) noexcept : _beat(std::exchange(other._beat, nullptr)) {}
  Pulse& operator=(Pulse other) noexcept {
    std::swap(_beat, other._beat);
    return *this;
  }
  ~Pulse() {
    if (_beat && --_beat->holders == 0) delete _beat;
  }

  bool IsSet() const { return _beat != nullptr; }
  bool IsAlive() const { return _beat && _beat->life == Living::Life::Alive; }
  bool IsGone() const { return !_beat || _beat->life == Living::Life::Gone; }
  bool operator==(const Pulse& other) const { return _beat == other._beat; }

 private:
  void Hold() {
    if (_beat) ++_beat->holders;
  }
  Living::Beat* _beat = nullptr;
};

// A reference to an object or component. Test it like a pointer; using an absent one throws AbsentReference.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : _pulse(target), _target(target) {}
  Ref(T& target) : Ref(&target) {}
  template <class Other>
  requires(!std::is_same_v<Other, T> && std::is_convertible_v<Other*, T*>) Ref(const Ref<Other>& other)
      : _pulse(other.GetPulse()), _target(other.GetEvenIfDying()) {}

  explicit operator bool() const { return _pulse.IsAlive(); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (_pulse.IsGone()) throw AbsentReference(typeid(T));
    return *_target;
  }
  // The target while it lives, else none.
  T* Get() const { return _pulse.IsAlive() ? _target : nullptr; }
  T* GetEvenIfDying() const { return _pulse.IsGone() ? nullptr : _target; }
  const Pulse& GetPulse() const { return _pulse; }

  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, std::nullptr_t) { return a.Get() == nullptr; }

 private:
  Pulse _pulse;
  T* _target = nullptr;
};

}  // namespace engine
