/*
 * Keeps the number on the footer's scratch card button in step with the cards the player holds,
 * refreshing it when data is bound, on either of two events and after opening.
 */
#include "features/scratch/LobbyScratchCardBtn.h"

#include "core/VoraEventSystem.h"
#include "features/scratch/ScratchCardService.h"
#include "records/GameState.h"
#include "records/User.h"

namespace Lobby::Footer {

REGISTER_COMPONENT(LobbyScratchCardBtn);

void LobbyScratchCardBtn::OnStart() {
  LobbyPackageButton::OnStart();
  // This event brings the count along; the next one does not, so its handler reads the user.
  ScratchCardService::Instance().ScratchCardAmountUpdated.Add(this, &LobbyScratchCardBtn::UpdateButtonNotification);
  VoraEventSystem::Instance().UpdatedScratchCardAmount.AddListener({this, &LobbyScratchCardBtn::ShowHeldCards});
}

void LobbyScratchCardBtn::BindData(const Shared<objectLogic::DynamicButtonData>& entry) {
  LobbyPackageButton::BindData(entry);
  ShowHeldCards();
}

// Of either generation: the player has one of them.
void LobbyScratchCardBtn::ShowHeldCards() {
  // With 0 cards of one kind and 3 of the other it shows 3.
  if (auto& user = GameState::user) UpdateButtonNotification(std::max(user->scratchCard, user->newScratchCardAmount));
}

void LobbyScratchCardBtn::Open() {
  ScratchCardService::ShowScratchCard(true);
  ShowHeldCards();
}

}  // namespace Lobby::Footer
