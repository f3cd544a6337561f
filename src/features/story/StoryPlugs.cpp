#include "features/story/VoraBookController.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"

void PlugStory() {
  GameUtils::SetAction(BtnActionType::OPEN_VORASTORY, [](auto*) { VoraStoryBook::VoraBookController::Open(); });
}
