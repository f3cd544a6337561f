#include "core/VoraEventSystem.h"
#include "features/rewards/ResultPopups.h"
#include "features/rewards/WelcomeBackPopupController.h"
#include "kit/ShowUntilSeen.h"
#include "records/sales/PrizePopups.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/Neighbours.h"
#include "shell/startup/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

// New levels wait for the end of free spins, and a long break may come before it.
void TellOfLevelAfterLogin() {
  constexpr std::array OfLevel{"NEW_USER_LEVEL_UP", "UNLOCKED_SLOTS", "UNLOCKED_UI_RESTRICTION"};
  std::vector<PopupPtr> untold;  // several may be of one kind
  for (auto& popup : PopupManager::PopupQueue())
    if (popup && std::ranges::count(OfLevel, popup->PopupName) &&
        !UnseenPopups::Contain(popup->PopupName))  // the next break may come before it is seen
      untold.push_back(popup);
  for (auto& popup : untold) ShowAfterLogin(popup->PopupName, [popup] { PopupManager::addGlobalPopup(popup); });
}

}  // namespace

void PlugRewards() {
  VoraEventSystem::Instance().AboutToRelogin.AddSingle(&TellOfLevelAfterLogin);
  ResultPopups::AddKindsOfLobby();
  DynamicPopupManager::OnInitialized.Add(&ResultPopups::ListenToPushes);
  neighbours::queueWelcomeBack.Plug(&WelcomeBackPopupController::QueueIfDue);
  neighbours::welcomeGift.Plug([](std::int64_t coins) -> AnyData {
    return std::make_shared<objectLogic::GeneralPopup>(coins, objectLogic::COLLECT_COINS_POPUP_TYPE::WELCOME_POPUP);
  });
}
