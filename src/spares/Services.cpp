#include "spares/Services.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "records/GameState.h"
#include "records/User.h"

REGISTER_COMPONENT(HttpDelayHelper);
REGISTER_COMPONENT(AssetTracker);
REGISTER_COMPONENT(SwipeInfoClientEvents);

void HttpDelayHelper::OnEnabled() {
  if (!GameState::user) return;
  auto& delays = GameState::user->dataForTestSpinCacheMobile;
  if (!delays) delays = delays.New();
  dataForTestSpinCacheMobile = delays;
}

void AssetTracker::OnCreated() {
  _number = _count++;
  Console::Log("AssetTracker {} created", _number);
}

void AssetTracker::OnDestroyed() {
  Console::Log("AssetTracker {} destroyed", _number);
  Resources::ReleaseUnused();
}
