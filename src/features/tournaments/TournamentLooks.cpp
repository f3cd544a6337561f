#include "features/tournaments/TournamentLooks.h"

#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/player/LevelRecords.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"

namespace TournamentLooks {

std::string OwnId() {
  return std::to_string(GameState::user->guid);
}

bool IsLocked(int unlockLevel) {
  auto& user = GameState::user;
  return user && user->level && user->level->levelNumber < unlockLevel;
}

void ShowFace(const Ref<Image>& image, const std::string& picture, bool isOwn) {
  ProfileSpriteService::Instance().Show(isOwn ? "" : picture, image);  // also drops a picture that is on its way
  if (isOwn && ProfileButton::Instance) image->SetSprite(ProfileButton::Instance->GetUserSprite());
}

void GoToMachine(int id) {
  if (auto tile = LobbySlotIcons::Instance ? LobbySlotIcons::Instance->GetSlotIcon(id) : nullptr) tile->GotoGame();
}

}  // namespace TournamentLooks
