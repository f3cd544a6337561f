// The one way into the game, for the program and for journeys alike.
#pragma once

namespace desk {
class Server;
}

void UseDeskServer(const desk::Server& server);  // in place of a real one
bool StartGame();                                // plugs all rooms together and opens the first scene
