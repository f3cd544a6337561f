// The pop-up that explains a screen. It goes with that, whose event may end meanwhile.
//
//   PopupManager::showChildPopup(RulesOf(*this, "INFINITE_CHALLENGES_POPUP", InformationPopup));
#pragma once

#include "ui/PopupBase.h"
#include "ui/PopupManager.h"

inline PopupPtr RulesOf(PopupBase& screen, const std::string& name, const Ref<Object>& prefab) {
  auto rules = Popup::New()->WithName(name)->WithPrefab(prefab)->WithNotification(PopupShowNotification::All);
  screen.OnPopupEnd.Add(&screen, [rules](auto&, auto&) {
    rules->script ? rules->script->DestroyPopup() : PopupManager::RemoveFromQueues(rules);
  });
  return rules;
}
