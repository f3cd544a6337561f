/*
 * Fills the labels of the pay table, beside the reels and in the pop-up, with what the machine
 * says each row pays. The name of a row's enumerator is the key that joins a label to the
 * machine's multipliers. The jackpot variant fills its pop-up once at the start, and rewrites its
 * top row whenever the bet changes.
 */
#include "slots/machines/prize_wheel/WheelPaytable.h"

#include <boost/describe/enum_to_string.hpp>

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/jackpots/JackpotMeters.h"
#include "slots/machines/prize_wheel/JackpotWheelMachine.h"

REGISTER_COMPONENT(WheelPaytable);
REGISTER_COMPONENT(JackpotWheelPaytable);

namespace {

void Write(const std::vector<Ref<Text>>& labels, const std::string& value) {
  for (auto& label : labels)
    if (label) label->Set(value);
}

}  // namespace

// These names are keys for GetSymbolMultiplier, so renaming an enumerator breaks the lookup.
std::string WheelPaytable::NameOf(Symbols symbol) {
  return boost::describe::enum_to_string(symbol, "");
}

void WheelPaytable::UpdateSymbolText(std::string_view name, const std::string& value) {
  // Only the first row of that name is written; an unknown name changes nothing.
  for (auto& row : symbolsTexts)
    if (NameOf(row.symbolType) == name) return Write(row.texts, value);
}

void WheelPaytable::FillPopup(const PrizeWheelMachine& machine) {
  for (auto& row : symbolsTexts) Write(row.textsUI, machine.GetSymbolMultiplier(NameOf(row.symbolType)));
}

void JackpotWheelPaytable::OnStart() {
  if (Slot::instance) _machine = Slot::instance->Get<JackpotWheelMachine>();
  if (_isPaytablePopup && _machine) {
    Write({_jackpotAmountText}, _machine->GetJackpotText());
    Write({_betPeyAmountText}, GetSymbolWinValue(Symbols::WOW));
    FillPopup(*_machine);
  }
  Slot::OnSlotReady.Add(this, &JackpotWheelPaytable::OnChangedBet);
  Slot::OnChangedBet.Add(this, &JackpotWheelPaytable::OnChangedBet);
  // Called once by hand, so the row is right even before either event comes.
  OnChangedBet();
}

std::string JackpotWheelPaytable::GetSymbolWinValue(Symbols symbol) const {
  return _machine->GetSymbolMultiplier(NameOf(symbol));
}

void JackpotWheelPaytable::OnChangedBet() {
  if (!_machine || !_machine->slot || !_machine->slot->refs.credits) return;
  // A new level may open a higher bet, but the one that has won the jackpot until then still does.
  auto& meter = JackpotClassic::instance;
  // If the least bet is 1000, a bet of 1000 shows "JP" and 999 the multiplier. Without a meter it
  // is the multiplier too.
  bool winsIt = meter && _machine->slot->refs.credits->totalBet() >= meter->LeastBetFor(0);
  UpdateSymbolText(NameOf(Symbols::WOW), winsIt ? "JP" : GetSymbolWinValue(Symbols::WOW));
}
