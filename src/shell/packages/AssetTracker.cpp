/*
 * Numbers each tracker from a counter shared by them all, so that its creation and its end can be
 * matched in the log.
 */
#include "shell/packages/AssetTracker.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"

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
