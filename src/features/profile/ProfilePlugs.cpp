/*
 * Supplies the social network's address from the configuration, or empty text without one.
 */
#include "core/configurationManager.h"
#include "services/Neighbours.h"

void PlugProfile() {
  neighbours::socialNetworkAddress.Plug(
      [] { return configurationManager::GetConfigValue("socialNetworkAddress").value_or(""); });
}
