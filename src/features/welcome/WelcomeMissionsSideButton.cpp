/*
 * Shows the current mission on its side button and follows each update. In the lobby a press leads
 * to the recent machine, or to the tutorial game as a fallback; elsewhere the base class handles
 * it.
 */
#include "features/welcome/WelcomeMissionsSideButton.h"

#include "engine/content/Describe.h"
#include "features/welcome/WelcomeBonusPopup.h"
#include "records/ShownScene.h"
#include "slots/tiles/LobbySlotIcons.h"

namespace Vora::WelcomeMissons {

REGISTER_COMPONENT(WelcomeMissionsSideButton);

void WelcomeMissionsSideButton::OnStart() {
  WelcomeMissionsManager::OnUpdatedCurrentMissionTaskDataEvent.Add(this, &WelcomeMissionsSideButton::Show);
  Show(WelcomeMissionsManager::GetCurrentMissionData());
}

void WelcomeMissionsSideButton::Show(const Mission& mission) {
  // Null is normal before the first mission has arrived; the row is then left untouched.
  if (mission) Get<TaskRow>()->Show(WelcomeMissionsManager::Describe(mission));
}

void WelcomeMissionsSideButton::OnButtonClickedHandler() {
  if (!ShownScene::IsLobby()) return SideButtonBase::OnButtonClickedHandler();
  auto& tiles = *LobbySlotIcons::Instance;
  tiles.GoToSlotIconOnLobbyByIdAndClick(tiles.RecentMachineOr(WelcomeBonusPopup::TUTORIAL_GAME_ID));
}

}  // namespace Vora::WelcomeMissons
