// The road by which a new balance from the server reaches the player.
//
//   New<SetVoraCoinsCommand>()
//       ->WithTotalVoraCoins(answer->totalVoraCoins)
//       .WithVoraCoinsStr(answer->voraCoinsStr)
//       .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(_chest))
//       .Execute();
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/basics/Decimal.h"
#include "player/balance/PlayCoinFlyEffectCommand.h"
#include "records/convertableObjects.h"

// A text wins over both numbers, and a change over the total. Numbers of 0 count as not given. The number says which
// coins of the server's account may show now; what the top bar gets is CoinLedger::Shown().
class SetVoraCoinsCommand : public BasicCommand<> {
 public:
  SetVoraCoinsCommand& WithTotalVoraCoins(std::int64_t total) { return _voraCoins = total, *this; }
  SetVoraCoinsCommand& WithDeltaVoraCoins(std::int64_t change) { return _deltaAmount = change, *this; }
  SetVoraCoinsCommand& WithVoraCoinsStr(std::string total) { return _voraCoinsStr = std::move(total), *this; }
  SetVoraCoinsCommand& WithTotalWinStr(std::string win) { return _totalWinStr = std::move(win), *this; }
  SetVoraCoinsCommand& WithFlyEffectCommand(CoinFlight flight) { return _flyEffectCommand = std::move(flight), *this; }
  SetVoraCoinsCommand& Of(const objectLogic::AnswerOrder& answer) { return _answer = answer, *this; }
  SetVoraCoinsCommand& OfMachine() { return _isOfMachine = true, *this; }  // it shows what its answers have told

 private:
  void InternalExecute() override;

  std::string _voraCoinsStr, _totalWinStr;
  std::int64_t _voraCoins = 0, _deltaAmount = 0;
  objectLogic::AnswerOrder _answer;
  bool _isOfMachine = false;
  CoinFlight _flyEffectCommand;
};

// Writes the balance: at once, or when the first coin arrives. Of updates that overlap only the latest writes.
class UpdateVoraCoinsCommand : public BasicCommand<> {
 public:
  using Self = UpdateVoraCoinsCommand;
  Self& WithTotalVoraCoins(std::int64_t total) { return _totalVoraCoins = total, *this; }
  Self& WithDeltaVoraCoins(std::int64_t change) { return _change = change, *this; }
  Self& WithVoraCoinsStr(std::string total) { return _voraCoinsStr = std::move(total), *this; }
  Self& WithFlyEffectCommand(CoinFlight flight) { return _flyEffectCommand = std::move(flight), *this; }
  Self& Of(const objectLogic::AnswerOrder& answer) { return _answer = answer, *this; }
  Self& OfMachine(bool isOfMachine = true) { return _isOfMachine = isOfMachine, *this; }
  void UpdateHeader();

  static bool AreCoinsInTheAir() { return _totalInTheAir.has_value(); }
  static void DropWaiting();  // a newer balance is known

 private:
  void InternalExecute() override;
  void TellLedger() const;

  static inline int _updateCount = 0;
  static inline std::optional<Decimal> _totalInTheAir;

  CoinFlight _flyEffectCommand;
  std::optional<std::int64_t> _totalVoraCoins;
  std::string _voraCoinsStr;
  std::int64_t _change = 0;
  objectLogic::AnswerOrder _answer;
  bool _isOfMachine = false;
  int _currentUpdate = 0;
};
