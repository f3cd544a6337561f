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
  _multiXP = boost;
  OnMultiXPDataReceived(boost);
}

bool DoubleXPService::CanHandle(const PrizeMessage& message) {
  return message->giftType == AvailablePrizes::MULTIXP && message->multiXP;
}

void DoubleXPService::Handle(const PrizeMessage& message) {
  if (message->multiXP) ApplyMultiXP(message->multiXP);
}

// Without news the same player keeps the boost, and another has none.
void DoubleXPService::OnUserLoginComplete() {
  auto& user = GameState::user;
  if (!user) return;
  bool isAnother = std::exchange(_player, user->guid) != user->guid;
  if (user->multiXP || isAnother) ApplyMultiXP(user->multiXP);
}

}  // namespace Vora::Services
