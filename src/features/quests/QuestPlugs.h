/*
 * Declares the one call that plugs the quest into the game.
 */
#pragma once

void PlugQuests();
