/*
 * Shares the player's delay settings with a component and logs when trackers come and go. A
 * tracker's end also asks Resources to release what is unused. The running count is never lowered,
 * so a later tracker doesn't take an earlier one's number.
 */
#include "spares/Services.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "records/GameState.h"
#include "records/User.h"

REGISTER_COMPONENT(HttpDelayHelper);
REGISTER_COMPONENT(AssetTracker);
REGISTER_COMPONENT(SwipeInfoClientEvents);

void HttpDelayHelper::OnEnabled() {
  if (!GameState::user) return;
  // A reference, so a record made here lands in the user as well.
  auto& delays = GameState::user->dataForTestSpinCacheMobile;
  if (!delays) delays = delays.New();
  dataForTestSpinCacheMobile = delays;
}

void AssetTracker::OnCreated() {
  _number = _count++;
  log::logMsg(LogLevel::Log, Format("AssetTracker {0} created", _number));
}

void AssetTracker::OnDestroyed() {
  log::logMsg(LogLevel::Log, Format("AssetTracker {0} destroyed", _number));
  Resources::ReleaseUnused();
}
