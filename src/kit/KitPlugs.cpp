#include "kit/OpenPopupCommand.h"
#include "ui/Neighbours.h"

void PlugKit() {
  neighbours::isPopupOnItsWay.Plug(&PopupOpener::IsOpeningFrom);
  neighbours::doesPlayerWait.Plug(&PlayerWaits::DoesAny);
  neighbours::onPopupsCleared.Add(&PopupOpener::AbandonAll);
  ShownScene::MovedScene.Add([](auto&) {
    PopupOpener::AbandonUnwanted();
    PlayerWaits::UncoverForNewScene();
  });
}
