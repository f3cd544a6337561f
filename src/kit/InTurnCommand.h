// Two requests to one endpoint share the first one's answer. Where each is about another item, they go in turn.
//
//   class CollectGiftCommand : public InTurnCommand<GiftAnswer> { ... };  // else as any HttpCommand
#pragma once

#include "network/HttpCommand.h"

namespace RequestTurns {

void Take(const HttpProvider::RequestPtr& request);  // its endpoint is taken until it ends
bool IsTaken(const std::string& endpoint);
void WhenFree(const std::string& endpoint, Action<> send);  // within this call when it is

}  // namespace RequestTurns

template <class T>
class InTurnCommand : public HttpCommand<T> {
 protected:
  void InternalExecute() override {
    RequestTurns::WhenFree(this->EndPoint(), {this, [this] { HttpCommand<T>::InternalExecute(); }});
  }
  void ModifyHttpRequest(const typename HttpCommand<T>::Request& request) override {
    if (!this->CanBeSendTwice()) RequestTurns::Take(request);
  }
};
