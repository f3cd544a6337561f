// How the coin clubs and the platinum club join the game.
#pragma once

void PlugClubs();
void OnClick_PqnClub();  // the levels screen, at once
