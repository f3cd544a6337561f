// A record inside a record, or none.
#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/scene/Ref.h"

namespace engine {

// What is the same for every type of part, so that reading and writing them needs no code for each.
class SharedPart {
 public:
  explicit operator bool() const { return _record != nullptr; }

  // The JSON of a part whose type this program lacks. It is kept as it came, and written so.
  const std::shared_ptr<const std::string>& UnreadJson() const { return _unread; }

 protected:
  SharedPart() = default;
  explicit SharedPart(std::shared_ptr<void> record) : _record(std::move(record)) {}

  std::shared_ptr<void> _record;

 private:
  friend class RecordReader;
  friend void WritePart(std::string& json, struct RecordType& type, const SharedPart& part);
  std::shared_ptr<const std::string> _unread;
};

// Copies share the one record, so a part that a feature hands to the player becomes the player's own. Using an absent
// one throws an AbsentReference, which the engine logs. A forward declaration of T is enough to have one as a member.
template <class T>
class Shared : public SharedPart {
 public:
  Shared() = default;
  Shared(std::nullptr_t) {}
  Shared(std::shared_ptr<T> record) : SharedPart(std::move(record)) {}
  template <class Other>
  requires(!std::is_same_v<Other, T> && std::is_convertible_v<Other*, T*>) Shared(const Shared<Other>& other)
      : Shared(std::shared_ptr<T>(other.Pointer())) {}

  template <class... Args>
  static Shared New(Args&&... args) {
    return std::make_shared<T>(std::forward<Args>(args)...);
  }

  T* Get() const { return static_cast<T*>(_record.get()); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!_record) throw AbsentReference(typeid(T));
    return *Get();
  }
  std::shared_ptr<T> Pointer() const { return std::static_pointer_cast<T>(_record); }

  friend bool operator==(const Shared& a, const Shared& b) { return a._record == b._record; }
};

}  // namespace engine
