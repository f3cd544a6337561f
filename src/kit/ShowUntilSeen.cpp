#include "kit/ShowUntilSeen.h"

#include "records/GameState.h"
#include "records/User.h"

namespace {

struct UnseenPopup {
  std::string name;
  int player;
  Action<> open;
};
std::vector<UnseenPopup> unseen;

}  // namespace

void ShowAfterLogin(const std::string& popup, Action<> open) {
  unseen.push_back({popup, GameState::user->guid, open});
}

void ShowUntilSeen(const std::string& popup, Action<> open) {
  ShowAfterLogin(popup, open);
  open();
}

void UnseenPopups::Forget(const std::string& popup) {
  auto seen = std::ranges::find(unseen, popup, &UnseenPopup::name);
  if (seen != unseen.end()) unseen.erase(seen);
}

void UnseenPopups::OpenAgain() {
  for (auto& [popup, player, open] : std::exchange(unseen, {}))
    if (player == GameState::user->guid) ShowUntilSeen(popup, open);
}
