#include "kit/ShowUntilSeen.h"

#include "core/ComesByItself.h"
#include "core/VoraEventSystem.h"
#include "engine/platform/Preferences.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/PopupBase.h"

namespace {

struct UnseenPopup {
  std::string name;
  int player;
  Action<> open;
  bool isUntilClosed = false;
};
std::vector<UnseenPopup> unseen;

void Show(const UnseenPopup& popup) {
  unseen.push_back(popup);
  popup.open();
}

}  // namespace

void ShowUntilSeen(const std::string& popup, Action<> open) {
  Show({popup, GameState::user->guid, open});
}

void ShowUntilClosed(const std::string& popup, Action<> open) {
  Show({popup, GameState::user->guid, open, true});
}

void ShowAfterLogin(const std::string& popup, Action<> open) {
  unseen.push_back({popup, GameState::user->guid, open});
}

void ForgetUnlessSeen(const std::string& popup, const std::string& preference) {
  if (!UnseenPopups::Contain(popup)) ShowAfterLogin(popup, [preference] { Preferences::Delete(preference); });
}

bool UnseenPopups::Contain(const std::string& popup) {
  return std::ranges::count(unseen, popup, &UnseenPopup::name) > 0;
}

void UnseenPopups::Forget(PopupBase& popup) {
  auto seen = std::ranges::find(unseen, popup.PopupData->PopupName, &UnseenPopup::name);
  if (seen == unseen.end()) return;
  if (seen->isUntilClosed)
    VoraEventSystem::Instance().AboutToRelogin.AddListener({&popup, [again = *seen] { unseen.push_back(again); }});
  unseen.erase(seen);
}

void UnseenPopups::OpenAgain() {
  ComesByItself news;  // whatever else the player waits for by now
  for (auto& popup : std::exchange(unseen, {}))
    if (popup.player == GameState::user->guid) Show(popup);
}
