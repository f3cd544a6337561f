/*
 * Holds back the balance a bonus has paid until Settle shows it, in a single slot that a later
 * note overwrites. Without a machine there is nothing to wait for, and it is settled at once. Each
 * entry remembers the player it was made for, and is not shown once somebody else is logged in.
 */
#include "slots/engine/BonusBalance.h"

#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/SpinBalance.h"
#include "records/GameState.h"
#include "records/User.h"
#include "services/BigNumberService.h"
#include "slots/engine/Slot.h"

namespace {

struct Balance {
  std::int64_t coins = 0;
  std::string text;
  std::weak_ptr<const void> player;
  bool isOnlyWin = false;
};

std::optional<Balance> owed;

// A new login has brought a newer one.
void Show(const Balance& balance) {
  if (!GameState::user || balance.player.lock() != GameState::user) return;
  balance.isOnlyWin ? SpinBalance::Add(balance.coins, {}) : SpinBalance::Show(balance.coins, balance.text);
}

}  // namespace

BonusBalance::BonusBalance() : _machine(Slot::instance), _player(GameState::user) {}

void BonusBalance::Note(std::int64_t coins, const std::string& text) const {
  if (coins < 1 && text.empty()) return;
  SpinBalance::Expect(coins);
  if (_machine)
    owed = {coins, text, _player};
  else
    Show({coins, text, _player});
}

void BonusBalance::NoteWin(std::int64_t coins) const {
  auto& user = GameState::user;
  if (coins < 1 || !user || !user->winnings || BigNumberService::IsQuintillionQualified()) return;
  SpinBalance::Expect(UpdateVoraCoinsCommand::BalanceWith(coins));
  owed = {coins, {}, _player, true};
  if (!_machine) Settle();
}

void BonusBalance::EndBonus() {
  if (owed && owed->isOnlyWin) Settle();
  Forget();
}

void BonusBalance::Forget() {
  owed.reset();
}

bool BonusBalance::Settle() {
  // The slot is emptied before the balance is shown, so a call back into Settle would find nothing
  // owed.
  auto balance = std::exchange(owed, {});
  if (balance) Show(*balance);
  return balance.has_value();
}
