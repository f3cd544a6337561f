// The sales inside a key game: of keys, and of a sale stage.
#pragma once

#include "core/Names.h"
#include "engine/basics/Action.h"

namespace Features::MiniGame {

// Fetches the sale and shows it over the game. The end is told once: when it has closed, or when it can't be shown.
void ShowKeySale(const std::string& popupKey, const std::string& location, Action<> onEnded = {});

// What the server wants shown when a task is done, a sale or a general pop-up, takes its turn in the queue.
void ShowTaskPopup(const std::string& popupKey, const std::string& location);

}  // namespace Features::MiniGame
