// The boost that multiplies the player's experience for a while. It comes with the login or as a prize, and stays here
// when it has expired: who shows it looks at its date.
#pragma once

#include "player/balance/PrizeMessageService.h"

namespace objectLogic {
struct MultiXPDataObject;
}

namespace Vora::Services {

class DoubleXPService : public VoraSingleton<DoubleXPService>, public IPrizeMessageSubscriber {
 public:
  using Boost = Shared<objectLogic::MultiXPDataObject>;
  Event<const Boost&> OnMultiXPDataReceived;  // none: there is no boost any more

  void Initialize();
  const Boost& MultiXP() const { return _multiXP; }
  void ApplyMultiXP(const Boost& boost);

  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 private:
  void OnUserLoginComplete();

  Boost _multiXP;
  int _player = 0;  // whose it is
};

}  // namespace Vora::Services

using Vora::Services::DoubleXPService;
