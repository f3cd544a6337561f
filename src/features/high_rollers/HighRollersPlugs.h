// Puts the high rollers' lounge into the game.
#pragma once

void PlugHighRollers();
