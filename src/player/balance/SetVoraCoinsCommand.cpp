#include "player/balance/SetVoraCoinsCommand.h"

#include <limits>

#include "core/log.h"
#include "engine/basics/Format.h"
#include "player/balance/SpinBalance.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"
#include "services/BigNumberService.h"

namespace {

std::int64_t StoredBalance() {
  auto& user = GameState::user;
  return user && user->winnings ? user->winnings->voraCoins : 0;
}

}  // namespace

void SetVoraCoinsCommand::InternalExecute() {
  bool isText = !_voraCoinsStr.empty();
  if (!isText && _voraCoins == 0 && _deltaAmount == 0 && !BigNumberService::IsQuintillionQualified()) return;
  if (_deltaAmount == 0) SpinBalance::NoteTotal(_voraCoins);
  auto update = New<UpdateVoraCoinsCommand>();
  if (isText)
    update->WithVoraCoinsStr(_voraCoinsStr);
  else
    update->WithTotalVoraCoins(_voraCoins).WithDeltaVoraCoins(_deltaAmount);
  update->WithFlyEffectCommand(_flyEffectCommand).Execute();
}

std::int64_t UpdateVoraCoinsCommand::BalanceWith(std::int64_t change) {
  std::int64_t total = 0;
  bool isBeyond = __builtin_add_overflow(_totalInTheAir.value_or(StoredBalance()), change, &total);
  return isBeyond ? std::numeric_limits<std::int64_t>::max() : total;
}

void UpdateVoraCoinsCommand::DropWaiting() {
  ++_updateCount;
  _totalInTheAir.reset();
}

UpdateVoraCoinsCommand& UpdateVoraCoinsCommand::WithDeltaVoraCoins(std::int64_t change) {
  _change = change;
  if (change != 0) _totalVoraCoins = BalanceWith(change);
  return *this;
}

void UpdateVoraCoinsCommand::InternalExecute() {
  if (!_totalVoraCoins && _voraCoinsStr.empty())
    return log::logMsg(LogLevel::Error, "Cant execute UpdateVoraCoinsCommand without total vora coins");
  SpinBalance::NoteChange(_change);
  __builtin_add_overflow(_sumOfChanges, _change, &_sumOfChanges);
  auto flight = std::exchange(_flyEffectCommand.command, nullptr);  // it will hold on to this command
  if (flight && IsPrizeCounted()) return flight->Execute();
  DropWaiting();
  _currentUpdate = _updateCount;
  if (!flight) return UpdateHeader();

  flight->WithCoinEnteredBalanceCallback({this, &UpdateVoraCoinsCommand::UpdateHeader});
  if (!_voraCoinsStr.empty() || BigNumberService::IsQuintillionQualified()) return flight->Execute();

  auto total = *_totalVoraCoins, stored = StoredBalance();
  log::logMsg(LogLevel::Log, Format("<color=#FFD700>COINS</color> flying delta {0:N0}", total - stored));
  _totalInTheAir = total;
  flight->WithDeltaAmount(total - stored).Execute();
}

// Another answer may have told this balance already, or a later one. Then the coins only fly.
bool UpdateVoraCoinsCommand::IsPrizeCounted() const {
  if (!_voraCoinsStr.empty() || BigNumberService::IsQuintillionQualified() || *_totalVoraCoins > BalanceWith(0))
    return false;
  log::logMsg(LogLevel::Warning,
              Format("No Support for {0} for <= 0 coin updates {1} {2} - StackTrace: {3}", "PlayCoinFlyEffectCommand",
                     *_totalVoraCoins, BalanceWith(0), "UpdateVoraCoinsCommand"));
  return true;
}

void UpdateVoraCoinsCommand::UpdateHeader() {
  if (_currentUpdate != _updateCount) return;
  bool isText = !_voraCoinsStr.empty();
  BigNumberService::Instance().SetQuintillionQualification(isText);
  if (!isText) return header::UpdateVoraCoins(_totalVoraCoins.value_or(0));
  if (auto& user = GameState::user; user && user->winnings) user->winnings->voraCoinsStr = _voraCoinsStr;
  header::UpdateVoraCoins(_voraCoinsStr);
}
