// Gives the rooms below the screens what they ask of them.
#include "core/Neighbours.h"
#include "network/Neighbours.h"
#include "ui/PopupManager.h"

// Fills the hooks in neighbours with functions that open system pop-ups, so callers of the hooks
// need no PopupManager. Until this has run, the hooks don't have these functions.
void PlugUi() {
  neighbours::showNoInternetPopup.Plug([](Action<> onAnswer) {
    PopupManager::OpenSystemPopup(Popup::New()
                                      ->WithName("SHOW_NO_INTERNET_POPUP")
                                      ->WithPrefabResourcePath("Prefab/popups/NoInternetPopup")
                                      ->WithNotification(PopupShowNotification::All)
                                      ->WithDialogResponse([onAnswer](bool) { onAnswer(); }));
  });
  // The caller's answer takes no argument, so the bool of the dialog is dropped: either button
  // counts as an answer.
  neighbours::openConnectionPopup.Plug([](const neighbours::ConnectionPopup& asked) {
    auto popup = Popup::New()
                     ->WithName(asked.name)
                     ->WithPrefabResourcePath(asked.prefabPath)
                     ->WithParent(neighbours::mainCanvas())
                     ->WithNotification(asked.notifiesAll ? PopupShowNotification::All : PopupShowNotification::None)
                     ->WithDialogResponse([onAnswer = asked.onAnswer](bool) { onAnswer(); });
    PopupManager::OpenSystemPopup(popup);
    // Both functions hold the popup itself, and look at its script anew with each call. The second
    // one uses the script unchecked, so ask the first before it.
    return neighbours::OpenedPopup{[popup] { return bool(popup->script); }, [popup] { popup->script->OnExit(); }};
  });
}
