// The path of something in the pop-up that came up last: Tap(OnTop("panel/close")).
#pragma once

#include "ui/PopupManager.h"

inline std::string OnTop(const std::string& path) {
  return PopupManager::popupGO->name + "/" + path;
}
