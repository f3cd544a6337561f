#include "player/balance/CollectCoins.h"

#include "player/balance/SetVoraCoinsCommand.h"

void CollectCoins(CollectRequest<objectLogic::VoraCoinsWin> request, const Ref<Object>& from) {
  request.pay = [from, also = request.pay](std::shared_ptr<objectLogic::VoraCoinsWin> win) {
    PayWin(*win, from);
    also(win);
  };
  Collect(std::move(request));
}

void PayWin(const objectLogic::VoraCoinsWin& win, const Ref<Object>& from) {
  New<SetVoraCoinsCommand>()
      ->WithTotalVoraCoins(win.totalVoraCoins)
      .WithVoraCoinsStr(win.voraCoinsStr)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from))
      .Execute();
}
