/*
 * Fills a popup with the player's id and the build version when it starts, and opens web addresses
 * on request.
 */
#include "screens/About.h"

#include "core/applicationInfo.h"
#include "engine/content/Describe.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/WebSite.h"

REGISTER_COMPONENT(About);

void About::OnStart() {
  // With no user loaded, the text stays as it was.
  if (GameState::user) UserId->Set(std::to_string(GameState::user->guid));
  Version->Set(config::applicationInfo::buildVersion());
}

void About::OpenLink() {
  OpenWebSite();
}

void About::OnClick_OpenLink(const std::string& url) {
  Device::OpenAddress(url);
}
