// A game's WebSocket, on a connection of the loopback.
#pragma once

#include <string>

#include "engine/network/ByteStream.h"

namespace desk {

class Server;

// Answers the request that opens it, given as it was sent, and then carries frames until one side hangs up.
void Talk(Server& server, engine::ByteStream stream, std::string opening);

}  // namespace desk
