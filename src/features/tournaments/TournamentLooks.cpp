/*
 * Answers what the tournament screens ask about the player and the machines, and asks the server
 * what runs after a tournament has ended. The machine checks and the jump into a game go through
 * the lobby's tile: without one, a machine counts as absent and GoToMachine tells of a refusal
 * instead. AwaitNext delays its request and hands the running tournaments to the caller's action.
 */
#include "features/tournaments/TournamentLooks.h"

#include "kit/AskUntilAnswered.h"
#include "network/HttpProvider.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/player/LevelRecords.h"
#include "screens/ConnectionPopups.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"

namespace TournamentLooks {

std::string OwnId() {
  return std::to_string(GameState::user->guid);
}

// Without a user or a level nothing counts as locked. A machine for level 10 is locked at level 9
// and open at level 10.
bool IsLocked(int unlockLevel) {
  auto& user = GameState::user;
  return user && user->level && user->level->levelNumber < unlockLevel;
}

void ShowFace(const Ref<Image>& image, const std::string& picture, bool isOwn) {
  ProfileSpriteService::Instance().Show(isOwn ? "" : picture, image);  // also drops a picture that is on its way
  if (isOwn && ProfileButton::Instance) image->SetSprite(ProfileButton::Instance->GetUserSprite());
}

static Ref<LobbySlotIcon> TileOf(int machine) {
  return LobbySlotIcons::Instance ? LobbySlotIcons::Instance->GetSlotIcon(machine) : nullptr;
}

bool IsInLobby(int machine) {
  return bool(TileOf(machine));
}

void GoToMachine(int id) {
  auto tile = TileOf(id);
  tile ? tile->GotoGame() : UIlogic::TellOfRefusal();
}

void AwaitNext(Component* list, Job& question, Action<const Tournaments&> take) {
  constexpr double SecondsToNext = 25;
  // Several rows may end close together; while a question is pending, further calls do nothing,
  // and its one answer serves them all.
  if (question.IsPending()) return;
  auto ask = [take](Action<> onFailed) {
    NobodyWaits unseen;
    HttpProvider::PostData<objectLogic::TournamentsHallResponse>(httpAPICommand::GET_ACTIVE_TOURNAMENTS)
        ->disableRetry()
        ->disableNetworkPopup()
        ->onResult([take, onFailed](std::shared_ptr<objectLogic::TournamentsHallResponse> answer,
                                    std::shared_ptr<objectLogic::HttpAPIError>) {
          // A missing answer goes to onFailed, not to take, so take can rely on having a list,
          // though it may be empty.
          answer ? take(answer->TournamentsHallList) : onFailed();
        })
        ->Send();
  };
  question = After(SecondsToNext, list, {list, [=] { AskUntilAnswered({list, ask}); }});
}

}  // namespace TournamentLooks
