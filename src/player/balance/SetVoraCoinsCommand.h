// The road by which a new balance from the server reaches the player.
//
//   New<SetVoraCoinsCommand>()
//       ->WithTotalVoraCoins(answer->totalVoraCoins)
//       .WithVoraCoinsStr(answer->voraCoinsStr)
//       .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(_chest))
//       .Execute();
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "player/balance/PlayCoinFlyEffectCommand.h"

// A text wins over both numbers, and a change over the total. Numbers of 0 count as not given.
class SetVoraCoinsCommand : public BasicCommand<> {
 public:
  SetVoraCoinsCommand& WithTotalVoraCoins(std::int64_t total) { return _voraCoins = total, *this; }
  SetVoraCoinsCommand& WithDeltaVoraCoins(std::int64_t change) { return _deltaAmount = change, *this; }
  SetVoraCoinsCommand& WithVoraCoinsStr(std::string total) { return _voraCoinsStr = std::move(total), *this; }
  SetVoraCoinsCommand& WithTotalWinStr(std::string win) { return _totalWinStr = std::move(win), *this; }
  SetVoraCoinsCommand& WithFlyEffectCommand(CoinFlight flight) { return _flyEffectCommand = std::move(flight), *this; }

 private:
  void InternalExecute() override;

  std::string _voraCoinsStr, _totalWinStr;
  std::int64_t _voraCoins = 0, _deltaAmount = 0;
  CoinFlight _flyEffectCommand;
};

// Writes the balance: at once, or when the first coin arrives. Of updates that overlap only the latest writes.
class UpdateVoraCoinsCommand : public BasicCommand<> {
 public:
  UpdateVoraCoinsCommand& WithTotalVoraCoins(std::int64_t total) { return _totalVoraCoins = total, *this; }
  UpdateVoraCoinsCommand& WithDeltaVoraCoins(std::int64_t change);
  UpdateVoraCoinsCommand& WithVoraCoinsStr(std::string total) { return _voraCoinsStr = std::move(total), *this; }
  UpdateVoraCoinsCommand& WithFlyEffectCommand(CoinFlight flight) {
    return _flyEffectCommand = std::move(flight), *this;
  }
  void UpdateHeader();

  static std::int64_t BalanceWith(std::int64_t change);  // coins that are still in the air count
  // Only a balance that the server tells moves this. Who holds coins back sees by it that they were overtaken.
  static std::int64_t BalanceLessChanges() { return BalanceWith(-_sumOfChanges); }
  static bool AreCoinsInTheAir() { return _totalInTheAir.has_value(); }
  static void DropWaiting();  // a newer balance is known

 private:
  void InternalExecute() override;
  bool IsPrizeCounted() const;

  static inline int _updateCount = 0;
  static inline std::optional<std::int64_t> _totalInTheAir;
  static inline std::int64_t _sumOfChanges = 0;

  CoinFlight _flyEffectCommand;
  std::optional<std::int64_t> _totalVoraCoins;
  std::string _voraCoinsStr;
  std::int64_t _change = 0;
  int _currentUpdate = 0;
};
