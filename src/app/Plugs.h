// Puts the rooms of the game together: each asks for what the others can answer.
#pragma once

// Once, before the first scene.
void PlugRooms();
