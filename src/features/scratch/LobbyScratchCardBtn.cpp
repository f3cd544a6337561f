#include "features/scratch/LobbyScratchCardBtn.h"

#include "features/scratch/ScratchCardService.h"
#include "records/GameState.h"
#include "records/User.h"

namespace Lobby::Footer {

REGISTER_COMPONENT(LobbyScratchCardBtn);

void LobbyScratchCardBtn::OnStart() {
  LobbyPackageButton::OnStart();
  ScratchCardService::Instance().ScratchCardAmountUpdated.Add(this, &LobbyScratchCardBtn::UpdateButtonNotification);
}

void LobbyScratchCardBtn::Open() {
  ScratchCardService::ShowScratchCard(true);
  int held = GameState::user->newScratchCardAmount;
  toggleNotification(held > 0, std::to_string(held));
}

}  // namespace Lobby::Footer
