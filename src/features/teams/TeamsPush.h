// Serves one of the teams' pushes, in place of whoever did so far.
#pragma once

#include "core/log.h"
#include "network/socketProvidor.h"

namespace Teams {

// A record of another type is ignored, and a failure is logged under the two names.
template <class Record>
void OnPush(socketDelegateEnum slot, const char* service, const char* handler, std::function<void(Record&)> handle) {
  socketProvidor::socketDelegate(slot) = [=](std::shared_ptr<convertableObjects> push, auto) {
    try {
      if (auto record = std::dynamic_pointer_cast<Record>(push)) handle(*record);
    } catch (const std::exception& error) {
      log::Error("{0}: Exception Thrown In {1}() -> Ex: {2}", service, handler, ExceptionText(error));
    }
  };
}

}  // namespace Teams
