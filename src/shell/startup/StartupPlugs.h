// Gives the rooms below the shell what they ask of the login and the player. The application calls this once, when it
// starts.
#pragma once

void PlugStartup();
