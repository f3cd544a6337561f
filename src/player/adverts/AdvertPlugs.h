/*
 * Declares the function that connects the adverts to the game.
 */
#pragma once

void PlugAdverts();
