// The one socket connection to the game server: requests with their answers, and what the server pushes.
#pragma once

#include <memory>
#include <string>

#include "core/socketAPIcommand.h"
#include "engine/network/SocketIo.h"
#include "records/convertableObjects.h"

namespace socketAPI {

using objectLogic::SocketAPIerror;

enum class RequestStatus { Padding = 0, WaitForReconnect = 1, Complete = 2, TimeOut = 3 };

struct SocketRequest {
  std::string Event;
  Guid RequestID;
  socketAPI::RequestStatus RequestStatus = socketAPI::RequestStatus::Padding;
  std::shared_ptr<convertableObjects> obj;
  socketAPI::socketDelegateEnum socketDelegateEnum = socketAPI::socketDelegateEnum::NOT_SET;
  double date = 0;         // when it was made, by the steady clock: players change the other one
  std::int64_t asked = 0;  // when it was sent last, as AnswerOrder counts
};
using SocketRequestPtr = std::shared_ptr<SocketRequest>;

// Who serves a slot: told the record, or the error, or neither. `slot = handler` replaces all others.
class SocketDelegate : public Event<std::shared_ptr<convertableObjects>, std::shared_ptr<SocketAPIerror>> {
 public:
  SocketDelegate& operator=(const Listener& handler) {
    RemoveAll();
    Add(handler);
    return *this;
  }
};

class socketProvidor {
 public:
  static inline std::string socketAPIversion;
  static inline bool isConnected = false;  // from the first connection until Disconnect, also while it is lost
  static inline Event<> OnReconnected;     // what the server has pushed meanwhile is lost

  // Features put their handlers here: socketProvidor::socketDelegate(socketDelegateEnum::UPDATE_VIP_INFO).Add(...).
  static SocketDelegate& socketDelegate(socketDelegateEnum slot);
  static Ref<SocketIo> socketProvider();  // for raw events; none before the first login

  static void connect(const std::string& overriddenSocketHost);  // throws when there is no address to connect to
  static void Disconnect();
  static void EndLogin();  // disconnects; what waits for an answer ends with an error
  static void Reconnect();
  static void resetList();
  static std::string GetSocketHost();

  // The answer, an error or the time-out reaches the handlers of the slot.
  static void emitSocket(const std::string& Event, std::shared_ptr<convertableObjects> obj, socketDelegateEnum slot,
                         SocketRequestPtr _socketRequest = nullptr);
  // At once, without a list, a cap or a time-out; nothing while the socket is closed.
  static void emitDirectSocket(const std::string& Event, std::shared_ptr<convertableObjects> obj,
                               socketDelegateEnum slot = socketDelegateEnum::NOT_SET);

  // For the answers: marks the request as answered. False when none waits under this id.
  static bool CompleteRequest(const Guid& RequestID);
  static std::int64_t AskedAt(const Guid& RequestID);  // as AnswerOrder counts; 0: nobody has asked
  static void InvokeSocketRequestAfterReconnect();
  static bool IsAwaitingAnswers();  // that somebody listens for
  static bool IsAwaitingChange();   // to what doesn't only read
};

}  // namespace socketAPI

using socketAPI::socketDelegateEnum;
using socketAPI::socketProvidor;
