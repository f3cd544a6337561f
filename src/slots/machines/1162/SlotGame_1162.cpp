/*
 * Shows the wins of a wheel machine and closes a turn of its wheel. A win with a line goes to
 * ShowFirstLine; a jackpot without one lights the pay row reel by reel, where wilds, sevens and
 * top symbols blink. Once the wheel stands still, its sound gives way to the winning ones before
 * the prize is added.
 */
#include "slots/machines/1162/SlotGame_1162.h"

#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/machines/prize_wheel/WheelNames.h"

using namespace wheelNames;

REGISTER_COMPONENT(SlotGame_1162);
REGISTER_COMPONENT(Paytable_1162);
REGISTER_COMPONENT(SlotReel_1162);
REGISTER_COMPONENT(SlotOverrides_1162);

void SlotGame_1162::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) {
  SlotCallbacks::OnShowWin(win, answer);
  auto blinks = [](const SlotSymbol& symbol) {
    return symbol.symbolIndex == WildSymbol || symbol.symbolIndex == SevenSymbol || symbol.symbolIndex == TopSymbol;
  };
  // A line goes first, so a jackpot that has one is not highlighted a second time below.
  if (answer && !answer->winningLine.empty()) return ShowFirstLine(blinks);
  if (!win.isJackpotWin) return;
  for (auto& [key, reel] : slot->reels)
    if (auto symbol = reel->SymbolAt(PayRow)) Highlight(symbol, blinks(*symbol) ? "WinBlink" : "Win");
}

void SlotGame_1162::onWheelStoppedSpinning() {
  SlotSounds::Stop(WHEEL_SPIN_SOUND);
  for (const char* sound : {WHEEL_WIN, WHEEL_BUTTON_CLICK}) SlotSounds::Play(sound);
  Fire(JackpotBarAnimator, LOOP);
  addPrizeToUser();
}
