// The coins of the machines that link and collect them, and the small things that are done with them everywhere.
#pragma once

#include "core/Names.h"
#include "engine/motion/Routine.h"
#include "records/slots/Cells.h"
#include "ui/Popup.h"

class JackpotHandler;
class SlotSymbol;

namespace linkCoins {

using Table = std::vector<objectLogic::WinTable>;

constexpr int REGULAR_COIN_NUMBER = 13, MINI = 14, MINOR = 15, MAJOR = 16, DOUBLE_COIN_NUMBER = 17;
constexpr int BONUS_SYMBOL_ID = 18, COLLECT_SYMBOL_ID = 19;

constexpr bool IsCoin(int symbol) {
  return symbol >= REGULAR_COIN_NUMBER && symbol <= DOUBLE_COIN_NUMBER;
}
constexpr bool IsJackpot(int symbol) {
  return symbol >= MINI && symbol <= MAJOR;
}

const objectLogic::WinTable* Find(const Table& table, int symbol);  // the first
void SortAsRead(Table& table);                                      // row by row, each from the left
std::int64_t BeforeDoubling(const objectLogic::WinTable& coin, const Table& table);

void Trigger(const Ref<SlotSymbol>& symbol, std::string_view trigger);  // nothing without a symbol or an animator

// A pop-up of a link bonus, for PopupManager::showChildPopup.
PopupPtr ChildPopup(const Ref<Object>& prefab, AnyData data, Action<bool> onAnswer = {});

// Until the player has closed it; at once when the machine has no pop-up for that coin.
Routine ShowJackpot(Ref<JackpotHandler> handler, objectLogic::WinTable coin, std::string sound);

}  // namespace linkCoins
