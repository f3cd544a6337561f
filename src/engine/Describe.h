// What the engine knows of a component class: how to make one, its fields and its operations. A class describes itself
// once with BOOST_DESCRIBE_CLASS in its header and REGISTER_COMPONENT(TheClass) in its source file.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include <boost/describe.hpp>
#include <boost/mp11/algorithm.hpp>

#include "engine/FieldType.h"
#include "engine/Object.h"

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
  std::unique_ptr<Component> (*make)() = nullptr;  // none for an abstract class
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

template <class T, auto Method, class Given = void, class... More>
Operation DescribeOperation(const char* name) {
  static_assert(sizeof...(More) == 0, "What templates call takes one argument at most: leave it undescribed");
  if constexpr (std::is_void_v<Given>) {
    return {name, nullptr, nullptr, [](Component& self, const void*) { (static_cast<T&>(self).*Method)(); }};
  } else {
    using Plain = std::remove_cvref_t<Given>;
    using Value = std::conditional_t<std::is_same_v<Plain, std::string_view>, std::string, Plain>;
    return {name, &FieldTypeOf<Value>(), []() -> std::shared_ptr<void> { return std::make_shared<Value>(); },
            [](Component& self, const void* argument) {
              (static_cast<T&>(self).*Method)(*static_cast<const Value*>(argument));
            }};
  }
}
template <class T, auto Method, class Owner, class Result, class... Arguments>
Operation DescribeMethod(const char* name, Result (Owner::*)(Arguments...)) {
  return DescribeOperation<T, Method, Arguments...>(name);
}
template <class T, auto Method, class Owner, class Result, class... Arguments>
Operation DescribeMethod(const char* name, Result (Owner::*)(Arguments...) const) {
  return DescribeOperation<T, Method, Arguments...>(name);
}

template <class T>
ComponentType DescribeComponent(const char* name) {
  using namespace boost::describe;
  ComponentType type;
  type.name = name;
  type.type = &typeid(T);
  if constexpr (!std::is_abstract_v<T>) type.make = [] { return std::unique_ptr<Component>(std::make_unique<T>()); };
  boost::mp11::mp_for_each<describe_bases<T, mod_any_access>>(
      [&](auto base) { type.bases.push_back(&typeid(typename decltype(base)::type)); });
  boost::mp11::mp_for_each<describe_members<T, mod_any_access>>([&](auto member) {
    using M = decltype(member);
    using Value = std::remove_reference_t<decltype(std::declval<T&>().*M::pointer)>;
    type.fields.push_back({M::name, [](Component& self) -> void* { return &(static_cast<T&>(self).*M::pointer); },
                           &FieldTypeOf<Value>()});
  });
  boost::mp11::mp_for_each<describe_members<T, mod_any_access | mod_function>>([&](auto function) {
    using F = decltype(function);
    type.operations.push_back(DescribeMethod<T, F::pointer>(F::name, F::pointer));
  });
  return type;
}

#define ENGINE_JOIN_(a, b) a##b
#define ENGINE_JOIN(a, b) ENGINE_JOIN_(a, b)
#define REGISTER_COMPONENT(Type)                                            \
  [[maybe_unused]] static const bool ENGINE_JOIN(registered, __COUNTER__) = \
      ::engine::ComponentType::Register(::engine::DescribeComponent<Type>(#Type))

}  // namespace engine
