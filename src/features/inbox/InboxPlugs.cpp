// How the inbox joins the game.
#include "features/inbox/InboxCommands.h"
#include "features/inbox/LobbyGiftsInboxBtn.h"
#include "player/buttons/DynamicButtonManager.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"

// Joins the inbox to the game in two places: the OPEN_INBOX action opens it at once, as after a
// tap, and LobbyGiftsInboxBtn becomes the GIFTINBOX lobby button.
void PlugInbox() {
  GameUtils::SetAction(BtnActionType::OPEN_INBOX, [](auto*) { Features::NewInbox::OpenInbox(true, true); });
  DynamicButtonManager::SetButton<Lobby::Footer::LobbyGiftsInboxBtn>(LobbyButtonTypes::GIFTINBOX);
}
