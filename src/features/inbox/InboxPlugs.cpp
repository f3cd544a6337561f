// How the inbox joins the game.
#include "features/inbox/InboxCommands.h"
#include "features/inbox/LobbyGiftsInboxBtn.h"
#include "features/inbox/Neighbours.h"
#include "player/balance/Neighbours.h"
#include "player/buttons/DynamicButtonManager.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"

namespace {

void OpenGiftsMenu(bool atOnce, bool isTappedFor) {
  if (neighbours::isAlbumOverInbox()) return;
  New<Features::NewInbox::OpenNewInboxCommand>()
      ->WithPopupOpenState(atOnce ? SHOW_POPUP_STATE::ADD_AND_SHOW : SHOW_POPUP_STATE::ADD_POPUP)
      .WithShowLoadingScreen(isTappedFor)
      .Execute();
}

}  // namespace

void PlugInbox() {
  neighbours::openGiftsMenu.Plug([](bool atOnce) { OpenGiftsMenu(atOnce, false); });
  GameUtils::SetAction(BtnActionType::OPEN_INBOX, [](auto*) { OpenGiftsMenu(true, true); });
  DynamicButtonManager::SetButton<Lobby::Footer::LobbyGiftsInboxBtn>(LobbyButtonTypes::GIFTINBOX);
}
