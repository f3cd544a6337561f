/*
 * Looks up components in the list that the first scene's template fills, and resolves the package
 * manager when it is first asked for.
 */
#include "shell/scenes/ReferencerProvider.h"

#include "core/DependencyManager.h"
#include "engine/content/Describe.h"
#include "shell/packages/ManagerAssetsBundle.h"

namespace Providers::Referencer {

REGISTER_COMPONENT(ReferencerProvider);

Ref<Component> ReferencerProvider::Find(Mono_References slot) {
  if (!Instance) return {};
  for (auto& entry : Instance->ReferecDatas)
    if (entry.Type == slot) return entry.Class;
  return {};
}

const std::shared_ptr<AssetsProviders::VoraProviders::ManagerAssetsBundle>& ReferencerProvider::ManagerAssetsBundle() {
  auto& manager = Instance->_managerAssetsBundle;
  // Resolved at the first call and kept, so later calls return the same pointer.
  if (!manager) manager = DependencyManager::Resolve<AssetsProviders::VoraProviders::ManagerAssetsBundle>();
  return manager;
}

}  // namespace Providers::Referencer
