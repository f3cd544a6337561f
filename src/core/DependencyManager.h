// Services that are given what they need instead of reaching for it: registered once, made when first asked for.
//
//   builder.RegisterShared<IAssetProvider, GeneralAssetProvider, IFileSystemProvider, ILogger>();
//   builder.RegisterNew<IAssetPackage, AssetBundlePackage, std::string>();  // a text that comes with each request
//
//   auto package = DependencyManager::Resolve<IAssetPackage>({path});
#pragma once

#include <any>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "core/Names.h"

namespace config::IoC {

// Given with a request, for constructors that take more than services. Told apart by their types.
using Values = std::vector<std::any>;

class ContainerBuilder {
 public:
  // One instance for everybody. What its constructor takes is named behind it: services, which it gets as a
  // std::shared_ptr, and types of values.
  template <class Service, class Implementation, class... Taken>
  void RegisterShared() {
    RegisterNew<Service, Implementation, Taken...>();
    _entries[typeid(Service)].isShared = true;
  }
  // Another instance for each request.
  template <class Service, class Implementation, class... Taken>
  void RegisterNew() {
    _entries[typeid(Service)] = {[this](const Values& values) {
      return std::shared_ptr<Service>(std::make_shared<Implementation>(Take<Taken>(values)...));
    }};
  }
  void RegisterObject(const std::string& name, Ref<Object> object) { _objects[name] = std::move(object); }

  template <class Service>
  std::shared_ptr<Service> Make(const Values& values = {}) {
    return std::static_pointer_cast<Service>(Make(typeid(Service), values));
  }
  Ref<Object> FindObject(const std::string& name) const;

 private:
  struct Entry {
    std::function<std::shared_ptr<void>(const Values&)> make;
    bool isShared = false;
    std::shared_ptr<void> instance;
  };

  std::shared_ptr<void> Make(const std::type_info& service, const Values& values);

  template <class T>
  auto Take(const Values& values) {
    if constexpr (std::is_polymorphic_v<T>) {
      return Make<T>();
    } else {
      for (const auto& value : values)
        if (auto* found = std::any_cast<T>(&value)) return *found;
      throw std::invalid_argument("no value was given for " + TypeName(typeid(T)));
    }
  }

  std::map<std::type_index, Entry> _entries;
  std::map<std::string, Ref<Object>> _objects;
};

class DependencyManager {
 public:
  static void Register();

  // None, and an error in the log, when that is not possible.
  template <class Service>
  static std::shared_ptr<Service> Resolve(const Values& values = {}) {
    std::shared_ptr<Service> service;
    Try(typeid(Service), [&](ContainerBuilder& container) { service = container.Make<Service>(values); });
    return service;
  }

  // The component on a registered scene object, added when it is not there yet.
  template <class T>
  static Ref<T> ResolveComponent(const std::string& objectName) {
    Ref<T> component;
    Try(typeid(T), [&](ContainerBuilder& container) {
      if (auto object = container.FindObject(objectName)) component = object->GetOrAdd<T>();
    });
    return component;
  }

 private:
  static void Try(const std::type_info& wanted, const std::function<void(ContainerBuilder&)>& work);
};

}  // namespace config::IoC

using config::IoC::DependencyManager;
