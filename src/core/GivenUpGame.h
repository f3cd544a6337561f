// Who connects an account may give up this game for the account's own. The next login says which of the two goes on,
// and has what the device has kept for either: entries with a player and an heir.
#pragma once

#include <vector>

template <class Kept>
void PassOnKept(std::vector<Kept>& all, int player, int heir) {
  for (auto& each : all)
    if (each.player == player) each.heir = heir;
}

template <class Kept>
void TakeOverKept(std::vector<Kept>& all, int player) {
  for (auto& each : all) {
    if (each.heir != 0 && each.heir == player) each.player = player;
    if (each.player == player) each.heir = 0;
  }
}
