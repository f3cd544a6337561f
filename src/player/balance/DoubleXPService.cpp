#include "player/balance/DoubleXPService.h"

#include "core/StartState.h"
#include "records/GameState.h"
#include "records/User.h"

namespace Vora::Services {

void DoubleXPService::Initialize() {
  StartState::OnUserLoginComplete.AddSingle({this, &DoubleXPService::OnUserLoginComplete});
  PrizeMessageService::Instance().Unsubscribe(this);
  PrizeMessageService::Instance().SubscribeForMessages(this);
}

void DoubleXPService::ApplyMultiXP(const Boost& boost) {
  if (!boost) return;
  _multiXP = boost;
  OnMultiXPDataReceived(boost);
}

bool DoubleXPService::CanHandle(const PrizeMessage& message) {
  return message->giftType == AvailablePrizes::MULTIXP && message->multiXP;
}

void DoubleXPService::Handle(const PrizeMessage& message) {
  ApplyMultiXP(message->multiXP);
}

void DoubleXPService::OnUserLoginComplete() {
  if (GameState::user) ApplyMultiXP(GameState::user->multiXP);
}

}  // namespace Vora::Services
