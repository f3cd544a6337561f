/*
 * Switches the environment and stores it at once; NONE leaves both the running and the stored one
 * alone.
 */
#include "core/StartState.h"

#include "engine/platform/Preferences.h"

void StartState::ChangeEnvironment(Environment environment) {
  if (environment == Environment::NONE) return;
  _currentEnvironment = environment;
  Preferences::SetInt("Environment", static_cast<int>(environment));
  Preferences::Flush();
}
