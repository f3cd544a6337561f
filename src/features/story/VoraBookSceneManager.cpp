/*
 * Holds the story book's canvas back from input for its first three seconds, then leaves the book
 * on request. Both ways out go through ChangeToLobby(), which has the VoraBookController on the
 * same object fade the book away; Unload() then goes on to the tile's game.
 */
#include "features/story/VoraBookSceneManager.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/story/VoraBookController.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbyStage.h"

namespace VoraStoryBook {

REGISTER_COMPONENT(VoraBookSceneManager);

void VoraBookSceneManager::OnStart() {
  constexpr double CoverOpens = 3;
  SetCanvasInteractable(false);
  _opening = After(CoverOpens, this, [this] { SetCanvasInteractable(true); });
}

// Any explicit call wins over the pending opening timer, which is killed here so that it can't
// switch the canvas on again later.
void VoraBookSceneManager::SetCanvasInteractable(bool state) {
  _opening.Kill();
  bookCanvasGroup->interactable = state;
}

void VoraBookSceneManager::ChangeToLobby() {
  Get<VoraBookController>()->FadeAway();
}

void VoraBookSceneManager::Unload(int gameId, const Ref<LobbySlotIcon>& tile) {
  // The fade starts before the check, so a game id of 0 or a missing tile still closes the book.
  ChangeToLobby();
  if (gameId == 0 || !tile) return log::Error("Failed safe net - vorabookscenemanager");
  if (tile->IsLocked()) LobbyStage::Instance->ShowTile(*tile);  // it tells from which level on it opens
  tile->GotoGame();
}

}  // namespace VoraStoryBook
