// What the engine knows of a component class: how to make one, its fields and its operations. A class describes itself
// once with BOOST_DESCRIBE_CLASS in its header and REGISTER_COMPONENT(TheClass) in its source file.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include <boost/describe.hpp>

#include "engine/content/FieldType.h"
#include "engine/scene/Object.h"

namespace engine {

struct Field {
  const char* name;
  void* (*slot)(Component&);
  const FieldType* type;
};

// Something that a template can bind to a press, a moment of a clip or another widget event.
struct Operation {
  const char* name;
  const FieldType* argument;  // none: takes nothing
  std::shared_ptr<void> (*makeArgument)();
  void (*call)(Component&, const void* argument);
};

struct ComponentType {
  std::string name;  // as registered, with its namespaces
  const std::type_info* type = nullptr;
  Component* (*make)() = nullptr;  // none for an abstract class
  std::vector<Field> fields;
  std::vector<Operation> operations;
  std::vector<const std::type_info*> bases;

  // Its own or those of its described bases.
  const Field* FindField(std::string_view fieldName) const;
  const Operation* FindOperation(std::string_view operationName) const;
  const std::vector<const Field*>& AllFields() const;  // the bases' first
  bool IsA(const ComponentType& other) const;
  std::string_view ShortName() const;  // without namespaces

  // By the full name, or by its last part: when only one class ends so, or for the engine's own.
  static const ComponentType* Find(std::string_view typeName);
  static const ComponentType* Find(const std::type_info& type);
  static std::vector<const ComponentType*> All();
  static bool Register(ComponentType type);

 private:
  mutable std::vector<const Field*> _allFields;
};

// What follows is compiled for every component of the game, so it instantiates as little as it can.
template <class Value>
std::shared_ptr<void> MakeArgument() {
  return std::shared_ptr<Value>(new Value());
}

template <class T, class Described, class Owner, class Result>
Operation DescribeOperation(Result (Owner::*)()) {
  return {Described::name, nullptr, nullptr,
          [](Component& self, const void*) { (static_cast<T&>(self).*Described::pointer)(); }};
}
template <class T, class Described, class Owner, class Result, class Given>
Operation DescribeOperation(Result (Owner::*)(Given)) {
  using Plain = std::remove_cvref_t<Given>;
  using Value = std::conditional_t<std::is_same_v<Plain, std::string_view>, std::string, Plain>;
  return {Described::name, &FieldTypeOf<Value>, &MakeArgument<Value>, [](Component& self, const void* argument) {
            (static_cast<T&>(self).*Described::pointer)(*static_cast<const Value*>(argument));
          }};
}

template <class T, class Described, class Owner, class Value>
Field DescribeField(Value Owner::*) {
  return {Described::name, [](Component& self) -> void* { return &(static_cast<T&>(self).*Described::pointer); },
          &FieldTypeOf<Value>};
}

template <class T>
ComponentType DescribeComponent() {
  using namespace boost::describe;
  ComponentType type;
  type.type = &typeid(T);
  if constexpr (!std::is_abstract_v<T>) type.make = []() -> Component* { return new T(); };
  [&]<template <class...> class List, class... Bases>(List<Bases...>) {
    type.bases = {&typeid(typename Bases::type)...};
  }(describe_bases<T, mod_any_access>());
  [&]<template <class...> class List, class... Members>(List<Members...>) {
    type.fields = {DescribeField<T, Members>(Members::pointer)...};
  }(describe_members<T, mod_any_access>());
  [&]<template <class...> class List, class... Functions>(List<Functions...>) {
    type.operations = {DescribeOperation<T, Functions>(Functions::pointer)...};
  }(describe_members<T, mod_any_access | mod_function>());
  return type;
}

#define ENGINE_JOIN_(a, b) a##b
#define ENGINE_JOIN(a, b) ENGINE_JOIN_(a, b)
#define REGISTER_COMPONENT(Type)                                            \
  [[maybe_unused]] static const bool ENGINE_JOIN(registered, __COUNTER__) = \
      ::engine::ComponentType::Register(::engine::DescribeComponent<Type>())

}  // namespace engine
