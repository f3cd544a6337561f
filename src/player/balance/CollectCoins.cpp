/*
 * Pays coin wins and level bonuses through commands that update the balance and carry the coin
 * flight along.
 */
#include "player/balance/CollectCoins.h"

#include "player/balance/CoinLedger.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/player/LevelRecords.h"
#include "records/slots/SpinRecords.h"
#include "screens/Neighbours.h"

void CollectCoins(CollectRequest<objectLogic::VoraCoinsWin> request, const Ref<Object>& from) {
  // The caller's own pay is captured before it is replaced, and runs after the coins have been
  // paid.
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

void PayLevelBonus(CoinFlight flight) {
  auto spin = neighbours::spinOutcome();
  auto level = spin && spin->scoreResult ? spin->scoreResult->levelInfo : nullptr;
  // A spin with level info decides alone, even if its bonus is 0; the kept win counts only without
  // one. When neither brings coins, the flight still runs by itself.
  std::int64_t bonus = level ? level->levelUpBonus : CoinLedger::KeptWin().ToInt64();  // after free spins
  if (bonus > 0)
    New<UpdateVoraCoinsCommand>()->WithDeltaVoraCoins(bonus).OfMachine().WithFlyEffectCommand(flight).Execute();
  else if (flight.command)
    flight.command->Execute();
}
