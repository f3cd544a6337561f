// What becomes of the events that the game server sends.
#pragma once

#include <memory>

#include "engine/network/SocketIo.h"
#include "network/socketProvidor.h"

namespace socketAPI {

// An answer that is late, or whose question was sent directly: the id of the question, and the text.
inline Event<const Guid&, const std::string&> OnUnawaitedAnswer;

// A question that seemed lost was asked anew. Its answer counts all the same, if it comes first.
Guid WhoWaitsFor(const Guid& RequestID);

// Listen to the answers, and to the pushes, on a new connection.
void socketIn(SocketIo& socket);
void IOin(SocketIo& socket);

// Who has yet to show what is being told holds on to it: until then the server tells it again after each login.
std::shared_ptr<void> ReceiptOfPresentPush();

// What a spin has done for tasks, ranks or clubs is not told before the player can see it.
void TellOnceReelsStand(std::function<void()> tell);
void TellHeldNews();

// Tells the handlers of the slot; what they throw is reported under the label, and the next one is told all the same.
void InvokeSlot(socketDelegateEnum slot, const std::shared_ptr<convertableObjects>& record,
                const std::shared_ptr<SocketAPIerror>& error, const std::string& label = {});

}  // namespace socketAPI
