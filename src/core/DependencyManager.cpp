/*
 * Keeps one container of services for the whole process and looks up services and scene objects in
 * it. Resolve and ResolveComponent both go through Try, which registers on first use, runs the
 * caller's work on the container and turns an exception into a logged error, so that the caller is
 * left with an empty pointer. Making a service comes back to Make for each service that its
 * constructor takes.
 */
#include "core/DependencyManager.h"

#include "core/ILogger.h"
#include "core/Neighbours.h"
#include "core/log.h"

namespace config::IoC {
namespace {

// None until everything is registered.
std::unique_ptr<ContainerBuilder>& Container() {
  // Is not deleted, so it can still be used while static objects are destroyed at exit.
  static auto* container = new std::unique_ptr<ContainerBuilder>;
  return *container;
}

}  // namespace

std::shared_ptr<void> ContainerBuilder::Make(const std::type_info& service, const Values& values) {
  auto found = _entries.find(service);
  if (found == _entries.end()) throw std::invalid_argument(TypeName(service) + " was never registered");
  Entry& entry = found->second;
  if (!entry.isShared) return entry.make(values);
  // Values matter only to the request that creates the shared instance. If its maker throws,
  // instance stays empty and the next request tries again.
  if (!entry.instance) entry.instance = entry.make(values);
  return entry.instance;
}

Ref<Object> ContainerBuilder::FindObject(const std::string& name) const {
  auto found = _objects.find(name);
  return found == _objects.end() ? Ref<Object>() : found->second;
}

void DependencyManager::Register() {
  if (Container()) return;
  log::logMsg(LogLevel::Log, "Start Dependency Manager Registration");
  try {
    auto builder = std::make_unique<ContainerBuilder>();
    builder->RegisterShared<Providers::Logger::ILogger, Providers::Logger::Log>();
    // Comes after the logger, so a room that registers ILogger as well replaces the entry above.
    neighbours::registerServices(*builder);
    // Put in place only when complete: after an exception there is still no container, and the
    // next Try registers again. The makers hold the builder's address, which moving the pointer
    // does not change.
    Container() = std::move(builder);
    log::logMsg(LogLevel::Log, "Registration is DONE!");
  } catch (const std::exception& error) {
    log::Error("error while trying to build container: {0}", error.what());
  }
}

void DependencyManager::Try(const std::type_info& wanted, const std::function<void(ContainerBuilder&)>& work) {
  Register();
  try {
    if (!Container()) throw std::logic_error("there is no container");
    work(*Container());
  } catch (const std::exception& error) {
    log::Error("could not resolve dependency {0}\n{1}", ClassName(wanted), error.what());
  }
}

}  // namespace config::IoC
