/*
 * Holds what the mini-game's button faces share, the lobby's face, and the manager that decides
 * which face is active. Follow ties a face to the core manager, whose state and key events then
 * drive the countdown and the badge. The widgets manager has to receive its core manager before it
 * sets up a face, since it passes that on. Which machine face it uses depends on whether
 * challenges are available.
 */
#include "features/key_games/mini_game/widgets/MiniGameWidgets.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/key_games/mini_game/widgets/MiniGameWidgetSlot.h"
#include "kit/DownloadSign.h"
#include "player/buttons/BoosterVisualController.h"
#include "records/AssetBundleControllerType.h"
#include "screens/ConnectionPopups.h"
#include "services/DeviceHelperService.h"
#include "services/Pictures.h"

namespace Features::MiniGame {

REGISTER_COMPONENT(MiniGameWidget);
REGISTER_COMPONENT(MiniGameWidgetLobby);
REGISTER_COMPONENT(MiniGameWidgetsManager);

// ---- Every face

void MiniGameWidget::Follow(const Ref<MiniGameCoreManager>& manager) {
  _miniGameCoreManager = manager;
  // The lobby's InitSetup calls Follow without a guard, so the handlers go in with AddOnly rather
  // than Add.
  manager->OnMiniGameStateResponseEvent.AddOnly(this, &MiniGameWidget::ShowState);
  manager->OnKeysUpdatedEvent.AddOnly(this, &MiniGameWidget::ShowKeys);
  ShowBooster();
}

void MiniGameWidget::OnEnabled() {
  // Made before the early return, because IsStoredElseFetch dereferences the sign even if no
  // manager has been set.
  _downloadObject = DownloadSign::On(GetObject(), {AssetBundleControllerType::MINI_GAMES}, 0.5f);
  if (!_miniGameCoreManager) return;
  ShowKeys();
  ShowBooster();
}

bool MiniGameWidget::IsStoredElseFetch() {
  return _downloadObject->IsStoredElseFetch();
}

void MiniGameWidget::ShowBooster() {
  if (boosterController) boosterController->InitWidget(BoosterUtils::BoosterType::MiniGames);
}

// The template's picture stays until this one has come.
void MiniGameWidget::ShowPicture(const std::string& address, const Ref<Image>& image, Size size) {
  // Callers need not test either: an empty address or an image this face lacks leaves things as
  // they are.
  if (address.empty() || !image) return;
  Guard("fetching a widget's picture", [&] { Utils::DownloadImageFromUrl(address, image, {}, size == Size::Native); });
}

void MiniGameWidget::ShowState() {
  std::int64_t left = MillisecondsLeftOfEvent();
  // With no time left the button goes at once, and no timer is set; otherwise the timer's end
  // removes it in the same way.
  if (left <= 0) return _miniGameCoreManager->RemoveWidgetButton();
  Action<> leave(this, [this] { _miniGameCoreManager->RemoveWidgetButton(); });
  SetTimer(left, {.onTimerEnd = leave, .includeDays = true, .amountOfTimeParams = 2});
  ShowKeys();
  // Comes last because the machine face answers by deactivating itself.
  if (_miniGameCoreManager->IsUserFinishedMgFeature()) OnFinished();
}

void MiniGameWidget::ShowKeys() {
  auto at = _miniGameCoreManager->UserStage();
  if (!at) return;
  // Three keys show the badge with "3"; at zero it is hidden. Without a stage the badge keeps its
  // last state.
  NotificationParent->SetActive(at->amountOfKeysAvailable > 0);
  NotificationText->Set(std::to_string(at->amountOfKeysAvailable));
}

// ---- In the lobby

void MiniGameWidgetLobby::InitSetup(const Ref<MiniGameCoreManager>& manager) {
  Follow(manager);
  ShowPicture(manager->ClientData()->lobbyWidgetIcon, Button->Get<Image>(), Size::Kept);
}

void MiniGameWidgetLobby::OnButtonClickedHandler() {
  // Tested first, so that a device low on memory does not start fetching the assets either.
  if (DeviceHelperService::IsInLowMemoryMode()) {
    log::Warning("MiniGameWidgetLobby: initPopup canceled due to low-memory");
    return UIlogic::TellOfRefusal();
  }
  if (!_miniGameCoreManager || !IsStoredElseFetch()) return;
  SideButtonBase::OnButtonClickedHandler();
  _miniGameCoreManager->GetMiniGameStateAndOpenProgressScreen(SHOW_POPUP_STATE::OPEN);
}

void MiniGameWidgetLobby::OnFinished() {
  featureTextPro->Set("Completed");
}

// ---- The button that carries them

void MiniGameWidgetsManager::InitButton(const Click& baseCallback, const Click& additionalCallback,
                                        const std::string& imageURL) {
  SideButtonBase::InitButton(baseCallback, additionalCallback, imageURL);
  // The faces take over this button's type and callbacks but no image address, as they fetch their
  // own pictures in InitSetup.
  for (auto& face : GetObject().GetAllInChildren<MiniGameWidget>(true)) {
    face->SetType(Type);
    face->InitButton(baseCallback, additionalCallback, {});
  }
}

// Chosen anew at each call, so setup and activation reach the same face only while the answer
// about challenges stays the same.
Ref<MiniGameWidgetSlot> MiniGameWidgetsManager::SlotWidget() const {
  return MiniGameCoreManager::IsChallengesAvailable() ? miniGameWidgetSlot : miniGameWidgetSlotWithoutChallenges;
}

void MiniGameWidgetsManager::InitSlotWidget() {
  SlotWidget()->InitSetup(_miniGameCoreManager, this);
}

void MiniGameWidgetsManager::EnableWidgetTypeAndDisableOther(MgWidgetTypes type) {
  GetObject().SetActive(true);
  miniGameWidgetLobby->GetObject().SetActive(type == MgWidgetTypes::LOBBY);
  // At most one machine face ends up active: for LOBBY both are switched off, otherwise the one
  // that SlotWidget names stays on.
  for (auto& face : {miniGameWidgetSlot, miniGameWidgetSlotWithoutChallenges})
    face->GetObject().SetActive(type != MgWidgetTypes::LOBBY && face == SlotWidget());
}

}  // namespace Features::MiniGame
