#include "player/balance/DoubleXPService.h"

#include "core/StartState.h"
#include "core/TimeLeft.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/prizes/AvailablePrizes.h"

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

// Two that were won together may be claimed in another order than the server has counted them: their time adds up.
void DoubleXPService::Handle(const PrizeMessage& message) {
  const auto& won = message->multiXP;
  bool isShorter =
      won && _multiXP && MillisecondsUntil(_multiXP->expirationDate) > MillisecondsUntil(won->expirationDate);
  if (won && !isShorter) ApplyMultiXP(won);
}

// Without news the same player keeps the boost, and another has none.
void DoubleXPService::OnUserLoginComplete() {
  auto& user = GameState::user;
  if (!user) return;
  bool isAnother = std::exchange(_player, user->guid) != user->guid;
  if (user->multiXP || isAnother) ApplyMultiXP(user->multiXP);
}

}  // namespace Vora::Services
