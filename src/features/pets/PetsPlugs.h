// Joins the pets to the game.
#pragma once

void PlugPets();
