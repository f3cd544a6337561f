// Lets the engine's HTTP and Socket.IO reach a server in the same process, without a network and under any clock.
#pragma once

namespace desk {

class Server;

void EnterProcess(Server& server);
void LeaveProcess();  // back to the real network

}  // namespace desk
