/*
 * Takes the amount of a coin's jackpot from its win tables, and leaves classic jackpots to the
 * base class.
 */
#include "slots/machines/common/CountedJackpot.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/slots/JackpotRecords.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(CountedJackpot);

void CountedJackpot::initPopup(const AnyData& data) {
  if (data) {
    Jackpot::initPopup(data);
  } else {
    log::Error("jackpot progress bar object is null or missing");
    DestroyPopup();
  }
  // Asked after both branches, so the machine also hears of the end when the base class has
  // destroyed the pop-up.
  if (IsDestroyed() && Slot::instance) Slot::instance->OnJackpotEnded();
}

void CountedJackpot::Read(const AnyData& data) {
  auto coin = data.As<objectLogic::JackpotObject>();
  if (!coin || coin->personalJackpotClassicWin) return Jackpot::Read(data);
  // winTable goes before extendedWinTable; without either, the coin's own totals count.
  const objectLogic::SymbolWorth* worth = coin->winTable.Get();
  if (!worth) worth = coin->extendedWinTable.Get();
  winAmount = worth ? worth->totalWin : coin->totalWin;
  winAmountStr = worth ? worth->totalWinStr : coin->totalWinStr;
}

void CountedJackpot::Pay() {
  if (UpdateUserCoins) Jackpot::Pay();
}
