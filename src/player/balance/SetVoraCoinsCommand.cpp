/*
 * Enters a balance or a change from the server in CoinLedger and then has the top bar written, at
 * once or when the first coin of a flight arrives. SetVoraCoinsCommand only sorts its inputs and
 * hands them to an UpdateVoraCoinsCommand, which tells the ledger first and then reads back what
 * may show. The updates share a static count and the total in the air, so that a newer one
 * silences those still in flight.
 */
#include "player/balance/SetVoraCoinsCommand.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "player/balance/CoinLedger.h"
#include "player/balance/header.h"
#include "services/BigNumberService.h"

void SetVoraCoinsCommand::InternalExecute() {
  bool isText = !_voraCoinsStr.empty();
  if (!isText && _voraCoins == 0 && _deltaAmount == 0 && !BigNumberService::IsQuintillionQualified()) return;
  auto update = New<UpdateVoraCoinsCommand>();
  if (isText)
    update->WithVoraCoinsStr(_voraCoinsStr);
  else
    update->WithTotalVoraCoins(_voraCoins).WithDeltaVoraCoins(_deltaAmount);
  update->Of(_answer).OfMachine(_isOfMachine).WithFlyEffectCommand(_flyEffectCommand).Execute();
}

void UpdateVoraCoinsCommand::DropWaiting() {
  // A callback that still waits compares its own number with this count, so raising it turns that
  // callback into nothing.
  ++_updateCount;
  _totalInTheAir.reset();
}

void UpdateVoraCoinsCommand::TellLedger() const {
  // A change sets the number to 0 here, so a total given beside it is ignored, while a text is
  // passed on either way.
  auto total = objectLogic::Balance::Of(_change == 0 ? _totalVoraCoins.value_or(0) : 0, _voraCoinsStr);
  if (total)
    _isOfMachine ? CoinLedger::ShowWins(*total) : CoinLedger::ShowTotal(*total, _flyEffectCommand.command != nullptr);
  else if (_change != 0)
    _isOfMachine ? CoinLedger::ShowWin(_change) : CoinLedger::ShowChange(_change, _answer);
  else
    CoinLedger::ShowAll();  // a total that the number can't hold
}

void UpdateVoraCoinsCommand::InternalExecute() {
  if (!_totalVoraCoins && _change == 0 && _voraCoinsStr.empty())
    return log::Error("Can't execute UpdateVoraCoinsCommand without total vora coins");
  TellLedger();
  // This has to come after TellLedger, which looks at the flight to tell ShowTotal whether there
  // is one.
  auto flight = std::exchange(_flyEffectCommand.command, nullptr);  // it will hold on to this command
  auto balance = CoinLedger::Shown();
  // With 100 stored and 150 in the air, a shown balance of 150 brings nothing new: the coins just
  // fly, and the earlier update still writes. At 140 the top bar is written now, as less is due
  // than was awaited.
  Decimal stored = header::StoredBalance(), awaited = _totalInTheAir.value_or(stored);
  if (flight && balance.coins <= awaited) {
    // Another answer has brought these coins to the top bar already.
    log::Warning("No Support for {0} for <= 0 coin updates {1} {2} - StackTrace: {3}", "PlayCoinFlyEffectCommand",
                 balance.coins, awaited, "UpdateVoraCoinsCommand");
    if (balance.coins < awaited) header::ShowBalance();
    return flight->Execute();
  }
  // Earlier updates are silenced first; then this one takes the new count as its own, or its
  // callback would do nothing.
  DropWaiting();
  _currentUpdate = _updateCount;
  if (!flight) return UpdateHeader();

  _totalInTheAir = balance.coins;
  flight->WithCoinEnteredBalanceCallback({this, &UpdateVoraCoinsCommand::UpdateHeader});
  Decimal added = balance.coins - stored;
  log::logMsg(LogLevel::Log, Format("<color=#FFD700>COINS</color> flying delta {0:N0}", added));
  // A difference beyond 64 bits isn't handed over, but the flight starts all the same.
  if (added <= Decimal(std::numeric_limits<std::int64_t>::max())) flight->WithDeltaAmount(added.ToInt64());
  flight->Execute();
}

void UpdateVoraCoinsCommand::UpdateHeader() {
  if (_currentUpdate == _updateCount) header::ShowBalance();
}
