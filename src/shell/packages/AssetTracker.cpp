#include "shell/packages/AssetTracker.h"

#include "engine/Describe.h"
#include "engine/Resources.h"

namespace config::Providers::AssetsProviders {

REGISTER_COMPONENT(AssetTracker);

void AssetTracker::OnCreated() {
  _number = _count++;
  Console::Log("AssetTracker {} created", _number);
}

void AssetTracker::OnDestroyed() {
  Console::Log("AssetTracker {} destroyed", _number);
  Resources::ReleaseUnused();
}

}  // namespace config::Providers::AssetsProviders
