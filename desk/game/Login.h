// What the stand-in server says while a game starts: where its servers are, how it is designed, and who plays.
#pragma once

#include "desk/server/Request.h"

namespace desk {

class Server;

constexpr const char* EventVersion = "_v3";
constexpr const char* ConfigurationPath = "config/config.xml";  // below the server's address

void AnswerLogins(Server& server);

Json DesignDocument(const Server& server);

}  // namespace desk
