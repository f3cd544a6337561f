// How the map mini-game and the maze join the game.
#pragma once

void PlugKeyGames();
