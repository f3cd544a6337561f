/*
 * Looks up and orders the coins in a server table, and shows the pop-ups that belong to them. The
 * tables stay with the caller: SortAsRead rearranges them in place, so a pointer from Find may
 * afterwards point at another coin.
 */
#include "slots/machines/common/LinkCoins.h"

#include "records/slots/JackpotRecords.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/jackpots/JackpotHandler.h"
#include "slots/engine/popups/Uncovered.h"
#include "ui/PopupManager.h"

namespace linkCoins {

using objectLogic::WinTable;

// The pointer leads into the table and lasts only as long as its entries stay put.
const WinTable* Find(const Table& table, int symbol) {
  auto found = std::ranges::find(table, symbol, &WinTable::symbolNumber);
  return found == table.end() ? nullptr : &*found;
}

void SortAsRead(Table& table) {
  std::ranges::sort(table, {}, &WinTable::At);
}

// The server's amounts have the double in them already.
std::int64_t BeforeDoubling(const WinTable& coin, const Table& table) {
  // Only regular coins are halved: with a double coin in the table 2,000 becomes 1,000, while a
  // jackpot keeps its amount.
  bool isDoubled = coin.symbolNumber == REGULAR_COIN_NUMBER && Find(table, DOUBLE_COIN_NUMBER);
  return isDoubled ? coin.totalWin / 2 : coin.totalWin;
}

void Trigger(const Ref<SlotSymbol>& symbol, std::string_view trigger) {
  if (auto animator = symbol ? symbol->GetInChildren<Animator>() : nullptr) animator->SetTrigger(trigger);
}

PopupPtr ChildPopup(const Ref<Object>& prefab, AnyData data, Action<bool> onAnswer) {
  return SlotPendingPopups::MakePopup("BONUS_JACKPOT_START_POPUP", prefab, SlotsPopupPriority::None, std::move(data))
      ->WithDialogResponse(std::move(onAnswer));
}

Routine ShowJackpot(Ref<JackpotHandler> handler, WinTable coin, std::string sound) {
  if (!handler) co_return;
  co_await Uncovered();
  auto jackpot = std::make_shared<objectLogic::JackpotObject>();
  jackpot->totalWin = coin.totalWin;
  jackpot->totalWinStr = coin.totalWinStr;
  // The coin's symbol number serves as the jackpot's id, so the two numberings have to agree.
  handler->AddJackpotPopup(static_cast<JackpotID>(coin.symbolNumber), jackpot, sound, true);
  co_await Until([] { return !PopupManager::IsPopupDisplaying("BONUS_JACKPOT"); });
}

}  // namespace linkCoins
