/*
 * Connects the season to the lobby, the side bar, the slot machines and the actions of other
 * screens. Questions and commands go inward through plugs that the neighbours call, while the
 * season's events go outward to the neighbours' own signals. PlugSeason is the single entry and
 * has PlugMachines do the slots' share.
 */
#include "features/albums/Neighbours.h"
#include "features/season/MissionsRoyaleListener.h"
#include "features/season/MissionsRoyalePopup.h"
#include "features/season/SeasonButtons.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/Neighbours.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "slots/engine/Neighbours.h"
#include "slots/engine/controls/Neighbours.h"

namespace {

using Season = MissionsRoyaleListener;

// Shared by the side button and the OPEN_MISSION_ROYALE action, so both open the same tab in the
// same way.
void OpenRewards() {
  Season::Instance->OpenRewardsTab(Season::Opening::Forced);
}

void PlugMachines() {
  neighbours::areMissionsEnabled.Plug(&Season::IsMissionsRoyaleEnabled);
  // The lambda looks up Instance at each call, not when it is plugged in.
  neighbours::countUncollectedMissions.Plug([] { return Season::Instance->GetUncollectedMissionsCount(); });
  neighbours::openMissionsTab.Plug([] { Season::Instance->OpenMissionsTab(Season::Opening::Forced); });
  // Unlike openMissionsTab, this asks first whether the season is enabled, and does nothing if
  // not.
  neighbours::openMissionsFromSlot.Plug([] {
    if (Season::IsMissionsRoyaleEnabled()) Season::Instance->OpenMissionsTabFromSlot();
  });
  neighbours::loadMissionBackground.Plug(&Season::GetMissionGameplayTooltipBackgroundSprite);
  Season::OnMissionsRoyaleActive.Add([] { neighbours::onMissionsActive(); });
  Season::OnOpenMissionsRoyalePopupEvent.Add([] { neighbours::onMissionsPopupOpened(); });
  Season::ToggleMissionsTabNotificationEvent.Add([](int count) { neighbours::onUncollectedMissionsChanged(count); });
}

}  // namespace

void PlugSeason() {
  PlugMachines();
  // The lambda reads the flag anew for each question; plugging in its value would freeze the
  // answer.
  neighbours::isMissionsRoyalePopupOpen.Plug([] { return MissionsRoyalePopup::IsMissionsRoyalePopupOpen; });
  neighbours::isMissionsRoyaleEnabled.Plug(&Season::IsMissionsRoyaleEnabled);
  DynamicButtonManager::SetButton<LobbyMissionsRoyaleBtn>(LobbyButtonTypes::MISSIONS_ROYALE);
  SideButtonsManager::SetButton(
      SideButtonType::MissionsRoyale,
      {.prefabPath = "Season/SideButton", .isAvailable = &Season::IsMissionsRoyaleEnabled, .onClick = &OpenRewards});
  GameUtils::SetAction(BtnActionType::OPEN_MISSION_ROYALE, [](GameUtils::Data) { OpenRewards(); });
}
