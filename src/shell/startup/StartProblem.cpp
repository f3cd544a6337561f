/*
 * Shows one pop-up for what keeps the game from starting, and runs the given attempt when the
 * player responds, whatever the response.
 */
#include "shell/startup/StartProblem.h"

#include "ui/PopupManager.h"

namespace {

Ref<Object> shown;

}  // namespace

void ShowStartProblem(StartProblem problem, Action<> tryAgain) {
  struct Look {
    const char *name, *prefabPath;
  };
  static constexpr Look Looks[] = {{"SHOW_NO_INTERNET_POPUP", "Prefab/popups/NoInternetPopup"},
                                   {"SHOW_UNDER_MAINTENANCE_POPUP", "Prefab/popups/UnderMaintenancePopup"},
                                   {"SHOW_LOGIN_FAILED_POPUP", "Prefab/popups/LoginFailedPopup"}};
  // The enum's value is the index, so both must keep the same order: UnderMaintenance is 1 and
  // takes the second entry.
  const Look& look = Looks[static_cast<int>(problem)];
  // Must come before shown is overwritten, or the older pop-up could no longer be reached.
  HideStartProblem();
  PopupManager::OpenSystemPopup(Popup::New()
                                    ->WithName(look.name)
                                    ->WithPrefabResourcePath(look.prefabPath)
                                    ->WithNotification(PopupShowNotification::All)
                                    ->WithDialogResponse([tryAgain](bool) { tryAgain(); }));
  shown = PopupManager::popupGO;
}

void HideStartProblem() {
  if (shown) shown->Destroy();
}
