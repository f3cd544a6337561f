/*
 * Fills the slots and events that other modules offer with functions of the kit. Through them
 * those modules ask about pop-ups on their way and cover the screen, while new pop-ups, logins and
 * scene changes reach the kit.
 */
#include "core/StartState.h"
#include "kit/EmailSender.h"
#include "kit/OpenPopupCommand.h"
#include "kit/ShouldDoService.h"
#include "kit/ShowUntilSeen.h"
#include "kit/SoundOfPopups.h"
#include "records/ShownScene.h"
#include "screens/Neighbours.h"
#include "shell/startup/Neighbours.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

void PlugKit() {
  neighbours::isPopupOnItsWay.Plug(&PopupOpener::IsOpeningFrom);
  neighbours::coverScreen.Plug([] { return std::make_shared<PlayerWaits>(); });
  neighbours::doesPlayerWait.Plug(&PlayerWaits::DoesAny);
  neighbours::isUnlockedMachineHeldBack.Plug([] { return !ShouldDoService::Instance().ShouldShowUnlockSlotPopup(); });
  neighbours::onPopupsCleared.Add(&PopupOpener::AbandonAll);
  PopupManager::OnPopupDataCreated.Add([](PopupBase& popup) {
    PopupOpener::UncoverForPopup();
    UnseenPopups::Forget(popup);
    ListenToPopup();
  });
  StartState::OnUserLoginComplete.AddSingle(&UnseenPopups::OpenAgain);
  // Once is enough: a second call would start another sending of a mail that still waits, and it
  // would go twice.
  StartState::OnUserLoginComplete.AddOnce(&EmailSender::SendUnsent);
  ShownScene::MovedScene.Add([](auto&) {
    PopupOpener::AbandonUnwanted();
    PlayerWaits::UncoverForNewScene();
  });
}
