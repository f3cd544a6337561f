// What is handed to a pop-up when it opens, and what it answers: nothing, a value, or a record.
//
//   request->WithData(sale)                            // a record, shared with whoever gave it
//   request->WithData(5)                               // a value
//
//   if (auto sale = data.As<SalePopup>()) Show(*sale); // none when it is anything else
#pragma once

#include <memory>
#include <string>
#include <typeinfo>

#include "records/convertableObjects.h"

namespace Vora::Core {
template <class T>
class OfLogin;
}

class AnyData {
 public:
  AnyData() = default;
  AnyData(std::nullptr_t) {}
  AnyData(const char* text) : AnyData(std::string(text)) {}
  template <class T>
  AnyData(std::shared_ptr<T> record) : _type(&typeid(T)) {
    if constexpr (std::is_base_of_v<convertableObjects, T>) _record = record;
    _value = std::move(record);
  }
  template <class T>
  AnyData(const Shared<T>& record) : AnyData(record.Pointer()) {}
  template <class T>
  AnyData(const Vora::Core::OfLogin<T>& kept) : AnyData(static_cast<const T&>(kept)) {}
  template <class T>
  requires(!std::is_same_v<T, AnyData>) AnyData(T value) : AnyData(std::make_shared<T>(std::move(value))) {}

  explicit operator bool() const { return _value != nullptr; }

  // Server records are found by their base classes, too; everything else only by the type that was given.
  template <class T>
  std::shared_ptr<T> As() const {
    if constexpr (std::is_base_of_v<convertableObjects, T>) return std::dynamic_pointer_cast<T>(_record);
    return _value && *_type == typeid(T) ? std::static_pointer_cast<T>(_value) : nullptr;
  }

 private:
  std::shared_ptr<void> _value;
  const std::type_info* _type = nullptr;
  std::shared_ptr<convertableObjects> _record;
};
