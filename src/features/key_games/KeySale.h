// The sales inside a key game: of keys, and of a sale stage.
#pragma once

#include "core/Names.h"
#include "engine/basics/Action.h"

namespace Features::MiniGame {

// The pop-up service's words for the places that ask it.
struct GetPopupKeyRequest {
  static constexpr const char *MiniGame = "mini_game", *VoraMaze = "maze";
};

// A game that sells, and what it logs when it can't.
struct KeySeller {
  const char *location, *name;
  const char* failed;  // takes the name and the error
  const char* foundNone;
};

// Fetches the sale and shows it over the game. The end is told once: when it has closed, or when there is none to show,
// which `onNone` hears of first.
void ShowKeySale(const std::string& popupKey, const KeySeller& seller, Action<> onEnded = {}, Action<> onNone = {});

// What the server wants shown when a task is done, a sale or a general pop-up, takes its turn in the queue.
void ShowTaskPopup(const std::string& popupKey);

}  // namespace Features::MiniGame
