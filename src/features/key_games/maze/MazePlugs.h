// The maze's place in the side bar and in the lobby's chain.
#pragma once

void PlugMaze();
