/*
 * Shares the player's record of spin delays, made here if absent, so that changes reach the next
 * spin attempt.
 */
#include "network/HttpDelayHelper.h"

#include "engine/content/Describe.h"
#include "records/GameState.h"
#include "records/User.h"

REGISTER_COMPONENT(HttpDelayHelper);

void HttpDelayHelper::OnEnabled() {
  if (!GameState::user) return;
  auto& delays = GameState::user->dataForTestSpinCacheMobile;
  if (!delays) delays = delays.New();
  dataForTestSpinCacheMobile = delays;
}
