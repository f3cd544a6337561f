/*
 * Writes a machine's coins to the balance unless a higher one has been told meanwhile. Expect
 * begins a new answer and clears what was noted for the last; NoteTotal and NoteChange then follow
 * the other balances, and Show and Add ask isOvertaken before they write.
 */
#include "player/balance/SpinBalance.h"

#include "player/balance/LevelBonus.h"
#include "player/balance/SetVoraCoinsCommand.h"

namespace {

void OnlyFly(const CoinFlight& flight) {
  if (flight.command) flight.command->Execute();
}

}  // namespace

void SpinBalance::Expect(std::optional<std::int64_t> total) {
  isOvertaken = false;
  _expected = total;
  _changedSince = 0;
  _answers += total.has_value();
}

void SpinBalance::Show(std::int64_t total, const std::string& text, CoinFlight flight) {
  if (total < 1 && text.empty()) return;
  if (isOvertaken) return OnlyFly(flight);
  // Changes told since the answer come on top: 500 with 20 added since is written as 520.
  if (text.empty() && __builtin_add_overflow(total, _changedSince, &total)) return;
  New<SetVoraCoinsCommand>()->WithTotalVoraCoins(total).WithVoraCoinsStr(text).WithFlyEffectCommand(flight).Execute();
}

void SpinBalance::Add(std::int64_t win, const std::string& text, CoinFlight flight) {
  if (isOvertaken || (win < 1 && text.empty())) return OnlyFly(flight);
  auto update = New<UpdateVoraCoinsCommand>();
  text.empty() ? update->WithTotalVoraCoins(UpdateVoraCoinsCommand::BalanceWith(win)) : update->WithVoraCoinsStr(text);
  update->WithFlyEffectCommand(flight).Execute();
}

void SpinBalance::NoteTotal(std::int64_t total) {
  // The changes are taken off before comparing. With 500 expected and 20 added since, a total of
  // 520 counts as 500 and overtakes nothing, but 521 does.
  if (__builtin_sub_overflow(total, _changedSince, &total)) return;
  isOvertaken = isOvertaken || (_expected && total > *_expected);
  LevelBonus::NoteTotal(total);
}
