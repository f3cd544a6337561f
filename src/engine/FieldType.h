// How a component's field of some C++ type is copied and read from a template. One table for each type, shared by all
// fields that have it.
#pragma once

#include <memory>
#include <string>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include <boost/describe.hpp>
#include <boost/mp11/algorithm.hpp>

#include "engine/Ref.h"

namespace engine {

class Component;
class ContentValue;
class Object;

// While a tree is copied: which object or component of the original became which of the copy.
class CopyMap {
 public:
  void Add(const Living& original, Living& copy) { _copies.emplace(dynamic_cast<const void*>(&original), &copy); }

  // A reference that points inside the original points inside the copy; others stay.
  template <class T>
  Ref<T> Translate(const Ref<T>& original) const {
    const T* target = original.Get();
    auto found = target ? _copies.find(dynamic_cast<const void*>(target)) : _copies.end();
    return found == _copies.end() ? original : Ref<T>(dynamic_cast<T*>(found->second));
  }

 private:
  std::unordered_map<const void*, Living*> _copies;
};

struct FieldType {
  const std::type_info* type;
  void (*copy)(const void* from, void* to, const CopyMap& map);
};

// How one type is copied; references and what may hold them are special.
template <class T>
struct FieldCopy {
  static void Copy(const T& from, T& to, const CopyMap& map) {
    if constexpr (boost::describe::has_describe_members<T>::value && !std::is_trivially_copyable_v<T>) {
      boost::mp11::mp_for_each<boost::describe::describe_members<T, boost::describe::mod_any_access>>([&](auto member) {
        using Value = std::remove_cvref_t<decltype(from.*member.pointer)>;
        FieldCopy<Value>::Copy(from.*member.pointer, to.*member.pointer, map);
      });
    } else if constexpr (std::is_copy_assignable_v<T>) {
      to = from;
    }
  }
};
template <class T>
struct FieldCopy<Ref<T>> {
  static void Copy(const Ref<T>& from, Ref<T>& to, const CopyMap& map) { to = map.Translate(from); }
};
template <class T>
struct FieldCopy<std::vector<T>> {
  static void Copy(const std::vector<T>& from, std::vector<T>& to, const CopyMap& map) {
    to.resize(from.size());
    for (size_t i = 0; i < from.size(); ++i) FieldCopy<T>::Copy(from[i], to[i], map);
  }
};

template <class T>
const FieldType& FieldTypeOf() {
  static const FieldType table{&typeid(T), [](const void* from, void* to, const CopyMap& map) {
                                 FieldCopy<T>::Copy(*static_cast<const T*>(from), *static_cast<T*>(to), map);
                               }};
  return table;
}

}  // namespace engine
