// Puts the teams into the game.
#pragma once

void PlugTeams();
