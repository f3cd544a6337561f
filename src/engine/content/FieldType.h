// How a component's field of some C++ type is copied with its object, and read from a template. One table for each
// type, shared by all fields that have it.
#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include <boost/describe.hpp>

#include "engine/basics/Action.h"
#include "engine/basics/Geometry.h"
#include "engine/content/Content.h"
#include "engine/records/EnumNames.h"
#include "engine/scene/Object.h"

namespace engine {

class Material;
class SoundClip;
class Sprite;
class Texture;
struct AnimationClip;
struct AnimatorSet;
struct FieldType;
struct Operation;

// While a tree is copied: which object or component of the original became which of the copy.
class CopyMap {
 public:
  CopyMap();
  void Add(const Living& original, Living& copy);

  // A reference that points inside the original points inside the copy; others stay.
  template <class T>
  Ref<T> Translate(const Ref<T>& original) const {
    T* target = original.Get();
    const Living* from = target;
    Living* to = from ? Find(from) : nullptr;
    if (!to) return original;
    // Both are of one class, so the part that is a T lies at the same distance.
    return reinterpret_cast<T*>(reinterpret_cast<char*>(to) +
                                (reinterpret_cast<const char*>(target) - reinterpret_cast<const char*>(from)));
  }

 private:
  struct Pair {
    const Living* original = nullptr;
    Living* copy = nullptr;
  };
  Living* Find(const Living* original) const;
  size_t Slot(const Living* original) const;
  std::vector<Pair> _pairs;  // a hash table with open addressing: copying is what screens spend their opening on
  size_t _count = 0;
};

// An operation of a component, as content names it: "Operation", "Component.Operation" or "Operation(5)".
class BoundOperation {
 public:
  // The component is the nearest one that has it: on the object itself, else on its parents. Throws ContentError. The
  // operation takes the event's value, of the given type, when the text holds no argument.
  static BoundOperation Find(const ContentValue& from, Object& object, const FieldType* eventValue = nullptr);

  void Run(const void* eventValue = nullptr) const;  // nothing when the component is gone
  BoundOperation Copy(const CopyMap& map) const;
  Component* Target() const { return _target.Get(); }

 private:
  Ref<Component> _target;
  const Operation* _operation = nullptr;
  std::shared_ptr<void> _argument;
};

// Runs an operation that content names, for the component it finds from this object on. False, and a line in the log,
// when there is none.
bool RunOperation(Object& object, std::string_view call);

// ---- Tables

// One value of a group.
struct GroupMember {
  const char* name;
  void* (*slot)(void* group);
  const FieldType* type;
};

struct FieldType {
  const std::type_info* type;
  void (*copy)(const void* from, void* to, const CopyMap& map);
  // Names in the value mean objects near the one given, if any. Throws ContentError.
  void (*read)(const ContentValue& from, void* to, Object* near);

  // Of references and lists of them: what they point to, and how they are made to. A list gets one more. False when
  // the component is none of that kind; objects are pointed to by Refer.
  const std::type_info* refersTo = nullptr;
  bool (*point)(void* to, Component& target) = nullptr;
  bool isList = false;
};

// Points a reference, or one more in a list, to the object or its component: false when there is no such component on
// the object (or below it).
enum class Below { No, Yes };
bool Refer(const FieldType& type, void* to, Object& target, Below below);

// How one type is copied and read: below.
template <class T>
struct FieldAccess;

template <class T>
struct Pointing {
  static constexpr const std::type_info* to = nullptr;
  static constexpr bool (*point)(void*, Component&) = nullptr;
  static constexpr bool isList = false;
};
template <class T>
struct Pointing<Ref<T>> {
  static constexpr const std::type_info* to = &typeid(T);
  static constexpr bool isList = false;
  static bool point(void* to, Component& target) {
    if constexpr (!std::is_same_v<T, Object>)
      if (auto* found = dynamic_cast<T*>(&target)) {
        *static_cast<Ref<T>*>(to) = Ref<T>(found);
        return true;
      }
    return false;
  }
};
template <class T>
struct Pointing<std::vector<Ref<T>>> {
  static constexpr const std::type_info* to = &typeid(T);
  static constexpr bool isList = true;
  static bool point(void* to, Component& target) {
    Ref<T> one;
    bool found = Pointing<Ref<T>>::point(&one, target);
    if (found) static_cast<std::vector<Ref<T>>*>(to)->push_back(std::move(one));
    return found;
  }
};

template <class T>
inline constexpr FieldType FieldTypeOf{
    &typeid(T),
    [](const void* from, void* to, const CopyMap& map) {
      FieldAccess<T>::Copy(*static_cast<const T*>(from), *static_cast<T*>(to), map);
    },
    [](const ContentValue& from, void* to, Object* near) { FieldAccess<T>::Read(from, *static_cast<T*>(to), near); },
    Pointing<T>::to,
    Pointing<T>::point,
    Pointing<T>::isList};

// The plain values, and what is found by its path in the content folder.
void ReadValue(const ContentValue& from, bool& to);
void ReadValue(const ContentValue& from, double& to);
void ReadValue(const ContentValue& from, std::string& to);
void ReadValue(const ContentValue& from, Vec2& to);
void ReadValue(const ContentValue& from, Color& to);
void ReadValue(const ContentValue& from, Box& to);
void ReadValue(const ContentValue& from, std::shared_ptr<Sprite>& to);
void ReadValue(const ContentValue& from, std::shared_ptr<Texture>& to);
void ReadValue(const ContentValue& from, std::shared_ptr<SoundClip>& to);
void ReadValue(const ContentValue& from, std::shared_ptr<Material>& to);
void ReadValue(const ContentValue& from, std::shared_ptr<AnimatorSet>& to);
void ReadValue(const ContentValue& from, std::shared_ptr<const AnimationClip>& to);

// What the templates below have in common, written once.
std::int64_t ReadWhole(const ContentValue& from, std::int64_t least, std::int64_t most);
std::int64_t ReadEnum(const ContentValue& from, std::span<const EnumName> names);
void ReadGroup(const ContentValue& from, void* group, std::span<const GroupMember> members, Object* near);
std::vector<ContentValue> ListItems(const ContentValue& from);  // its elements, or its text cut at the commas
void ReadReference(const ContentValue& from, void* to, const FieldType& type, Object* near);
Ref<Object> FindNear(std::string_view nameOrPath, Object& from);  // the nearest one, upwards from the object
bool IsCalled(std::string_view member, std::string_view name);    // content may leave out the leading underscore
// Where there is a list named "steps", the elements named "step" are gathered in one such list.
std::vector<ContentValue> GatherLists(const std::vector<ContentValue>& elements,
                                      const std::function<bool(std::string_view)>& isMember);
std::shared_ptr<Material> CopyMaterial(const std::shared_ptr<Material>& original);

template <class T>
concept ContentEnum = std::is_enum_v<T>;
template <class T>
concept ContentGroup = boost::describe::has_describe_members<T>::value && std::is_default_constructible_v<T> &&
    !std::is_base_of_v<Living, T>;
template <class T>
concept ContentPlain = requires(const ContentValue& from, T& to) {
  ReadValue(from, to);
};

template <class T, class Described, class Owner, class Value>
GroupMember DescribeMember(Value Owner::*) {
  return {Described::name, [](void* group) -> void* { return &(static_cast<T*>(group)->*Described::pointer); },
          &FieldTypeOf<Value>};
}

template <ContentGroup T>
std::span<const GroupMember> GroupMembersOf() {
  using namespace boost::describe;
  static const auto members = []<template <class...> class List, class... Members>(List<Members...>) {
    return std::vector<GroupMember>{DescribeMember<T, Members>(Members::pointer)...};
  }(describe_members<T, mod_any_access | mod_inherited>());
  return members;
}

// How one type is copied and read. Types that are more than a value have their own below.
template <class T>
struct FieldAccess {
  static void Copy(const T& from, T& to, const CopyMap& map) {
    if constexpr (ContentGroup<T> && !std::is_trivially_copyable_v<T>) {
      for (auto& member : GroupMembersOf<T>())
        member.type->copy(member.slot(const_cast<T*>(&from)), member.slot(&to), map);
    } else if constexpr (std::is_copy_assignable_v<T>) {
      to = from;
    }
  }
  static void Read(const ContentValue& from, T& to, Object* near) {
    if constexpr (std::is_same_v<T, bool>) {  // NOLINT(bugprone-branch-clone): else it would pass for a whole number
      ReadValue(from, to);
    } else if constexpr (std::is_integral_v<T>) {
      to = static_cast<T>(ReadWhole(from, static_cast<std::int64_t>(std::numeric_limits<T>::min()),
                                    sizeof(T) == 8 ? std::numeric_limits<std::int64_t>::max()
                                                   : static_cast<std::int64_t>(std::numeric_limits<T>::max())));
    } else if constexpr (std::is_floating_point_v<T>) {
      double number = to;
      ReadValue(from, number);
      to = static_cast<T>(number);
    } else if constexpr (std::is_enum_v<T>) {
      if constexpr (boost::describe::has_describe_enumerators<T>::value)
        to = static_cast<T>(ReadEnum(from, EnumNamesOf<T>()));
      else
        to = static_cast<T>(ReadEnum(from, {}));
    } else if constexpr (ContentPlain<T>) {
      ReadValue(from, to);
    } else if constexpr (ContentGroup<T>) {
      ReadGroup(from, &to, GroupMembersOf<T>(), near);
    } else {
      from.Fail("a value of this kind can't be written in a template");
    }
  }
};

template <class T>
struct FieldAccess<Ref<T>> {
  static void Copy(const Ref<T>& from, Ref<T>& to, const CopyMap& map) { to = map.Translate(from); }
  static void Read(const ContentValue& from, Ref<T>& to, Object* near) {
    ReadReference(from, &to, FieldTypeOf<Ref<T>>, near);
  }
};

template <class T>
struct FieldAccess<std::vector<T>> {
  static void Copy(const std::vector<T>& from, std::vector<T>& to, const CopyMap& map) {
    to.resize(from.size());
    for (size_t i = 0; i < from.size(); ++i) FieldAccess<T>::Copy(from[i], to[i], map);
  }
  static void Read(const ContentValue& from, std::vector<T>& to, Object* near) {
    std::vector<T> list;
    for (auto& item : ListItems(from)) FieldAccess<T>::Read(item, list.emplace_back(), near);
    to = std::move(list);
  }
};

template <>
struct FieldAccess<std::vector<bool>> {
  static void Copy(const std::vector<bool>& from, std::vector<bool>& to, const CopyMap&) { to = from; }
  static void Read(const ContentValue& from, std::vector<bool>& to, Object*) {
    to.clear();
    for (auto& item : ListItems(from)) {
      bool value = false;
      ReadValue(item, value);
      to.push_back(value);
    }
  }
};

template <class T, size_t Count>
struct FieldAccess<std::array<T, Count>> {
  static void Copy(const std::array<T, Count>& from, std::array<T, Count>& to, const CopyMap& map) {
    for (size_t i = 0; i < Count; ++i) FieldAccess<T>::Copy(from[i], to[i], map);
  }
  static void Read(const ContentValue& from, std::array<T, Count>& to, Object* near) {
    auto items = ListItems(from);
    if (items.size() > Count) from.Fail(fmt::format("there is room for {} values only", Count));
    for (size_t i = 0; i < items.size(); ++i) FieldAccess<T>::Read(items[i], to[i], near);
  }
};

// A group that others may hold on to. Every copy of the object has its own.
template <class T>
requires(!ContentPlain<std::shared_ptr<T>> && ContentGroup<T>) struct FieldAccess<std::shared_ptr<T>> {
  static void Copy(const std::shared_ptr<T>& from, std::shared_ptr<T>& to, const CopyMap& map) {
    to = from ? std::make_shared<T>() : nullptr;
    if (from) FieldAccess<T>::Copy(*from, *to, map);
  }
  static void Read(const ContentValue& from, std::shared_ptr<T>& to, Object* near) {
    to = std::make_shared<T>();
    FieldAccess<T>::Read(from, *to, near);
  }
};

// What an object draws with is its own: code changes one without changing its copies.
template <>
struct FieldAccess<std::shared_ptr<Material>> {
  using Type = std::shared_ptr<Material>;
  static void Copy(const Type& from, Type& to, const CopyMap&) { to = from ? CopyMaterial(from) : nullptr; }
  static void Read(const ContentValue& from, Type& to, Object*) { ReadValue(from, to); }
};

// An event's field holds what the template bound: "Operation; Other.Operation(5)". Copies of the object call the same
// operations of their own components; what code added is not copied.
template <class... Args>
struct BoundListener {
  BoundOperation operation;
  void operator()(Args... args) const {
    if constexpr (sizeof...(Args) == 1)
      operation.Run((&args, ...));
    else
      operation.Run();
  }
};

template <class... Args>
struct FieldAccess<Event<Args...>> {
  static void Add(Event<Args...>& to, BoundOperation operation) {
    Component* target = operation.Target();
    if (target) to.Add(Action<Args...>(target, BoundListener<Args...>{std::move(operation)}));
  }
  static void Copy(const Event<Args...>& from, Event<Args...>& to, const CopyMap& map) {
    for (auto& listener : from.Listeners())
      if (auto* bound = listener.template As<BoundListener<Args...>>()) Add(to, bound->operation.Copy(map));
  }
  static void Read(const ContentValue& from, Event<Args...>& to, Object* near) {
    const FieldType* value = nullptr;
    if constexpr (sizeof...(Args) == 1) value = (&FieldTypeOf<std::remove_cvref_t<Args>>, ...);
    if (!near) from.Fail("there is nothing here that could be called");
    ContentValue call = from;
    for (size_t begin = 0; begin <= from.text.size();) {
      size_t end = std::min(from.text.find(';', begin), from.text.size());
      call.text = from.text.substr(begin, end - begin);
      Add(to, BoundOperation::Find(call, *near, value));
      begin = end + 1;
    }
  }
};

}  // namespace engine
