// Puts the squads event into the game.
#pragma once

void PlugSquads();
