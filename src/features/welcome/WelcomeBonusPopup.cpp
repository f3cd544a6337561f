/*
 * Plays a welcome animation while the gift is counted up, then takes the player to the first
 * machine. The length of the animation sets the time: StartSlot runs when it is over, closes the
 * pop-up and has the lobby lead to the machine. If the animator, the gift or the animation is
 * missing, the pop-up logs it and closes without leading anywhere.
 */
#include "features/welcome/WelcomeBonusPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "player/analytics/ClientEventsHandler.h"
#include "player/analytics/GameEvents.h"
#include "records/sales/PrizePopups.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(WelcomeBonusPopup);

namespace {

constexpr float CountSeconds = 2.5f;

// Starts on a machine that isn't stored yet while the animation is still playing, so the wait
// afterwards can be shorter. Without a lobby or a tile for it, nothing happens.
void FetchFirstMachine() {
  auto& tiles = LobbySlotIcons::Instance;
  auto machine = tiles ? tiles->GetCurrentSlotIcon(WelcomeBonusPopup::TUTORIAL_GAME_ID) : nullptr;
  if (machine && !machine->IsStored()) tiles->GoToSlotIconOnLobbyByIdAndClick(WelcomeBonusPopup::TUTORIAL_GAME_ID);
}

}  // namespace

void WelcomeBonusPopup::initPopup(const AnyData& data) {
  auto gift = data.As<objectLogic::GeneralPopup>();
  if (!_animator) return GiveUp("WelcomeBonusPopup -> initPopup -> Animator Is Null");
  if (!gift) return GiveUp("WelcomeBonusPopup -> initPopup -> Data Is Not From Type GeneralPopup");
  float seconds = Utils::GetAnimationDuration(_animator, "WelcomeBonusPopup_FullAnimation");
  // Without a length there is no moment at which to go on, so a missing animation ends the pop-up
  // here.
  if (seconds <= 0) return GiveUp("Failed Init WelcomeBonusPopup - its animation is missing");

  Utils::TweenTextEffect(_rewardText, gift->totalWin, CountSeconds, 0, {this, [this] {
                                                                          if (auto shine = _rewardText->Get<Animator>())
                                                                            shine->SetEnabled(true);
                                                                        }});
  Utils::PlaySound("WelcomeBonusPopup_Coins", "Sounds/WelcomeBonusPopup_Coins", nullptr, SOUNDS_NAMES::other, 1);
  After(seconds, this, {this, &WelcomeBonusPopup::StartSlot});
  ClientEventsHandler::SendEvent(FTUEEvents::WelcomeCollectImpression);
  FetchFirstMachine();
}

void WelcomeBonusPopup::GiveUp(const std::string& reason) {
  log::Error(reason);
  DestroyPopup();
}

void WelcomeBonusPopup::StartSlot() {
  DestroyPopup();
  // The lobby may have gone during the animation, so it is looked up again instead of being kept
  // from initPopup.
  if (!LobbySlotIcons::Instance)
    return log::Error("WelcomeBonusPopup -> StartSlot -> Lobby Controller Instance Is Not Set!!");
  LobbySlotIcons::Instance->Lead(TUTORIAL_GAME_ID);
}
