/*
 * Ties the story to the game: an initializing machine reports to the in-slot controller, and the
 * OPEN_VORASTORY action opens the book.
 */
#include "features/story/StoryInSlot.h"
#include "features/story/VoraBookController.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"

void PlugStory() {
  Slot::OnInitializing.Add([] { VoraStoryBook::VoraStoryInSlotController::OnMachine(); });
  GameUtils::SetAction(BtnActionType::OPEN_VORASTORY, [](auto*) { VoraStoryBook::VoraBookController::Open(); });
}
