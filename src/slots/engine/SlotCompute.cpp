/*
 * Turns each paid line into a win record, adds it to the spin's total and passes it to the Slot. A
 * calculation first wipes the results of the one before. It then records either the answer's
 * coins, merged into one line, or the lines in WinningLines, never both, so WinningLines must be
 * filled before the call.
 */
#include "slots/engine/SlotCompute.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(SlotCompute);

using objectLogic::ExtendedWinTable;
using objectLogic::WinningLine;

namespace {

constexpr int LastPayLine = 700;  // higher numbers stand for wins that lie on no line

// Coins that pay by themselves count as one line.
WinningLine CombineCoins(const std::vector<ExtendedWinTable>& coins) {
  WinningLine line{.list = {{.row = 1, .col = 1, .multiplier = 1}}};
  for (auto& coin : coins) line.amount += coin.totalWinBefore;
  return line;
}

}  // namespace

SlotWinSpin SlotCompute::calculateAllLinesWins() {
  Slot& slot = *Get<Slot>();
  lineResultData.clear();
  slotWinSpin = {};
  if (slot.SpinResponse && !slot.SpinResponse->winTableWithoutBonus.empty()) {
    Record(slot, CombineCoins(slot.SpinResponse->winTableWithoutBonus));
    return slotWinSpin;
  }
  // Loops over a copy, because Record calls out to the Slot, and a change to WinningLines from
  // there would break the loop.
  for (auto& line : std::vector(WinningLines)) {
    slotWinSpin.isJackpotWin |= line.isJackpotWin;
    Record(slot, line);
  }
  return slotWinSpin;
}

void SlotCompute::Record(Slot& slot, const WinningLine& line) {
  // Without symbol sets nothing is recorded or added to the total, though a jackpot flag set by
  // the caller stays.
  if (slot.symbolSets.empty()) return;
  auto win = std::make_shared<SlotWinData>(line.line);
  win->matches = line.num_win;
  win->paid = line.amount;
  win->setIndex = line.value;
  win->winPositions = line.list;
  for (auto& cell : line.list)
    if (auto symbol = slot.GetMPFSymbol(cell)) win->symbols.push_back(symbol);
  // The last set counts as a plain one without a name.
  if (line.value >= 0 && line.value < std::ssize(slot.symbolSets) - 1)
    win->setType = slot.symbolSets[line.value].typeofSet;
  if (line.value >= 0 && line.value < std::ssize(slot.symbolSetNames) - 1)
    win->setName = slot.symbolSetNames[line.value];

  slotWinSpin.totalWon += win->paid;
  slotWinSpin.totalWonAdjusted += win->paid;
  // By now the total includes this win, but its readout is still unset and lineResultData doesn't
  // hold it yet.
  slot.computedWinLine(win);
  const std::string amount = line.amountStr.empty() ? ToText(win->paid, "N0") : line.amountStr;
  if (!line.isJackpotWin)
    win->readout = line.line <= LastPayLine ? Format("LINE {0} PAYS {1}", line.line, amount) : "PAYS " + amount;
  lineResultData.push_back(win);
}
