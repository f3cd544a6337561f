// The one pop-up that the game brings up without the server, so that no quiet casino can hold it back.
#pragma once

#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/DynamicPopupTriggers.h"

inline void SpareInvitationToConnect() {
  DynamicPopupManager::OnInitialized.Add(
      [] { Preferences::SetText(DynamicPopupTriggers::FacebookPreference, "2150-01-01"); });
}
